#include "foundation/localization/CsvLocalizationParser.h"

#include "base/Exceptions.h"
#include "foundation/utils/LetterCase.h"

namespace Solvane {

namespace {

constexpr std::string_view TextIdKey = "TID";
constexpr std::string_view TemplateTextIdKey = "TTID";
constexpr char Spliter = ';';
constexpr char KeyEncapsulator = '"';

/// Strips a leading quote and returns whether there was one.
bool TakeQuote(std::string_view& text) {
  const bool quoted = text.starts_with(KeyEncapsulator);
  text.remove_prefix(quoted ? 1 : 0);
  return quoted;
}

}  // namespace

TextTable CsvLocalizationParser::Parse(std::string_view data, TextTable merge) {
  std::string* text = nullptr;  // the last one, which other lines continue
  bool quoted = false;
  const auto finish = [&] {
    if (text != nullptr && quoted && text->ends_with(KeyEncapsulator)) text->pop_back();
  };

  int number = 1;
  for (std::size_t start = 0; start < data.size(); ++number) {
    const std::size_t end = std::min(data.find_first_of("\r\n", start), data.size());
    std::string_view line = data.substr(start, end - start);
    start = data.substr(end).starts_with("\r\n") ? end + 2 : end + 1;
    if (line.empty()) continue;

    std::string_view entry = line;
    const bool quotedKey = TakeQuote(entry);
    if (!entry.starts_with(TextIdKey) && (quotedKey || !entry.starts_with(TemplateTextIdKey))) {
      if (text != nullptr) text->append("\n").append(line);
      continue;
    }
    const std::size_t split = entry.find(Spliter);
    if (split == std::string_view::npos)
      throw FormatException("Line " + std::to_string(number) + " has no text: " + std::string(line));
    std::string_view key = entry.substr(0, split);
    if (quotedKey && key.ends_with(KeyEncapsulator)) key.remove_suffix(1);
    std::string_view value = entry.substr(split + 1);
    value = value.substr(0, value.find(Spliter));

    finish();
    quoted = quotedKey && TakeQuote(value);
    text = &(merge[ToUpper(key)] = value);
  }
  finish();
  return merge;
}

}  // namespace Solvane

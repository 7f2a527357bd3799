// From JSON text to a document, and from a value of the document back to its place in the text. The document
// doesn't keep places: after an error the text is read once more, up to the value at fault.

#include <nlohmann/json.hpp>

#include "base/Strings.h"
#include "engine/registry/Json.h"

namespace GantryEngine {

namespace {

constexpr std::size_t DEEPEST = 64;

/// Counts what the parser has taken, since it tells so only when it fails.
class Letters {
public:
  using iterator_category = std::input_iterator_tag;
  using value_type = char;
  using difference_type = std::ptrdiff_t;
  using pointer = const char*;
  using reference = const char&;

  Letters(const char* start, const char** taken) : letter(start), furthest(taken) {}

  reference operator*() const { return *letter; }
  Letters& operator++() {
    *furthest = ++letter;
    return *this;
  }
  bool operator==(const Letters& other) const { return letter == other.letter; }
  bool operator!=(const Letters& other) const { return letter != other.letter; }

private:
  const char* letter;
  const char** furthest;
};

/// Line and column of the last letter taken, both from 1.
std::string PositionText(std::string_view taken) {
  const auto lines = std::count(taken.begin(), taken.end(), '\n');
  const std::size_t column = taken.size() - (taken.rfind('\n') + 1);
  return "line " + std::to_string(lines + 1) + ", column " + std::to_string(column);
}

/// Keys come from outside, too: nothing in them may break a log line.
std::string KeyText(std::string_view key) {
  std::string text(key.substr(0, 40));
  std::replace_if(
      text.begin(), text.end(), [](char c) { return static_cast<unsigned char>(c) <= ' ' || c == '\x7f'; },
      '?');
  return text;
}

using Entries = std::vector<std::pair<const std::string, Json>>;

/// What the parser reports, built into a document. Entries are appended without looking for the same key,
/// which would take long for many: whoever reads them lets the last one win.
class Builder {
public:
  Builder(std::string_view source, Json& document) : text(source), taken(source.data()), root(document) {}

  void Run(std::size_t valuesToRead) {
    remaining = valuesToRead;
    const char* end = text.data() + text.size();
    Json::sax_parse(Letters(text.data(), &taken), Letters(end, &taken), this, Json::input_format_t::json,
                    /*strict=*/true, /*ignore_comments=*/true);
  }
  std::string_view GetTaken() const { return text.substr(0, taken - text.data()); }

  bool null() { return Add(nullptr) != nullptr; }
  bool boolean(bool value) { return Add(value) != nullptr; }
  bool number_integer(std::int64_t value) { return Add(value) != nullptr; }
  bool number_unsigned(std::uint64_t value) { return Add(value) != nullptr; }
  bool number_float(double value, const std::string&) { return Add(value) != nullptr; }
  bool string(std::string& value) { return Add(std::move(value)) != nullptr; }
  bool binary(Json::binary_t&) { return false; }
  bool start_object(std::size_t) { return Open(Json::object()); }
  bool start_array(std::size_t) { return Open(Json::array()); }
  bool end_object() { return Close(); }
  bool end_array() { return Close(); }
  bool key(std::string& name) {
    nextKey = std::move(name);
    return true;
  }

  bool parse_error(std::size_t, const std::string&, const Json::exception&) {
    const bool finished = open.empty() && begun;
    throw JsonException((finished
                             ? "Additional text found in JSON string after finishing deserializing object."
                             : "Not valid JSON") +
                        (" (" + PositionText(GetTaken()) + ")"));
  }

private:
  Json* Add(Json value) {
    begun = true;
    if (--remaining == 0) return nullptr;  // stops the parser
    if (open.empty()) return &(root = std::move(value));
    if (open.back()->is_array())
      return &open.back()->get_ref<Json::array_t&>().emplace_back(std::move(value));
    Entries& entries = open.back()->get_ref<Json::object_t&>();
    return &entries.emplace_back(std::move(nextKey), std::move(value)).second;
  }
  bool Open(Json container) {
    if (open.size() == DEEPEST)
      throw JsonException("JSON is nested deeper than " + std::to_string(DEEPEST) + " levels (" +
                          PositionText(GetTaken()) + ")");
    Json* added = Add(std::move(container));
    open.push_back(added);
    return added != nullptr;
  }
  bool Close() {
    open.pop_back();
    return true;
  }

  std::string_view text;
  const char* taken;
  Json& root;
  std::vector<Json*> open;
  std::string nextKey;
  std::size_t remaining = 0;
  bool begun = false;
};

/// Counts the values up to the wanted one in the order of the text, and names the way to it.
bool Find(const Json& value, const Json& wanted, std::size_t& count, std::string& path) {
  ++count;
  if (&value == &wanted) return true;
  const std::size_t length = path.size();
  if (value.is_array()) {
    for (std::size_t i = 0; i < value.size(); ++i) {
      path += "[" + std::to_string(i) + "]";
      if (Find(value[i], wanted, count, path)) return true;
      path.resize(length);
    }
  } else if (value.is_object()) {
    for (const auto& [key, item] : value.get_ref<const Json::object_t&>()) {
      path += (path.empty() ? "" : ".") + KeyText(key);
      if (Find(item, wanted, count, path)) return true;
      path.resize(length);
    }
  }
  return false;
}

}  // namespace

void ParseJson(std::string_view text, Json& document) {
  if (!Solvane::Trim(text).empty()) Builder(text, document).Run(SIZE_MAX);
}

Json ParseJson(std::string_view text) {
  Json document;
  ParseJson(text, document);
  return document;
}

std::string PlaceInJson(std::string_view text, const Json& document, const Json& value) {
  std::size_t count = 0;
  std::string path;
  if (!Find(document, value, count, path)) return "";
  Json again;
  Builder builder(text, again);
  builder.Run(count);
  std::string_view taken = builder.GetTaken();
  // The parser knows the end of a number by the letter behind it.
  if (value.is_number() && !std::isdigit(static_cast<unsigned char>(taken.back()))) taken.remove_suffix(1);
  return PositionText(taken) + (path.empty() ? "" : ", " + path);
}

}  // namespace GantryEngine

#include "engine/scene/Log.h"

#include <algorithm>
#include <iostream>

#include "base/Strings.h"

namespace GantryEngine {

namespace {

constexpr std::size_t LONGEST_MESSAGE = 8000;  // bytes; a whole player fits

/// A message may quote a server. It is cut to a readable length, and its control characters are replaced, so
/// that it cannot steer a terminal.
std::string MakeHarmless(std::string_view message) {
  std::size_t length = std::min(message.size(), LONGEST_MESSAGE);
  while (length > 0 && length < message.size() && !Solvane::BeginsCharacter(message[length])) --length;
  std::string text;
  for (const unsigned char byte : message.substr(0, length)) {
    if (byte >= 0x80 && byte < 0xA0 && text.ends_with('\xC2'))  // the controls from U+0080 on
      text.back() = '?';
    else
      text += (byte < ' ' && byte != '\n' && byte != '\t') || byte == 0x7F ? '?' : char(byte);
  }
  if (length < message.size()) text += "... (" + std::to_string(message.size() - length) + " more bytes)";
  return text;
}

/// Further lines are indented, so that none passes for a message of its own.
void PrintMessage(LogLevel level, const std::string& message) {
  std::string lines = Solvane::EnumText(level) + ": ";
  for (const char letter : message) {
    lines += letter;
    if (letter == '\n') lines += "  ";
  }
  std::cerr << lines + '\n';
}

}  // namespace

void Log::Write(LogLevel level, const std::string& rawMessage) {
  const std::string message = MakeHarmless(rawMessage);
  PrintMessage(level, message);
  if (raising) return;
  raising = true;
  try {
    onMessage.Raise(level, message);
  } catch (...) {
    Caught(nullptr);  // which raises nothing now
  }
  raising = false;
}

void Log::Caught(const Object* source) {
  std::string message;
  try {
    throw;
  } catch (const std::exception& error) {
    message = error.what();
  } catch (...) {
    message = "Something that is no exception was thrown";
  }
  if (source != nullptr) message += " (" + source->ToString() + ")";
  Write(LogLevel::Exception, message);
}

}  // namespace GantryEngine

/*
 * Cuts scripts into tokens on demand, from a stack of texts whose top is the one being read.
 * GetNext drops blanks and comments, notes the position and lets Read choose by the first
 * character how to go on; the chosen function moves the cursor and fills in the token's value.
 * Each text has its own cursor, line and column, so positions are right again once an included
 * text is finished.
 */
#include "tasks/script/TaskTokenizer.h"

#include <algorithm>

#include "base/Strings.h"

namespace Solvane {

namespace {

constexpr int TAB_SIZE = 4;

constexpr std::string_view SIGNS = "{}();:,=";  // in the order of their token types

bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
bool IsDigit(char c) { return c >= '0' && c <= '9'; }
// Applies after the first letter, so "fade-out.2" is one word, and so is "a-1".
bool IsInWord(char c) { return IsLetter(c) || IsDigit(c) || c == '-' || c == '.' || c == '_'; }

/// Columns count UTF-16 units: one for the first byte of a character, and another if it has four bytes.
int CountCharacters(std::string_view text) {
  int count = 0;
  // The first byte of a four-byte character has the form 11110xxx, which the mask reduces to 0xF0.
  // An "é" thus counts 1 and an emoji of four bytes 2.
  for (const char c : text) count += int(BeginsCharacter(c)) + int((c & 0xF8) == 0xF0);
  return count;
}

}  // namespace

// The count is cut to what is left, so the cursor can't pass the end. The result points into the
// buffer's text and must be used before that buffer is popped or moved.
std::string_view TaskTokenizer::TaskBuffer::Take(std::size_t count) {
  const std::string_view taken = GetRest().substr(0, count);
  cursor += taken.size();
  column += CountCharacters(taken);
  return taken;
}

void TaskTokenizer::Append(std::string text, std::string fileName) {
  // Peek returns '\0' for the end of a text, so a text is cut at its first one.
  text.resize(std::min(text.find('\0'), text.size()));
  // This may move the buffers, so no TaskBuffer reference may be kept across the call.
  buffers.push_back({std::move(text), std::move(fileName)});
}

bool TaskTokenizer::Reading(std::string_view fileName) const {
  return std::ranges::find(buffers, fileName, &TaskBuffer::fileName) != buffers.end();
}

// The first text stays even when it is finished, so there is a buffer to return and a position for
// the end of file.
TaskTokenizer::TaskBuffer& TaskTokenizer::GetBuffer() {
  while (buffers.size() > 1 && buffers.back().GetRest().empty()) buffers.pop_back();
  return buffers.back();
}

const TaskToken& TaskTokenizer::GetNext() {
  for (;;) {
    SkipBlanks();
    // Fetched after SkipBlanks, which may have finished an included text and popped it.
    const TaskBuffer& buffer = GetBuffer();
    token = {TaskTokenType::EndOfFile, "", buffer.fileName, buffer.line, buffer.column};
    if (buffer.GetRest().starts_with("/*")) {
      SkipBlockComment();
    } else if (buffer.GetRest().starts_with("//")) {
      SkipLineComment();
    } else {
      token.type = Read();
      return token;
    }
  }
}

void TaskTokenizer::SkipBlanks() {
  // The increment steps over the blank just counted. If that ends an included text, the next
  // GetBuffer continues in the text below.
  for (;; ++GetBuffer().cursor) {
    TaskBuffer& buffer = GetBuffer();
    switch (buffer.Peek()) {
      case '\t': buffer.column += TAB_SIZE; break;
      case '\r':
      case ' ': ++buffer.column; break;
      case '\n':
        ++buffer.line;
        buffer.column = 1;
        break;
      default: return;
    }
  }
}

// A comment that is open at the end of an included text goes on in the text that included it.

void TaskTokenizer::SkipBlockComment() {
  GetBuffer().Take(2);
  // Also ends when the last text runs out within a comment; GetNext then returns EndOfFile.
  while (!GetBuffer().GetRest().empty()) {
    TaskBuffer& buffer = GetBuffer();
    if (buffer.GetRest().starts_with("*/")) {
      buffer.Take(2);
      return;
    }
    if (buffer.Peek() == '\n') {
      ++buffer.line;
      buffer.column = 1;
    }
    buffer.Take(1);
  }
}

void TaskTokenizer::SkipLineComment() {
  for (;;) {
    TaskBuffer& buffer = GetBuffer();
    const std::size_t end = buffer.GetRest().find('\n');
    const bool ends = end != std::string_view::npos;
    buffer.cursor = ends ? buffer.cursor + end + 1 : buffer.text.size();
    // An included text without a further line break is now finished, so the next round pops it and
    // looks for the break in the text below.
    if (!ends && buffers.size() > 1) continue;
    ++buffer.line;
    buffer.column = 1;
    return;
  }
}

TaskTokenType TaskTokenizer::Read() {
  TaskBuffer& buffer = GetBuffer();
  const char first = buffer.Peek();
  // Without this check, the '\0' from Peek would be taken for an unknown character and give an
  // Error.
  if (buffer.GetRest().empty()) return TaskTokenType::EndOfFile;
  if (IsLetter(first)) return ReadIdentifier(buffer);
  if (IsDigit(first) || first == '+' || first == '-') return ReadNumber(buffer);
  if (first == '"') return ReadString(buffer);
  if (buffer.GetRest().starts_with("*/")) {
    buffer.Take(2);
    return TaskTokenType::CloseComment;
  }
  const std::size_t sign = SIGNS.find(first);
  // The cursor stays put, so another call would return the same Error; the caller has to stop.
  if (sign == std::string_view::npos) return TaskTokenType::Error;
  buffer.Take(1);
  // The index is the enumerator: ';' is at 4, and Semicolon is 4. A new sign needs its type at the
  // same place, before CloseComment.
  return static_cast<TaskTokenType>(sign);
}

TaskTokenType TaskTokenizer::ReadIdentifier(TaskBuffer& buffer) {
  const std::string_view rest = buffer.GetRest();
  token.value = buffer.Take(std::ranges::find_if_not(rest, IsInWord) - rest.begin());
  return TaskTokenType::Identifier;
}

TaskTokenType TaskTokenizer::ReadNumber(TaskBuffer& buffer) {
  const std::string_view rest = buffer.GetRest();
  std::size_t length = 1;
  // The first character is already accepted, and only one point is taken: "-1.5.2" gives "-1.5"
  // and leaves ".2".
  for (bool point = false; length < rest.size(); ++length) {
    if (rest[length] == '.' && !point)
      point = true;
    else if (!IsDigit(rest[length]))
      break;
  }
  token.value = buffer.Take(length);
  return TaskTokenType::Number;
}

TaskTokenType TaskTokenizer::ReadString(TaskBuffer& buffer) {
  ++buffer.cursor;  // columns don't count the opening quote, nor lines the breaks inside
  const std::size_t end = buffer.GetRest().find('"');
  if (end == std::string_view::npos) {
    buffer.cursor = buffer.text.size();
    return TaskTokenType::EndOfFile;
  }
  // There are no escapes: the next quote ends the string, and the value has neither quote.
  token.value = buffer.Take(end);
  buffer.Take(1);
  return TaskTokenType::String;
}

}  // namespace Solvane

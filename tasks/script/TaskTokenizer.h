#pragma once

// Splits a task script into words, numbers, strings and punctuation. Comments and white space are dropped.

#include <string>
#include <string_view>
#include <vector>

namespace Solvane {

enum class TaskTokenType {
  OpenBrace,
  CloseBrace,
  OpenParentheses,
  CloseParentheses,
  Semicolon,
  Colon,
  Comma,
  Assign,
  CloseComment,
  String,
  Identifier,
  Number,
  EndOfFile,  // of all texts; also a string that is never closed
  Error,      // a character that starts no token
};

struct TaskToken {
  TaskTokenType type = TaskTokenType::EndOfFile;
  std::string value;  // of strings, identifiers and numbers

  // The token's source position; line and column count from 1.
  std::string fileName;
  int line = 1;
  int column = 1;

  bool Is(std::string_view keyword) const { return type == TaskTokenType::Identifier && value == keyword; }
};

class TaskTokenizer {
public:
  TaskTokenizer(std::string text, std::string fileName) { Append(std::move(text), std::move(fileName)); }

  /// Includes a text: its tokens come next, and then the current text continues.
  void Append(std::string text, std::string fileName);
  /// Whether a text of that name, or one that was included from it, is being read.
  bool Reading(std::string_view fileName) const;

  const TaskToken& GetNext();
  const TaskToken& GetLastToken() const { return token; }

private:
  struct TaskBuffer {
    std::string text;
    std::string fileName;
    std::size_t cursor = 0;
    int line = 1;
    int column = 1;

    std::string_view GetRest() const { return std::string_view(text).substr(cursor); }
    char Peek() const { return cursor < text.size() ? text[cursor] : '\0'; }
    /// Consumes characters within one line.
    std::string_view Take(std::size_t count);
  };

  /// The current text. A finished one is popped only here, between tokens, so that no token spans two texts
  /// and an include knows where it came from.
  TaskBuffer& GetBuffer();

  void SkipBlanks();
  void SkipBlockComment();
  void SkipLineComment();

  TaskTokenType Read();
  TaskTokenType ReadIdentifier(TaskBuffer& buffer);
  TaskTokenType ReadNumber(TaskBuffer& buffer);
  TaskTokenType ReadString(TaskBuffer& buffer);

  std::vector<TaskBuffer> buffers;  // each was included by the one before it
  TaskToken token;
};

}  // namespace Solvane

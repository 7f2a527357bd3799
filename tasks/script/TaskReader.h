#pragma once

// Reads a task script, with all that it includes, into definitions. resources/Data/task-config.txt shows the
// language. The first mistake ends the reading.

#include <map>
#include <memory>

#include "tasks/script/TaskDefinition.h"
#include "tasks/script/TaskTokenizer.h"

namespace Solvane {

class TaskParseException : public Exception {
public:
  TaskParseException(int line, int column, const std::string& message);
  TaskParseException(int line, int column, const std::string& fileName, const std::string& message);
};

class TaskReader {
public:
  TaskReader(std::string text, std::string fileName) : tokenizer(std::move(text), std::move(fileName)) {}

  /// Parses all tasks in order, with included ones in place. A syntax error throws a TaskParseException, and
  /// an invalid default value the error of its conversion.
  std::vector<std::shared_ptr<TaskDefinition>> Parse();

private:
  // Each Read function starts on the first token of its construct and stops on the last.
  void ReadTypedef();
  void ReadInclude();
  std::shared_ptr<TaskDefinition> ReadTask();
  OrderedMap<TaskParameterDefinition> ReadParameters();
  void ReadParameter(OrderedMap<TaskParameterDefinition>& parameters);
  SubTaskGroupDefinition ReadGroup(int depth);
  SubTaskDefinition ReadSubTask();
  SubTaskArgument ReadArgument();
  Value ReadValue();

  const TaskToken& Token() const { return tokenizer.GetLastToken(); }
  const TaskToken& Next() { return tokenizer.GetNext(); }
  /// Advances to the next token, which must be of this type, and returns its text.
  std::string Next(TaskTokenType type, const char* message);
  void Expect(TaskTokenType type, const char* message) const;
  [[noreturn]] void Fail(const std::string& message) const;

  TaskTokenizer tokenizer;
  std::map<std::string, const StepRow*> aliases;
};

}  // namespace Solvane

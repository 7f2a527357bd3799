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

  /// In the order in which they stand, those of an included text at the place of its include. What is wrong
  /// raises a TaskParseException; a default value that its type can't have, the error of that conversion.
  std::vector<std::shared_ptr<TaskDefinition>> Parse();

private:
  // Each begins at the first token of what it reads and ends at the last one.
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
  /// Moves on.
  const TaskToken& Next() { return tokenizer.GetNext(); }
  /// Moves on to a token of that type and returns its text.
  std::string Next(TaskTokenType type, const char* message);
  void Expect(TaskTokenType type, const char* message) const;
  [[noreturn]] void Fail(const std::string& message) const;

  TaskTokenizer tokenizer;
  std::map<std::string, const StepRow*> aliases;
};

}  // namespace Solvane

/*
 * Parses task scripts by recursive descent, reading one token at a time and building definitions
 * from them. Parse picks a reader by the keyword at the top level; ReadTask goes on to the
 * parameters and the main group, and ReadGroup calls itself for nested groups and ReadSubTask for
 * steps. They share the tokenizer's last token and the alias map. An include only adds its text to
 * the tokenizer, so its tokens pass through the same loop and its aliases also hold for what
 * follows.
 */
#include "tasks/script/TaskReader.h"

#include "engine/device/Device.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "tasks/runtime/StepRow.h"
#include "tasks/script/TypeResolverMapper.h"

namespace Solvane {

namespace {

constexpr int MAX_DEPTH = 64;  // of groups

using TokenType = TaskTokenType;

}  // namespace

TaskParseException::TaskParseException(int line, int column, const std::string& message)
    : Exception("Parse error at (" + std::to_string(line) + "," + std::to_string(column) + "): " + message +
                ".") {}

TaskParseException::TaskParseException(int line, int column, const std::string& fileName,
                                       const std::string& message)
    : Exception("Parse error at '" + fileName + "' (" + std::to_string(line) + "," + std::to_string(column) +
                "): " + message + ".") {}

// The position is that of the last token read, so a token has to be checked before the next one is
// read.
void TaskReader::Fail(const std::string& message) const {
  throw TaskParseException(Token().line, Token().column, Token().fileName, message);
}

void TaskReader::Expect(TaskTokenType type, const char* message) const {
  if (Token().type != type) Fail(message);
}

// Returns a copy, because the next read overwrites the token.
std::string TaskReader::Next(TaskTokenType type, const char* message) {
  Next();
  Expect(type, message);
  return Token().value;
}

std::vector<std::shared_ptr<TaskDefinition>> TaskReader::Parse() {
  std::vector<std::shared_ptr<TaskDefinition>> tasks;
  // Tokens that begin none of these constructs are passed over, apart from Error.
  while (Next().type != TokenType::EndOfFile) {
    if (Token().Is("typedef"))
      ReadTypedef();
    else if (Token().Is("task"))
      tasks.push_back(ReadTask());
    else if (Token().Is("include"))
      ReadInclude();
    else if (Token().type == TokenType::Error)
      Fail("parse error");
  }
  return tasks;
}

void TaskReader::ReadTypedef() {
  const std::string name = Next(TokenType::Identifier, "identifier was expected");
  // Looks among the steps, not the aliases, so a typedef can't name another alias.
  const StepRow* step = FindStep(name);
  if (step == nullptr) Fail("class not found: " + name);
  const std::string alias = Next(TokenType::Identifier, "identifier was expected");
  // emplace keeps an existing entry and returns false, which makes a second typedef of the same
  // alias an error, even across included files.
  if (!aliases.emplace(alias, step).second) Fail("alias name '" + alias + "' already defined");
  Next(TokenType::Semicolon, "semicolon was expected.");
}

void TaskReader::ReadInclude() {
  const std::string path = Next(TokenType::String, "string with path was expected");
  // Has to come before Append, which puts this path among the texts being read. Only unfinished
  // texts count: A including B including A fails, but A may include B twice in a row as far as
  // this check goes.
  if (tokenizer.Reading(path)) Fail("file '" + path + "' includes itself");
  const Ref<TextResource> text = GetResources().Load<TextResource>(path);
  if (!text) Fail("file '" + path + "' not found.");
  tokenizer.Append(text->GetText(), path);
}

std::shared_ptr<TaskDefinition> TaskReader::ReadTask() {
  auto task = std::make_shared<TaskDefinition>();
  task->name = Next(TokenType::Identifier, "task identifier was expected");
  // Each optional part ends by reading one token further, so the check after it sees the right
  // token whether the part was there or not.
  if (Next().Is("override")) {
    task->overriddenTask = Next(TokenType::Identifier, "overriden task identifier was expected");
    Next();
  }
  Expect(TokenType::OpenBrace, "'{' was expected");
  if (Next().Is("params")) {
    task->parameters = ReadParameters();
    Next();
  }
  // The end of the group also stands for that of the task, whose own brace is then read over.
  if (Token().Is("group")) task->group = std::make_shared<SubTaskGroupDefinition>(ReadGroup(1));
  // Without a group this is the task's own brace, and the group stays null. A task with "override"
  // needs that, because TaskSettingsParser rejects one that has its own group.
  if (Token().type != TokenType::CloseBrace)
    Fail("'}', 'params' or 'group' was expected instead of '" + Token().value + "'");
  return task;
}

OrderedMap<TaskParameterDefinition> TaskReader::ReadParameters() {
  OrderedMap<TaskParameterDefinition> parameters;
  Next(TokenType::OpenBrace, "'{' was expected");
  while (Next().type != TokenType::CloseBrace) {
    Expect(TokenType::Identifier, "parameter type identifier or '}' was expected");
    ReadParameter(parameters);
  }
  return parameters;
}

void TaskReader::ReadParameter(OrderedMap<TaskParameterDefinition>& parameters) {
  const std::string type = Token().value;
  const std::string name = Next(TokenType::Identifier, "parameter name was expected");
  Value value;
  if (Next().type == TokenType::Assign) {
    Next();
    value = ReadValue();
    Next();
  }
  const bool required = Token().Is("required");
  if (required) Next();
  Expect(TokenType::Semicolon, "';' was expected");
  // The literal is turned back into text and converted by the declared type, which therefore
  // decides what is stored: for a Vector3, "one" becomes Vector3::one. A repeated name replaces
  // the earlier parameter.
  parameters[name] = {MapperFactory::Get<TypeResolverMapper>()->MapByName(type, value.ToString()), required};
}

Value TaskReader::ReadValue() {
  const TaskToken& token = Token();
  if (token.type == TokenType::String) return token.value;
  if (token.type == TokenType::Number) {
    const auto whole = ReadInteger(token.value);
    // A whole number outside the range of int becomes a float like a fraction does: 5 is an int,
    // 1.5 and 3000000000 are floats.
    if (whole.IsPresent() && std::in_range<int>(whole.ValueOrDefault()))
      return static_cast<int>(whole.ValueOrDefault());
    return ReadNumber(token.value).Map([](double number) { return static_cast<float>(number); });
  }
  Expect(TokenType::Identifier, "parameter value was expected.");
  if (!token.Is("true") && !token.Is("false")) Fail("invalid identifier used as value.");
  return token.Is("true");
}

SubTaskGroupDefinition TaskReader::ReadGroup(int depth) {
  // The main group has depth 1, so 64 levels are accepted and the 65th fails. This bounds the
  // recursion.
  if (depth > MAX_DEPTH) Fail("groups are nested too deep");
  SubTaskGroupDefinition group;
  const std::string kind = Next(TokenType::Identifier, "group type identifier was expected");
  // Another word is no syntax error; the kind then stays Unknown.
  if (kind == "consecutive") group.kind = SubTaskGroupDefinition::Kind::Consecutive;
  if (kind == "concurrent") group.kind = SubTaskGroupDefinition::Kind::Concurrent;
  if (Next().Is("if")) {
    // The token after "if" is either "not" or already the parameter's name, so one more is read
    // only after "not". "if not fast" gives the name "fast" with conditionalNegated set.
    group.conditionalNegated = Next().Is("not");
    if (group.conditionalNegated) Next();
    Expect(TokenType::Identifier, "conditional parameter identifier was expected");
    group.conditionalParamName = Token().value;
    Next();
  }
  Expect(TokenType::OpenBrace, "'{' was expected");
  // A nested group's closing brace is consumed by its own ReadGroup call, so the one seen here
  // belongs to this group.
  while (Next().type != TokenType::CloseBrace) {
    Expect(TokenType::Identifier, "group or subtask identifier was expected");
    if (Token().Is("group")) {
      group.children.emplace_back(ReadGroup(depth + 1));
    } else {
      SubTaskDefinition step = ReadSubTask();
      // The step has been parsed by now, so its syntax is checked in every build, but one whose
      // row has "enabled" set is kept only in a development build. An unknown step is kept with
      // its null row.
      const bool forDevelopment = step.step != nullptr && step.step->enabled != nullptr;
      if (!forDevelopment || GetDevice().facts.developmentBuild) group.children.emplace_back(std::move(step));
    }
  }
  return group;
}

SubTaskDefinition TaskReader::ReadSubTask() {
  SubTaskDefinition definition;
  definition.subTaskName = Token().value;
  Next(TokenType::OpenParentheses, "'(' was expected");
  if (Next().type != TokenType::CloseParentheses) {
    definition.arguments.push_back(ReadArgument());
    // A comma must be followed by another argument, since ReadArgument expects an identifier; "(a:
    // 1,)" fails.
    while (Next().type == TokenType::Comma) {
      Next();
      definition.arguments.push_back(ReadArgument());
    }
    Expect(TokenType::CloseParentheses, "')' was expected");
  }
  if (Next().type != TokenType::Semicolon)
    throw TaskParseException(Token().line, Token().column, "';' was expected");

  const auto alias = aliases.find(definition.subTaskName);
  // An alias wins over a step of the same name. A name that is neither doesn't fail here.
  definition.step = alias != aliases.end() ? alias->second : FindStep(definition.subTaskName);
  return definition;
}

SubTaskArgument TaskReader::ReadArgument() {
  Expect(TokenType::Identifier, "parameter identifier was expected");
  SubTaskArgument argument;
  argument.name = Token().value;
  Next(TokenType::Colon, "':' separator was expected");
  Next();
  // A bare word other than true and false refers to a parameter, and a quoted one is a literal:
  // "speed: fast" sets the reference, "speed: \"fast\"" the value.
  if (Token().type == TokenType::Identifier && !Token().Is("true") && !Token().Is("false"))
    argument.reference = Token().value;
  else
    argument.value = ReadValue();
  return argument;
}

}  // namespace Solvane

#include "tasks/script/TaskReader.h"
#include "tests/tasks/TaskTest.h"

namespace {

// What was read, in the words of the language.

std::string Show(const SubTaskDefinition& step) {
  std::string text = step.subTaskName + (step.step == nullptr ? "?(" : "(");
  for (const SubTaskArgument& argument : step.arguments)
    text += argument.name + ": " +
            (argument.reference.empty() ? "'" + argument.value.ToString() + "'" : argument.reference) + " ";
  return text + ") ";
}

std::string Show(const SubTaskGroupDefinition& group) {
  constexpr const char* KINDS[] = {"consecutive", "concurrent", "?"};
  std::string text = KINDS[static_cast<int>(group.kind)];
  if (!group.conditionalParamName.empty())
    text += (group.conditionalNegated ? " if not " : " if ") + group.conditionalParamName;
  text += " { ";
  for (const auto& child : group.children)
    text += std::visit([](const auto& part) { return Show(part); }, child);
  return text + "} ";
}

std::string Show(const TaskDefinition& task) {
  std::string text = task.name + " ";
  if (!task.overriddenTask.empty()) text += "override " + task.overriddenTask + " ";
  for (const auto& [name, parameter] : task.parameters) {
    const Type* type = parameter.value.GetType();
    text += (type == nullptr ? "none" : std::string(type->GetShortName())) + " " + name + " = '" +
            parameter.value.ToString() + (parameter.required ? "' required, " : "', ");
  }
  return text + (task.group == nullptr ? "" : Show(*task.group));
}

class TaskReaderTest : public TaskTest {
protected:
  /// The files to include must be there by now.
  std::string Read(const std::string& script) {
    if (currentService<Resources> == nullptr) host.Add(std::make_unique<Resources>(folder));
    std::string text;
    for (const auto& task : TaskReader(script, "main").Parse()) text += Show(*task);
    return text;
  }
  std::string Mistake(const std::string& script) {
    try {
      return "read: " + Read(script);
    } catch (const std::exception& error) {
      return error.what();
    }
  }
};

TEST_F(TaskReaderTest, ReadsTheLanguage) {
  const std::pair<const char*, const char*> cases[] = {
      {"", ""},
      {" // nothing\n/* here */ neither ; } , task-", ""},
      {"task A { }", "A "},
      {"task A {}; task task { params { } }", "A task "},
      {"task A { params { int a = -3; float b = 2; string c = \"x y\" required; bool d = true; int e; string "
       "f;"
       " Vector3 g = \"1, 2.5 ,3\"; object h = 1.5; int a = 4; Color i = \"255,0,0\"; } }",
       "A int a = '4', float b = '2', string c = 'x y' required, bool d = 'True', int e = '0', none f = '', "
       "Vector3 g = '(1, 2.5, 3)', string h = '1.5', Color i = 'GantryEngine.Color', "},
      {"typedef Test.Note Say; task A override B { group consecutive if not sure { Say(text: \"hi\", b: "
       "true); "
       "group concurrent if sure { Say(); } Test.Note(a: -2, b: 0.5, c: d.e-f_1); Other(n: +); } }",
       "A override B consecutive if not sure { Say(text: 'hi' b: 'True' ) concurrent if sure { Say() } "
       "Test.Note(a: '-2' b: '0.5' c: d.e-f_1 ) Other?(n: '' ) } "},
      // Only the group's brace is needed, and what stands behind it is read over.
      {"task A { group sometimes { } task B { group consecutive { } params { int a; } }",
       "A ? { } B consecutive { } "},
  };
  for (const auto& [script, expected] : cases)
    EXPECT_EQ(Mistake(script), std::string("read: ") + expected) << script;
}

TEST_F(TaskReaderTest, TellsWhereAMistakeIs) {
  const std::pair<const char*, const char*> cases[] = {
      {"#", "main' (1,1): parse error."},
      {"\n\t_x", "main' (2,5): parse error."},
      {"/*\n*/ #", "main' (2,5): parse error."},
      {"/*\u00e9\U0001F680*/#", "main' (1,8): parse error."},  // é is one column, an emoji two
      {"// no end", "read: "},
      {"typedef ;", "main' (1,9): identifier was expected."},
      {"typedef Test.Nothing N;", "main' (1,9): class not found: Test.Nothing."},
      {"typedef Test.Note N; typedef Test.Note N;", "main' (1,40): alias name 'N' already defined."},
      {"typedef Test.Note N", "main' (1,20): semicolon was expected.."},
      {"include x", "main' (1,9): string with path was expected."},
      {"include \"x\"", "main' (1,9): file 'x' not found.."},
      {"task {", "main' (1,6): task identifier was expected."},
      {"task A override {", "main' (1,17): overriden task identifier was expected."},
      {"task A ;", "main' (1,8): '{' was expected."},
      {"task A { param {} }", "main' (1,10): '}', 'params' or 'group' was expected instead of 'param'."},
      {"task A { params { int } }", "main' (1,23): parameter name was expected."},
      {"task A { params { 1 } }", "main' (1,19): parameter type identifier or '}' was expected."},
      {"task A { params { int a required = 1; } }", "main' (1,34): ';' was expected."},
      {"task A { params { int a = ; } }", "main' (1,27): parameter value was expected.."},
      {"task A { params { int a = b; } }", "main' (1,27): invalid identifier used as value.."},
      {"task A { params { int a = \"x\"; } }", "'x' can't be read as int"},
      {"task A { params { Nothing a; } }", "Type Nothing not found."},
      {"task A { params { Vector3 a = \"1,2\"; } }", "Index 2 is outside a list of 2"},
      {"task A { params { EaseFunction a = \"quadOut\"; } }", "Key not found: quadOut"},
      {"task A { group { } }", "main' (1,16): group type identifier was expected."},
      {"task A { group x if { } }", "main' (1,21): conditional parameter identifier was expected."},
      {"task A { group x { ; } }", "main' (1,20): group or subtask identifier was expected."},
      {"task A { group x { S; } }", "main' (1,21): '(' was expected."},
      {"task A { group x { S(a: 1,); } }", "main' (1,27): parameter identifier was expected."},
      {"task A { group x { S(a 1); } }", "main' (1,24): ':' separator was expected."},
      {"task A { group x { S(a: 1 b: 2); } }", "main' (1,27): ')' was expected."},
      {"task A { group x { S(a: \"1); } }", "main' (1,25): parameter value was expected.."},
      {"task A { group x {\n S()\n } }", "Parse error at (3,2): ';' was expected."},
  };
  for (const auto& [script, expected] : cases) {
    const std::string position = expected[0] == 'm' ? "Parse error at '" : "";
    EXPECT_EQ(Mistake(script), position + expected) << script;
  }
}

TEST_F(TaskReaderTest, IncludesOtherTexts) {
  Write("a.txt", "task A {}\ntypedef Test.Note N; /* goes on");
  Write("b.txt", "include \"c\"");
  Write("c.txt", "task C {} // so does this");
  Write("empty.txt", "");
  Write("loop.txt", "task L {} include \"again\"");
  Write("again.txt", "include \"loop\"");
  Write("wrong.txt", "\n  task 1");
  EXPECT_EQ(Read("include \"a\" task no */ include \"empty\" include \"empty\" task D { group concurrent { "
                 "N(); } }"),
            "A D concurrent { N() } ");
  EXPECT_EQ(Read("include \"b\" task no {\n task D {}"), "C D ");
  EXPECT_EQ(Mistake("include \"b\"\n #"), "Parse error at 'main' (2,2): parse error.");
  EXPECT_EQ(Mistake("include \"wrong\""), "Parse error at 'wrong' (2,8): task identifier was expected.");
  EXPECT_EQ(Mistake("include \"loop\""), "Parse error at 'again' (1,9): file 'loop' includes itself.");
}

TEST_F(TaskReaderTest, GroupsNestUpTo64Levels) {
  const auto nested = [](int depth) {
    std::string script = "task A { ";
    for (int i = 0; i < depth; ++i) script += "group x { ";
    return script + std::string(static_cast<std::size_t>(depth), '}');
  };
  EXPECT_EQ(Read(nested(64)).substr(0, 4), "A ? ");
  EXPECT_EQ(Mistake(nested(65)), "Parse error at 'main' (1,650): groups are nested too deep.");
}

TEST_F(TaskReaderTest, StepsOfDevelopmentBuilds) {
  static constexpr StepRow STEPS[] = {
      StepRow("Check", "", [](SubTask&) { notes.push_back("checked"); }).ForDevelopment([] { return true; })};
  if (FindStep("Test.Check") == nullptr) AddSteps("Test", STEPS);
  const std::string script = "task A { group consecutive { Test.Check(); } }";
  device.facts.developmentBuild = true;
  EXPECT_EQ(Read(script), "A consecutive { Test.Check() } ");
  device.facts.developmentBuild = false;
  EXPECT_EQ(Read(script), "A consecutive { } ");
}

}  // namespace

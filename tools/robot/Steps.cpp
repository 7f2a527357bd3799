/*
 * Runs a script with one robot step to a line. RunSteps reads and trims the lines, RunStepLine
 * looks up the first word in ROBOT_STEPS, ReadStepArguments splits the rest by the pattern in the
 * table, and the step's function calls the robot with those words. The first failure ends the
 * script, and its message gains the line and what the display showed.
 */
#include "tools/robot/Steps.h"

#include <iomanip>
#include <sstream>

#include "base/NumberText.h"
#include "tools/robot/BattleSight.h"
#include "tools/robot/Monkey.h"
#include "tools/robot/Robot.h"
#include "tools/robot/Sight.h"

namespace Robots {

namespace {

/// One line as its step sees it.
struct StepCall {
  Robot& robot;
  std::ostream& output;
  std::vector<std::string> words = {};  // the arguments

  // An unreadable word becomes -1 and so fails the range check. The check is written as a negation
  // so that NaN, for which every comparison is false, fails as well.
  double GetNumber(std::size_t index, double highest) const {
    const double number = Solvane::ReadNumber(words[index]).ValueOr(-1);
    if (!(number >= 0 && number <= highest))
      throw StepFailure(words[index] + " is no number from 0 to " + std::to_string(std::lround(highest)));
    return number;
  }
  // Only a word that the pattern puts in brackets may be missing here; the default then applies.
  double GetSeconds(std::size_t index, double otherwise = Robot::PATIENCE) const {
    return index < words.size() ? GetNumber(index, 1e7) : otherwise;
  }
  GantryEngine::Vector2 GetPoint(std::size_t index) const {
    return {float(GetNumber(index, 1)), float(GetNumber(index + 1, 1))};
  }
};

struct RobotStep {
  std::string_view name;
  std::string_view arguments;  // brackets mark what may be left out; TEXT takes the rest of the line
  void (*run)(const StepCall& call);

  std::string GetUsage() const {
    return std::string(name) + (arguments.empty() ? "" : " ") + std::string(arguments);
  }
};

// The functions index `words` without a check, so each index has to match the pattern beside it:
// only a bracketed argument may be absent, and it has to come last. The functions capture nothing,
// as they are kept as plain pointers.
constexpr RobotStep ROBOT_STEPS[] = {
    {"wait", "NAME [SECONDS]", [](const StepCall& c) { c.robot.Wait(c.words[0], c.GetSeconds(1)); }},
    {"gone", "NAME [SECONDS]", [](const StepCall& c) { c.robot.WaitUntilGone(c.words[0], c.GetSeconds(1)); }},
    {"pass", "SECONDS", [](const StepCall& c) { c.robot.Pass(c.GetSeconds(0)); }},
    {"pause", "SECONDS", [](const StepCall& c) { c.robot.Pause(c.GetSeconds(0)); }},
    {"meet", "", [](const StepCall& c) { c.robot.Meet(); }},
    {"tap", "NAME", [](const StepCall& c) { c.robot.Tap(c.words[0]); }},
    {"hold", "NAME SECONDS", [](const StepCall& c) { c.robot.Hold(c.words[0], c.GetSeconds(1)); }},
    {"drag", "NAME X Y", [](const StepCall& c) { c.robot.Drag(c.words[0], c.GetPoint(1)); }},
    {"press", "NAME", [](const StepCall& c) { c.robot.Press(c.words[0]); }},
    {"move", "X Y", [](const StepCall& c) { c.robot.MoveTo(c.GetPoint(0)); }},
    {"release", "", [](const StepCall& c) { c.robot.Release(); }},
    {"dismiss", "NAME", [](const StepCall& c) { c.robot.Dismiss(c.words[0]); }},
    {"type", "TEXT", [](const StepCall& c) { c.robot.Type(c.words[0]); }},
    {"back", "", [](const StepCall& c) { c.robot.Back(); }},
    {"play", "[SECONDS]",
     [](const StepCall& c) { c.robot.PlayBattle(c.GetSeconds(0, Robot::LONGEST_BATTLE)); }},
    {"spar", "[SECONDS]", [](const StepCall& c) { c.robot.Spar(c.GetSeconds(0, Robot::LONGEST_BATTLE)); }},
    {"follow", "[FILE]", [](const StepCall& c) { c.robot.Follow(c.words.empty() ? "" : c.words[0]); }},
    {"monkey", "SEED SECONDS",
     [](const StepCall& c) { PlayAsMonkey(c.robot, unsigned(c.GetNumber(0, 1e9)), c.GetSeconds(1)); }},
    {"expect", "NAME TEXT", [](const StepCall& c) { c.robot.Expect(c.words[0], c.words[1]); }},
    {"list", "", [](const StepCall& c) { c.output << c.robot.List() << std::flush; }},
    {"result", "", [](const StepCall& c) { c.output << BattleSight::DescribeResult() << std::endl; }},
    {"picture", "FILE", [](const StepCall& c) { c.robot.TakePicture(c.words[0]); }},
    {"show", "TEMPLATE", [](const StepCall& c) { c.robot.Show(c.words[0]); }},
    {"allow", "TEXT", [](const StepCall& c) { c.robot.Allow(c.words[0]); }},
};

// With "NAME TEXT", the words Popup Two words give "Popup" and "Two words". With "NAME [SECONDS]",
// a lone name gives one word, and the missing one is passed over.
std::vector<std::string> ReadStepArguments(const RobotStep& step, std::istream& line) {
  std::vector<std::string> words;
  std::istringstream wanted{std::string(step.arguments)};
  for (std::string argument, word; wanted >> argument;) {
    // A TEXT that starts with a quote is read as a quoted word instead, which allows leading
    // spaces in it.
    const bool rest = argument == "TEXT" && (line >> std::ws).peek() != '"';
    if (rest ? std::getline(line, word) : line >> std::quoted(word))
      words.push_back(word);
    else if (!argument.starts_with('['))
      throw StepFailure("write it as: " + step.GetUsage());
  }
  // Whatever is left over is an error, so that a name with a space but no quotes isn't cut short
  // unnoticed.
  if (std::string more; line >> more) throw StepFailure("write it as: " + step.GetUsage());
  return words;
}

void RunStepLine(StepCall call, const std::string& text) {
  std::istringstream line(text);
  std::string name;
  // Blank lines and comments do nothing. A # counts only at the start of the line, so "tap Card#2"
  // is still a step.
  if (!(line >> name) || name.starts_with('#')) return;
  const auto* step = std::ranges::find(ROBOT_STEPS, name, &RobotStep::name);
  if (step == std::end(ROBOT_STEPS)) throw StepFailure("there is no such step");
  call.words = ReadStepArguments(*step, line);
  step->run(call);
}

}  // namespace

void RunSteps(Robot& robot, std::istream& lines, std::ostream& output) {
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    ++number;
    // Trailing blanks and the \r of Windows line ends would otherwise become part of a TEXT. On a
    // blank line the search gives npos, and npos + 1 is 0, so the whole line is erased.
    line.erase(line.find_last_not_of(" \t\r") + 1);
    try {
      RunStepLine({robot, output}, line);
    } catch (const std::exception& error) {
      // The display is described here, before the exception leaves, while the scene is still as
      // the failed step left it.
      std::string message =
          "line " + std::to_string(number) + ", " + line + ": " + error.what() + "\n" + DescribeDisplay();
      // The description ends its lines itself, so the last line break goes.
      message.pop_back();
      throw StepFailure(message);
    }
  }
}

std::string DescribeSteps() {
  std::string text;
  for (const RobotStep& step : ROBOT_STEPS) text += "  " + step.GetUsage() + "\n";
  return text;
}

}  // namespace Robots

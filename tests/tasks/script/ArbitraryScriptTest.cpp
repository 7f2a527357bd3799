/*
 * Feeds random and damaged scripts to the reader and builds a container from each definition that
 * is read. An Exception counts as a refusal, while a crash or an error of another kind fails the
 * test. The seed is fixed, so a failure comes back on the same standard library.
 */
#include <random>

#include "tasks/script/TaskReader.h"
#include "tests/tasks/TaskTest.h"

// Scripts that nobody would write: they are read and built, or refused, in whatever form they come.

namespace {

constexpr int SCRIPTS = 2000;  // about a second with sanitizers

class ScriptMaker {
public:
  explicit ScriptMaker(unsigned seed, std::string example) : random(seed), original(std::move(example)) {}

  // One script in three is made of words, the others are damaged copies of the example.
  std::string Make() { return Pick(3) == 0 ? MakeOfWords() : Spoil(original); }

private:
  // Gives 0 to end - 1. The end must be at least 1, since 0 - 1 wraps round to the largest number.
  std::size_t Pick(std::size_t end) { return std::uniform_int_distribution<std::size_t>(0, end - 1)(random); }

  std::string MakeOfWords() {
    // Braces and semicolons are listed twice to come up twice as often. The zero character needs
    // the constructor with a count, as the literal "\0" would give an empty string.
    static const std::vector<std::string> WORDS = {"task",        "typedef",
                                                   "include",     "override",
                                                   "group",       "consecutive",
                                                   "concurrent",  "params",
                                                   "required",    "if",
                                                   "not",         "true",
                                                   "false",       "int",
                                                   "Vector3",     "object",
                                                   "A",           "B",
                                                   "Wait",        "Include",
                                                   "{",           "{",
                                                   "}",           "}",
                                                   "(",           ")",
                                                   ";",           ";",
                                                   ":",           ",",
                                                   "=",           "//",
                                                   "/*",          "*/",
                                                   "\n",          "\"",
                                                   "\"a\"",       "\"Data/tasks/steps\"",
                                                   "\"self\"",    "1",
                                                   "-2.5",        "+",
                                                   "99999999999", ".",
                                                   "#",           std::string(1, '\0'),
                                                   "\xC3\xA9",    "\xFF"};
    // Opens a task and a group first, so that the words land where steps are expected.
    std::string text = "task A { group consecutive { ";
    for (std::size_t left = Pick(150); left > 0; --left) text += WORDS[Pick(WORDS.size())] + " ";
    return text;
  }

  /// Moves, repeats, drops and changes a few places.
  std::string Spoil(std::string text) {
    for (std::size_t left = 1 + Pick(8); left > 0; --left) {
      const std::size_t place = Pick(text.size());
      const std::string piece = text.substr(place, 1 + Pick(40));
      // Two separate choices: erasing and inserting moves the piece, inserting alone repeats it,
      // erasing alone drops it.
      if (Pick(2) == 0) text.erase(place, piece.size());
      if (Pick(2) == 0) text.insert(Pick(text.size() + 1), piece);
      if (Pick(2) == 0) text[Pick(text.size())] = static_cast<char>(Pick(256));
      if (text.empty()) return text;
    }
    return text;
  }

  std::mt19937 random;
  std::string original;
};

TEST_F(TaskTest, ArbitraryScriptsAreReadOrRefused) {
  std::ostringstream example;  // without the game's own scripts, which this test's resources lack
  std::ifstream file(SOURCE_FOLDER "/resources/Data/task-config.txt");
  for (std::string line; std::getline(file, line);)
    if (!line.starts_with("include") || line.starts_with("include \"Data/tasks/steps\""))
      example << line << '\n';
  // A file that includes itself, for scripts that happen to put "include" before "self".
  Write("self.txt", "include \"self\"");
  host.Add(std::make_unique<Resources>(folder));
  ScriptMaker maker(1, example.str());
  int built = 0;
  for (int i = 0; i < SCRIPTS; ++i) {
    const std::string script = maker.Make();
    try {
      for (const auto& definition : TaskReader(script, "script").Parse()) {
        TaskContainer(definition).Reset({});
        // Counts definitions, not scripts, so one script can add several, even if a later
        // definition in it is refused.
        ++built;
      }
    } catch (const Exception&) {
    }
  }
  // More than 100 must be built. Otherwise the test would also pass if every script were refused
  // at once.
  EXPECT_GT(built, SCRIPTS / 20);
}

}  // namespace

// The game's lock conditions, and the names in the shipped scripts and triggers.

#include <regex>

#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "foundation/localization/LocalizationManager.h"
#include "model/views/ViewCatalogs.h"
#include "scripting/locks/GameLockDto.h"
#include "scripting/locks/NestedUnlockCondition.h"
#include "tasks/runtime/TaskUtils.h"
#include "tasks/script/TaskSettings.h"
#include "tasks/triggers/TaskTriggersSettingsParser.h"
#include "tests/app/MenuTest.h"
#include "ui/common/popups/WaitingServerPopup.h"

using namespace Solvane;

namespace {

/// The text of the triggers' file, to change until the client releases it.
std::string& TriggersText() {
  return const_cast<std::string&>(GetResources().Load<TextResource>("Data/task-triggers-config")->GetText());
}

// Wraps the conditions in the smallest file that holds one trigger, "T", sends it through the real
// parser and returns that trigger's lock. It overwrites the triggers' text and empties the shared
// definitions, so the shipped triggers are gone for the rest of the test that calls it.
std::shared_ptr<const Lock> ReadGameLock(const std::string& conditions) {
  TriggersText() = R"(<config><taskTriggers><taskTrigger name="T" ignorable="false"><lock>)" + conditions +
                   "</lock></taskTrigger></taskTriggers></config>";
  TaskTriggersSettings::Instance().SetDefinitions({});
  TaskTriggersSettingsParser<Game::GameLockDto> parser("Data/task-triggers-config");
  // Parsing is a routine that moves on only when advanced; the empty loop runs it to its end
  // within this call.
  for (Routine parsing = parser.Parse(); parsing.Advance();) {
  }
  // The shared pointer is taken before the definitions are cleared, so the lock outlives its
  // trigger.
  const auto lock = TaskTriggersSettings::Instance().GetTaskTriggerDefinition("T")->lock;
  TaskTriggersSettings::Instance().SetDefinitions({});
  return lock;
}

bool IsOpen(const std::string& conditions) {
  // The temporary pointer lives until the end of this expression, which keeps the lock alive while
  // CheckLock uses its raw address.
  return LockService::Instance().CheckLock(ReadGameLock(conditions).get());
}

class GameLocks : public MenuTest {};

TEST_F(GameLocks, FollowTheGameAndThePlayer) {
  // Each row is checked twice, in the untouched menu and after the cheats below. The OR row stays
  // open because its halves swap: nameChanged closes as canUpgradeCard opens. The AND row opens
  // only once a popup is up, since it holds the negation of popupsClosed. Without a cardId, one
  // matching card is enough.
  const struct {
    const char* condition;
    bool before, after;
  } cases[] = {
      {R"(<gameState state="main"/>)", true, true},
      {R"(<gameState state="Battle"/>)", false, false},
      {R"(<battleState state="NONE"/>)", true, true},
      {R"(<battleState state="Playing"/>)", false, false},
      {R"(<tutorialFinished id="FirstBattle"/>)", true, false},
      {R"(<tutorialFinished id="secondbattle"/>)", false, false},
      {R"(<chestState state="closed"/>)", false, true},
      {R"(<chestState state="Opened"/>)", false, false},
      {"<popupsClosed/>", true, false},
      {"<canUpgradeCard/>", false, true},
      {R"(<canUpgradeCard cardId="Card_Swift"/>)", false, true},
      {R"(<canUpgradeCard cardId="Card_Barge"/>)", false, false},  // the gold is short
      {R"(<hasCardLevel operation=">" level="0"/>)", false, true},
      {R"(<hasCardLevel cardId="Card_Pincer" operation="<" level="2"/>)", true, false},
      {R"(<hasCardLevel cardId="Card_Pincer" level="2"/>)", false, true},
      {R"(<hasCardLevel cardId="Card_Needle" operation="=" level="2"/>)", false, false},
      {"<nameChanged/>", true, false},
      {R"(<nested type="NOT"><nameChanged/></nested>)", false, true},
      {R"(<nested type="OR"><nameChanged/><canUpgradeCard/></nested>)", true, true},
      {R"(<nested type="AND"><device/><nested type="NOT"><popupsClosed/></nested></nested>)", false, true},
  };
  for (const auto& row : cases) EXPECT_EQ(IsOpen(row.condition), row.before) << row.condition;

  Cheat("removeFinishedTutorial", {"FirstBattle"});
  Cheat("addChest", {"courier_Parcel"});
  // 20 gold pays for upgrading Card_Swift but not Card_Barge, although both get two parts, so the
  // two canUpgradeCard rows with a cardId differ by price alone.
  Cheat("setPlayerGold", {"20"});
  Cheat("setCardParts", {"Card_Swift", "2"});
  Cheat("setCardParts", {"Card_Barge", "2"});
  // One level change turns three rows: "above 0" opens, "below 2" closes, and the row without an
  // operation opens at exactly 2.
  Player().GetDeck()->FindOwnedCardByCardType("Card_Pincer")->CheatSetLevel(2);
  Player().GetPlayerStats().SetNameChanges(0);
  Game::WaitingServerPopup::Show();
  for (const auto& row : cases) EXPECT_EQ(IsOpen(row.condition), row.after) << row.condition;
}

// Runs on ClientTest, without the menu fixture's login. Conditions that ask about the player must
// then answer "closed" and not throw, while malformed ones must throw and not pass as closed.
TEST_F(ClientTest, LocksAreClosedBeforeALoginAndFaultyOnesThrow) {
  robot.Pass(0.1);
  for (const char* condition : {R"(<tutorialFinished id="FirstBattle"/>)", R"(<chestState state="Closed"/>)",
                                "<canUpgradeCard/>", "<hasCardLevel/>", "<nameChanged/>"})
    EXPECT_FALSE(IsOpen(condition)) << condition;
  for (const char* condition :
       {R"(<nested type="AND"/>)", R"(<nested type="and"><device/></nested>)",
        R"(<nested type="NOT"><device/><device/></nested>)", R"(<chestState state="Ajar"/>)"})
    EXPECT_THROW(IsOpen(condition), Exception) << condition;

  std::string order;
  // This lock is read but never checked, so its empty nested group raises nothing here, unlike the
  // empty group above that goes through IsOpen.
  const auto lock = ReadGameLock(R"(<nameChanged/><gameState state="Main"/><nested type="OR"/><device/>)");
  for (const auto& condition : lock->GetUnlockDefinitions()) order += condition->GetName() + " ";
  // The definitions come out in the reverse of the order in which they were written.
  EXPECT_EQ(order, "device nested gameState nameChanged ");
}

/// ShippedResources.ScriptsAreSound checks steps, arguments and included tasks; this checks what texts name.
class ShippedScripts : public MenuTest {
protected:
  static bool IsTask(const std::string& name) {
    return TaskSettings::Instance().GetDefinitions().Find(name) != nullptr;
  }
  // The fixture's player has a new account's deck, so a card that scripts rely on must be found
  // among the cards owned there.
  static bool IsStartingCard(const std::string& id) {
    return Player().GetDeck()->FindOwnedCardByCardType(id) != nullptr;
  }
  static bool IsTutorial(const std::string& id) {
    return GameCatalog::Catalogs::Instance().GetTutorialProgress().FindById(id) != nullptr;
  }
  static bool IsText(const std::string& key) {
    return std::ranges::all_of(std::array{Language::es, Language::en}, [&key](Language language) {
      const auto& file = GetResources().Load<TextResource>("Localization/" + EnumText(language))->GetText();
      // The line break before and the semicolon after make the match exact: "TID_you" is not found
      // inside "TID_your_rival". A key on the very first line of the file would not be found, as
      // no line break precedes it.
      return file.find("\n" + key + ";") != std::string::npos;
    });
  }

  /// Whether an argument's text, or one item of its list, names something that exists.
  static bool Resolves(const std::string& step, const std::string& argument, const std::string& name) {
    // The argument's name decides first; the step counts only where that name says too little, as
    // "name" does in ShowPopup and CreateTutorialWidget. The order matters for StartTutorial,
    // whose arguments are taken as tutorial ids unless an earlier line has claimed them.
    if (argument == "lines" || argument == "hint" || argument == "dialogIds") return IsText(name);
    if (argument == "lessons" || argument == "battleEndTask") return IsTask(name);
    if (argument == "cardId" || argument == "playerDeck" || argument.ends_with("StartingHand"))
      return IsStartingCard(name);
    if (argument == "chestId") return GameCatalog::Catalogs::Instance().GetChests().FindById(name) != nullptr;
    if (argument == "mapId") return GameCatalog::ViewCatalogs::Instance().GetMaps().FindById(name) != nullptr;
    if (step == "StartTutorial") return IsTutorial(name);
    if (argument == "popupName" || (step == "ShowPopup" && argument == "name"))
      return bool(GetResources().Load<SceneNode>("UI/Popups/" + name));
    if (step == "CreateTutorialWidget" && argument == "name")
      return bool(GetResources().Load<SceneNode>("UI/Tutorial/" + name));
    // Arguments that name nothing known here, such as numbers and flags, pass; a new kind of name
    // goes unchecked until it gets a line above.
    return true;
  }

  static void Check(const SubTaskGroupDefinition& group) {
    // A child is either a group or a step. Overloading picks the matching Check, so groups recurse
    // and steps end the descent.
    for (const auto& child : group.children) std::visit([](const auto& part) { Check(part); }, child);
  }
  static void Check(const SubTaskDefinition& step) {
    for (const SubTaskArgument& argument : step.arguments) {
      // The value comes from a parameter when the task runs, so there is no text to look up here.
      if (!argument.reference.empty()) continue;
      const char separator = argument.name == "lines" || argument.name == "dialogIds" ? '|' : ',';
      for (const std::string& name : TaskUtils::SplitNames(argument.value.ToString(), separator))
        EXPECT_TRUE(Resolves(step.subTaskName, argument.name, name)) << argument.name << ": " << name;
    }
  }

  /// Checks and counts conditions, the nested ones too.
  static int Check(const Lock::Conditions& conditions) {
    int count = 0;
    for (const auto& condition : conditions) {
      // Only the absence of an exception matters; whether the condition is open depends on the
      // player's state.
      EXPECT_NO_THROW(LockService::Instance().CheckCondition(*condition, nullptr));
      if (const auto* finished = dynamic_cast<const Game::TutorialFinishedUnlockDefinition*>(&*condition)) {
        EXPECT_TRUE(IsTutorial(finished->tutorialId)) << finished->tutorialId;
      } else if (const auto* card = dynamic_cast<const Game::CanUpgradeCardUnlockDefinition*>(&*condition)) {
        EXPECT_TRUE(IsStartingCard(card->cardId)) << card->cardId;
      } else if (const auto* nested = dynamic_cast<const Game::NestedUnlockDefinition*>(&*condition)) {
        // A nested condition adds its contents here and itself below: a NOT around one nameChanged
        // counts as 2, matching its two opening tags.
        count += Check(nested->GetUnlockConditions());
      }
      ++count;
    }
    return count;
  }
};

TEST_F(ShippedScripts, NameOnlyWhatExists) {
  for (const auto& [name, task] : TaskSettings::Instance().GetDefinitions()) Check(*task->group);
  for (const char* key : {"TID_you", "TID_your_rival", "TID_your_way_to_drot"})
    EXPECT_TRUE(IsText(key)) << key;

  int elements = 2;  // <config> and <taskTriggers>
  for (const auto& trigger : TaskTriggersSettings::Instance().GetTaskTriggersDefinitions()) {
    EXPECT_TRUE(IsTask(trigger->taskName)) << trigger->taskName;
    // Each trigger accounts for two elements of its own, taskTrigger and lock, besides its
    // conditions. One with a NOT around nameChanged adds 2 + 2 = 4.
    elements += 2 + Check(trigger->lock->GetUnlockDefinitions());
  }
  // The reader skips a misspelt element without a word.
  const std::string& text = TriggersText();
  // A letter must follow the bracket, so closing tags, XML comments and the declaration are not
  // counted, and a self-closing element counts once. An element that the reader skipped is in the
  // text but not in the sum, which makes the two numbers differ.
  const std::regex opening("<[a-zA-Z]");
  EXPECT_EQ(std::distance(std::sregex_iterator(text.begin(), text.end(), opening), {}), elements);
}

}  // namespace

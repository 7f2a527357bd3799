/*
 * Holds the shipped resources against the catalogs, code and scripts that use them. Some tests go
 * from the user to the resource, such as from a catalog entry to its picture or from a key in the
 * code to its text; the one for sounds goes the other way and looks for leftovers. Files are read
 * partly through the client's resources and partly straight from disk by relative paths, so the
 * tests must run in the folder that holds these directories. The last test also executes one task
 * script and watches its effect on the scene.
 */
#include <filesystem>
#include <fstream>

#include "engine/animation/AnimatedNode.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "foundation/localization/LocalizationManager.h"
#include "foundation/localization/TextLocalization.h"
#include "foundation/utils/LetterCase.h"
#include "model/views/ViewCatalogs.h"
#include "tasks/runtime/TaskConfiguredManager.h"
#include "tasks/script/TaskSettings.h"
#include "tests/app/ClientTest.h"
#include "tests/tasks/ScriptCheck.h"
#include "ui/common/cards/CardPortraitUtils.h"
#include "ui/common/cards/StatsTooltip.h"

using namespace Solvane;

namespace {

/// Tests read every file, so that a mistake in one is found before a player finds it.
class ShippedResources : public ClientTest {
protected:
  // The texts are parsed on top of the table in `merge`, so nested calls join several files into
  // one table.
  static TextTable ReadTexts(const std::string& name, TextTable merge = {}) {
    return CsvLocalizationParser::Parse(GetResources().Load<TextResource>("Localization/" + name)->GetText(),
                                        std::move(merge));
  }

  /// The words of a file that begin with TID_ or TTID_, in capitals. Comments are left out.
  static std::vector<std::string> FindTextKeys(const std::filesystem::path& file) {
    std::vector<std::string> keys;
    std::ifstream lines(file);
    for (std::string line; std::getline(lines, line);) {
      line.erase(std::min(line.find("// "), line.size()));
      for (auto at = line.find("TID_"); at != std::string::npos; at = line.find("TID_", at + 1)) {
        // The scan may run to line[line.size()], which is a null character and ends it.
        auto end = at;
        while (std::isalnum(static_cast<unsigned char>(line[end])) != 0 || line[end] == '_') ++end;
        // In "TTID_A" the search finds "TID_" at index 1, and the T before it is put back, which
        // gives "TTID_A" again.
        keys.push_back((at > 0 && line[at - 1] == 'T' ? "T" : "") + ToUpper(line.substr(at, end - at)));
      }
    }
    return keys;
  }

  /// How a state moves, turns or scales a node at a time.
  static Vector3 Evaluate(const AnimationState& state, const AnimatorController::Target& target, float time) {
    for (const AnimationTrack& track : state.tracks)
      if (track.node == target.node && track.value == target.value) return track.Evaluate(time);
    // A state need not have a track for each target of its animator; the value for "nothing" then
    // takes its place, so that two states can still be compared.
    return AnimatedNode::Nothing(target.value);
  }
};

TEST_F(ShippedResources, CanBeRead) {
  // Comparing with an empty list, rather than asking whether it is empty, makes a failure print
  // the files' names.
  EXPECT_EQ(GetResources().CheckAll(), std::vector<std::string>()) << "These files are of no known kind";
}

TEST_F(ShippedResources, HoldEveryPictureThatTheMenusTakeFromAView) {
  using namespace Game::CardPortraitUtils;
  // The catalogs are read only after the main screen has come up.
  robot.Wait("MainScreen");
  const auto& views = GameCatalog::ViewCatalogs::Instance();
  const auto expectTemplate = [](const std::string& path) {
    EXPECT_TRUE(GetResources().Load<SceneNode>(path)) << path;
  };
  for (const auto& card : views.GetCards().GetEntries()) {
    EXPECT_TRUE(GetCardImage(card->GetIcon())) << card->GetId();
    expectTemplate("CardPreviews/" + card->GetPreview());
  }
  for (const auto& chest : views.GetChests().GetEntries()) {
    EXPECT_TRUE(GetChestImage(chest->GetIcon())) << chest->GetId();
    expectTemplate("UI/Couriers/" + chest->GetIcon());
    expectTemplate("Couriers/" + chest->GetModel());
  }
  for (const auto& map : views.GetMaps().GetEntries()) expectTemplate(map->GetPlanetBlueprint());
  for (const auto& item : views.GetShopItems().GetEntries())
    EXPECT_TRUE(GetTextureImage(item->GetIcon())) << item->GetId();
  for (const auto& stat : views.GetStats().GetEntries())
    EXPECT_TRUE(Game::UIAssetsUtils::GetSprite(stat->GetAtlas(), stat->GetIcon())) << stat->GetId();
}

TEST_F(ShippedResources, HoldNoSoundThatNothingPlays) {
  // All templates are joined into one text, which is then searched once per sound. A sound that is
  // named only in code would count as unused.
  std::ostringstream templates;
  for (const std::filesystem::path& file : std::filesystem::recursive_directory_iterator("resources"))
    if (file.extension() == ".template") templates << std::ifstream(file).rdbuf();
  const std::string text = templates.str();
  for (const std::filesystem::path& file : std::filesystem::directory_iterator("resources/Sounds"))
    EXPECT_NE(text.find("\"Sounds/" + file.stem().string() + '"'), std::string::npos) << file;
}

/// Without a fade the next state begins where the last one ended; a fade would spin whole turns back.
TEST_F(ShippedResources, HoldNoAnimationThatEndsWithAJump) {
  for (const char* folder : {"CardPreviews", "Units"})
    for (const auto& animator : GetResources().LoadAll<AnimatorController>(folder))
      for (const AnimationTransition& next : animator->transitions) {
        // Only a transition at the end of a state has a known last pose to compare with.
        if (!next.atEnd) continue;
        const AnimationState& from = *animator->states.Find(next.from);
        const AnimationState& to = *animator->states.Find(next.to);
        for (const auto& target : animator->targets) {
          SCOPED_TRACE(animator->ToString() + ", " + next.from + ", " + target.node);
          // The first pose of the next state minus the last pose of this one. Targets that neither
          // state moves give no difference.
          const Vector3 step = Evaluate(to, target, 0) - Evaluate(from, target, from.length);
          for (const float change : {step.x, step.y, step.z}) {
            // A change of 360 shows the limits: without a fade it is a whole turn, its remainder
            // is 0 and nothing is seen to jump. With a fade it would be blended as a real turn, so
            // there each change must stay below 180.
            if (next.fade > 0)
              EXPECT_LT(std::abs(change), 180);
            else
              EXPECT_NEAR(std::remainder(change, 360), 0, 1e-3);
          }
        }
      }
}

TEST_F(ShippedResources, EveryLanguageIsLoadedAndHasTheSameTexts) {
  robot.Wait("MainScreen");
  const auto& languages = GameCatalog::ViewCatalogs::Instance().GetLanguages().GetEntries();
  EXPECT_EQ(LocalizationManager::Instance()->GetTextManager().GetAvailableLanguages().size(),
            languages.size());
  // English is the measure. The two loops below look in both directions, so a language may neither
  // lack a text nor hold one that English does not have.
  const TextTable english = ReadTexts("en");
  for (const auto& language : languages) {
    SCOPED_TRACE(language->GetId());
    const TextTable texts = ReadTexts(language->GetId());
    for (const auto& text : english) EXPECT_TRUE(texts.contains(text.first)) << text.first;
    for (const auto& text : texts) EXPECT_TRUE(english.contains(text.first)) << text.first;
  }
}

/// Many keys are put together while the game runs, so the beginning of a key counts too.
TEST_F(ShippedResources, HoldEveryTextThatCodeTemplatesAndScriptsName) {
  // The keys from "templates" join the English ones, since the folders searched below may name
  // either.
  const TextTable texts = ReadTexts("en", ReadTexts("templates"));
  int checked = 0;
  for (const char* folder : {"app", "battle", "devtools", "foundation", "loading", "menus", "model",
                             "resources", "scripting", "server", "tasks", "ui"})
    for (const std::filesystem::path& file : std::filesystem::recursive_directory_iterator(folder)) {
      for (const std::string& key : FindTextKeys(file)) {
        if (key == TextLocalization::DEFAULT_ID) continue;  // which is no text
        // The table is sorted, so if a text begins with the key, the first entry not before the
        // key is one. For "TID_A_" that could be "TID_A_1"; with no such text, the entry found
        // begins otherwise or is the end.
        const auto nearest = texts.lower_bound(key);
        EXPECT_TRUE(nearest != texts.end() && nearest->first.starts_with(key)) << key << " in " << file;
        ++checked;
      }
    }
  // Without this the test would also pass if the search found no keys at all.
  EXPECT_GT(checked, 0);
}

TEST_F(ShippedResources, ScriptsAreSound) {
  TaskSettingsParser parser("Data/task-config");
  // Parsing is a routine that works in steps, so it has to be advanced until it is done; the body
  // has nothing to do.
  for (Routine routine = parser.Parse(); routine.Advance();) {
  }
  EXPECT_EQ(ScriptCheck().Run(), std::vector<std::string>());

  // The one that shows the language really does what it says.
  robot.Pass(0.1);
  // The status is kept and asked again each frame, because the task goes on after Execute has
  // returned.
  const auto status = TaskConfiguredManager::Instance().Execute("ShowShip", {}, "");
  EXPECT_TRUE(GetScenes().FindNode("Needle"));
  robot.WaitUntil([&] { return status->Succeeded(); }, "the task's end", 2);
  // The ship must go almost at once after the task's success, while the blast has up to 3 seconds
  // to fade away.
  robot.WaitUntilGone("Needle", 0.1);
  EXPECT_EQ(GetScenes().FindNode("Blast")->GetTransform().GetPosition(), (Vector3{-3, 0, 0}));
  robot.WaitUntilGone("Blast", 3);
}

}  // namespace

// The popups of planets, profile and settings, in both languages and on three displays. To look at them:
//
//   PICTURES=folder build/release/app_tests --gtest_filter='*PlayerPopupsGallery*'

#include "foundation/localization/LocalizationManager.h"
#include "tests/app/MenuTest.h"

namespace {

struct GalleryDisplay {
  int width, height;
  Solvane::Language language;
};

class PlayerPopupsGallery : public testing::WithParamInterface<GalleryDisplay>, public MenuTest {
protected:
  // GetParam works this early because googletest sets the parameter before it constructs the test.
  PlayerPopupsGallery() : MenuTest({.width = GetParam().width, .height = GetParam().height}) {}

  void SetUp() override {
    // The base sets up the game first, and the language is switched in the running game.
    MenuTest::SetUp();
    Solvane::LocalizationManager::Instance()->SetCurrentLanguage(GetParam().language);
  }
  // The extra 0.6 seconds let popups settle. A file name looks like "settings-en-1080x1920".
  void Picture(const std::string& name, const std::string& steps) {
    Play(steps + "\npass 0.6");
    const auto [width, height, language] = GetParam();
    TakePicture(name + "-" + Solvane::EnumText(language) + "-" + std::to_string(width) + "x" +
                std::to_string(height));
  }
};

// One long walk: each picture starts where the one before ended, so steps can't be reordered
// freely.
TEST_P(PlayerPopupsGallery, ShowsEveryPopup) {
  Picture("settings", "tap SettingsButton");
  Picture("language", "tap LanguageButton");
  Picture("name", "back\ntap ChangeNameButton\ntap ContinueButton");
  // This long name with an accent stays for the profile's picture.
  Play(
      "tap NameInput\ntype \"Contraalmirante Wenceslao de la Mar Océana\"\ntap ContinueButton\ngone "
      "ChangeNamePopup\nback");
  Picture("profile", "tap ProfileButton");
  Picture("planets", "back\ntap MapSelectorButton");
  Picture("couriers", "tap CouriersButton");
  Picture("contents", "tap Row1/Chest#2");
  // The first step back takes the tooltip and the couriers, the second the planets.
  Play("back\npass 0.3\nback");
  Cheat("setPlayerLevel", {"9"});
  Picture("level", "wait PlayerLevelUpPopup/Hint");
  // The flight can't begin before the level-up has closed.
  robot.Back();
  Cheat("setPlayerMmr", {"300"});
  Picture("flight", "pass 1.4");
  Picture("arrival", "pass 3");
  // The flight must have ended before the trophies fall again.
  Play("wait PlanetInfoPopup\nback");
  Cheat("setPlayerMmr", {"0"});
  Picture("retreat", "pass 1.4");
  Picture("return", "pass 3");
}

// Narrow, very tall and wide displays, each in both languages, make six runs.
constexpr GalleryDisplay GALLERY_DISPLAYS[] = {
    {1080, 1920, Solvane::Language::en}, {1080, 1920, Solvane::Language::es},
    {1080, 2520, Solvane::Language::en}, {1080, 2520, Solvane::Language::es},
    {1440, 1920, Solvane::Language::en}, {1440, 1920, Solvane::Language::es}};
INSTANTIATE_TEST_SUITE_P(Displays, PlayerPopupsGallery, testing::ValuesIn(GALLERY_DISPLAYS));

}  // namespace

/*
 * Checks two things that a battle does without a human: the opponent's greeting after the intro
 * and the card that autoplay sends. The reaction tests edit the text of the view catalogs and load
 * it again before they start a battle. The autoplay test drives its own player beside a battle
 * without computers and reads the commands that come back through the client.
 */
#include <regex>

#include "battle/hud/Reactions.h"
#include "battle/view/Autoplay.h"
#include "engine/registry/Json.h"
#include "model/catalogs/Catalogs.h"
#include "tests/battle/view/BattleViewTest.h"

namespace Game {
namespace {

class ComputerPlayersTest : public BattleViewTest {
protected:
  /// Loads the view catalogs with one member of every reaction replaced.
  void ChangeReactions(const std::string& key, const std::string& value) {
    // Each call edits the text that the one before left, so changes add up. With TriggerChance and
    // 100, an entry of 25 would become 100. A list is found only if it stands on one line, as the
    // dot does not match a line break.
    views =
        std::regex_replace(views, std::regex('"' + key + R"(": (\d+|\[.*\]))"), '"' + key + "\": " + value);
    GameCatalog::ViewCatalogs::LoadFromJson(views, GameCatalog::Catalogs::Instance());
  }
  /// Whether the opponent answers the end of a battle's intro.
  bool OpponentGreets() {
    stage.rules->reactionsEnabled = true;
    stage.Start({.screen = true});
    const auto bubble = GetScenes().FindNode("OpponentReaction")->GetComponent<CaptainReaction>();
    Battle::Instance().OnBattleStarted();
    Pass(1.5);
    return bubble->Visible();
  }

  std::string views = GetResources().Load<TextResource>("Catalogs/ViewCatalogs")->GetText();
};

TEST_F(ComputerPlayersTest, TheOpponentReactsByChance) {
  ChangeReactions("TriggerChance", "100");
  EXPECT_TRUE(OpponentGreets());
  stage.End();
  ChangeReactions("TriggerChance", "0");
  EXPECT_FALSE(OpponentGreets());
}

TEST_F(ComputerPlayersTest, AReactionWithoutTypesIsNone) {
  ChangeReactions("TriggerChance", "100");
  ChangeReactions("ReactionTypes", "[]");
  EXPECT_FALSE(OpponentGreets());
}

TEST_F(ComputerPlayersTest, AutoplaySendsOnlyPowerUpsWithoutATarget) {
  BattleConnectionClient& client = *BattleConnectionClient::Instance();
  client.Connect("localhost:1");
  std::vector<BattlePlayerEventData> sent;  // the single-player connector sends them back
  const Subscription listening = client.onBattleCommandReceived.Subscribe([&](const BattleCommand& command) {
    if (const auto* use = command.As<BattleCommandPlayerEvent>()) sent.push_back(*use->ReadEvent());
  });
  // Takes the target from Bubble before the battle starts, which leaves it as the one card of the
  // hand that autoplay is expected to send.
  FillFromJson(R"({"CardTarget": "None"})",
               *GameCatalog::Catalogs::Instance().GetCards().FindById("Card_Bubble"));
  stage.rules->playerStartingHand = {"Card_Pincer", "Card_Squall", "Card_Bubble", "Card_Torpedo"};
  stage.Start({.computers = false});
  AutoplayMultiplayer autoplay(Battle::Instance().GetBattleSimulation());
  // These 150 frames of 0.1 seconds make 15 seconds, in which exactly one event may arrive.
  for (int frame = 0; frame < 150; ++frame) {
    host.RunFrame(0.1F);
    autoplay.UpdateAutoplay();
  }
  ASSERT_EQ(sent.size(), 1U);
  EXPECT_EQ(sent[0].cardId, "Card_Bubble");
  EXPECT_EQ(sent[0].playerTeam, PlayerTeam::Team1);
  EXPECT_EQ(sent[0].entityId, -1);
  EXPECT_EQ(sent[0].clientEventId, 0);
}

}  // namespace
}  // namespace Game

// The hand, the cards behind it, and the energy that pays for them.

#include "battle/rules/players/Card.h"
#include "battle/sample/SampleBattle.h"

namespace GameBattle {
namespace {

using Cards = std::vector<std::string>;

// Checks the deck by itself: which cards are in the hand, which comes next, and how playing a card
// moves the rest along. A played card frees its slot for the next one and goes to the back of the
// queue, while its price is taken from an energy that grows with each update up to a cap. The
// decks come from started battles, so their hand and energy are fixed before Start.
const Cards FIVE{"Melee", "Ranged", "Flying", "Healer", "Building"};

struct DeckBattle : Sample::SampleBattle {
  explicit DeckBattle(const Cards& cards, const Cards& startingHand = {}) {
    deck = catalog.MakeDeck(cards);
    configuration.playerStartingHand = startingHand;
    // Far more than a card costs, so that the tests of the hand are not held up by energy.
    configuration.startingEnergy = 100;
    Start();
  }

  Deck& GetDeck() { return *battle.GetDeck(); }
  bool Play(std::size_t slot) { return GetDeck().PlayCard(GetDeck().GetVisibleCards()[slot]); }
  /// The hand, and the next card when there is one.
  Cards Shown() {
    Cards ids;
    for (const Card* card : GetDeck().GetVisibleCards()) ids.push_back(card->GetDefinition().GetId());
    if (GetDeck().GetNextCard() != nullptr) ids.push_back(GetDeck().GetNextCard()->GetDefinition().GetId());
    return ids;
  }
};

TEST(Deck, APlayedCardComesBackAfterAllThatWait) {
  DeckBattle battle({"Melee", "Ranged", "Flying", "Healer", "Building", "Laser"});
  EXPECT_EQ(battle.Shown(), (Cards{"Melee", "Ranged", "Flying", "Healer", "Building"}));
  // Flying leaves slot 2, Building moves into that very slot, and Laser becomes the next card.
  // Flying waits behind Laser and is next itself after one more play.
  EXPECT_TRUE(battle.Play(2));
  EXPECT_EQ(battle.Shown(), (Cards{"Melee", "Ranged", "Building", "Healer", "Laser"}));
  EXPECT_TRUE(battle.Play(0));
  EXPECT_EQ(battle.Shown(), (Cards{"Laser", "Ranged", "Building", "Healer", "Flying"}));
  // Flying is the next card but not yet in the hand, so it cannot be played.
  EXPECT_FALSE(battle.GetDeck().PlayCard(battle.GetDeck().GetCard("Flying")));
}

TEST(Deck, StartsWithTheConfiguredHand) {
  // The configured cards fill the first slots in their given order, and the deck's own order
  // supplies the others without repeating a card.
  EXPECT_EQ(DeckBattle(FIVE, {"Building", "Flying"}).Shown(),
            (Cards{"Building", "Flying", "Melee", "Ranged", "Healer"}));
  EXPECT_EQ(DeckBattle(FIVE, {"Laser"}).Shown(), (Cards{"Melee", "Ranged", "Flying", "Healer"}))
      << "An unknown id leaves its slot empty";
}

TEST(Deck, TheSecondTeamHasAStartingHandOfItsOwn) {
  DeckBattle battle(FIVE, {"Building"});
  battle.configuration.opponentStartingHand = {"Healer"};
  // A deck built directly reads the configuration as it is now, so the hand set after Start counts
  // for it.
  const Deck deck(battle.deck, battle.GetSimulation(), battle.configuration, PlayerTeam::Team2);
  EXPECT_EQ(deck.GetVisibleCards().front()->GetDefinition().GetId(), "Healer");
}

TEST(Deck, EnergyStopsAtItsCapBelowTheMaximum) {
  Sample::SampleBattle battle;
  battle.configuration.energyCap = 7;
  battle.Start();
  // 200 steps bring nearly ten more energy on top of the starting 5, well beyond the cap of 7.
  battle.Run(200);
  EXPECT_EQ(battle.battle.GetDeck()->GetEnergy(), fint::CreateFromInt(7));
}

TEST(Deck, WithNothingToDrawThePlayedCardStays) {
  DeckBattle battle(FIVE, FIVE);
  EXPECT_EQ(battle.Shown(), FIVE);
  // The hand holds the whole deck, so there is no next card, and a played card can be played again
  // from the same slot.
  for (int i = 0; i < 3; i++) EXPECT_TRUE(battle.Play(1));
  EXPECT_EQ(battle.Shown(), FIVE);
}

TEST(Deck, EnergyPaysForCards) {
  DeckBattle battle(FIVE);
  Deck& deck = battle.GetDeck();
  deck.Update(fint::zero);
  EXPECT_EQ(deck.GetEnergyInt(), 10) << "the cap holds from the first update on";
  // The multiplier changes what is paid but not what is asked for: 10 - 6 = 4 still allows a card
  // of cost 4, and paying 6 for it leaves -2.
  battle.configuration.energyCostMultiplier = fint::CreateFromBase100(150);
  EXPECT_TRUE(battle.Play(0));
  EXPECT_TRUE(battle.Play(1));
  EXPECT_EQ(deck.GetEnergy(), -fint::two) << "4 can be afforded, but 6 are paid";
  EXPECT_FALSE(battle.Play(2));
  deck.Update(fint::one);
  // One second brings one energy, which from -2 would give -1. The update lifts a debt to zero
  // instead.
  EXPECT_EQ(deck.GetEnergy(), fint::zero);

  deck.Update(fint::two);
  EXPECT_EQ(deck.GetEnergy(), fint::two);
  // A last minute of 1000 seconds covers the whole battle, so energy now comes at double speed: 2
  // + 2 * 2 = 6.
  battle.configuration.lastMinuteDuration = fint::CreateFromInt(1000);
  deck.Update(fint::two);
  EXPECT_EQ(deck.GetEnergy(), fint::CreateFromInt(6));
}

}  // namespace
}  // namespace GameBattle

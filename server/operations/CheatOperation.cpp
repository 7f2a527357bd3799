/*
 * Runs tester cheats from a table that gives each cheat its id, the kinds of its parameters, the
 * moment it takes effect and the step that changes the player. ApplyOptimistically checks the
 * parameters of a known cheat and runs the step if it is a Queued one; Apply runs the Answered
 * ones with the server's reply. Each known cheat therefore has its step run at just one of the two
 * moments, and an unknown id passes through both without effect.
 */
#include "server/operations/CheatOperation.h"

#include "base/NumberText.h"
#include "model/catalogs/Catalogs.h"
#include "model/player/PlayerData.h"
#include "server/operations/RecordHelpers.h"

namespace GamePlayer {

using namespace GameServer;
using Game::CollectionUtils::ValuesEqual;
using GantryEngine::Class;

namespace {

/// What a cheat's local step works with.
struct CheatCall {
  int Number(std::size_t index) const { return request.GetNumber(index); }
  const ChestData& ReplyChest() const { return *Required(reply.GetChest(), "the reply's chest"); }
  const CardData& ReplyCard() const { return *Required(reply.GetCard(), "the reply's card"); }
  ChestsData& Chests() const { return player.GetInventory().GetChests(); }
  GameQuest::QuestData& Quest() const { return *player.GetQuests().GetActiveQuest(); }

  // These are references, so a call is valid only while its step runs, and a step must not keep
  // it.
  PlayerData& player;
  const CheatActionParameter& request;
  const CheatActionResponse& reply;  // empty while the cheat is queued
};

// Queued steps take their values from the request, Answered ones from the reply.
enum class CheatMoment { Queued, Answered };

struct CheatRule {
  std::string_view id;
  std::string_view parameters;  // a letter each: n for a number, t for a text
  CheatMoment moment;
  // A plain function pointer, so the lambdas in the table cannot capture anything and get all they
  // need through the CheatCall.
  void (*step)(const CheatCall&);
};

using enum CheatMoment;
using Call = const CheatCall&;

// A new cheat needs only a row here. Its letters must cover each parameter index that its step
// reads, since they decide what is checked in advance, and its id must be unique because the
// search stops at the first match.
constexpr CheatRule CHEAT_RULES[] = {
    {"setPlayerGold", "n", Queued, [](Call c) { c.player.GetInventory().GetGold().Set(c.Number(0)); }},
    {"setPlayerGems", "n", Queued, [](Call c) { c.player.GetInventory().GetGems().Set(c.Number(0)); }},
    {"setCardParts", "tn", Queued,
     [](Call c) {
       c.player.GetInventory().GetCardParts().CheatSetCardParts(c.request.GetText(0), c.Number(1));
     }},
    {"setPlayerXp", "n", Queued, [](Call c) { c.player.GetProgress().CheatSetXp(c.Number(0)); }},
    {"setPlayerLevel", "n", Queued, [](Call c) { c.player.GetProgress().CheatSetLevel(c.Number(0)); }},
    {"setCardLevel", "nn", Queued,
     [](Call c) {
       // Parameter 0 is the card's id and parameter 1 the new level.
       Required(c.player.GetDeck()->FindOwnedCardById(c.Number(0)), "an owned card")
           ->CheatSetLevel(c.Number(1));
     }},
    {"setPlayerMmr", "n", Queued, [](Call c) { c.player.SetMMR(c.Number(0)); }},
    {"setActiveQuestExpirationTime", "n", Queued,
     [](Call c) { c.Quest().CheatSetExpirationTime(c.Number(0)); }},

    {"addChest", "t", Answered,
     [](Call c) { c.Chests().AddChest(Required(c.reply.GetChest(), "the reply's chest")); }},
    {"removeChest", "n", Answered, [](Call c) { c.Chests().RemoveChest(c.ReplyChest().GetId()); }},
    {"setChestOpeningTime", "nn", Answered,
     [](Call c) {
       // Both times come from the reply's chest, which also tells which owned chest to change; the
       // request's own numbers are not used here.
       const ChestData& timed = c.ReplyChest();
       Required(c.Chests().FindById(timed.GetId()), "an owned chest")
           ->CheatSetChestOpeningStartAndEndServerTime(timed.GetChestOpeningStartServerTime(),
                                                       timed.GetChestOpeningEndServerTime());
     }},
    {"addCard", "t", Answered,
     [](Call c) { c.player.GetDeck()->AddNewCard(Required(c.reply.GetCard(), "the reply's card")); }},
    {"removeCard", "n", Answered,
     [](Call c) { c.player.GetDeck()->CheatRemoveChard(c.ReplyCard().GetId()); }},
    {"setShopCardsExpirationTime", "n", Answered,
     [](Call c) { c.player.GetDynamicShop().GetShopCards().CheatSetExpirationTime(c.reply.GetNumber()); }},
    {"setFreeChestOpeningTime", "n", Answered,
     [](Call c) { c.player.GetFreeChest().SetLastChestOpeningServerTime(c.reply.GetNumber()); }},
    {"setActiveTutorialId", "t", Answered,
     [](Call c) { c.player.GetTutorialProgress().CheatSetActiveTutorialId(c.reply.GetStr()); }},
    {"addFinishedTutorial", "t", Answered,
     [](Call c) { c.player.GetTutorialProgress().CheatAddFinishedTutorial(c.reply.GetStr()); }},
    {"removeFinishedTutorial", "t", Answered,
     [](Call c) { c.player.GetTutorialProgress().CheatRemoveFinishedTutorial(c.reply.GetStr()); }},
    {"createNewUserPassword", "t", Answered, [](Call) {}},  // the caller stores the password
    {"setGoldRewardsReceivedToday", "nn", Answered,
     [](Call c) {
       c.player.GetPlayerRewards().CheatSetRewardsReceivedToday(
           *Required(c.reply.GetRewardsReceivedToday(), "the reply's counters"));
     }},
    {"setRemainingAmountForActiveQuest", "n", Answered,
     [](Call c) {
       // The amount comes from the reply, but the catalogs come from the request, which was given
       // them when it was created.
       c.Quest().CheatSetRemainingAmount(c.reply.GetNumber(), c.request.GetCatalogs().GetQuests(), c.player);
     }},
};

/// Null for an unknown cheat.
const CheatRule* FindCheatRule(std::string_view id) {
  // The result points into the constant table, so it stays valid for the whole run of the program.
  const auto* rule = std::ranges::find(CHEAT_RULES, id, &CheatRule::id);
  return rule != std::end(CHEAT_RULES) ? rule : nullptr;
}

}  // namespace

void CheatActionResponse::Describe(Class<CheatActionResponse>& c) {
  c.Name("GamePlayer.Actions.CheatActionResponse").JsonFields();
  c.Field<&CheatActionResponse::chest>("chest");
  c.Field<&CheatActionResponse::card>("card");
  c.Field<&CheatActionResponse::number>("number");
  // Can hold a new password, so it is marked secret here and left out of ToString below.
  c.Field<&CheatActionResponse::str>("str").Secret();
  c.Field<&CheatActionResponse::rewardsReceivedToday>("rewardsReceivedToday");
}

std::string CheatActionResponse::ToString() const {
  return RecordText("Chest: {0}, Card: {1}, Number: {2}, RewardsReceivedToday: {3}",
                    {chest, card, number, rewardsReceivedToday});
}

bool CheatActionResponse::operator==(const CheatActionResponse& other) const {
  return ValuesEqual(chest, other.chest) && ValuesEqual(card, other.card) && number == other.number &&
         str == other.str && ValuesEqual(rewardsReceivedToday, other.rewardsReceivedToday);
}

void CheatActionParameter::Describe(Class<CheatActionParameter>& c) {
  c.Name("GamePlayer.Actions.CheatActionParameter").JsonFields();
  c.Field<&CheatActionParameter::cheatId>("cheatId");
  c.Field<&CheatActionParameter::parameters>("parameters");
}

const std::string& CheatActionParameter::GetText(std::size_t index) const {
  if (index >= parameters.size())
    throw Solvane::FormatException("The cheat " + cheatId + " lacks parameter " + std::to_string(index));
  return parameters[index];
}

// Text that is not an integer and a value outside the range of int fail alike: "2147483647" is
// accepted, "2147483648" is not. A missing parameter already raises its own exception in GetText.
int CheatActionParameter::GetNumber(std::size_t index) const {
  const auto number = Solvane::ReadInteger(GetText(index));
  if (!number.IsPresent() || !std::in_range<int>(number.ValueOrDefault()))
    throw Solvane::FormatException("The cheat " + cheatId + " needs a number, not '" + GetText(index) + "'");
  return static_cast<int>(number.ValueOrDefault());
}

void CheatActionParameter::ApplyOptimistically() const {
  const CheatRule* rule = FindCheatRule(cheatId);
  if (rule == nullptr) return;
  // Checks Answered cheats too, so a malformed one fails here and not when its reply arrives. The
  // results are dropped, as only the exceptions matter. For "tn", parameter 0 just has to exist
  // and parameter 1 has to be a number; surplus parameters are ignored.
  for (std::size_t i = 0; i < rule->parameters.size(); ++i) {
    if (rule->parameters[i] == 'n')
      GetNumber(i);
    else
      GetText(i);
  }
  // Runs after the whole check, so a bad parameter leaves the player unchanged. The empty reply is
  // a temporary that lives until the step returns.
  if (rule->moment == Queued) rule->step({*player, *this, Response()});
}

void CheatActionParameter::Apply(const Response& reply) const {
  const CheatRule* rule = FindCheatRule(cheatId);
  // Queued cheats are left out because their step has already run; running it again would
  // overwrite changes made since then.
  if (rule != nullptr && rule->moment == Answered) rule->step({*player, *this, reply});
}

std::string CheatActionParameter::ToString() const {
  return RecordText("[CheatActionParameter: cheatId={0}, parameters={1}]", {cheatId, JoinedText(parameters)});
}

}  // namespace GamePlayer

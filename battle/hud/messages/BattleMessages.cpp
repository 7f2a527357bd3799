/*
 * Fills the battle messages when they open. An OnMessageInit here first casts the general
 * parameters to the struct its message needs, and only then writes to the labels, so wrong
 * parameters throw before any text has changed. The Describe methods give each class its
 * registered name, its base and the fields that can be set from outside.
 */
#include "battle/hud/messages/BattleMessages.h"

#include "engine/registry/Class.h"
#include "foundation/localization/LocalizationHelper.h"

namespace Game {

namespace {

/// The parameters as the class that a message needs; any others close it with an error in the log.
template <class P>
const P& RequireMessageParameters(const UIMessageParameters* parameters) {
  // A null pointer casts to null, so a message opened without parameters fails in the same way as
  // one opened with the wrong struct.
  const auto* typed = dynamic_cast<const P*>(parameters);
  if (typed == nullptr) throw InvalidCastException("A battle message was opened without its parameters");
  return *typed;
}

}  // namespace

void BattleMessage::Describe(Class<BattleMessage>& c) {
  c.Name("Game.UI.BattleMessage").Extends<UIMessage>();
}

void CountdownMessage::Describe(Class<CountdownMessage>& c) {
  c.Name("Game.UI.CountdownMessage").Extends<BattleMessage>();
  c.Field<&CountdownMessage::backCountText>("backCountText").Field<&CountdownMessage::countText>("countText");
  c.Field<&CountdownMessage::colors>("colors");
}

void CountdownMessage::OnMessageInit(const UIMessageParameters* parameters) {
  const int count = RequireMessageParameters<CountdownMessageParameters>(parameters).count;
  backCountText->SetText(std::to_string(count));
  countText->SetText(std::to_string(count));
  // With three colors, counts 0 to 2 pick one, while 3 or -1 leaves the label's color as it was.
  if (count >= 0 && count < std::ssize(colors)) countText->SetColor(colors[count]);
}

void SplitMessage::Describe(Class<SplitMessage>& c) {
  c.Name("Game.UI.SplitMessage").Extends<BattleMessage>();
}

void SplitMessage::OnMessageInit(const UIMessageParameters* parameters) {
  const auto& own = RequireMessageParameters<SplitMessageParameters>(parameters);
  // A copy, since the parameters are const. The two text ids are written last and so replace
  // values of the same name.
  NamedValues values = own.replaceObj;
  values["leftTextId"] = own.leftTextId;
  values["rightTextId"] = own.rightTextId;
  for (const auto& panel : GetPanelNodes()) {
    LocalizationHelper::RefreshTemplateLabels(*panel, values);
    LocalizationHelper::RefreshIndexesFromText(*panel, values);
  }
}

void LastMinuteMultiplierMessage::Describe(Class<LastMinuteMultiplierMessage>& c) {
  c.Name("Game.UI.LastMinuteMultiplierMessage").Extends<BattleMessage>();
}

void SuddenDeathOvertimeMessage::Describe(Class<SuddenDeathOvertimeMessage>& c) {
  c.Name("Game.UI.SuddenDeathOvertimeMessage").Extends<BattleMessage>();
  c.Field<&SuddenDeathOvertimeMessage::extraTimeText>("extraTimeText");
}

void SuddenDeathOvertimeMessage::OnMessageInit(const UIMessageParameters* parameters) {
  const auto& own = RequireMessageParameters<SuddenDeathOvertimeMessageParameters>(parameters);
  // A duration of 60 reads "+60s".
  extraTimeText->SetText("+" + std::to_string(own.suddenDeathDuration) + "s");
}

}  // namespace Game

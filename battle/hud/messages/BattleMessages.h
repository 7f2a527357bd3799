#pragma once

// The messages that announce the phases of the battle clock; BattleScreen::ShowMessage opens them. Those that
// always read the same need no class of their own: their templates carry a plain BattleMessage.

#include "engine/registry/Value.h"
#include "engine/ui/text/Text.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/UIMessage.h"

namespace Game {

/// A message that does not react to the pointer.
class BattleMessage : public UIMessage {
public:
  static void Describe(Class<BattleMessage>& c);

protected:
  void OnMessageAwake() override { SetInteractable(false); }
};

struct CountdownMessageParameters : UIMessageParameters {
  explicit CountdownMessageParameters(int number = 0) : count(number) {}

  int count;
};

/// One number of the final countdown.
class CountdownMessage final : public BattleMessage {
public:
  static void Describe(Class<CountdownMessage>& c);

private:
  void OnMessageInit(const UIMessageParameters* parameters) override;

  Ref<Text> backCountText, countText;
  std::vector<Color> colors;  // indexed by the count
};

struct SplitMessageParameters : UIMessageParameters {
  SplitMessageParameters(std::string left, std::string right, NamedValues values)
      : leftTextId(std::move(left)), rightTextId(std::move(right)), replaceObj(std::move(values)) {}

  std::string leftTextId, rightTextId;
  NamedValues replaceObj;  // the values of {name} in both texts
};

/// Two texts that come in from either side.
class SplitMessage final : public BattleMessage {
public:
  static void Describe(Class<SplitMessage>& c);

private:
  void OnMessageInit(const UIMessageParameters* parameters) override;
};

/// Tells that energy comes faster from now on.
class LastMinuteMultiplierMessage final : public BattleMessage {
public:
  static void Describe(Class<LastMinuteMultiplierMessage>& c);
};

struct SuddenDeathOvertimeMessageParameters : UIMessageParameters {
  explicit SuddenDeathOvertimeMessageParameters(int seconds = 0) : suddenDeathDuration(seconds) {}

  int suddenDeathDuration;
};

/// Tells the seconds that sudden death adds.
class SuddenDeathOvertimeMessage final : public BattleMessage {
public:
  static void Describe(Class<SuddenDeathOvertimeMessage>& c);

private:
  void OnMessageInit(const UIMessageParameters* parameters) override;

  Ref<Text> extraTimeText;
};

}  // namespace Game

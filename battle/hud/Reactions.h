#pragma once

// The quick chat of a battle: a panel with a button for each reaction, and a bubble for each captain. A
// chosen reaction only goes to the battle server; the bubble shows it when it comes back.

#include <functional>

#include "engine/sound/AudioClip.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "model/battle/BattleMessageType.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/interactables/InteractableId.h"

namespace Game {

using ReactionCallback = std::function<void(GameBattle::BattleMessageType)>;

/// A captain's portrait with a face for each reaction.
class ReactionFace final : public Component {
public:
  static void Describe(Class<ReactionFace>& c);

  /// Shows the face of a reaction, if there is one.
  void Show(GameBattle::BattleMessageType type);

private:
  Ref<Image> image;
  std::vector<Ref<Sprite>> faces;  // in the order of BattleMessageType
};

class ReactionButton final : public Component {
public:
  static void Describe(Class<ReactionButton>& c);

  /// Shows a reaction, names the button after it for scripts, and stores what a click calls.
  void Init(GameBattle::BattleMessageType type, ReactionCallback callback);

  void OnCreate() override;

private:
  Ref<Button> button;
  Ref<InteractableId> interactableId;
  Ref<ReactionFace> face;
  GameBattle::BattleMessageType messageType = GameBattle::BattleMessageType::Easy;
  ReactionCallback onClick;
};

/// The panel of reaction buttons, with the button that opens and closes it.
class ReactionsSelector final : public Component {
public:
  static void Describe(Class<ReactionsSelector>& c);

  void Init(ReactionCallback callback) { onReactionClicked = std::move(callback); }
  /// Whether the panel is open.
  bool Visible() const { return visible; }
  void SetVisible(bool value);

  void OnCreate() override;

private:
  void OnReactionChosen(GameBattle::BattleMessageType type);

  Ref<Button> toggleReactionsButton;
  Ref<SceneNode> blocker, container;
  Ref<ReactionButton> buttonBlueprint;
  Ref<Transform> grid;
  ReactionCallback onReactionClicked;
  bool visible = false;
};

/// The speech bubble of one captain.
class CaptainReaction final : public Component {
public:
  static constexpr float SHOWN_SECONDS = 3;

  static void Describe(Class<CaptainReaction>& c);

  /// Shows a reaction for SHOWN_SECONDS, in place of the last one. An unknown reaction is not shown.
  void ShowReaction(GameBattle::BattleMessageType type);
  bool Visible() const { return container->Active(); }
  void SetVisible(bool value) { container->SetActive(value); }

  void OnCreate() override { SetVisible(false); }

private:
  Routine HideLater();

  Ref<SceneNode> container;
  Ref<ReactionFace> face;
  Ref<AudioClip> sound;
};

}  // namespace Game

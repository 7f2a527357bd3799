#pragma once

// Every unit and track object on the field has an overlay on the battle screen, which follows its view and
// carries its health bar and range warning. An overlay's item only identifies the entity: what it shows is
// read through the view.

#include "battle/rules/Forward.h"
#include "engine/drawing/Camera.h"
#include "engine/ui/Canvas.h"
#include "ui/common/pictures/ViewFactory.h"
#include "ui/framework/widgets/ItemsContainerUI.h"

namespace Game {

class WorldEntityView;

/// A part of an entity's overlay.
class WorldEntityChildUI : public Component {
public:
  static void Describe(Class<WorldEntityChildUI>& c);

  void Init(Ref<WorldEntityView> view) {
    worldEntityView = view;
    OnInit();
  }

protected:
  /// Sets the part up for `worldEntityView`.
  virtual void OnInit() = 0;

  Ref<WorldEntityView> worldEntityView;
};

class WorldEntityUI final : public ItemUI<const GameBattle::WorldEntity*> {
public:
  static void Describe(Class<WorldEntityUI>& c);

  void OnCreate() override;
  /// Follows the view late in the frame, when it and the camera have moved.
  void OnLateUpdate() override { UpdatePosition(); }

private:
  void OnInit() override;
  void UpdatePosition();

  Vector3 followWorldOffset;  // in metres

  Ref<WorldEntityView> worldEntityView;
  Ref<Canvas> parentCanvas;
  Ref<Camera> battleCameraCam;
  std::vector<Ref<WorldEntityChildUI>> childUIs;
};

/// Makes overlays; one template serves every entity.
class WorldEntityUIFactory final : public ViewFactory<WorldEntityUIFactory, WorldEntityUI> {
public:
  static void Describe(Class<WorldEntityUIFactory>& c);

  /// A new overlay, not yet bound to its entity.
  Ref<WorldEntityUI> GetInstanceForEntity(const GameBattle::WorldEntity& /*entity*/) {
    return GetInstance("WorldEntityUI");
  }

protected:
  std::string GetBlueprintsFolder() const override { return "UI/Entities"; }
};

/// The overlays of all entities, in the order of their arrival.
class WorldEntitiesContainerUI final
    : public ItemsContainerUI<const GameBattle::WorldEntity*, WorldEntityUI> {
public:
  static void Describe(Class<WorldEntitiesContainerUI>& c);

protected:
  Ref<WorldEntityUI> BuildUIForItem(const GameBattle::WorldEntity* const& entity) override;
  void DestroyUIItem(WorldEntityUI& overlay) override { DestroyView(overlay); }
};

}  // namespace Game

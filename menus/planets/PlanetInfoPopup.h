#pragma once

// All planets in a row that the player swipes; below the one in the middle, the trophies that it takes and
// the cards that it unlocks. The scroll view is exactly one cell of the grid wide, so that every planet comes
// to rest in its middle, and does not clip, so that the neighbours show.

#include "engine/animation/Ease.h"
#include "engine/ui/text/Text.h"
#include "engine/ui/widgets/ScrollView.h"
#include "menus/planets/PlanetInfoCardItem.h"
#include "menus/planets/PlanetUtils.h"
#include "ui/framework/UIPopup.h"
#include "ui/framework/interactables/DragEventsListener.h"
#include "ui/framework/tweens/Tweener.h"

namespace Game {

class PlanetInfoPopupParameters : public UIPopupParameters {
public:
  std::shared_ptr<GameCatalog::MapDefinition> selectedMap;
};

class PlanetInfoPopup final : public UIPopupWith<PlanetInfoPopupParameters> {
public:
  static constexpr const char* POPUP_NAME = "PlanetInfoPopup";

  static void Describe(Class<PlanetInfoPopup>& c);

  static Ref<PlanetInfoPopup> Show(std::shared_ptr<GameCatalog::MapDefinition> selectedMap);

  void OnUpdate() override;
  void OnLateUpdate() override { UpdatePlanetScales(); }

private:
  void OnPopupAwake() override;
  void OnPopupInit(const PlanetInfoPopupParameters& parameters) override;

  void CreatePlanets();
  void ShowPlanetInfo(const std::shared_ptr<GameCatalog::MapDefinition>& map);
  std::vector<PlanetInfoCardItemData> GetPlanetCards() const;
  void ShowCards(const std::vector<PlanetInfoCardItemData>& cards);

  int GetPlanetCount() const { return int(maps.size()); }
  int GetCurrentIndex() const;
  void ScrollToTarget(int index);
  void OnBeginDrag();
  void OnEndDrag(const PointerEvent& event);
  void UpdatePlanetScales();

  Ref<Text> trophiesToUnlock;
  Ref<Button> infoButton;
  Ref<DragEventsListener> dragListener;
  int maxItemsPerRow = 4;
  Ref<PlanetInfoCardsItemsContainerUI> cardsItemsContainerRow0, cardsItemsContainerRow1;
  std::vector<Ref<Tweener>> infoTweeners;  // played forward, they hide the planet's information
  Ref<ScrollView> scroll;
  Ref<GridLayout> planetsGrid;
  bool hideInitialCards = true;
  float totalScrollTime = 1;
  EaseType scrollEasing = EaseType::QuintOut;
  bool useFastSwipe = true;
  float fastSwipeThreshold = 100;  // canvas units a second
  float centerScale = 1.5F, sideScale = 1;
  float distToCenterMax = 569;  // from this distance on, a planet has the side scale

  std::vector<std::shared_ptr<GameCatalog::MapDefinition>> maps;
  std::vector<Ref<PlanetHolderUI>> planetUIs;  // one for each of the maps
  std::shared_ptr<GameCatalog::MapDefinition> selectedMap;
  int dragStartTabIdx = 0;
  float scrollTarget = 0;
  RoutineHandle scrolling;
};

}  // namespace Game

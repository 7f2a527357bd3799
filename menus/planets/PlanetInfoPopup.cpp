/*
 * Lets the player swipe through the planets and shows the trophies and cards of the one chosen.
 * Opening builds one picture per map and places the scroll view on the selected one without
 * motion. A drag stops the running scroll and hides the information; its end picks a target page,
 * shows that planet and brings the information back. OnUpdate then starts the scroll towards
 * scrollTarget, and the late update sizes the pictures by their distance from the middle. A page,
 * a map and its picture share one index.
 */
#include "menus/planets/PlanetInfoPopup.h"

#include <algorithm>
#include <cmath>

#include "base/Strings.h"
#include "engine/math/Math.h"
#include "engine/ui/Canvases.h"
#include "foundation/localization/LocalizationHelper.h"
#include "menus/main/Paging.h"
#include "menus/planets/PlanetChestsPopup.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "server/analytics/AnalyticsManager.h"
#include "ui/common/CountFromOne.h"
#include "ui/framework/UIManager.h"

namespace Game {

void PlanetInfoPopup::Describe(Class<PlanetInfoPopup>& c) {
  using Self = PlanetInfoPopup;
  c.Name("Game.UI.PlanetInfoPopup").Extends<UIPopup>().Field<&Self::trophiesToUnlock>("trophiesToUnlock");
  c.Field<&Self::infoButton>("infoButton").Field<&Self::dragListener>("dragListener");
  c.Field<&Self::maxItemsPerRow>("maxItemsPerRow").Field<&Self::hideInitialCards>("hideInitialCards");
  c.Field<&Self::cardsItemsContainerRow0>("cardsItemsContainerRow0");
  c.Field<&Self::cardsItemsContainerRow1>("cardsItemsContainerRow1");
  c.Field<&Self::infoTweeners>("infoTweeners").Field<&Self::planetsGrid>("planetsGrid");
  c.Field<&Self::scroll>("scroll").Field<&Self::totalScrollTime>("totalScrollTime");
  c.Field<&Self::scrollEasing>("scrollEasing").Field<&Self::useFastSwipe>("useFastSwipe");
  c.Field<&Self::fastSwipeThreshold>("fastSwipeThreshold").Field<&Self::distToCenterMax>("distToCenterMax");
  c.Field<&Self::centerScale>("centerScale").Field<&Self::sideScale>("sideScale");
}

Ref<PlanetInfoPopup> PlanetInfoPopup::Show(std::shared_ptr<GameCatalog::MapDefinition> selectedMap) {
  PlanetInfoPopupParameters parameters;
  parameters.selectedMap = std::move(selectedMap);
  return UIManager::Instance()->ShowPopup<PlanetInfoPopup>(POPUP_NAME, parameters);
}

void PlanetInfoPopup::OnPopupAwake() {
  infoButton->onClick.Add(this, [this] {
    if (selectedMap) PlanetChestsPopup::Show(selectedMap);
  });
  dragListener->onBeginDrag.Add(this, [this](PointerEvent&) { OnBeginDrag(); });
  dragListener->onEndDrag.Add(this, [this](PointerEvent& event) { OnEndDrag(event); });
}

void PlanetInfoPopup::OnPopupInit(const PlanetInfoPopupParameters& parameters) {
  // The maps have to be loaded first, as the search below and the page positions depend on them.
  // planetUIs is only appended to, so this runs once for a popup.
  CreatePlanets();
  ShowPlanetInfo(parameters.selectedMap);
  // Ids are compared, so the selected map may be another object than the catalog's entry. Without
  // a match, scrollTarget keeps its initial 0.
  for (int index = 0; index < GetPlanetCount(); ++index)
    if (selectedMap && maps[index]->GetId() == selectedMap->GetId()) ScrollToTarget(index);
  scroll->SetNormalizedPosition(Axis::Horizontal, scrollTarget);
  UpdatePlanetScales();
}

void PlanetInfoPopup::CreatePlanets() {
  RectTransform& grid = planetsGrid->GetRectTransform();
  maps = GameCatalog::Catalogs::Instance().GetMaps().GetEntries();
  for (const auto& map : maps) planetUIs.push_back(CreatePlanet(*map, grid));
  grid.SetSize(Axis::Horizontal,
               (planetsGrid->cellSize.x + planetsGrid->spacing.x) * float(GetPlanetCount()));
  GetCanvases().RebuildLayout(grid);  // the first scales depend on the planets' places
}

// --- What a planet offers ---

void PlanetInfoPopup::ShowPlanetInfo(const std::shared_ptr<GameCatalog::MapDefinition>& map) {
  if (!map) {
    GetLog().Error("No MapDefinition selected");
  } else if (map != selectedMap) {
    selectedMap = map;
    LocalizationHelper::RefreshLabels(GetNode(), {{"stadiumNumber", CountFromOne(map->GetMapNumber())}});
    trophiesToUnlock->SetText(std::to_string(map->GetMMR()) + "+");
    ShowCards(GetPlanetCards());
  }
  GameAnalytics::AnalyticsManager::IfAvailable([](GameAnalytics::AnalyticsManager& analytics) {
    analytics.InfoPlanet(*GamePlayer::GameData::GetPlayer());
  });
}

std::vector<PlanetInfoCardItemData> PlanetInfoPopup::GetPlanetCards() const {
  const auto& catalogs = GameCatalog::Catalogs::Instance();
  const auto startingCards = catalogs.GetGameConstants().FindById("StartingCards");
  std::vector<std::string_view> hidden;
  // StartingCards holds card ids separated by commas. With the flag off or the constant absent,
  // hidden stays empty and drops no card.
  if (hideInitialCards && startingCards) hidden = Split(startingCards->GetString(), ',');

  std::vector<PlanetInfoCardItemData> cards;
  for (const auto& card : catalogs.GetCards().GetEntries())
    if (card->Enabled() && catalogs.GetCards().FindCardById(card->GetId()) &&
        card->GetAvailableFromMapId() == selectedMap->GetMapNumber() &&
        std::ranges::find(hidden, card->GetId()) == hidden.end())
      cards.push_back({card});
  return cards;
}

void PlanetInfoPopup::ShowCards(const std::vector<PlanetInfoCardItemData>& cards) {
  const int count = int(cards.size());
  // Past the limit the cards are halved, the odd one going to the first row: with a limit of 4, 5
  // cards give 3 and 2, while 4 stay in one row. The limit does not bound a row, as 10 cards give
  // 5 and 5.
  const auto secondRow = cards.begin() + (count > maxItemsPerRow ? (count + 1) / 2 : count);
  cardsItemsContainerRow0->ShowWithItems({cards.begin(), secondRow});
  cardsItemsContainerRow1->ShowWithItems({secondRow, cards.end()});
  if (secondRow == cards.end()) cardsItemsContainerRow1->Hide();

  // Both rows take the first row's scale, as it is never the shorter one, so their cards stay
  // equal in size.
  const Vector3 scale = Vector3::one * cardsItemsContainerRow0->GetFittingScale();
  cardsItemsContainerRow0->GetTransform().SetLocalScale(scale);
  cardsItemsContainerRow1->GetTransform().SetLocalScale(scale);
}

// --- Swiping ---

int PlanetInfoPopup::GetCurrentIndex() const {
  return Paging::GetPage(scroll->GetNormalizedPosition(Axis::Horizontal), GetPlanetCount());
}

void PlanetInfoPopup::ScrollToTarget(int index) {
  const float position = Paging::GetPosition(index, GetPlanetCount());
  // A changed target ends the running scroll, and OnUpdate starts one to the new place. An
  // unchanged target leaves it running.
  if (std::exchange(scrollTarget, position) != position) StopRoutine(scrolling);
}

void PlanetInfoPopup::OnBeginDrag() {
  dragStartTabIdx = GetCurrentIndex();
  StopRoutine(scrolling);
  for (const auto& tweener : infoTweeners) tweener->PlayForward();
}

void PlanetInfoPopup::OnEndDrag(const PointerEvent& event) {
  const float swipe = useFastSwipe ? Paging::GetSwipeVelocity(event, *scroll, fastSwipeThreshold) : 0;
  const int target = Paging::GetDragTarget(dragStartTabIdx, GetCurrentIndex(), swipe, GetPlanetCount());
  scroll->StopMovement();
  ScrollToTarget(target);
  ShowPlanetInfo(maps.at(target));
  for (const auto& tweener : infoTweeners) tweener->PlayReverse();
}

void PlanetInfoPopup::OnUpdate() {
  // Also brings the view back when a drag ends on the planet it began at: the target is unchanged,
  // but the position is not. The comparison is exact, so a scroll has to finish on scrollTarget
  // itself or another would follow.
  if (!dragListener->Dragging() && !scrolling.Running() &&
      scroll->GetNormalizedPosition(Axis::Horizontal) != scrollTarget)
    scrolling = StartRoutine(Paging::Scroll(scroll, scrollTarget, totalScrollTime, scrollEasing));
}

void PlanetInfoPopup::UpdatePlanetScales() {
  for (const auto& planet : planetUIs) {
    const float x = scroll->GetTransform().PointToLocal(planet->GetTransform().GetPosition()).x;
    // With scales 1.5 and 1 and a distance of 569, a planet at x = 0 gets 1.5, and one at 284.5
    // gets the middle, 1.25. The distance must not be 0.
    const float scale = Math::Lerp(sideScale, centerScale, 1 - std::abs(x) / distToCenterMax);
    planet->GetTransform().SetLocalScale(Vector3::one * scale);
  }
}

}  // namespace Game

#pragma once

#include "engine/ui/RawImage.h"
#include "engine/ui/widgets/Button.h"
#include "model/catalogs/CardDefinition.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/widgets/ItemsContainerUI.h"

namespace Game {

struct PlanetInfoCardItemData {
  std::shared_ptr<GameCatalog::CardDefinition> cardDefinition;
};

/// A card that a planet unlocks. A tap describes it at the player's level.
class PlanetInfoCardItem final : public ItemUI<PlanetInfoCardItemData> {
public:
  static void Describe(Class<PlanetInfoCardItem>& c);

  void OnCreate() override;

private:
  void OnInit() override;

  Ref<RawImage> cardTexture;
  Ref<Button> button;
};

/// One row of a planet's cards.
class PlanetInfoCardsItemsContainerUI final
    : public ItemsContainerFromBlueprintUI<PlanetInfoCardItemData, PlanetInfoCardItem> {
public:
  static void Describe(Class<PlanetInfoCardsItemsContainerUI>& c);
};

}  // namespace Game

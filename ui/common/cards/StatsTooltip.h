#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/text/Text.h"
#include "model/views/StatViewDefinition.h"
#include "ui/common/cards/CardTypes.h"
#include "ui/framework/UITooltip.h"

namespace Game {

namespace UIAssetsUtils {

/// A sprite of the folder "UI/Atlases/<atlasName>", or none.
Ref<Sprite> GetSprite(const std::string& atlasName, const std::string& spriteName);

}  // namespace UIAssetsUtils

class StatsTooltipParameters : public UITooltipParameters {
public:
  const ICardDefinition* cardDefinition = nullptr;
  const ICardLevelDefinition* cardLevelDefinition = nullptr;
};

/// The main stats of a card, shown while the card is held.
class StatsTooltip final : public UITooltip {
public:
  static constexpr const char* TooltipName = "StatsTooltip";

  static void Describe(Class<StatsTooltip>& c);

  /// Opens the tooltip above a world position.
  static Ref<StatsTooltip> Create(Vector3 position, const ICardDefinition& card,
                                  const ICardLevelDefinition& level);

protected:
  void OnTooltipInit(const UITooltipParameters* parameters) override;

private:
  Ref<Transform> statsGrid;
};

class StatsTooltipItem final : public Component {
public:
  static void Describe(Class<StatsTooltipItem>& c);

  /// A new line with a stat's icon and a value.
  static Ref<StatsTooltipItem> Create(const GameCatalog::StatViewDefinition& definition,
                                      std::string valueText);

private:
  Ref<Image> icon;
  Ref<Text> value;
};

}  // namespace Game

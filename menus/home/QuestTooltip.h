#pragma once

#include "model/catalogs/QuestDefinition.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/UITooltip.h"

namespace Game {

class QuestTooltipParameters final : public UITooltipParameters {
public:
  std::shared_ptr<GameCatalog::QuestDefinition> questDefinition;
};

/// Explains what a quest asks for.
class QuestTooltip final : public UITooltip {
public:
  static constexpr const char* TooltipName = "QuestTooltip";

  static void Describe(Class<QuestTooltip>& c);

  /// Opens the tooltip of a quest at a point of the world.
  static Ref<QuestTooltip> Create(Vector3 position,
                                  std::shared_ptr<GameCatalog::QuestDefinition> questDefinition);

protected:
  void OnTooltipInit(const UITooltipParameters* parameters) override;
};

/// Gives the labels at and below a node the values "questId", in lower case as the text keys have it, and
/// "goal".
void RefreshQuestLabels(const SceneNode& node, const std::string& questId, int goal);

}  // namespace Game

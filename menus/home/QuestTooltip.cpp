/*
 * Opens a quest's tooltip and fills its labels. Create packs the position and the quest definition
 * into one parameter object for UIManager, and OnTooltipInit reads the id and the goal out of such
 * an object. RefreshQuestLabels needs only a node, so labels outside a tooltip can use it too.
 */
#include "menus/home/QuestTooltip.h"

#include "engine/registry/Class.h"
#include "foundation/localization/LocalizationHelper.h"
#include "foundation/utils/LetterCase.h"
#include "ui/framework/UIManager.h"

namespace Game {

void QuestTooltip::Describe(Class<QuestTooltip>& c) { c.Name("Game.UI.QuestTooltip").Extends<UITooltip>(); }

Ref<QuestTooltip> QuestTooltip::Create(Vector3 position,
                                       std::shared_ptr<GameCatalog::QuestDefinition> questDefinition) {
  QuestTooltipParameters parameters;
  parameters.position = position;
  parameters.questDefinition = std::move(questDefinition);
  return UIManager::Instance()->ShowTooltip<QuestTooltip>(TooltipName, parameters);
}

void QuestTooltip::OnTooltipInit(const UITooltipParameters* parameters) {
  const auto* own = ParametersAs<QuestTooltipParameters>(parameters, "QuestTooltipParameters");
  // Without a quest definition to read, the labels keep the text they have.
  if (own == nullptr || !own->questDefinition) return;
  RefreshQuestLabels(GetNode(), own->questDefinition->GetId(), own->questDefinition->GetGoalAmount());
}

void RefreshQuestLabels(const SceneNode& node, const std::string& questId, int goal) {
  LocalizationHelper::RefreshLabels(node, {{"questId", ToLower(questId)}, {"goal", goal}});
}

}  // namespace Game

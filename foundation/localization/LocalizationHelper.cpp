#include "foundation/localization/LocalizationHelper.h"

namespace Solvane::LocalizationHelper {

namespace {

Labels GetDynamicLabels(const SceneNode& target) {
  auto labels = target.GetComponentsBelow<TextLocalization>(true);
  std::erase_if(labels, [](const auto& label) { return label->replaceKeys.empty(); });
  return labels;
}

}  // namespace

Labels RefreshTemplateLabels(const SceneNode& target, const NamedValues& replaceObj) {
  auto labels = target.GetComponentsBelow<TextLocalization>(true);
  RefreshTemplateLabels(labels, replaceObj);
  return labels;
}

void RefreshTemplateLabels(const Labels& labels, const NamedValues& replaceObj) {
  for (const auto& label : labels) label->RefreshTemplate(replaceObj);
}

Labels RefreshDynamicLabels(const SceneNode& target, const NamedValues& replaceObj) {
  auto labels = GetDynamicLabels(target);
  RefreshDynamicLabels(labels, replaceObj);
  return labels;
}

void RefreshDynamicLabels(const Labels& labels, const NamedValues& replaceObj) {
  for (const auto& label : labels) label->Refresh(replaceObj);
}

Labels RefreshLabels(const SceneNode& target, const NamedValues& replaceObj) {
  Labels refreshed = RefreshTemplateLabels(target, replaceObj);
  const Labels dynamic = RefreshDynamicLabels(target, replaceObj);
  refreshed.insert(refreshed.end(), dynamic.begin(), dynamic.end());
  return refreshed;
}

Labels RefreshIndexesFromText(const SceneNode& target, const NamedValues& replaceObjs) {
  Labels labels = GetDynamicLabels(target);
  for (const auto& label : labels) {
    std::vector<Value> values;
    for (const std::string& name : label->replaceKeys) {
      const Value* value = replaceObjs.Find(name);
      if (value == nullptr) GetLog().Error("Missing key '" + name + "' required by " + label->GetTid());
      values.push_back(value != nullptr ? *value : Value());
    }
    const auto text = label->GetNode().GetComponent<Text>();
    const std::string shown = text->GetText();
    const auto manager = LocalizationManager::Instance();
    // Not through a look-up, which would return a text that is not a key in capitals.
    text->SetText(
        LocalizationManager::FillIn(manager->ContainKey(shown) ? manager->GetText(shown) : shown, values));
  }
  return labels;
}

}  // namespace Solvane::LocalizationHelper

/*
 * Turns a template name into a fresh copy of the stored node. The getters differ only in class and
 * folder: each goes through GetUIInstance to Create, which loads, checks and copies by a runtime
 * type, after which the component is cast back to its own class. Opening the copy is left to the
 * caller.
 */
#include "ui/framework/UIManagerFactory.h"

#include "engine/resources/Instantiate.h"
#include "engine/resources/Resources.h"

namespace Solvane {

void UIManagerFactory::Describe(Class<UIManagerFactory>& c) { c.Name("Solvane.UI.UIManagerFactory"); }

Ref<Component> UIManagerFactory::Create(const std::string& name, std::string_view folder, const Type& kind) {
  const std::string kindName(kind.GetShortName());
  const auto stored = GetResources().Load<SceneNode>(std::string(folder) + "/" + name);
  if (!stored) {
    GetLog().Error("No " + kindName + " with name " + name + " found in " + std::string(folder));
    return nullptr;
  }
  // The component is looked up on the stored template, so a template without it is refused before
  // anything is copied.
  const auto element = stored->GetComponent(kind);
  if (!element) {
    GetLog().Error("Missing " + kindName + " component in " + stored->GetName());
    return nullptr;
  }
  // The copy takes the bare name: "QuitPopup" loaded from "UI/Popups/QuitPopup" is named
  // "QuitPopup".
  const auto copy = Instantiate(element);
  if (copy) copy->GetNode().SetName(name);
  return copy;
}

Ref<UIScreen> UIManagerFactory::GetScreenInstance(const std::string& name) const {
  return GetUIInstance<UIScreen>(name, SCREENS_FOLDER);
}

Ref<UIPopup> UIManagerFactory::GetPopupInstance(const std::string& name) const {
  return GetUIInstance<UIPopup>(name, POPUPS_FOLDER);
}

Ref<UITooltip> UIManagerFactory::GetTooltipInstance(const std::string& name) const {
  return GetUIInstance<UITooltip>(name, TOOLTIPS_FOLDER);
}

Ref<UITutorialWidget> UIManagerFactory::GetTutorialWidgetInstance(const std::string& name) const {
  return GetUIInstance<UITutorialWidget>(name, TUTORIAL_WIDGETS_FOLDER);
}

Ref<UIMessage> UIManagerFactory::GetMessageInstance(const std::string& name) const {
  return GetUIInstance<UIMessage>(name, MESSAGES_FOLDER);
}

void UIManagerFactory::DestroyInstance(const Ref<UIBase>& element) {
  if (element) GantryEngine::Destroy(&element->GetNode());
}

}  // namespace Solvane

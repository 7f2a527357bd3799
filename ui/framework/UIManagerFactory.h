#pragma once

#include "engine/registry/Value.h"
#include "foundation/singletons/SceneActorSingleton.h"
#include "ui/framework/UIMessage.h"
#include "ui/framework/UIPopup.h"
#include "ui/framework/UIScreen.h"
#include "ui/framework/UITooltip.h"
#include "ui/framework/UITutorialWidget.h"

namespace Solvane {

/// Makes elements from the templates in the folder of their kind. What is missing is logged and gives none.
class UIManagerFactory final : public SceneActorSingleton<UIManagerFactory> {
public:
  static constexpr std::string_view SCREENS_FOLDER = "UI/Screens";
  static constexpr std::string_view POPUPS_FOLDER = "UI/Popups";
  static constexpr std::string_view MESSAGES_FOLDER = "UI/Messages";
  static constexpr std::string_view TOOLTIPS_FOLDER = "UI/Tooltips";
  static constexpr std::string_view TUTORIAL_WIDGETS_FOLDER = "UI/Tutorial";

  static void Describe(Class<UIManagerFactory>& c);

  /// A new element from the template of that name in a folder, at the top of the scene and not yet opened.
  template <class T>
  Ref<T> GetUIInstance(const std::string& name, std::string_view folder) const {
    return Create(name, folder, TypeOf<T>()).template As<T>();
  }
  Ref<UIScreen> GetScreenInstance(const std::string& name) const;
  Ref<UIPopup> GetPopupInstance(const std::string& name) const;
  Ref<UITooltip> GetTooltipInstance(const std::string& name) const;
  Ref<UITutorialWidget> GetTutorialWidgetInstance(const std::string& name) const;
  Ref<UIMessage> GetMessageInstance(const std::string& name) const;

  /// Destroys the node of an element of any kind at the end of the frame, if it still exists.
  static void DestroyInstance(const Ref<UIBase>& element);

private:
  static Ref<Component> Create(const std::string& name, std::string_view folder, const Type& kind);
};

}  // namespace Solvane

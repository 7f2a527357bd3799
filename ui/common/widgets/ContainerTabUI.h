#pragma once

#include <functional>

#include "engine/scene/SceneNode.h"
#include "ui/common/Namespaces.h"

namespace Game {

/// A tab button that shows its own content while it is selected. Its node has a button and the children
/// "selected" and "deselected".
class ContainerTabUI : public Component {
public:
  static void Describe(Class<ContainerTabUI>& c);

  bool Selected() const { return selected; }
  /// Switches the tab's look and content; a selected tab also moves above its siblings.
  void SetSelected(bool value);

  void OnCreate() override;

  Ref<SceneNode> container;        // the content
  int topSiblingIndexOffset = -1;  // how many siblings stay above the selected tab
  std::function<void(ContainerTabUI&)> onClicked;

protected:
  /// Shows the look and the content that belong to the selection.
  void UpdateState();

private:
  Ref<SceneNode> deselectedContainer, selectedContainer;
  bool selected = false;
};

}  // namespace Game

#pragma once

#include <string>

#include "engine/scene/SceneNode.h"
#include "foundation/Engine.h"

namespace Solvane {

/// Gives the control on its node the name by which scripts find it.
class InteractableId : public Component {
public:
  static void Describe(Class<InteractableId>& c);

  /// The id, or the node's name when the id is empty.
  const std::string& GetComponentId() const { return id.empty() ? GetNode().GetName() : id; }
  /// Shows or hides the control for a script.
  virtual void Show() { GetNode().SetActive(true); }
  virtual void Hide() { GetNode().SetActive(false); }

  std::string id;
};

}  // namespace Solvane

#pragma once

#include "foundation/Engine.h"

namespace Solvane {

/// Makes the managers of the first scene from templates, in the order in which they stand in its list. One
/// whose name a node has already is there, as after a reload, and is not made again.
class ManagersInstantiator : public Component {
public:
  static void Describe(Class<ManagersInstantiator>& c);

  void OnCreate() override;

protected:
  virtual std::vector<Ref<SceneNode>> GetBlueprints() const { return blueprintsToInstantiate; }

  bool dontDestroy = false;  // stays, with the managers below it, when its scene is unloaded

private:
  void Create(const Ref<SceneNode>& blueprint);

  std::vector<Ref<SceneNode>> blueprintsToInstantiate;
  std::vector<Ref<SceneNode>> blueprintsToNotNest;  // of these, those that don't come below this node
};

/// The same with all templates of a folder.
class ManagersInstantiatorFromResources final : public ManagersInstantiator {
public:
  static void Describe(Class<ManagersInstantiatorFromResources>& c);

protected:
  std::vector<Ref<SceneNode>> GetBlueprints() const override;

private:
  std::string resourcesPath;
};

}  // namespace Solvane

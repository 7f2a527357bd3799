#pragma once

#include "foundation/Engine.h"

namespace Solvane {

/// Instantiates the first scene's managers from templates, in list order. A manager whose node exists
/// already, as after a reload, is skipped.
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
  std::vector<Ref<SceneNode>> blueprintsToNotNest;  // those that are not parented to this node
};

/// Like ManagersInstantiator, with all templates of a folder.
class ManagersInstantiatorFromResources final : public ManagersInstantiator {
public:
  static void Describe(Class<ManagersInstantiatorFromResources>& c);

protected:
  std::vector<Ref<SceneNode>> GetBlueprints() const override;

private:
  std::string resourcesPath;
};

}  // namespace Solvane

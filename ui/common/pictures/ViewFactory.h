#pragma once

// Turns an id into a copy of the template of that name. A factory is a manager that only names its folder:
//
//   class UnitViewFactory final : public ViewFactory<UnitViewFactory, UnitView> {
//   protected:
//     std::string GetBlueprintsFolder() const override { return "Units"; }
//   };
//
// What is missing gives none, without a word in the log. The caller owns a copy and gives it a parent.

#include "engine/resources/Instantiate.h"
#include "engine/resources/Resources.h"
#include "foundation/singletons/SceneActorSingleton.h"
#include "ui/common/Namespaces.h"

namespace Game {

template <class TSingleton, class TView = void>
class ViewFactory;

/// A factory of nodes.
template <class TSingleton>
class ViewFactory<TSingleton, void> : public SceneActorSingleton<TSingleton> {
public:
  /// The template itself, or none.
  Ref<SceneNode> GetBlueprint(std::string_view id) const {
    return GetResources().Load<SceneNode>(GetBlueprintsFolder() + "/" + std::string(id));
  }
  /// A new copy of a template, or none.
  Ref<SceneNode> GetBlueprintInstance(std::string_view id) {
    const Ref<SceneNode> blueprint = GetBlueprint(id);
    if (!blueprint) return nullptr;
    const Ref<SceneNode> copy = Instantiate(blueprint);
    if (copy) InitInstance(*copy);
    return copy;
  }

protected:
  /// The resource folder of the factory's templates.
  virtual std::string GetBlueprintsFolder() const = 0;
  /// Called for every node that the factory makes.
  virtual void InitInstance(SceneNode& /*instance*/) {}
};

/// A factory of nodes that carry a TView.
template <class TSingleton, class TView>
class ViewFactory : public ViewFactory<TSingleton, void> {
public:
  /// The view on a new copy of a template. None when either is missing; a copy without a view stays.
  Ref<TView> GetInstance(std::string_view id) {
    const Ref<SceneNode> copy = this->GetBlueprintInstance(id);
    const Ref<TView> view = copy ? copy->template GetComponent<TView>() : nullptr;
    if (view) InitInstance(*view);
    return view;
  }

protected:
  using ViewFactory<TSingleton, void>::InitInstance;
  /// Called for every view that GetInstance returns.
  virtual void InitInstance(TView& /*instance*/) {}
};

}  // namespace Game

/*
 * Carries components from creation to freed memory, with flags on each component that record which
 * hooks it has had. Refresh creates and switches what has changed, and queues newly active
 * components for Start, which passes them on to the update lists. Mark only records a destruction,
 * EndMarked carries it out through End, and ended objects wait in two lists until FreeMemory.
 * Flags are set before the hook they stand for, so a hook that comes back here does not cause a
 * second call.
 */
#include "engine/scene/Lifecycle.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Log.h"
#include "engine/scene/Time.h"

namespace GantryEngine {

// --- Waking and switching ---

namespace {

/// The components of a node and of all below it, parents first.
void Gather(const SceneNode& top, std::vector<Component*>& found) {
  top.Visit(true, [&](const SceneNode& node) {
    for (const auto& component : node.GetComponents()) found.push_back(component.get());
    return false;
  });
}

}  // namespace

void Lifecycle::Refresh(const std::vector<SceneNode*>& tops) {
  std::vector<Component*> changed;
  for (SceneNode* top : tops) top->RefreshActive(changed);
  for (Component* component : changed) Create(*component);
  for (Component* component : changed) Switch(*component);
}

void Lifecycle::Refresh(Component& component) {
  Create(component);
  Switch(component);
}

void Lifecycle::Create(Component& component) {
  // Checked for each component, since an OnCreate earlier in the same batch may have destroyed
  // this one or deactivated its node.
  if (component.created || component.ending || !component.node->ActiveInScene()) return;
  component.created = true;
  GetLog().Guard(&component, [&] { component.OnCreate(); });
}

void Lifecycle::Switch(Component& component) {
  const bool onActiveNode = component.node->ActiveInScene();
  const bool active = component.created && component.enabled && !component.ending && onActiveNode;
  if (active != component.active) {
    component.active = active;
    if (active && !component.started) starting.emplace_back(&component);
    GetLog().Guard(&component, [&] { active ? component.OnEnable() : component.OnDisable(); });
  }
  // The node is asked again because the hook above may have changed it. Disabling just the
  // component leaves its routines running.
  if (component.hasRoutines && !component.node->ActiveInScene()) component.StopAllRoutines();
}

// --- Every frame ---

void Lifecycle::Start() {
  // Stays true while the numbers rise, when appending keeps both lists sorted. If newest is 3 and
  // 4, 7 and 5 start, 5 fails against 7 and the lists are sorted below.
  bool ordered = true;
  while (!starting.empty()) {
    // The batch is taken out first: what an OnStart activates lands in the emptied member, and the
    // outer loop picks it up.
    for (const auto& waiting : std::exchange(starting, {})) {
      Component* component = waiting.Get();
      // An inactive component may be dropped here, because Switch queues it again when it becomes
      // active. One that was switched off and on before its start is queued twice, and started
      // skips the second entry.
      if (component == nullptr || component->started || !component->active || component->marked ||
          component->node->MarkedForDestruction())
        continue;
      component->started = true;
      GetLog().Guard(component, [&] { component->OnStart(); });
      if (component->updates) updated.emplace_back(component);
      if (component->lateUpdates) lateUpdated.emplace_back(component);
      ordered = ordered && component->number > newest;
      newest = std::max(newest, component->number);
    }
  }
  if (ordered) return;
  for (auto* components : {&updated, &lateUpdated}) {
    // The comparison below dereferences both sides, so references to destroyed components have to
    // go first.
    std::erase_if(*components, [](const auto& component) { return !component; });
    std::sort(components->begin(), components->end(),
              [](const auto& a, const auto& b) { return a->number < b->number; });
  }
}

template <void (Component::*HOOK)()>
void Lifecycle::CallEach(std::vector<Ref<Component>>& components) {
  // Closes the gaps during the walk: of A, none, C, the last moves from place 2 to 1 and the list
  // is cut to two. Inactive components keep their entry, since Start would not add them a second
  // time.
  std::size_t kept = 0;
  for (const auto& entry : components) {
    Component* component = entry.Get();
    if (component == nullptr) continue;
    if (component->active) GetLog().Guard(component, [&] { (component->*HOOK)(); });
    components[kept++] = entry;
  }
  components.resize(kept);
}

void Lifecycle::Update() { CallEach<&Component::OnUpdate>(updated); }

void Lifecycle::LateUpdate() { CallEach<&Component::OnLateUpdate>(lateUpdated); }

void Lifecycle::Tell(const std::vector<Transform*>& tops, const std::function<void(Component&)>& call) {
  std::vector<Component*> components;
  for (const Transform* top : tops) Gather(top->GetNode(), components);
  for (Component* component : components)
    if (component->created && component->node->ActiveInScene())
      GetLog().Guard(component, [&] { call(*component); });
}

// --- Destroying ---

void Lifecycle::Mark(SceneNode& node, float delay) {
  // A delayed target is not flagged yet, so it still starts and updates until its time has come.
  if (delay > 0)
    delayed.push_back({&node, GetTime().GetTime(), delay});
  else if (!std::exchange(node.marked, true)) {
    marked.emplace_back(&node);
    // Layouts close the gap in this frame: the next picture is drawn without the node.
    if (Transform* parent = node.transform->parent) parent->OnChildrenChanged();
  }
}

void Lifecycle::Mark(Component& component, float delay) {
  if (delay > 0)
    delayed.push_back({&component, GetTime().GetTime(), delay});
  else if (!std::exchange(component.marked, true))
    marked.emplace_back(&component);
}

void Lifecycle::EndMarked() {
  const double now = GetTime().GetTime();
  std::erase_if(delayed, [&](const Delayed& request) {
    // With start 10 and delay 2, a request stays at 11.5 and is due at 12. One whose target is
    // already gone falls through and is dropped. The zero delay below adds to marked, not to
    // delayed, which is being walked.
    if (request.target && float(now - request.start) < request.delay) return false;
    if (const auto node = request.target.As<SceneNode>()) Mark(*node, 0);
    if (const auto component = request.target.As<Component>()) Mark(*component, 0);
    return true;
  });
  // Hooks may append to marked, so the loop goes by index and reads the size anew each time.
  for (std::size_t i = 0; i < marked.size(); ++i) {
    if (const auto node = marked[i].As<SceneNode>()) End(*node);
    if (const auto component = marked[i].As<Component>()) End(*component);
  }
  marked.clear();
}

void Lifecycle::End(SceneNode& top) {
  if (std::exchange(top.ending, true)) return;
  Refresh({&top});

  // A hook may move further nodes to below this one, and others away: those live on if their turn had not
  // come.
  std::vector<Component*> told;
  const auto isBelow = [&](const Component* component) {
    return component->GetTransform().IsChildOf(top.GetTransform());
  };
  // Gathers again until a pass finds nothing left to tell. CallLastHooks clears created, so no
  // component is told twice, and those never created get no hooks.
  for (bool more = true; std::exchange(more, false);) {
    std::vector<Component*> components;
    Gather(top, components);
    for (Component* component : components) {
      if (!component->created || !isBelow(component)) continue;
      CallLastHooks(*component);
      told.push_back(component);
      more = true;
    }
  }
  // A component that has had its last hooks cannot live on where a later hook has moved it, so the
  // node that now carries it is destroyed too.
  for (Component* component : told)
    if (component->Alive() && !isBelow(component)) End(*component->node);
  if (!top.Alive()) return;  // a hook has destroyed a parent at once

  top.transform->TakeOut();
  top.SetScene(nullptr);
  EndLives(top);
  // The list takes ownership, and the memory stays until FreeMemory.
  endedNodes.emplace_back(&top);
}

void Lifecycle::End(Component& component) {
  if (component.ending) return;
  CallLastHooks(component);
  // OnDestroy may itself have ended the whole node. The component is then no longer alive, and is
  // freed along with its node.
  if (component.Alive()) Remove(component);
}

void Lifecycle::CallLastHooks(Component& component) {
  // Set before Switch, which then finds the component inactive and calls OnDisable, if it was
  // active, ahead of OnDestroy.
  component.ending = true;
  Switch(component);
  if (std::exchange(component.created, false)) GetLog().Guard(&component, [&] { component.OnDestroy(); });
}

void Lifecycle::Remove(Component& component) {
  if (component.hasRoutines) component.StopAllRoutines();
  auto& siblings = component.node->components;
  const auto place = std::ranges::find(siblings, &component, &std::unique_ptr<Component>::get);
  // Moved out before the erase, which would otherwise delete the component while its hooks may
  // still be running.
  endedComponents.push_back(std::move(*place));
  siblings.erase(place);
  component.EndLife();
}

// Calls no OnDisable or OnDestroy, since End has done so before. It ends the components of a node,
// then its children, then the node itself.
void Lifecycle::EndLives(SceneNode& node) {
  for (const auto& component : node.components) {
    component->ending = true;
    if (component->hasRoutines) component->StopAllRoutines();
    component->EndLife();
  }
  for (const Transform* child : node.transform->GetChildren()) EndLives(child->GetNode());
  node.ending = true;
  node.EndLife();
}

void Lifecycle::FreeMemory() {
  // A destructor may destroy more.
  while (!endedComponents.empty() || !endedNodes.empty()) {
    // The old list dies as a temporary when the member is already empty, so destructors can add to
    // it, and the loop runs again.
    std::exchange(endedComponents, {});
    std::exchange(endedNodes, {});
  }
}

}  // namespace GantryEngine

#include "engine/panels/Panels.h"

#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Host.h"

namespace GantryEngine {

namespace {
/// In the order in which they were made, those in templates, too.
std::vector<PanelOwner*> owners;
}  // namespace

PanelOwner::PanelOwner() { owners.push_back(this); }

PanelOwner::~PanelOwner() { std::erase(owners, this); }

void Panels::Draw() {
  std::vector<Ref<Component>> active;
  for (PanelOwner* owner : owners)
    if (auto* component = dynamic_cast<Component*>(owner); component->ActiveAndEnabled())
      active.emplace_back(component);
  // Players have none, and pay nothing for them; but the last one needs a pass to go away.
  const bool wereShown = std::exchange(shown, !active.empty());
  if (!shown && !wereShown) return;
  std::stable_partition(active.begin(), active.end(),
                        [](const Ref<Component>& one) { return !one.As<PanelOwner>()->PanelOnTop(); });

  controls.clear();
  Begin();
  for (const Ref<Component>& component : active) {
    if (!component || !component->ActiveAndEnabled()) continue;
    enabled = true;
    GetLog().Guard(component.Get(), [&] { component.As<PanelOwner>()->OnPanel(*this); });
    EndOwner();
    for (PanelControl& control : controls)
      if (!control.owner) control.owner = component;
  }
  End();
}

Panels& AddPanels(Host& host, std::unique_ptr<Panels> panels) {
  Panels& added = host.Add(std::move(panels));
  host.AddToFrame(FrameStep::Panels, [&added] { added.Draw(); });
  return added;
}

}  // namespace GantryEngine

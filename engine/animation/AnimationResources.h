#pragma once

// What templates can name of the animation: the component Animator, eases, and as resources the controllers
// of animators (.animator, see AnimatorController.h).

namespace GantryEngine {

class Registry;
class Resources;

void RegisterAnimation(Registry& registry);
void AddAnimationKinds(Resources& resources);

}  // namespace GantryEngine

#pragma once

#include <functional>

namespace Robots {

class Robot;

/// Lets a robot be the opponent of whoever joins its battle server: once somebody waits there it presses
/// Battle, plays, confirms every popup, and waits again. Without a server of its own it presses at once, and
/// waits without limit. No error ends it; `wanted` is asked several times a second.
void PlayAsRival(Robot& robot, const std::function<bool()>& wanted);

/// Only lets the client and its battle server run, as long as `wanted` holds. No error line ends it.
void StandBy(Robot& robot, const std::function<bool()>& wanted);

}  // namespace Robots

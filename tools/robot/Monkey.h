#pragma once

namespace Robots {

class Robot;

/// Lets a robot tap, drag, hold, type, press back, pause and reload at random for some seconds of game time.
/// It leaves the cheats alone and does not quit. Now and then, and at the end, it finds its way to the menu
/// as a player would, without a reload, and throws a StepFailure when that takes longer than `patience`
/// seconds. The tutorial's battles, which cannot be left, need so many.
void PlayAsMonkey(Robot& robot, unsigned seed, double seconds, double patience = 1200);

}  // namespace Robots

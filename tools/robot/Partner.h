#pragma once

namespace Robots {

/// The robot of another process, at the far ends of two pipes. The battle server's time is its host's frame
/// time, so two robots that run faster than real time must take their frames together.
class Partner {
public:
  /// Takes two open file descriptors. Raises a UsageException unless both are pipes.
  Partner(int fromPartner, int toPartner);

  /// Sends a number and blocks until the partner has sent its own. Throws a StepFailure when it has ended.
  int Exchange(int number) const;

private:
  int input, output;
};

}  // namespace Robots

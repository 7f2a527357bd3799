#include "tools/robot/Partner.h"

#include <csignal>
#include <sys/stat.h>
#include <unistd.h>

#include "foundation/startup/Arguments.h"
#include "tools/robot/Robot.h"

namespace Robots {

Partner::Partner(int fromPartner, int toPartner) : input(fromPartner), output(toPartner) {
  for (const int descriptor : {input, output})
    if (struct stat status; fstat(descriptor, &status) != 0 || !S_ISFIFO(status.st_mode))
      throw Solvane::UsageException("The file descriptor " + std::to_string(descriptor) + " is no pipe");
  std::signal(SIGPIPE, SIG_IGN);  // a partner that has ended is reported like any other failure
}

int Partner::Exchange(int number) const {
  // So few bytes pass a pipe in one piece.
  if (write(output, &number, sizeof number) != sizeof number ||
      read(input, &number, sizeof number) != sizeof number)
    throw StepFailure("the partner has ended");
  return number;
}

}  // namespace Robots

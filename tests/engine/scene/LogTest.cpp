/*
 * Checks how Log prints text from elsewhere: control characters become question marks, further
 * lines are indented so they cannot pass for messages, and long text is cut.
 */
#include <gtest/gtest.h>

#include "engine/scene/Log.h"

namespace {

std::string PrintedWarning(const std::string& message) {
  testing::internal::CaptureStderr();
  GantryEngine::Log().Warning(message);
  return testing::internal::GetCapturedStderr();
}

TEST(Log, AQuotedReplyNeitherSteersTheTerminalNorForgesALineNorFloods) {
  EXPECT_EQ(PrintedWarning("\x1B[2J\r\x7F\u009B añ€\nError: forged"),
            "Warning: ?[2J??? añ€\n  Error: forged\n");
  // After 7999 letters the first euro sign no longer fits whole, so both are left out: 2 * 3 = 6
  // bytes.
  const std::string letters(7999, 'x');
  EXPECT_EQ(PrintedWarning(letters + "€€"), "Warning: " + letters + "... (6 more bytes)\n");
}

}  // namespace

#include "engine/scene/Log.h"

#include <iostream>

namespace GantryEngine {

void Log::Write(LogLevel level, const std::string& message) {
  std::cerr << Solvane::EnumText(level) << ": " << message << '\n';
  if (raising) return;
  raising = true;
  try {
    onMessage.Raise(level, message);
  } catch (...) {
    Caught(nullptr);  // which raises nothing now
  }
  raising = false;
}

void Log::Caught(const Object* source) {
  std::string message;
  try {
    throw;
  } catch (const std::exception& error) {
    message = error.what();
  } catch (...) {
    message = "Something that is no exception was thrown";
  }
  if (source != nullptr) message += " (" + source->ToString() + ")";
  Write(LogLevel::Exception, message);
}

}  // namespace GantryEngine

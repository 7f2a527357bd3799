#pragma once

// The application's log: a line on the error output and an event for each message. Main thread only.

#include <exception>
#include <string>

#include "base/Enumeration.h"
#include "engine/scene/Event.h"
#include "engine/scene/Service.h"

namespace GantryEngine {

enum class LogLevel { Log, Warning, Error, Exception };
constexpr auto EnumTable(LogLevel) {
  return Solvane::EnumMembers<LogLevel>({{"Log", LogLevel::Log},
                                         {"Warning", LogLevel::Warning},
                                         {"Error", LogLevel::Error},
                                         {"Exception", LogLevel::Exception}});
}

class Log {
public:
  /// Raised for every message, except those that its own handlers log.
  Event<LogLevel, const std::string&> onMessage;

  void Info(const std::string& message) { Write(LogLevel::Log, message); }
  void Warning(const std::string& message) { Write(LogLevel::Warning, message); }
  void Error(const std::string& message) { Write(LogLevel::Error, message); }
  void Exception(const std::exception& error) { Write(LogLevel::Exception, error.what()); }

  /// Runs a callback and logs what it throws, so that the frame goes on.
  template <class F>
  void Guard(const Object* source, F&& function) {
    try {
      std::forward<F>(function)();
    } catch (...) {
      Caught(source);
    }
  }

private:
  void Write(LogLevel level, const std::string& message);
  void Caught(const Object* source);

  bool raising = false;
};

inline Log& GetLog() { return GetService<Log>(); }

}  // namespace GantryEngine

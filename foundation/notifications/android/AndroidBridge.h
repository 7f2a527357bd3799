#pragma once

// Calls to Java classes of an Android phone. null/ stands in on every other device and records them.

#include <memory>
#include <string>
#include <variant>
#include <vector>

namespace Solvane {

/// An argument or result of a Java call; monostate is null.
using JavaValue = std::variant<std::monostate, bool, std::int32_t, std::int64_t, std::string>;

/// A Java object. The destructor releases its references.
class JavaObject {
public:
  virtual ~JavaObject() = default;
  /// Calls a method; a Java exception is rethrown.
  virtual JavaValue Call(const std::string& method, const std::vector<JavaValue>& arguments) = 0;
};

class AndroidBridge {
public:
  virtual ~AndroidBridge() = default;
  /// Attaches the calling thread to the Java VM. False when that fails.
  virtual bool AttachThread() = 0;
  /// Calls a static method without arguments and returns its result.
  virtual std::unique_ptr<JavaObject> CallStatic(const std::string& className, const std::string& method) = 0;
};

}  // namespace Solvane

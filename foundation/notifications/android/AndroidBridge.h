#pragma once

// Calls to Java classes of an Android phone. null/ stands in on every other device and records them.

#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "engine/scene/Service.h"

namespace Solvane {

/// An argument or result; the first kind is none.
using JavaValue = std::variant<std::monostate, bool, std::int32_t, std::int64_t, std::string>;

/// A Java object. Its references are released when this ends.
class JavaObject {
public:
  virtual ~JavaObject() = default;
  /// What the method throws comes out as an exception.
  virtual JavaValue Call(const std::string& method, const std::vector<JavaValue>& arguments) = 0;
};

class AndroidBridge {
public:
  virtual ~AndroidBridge() = default;
  /// Makes the calling thread known to Java. False when that fails.
  virtual bool AttachThread() = 0;
  /// What a static method without arguments returns.
  virtual std::unique_ptr<JavaObject> CallStatic(const std::string& className, const std::string& method) = 0;
};

}  // namespace Solvane

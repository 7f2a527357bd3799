/*
 * Replaces the Java side with a recording: CallStatic hands out an object that knows the path it
 * came from, and each call on that object is added to the bridge's list and answered from its
 * results.
 */
#pragma once

#include <map>

#include "foundation/notifications/android/AndroidBridge.h"

namespace Solvane {

/// Remembers the calls and answers them with what tests have set.
class NullAndroidBridge final : public AndroidBridge {
public:
  struct Call {
    std::string method;
    std::vector<JavaValue> arguments;
  };

  bool AttachThread() override { return attachable; }
  std::unique_ptr<JavaObject> CallStatic(const std::string& className, const std::string& method) override {
    return std::make_unique<Recorder>(*this, className + "." + method);
  }

  std::vector<Call> calls;                   // "com.solvane.Shop.getInstance.buy"
  // The key is the bare method name, so objects of different classes share one answer.
  std::map<std::string, JavaValue> results;  // by the method's name
  bool attachable = true;

private:
  struct Recorder final : JavaObject {
    Recorder(NullAndroidBridge& owner, std::string source) : bridge(owner), name(std::move(source)) {}
    JavaValue Call(const std::string& method, const std::vector<JavaValue>& arguments) override {
      bridge.calls.push_back({name + "." + method, arguments});
      // A method without a set result gets a new null entry.
      return bridge.results[method];
    }
    // The bridge must outlive the objects it has handed out.
    NullAndroidBridge& bridge;
    std::string name;
  };
};

}  // namespace Solvane

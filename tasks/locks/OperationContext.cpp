/*
 * Keeps the list of live operation flags and reads the named values of a context. A flag enters
 * the list in its constructor and leaves it in its destructor, so lookups by name meet live flags
 * only.
 */
#include "tasks/locks/OperationContext.h"

namespace Solvane {

namespace {

std::vector<const OperationFlag*>& RegisteredFlags() {
  // Being local to the function, the list exists before the first static flag registers and
  // outlives it at exit.
  static std::vector<const OperationFlag*> flags;
  return flags;
}

}  // namespace

const OperationFlag OperationFlag::PayBribe("replace_cost");
const OperationFlag OperationFlag::Overflow("igsl");

OperationFlag::OperationFlag(std::string flagName) : name(std::move(flagName)) {
  // Throwing before the registration matters: the destructor of a half-built flag does not run, so
  // its pointer would stay in the list.
  if (GetByName(name) != nullptr) throw DuplicateKeyException(name);
  RegisteredFlags().push_back(this);
}

OperationFlag::~OperationFlag() { std::erase(RegisteredFlags(), this); }

const OperationFlag* OperationFlag::GetByName(std::string_view name) {
  for (const OperationFlag* flag : RegisteredFlags())
    if (flag->name == name) return flag;
  return nullptr;
}

const std::vector<const OperationFlag*>& OperationFlag::GetValues() { return RegisteredFlags(); }

std::vector<std::string> BasicOperationContext::GetKeys() const {
  std::vector<std::string> keys;
  for (const auto& [key, value] : values) keys.push_back(key);
  return keys;
}

Value BasicOperationContext::Get(std::string_view key) const {
  if (const Value* value = values.Find(key)) return *value;
  throw KeyNotFoundException("The operation's context has no value " + std::string(key));
}

}  // namespace Solvane

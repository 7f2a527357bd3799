#pragma once

#include "engine/registry/Value.h"
#include "foundation/Engine.h"

namespace Solvane {

class TaskTriggersSettings;

/// A store of settings that parsers may fill in place of the singletons.
class ISettingsModel {
public:
  virtual ~ISettingsModel() = default;
  static void Describe(Class<ISettingsModel>&) {}

  virtual void AddSettings(TaskTriggersSettings& settings) = 0;
  /// The stored settings of a class, or null.
  template <class T>
  T* GetSettings() const {
    return static_cast<T*>(FindSettings(typeid(T)));
  }

private:
  virtual void* FindSettings(const std::type_info& type) const = 0;
};

/// Named values that parsers of settings share, among them the settings model.
class ParserContext {
public:
  explicit ParserContext(std::shared_ptr<ISettingsModel> model) { Set(SETTINGS_MODEL_KEY, std::move(model)); }

  std::shared_ptr<ISettingsModel> GetSettingsModel() const {
    return Get(SETTINGS_MODEL_KEY).Get<std::shared_ptr<ISettingsModel>>();
  }
  /// The value of a key; none when it is missing.
  Value Get(std::string_view key) const {
    const Value* value = values.Find(key);
    return value != nullptr ? *value : Value();
  }
  /// Adds a value; a key that exists raises a DuplicateKeyException.
  void Set(const std::string& key, Value value) {
    if (values.Find(key) != nullptr) throw DuplicateKeyException(key);
    values[key] = std::move(value);
  }

private:
  static constexpr const char* SETTINGS_MODEL_KEY = "settingsModel";

  NamedValues values;
};

}  // namespace Solvane

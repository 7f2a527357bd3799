#pragma once

// Records that are kept in the preferences as JSON texts.

#include "engine/preferences/Preferences.h"
#include "foundation/utils/JsonUtils.h"

namespace Solvane::JsonUtils {

/// Overwrites the members that a preference mentions. A missing or empty one changes nothing.
template <class T>
void FillFromPreference(const std::string& key, T& target) {
  FillObject(GetPreferences().GetText(key), target);
}

/// Sets a preference to a record's JSON text. The caller saves the preferences.
template <class T>
void SetPreference(const std::string& key, const T& record) {
  ToJson(record).IfPresent([&](const std::string& json) { GetPreferences().SetText(key, json); });
}

}  // namespace Solvane::JsonUtils

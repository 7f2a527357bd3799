#pragma once

// JSON and described objects, on nlohmann/json.
//
//   std::string text = ToJson(request);
//   auto player = FromJson<std::shared_ptr<PlayerData>>(reply);
//   FillFromJson(stored, settings);
//
// Numbers, texts, lists and maps take their JSON form, classes the one that they declare. Keys are matched
// exactly first, then in any letter case; those that no member has are ignored. Enumerations are written as
// numbers and read as number or name. Comments are skipped. An error leaves what was read before it.

#include <nlohmann/json_fwd.hpp>  // whoever looks into a Json includes json.hpp

#include "engine/registry/Value.h"

namespace GantryEngine {

using Json = nlohmann::ordered_json;

/// A JSON error. Its message says what is wrong and where, but never quotes a value.
class JsonException : public Solvane::FormatException {
public:
  explicit JsonException(const std::string& message, const Json* value = nullptr)
      : FormatException(message), place(value) {}

  /// The value at fault in the parsed document, if it is known.
  const Json* GetPlace() const { return place; }

private:
  const Json* place;
};

/// Serialises a value as compact JSON. Objects are written as their dynamic class.
std::string ToJson(const Value& value);
template <Describable T>
std::string ToJson(const T& object) {
  return ToJson(TypeOf<T>().Read(&object));
}

/// Deserialises a new T. An empty text gives the default of T: none for pointers.
template <class T>
T FromJson(std::string_view text);

/// Overwrites what the text mentions. Records inside are filled in their place, lists and maps are replaced.
/// From a text that is cut off, or that goes on behind its end, the members before the error are set.
template <class T>
void FillFromJson(std::string_view text, T& object);

// For readers that walk a document themselves.

/// Parses a document of at most 64 levels. An empty text gives null.
Json ParseJson(std::string_view text);
/// The same; an error leaves the values before it in the document.
void ParseJson(std::string_view text, Json& document);

/// A hook that sees each value before it is read, and returns true when it has read the value itself.
using JsonReader = std::function<bool(const Json& value, const Type& type, void* target)>;

/// Whether JSON is read into a new object, whose JsonFields are reset first, or into an existing one.
enum class JsonTarget { New, Existing };
void ReadJson(const Json& value, const Type& type, void* object, JsonTarget target,
              const JsonReader& special = {});

/// "line 3, column 14 (player.deck.ownedCards[2])": where a value of the document stands in its text.
std::string PlaceInJson(std::string_view text, const Json& document, const Json& value);

// ---------------------------------------------------------------------------------------------------------------------

void ReadJsonText(std::string_view text, const Type& type, void* object, JsonTarget target);

template <class T>
T FromJson(std::string_view text) {
  T object{};
  ReadJsonText(text, TypeOf<T>(), &object, JsonTarget::New);
  return object;
}

template <class T>
void FillFromJson(std::string_view text, T& object) {
  ReadJsonText(text, TypeOf<T>(), &object, JsonTarget::Existing);
}

}  // namespace GantryEngine

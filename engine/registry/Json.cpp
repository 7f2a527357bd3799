// Objects to JSON documents and back, by their descriptions.

#include "engine/registry/Json.h"

#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

#include "base/Strings.h"

namespace GantryEngine {

namespace {

// Writing.

class Writer {
public:
  // Gives the JSON form of the object at this address by its kind. Containers come back here for
  // each item, so one Writer walks the whole tree.
  Json Write(const Type& type, void* object) {
    switch (type.kind) {
      case Kind::Any: return Write(*static_cast<const Value*>(object));
      case Kind::Bool: return *static_cast<const bool*>(object);
      case Kind::Integer:
      case Kind::Enumeration:
        return std::visit([](auto number) { return Json(number); }, type.number.get(object));
      case Kind::Float: return WriteFloat(type, object);
      case Kind::Text: return *static_cast<const std::string*>(object);
      // An optional that holds nothing reads as an empty Value, which the other Write turns into
      // null.
      case Kind::Optional: return Write(type.Read(object));
      case Kind::Class:
      case Kind::List:
      case Kind::Map: return WriteNested(type, object);
      case Kind::Reference:
      case Kind::Callback:
      case Kind::TypeName: break;
    }
    throw JsonException(type.GetText() + " has no JSON form");
  }

  // An empty Value and one whose object was destroyed both become null.
  Json Write(const Value& value) {
    return value.Alive() ? Write(*value.GetType(), value.GetAddress()) : Json(nullptr);
  }

private:
  // The depth counts what is open around the present object, not what was written in all: a list
  // of 100 objects with only numbers in them reaches 2. The limit equals that of ParseJson, so
  // nesting that can be written can also be parsed.
  Json WriteNested(const Type& type, void* object) {
    // Objects that hold each other would never end.
    if (++depth > 64) throw JsonException(type.GetText() + " is nested too deeply for JSON");
    Json result = type.kind == Kind::Class  ? WriteClass(type, object)
                  : type.kind == Kind::List ? WriteList(type, object)
                                            : WriteMap(type, object);
    --depth;
    return result;
  }

  Json WriteClass(const Type& type, void* object) {
    Json result = Json::object();
    for (const Member& member : type.members) {
      // A member without a key stays out of the JSON.
      if (member.jsonKey.empty()) continue;
      // A getter takes the address of the part that declares it, hence the offset. If two members
      // share a key, the later one overwrites the value and the place of the first is kept.
      result[member.jsonKey] = member.isProperty
                                   ? Write(member.get(static_cast<char*>(object) + member.offset))
                                   : Write(member.type(), member.At(object));
    }
    return result;
  }

  Json WriteList(const Type& type, void* list) {
    Json result = Json::array();
    for (std::size_t i = 0; i < type.list.count(list); ++i)
      result.push_back(Write(type.item(), type.list.at(list, i)));
    return result;
  }

  Json WriteMap(const Type& type, void* map) {
    Json result = Json::object();
    // The keys are unique already; operator[] would compare each with all before it.
    auto& entries = result.get_ref<Json::object_t&>();
    type.map.each(map, [&](const std::string& key, void* item) {
      entries.emplace_back(key, Write(type.item(), item));
    });
    return result;
  }

  static Json WriteFloat(const Type& type, const void* object) {
    const double number = std::get<double>(type.number.get(object));
    // The library would write NaN and infinity as null without a word, so they are refused here.
    if (!std::isfinite(number)) throw JsonException("A number that isn't finite has no JSON form");
    // Only floats need the detour below. A double is passed on as it is.
    if (&type != &TypeOf<float>()) return number;
    // The shortest text that gives the float back, 0.1 instead of 0.10000000149011612.
    char text[32];
    // to_chars sets no closing zero, so its end pointer bounds the text for from_chars.
    const auto end = std::to_chars(text, text + sizeof text, static_cast<float>(number)).ptr;
    double shortest = 0;
    std::from_chars(text, end, shortest);
    return shortest;
  }

  int depth = 0;
};

// Reading.

/// Peers write keys in the order of the fields, so the search begins behind the last one found.
const Member* FindMember(const Type& type, const std::string& key, std::size_t& next) {
  // Members without a JSON key have an empty one, which an empty key would match.
  if (key.empty()) return nullptr;
  const auto& members = type.members;
  // One full round at most, starting at next. With members a, b and c, after b the search looks at
  // c first; a key a after that wraps around to the start.
  for (std::size_t n = 0; n < members.size(); ++n) {
    if (next >= members.size()) next = 0;
    const Member& member = members[next++];
    if (member.jsonKey == key) return &member;
  }
  // Letter case is ignored only when no member matches exactly, so "ID" can't be taken by an
  // earlier "id". The failed round above has brought next back to where it began.
  for (const Member& member : members)
    if (Solvane::EqualsIgnoreCase(member.jsonKey, key)) return &member;
  return nullptr;
}

// Fills objects in place by walking the document and their types together. The target goes down
// with the walk and turns to New wherever a fresh item is made.
class Reader {
public:
  explicit Reader(const JsonReader& reader) : special(reader) {}

  void Read(const Json& value, const Type& type, void* object, JsonTarget target) {
    // The hook comes before the null check, so it sees nulls too.
    if (special && special(value, type, object)) return;
    // A null empties the object. A struct has no empty state, so its null goes on to ReadClass,
    // which demands an object.
    if (value.is_null() && !type.isStruct) return type.Clear(object);
    switch (type.kind) {
      case Kind::Bool:
        Expect(value.is_boolean(), value, "true or false");
        *static_cast<bool*>(object) = value.get<bool>();
        return;
      case Kind::Integer: return ReadNumber(value, type, object, "a whole number");
      case Kind::Float: return ReadNumber(value, type, object, "a number");
      case Kind::Enumeration: return ReadEnumerator(value, type, object);
      case Kind::Text:
        Expect(value.is_string(), value, "a text");
        *static_cast<std::string*>(object) = value.get_ref<const std::string&>();
        return;
      case Kind::Class: return ReadClass(value, type, object, target);
      case Kind::Optional: return ReadOptional(value, type, object, target);
      case Kind::List: return ReadList(value, type, object);
      case Kind::Map: return ReadMap(value, type, object);
      // A null was dealt with above, so whatever arrives here is an error.
      case Kind::Any:
      case Kind::Reference:
      case Kind::Callback:
      case Kind::TypeName: Expect(false, value, "nothing but null");
    }
  }

private:
  // The exception keeps the address of the value, by which PlaceInJson finds it again. The
  // document must therefore outlive the handling of the error.
  static void Expect(bool met, const Json& value, const char* what) {
    if (!met) throw JsonException(std::string("Expected ") + what, &value);
  }

  static void ReadNumber(const Json& value, const Type& type, void* object, const char* what) {
    bool fits = false;
    // The unsigned case has to come first: the library also hands out an unsigned number as a
    // signed one, and 18446744073709551615 would arrive as -1.
    if (const auto* whole = value.get_ptr<const Json::number_unsigned_t*>())
      fits = type.number.set(object, *whole);
    else if (const auto* negative = value.get_ptr<const Json::number_integer_t*>())
      fits = type.number.set(object, *negative);
    else if (const auto* real = value.get_ptr<const Json::number_float_t*>())
      fits = type.number.set(object, *real);
    Expect(fits, value, what);
  }

  static void ReadEnumerator(const Json& value, const Type& type, void* object) {
    if (!value.is_string()) return ReadNumber(value, type, object, "a name or number");
    const Enumerator* named = type.FindEnumerator(value.get_ref<const std::string&>());
    Expect(named != nullptr, value, "a name that the enumeration has");
    type.number.set(object, named->value);
  }

  void ReadClass(const Json& value, const Type& type, void* object, JsonTarget target) {
    Expect(value.is_object(), value, "an object");
    // This must precede the loop, or it would wipe what was just read. Members that the text
    // leaves out thus get their defaults.
    if (target == JsonTarget::New) ClearFields(type, object);
    std::size_t next = 0;
    for (const auto& [key, item] : value.get_ref<const Json::object_t&>()) {
      const Member* member = FindMember(type, key, next);
      if (member == nullptr || member->ReadOnly()) continue;
      if (member->isProperty)
        ReadProperty(item, *member, object, target);
      else
        Read(item, member->type(), member->At(object), target);
    }
    // The steps may rely on the members, so they run after the last key. An error in the loop
    // skips them.
    for (const auto& step : type.afterReading) step(object);
  }

  // Resets only members marked for it; the others keep what they had before. A declared default
  // goes before the empty value.
  static void ClearFields(const Type& type, void* object) {
    for (const Member& member : type.members) {
      if (!member.clearedFirst) continue;
      if (member.jsonDefault != nullptr)
        member.type().Write(member.At(object), *member.jsonDefault);
      else
        member.type().Clear(member.At(object));
    }
  }

  /// In an existing object, it fills a copy of the present value, since others may share the original. A
  /// record that the copy shares in turn is filled in place.
  void ReadProperty(const Json& value, const Member& member, void* object, JsonTarget target) {
    void* const whole = static_cast<char*>(object) + member.offset;
    const std::shared_ptr<void> result = member.type().make();
    const Value present = target == JsonTarget::Existing ? member.get(whole) : Value();
    // The clone is made by the type of the present value, not by the declared one. Where no clone
    // can be made, the property is read as new.
    const Value copy = present.Alive() ? present.GetType()->Clone(present.GetAddress()) : Value();
    if (copy.HasValue()) member.type().Write(result.get(), copy);
    Read(value, member.type(), result.get(), copy.HasValue() ? JsonTarget::Existing : JsonTarget::New);
    // The setter runs once, with the finished value. If Read throws, it isn't called.
    member.set(whole, member.type().Read(result.get()));
  }

  void ReadOptional(const Json& value, const Type& type, void* optional, JsonTarget target) {
    std::shared_ptr<void> item = type.optional.get(optional);
    if (item == nullptr) {
      Expect(type.item().make != nullptr, value, "nothing but null");
      type.optional.set(optional, type.item().make());
      // Asked for again, since the item to fill is the one that the optional now holds.
      item = type.optional.get(optional);
      // A fresh item has nothing to keep, so its fields are reset even while an existing object is
      // filled.
      target = JsonTarget::New;
    }
    Read(value, type.item(), item.get(), target);
  }

  void ReadList(const Json& value, const Type& type, void* list) {
    Expect(value.is_array(), value, "a list");
    // Checked before the reset, so a value of the wrong kind leaves the old list alone. An error
    // in the third item leaves two finished ones and a third that was begun.
    type.reset(list);
    for (const Json& item : value.get_ref<const Json::array_t&>())
      Read(item, type.item(), type.list.append(list), JsonTarget::New);
  }

  void ReadMap(const Json& value, const Type& type, void* map) {
    Expect(value.is_object(), value, "an object");
    type.reset(map);
    for (const auto& [key, item] : value.get_ref<const Json::object_t&>())
      Read(item, type.item(), type.map.at(map, key), JsonTarget::New);
  }

  const JsonReader& special;
};

}  // namespace

std::string ToJson(const Value& value) {
  // Compact, with letters beyond ASCII unescaped. Bytes that aren't valid UTF-8 are replaced,
  // where the library would otherwise throw.
  return Writer().Write(value).dump(-1, ' ', false, Json::error_handler_t::replace);
}

void ReadJson(const Json& value, const Type& type, void* object, JsonTarget target,
              const JsonReader& special) {
  // One Reader serves the whole tree, so the hook is asked about nested values as well.
  Reader(special).Read(value, type, object, target);
}

void ReadJsonText(std::string_view text, const Type& type, void* object, JsonTarget target) {
  // The object stays untouched: no defaults are set and no steps run.
  if (Solvane::Trim(text).empty()) return;
  // Declared outside the try blocks, since the place in an error points into it.
  Json document;
  std::exception_ptr malformed;
  try {
    ParseJson(text, document);
  } catch (const JsonException&) {
    // A new object is all or nothing, while an existing one still takes what came before the
    // error: {"a":1,"b": sets a to 1, and the parse error follows at the end.
    if (target == JsonTarget::New) throw;
    malformed = std::current_exception();
  }
  try {
    // For an existing object a null document, be it written so or left by an early error, changes
    // nothing.
    if (!document.is_null() || target == JsonTarget::New) ReadJson(document, type, object, target);
  } catch (const JsonException& error) {
    if (error.GetPlace() == nullptr) throw;
    throw JsonException(error.what() + (" (" + PlaceInJson(text, document, *error.GetPlace()) + ")"));
  }
  if (malformed != nullptr) std::rethrow_exception(malformed);
}

}  // namespace GantryEngine

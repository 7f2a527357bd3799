/*
 * Fills described objects by walking the XML and the object tree together. Deserialize makes the
 * root and gives it to a Pass. There ParseElement sets the attributes and hands child elements to
 * ReadChild, which finds the member, gets or makes its object and calls ParseElement for it. All
 * of them advance the same reader, so a child must be consumed up to its own end tag before its
 * parent goes on.
 */
#include "foundation/xml/XmlSerializer.h"

#include "engine/registry/Conversion.h"

namespace Solvane {

namespace {

// Limits the recursion of ParseElement, and with it the use of the stack: the 65th level raises an
// error. Wrappers of lists count as levels; skipped elements do not, since Skip is a loop.
constexpr int MAX_DEPTH = 64;

/// Public fields, then public properties.
std::vector<const Member*> GetMembers(const Type& type) {
  // The order matters in FindMatch, where the first fitting member wins, so a field goes before a
  // property.
  std::vector<const Member*> members;
  for (const bool property : {false, true})
    for (const Member& member : type.members)
      if (member.isProperty == property && member.isPublic && !member.isStatic) members.push_back(&member);
  return members;
}

/// The attribute that the member takes: that of its first annotation.
const XmlAttributeAttribute* GetMappedAttribute(const Member& member) {
  return member.annotations.empty()
             ? nullptr
             : dynamic_cast<const XmlAttributeAttribute*>(member.annotations.front().get());
}

/// The member that a child element is for, and its annotation that says so; null when there is none.
struct Match {
  const Member* member = nullptr;
  const XmlCollectionAttribute* annotation = nullptr;

  // The cast of a null annotation is null too, so an empty match is no wrapper.
  bool IsWrapper() const { return dynamic_cast<const XmlArrayAttribute*>(annotation) != nullptr; }
};

Match FindMatch(const Type& type, const std::string& name, const std::string& parentName) {
  for (const Member* member : GetMembers(type)) {
    // For a member with both a wrapper "steps" and an item name "step", <steps> matches under any
    // parent, but <step> matches just when the parent element is "steps". Without a wrapper
    // annotation the parent does not matter.
    const auto* array = member->FindAnnotation<XmlArrayAttribute>();
    for (const auto& annotation : member->annotations) {
      const Match match{member, dynamic_cast<const XmlCollectionAttribute*>(annotation.get())};
      if (match.annotation == nullptr || match.annotation->elementName != name) continue;
      if (array == nullptr || match.IsWrapper() || array->elementName == parentName) return match;
    }
  }
  return {};
}

Value New(const Type& type) {
  if (type.make == nullptr)
    throw InvalidOperationException(type.GetText() + " has no constructor without arguments");
  return Value(type, type.make());
}

Value PointTo(const Type& type, void* object) {
  // Builds a shared_ptr that points to the object but owns nothing, so dropping the Value deletes
  // nothing. The object must outlive it.
  return Value(type, std::shared_ptr<void>(std::shared_ptr<void>(), object));
}

/// The object at a place of this type; where there is none, a new one of the wanted class.
Value GetObject(const Type& type, void* place, TypeFn wanted = nullptr) {
  if (type.kind != Kind::Optional) return PointTo(type, place);
  // An object that is already there is filled further, not replaced.
  if (const auto present = type.optional.get(place)) return PointTo(type.item(), present.get());
  Value made = New(wanted != nullptr ? wanted() : type.item());
  type.Write(place, made);
  // A wanted class is returned as made, because its own type must be searched for members, not the
  // declared item type. Otherwise the object is looked up again at its place, so that the stored
  // one gets filled.
  return wanted != nullptr ? made : PointTo(type.item(), type.optional.get(place).get());
}

Value GetObject(const Member& member, const Value& owner) {
  // A member with an address is filled in place. One without goes through its getter, and gets a
  // new object by its setter when the getter holds none.
  if (void* const field = member.At(owner.GetAddress())) return GetObject(member.type(), field);
  if (Value held = member.Get(owner); held.HasValue()) return held;
  const Type& type = member.type();
  Value made = New(type.kind == Kind::Optional ? type.item() : type);
  member.Set(owner, made);
  return made;
}

/// The state of deserialising one document.
class Pass {
public:
  explicit Pass(XmlReader& source) : reader(source) {}

  /// Expects the reader on the element's start tag, and leaves it on its end tag.
  void ParseElement(const Value& object);

private:
  void ReadAttributes(const Value& object);
  void ReadChild(const Value& object, const std::string& parentName);
  void Skip();

  XmlReader& reader;
  int depth = 0;
};

void Pass::ParseElement(const Value& object) {
  if (++depth > MAX_DEPTH)
    throw XmlParseException(reader.GetLineNumber(), reader.GetColNumber(),
                            "elements are nested more than " + std::to_string(MAX_DEPTH) + " deep");
  // Copied, because the reader's name changes with each tag inside.
  const std::string name = reader.GetName();
  ReadAttributes(object);
  while (reader.GetNext()) {
    if (reader.GetEntityType() == XmlEntityType::Element) {
      ReadChild(object, name);
    } else if (reader.GetEntityType() == XmlEntityType::Text) {
      // Text counts just for an object that is itself a string. A later piece replaces an earlier
      // one: "a<b/>c" leaves "c".
      if (auto* text = object.As<std::string>()) *text = reader.GetText();
    } else if (reader.GetName() == name) {
      --depth;
      return;
    }
  }
  // Reached when the reader has no more entities although this element is still open.
  throw XmlSerializeException("reach EOF before ending element '" + name + "' at line (" +
                              std::to_string(reader.GetLineNumber()) + ":" +
                              std::to_string(reader.GetColNumber()) + ")");
}

void Pass::ReadAttributes(const Value& object) {
  const auto members = GetMembers(*object.GetType());
  std::vector<XmlAttribute> unmapped;
  for (const auto& [name, text] : reader.GetAttributes()) {
    bool mapped = false;
    // The search goes on after a hit, so one attribute can fill several members.
    for (const Member* member : members) {
      const auto* attribute = GetMappedAttribute(*member);
      if (attribute == nullptr || attribute->attributeName != name) continue;
      member->Set(object, XmlSerializer::ChangeType(text, member->type()));
      mapped = true;
    }
    if (!mapped) unmapped.push_back({name, text});
  }
  // Runs after all attributes have been sorted, since the list of unmapped ones is complete only
  // then. A member that collects them gets an empty list if none is left.
  for (const Member* member : members) {
    if (member->FindAnnotation<XmlAnyAttributeAttribute>() != nullptr) member->Set(object, unmapped);
    // Gives an optional list its empty object even if no item follows. The result of GetObject is
    // not needed, as making the list is the purpose.
    const auto* list = member->FindAnnotation<XmlCollectionAttribute>();
    if (list != nullptr && !list->isNullable && member->type().kind == Kind::Optional &&
        member->type().item().kind == Kind::List)
      GetObject(*member, object);
  }
}

void Pass::ReadChild(const Value& object, const std::string& parentName) {
  const Match match = FindMatch(*object.GetType(), reader.GetName(), parentName);
  if (match.member == nullptr) return Skip();
  // Fetched before the test for a wrapper, so that an empty <steps/> creates an optional list too,
  // even a nullable one.
  const Value held = GetObject(*match.member, object);
  // What stands inside a wrapper belongs to the owner of the list.
  if (match.IsWrapper()) return ParseElement(object);
  const Type& type = *held.GetType();
  // A list grows by one item for each matching element, and the new slot is what gets filled. The
  // element is parsed before the setter below runs, so that the setter receives the finished
  // object.
  ParseElement(type.kind != Kind::List
                   ? held
                   : GetObject(type.item(), type.list.append(held.GetAddress()), match.annotation->type));
  // A getter that returns by value has given a copy, which the setter takes back.
  if (match.member->isProperty && match.member->Get(object).GetAddress() != held.GetAddress())
    match.member->Set(object, held);
}

/// Skips to the end of this element, past nested ones of the same name.
void Pass::Skip() {
  const std::string name = reader.GetName();
  // Counts tags of this name alone. In <x><x/></x> the level goes 1, 2, 1, 0. At the end of the
  // document the loop stops too, and ParseElement then reports the open element.
  for (int level = 1; level > 0 && reader.GetNext();) {
    if (reader.GetEntityType() == XmlEntityType::Text || reader.GetName() != name) continue;
    level += reader.GetEntityType() == XmlEntityType::Element ? 1 : -1;
  }
}

}  // namespace

Value XmlSerializer::Deserialize(XmlReader& reader) const {
  // The result can be ignored, because at the end of the document the entity type is EndOfFile,
  // which the check below rejects.
  reader.GetNext();
  if (reader.GetEntityType() != XmlEntityType::Element)
    throw XmlSerializeException("an entity element was espected.");
  Value root = New(rootType);
  // Stops at the root's end tag; what follows it stays unread in the reader.
  Pass(reader).ParseElement(root);
  return root;
}

Value XmlSerializer::ChangeType(const std::string& value, const Type& type) { return Convert(value, type); }

}  // namespace Solvane

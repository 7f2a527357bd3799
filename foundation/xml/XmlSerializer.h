#pragma once

// Makes described objects from XML. Their fields and properties carry annotations that say what goes where:
//
//   void Definition::Describe(Class<Definition>& c) {
//     c.Field<&Definition::name>("Name").With(XmlAttributeAttribute("name"));  // <… name="…">
//     c.Field<&Definition::lock>("Lock").With(XmlElementAttribute("lock"));    // <lock>, one object
//     c.Field<&Definition::tasks>("Tasks").With(XmlElementAttribute("task"));  // a list: each <task>
//     c.Field<&Definition::steps>("Steps").With(XmlArrayAttribute("steps"));   // <steps><step/>…</steps>
//     c.With(XmlArrayItemAttribute("step"));
//   }
//
// Only public members take part. Elements and attributes that no member wants are skipped; the root element
// may have any name.

#include "engine/registry/Value.h"
#include "foundation/Engine.h"
#include "foundation/xml/XmlReader.h"

namespace Solvane {

/// Maps the member to an XML attribute, converted to its type.
struct XmlAttributeAttribute : Annotation {
  explicit XmlAttributeAttribute(std::string name) : attributeName(std::move(name)) {}
  std::string attributeName;
};

/// The base of the annotations for elements.
struct XmlCollectionAttribute : Annotation {
  explicit XmlCollectionAttribute(std::string name, TypeFn itemType = nullptr, bool nullable = false)
      : elementName(std::move(name)), type(itemType), isNullable(nullable) {}
  std::string elementName;
  TypeFn type;      // the class of new items, when it is not the list's own
  bool isNullable;  // an optional list stays none when there are no items
};
/// The member is filled from child elements of this name.
struct XmlElementAttribute : XmlCollectionAttribute {
  using XmlCollectionAttribute::XmlCollectionAttribute;
};
/// The member is a list whose items stand inside an element of this name…
struct XmlArrayAttribute : XmlCollectionAttribute {
  using XmlCollectionAttribute::XmlCollectionAttribute;
};
/// … as elements of this name.
struct XmlArrayItemAttribute : XmlElementAttribute {
  using XmlElementAttribute::XmlElementAttribute;
};

/// The member, a list of XmlAttribute, gets the attributes that no other member wants.
struct XmlAnyAttributeAttribute : Annotation {};

struct XmlAttribute {
  static void Describe(Class<XmlAttribute>& c) {
    c.Name("Solvane.Xml.XmlAttribute").Field<&XmlAttribute::localName>("LocalName");
    c.Field<&XmlAttribute::value>("Value");
  }
  std::string localName;
  std::string value;
};

class XmlSerializeException : public Exception {
public:
  explicit XmlSerializeException(const std::string& message)
      : Exception("Serialize error, " + message + ".") {}
};

class XmlSerializer {
public:
  explicit XmlSerializer(const Type& rootClass) : rootType(rootClass) {}

  /// A new root object, filled from the next element. Raises an XmlParseException, an XmlSerializeException
  /// or, for a text that is no number where one is needed, a FormatException.
  Value Deserialize(XmlReader& reader) const;

  /// Converts an attribute's text to another type.
  static Value ChangeType(const std::string& value, const Type& type);

private:
  const Type& rootType;
};

}  // namespace Solvane

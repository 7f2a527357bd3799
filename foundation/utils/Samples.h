#pragma once

// Shows what a template can store; nothing uses it.

#include "engine/registry/Value.h"
#include "engine/scene/SceneNode.h"
#include "foundation/Engine.h"

namespace Solvane {

/// One field of each usual kind.
struct TestClass {
  static void Describe(Class<TestClass>& c) {
    c.Name("TestClass").Field<&TestClass::myString>("myString").Field<&TestClass::go>("go");
    c.Field<&TestClass::goId>("go_id").Field<&TestClass::somePosition>("somePosition");
    c.Field<&TestClass::color>("color").Field<&TestClass::myArray>("myArray");
  }
  std::string myString;
  Ref<SceneNode> go;
  std::string goId;
  Vector3 somePosition;
  Color color;
  std::vector<int> myArray{2, 43, 12};
};

/// A component that does nothing.
class TestCompression : public Component {
public:
  static void Describe(Class<TestCompression>& c) { c.Name("TestCompression"); }
};

}  // namespace Solvane

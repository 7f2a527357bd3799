/*
 * Tells the type system the names and fields of the engine's math structs, so that generic code
 * can reach their parts by name. Each function fills the Class it is given and keeps nothing
 * itself. All types here are marked as structs, which are read as copies and refuse a JSON null.
 */
#include "engine/registry/MathTypes.h"

#include "engine/registry/Value.h"

namespace GantryEngine {

void Describe(Class<Vector2>& c) {
  c.Name("GantryEngine.Vector2").Struct().Field<&Vector2::x>("x").Field<&Vector2::y>("y");
}

void Describe(Class<Vector3>& c) {
  c.Name("GantryEngine.Vector3").Struct();
  c.Field<&Vector3::x>("x").Field<&Vector3::y>("y").Field<&Vector3::z>("z");
}

void Describe(Class<Vector4>& c) {
  c.Name("GantryEngine.Vector4").Struct();
  c.Field<&Vector4::x>("x").Field<&Vector4::y>("y").Field<&Vector4::z>("z").Field<&Vector4::w>("w");
}

void Describe(Class<Quaternion>& c) {
  c.Name("GantryEngine.Quaternion").Struct();
  c.Field<&Quaternion::x>("x").Field<&Quaternion::y>("y");
  c.Field<&Quaternion::z>("z").Field<&Quaternion::w>("w");
}

void Describe(Class<Rect>& c) {
  c.Name("GantryEngine.Rect").Struct().Field<&Rect::x>("x").Field<&Rect::y>("y");
  c.Field<&Rect::width>("width").Field<&Rect::height>("height");
}

void Describe(Class<Color>& c) {
  c.Name("GantryEngine.Color").Struct();
  c.Field<&Color::r>("r").Field<&Color::g>("g").Field<&Color::b>("b").Field<&Color::a>("a");
}

void Describe(Class<Curve>& c) { c.Name("GantryEngine.Curve").Struct().Field<&Curve::keys>("keys"); }
// The key gets no name here, and Registry::Add refuses a type without one. It is reached through
// the list in its curve instead.
void Describe(Class<Curve::Key>& c) {
  c.Struct().Field<&Curve::Key::time>("time").Field<&Curve::Key::value>("value");
  c.Field<&Curve::Key::inTangent>("inTangent").Field<&Curve::Key::outTangent>("outTangent");
}

void Describe(Class<Gradient>& c) { c.Name("GantryEngine.Gradient").Struct().Field<&Gradient::keys>("keys"); }
// Without a name as well, and reached through the gradient's list.
void Describe(Class<Gradient::Key>& c) {
  c.Struct().Field<&Gradient::Key::time>("time").Field<&Gradient::Key::color>("color");
}

}  // namespace GantryEngine

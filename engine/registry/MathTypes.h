/*
 * Declares the overloads that describe the engine's math types from outside, including the keys
 * nested in curves and gradients, so that the structs themselves need no registry code.
 */
#pragma once

#include "engine/math/Curve.h"
#include "engine/math/Gradient.h"
#include "engine/math/Quaternion.h"
#include "engine/registry/Type.h"

namespace GantryEngine {

void Describe(Class<Vector2>& c);
void Describe(Class<Vector3>& c);
void Describe(Class<Vector4>& c);
void Describe(Class<Quaternion>& c);
void Describe(Class<Rect>& c);
void Describe(Class<Color>& c);
void Describe(Class<Curve>& c);
void Describe(Class<Curve::Key>& c);
void Describe(Class<Gradient>& c);
void Describe(Class<Gradient::Key>& c);

}  // namespace GantryEngine

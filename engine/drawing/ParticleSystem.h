#pragma once

// Many small pictures that fly off, turn and fade: fire, sparks, smoke, dust, bubbles. All that a template
// can set are plain fields; a pair of numbers means "a random value between the two" for each particle.

#include <vector>

#include "base/Enumeration.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/assets/Vertex.h"
#include "engine/math/Curve.h"
#include "engine/math/Gradient.h"

namespace GantryEngine {

class ParticleSystem : public Renderer {
public:
  enum class Shape {
    Sphere,  // outwards from the node
    Circle,  // outwards on the node's floor, from the rim
    Cone,    // along the node's forward direction
  };
  enum class Space { Local, World };
  friend constexpr auto EnumTable(Shape) {
    return Solvane::EnumMembers<Shape>(
        {{"Sphere", Shape::Sphere}, {"Circle", Shape::Circle}, {"Cone", Shape::Cone}});
  }
  friend constexpr auto EnumTable(Space) {
    return Solvane::EnumMembers<Space>({{"Local", Space::Local}, {"World", Space::World}});
  }

  // These also act on the particle systems below the node.
  void Play();
  /// Stops emitting; live particles play out.
  void Stop();
  /// Whether it can still show something: it emits, or particles are left.
  bool IsAlive(bool withThoseBelow = true) const;

  /// Whether this system is playing, regardless of those below it.
  bool Playing() const { return playing; }

  void OnEnable() override;
  void OnDisable() override;
  void Advance(float seconds) override;
  void Draw(DrawList& list) override;
  static void Describe(Class<ParticleSystem>& c);

  float duration = 5;  // of one round, in seconds
  bool looping = true;
  bool playsAtStart = true;
  bool destroyAtEnd = false;  // the node, once nothing is left

  bool emission = true;
  float rate = 10;  // particles a second
  int burst = 0;    // more at once at the start of every round
  Shape shape = Shape::Sphere;
  float shapeRadius = 0;
  float coneAngle = 25;  // degrees between its side and the middle
  Space simulationSpace = Space::Local;

  Vector2 lifetime{1, 1};  // seconds
  Vector2 speed{1, 1};
  Vector2 size{0.2F, 0.2F};
  Vector2 spin;  // degrees a second
  Color startColor = WHITE;
  Gradient colorOverLifetime;
  Curve sizeOverLifetime{{{0, 1, 0, 0}}};
  Vector3 force;      // what pulls them, in the world
  float drag = 0;     // the part of the speed that is lost in a second
  float stretch = 0;  // seconds of flight that a particle is long

private:
  struct Particle {
    Vector3 position, velocity;  // in the simulation space
    float age = 0, lifetime = 1;
    float size = 1, angle = 0, spin = 0;
    Color color;
  };

  void SetPlaying(bool value);
  void Emit(float seconds);
  void Start(Particle& particle) const;

  bool playing = false;
  float time = 0;         // in this round
  bool burstDue = false;  // at its start
  float pending = 0;      // particles that are due, in parts
  std::vector<Particle> particles;
  std::vector<Vertex> vertices;  // for drawing
};

}  // namespace GantryEngine

/*
 * Simulates and draws particles as flat quads that face the camera. In each frame Advance ages,
 * moves and removes the live ones, then Emit works out how many are due and has Start fill each
 * new one. Particles stay in the simulation space: world ones are converted once in Start, local
 * ones each time in Draw. The state of a round (time, pending, burstDue) is reset by SetPlaying
 * and used up by Emit.
 */
#include "engine/drawing/ParticleSystem.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "engine/drawing/DrawList.h"
#include "engine/math/Random.h"
#include "engine/registry/Class.h"
#include "engine/scene/SceneNode.h"

namespace GantryEngine {

namespace {

constexpr float RADIANS = std::numbers::pi_v<float> / 180;
constexpr std::size_t MOST_PARTICLES = 1000;  // of one system

float Between(Vector2 range) { return Random::Float(range.x, range.y); }

// Slices of equal height on a sphere have equal area, so an even height and an even angle spread
// directions evenly, without crowding at the poles. A height of 0.6 leaves a circle of radius 0.8.
Vector3 RandomDirection() {
  const float height = Random::Float(-1, 1);
  const float angle = Random::Float(0, 360) * RADIANS;
  const float around = std::sqrt(1 - height * height);
  return {around * std::cos(angle), height, around * std::sin(angle)};
}

}  // namespace

// Only the step from stopped to playing begins a new round; playing a system that already plays
// changes nothing.
void ParticleSystem::SetPlaying(bool value) {
  if (value && !playing) {
    time = 0;
    pending = 0;
    burstDue = true;
  }
  playing = value;
}

void ParticleSystem::Play() {
  for (const auto& system : GetNode().GetComponentsBelow<ParticleSystem>()) system->SetPlaying(true);
}

void ParticleSystem::Stop() {
  for (const auto& system : GetNode().GetComponentsBelow<ParticleSystem>()) system->SetPlaying(false);
}

// Those below are asked with false, so that none of them searches its own subtree again. A playing
// system whose emission is off counts as dead once its particles are gone.
bool ParticleSystem::IsAlive(bool withThoseBelow) const {
  if (!particles.empty() || (playing && emission)) return true;
  return withThoseBelow && std::ranges::any_of(GetNode().GetComponentsBelow<ParticleSystem>(),
                                               [](const auto& system) { return system->IsAlive(false); });
}

void ParticleSystem::OnEnable() {
  Renderer::OnEnable();
  if (playsAtStart) SetPlaying(true);
}

// Unlike Stop, this removes the live particles at once.
void ParticleSystem::OnDisable() {
  Renderer::OnDisable();
  SetPlaying(false);
  particles.clear();
}

void ParticleSystem::Advance(float seconds) {
  // The floor of 0 keeps a long frame from turning particles round: drag 4 over 0.5 seconds would
  // give a factor of -1.
  const float keptSpeed = std::max(0.0F, 1 - drag * seconds);
  for (Particle& particle : particles) {
    particle.age += seconds;
    particle.velocity = (particle.velocity + force * seconds) * keptSpeed;
    particle.position += particle.velocity * seconds;
    particle.angle += particle.spin * seconds;
  }
  // Old particles go before Emit, which frees their places under the limit; new ones are first
  // drawn at age 0, where they started.
  std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });

  if (playing) Emit(seconds);
  // Emit may just have ended the last round, so this comes after it. IsAlive also waits for the
  // systems below, which would go with the node.
  if (!playing && destroyAtEnd && !IsAlive()) Destroy(&GetNode());
}

void ParticleSystem::Emit(float seconds) {
  // The exchange lets a burst count once a round.
  if (std::exchange(burstDue, false)) pending += float(burst);
  time += seconds;
  // Fractions carry over between frames: at rate 10 and 0.04 seconds a frame, pending goes 0.4,
  // 0.8, 1.2, so the third frame emits one particle and keeps 0.2.
  pending += rate * seconds;
  // The next round's burst waits for the next call. A system that doesn't loop stops here, yet
  // what is due in this frame is still emitted below.
  if (time >= duration) {
    time = 0;
    burstDue = true;
    if (!looping) playing = false;
  }
  const int due = int(pending);
  pending -= float(due);
  // By now the due particles are taken off pending, so none pile up while emission is off. Those
  // above the limit are likewise dropped, not postponed.
  if (!emission) return;
  for (int i = 0; i < due && particles.size() < MOST_PARTICLES; ++i) Start(particles.emplace_back());
}

// Works in the node's own space first; the last step moves the result into the world if the
// particles live there.
void ParticleSystem::Start(Particle& particle) const {
  Vector3 direction;
  switch (shape) {
    case Shape::Sphere:
      direction = RandomDirection();
      // An even distance, not an even volume, so particles start denser towards the middle. With
      // radius 0 all start at the node but still fly apart.
      particle.position = direction * (shapeRadius * Random::Float(0, 1));
      break;
    case Shape::Circle: {
      const float angle = Random::Float(0, 360) * RADIANS;
      direction = {std::cos(angle), 0, std::sin(angle)};
      particle.position = direction * shapeRadius;
      break;
    }
    case Shape::Cone: {
      const float around = Random::Float(0, 360) * RADIANS;
      // One number sets both the tilt and the distance from the axis, so paths fan out without
      // crossing: at 0.5 and a cone angle of 25, a particle starts half the radius out and tilts
      // by 12.5 degrees.
      const float out = Random::Float(0, 1);
      const float tilt = out * coneAngle * RADIANS;
      const Vector3 side{std::cos(around), std::sin(around), 0};
      direction = side * std::sin(tilt) + Vector3::forward * std::cos(tilt);
      particle.position = side * (shapeRadius * out);
      break;
    }
  }
  particle.velocity = direction * Between(speed);
  // Draw divides by the lifetime, so it must not be 0.
  particle.lifetime = std::max(0.01F, Between(lifetime));
  particle.size = Between(size);
  // Particles that don't spin start upright; the others start at a random angle.
  particle.angle = spin == Vector2{} ? 0 : Random::Float(0, 360);
  particle.spin = Between(spin);
  particle.color = startColor;
  // Applied once at birth, so world particles stay behind when the node moves on. Size follows the
  // scale of the x axis alone.
  if (simulationSpace == Space::World) {
    const Matrix& place = GetTransform().GetMatrix();
    particle.position = place.MultiplyPoint(particle.position);
    particle.velocity = place.MultiplyDirection(particle.velocity);
    particle.size *= place.MultiplyDirection(Vector3::right).GetMagnitude();
  }
}

void ParticleSystem::Draw(DrawList& list) {
  const Material* material = GetDrawn(0);
  if (material == nullptr || particles.empty()) return;
  const bool local = simulationSpace == Space::Local;
  const Matrix& place = GetTransform().GetMatrix();
  // World particles got the node's scale in Start; a second one here would count it twice.
  const float scale = local ? place.MultiplyDirection(Vector3::right).GetMagnitude() : 1;
  const Vector3 right = list.GetView().rotation * Vector3::right;
  const Vector3 up = list.GetView().rotation * Vector3::up;

  vertices.clear();
  for (const Particle& particle : particles) {
    const float age = particle.age / particle.lifetime;
    const float half = particle.size * sizeOverLifetime.Evaluate(age) * scale / 2;
    const Vector3 center = local ? place.MultiplyPoint(particle.position) : particle.position;
    const float angle = particle.angle * RADIANS;
    Vector3 across = (right * std::cos(angle) + up * std::sin(angle)) * half;
    Vector3 along = (up * std::cos(angle) - right * std::sin(angle)) * half;
    if (stretch > 0) {
      // A spark lies in its direction of flight, as the camera sees it.
      const Vector3 velocity = local ? place.MultiplyDirection(particle.velocity) : particle.velocity;
      const float x = Vector3::Dot(velocity, right);
      const float y = Vector3::Dot(velocity, up);
      // Flight straight towards or away from the camera has no direction on screen; the quad then
      // keeps its spun shape, and nothing is divided by 0.
      if (const float length = std::hypot(x, y); length > 0) {
        // Dividing by length makes the direction a unit one. At speed 10 across the view, stretch
        // 0.1 and half 0.1, this is 0.1 + 0.5, so the quad is 1.2 long and still 0.2 wide.
        along = (right * x + up * y) * ((half + length * stretch / 2) / length);
        across = (right * y - up * x) * (half / length);
      }
    }
    const Color32 color = Color32::From(particle.color * colorOverLifetime.Evaluate(age));
    vertices.push_back({center - across - along, {0, 0}, color});
    vertices.push_back({center + across - along, {1, 0}, color});
    vertices.push_back({center - across + along, {0, 1}, color});
    vertices.push_back({center + across + along, {1, 1}, color});
  }
  list.AddQuads(vertices, DrawList::Quads::Separate, *material, place.MultiplyPoint({}));
}

void ParticleSystem::Describe(Class<ParticleSystem>& c) {
  c.Name("GantryEngine.ParticleSystem").Extends<Renderer>();
  c.Field<&ParticleSystem::duration>("duration");
  c.Field<&ParticleSystem::looping>("looping");
  c.Field<&ParticleSystem::playsAtStart>("playsAtStart");
  c.Field<&ParticleSystem::destroyAtEnd>("destroyAtEnd");
  c.Field<&ParticleSystem::emission>("emission");
  c.Field<&ParticleSystem::rate>("rate");
  c.Field<&ParticleSystem::burst>("burst");
  c.Field<&ParticleSystem::shape>("shape");
  c.Field<&ParticleSystem::shapeRadius>("shapeRadius");
  c.Field<&ParticleSystem::coneAngle>("coneAngle");
  c.Field<&ParticleSystem::simulationSpace>("simulationSpace");
  c.Field<&ParticleSystem::lifetime>("lifetime");
  c.Field<&ParticleSystem::speed>("speed");
  c.Field<&ParticleSystem::size>("size");
  c.Field<&ParticleSystem::spin>("spin");
  c.Field<&ParticleSystem::startColor>("startColor");
  c.Field<&ParticleSystem::colorOverLifetime>("colorOverLifetime");
  c.Field<&ParticleSystem::sizeOverLifetime>("sizeOverLifetime");
  c.Field<&ParticleSystem::force>("force");
  c.Field<&ParticleSystem::drag>("drag");
  c.Field<&ParticleSystem::stretch>("stretch");
}

}  // namespace GantryEngine

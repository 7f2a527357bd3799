#pragma once

// An effect target with health. The damage rules of the whole battle meet in ReceiveDamage: every attack,
// projectile, area and missile ends there. It can kill, and what it kills may use a power-up and kill in
// turn, so callers ask afterwards whether they are still alive themselves.

#include "battle/rules/entities/Attributes.h"
#include "battle/rules/entities/DamageInfo.h"
#include "battle/rules/entities/WorldObjectEffectTarget.h"

namespace GameBattle {

/// The entity's class as a tag, for hot code: a dynamic_cast for every hit of a query is too slow.
enum class WorldEntityKind {
  Other,
  TrackObject,
  MovableTrackObject,
  Unit,
  TrackUnit,
  MothershipUnit,
  CompanionShipUnit
};

/// `damager` and `killer` may be none: areas and missiles damage in the name of a team only.
class WorldEntityListener {
public:
  virtual ~WorldEntityListener() = default;
  virtual void OnDamaged(WorldEntity* damager, PlayerTeam damagerTeam) = 0;
  virtual void OnKilled(WorldEntity* killer, PlayerTeam damagerTeam) = 0;
  virtual void OnEffectActivated(Effect& effect) = 0;
  virtual void OnEffectDeactivated(Effect& effect) = 0;
  /// A unit removes itself without being killed.
  virtual void OnSuicide() = 0;
};

struct WorldEntityParameters : WorldObjectEffectTargetParameters {
  UnitLayerType layer = UnitLayerType::Ground;
  fint maxHealth;
};

class WorldEntity : public WorldObjectEffectTarget {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.WorldEntity";
  /// Whether an entity of this kind is an instance of this class; see EntityAs.
  static constexpr bool Covers(WorldEntityKind) { return true; }

  WorldEntityListener* listener = nullptr;  // the view; not owned

  WorldEntity() = default;

  WorldEntityKind GetKind() const { return kind; }
  /// Whether this is a mothership or companion ship, which takes DamageInfo's mainShipsAmount.
  bool IsMainShip() const { return kind >= WorldEntityKind::MothershipUnit; }
  UnitLayerType GetLayer() const { return layer; }

  fint GetHealth() const { return health; }
  fint GetMaxHealth() const { return attributes.GetValue(AttributeType::Health); }
  bool Alive() const { return health > fint::zero; }
  /// Damage never lowers the health below this.
  virtual fint GetMinHealth() const { return fint::zero; }
  /// The move speed in metres per second.
  virtual fint GetMoveSpeed() const;
  virtual bool ImmuneToDamage() const;
  virtual bool CanBeTargeted() const { return true; }

  void ReceiveDamage(const DamageInfo& damageInfo, WorldEntity& damager);
  void ReceiveDamage(const DamageInfo& damageInfo, PlayerTeam damagerTeam);
  void GetHealed(const DamageInfo& healInfo, WorldEntity& healer);

  void AddAttributes(const AttributeModifiers& modifiers) { attributes.Add(modifiers); }
  void RemoveAttributes(const AttributeModifiers& modifiers) { attributes.Remove(modifiers); }

protected:
  explicit WorldEntity(WorldEntityKind entityKind) : kind(entityKind) {}

  void OnInit(const SimulationParameters* parameters) override;
  void OnDestroy() override;
  void OnUpdateSimulationHash(ISimulationHashStream& hashStream) override;
  void OnEffectAdded(Effect& effect) override;
  void OnEffectRemoved(Effect& effect) override;

  virtual void OnDamaged(WorldEntity* /*damager*/, const DamageInfo&) {}
  virtual void OnHealed(WorldEntity& /*healer*/) {}
  virtual void OnTargetDamaged(WorldEntity& /*target*/, const DamageInfo&) {}
  virtual void OnTargetHealed(WorldEntity& /*target*/, const DamageInfo&) {}
  /// Ends the effects and destroys the entity.
  virtual void OnKilled(WorldEntity* killer, const DamageInfo& damageInfo);

  AttributeModifiers attributes;

private:
  void ReceiveDamage(DamageInfo damageInfo, WorldEntity* damager, PlayerTeam damagerTeam);
  void LoseHealth(const DamageInfo& damageInfo, WorldEntity* damager, PlayerTeam damagerTeam);

  WorldEntityKind kind = WorldEntityKind::Other;
  UnitLayerType layer = UnitLayerType::Ground;
  fint health;
};

/// Downcasts an entity; null when it is null or of another kind.
template <class T>
T* EntityAs(WorldEntity* entity) {
  return entity != nullptr && T::Covers(entity->GetKind()) ? static_cast<T*>(entity) : nullptr;
}
template <class T>
const T* EntityAs(const WorldEntity* entity) {
  return EntityAs<T>(const_cast<WorldEntity*>(entity));
}

}  // namespace GameBattle

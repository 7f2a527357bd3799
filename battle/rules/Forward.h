#pragma once

// Numbers and the names of all battle classes. These refer to each other in circles, so most headers need no
// more than this.

#include "base/Optional.h"
#include "simulation/math/FVector2.h"

namespace DeterministicSimulation {
class DeterministicRandom;
class ISimulationHashStream;
class ISimulationListener;
class ISimulationLog;
class ISimulationProfiler;
class Simulation;
class SimulationEntity;
class World;
class WorldTransform;
struct EntityTemplate;
struct SimulationTemplate;
}  // namespace DeterministicSimulation

namespace GameBattle {

using namespace DeterministicSimulation;
using Solvane::Optional;

// What a battle is made from.
class IBattleAiConfiguration;
class IBattleCheatsConfiguration;
class IBattleConfiguration;
class IBattleConstants;
class IBattleDeckConfiguration;
class IBattleInfo;
class ICardDefinition;
class ICardLevelDefinition;
class ICardsCatalog;
class IPowerUpDefinition;
class IPowerUpLevelDefinition;
class IUnitDefinition;
class IUnitLevelDefinition;
class IUnitsCatalog;
class IWorldMap;
struct DeckConfiguration;

// Managers.
class BattleContext;
class BattleManager;
class BattlePlayerEventsHandler;
class FlowFieldManager;
class PlayerAIManager;
class PlayersManager;
class PowerUpManager;
class TrackManager;
class WorldEntityManager;

// Players and cards.
class ActiveCard;
class Card;
class Deck;
class Player;
class PlayerEffect;

// What stands and flies in the world.
class CompanionShipUnit;
class MothershipUnit;
class MovableTrackObject;
class Projectile;
class Track;
class TrackObject;
class TrackTransform;
class TrackUnit;
class Unit;
class UnitBrain;
class WorldAttackingEntity;
class WorldEntity;
class WorldObjectEffectTarget;

// What acts on them.
class Effect;
class EffectCaster;
class EffectOrigin;
class EffectTarget;
class IPowerUpFactory;
class PowerUp;
class PowerUpCaster;
struct CardSpawnUnitInfo;
struct DamageInfo;
struct PowerUpUseInfo;

}  // namespace GameBattle

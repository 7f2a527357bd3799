/*
 * Sample types that the registry tests look up, read, write and call by name. A described type
 * hands its name and members to a Class builder in a Describe function, either its own static one
 * or, for Fixed, a free one beside it, while an enumeration lists its names in an EnumTable
 * function. The options in a chain belong to the member named just before them. The tests compare
 * against the initial values set here, so changing one means changing the expectations too.
 */
#pragma once

// Classes of each kind that the client has: a server record, a catalog entry behind an interface, a command.

#include "engine/registry/Conversion.h"
#include "engine/registry/Registry.h"

namespace Sample {

using GantryEngine::Class;

enum class Rarity : std::int8_t { None = -1, Common = 0, Rare = 1 };
constexpr auto EnumTable(Rarity) {
  return Solvane::EnumMembers<Rarity>(
      {{"None", Rarity::None}, {"Common", Rarity::Common}, {"Rare", Rarity::Rare}});
}

/// A number of the simulation, which knows nothing of the registry.
struct Fixed {
  std::int64_t raw = 0;
  // The division drops the fraction: a raw value of 8192 gives "2", and 6144 gives "1".
  std::string ToString() const { return std::to_string(raw / 4096); }
};
inline void Describe(Class<Fixed>& c) { c.Name("Sample.Fixed").Struct().Field<&Fixed::raw>("raw"); }

/// A server record: every field, whatever the constructor gave.
class Chest {
public:
  static void Describe(Class<Chest>& c) {
    c.Name("Sample.Chest").JsonFields();
    // JsonDefault(-1) applies to slot, whose initial value is 3, so the default for JSON and the
    // value of a fresh Chest differ on purpose.
    c.Field<&Chest::id>("id").Field<&Chest::slot>("slot").JsonDefault(-1).Field<&Chest::kind>("kind");
  }
  int id = 7, slot = 3;
  std::string kind = "wood";
};

class Player {
public:
  static void Describe(Class<Player>& c) {
    c.Name("Sample.Player").JsonFields().Field<&Player::name>("name");
    // The pointer to a private member can be formed here because Describe belongs to the class.
    c.Field<&Player::token>("token").Private().Secret();
    c.Field<&Player::chests>("chests").Field<&Player::best>("best").Field<&Player::parts>("parts");
    c.Field<&Player::title>("title").Field<&Player::changes>("changes").JsonIgnore();
    c.Property<&Player::GetBest>("Best").AfterReading<&Player::Read>();
  }
  std::string ToString() const { return GantryEngine::FieldsText(this); }
  // Returns a reference rather than a copy, so that a Value read from "Best" points at the chest
  // inside the player.
  const Chest& GetBest() const { return best; }
  void Read() { ++readings; }

  std::string name = "new";
  std::vector<std::shared_ptr<Chest>> chests{std::make_shared<Chest>()};
  Chest best;
  GantryEngine::OrderedMap<int> parts{{"old", 1}};
  Solvane::Optional<std::string> title;
  int changes = 5, readings = 0;

private:
  friend Player WithToken(std::string token);
  std::string token;
};
inline Player WithToken(std::string token) {
  Player player;
  player.token = std::move(token);
  return player;
}

struct ICard {
  virtual ~ICard() = default;
  virtual int GetCost() const = 0;
};

/// Catalog entries: only what has a key, and the constructor's values.
class Entry {
public:
  virtual ~Entry() = default;
  static void Describe(Class<Entry>& c) { c.JsonOptIn().Field<&Entry::id>("id").JsonKey("Id"); }
  std::string id;
};
// With two polymorphic bases, the ICard part does not start where the Card does, so conversions
// between the two must adjust the pointer.
class Card : public Entry, public ICard {
public:
  static void Describe(Class<Card>& c) {
    c.Name("Sample.Card").JsonOptIn().Extends<Entry>().Extends<ICard>();
    // The field "energyCost" and the property "EnergyCost" differ only in the case of one letter,
    // and both reach cost.
    c.Field<&Card::cost>("energyCost").JsonKey("EnergyCost").Field<&Card::rarity>("rarity").JsonKey("Rarity");
    c.Field<&Card::radius>("radius").JsonKey("Radius").Field<&Card::upgrade>("upgrade");
    // Upgrade has a getter alone and so refuses to be set, while EnergyCost has both.
    c.Property<&Card::GetUpgrade>("Upgrade").Property<&Card::GetCost, &Card::SetCost>("EnergyCost");
  }
  int GetCost() const override { return cost; }
  void SetCost(int value) { cost = value; }
  const ICard* GetUpgrade() const { return upgrade.get(); }

  int cost = 2;
  Rarity rarity = Rarity::Rare;
  Fixed radius{4096};
  std::shared_ptr<Card> upgrade;
};

/// Neither marked: public fields and properties.
struct Command {
  static void Describe(Class<Command>& c) {
    c.Name("Sample.Command").Field<&Command::type>("type").Field<&Command::speed>("speed");
    // The field is public in C++; only the description marks it private.
    c.Field<&Command::hidden>("hidden").Private().Property<&Command::GetSpeed>("Speed");
  }
  virtual ~Command() = default;
  float GetSpeed() const { return speed; }
  int type = 1, hidden = 4;
  float speed = 0.1F;
};
struct Message : Command {
  static void Describe(Class<Message>& c) {
    c.Name("Sample.Message").Extends<Command>().Field<&Message::text>("text");
  }
  std::string text = "hi";
};

/// Something in the scene.
class Ship : public GantryEngine::Object, public ICard {
public:
  static void Describe(Class<Ship>& c) {
    c.Name("Sample.Ship").Field<&Ship::cargo>("cargo").Field<&Ship::position>("position");
    // fleets is a static member, described like the others but readable without a ship.
    c.Field<&Ship::fleet>("fleet")
        .Field<&Ship::fleets>("fleets")
        .Callable<&Ship::Fire>("Fire")
        .Callable<&Ship::Say>("Say");
  }
  std::string ToString() const override { return "ship"; }
  int GetCost() const override { return 9; }
  // Fire and Say append to one string, which therefore shows the order of the calls too.
  void Fire() { heard += "!"; }
  void Say(const std::string& text) { heard += text; }

  Chest cargo;
  GantryEngine::Vector3 position;
  std::vector<GantryEngine::Ref<Ship>> fleet;
  std::string heard;
  static inline int fleets = 1;
};

}  // namespace Sample

/*
 * Checks the registry from lookup by name to reading, writing and calling members through Value.
 * The fixture fills the shared registry once, and the tests then go from a Type to a member or
 * method and hand it a Value that holds the object. Much of the checking concerns lifetime: what a
 * Value keeps alive, what it only refers to, and how it tells an absent object from a destroyed
 * one.
 */
#include <gtest/gtest.h>

#include "tests/engine/registry/Records.h"

using namespace GantryEngine;
using namespace Sample;

namespace {

struct Undescribed {
  int number;
};
[[maybe_unused]] const auto lambda = [] {};

// A lambda without captures converts to a function pointer, and that converts to bool, so a
// loosely constrained constructor could store either of them as a truth value. A callable has to
// arrive as a std::function.
static_assert(!std::constructible_from<Value, decltype(lambda)>);
static_assert(!std::constructible_from<Value, void (*)()>);
static_assert(!std::constructible_from<Value, Undescribed>);
static_assert(std::constructible_from<Value, std::function<void()>>);

class RegistryTest : public testing::Test {
protected:
  static void SetUpTestSuite() {
    auto& registry = Registry::Instance();
    // The registry outlives the suite, and adding a name twice throws, so a repeated run in one
    // process must stop here. Player is added first and stands for the whole group.
    if (registry.Find("Sample.Player") != nullptr) return;
    registry.Add<Player>();
    registry.Add<Chest>();
    registry.Add<Card>();
    registry.Add<Message>();
    registry.Add<Ship>();
    // An enumeration has no Describe that could name it, so the name is passed along.
    registry.Add<Rarity>("Sample.Rarity");
  }
};

TEST_F(RegistryTest, FindsTypesByNameAndAlias) {
  // Several names may lead to one type, as "decimal" leads to that of double. The lookup needs the
  // full name in its exact case and gives null otherwise, also for empty text.
  const std::pair<const char*, const Type*> names[] = {
      {"int", &TypeOf<int>()},
      {"ulong", &TypeOf<std::uint64_t>()},
      {"decimal", &TypeOf<double>()},
      {"object", &TypeOf<Value>()},
      {"GantryEngine.Vector3", &TypeOf<Vector3>()},
      {"Sample.Rarity", &TypeOf<Rarity>()},
      {"Sample.Card", &TypeOf<Card>()},
      {"sample.card", nullptr},
      {"Card", nullptr},
      {"", nullptr},
  };
  for (const auto& [name, type] : names) EXPECT_EQ(Registry::Instance().Find(name), type) << name;
  EXPECT_EQ(TypeOf<Card>().GetShortName(), "Card");
  EXPECT_EQ((TypeOf<std::vector<std::shared_ptr<Card>>>().GetText()), "Sample.Card[]");
}

TEST_F(RegistryTest, RefusesANameGivenTwice) {
  // A registry of its own keeps these additions apart from the shared one, where Card is already
  // present.
  Registry registry;
  registry.Add<Card>();
  EXPECT_THROW(registry.Add<Card>(), Solvane::DuplicateKeyException);
  // Names are unique across kinds of types: an enumeration cannot take the name of a class.
  EXPECT_THROW(registry.Add<Rarity>("Sample.Card"), Solvane::DuplicateKeyException);
  EXPECT_THROW(registry.Add<ICard>(), Solvane::ArgumentException);
  Registry::Instance().Find("Sample.Card");
  // Two different fields share the name "a", which is noticed when TypeOf first needs the
  // description.
  struct Twice {
    static void Describe(Class<Twice>& c) { c.Field<&Twice::a>("a").Field<&Twice::b>("a"); }
    int a, b;
  };
  EXPECT_THROW(TypeOf<Twice>(), Solvane::DuplicateKeyException);
}

TEST_F(RegistryTest, ReadsMembersOfTheObjectBehindAnInterface) {
  const auto card = std::make_shared<Card>();
  card->id = "laser";
  card->upgrade = std::make_shared<Card>();
  card->upgrade->cost = 8;
  // The Value is given an interface pointer but reports the type of the object behind it. That
  // lets it reach Entry, a base that ICard knows nothing about.
  const Value value(std::shared_ptr<ICard>{card});
  EXPECT_EQ(value.GetType(), &TypeOf<Card>());
  EXPECT_EQ(value.As<Entry>(), card.get());
  EXPECT_EQ(value.Get<std::shared_ptr<ICard>>(), card);

  const auto read = [](const Value& object, const char* member) {
    return object.GetType()->FindMember(member)->Get(object);
  };
  EXPECT_EQ(read(value, "id").ToString(), "laser");
  EXPECT_EQ(read(value, "rarity").Get<Rarity>(), Rarity::Rare);
  EXPECT_EQ(read(value, "rarity").ToString(), "Rare");
  const Value upgrade = read(value, "Upgrade");
  // The property yields a raw pointer and the field a shared one, yet both count as the same
  // object.
  EXPECT_TRUE(upgrade.SameObject(read(value, "upgrade")));
  // The getter returns a pointer to const, but the Value made from it can still be written
  // through: the cost goes from 8 to 6.
  TypeOf<Card>().FindMember("EnergyCost")->Set(upgrade, 6);
  EXPECT_EQ(card->upgrade->cost, 6);
  EXPECT_FALSE(read(upgrade, "Upgrade").HasValue());
  EXPECT_THROW(TypeOf<Card>().FindMember("Upgrade")->Set(upgrade, nullptr),
               Solvane::InvalidOperationException);
  EXPECT_THROW(TypeOf<Card>().FindMember("id")->Set(upgrade, 6), Solvane::InvalidCastException);
}

TEST_F(RegistryTest, KeepsWhatAPartBelongsTo) {
  // Declared outside the block so that it outlives the local pointer to the player. The chest is a
  // member of that player, so reading it afterwards works only if the Value holds on to the whole
  // player.
  Value best;
  {
    auto player = std::make_shared<Player>();
    best = TypeOf<Player>().FindMember("Best")->Get(player);
    EXPECT_EQ(best.As<Chest>(), &player->best);
  }
  EXPECT_EQ(best.As<Chest>()->kind, "wood");

  auto ship = std::make_unique<Ship>();
  // Here the ship is given by a raw pointer, and its unique_ptr stays the only owner. The cargo
  // Value refers to a part of the ship and dies with it, whereas the position was copied out and
  // lives on.
  const Value cargo = TypeOf<Ship>().FindMember("cargo")->Get(ship.get());
  const Value position = TypeOf<Ship>().FindMember("position")->Get(ship.get());
  EXPECT_TRUE(cargo.Alive());
  ship->position.x = 5;
  EXPECT_EQ(position.As<Vector3>()->x, 0);  // structs are copied
  ship.reset();
  EXPECT_FALSE(cargo.Alive());
  EXPECT_EQ(cargo.As<Chest>(), nullptr);
  EXPECT_TRUE(position.Alive());
}

TEST_F(RegistryTest, WritesAPartOverTheWhole) {
  struct Branch {
    static void Describe(Class<Branch>& c) { c.Field<&Branch::children>("children"); }
    std::vector<Branch> children;
  };
  const Branch leaf, twig{{leaf}};
  Branch tree{{Branch{{twig, twig}}, leaf}};
  // The source lies inside the target, so clearing the old list first would destroy what is being
  // copied. Afterwards the tree holds the two twigs, and the second has one child where the leaf
  // that stood there had none.
  TypeOf<Branch>().FindMember("children")->Set(&tree, &tree.children[0].children);
  EXPECT_EQ(tree.children.at(1).children.size(), 1);

  Value any = std::vector<Value>{"first"};
  // The same with a Value: the element written over the list is owned by that list.
  TypeOf<Value>().Write(&any, any.As<std::vector<Value>>()->front());
  EXPECT_EQ(any.ToString(), "first");
}

TEST_F(RegistryTest, TellsNoneFromDestroyedFromEmpty) {
  auto ship = std::make_unique<Ship>();
  const Ref<Ship> ref = ship.get();
  const Value shipValue(ref);
  EXPECT_EQ(shipValue.As<ICard>(), ship.get());
  EXPECT_EQ(shipValue.Get<Ref<ICard>>(), ref);
  EXPECT_THROW(shipValue.Get<std::string>(), Solvane::InvalidCastException);
  ship.reset();
  // After the ship is gone, asking for a fitting type gives an empty reference or null, but asking
  // for an unrelated type still throws.
  EXPECT_FALSE(shipValue.Get<Ref<ICard>>());
  EXPECT_EQ(shipValue.Get<std::shared_ptr<ICard>>(), nullptr);
  EXPECT_THROW(shipValue.Get<Solvane::Optional<int>>(), Solvane::InvalidCastException);

  struct Case {
    const char* name;
    Value value;
    bool hasValue, alive;
    const char* text;
  };
  // The four kinds of null at the top count as no value and have empty text. Empty text is a
  // value, and so is a destroyed object, which is merely not alive and reads "null". An
  // enumeration value without a name shows its number, and Chest, which has no ToString, shows the
  // name of its type.
  const Case cases[] = {
      {"none", {}, false, false, ""},
      {"null text", static_cast<const char*>(nullptr), false, false, ""},
      {"null record", std::shared_ptr<Card>(), false, false, ""},
      {"nothing", Solvane::Nothing<int>(), false, false, ""},
      {"empty text", "", true, true, ""},
      {"destroyed before", shipValue, true, false, "null"},
      {"destroyed already", ref, true, false, "null"},
      {"zero", 0, true, true, "0"},
      {"truth", true, true, true, "True"},
      {"whole float", 4.0F, true, true, "4"},
      {"double", 0.1, true, true, "0.1"},
      {"unnamed member", static_cast<Rarity>(9), true, true, "9"},
      {"record", std::make_shared<Chest>(), true, true, "Sample.Chest"},
      {"number of the simulation", Fixed{8192}, true, true, "2"},
      {"list", std::vector<int>{1, 2}, true, true, "[1, 2]"},
  };
  for (const Case& c : cases) {
    EXPECT_EQ(c.value.HasValue(), c.hasValue) << c.name;
    EXPECT_EQ(c.value.Alive(), c.alive) << c.name;
    EXPECT_EQ(c.value.ToString(), c.text) << c.name;
    // Two Values that both hold nothing count as the same object, so only the cases without a
    // value match an empty one.
    EXPECT_EQ(c.value.SameObject({}), !c.hasValue) << c.name;
  }
  // An instance field needs a living ship, while the static one is read with an empty Value.
  EXPECT_THROW(TypeOf<Ship>().FindMember("cargo")->Get(shipValue), Solvane::NullReferenceException);
  EXPECT_EQ(TypeOf<Ship>().FindMember("fleets")->Get({}).Get<int>(), 1);
}

TEST_F(RegistryTest, ComparesIdentity) {
  // Text is compared by identity here, not by content: a copy of the Value shares it, a new Value
  // with equal text does not.
  const Value text = "same";
  const Value copy = text;
  const auto chest = std::make_shared<Chest>();
  EXPECT_TRUE(text.SameObject(copy));
  EXPECT_FALSE(text.SameObject("same"));
  EXPECT_TRUE(Value(chest).SameObject(chest));
  EXPECT_FALSE(Value(chest).SameObject(std::make_shared<Chest>()));
}

TEST_F(RegistryTest, CallsByName) {
  Ship ship;
  // Say must come before Fire for the result to read "fire!".
  TypeOf<Ship>().FindMethod("Say")->Call(&ship, "fire");
  TypeOf<Ship>().FindMethod("Fire")->Call(&ship);
  EXPECT_EQ(ship.heard, "fire!");
  EXPECT_EQ(TypeOf<Ship>().FindMethod("fire"), nullptr);
}

TEST_F(RegistryTest, TextOfARecordLeavesOutSecrets) {
  // The token is missing from the text. Changes is present although it is marked JsonIgnore, which
  // concerns JSON alone, and the empty title leaves nothing after its colon.
  EXPECT_EQ(Value(WithToken("t0ps3cret")).ToString(),
            "Name: new, Chests: [Sample.Chest], Best: Sample.Chest, Parts: [old: 1], Title: , Changes: 5");
}

}  // namespace

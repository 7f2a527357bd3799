#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <random>

#include "engine/registry/Json.h"
#include "tests/engine/registry/Records.h"

using namespace GantryEngine;
using namespace Sample;

namespace {

TEST(Json, WritesTheFormOfEachKindOfClass) {
  Card card;
  card.id = "laser \"x\"\n";
  Player player = WithToken("abc");
  player.chests.push_back(nullptr);
  const std::pair<std::string, const char*> cases[] = {
      {ToJson(Chest()), R"({"id":7,"slot":3,"kind":"wood"})"},
      {ToJson(player), R"({"name":"new","token":"abc","chests":[{"id":7,"slot":3,"kind":"wood"},null],)"
                       R"("best":{"id":7,"slot":3,"kind":"wood"},"parts":{"old":1},"title":null})"},
      {ToJson(card), R"({"Id":"laser \"x\"\n","EnergyCost":2,"Rarity":1,"Radius":{"raw":4096}})"},
      {ToJson(Command()), R"({"type":1,"speed":0.1,"Speed":0.1})"},
      {ToJson(NamedValues{{"z", 1}, {"a", Value()}, {"list", std::vector<Value>{true, 0.5F, "x"}}}),
       R"({"z":1,"a":null,"list":[true,0.5,"x"]})"},
      {ToJson(std::numeric_limits<std::uint64_t>::max()), "18446744073709551615"},
      {ToJson(Value("\xff")), "\"\xef\xbf\xbd\""},
  };
  for (const auto& [json, expected] : cases) EXPECT_EQ(json, expected);
}

TEST(Json, WritesTheClassBehindTheReference) {
  Registry::Instance();
  Registry registry;
  registry.Add<Message>();
  const Message message;
  EXPECT_EQ(ToJson<Command>(message), R"({"type":1,"speed":0.1,"Speed":0.1,"text":"hi"})");
}

TEST(Json, NewObjectsStartAsTheirClassDeclares) {
  const auto player = FromJson<Player>(R"({"chests":[{"id":2}]})");
  EXPECT_EQ(ToJson(player), R"({"name":"","token":"","chests":[{"id":2,"slot":-1,"kind":""}],)"
                            R"("best":{"id":0,"slot":0,"kind":""},"parts":{},"title":null})");
  EXPECT_EQ(player.changes, 0);
  EXPECT_EQ(player.readings, 1);
  EXPECT_EQ(ToJson(FromJson<Card>("{}")), ToJson(Card()));
  EXPECT_EQ(ToJson(FromJson<Message>("{}")), ToJson(Message()));
}

TEST(Json, MatchesKeysAndMembers) {
  const auto card = FromJson<std::shared_ptr<Card>>(
      R"(/* comment */ {"unknown":[{}],"energycost":4,"EnergyCost":5,"RARITY":"rare","upgrade":{},"":1} // end)");
  EXPECT_EQ(ToJson(card), R"({"Id":"","EnergyCost":5,"Rarity":1,"Radius":{"raw":4096}})");
  EXPECT_EQ(card->upgrade, nullptr);
  // A property that can only be read takes its own key, not the field's that differs in case.
  const auto command = FromJson<Command>(R"({"speed":2,"Speed":3,"hidden":9})");
  EXPECT_EQ(command.speed, 2);
  EXPECT_EQ(command.hidden, 4);
  EXPECT_EQ((FromJson<OrderedMap<int>>(R"({"b":1,"a":2,"b":3})")), (OrderedMap<int>{{"b", 3}, {"a", 2}}));
  EXPECT_EQ(FromJson<std::shared_ptr<Card>>(" "), nullptr);
  EXPECT_EQ(FromJson<std::shared_ptr<Card>>("null"), nullptr);
}

TEST(Json, FillsWhatTheTextMentions) {
  Player player = WithToken("abc");
  const auto chest = player.chests[0];
  FillFromJson(R"({"best":{"id":1},"parts":{"new":2},"chests":[{}]})", player);
  EXPECT_EQ(ToJson(player), R"({"name":"new","token":"abc","chests":[{"id":0,"slot":-1,"kind":""}],)"
                            R"("best":{"id":1,"slot":3,"kind":"wood"},"parts":{"new":2},"title":null})");
  EXPECT_EQ(chest->id, 7);
  FillFromJson("null", player);
  FillFromJson("", player);
  EXPECT_EQ(player.name, "new");
  EXPECT_THROW(FillFromJson(R"({"name":"Ann","best":5})", player), JsonException);
  EXPECT_EQ(player.name, "Ann");

  const std::pair<const char*, const char*> damaged[] = {{R"({"name":"Bea","token":"ab)", "Bea"},
                                                         {R"({"name":"Cleo"} {"name":"Dot"})", "Cleo"},
                                                         {R"({"best":{"id":2},"name" "Dot"})", "Cleo"},
                                                         {R"(null "Dot")", "Cleo"}};
  for (const auto& [json, name] : damaged) {
    EXPECT_THROW(FillFromJson(json, player), JsonException) << json;
    EXPECT_EQ(player.name, name) << json;
  }
  EXPECT_EQ(player.best.id, 2);
  EXPECT_NE(ToJson(player).find(R"("token":"abc")"), std::string::npos);

  auto card = std::make_shared<Card>();
  const auto same = card;
  FillFromJson(R"({"Id":"x"})", card);
  EXPECT_EQ(same->id, "x");
}

TEST(Json, FillsACopyOfTheRecordBehindAProperty) {
  struct Fleet {
    static void Describe(Class<Fleet>& c) {
      c.Property<&Fleet::GetFlagship, &Fleet::SetFlagship>("flagship");
      c.Property<&Fleet::GetCargo, &Fleet::SetCargo>("cargo").Property<&Fleet::GetIds, &Fleet::SetIds>("ids");
    }
    const std::shared_ptr<Chest>& GetFlagship() const { return flagship; }
    void SetFlagship(std::shared_ptr<Chest> value) { flagship = std::move(value); }
    Chest GetCargo() const { return cargo; }
    void SetCargo(const Chest& value) { cargo = value; }
    const std::vector<int>& GetIds() const { return ids; }
    void SetIds(std::vector<int> value) { ids = std::move(value); }
    std::shared_ptr<Chest> flagship = std::make_shared<Chest>();
    Chest cargo;
    std::vector<int> ids{1, 2};
  };
  Fleet fleet;
  const auto shared = fleet.flagship;
  const char* json = R"({"flagship":{"id":1},"cargo":{"slot":2},"ids":[3]})";
  FillFromJson(json, fleet);
  EXPECT_EQ(ToJson(fleet), R"({"flagship":{"id":1,"slot":3,"kind":"wood"},)"
                           R"("cargo":{"id":7,"slot":2,"kind":"wood"},"ids":[3]})");
  EXPECT_EQ(shared->id, 7);
  FillFromJson(R"({"flagship":null})", fleet);
  EXPECT_EQ(fleet.flagship, nullptr);
  FillFromJson(json, fleet);
  EXPECT_EQ(ToJson(fleet.flagship), R"({"id":1,"slot":-1,"kind":""})");
  EXPECT_EQ(ToJson(FromJson<Fleet>(json).cargo), R"({"id":0,"slot":2,"kind":""})");
}

TEST(Json, ErrorsNameThePlaceAndNeverTheContent) {
  struct Case {
    std::string json;
    const char* message;
  };
  const Case cases[] = {
      {"{\n \"name\": \"Ann\",\n \"chests\": [{}, {\"slot\": \"s3cret\"}]}",
       "Expected a whole number (line 3, column 33, chests[1].slot)"},
      {R"({"best":{"id":3000000000}})", "Expected a whole number (line 1, column 24, best.id)"},
      {R"({"best":{"id":1.5}})", "Expected a whole number (line 1, column 17, best.id)"},
      {R"({"best":{"id":null}})", "Expected a whole number (line 1, column 18, best.id)"},
      {R"({"name":5})", "Expected a text (line 1, column 9, name)"},
      {R"(["s3cret"])", "Expected an object (line 1, column 1)"},
      {R"({"parts":{"a\nb":true}})", "Expected a whole number (line 1, column 21, parts.a?b)"},
      {R"({"token":"s3cret)", "Not valid JSON (line 1, column 16)"},
      {"{\"token\":\"s3cret\",\n}", "Not valid JSON (line 2, column 1)"},
      {"{} {}",
       "Additional text found in JSON string after finishing deserializing object. (line 1, column 4)"},
      {std::string(65, '['), "JSON is nested deeper than 64 levels (line 1, column 65)"},
  };
  for (const Case& c : cases) {
    try {
      FromJson<Player>(c.json);
      ADD_FAILURE() << c.json;
    } catch (const JsonException& error) {
      EXPECT_STREQ(error.what(), c.message);
    }
  }
}

TEST(Json, RefusesWhatHasNoForm) {
  const auto card = std::make_shared<Card>();
  struct Node {
    static void Describe(Class<Node>& c) { c.Field<&Node::next>("next"); }
    std::shared_ptr<Node> next;
  };
  const auto node = std::make_shared<Node>();
  node->next = node;
  EXPECT_THROW(ToJson(node), JsonException);
  node->next = nullptr;
  EXPECT_THROW(ToJson(std::numeric_limits<float>::infinity()), JsonException);
  EXPECT_THROW(ToJson(Value(std::function<void()>([] {}))), JsonException);
  EXPECT_THROW(FromJson<std::shared_ptr<ICard>>("{}"), JsonException);
}

TEST(Json, ReadersCanTakeValuesThemselves) {
  Ship ship, other;
  const Json document = ParseJson(R"({"fleet":["other",null],"position":[1,2,3],"cargo":{"id":1}})");
  ReadJson(document, TypeOf<Ship>(), &ship, JsonTarget::Existing,
           [&other](const Json& value, const Type& type, void* target) {
             if (type.kind == Kind::Reference && value.is_string())
               type.reference.set(target, &other);
             else if (&type == &TypeOf<Vector3>())
               static_cast<Vector3*>(target)->y = value[1];
             else
               return false;
             return true;
           });
  ASSERT_EQ(ship.fleet.size(), 2U);
  EXPECT_EQ(ship.fleet[0], &other);
  EXPECT_EQ(ship.position.y, 2);
  EXPECT_EQ(ship.cargo.id, 1);
  EXPECT_EQ(PlaceInJson(R"({"fleet":["other",null]})", document, document["fleet"][0]),
            "line 1, column 17, fleet[0]");
}

/// Damaged copies of real texts: whatever comes, it is read or refused.
TEST(Json, SurvivesDamagedTexts) {
  const std::string sources[] = {
      ToJson(WithToken("abc")),
      R"({"name":"é\u00e9\ud83d\ude00","parts":{"a":1e3,"b":-0},"chests":[{"id":1},null],"title":"x"})",
      R"({"Id":"x","EnergyCost":5,"Rarity":"Rare","Radius":{"raw":-9223372036854775808}})",
      "[[[[{\"a\":{\"name\":[null,true,false,0.5]}}]]]] // end",
  };
  const std::string pieces[] = {"{",    "}",     "[", "]",   "\"",   ":",  ",",
                                "null", "1e999", "-", "\\u", "\xff", "/*", "9"};
  std::mt19937 random(5);
  const auto upTo = [&random](std::size_t count) { return random() % count; };
  int read = 0, refused = 0;
  for (int i = 0; i < 20000; ++i) {
    std::string text = sources[upTo(std::size(sources))];
    for (std::size_t changes = upTo(4); changes-- > 0;) {
      const std::size_t place = upTo(text.size() + 1);
      text.replace(place, upTo(4), pieces[upTo(std::size(pieces))]);
    }
    Player player;
    Card card;
    for (const auto& fill : {std::function([&] { FillFromJson(text, player); }),
                             std::function([&] { card = FromJson<Card>(text); }),
                             std::function([&] { player = FromJson<Player>(text); })}) {
      try {
        fill();
        ++read;
      } catch (const JsonException&) {
        ++refused;
      }
    }
  }
  EXPECT_GT(read, 100);
  EXPECT_GT(refused, 100);
}

TEST(Json, LargeMapsKeepTheirOrderAndTheLastValueOfAKey) {
  std::string entries;
  for (int i = 50'000; i > 0; --i) entries += "\"" + std::to_string(i) + "\":" + std::to_string(i) + ",";
  auto map = FromJson<OrderedMap<int>>("{" + entries + R"("last":1,"last":2})");
  EXPECT_TRUE(ToJson(map) == "{" + entries + R"("last":2})");
  map.Remove("40000");
  map["new"] = 3;
  EXPECT_EQ(map.Find("40000"), nullptr);
  EXPECT_EQ(map["7"] + map["new"], 10);
  EXPECT_EQ(map.size(), 50'001);
}

}  // namespace

#include "engine/animation/Ease.h"
#include "engine/registry/Json.h"
#include "tasks/runtime/SubTask.h"
#include "tasks/script/TypeResolverMapper.h"
#include "tests/foundation/FoundationTest.h"

using namespace Solvane;

namespace {

TEST_F(FoundationTest, ScriptsWriteValuesAsTexts) {
  const struct {
    const char *type, *text;
    Value expected;
  } cases[] = {
      {"Vector3", "1, 2.5 ,3", Vector3{1, 2.5F, 3}},
      {"Vector3", "1,2,3,4", Vector3{1, 2, 3}},
      {"Vector3", "one", Vector3::one},
      {"GantryEngine.Vector3", "", Vector3::zero},
      {"Quaternion", "identity", Quaternion{}},
      {"Quaternion", "", Quaternion{0, 0, 0, 0}},
      {"Quaternion", "0,1,0,0", Quaternion{0, 1, 0, 0}},
      {"Color", "255,0,51", Color{1, 0, 0.2F, 1}},
      {"Color", "255,0,0,0", Color{1, 0, 0, 0}},
      {"Color", "", Color{0, 0, 0, 0}},
      {"bool", " TRUE ", true},
      {"bool", "yes", false},
      {"EaseFunction", "QuadOut", EaseType::QuadOut},
      {"int", "12", 12},
      {"int", "", 0},
      {"float", "2.5", 2.5F},
      {"string", "a b", "a b"},
      {"string", "", {}},
      {"GantryEngine.Transform", "text", {}},
  };
  const TypeResolverMapper mapper;
  for (const auto& [type, text, expected] : cases) {
    const Value value = mapper.MapByName(type, text);
    EXPECT_EQ(value.GetType(), expected.GetType()) << type << text;
    EXPECT_EQ(GantryEngine::ToJson(value), GantryEngine::ToJson(expected)) << type << text;
  }
  for (const auto& [type, text] :
       std::initializer_list<std::pair<const char*, const char*>>{{"Vector3", "1,2"},
                                                                  {"Vector3", "1,2,x"},
                                                                  {"Color", "1,2"},
                                                                  {"Color", "1,2,0.5"},
                                                                  {"Quaternion", "1,2,3"},
                                                                  {"EaseFunction", "quadout"},
                                                                  {"EaseFunction", ""},
                                                                  {"int", "x"},
                                                                  {"Nothing", ""}})
    EXPECT_THROW(mapper.MapByName(type, text), Exception) << type << text;
}

class DozenMapper final : public TypeResolverMapper {
  Value Map(const Type& type, const std::string& text) const override {
    return text == "a dozen" ? 12 : TypeResolverMapper::Map(type, text);
  }
};

TEST_F(FoundationTest, StepsReadTextsWithTheSharedMapper) {
  const StepRow row("Count", "count", StepRow::Act(nullptr));
  const SubTask step(row, {{"count", "a dozen", ""}});
  EXPECT_FALSE(step.CheckType<int>("count"));
  MapperFactory::Override<TypeResolverMapper>(std::make_shared<DozenMapper>());
  EXPECT_TRUE(step.CheckType<int>("count"));
  EXPECT_FALSE(step.CheckType<int>("missing"));
  EXPECT_EQ(MapperFactory::Get<DozenMapper>(), MapperFactory::Get<TypeResolverMapper>());
  MapperFactory::Clear();
  EXPECT_FALSE(step.CheckType<int>("count"));
}

}  // namespace

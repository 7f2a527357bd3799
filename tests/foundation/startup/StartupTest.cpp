/*
 * Checks what happens when a game starts: managers named by a scene are made once, assets are
 * found by path, and the command line is split into options. The manager test builds its scene and
 * blueprints from text, loads the scene twice and compares paths in the tree. Loading needs a
 * frame before the results can be read.
 */
#include "engine/resources/TextResource.h"
#include "foundation/startup/Arguments.h"
#include "foundation/startup/AssetsManager.h"
#include "tests/foundation/FoundationTest.h"

using namespace Solvane;

namespace {

class StartupTest : public FoundationTest {
protected:
  void LoadScene(const std::string& name) {
    GetScenes().Load(name);
    host.RunFrame(0.01F);
  }
  static std::string PathOf(const char* name) {
    // Walks from the node up to its root and puts each name in front. A node that does not exist
    // gives an empty path.
    std::string path;
    const auto node = GetScenes().FindNode(name);
    for (const Transform* place = node ? &node->GetTransform() : nullptr; place != nullptr;
         place = place->GetParent())
      path = "/" + place->GetNode().GetName() + path;
    return path;
  }
};

TEST_F(StartupTest, ManagersAreMadeOnceAndOutliveTheirScene) {
  // Texts is listed twice and is also in folder N, yet must exist once. Sound is listed as not
  // nested, so it lands at the root.
  AddResources({{"Scenes/First.template", R"({"children": {
                   "Managers": {"position": [1, 2, 3], "Solvane.Utils.ManagersInstantiator": {
                     "DontDestroy": true,
                     "blueprintsToInstantiate": [{"template": "M/Texts"}, {"template": "M/Sound"}, {"template": "M/Texts"}],
                     "blueprintsToNotNest": [{"template": "M/Sound"}]}},
                   "More": {"Solvane.Utils.ManagersInstantiatorFromResources": {"ResourcesPath": "N"}}}})"},
                {"M/Texts.template", "{}"},
                {"M/Sound.template", "{}"},
                {"N/Server.template", "{}"},
                {"N/Texts.template", "{}"}});
  // The second round loads the scene while the managers of the first are still alive, which must
  // not double them.
  for (int round = 0; round < 2; ++round) {
    LoadScene("First");
    EXPECT_EQ(PathOf("Texts"), "/Managers/Texts");
    EXPECT_EQ(PathOf("Sound"), "/Sound");
    EXPECT_EQ(PathOf("Server"), "/More/Server");
    // Texts alone: its second entry made nothing, and Sound is not a child.
    EXPECT_EQ(GetScenes().FindNode("Managers")->GetTransform().GetChildren().size(), 1);
    GetScenes().Unload(GetScenes().Get("First"));
    host.RunFrame(0.01F);
    EXPECT_EQ(PathOf("Texts"), "/Managers/Texts");
    // Only the first instantiator has DontDestroy, so Server, made under the other, goes with the
    // scene.
    EXPECT_EQ(PathOf("Server"), "");
  }
  EXPECT_EQ(logged, Lines{});
}

TEST_F(StartupTest, AssetsAreFoundWithAndWithoutExtension) {
  AddResources({{"A/text.txt", "hi"}, {"A/row.template", "{}"}});
  EXPECT_EQ(AssetsManager::Load<TextResource>("A/text.txt")->GetText(), "hi");
  EXPECT_TRUE(AssetsManager::Load("A/text"));
  EXPECT_TRUE(AssetsManager::LoadBlueprint("A/row"));
  // The folder holds two resources, but the row is no text.
  EXPECT_EQ(AssetsManager::LoadAll<TextResource>("A").size(), 1);
  EXPECT_TRUE(AssetsManager::LoadAsync<TextResource>("A/text.txt")->GetResource());
  EXPECT_EQ(logged, Lines{});
  // A missing asset gives an empty reference and a warning, not an exception.
  EXPECT_FALSE(AssetsManager::Load<TextResource>("A/nothing.txt"));
  EXPECT_EQ(logged, Lines{"Warning: TestWarning - Asset not found: A/nothing.txt"});
}

TEST(Arguments, PairsOptionsWithValues) {
  const Arguments arguments({"client", "-server", "test", "-verbose", "-port", "80", "-last"});
  EXPECT_EQ(arguments.GetString("server", ""), "test");
  // The next word is an option too, so this one has an empty value; the default is for absent
  // options only.
  EXPECT_EQ(arguments.GetString("verbose", "x"), "");
  EXPECT_EQ(arguments.GetInt("port", 1), 80);
  // "test" is no number, so the default is returned.
  EXPECT_EQ(arguments.GetInt("server", 1), 1);
  EXPECT_TRUE(arguments.GetBool("last") && !arguments.GetBool("test"));
  EXPECT_THROW(Arguments({"client", "-a", "-a"}), UsageException);
}

}  // namespace

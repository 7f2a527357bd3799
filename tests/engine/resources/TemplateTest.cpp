/*
 * Checks templates, the JSON files from which trees of nodes and components are built, and the
 * copying of such trees. Each test that needs files writes them into a temporary folder, then
 * starts Resources on it and loads by path. The sample components Label and Panel cover the kinds
 * of fields a template can fill: plain values, references, lists, curves and properties. Warnings
 * and errors from the log are collected, so a test can demand either none or an exact list.
 */
#include <fstream>

#include "engine/registry/Registry.h"
#include "engine/resources/Instantiate.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "engine/scene/Host.h"

using namespace GantryEngine;

namespace {

enum class Fill { Simple, Sliced };
constexpr auto EnumTable(Fill) {
  return Solvane::EnumMembers<Fill>({{"Simple", Fill::Simple}, {"Sliced", Fill::Sliced}});
}

// An interface without members, there so that a reference can be declared by something other than
// the component's own class.
struct Labelled {
  virtual ~Labelled() = default;
};

class Label : public Component, public Labelled {
public:
  static void Describe(Class<Label>& c) {
    c.Name("Test.Label").Extends<Labelled>().Field<&Label::text>("text").Field<&Label::color>("color");
    // runs is state of the running game: a template may not set it, and a copy starts again from
    // 0.
    c.Field<&Label::fill>("fill").Field<&Label::size>("size").Field<&Label::runs>("runs").Authored(false);
  }
  std::string text = "default";
  Color color = WHITE;
  Fill fill = Fill::Simple;
  int size = 12;
  int runs = 0;
};

// A plain struct inside a list, not a component, so the reference in it is reached only by going
// through the list.
struct Reward {
  static void Describe(Class<Reward>& c) {
    c.Name("Test.Reward").Field<&Reward::count>("count").Field<&Reward::label>("label");
  }
  int count = 1;
  Ref<Labelled> label;
};

class Panel : public Component {
public:
  static void Describe(Class<Panel>& c) {
    c.Name("Test.Panel").Field<&Panel::title>("title").Field<&Panel::content>("content");
    c.Field<&Panel::row>("row").Field<&Panel::rewards>("rewards").Field<&Panel::words>("words");
    c.Field<&Panel::movement>("movement").Field<&Panel::glow>("glow").Field<&Panel::turn>("turn");
    // Fields are filled from templates without further ado, but these properties ask for it with
    // Authored. Values then pass through the setters, since the fields behind them are private and
    // not described.
    c.Property<&Panel::GetWidth, &Panel::SetWidth>("width").Authored();
    c.Property<&Panel::GetTarget, &Panel::SetTarget>("target").Authored();
  }
  float GetWidth() const { return width; }
  void SetWidth(float value) { width = value; }
  Ref<Label> GetTarget() const { return target; }
  void SetTarget(Ref<Label> value) { target = value; }

  Ref<Label> title;
  Ref<SceneNode> content;
  Ref<Label> row;
  std::vector<Reward> rewards;
  Ref<TextResource> words;
  Curve movement;
  Gradient glow;
  Quaternion turn;

private:
  float width = 0;
  Ref<Label> target;
};

/// Registration lasts as long as the program.
const bool REGISTERED = [] {
  // Runs while the program starts, before the tests, because templates find components by their
  // registered names.
  Registry::Instance().Add<Label>();
  Registry::Instance().Add<Panel>();
  return true;
}();

class TemplateTest : public testing::Test {
protected:
  TemplateTest() {
    // Clears what an earlier process with the same id may have left. Although folder is declared
    // last, it is ready here, since all members are initialized before the constructor's body
    // runs.
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
  }
  ~TemplateTest() override { std::filesystem::remove_all(folder); }

  void Write(const std::string& file, const std::string& content) {
    std::filesystem::create_directories((folder / file).parent_path());
    std::ofstream(folder / file) << content;
  }
  // Kept apart from the constructor so that a test can write its files before Resources is added.
  void Start() { host.Add(std::make_unique<Resources>(folder)); }

  Host host;
  std::vector<std::string> errors;
  // Declared after errors, so the list exists before the first message can arrive and is destroyed
  // only after the subscription.
  Subscription listening = GetLog().onMessage.Subscribe([this](LogLevel level, const std::string& message) {
    if (level != LogLevel::Log) errors.push_back(message);
  });
  const std::filesystem::path folder =
      std::filesystem::path(testing::TempDir()) / ("resources-" + std::to_string(getpid()));
};

TEST_F(TemplateTest, NestsAndOverrides) {
  Write("UI/Label.template", R"({"Test.Label": {"text": "label", "size": 20, "color": "#FF0000"}})");
  Write("UI/Row.template", R"({"position": [1, 2, 3], "Test.Label": {"text": "row"}})");
  // Top/Title is named before the children that contain it, so paths can be resolved only once the
  // whole tree stands.
  Write("UI/Frame.template", R"({
    // The frame that all popups share.
    "Test.Panel": {"title": "Top/Title", "content": "Content", "width": 4, "target": "Top/Title",
                   "rewards": [{"label": "Top/Title"}, {"count": 5}]},
    "children": {
      "Top": {"children": {"Title": {"template": "UI/Label", "tag": "title"}}},
      "Content": {"active": false}
    }
  })");
  // The popup takes over Frame, adds components of its own and then overrides single nodes through
  // "changes", which may also add new ones such as Back. A path starting with "/" begins at the
  // root of the template, and ".." means the parent, so both references in Back lead out of its
  // own node.
  Write("UI/Popup.template", R"({
    "template": "UI/Frame",
    "layer": "Water",
    "Test.Panel": {"row": {"template": "UI/Row"}, "words": "Texts/words", "turn": [0, 90, 0],
                   "movement": [[0, 0], [1, 1]], "glow": [[0, "#000"], [1, [1, 1, 1, 0.5]]]},
    "Test.Label": [{"text": "one"}, {"text": "two", "enabled": false}],
    "changes": {
      "Top/Title": {"Test.Label": {"text": "popup", "fill": "Sliced"}},
      "Content": {"active": true, "children": {"Back": {"Test.Panel": {"title": "/Top/Title", "content": ".."}}}}
    }
  })");
  Write("Texts/words.txt", "words");
  // The template gives its layer by name, so the name must exist before the popup is loaded.
  GetScenes().SetLayerName(4, "Water");
  Start();

  const auto popup = GetResources().Load<SceneNode>("UI/Popup");
  ASSERT_TRUE(popup);
  EXPECT_EQ(errors, std::vector<std::string>());
  // A second load returns the same node, which is a pattern to copy from and not active in any
  // scene.
  EXPECT_EQ(GetResources().Load<SceneNode>("UI/Popup"), popup);
  EXPECT_FALSE(popup->ActiveInScene());

  // The pattern and its copy must pass the same checks. Paths are looked up from the node at hand,
  // so in the copy the title has to be the copy's own label, not the one in the pattern.
  for (const auto& node : {popup, Instantiate(popup)}) {
    const Panel& panel = *node->GetComponent<Panel>();
    const Transform& place = node->GetTransform();
    EXPECT_EQ(node->GetName(), "Popup");
    EXPECT_EQ(panel.title, place.Find("Top/Title")->GetNode().GetComponent<Label>());
    // Three layers meet in this label: the text was "label" and is overridden by the popup, the
    // size of 20 and the colour come from UI/Label, and the fill is set only by the popup.
    EXPECT_EQ(panel.title->text, "popup");
    EXPECT_EQ(panel.title->size, 20);
    EXPECT_EQ(panel.title->color, (Color{1, 0, 0, 1}));
    EXPECT_EQ(panel.title->fill, Fill::Sliced);
    EXPECT_EQ(panel.title->GetNode().GetTag(), "title");
    // The layer is given at the root and reaches the nodes below it.
    EXPECT_EQ(panel.title->GetNode().GetLayer(), 4);
    EXPECT_EQ(panel.content, Ref<SceneNode>(&place.Find("Content")->GetNode()));
    EXPECT_TRUE(panel.content->Active());
    EXPECT_EQ(panel.GetWidth(), 4);
    EXPECT_EQ(panel.GetTarget(), panel.title);
    ASSERT_EQ(panel.rewards.size(), 2);
    EXPECT_EQ(panel.rewards[0].label.As<Label>(), panel.title);
    EXPECT_EQ(panel.rewards[1].count, 5);
    EXPECT_EQ(panel.row->text, "row");
    // The row is a template of its own outside the popup, so it belongs to no scene even when the
    // popup has been copied.
    EXPECT_EQ(panel.row->GetNode().GetScene(), nullptr);
    EXPECT_EQ(panel.words->GetText(), "words");
    EXPECT_FLOAT_EQ(panel.movement.Evaluate(0.3F), 0.3F);
    // The last key stands at 1, so evaluating at 2 holds the final colour.
    EXPECT_EQ(panel.glow.Evaluate(2), (Color{1, 1, 1, 0.5F}));
    // A quarter turn about the y axis takes forward to x; the tolerance allows for rounding.
    EXPECT_NEAR((panel.turn * Vector3::forward).x, 1, 1e-6);
    const auto labels = node->GetComponents<Label>();
    ASSERT_EQ(labels.size(), 2);
    EXPECT_TRUE(labels[0]->text == "one" && labels[1]->text == "two" && !labels[1]->Enabled());
    const Panel& back = *place.Find("Content/Back")->GetNode().GetComponent<Panel>();
    EXPECT_EQ(back.title, panel.title);
    EXPECT_EQ(back.content, panel.content);
  }
  // The popup changed its own label only, and the shared template still has its first text.
  EXPECT_EQ(GetResources().Load<SceneNode>("UI/Label")->GetComponent<Label>()->text, "label");
}

TEST_F(TemplateTest, ReportsEveryFaultWithItsPlace) {
  // Each entry here is wrong in its own way except the size of 30, which must survive its faulty
  // neighbours.
  Write("UI/Broken.template", R"({
    "colour": 1,
    "children": {
      "Title": {
        "Test.Label": {"text": 5, "size": 30, "runs": 1, "fill": "Round", "color": "red"},
        "Test.Lable": {}
      },
      "Title": {},
      "Panel": {"Test.Panel": {"title": "Title", "row": {"template": "None"}, "words": "None"}},
      "Other": {"template": "UI/Broken"}
    },
    "changes": {"Titel": {}}
  })");
  Write("NoJson.template", "{\n  \"active\": tru\n}");
  Start();

  const auto broken = GetResources().Load<SceneNode>("UI/Broken");
  // A fault costs only the field it stands in, while a file that is not valid JSON yields no node
  // at all.
  EXPECT_EQ(broken->GetComponentBelow<Label>()->size, 30);
  EXPECT_FALSE(GetResources().Load<SceneNode>("NoJson"));
  const char* expected[] = {
      "line 2, column 15, colour: There is no component colour",
      "line 6, column 23, children.Title.Test.Lable: There is no component Test.Lable",
      "line 8, column 16, children.Title: Title stands here twice",
      "line 10, column 16, children.Other: UI/Broken needs itself",
      "line 12, column 26, changes.Titel: There is no node Titel",
      "line 5, column 32, children.Title.Test.Label.text: Expected a text",
      "line 5, column 55, children.Title.Test.Label.runs: Test.Label has no field runs",
      "line 5, column 72, children.Title.Test.Label.fill: Expected a name that the enumeration has",
      "line 5, column 88, children.Title.Test.Label.color: Expected a colour such as #FFCC00",
      "line 9, column 47, children.Panel.Test.Panel.title: There is no Test.Label at this path",
      "line 9, column 75, children.Panel.Test.Panel.row.template: There is no Test.Label at this path",
      "line 9, column 93, children.Panel.Test.Panel.words: There is no GantryEngine.TextResource at this "
      "path",
  };
  // The extra message is the one for NoJson, which is loaded second and so comes last.
  ASSERT_EQ(errors.size(), std::size(expected) + 1);
  for (std::size_t i = 0; i < std::size(expected); ++i)
    EXPECT_EQ(errors[i], std::string("UI/Broken.template, ") + expected[i]);
  EXPECT_TRUE(errors.back().starts_with("NoJson.template: ")) << errors.back();
}

TEST_F(TemplateTest, ScenesLoadRunAndUnload) {
  Write("Row.template", R"({"Test.Label": {}})");
  Write("List.template", R"({
    "Test.Panel": {"row": {"template": "Row"}},
    "children": {"First": {"template": "Row"}, "Second": {"template": "Row"}}
  })");
  // Left refers to a row under Right, across two nested templates, by a path from the root of the
  // scene. That row is switched off by "changes", which is why the loop below finds it inactive.
  Write("Scenes/Menu.template", R"({
    "children": {
      "Left": {"template": "List", "Test.Panel": {"content": "/Right/First"}},
      "Right": {"template": "List", "changes": {"First": {"active": false}}}
    }
  })");
  Start();

  const auto scene = GetScenes().Load("Menu");
  // Many rounds of removing and adding rows show that the reference to the other list and the row
  // template both stay usable.
  for (int frame = 0; frame < 1000; ++frame) {
    host.RunFrame(0.02F);
    const auto left = GetScenes().FindNode("Left");
    const auto& panel = *left->GetComponent<Panel>();
    ASSERT_EQ(panel.content->GetScene(), scene.Get());
    ASSERT_FALSE(panel.content->ActiveInScene());
    // The oldest row goes, a new one comes.
    Destroy(&left->GetTransform().GetChildren().front()->GetNode());
    Instantiate(panel.row, &left->GetTransform());
  }
  GetScenes().Unload(scene);
  // One more frame runs after unloading before the labels are looked for.
  host.RunFrame(0.02F);
  EXPECT_FALSE(GetScenes().FindComponent<Label>());
  EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(TemplateTest, CopiesLiveNodes) {
  Start();
  const auto parent = SceneNode::Create("Parent");
  parent->GetTransform().SetLocalPosition({10, 0, 0});
  const auto original = SceneNode::Create("Original", &parent->GetTransform());
  original->GetTransform().SetLocalPosition({1, 0, 0});
  const auto panel = original->AddComponent<Panel>();
  panel->title = SceneNode::Create("Child", &original->GetTransform())->AddComponent<Label>();
  // This reference points outside the tree to be copied, while the title points inside it.
  panel->content = parent;
  panel->title->runs = 3;

  // Given a component, Instantiate copies its whole node with the children and returns the
  // matching component of the copy.
  const auto copy = Instantiate(panel);
  EXPECT_EQ(copy->GetNode().GetName(), "Original");
  EXPECT_EQ(copy->GetTransform().GetParent(), nullptr);
  // The copy has no parent but keeps its place in the world: 10 from the parent plus 1 of its own
  // gives 11.
  EXPECT_EQ(copy->GetTransform().GetPosition(), (Vector3{11, 0, 0}));
  // References out of the tree stay as they were, and those within it are moved to the copied
  // nodes.
  EXPECT_EQ(copy->content, parent);
  EXPECT_NE(copy->title, panel->title);
  EXPECT_EQ(copy->title, copy->GetNode().GetComponentBelow<Label>());
  // The original had 3, but runs is not authored and so is not carried over.
  EXPECT_EQ(copy->title->runs, 0);
  // A position given by the caller replaces the one of the original.
  EXPECT_EQ(Instantiate(Ref<SceneNode>(original), {5, 0, 0}, {})->GetTransform().GetPosition(),
            (Vector3{5, 0, 0}));
}

}  // namespace

#include "engine/panels/null/NullPanels.h"
#include "engine/scene/Host.h"

using namespace GantryEngine;

namespace {

/// Edits a number and a name.
class Cheats : public Component, public PanelOwner {
public:
  void OnPanel(Panels& panels) override {
    const PanelStyle& button = panels.skin.button;
    panels.BeginArea({10, 10, 500, 900});
    panels.BeginRow();
    if (panels.Button("-100", button)) gold -= 100;
    panels.Label("Gold: " + std::to_string(gold), panels.skin.label);
    if (panels.Button("+100", button)) gold += 100;
    panels.EndRow();
    name = panels.TextField(name, panels.skin.textField);
    panels.enabled = false;
    if (panels.Button("Locked", button)) gold = 0;
    if (gold > 200) throw std::runtime_error("too rich");  // leaves the area open
    panels.EndArea();
  }

  int gold = 50;
  std::string name = "Ann";
};

using Rows = std::vector<std::vector<std::string>>;

TEST(Panels, AreDrivenByTheirTexts) {
  Host host;
  NullPanels& panels = static_cast<NullPanels&>(AddPanels(host, std::make_unique<NullPanels>()));
  const auto cheats = SceneNode::Create("cheats")->AddComponent<Cheats>();
  const auto other = SceneNode::Create("other")->AddComponent<Cheats>();
  other->SetEnabled(false);
  panels.Press("+100");
  panels.Enter("Ann", "Bob");
  host.RunFrame(0.1F);
  EXPECT_EQ(cheats->gold, 150);
  panels.Press("Locked");
  host.RunFrame(0.1F);
  EXPECT_EQ(panels.rows, (Rows{{"-100", "Gold: 150", "+100"}, {"Bob"}, {"Locked"}}));

  other->SetEnabled(true);
  panels.Press("+100", 1);
  host.RunFrame(0.1F);
  EXPECT_EQ(cheats->gold, 150);
  EXPECT_EQ(other->gold, 150);
  cheats->gold = 300;  // its fault must not reach the other one
  host.RunFrame(0.1F);
  EXPECT_EQ(panels.rows.size(), 6U);
}

}  // namespace

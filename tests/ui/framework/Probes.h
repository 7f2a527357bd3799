/*
 * Gives UI tests elements that tell a single global handler which of their hooks is running, along
 * with a small library of templates built from them. The probe classes are registered under the
 * names that the templates use, so a test shows an element by name and the handler hears it live
 * and die. The handler is shared by the whole program, so a test installs its own and the fixture
 * clears it at the end. A popup with typed parameters and a list of numbered rows cover what plain
 * probes can't.
 */
#pragma once

// Elements and a list that report every hook to the test, and their templates.

#include "tests/ui/framework/UITest.h"
#include "ui/framework/widgets/ItemsContainerUI.h"

namespace Solvane {

/// Called in every hook of a probe, with the hook's name.
inline std::function<void(UIBase&, const std::string&)> onProbeHook;

// Sits between the real class and its hooks. OnOpening and OnClosing report before the base does
// its work, the other hooks that call the base report after it. A handler that throws in OnOpening
// therefore keeps the base's part from running.
template <class Kind>
class Probe : public Kind {
public:
  static void Describe(Class<Probe>& c) {
    // Builds the name that templates refer to: Probe<UIMessage> becomes "ProbeUIMessage".
    c.Name("Probe" + std::string(TypeOf<Kind>().GetShortName())).template Extends<Kind>();
  }
  void OnEnable() override { Report("OnEnable"); }
  void OnDisable() override { Report("OnDisable"); }

protected:
  void OnAwake() override { Kind::OnAwake(), Report("OnAwake"); }
  void OnInit(const UIBaseParameters* parameters) override { Kind::OnInit(parameters), Report("OnInit"); }
  void OnOpening() override { Report("OnOpening"), Kind::OnOpening(); }
  void OnOpen() override { Kind::OnOpen(), Report("OnOpen"); }
  void OnClosing() override { Report("OnClosing"), Kind::OnClosing(); }
  void OnWillClose() override { Report("OnWillClose"); }
  void OnClose() override { Kind::OnClose(), Report("OnClose"); }
  void OnUIClosed() override { Report("OnUIClosed"); }

  void Report(const std::string& hook) {
    // Works on a copy, so the running handler stays alive even if it replaces or clears the global
    // one. With no handler set, nothing happens.
    if (const auto handler = onProbeHook) handler(*this, hook);
  }
};

/// A probe of a screen or popup, which also hear keys and buttons.
template <class Kind>
class InputProbe final : public Probe<Kind> {
public:
  // Describes the class as a direct extension of Kind, since Probe<UIScreen> and Probe<UIPopup>
  // are not registered themselves.
  static void Describe(Class<InputProbe>& c) {
    c.Name("Probe" + std::string(TypeOf<Kind>().GetShortName())).template Extends<Kind>();
  }

private:
  void OnEscapePressed() override { this->Report("OnEscapePressed"); }
  void OnButtonPress(Button&) override { this->Report("OnButtonPress"); }
};

struct PriceParameters : UIPopupParameters {
  explicit PriceParameters(int value) : price(value) {}
  int price;
};

class PricePopup final : public UIPopupWith<PriceParameters> {
public:
  static void Describe(Class<PricePopup>& c) { c.Name("PricePopup").Extends<UIPopup>(); }
  int price = 0;

private:
  // Keeps the price where a test can read it; it stays 0 if the typed parameters never arrive.
  void OnPopupInit(const PriceParameters& parameters) override { price = parameters.price; }
  // Refuses Cancel and lets other results through, so a test can see a close being turned down.
  bool ValidateClosePopup(UIPopupResult closeResult) override { return closeResult != UIPopupResult::Cancel; }
};

class NumberRow final : public ItemUI<int> {
public:
  static void Describe(Class<NumberRow>& c) { c.Name("NumberRow").Extends<ItemUI>(); }

private:
  // Shows in the node's name which item the row was given: 3 becomes "Row3".
  void OnInit() override { GetNode().SetName("Row" + std::to_string(item)); }
};

class NumberList final : public ItemsContainerFromBlueprintUI<int, NumberRow> {
public:
  static void Describe(Class<NumberList>& c) {
    c.Name("NumberList").Extends<ItemsContainerFromBlueprintUI>();
  }
};

// The templates below name these classes, so they have to be registered before one of those
// templates is read.
inline void RegisterProbes(Registry& r) {
  r.Add<InputProbe<UIScreen>>();
  r.Add<InputProbe<UIPopup>>();
  r.Add<Probe<UITooltip>>();
  r.Add<Probe<UIMessage>>();
  r.Add<Probe<UITutorialWidget>>();
  r.Add<PricePopup>();
  r.Add<NumberRow>();
  r.Add<NumberList>();
}

class ProbeTest : public UITest {
protected:
  ProbeTest() : UITest({RegisterProbes}, GetTemplates()) {}
  // A recorded handler captures the fixture. Clearing it here, before `heard` and the base go,
  // keeps hooks that run during teardown from reaching a dead object.
  ~ProbeTest() override { onProbeHook = nullptr; }

  /// Lists the element's name in `heard` for every call of one hook.
  void Record(const std::string& wanted) {
    // Replaces the handler before it, so one hook is recorded at a time.
    onProbeHook = [this, wanted](UIBase& element, const std::string& hook) {
      if (hook == wanted) heard.push_back(element.GetNode().GetName());
    };
  }

  Lines heard;

private:
  static Files GetTemplates() {
    // Variants share a base: Shop is Home under another name, and Sure is Ask without intro and
    // outro, so it opens and closes at once. Note has no blocker, Plain lacks a popup component,
    // and Chest has a panel with its own camera between two ordinary ones, which spreads it over
    // several canvases.
    return {
        {"Panel.template", R"({"Solvane.UI.UIPanel": {}, "children": {"Ok": {"Image": {}, "Button": {}}}})"},
        {"Row.template", R"({"NumberRow": {}, "children": {"Play": {"Button": {}}}})"},
        {"UI/Screens/Home.template",
         R"({"ProbeUIScreen": {}, "children": {"Panel": {"template": "Panel"}}})"},
        {"UI/Screens/Shop.template", R"({"template": "UI/Screens/Home"})"},
        {"UI/Screens/Controls.template",
         R"({"ProbeUIScreen": {}, "children": {"Panel": {"Solvane.UI.UIPanel": {},
           "children": {
             "Card": {"Image": {}, "Solvane.UI.ClickEventListener": {}, "Solvane.UI.DragEventsListener": {},
                      "Solvane.UI.InteractableId": {"Id": "Ace"}},
             "Sound": {"position": [0, 300, 0], "RectTransform": {}, "Solvane.UI.UIDoubleButtonToggle": {}, "children": {
               "on": {"Image": {}, "Button": {}}, "off": {"Image": {}, "Button": {}}}},
             "List": {"active": false, "NumberList": {"container": ".", "uiItemBlueprint": {"template": "Row"}},
                      "children": {"Sample": {}}}}}}})"},
        {"UI/Popups/Ask.template", R"({"ProbeUIPopup": {"okButton": "Panel/Ok", "closeOnEscapePressed": true,
           "closeOnBlockerClicked": true}, "children": {"Panel": {"template": "Panel"}}})"},
        {"UI/Popups/Sure.template",
         R"({"template": "UI/Popups/Ask", "ProbeUIPopup": {"introDuration": 0, "outroDuration": 0}})"},
        {"UI/Popups/Note.template", R"({"ProbeUIPopup": {"useBlocker": false}})"},
        {"UI/Popups/Price.template", R"({"PricePopup": {}})"},
        {"UI/Popups/Plain.template", "{}"},
        {"UI/Popups/Chest.template", R"({"ProbeUIPopup": {"fullScreen": true}, "children": {
           "Back": {"Solvane.UI.UIPanel": {}},
           "Model": {"Solvane.UI.UIPanel": {"customCamera": "Camera"}, "children": {"Camera": {"Camera": {}}}},
           "Front": {"Solvane.UI.UIPanel": {}}}})"},
        {"UI/Tooltips/Tip.template", R"({"RectTransform": {"pivot": [0.5, 0], "ownSize": [400, 200]},
           "ProbeUITooltip": {"mainContainer": "All", "body": "All/Body", "triangle": "All/Triangle"},
           "children": {"All": {"RectTransform": {}, "children": {
             "Body": {"RectTransform": {"ownSize": [0, 180], "offset": [0, 10]}, "HorizontalLayout": {},
                      "ContentSize": {"vertical": false}, "children": {"Plate": {"RectTransform": {"ownSize": [400, 180]}}}},
             "Triangle": {"RectTransform": {"offset": [0, -90]}}}}}})"},
        {"UI/Messages/Hello.template", R"({"ProbeUIMessage": {}})"},
        {"UI/Tutorial/Hand.template", R"({"ProbeUITutorialWidget": {}})"},
        {"UI/Tutorial/Target.template",
         R"({"Solvane.Tweening.TweenCanvasGroupAlpha": {"From": 0, "Duration": 0.5},
           "TutorialTargetWidget": {"alphaTween": "."}})"},
    };
  }
};

}  // namespace Solvane

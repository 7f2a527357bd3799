/*
 * Draws developer panels through Dear ImGui, in one bare window over the whole display. Take
 * gathers input between passes; Begin hands it over and starts a frame, the owners' calls fill it,
 * and End renders it and tells the window whether a text field wants typing. PanelLayout decides
 * where the flowing controls stand: Add asks it for a place, and a control that has none yet is
 * left out of the pass. What must outlast a pass, such as covered areas, scroll positions and
 * waiting keys, is kept in the object.
 */
#include "engine/panels/imgui/ImGuiPanels.h"

#include <cfloat>
#include <cmath>
#include <deque>
#include <imgui/imgui.h>
#include <map>
#include <set>

#include "engine/device/Device.h"
#include "engine/panels/imgui/ImGuiPicture.h"
#include "engine/panels/imgui/PanelLayout.h"
#include "engine/scene/Time.h"
#include "engine/window/Window.h"

namespace GantryEngine {

namespace {

using Kind = PanelLayout::Kind;

// Scroll views don't use these flags, since NoDecoration would hide their scrollbar.
constexpr ImGuiWindowFlags BARE = ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoBackground |
                                  ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoSavedSettings;
constexpr float PADDING = 0.4F;  // beside a text, in parts of its size

/// Ends a line for the eye only, and is taken out again: nobody types the first letter, nor is it seen.
constexpr std::string_view LINE_BREAK = "\r\n";

// A '\n' by itself is the text's own line end and stays. With "ab\r\ncd" the first round copies
// "ab" and steps from 0 to 4, the second copies "cd" and steps past the end, which stops the loop.
std::string Unbreak(std::string_view text) {
  std::string whole;
  for (std::size_t at = 0; at < text.size();) {
    const std::size_t end = std::min(text.find(LINE_BREAK, at), text.size());
    whole += text.substr(at, end - at);
    at = end + LINE_BREAK.size();
  }
  return whole;
}

// The alpha multiplies the color's own: a plate of 0.95 drawn at 0.4 gets 0.38.
ImU32 Pack(Color color, float alpha = 1) {
  return ImGui::ColorConvertFloat4ToU32({color.r, color.g, color.b, color.a * alpha});
}

/// The keys that text fields act on. What they write comes as a text.
constexpr std::pair<Key, ImGuiKey> KEYS[] = {{Key::Backspace, ImGuiKey_Backspace},
                                             {Key::Delete, ImGuiKey_Delete},
                                             {Key::Enter, ImGuiKey_Enter},
                                             {Key::Escape, ImGuiKey_Escape},
                                             {Key::Left, ImGuiKey_LeftArrow},
                                             {Key::Right, ImGuiKey_RightArrow},
                                             {Key::Up, ImGuiKey_UpArrow},
                                             {Key::Down, ImGuiKey_DownArrow},
                                             {Key::Home, ImGuiKey_Home},
                                             {Key::End, ImGuiKey_End},
                                             {Key{'a'}, ImGuiKey_A},
                                             {Key{'c'}, ImGuiKey_C},
                                             {Key{'v'}, ImGuiKey_V},
                                             {Key{'x'}, ImGuiKey_X}};

/// Dear ImGui 1.86 knows only an array of keys, and 1.92 only events.
void SetKey(Key key, bool down) {
  ImGuiIO& io = ImGui::GetIO();
  // A key that the table lacks changes nothing in Dear ImGui, except Control and Shift, which go
  // in as modifiers.
  const auto* const found = std::ranges::find(KEYS, key, &std::pair<Key, ImGuiKey>::first);
#if IMGUI_VERSION_NUM >= 18900
  if (key == Key::Control) io.AddKeyEvent(ImGuiMod_Ctrl, down);
  if (key == Key::Shift) io.AddKeyEvent(ImGuiMod_Shift, down);
  if (found != std::end(KEYS)) io.AddKeyEvent(found->second, down);
#else
  if (key == Key::Control) io.KeyCtrl = down;
  if (key == Key::Shift) io.KeyShift = down;
  if (found != std::end(KEYS)) io.KeysDown[found->second] = down;
#endif
}

/// The size that a font was made with.
float GetSize(const ImFont& font) {
#if IMGUI_VERSION_NUM >= 19200
  return font.LegacySize;
#else
  return font.FontSize;
#endif
}

// Returning 1 discards the letter. With a list, letters from 128 on are refused before the cast to
// char, which would cut them down to others: 0x130 would turn into 0x30, the digit 0, and pass as
// a number.
int FilterLetter(ImGuiInputTextCallbackData* data) {
  const auto& allowed = *static_cast<const std::string_view*>(data->UserData);
  const bool fits =
      allowed.empty() || (data->EventChar < 128 && allowed.find(char(data->EventChar)) != allowed.npos);
  return fits ? 0 : 1;
}

class ImGuiPanels final : public Panels {
public:
  ImGuiPanels(GraphicsDevice& device, Window& ownWindow);
  ~ImGuiPanels() override { ImGui::DestroyContext(context); }

  void BeginArea(Rect place) override;
  void EndArea() override { Close(Kind::Area); }
  void BeginRow() override;
  void EndRow() override { Close(Kind::Row); }
  void BeginColumn(PanelSize size) override { layout.Open(Kind::Column, size); }
  void EndColumn() override { Close(Kind::Column); }
  Vector2 BeginScroll(Vector2 position) override;
  void EndScroll() override { Close(Kind::Scroll); }

  void Space(float pixels) override;
  void FlexibleSpace() override { layout.Add(Kind::Flexible, {}); }
  void Label(const std::string& text, const PanelStyle& style, PanelSize size) override;
  bool Button(const std::string& text, const PanelStyle& style, PanelSize size) override;
  std::string TextField(const std::string& text, const PanelStyle& style, PanelSize size, int maxLength,
                        std::string_view allowed) override;
  std::string TextArea(const std::string& text, const PanelStyle& style, PanelSize size) override;
  void Box(const PanelStyle& style, PanelSize size) override;
  void Label(Rect place, const std::string& text, const PanelStyle& style) override;
  void Box(Rect place, const PanelStyle& style) override;

  bool Take(const WindowEvent& event) override;

private:
  void Begin() override;
  void EndOwner() override;
  void End() override;
  void Close(Kind kind);
  /// Hands queued typing to Dear ImGui, up to the first change of a key: it samples keys once a pass, and
  /// would miss one that goes down and up in between.
  void PassOnTyping();

  ImFont* GetFont(const PanelStyle& style) const { return picture.GetFont(style.bold); }
  Vector2 Measure(const std::string& text, const PanelStyle& style);
  /// Where a control stands on the screen, once that is known.
  std::optional<Rect> Add(const PanelStyle& style, PanelSize size, Vector2 natural);
  /// Adds a control that was just placed to the list of this pass.
  void Record(PanelControl::Kind kind, const std::string& text, Rect place);
  /// Breaks a text at its spaces into lines of at most a width; a longer word keeps a line of its own.
  std::string Wrap(const std::string& text, const PanelStyle& style, float width);
  void Write(const std::string& text, Rect place, const PanelStyle& style);
  std::string Edit(const std::string& text, Rect place, const PanelStyle& style, int maxLength,
                   std::string_view allowed, bool severalLines);
  std::string Break(const std::string& text, const PanelStyle& style, float width) const;

  Window& window;
  // Declared before the picture, so that a context exists when the picture's constructor runs.
  ImGuiContext* context;
  ImGuiPicture picture;
  PanelLayout layout;
  int fontSize = 16;                      // the largest one so far
  bool held = false;                      // the pointer is down
  bool touched = false;                   // it was down since the last pass, if only for a moment
  std::vector<Rect> covered;              // by the areas of the last pass
  std::vector<Rect> covering;             // of this one
  std::map<std::size_t, float> scrolled;  // what the owners of scroll views were told
  std::deque<WindowEvent> typed;          // keys and texts that wait for their pass
  std::set<Key> pressed;                  // the keys that Dear ImGui knows to be down
  std::string clipboard;                  // what was pasted last, since Dear ImGui keeps no copy
  // Whether a text field had the focus at the end of the last pass. Take decides by it who gets
  // the keys.
  bool typing = false;
  int row = 0, openRows = 0;  // the number of the latest row, and how many are nested in it
};

// --- The pass ---

ImGuiPanels::ImGuiPanels(GraphicsDevice& device, Window& ownWindow)
    : window(ownWindow), context(ImGui::CreateContext()), picture(device) {
  ImGuiIO& io = ImGui::GetIO();
  // Otherwise Dear ImGui would write its window settings to a file in the working directory.
  io.IniFilename = nullptr;
#if IMGUI_VERSION_NUM >= 18900
  io.ConfigInputTrickleEventQueue = false;  // PassOnTyping spreads the keys over the passes
#else
  // These versions find a key's state through this map. Mapping each key to itself lets SetKey
  // index KeysDown with the same constant.
  for (const auto& [ours, theirs] : KEYS) io.KeyMap[theirs] = theirs;
#endif
  io.ClipboardUserData = &clipboard;
  io.GetClipboardTextFn = [](void* text) {
    return (*static_cast<std::string*>(text) = GetDevice().GetClipboard()).c_str();
  };
  // Text copied from a text area contains the breaks that were added for display, and they must
  // not reach other programs.
  io.SetClipboardTextFn = [](void*, const char* text) { GetDevice().SetClipboard(Unbreak(text)); };
  ImGuiStyle& style = ImGui::GetStyle();
  style.WindowPadding = style.ItemSpacing = {0, 0};
  style.WindowBorderSize = style.ChildBorderSize = 0;
}

void ImGuiPanels::Begin() {
  ImGuiIO& io = ImGui::GetIO();
  io.DisplaySize = {float(window.GetWidth()), float(window.GetHeight())};
  // Dear ImGui asserts that time advances between frames, so a step of zero is raised a little.
  io.DeltaTime = std::max(GetTime().GetUnscaledDeltaTime(), 0.0001F);
  // A press and release between two passes leaves `held` false but `touched` true: the button is
  // down in this pass and up in the next, which makes a click. The exchange stands on the left so
  // that it also runs while the pointer is held.
  io.MouseDown[0] = std::exchange(touched, false) || held;
  PassOnTyping();
  // A larger size that Measure met in the last pass is taken up here, before NewFrame, because
  // older versions lock the font atlas during a frame.
  picture.SetFontSize(fontSize);
  ImGui::NewFrame();
  ImGui::SetNextWindowPos({0, 0});
  ImGui::SetNextWindowSize(io.DisplaySize);
  ImGui::Begin("Panels", nullptr, BARE);
}

// Areas and scroll views are child windows, whose begin and end must pair up. Closing them from
// the inside out keeps the next owner's controls from landing in what this one left open.
void ImGuiPanels::EndOwner() {
  while (layout.GetDepth() > 0) Close(layout.GetInnermost());
}

void ImGuiPanels::End() {
  ImGui::End();
  // Dear ImGui misses a field that is gone only in the next pass, and after an empty one there is none.
  const bool writing = ImGui::GetIO().WantTextInput && layout.GetCount() > 0;
  layout.Finish();
  // Take runs before the next layout exists, so it has to judge by these areas. The exchange also
  // empties the list for the next pass.
  covered = std::exchange(covering, {});
  ImGui::Render();
  picture.Draw(*ImGui::GetDrawData());

  // The window hears of changes alone: a second pass with the same answer returns here.
  if (std::exchange(typing, writing) == writing) return;
  if (writing)
    window.StartTextInput();
  else
    window.StopTextInput();
}

void ImGuiPanels::PassOnTyping() {
  ImGuiIO& io = ImGui::GetIO();
  while (!typed.empty()) {
    const WindowEvent event = std::move(typed.front());
    typed.pop_front();
    if (event.kind == WindowEvent::Kind::Text) {
      io.AddInputCharactersUTF8(event.text.c_str());
      continue;
    }
    const bool down = event.kind == WindowEvent::Kind::KeyDown;
    SetKey(event.key, down);
    // Down A, text "a", up A, down B take three passes: the first ends after down A, the second
    // passes on the text and up A, the third down B. A key that repeats while held is in the set
    // already, so it doesn't end the pass's share.
    if (down ? pressed.insert(event.key).second : pressed.erase(event.key) > 0) return;
  }
}

bool ImGuiPanels::Take(const WindowEvent& event) {
  using enum WindowEvent::Kind;
  ImGuiIO& io = ImGui::GetIO();
  // Events count from the bottom, panels from the top: at a height of 600, y = 100 becomes 500.
  const Vector2 place{event.position.x, float(window.GetHeight()) - event.position.y};
  const bool covers =
      std::ranges::any_of(covered, [place](const Rect& area) { return area.Contains(place); });
  switch (event.kind) {
    case PointerDown:
    case PointerMove:
    case PointerUp:
      // Dear ImGui knows one mouse, so further fingers pass through to others.
      if (event.pointer != 0) return false;
      io.MousePos = {place.x, place.y};
      if (event.kind == PointerDown) held = touched = true;
      if (event.kind == PointerUp) held = false;
      // Moves and releases go on even over a panel, so that a drag begun elsewhere still gets its
      // end.
      return covers && event.kind == PointerDown;
    // Several turns of the wheel between two passes add up; Dear ImGui clears the sum at the end
    // of its frame.
    case Scroll: io.MouseWheel += event.scroll.y; return covers;
    case Text:
    case KeyDown:
    case KeyUp:
      // While a field has the focus, events wait here for Begin. Otherwise the loop empties the
      // queue at once; it takes several calls, since each one stops at a key's change.
      typed.push_back(event);
      while (!typing && !typed.empty()) PassOnTyping();  // there may be no pass to do it
      // A release is passed on even while typing, since the key may have gone down before the
      // field got the focus.
      return typing && event.kind != KeyUp;
    default: return false;
  }
}

// --- Layout ---

void ImGuiPanels::BeginArea(Rect place) {
  layout.Open(Kind::Area, {place.width, place.height});
  covering.push_back(place);
  // What was drawn earlier lies below this area. The test takes the center of a control's view,
  // not of the control, so that controls sharing a view go or stay together: a view at {100, 100,
  // 200, 100} has its center at (200, 150) and is dropped under an area {0, 0, 400, 300}.
  std::erase_if(controls,
                [place](const PanelControl& below) { return place.Contains(below.view.GetCenter()); });
  ImGui::SetCursorScreenPos({place.x, place.y});
  ImGui::BeginChild(ImGuiID(layout.GetCount()), {place.width, place.height}, false, BARE);
}

void ImGuiPanels::BeginRow() {
  // Nested rows keep the number of the outermost, so that two buttons in a column inside a row
  // share it as well.
  if (openRows++ == 0) ++row;
  layout.Open(Kind::Row);
}

Vector2 ImGuiPanels::BeginScroll(Vector2 position) {
  layout.scrollbarWidth = skin.verticalScrollbar.fixedWidth;
  // A view without a place still needs a child window, since Close ends one in any case. It gets
  // one pixel, because Dear ImGui reads a size of 0 as all the space that is left.
  const Rect place = layout.Open(Kind::Scroll).value_or(Rect{0, 0, 1, 1});
  ImGui::PushStyleVar(ImGuiStyleVar_ScrollbarSize, layout.scrollbarWidth);
  ImGui::PushStyleColor(ImGuiCol_ScrollbarBg, Pack(skin.verticalScrollbar.background));
  ImGui::PushStyleColor(ImGuiCol_ScrollbarGrab, Pack(skin.verticalScrollbarThumb.background));
  ImGui::SetCursorPos({place.x, place.y});
  ImGui::BeginChild(ImGuiID(layout.GetCount()), {place.width, place.height}, false,
                    ImGuiWindowFlags_NoBackground);
  // BeginChild has drawn the scrollbar by now, so the style can go before the contents come.
  ImGui::PopStyleColor(2);
  ImGui::PopStyleVar();
  // What the owner was told last is where the view stands; anything else is where it wants it to go.
  float& told = scrolled[layout.GetCount()];
  // Say 40 was told last. If the owner passes 40 and the wheel has moved the view to 70, it gets
  // 70. If it passes 0, the view is sent there and 0 is returned, as GetScrollY would still give
  // the old position in this pass.
  if (position.y != told) ImGui::SetScrollY(position.y);
  return {0, told = position.y != told ? position.y : ImGui::GetScrollY()};
}

void ImGuiPanels::Close(Kind kind) {
  // Rows and columns exist in the layout alone and have no child window to end.
  if (kind == Kind::Scroll || kind == Kind::Area) ImGui::EndChild();
  if (kind == Kind::Row) --openRows;
  layout.Close();
}

void ImGuiPanels::Space(float pixels) {
  // A space extends along its container: in a row it takes width, elsewhere height. The depth is
  // tested first because outside of everything there is no innermost container.
  const bool beside = layout.GetDepth() > 0 && layout.GetInnermost() == Kind::Row;
  layout.Add(Kind::Space, {}, beside ? Vector2{pixels, 0} : Vector2{0, pixels});
}

// --- Controls ---

Vector2 ImGuiPanels::Measure(const std::string& text, const PanelStyle& style) {
  fontSize = std::max(fontSize, style.fontSize);
  const ImVec2 size = GetFont(style)->CalcTextSizeA(float(style.fontSize), FLT_MAX, 0, text.c_str());
  return {size.x, size.y};
}

std::optional<Rect> ImGuiPanels::Add(const PanelStyle& style, PanelSize size, Vector2 natural) {
  // The caller's size goes before the style's. If both are 0, the layout is left with the natural
  // size.
  if (size.width <= 0) size.width = style.fixedWidth;
  if (size.height <= 0) size.height = style.fixedHeight;
  auto place = layout.Add(Kind::Control, size, natural);
  if (!place) return {};
  // The layout's place counts from the current child window. The cursor turns it into screen
  // coordinates, which the draw list needs, with the scrolling taken into account.
  ImGui::SetCursorPos({place->x, place->y});
  const ImVec2 corner = ImGui::GetCursorScreenPos();
  // Makes what scrolls as high as its content.
  ImGui::Dummy({place->width, place->height});
  // Dummy has moved the cursor on; a button or field that follows must start at the same corner.
  ImGui::SetCursorScreenPos(corner);
  return Rect{corner.x, corner.y, place->width, place->height};
}

void ImGuiPanels::Record(PanelControl::Kind kind, const std::string& text, Rect place) {
  // Outside a row, a control stands alone and gets a number of its own.
  if (openRows == 0) ++row;
  const ImVec2 corner = ImGui::GetWindowPos(), size = ImGui::GetWindowSize();
  // The owner is filled in by Draw once OnPanel has returned. The view is the current child
  // window, or the whole display outside an area.
  controls.push_back({kind, text, nullptr, row, enabled, place, {corner.x, corner.y, size.x, size.y}});
}

// Each space is tried with the word behind it. For "aa bb cc" and room for five letters, "aa bb"
// fits at the first space; at the second, "aa bb cc" doesn't, so that space becomes the line end
// and the next line starts at "cc". Replacing a letter with another keeps the positions in both
// strings equal.
std::string ImGuiPanels::Wrap(const std::string& text, const PanelStyle& style, float width) {
  std::string lines = text;
  std::size_t start = 0;
  for (std::size_t space = text.find(' '); space != text.npos; space = text.find(' ', space + 1)) {
    if (Measure(text.substr(start, text.find(' ', space + 1) - start), style).x <= width) continue;
    lines[space] = '\n';
    start = space + 1;
  }
  return lines;
}

void ImGuiPanels::Write(const std::string& whole, Rect place, const PanelStyle& style) {
  // A long text wraps, and shrinks until it fits.
  std::string text = whole;
  float scale = std::clamp(place.width / std::max(1.0F, Measure(text, style).x), 0.05F, 1.0F);
  // The scale so far lets the text fit on one line, and wrapping is tried from full size down to
  // it. A text of size 16 and width 200 in a place of 100 by 40 would need 0.5; if its halves fit
  // the width, two lines at full size are 32 high, and are taken. Raising `scale` to `tried` ends
  // the loop.
  for (float tried = 1; tried > scale; tried *= 0.93F) {
    std::string wrapped = Wrap(whole, style, place.width / tried);
    const Vector2 needed = Measure(wrapped, style) * tried;
    if (needed.x > place.width || needed.y > place.height) continue;
    text = std::move(wrapped);
    scale = tried;
  }
  const float size = float(style.fontSize) * scale;
  const auto lines = std::count(text.begin(), text.end(), '\n') + 1;
  // The part says how much of the free height goes above the text: 40 pixels with two lines of 16
  // leave 8, and at 0.5 the text starts 4 down.
  float y = place.y + (place.height - size * float(lines)) * VerticalPart(style.anchor);
  for (std::size_t start = 0; start <= text.size(); y += size) {
    const std::size_t end = std::min(text.find('\n', start), text.size());
    const std::string line = text.substr(start, end - start);
    start = end + 1;
    const float width = GetFont(style)->CalcTextSizeA(size, FLT_MAX, 0, line.c_str()).x;
    const float x = place.x + (place.width - width) * HorizontalPart(style.anchor);
    // Whole pixels keep the letters sharp.
    ImGui::GetWindowDrawList()->AddText(GetFont(style), size, {std::round(x), std::round(y)},
                                        Pack(style.textColor), line.c_str());
  }
}

// A label at a fixed place bypasses the layout and is not recorded. The flowing one ends up here
// after it has done both.
void ImGuiPanels::Label(Rect place, const std::string& text, const PanelStyle& style) {
  Box(place, style);
  Write(text, place, style);
}

void ImGuiPanels::Box(Rect place, const PanelStyle& style) {
  ImGui::GetWindowDrawList()->AddRectFilled({place.x, place.y}, {place.GetXMax(), place.GetYMax()},
                                            Pack(style.background));
}

void ImGuiPanels::Label(const std::string& text, const PanelStyle& style, PanelSize size) {
  const auto place = Add(style, size, Measure(text, style));
  if (!place) return;
  Record(PanelControl::Kind::Label, text, *place);
  Label(*place, text, style);
}

void ImGuiPanels::Box(const PanelStyle& style, PanelSize size) {
  if (const auto place = Add(style, size, {})) Box(*place, style);
}

bool ImGuiPanels::Button(const std::string& text, const PanelStyle& style, PanelSize size) {
  // At font size 16 this adds 12.8 to the width and 6.4 to the height.
  const Vector2 natural = Measure(text, style) + Vector2{2, 1} * (PADDING * float(style.fontSize));
  const auto place = Add(style, size, natural);
  if (!place) return false;
  Record(PanelControl::Kind::Button, text, *place);
  // All buttons have the same name, so the layout's count tells them apart. A press and its
  // release must find the same count, or there is no click.
  ImGui::PushID(int(layout.GetCount()));
  // The call stands before `enabled`, so that a disabled button remains an item for Dear ImGui but
  // reports no click.
  const bool clicked = ImGui::InvisibleButton("button", {place->width, place->height}) && enabled;
  ImGui::PopID();
  const bool pressed = ImGui::IsItemActive() && enabled;
  const float alpha = enabled ? 1 : 0.4F;
  // Font size 16 gives 1.6: neighbouring plates stand 1.6 apart, and the text keeps 3.2 from
  // either side of its place.
  const float margin = float(style.fontSize) * 0.1F;
  const Color color = pressed ? Color::Lerp(style.background, WHITE, 0.2F) : style.background;
  // The plate is a little narrower than its place, so that neighbours in a row stand apart.
  ImGui::GetWindowDrawList()->AddRectFilled({place->x + margin / 2, place->y},
                                            {place->GetXMax() - margin / 2, place->GetYMax()},
                                            Pack(color, alpha), 2 * margin);
  Write(text, {place->x + 2 * margin, place->y, place->width - 4 * margin, place->height}, style);
  return clicked;
}

std::string ImGuiPanels::Edit(const std::string& text, Rect place, const PanelStyle& style, int maxLength,
                              std::string_view allowed, bool severalLines) {
  std::string edited = text;
  // The buffer needs one byte for the terminator. A text that is already longer than the limit is
  // not cut: five bytes with a limit of 3 get a buffer of 6.
  edited.resize(std::max(text.size(), std::size_t(maxLength)) + 1);
  const float height = float(style.fontSize);
  const float free = std::max(0.0F, place.width - Measure(text, style).x);
  // Dear ImGui has no alignment for fields, so the padding shifts the text: 60 pixels of text in
  // 200 leave 140, and a part of 0.5 moves it by 70.
  const float left = severalLines ? 0 : std::max(PADDING * height, free * HorizontalPart(style.anchor));
  ImGui::PushStyleVar(ImGuiStyleVar_FramePadding, {left, severalLines ? 0 : (place.height - height) / 2});
  ImGui::PushStyleColor(ImGuiCol_FrameBg, Pack(style.background));
  ImGui::PushStyleColor(ImGuiCol_Text, Pack(style.textColor));
  ImFont& font = *GetFont(style);
  font.Scale = height / GetSize(font);  // the window's own scale misses text areas in Dear ImGui 1.92
  ImGui::PushFont(&font);
  ImGui::PushID(int(layout.GetCount()));
  ImGuiInputTextFlags flags = enabled ? 0 : ImGuiInputTextFlags_ReadOnly;
  if (severalLines) {
    ImGui::InputTextMultiline("##text", edited.data(), edited.size(), {place.width, place.height}, flags);
  } else {
    flags |= ImGuiInputTextFlags_CallbackCharFilter;
    if (!allowed.empty()) flags |= ImGuiInputTextFlags_AutoSelectAll;  // a number is typed anew
    ImGui::SetNextItemWidth(place.width);
    ImGui::InputText("##text", edited.data(), edited.size(), flags, &FilterLetter, &allowed);
  }
  ImGui::PopID();
  // The font is shared with other controls, so its scale must not outlast the field. It is reset
  // before PopFont, which works out the size of the font beneath, perhaps the same one.
  font.Scale = 1;
  ImGui::PopFont();
  ImGui::PopStyleColor(2);
  ImGui::PopStyleVar();
  // The buffer is longer than its text; going through c_str ends the result at the terminator.
  return edited.c_str();
}

std::string ImGuiPanels::TextField(const std::string& text, const PanelStyle& style, PanelSize size,
                                   int maxLength, std::string_view allowed) {
  const auto place = Add(style, size, Measure(text, style) * 1.4F);
  // The owner stores what it gets back, so a field without a place must return the text unchanged.
  if (!place) return text;
  Record(PanelControl::Kind::Field, text, *place);
  return Edit(text, *place, style, maxLength, allowed, false);
}

std::string ImGuiPanels::TextArea(const std::string& text, const PanelStyle& style, PanelSize size) {
  const auto place = Add(style, size, {});
  if (!place) return text;
  Record(PanelControl::Kind::Field, text, *place);
  std::string lines = Break(text, style, place->width);
  const auto count = std::count(lines.begin(), lines.end(), '\n') + 2;  // with one to write on
  // The height depends on the lines, and these on the width, which is known only after Add. So the
  // natural size is handed in late: three lines hold two '\n', which makes 4 lines, or 64 pixels
  // at size 16.
  layout.SetNatural({0, float(count * style.fontSize)});
  // The limit is worked out anew in each pass, so there is room for 1000 more bytes every time.
  return Unbreak(Edit(lines, *place, style, int(lines.size()) + 1000, {}, true));
}

// Copies the whole text and adds breaks where Dear ImGui would wrap it. If "aa bb" has room for
// one word, it becomes "aa ", a break and "bb"; the space is kept, since Unbreak removes just the
// break.
std::string ImGuiPanels::Break(const std::string& text, const PanelStyle& style, float width) const {
  ImFont& font = *GetFont(style);
  std::string lines;
  const char* const end = text.data() + text.size();
  for (const char* at = text.data(); at < end;) {
    const char* const lineEnd = std::find(at, end, '\n');
    const char* next = font.CalcWordWrapPositionA(float(style.fontSize) / GetSize(font), at, lineEnd, width);
    // An empty line comes here as well: `lineEnd` is then `at` itself, and copying its '\n' below
    // moves on, so the loop can't stall.
    if (next == at) next = lineEnd;              // too narrow for a letter
    if (next < lineEnd && *next == ' ') ++next;  // stays behind
    lines.append(at, next);
    // Three cases: a wrapped line gets a break that is not in the text, a line that ends by itself
    // keeps its '\n', and the last one gets nothing.
    if (next < lineEnd)
      lines += LINE_BREAK;
    else if (next < end)
      lines += *next++;
    at = next;
  }
  return lines;
}

}  // namespace

// The panels keep a reference to the window, which must outlive them.
std::unique_ptr<Panels> MakeImGuiPanels(GraphicsDevice& device, Window& window) {
  return std::make_unique<ImGuiPanels>(device, window);
}

}  // namespace GantryEngine

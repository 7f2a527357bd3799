/*
 * Shows short texts at world positions and animates their disappearance. The static overloads
 * funnel into the last one, which closes other floating messages if asked, opens the new one,
 * places it and then pulls it back within the sides of the canvas. The opened message fills its
 * texts from the parameters; at the end it runs its own fade and hands out the rising movement.
 */
#include "ui/common/popups/FloatingMessage.h"

#include <algorithm>

#include "engine/ui/Canvases.h"
#include "foundation/localization/LocalizationHelper.h"
#include "ui/framework/UIManager.h"

namespace Game {

namespace {

/// Moves a message sideways until its panels lie within the safe edge of its canvas.
void KeepOnScreen(UIMessage& message) {
  constexpr float safeEdge = 36;
  RectTransform& rect = message.GetRectTransform();
  const float room = RectTransform::From(rect.GetParent())->GetSize().x - 2 * safeEdge;
  // The panel widths are read right after this, so the layout has to be current.
  GetCanvases().RebuildLayout(rect);
  float width = 0;
  for (const auto& panel : message.GetPanels())
    width = std::max(width, RectTransform::Of(panel->GetNode()).GetSize().x);
  // Half of the free width goes to either side of the centre: a parent 1080 wide and a panel of
  // 400 leave 1008 - 400 = 608, so x stays within ±304. A panel wider than the room gives 0, which
  // also keeps the bounds of the clamp in order.
  const float limit = std::max(room - width, 0.0F) / 2;
  Vector3 position = rect.GetLocalPosition();
  position.x = std::clamp(position.x, -limit, limit);
  rect.SetLocalPosition(position);
}

}  // namespace

void FloatingMessage::Describe(Class<FloatingMessage>& c) {
  c.Name("Game.UI.FloatingMessage").Extends<UIMessage>().Field<&FloatingMessage::label>("label");
  c.Field<&FloatingMessage::floatingHeight>("floatingHeight");
}

void FloatingMessage::ShowFloatingMessage(const std::string& name, std::string messageId, Vector3 position) {
  ShowFloatingMessage(name, std::move(messageId), {}, position, true);
}

void FloatingMessage::ShowFloatingMessage(const std::string& name, std::string messageId,
                                          NamedValues replaceObj, Vector3 position, bool closeOtherMessages) {
  FloatingMessageParameters parameters;
  parameters.messageId = std::move(messageId);
  parameters.replaceObj = std::move(replaceObj);
  ShowFloatingMessage(name, parameters, position, closeOtherMessages);
}

void FloatingMessage::ShowFloatingMessage(const std::string& name,
                                          const FloatingMessageParameters& parameters, Vector3 position,
                                          bool closeOtherMessages) {
  // Walks a copy of the list, because closing a message may change the original.
  if (closeOtherMessages)
    for (const auto& open : std::vector(UIManager::Instance()->GetActiveMessages()))
      if (const auto other = open.As<FloatingMessage>()) other->ForceClose();
  const auto message = UIManager::Instance()->ShowMessage(name, parameters);
  if (!message) return;
  if (!closeOtherMessages) message->GetTransform().SetSiblingIndex(0);  // below those that stay open
  // The world position comes first, since KeepOnScreen corrects the local x that results from it.
  message->GetTransform().SetPosition(position);
  KeepOnScreen(*message);
}

void FloatingMessage::OnMessageAwake() {
  SetInteractable(false);
  canvasGroup->blocksPointer = false;
}

void FloatingMessage::OnMessageInit(const UIMessageParameters* parameters) {
  const auto* own = ParametersAs<FloatingMessageParameters>(parameters, "FloatingMessageParameters");
  if (own == nullptr) return;
  NamedValues values = own->replaceObj;
  // Added after the copy, so it overrides a value that the caller named "messageId".
  values["messageId"] = own->messageId;
  if (label && !own->replaceKeys.empty()) label->replaceKeys = own->replaceKeys;
  for (const auto& panel : GetPanelNodes()) {
    LocalizationHelper::RefreshTemplateLabels(*panel, values);
    LocalizationHelper::RefreshIndexesFromText(*panel, values);
  }
}

Tween FloatingMessage::GetOutroTweenAnimation() {
  // Only the movement is returned, so the fade is started here and kept in a member for
  // StopAllTweens.
  alphaTween = Tween::Alpha(*canvasGroup, 0, outroDuration);
  alphaTween.Start();
  RectTransform& rect = GetRectTransform();
  return Tween::Offset(rect, rect.GetOffset() + Vector2{0, floatingHeight}, outroDuration);
}

void FloatingMessage::StopAllTweens() {
  UIMessage::StopAllTweens();
  StopTween(alphaTween);
}

}  // namespace Game

#include "scripting/steps/UIControlSteps.h"

#include "tasks/runtime/SubTask.h"
#include "ui/framework/UIManager.h"

namespace Game {

using namespace Solvane;

namespace {

Routine ShowPopupStep(SubTask& step) {
  const auto name = step.GetParameterValue<std::string>("name");
  const bool waitToClose = step.TryGetParameterValue<bool>("waitToClose");
  auto parameters = step.TryGetParameterValue<std::shared_ptr<UIPopupParameters>>("parameters");
  if (parameters == nullptr) parameters = std::make_shared<UIPopupParameters>();
  auto closeCallback = step.TryGetParameterValue<UIPopup::OnPopupClosedDelegate>("closeCallback");

  const auto closed = std::make_shared<bool>(false);
  if (waitToClose)
    closeCallback = [closed, callback = closeCallback](UIPopup& popup, UIPopupResult result) {
      *closed = true;
      if (callback) callback(popup, result);
    };
  const Ref<UIPopup> popup = UIManager::Instance()->ShowPopup(name, *parameters, closeCallback);
  step.TrySetParameterValue("popup", popup);
  while (waitToClose && popup && !*closed) co_yield Frame{};
}

constexpr StepRow UI_CONTROL_STEPS[] = {
    {"ShowPopupSubTask", "name! waitToClose parameters closeCallback popup", ShowPopupStep},
};

}  // namespace

void AddUIControlSteps() { AddSteps("Game.Tasks", UI_CONTROL_STEPS); }

}  // namespace Game

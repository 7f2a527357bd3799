// A card popup that has been open before opens, draws its first frame to the null device, and closes. Last
// results on one core of a server, release build, in µs:
//
//   the info popup of five ships    1530
//   the info popup of a gadget      1440
//   the level-up popup               280

#include <benchmark/benchmark.h>

#include "engine/drawing/Drawing.h"
#include "menus/cards/CardInfoPopup.h"
#include "menus/cards/CardLevelUpPopup.h"
#include "model/catalogs/Catalogs.h"
#include "tools/robot/Robot.h"

namespace Game {
namespace {

Ref<UIPopup> OpenCardInfo(const ICardDefinition& card) {
  return CardInfoPopup::Show(card, *card.GetLevelDefinition(0),
                             CardButtonType::Upgrade | CardButtonType::Use);
}
Ref<UIPopup> OpenCardLevelUp(const ICardDefinition& card) { return CardLevelUpPopup::Show(card, 0, 1); }

void CardPopupOpens(benchmark::State& state, Ref<UIPopup> (*open)(const ICardDefinition&),
                    const char* cardId) {
  Robots::Robot robot;
  robot.Wait("MainScreen");
  GetDrawing().rendering = true;
  const auto card = GameCatalog::Catalogs::Instance().GetCards().FindById(cardId);
  const auto openAndClose = [&] {
    const Ref<UIPopup> popup = open(*card);
    robot.Pass(Robots::Robot::FRAME);
    popup->ClosePopup(UIPopupResult::Close);
  };
  openAndClose();
  for (auto _ : state) openAndClose();
}
BENCHMARK_CAPTURE(CardPopupOpens, InfoOfFiveShips, OpenCardInfo, "Card_Shoal")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(CardPopupOpens, InfoOfAGadget, OpenCardInfo, "Card_Torpedo")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(CardPopupOpens, LevelUp, OpenCardLevelUp, "Card_Shoal")->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Game

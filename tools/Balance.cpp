// How well the cards of the packaged catalog are balanced, from battles between two computers:
//   balance [battles] [level] [threads]
// Fails when a figure misses its target. docs/catalogs.md says how to read the table.

#include <future>
#include <iostream>
#include <thread>

#include "base/NumberText.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "engine/scene/Host.h"
#include "model/RegisterModel.h"
#include "tools/balance/BalanceTable.h"

namespace GameBalance {
namespace {

int ReadArgument(const std::vector<std::string>& arguments, std::size_t index, int fallback, int least) {
  if (index >= arguments.size()) return fallback;
  const long long number = ReadInteger(arguments[index]).ValueOr(-1);
  if (number < least || number > 1'000'000)
    throw FormatException("Usage: balance [battles] [level] [threads]");
  return static_cast<int>(number);
}

bool Run(const std::vector<std::string>& arguments) {
  const int battles = ReadArgument(arguments, 0, 6000, 1);
  const int level = ReadArgument(arguments, 1, 0, 0);
  const int threads = ReadArgument(arguments, 2, std::max(1U, std::thread::hardware_concurrency()), 1);

  Host host;
  Game::RegisterModel(Registry::Instance());
  Catalogs::LoadFromJson(
      host.Add(std::make_unique<Resources>()).Load<TextResource>("Catalogs/Catalogs")->GetText());
  const Catalogs& catalogs = Catalogs::Instance();
  // A level that does not exist would be logged, which only the main thread may do.
  for (const auto& card : catalogs.GetCards().GetEntries())
    if (level >= catalogs.GetCardsParametersLevels().GetMaxCardLevelByRarity(card->GetCardRarity()))
      throw ArgumentException(card->GetId() + " has no level " + std::to_string(level));

  std::vector<BattleOutcome> outcomes(battles);
  std::vector<std::future<void>> workers;
  for (int first = 0; first < threads; first++)
    workers.push_back(std::async(std::launch::async, [&, first] {
      for (int seed = first; seed < battles; seed += threads)
        outcomes[seed] = PlayRandomBattle(catalogs, seed, level);
    }));
  for (auto& worker : workers) worker.get();

  BalanceTable table;
  for (const BattleOutcome& outcome : outcomes) table.Add(outcome);
  std::cout << battles << " battles at level " << level << " of the catalog " << catalogs.GetId() << "\n\n";
  return table.Print(std::cout);
}

}  // namespace
}  // namespace GameBalance

int main(int count, char** arguments) {
  try {
    return GameBalance::Run({arguments + 1, arguments + count}) ? 0 : 1;
  } catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
  }
}

#pragma once

#include "model/player/CardData.h"
#include "model/player/ChestData.h"

namespace GamePlayer {

/// The kinds of reward, as the server names them.
namespace RewardType {
inline constexpr char Gold[] = "GOLD";
inline constexpr char Gems[] = "GEMS";
inline constexpr char Chest[] = "CHEST";
inline constexpr char CardParts[] = "CARD_PARTS";
}  // namespace RewardType

/// One thing that the server gives the player.
class RewardData {
public:
  RewardData() = default;
  /// Gold or gems.
  RewardData(std::string type, int quantity) : RewardData(std::move(type), "", quantity) {}
  /// Card parts, with the card that they unlock if there is one.
  RewardData(std::string type, std::string id, int quantity = 1,
             std::shared_ptr<CardData> unlockedCard = nullptr);
  explicit RewardData(std::shared_ptr<ChestData> givenChest);
  static void Describe(GantryEngine::Class<RewardData>& c);

  /// One of RewardType.
  const std::string& GetRewardType() const { return rewardType; }
  /// The card type of card parts.
  const std::string& GetRewardId() const { return rewardId; }
  int GetAmount() const { return amount; }
  /// The chest of a chest reward, otherwise null.
  const std::shared_ptr<ChestData>& GetChest() const { return chest; }
  /// The card that these card parts unlock, otherwise null.
  const std::shared_ptr<CardData>& GetCard() const { return card; }

  std::string ToString() const;
  bool operator==(const RewardData& other) const;

private:
  std::string rewardType;
  std::string rewardId;
  int amount = 0;
  std::shared_ptr<ChestData> chest;
  std::shared_ptr<CardData> card;
};

using Rewards = std::vector<std::shared_ptr<RewardData>>;

}  // namespace GamePlayer

#pragma once

#include "model/player/Records.h"

namespace GamePlayer {

/// The one tutorial that is running, and those that are finished.
class TutorialProgressData {
public:
  static void Describe(GantryEngine::Class<TutorialProgressData>& c);

  /// The running tutorial; empty when there is none.
  const std::string& GetActiveTutorialId() const { return activeTutorialId; }
  /// The finished tutorials, in the order in which they ended.
  const std::vector<std::string>& GetFinishedTutorials() const { return finishedTutorials; }

  /// Makes a tutorial the active one. Logs an error instead while another is running.
  void StartTutorial(const std::string& id);
  /// Moves the active tutorial to the finished ones. Logs an error when none is running.
  void EndTutorial();

  /// Makes a tutorial active and no longer finished.
  void CheatSetActiveTutorialId(std::string id);
  /// Makes a tutorial finished and no longer active.
  void CheatAddFinishedTutorial(const std::string& id);
  void CheatRemoveFinishedTutorial(const std::string& id);

  std::string ToString() const;
  bool operator==(const TutorialProgressData&) const = default;

private:
  void OnDeserialized() { CheckLength(finishedTutorials.size()); }

  std::string activeTutorialId;
  std::vector<std::string> finishedTutorials;
};

}  // namespace GamePlayer

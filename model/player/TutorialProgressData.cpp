/*
 * Tracks the running tutorial by its id, where an empty id means none, and collects the ids of
 * those that ended. StartTutorial must come before EndTutorial, which moves the id to the finished
 * list. The cheat methods edit both places together, so that an id they touch is not left active
 * and finished at once.
 */
#include "model/player/TutorialProgressData.h"

#include "engine/scene/Log.h"

namespace GamePlayer {

void TutorialProgressData::Describe(GantryEngine::Class<TutorialProgressData>& c) {
  c.Name("GamePlayer.Model.Progress.TutorialProgressData")
      .JsonFields()
      .Field<&TutorialProgressData::activeTutorialId>("activeTutorialId")
      .Field<&TutorialProgressData::finishedTutorials>("finishedTutorials")
      .AfterReading<&TutorialProgressData::OnDeserialized>();
}

void TutorialProgressData::StartTutorial(const std::string& id) {
  // Starting the tutorial that is already active passes this test and changes nothing.
  if (!activeTutorialId.empty() && activeTutorialId != id)
    return GantryEngine::GetLog().Error("Can't start a new tutorialId if there's a different one active.");
  activeTutorialId = id;
}

void TutorialProgressData::EndTutorial() {
  if (activeTutorialId.empty()) return GantryEngine::GetLog().Error("No activeTutorialId to end.");
  // The exchange hands over the old id and clears the active one in a single step.
  finishedTutorials.push_back(std::exchange(activeTutorialId, ""));
}

void TutorialProgressData::CheatSetActiveTutorialId(std::string id) {
  // Must run before the move below, which takes the text out of id.
  CheatRemoveFinishedTutorial(id);
  activeTutorialId = std::move(id);
}

void TutorialProgressData::CheatAddFinishedTutorial(const std::string& id) {
  if (std::ranges::count(finishedTutorials, id) == 0) finishedTutorials.push_back(id);
  // A different running tutorial stays active.
  if (activeTutorialId == id) activeTutorialId.clear();
}

void TutorialProgressData::CheatRemoveFinishedTutorial(const std::string& id) {
  const auto place = std::ranges::find(finishedTutorials, id);
  // An unknown id leaves the list as it is; end() must not be erased.
  if (place != finishedTutorials.end()) finishedTutorials.erase(place);
}

std::string TutorialProgressData::ToString() const {
  return "[TutorialProgressData: finishedTutorials=" + GantryEngine::Value(&finishedTutorials).ToString() +
         "]";
}

}  // namespace GamePlayer

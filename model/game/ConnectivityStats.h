/*
 * Keeps separate failure counters, each with its own getter, increment and reset. The class can't
 * tell when a run of failures ends, so the caller must reset a counter after a success; otherwise
 * it holds a total. GameData keeps one instance in its session and hands it out by reference.
 */
#pragma once

namespace GameServer {

/// Counts connection failures in a row. A reload tells the player when one of the counts is above two.
class ConnectivityStats {
public:
  int GetMatchmakingErrors() const { return matchmakingErrors; }
  // The third failure without a reset is the first to bring the count above two. Two failures, a
  // reset and one more failure leave it at 1.
  void IncrementMatchmakingErrors() { ++matchmakingErrors; }
  void ResetMatchmakingErrors() { matchmakingErrors = 0; }

  int GetLoginErrors() const { return loginErrors; }
  void IncrementLoginErrors() { ++loginErrors; }
  void ResetLoginErrors() { loginErrors = 0; }

  int GetRealtimeServerErrors() const { return realtimeServerErrors; }
  void IncrementRealtimeServerErrors() { ++realtimeServerErrors; }
  void ResetRealtimeServerErrors() { realtimeServerErrors = 0; }

  int GetShopRefreshErrors() const { return shopRefreshErrors; }
  void IncrementShopRefreshErrors() { ++shopRefreshErrors; }
  void ResetShopRefreshErrors() { shopRefreshErrors = 0; }

  int GetQuestRefreshErrors() const { return questRefreshErrors; }
  void IncrementQuestRefreshErrors() { ++questRefreshErrors; }
  void ResetQuestRefreshErrors() { questRefreshErrors = 0; }

  int GetTutorialStartErrors() const { return tutorialStartErrors; }
  void IncrementTutorialStartErrors() { ++tutorialStartErrors; }
  void ResetTutorialStartErrors() { tutorialStartErrors = 0; }

private:
  // GameData::Reset brings the counters back to these zeros by assigning a new session.
  int matchmakingErrors = 0;
  int loginErrors = 0;
  int realtimeServerErrors = 0;
  int shopRefreshErrors = 0;
  int questRefreshErrors = 0;
  int tutorialStartErrors = 0;
};

}  // namespace GameServer

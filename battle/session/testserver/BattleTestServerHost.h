#pragma once

// What the development battle server needs from whoever hosts it.

#include <exception>
#include <functional>
#include <string>

namespace GameBattle {

class BattleTestServerLogger {
public:
  virtual ~BattleTestServerLogger() = default;
  virtual void LogException(const std::exception& error) = 0;
  /// Logs a line about the traffic.
  virtual void Log(const std::string& line) = 0;
};

class BattleTestServerExternalApiReporter {
public:
  virtual ~BattleTestServerExternalApiReporter() = default;
  /// Tells the game server who has won; the winner is empty for nobody. The callback, if there is one, learns
  /// whether that worked.
  virtual void ReportBattleFinished(const std::string& serverUrl, const std::string& battleId,
                                    const std::string& winningLoginId,
                                    std::function<void(bool)> onReportCompleted) = 0;
};

class BattleTestServerConfiguration {
public:
  virtual ~BattleTestServerConfiguration() = default;
  /// Seconds of regular time in the next battle.
  virtual int GetBattleDuration() const = 0;
  /// Seconds of sudden death in the next battle.
  virtual int GetSuddenDeathDuration() const = 0;
  /// The numeric address to listen at.
  virtual std::string GetListenAddress() const = 0;
  /// The port to listen on; 0 picks a free one.
  virtual int GetUdpPort() const = 0;
  /// The transport's key, which clients must share.
  virtual std::string GetConnectionKey() const = 0;
  /// Whether connections and commands are logged.
  virtual bool LogCommands() const = 0;
  /// The game server to which finished battles are reported.
  virtual std::string GetApiServerUrl() const = 0;
};

}  // namespace GameBattle

#pragma once

#include "server/Server.h"

namespace GameServer {

/// A value that reads as the default of T again once another session has begun.
template <class T>
class PlayerSessionVariable {
public:
  /// Belongs to no session, and so is not valid.
  PlayerSessionVariable() = default;
  PlayerSessionVariable(T value) : val(std::move(value)), session(GetCurrentSession()) {}

  /// Whether the value was set in the present session.
  bool IsValid() const { return session == GetCurrentSession(); }
  /// The value while it is valid, otherwise the default of T.
  T GetValue() const { return IsValid() ? val : T(); }
  /// Sets the value for the present session; does nothing while there is no Server.
  void SetValue(T value) {
    if (Server::IsAvailable()) *this = PlayerSessionVariable(std::move(value));
  }
  operator T() const { return GetValue(); }

private:
  static Solvane::Optional<std::string> GetCurrentSession() {
    return Solvane::Just(Server::IsAvailable() ? Server::Instance()->GetSessionToken() : std::string());
  }

  T val{};
  Solvane::Optional<std::string> session;  // the token under which the value was set
};

}  // namespace GameServer

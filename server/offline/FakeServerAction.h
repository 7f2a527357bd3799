#pragma once

#include "engine/scene/Log.h"
#include "server/Server.h"
#include "server/offline/FakeServerActionsWatcher.h"

namespace GameServer {

/// The offline server's clock, which is the device's.
inline std::int64_t GetFakeServerTimeNow() {
  return GamePlayer::ServerTimeData::GetServerTimeFromUtcDateTime(GantryEngine::GetTime().GetNow());
}

/// Logs that the offline server answers an action, if the server writes its actions to the log.
inline void LogFakeAction(const Solvane::AsyncActionBase& action) {
  if (!Server::IsReady() || !Server::Instance()->LogActions()) return;
  const auto& headers = action.GetOptions();
  GantryEngine::GetLog().Info("Executing " + action.ToString() +
                              (headers ? " using Options " + headers->ToString() : " without Options"));
}

/// A transport that builds its reply itself, after the watcher's delay. It fails only when it is cancelled,
/// when building the reply throws, or when a subclass wants it to.
template <class Request>
class FakeServerAction : public Transport<Request> {
public:
  using BuildResponse = std::function<typename Request::Response(const Request& toSend)>;

  /// The name is the one that the log shows.
  FakeServerAction(const char* actionName, BuildResponse build)
      : name(actionName), buildResponse(std::move(build)) {}

  std::string ToString() const override { return name; }

protected:
  /// Whether this request is to fail, with the error below, instead of getting a reply.
  virtual bool ShouldFail(const Request& /*toSend*/) { return false; }
  virtual Solvane::AsyncActionErrorType GetErrorType(const Request& /*toSend*/) {
    return Solvane::AsyncActionErrorType::None;
  }
  virtual std::string GetErrorMessage(const Request& /*toSend*/) { return ""; }

private:
  void OnExecute(const Request& /*toSend*/) override {
    FakeServerActionsWatcher::Watch([this, alive = this->KeepAlive()] { Fake(); });
  }

  void Fake() {
    LogFakeAction(*this);
    const Request& toSend = this->GetParameter();
    if (ShouldFail(toSend)) return this->Error(GetErrorType(toSend), GetErrorMessage(toSend));
    typename Request::Response response;
    if (this->Attempt([&] { response = buildResponse(toSend); })) this->Complete(std::move(response));
  }

  const char* name;
  BuildResponse buildResponse;
};

}  // namespace GameServer

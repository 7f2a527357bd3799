#pragma once

#include "base/Enumeration.h"

namespace Solvane {

enum class AsyncActionErrorType {
  None = 0,
  Error = 1,           // any failure without a kind of its own
  Authentication = 2,  // status 401
  UserCancel = 3,
  ReloadRequired = 4,  // status 409
  ServerNotFound = 5,  // no complete reply: no connection, a time-out, a dropped link
};
constexpr auto EnumTable(AsyncActionErrorType) {
  using enum AsyncActionErrorType;
  return EnumMembers<AsyncActionErrorType>({{"None", None},
                                            {"Error", Error},
                                            {"Authentication", Authentication},
                                            {"UserCancel", UserCancel},
                                            {"ReloadRequired", ReloadRequired},
                                            {"ServerNotFound", ServerNotFound}});
}

}  // namespace Solvane

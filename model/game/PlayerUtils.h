#pragma once

// What client and server tell each other about themselves at login.

#include <string>

namespace GameCommon::ClientConstants {

/// The version of the protocol that this client speaks.
inline constexpr int ClientVersion = 20;

}  // namespace GameCommon::ClientConstants

namespace GamePlayer {

namespace UserRoles {
inline constexpr char Admin[] = "ADMIN";
inline constexpr char Tester[] = "TESTER";
inline constexpr char Player[] = "PLAYER";
}  // namespace UserRoles

namespace PlatformType {
inline constexpr char Android[] = "ANDROID";
inline constexpr char Ios[] = "IOS";
inline constexpr char Editor[] = "EDITOR";
inline constexpr char Unknown[] = "UNKNOWN";
}  // namespace PlatformType

namespace PlayerUtils {

/// The PlatformType of this device. The server counts desktops as Android.
std::string GetPlatformType();

}  // namespace PlayerUtils

}  // namespace GamePlayer

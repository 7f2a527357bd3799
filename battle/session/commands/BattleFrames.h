#pragma once

// A command on the wire: its length as a signed 16-bit little-endian number, then its JSON text in ASCII.

#include "battle/session/commands/BattleCommand.h"

namespace GameBattle {

/// The frame of a command, with JSON's escapes for characters outside ASCII. A command too long for a frame
/// raises an OverflowException.
std::string EncodeFrame(const BattleCommand& command);

/// The received bytes of one link, from which commands are taken one at a time.
class BattleReceiveBuffer {
public:
  /// Also the size of the longest frame.
  static constexpr std::size_t CAPACITY = 32768;

  BattleReceiveBuffer() { held.reserve(CAPACITY); }

  /// Appends a message. False when it does not fit, and then none of it is kept.
  bool Append(std::string_view bytes);
  /// Whether a whole frame is waiting. A length that no frame can have raises a FormatException.
  bool HasFrame() const;
  /// Consumes the first frame, if HasFrame. Null when there is none, or it holds no valid command.
  std::shared_ptr<BattleCommand> Extract();
  void Clear() { held.clear(); }

private:
  std::size_t GetPayloadLength() const;

  std::string held;
};

}  // namespace GameBattle

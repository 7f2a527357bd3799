/*
 * Turns commands into length-prefixed frames for the wire and cuts the received byte stream back
 * into commands. The sender refuses text that would not fit in an empty receive buffer, and the
 * receiver rejects a length that could not. Append joins bytes until HasFrame sees a whole frame,
 * then Extract removes and parses it.
 */
#include "battle/session/commands/BattleFrames.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "battle/session/commands/BattleCommandFactory.h"
#include "engine/registry/Json.h"

namespace GameBattle {

namespace {

constexpr std::size_t FRAME_HEADER_SIZE = 2;
constexpr std::size_t MAX_PAYLOAD_LENGTH = BattleReceiveBuffer::CAPACITY - FRAME_HEADER_SIZE;

}  // namespace

std::string EncodeFrame(const BattleCommand& command) {
  const std::string text =
      GantryEngine::ParseJson(BattleCommandFactory::ToJson(command)).dump(-1, ' ', /*ensure_ascii=*/true);
  if (text.size() > MAX_PAYLOAD_LENGTH)
    throw OverflowException("The battle command " + EnumText(command.type) +
                            " is too long to send: " + std::to_string(text.size()) + " bytes");
  // The low byte goes first: 300 bytes of text give 0x2C, then 0x01.
  return std::string{static_cast<char>(text.size() & 0xFF), static_cast<char>(text.size() >> 8)} + text;
}

bool BattleReceiveBuffer::Append(std::string_view bytes) {
  if (held.size() + bytes.size() > CAPACITY) return false;
  held += bytes;
  return true;
}

std::size_t BattleReceiveBuffer::GetPayloadLength() const {
  const std::size_t length = static_cast<unsigned char>(held[0]) | static_cast<unsigned char>(held[1]) << 8;
  if (length > MAX_PAYLOAD_LENGTH)
    throw FormatException("Invalid battle frame length: " +
                          std::to_string(static_cast<std::int16_t>(length)));
  return length;
}

bool BattleReceiveBuffer::HasFrame() const {
  // The size is tested first because GetPayloadLength reads both header bytes unchecked.
  return held.size() > FRAME_HEADER_SIZE && held.size() >= FRAME_HEADER_SIZE + GetPayloadLength();
}

std::shared_ptr<BattleCommand> BattleReceiveBuffer::Extract() {
  if (!HasFrame()) return nullptr;
  std::string text = held.substr(FRAME_HEADER_SIZE, GetPayloadLength());
  // The frame leaves the buffer before it is parsed, so a bad command is not met again.
  held.erase(0, FRAME_HEADER_SIZE + text.size());
  std::replace_if(
      text.begin(), text.end(), [](unsigned char byte) { return byte > 0x7F; }, '?');
  return BattleCommandFactory::FromJson(text);
}

}  // namespace GameBattle

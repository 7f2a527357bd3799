/*
 * Checks how commands become bytes and come back, and how the battle clock hands out steps. A
 * frame is a two-byte length, low byte first, followed by JSON. FrameOf builds it apart from
 * EncodeFrame, so the tests can hold one against the other. The receive buffer collects bytes
 * through Append and gives one command per Extract; unreadable content gives null, while an
 * impossible length throws.
 */
#include "battle/session/commands/BattleClock.h"
#include "battle/session/commands/BattleCommandFactory.h"
#include "tests/battle/session/SampleCommands.h"
#include "tests/battle/session/SessionTest.h"

namespace GameBattle {

using BattleCommands = SessionTest;

TEST_F(BattleCommands, EveryCommandHasItsExactFrameAndLogText) {
  for (const SampleCommand& sample : SAMPLE_COMMANDS) {
    BattleReceiveBuffer buffer;
    buffer.Append(FrameOf(sample.json));
    const auto command = buffer.Extract();
    ASSERT_NE(command, nullptr) << sample.json;
    EXPECT_EQ(command->ToString(), sample.logText);
    // Encoding the parsed command again must give the same bytes, which ties down field order and
    // written nulls as well as values.
    EXPECT_EQ(EncodeFrame(*command), FrameOf(sample.json));
  }
  // The JSON has 25 characters, 0x19, and two length bytes make 27. The size is passed because the
  // text would otherwise end at its zero byte.
  EXPECT_EQ(EncodeFrame(BattleCommandTime()), std::string("\x19\0{\"type\":500,\"timeStep\":0}", 27));
}

TEST_F(BattleCommands, ACardUseTravelsAsJsonAndTakesTheStepOfItsCommand) {
  // Coordinates travel as raw integers in units of 1/4096: 3/2 becomes 6144 and -1 becomes -4096.
  const FVector2 position{fint::CreateFromFraction(3, 2), -fint::one};
  const auto command = BattleCommandPlayerEvent::UseCard(PlayerTeam::Team2, position, -1, "fighter", 2, 9);
  EXPECT_EQ(command->eventDataJson,
            R"({"type":1,"step":0,"playerTeam":2,"position":{"x":{"raw":6144},"y":{"raw":-4096}},)"
            R"("entityId":-1,"cardId":"fighter","cardLevel":2,"clientEventId":9})");
  command->timeStep = 42;
  // The event text still says step 0; ReadEvent puts the command's step over it, so a command can
  // be stamped after its event was written.
  EXPECT_EQ(command->ReadEvent()->step, 42);
  EXPECT_EQ(command->ReadEvent()->position, position);
}

TEST_F(BattleCommands, ACommandWithoutARequiredValueIsReportedWithoutItsToken) {
  // The second battleInfo, null and in capitals, makes a good command fail: names match without
  // regard to case and the later value counts.
  for (const char* json : {R"({"type":100,"playerId":"a","token":null,"playerName":"A"})",
                           R"({"type":100,"playerId":"a","token":"s3cret"})", R"({"type":110,"message":""})",
                           R"({"type":200,"options":{"battleId":"b"}})", R"({"type":300})",
                           R"({"type":300,"battleInfo":{"mapId":"m"}})",
                           R"({"type":300,"battleInfo":{"mapId":"m","players":[]},"BATTLEINFO":null})",
                           R"({"type":600})", R"({"type":700,"step":1})", R"({"type":800})"}) {
    testing::internal::CaptureStderr();
    EXPECT_EQ(BattleCommandFactory::FromJson(json), nullptr) << json;
    const std::string line = testing::internal::GetCapturedStderr();
    EXPECT_TRUE(line.starts_with("Error in command ")) << line;
    EXPECT_EQ(line.find("s3cret"), std::string::npos);
  }
  // Empty strings count as given, and an unknown field such as x is passed over.
  EXPECT_NE(BattleCommandFactory::FromJson(R"({"type":100,"playerId":"","Token":"","playerName":"","x":1})"),
            nullptr);

  testing::internal::CaptureStderr();
  EXPECT_EQ(BattleCommandFactory::FromJson(R"({"type":123})"), nullptr);
  EXPECT_EQ(testing::internal::GetCapturedStderr(), "Missing command type 123 in BattleCommandFactory\n");
  EXPECT_EQ(BattleCommandFactory::FromJson(R"({"type":500} {})"), nullptr);
  EXPECT_EQ(CountLogged("Additional text"), 1);
}

TEST_F(BattleCommands, FramesAreAsciiAndOfLimitedLength) {
  BattleCommandSimulationHash command;
  command.hash = "Zoë 星 🚀";
  // The rocket lies beyond 16 bits, so it is written as two escapes, a surrogate pair.
  EXPECT_TRUE(EncodeFrame(command).ends_with(R"("Zo\u00eb \u661f \ud83d\ude80"})"));
  BattleReceiveBuffer buffer;
  buffer.Append(EncodeFrame(command));
  EXPECT_EQ(buffer.Extract()->As<BattleCommandSimulationHash>()->hash, command.hash);
  buffer.Append(FrameOf("{\"type\":700,\"hash\":\"a\xff\"}"));
  EXPECT_EQ(buffer.Extract()->As<BattleCommandSimulationHash>()->hash, "a?");

  command.hash.clear();
  // With the hash emptied, the encoded size is everything around it, so this fills the frame to
  // exactly 32768 bytes with its length. The buffer holds just that, and one more x is too much to
  // encode.
  command.hash.assign(32768 - EncodeFrame(command).size(), 'x');
  EXPECT_TRUE(buffer.Append(EncodeFrame(command)));
  EXPECT_FALSE(buffer.Append("x"));
  EXPECT_NE(buffer.Extract(), nullptr);
  command.hash += 'x';
  EXPECT_THROW(EncodeFrame(command), OverflowException);
}

TEST_F(BattleCommands, TheBufferYieldsOneWholeFrameAtATime) {
  const std::string first = FrameOf(R"({"type":500,"timeStep":2})"), second = FrameOf(R"({"type":400})");
  BattleReceiveBuffer buffer;
  buffer.Append(FrameOf(""));
  // With only two zero bytes in the buffer there is nothing to report; the empty frame is taken
  // off by the first Extract below.
  EXPECT_FALSE(buffer.HasFrame());
  buffer.Append(first + second.substr(0, 5));
  EXPECT_EQ(buffer.Extract(), nullptr);  // the empty one
  EXPECT_EQ(buffer.Extract()->timeStep, 2);
  EXPECT_EQ(buffer.Extract(), nullptr);
  buffer.Append(second.substr(5));
  EXPECT_EQ(buffer.Extract()->type, BattleCommandType::EndBattle);

  // Read as signed 16-bit numbers these are 32767, -32767 and -1. The first would need 32769 bytes
  // with its length, one more than the buffer holds.
  for (const char* impossible : {"\xff\x7f{", "\x01\x80{", "\xff\xff{"}) {
    buffer.Clear();
    buffer.Append(impossible);
    EXPECT_THROW(buffer.Extract(), FormatException);
  }
}

// The stamps expected here lie 3 beyond the smaller of steps passed and steps granted: 0 + 3, then
// 4 + 3, and 39 + 3 once the 39.2 steps of 1.96 seconds are caught up.
TEST(BattleClock, GrantsTwoStepsAnUpdateAtMostAndStampsAheadOfThem) {
  BattleClock clock(2, 1);
  EXPECT_EQ(clock.Update(0)->timeStep, 2);
  EXPECT_EQ(clock.GetCurrentStep(), 3);
  EXPECT_EQ(clock.Update(1.96F)->timeStep, 4);  // a long frame is caught up one command at a time
  EXPECT_EQ(clock.GetCurrentStep(), 7);
  for (int step = 6; step <= 40; step += 2) EXPECT_EQ(clock.Update(0)->timeStep, step);
  EXPECT_EQ(clock.Update(0), nullptr);
  EXPECT_EQ(clock.GetCurrentStep(), 42);

  // A whole second is 20 steps, yet each update grants 2. Ten updates reach step 60, the 2 + 1
  // seconds of the clock, and the end is stamped 3 later.
  for (int step = 42; step <= 60; step += 2)
    EXPECT_EQ(clock.Update(1)->ToString(), "Type: Time, TimeStep: " + std::to_string(step));
  EXPECT_EQ(clock.Update(1)->ToString(), "Type: EndBattle, TimeStep: 63");
}

}  // namespace GameBattle

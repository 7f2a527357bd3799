// Fixed-point numbers and vectors: the raw number of every result is what both phones must agree on.

#include <climits>
#include <cmath>

#include "base/Exceptions.h"
#include "simulation/kernel/DeterministicRandom.h"
#include "simulation/kernel/SimulationHash.h"
#include "simulation/math/FVector3.h"
#include "simulation/math/IntVectors.h"

namespace DeterministicSimulation {
namespace {

constexpr fint Raw(std::int64_t raw) { return fint::CreateRaw(raw); }
constexpr fint Int(int value) { return fint::CreateFromInt(value); }
constexpr FVector2 IntPoint(int x, int y) { return {Int(x), Int(y)}; }

struct Case {
  const char* text;
  std::int64_t result;
  std::int64_t expected;
};
#define CASE(expression, expected) \
  { #expression, (expression), expected }

TEST(Numbers, HaveTheirExactRawValues) {
  using namespace FMath;
  const fint smallest = fint::MinValue;
  const Case cases[] = {
      CASE(fint::CreateFromFraction(1, 3).raw, 1365),
      CASE(fint::CreateFromFraction(-1, 3).raw, -1365),
      CASE(fint::CreateFromFraction(1, 0).raw, 0),
      CASE(fint::CreateFromBase100(150).raw, 6144),
      CASE(fint::CreateFromBase100(1).raw, 40),
      CASE(fint::CreateFromBase100(-150).raw, -6144),
      CASE(fint::CreateFromInt(INT_MIN).raw, -8796093022208),
      CASE(fint::CreateFromFloat_Warning(-1.0F / 8192).raw, 0),
      CASE(fint::CreateFromFloat_Warning(3.0F / 8192).raw, 2),
      CASE(fint::CreateFromFloat_Warning(1e9F).raw, INT_MAX),
      CASE(fint::CreateFromFloat_Warning(-INFINITY).raw, INT_MIN),
      CASE(fint::CreateFromFloat_Warning(NAN).raw, 0),

      CASE(Raw(-1).ToInt(), -1),
      CASE(Raw(-1).Ceil().raw, 0),
      CASE(Raw(-1).Round().raw, 0),
      CASE(fint::half.Round().raw, 0),
      CASE((fint::half + fint::one).Round().ToInt(), 2),
      CASE((fint::half + fint::two).Round().ToInt(), 2),
      CASE((-fint::half).Round().raw, 0),
      CASE((-fint::half - fint::one).Round().ToInt(), -2),
      CASE(Raw(-1).GetHashCode(), 0),
      CASE(Raw(-4097).DivideByTwo().raw, -2049),

      CASE((fint::half * fint::half).raw, 1024),
      CASE((Raw(-1) * fint::half).raw, -1),
      CASE((fint::MaxValue + fint::step).raw, INT64_MIN),
      CASE((-smallest).raw, INT64_MIN),
      CASE((Raw(1LL << 51) / Raw(-1)).raw, INT64_MIN),
      CASE((fint::one / fint::zero).raw, 0),

      CASE(RootSquareTwo.raw, 5792),
      CASE(Deg2Rad.raw, 71),
      CASE(Rad2Deg.raw, 234682),
      CASE(Sqrt(fint::one).raw, 4096),
      CASE(Sqrt(Raw(1)).raw, 64),
      CASE(Sqrt(fint::quarter).raw, 2048),
      CASE(Sqrt(Int(100)).raw, 40960),
      CASE(Sqrt(Int(1000)).raw, 129526),
      CASE(Sqrt(-fint::one).raw, 0),

      CASE(Sin(HalfPI).raw, 4096),
      CASE(Sin(-HalfPI).raw, -4096),
      CASE(Sin(PI).raw, 0),
      CASE(Sin(TwoPI).raw, 0),
      CASE(Sin(Raw(2145)).raw, 2048),
      CASE(Sin(Raw(3217)).raw, 2896),
      CASE(Sin(Raw(71)).raw, 63),  // tenths of a degree count in the first degree only
      CASE(Sin(Raw(72)).raw, 71),
      CASE(Cos(fint::zero).raw, 4096),
      CASE(Cos(HalfPI).raw, 0),
      CASE(Cos(PI).raw, -4096),
      CASE(Asin(fint::zero).raw, 1),
      CASE(Asin(fint::half).raw, 2146),
      CASE(Asin(fint::one).raw, 6389),
      CASE(Asin(smallest).raw, -6389),
      CASE(Acos(fint::one).raw, 45),
      CASE(Acos(-fint::one).raw, 12823),
      CASE(Atan(fint::one).raw, 3217),
      CASE(Atan2(fint::zero, fint::zero).raw, 0),
      CASE(Atan2(fint::one, -fint::one).raw, 9651),
      CASE(Atan2(-fint::one, -fint::one).raw, -9651),
      CASE(Atan2(fint::zero, -fint::one).raw, 12867),
      CASE(Atan2(-fint::one, fint::zero).raw, -6434),
      CASE(NormalizeAngle(Int(-360)).ToInt(), 0),
      CASE(NormalizeAngle(Int(-1)).ToInt(), 359),
      CASE(NormalizeAngle(Int(360)).ToInt(), 360),
      CASE(NormalizeAngle(Int(720)).ToInt(), 360),
      CASE(NormalizeAngle(Int(725)).ToInt(), 5),
  };
  for (const Case& row : cases) EXPECT_EQ(row.result, row.expected) << row.text;
}

TEST(Numbers, AreReadFromText) {
  const std::pair<const char*, std::int64_t> numbers[] = {
      {"12.5", 51200}, {"-0.25", -1024}, {"+7", 28672},    {"1,000", 4096000}, {"2.718281828", 11134},
      {"", 0},         {"-", 0},         {" 1 2m", 49152}, {".5", 2048},
  };
  for (const auto& [text, raw] : numbers) EXPECT_EQ(fint::CreateFromString(text).raw, raw) << text;

  const std::pair<const char*, const char*> errors[] = {
      {"3-", "Invalid fint format: 3-"},
      {" +3", "Invalid fint format:  +3"},
      {"1.2.3", "Invalid fint format: 1.2.3"},
      {"9999999999999999999", "Invalid fint format (overflow): 9999999999999999999"},
  };
  for (const auto& [text, message] : errors) {
    try {
      fint::CreateFromString(text);
      ADD_FAILURE() << text;
    } catch (const Solvane::FormatException& error) {
      EXPECT_STREQ(error.what(), message);
    }
  }
}

TEST(Vectors, HaveTheirExactRawValues) {
  const FVector2 zero, right = FVector2::right, far = IntPoint(800, 0);
  const FVector2 direction = IntPoint(3, 4).GetNormalized();
  const FVector2 away = FVector2::MoveTowards(zero, IntPoint(0, 4), -fint::one);
  const Case cases[] = {
      CASE(IntPoint(3, 4).GetMagnitude().raw, 20480),
      CASE(direction.x.raw, 2457),
      CASE(direction.y.raw, 3276),
      CASE((FVector2{fint::zero, Raw(1)}.GetNormalized() == zero), true),
      CASE(far.GetMagnitude().raw, 0),  // the squared length has wrapped below zero
      CASE(FVector2::SqrMagnitude(far.x, far.y).ToInt(), 640000),
      CASE(FVector2::AngleBetween(right, right).raw, 2578),
      CASE(FVector2::AngleBetween(right, -right).raw, 734699),
      CASE(FVector2::GetRotationToLookAt(zero, zero).raw, 0),
      CASE(FVector2::GetRotationToLookAt(zero, IntPoint(0, 1)).raw, 0),
      CASE(FVector2::GetRotationToLookAt(zero, IntPoint(1, 0)).raw, 368581),
      CASE(FVector2::GetRotationToLookAt(zero, IntPoint(0, -1)).raw, 737277),
      CASE(FVector2::GetRotationToLookAt(zero, IntPoint(-1, 0)).raw, 1105978),
      CASE(FVector2::GetRotationToLookAt(zero, IntPoint(1, 1)).raw, 184319),
      CASE((FVector2::MoveTowards(zero, far, Int(900)) == far), true),
      CASE(away.y.raw, -4096),
      CASE(FVector2::DistanceToSegment(right, right, zero).raw, 4096),
      CASE(FVector2::DistanceToSegment(zero, right, IntPoint(4, 4)).ToInt(), 5),
      CASE((FVector3{Int(1), Int(2), Int(2)}.GetMagnitude().raw), 12288),
      CASE((IntVector2{3, 4}.GetSqrMagnitude()), 25),
      CASE((IntVector2{3, 4}.ManhattanDistanceTo(IntVector2::zero)), 7),
      CASE((IntVector2{INT_MAX, 0} + IntVector2::one).x, INT_MIN),
  };
  for (const Case& row : cases) EXPECT_EQ(row.result, row.expected) << row.text;

  EXPECT_EQ((IntVector2{3, 4}.ToString()), "3,4");
  EXPECT_EQ((IntVector3{3, -4, 5}.ToString()), "3,-4,5");
  EXPECT_EQ((FVector2{fint::half, Raw(1)}.ToString()), "(0.5, 0.0002441406)");
}

// One checksum a function over 20,000 inputs of every magnitude, wrapped ones included.
TEST(Numbers, AreTheSameOnEveryCompiler) {
  using Inputs = std::array<fint, 6>;
  struct Function {
    const char* name;
    FVector2 (*call)(const Inputs& v);
    const char* expected;
  };
  const Function functions[] = {
#define FUNCTION(expected, ...) \
  {#__VA_ARGS__, [](const Inputs& v) -> FVector2 { return __VA_ARGS__; }, expected}
      FUNCTION("5101c8fc", {v[0] + v[1], v[0] - v[1]}),
      FUNCTION("8bd112cc", {v[0] * v[1], v[0] / v[1]}),
      FUNCTION("40073a84", {v[0].Round(), v[0].Ceil()}),
      FUNCTION("b769c44c", {FMath::Lerp(v[0], v[1], v[2]), FMath::Sqrt(v[0])}),
      FUNCTION("b40e269e", {FMath::Sin(v[0]), FMath::Cos(v[0])}),
      FUNCTION("20c1ead4", {FMath::Asin(v[0]), FMath::Acos(v[0])}),
      FUNCTION("32fe38f3", {FMath::Atan(v[0]), FMath::Atan2(v[0], v[1])}),
      FUNCTION("0375a7e5", {FMath::NormalizeAngle(v[0]), {}}),
      FUNCTION("fd3edeb9", FVector2{v[0], v[1]}.GetNormalized()),
      FUNCTION("5c9c5023", {FVector2::AngleBetween({v[0], v[1]}, {v[2], v[3]}), {}}),
      FUNCTION("5d71f7f3", {FVector2::GetRotationToLookAt({v[0], v[1]}, {v[2], v[3]}), {}}),
      FUNCTION("c4f865f3", FVector2::MoveTowards({v[0], v[1]}, {v[2], v[3]}, v[4])),
      FUNCTION("565b8165", FVector2::ClosestPointToSegment({v[0], v[1]}, {v[2], v[3]}, {v[4], v[5]})),
      FUNCTION("6fe5ffc3", {FVector2::DistanceToSegment({v[0], v[1]}, {v[2], v[3]}, {v[4], v[5]}), {}}),
#undef FUNCTION
  };
  for (const Function& function : functions) {
    RandomGeneratorXorShift random(1);
    CRC32Stream results;
    for (int i = 0; i < 20000; i++) {
      Inputs inputs;
      for (fint& input : inputs) {
        const std::uint64_t high = random.Next();
        input.raw = static_cast<std::int64_t>(high << 32 | random.Next()) >> i % 60;
      }
      const FVector2 result = function.call(inputs);
      results.Write(result.x.raw);
      results.Write(result.y.raw);
    }
    EXPECT_EQ(results.HashFinalHex(), function.expected) << function.name;
  }
}

}  // namespace
}  // namespace DeterministicSimulation

/*
 * Enforces the size limits on what a reply may hold and writes records as text for the log. Both
 * checks throw a FormatException and shorten nothing.
 */
#include "model/player/Records.h"

#include "base/Exceptions.h"
#include "base/Strings.h"

namespace GamePlayer {

namespace {

constexpr std::size_t MOST_ENTRIES = 1000, MOST_LETTERS = 1000;

}  // namespace

void CheckName(std::string_view name) {
  // Counts the chars that begin a character instead of taking size(), so letters of several bytes
  // count once. Exactly 1,000 letters still pass.
  if (std::size_t(std::ranges::count_if(name, Solvane::BeginsCharacter)) > MOST_LETTERS)
    throw Solvane::FormatException("A name is too long");
}

void CheckLength(std::size_t entries) {
  if (entries > MOST_ENTRIES)
    throw Solvane::FormatException("A list is too long: " + std::to_string(entries) + " entries");
}

std::string BracketText(const GantryEngine::Value& record) {
  const GantryEngine::Type& type = *record.GetType();
  std::string fields;
  // Properties are left out. The separator depends on the text so far, so the first field gets
  // none.
  for (const GantryEngine::Member& member : type.members)
    if (!member.isProperty)
      fields += (fields.empty() ? "" : ", ") + member.name + "=" + member.Get(record).ToString();
  return "[" + std::string(type.GetShortName()) + ": " + fields + "]";
}

}  // namespace GamePlayer

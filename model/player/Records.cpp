#include "model/player/Records.h"

namespace GamePlayer {

std::string BracketText(const GantryEngine::Value& record) {
  const GantryEngine::Type& type = *record.GetType();
  std::string fields;
  for (const GantryEngine::Member& member : type.members)
    if (!member.isProperty)
      fields += (fields.empty() ? "" : ", ") + member.name + "=" + member.Get(record).ToString();
  return "[" + std::string(type.GetShortName()) + ": " + fields + "]";
}

}  // namespace GamePlayer

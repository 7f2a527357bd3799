/*
 * Holds the checks and fallbacks that definitions share: faults in the data are logged with the
 * entry's class and id, and only an empty level list throws.
 */
#include "model/catalogs/BaseCatalogEntry.h"

#include "engine/scene/Log.h"

namespace GameCatalog {

void BaseCatalogEntry::Describe(Class<BaseCatalogEntry>& c) {
  c.Name("GameCatalog.Model.BaseCatalogEntry").Field<&BaseCatalogEntry::id>("Id");
}

const std::string& BaseCatalogEntry::GetId() const {
  static const std::string none;
  return HasId() ? *id : none;
}

void BaseCatalogEntry::Validate(const Catalogs&) const {
  if (GetId().empty()) LogValidationError("Invalid Id ");
}

void BaseCatalogEntry::CheckMetres(fint value, const char* name) const {
  // With the limit of 64, a value of 70 is clamped to 64, differs from the input and is logged; 64
  // itself passes.
  if (value != LimitMetres(value))
    LogValidationError("Invalid " + std::string(name) + ": " + value.ToString());
}

void BaseCatalogEntry::LogValidationError(const std::string& error) const {
  const std::string className(Value(this).GetType()->GetShortName());
  GetLog().Error(className + (GetId().empty() ? ": " : " " + GetId() + " : ") + error);
}

std::size_t BaseCatalogEntry::ClampLevel(int level, std::size_t count, const char* kind) const {
  if (level >= 0 && static_cast<std::size_t>(level) < count) return level;
  const std::string subject = std::string(" for ") + kind + " " + GetId();
  // Has to come before the last return, where count - 1 would wrap around for a count of zero.
  // With three levels, a request for 5 gives 2 and one for -1 gives 0.
  if (count == 0) throw InvalidOperationException("Missing level definitions" + subject);
  GetLog().Warning("Invalid level definition request " + std::to_string(level) + subject);
  return level < 0 ? 0 : count - 1;
}

}  // namespace GameCatalog

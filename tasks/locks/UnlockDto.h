#pragma once

#include "engine/registry/Class.h"
#include "tasks/locks/Lock.h"

namespace Solvane {

/// A condition's element of the settings file.
class IUnlockDto {
public:
  virtual ~IUnlockDto() = default;
  /// Makes the condition that the element describes.
  virtual std::shared_ptr<const IUnlockDefinition> GetUnlockDefinition() const = 0;
};

/// The record of an element whose attributes are the described fields of its definition.
template <std::derived_from<IUnlockDefinition> Definition>
class UnlockDto final : public IUnlockDto, public Definition {
public:
  static void Describe(GantryEngine::Class<UnlockDto>& c) { c.template Extends<Definition>(); }

  std::shared_ptr<const IUnlockDefinition> GetUnlockDefinition() const override {
    return std::make_shared<Definition>(*this);
  }
};

}  // namespace Solvane

#pragma once

#include "engine/registry/Type.h"

namespace Solvane {

enum class ConditionalSourceFieldType { Boolean, Enum };

/// An annotation for scene editors: the field is shown only while another field of the component is true, or
/// has a given enum value.
struct ConditionalHideAttribute : GantryEngine::Annotation {
  explicit ConditionalHideAttribute(std::string sourceField, bool hide = false, bool inverted = false)
      : conditionalSourceField(std::move(sourceField)), hideInInspector(hide), inverse(inverted) {}
  ConditionalHideAttribute(std::string sourceField, int enumValue, bool hide)
      : conditionalSourceField(std::move(sourceField)),
        conditionalSourceFieldType(ConditionalSourceFieldType::Enum),
        conditionalSourceFieldEnumValue(enumValue),
        hideInInspector(hide) {}

  std::string conditionalSourceField;
  ConditionalSourceFieldType conditionalSourceFieldType = ConditionalSourceFieldType::Boolean;
  int conditionalSourceFieldEnumValue = 0;
  // A second condition, or an empty name.
  std::string conditionalSourceField2;
  ConditionalSourceFieldType conditionalSourceField2Type = ConditionalSourceFieldType::Enum;
  int conditionalSourceField2EnumValue = 0;
  bool hideInInspector = false;  // entirely, and not only greyed
  bool inverse = false;
};

}  // namespace Solvane

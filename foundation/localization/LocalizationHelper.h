#pragma once

#include "foundation/localization/TextLocalization.h"

/// Fills values into all labels at and below a node, inactive ones too.
namespace Solvane::LocalizationHelper {

using Labels = std::vector<Ref<TextLocalization>>;

/// As templates, by name; gives all labels.
Labels RefreshTemplateLabels(const SceneNode& target, const NamedValues& replaceObj);
void RefreshTemplateLabels(const Labels& labels, const NamedValues& replaceObj);
/// By position; gives and fills only labels that name such values.
Labels RefreshDynamicLabels(const SceneNode& target, const NamedValues& replaceObj);
void RefreshDynamicLabels(const Labels& labels, const NamedValues& replaceObj);
/// Both, one after the other; a label may be in the result twice.
Labels RefreshLabels(const SceneNode& target, const NamedValues& replaceObj);

/// Fills the places that are left in what the labels show at the moment.
Labels RefreshIndexesFromText(const SceneNode& target, const NamedValues& replaceObjs);

}  // namespace Solvane::LocalizationHelper

#pragma once

#include "foundation/localization/TextLocalization.h"

/// Fills values into all labels at and below a node, inactive ones too.
namespace Solvane::LocalizationHelper {

using Labels = std::vector<Ref<TextLocalization>>;

/// Fills named placeholders; returns all labels.
Labels RefreshTemplateLabels(const SceneNode& target, const NamedValues& replaceObj);
void RefreshTemplateLabels(const Labels& labels, const NamedValues& replaceObj);
/// Fills positional placeholders; touches and returns only labels that have replace keys.
Labels RefreshDynamicLabels(const SceneNode& target, const NamedValues& replaceObj);
void RefreshDynamicLabels(const Labels& labels, const NamedValues& replaceObj);
/// Fills both kinds of placeholder; a label may be in the result twice.
Labels RefreshLabels(const SceneNode& target, const NamedValues& replaceObj);

/// Fills the positional placeholders that remain in the labels' current texts.
Labels RefreshIndexesFromText(const SceneNode& target, const NamedValues& replaceObjs);

}  // namespace Solvane::LocalizationHelper

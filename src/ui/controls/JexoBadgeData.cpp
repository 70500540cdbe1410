/*
 * Compares badge gradients and colour schemes, copies and looks up styles, and turns a count into
 * badge content. The comparison lets a badge skip painting a scheme it already has.
 */
#include "ui/controls/JexoBadgeData.h"

#include <algorithm>

#include "ui/controls/AmountFormatter.h"

namespace vellicor::ui {

namespace {

bool AreGradientsEqual(const std::optional<JexoLinearGradientData>& first,
                       const std::optional<JexoLinearGradientData>& second) {
    // Two missing gradients are equal, one missing and one present are not. Past this line both
    // can be read.
    if (!first || !second) return !first && !second;
    auto isSameStop = [](const JexoGradientPoint& a, const JexoGradientPoint& b) {
        return Approximately(a.Color, b.Color) && Approximately(a.Position, b.Position);
    };
    // Stops are compared in order, and lists of different length are unequal.
    return Approximately(first->Angle, second->Angle) && std::ranges::equal(first->Points, second->Points, isSameStop);
}

}  // namespace

std::shared_ptr<JexoBadgeStyle> JexoBadgeStyle::WithGradient(std::optional<JexoLinearGradientData> gradient) const {
    auto copy = std::make_shared<JexoBadgeStyle>(*this);
    // With the fixed colour gone, the theme key decides the text colour of the copy.
    copy->TextColor.reset();
    copy->IsGradient = gradient.has_value();
    copy->GradientBackgroundData = std::move(gradient);
    return copy;
}

const JexoBadgeStyle* UiElementsJexoBadgeScriptableSettings::GetBadgeStyle(JexoBadgeStyle::StyleName styleName) const {
    auto found = std::ranges::find(_badgeStyles, styleName, &JexoBadgeStyle::Name);
    // The pointer leads into the settings' own list, so it holds as long as that list is neither
    // changed nor destroyed.
    return found == _badgeStyles.end() ? nullptr : &*found;
}

JexoBadgeContentData JexoBadgeContentData::OfCount(bool isShown, int32_t count, bool withPlus,
                                                   controls::IAmountFormatter* amountFormatter,
                                                   std::shared_ptr<const JexoBadgeStyle> style) {
    controls::AmountFormatter standard;
    // The formatter is used during this call and not kept, so a local one will do.
    controls::IAmountFormatter& formatter = amountFormatter ? *amountFormatter : standard;
    return {isShown, formatter.GetAmountLocalized(count, withPlus), std::move(style)};
}

bool JexoBadgeColorScheme::operator==(const JexoBadgeColorScheme& other) const {
    return Approximately(BackgroundColor, other.BackgroundColor) && Approximately(TextColor, other.TextColor) &&
           IsGradient == other.IsGradient && AreGradientsEqual(GradientBackgroundData, other.GradientBackgroundData);
}

}  // namespace vellicor::ui

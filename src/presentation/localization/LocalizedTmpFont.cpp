/*
 * Sets the direction and mirroring that Arabic needs on a text, at the start and at each change of
 * language, without touching its words.
 */
#include "presentation/localization/LocalizedTmpFont.h"

#include "engine/text/Text.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::presentation {

void LocalizedTmpFont::FindElements() {
    LocalizedTmpComponent::FindElements();
    // Children are searched only when the base found nothing and the node is inactive.
    if (!_textField && !GetNode()->Active()) _textField = GetInChildren<Text>(true);
}

void LocalizedTmpFont::UpdateArabic() {
    _element.Remember(GetNode(), _textField.Get());
    if (!_localizationController) return;
    bool isArabic = _localizationController->IsArabic();
    if (NeedArabicRtlSet && _textField) _textField->SetRightToLeft(isArabic);
    if (NeedArabicScaleInverse) _element.Set(isArabic, NeedInversePosition);
}

}  // namespace vellicor::presentation

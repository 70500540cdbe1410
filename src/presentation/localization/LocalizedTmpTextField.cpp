/*
 * Shows the text of a key in two ways. LocalizedTmpTextField rewrites Arabic itself and may then
 * reorder its lines, which needs the element's width and so can be put off until OnResized.
 * LocalizedTmpTextFieldV2 sets the direction of the text and leaves its lines alone. Both look the
 * key up again at each change of language and end in InvokeChanged.
 */
#include "presentation/localization/LocalizedTmpTextField.h"

#include <cmath>

#include "engine/text/Text.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/ArabicTaggedString.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/TextFieldExt.h"

namespace vellicor::presentation {

namespace {

constexpr float LeastWidth = 0.1f;  // of an element, or of a change, that lines are fixed for

}  // namespace

void LocalizedTmpTextField::SetKey(std::string key) {
    _key = std::move(key);
    UpdateTextValue();
}

void LocalizedTmpTextField::UpdateFonts() {
    if (NeedUpdateFonts) LocalizedTmpComponent::UpdateFonts();
}

void LocalizedTmpTextField::UpdateTextValue() {
    if (!_textField || !_localizationController) return;
    _element.Remember(GetNode(), _textField.Get());
    std::string text = _localizationController->GetValueByKey(_key, true);
    bool isArabic = _localizationController->IsArabic();
    if (NeedArabicScaleInverse) _element.Set(isArabic, NeedInversePosition);
    if (isArabic && NeedArabicFix) {
        ShowArabic(text);
    } else {
        _textField->SetText(std::move(text));
    }
    InvokeChanged();
}

void LocalizedTmpTextField::ShowArabic(const std::string& text) {
    std::string shown;
    if (NeedPreserveTags) {
        // Kept as a member, because later line fixes work from this object and not from the text
        // passed to them.
        _taggedString = std::make_shared<ArabicTaggedString>(text);
        _taggedString->ApplyAndSplitLtr();
        shown = _taggedString->ConstructLtr();
    } else {
        // Hindu digits need both sides to agree: this component's flag and the controller's.
        shown = ArabicFixer::Fix(text, false, UseHinduIfPossible && _localizationController->UseHindu(), true);
    }
    _textField->SetText(shown);
    if (!NeedFixLinesOrder) return;
    // Taken before any line is fixed, so that a later change of width starts from this text again.
    _arabicTextWithoutBreaks = shown;
    const Rectangle* rectangle = GetRectangle();
    // A missing rectangle or a width of 0 puts the fix off until OnResized; a width of 0.2 allows
    // it now.
    _hasDelayedLinesOrderFix = !rectangle || rectangle->Size().x <= LeastWidth;
    if (!_hasDelayedLinesOrderFix) FixArabicLinesOrder({});
}

void LocalizedTmpTextField::FixArabicLinesOrder(const std::string& text) {
    if (NeedPreserveTags) {
        TextFieldExt::FixArabicLinesTagged(_textField.Get(), _taggedString.get());
    } else {
        TextFieldExt::FixArabicLines(_textField.Get(), true, text);
    }
}

void LocalizedTmpTextField::OnResized() {
    if (!_isInitialized || !IsActive() || !NeedArabicFix || !NeedFixLinesOrder || !_localizationController) return;
    float width = GetRectangle()->Size().x;
    bool isArabic = _localizationController->IsArabic();
    if (_hasDelayedLinesOrderFix && width > LeastWidth) {
        // Cleared in any language: a return to Arabic goes through ShowArabic, which decides anew.
        _hasDelayedLinesOrderFix = false;
        if (isArabic) {
            FixArabicLinesOrder({});
            return;
        }
    }
    if (!NeedFixLinesOrderDynamically || _arabicTextWithoutBreaks.empty() || !isArabic) return;
    // With a stored width of 200, a new 200.05 is ignored and 201 fixes the lines. The stored
    // width moves only with a fix, so small steps add up until they count.
    if (std::abs(width - _previousTransformWidth) <= LeastWidth) return;
    _previousTransformWidth = width;
    FixArabicLinesOrder(_arabicTextWithoutBreaks);
}

void LocalizedTmpTextFieldV2::SetKey(std::string key) {
    _key = std::move(key);
    _hasKey = true;
    UpdateTextValue();
}

void LocalizedTmpTextFieldV2::UpdateTextValue() {
    if (!_textField || !_localizationController) return;
    _element.Remember(GetNode(), _textField.Get());
    bool isArabic = _localizationController->IsArabic();
    // Set for every language, so that leaving Arabic turns it back.
    _textField->SetRightToLeft(isArabic);
    if (NeedScaleInverse) _element.Set(isArabic, NeedInversePosition);
    // A key filled in through Describe doesn't set the flag, so one with characters counts as
    // well. With neither, the words stay as they are.
    if (_hasKey || !_key.empty()) {
        std::string text = _localizationController->GetValueByKey(_key, true);
        if (isArabic && NeedArabicFix) text = ArabicFixer::Fix(text, false, false, false, NeedPreserveTags);
        _textField->SetText(std::move(text));
    }
    InvokeChanged();
}

}  // namespace vellicor::presentation

/*
 * Mirrors elements while the language is Arabic, and turns the alignment of texts along with them.
 * Each component calls Follow once, when it is created or started, and its OnLanguageChange then
 * runs on every change of language. An event tells nothing of the language already set, so the
 * handler is also called by hand after Follow; TmpArabicFixer makes that optional.
 */
#include "presentation/localization/ArabicFixers.h"

#include "engine/text/Text.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/TextFieldExt.h"

namespace vellicor::presentation {

void ArabicComponent::Follow() {
    _localizationController = LocalizationControllerBase::Instance();
    if (_localizationController) {
        _localizationController->OnLanguageChange.Add(this, &ArabicComponent::OnLanguageChange);
    }
}

bool ArabicComponent::IsArabic() const {
    return _localizationController && _localizationController->IsArabic();
}

void TmpArabicFixer::OnStarted() {
    _textField = Get<Text>();
    if (!_textField && !GetNode()->Active()) _textField = GetInChildren<Text>(true);
    // Scale and alignment must be read before the first OnLanguageChange, which derives both
    // states from them.
    _scale = GetNode()->Scale();
    if (_textField) _alignment = _textField->Alignment();
    Follow();
    if (AutomaticFirstUpdate) OnLanguageChange();
}

void TmpArabicFixer::OnLanguageChange() {
    // `_isInverted` starts as false, so a start in another language than Arabic touches nothing.
    if (!NeedArabicScaleInverse || !_textField || IsArabic() == _isInverted) return;
    _isInverted = IsArabic();
    _textField->SetAlignment(_isInverted ? ArabicTmpTextHelper::InvertHorizontalTextAlignment(_alignment) : _alignment);
    GetNode()->SetScale({_isInverted ? -_scale.x : _scale.x, _scale.y, _scale.z});
}

void TransformArabicFixer::OnCreated() {
    Follow();
    OnLanguageChange();
}

void TransformArabicFixer::OnEnabled() {
    if (_isDirty) UpdateTransform();
}

void TransformArabicFixer::OnLanguageChange() {
    // Two changes while the node is inactive cancel out: Arabic sets `_isDirty`, the way back
    // clears it, and OnEnabled then flips nothing.
    bool isPending = IsArabic() != _alreadyReverted;
    if (isPending && GetNode()->Active()) {
        UpdateTransform();
    } else {
        _isDirty = isPending;
    }
}

void TransformArabicFixer::UpdateTransform() {
    OnUpdateTransform();
    _isDirty = false;
}

void TransformArabicFixer::OnUpdateTransform() {
    // Flips relative to the present scale, so x goes from 2 to -2 and back to 2; each call must
    // match one real change of state.
    _alreadyReverted = !_alreadyReverted;
    Vec3 scale = GetNode()->Scale();
    GetNode()->SetScale({-scale.x, scale.y, scale.z});
}

void LocalizedRectTransform::OnCreated() {
    _element.Remember(GetNode(), nullptr);
    Follow();
    OnLanguageChange();
}

void LocalizedRectTransform::OnLanguageChange() {
    if (NeedArabicScaleInverse) _element.Set(IsArabic(), NeedInversePosition);
}

void LocalizedTextField::OnStarted() {
    _textField = Get<Text>();
    _scale = GetNode()->Scale();
    if (_textField) _alignment = _textField->Alignment();
    Follow();
    OnLanguageChange();
}

void LocalizedTextField::OnLanguageChange() {
    if (!_textField || !_localizationController) return;
    std::string text = _localizationController->GetValueByKey(Key, true);
    bool isArabic = IsArabic();
    if (NeedArabicScaleInverse) {
        // Worked out from the remembered values, so a change from one Arabic language to another
        // doesn't flip twice.
        _textField->SetAlignment(isArabic ? ArabicTmpTextHelper::InvertHorizontalTextAlignment(_alignment)
                                          : _alignment);
        GetNode()->SetScale({isArabic ? -_scale.x : _scale.x, _scale.y, _scale.z});
    }
    if (isArabic && NeedArabicFix) text = ArabicFixer::Fix(text, false, true, true);
    _textField->SetText(std::move(text));
}

}  // namespace vellicor::presentation

/*
 * Ties a text to the controllers of language and fonts. OnCreated only finds them and sets the
 * font; OnFirstActivated makes the full start once, applying style and language before it
 * subscribes, and from then on the controllers' events drive the updates. UpdateFonts ends in
 * InvokeChanged, so that listeners can measure again.
 */
#include "presentation/localization/LocalizedTmpComponent.h"

#include "engine/text/Text.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/TmpFontsControllerBase.h"

namespace vellicor::presentation {

void LocalizedTmpComponent::OnCreated() {
    if (_isInitialized) return;
    CreateLocalizationController();
    CreateFontsController();
    FindElements();
    std::shared_ptr<ITmpFont> font = FontOfStyle();
    // Set directly and not by UpdateFonts, so size and spacing stay as they are and Changed isn't
    // raised yet.
    if (font && _textField) _textField->SetFont(font->Asset());
}

void LocalizedTmpComponent::OnFirstActivated() {
    if (_isInitialized) return;
    // Set before the work, so that a nested call returns at once and a later enabling can't
    // subscribe twice.
    _isInitialized = true;
    FindElements();
    CreateLocalizationController();
    CreateFontsController();
    // The font comes before the words, so that OnLanguageChange already shows its text in it.
    UpdateFonts();
    OnLanguageChange();
    Subscribe();
}

void LocalizedTmpComponent::Subscribe() {
    if (_localizationController) {
        _localizationController->OnLanguageChange.Add(this, &LocalizedTmpComponent::OnLanguageChange);
        _localizationController->TextComponentsUpdate.Add(this, &LocalizedTmpComponent::OnTextComponentsUpdate);
    }
    if (_fontsController) _fontsController->FontsUpdated.Add(this, &LocalizedTmpComponent::UpdateFonts);
}

void LocalizedTmpComponent::SetProjectFontStyle(ProjectFontStyle style) {
    if (style == _fontStyle) return;
    _fontStyle = style;
    UpdateFonts();
}

void LocalizedTmpComponent::CreateLocalizationController() {
    // Keeps a controller that is already there, such as one that an override has put in.
    if (!_localizationController) _localizationController = LocalizationControllerBase::Instance();
}

void LocalizedTmpComponent::CreateFontsController() {
    if (!_fontsController) _fontsController = TmpFontsControllerBase::Instance();
}

void LocalizedTmpComponent::FindElements() {
    if (!_textField) _textField = Get<Text>();
}

std::shared_ptr<ITmpFont> LocalizedTmpComponent::FontOfStyle() const {
    return _fontsController ? _fontsController->GetFont(_fontStyle) : nullptr;
}

void LocalizedTmpComponent::UpdateFonts() {
    std::shared_ptr<ITmpFont> font = FontOfStyle();
    // Without a font Changed isn't raised; with a font but no text field it still is.
    if (!font) return;
    if (_textField) {
        _textField->SetFont(font->Asset());
        if (NeedUpdateFontStyleSettings) {
            _textField->SetCharacterSpacing(font->CharSpace());
            _textField->SetLineSpacing(font->LineSpace());
            _textField->SetFontSize(static_cast<float>(font->FontSize()));
            _textField->SetMaxSize(static_cast<float>(font->FontSize()));
        }
    }
    InvokeChanged();
}

}  // namespace vellicor::presentation

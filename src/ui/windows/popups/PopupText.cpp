/*
 * Prepares the label's font, looks the key up unless it is the text itself, and shapes Arabic
 * before the label receives the string.
 */
#include "ui/windows/popups/PopupText.h"

#include "engine/text/Text.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/TextFieldExt.h"
#include "ui/controls/TextPill.h"

namespace vellicor::ui {

void ShowPopupText(Text& label, const std::string& key, bool keysAsText) {
    PrepareFont(label);
    Ref localization = presentation::LocalizationControllerBase::Instance();
    std::string text = keysAsText ? key : localization->GetValueByKey(key);
    if (!localization) return label.SetText(text);
    label.SetText(presentation::FixIfArabic(*localization, text, presentation::ArabicDigits::Indic));
    // This step works on the label and not on the string, so it has to follow SetText.
    presentation::TextFieldExt::FixArabicLines(&label, localization->IsArabic(), {});
}

}  // namespace vellicor::ui

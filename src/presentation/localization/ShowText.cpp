/*
 * Chooses by the current language whether a label gets its text through ArabicFixer or as it is;
 * without a localization controller it goes in unchanged.
 */
#include "presentation/localization/ShowText.h"

#include "engine/text/Text.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/LocalizedTmpComponent.h"

namespace vellicor::presentation {

void ShowText(Text& label, const std::string& text) {
    // Comes before SetText, so the text set below has the last word.
    if (auto* localized = label.Get<LocalizedTmpComponent>()) localized->OnFirstActivated();
    const Ref localization = LocalizationControllerBase::Instance();
    const bool isArabic = localization && localization->IsArabic();
    label.SetText(isArabic ? ArabicFixer::Fix(text, false, false, false, true) : text);
}

}  // namespace vellicor::presentation

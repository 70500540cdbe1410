/*
 * Brings tournament texts into labels. ShowTranslation looks up a key and passes the result to
 * ShowFixedText, which prepares the label's font before it wraps the text. FixWithLocalDigits only
 * converts a string and touches no label.
 */
#include "liveops/tournaments/ui/ScreenTexts.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "ui/cards/CardTools.h"
#include "ui/controls/TextPill.h"

namespace vellicor::tournaments {

std::string FixWithLocalDigits(const std::string& text) {
    return presentation::FixIfArabic(*Ref(presentation::LocalizationControllerBase::Instance()), text);
}

void ShowFixedText(Text& label, const std::string& text) {
    ui::PrepareFont(label);
    ui::cards::ShowWrappedText(label, text);
}

void ShowTranslation(Text& label, const std::string& key) {
    const std::string text = TournamentsController::Instance()->LocalizationController->GetTranslation(key, true);
    // A key without a translation is shown itself, so the label is not left blank.
    ShowFixedText(label, text.empty() ? key : text);
}

}  // namespace vellicor::tournaments

#include "liveops/tournaments/ui/ScreenTexts.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "ui/cards/CardTools.h"
#include "ui/controls/TextPill.h"

namespace vellicor::tournaments {

std::string FixWithLocalDigits(const std::string& text) {
    const Ref localization = presentation::LocalizationControllerBase::Instance();
    return localization->IsArabic() ? presentation::ArabicFixer::Fix(text, false, localization->UseHindu()) : text;
}

void ShowFixedText(Text& label, const std::string& text) {
    ui::PrepareFont(label);
    ui::cards::ShowWrappedText(label, text);
}

void ShowTranslation(Text& label, const std::string& key) {
    ShowFixedText(label, TournamentsController::Instance()->LocalizationController->GetTranslation(key, true));
}

std::string ReplaceAll(std::string text, std::string_view part, std::string_view by) {
    for (size_t at = text.find(part); at != std::string::npos; at = text.find(part, at + by.size())) {
        text.replace(at, part.size(), by);
    }
    return text;
}

}  // namespace vellicor::tournaments

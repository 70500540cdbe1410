/*
 * Gives the module its texts through the game's shared localization service, to which the current
 * bundle's files are added as a further provider. TournamentsBundleDataController adds that
 * provider when a bundle becomes current and removes it before the next. The countdown formatter
 * is reset whenever the language changes or a provider is added, because its keys are looked up in
 * the same texts.
 */
#include "liveops/tournaments/content/TournamentsLocalizationController.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/text/Text.h"
#include "liveops/tournaments/TournamentsAnalytics.h"
#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/controls/TournamentsTextUtils.h"
#include "liveops/tournaments/server/TimeStampController.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/LocalizationTextFileProvider.h"

namespace vellicor::tournaments {

TournamentsLocalizationController::TournamentsLocalizationController(TournamentsController& controller)
    : TournamentsSubControllerBase(controller),
      _localization(presentation::LocalizationControllerBase::Instance()),
      _formatter({.Keys = ui::CountdownFormatter::KeysOf("tournaments_active_timer_")}) {
    _localization->OnLanguageChange.Add(this, &TournamentsLocalizationController::RefreshFormatter);
}

bool TournamentsLocalizationController::IsArabic() const {
    return _localization->IsArabic();
}

std::string TournamentsLocalizationController::GetTranslation(const std::string& key, bool withFix) const {
    const std::string text = _localization->GetValueByKey(key);
    return withFix ? Fix(text) : text;
}

std::optional<std::string> TournamentsLocalizationController::FindMask(const std::string& key, int argsCount,
                                                                       const std::string& source) const {
    // The mask is checked and returned without Fix, so its places for arguments are still in their
    // original order. A caller that shows the filled text applies Fix afterwards.
    std::string mask = GetTranslation(key, false);
    if (TournamentsTextUtils::CheckMaskArguments(mask, argsCount)) return mask;
    TournamentsAnalytics::GameHandledException(
        source, TournamentsAnalytics::ExceptionReason::invalid_value, "localization",
        fmt::format("Invalid localization for key {}, args needed {}", key, argsCount));
    return std::nullopt;
}

std::string TournamentsLocalizationController::Fix(const std::string& text) const {
    return presentation::FixIfArabic(*_localization, text, presentation::ArabicDigits::European);
}

void TournamentsLocalizationController::AddProvider(
    std::shared_ptr<presentation::ILocalizationFiles> localizationFiles) {
    auto provider = std::make_shared<presentation::AdditionalLocalizationTextFileProvider>(
        Constants::ModuleName, Constants::ModuleName, std::move(localizationFiles), 0);
    // The provider gets the current language before it joins the service, so that its texts are
    // ready for the first look-up.
    provider->Initialize(_localization->GetActual());
    _localization->TryAddAdditionalProvider(std::move(provider));
    RefreshFormatter();
}

void TournamentsLocalizationController::TryRemoveProvider() {
    // The provider is registered under the module's name, and that name is all that is needed to
    // find it again.
    if (_localization->HasProvider(Constants::ModuleName)) _localization->TryRemoveProvider(Constants::ModuleName);
}

Routine TournamentsLocalizationController::TimerRoutine(int64_t targetTime, Ref<Text> targetText) {
    // The label has to exist when the routine starts. Later it may go at any time during a wait,
    // as may this controller, so both are checked before each pass.
    const Ref self = this;
    targetText->GetNode()->SetActive(true);
    while (self && targetText) {
        // The time left is worked out anew from the server's clock on each pass, so late wake-ups
        // don't add up. With a target of 1000, a clock at 940 gives 60, and one at 1005 gives -5,
        // which becomes 0. The upper bound keeps a far target within 32 bits.
        const int64_t left = std::clamp<int64_t>(targetTime - Controller.TimeStampController->ServerTimeStamp(), 0,
                                                 std::numeric_limits<int32_t>::max());
        targetText->SetText(FormatTime(TimeSpan::FromSeconds(static_cast<double>(left))));
        // The test comes after the text is set, so the label ends on zero, even if the target had
        // already passed at the start.
        if (left == 0) break;
        co_await WaitReal(1);
    }
}

}  // namespace vellicor::tournaments

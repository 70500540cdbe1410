/*
 * Small helpers for the goals views: localized text, a banner event and a fade between two
 * sections. The first two look up their services in TodaysGoalsContext at each call and use them
 * unchecked, so the context must already hold them.
 */
#include "liveops/goals/ui/GoalsViewTools.h"

#include "core/extensions/TextMask.h"
#include "liveops/goals/TodaysGoalsAnalytics.h"
#include "liveops/goals/TodaysGoalsContext.h"
#include "liveops/goals/progress/TodaysGoalsSegmentController.h"
#include "liveops/goals/uidata/TodaysGoalsProgressCalculator.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::goals {

std::string GoalsText(const std::string& key, std::optional<int> number) {
    const auto localization = TodaysGoalsContext::GetInstance<presentation::ILocalizationController>();
    std::string text = localization->GetValueByKey(key);
    // The number goes in before the Arabic fix, which then works on the finished text.
    if (number) text = FillMask(text, *number);
    return localization->IsArabic() ? presentation::ArabicFixer::Fix(text, false, false, false) : text;
}

void SendBannerActionEvent(int buttonNumber) {
    const auto provider = TodaysGoalsContext::GetInstance<TodaysGoalsUiDataProvider>();
    const int percent = TodaysGoalsProgressCalculator::CalculateGoalsProgressPercents(provider->Data()->Goals);
    TodaysGoalsAnalytics::SendBannerAction(buttonNumber, percent, provider->SegmentController().ActualSegmentIndex());
}

Sequence::Pointer TodaysGoalsSection::CrossFadeTo(TodaysGoalsSection& next) {
    // These two calls act at once, not when the sequence plays. The next section is active but
    // invisible while this one fades out, and this one is switched off only between the two fades.
    next.SetActive(true);
    next.SetRootAlpha(0);
    return Sequence::Make()
        ->Append(FadeRoot(0))
        ->AppendCallback(this, [this] { SetActive(false); })
        ->Append(next.FadeRoot(1))
        ->SetLink(this);
}

}  // namespace vellicor::goals

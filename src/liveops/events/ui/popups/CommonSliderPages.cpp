/*
 * Fills a page with its text and its specific data and measures it. SetText has to run before
 * ShowAndGetHeight, which adds the preferred height of the text to the fixed rest.
 */
#include "liveops/events/ui/popups/CommonSliderPages.h"

#include "liveops/events/ui/components/CommonEventsLocalizedTmpText.h"
#include "liveops/events/ui/popups/CommonEventCorePopupVcBase.h"

namespace vellicor::events {

void CommonSliderPage::SetText(std::string text) {
    ShowEventText(*_description, std::move(text));
    FixLinesIfArabic(*_description);
}

float CommonSliderPage::ShowAndGetHeight(const std::any& specificData) {
    Show(specificData);
    return _description->PreferredHeight() + _additionalHeight;
}

void CommonRewardSliderPageAward::Show(const std::any& specificData) {
    // The pointer form of any_cast gives null for empty data or another type instead of throwing.
    // The type must match exactly, so a plain int is ignored.
    if (const auto* awardId = std::any_cast<uint32_t>(&specificData)) _award->ShowAward(*awardId);
}

void CommonRewardSliderPageCounted::Show(const std::any& specificData) {
    if (const auto* count = std::any_cast<std::string>(&specificData)) _counter->SetText(*count);
}

}  // namespace vellicor::events

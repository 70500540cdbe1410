/*
 * Builds label texts from localized masks and turns the time left into such texts. Both formatters
 * reach FillLocalizedMask through LocalizedCount, which puts the numbers into the mask first and
 * applies the Arabic fix last, so that the fix sees the finished text.
 */
#include "retention/extra_pieces/ui/ExtraPieceTexts.h"

#include <algorithm>

#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::retention {

std::string FillLocalizedMask(const std::string& key, std::span<const MaskValue> values) {
    const auto& texts = *Ref(presentation::LocalizationControllerBase::Instance());
    return presentation::FixIfArabic(texts, FillMaskWith(texts.GetValueByKey(key), values));
}

ExtraPieceTimeFormatter::ExtraPieceTimeFormatter()
    : _units({
          .Keys = {"timer_days_count", "collections_main_screen_timer_hours", "collections_main_screen_timer_mins"},
          // These texts are masks, of which only the unit is wanted.
          .Translate = [](const std::string& key) { return FillLocalizedMask(key, std::array{MaskValue("")}); },
      }) {}

std::optional<std::string> ExtraPieceTimeFormatter::Format(TimeSpan left) {
    // From one hour up the unit formatter does the work, and it also gets negative spans. With 59
    // minutes and 8 seconds left, the line below fills its mask with 59 and 8.
    if (left < TimeSpan() || left >= TimeSpan::FromHours(1)) return _units.Format(left);
    return LocalizedCount("timer_mins_seconds", left.Minutes(), left.Seconds());
}

std::optional<std::string> ExtraPiecePopupTimeFormatter::Format(TimeSpan left) {
    // A moment already past counts as zero, so no negative part reaches the masks.
    left = std::max(left, TimeSpan());
    if (left.Days() > 0) {
        return LocalizedCount("timer_days_hours_minutes_count", left.Days(), left.Hours(), left.Minutes());
    }
    return LocalizedCount("timer_hours_minutes_seconds_count", left.Hours(), left.Minutes(), left.Seconds());
}

}  // namespace vellicor::retention

/*
 * Makes the awards' display texts: it picks a localization key, fetches the text, fills in any
 * numbers and applies the Arabic fix last. The public methods mostly return text that is ready to
 * show, but GetNewDateLocalized, and GetMonthLocalized on request, leave the fix to their caller.
 * Titles of awards come from the catalogue's metas, and the title of the custom tab from its
 * configuration. ConfigureToastTexts also reports which kind of toast it has filled in.
 */
#include "liveops/awards/AwardTexts.h"

#include <fmt/format.h>

#include "core/extensions/TextExtensions.h"
#include "core/extensions/TextMask.h"
#include "core/time/Calendars.h"
#include "core/utils/ApplicationUtils.h"
#include "liveops/awards/AwardTime.h"
#include "liveops/awards/Constants.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "ui/windows/templates/ToastController.h"

namespace vellicor::awards {

using Keys = AmLocalizationKeys;

std::string AwardsTextFormatter::FixArabic(const presentation::LocalizationControllerBase* localization,
                                           const std::string& text) {
    // Without a localization the text comes back unchanged, so callers may pass null.
    return localization ? presentation::FixIfArabic(*localization, text) : text;
}

AwardTexts::AwardTexts(Ref<presentation::LocalizationControllerBase> localization, Ref<AwardsMetaManager> catalog,
                       Ref<AwardTabs> tabs)
    : _localization(std::move(localization)), _catalog(std::move(catalog)), _tabs(std::move(tabs)) {}

std::string AwardTexts::ArabicFix(const std::string& text) const {
    return AwardsTextFormatter::FixArabic(_localization.Get(), text);
}

bool AwardTexts::IsArabic() const {
    return _localization->IsArabic();
}

std::string AwardTexts::GetLocalization(AmLocalizationKeys key) const {
    return ArabicFix(_localization->GetValueByKey(key));
}

std::string AwardTexts::GetLocalizedTab(AwardsTabType tab) const {
    // The other keys are put together from the tab's name: Events gives "awards_tab_events". A
    // custom tab that isn't active takes this way too, since its configuration may be null.
    const std::string key = tab == AwardsTabType::Custom && _tabs->IsCustomTabActive()
                                ? _tabs->CustomTabConfig()->TitleLocalizationKey()
                                : EnumName(Keys::awards_tab_) + ToLowerInvariant(EnumName(tab));
    const std::string text = _localization->GetValueByKey(key);
    // A missing translation shows its key instead of an empty tab title.
    return ArabicFix(text.empty() ? key : text);
}

std::string AwardTexts::GetMonthLocalized(int month, bool fullname, bool withFix) const {
    const std::string prefix = EnumName(fullname ? Keys::month_full_ : Keys::month_short_);
    // The month is padded to two digits, so 3 gives "month_short_03" and 12 "month_short_12". The
    // keys in the localization must have the same form.
    const std::string text = _localization->GetValueByKey(fmt::format("{}{:02}", prefix, month));
    // The unfixed text suits a caller that builds it into a longer one and fixes the whole once.
    return withFix ? ArabicFix(text) : text;
}

std::string AwardTexts::GetProgressTextLocalized(int current, int required) const {
    // The numbers go in before the fix, which thus works on the finished text and not on the mask.
    return ArabicFix(FillMask(_localization->GetValueByKey(Keys::awards_challenges_progress), current, required));
}

std::string AwardTexts::GetProgressTextLocalized(const AwardChallengeModel& award) const {
    return GetProgressTextLocalized(award.CurrentValue, award.RequiredValue);
}

std::string AwardTexts::GetNewDateLocalized(int day, int month, int year) const {
    // The mask receives day, month and year in this order. The result is still unfixed, and
    // GetCollectedDateTextLocalized applies the fix for both calendars.
    return FillMask(_localization->GetValueByKey(Keys::awards_date_mask), day, month, year);
}

std::string AwardTexts::GetCollectedDateTextLocalized(uint64_t receivedTimestamp) const {
    const DateTime date = ToDateTimeFromUnix(receivedTimestamp);
    // The Hijri calendar needs both the Arabic language and the setting. Its day, month and year
    // then replace all three Gregorian values, since the two calendars share none of them.
    if (IsArabic() && _localization->UseHijriCalendar()) {
        const HijriDate hijri = HijriDate::Of(date);
        return ArabicFix(GetNewDateLocalized(hijri.Day, hijri.Month, hijri.Year));
    }
    return ArabicFix(GetNewDateLocalized(date.Day(), date.Month(), date.Year()));
}

std::string AwardTexts::GetAwardLocalized(const AbstractAwardModel& award) const {
    const AwardMeta meta = _catalog->GetMeta(award.AwardId);
    // An empty text tells the caller that the catalogue doesn't know the award.
    if (!meta) return {};
    // Tournament awards share one title from the game's localization. This comes first, so a
    // header in their own meta isn't used.
    if (meta->Type == EnumName(AwardBackendType::tournaments)) return GetLocalization(Keys::tournaments_award_key);
    const std::string* title = meta->Localization.Find(Constants::AwardHeaderLocalizeKey);
    // The header in the meta is the text itself and not a key, so it only needs the fix. Without
    // one the title is empty.
    return title ? ArabicFix(*title) : "";
}

std::string AwardTexts::GetLocalizedRetryTitle(bool isOffline) const {
    return GetLocalization(isOffline ? Keys::um_awards_toast_network_no_title
                                     : Keys::um_awards_toast_network_bad_title);
}

std::string AwardTexts::GetLocalizedRetryDescription(bool isOffline) const {
    return GetLocalization(isOffline ? Keys::um_awards_toast_network_no_desc : Keys::um_awards_toast_network_bad_desc);
}

ToastType AwardTexts::ConfigureToastTexts(ui::ToastControllerSettings& settings) const {
    // The connection is checked once, so the title, the description and the returned type agree
    // even if it changes meanwhile. The other settings of the toast are left as the caller set
    // them.
    const bool isOffline = !ApplicationUtils::IsInternetConnection();
    settings.TitleText = GetLocalizedRetryTitle(isOffline);
    settings.DescriptionText = GetLocalizedRetryDescription(isOffline);
    return isOffline ? ToastType::offline : ToastType::error;
}

}  // namespace vellicor::awards

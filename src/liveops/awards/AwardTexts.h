#pragma once

#include "liveops/awards/Analytics.h"
#include "liveops/awards/AwardTabs.h"

namespace vellicor::ui {
struct ToastControllerSettings;
}

namespace vellicor::awards {

// The names are keys of texts; those that end in "_" are prefixes of keys.
enum class AmLocalizationKeys {
    awards_tab_,
    month_full_,
    month_short_,
    awards_challenges_progress,
    awards_date_mask,
    um_awards_dc_completed,
    um_awards_toast_network_no_title,
    um_awards_toast_network_no_desc,
    um_awards_toast_network_bad_title,
    um_awards_toast_network_bad_desc,
    tournaments_award_key,
};

struct AwardsTextFormatter {
    // Shapes the text if the language is Arabic. The localization may be null.
    static std::string FixArabic(const presentation::LocalizationControllerBase* localization, const std::string& text);
};

// The texts of the awards screen. They are ready to show, which in Arabic means shaped, unless a comment says otherwise.
class AwardTexts : public Object {
public:
    AwardTexts(Ref<presentation::LocalizationControllerBase> localization, Ref<AwardsMetaManager> catalog,
               Ref<AwardTabs> tabs);

    std::string GetLocalization(AmLocalizationKeys key) const;
    std::string GetLocalizedTab(AwardsTabType tab) const;
    std::string GetMonthLocalized(int month, bool fullname, bool withFix) const;
    std::string GetYearLocalized(const std::string& title) const { return ArabicFix(title); }
    std::string GetProgressTextLocalized(int current, int required) const;
    std::string GetProgressTextLocalized(const AwardChallengeModel& award) const;
    std::string GetNewDateLocalized(int day, int month, int year) const;  // not shaped
    std::string GetCollectedDateTextLocalized(uint64_t receivedTimestamp) const;
    std::string GetAwardLocalized(const AbstractAwardModel& award) const;  // empty while the catalogue lacks it
    std::string GetDcCompleted() const { return GetLocalization(AmLocalizationKeys::um_awards_dc_completed); }
    std::string GetLocalizedRetryTitle(bool isOffline) const;
    std::string GetLocalizedRetryDescription(bool isOffline) const;
    ToastType ConfigureToastTexts(ui::ToastControllerSettings& settings) const;

    std::string ArabicFix(const std::string& text) const;
    bool IsArabic() const;

private:
    Ref<presentation::LocalizationControllerBase> _localization;
    Ref<AwardsMetaManager> _catalog;
    Ref<AwardTabs> _tabs;
};

}  // namespace vellicor::awards

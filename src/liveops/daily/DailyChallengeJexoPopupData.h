/*
 * Builds the popups that tell the player why a level can't be had. Each getter makes a new object
 * with fixed texts, screen id and reason, so a caller may change its copy without touching
 * another's. The buttons carry a text but an empty action, which has to be filled in before a
 * press can do something.
 */
#pragma once

#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeAnalytics.h"
#include "ui/windows/popups/JexoPopupData.h"

namespace vellicor::daily {

struct DailyChallengeJexoPopupData : ui::JexoPopupData {
    DailyChallengeJexoPopupData(const char* titleKey, const char* textKey, const char* screenId, PopupReason reason)
        : JexoPopupData(titleKey, textKey, screenId, {Constants::PopupButtonOk, {}}), Reason(reason) {}

    // Tells the cases apart without a comparison of text keys.
    PopupReason Reason;
};

// The three reasons why a level can't be had. The host gives the buttons their actions.
struct DailyChallengeJexoPopupDataProvider {
    using Popup = std::shared_ptr<DailyChallengeJexoPopupData>;

    static Popup GetSmthWrongPopupData() {
        Popup popup = std::make_shared<DailyChallengeJexoPopupData>(
            Constants::SmthWrongPopupTitle, Constants::SmthWrongPopupText,
            DailyChallengeAnalytics::DownloadErrorPopupId, PopupReason::no_content);
        // The constructor fills in one button only, so the second is added to the finished object.
        popup->Button2Data = {Constants::SmthWrongPopupButton, {}};
        return popup;
    }
    static Popup GetNoInternetPopupData() {
        return std::make_shared<DailyChallengeJexoPopupData>(
            Constants::NoInternetPopupTitle, Constants::NoInternetPopupText, DailyChallengeAnalytics::NoInternetPopupId,
            PopupReason::no_internet);
    }
    static Popup GetTimeErrorPopupData() {
        return std::make_shared<DailyChallengeJexoPopupData>(Constants::DatePopupTitle, Constants::DatePopupText,
                                                             DailyChallengeAnalytics::WrongTimePopupId,
                                                             PopupReason::incorrect_date);
    }
};

}  // namespace vellicor::daily

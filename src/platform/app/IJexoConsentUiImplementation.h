/*
 * Defines the contract between consent logic and an application that draws the consent pages.
 * ShowPage and ClosePage carry the page concerned, while ConsentPageEvent and ScreenClosed take
 * back what happened on it. Texts are asked for by ConsentKey, either plain or together with their
 * links.
 */
#pragma once

#include <cstdint>
#include <string>

#include "engine/Event.h"
#include "platform/app/JexoTextWithLinks.h"

namespace vellicor::platform {

enum class ConsentPageId : int32_t {
    Terms = 1,
    TermsOptions = 2,
    AdsExperienceMain = 3,
    AdsExperienceIntermediate = 4,
    AdvertisingPreferences = 5,
};

// The numbers have gaps, so a value can't be used as an index or found by counting.
enum class ConsentAction : int32_t {
    OPEN = 1,
    CLOSED = 2,
    POSITIVE = 100,
    OPTIONS = 101,
    NEGATIVE = 200,
    LINK_CLICK = 300,
};

// No numbers are given, so they follow the order from TermsTitle = 0 to the last key = 18. A key
// inserted in the middle shifts all those after it, which matters wherever the number itself is
// stored or passed on.
enum class ConsentKey : int32_t {
    TermsTitle,
    TermsMessageWithUrls,
    TermsAcceptButtonTitle,
    TermsOptionsMessageWithUrls,
    TermsOptionsCloseButtonTitle,
    AdsPreferencesScreenTitle,
    AdsPreferencesMessageWithUrls,
    AdsPreferencesNotesWithUrls,
    AdsPreferencesSaveButtonTitle,
    AdsPreferencesBackButtonTitle,
    AdsPreferencesPersonalizedAdsHint,
    AdsExperienceMainScreenTitle,
    AdsExperienceMainMessageWithUrls,
    AdsExperienceMainAcceptButtonTitle,
    AdsExperienceIntermediateScreenTitle,
    AdsExperienceIntermediateMessageWithUrls,
    AdsExperienceIntermediateBackButtonTitle,
    AdsExperienceIntermediateLearnMoreButtonTitle,
    AdsExperienceIntermediateAdsPreferencesButtonTitle,
};

// What an application that draws the consent pages itself needs of the bridge.
class IJexoConsentUiImplementation {
public:
    virtual ~IJexoConsentUiImplementation() = default;
    Event<ConsentPageId> ShowPage;
    Event<ConsentPageId> ClosePage;
    // The url and toggle state are parameters for every action, not just for LINK_CLICK, so a
    // caller has to pass some string for both each time.
    virtual void ConsentPageEvent(ConsentPageId pageId, ConsentAction consentAction, const std::string& url,
                                  const std::string& toggleState) = 0;
    virtual std::string GetTranslation(ConsentKey key) = 0;
    virtual JexoTextWithLinks GetTextWithLinks(ConsentKey key) = 0;
    virtual bool IsPreferencesPersonalized() = 0;
    virtual void ScreenClosed(ConsentPageId pageId) = 0;
};

}  // namespace vellicor::platform

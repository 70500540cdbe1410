/*
 * Answers the game's questions about consent and privacy from the device's settings. The
 * constructor registers the methods, and those that report consent or the region read the settings
 * when they are called, so a change counts from the next call. The privacy pages open as notices
 * that share one text and differ in their titles.
 */
#include "host/modules/ConsentModule.h"

#include "host/Notice.h"
#include "host/Words.h"

namespace vellicor::host {

ConsentModule::ConsentModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("ConsentInit", [this] {
        JsonValue answer;
        answer["consent"] = _device->Settings().Consent;
        ToGame().SendJson("EConsent", answer);
    });
    Method("HasConsent", [this] { return _device->Settings().Consent; });
    Method("GetApplies", [this] { return static_cast<int32_t>(_device->Settings().Region); });
    // Subscribers are accepted but get no later event from this module; consent is sent only in
    // answer to ConsentInit.
    Method("SubscribeOnConsentChanges", [] {});
    Method("SubscribeOnDeleteUserData", [] {});
    Method("DeleteUserDataFinished", [this] { _device->Analytics().Write("the user's data has been removed"); });
    Method("IsPrivacyPreferencesAvailable",
           [this] { return _device->Settings().Region != platform::JexoRegion::Other; });
    for (auto [method, page] : {std::pair("ShowPrivacySettings", "me_privacy_rights"),
                                {"ShowPrivacyPreferences", "common_privacy_preferences"},
                                {"ShowPrivacyPolicy", "settings_about_policy"},
                                {"ShowTerms", "settings_about_terms"}}) {
        // The pointer refers to a literal, so it stays valid after the loop. The words are looked
        // up on each call, not at registration.
        Method(method, [page] { Notice::Show(Words(page), Words("host_maker_page_text")); });
    }
    Method("SendEventWithConsentParams", [this](const std::string& eventId) {
        JsonValue parameters;
        parameters["consent"] = _device->Settings().Consent;
        _device->Analytics().Write(eventId + " " + parameters.ToText());
    });
}

}  // namespace vellicor::host

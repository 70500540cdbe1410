/*
 * Declares the Android side of the controller, which is at once the source of its facts, the
 * source of server time and the listener to native messages. Most answers are fetched from the
 * modules anew on each call. Kept here are only the installation date, settled during
 * construction, and whether the server time can be asked for at all.
 */
#pragma once

#include <optional>

#include "platform/app/IJexoAppController.h"
#include "platform/app/IServerTimeSource.h"
#include "platform/app/InstallDateHolder.h"
#include "platform/transport/JexoDispatcher.h"

namespace vellicor::platform {

// The application controller's facts and commands by the native modules. The first answer about consent initialises it.
class JexoAppControllerAndroid : public EInitializeBase,
                                 public IJexoAppControllerImpl,
                                 public IServerTimeSource,
                                 public IJexoMessageListener {
public:
    JexoAppControllerAndroid();

    int SessionNumber() override;
    int SessionNs() override;
    std::string Qorv() override;
    std::string InstallationId() override;
    std::string AdvertisingId() override;
    // Answered from the holder without a native call, so it stays the same for the whole run.
    DateTime InstallDate() override { return _installDateHolder.Value; }
    std::string Zolm() override;
    void SetZolm(const std::string& userId) override;
    bool IsConsentAccepted() override;
    void ShowPrivacyRights() override;
    void ShowPrivacyPreferences() override;
    bool IsPrivacyPreferencesAvailable() override;
    JexoRegion GetRegion() override;
    void ShowPrivacyPolicy() override;
    void ShowTerms() override;
    void SendEventWithConsentParams(const std::string& eventId) override;
    void AppSettingsPressed() override;
    void AppSettingsAboutPressed() override;
    // A constant: no module is asked about tracking here.
    JexoTrackingStatus GetTrackingStatus() override { return JexoTrackingStatus::not_determined; }

    // On false the seconds are 0 and the time isn't reliable. True means only that a time was
    // read; its reliability is told apart.
    bool TryGetServerTime(int64_t& unixTimestampSeconds, bool& isReliable) override;
    void OnNativeMessage(const std::string& message, const std::string& data) override;

protected:
    void OnInitialize() override;

private:
    void OnConsent(const std::string& data);
    void OnAppState(const std::string& data);
    void OnSessionState(const std::string& data);

    InstallDateHolder _installDateHolder;
    // Empty until the first call of TryGetServerTime.
    std::optional<bool> _isServerTimeSupported;  // asked once
};

}  // namespace vellicor::platform

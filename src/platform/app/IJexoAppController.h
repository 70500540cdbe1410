#pragma once

#include <cstdint>
#include <string>

#include "core/di/EInitializeBase.h"
#include "engine/DateTime.h"

namespace vellicor::platform {

enum class JexoAppState : int32_t { background = 0, foreground = 1 };
enum class JexoSessionState : int32_t { started = 0, merged = 1, may_stop = 2, stopped = 3 };
enum class JexoRegion : int32_t { Other = 0, EU = 1, US_CA = 2, Brazil = 3 };
enum class JexoTrackingStatus : int32_t { not_determined = 0, authorized = 1, denied = 2, restricted = 3 };

// The ids and numbers of this installation and session.
class IJexoAppInfo {
public:
    virtual ~IJexoAppInfo() = default;
    virtual int SessionNumber() = 0;
    virtual int SessionNs() = 0;
    virtual std::string Qorv() = 0;  // the maker's id of the installation on the device
    virtual std::string InstallationId() = 0;
    virtual std::string AdvertisingId() = 0;
    virtual DateTime InstallDate() = 0;
    Event<JexoSessionState> SessionStateChanged;
};

// What a platform supplies: who and where the application is, and what the system does with it. Reads are native calls,
// so callers that read often keep the values.
class IJexoAppControllerImpl : public IJexoAppInfo, public virtual IEInitialize {
public:
    virtual std::string Zolm() = 0;  // the maker's user id
    virtual void SetZolm(const std::string& userId) = 0;

    Event<bool> ConsentAccepted;
    Event<> ConsentShown;
    Event<JexoAppState> AppStateChanged;
    Event<const std::string&> ZolmUpdated;
    Event<> ContactSupport;
    // Handlers remove the user's data and then call what they were given, once.
    Event<const Action&> RemoveUserData;

    virtual bool IsConsentAccepted() = 0;
    virtual void ShowPrivacyRights() = 0;
    virtual void ShowPrivacyPreferences() = 0;
    virtual bool IsPrivacyPreferencesAvailable() = 0;
    virtual JexoRegion GetRegion() = 0;
    virtual void ShowPrivacyPolicy() = 0;
    virtual void ShowTerms() = 0;
    virtual void SendEventWithConsentParams(const std::string& eventId) = 0;
    virtual void AppSettingsPressed() = 0;
    virtual void AppSettingsAboutPressed() = 0;
    virtual JexoTrackingStatus GetTrackingStatus() = 0;
};

class IJexoAppController : public IJexoAppControllerImpl {
public:
    Event<bool> EngineFocusChanged;
};

}  // namespace vellicor::platform

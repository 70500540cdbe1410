/*
 * Declares the controller that the game holds, a thin layer over an implementation it owns.
 * Questions and commands go straight down through Impl(), and nothing is cached on the way. Events
 * come up the other way: the protected and private handlers are attached to the implementation in
 * OnInitialize and raise the event of the same meaning here. Calls therefore work only once
 * OnInitialize has made the implementation, while being initialised comes later, with the
 * implementation's own report.
 */
#pragma once

#include "platform/app/IJexoAppController.h"

namespace vellicor::core {
class IServerTimeProvider;
}

namespace vellicor::platform {

// Tells the game about its installation, the user's consent and what the system does with the application, and installs
// the server clock. It is initialised with the first answer about consent.
class JexoAppController : public EInitializeBase, public IJexoAppController {
public:
    static constexpr const char* Tag = "[qapp]";

    // The clock of the platform's servers, unless another is given.
    explicit JexoAppController(std::shared_ptr<IServerTimeProvider> serverTimeProvider = nullptr)
        : _serverTimeProvider(std::move(serverTimeProvider)) {}

    // The bridge's own controller, null before its initialisation.
    template <class T = IJexoAppController>
    static Ref<T> GetInstance() {
        // The cast also gives null when the bound controller isn't a T, so asking for a derived
        // type needs a check of the result.
        return Ref<T>(dynamic_cast<T*>(Current()));
    }

    // This and the forwards below throw ENotInitializedException as long as there is no
    // implementation.
    int SessionNumber() override { return Impl().SessionNumber(); }
    int SessionNs() override { return Impl().SessionNs(); }
    std::string Qorv() override { return Impl().Qorv(); }
    std::string InstallationId() override { return Impl().InstallationId(); }
    std::string AdvertisingId() override { return Impl().AdvertisingId(); }
    DateTime InstallDate() override { return Impl().InstallDate(); }
    std::string Zolm() override { return Impl().Zolm(); }
    void SetZolm(const std::string& userId) override { Impl().SetZolm(userId); }
    bool IsConsentAccepted() override { return Impl().IsConsentAccepted(); }
    void ShowPrivacyRights() override { Impl().ShowPrivacyRights(); }
    void ShowPrivacyPreferences() override { Impl().ShowPrivacyPreferences(); }
    bool IsPrivacyPreferencesAvailable() override { return Impl().IsPrivacyPreferencesAvailable(); }
    JexoRegion GetRegion() override { return Impl().GetRegion(); }
    void ShowPrivacyPolicy() override { Impl().ShowPrivacyPolicy(); }
    void ShowTerms() override { Impl().ShowTerms(); }
    void SendEventWithConsentParams(const std::string& eventId) override { Impl().SendEventWithConsentParams(eventId); }
    void AppSettingsPressed() override { Impl().AppSettingsPressed(); }
    void AppSettingsAboutPressed() override { Impl().AppSettingsAboutPressed(); }
    JexoTrackingStatus GetTrackingStatus() override { return Impl().GetTrackingStatus(); }

protected:
    void OnInitialize() override;
    // Called once from OnInitialize; a derived class can put another implementation in place here.
    // The result is used at once, so it must not be null.
    virtual std::shared_ptr<IJexoAppControllerImpl> GetImplementation();
    // These handlers are the only link between the implementation's events and those of this
    // class. An override that doesn't call the base or raise the event itself keeps the news from
    // the game.
    virtual void OnContactSupport() { ContactSupport(); }
    virtual void OnAppStateChanged(JexoAppState state) { AppStateChanged(state); }
    virtual void OnSessionStateChanged(JexoSessionState state) { SessionStateChanged(state); }
    // The callback must be called when the removal is done, since the implementation reports the
    // end to the platform from it.
    virtual void OnRemoveUserData(const Action& callback);
    virtual void OnConsentAccepted(bool accepted) { ConsentAccepted(accepted); }
    virtual void OnZolmUpdated(const std::string& userId) { ZolmUpdated(userId); }

private:
    static IJexoAppController* Current();
    IJexoAppControllerImpl& Impl() const;  // throws before initialisation has begun
    void OnImplementationInitialized(IEInitialize&);
    void OnConsentShown() { ConsentShown(); }
    void OnFocusChanged(bool hasFocus) { EngineFocusChanged(hasFocus); }
    void OnQuitting();

    std::shared_ptr<IJexoAppControllerImpl> _implementation;
    // May be empty until OnInitialize, which then fills it with the default clock.
    std::shared_ptr<IServerTimeProvider> _serverTimeProvider;
};

}  // namespace vellicor::platform

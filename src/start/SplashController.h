/*
 * Shows a splash node on creation and hides it once consent is given. SetAppController must be
 * called with a valid controller, since it subscribes to the consent event at once and the handler
 * later unsubscribes through the same reference.
 */
#pragma once

#include "engine/Component.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::start {

// Covers everything from the first frame until the player has agreed to the terms.
class SplashController : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<SplashController, Component>();
        fields("whiteSplash", &SplashController::_whiteSplash);
    }

    void SetAppController(platform::IJexoAppController* appController) {
        _appController = appController;
        _appController->ConsentAccepted.Add(this, &SplashController::OnConsentAccepted);
    }

    void OnCreated() override { _whiteSplash->SetActive(true); }

private:
    void OnConsentAccepted(bool isAccepted) {
        // A refusal leaves both the splash and the subscription in place, so a later acceptance is
        // still handled.
        if (!isAccepted) return;
        _whiteSplash->SetActive(false);
        _appController->ConsentAccepted.Remove(this, &SplashController::OnConsentAccepted);
    }

    Ref<Node> _whiteSplash;
    Ref<platform::IJexoAppController> _appController;
};

}  // namespace vellicor::start

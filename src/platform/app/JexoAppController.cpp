/*
 * Connects the game to the implementation that speaks for the platform. OnInitialize binds the
 * controller, makes the implementation, installs the server clock and attaches the relays, and
 * only then starts the implementation. From there on, events of the implementation and the
 * application go through the handlers here to this class's own events. The controller counts as
 * initialised only when the implementation reports that it is.
 */
#include "platform/app/JexoAppController.h"

#include "core/di/Exceptions.h"
#include "core/time/ETime.h"
#include "engine/Application.h"
#include "platform/app/JexoAppControllerAndroid.h"
#include "platform/app/ServerTimeProvider.h"
#include "platform/transport/WrapperContext.h"

namespace vellicor::platform {

IJexoAppController* JexoAppController::Current() {
    return WrapperContext::GetInstance<IJexoAppController>().Get();
}

std::shared_ptr<IJexoAppControllerImpl> JexoAppController::GetImplementation() {
    return std::make_shared<JexoAppControllerAndroid>();
}

IJexoAppControllerImpl& JexoAppController::Impl() const {
    // The implementation is made in OnInitialize, so a question asked earlier ends in this
    // exception and not in a null access.
    if (!_implementation) throw ENotInitializedException(ServiceType::Of<JexoAppController>());
    return *_implementation;
}

void JexoAppController::OnInitialize() {
    WrapperContext::Bind<IJexoAppController>(this);
    _implementation = GetImplementation();
    // The default clock gets its time from the implementation, so it can't be made before the line
    // above.
    if (!_serverTimeProvider) _serverTimeProvider = std::make_shared<ServerTimeProvider>(_implementation);
    EServerTime::Initialize(_serverTimeProvider);

    // The relays have to be attached before Initialize below: the Android implementation raises
    // ConsentShown while it is still initialising, and that event would be lost.
    _implementation->SessionStateChanged.Add(this, &JexoAppController::OnSessionStateChanged);
    _implementation->ConsentAccepted.Add(this, &JexoAppController::OnConsentAccepted);
    _implementation->ConsentShown.Add(this, &JexoAppController::OnConsentShown);
    _implementation->AppStateChanged.Add(this, &JexoAppController::OnAppStateChanged);
    _implementation->RemoveUserData.Add(this, &JexoAppController::OnRemoveUserData);
    _implementation->ContactSupport.Add(this, &JexoAppController::OnContactSupport);
    _implementation->ZolmUpdated.Add(this, &JexoAppController::OnZolmUpdated);
    App().FocusChanged.Add(this, &JexoAppController::OnFocusChanged);
    App().Quitting.Add(this, &JexoAppController::OnQuitting);

    _implementation->Initialized.Add(this, &JexoAppController::OnImplementationInitialized);
    _implementation->Initialize();
}

void JexoAppController::OnImplementationInitialized(IEInitialize&) {
    // The answer is needed once; after it this controller reports itself initialised too.
    _implementation->Initialized.Remove(this, &JexoAppController::OnImplementationInitialized);
    SetInitialized();
}

void JexoAppController::OnQuitting() {
    App().FocusChanged.Remove(this, &JexoAppController::OnFocusChanged);
    App().Quitting.Remove(this, &JexoAppController::OnQuitting);
}

// Each request is answered by a removal of its own, so that one that failed halfway keeps nobody from asking again.
void JexoAppController::OnRemoveUserData(const Action& callback) {
    // The counter is shared by the copies of the callback that the subscribers get. With three
    // subscribers it goes 3, 2, 1, 0, and the third answer calls back. A subscriber that doesn't
    // answer holds the callback back, and one that answers twice brings it too early.
    auto stillRemoving = std::make_shared<int>(RemoveUserData.Count());
    // Without subscribers nobody would count down, so the request is answered at once.
    if (*stillRemoving == 0) return callback();
    RemoveUserData([stillRemoving, callback] {
        if (--*stillRemoving == 0) callback();
    });
}

}  // namespace vellicor::platform

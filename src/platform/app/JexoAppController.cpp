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
    if (!_implementation) throw ENotInitializedException(ServiceType::Of<JexoAppController>());
    return *_implementation;
}

void JexoAppController::OnInitialize() {
    WrapperContext::Bind<IJexoAppController>(this);
    _implementation = GetImplementation();
    if (!_serverTimeProvider) _serverTimeProvider = std::make_shared<ServerTimeProvider>(_implementation);
    EServerTime::Initialize(_serverTimeProvider);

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
    _implementation->Initialized.Remove(this, &JexoAppController::OnImplementationInitialized);
    SetInitialized();
}

void JexoAppController::OnQuitting() {
    App().FocusChanged.Remove(this, &JexoAppController::OnFocusChanged);
    App().Quitting.Remove(this, &JexoAppController::OnQuitting);
}

// A request that comes while the data is being removed is answered together with the first.
void JexoAppController::OnRemoveUserData(const std::function<void()>& callback) {
    int listeners = RemoveUserData.Count();
    if (listeners == 0) {
        callback();
        return;
    }
    if (_removal) return _removal->Answers.push_back(callback);
    auto removal = _removal = std::make_shared<Removal>(Removal{{callback}, listeners});
    auto self = std::static_pointer_cast<JexoAppController>(shared_from_this());
    auto done = [self, removal] {
        if (--removal->Listeners != 0) return;
        if (self->_removal == removal) self->_removal = nullptr;
        for (const auto& answer : removal->Answers) answer();
    };
    try {
        RemoveUserData(done);
    } catch (...) {
        _removal = nullptr;  // it will never be complete; the next request begins another
        throw;
    }
}

}  // namespace vellicor::platform

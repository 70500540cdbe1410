/*
 * Moves a service's state forward only, from None through Started to Initialized, and throws if a
 * step is repeated.
 */
#include "core/di/EInitializeBase.h"

#include "core/di/Exceptions.h"

namespace vellicor::core {

void EInitializeBase::Initialize() {
    if (_state != InitState::None) throw EMultipleInitializationException(ServiceType::OfObject(*this));
    // OnInitialize may call SetInitialized directly, and setting Started afterwards would
    // overwrite Initialized.
    _state = InitState::Started;
    OnInitialize();
}

void EInitializeBase::SetInitialized() {
    if (_state == InitState::Initialized) {
        throw EMultipleInitializationException(ServiceType::OfObject(*this), "SetInitialized called multiple times");
    }
    // The state changes first, so subscribers already see IsInitialized return true.
    _state = InitState::Initialized;
    Initialized(*this);
}

}  // namespace vellicor::core

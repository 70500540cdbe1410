/*
 * Switches a booster on and off together with its event listeners and its visual, and passes taps
 * along the chain.
 */
#include "game/hints/Booster.h"

namespace vellicor::game {

void Booster::Dispose() {
    Unsubscribe();
    if (Visual) Visual->Dispose();
}

void Booster::StartUse(Action onComplete) {
    _isActive = true;
    Subscribe();
    Visual->StartUse(GetVisualUseData(std::move(onComplete)).get());
}

void Booster::StopUse(Action onComplete) {
    _isActive = false;
    Unsubscribe();
    Visual->StopUse(GetVisualUseData(std::move(onComplete)).get());
}

bool Booster::IsActive() const {
    const Booster* next = Next();
    return next ? next->IsActive() : _isActive;
}

void Booster::HandleTap(HintButtonPlacement placement) {
    if (!IsActive()) {
        if (placement == HintButtonPlacement::Primary && CanBeUsed()) StartUse({});
        return;
    }
    Booster* last = this;
    // The outermost visual is asked first. A tap that none of them takes stops the last booster,
    // the one whose state IsActive reports.
    for (Booster* booster = this; booster; booster = booster->Next()) {
        if (booster->Visual && booster->Visual->HandleTap(placement)) return;
        last = booster;
    }
    last->StopUse({});
}

}  // namespace vellicor::game

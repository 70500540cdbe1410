/*
 * Holds the back key's switch and its press event in one object shared by the whole application,
 * so no scene or window owns them.
 */
#include "app/navigation/BackKey.h"

#include "engine/Application.h"
#include "engine/tween/Tween.h"

namespace vellicor::app {

namespace {

struct Escape {
    bool IsActive = true;
    Event<> Pressed;
};

}  // namespace

bool BackKey::IsEscapeActive() {
    return App().Shared<Escape>().IsActive;
}

void BackKey::SetIsEscapeActive(bool isActive) {
    App().Shared<Escape>().IsActive = isActive;
}

Event<>& BackKey::OnEscape() {
    return App().Shared<Escape>().Pressed;
}

void BackKey::BlockEscapeOnTime(float delay) {
    SetIsEscapeActive(false);
    // Unscaled, so the key comes back even while game time stands still.
    Tween::Call(delay, [] { SetIsEscapeActive(true); })->SetUnscaled();
}

}  // namespace vellicor::app

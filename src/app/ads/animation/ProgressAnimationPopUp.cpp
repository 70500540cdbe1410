/*
 * Times the popup and picks its greeting. PlayShow starts the smile and a routine that waits for
 * the same duration, runs the completion, then reports the popup as shown and closes it.
 */
#include "app/ads/animation/ProgressAnimationPopUp.h"

#include "app/common/ListExtensions.h"
#include "engine/Application.h"

namespace vellicor::app {

namespace {

// Shared through the application, so the round of greetings goes on when the next popup is a new
// object.
struct UnreadGreetings {
    std::vector<std::string> Keys;
};

}  // namespace

std::string ProgressAnimationsCollection::TakeGreetingKey() {
    std::vector<std::string>& keys = App().Shared<UnreadGreetings>().Keys;
    // A new round of 14 keys is shuffled only when the last one is used up.
    if (keys.empty()) {
        for (int i = 1; i <= MaxCountOfGreetings; ++i) keys.push_back("gamescreen_congratulation" + std::to_string(i));
        ListExtensions::ShuffleInPlace(keys);
    }
    std::string key = std::move(keys.front());
    keys.erase(keys.begin());
    return key;
}

void ProgressAnimationPopUpViewController::PlayShow(Action showLogic, Action onComplete) {
    Call(showLogic);
    _popupAnimationsCollection->Play(_settings.AnimationDurationSeconds);
    // Taking the settings out leaves AnswerAsClosed an empty completion, so the routine alone runs
    // it. The smile above has to read the duration first.
    StartRoutine(Run(std::exchange(_settings, {}), std::move(onComplete)));
}

Routine ProgressAnimationPopUpViewController::Run(ProgressAnimationPopUpSettings settings, Action onShown) {
    co_await Wait(settings.AnimationDurationSeconds);
    Call(settings.OnComplete);
    // The advert gets time to cover the screen before the window below takes input again.
    co_await NextFrame();
    co_await NextFrame();
    // The callback may destroy this popup, so the reference is taken before it and tested after
    // it.
    const Ref self = this;
    Call(onShown);
    if (self) CloseItself();  // under another popup it was not subscribed
}

void ProgressAnimationPopUpViewController::CloseItself() {
    if (IsStillOpen()) _manager->Close<ProgressAnimationPopUpViewController>(true);
}

}  // namespace vellicor::app

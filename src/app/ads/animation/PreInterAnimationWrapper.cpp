/*
 * Opens the congratulation popup before an interstitial and sees to it that the caller's
 * completion runs even if the popup can't be opened. The wrapper builds this default controller
 * from a config value and hands out either it or an override.
 */
#include "app/ads/animation/PreInterAnimationWrapper.h"

#include "app/ads/animation/ProgressAnimationPopUp.h"
#include "app/analytics/IGameEventsSender.h"
#include "app/common/OptionalService.h"
#include "app/config/IConfigValueProvider.h"
#include "app/navigation/ICurrentLevel.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::app {

void PreInterAnimationControllerDefault::PlayPreInterAnimation(Action onComplete) {
    using Popup = ProgressAnimationPopUpViewController;
    constexpr float EmojiAnimationTime = 2;
    const Ref<ui::WindowsManager> windows = ProjectContext::GetInstance<ui::WindowsManager>();
    // A popup that is open already would not take the new completion.
    if (windows->IsOpened<Popup>()) return Call(onComplete);
    // With no popup nobody else would run the completion, and the caller would wait for ever.
    if (!windows->Open<Popup>(ProgressAnimationPopUpSettings{EmojiAnimationTime, onComplete}, true)) {
        return Call(onComplete);
    }
    // Reported only once the popup has opened, and only if there is a current level to name.
    if (const auto level = OptionalService<ICurrentLevel>().GetCurrentLevelInfo()) {
        OptionalService<IGameEventsSender>().SendGamePreInter(level->ContentId, true);
    }
}

void PreInterAnimationWrapper::Initialize(IConfigValueProvider& abController) {
    // The value is read once, here; 0 makes the animation play also when no advert follows.
    _controller = std::make_shared<PreInterAnimationControllerDefault>(
        abController.GetConfigValue<int>(ConfigValue::noadsbreak_without_ads));
}

IPreInterAnimationController& PreInterAnimationWrapper::Controller() const {
    // Checked before the override, so Initialize is needed even when a variant replaces the
    // default.
    if (!_controller) throw std::logic_error("the animation before an interstitial is not initialised");
    return _override ? *_override : *_controller;
}

}  // namespace vellicor::app

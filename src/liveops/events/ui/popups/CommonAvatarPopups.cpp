/*
 * The shared opening of the avatar popups: animations are set up only if the opening is to be
 * animated, then the stack gets its width, and the derived popup supplies the rows for the height.
 */
#include "liveops/events/ui/popups/CommonAvatarPopups.h"

#include "liveops/events/ui/popups/CommonEventCorePopupVcBase.h"

namespace vellicor::events {

void CommonAvatarPopupBase::InitShowHideAnimations() {
    if (TakeIsAnimatedOpen()) AbstractWindowViewController::InitShowHideAnimations();
}

void CommonAvatarPopupBase::ShowLogic(Action onComplete) {
    // The base class gets an empty action, so that the caller is told below, once the layout is
    // done.
    AbstractWindowViewController::ShowLogic({});
    // The width comes first, since the height of a wrapped text depends on it.
    _stack->ConfigureWidth(GetRectangle());
    ConfigureHeight();
    Call(onComplete);
}

void CommonAvatarPopupBase::OnSubscribe() {
    _manager->SetOnEscape(WhileAlive(this, [this] { _manager->Back(); }));
}

void CommonAvatarPromotionPopupVc::ConfigureHeight() {
    _stack->ConfigureHeight({{_title, 32}, {_avatarRt, 24, HeightAvatar}, {_timerRt, 24, 30}, {_text, 24}}, 106);
}

void CommonAvatarRewardPopupVc::ConfigureHeight() {
    _stack->ConfigureHeight({{_title, 32}, {_avatarRt, 42, HeightAvatar}, {_text, 24}}, 150);
}

}  // namespace vellicor::events

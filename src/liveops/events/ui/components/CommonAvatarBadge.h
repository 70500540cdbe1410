#pragma once

#include "engine/drawing/Canvas.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Button.h"
#include "ui/controls/ProgressRing.h"

namespace vellicor::events {

// The avatar that an event offers, behind a lock and inside a ring that fills towards it ("events/avatar-badge").
class CommonAvatarBadge : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<CommonAvatarBadge, Component>();
        fields("progressBar", &CommonAvatarBadge::_progressBar);
        fields("button", &CommonAvatarBadge::_button);
        fields("canvas", &CommonAvatarBadge::_canvas);
        fields("animationRoot", &CommonAvatarBadge::_animationRootRt);
        fields("avatarRoot", &CommonAvatarBadge::_avatarRootRt);
        fields("avatar", &CommonAvatarBadge::_avatarCg);
        fields("avatarShadow", &CommonAvatarBadge::_avatarShadow);
        fields("noInternet", &CommonAvatarBadge::_noInternetCg);
        fields("locker", &CommonAvatarBadge::_lockerRt);
        fields("shine", &CommonAvatarBadge::_shineRt);
    }

    Rectangle* AvatarRootRt() const { return _avatarRootRt.Get(); }
    bool Interactable() const { return _button->IsInteractable(); }
    void SetInteractable(bool isInteractable) { _button->SetInteractable(isInteractable); }

    void Show(uint32_t avatarId, float avatarProgress);
    void TryLoadAvatar(uint32_t avatarId) {}  // the game has no pictures of avatars, so the template's own stays
    void Subscribe(Action onClick) { _button->Clicked.AddCall(this, std::move(onClick)); }
    void Unsubscribe() { _button->Clicked.Clear(); }

    void DoAnimateClick(Action onComplete);   // calls back at the top of the bounce
    void DoPromoAnimation(int sortingIndex);  // slides in from the side, at that sorting order
    void DoFinalize() { SafeKill(_sequence); }

private:
    Ref<ui::ProgressRing> _progressBar;
    Ref<Button> _button;
    Ref<Canvas> _canvas;
    Ref<Rectangle> _animationRootRt, _avatarRootRt, _lockerRt, _shineRt;
    Ref<CanvasGroup> _avatarCg, _noInternetCg;
    Ref<Image> _avatarShadow;
    Sequence::Pointer _sequence;
};

}  // namespace vellicor::events

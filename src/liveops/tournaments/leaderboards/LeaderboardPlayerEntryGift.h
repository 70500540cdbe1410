#pragma once

#include "engine/Routine.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Button.h"
#include "liveops/leaderboards/TapThroughCloser.h"
#include "liveops/tournaments/controls/LoadingPicture.h"

namespace vellicor::tournaments {

// The bubble above a gift, with the avatar and the medal that the place wins. It closes by itself after a while.
class LeaderboardPlayerEntryGiftPopover : public Component {
public:
    static void Describe(auto& fields) {
        using Self = LeaderboardPlayerEntryGiftPopover;
        fields.template Class<Self, Component>();
        fields("closeButton", &Self::_closeButton);
        fields("avatar", &Self::_avatar);
        fields("medal", &Self::_medal);
        fields("arrow", &Self::_arrowRt);
        fields("paddingAvatar", &Self::_paddingAvatar);
        fields("paddingMedal", &Self::_paddingMedal);
        fields("arrowPositionXWithMedal", &Self::_arrowPositionXWithMedal);
        fields("arrowPositionXWithoutMedal", &Self::_arrowPositionXWithoutMedal);
        fields("popupPositionXWithMedal", &Self::_popupPositionXWithMedal);
        fields("popupPositionXWithoutMedal", &Self::_popupPositionXWithoutMedal);
        fields("popupPositionY", &Self::_popupPositionY);
    }

    void Show(uint32_t medalId, uint32_t avatarId);  // a medal id of 0 leaves the medal out
    void Hide(bool animated);

    void OnDisabled() override;

private:
    static constexpr float Seconds = 0.3f, StaySeconds = 5, HiddenDrop = 8;

    void LoadPictures(uint32_t medalId, uint32_t avatarId);
    void ShowMedal(const std::shared_ptr<Sprite>& sprite);
    void UpdateLayout();
    Sequence::Pointer Move(float alpha, Ease fadeEase, float y);
    float GetPositionX() const { return _hasMedal ? _popupPositionXWithMedal : _popupPositionXWithoutMedal; }

    Ref<leaderboards::TapThroughCloser> _closeButton;
    Ref<LoadingPicture> _avatar, _medal;
    Ref<Rectangle> _arrowRt;
    float _paddingAvatar = 12, _paddingMedal = 15;
    float _arrowPositionXWithMedal = 34.45f, _arrowPositionXWithoutMedal = 0;
    float _popupPositionXWithMedal = -33.8f, _popupPositionXWithoutMedal = 0, _popupPositionY = 64.1f;

    bool _hasMedal = false;
    bool _isShown = false;  // it is false from the moment the popover begins to fade
    int _showing = 0;       // tells the pictures of this showing from late ones of earlier showings
    Sequence::Pointer _sequence;
};

// The avatar that a row's place wins, beside its score.
class LeaderboardPlayerEntryGift : public Component {
public:
    static void Describe(auto& fields) {
        using Self = LeaderboardPlayerEntryGift;
        fields.template Class<Self, Component>();
        fields("button", &Self::_button);
        fields("avatar", &Self::_avatar);
        fields("popover", &Self::_popover);
        fields("canvasGroup", &Self::_canvasGroup);
    }

    Action BeforePopover;

    bool IsShown() const { return GetNode()->ActiveSelf(); }
    void SetState(bool state);
    void SetAlpha(float alpha) { _canvasGroup->SetAlpha(alpha); }
    void SetMedalId(uint32_t medalId) { _medalId = medalId; }
    void SetAvatarId(uint32_t avatarId);  // a load that fails is tried again for as long as the gift is active
    const std::shared_ptr<Sprite>& GetAvatarSprite() const { return _avatar->GetSprite(); }  // null while it loads

    void ShowPopover();
    void HidePopover(bool animated) { _popover->Hide(animated); }

    // Both set their starting looks at once.
    Tween::Pointer CreateGiftStateAnimation(bool newState, bool fromZeroFade, Action afterSetActive = {});
    Tween::Pointer CreateGiftScaleAnimation();

    void OnCreated() override { _button->Clicked.Add(this, &LeaderboardPlayerEntryGift::ShowPopover); }

private:
    void LoadAvatar(Action onFailure);
    Routine RetryAvatarLoad();

    Ref<Button> _button;
    Ref<LoadingPicture> _avatar;
    Ref<LeaderboardPlayerEntryGiftPopover> _popover;
    Ref<CanvasGroup> _canvasGroup;

    uint32_t _medalId = 0, _avatarId = 0;
    RoutineHandle _retry;
};

}  // namespace vellicor::tournaments

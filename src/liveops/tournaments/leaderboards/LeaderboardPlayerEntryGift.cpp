/*
 * Shows a player's gift avatar in a leaderboard row and, on request, a popover with the avatar and
 * an optional medal. Pictures arrive through callbacks, so each is checked against the current
 * showing or avatar id before use. The popover closes itself after a while, and being disabled is
 * what releases its pictures. The gift retries a failed avatar load until a picture is there.
 */
#include "liveops/tournaments/leaderboards/LeaderboardPlayerEntryGift.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsAvatarController.h"
#include "liveops/tournaments/model/TournamentsAwardsController.h"
#include "ui/controls/Curves.h"

namespace vellicor::tournaments {

// ---- The popover ----

void LeaderboardPlayerEntryGiftPopover::Show(uint32_t medalId, uint32_t avatarId) {
    _hasMedal = medalId != 0;
    // Only a hidden popover is put at the start of its movement. One still on screen, perhaps half
    // faded out, goes on from where it is.
    if (!GetNode()->ActiveSelf()) {
        Ref(Get<CanvasGroup>())->SetAlpha(0);
        GetRectangle()->SetAnchoredPosition({GetPositionX(), _popupPositionY - HiddenDrop});
    }
    GetNode()->SetActive(true);
    _isShown = true;
    // It reaches over the other rows and beyond the list.
    for (Graphic* graphic : GetNode()->GetAllInChildren<Graphic>(true)) graphic->SetMaskable(false);
    const Ref canvas = Get<Canvas>();
    canvas->SetOverrideSorting(true);
    // One above the parent canvas, so a parent at order 5 gives 6.
    canvas->SetSortingOrder(Ref(canvas->ParentCanvas())->SortingOrder() + 1);
    _closeButton->GetNode()->SetActive(true);
    _closeButton->OnClick = WhileAlive(this, [this] { Hide(true); });
    LoadPictures(medalId, avatarId);
    UpdateLayout();
    Move(1, Ease::OutBack, _popupPositionY)->AppendInterval(StaySeconds)->OnComplete([this] { Hide(true); });
}

void LeaderboardPlayerEntryGiftPopover::Hide(bool animated) {
    if (!animated) return GetNode()->SetActive(false);
    // Only the first animated hide counts. The close button and the timer may both ask for one,
    // and a second would restart the movement.
    if (!std::exchange(_isShown, false)) return;
    _closeButton->GetNode()->SetActive(false);
    // Deactivation waits for the end of the fade, and leads to OnDisabled, where the pictures are
    // let go.
    Move(0, Ease::OutCubic, _popupPositionY - HiddenDrop)->OnComplete([this] { Hide(false); });
}

void LeaderboardPlayerEntryGiftPopover::OnDisabled() {
    _isShown = false;
    // Makes pictures that are still loading outdated, so they aren't put into a hidden popover.
    ++_showing;
    SafeKill(std::exchange(_sequence, nullptr));
    // Giving the medal back needs the controller, which may already be gone when the node is
    // disabled.
    if (_medal && TournamentsController::Instance()) ShowMedal(nullptr);
    if (_avatar) _avatar->SetSprite(nullptr);
}

Sequence::Pointer LeaderboardPlayerEntryGiftPopover::Move(float alpha, Ease fadeEase, float y) {
    // Show and Hide share one sequence, so a new movement replaces the one under way together with
    // its pending hide.
    SafeKill(std::exchange(_sequence, nullptr));
    return _sequence =
               Sequence::Make()
                   ->Append(Tween::FadeTo(Ref(Get<CanvasGroup>()), alpha, Seconds)->SetEase(fadeEase))
                   ->Join(Tween::AnchoredTo(this, {GetPositionX(), y}, Seconds)->SetEase(ui::Curves::FastOvershoot()))
                   ->SetLink(this);
}

void LeaderboardPlayerEntryGiftPopover::LoadPictures(uint32_t medalId, uint32_t avatarId) {
    TournamentsController& controller = *TournamentsController::Instance();
    // Each showing gets its own number, and a callback that carries an older one is ignored.
    const int showing = ++_showing;
    ShowMedal(nullptr);
    _avatar->SetSprite(nullptr);
    const auto onAvatar = [this, showing](const std::shared_ptr<Sprite>& sprite) {
        if (showing == _showing) _avatar->SetSprite(sprite);
    };
    controller.AvatarController->LoadAvatar(avatarId, onAvatar, _avatar);
    if (!_hasMedal) return;
    // A medal sprite has to be unloaded by whoever received it. One that arrives late, or after
    // the popover is gone, is therefore given back here instead of being dropped.
    const auto onMedal = [self = Ref(this), showing,
                          medals = Ref<TournamentsAwardsController>(controller.AwardsController)](const auto& sprite) {
        if (self && showing == self->_showing) return self->ShowMedal(sprite);
        if (medals && sprite) medals->UnloadMedalSprite(sprite);
    };
    controller.AwardsController->LoadMedalSprite(medalId, awards::AwardResourceType::Thumbnail, onMedal);
}

void LeaderboardPlayerEntryGiftPopover::ShowMedal(const std::shared_ptr<Sprite>& sprite) {
    // The image gets its new sprite before the old one is unloaded, so it never shows a released
    // picture.
    const std::shared_ptr<Sprite> previous = _medal->GetSprite();
    _medal->SetSprite(sprite);
    if (previous) TournamentsController::Instance()->AwardsController->UnloadMedalSprite(previous);
}

void LeaderboardPlayerEntryGiftPopover::UpdateLayout() {
    _medal->GetNode()->SetActive(_hasMedal);
    Rectangle& avatar = *_avatar->GetRectangle();
    const float padding = _hasMedal ? _paddingMedal : _paddingAvatar;
    const float medalWidth = _hasMedal ? _medal->GetRectangle()->Size().x + _paddingAvatar : 0;
    // For example, with an avatar 40 wide, a medal 30 wide, _paddingAvatar 4 and _paddingMedal 6,
    // the width is 40 + 34 + 12 = 86. Without the medal it is 40 + 0 + 8 = 48.
    GetRectangle()->SetWidth(avatar.Size().x + medalWidth + 2 * padding);
    avatar.SetInsetAndSize(Edge::Right, padding, avatar.Size().x);
    _arrowRt->SetAnchoredPosition(
        {_hasMedal ? _arrowPositionXWithMedal : _arrowPositionXWithoutMedal, _arrowRt->AnchoredPosition().y});
}

// ---- The gift ----

void LeaderboardPlayerEntryGift::SetState(bool state) {
    GetNode()->SetActive(state);
    // The hiding animation leaves the node shrunk, so the scale is reset for the next use.
    GetNode()->SetScale(1);
    _popover->Hide(false);
}

void LeaderboardPlayerEntryGift::SetAvatarId(uint32_t avatarId) {
    _avatarId = avatarId;
    _avatar->SetSprite(nullptr);
    // Ends retries begun for the previous avatar before the new one is requested.
    _retry.Stop();
    LoadAvatar([this] {
        _retry.Stop();
        if (GetNode()->Active()) _retry = StartRoutine(RetryAvatarLoad());
    });
}

void LeaderboardPlayerEntryGift::LoadAvatar(Action onFailure) {
    const auto onLoaded = [this, avatarId = _avatarId](const std::shared_ptr<Sprite>& sprite) {
        // Drops a picture that was requested for an avatar id since replaced.
        if (avatarId == _avatarId) _avatar->SetSprite(sprite);
    };
    TournamentsController::Instance()->AvatarController->LoadAvatar(_avatarId, onLoaded, this, std::move(onFailure));
}

Routine LeaderboardPlayerEntryGift::RetryAvatarLoad() {
    constexpr double RetrySeconds = 5;
    co_await Wait(RetrySeconds);
    // The first retry comes after 5 seconds, and the loop ends once a picture is shown. Retries
    // pass no failure action, or each failure would restart this routine.
    while (!GetAvatarSprite()) {
        LoadAvatar({});
        co_await Wait(RetrySeconds);
    }
}

void LeaderboardPlayerEntryGift::ShowPopover() {
    Call(BeforePopover);
    _popover->Show(_medalId, _avatarId);
}

Tween::Pointer LeaderboardPlayerEntryGift::CreateGiftStateAnimation(bool newState, bool fromZeroFade,
                                                                    Action afterSetActive) {
    constexpr float Seconds = 0.3f, HiddenScale = 0.8f;
    if (fromZeroFade) {
        SetAlpha(0);
        GetNode()->SetScale(HiddenScale);
    }
    const Sequence::Pointer sequence = Sequence::Make()->SetEase(ui::Curves::ListDefault())->SetLink(this);
    if (newState) {
        // Activation is a step of the sequence, so the gift stays hidden until the animation
        // actually runs.
        sequence->AppendCallback([this, afterSetActive] {
            GetNode()->SetActive(true);
            Call(afterSetActive);
        });
    }
    sequence->Append(Tween::FadeTo(_canvasGroup, newState ? 1 : 0, Seconds));
    sequence->Join(Tween::ScaleTo(this, newState ? 1 : HiddenScale, Seconds)->SetEase(ui::Curves::ListDefault()));
    // Runs after the fade, since deactivating earlier would cut it off. It also restores the scale
    // and closes the popover.
    if (!newState) sequence->AppendCallback([this] { SetState(false); });
    return sequence;
}

Tween::Pointer LeaderboardPlayerEntryGift::CreateGiftScaleAnimation() {
    static const Curve FlyGiftScaleChangeCurve = CreateCurve(0.25f, 1.5f, 0.65f, 1.5f);
    GetNode()->SetScale(0.5f);
    return Tween::ScaleTo(this, 1, 0.3f)->SetEase(FlyGiftScaleChangeCurve);
}

}  // namespace vellicor::tournaments

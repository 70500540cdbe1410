/*
 * Drives the controls around the book: the main button's state and badge, the page buttons'
 * motions and the pointing hand. The main button derives its state from the book's data, and its
 * visibility, badge and text follow from that state. A page button plays its press by itself, but
 * hands its appearing and vanishing back as a sequence for the caller to play. The hand owns one
 * endless sequence, which has to be stopped before it can be started anew.
 */
#include "liveops/events/bookstory/screen/BookButtons.h"

#include "core/screen/ScreenUtils.h"
#include "engine/assets/Template.h"
#include "ui/controls/Curves.h"

namespace vellicor::bookstory {

namespace {

const Curve& PageButtonCurve() {
    static const Curve onPhone = CreateCurve(0.64f, 0.04f, 0.35f, 1.2f), onTablet = CreateCurve(1, 1, 0.27f, 1.43f);
    return ScreenUtils::IsTablet() ? onTablet : onPhone;
}

}  // namespace

// ---- The main button ----

void EventsBookStoryScreenMainButton::UpdatePlayButtonState(const EventsBookStoryPagesData& book,
                                                            bool pageJustFinished) {
    // The order decides. If the last page has just been finished, both of the first two conditions
    // hold and Finished wins, so the button is hidden instead of offering a next page.
    _currentState = book.HasFinishedAllPages()             ? State::Finished
                    : pageJustFinished                     ? State::NextPage
                    : book.IsCurrentPageFinishedOrLocked() ? State::ToTheCurrentPage
                                                           : State::Play;
    GetNode()->SetActive(_currentState != State::Finished);
    _buttonBadgeParent->SetActive(_currentState == State::Play);
    _text->SetNewKey(_currentState == State::NextPage           ? "um_book_story_next"
                     : _currentState == State::ToTheCurrentPage ? "um_book_story_return"
                                                                : "um_book_play");
}

void EventsBookStoryScreenMainButton::ShowBadge(const engagement::ModifierBadgeDataPair& badge) {
    // The node of the earlier badge goes first, so repeated calls don't pile up badges under the
    // same parent.
    if (_badgeInstance) _badgeInstance->GetNode()->Destroy();
    _badgeInstance = badge.Template->Instantiate<engagement::ModifierBadgeBase>(_buttonBadgeParent.Get());
    _badgeInstance->Init(badge.Data);
    _badgeInstance->Show();
}

// ---- The page buttons ----

void EventsBookStoryScreenPageButton::PlayPressAnimation(bool shouldEmulateClick) {
    constexpr float Nudge = 20, Duration = 0.2f;
    // The earlier press is ended before a new one starts, or two sequences would move the body at
    // once.
    SafeKill(_currentAnimation, true);
    _currentAnimation = Sequence::Make()->SetLink(this);
    if (!ScreenUtils::IsTablet()) {
        // The nudge goes towards the book: the previous button has Outwards() of -1, so it moves
        // to x = 20 and back to 0, in 0.4 seconds. A tablet's button stays in place.
        _currentAnimation->Append(Tween::AnchoredXTo(_body, -Outwards() * Nudge, Duration)->SetEase(PageButtonCurve()))
            ->Append(Tween::AnchoredXTo(_body, 0, Duration)->SetEase(PageButtonCurve()));
    }
    // Inserted at 0, the click runs together with the nudge and not after it.
    if (shouldEmulateClick) _currentAnimation->Insert(0, CreateClickEmulation());
}

// The callbacks only start the fades and the sequence doesn't wait for them. Of the 0.2 seconds
// held, the first 0.1 goes into reaching the pressed colour.
Sequence::Pointer EventsBookStoryScreenPageButton::CreateClickEmulation() {
    constexpr float Fade = 0.1f, Hold = 0.2f;
    const Ref button = Get<Button>();
    return Sequence::Make()
        ->AppendCallback(this, [button] { button->Target()->FadeColor(button->Colors().Pressed, Fade); })
        ->AppendInterval(Hold)
        ->AppendCallback(this, [button] { button->Target()->FadeColor(button->Colors().Normal, Fade); });
}

Sequence::Pointer EventsBookStoryScreenPageButton::CreateUpdateAnimation(bool isWanted) {
    if (isWanted == GetNode()->ActiveSelf()) return nullptr;
    // A button must be active to be seen sliding, so this runs before the slide when it appears
    // and after it when it vanishes.
    const auto show = WhileAlive(this, [this, isWanted] { GetNode()->SetActive(isWanted); });
    return isWanted ? Sequence::Make()->AppendCallback(show)->Append(CreateSlide(true))
                    : CreateSlide(false)->AppendCallback(show);
}

Sequence::Pointer EventsBookStoryScreenPageButton::CreateSlide(bool appears) {
    constexpr float Duration = 0.3f;
    // The sign follows the side: on a phone the previous button comes from x = -147 and the next
    // one from 147.
    const float away = Outwards() * (ScreenUtils::IsTablet() ? 20 : 147);
    const auto move = WhileAlive(this, [this](float x) { _body->SetAnchoredPosition({x, 0}); });
    const auto fade = WhileAlive(this, [this](float alpha) { Ref(Get<CanvasGroup>())->SetAlpha(alpha); });
    const Sequence::Pointer slide = Sequence::Make()->Append(
        Tween::Value(appears ? away : 0.f, appears ? 0.f : away, Duration, move)->SetEase(PageButtonCurve()));
    if (!ScreenUtils::IsTablet()) return slide;
    return slide->Join(Tween::Value(float(!appears), float(appears), Duration, fade)->SetEase(ui::Curves::Default()));
}

void EventsBookStoryScreenPageButton::HideAtOnce() {
    SafeKill(_currentAnimation, true);
    GetNode()->SetActive(false);
}

// ---- The hand ----

void EventsBookStoryTutorialHand::StartAnimation() {
    constexpr Vec2 Lifted(20, -12);
    constexpr int Taps = 3;
    constexpr float Fade = 0.3f, Press = 0.75f;
    if (_tutorialHandSequence) return;
    const Ref image = Get<Image>();
    const Curve &gently = ui::Curves::Default(), pressing = CreateCurve(0.6f, 0, 0.75f, 1);
    GetNode()->SetActive(true);
    GetRectangle()->SetAnchoredPosition(Lifted);
    image->SetAlpha(0);

    const Sequence::Pointer round = Sequence::Make()
                                        ->Append(Tween::AnchoredTo(this, {}, Fade)->SetEase(gently))
                                        ->Join(Tween::FadeTo(image, 1, Fade)->SetEase(gently));
    // Each tap takes 1.75 seconds, so with the first fade the round lasts 0.3 + 3 * 1.75 = 5.55.
    // The last fade is inserted at 5.25 and ends together with the last press. The pause comes
    // after that, while the hand is clear.
    for (int tap = 0; tap < Taps; ++tap) {
        round->Append(Tween::AnchoredTo(this, Lifted, 1)->SetEase(gently))
            ->Append(Tween::AnchoredTo(this, {}, Press)->SetEase(pressing));
    }
    round->Insert(round->Duration() - Fade, Tween::FadeTo(image, 0, Fade)->SetEase(gently));
    _tutorialHandSequence = round->AppendInterval(3)->SetLoops(-1)->SetLink(this);
}

void EventsBookStoryTutorialHand::StopAnimation() {
    // The member is emptied too, since StartAnimation does nothing while it is set.
    SafeKill(std::exchange(_tutorialHandSequence, nullptr));
    GetNode()->SetActive(false);
}

}  // namespace vellicor::bookstory

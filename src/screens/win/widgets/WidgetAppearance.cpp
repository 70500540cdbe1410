/*
 * Runs one card's entrance with two tweens, a sequence for the delay and fade and a separate slide
 * that the sequence starts. The slot is pinned during the slide and arranged again when it ends.
 * Each callback is taken out of the parameters before it is called, so the different ways of
 * ending cannot run it twice.
 */
#include "screens/win/widgets/WidgetAppearance.h"

#include "engine/tween/Sequence.h"

namespace vellicor::screens {

namespace {
constexpr float DelayToShow = 0.1f;
}

void WidgetAppearance::Play(Rectangle& card, CanvasGroup& group) {
    const float duration = _params.WidgetShowAnimationDuration;
    auto fade = Tween::FadeTo(&group, 1, duration)->SetEase(Ease::OutExpo);
    // The next card's start is counted from the beginning of the sequence, including the delay.
    // With the default values it comes at 0.5 * 0.25 = 0.125 seconds, while this card starts to
    // move at 0.1.
    _appearAnimation =
        Sequence::Make()
            ->AppendInterval(DelayToShow)
            ->AppendCallback(this, [this, card = Ref(&card)] { PlayMoveAnimation(*card); })
            ->Append(fade)
            ->InsertCallback(duration * _params.NextWidgetShowMultiplier, this, &WidgetAppearance::ShowNextWidget)
            ->SetLink(_params.LinkTarget)
            ->OnComplete(this, [this] { Call(std::exchange(_params.OnAppearComplete, {})); });
}

void WidgetAppearance::PlayMoveAnimation(Rectangle& card) {
    const LayoutElement* spacer = _container->EmptySpace();
    const float space = spacer ? spacer->PreferredHeight() : 0;
    // The slot must stop arranging its content before the card moves, or the layout would compete
    // with the tween. A card of height 100 with a spacer of 20 holds the slot at 120.
    _container->Pin(card.Size().y + space);
    const Vec2 place = card.AnchoredPosition();
    _moveAnimation = Tween::AnchoredTo(&card, place, _params.WidgetShowAnimationDuration)
                         ->From(place + Vec2{0, _params.HeightAnimationDistance})
                         ->SetEase(Ease::OutExpo)
                         ->SetLink(_params.LinkTarget)
                         ->OnComplete(_container.Get(), &WidgetContainer::Unpin);
}

void WidgetAppearance::Skip() {
    if (LayoutElement* spacer = _container->EmptySpace()) spacer->GetNode()->SetActive(false);
    Call(std::exchange(_params.OnAppearComplete, {}));
    ShowNextWidget();
}

void WidgetAppearance::Terminate() {
    // Killing the sequence also drops its pending start of the next card, so that start is made up
    // for below.
    Kill();
    if (_container) _container->Collapse();
    ShowNextWidget();
    CompleteWallets();
    Call(std::exchange(_params.OnTerminate, {}));
}

void WidgetAppearance::Pause() {
    for (const auto& tween : {_appearAnimation, _moveAnimation}) {
        if (tween && tween->IsActive()) tween->Pause();
    }
}

void WidgetAppearance::Resume() {
    for (const auto& tween : {_appearAnimation, _moveAnimation}) {
        if (tween && tween->IsActive()) tween->Play();
    }
}

void WidgetAppearance::Kill() {
    SafeKill(std::exchange(_appearAnimation, nullptr));
    SafeKill(std::exchange(_moveAnimation, nullptr));
}

}  // namespace vellicor::screens

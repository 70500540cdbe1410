/*
 * Builds the timed sequences for coins arriving in their counter and for the focus mode sign.
 * PlayWinScreenAnimation clears the earlier run, sets the starting poses and lays its tweens on
 * one sequence, to which AddFlights adds the small coins. Disable serves both as the reset and as
 * the sequence's ending, and the stored arguments let Replay repeat the run. The focus mode sign
 * works apart from this, with a sequence of its own.
 */
#include "economy/ui/header/HeaderAnimations.h"

#include "economy/ui/parts/ShopTools.h"
#include "ui/controls/Curves.h"

namespace vellicor::economy {

void StoreCurrencyCollectAnimation::PlayWinScreenAnimation(int walletsCount, int valueFrom, int valueTo) {
    // Has to come before the poses are set, because it hides the coins and would undo them.
    Disable();
    _walletsCount = walletsCount;
    _valueFrom = valueFrom;
    _valueTo = valueTo;

    Node *coin1 = _coin1->GetNode(), *coin2 = _coin2->GetNode(), *counter = _coinsItem->GetNode();
    for (Node* coin : {coin1, coin2}) coin->SetActive(true);
    _coin1->SetAlpha(0);
    coin1->SetScale(1.2f);
    _coin2->SetAlpha(1);
    coin2->SetScale(1.3f);

    // With _delay at 0.4, one wallet gives a start of 0.2 and two give 0.4. All later times in the
    // sequence are counted from here.
    const float start = walletsCount < 2 ? _delay / 2 : _delay;
    const Curve& ease = ui::Curves::Default();
    _sequence = Sequence::Make()
                    ->Insert(start, Tween::FadeTo(_coin1, 1, 0.2f)->SetEase(ease))
                    ->Insert(start, Tween::ScaleTo(coin1, 0.3f, 0.5f)->SetEase(ui::Curves::Overshoot()))
                    ->Insert(start, Tween::ScaleTo(coin2, 1.5f, 0.3f)->SetEase(ease))
                    ->Insert(start + 0.15f, Tween::FadeTo(_coin2, 0, 0.2f)->SetEase(ease))
                    ->Insert(start + 0.25f, Tween::ScaleTo(counter, 1.2f, 0.15f)->SetEase(ease))
                    ->InsertCallback(start + 0.25f,
                                     [this] {
                                         PlayCoinsSound();
                                         // With a single step the old number stays for 0.15 and
                                         // the new one appears at about start + 0.4, just when the
                                         // counter begins to shrink back.
                                         _coinsItem->AnimateValue(_valueFrom, _valueTo, 1, 0.15f);
                                     })
                    ->Insert(start + 0.4f, Tween::ScaleTo(counter, 1, 0.15f)->SetEase(ease))
                    ->SetLink(this)
                    ->OnComplete(this, &StoreCurrencyCollectAnimation::Disable);
    // The flights are inserted into _sequence, so it must exist by now.
    AddFlights(start + 0.45f);
}

// Each coin swings out to one side and a little later than the one before.
void StoreCurrencyCollectAnimation::AddFlights(float lastArrival) {
    constexpr float Duration = 0.42f, Stagger = 0.03f, FirstSwing = 30, MoreSwing = 14;
    _flyingCoins->SetActive(true);
    // Measured from _flyingCoins, so that each path can end at zero, which is the icon.
    const Vec3 origin = _flyingCoins->ToLocal(_flightOrigin->WorldPosition());
    for (int i = 0; i < _flyingCoins->ChildCount(); ++i) {
        Node* coin = _flyingCoins->Child(i);
        coin->SetScale(0);
        // Children 0, 1 and 2 get swings of 30, -44 and 58.
        const float swing = (i % 2 ? -1.0f : 1.0f) * (FirstSwing + MoreSwing * static_cast<float>(i));
        // The sideways term is zero at both ends and largest after a third of the flight, at about
        // 0.59 of the swing. The height changes slowly at first and then ever faster.
        auto place = [=](float progress) {
            const float left = 1 - progress;
            coin->SetPosition(
                {origin.x * left + 4 * swing * progress * left * left, origin.y * (1 - progress * progress), 0});
            // The coin grows to full size in the first sixth of the flight and shrinks away in the
            // last twelfth.
            coin->SetScale(std::min({progress * 6, 1.0f, left * 12}));
        };
        // Child 0 lands at lastArrival and each further child starts 0.03 earlier: for 0.85 the
        // starts are 0.43, 0.40, 0.37. Children that would start before the sequence does are held
        // at zero.
        const float start = std::max(lastArrival - Duration - Stagger * static_cast<float>(i), 0.0f);
        // The tween itself runs evenly because the place function already shapes the motion.
        _sequence->Insert(start, Tween::Value(0.0f, 1.0f, Duration, place)->SetEase(Ease::Linear));
    }
}

void StoreCurrencyCollectAnimation::Replay() {
    // The earlier run may have left the new number, and the next one changes it only when the
    // large coin lands.
    _coinsItem->UpdateValue(_valueFrom);
    PlayWinScreenAnimation(_walletsCount, _valueFrom, _valueTo);
}

void StoreCurrencyCollectAnimation::Disable() {
    // A sequence killed halfway could leave the counter swollen. Without a sequence the scale is
    // not touched.
    if (_sequence) _coinsItem->GetNode()->SetScale(1);
    SafeKill(std::exchange(_sequence, nullptr));
    for (const Ref<CanvasGroup>& coin : {_coin1, _coin2}) coin->GetNode()->SetActive(false);
    _flyingCoins->SetActive(false);
}

void FocusModeGameAnimation::Play(Action onComplete) {
    SafeKill(_sequence);
    GetNode()->SetActive(true);
    GetNode()->SetScale(0.8f);
    _group->SetAlpha(0);
    _icon->SetScale(0);
    // The sign comes in from 0.3, its icon grows from 0.5 to 1.1, and the fade from 2.2 ends
    // everything at 2.5.
    _sequence = Sequence::Make()
                    ->Insert(0.3f, Tween::FadeTo(_group, 1, 0.3f)->SetEase(ui::Curves::Default()))
                    ->Insert(0.3f, Tween::ScaleTo(GetNode(), 1, 0.5f)->SetEase(ui::Curves::Overshoot()))
                    ->Insert(0.5f, Tween::ScaleTo(_icon, 1, 0.6f)->SetEase(ui::Curves::Overshoot()))
                    ->Insert(2.2f, Tween::FadeTo(_group, 0, 0.3f)->SetEase(ui::Curves::Default()))
                    ->SetLink(this)
                    ->OnComplete([this, onComplete = std::move(onComplete)] {
                        // Switched off before the callback, so that a callback which calls Play
                        // again doesn't have its new sign hidden.
                        GetNode()->SetActive(false);
                        Call(onComplete);
                    });
}

}  // namespace vellicor::economy

#pragma once

#include "economy/ui/header/StoreCurrencyItem.h"

namespace vellicor::economy {

// How a level's coins arrive in the coins counter: small ones fly up from the middle of the screen, a large one drops
// into the icon while a glow swells and fades behind it, and the counter jumps to the new number.
class StoreCurrencyCollectAnimation : public Component {
public:
    static void Describe(auto& fields) {
        using Self = StoreCurrencyCollectAnimation;
        fields.template Class<Self, Component>();
        fields("coin1", &Self::_coin1);
        fields("coin2", &Self::_coin2);
        fields("flyingCoins", &Self::_flyingCoins);
        fields("flightOrigin", &Self::_flightOrigin);
        fields("coinsItem", &Self::_coinsItem);
        fields("delay", &Self::_delay);
    }

    // The delay is halved for a single wallet, whose badge flies sooner.
    void PlayWinScreenAnimation(int walletsCount, int valueFrom, int valueTo);
    void Replay();
    void Disable();  // also stops the animation

private:
    void AddFlights(float lastArrival);

    Ref<CanvasGroup> _coin1, _coin2;
    Ref<Node> _flyingCoins;  // lies on the icon; its children fly
    Ref<Node> _flightOrigin;
    Ref<StoreCurrencyItem> _coinsItem;
    float _delay = 0.4f;

    Sequence::Pointer _sequence;
    int _walletsCount = 0, _valueFrom = 0, _valueTo = 0;
};

// The sign that stands in place of the counters for a moment when a level begins in focus mode.
class FocusModeGameAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<FocusModeGameAnimation, Component>();
        fields("group", &FocusModeGameAnimation::_group);
        fields("icon", &FocusModeGameAnimation::_icon);
    }

    void Play(Action onComplete);  // an animation that still runs ends without its callback

private:
    Ref<CanvasGroup> _group;
    Ref<Node> _icon;
    Sequence::Pointer _sequence;
};

}  // namespace vellicor::economy

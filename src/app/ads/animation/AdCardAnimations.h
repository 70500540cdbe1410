#pragma once

#include "engine/Rectangle.h"
#include "engine/Routine.h"
#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "engine/tween/Tween.h"
#include "ui/controls/PopupFadeAnimation.h"

// Other ways to announce an interstitial than the smile, for templates that want them (assets/templates/ads).
namespace vellicor::app {

// Counts from 3 down to 0.
class AdCounterAnimation : public Component {
public:
    static constexpr int CountdownNumber = 3;

    static void Describe(auto& fields) {
        fields.template Class<AdCounterAnimation, Component>();
        fields("counter", &AdCounterAnimation::_counter);
        fields("changeDuration", &AdCounterAnimation::_changeDuration);
        fields("hideEasing", &AdCounterAnimation::_hideEasing);
        fields("showEasing", &AdCounterAnimation::_showEasing);
    }

    void Play(float durationInSeconds) { StartRoutine(Count(durationInSeconds / (CountdownNumber + 1))); }
    void ChangeNumber(int number);
    void ChangeNumberInstant(int number) { _counter->SetText(std::to_string(number)); }

private:
    Routine Count(float step);

    Ref<Text> _counter;
    float _changeDuration = 0.2f;
    Ease _hideEasing = Ease::InSine, _showEasing = Ease::OutSine;
    std::shared_ptr<Tween> _changeNumberSequence;
};

// The countdown inside a ring that empties.
class AdCentralCounterAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AdCentralCounterAnimation, Component>();
        fields("counterAnimation", &AdCentralCounterAnimation::_adCounterAnimation);
        fields("fadeAnimation", &AdCentralCounterAnimation::_fadeAnimation);
        fields("fillImage", &AdCentralCounterAnimation::_fillImage);
        fields("forwardRoundingImage", &AdCentralCounterAnimation::_forwardRoundingImage);
        fields("showDuration", &AdCentralCounterAnimation::_showDuration);
    }

    void Play(float durationInSeconds);

private:
    void SetFill(float value);

    Ref<AdCounterAnimation> _adCounterAnimation;
    Ref<ui::PopupFadeAnimation> _fadeAnimation;
    Ref<Image> _fillImage;
    Ref<Rectangle> _forwardRoundingImage;  // the round tip of the fill
    float _showDuration = 0.3f;
    std::shared_ptr<Tween> _fillTweener;
};

// A card that slides between its place and that place mirrored about its anchor. It starts hidden.
class AdSlidingCard : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AdSlidingCard, Component>();
        fields("popup", &AdSlidingCard::Popup);
        fields("popupMoveEasing", &AdSlidingCard::_popupMoveEasing);
        fields("popupMoveDuration", &AdSlidingCard::PopupMoveDuration);
    }

    void MovePopup(bool toEnabled, float duration);

    void OnCreated() override;

protected:
    virtual float ShownHeight() const { return Popup->AnchoredPosition().y; }

    Ref<Rectangle> Popup;
    float PopupMoveDuration = 0.4f;

private:
    Ease _popupMoveEasing = Ease::OutCubic;
    Vec2 _shownPosition;
    std::shared_ptr<Tween> _move;
};

// A picture that slides in above the banner; never the same one twice in a row.
class AdDownPopupAnimation : public AdSlidingCard {
public:
    static void Describe(auto& fields) {
        fields.template Class<AdDownPopupAnimation, AdSlidingCard>();
        fields("image", &AdDownPopupAnimation::_image);
        fields("sprites", &AdDownPopupAnimation::_sprites);
        fields("canvasRect", &AdDownPopupAnimation::_canvasRect);
        fields("offsetFromBanner", &AdDownPopupAnimation::_offsetFromBanner);
    }

    void Play();

protected:
    float ShownHeight() const override;

private:
    Ref<Image> _image;
    std::vector<std::shared_ptr<Sprite>> _sprites;
    Ref<Rectangle> _canvasRect;
    float _offsetFromBanner = 24;
};

// The countdown on a card that slides in and out again.
class AdUpCounterAnimation : public AdSlidingCard {
public:
    static void Describe(auto& fields) {
        fields.template Class<AdUpCounterAnimation, AdSlidingCard>();
        fields("counterAnimation", &AdUpCounterAnimation::_adCounterAnimation);
        fields("indicator", &AdUpCounterAnimation::_indicator);
        fields("indicatorSpeed", &AdUpCounterAnimation::_indicatorSpeed);
    }

    void Play(float durationInSeconds);

    void OnCreated() override;

private:
    Ref<AdCounterAnimation> _adCounterAnimation;
    Ref<Node> _indicator;
    float _indicatorSpeed = -360;  // degrees a second
};

}  // namespace vellicor::app

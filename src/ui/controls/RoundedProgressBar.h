#pragma once

#include "engine/text/Text.h"
#include "engine/tween/Tween.h"
#include "ui/controls/ProgressRing.h"

namespace vellicor::ui {

// A progress ring with a text in its middle, normally the percentage.
class RoundedProgressBar : public ProgressRing {
public:
    static void Describe(auto& fields) {
        fields.template Class<RoundedProgressBar, ProgressRing>();
        fields("value", &RoundedProgressBar::_value);
        fields("isFontSizeAdjusting", &RoundedProgressBar::_isFontSizeAdjusting);
        fields("fontSizeScale", &RoundedProgressBar::_fontSizeScale);
    }

    void SetProgress(float progress);  // the ring and the percentage
    void SetTextValue(std::string text) { _value->SetText(std::move(text)); }
    // Makes the ring a square as wide as its layout element's least width.
    void UpdateSize();

    void OnCreated() override;

private:
    Ref<Text> _value;
    bool _isFontSizeAdjusting = false;
    float _fontSizeScale = 0.3f;  // of the ring's width
};

// Counts seconds up to a total on a ring: the text ticks once a second and the ring fills smoothly.
class ProgressBarAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ProgressBarAnimation, Component>();
        fields("target", &ProgressBarAnimation::_target);
    }

    std::function<void(int seconds)> OnCurrentSeconds;

    void Play(int totalSeconds, int startSeconds);
    void Stop();
    bool IsPlay() const { return _isAnimationPlaying; }
    void UpdateCurrentValue(int currentSeconds);
    void UpdateMaximumValue(int totalSeconds);  // only a larger one counts

    void OnEnabled() override;
    void OnDisabled() override { KillTweens(); }

private:
    void Start();
    void RunRing(float from, float seconds);
    void Tick();
    void KillTweens();
    float Share() const;

    Ref<RoundedProgressBar> _target;
    std::shared_ptr<Tween> _ticks, _ring;
    int _currentSeconds = 0, _totalSeconds = 0;
    bool _isAnimationPlaying = false;
};

}  // namespace vellicor::ui

#pragma once

#include "engine/assets/Template.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "liveops/events/bookstory/EventScreenHelper.h"
#include "ui/controls/FillBar.h"

namespace vellicor::bookstory {

// Marks the place on a page's bar at which a piece opens.
class EventsBookStoryProgressBarSeparator : public Component {
public:
    static constexpr float ScaleFactor = 1.5f;

    static void Describe(auto& fields) {
        using Self = EventsBookStoryProgressBarSeparator;
        fields.template Class<Self, Component>();
        fields("notch", &Self::_notch);
        fields("giftBox", &Self::_giftBox);
        fields("passed", &Self::_passed);
        fields("text", &Self::_text);
    }

    int Value() const { return _value; }
    void Configure(float fraction, int value, bool isLast, bool isPassed);
    // Pulses the gift, which then gives way to the sign that it is passed.
    void RunScaleAnimation(float upscaleDuration, float downscaleDuration);

private:
    void ShowPassed(bool isPassed);

    Ref<Node> _notch;
    Ref<Node> _giftBox, _passed;  // these and the text may be null
    Ref<Text> _text;
    int _value = 0;
    Sequence::Pointer _sequence;
};

// The bar under a page's picture. It counts the chapter's steps, or its currency.
class EventsBookStoryProgressBar : public Component {
public:
    static void Describe(auto& fields) {
        using Self = EventsBookStoryProgressBar;
        fields.template Class<Self, Component>();
        fields("bar", &Self::_bar);
        fields("separator", &Self::_separator);
        fields("text", &Self::_progressText);
        fields("format", &Self::_progressFormat);
    }

    void Configure(const EventsBookStoryProgressBarData& data, bool needText);
    // Fills the bar, and pulses the first gift that it passes. Only the normal one waits for the pulse.
    Sequence::Pointer CreateAnimation(int previous, int current, int count, bool isFast);
    Tween::Pointer CreateHideAnimation(float duration);

private:
    void ShowCount(int progress, int target);
    void Pulse(int previous, int current, float upscaleDuration, float downscaleDuration);

    Ref<ui::FillBar> _bar;  // it stretches over the width, and gives way to the text
    std::shared_ptr<Template> _separator;
    Ref<Text> _progressText;
    std::string _progressFormat = "{0}/{1}";
    std::vector<Ref<EventsBookStoryProgressBarSeparator>> _separators;
};

}  // namespace vellicor::bookstory

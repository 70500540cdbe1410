#pragma once

#include "engine/assets/Template.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/Particles.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "liveops/events/bookstory/EventScreenHelper.h"
#include "ui/controls/FillBar.h"

// The bar of a chapter on the book's card.
namespace vellicor::bookstory {

// The way of a gift that has been earned.
struct GiftFlight {
    Ref<Node> Stage;  // where it shows itself, large
    Ref<Particles> Burst;
    Ref<Node> Target;
    std::function<Sequence::Pointer()> Arrival;
};

// The part of the bar that leads to one piece, with a gift at its end.
class EventsBookStoryWidgetProgressBarSeparator : public Component {
public:
    static void Describe(auto& fields) {
        using Self = EventsBookStoryWidgetProgressBarSeparator;
        fields.template Class<Self, Component>();
        fields("bar", &Self::_bar);
        fields("giftBox", &Self::_giftBox);
        fields("flyingBox", &Self::_flyingBox);
        fields("text", &Self::_text);
    }

    int Value() const { return _value; }
    // It spans the steps from `start` to `value`, out of `count`.
    void Configure(int start, int value, int count, int done);
    void SetProgress(float steps);
    Sequence::Pointer GetGiftAnimation(const GiftFlight& flight);

private:
    Ref<ui::FillBar> _bar;
    Ref<Node> _giftBox;
    Ref<Image> _flyingBox;  // a sibling of the resting one, with a canvas that sorts it above the card
    Ref<Text> _text;        // may be null
    int _start = 0, _value = 0;
};

// A chapter in progress. Its node has a group.
class EventsBookStoryWidgetContentInProgress : public Component {
public:
    static void Describe(auto& fields) {
        using Self = EventsBookStoryWidgetContentInProgress;
        fields.template Class<Self, Component>();
        fields("icon", &Self::Icon);
        fields("text", &Self::_progressText);
        fields("bar", &Self::_bar);
        fields("segment", &Self::_segment);
    }

    Ref<Node> Icon;

    // `count` makes the text of the steps done, out of all.
    void Configure(const ChapterInfo& chapter, int done, std::function<std::string(int, int)> count);
    // The bar stops at each gift on its way. Returns null if there is no way to go.
    Sequence::Pointer GetAnimation(int previousValue, int currentValue, const GiftFlight& flight);

private:
    void SetProgress(float steps);

    Ref<Text> _progressText;
    Ref<Node> _bar;
    std::shared_ptr<Template> _segment;

    std::vector<Ref<EventsBookStoryWidgetProgressBarSeparator>> _separators;
    std::function<std::string(int, int)> _count;
    int _maxValue = 0;
};

}  // namespace vellicor::bookstory

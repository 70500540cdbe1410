#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/ScrollView.h"
#include "liveops/events/kit/EventTexts.h"

// The texts of a page.
namespace vellicor::bookstory {

// Returns the key of a chapter's story, after the type's prefix.
std::string StoryTextName(int pageIndex);

// The story of a finished chapter, which scrolls if it is long. Its node has a group.
class EventsBookStoryTextContainer : public Component {
public:
    static void Describe(auto& fields) {
        using Self = EventsBookStoryTextContainer;
        fields.template Class<Self, Component>();
        fields("text", &Self::_text);
        fields("scroll", &Self::_scroll);
    }

    void SetFinishedState(const events::EventTexts& texts, int pageIndex, float scrollPosition);
    void SetInProgressState() { GetNode()->SetActive(false); }
    Sequence::Pointer CreateAppearanceAnimation(Action show, float duration);  // `show` sets the finished state
    float GetScrollPosition() const { return _scroll->Position().y; }

private:
    Ref<Text> _text;          // it stretches over the scroll view's content, with margins
    Ref<ScrollView> _scroll;  // a child, which rises as the text appears
};

// Shows its image unless a scroll view stands at one end, as a hint that there is more.
class EventsBookStoryScrollFade : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventsBookStoryScrollFade, Component>();
        fields("scroll", &EventsBookStoryScrollFade::_scroll);
        fields("positionForHide", &EventsBookStoryScrollFade::_scrollPositionForHide);
    }

    void OnLateUpdate() override;

private:
    Ref<ScrollView> _scroll;
    float _scrollPositionForHide = 0;
};

// Says how many points the current step has, and moves the chain of levels aside if that takes two lines.
class EventsBookStoryPageLayoutScorePoints : public Component {
public:
    static void Describe(auto& fields) {
        using Self = EventsBookStoryPageLayoutScorePoints;
        fields.template Class<Self, Component>();
        fields("text", &Self::_text);
        fields("levelsChain", &Self::_levelsChain);
        fields("pointsColor", &Self::_pointsColor);
        fields("widthForTwoLines", &Self::_widthForTwoLines);
        fields("levelsChainY1", &Self::_levelsChainY1);
        fields("levelsChainY2", &Self::_levelsChainY2);
        fields("textY1", &Self::_textContainerY1);
        fields("textY2", &Self::_textContainerY2);
    }

    void SetText(const events::EventTexts& texts, uint32_t points, uint32_t target);
    Tween::Pointer CreateHideAnimation(float duration);

private:
    Ref<Text> _text;  // it stretches over this node, with margins; this node has a group
    Ref<Rectangle> _levelsChain;
    Color _pointsColor{0, 0, 0, 1};
    float _widthForTwoLines = 294;
    float _levelsChainY1 = 104, _levelsChainY2 = 97;  // with one line, and with two
    float _textContainerY1 = 194, _textContainerY2 = 190;
};

// Gives the text on its node the bold font of the game's settings for books. It suits digits, which no language changes.
class EventsBookStoryTextFontSetter : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<EventsBookStoryTextFontSetter, Component>(); }

    void OnCreated() override;
};

}  // namespace vellicor::bookstory

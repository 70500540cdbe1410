#pragma once

#include "engagement/modifiers/ModifierController.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Button.h"
#include "liveops/events/bookstory/page/BookPages.h"
#include "liveops/events/ui/components/CommonEventsLocalizedTmpText.h"

// The buttons around the book. Each lies on the node of its Button.
namespace vellicor::bookstory {

// Plays the next level, or leads to the page on which it is played.
class EventsBookStoryScreenMainButton : public Component {
public:
    enum class State { Play, ToTheCurrentPage, NextPage, Finished };

    static void Describe(auto& fields) {
        using Self = EventsBookStoryScreenMainButton;
        fields.template Class<Self, Component>();
        fields("text", &Self::_text);
        fields("badgeParent", &Self::_buttonBadgeParent);
    }

    State CurrentState() const { return _currentState; }
    void UpdatePlayButtonState(const EventsBookStoryPagesData& book, bool pageJustFinished);
    void ShowBadge(const engagement::ModifierBadgeDataPair& badge);  // it shows only while the button plays

private:
    Ref<events::CommonEventsLocalizedTmpText> _text;
    Ref<Node> _buttonBadgeParent;
    Ref<engagement::ModifierBadgeBase> _badgeInstance;
    State _currentState = State::Play;
};

// Turns one page. On a phone it slides in from the screen's edge, and on a tablet it fades in. Its node has a group.
class EventsBookStoryScreenPageButton : public Component {
public:
    static void Describe(auto& fields) {
        using Self = EventsBookStoryScreenPageButton;
        fields.template Class<Self, Component>();
        fields("isPrevious", &Self::_isPreviousButton);
        fields("body", &Self::_body);
    }

    void PlayPressAnimation(bool shouldEmulateClick);
    // Returns null if the button is already as it is wanted.
    Sequence::Pointer CreateUpdateAnimation(bool isWanted);
    void HideAtOnce();

private:
    Sequence::Pointer CreateSlide(bool appears);
    Sequence::Pointer CreateClickEmulation();
    float Outwards() const { return _isPreviousButton ? -1 : 1; }

    bool _isPreviousButton = false;
    Ref<Rectangle> _body;  // what is seen of it; it moves, while the layout places the button itself
    Sequence::Pointer _currentAnimation;
};

// Points at its parent's middle, again and again. Its node has an image.
class EventsBookStoryTutorialHand : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<EventsBookStoryTutorialHand, Component>(); }

    void StartAnimation();
    void StopAnimation();

private:
    Sequence::Pointer _tutorialHandSequence;
};

}  // namespace vellicor::bookstory

#pragma once

#include "engine/assets/Template.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Particles.h"
#include "engine/tween/Sequence.h"
#include "ui/controls/FillBar.h"
#include "ui/controls/ProgressRing.h"
#include "ui/controls/TextPill.h"

namespace vellicor::events {

// A step of an event that the player has reached in the middle of a level. Its texts are ready to show.
struct NoticedStep {
    struct Texts {
        std::string Title, Text;  // such as "30/30 points" and "2 of 5 parts"
    };

    uint32_t EventType = 0, EventId = 0;
    std::shared_ptr<Sprite> Icon;
    std::string Message;  // see StepNotice::MessageText
    Texts Reached, Next;
};

// One notice ("events/step-notice"). A bubble pops up and fills its ring, a card slides in from above, and the bubble's
// icon flies into it. The card then turns to the next step and leaves.
class StepNoticeView : public Component {
public:
    // The lines of the card for one step.
    struct Block {
        static void Describe(auto& fields) {
            fields.template Class<Block>();
            fields("title", &Block::Title);
            fields("bar", &Block::Bar);
            fields("text", &Block::Remark);
        }

        Ref<CanvasGroup> Title, Bar, Remark;  // each on the node of its Text or FillBar
    };

    static void Describe(auto& fields) {
        using Self = StepNoticeView;
        fields.template Class<Self, Component>();
        fields("bubble", &Self::_bubble);
        fields("bubbleIcon", &Self::_bubbleIcon);
        fields("ring", &Self::_ring);
        fields("checkStrokes", &Self::_checkStrokes);
        fields("confetti", &Self::_confetti);
        fields("card", &Self::_card);
        fields("cardIcon", &Self::_cardIcon);
        fields("shine", &Self::_shine);
        fields("reached", &Self::_reached);
        fields("next", &Self::_next);
        fields("messagePadding", &Self::_messagePadding);
        fields("slideDuration", &Self::_slideDuration);
        fields("pauseBeforeLeaving", &Self::_pauseBeforeLeaving);
    }

    void Play(const NoticedStep& step, Action onComplete);

private:
    void Fill(const NoticedStep& step);
    Sequence::Pointer Enter();
    Sequence::Pointer Celebrate();
    Sequence::Pointer FlyIcon();
    Sequence::Pointer TurnToNextStep();
    Sequence::Pointer Leave();

    Ref<ui::TextPill> _bubble;  // with a CanvasGroup, as the ring has one
    Ref<Image> _bubbleIcon;
    Ref<ui::ProgressRing> _ring;
    std::vector<Ref<Rectangle>> _checkStrokes;  // they grow to their own heights, one after the other
    Ref<Particles> _confetti;                   // may be null
    Ref<CanvasGroup> _card;
    Ref<Image> _cardIcon;
    Ref<Rectangle> _shine;  // it waits just outside the card's left edge
    Block _reached, _next;
    float _messagePadding = 24;
    float _slideDuration = 0.3f, _pauseBeforeLeaving = 0.4f;
};

// Announces, one after the other, the steps that the player has reached since the last notice. It lies over the game
// screen, and a type derives from it to say which steps these are.
class StepNotice : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<StepNotice, Component>();
        fields("view", &StepNotice::ViewTemplate);
    }

    std::shared_ptr<Template> ViewTemplate;  // with a StepNoticeView

    // Returns false if there is nothing to announce. Otherwise `onComplete` is called after the last notice.
    bool TryStartAnimation(Action onComplete);
    void StopAnimation();  // without calling onComplete

    void OnDisabled() override { StopAnimation(); }

    // Fills a mask with the points, which stand out from the paler words. `fix` shapes Arabic.
    static std::string MessageText(const std::string& mask, uint32_t points, bool isArabic,
                                   const std::function<std::string(const std::string&)>& fix);

protected:
    // Returns the first step that was not announced yet. It also stores the step as announced, and reports it.
    virtual std::optional<NoticedStep> TakeNextStep() = 0;

private:
    Ref<Node> _view;
};

}  // namespace vellicor::events

#pragma once

#include "liveops/events/bookstory/cards/BookCard.h"
#include "liveops/events/bookstory/cards/ChapterBar.h"

// The contents of the book's progress card, by the event's mode.
namespace vellicor::bookstory {

// For a book of levels: the bar of the chapter, which gives way to the next chapter's or to a closing word.
class EventsBookStoryWidgetContent : public BookCardContent {
public:
    static void Describe(auto& fields) {
        using Self = EventsBookStoryWidgetContent;
        fields.template Class<Self, BookCardContent>();
        fields("inProgress", &Self::_contentInProgress);
        fields("nextChapter", &Self::_nextChapter);
        fields("completed", &Self::_contentCompleted);
        fields("completedIcon", &Self::_completedIcon);
        fields("giftStage", &Self::_giftBoxAnimationTarget);
        fields("giftBurst", &Self::_giftBoxAnimationParticleSystem);
    }

    void OnUnload() override { DropPendingStep(); }

private:
    void Fill() override;
    Sequence::Pointer CreateProgressAnimation() override;
    void ShowChapter(EventsBookStoryWidgetContentInProgress& view, const ProgressInfo& step);
    Sequence::Pointer CreateCrossfade(const Ref<CanvasGroup>& next, const Ref<Node>& icon);

    Ref<EventsBookStoryWidgetContentInProgress> _contentInProgress, _nextChapter;
    Ref<CanvasGroup> _contentCompleted;
    Ref<Node> _completedIcon;
    Ref<Node> _giftBoxAnimationTarget;
    Ref<Particles> _giftBoxAnimationParticleSystem;
};

// For a book that is paid for: two lines over a bar. Its steps are taken on the book's screen, so it plays none.
class EventsBookStoryWidgetContentProgress : public BookCardContent {
public:
    static void Describe(auto& fields) {
        using Self = EventsBookStoryWidgetContentProgress;
        fields.template Class<Self, BookCardContent>();
        fields("pieces", &Self::_pieces);
        fields("chapters", &Self::_chapters);
        fields("bar", &Self::_bar);
    }

private:
    void Fill() override;
    bool PlaysSteps() const override { return false; }

    Ref<Text> _pieces, _chapters;
    Ref<ui::FillBar> _bar;
};

// For a book of points: those of the current step, with a gift at the end of their bar.
class EventsBookStoryWidgetContentScorePoints : public BookCardContent {
public:
    static void Describe(auto& fields) {
        using Self = EventsBookStoryWidgetContentScorePoints;
        fields.template Class<Self, BookCardContent>();
        fields("title", &Self::_title);
        fields("text", &Self::_text);
        fields("bar", &Self::_progress);
        fields("inProgress", &Self::_inProgress);
        fields("giftBox", &Self::_giftBox);
        fields("completed", &Self::_completed);
        fields("checkbox", &Self::_checkbox);
    }

private:
    // What the card shows of one step.
    struct Figures {
        int64_t Points = 0, Target = 0;
        int StepsDone = 0, Steps = 0;
    };

    void Fill() override;
    void CalculateWidgetDataForAnimation();
    Figures FiguresOf(int progress, float itemProgress) const;
    void ShowLines(const Figures& figures);
    void ShowCompleted(bool isCompleted);

    Sequence::Pointer CreateProgressAnimation() override;
    Tween::Pointer CreateFill(int64_t points, float duration);
    Sequence::Pointer CreateNextStep();

    Ref<Text> _title, _text;
    Ref<ui::FillBar> _progress;
    Ref<CanvasGroup> _inProgress;  // the lines and the bar
    Ref<Image> _giftBox;
    Ref<CanvasGroup> _completed, _checkbox;

    Figures _shown;
    int64_t _itemProgressNext = 0;  // the points that the bar will fill to
    bool _isNewAwards = false;      // a step was completed
};

}  // namespace vellicor::bookstory

#pragma once

#include "liveops/events/bookstory/BookStoryEvent.h"
#include "liveops/events/kit/ui/EventCardContent.h"
#include "liveops/events/kit/ui/GiftCard.h"

// What the book's three cards on the win screen have in common.
namespace vellicor::bookstory {

class EventsBookStoryBaseWidgetController : public events::GiftCard {
public:
    static void Describe(auto& fields) { fields.template Class<EventsBookStoryBaseWidgetController, GiftCard>(); }
};

// The base of the contents. A step that was earned since the last card plays when the host launches the card's
// animation, after the unlock if there is one.
class BookCardContent : public events::EventCardContent {
public:
    static void Describe(auto& fields) { fields.template Class<BookCardContent, EventCardContent>(); }

    bool OnInit(std::shared_ptr<ui::cards::JexoAbstractWidgetContentData> data) override;
    void ShowLogic() override;
    void HideLogic() override;
    void LaunchAnimation(Action onComplete) override;

protected:
    // ---- Hooks ----

    virtual void Fill() = 0;  // at each showing; the event has a valid balance
    virtual bool PlaysSteps() const { return true; }
    virtual Sequence::Pointer CreateProgressAnimation() { return nullptr; }

    // ---- Helpers ----

    BookStoryEvent& Ev() const { return *_book; }
    EventProgressVariantModel& Variant() const { return Ev().Progress().Variant(); }
    EventsBookStoryBaseWidgetController& Card() const;
    bool IsStepPending() const { return Variant().Has(BookStoryEventDataFlags::NeedWidgetAnimation); }
    void DropPendingStep();
    const ProgressInfo& StepAt(int progress) const;  // the nearest one, if there is no such step
    const ProgressInfo& ShownStep() const;           // the one that is pending, or else the current one
    const ChapterInfo& ChapterOf(const ProgressInfo& step) const;
    int StepsInChapterOf(const ProgressInfo& step) const;

    ui::cards::UnlockStyle GetUnlockStyle() const override;

private:
    void UpdateState(events::KitEvent& event) final { _book = Shared(&event.As<BookStoryEvent>()); }
    bool CanShow() const { return _book && !_book->IsTerminated() && _book->IsLevelsValid(); }
    void LaunchProgressAnimation(Action onComplete);

    std::shared_ptr<BookStoryEvent> _book;
    Sequence::Pointer _progressAnimation;
};

// Fills a mask of the event, and shapes the result.
std::string BookLine(events::KitEvent& event, const std::string& name, int64_t value, int64_t target);

}  // namespace vellicor::bookstory

/*
 * Finds a piece that points have opened and that has not been announced, and turns it into a
 * notice. TakeNextStep goes through the running books in order and returns at most one notice a
 * call, so several pieces come out over several calls. The saved LastAwardedOnWidget marks, shared
 * with the points card, tell where the search begins. They are moved on before the notice is
 * returned, so the next call does not find the same piece.
 */
#include "liveops/events/bookstory/cards/EventsBookStoryGameScreenWidgetController.h"

#include "liveops/events/bookstory/EventsBookStoryController.h"
#include "liveops/events/bookstory/cards/BookCard.h"
#include "liveops/events/kit/lasting/ui/LastingUi.h"

namespace vellicor::bookstory {

namespace {

const ProgressInfo* FirstUnannouncedPiece(const BookStoryEvent& event) {
    if (!event.IsCanShowFullUi() || event.Mode() != LevelsMode::ScorePoints) return nullptr;
    const std::vector<ProgressInfo>& steps = event.GetSegmentBalance()->ProgressInfoList;
    // The step at the position is still in progress unless the book is won. With the mark at 3 and
    // the position at 5, steps 3 and 4 are searched, and in a won book step 5 as well.
    const int end = event.Progress().EventProgress() + (event.IsWon() ? 1 : 0);
    for (int index = std::max(event.Progress().Variant().LastAwardedOnWidgetEventProgress, 0); index < end; ++index) {
        if (steps[index].OpenPiece) return &steps[index];
    }
    return nullptr;
}

// A completed book gets one notice, however many pieces it has opened at once.
void MarkAnnounced(BookStoryEvent& event, const ProgressInfo& step) {
    EventProgressVariantModel& variant = event.Progress().Variant();
    // In a book won at position 9 the search ends before 10, and a mark of 11 leaves nothing to
    // find. Otherwise the search goes on right after this step.
    variant.LastAwardedOnWidgetEventProgress = event.IsWon() ? variant.EventProgress + 2 : step.Progress + 1;
    variant.LastAwardedOnWidgetItemProgress = 0;
    // After step 3, position 4 with no points holds nothing more for the card, so its animation is
    // dropped. Position 4 with some points, or position 5, is still worth playing.
    const bool hasCardNews = variant.EventProgress != step.Progress + 1 || variant.ItemProgress != 0;
    if (!hasCardNews) variant.Set(BookStoryEventDataFlags::NeedWidgetAnimation, false);
    event.MarkWidgetShown();
    event.SaveProgress();
}

events::NoticedStep::Texts NoticeLinesOf(BookStoryEvent& event, const ProgressInfo& step, uint32_t points) {
    const ChapterInfo& chapter = event.GetSegmentBalance()->ChapterInfoDictionary.at(step.ChapterNumber);
    return {BookLine(event, "widget_subtitle_score_points", points, step.Points),
            BookLine(event, "widget_description_score_points", step.ProgressInChapter,
                     std::ssize(chapter.ProgressInfoList))};
}

events::NoticedStep NoticeOf(BookStoryEvent& event, const ProgressInfo& step) {
    // A won book may have no further step, so the same one is used again. Otherwise the found step
    // lies before the position, and the one after it exists.
    const ProgressInfo& next = event.IsWon() ? step : event.GetSegmentBalance()->ProgressInfoList.at(step.Progress + 1);
    const events::EventTexts& texts = event.Texts();
    const auto fix = [&texts](const std::string& text) { return texts.Fix(text); };
    return {.EventType = event.Info().Id,
            .EventId = event.EventId(),
            .Icon = dynamic_cast<events::LastingUi&>(event.Controller().Screens()).WidgetIcon(event),
            .Message = events::StepNotice::MessageText(texts.Own("widget_message_text", events::EventTexts::Mask),
                                                       step.Points, texts.IsArabic(), fix),
            .Reached = NoticeLinesOf(event, step, step.Points),
            .Next = NoticeLinesOf(event, next, 0)};
}

}  // namespace

std::optional<events::NoticedStep> EventsBookStoryGameScreenWidgetController::TakeNextStep() {
    const EventsBookStoryController* book = EventsBookStoryController::Instance();
    if (!book) return std::nullopt;
    for (const std::shared_ptr<events::LastingEvent>& lasting : book->Processor().Events()) {
        auto& event = lasting->As<BookStoryEvent>();
        const ProgressInfo* step = FirstUnannouncedPiece(event);
        if (!step) continue;
        MarkAnnounced(event, *step);
        event.ReportWidgetShow({"dynamic_progress"});
        return NoticeOf(event, *step);
    }
    return std::nullopt;
}

}  // namespace vellicor::bookstory

/*
 * Turns the balance and the player's saved progress into pages, and works out what the player has
 * yet to see. EventsBookStoryPagesData::Of builds the book first, and UnseenProgress::Of compares
 * it with the last awarded progress to get a gain for each page concerned. MarkSeen then
 * overwrites that awarded progress, so it has to come after the gains are taken.
 */
#include "liveops/events/bookstory/page/BookPages.h"

#include <algorithm>

namespace vellicor::bookstory {

namespace {

int LastFinishedStep(const EventProgressVariantModel& progress, bool isCompleted) {
    // The step under way is not finished, but in a completed event the last step is. A progress of
    // 3 gives 2, or 3 once completed. A progress of 0 gives -1 before completion, meaning no step
    // at all.
    return std::max(progress.EventProgress, 0) - (isCompleted ? 0 : 1);
}

bool HasProgressToShow(const EventProgressVariantModel& progress, bool isCompleted) {
    const bool hasNewSteps =
        progress.EventProgress > 0 && progress.LastAwardedEventProgress != LastFinishedStep(progress, isCompleted);
    // Part of a step counts as news only where it is paid for. In other modes a change within a
    // step shows no gain.
    const bool hasPaid = progress.LevelsMode == LevelsMode::Currency &&
                         !Approximately(progress.ItemProgress, progress.LastAwardedItemProgress);
    return hasNewSteps || hasPaid;
}

}  // namespace

EventsBookStoryPagesData EventsBookStoryPagesData::Of(const SegmentBalance& balance,
                                                      const EventProgressVariantModel& progress, bool isCompleted,
                                                      const std::vector<std::shared_ptr<Sprite>>& pictures) {
    using enum EventsBookStoryPageState;
    const auto [page, steps] = balance.GetProgressInChapter(progress.EventProgress);
    EventsBookStoryPagesData book{.OpenPageIndex = std::max(page, 0),
                                  .Progress = {std::max(steps, 0), progress.ItemProgress}};
    // Chapters count from 1 and pages from 0. Other methods use a page's index as its place in the
    // vector, so the chapters must come in order and without gaps.
    for (const auto& [number, chapter] : balance.ChapterInfoDictionary) {
        const int index = number - 1;
        const bool isFinished = isCompleted || index < book.OpenPageIndex;
        const auto state = isFinished ? Finished : index == book.OpenPageIndex ? InProgress : Locked;
        book.Pages.push_back({index, state, pictures.at(index), chapter});
    }
    return book;
}

int EventsBookStoryPagesData::GetPageInProgressIndex() const {
    const auto found = std::ranges::find(Pages, EventsBookStoryPageState::InProgress, &EventsBookStoryPageData::State);
    return found == Pages.end() ? -1 : found->Index;
}

std::optional<UnseenProgress> UnseenProgress::Of(const EventsBookStoryPagesData& book, const SegmentBalance& balance,
                                                 const EventProgressVariantModel& progress) {
    const bool isCompleted = book.HasFinishedAllPages();
    // The step after the last awarded one is the first that is unseen. After an awarded -1 that is
    // step 0.
    const auto [firstPage, seenSteps] = balance.GetProgressInChapter(progress.LastAwardedEventProgress + 1);
    if (firstPage < 0 || firstPage > book.OpenPageIndex || !HasProgressToShow(progress, isCompleted)) return {};

    UnseenProgress unseen;
    int pieces = 0;
    for (int index = firstPage; index <= book.OpenPageIndex; ++index) {
        const EventsBookStoryPageData& page = book.Pages[index];
        const bool isFinished = page.State == EventsBookStoryPageState::Finished;
        if (!isFinished && index > firstPage && book.Progress.Steps == 0) break;
        // The first page goes on from what was seen, later ones start empty, and a finished page
        // is filled up. If the player had seen 3 of 4 steps on page 0 and now has 1 on page 1, the
        // gains are 3 to 4 and 0 to 1.
        const PageGain& gain = unseen.Gains.emplace_back(PageGain{
            index, index == firstPage ? PageProgress{seenSteps, progress.LastAwardedItemProgress} : PageProgress{},
            isFinished ? PageProgress{page.StepsCount(), 1} : book.Progress});
        for (int step = gain.From.Steps; step < gain.To.Steps; ++step) pieces += page.Steps()[step].OpenPiece;
    }
    unseen.IsFast = pieces > 1;
    return unseen;
}

void UnseenProgress::MarkSeen(EventProgressVariantModel& progress, bool isCompleted) {
    // The same formula as in HasProgressToShow, so the two compare equal until the player advances
    // again.
    progress.LastAwardedEventProgress = LastFinishedStep(progress, isCompleted);
    progress.LastAwardedItemProgress = progress.ItemProgress;
}

}  // namespace vellicor::bookstory

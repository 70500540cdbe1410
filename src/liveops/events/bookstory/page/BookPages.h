#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/drawing/Sprite.h"
#include "liveops/events/bookstory/records/BookStoryBalance.h"
#include "liveops/events/bookstory/records/BookStoryRecords.h"

// The book as its screen sees it: a page for each chapter.
namespace vellicor::bookstory {

enum class EventsBookStoryPageState { Locked, InProgress, Finished };

struct EventsBookStoryPageData {
    int Index = 0;
    EventsBookStoryPageState State = EventsBookStoryPageState::Locked;
    std::shared_ptr<Sprite> PictureSprite;
    ChapterInfo Chapter;  // a copy, since the balance may change while the screen is open

    const std::vector<ProgressInfo>& Steps() const { return Chapter.ProgressInfoList; }
    int StepsCount() const { return static_cast<int>(Steps().size()); }
};

// How far a page has come.
struct PageProgress {
    int Steps = 0;   // that are done
    float Item = 0;  // of the next one, from 0 to 1
};

// What one page has gained since the screen last showed it.
struct PageGain {
    int Page = 0;
    PageProgress From, To;
};

struct EventsBookStoryPagesData {
    std::vector<EventsBookStoryPageData> Pages;
    int OpenPageIndex = 0;
    PageProgress Progress;  // of the chapter that the player has reached

    // There must be a picture for each chapter.
    static EventsBookStoryPagesData Of(const SegmentBalance& balance, const EventProgressVariantModel& progress,
                                       bool isCompleted, const std::vector<std::shared_ptr<Sprite>>& pictures);

    const EventsBookStoryPageData& OpenPage() const { return Pages.at(OpenPageIndex); }
    int PagesCount() const { return static_cast<int>(Pages.size()); }
    bool HasReachedUpBorder(int index) const { return index >= PagesCount() - 1; }
    bool HasReachedLowBorder(int index) const { return index < 1; }
    bool HasFinishedAllPages() const { return Pages.back().State == EventsBookStoryPageState::Finished; }
    bool IsCurrentPageFinishedOrLocked() const { return OpenPage().State != EventsBookStoryPageState::InProgress; }
    int GetPageInProgressIndex() const;  // -1 if there is none
};

// The progress that the screen has yet to show.
struct UnseenProgress {
    // The pages in their order. A new chapter without a finished step is left out: the player turns to it.
    std::vector<PageGain> Gains;
    bool IsFast = false;  // more than one piece opens

    // Returns nothing if the player has seen it all. The book must be open at the chapter that the player has reached.
    static std::optional<UnseenProgress> Of(const EventsBookStoryPagesData& book, const SegmentBalance& balance,
                                            const EventProgressVariantModel& progress);
    static void MarkSeen(EventProgressVariantModel& progress, bool isCompleted);
};

}  // namespace vellicor::bookstory

#pragma once

#include <span>

#include "liveops/events/bookstory/records/BookStoryBalance.h"
#include "liveops/events/bookstory/records/BookStoryRecords.h"

namespace vellicor::bookstory {

class BookStoryEvent;

// What an amount of points or currency does to the items from the current one on.
struct Filling {
    int Added = 0;           // the items that it completes
    float ItemProgress = 0;  // of the item after these, or 1 if there is none
    uint32_t Left = 0;       // the last item of all is not paid for: what it would have taken is left over

    static Filling Of(std::span<const ProgressInfo> items, uint32_t ProgressInfo::*cost, float itemProgress,
                      uint32_t amount);
};

// Where the player is in a book, and the only thing that moves the player on. While the balance is valid, the position
// is always one of its items. Each change is saved as a whole.
class ProgressController {
public:
    explicit ProgressController(BookStoryEvent& event) : _event(event) {}

    // The progress under the current balance. Another balance invalidates the reference.
    EventProgressVariantModel& Variant() const;
    int EventProgress() const { return std::max(Variant().EventProgress, 0); }
    bool IsCompleted() const;
    float ProgressPercent() const;  // from 0 to 1
    uint32_t AvailableLevels() const;
    uint32_t CurrentLevelDifficulty() const;
    std::vector<events::EventsReward> GetRewards() const;  // of the balance, as far as the game can show them

    // ---- These need a valid balance. ----
    void FixProgress();  // a new balance may have other items than the stored position was counted in
    void SetItemProgress(float itemProgress);
    void CompleteLevel();
    void AddScorePoints(uint32_t points);
    void SpendCurrency();
    // Moving past the last item completes the book, and claims its awards and rewards.
    void AddProgress(int items, float itemProgress, bool needWidgetAnimation);

private:
    const std::vector<ProgressInfo>& Items() const;
    const LevelBalance* CurrentLevel() const;  // null in the modes without levels
    bool CanMove() const;
    Filling Fill(uint32_t ProgressInfo::*cost, uint32_t amount) const;
    int PositionOfStoredLevel() const;
    void SetEventProgress(int eventProgress, float itemProgress);
    void Complete();

    BookStoryEvent& _event;
};

}  // namespace vellicor::bookstory

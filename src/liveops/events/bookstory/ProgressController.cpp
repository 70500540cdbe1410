/*
 * Keeps the player's place in the book: the index of an item, the part of it that is done, and the
 * level, stage and chapter that follow from the index. Finished levels, points and currency are
 * turned into whole items plus a part, and AddProgress carries out the move, reports finished
 * chapters and saves, or hands over to Complete at the end. These paths check CanMove first, so a
 * completed book stays put. FixProgress fits a stored place to a balance whose items may have
 * changed.
 */
#include "liveops/events/bookstory/ProgressController.h"

#include <cmath>

#include "liveops/events/bookstory/EventsBookStoryController.h"
#include "liveops/events/core/IntegrationInterfaces.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::bookstory {

using enum BookStoryEventDataFlags;

Filling Filling::Of(std::span<const ProgressInfo> items, uint32_t ProgressInfo::*cost, float itemProgress,
                    uint32_t amount) {
    Filling filling{.ItemProgress = itemProgress > 0 ? std::min(itemProgress, 1.f) : 0, .Left = amount};
    for (const ProgressInfo& item : items) {
        // An amount that ends exactly on an item stops here, with the next item at a progress of
        // 0.
        if (filling.Left == 0) break;
        const auto price = static_cast<float>(item.*cost);
        const double need = std::nearbyint((1 - filling.ItemProgress) * price);
        const auto spend = static_cast<uint32_t>(std::min<double>(filling.Left, need));
        filling.ItemProgress += static_cast<float>(spend) / price;
        // The need is rounded, so paying it may leave the progress just short of 1, or beyond it.
        if (spend < need && !Approximately(filling.ItemProgress, 1)) return {filling.Added, filling.ItemProgress, 0};
        if (++filling.Added == std::ssize(items)) return {filling.Added, 1, filling.Left};
        filling.ItemProgress = 0;
        filling.Left -= spend;
    }
    return filling;
}

// ---- Where the player is ----

EventProgressVariantModel& ProgressController::Variant() const {
    // Each balance index has its own progress. The result is a live reference, so code that
    // compares old values with new ones must copy them first.
    return _event.Data().VariantProgress[_event.Data().BalanceIndex];
}

bool ProgressController::IsCompleted() const {
    return _event.Data().IsCompleted;
}

const std::vector<ProgressInfo>& ProgressController::Items() const {
    return _event.GetSegmentBalance()->ProgressInfoList;
}

float ProgressController::ProgressPercent() const {
    if (IsCompleted()) return 1;
    // Only whole items count: item 3 of 12 gives 0.25, however much of it is done.
    return _event.IsLevelsValid() ? static_cast<float>(EventProgress()) / static_cast<float>(Items().size()) : 0;
}

const LevelBalance* ProgressController::CurrentLevel() const {
    // The comparison relies on the order of LevelsMode: Default and AnyLevel must stay ahead of
    // the modes without a list of levels.
    const bool hasLevels = _event.IsLevelsValid() && _event.Mode() <= LevelsMode::AnyLevel;
    return hasLevels ? &_event.GetSegmentBalance()->Levels.at(EventProgress()) : nullptr;
}

uint32_t ProgressController::AvailableLevels() const {
    // The current level is included: at index 3 of 10 items, 7 are available.
    return CurrentLevel() ? static_cast<uint32_t>(Items().size()) - EventProgress() : 0;
}

uint32_t ProgressController::CurrentLevelDifficulty() const {
    return CurrentLevel() ? CurrentLevel()->Difficulty : 0;
}

std::vector<events::EventsReward> ProgressController::GetRewards() const {
    std::vector<events::EventsReward> rewards;
    if (!_event.IsLevelsValid()) return rewards;
    for (const EventBalanceReward& stored : _event.GetSegmentBalance()->Rewards) {
        const events::EventsReward reward = stored.ToReward();
        // Complete claims this same list, so a reward that cannot be shown is not given either.
        if (_event.Controller().Core().Rewards->CanShowReward(reward.RewardType)) rewards.push_back(reward);
    }
    return rewards;
}

// ---- A new balance ----

// Older versions stored the current level, and no position.
int ProgressController::PositionOfStoredLevel() const {
    const std::vector<LevelBalance>& levels = _event.GetSegmentBalance()->Levels;
    const auto found = std::ranges::find(levels, Variant().CurrentLevelId, &LevelBalance::LevelId);
    // A missing or unknown id means the start of the book. The index into the levels serves as an
    // index into the items, so the two lists must run in parallel.
    return Variant().CurrentLevelId.empty() || found == levels.end() ? 0 : static_cast<int>(found - levels.begin());
}

void ProgressController::FixProgress() {
    // A copy, because SetEventProgress overwrites the record and the old values are compared with
    // the new ones afterwards.
    const EventProgressVariantModel before = Variant();
    const int last = static_cast<int>(Items().size()) - 1;
    const int stored = before.EventProgress < 0 ? PositionOfStoredLevel() : before.EventProgress;
    const bool isAtEnd = stored > last || IsCompleted();
    SetEventProgress(isAtEnd ? last : stored, before.ItemProgress);

    EventProgressVariantModel& now = Variant();
    const bool isOtherLevel = !before.CurrentLevelId.empty() && before.CurrentLevelId != now.CurrentLevelId;
    const bool hasMoved = now.EventProgress != stored || isOtherLevel || now.CurrentStage != before.CurrentStage ||
                          now.CurrentChapter != before.CurrentChapter;
    // The part that was done belonged to a different level, so it does not carry over. Modes that
    // store no level id never get here.
    if (isOtherLevel && !IsCompleted()) now.ItemProgress = now.LastAwardedOnWidgetItemProgress = 0;
    if (hasMoved) {
        // There is nothing to animate: the items that the player saw last are not those of this balance.
        now.LastAwardedEventProgress = now.LastAwardedOnWidgetEventProgress = isAtEnd ? last : stored - 1;
        now.Set(NeedWidgetAnimation, false);
        now.Set(NeedWidgetBadge, false);
    }
    // A position below 0 was never stored, so the one just found is saved even if nothing else
    // changed.
    if (hasMoved || before.EventProgress < 0) _event.SaveProgress();
    // If the new balance is shorter than the stored position, the book counts as finished. With 10
    // items and a stored 12, the position becomes 9, and this step takes it to 10 and so to
    // Complete. While CanMove forbids it, the book waits on the last item.
    if (stored > last) AddProgress(1, 0, true);
}

// ---- Moving on ----

void ProgressController::SetEventProgress(int eventProgress, float itemProgress) {
    // Changes the record without saving it, which is left to the caller. An index outside the
    // items makes at() throw before anything is written.
    EventProgressVariantModel& variant = Variant();
    const ProgressInfo& item = Items().at(eventProgress);
    // This has to come before CurrentLevel, which looks up the level by the new position.
    variant.EventProgress = eventProgress;
    variant.ItemProgress = itemProgress;
    variant.CurrentLevelId = _event.Mode() == LevelsMode::Default ? CurrentLevel()->LevelId : "";
    variant.CurrentStage = static_cast<uint32_t>(item.StageNumber);
    variant.CurrentChapter = static_cast<uint8_t>(item.ChapterNumber);
}

bool ProgressController::CanMove() const {
    return _event.IsLevelsValid() && _event.Gradual().IsPassed() && !IsCompleted();
}

void ProgressController::SetItemProgress(float itemProgress) {
    if (!CanMove()) return;
    Variant().ItemProgress = itemProgress;
    _event.SaveProgress();
}

void ProgressController::CompleteLevel() {
    if (!CanMove()) return;
    // The flag is set before AddProgress, which moves on to the next item and saves the record
    // along with the flag.
    if (Items()[EventProgress()].OpenPiece) Variant().Set(NeedWidgetBadge);
    AddProgress(1, 0, true);
}

Filling ProgressController::Fill(uint32_t ProgressInfo::*cost, uint32_t amount) const {
    // The span begins at the current item, so Added counts from there and not from the start of
    // the book.
    return Filling::Of(std::span(Items()).subspan(EventProgress()), cost, Variant().ItemProgress, amount);
}

void ProgressController::AddScorePoints(uint32_t points) {
    if (!CanMove()) return;
    const Filling filling = Fill(&ProgressInfo::Points, points);
    if (filling.Added > 0 && filling.ItemProgress > 0) Variant().Set(NeedWidgetBadge);
    AddProgress(filling.Added, filling.ItemProgress, true);
}

void ProgressController::SpendCurrency() {
    if (!CanMove() || _event.Mode() != LevelsMode::Currency) return;
    const Filling filling = Fill(&ProgressInfo::Currency, Variant().Currency);
    _event.Wallet().Set(filling.Left, false);
    // If no whole item is paid off, only the part is saved and NeedWidgetAnimation keeps its
    // value, whereas AddProgress would clear it.
    filling.Added > 0 ? AddProgress(filling.Added, filling.ItemProgress, false) : SetItemProgress(filling.ItemProgress);
}

void ProgressController::AddProgress(int items, float itemProgress, bool needWidgetAnimation) {
    if (!CanMove()) return;
    const int count = static_cast<int>(Items().size());
    // The sum is taken in 64 bits so that a large step cannot overflow before the clamp limits it.
    const auto target = static_cast<int>(std::clamp<int64_t>(int64_t{EventProgress()} + items, 0, count));
    // Every item passed is looked at, not just the last: a step of 4 from index 3 covers 3 to 6,
    // and each chapter that ends among them is reported.
    for (int index = EventProgress(); index < target; ++index) {
        if (Items()[index].OpenChapter) _event.Analytics().ProgressChanged(Items()[index].ChapterNumber);
    }
    Variant().Set(NeedWidgetAnimation, needWidgetAnimation);
    // The end lies one past the last item, where SetEventProgress would find nothing, so Complete
    // sets the final position itself.
    if (target == count) return Complete();
    SetEventProgress(target, itemProgress);
    _event.SaveProgress();
}

void ProgressController::Complete() {
    // Keeps the event alive until the end of this method, even if one of the calls below makes its
    // owner let go of it.
    const std::shared_ptr<BookStoryEvent> held = Shared(&_event);
    const std::vector<events::EventsReward> rewards = GetRewards();
    // The awards have a file of their own. They go first: a win that is cut short can be won again.
    const events::EventAwards::List awards = _event.Awards().Claim();
    // The completed mark and the rewards are grouped in one save, so that a stop between them does
    // not leave a finished book without its rewards, or a rewarded one that can be won again.
    _event.Controller().Setup().LocalStorage->SaveTogether([&] {
        SetEventProgress(static_cast<int>(Items().size()) - 1, 1);
        _event.Data().IsCompleted = true;
        _event.SaveProgress();
        if (!rewards.empty()) _event.Controller().Core().Rewards->ClaimRewards(rewards);
    });
    // The state and the reports follow once the win is stored.
    _event.SetState(events::LastingState::Completed);
    _event.Analytics().Won(awards, rewards);
}

}  // namespace vellicor::bookstory

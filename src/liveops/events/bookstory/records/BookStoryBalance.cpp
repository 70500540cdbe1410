/*
 * Checks the lists of a book's balance and derives from one of them the place of each item. The
 * lists are flat: OpenPiece and OpenChapter mark the items that end a piece or a chapter, and both
 * ChapterCheck and PlacesOf follow these marks from the first item on. Prepare picks the list by
 * mode and fills ProgressInfoList and ChapterInfoDictionary. The progress, currency and points
 * getters read only the prepared list, so Prepare must run before them and again when the mode or
 * the lists change.
 */
#include "liveops/events/bookstory/records/BookStoryBalance.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "liveops/events/kit/lasting/FaultList.h"

namespace vellicor::bookstory {

namespace {

using events::FaultList;

// Follows the chapters through a list of items, and checks each chapter when it closes.
class ChapterCheck {
public:
    ChapterCheck(FaultList& faults, const char* itemName, int leastItems)
        : _faults(faults), _itemName(itemName), _leastItems(leastItems) {}

    // Must be called for the indices in order from 0, as the counts run on from item to item. The
    // item is counted before its chapter closes, because the one that opens the next chapter still
    // belongs to the current one.
    template <class Item>
    void Add(const std::vector<Item>& items, size_t index) {
        const Item& item = items[index];
        _faults.AddIf(item.OpenChapter && !item.OpenPiece, "{}_{}_open_piece_false", _itemName, index);
        ++_items;
        _pieces += item.OpenPiece;
        if (item.OpenChapter) CloseChapter();
        // A chapter's counts are checked only when it closes, so a list that ends in an open
        // chapter would otherwise leave that chapter unchecked.
        _faults.AddIf(index + 1 == items.size() && !item.OpenChapter, "last_{}_open_chapter_false", _itemName);
    }

private:
    // Six levels of which five open a piece pass; six that all open one do not, since the number
    // of pieces must be exact while the number of items is only a minimum.
    void CloseChapter() {
        _faults.AddIf(_pieces != PicturePiecesCount, "wrong_pieces_number_in_chapter_{}", _chapter);
        _faults.AddIf(_items < _leastItems, "wrong_{}s_number_in_chapter_{}", _itemName, _chapter);
        ++_chapter;
        _items = _pieces = 0;
    }

    FaultList& _faults;
    const char* _itemName;
    const int _leastItems;
    int _chapter = 1, _items = 0, _pieces = 0;
};

// Ids matter only when the Default mode is in use; otherwise they may be empty or repeated. An
// empty list adds no fault here, as SegmentBalance::IsDataValid decides whether the list is
// needed.
void CheckBookLevels(const std::vector<LevelBalance>& levels, bool needsIds, FaultList& faults) {
    ChapterCheck chapters(faults, "level", MinLevelsInChapterCount);
    for (size_t i = 0; i < levels.size(); ++i) {
        faults.AddIf(needsIds && levels[i].LevelId.empty(), "levels_{}_level_id_null", i);
        if (needsIds) faults.AddRepeatedIds(levels, i);
        chapters.Add(levels, i);
    }
}

void CheckBookRewards(const std::vector<EventBalanceReward>& rewards, FaultList& faults) {
    std::set<uint8_t> types;
    for (size_t i = 0; i < rewards.size(); ++i) {
        faults.AddIf(rewards[i].Amount == 0, "reward_{}_reward_amount_zero", i);
        types.insert(rewards[i].RewardType);
    }
    // The set drops repeats, so types 1, 1 and 2 leave two entries for three rewards.
    faults.AddIf(types.size() != rewards.size(), "rewards_have_duplicate_type");
}

void CheckBookSteps(const std::vector<StepBalance>& steps, FaultList& faults) {
    ChapterCheck chapters(faults, "step", MinStepsInChapterCount);
    for (size_t i = 0; i < steps.size(); ++i) {
        faults.AddIf(steps[i].Points == 0, "steps_{}_step_points_zero", i);
        faults.AddIf(events::IsRestTooBig(steps, i, &StepBalance::Points), "steps_points_sum_too_big");
        chapters.Add(steps, i);
    }
}

void CheckBookPieces(const std::vector<PieceBalance>& pieces, FaultList& faults) {
    // No minimum is needed: every PieceBalance opens a piece, so the check for exactly five pieces
    // also fixes the number of items.
    ChapterCheck chapters(faults, "piece", 0);
    for (size_t i = 0; i < pieces.size(); ++i) {
        faults.AddIf(pieces[i].Currency == 0, "pieces_{}_piece_currency_zero", i);
        faults.AddIf(events::IsRestTooBig(pieces, i, &PieceBalance::Currency), "pieces_currency_sum_too_big");
        chapters.Add(pieces, i);
    }
}

// Limits the sum before the cast, since converting a double that is out of the target's range is
// undefined. Anything not above 0, NaN included, gives 0, and a fraction is cut off.
uint32_t ClampedSum(double sum, uint32_t most = UINT32_MAX) {
    return sum > 0 ? static_cast<uint32_t>(std::min<double>(sum, most)) : 0;
}

// Levels carry no amount, but PlacesOf calls this for each type of item and needs an overload to
// compile.
void TakeAmount(ProgressInfo&, const LevelBalance&) {}
void TakeAmount(ProgressInfo& info, const StepBalance& step) {
    info.Points = step.Points;
}
void TakeAmount(ProgressInfo& info, const PieceBalance& piece) {
    info.Currency = piece.Currency;
    // PlaceAfter has carried over the sums of the earlier pieces, so adding the price makes them
    // include this one. Adding as double keeps a large sum from wrapping around before it is
    // clamped.
    info.CurrencyInChapter = ClampedSum(double(info.CurrencyInChapter) + piece.Currency);
    info.CurrencyInEvent = ClampedSum(double(info.CurrencyInEvent) + piece.Currency);
}

// Returns the place of the item that follows this one.
ProgressInfo PlaceAfter(const ProgressInfo& info) {
    ProgressInfo next{.Progress = info.Progress + 1,
                      .ChapterNumber = info.ChapterNumber + info.OpenChapter,
                      .CurrencyInEvent = info.CurrencyInEvent};
    // A new chapter starts from the defaults: index 0, stage 1 and no currency of its own. Only
    // the event's running sum goes on.
    if (info.OpenChapter) return next;
    next.ProgressInChapter = info.ProgressInChapter + 1;
    next.StageNumber = info.StageNumber + info.OpenPiece;
    next.CurrencyInChapter = info.CurrencyInChapter;
    return next;
}

template <class Item>
std::vector<ProgressInfo> PlacesOf(const std::vector<Item>& items) {
    std::vector<ProgressInfo> infos;
    for (const Item& item : items) {
        // The place depends on the previous item's flags, so this item's own flags are written
        // only afterwards. With prices 10, 20 and 5, where the second closes its chapter, the
        // chapter sums are 10, 30 and 5, and the event sums 10, 30 and 35.
        ProgressInfo info = infos.empty() ? ProgressInfo{} : PlaceAfter(infos.back());
        info.OpenPiece = item.OpenPiece;
        info.OpenChapter = item.OpenChapter;
        TakeAmount(info, item);
        infos.push_back(info);
    }
    return infos;
}

}  // namespace

bool EventBalance::IsDataValid(std::string& error) const {
    FaultList faults;
    faults.AddIf(!events::IsKnown(LevelsMode), "levels_mode_wrong_value");
    return faults.IsClean(error);
}

bool SegmentBalance::IsDataValid(const std::vector<LevelsMode>& modes, std::string& error) const {
    const auto needs = [&](LevelsMode mode) { return std::ranges::count(modes, mode) > 0; };
    FaultList faults;
    faults.AddIf((needs(LevelsMode::Default) || needs(LevelsMode::AnyLevel)) && Levels.empty(), "levels_null");
    faults.AddIf(needs(LevelsMode::ScorePoints) && Steps.empty(), "steps_null");
    faults.AddIf(needs(LevelsMode::Currency) && Pieces.empty(), "pieces_null");
    faults.AddIf(needs(LevelsMode::Currency) && Payments.empty(), "payments_null");
    faults.AddIf(needs(LevelsMode::Currency) && !Meta, "meta_null");
    // Lists that no mode needs may be empty, but whatever they hold is still checked.
    CheckBookLevels(Levels, needs(LevelsMode::Default), faults);
    CheckBookRewards(Rewards, faults);
    CheckBookSteps(Steps, faults);
    CheckBookPieces(Pieces, faults);
    return faults.IsClean(error);
}

bool SegmentBalance::IsDataValid(size_t chapters, std::string& error) const {
    FaultList faults;
    const auto check = [&](const auto& items) {
        const auto closed = std::ranges::count_if(items, [](const auto& item) { return item.OpenChapter; });
        // An empty list passes, because a balance need not fill the lists of modes it does not
        // serve.
        faults.AddIf(!items.empty() && static_cast<size_t>(closed) != chapters, "wrong_chapters_number");
    };
    check(Levels);
    check(Steps);
    check(Pieces);
    return faults.IsClean(error);
}

void SegmentBalance::Prepare(LevelsMode mode) {
    ProgressInfoList = mode == LevelsMode::ScorePoints ? PlacesOf(Steps)
                       : mode == LevelsMode::Currency  ? PlacesOf(Pieces)
                                                       : PlacesOf(Levels);
    ChapterInfoDictionary.clear();
    for (const ProgressInfo& info : ProgressInfoList) {
        ChapterInfo& chapter = ChapterInfoDictionary[info.ChapterNumber];
        chapter.ProgressInfoList.push_back(info);
        // Each item overwrites this with its running sum, so the chapter's last piece leaves the
        // total.
        chapter.Currency = info.CurrencyInChapter;
    }
}

std::pair<int, int> SegmentBalance::GetProgressInChapter(int progress) const {
    if (progress < 0 || progress >= std::ssize(ProgressInfoList)) return {-1, -1};
    return {ProgressInfoList[progress].ChapterNumber - 1, ProgressInfoList[progress].ProgressInChapter};
}

uint32_t SegmentBalance::GetSpentCurrency(int eventProgress, float itemProgress) const {
    if (!Meta || eventProgress < 0 || eventProgress >= std::ssize(ProgressInfoList)) return 0;
    const ProgressInfo& info = ProgressInfoList[eventProgress];
    // Takes the sum before the current piece and adds the finished share of its price. With prices
    // 10 and 20, index 1 and a share of 0.5, that is 30 - 20 + 10 = 20.
    return ClampedSum(float(info.CurrencyInEvent - info.Currency) + float(info.Currency) * itemProgress);
}

int32_t SegmentBalance::GetEarnedPoints(int eventProgress, float itemProgress) const {
    double points = 0;
    for (const ProgressInfo& info : ProgressInfoList) {
        // An index past the end stops at the last step, and a negative one at the first, so the
        // share applies to that step. Points of 10, 20 and 30 at index 1 with a share of 0.5 give
        // 10 + 10 = 20.
        const bool isCurrent = info.Progress >= eventProgress || &info == &ProgressInfoList.back();
        // The share is rounded to whole points: 0.37 of 10 counts as 4.
        points += isCurrent ? std::nearbyint(float(info.Points) * itemProgress) : info.Points;
        if (isCurrent) break;
    }
    return static_cast<int32_t>(ClampedSum(points, INT32_MAX));
}

}  // namespace vellicor::bookstory

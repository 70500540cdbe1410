#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "liveops/events/core/records/EventRecords.h"
#include "liveops/events/kit/lasting/LastingRecords.h"

// What a book's package of levels says: the chapters, and what it takes to open the five pieces of each one's picture.
namespace vellicor::bookstory {

using events::LevelsMode;

inline constexpr int PicturePiecesCount = 5;
// With as many levels as pieces, each level opens one. More of them would leave one that brings nothing.
inline constexpr int MinLevelsInChapterCount = PicturePiecesCount, MinStepsInChapterCount = 6;

struct EventBalance {
    events::LevelsMode LevelsMode = events::LevelsMode::Default;

    bool IsDataValid(std::string& error) const;

    static void Describe(auto& fields) {
        fields.template Class<EventBalance>(ClassId(10), ContainerId(10));
        fields("LevelsMode", &EventBalance::LevelsMode, At(2));
    }
};

struct LevelBalance {
    std::string LevelId;  // in the package's catalogue; the levels of the main game need none
    uint32_t Difficulty = 0;
    bool OpenPiece = false;
    bool OpenChapter = false;  // it is the last of its chapter

    static void Describe(auto& fields) {
        fields.template Class<LevelBalance>(ClassId(12));
        fields("LevelId", &LevelBalance::LevelId, At(1));
        fields("Difficulty", &LevelBalance::Difficulty, At(2));
        fields("OpenPiece", &LevelBalance::OpenPiece, At(3));
        fields("OpenChapter", &LevelBalance::OpenChapter, At(4));
    }
};

struct EventBalanceReward {
    uint8_t RewardType = 0;  // an EventsRewardType
    uint32_t Amount = 0;

    events::EventsReward ToReward() const { return {static_cast<events::EventsRewardType>(RewardType), Amount}; }

    static void Describe(auto& fields) {
        fields.template Class<EventBalanceReward>(ClassId(13));
        fields("RewardType", &EventBalanceReward::RewardType, At(1));
        fields("Amount", &EventBalanceReward::Amount, At(2));
    }
};

struct StepBalance {
    uint32_t Points = 0;
    bool OpenPiece = false, OpenChapter = false;

    static void Describe(auto& fields) {
        fields.template Class<StepBalance>(ClassId(15));
        fields("Points", &StepBalance::Points, At(1));
        fields("OpenPiece", &StepBalance::OpenPiece, At(2));
        fields("OpenChapter", &StepBalance::OpenChapter, At(3));
    }
};

struct PieceBalance {
    static constexpr bool OpenPiece = true;

    uint32_t Currency = 0;  // its price
    bool OpenChapter = false;

    static void Describe(auto& fields) {
        fields.template Class<PieceBalance>(ClassId(16));
        fields("Currency", &PieceBalance::Currency, At(1));
        fields("OpenChapter", &PieceBalance::OpenChapter, At(2));
    }
};

struct SegmentMeta {
    uint32_t CurrencyStartValue = 0;

    static void Describe(auto& fields) {
        fields.template Class<SegmentMeta>(ClassId(17));
        fields("CurrencyStartValue", &SegmentMeta::CurrencyStartValue, At(1));
    }
};

struct PaymentItem {
    uint32_t Mode = 0, Difficulty = 0, Value = 0;

    static void Describe(auto& fields) {
        fields.template Class<PaymentItem>(ClassId(18));
        fields("Mode", &PaymentItem::Mode, At(1));
        fields("Difficulty", &PaymentItem::Difficulty, At(2));
        fields("Value", &PaymentItem::Value, At(3));
    }
};

// One item of the book (a level, a step or a piece) with its place.
struct ProgressInfo {
    int Progress = 0, ProgressInChapter = 0;  // indices
    int StageNumber = 1;                      // of the piece that it works towards; it and the chapter count from 1
    int ChapterNumber = 1;
    bool OpenPiece = false, OpenChapter = false;
    uint32_t Points = 0;  // only a step has them
    // Only a piece has these: its price, and the sums of the prices up to and including it.
    uint32_t Currency = 0, CurrencyInChapter = 0, CurrencyInEvent = 0;
};

struct ChapterInfo {
    std::vector<ProgressInfo> ProgressInfoList;
    uint32_t Currency = 0;  // the price of all its pieces
};

struct SegmentBalance {
    std::vector<LevelBalance> Levels;         // for the modes Default and AnyLevel
    std::vector<EventBalanceReward> Rewards;  // for completing the book
    std::vector<StepBalance> Steps;           // for ScorePoints
    std::vector<PieceBalance> Pieces;         // these three are for Currency
    std::vector<PaymentItem> Payments;
    std::optional<SegmentMeta> Meta;

    // Prepare fills these. They are not stored.
    std::vector<ProgressInfo> ProgressInfoList;
    std::map<int, ChapterInfo> ChapterInfoDictionary;  // by the chapter's number

    bool IsDataValid(const std::vector<LevelsMode>& modes, std::string& error) const;
    bool IsDataValid(size_t chapters, std::string& error) const;  // against the number of pictures
    void Prepare(LevelsMode mode);

    // Returns the index of an item's chapter and its index within that, or -1 twice if there is no such item.
    std::pair<int, int> GetProgressInChapter(int progress) const;
    uint32_t GetSpentCurrency(int eventProgress, float itemProgress) const;
    int32_t GetEarnedPoints(int eventProgress, float itemProgress) const;
    uint32_t CurrencyStartValue() const { return Meta ? Meta->CurrencyStartValue : 0; }

    static void Describe(auto& fields) {
        fields.template Class<SegmentBalance>(ClassId(11), ContainerId(11));
        fields("Levels", &SegmentBalance::Levels, At(1), Array);
        fields("Rewards", &SegmentBalance::Rewards, At(2), Array);
        fields("Steps", &SegmentBalance::Steps, At(3), Array);
        fields("Pieces", &SegmentBalance::Pieces, At(4), Array);
        fields("Payments", &SegmentBalance::Payments, At(5), Array);
        fields("Meta", &SegmentBalance::Meta, At(6));
    }
};

}  // namespace vellicor::bookstory

#pragma once

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

enum class EventState : uint8_t { NotStarted = 0, Progress = 1, FinishedButNotDisposed = 2, Finished = 3 };
enum class ExtraPieceBannerState : uint8_t {
    NotShown = 0,
    Shown = 1,
    ShouldBeShownForFinishedEvent = 2,
    Hidden = 3,
};
enum class EventSchedulerType : uint8_t { Endless = 0, Segmented = 1 };

// A piece of a regular level that stands for an extra one.
struct SelectedPieceData {
    std::string ViewId;
    std::string DataId;

    static void Describe(auto& fields) {
        fields.template Class<SelectedPieceData>(ClassId(34));
        fields("ViewId", &SelectedPieceData::ViewId, At(0));
        fields("DataId", &SelectedPieceData::DataId, At(1));
    }
};

// How often events come for one kind of player, and how many pieces they take.
struct SegmentParams {
    int SegmentIndex = 0;
    int Period = 0;  // days of an event
    int BreakDays = 0;
    float PieceFactor = 0;  // 0 or less: the event's own

    static void Describe(auto& fields) {
        fields.template Class<SegmentParams>(ClassId(72));
        fields("SegmentIndex", &SegmentParams::SegmentIndex, At(0));
        fields("Period", &SegmentParams::Period, At(1));
        fields("BreakDays", &SegmentParams::BreakDays, At(2));
        fields("PieceFactor", &SegmentParams::PieceFactor, At(3));
    }
};

// The event in which extra pieces, hidden in regular levels, unlock special levels one after another.
class ExtraPiecesData {
public:
    // The event in progress.
    int EventId = 0;
    savedata::EventState EventState = savedata::EventState::NotStarted;
    ExtraPieceBannerState BannerState = ExtraPieceBannerState::NotShown;
    uint8_t LevelIndex = 0;  // of the special level that is being unlocked
    bool IsLastLevelUnlocked = false;
    int AccumulatedBonusPieces = 0;
    int PiecesPerLevelIndex = 0;  // place in the configured table

    // The schedule; it outlasts the event. Times are in seconds since 1970.
    savedata::SegmentParams SegmentParams;
    int64_t CurrentEventStartTimestamp = 0;
    int64_t CurrentEventEndTimestamp = 0;
    int64_t NextEventStartTimestamp = 0;  // 0: none
    int LastSentSegmentIndex = -1;        // in analytics
    EventSchedulerType SchedulerType = EventSchedulerType::Endless;
    int LastUsedEventId = 0;

    // The extra pieces that were collected, and those that can be found.
    void CompletePieces(const std::vector<std::string>& completedPieces);
    const std::vector<std::string>& GetCompletedPieces() const { return _completedPieceIds; }
    int GetCompletedPiecesCount() const { return static_cast<int>(_completedPieceIds.size()); }
    void ClearCompletedPieces() { _completedPieceIds.clear(); }
    void SelectPieces(std::vector<SelectedPieceData> selectedPieces) { _selectedPieces = std::move(selectedPieces); }
    const std::vector<SelectedPieceData>& GetSelectedPieces() const { return _selectedPieces; }
    void ClearSelectedPieces() { _selectedPieces.clear(); }

    // The special levels.
    void AppendLevel(int orvilId) { _levels.push_back(orvilId); }
    void SetLevelId(int index, int orvilId);
    const std::vector<int>& GetLevelIds() const { return _levels; }
    int GetLevelIdAtIndex(int index) const { return _levels.empty() ? 0 : _levels.at(static_cast<size_t>(index)); }
    int GetLevelsCount() const { return static_cast<int>(_levels.size()); }
    int GetPiecesInLevel(int levelIndex) const;
    void SetPiecesInLevelCount(int levelIndex, int piecesInLevel);

    bool IsLevelUnlocked(uint8_t levelIndex) const { return IsLastLevelUnlocked || levelIndex < LevelIndex; }
    bool IsLevelCompleted(uint8_t levelIndex) const;
    void CompleteLevel(uint8_t levelIndex) { _completedIndexes.push_back(levelIndex); }
    void CutCompletedLevels(int toLevelsCount);  // keeps those that were completed first

    void ClearAll();  // but the schedule

    static void Describe(auto& fields) {
        using Data = ExtraPiecesData;
        fields.template Class<Data>(ClassId(33), ContainerId(20));
        fields("CompletedPieceIds", &Data::_completedPieceIds, At(0));
        fields("SelectedPieces", &Data::_selectedPieces, At(1));
        fields("LevelIndex", &Data::LevelIndex, At(2));
        fields("IsLastLevelUnlocked", &Data::IsLastLevelUnlocked, At(3));
        fields("CompletedIndexes", &Data::_completedIndexes, At(4));
        fields("EventState", &Data::EventState, At(5));
        fields("Levels", &Data::_levels, At(13));
        fields("PiecesInLevel", &Data::_piecesInLevel, At(14));
        fields("PiecesPerLevelIndex", &Data::PiecesPerLevelIndex, At(15));
        fields("EventId", &Data::EventId, At(16));
        fields("BannerState", &Data::BannerState, At(17));
        fields("AccumulatedBonusPieces", &Data::AccumulatedBonusPieces, At(18));
        fields("SegmentParams", &Data::SegmentParams, At(19));
        fields("CurrentEventStartTimestamp", &Data::CurrentEventStartTimestamp, At(20));
        fields("CurrentEventEndTimestamp", &Data::CurrentEventEndTimestamp, At(21));
        fields("NextEventStartTimestamp", &Data::NextEventStartTimestamp, At(22));
        fields("LastSentSegmentIndex", &Data::LastSentSegmentIndex, At(23));
        fields("SchedulerType", &Data::SchedulerType, At(27));
        fields("LastUsedEventId", &Data::LastUsedEventId, At(28));
    }

private:
    std::vector<std::string> _completedPieceIds;
    std::vector<SelectedPieceData> _selectedPieces;
    std::vector<uint8_t> _completedIndexes;  // of special levels, in the order of completion
    std::vector<int> _levels;
    std::vector<int> _piecesInLevel;
};

class ExtraPiecesDataWrapper final : public SaveFile<ExtraPiecesDataWrapper, ExtraPiecesData> {
public:
    static constexpr const char* FileName = "_extra_pieces_data_v3";
};

}  // namespace vellicor::savedata

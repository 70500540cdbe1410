/*
 * Sorts players into segments 1 to 5 by the total time they spent on the first five gallery
 * levels, and picks the regular catalogue by segment. Each completion reaches the tracker, which
 * saves the time. With the fifth time it saves the segment and raises its event, on which the
 * controller marks the segment as activated, reports it and reloads the catalogue. All of them
 * share one data controller, so progress of the measurement survives a restart.
 */
#include "levels/segmentation/LevelsSegmentationWrapper.h"

#include <optional>

#include "app/config/IConfigValueProvider.h"
#include "app/features/FeatureExtensions.h"
#include "core/extensions/ParseWhole.h"
#include "core/extensions/TextExtensions.h"
#include "levels/catalogue/ILevelCatalog.h"
#include "levels/flow/LevelEvents.h"
#include "levels/model/LevelModel.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::levels {

namespace {

constexpr int MeasuredLevelsCount = 5;

// Gives nothing, rather than 0, for text that isn't a number, so callers can skip the entry.
std::optional<int> WholeNumberIn(std::string_view text) {
    int number = 0;
    return ParseWhole(Trim(text), number) ? std::optional(number) : std::nullopt;
}

void SendSegmentChange(int segment) {
    platform::TalvenorAnalytics::Create("g_segment_change")
        .AddParam("new_value", segment)
        .AddParam("name", "5 level time segmentation")
        .Send();
}

}  // namespace

void LevelsVisibilityDataController::SetLevelTime(int16_t index, int seconds) {
    Data().SetLevelTime(index, seconds);
    Save();
}

// Segment and completion mark go into one save, so neither is stored without the other.
void LevelsVisibilityDataController::SetSegment(uint8_t segment) {
    Data().Segment = segment;
    Data().IsCompleteCalculating = true;
    Save();
}

void LevelsVisibilityDataController::SetSegmentActivated() {
    Data().IsSegmentActivated = true;
    Save();
}

// ---- Measuring ----

LevelsSegmentationTimeTracker::LevelsSegmentationTimeTracker(
    LevelEvents& gameEvents, std::shared_ptr<LevelsVisibilityDataController> dataController,
    app::LevelsVisibilityParams featureParams)
    : _dataController(std::move(dataController)), _featureParams(std::move(featureParams)) {
    gameEvents.OnAfterLevelComplete.Add(this, &LevelsSegmentationTimeTracker::OnLevelCompleted);
}

// Each threshold reached raises the segment by one. With thresholds 100, 200, 300 and 400, a total
// of 250 gives 3, exactly 300 gives 4, and 400 or more gives 5. The thresholds have to rise, since
// the first one not reached ends the count.
uint8_t LevelsSegmentationTimeTracker::GetSegment(int totalTimeSeconds) const {
    uint8_t segment = 1;
    for (int threshold : {_featureParams.SegmentThreshold1, _featureParams.SegmentThreshold2,
                          _featureParams.SegmentThreshold3, _featureParams.SegmentThreshold4}) {
        if (totalTimeSeconds < threshold) break;
        ++segment;
    }
    return segment;
}

void LevelsSegmentationTimeTracker::OnLevelCompleted(LevelModel* level, bool) {
    const LevelModelData& data = *level->Data;
    // Places 0 to 4 are measured. Once the segment is fixed, later completions change nothing.
    if (IsMeasurementComplete() || data.Type != LevelType::Progression || data.IndexInScroll >= MeasuredLevelsCount) {
        return;
    }
    const auto index = static_cast<int16_t>(data.IndexInScroll);
    // Held by reference, because the count and total below must include the time that is written
    // in between.
    const auto& record = _dataController->Record();
    // The first recorded time stands; playing the level again doesn't alter it.
    if (record.IsRecordedTimeForLevel(index)) return;
    _dataController->SetLevelTime(index, data.TimeSpentPerLevelInSeconds());
    // Counts recorded levels instead of looking at the place, so the order of completion doesn't
    // matter.
    if (record.RecordedLevelsCount() < MeasuredLevelsCount) return;
    // Must precede the event, whose listener reads the segment from the same data.
    _dataController->SetSegment(GetSegment(record.GetTotalTime()));
    OnMeasurementComplete();
}

// ---- Using the segment ----

LevelsSegmentationController::LevelsSegmentationController(
    LevelsSegmentationTimeTracker& timeTracker, std::shared_ptr<LevelsVisibilityDataController> dataController,
    const app::LevelsVisibilityParams& featureParams, Ref<ILevelCatalog> catalog)
    : _dataController(std::move(dataController)),
      _catalog(catalog),
      _segmentCatalogIds(ParseSegmentation(featureParams.Segmentation)) {
    // A segment of an earlier run needs no reload: the first request for the catalogue names it.
    if (timeTracker.IsMeasurementComplete()) WriteSegment();
    // Doesn't activate twice: when the measurement was complete before, the tracker returns early
    // and raises no event.
    timeTracker.OnMeasurementComplete.Add(this, &LevelsSegmentationController::Activate);
}

// Reads entries such as "s3: 120", which maps segment 3 to catalogue 120. Entries without a
// leading s, a colon or two whole numbers are skipped, and a later entry for the same segment
// wins.
std::map<int, int> LevelsSegmentationController::ParseSegmentation(const std::vector<std::string>& segmentation) {
    std::map<int, int> catalogIds;
    for (std::string_view entry : segmentation) {
        entry = core::Trim(entry);
        const size_t colon = entry.find(':');
        if (colon == entry.npos || !(entry.starts_with('s') || entry.starts_with('S'))) continue;
        // The entry starts with a letter, so the colon is at 1 or later and the length can't wrap
        // below zero.
        const auto segment = WholeNumberIn(entry.substr(1, colon - 1));
        const auto catalogId = WholeNumberIn(entry.substr(colon + 1));
        if (segment && catalogId) catalogIds[*segment] = *catalogId;
    }
    return catalogIds;
}

// On false the caller's value stays untouched, which means that the segment has no catalogue of
// its own.
bool LevelsSegmentationController::TryGetCatalogId(int& catalogId) const {
    const auto found = _segmentCatalogIds.find(Segment());
    if (found == _segmentCatalogIds.end()) return false;
    catalogId = found->second;
    return true;
}

// The segment is marked and reported even when no catalogue belongs to it; only the reload is left
// out then.
void LevelsSegmentationController::Activate() {
    WriteSegment();
    if (int catalogId = 0; TryGetCatalogId(catalogId)) _catalog->ReloadRegularCatalogImmediate(catalogId);
}

void LevelsSegmentationController::WriteSegment() {
    // The mark is saved, so the change is reported once and not again in each run.
    if (_dataController->Record().IsSegmentActivated) return;
    _dataController->SetSegmentActivated();
    SendSegmentChange(Segment());
}

// The tracker comes first because the controller subscribes to its event and asks it whether the
// measurement is complete.
void LevelsSegmentationWrapper::Initialize(app::IConfigValueProvider& values, LevelEvents& gameEvents,
                                           Ref<ILevelCatalog> catalog, savedata::SaveDataStorage& storage) {
    const auto params =
        values.GetValidatedConfigValue<app::LevelsVisibilityParams>(app::ConfigValue::levels_visibility);
    auto data = std::make_shared<LevelsVisibilityDataController>(storage);
    _timeTracker = std::make_shared<LevelsSegmentationTimeTracker>(gameEvents, data, params);
    // Times are still measured and the segment still saved with the feature off, but nothing is
    // activated. Once it is on in a later run, the controller finds the finished segment and marks
    // it.
    if (app::FeatureExtensions::Disabled(app::Feature::LevelsSegmentation)) return;
    _segmentationController = std::make_shared<LevelsSegmentationController>(*_timeTracker, data, params, catalog);
}

}  // namespace vellicor::levels

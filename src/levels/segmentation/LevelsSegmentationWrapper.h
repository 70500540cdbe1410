#pragma once

#include <map>
#include <string>
#include <vector>

#include "app/config/params/LevelsVisibilityParams.h"
#include "engine/Event.h"
#include "savedata/records/LevelsVisibilityDataContainer.h"

namespace vellicor::app {
class IConfigValueProvider;
}

namespace vellicor::levels {

class ILevelCatalog;
class LevelEvents;
class LevelModel;

// Keeps the times of the first levels and the segment that follows from them. Every change is saved.
class LevelsVisibilityDataController
    : public savedata::StoredDataController<savedata::LevelsVisibilityDataContainer,
                                            savedata::LevelsVisibilityDataWrapper> {
public:
    explicit LevelsVisibilityDataController(savedata::SaveDataStorage& storage) : StoredDataController(storage) {}

    const savedata::LevelsVisibilityDataContainer& Record() { return Data(); }
    void SetLevelTime(int16_t index, int seconds);
    void SetSegment(uint8_t segment);  // completes the measurement
    void SetSegmentActivated();
};

// Puts the player into one of five segments, by the time that the gallery's first five levels take.
class LevelsSegmentationTimeTracker : public Object {
public:
    LevelsSegmentationTimeTracker(LevelEvents& gameEvents,
                                  std::shared_ptr<LevelsVisibilityDataController> dataController,
                                  app::LevelsVisibilityParams featureParams);

    Event<> OnMeasurementComplete;

    bool IsMeasurementComplete() const { return _dataController->Record().IsCompleteCalculating; }
    uint8_t GetSegment(int totalTimeSeconds) const;

private:
    void OnLevelCompleted(LevelModel* level, bool wasUsedHint);

    std::shared_ptr<LevelsVisibilityDataController> _dataController;
    app::LevelsVisibilityParams _featureParams;
};

// Reports the player's segment once, and knows the catalogue that is meant for it.
class LevelsSegmentationController : public Object {
public:
    LevelsSegmentationController(LevelsSegmentationTimeTracker& timeTracker,
                                 std::shared_ptr<LevelsVisibilityDataController> dataController,
                                 const app::LevelsVisibilityParams& featureParams, Ref<ILevelCatalog> catalog);

    // Turns entries such as "s2:17" into a map from segment to catalogue id, and skips those that are malformed.
    static std::map<int, int> ParseSegmentation(const std::vector<std::string>& segmentation);

    int Segment() const { return _dataController->Record().Segment; }  // 0 until it is measured
    bool TryGetCatalogId(int& catalogId) const;

private:
    void Activate();
    void WriteSegment();

    std::shared_ptr<LevelsVisibilityDataController> _dataController;
    Ref<ILevelCatalog> _catalog;
    std::map<int, int> _segmentCatalogIds;
};

// Measures every player, so that segmentation also works when it is switched on later.
class LevelsSegmentationWrapper : public Object {
public:
    void Initialize(app::IConfigValueProvider& values, LevelEvents& gameEvents, Ref<ILevelCatalog> catalog,
                    savedata::SaveDataStorage& storage);

    // Returns null while segmentation is off.
    LevelsSegmentationController* Controller() const { return _segmentationController.get(); }

private:
    std::shared_ptr<LevelsSegmentationTimeTracker> _timeTracker;
    std::shared_ptr<LevelsSegmentationController> _segmentationController;
};

}  // namespace vellicor::levels

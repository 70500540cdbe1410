/*
 * Gathers what the current live events take over from the old ones. Initialize reads the common
 * record once, and the getters work from that copy: its event id leads to the other records in the
 * progress collection. Before Initialize the id is the default -1, so the getters return empty
 * data without touching the null collection.
 */
#include "engagement/progress/LiveOpsController.h"

#include <algorithm>
#include <stdexcept>

namespace vellicor::engagement {

void LiveOpsController::Initialize(LiveOpsInitializationData data) {
    if (!data.DataProvider) throw std::invalid_argument("dataProvider is null");
    if (!data.ProgressCollection) throw std::invalid_argument("progressCollection is null");
    // The checks above run first, so a repeated call with incomplete data still throws.
    if (IsEnabled()) return;
    _data = std::move(data);
    _commonProgress = TryReadOldRecord<LiveOpsCommonProgress>(*_data.DataProvider, CommonProgressKey)
                          .value_or(LiveOpsCommonProgress());
}

bool LiveOpsController::IsTutorialCompleted(LiveOpsEventType type) const {
    return std::ranges::count(_commonProgress.FinishedTutorials, type) > 0;
}

template <class T>
std::optional<T> LiveOpsController::CurrentEventRecord() const {
    const int id = _commonProgress.CurrentEventId;
    return id == -1 || id == 0 ? std::nullopt : _data.ProgressCollection->GetProgress<T>(id);
}

LiveOpsMigrationData LiveOpsController::CommonMigrationData(LiveOpsEventType type, bool isRunning) const {
    return {.EventProgress = isRunning ? CurrentEventRecord<LiveOpsEventProgress>() : std::nullopt,
            .FinishedEvents = _commonProgress.FinishedEvents,
            .TutorialComplete = IsTutorialCompleted(type)};
}

PostcardMigrationData LiveOpsController::GetPostcardMigrationData() const {
    // The common record does not tell the type of the current event. A postcard levels record
    // under its id does, and without one EventProgress stays empty too.
    const auto levels = CurrentEventRecord<LiveOpsPostcardLevelsProgress>();
    return {CommonMigrationData(LiveOpsEventType::postcard, levels.has_value()), levels};
}

MapMigrationData LiveOpsController::GetMapMigrationData() const {
    const auto levels = CurrentEventRecord<MapProgress>();
    return {CommonMigrationData(LiveOpsEventType::map, levels.has_value()), levels};
}

}  // namespace vellicor::engagement

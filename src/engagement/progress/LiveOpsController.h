#pragma once

#include <concepts>
#include <memory>
#include <string>

#include "core/data/IDataProvider.h"
#include "engagement/progress/LiveOpsProgress.h"
#include "engine/Log.h"
#include "engine/Object.h"

namespace vellicor::engagement {

// A record that cannot be read counts as absent, because old progress is not worth stopping the start for.
template <class T>
std::optional<T> TryReadOldRecord(IDataProvider& store, const std::string& key) {
    try {
        return store.GetValue<std::optional<T>>(key);
    } catch (const std::exception& error) {
        LogWarning("The old record " + key + " is unreadable: " + error.what());
        return std::nullopt;
    }
}

// The id of an old event's record is a number or a text. The number 12 and the text "12" name the same record.
struct OldRecordId {
    OldRecordId(int number) : Text(std::to_string(number)) {}
    OldRecordId(std::convertible_to<std::string> auto text) : Text(std::move(text)) {}

    std::string Text;
};

// Where the host has kept the records of each old event.
class ILiveOpsProgressCollection {
public:
    virtual ~ILiveOpsProgressCollection() = default;

    template <class T>
    std::optional<T> GetProgress(const OldRecordId& id) {
        return TryReadOldRecord<T>(Store(), KeyOf(ClassOf<T>().name, id));
    }

protected:
    virtual IDataProvider& Store() = 0;
    virtual std::string KeyOf(const std::string& typeName, const OldRecordId& id) const = 0;
};

struct LiveOpsInitializationData {
    Ref<IDataProvider> DataProvider;
    std::shared_ptr<ILiveOpsProgressCollection> ProgressCollection;
};

// What a current live event takes over. The two progress records are there only if such an event was running.
struct LiveOpsMigrationData {
    std::optional<LiveOpsEventProgress> EventProgress;
    std::vector<LiveOpsFinishedEvent> FinishedEvents;
    bool TutorialComplete = false;
};
struct PostcardMigrationData : LiveOpsMigrationData {
    std::optional<LiveOpsPostcardLevelsProgress> PostcardProgress;
};
struct MapMigrationData : LiveOpsMigrationData {
    std::optional<engagement::MapProgress> MapProgress;
};

// Reads the progress of the old live events, so that the current ones can take it over. It never writes.
class LiveOpsController : public Object {
public:
    static constexpr const char* CommonProgressKey = "LiveOps.CommonProgress";

    // Throws std::invalid_argument if the data is incomplete. Only the first call has an effect.
    void Initialize(LiveOpsInitializationData data);
    bool IsEnabled() const { return _data.ProgressCollection != nullptr; }

    const LiveOpsCommonProgress& CommonProgress() const { return _commonProgress; }
    bool IsTutorialCompleted(LiveOpsEventType type) const;
    PostcardMigrationData GetPostcardMigrationData() const;
    MapMigrationData GetMapMigrationData() const;

private:
    template <class T>
    std::optional<T> CurrentEventRecord() const;
    LiveOpsMigrationData CommonMigrationData(LiveOpsEventType type, bool isRunning) const;

    LiveOpsInitializationData _data;
    LiveOpsCommonProgress _commonProgress;
};

}  // namespace vellicor::engagement

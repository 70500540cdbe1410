/*
 * Converts the awards between the game and their cloud record. Current records pass through as
 * bytes that the awards manager produces and merges, while version 0 is decoded here into a list
 * for the migrator. TryDeserialize picks the form by version and returns an object whose Apply
 * does the merging later, so reading a record changes nothing in the game.
 */
#include "liveops/adapters/sync/SyncAwardsProvider.h"

#include <fmt/format.h>

#include "engine/Log.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/backend/AwardsMigrator.h"
#include "storage/legacy/NrbfGraph.h"

namespace vellicor::adapters {

namespace {

class SyncAwardsModelV1 : public SyncModelBinaryBase {
public:
    explicit SyncAwardsModelV1(Ref<awards::AwardsManager> manager)
        : SyncModelBinaryBase("SyncAwardsModelV1"), _manager(std::move(manager)) {}

private:
    // While the manager refuses to merge the cloud's copy, an upload would replace that copy with a poorer one.
    void CollectInternal() override {
        // Otherwise Data stays empty, which the base class regards as an invalid record.
        if (_manager->DataActualized()) Data = _manager->GetSyncData();
    }
    void ApplyInternal() override { _manager->SetSyncData(Data); }

    Ref<awards::AwardsManager> _manager;
};

// Holds awards that are decoded already. It implements IAppliable directly, so the checks of
// SyncModelBase::Apply for empty data and a project context don't take place here.
struct SyncAwardsDataModel : IAppliable {
    Ref<awards::AwardsManager> Manager;
    std::vector<awards::AwardEvent> Awards;

    void Apply() override { Manager->Migrator().MigrateSyncEventAwardsData(Awards); }
};

awards::AwardEvent ReadLegacyAward(const storage::NrbfValue& stored) {
    // The cast takes its target type from the field, so one reader serves fields of different
    // types. For a bool field, a stored 0 gives false and other numbers give true.
    auto read = [&]<class T>(const char* member, T& value) { value = static_cast<T>(stored[member].Integer()); };
    awards::AwardEvent award;
    award.Id = stored["id"].Text();
    // The names are keys in the stored graph and have to keep their mixed spelling, or the lookup
    // would miss the saved members.
    read("award_type", award.Type);
    read("state", award.State);
    read("received_timestamp", award.ReceivedTimestamp);
    read("is_watched", award.IsWatched);
    read("award_id", award.AwardId);
    read("is_migrated", award.IsMigrated);
    read("IsPostcard", award.IsPostcard);
    read("StartDateLong", award.StartDateLong);
    read("EndDateLong", award.EndDateLong);
    read("EventId", award.EventId);
    read("FrameType", award.FrameType);
    read("EventState", award.EventState);
    read("EventType", award.EventType);
    return award;
}

}  // namespace

std::unique_ptr<SyncModelBase> SyncAwardsProvider::CreateModel() {
    return std::make_unique<SyncAwardsModelV1>(_manager);
}

std::unique_ptr<IAppliable> SyncAwardsProvider::TryDeserialize(storage::ByteView bytes, int16_t version,
                                                               std::string& deserializeMessageError) {
    // Anything but 0 is taken as the module's own format, so a version 2 would also go to the
    // manager undecoded. The bytes are copied because the view doesn't own them and the model is
    // applied after this call.
    if (version != 0) {
        auto model = std::make_unique<SyncAwardsModelV1>(_manager);
        model->Data.assign(bytes.begin(), bytes.end());
        return model;
    }
    try {
        auto model = std::make_unique<SyncAwardsDataModel>();
        model->Manager = _manager;
        // The whole list is read before the model is returned. If one award fails, those read
        // before it are discarded too, and no partial list reaches the migrator.
        const storage::NrbfGraph graph(bytes);
        for (const storage::NrbfValue& award : graph.Root()["Awards"].Items())
            model->Awards.push_back(ReadLegacyAward(award));
        return model;
    } catch (const std::exception& error) {
        // A failed read is reported by a null result and this text, which joins the type of the
        // exception and its message with a plus sign.
        deserializeMessageError =
            fmt::format("awards V0 read failed! {0}+{1}", Demangled(typeid(error).name()), error.what());
        return nullptr;
    }
}

}  // namespace vellicor::adapters

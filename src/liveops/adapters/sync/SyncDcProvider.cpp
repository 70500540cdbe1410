/*
 * Converts the daily challenge between the game and its cloud record. Version 1 is decoded here
 * from a legacy graph into plain data, while other versions stay bytes for the sync controller to
 * interpret. TryDeserialize only prepares an object; the challenge is changed when its Apply hands
 * the content to the controller. Collecting always goes through the current byte format, so legacy
 * records are read but not written.
 */
#include "liveops/adapters/sync/SyncDcProvider.h"

#include <fmt/format.h>

#include "engine/Log.h"
#include "liveops/daily/data/DailyChallengeSyncController.h"
#include "liveops/daily/data/LegacyRecords.h"
#include "storage/legacy/NrbfGraph.h"

namespace vellicor::adapters {

namespace {

class SyncDcDataModelV2 : public SyncModelBinaryBase {
public:
    explicit SyncDcDataModelV2(Ref<daily::DailyChallengeSyncController> sync)
        : SyncModelBinaryBase("SyncDcDataModelV2"), _sync(std::move(sync)) {}

private:
    void CollectInternal() override { Data = _sync->GetSyncData(); }
    void ApplyInternal() override { _sync->SetSyncData(Data); }

    Ref<daily::DailyChallengeSyncController> _sync;
};

// Carries decoded legacy data to a separate entry point of the controller, as SetSyncData is given
// bytes. The data is complete before the object leaves TryDeserialize.
struct SyncDcDataModel : IAppliable {
    Ref<daily::DailyChallengeSyncController> Sync;
    daily::DailyChallengeCommonData Data;

    void Apply() override { Sync->SetLegacyModuleData(Data); }
};

// A dictionary is stored as an array of pairs, which an empty one lacks.
daily::DailyChallengeCommonData ReadLegacyDailyChallenge(const storage::NrbfValue& stored) {
    // TryDeserialize catches this and turns it into its error text, so a record without data is
    // refused instead of being applied.
    if (stored.IsNull()) throw SyncDataException("the record holds no data");
    daily::DailyChallengeCommonData data{.InstallDateRaw = stored["InstallDateRaw"].Text(),
                                         .FirstMonthRaw = stored["FirstMonthRaw"].Text(),
                                         .IsTutorialShown = stored["IsTutorialShown"].Integer() != 0};
    for (const storage::NrbfValue& pair : stored["Months"]["KeyValuePairs"].Items()) {
        const storage::NrbfValue value = pair["value"];
        // The reference points at the entry inside the result, so the lines below fill the month
        // in place and nothing has to be inserted afterwards.
        daily::DailyChallengeMonthData& month = data.Months[pair["key"].Text()];
        month.IsAwardReceived = value["IsAwardReceived"].Integer() != 0;
        month.IsCompletedMonth = value["IsCompletedMonth"].Integer() != 0;
        // Days are appended in stored order. The values carry no day number, so their position is
        // what tells them apart and must not change. Each one is narrowed to float.
        for (const storage::NrbfValue& day : value["_days"].Items())
            month.Days.push_back(static_cast<float>(day.Real()));
    }
    return data;
}

}  // namespace

// The 2 is the version declared for records written from here and matches the byte model that
// CreateModel returns.
SyncDcProvider::SyncDcProvider(daily::DailyChallengeSyncController& sync)
    : SyncProviderBase("dc_data", 2), _sync(&sync) {}

std::unique_ptr<SyncModelBase> SyncDcProvider::CreateModel() {
    return std::make_unique<SyncDcDataModelV2>(_sync);
}

std::unique_ptr<IAppliable> SyncDcProvider::TryDeserialize(storage::ByteView bytes, int16_t version,
                                                           std::string& deserializeMessageError) {
    // Only 1 means the legacy graph, unlike the awards, where it is 0. Versions 0, 2 and 3 would
    // all be copied unread into the byte model, so errors in them can't show before Apply.
    if (version != 1) {
        auto model = std::make_unique<SyncDcDataModelV2>(_sync);
        model->Data.assign(bytes.begin(), bytes.end());
        return model;
    }
    try {
        auto model = std::make_unique<SyncDcDataModel>();
        model->Sync = _sync;
        const storage::NrbfGraph graph(bytes);
        // The graph is local to this block, so the content is moved into a structure of its own
        // that outlasts it.
        model->Data = ReadLegacyDailyChallenge(graph.Root()["Data"]);
        return model;
    } catch (const std::exception& error) {
        // The caller gets null and this text instead of an exception; the unfinished model is
        // destroyed on the way out.
        deserializeMessageError =
            fmt::format("dc V1 read failed! {0}+{1}", Demangled(typeid(error).name()), error.what());
        return nullptr;
    }
}

}  // namespace vellicor::adapters

/*
 * Makes sample records for the readers of messages and saves, and reads damaged ones back. An
 * input is one byte that selects a type by its place in a list, followed by the serialized record,
 * so samples and reading have to use the same list in the same order. The samples are filled by
 * walking the descriptions of the types, which is why a new record needs no more than a place in a
 * list. Reading deserializes, runs the modules' own validation, and then checks that writing and
 * reading again changes nothing.
 */
#include "tests/fuzz/Records.h"

#include <stdexcept>

#include "engagement/gradual/GradualConditionsSaveDataWrapper.h"
#include "engagement/rate_us/RateUsData.h"
#include "engine/Files.h"
#include "levels/catalogue/OrvilRecords.h"
#include "liveops/awards/records/AwardModels.h"
#include "liveops/awards/records/AwardsMessages.h"
#include "liveops/daily/data/DailyChallengeSerializer.h"
#include "liveops/events/core/records/CoreRecords.h"
#include "liveops/events/core/records/MasterConfig.h"
#include "liveops/events/postcard/PostcardRecords.h"
#include "liveops/events/postcardleaderboards/records/PostcardsLeaderboardsMessages.h"
#include "liveops/events/teamgoal/records/TeamGoalEventBotsNames.h"
#include "liveops/events/teamgoal/records/TeamGoalValidationHelper.h"
#include "liveops/events/watersort/records/WaterSortValidationHelper.h"
#include "liveops/events/worldmap/records/WorldMapBalanceData.h"
#include "liveops/goals/records/TodaysGoalsSerializers.h"
#include "liveops/tournaments/records/TournamentsFiles.h"
#include "net/brolt/BroltRecords.h"
#include "presentation/localization/marlo/MarloRecords.h"
#include "savedata/player/BinaryDataFacadeDecorator.h"
#include "savedata/sync/SyncRecords.h"
#include "storage/serializer/SerializationFacade.h"

namespace vellicor::tests {

namespace {

using Types = std::vector<const engine::ClassInfo*>;

// The types given directly stay in front and those of the facades follow in order. This order
// decides which number each type has in the inputs.
Types Joined(std::initializer_list<const storage::SerializationFacade*> facades, Types others) {
    for (const storage::SerializationFacade* facade : facades) {
        others.insert(others.end(), facade->SupportedTypes().begin(), facade->SupportedTypes().end());
    }
    return others;
}

// Takes the addresses of the descriptions. Validate recognizes a type by the same address, so a
// copy of a description wouldn't do.
template <class... Records>
Types Of() {
    return {&engine::ClassOf<Records>()...};
}

// Built once, at the first call. The three records named directly have the numbers 0 to 2.
const Types& SaveTypes() {
    static const Types types = Joined(
        {&awards::AwardsDataModelsSerializer(), &engagement::rate_us::RateUsSerializerFacade(),
         &goals::TodaysGoalsModuleDataSerializer(), &savedata::BinaryModelsSerializer(), &savedata::LevelDataFacade()},
        Of<events::EventsCoreData, events::PackagesCachingControllerData, postcard::PostcardSyncData>());
    return types;
}

// Gives each list and map an item, each pointer a target and each text a letter, so that a sample shows its whole form.
void Fill(const engine::ValueType& type, void* value, int depth = 0) {
    using enum engine::ValueKind;
    // A record may contain its own type, and as each pointer gets a new target, the walk would
    // never end. Below depth 12 a value stays as it was made.
    if (depth > 12) return;
    if (type.kind == Class) {
        for (const engine::Field& field : type.describedClass().fields) {
            // Fields with a negative index are left alone, here as in Samples.
            if (field.index >= 0) Fill(field.type(), field.In(value), depth + 1);
        }
    } else if (type.kind == String) {
        *static_cast<std::string*>(value) = "é";
    } else if (type.kind == Pointer) {
        Fill(type.element(), type.make(value), depth + 1);
    } else if (type.kind == List) {
        // The items are reached by address: the second lies one element size behind the first.
        type.resize(value, 2);
        for (int i = 0; i < 2; ++i)
            Fill(type.element(), static_cast<char*>(type.data(value)) + i * type.element().size, depth + 1);
    } else if (type.kind == Map) {
        const std::string text = "k";
        const uint64_t number = 1;
        // The key is passed without its type, so it has to point to what the map expects: a
        // std::string for text keys, otherwise a 1 in 64 bits, which has room for narrower
        // integers too.
        const void* key = type.key().kind == String ? static_cast<const void*>(&text) : &number;
        Fill(type.element(), type.insert(value, key), depth + 1);
    } else if (type.kind == Integer) {
        type.WriteInteger(value, 1);
    }
}

std::vector<std::string> Samples(const Types& types) {
    std::vector<std::string> samples;
    for (const engine::ClassInfo* type : types) {
        const std::shared_ptr<void> record = type->make();
        for (const engine::Field& field : type->fields) {
            if (field.index >= 0) Fill(field.type(), field.In(record.get()));
        }
        const storage::Bytes container = storage::JexoSerializer::Serialize(*type, record.get());
        // The size before the insertion is the record's place in the list: the third type gets the
        // byte 2. A byte tells 256 types apart, so no list may grow beyond that.
        samples.push_back(static_cast<char>(samples.size()) + std::string(engine::TextOf(container)));
    }
    return samples;
}

// What the modules look into before they take a record.
void Validate(const engine::ClassInfo& type, const std::shared_ptr<void>& record) {
    // Calls a validator if the record is of its type. The type_identity is there to name Record,
    // which can't be deduced from the validator. The cast from void is sound because the addresses
    // of the descriptions agree. What the validators answer is dropped.
    const auto inspect = [&]<class Record>(auto call, std::type_identity<Record>) {
        if (&type == &engine::ClassOf<Record>()) call(static_cast<const Record*>(record.get()));
    };
    using std::type_identity;
    // Compared with itself, a config gives little reason to stop at an early difference.
    inspect([](auto* config) { IsEquals(*config, *config); }, type_identity<events::MasterConfig>());
    inspect(teamgoal::TeamGoalValidationHelper::ValidateLevel, type_identity<teamgoal::TeamGoalLevelDataModel>());
    inspect(teamgoal::TeamGoalValidationHelper::ValidateSequence, type_identity<teamgoal::TeamGoalSequenceDataModel>());
    inspect(teamgoal::TeamGoalValidationHelper::ValidatePayments, type_identity<teamgoal::TeamGoalPaymentsDataModel>());
    inspect(teamgoal::TeamGoalValidationHelper::ValidateBots, type_identity<teamgoal::TeamGoalBalanceDataModel>());
    inspect(watersort::WaterSortValidationHelper::ValidateSequence,
            type_identity<watersort::WaterSortSequenceDataModel>());
    inspect([](auto* level) { watersort::WaterSortValidationHelper::ValidateLevel(level); },
            type_identity<watersort::WaterSortLevelDataModel>());
}

// Whatever was read can be written, and reads as the same again.
void ReadRecord(const Types& types, std::string_view bytes) {
    // Without a first byte there is no type to choose.
    if (bytes.empty()) return;
    // The remainder turns any byte into a valid place: in a list of 30 types, 200 selects number
    // 20. The cast comes first because char may be signed, and a negative value would become a
    // huge index.
    const engine::ClassInfo& type = *types[static_cast<uint8_t>(bytes[0]) % types.size()];
    const std::shared_ptr<void> record = storage::JexoSerializer::Deserialize(type, engine::BytesOf(bytes.substr(1)));
    if (!record) return;
    Validate(type, record);
    storage::Bytes written, rewritten;
    std::shared_ptr<void> again;
    std::string error;
    if (!storage::JexoSerializer::TrySerialize(type, record.get(), written, &error)) return;  // it lacks a record
    // Compares the two written forms, not the input, which may be damaged and still readable. The
    // order of the conditions matters: "again" is there to be written only once it has been read.
    // The std::logic_error marks a find, as TryRead takes just std::runtime_error for a refusal.
    if (!storage::JexoSerializer::TryDeserialize(type, written, again, &error) ||
        !storage::JexoSerializer::TrySerialize(type, again.get(), rewritten, &error) || written != rewritten) {
        throw std::logic_error(type.name + " does not come back: " + error);
    }
}

}  // namespace

// The twenty records named here have the numbers 0 to 19, and the facades' types start at 20.
// Adding one here shifts all of the latter, so an input kept from before may then be read as
// another type.
const Types& MessageTypes() {
    static const Types types = Joined(
        {&awards::AwardsSystemSerializer(), &daily::DailyChallengeSerializer(),
         &engagement::GradualConditionsSerializer(), &goals::TodaysGoalsBackendSerializer(),
         &goals::TodaysGoalsBalanceSerializer(), &levels::OrvilDataFacade(),
         &tournaments::TournamentsSerializerFacade()},
        Of<events::MasterConfig, events::CdnResponse, net::CoordContentResponseModelV2, net::CoordResponseModelV2,
           net::ResourcesRequest, net::ResourcesResponseModelV2, postcard::PostcardEventBalanceData,
           postcardleaderboards::PostcardsLeaderboardsRequestDataModel,
           postcardleaderboards::PostcardsLeaderboardsResponseDataModel, presentation::MarloMainMetaModel,
           presentation::MarloFileContentModelHash, presentation::MarloFileContentModelString,
           teamgoal::TeamGoalEventBotsNames, teamgoal::TeamGoalLevelDataModel, teamgoal::TeamGoalSequenceDataModel,
           teamgoal::TeamGoalPaymentsDataModel, teamgoal::TeamGoalBalanceDataModel, watersort::WaterSortLevelDataModel,
           watersort::WaterSortSequenceDataModel, worldmap::WorldMapBalanceData>());
    return types;
}

std::vector<std::string> SampleMessages() {
    return Samples(MessageTypes());
}
// Uses the list of SampleMessages, otherwise the first byte would select the wrong type.
void ReadMessage(std::string_view bytes) {
    ReadRecord(MessageTypes(), bytes);
}

std::vector<std::string> SampleSaves() {
    return Samples(SaveTypes());
}
// The numbers hold within one list only: 0 is EventsCoreData here, but MasterConfig among the
// messages.
void ReadSave(std::string_view bytes) {
    ReadRecord(SaveTypes(), bytes);
}

}  // namespace vellicor::tests

/*
 * Moves today's goals between the goals wrapper and their synced bytes. Outgoing data is taken
 * from the wrapper and written by JexoSerializer; incoming data is read in one of two formats,
 * chosen by version, and then given back to the wrapper. The older format is a graph that is
 * walked with the record's own Describe, so both formats end in the same type.
 */
#include "liveops/adapters/sync/SyncTodaysGoalsProvider.h"

#include <fmt/format.h>

#include "engine/Log.h"
#include "liveops/adapters/goals/TodaysGoalsWrapper.h"
#include "storage/legacy/NrbfGraph.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::adapters {

namespace {

using goals::TodaysGoalsSyncData;

class SyncTodaysGoalsDataModel : public SyncModelBase {
public:
    explicit SyncTodaysGoalsDataModel(Ref<TodaysGoalsWrapper> wrapper, std::optional<TodaysGoalsSyncData> data = {})
        : SyncModelBase("SyncTodaysGoalsDataModel"), _wrapper(std::move(wrapper)), _data(std::move(data)) {}

    storage::Bytes Serialize() override {
        // Without collected data the result is empty bytes, not a serialized default record.
        return _data ? storage::JexoSerializer::Serialize(*_data) : storage::Bytes();
    }

private:
    void CollectInternal() override { _data = _wrapper->GetTodaysGoalsData(); }
    bool IsValid() const override { return _data.has_value(); }
    // The dereference needs _data to hold a value, which is the condition that IsValid tells.
    void ApplyInternal() override { _wrapper->SyncData(*_data); }

    Ref<TodaysGoalsWrapper> _wrapper;
    std::optional<TodaysGoalsSyncData> _data;
};

// Fills a record from the graph's members of the same names. The record's own type bounds the depth, and what the graph
// lacks keeps its default.
template <class T>
void ReadLegacyGoals(const storage::NrbfValue& stored, T& value);

template <class Record>
struct LegacyGoalsFields {
    template <class>
    void Class(auto...) {}
    // Describe calls this once for each field, and the call recurses into that member. Further
    // arguments of a field description are ignored.
    void operator()(const char* name, auto Record::*member, auto...) { ReadLegacyGoals(Stored[name], Target.*member); }

    const storage::NrbfValue& Stored;
    Record& Target;
};

template <class T>
void ReadLegacyGoals(const storage::NrbfValue& stored, T& value) {
    // Null leaves the target as it is. This also keeps an absent optional empty, because its
    // emplace comes after this test.
    if (stored.IsNull()) return;
    if constexpr (std::is_integral_v<T>) {
        value = static_cast<T>(stored.Integer());
    } else if constexpr (std::is_floating_point_v<T>) {
        value = static_cast<T>(stored.Real());
    } else if constexpr (std::is_same_v<T, std::string>) {
        value = stored.Text();
    } else if constexpr (requires { typename T::mapped_type; }) {
        // A map is stored as a list of pairs. The pairs (3, 10) and (5, 20) become value[3] = 10
        // and value[5] = 20; a repeated key is read into the entry that it already has.
        for (const storage::NrbfValue& pair : stored["KeyValuePairs"].Items()) {
            typename T::key_type key{};
            ReadLegacyGoals(pair["key"], key);
            ReadLegacyGoals(pair["value"], value[key]);
        }
    } else if constexpr (requires { value.emplace_back(); }) {
        // The element is added before it is read, so a null item still takes its place in the
        // list, with default contents.
        for (const storage::NrbfValue& item : stored.Items()) ReadLegacyGoals(item, value.emplace_back());
    } else if constexpr (requires { value.has_value(); }) {
        ReadLegacyGoals(stored, value.emplace());
    } else {
        LegacyGoalsFields<T> fields{stored, value};
        T::Describe(fields);
    }
}

TodaysGoalsSyncData ReadGoalsV0(storage::ByteView bytes) {
    const storage::NrbfGraph graph(bytes);
    // Without this test ReadLegacyGoals would return at once on the null, and a record full of
    // defaults would be applied as if it were the player's goals.
    if (graph.Root()["Data"].IsNull()) throw SyncDataException("the record holds no data");
    TodaysGoalsSyncData data;
    ReadLegacyGoals(graph.Root()["Data"], data);
    return data;
}

}  // namespace

std::unique_ptr<SyncModelBase> SyncTodaysGoalsProvider::CreateModel() {
    return std::make_unique<SyncTodaysGoalsDataModel>(_wrapper);
}

std::unique_ptr<IAppliable> SyncTodaysGoalsProvider::TryDeserialize(storage::ByteView bytes, int16_t version,
                                                                    std::string& deserializeMessageError) {
    // A read failure becomes a message and a null result, so SetData has nothing to apply. Here
    // version 0 selects the graph, and other versions go to JexoSerializer.
    try {
        return std::make_unique<SyncTodaysGoalsDataModel>(
            _wrapper,
            version == 0 ? ReadGoalsV0(bytes) : *storage::JexoSerializer::Deserialize<TodaysGoalsSyncData>(bytes));
    } catch (const std::exception& error) {
        deserializeMessageError = fmt::format("tdg V{} read failed! {}+{}", version == 0 ? 0 : 1,
                                              Demangled(typeid(error).name()), error.what());
        return nullptr;
    }
}

}  // namespace vellicor::adapters

/*
 * Writes each record under a key made of its class name and id, and keeps all these keys in a list
 * under a key of its own. The list is what GetAll and the deletions walk through, so a record that
 * is missing from it is not found by them. SetProgress extends the list and DeleteListed shortens
 * it. The list is read anew for each call and not cached here.
 */
#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "engagement/progress/LiveOpsController.h"

namespace vellicor::liveops {

// Keeps the records of the old live events in the preferences, together with a list of their keys.
class LiveOpsProgressCollection : public engagement::ILiveOpsProgressCollection {
public:
    explicit LiveOpsProgressCollection(Ref<IDataProvider> dataProvider) : _dataProvider(std::move(dataProvider)) {}

    template <class T>
    void SetProgress(const engagement::OldRecordId& id, const T& progress) {
        const std::string key = KeyOf(ClassOf<T>().name, id);
        Store().SetValue(key, progress);
        LiveOpsDataIds list = ReadIds();
        // A record that is saved again keeps its one entry, so the list holds no duplicates and is
        // written only when it grows.
        if (std::ranges::count(list.ids, key) > 0) return;
        list.ids.push_back(key);
        Store().SetValue(IdsKey, list);
    }

    // Reads every listed record as a T, whatever it was written as.
    template <class T>
    std::vector<T> GetAll() {
        std::vector<T> all;
        for (const std::string& key : ReadIds().ids) {
            // A key whose record cannot be read yields nothing and is skipped, so the result may
            // be shorter than the list.
            if (std::optional<T> record = engagement::TryReadOldRecord<T>(Store(), key)) all.push_back(*record);
        }
        return all;
    }

    // These delete listed records only, and return whether there were any.
    template <class T>
    bool DeleteProgress(const engagement::OldRecordId& id) {
        return DeleteListed([&](const std::string& key) { return key == KeyOf(ClassOf<T>().name, id); });
    }
    bool DeleteAll() {
        return DeleteListed([](const std::string&) { return true; });
    }

protected:
    IDataProvider& Store() override { return *_dataProvider; }
    // For the type name "Foo" and the id "7" the key is "FooLiveOpsProgress_7".
    std::string KeyOf(const std::string& typeName, const engagement::OldRecordId& id) const override {
        return typeName + "LiveOpsProgress_" + id.Text;
    }

private:
    static constexpr const char* IdsKey = "LiveOpsProgressIdsKey";

    struct LiveOpsDataIds {
        std::vector<std::string> ids;

        static void Describe(auto& fields) {
            fields.template Class<LiveOpsDataIds>();
            fields("ids", &LiveOpsDataIds::ids, Public);
        }
    };

    LiveOpsDataIds ReadIds() {
        return engagement::TryReadOldRecord<LiveOpsDataIds>(Store(), IdsKey).value_or(LiveOpsDataIds());
    }

    // The same predicate picks the records to delete and the keys to drop, so store and list stay
    // in step. If no key matches, the list is not written.
    bool DeleteListed(const auto& isDeleted) {
        LiveOpsDataIds list = ReadIds();
        for (const std::string& key : list.ids) {
            if (isDeleted(key)) Store().Delete(key);
        }
        if (std::erase_if(list.ids, isDeleted) == 0) return false;
        Store().SetValue(IdsKey, list);
        return true;
    }

    Ref<IDataProvider> _dataProvider;
};

}  // namespace vellicor::liveops

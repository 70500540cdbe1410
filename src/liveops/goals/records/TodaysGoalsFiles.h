/*
 * Ties each of the module's stored records to a named file in local storage. A wrapper struct
 * passes itself to the shared base template, which reads the struct's static File for the file
 * name, the serializer and the error reports. GetOrCreate makes the single instance on first use
 * and can arrange for it to be written at the session's end. The overridden hooks then turn bytes
 * into a record and back, and put a default record in place of one that can't be read from disk.
 * MigrateOnce is run by the owner of a record after GetOrCreate, before it relies on the contents.
 */
#pragma once

#include "core/data/IDataProvider.h"
#include "engine/Application.h"
#include "liveops/goals/TodaysGoalsAnalytics.h"
#include "liveops/goals/TodaysGoalsInitializationData.h"
#include "liveops/goals/records/TodaysGoalsCacheRecords.h"
#include "liveops/goals/records/TodaysGoalsSerializers.h"
#include "liveops/goals/records/TodaysGoalsStateRecords.h"
#include "storage/local/LocalStorage.h"

// The module's record files.
namespace vellicor::goals {

// The part of a record file that doesn't depend on its record.
struct TodaysGoalsFile {
    static std::string Directory();
    static void WriteWhenSessionEnds(storage::DataWrapperBase& wrapper, platform::IJexoAppController& appController);

    void ReportCodingError(TodaysGoalsAnalytics::ExceptionReason reason, const std::string& error) const;
    void ReportDiskError(TodaysGoalsAnalytics::ExceptionReason reason, const ClassInfo& record,
                         const std::string& error) const;

    const char* Name;
    const char* WrapperName;
    // A function pointer and not a facade, so that File can be constexpr while the facade itself
    // is built only when it is first called for.
    const storage::SerializationFacade& (*Serializer)() = TodaysGoalsModuleDataSerializer;
};

// A record file that reports its failures, and is also written when the session ends. A run has one of each.
template <class Wrapper, class T>
class TodaysGoalsLazyDataWrapper : public storage::LazyDataWrapper<T> {
public:
    static std::shared_ptr<Wrapper> GetOrCreate(storage::LocalStorage& localStorage,
                                                platform::IJexoAppController* appController) {
        // This is a reference to the shared slot, so the assignment below is what later callers
        // get back. A copy here would create a new wrapper on each call, with its own record over
        // the same file.
        std::shared_ptr<Wrapper>& wrapper = App().Shared<Provider>().Instance;
        if (!wrapper) {
            wrapper = localStorage.CreateDataWrapper<Wrapper>(TodaysGoalsFile::Directory(), Wrapper::File.Name);
            // The controller matters only in the call that creates the wrapper. With a null one,
            // the record is written only when its owner calls Write.
            if (appController) TodaysGoalsFile::WriteWhenSessionEnds(*wrapper, *appController);
        }
        return wrapper;
    }
    static std::shared_ptr<Wrapper> GetOrCreate(const TodaysGoalsInitializationData& host) {
        return GetOrCreate(*host.LocalStorage, host.AppController.Get());
    }

    // Once on each device, replaces the record by the one that an older version has left in the preferences.
    void MigrateOnce(const std::function<void(T& record, IDataProvider& preferences)>& migrate,
                     IDataProvider* preferences) {
        // Works on the live record, so whatever migrate changed before an exception stays in it.
        T& record = *this->Data();
        if (record.IsMigrated) return;
        try {
            if (preferences) migrate(record, *preferences);
        } catch (const std::exception& error) {
            Wrapper::File.ReportCodingError(Reason::parse_error, error.what());
        }
        // Set after migrate, since that may replace the whole record, this flag included. It is
        // also set when migrate threw or there were no preferences, so a broken old copy is
        // reported once and not tried again at each start.
        record.IsMigrated = true;
        this->Write();
    }
    void MigrateOnce(const char* key, IDataProvider* preferences) {
        MigrateOnce([key](T& record, IDataProvider& old) { record = old.GetValue(key, record); }, preferences);
    }

    bool IsNew = false;  // no stored record could be read

private:
    using Reason = TodaysGoalsAnalytics::ExceptionReason;
    // As a member of the template it is a separate type for each wrapper, which gives each one its
    // own slot in the application's shared objects.
    struct Provider {
        std::shared_ptr<Wrapper> Instance;
    };

    // The defaults of T's members are the starting state, for example ActualLevelIndex = -1 in the
    // levels record.
    std::shared_ptr<T> Create() override {
        IsNew = true;
        return std::make_shared<T>();
    }
    // Bytes that were read but make no sense are a parse_error; a file that could not be read at
    // all goes to OnReadFailed as a read_exception.
    bool TryDeserialize(storage::ByteView bytes, std::shared_ptr<T>& data) override {
        std::string error;
        if (Wrapper::File.Serializer().TryDeserialize(bytes, data, &error)) return true;
        Wrapper::File.ReportCodingError(Reason::parse_error, error);
        return false;
    }
    storage::Bytes Serialize(const std::shared_ptr<T>& data) override {
        storage::Bytes bytes;
        std::string error;
        if (!Wrapper::File.Serializer().TrySerialize(*data, bytes, &error)) {
            Wrapper::File.ReportCodingError(Reason::invalid_value, error);
        }
        return bytes;
    }
    // Play goes on with a default record, and IsNew tells the owner that the stored one was not
    // used.
    std::shared_ptr<T> OnReadFailed(const storage::ReadFailure& failure) override {
        Wrapper::File.ReportDiskError(Reason::read_exception, ClassOf<T>(), EnumName(failure.FailureReason));
        return Create();
    }
    // The failure is only reported; the record in memory keeps its changes, so a later Write can
    // still store them.
    void OnWriteFailed(const storage::WriteResult& failure) override {
        Wrapper::File.ReportDiskError(Reason::write_exception, ClassOf<T>(), EnumName(failure.FailureReason));
    }
};

struct TodaysGoalsCacheDataWrapper : TodaysGoalsLazyDataWrapper<TodaysGoalsCacheDataWrapper, CacheManagerData> {
    // The first string is the stored name. With another one the wrapper would no longer find the
    // record that a device already holds. The base may use File only inside its function bodies,
    // because the wrapper is still incomplete when the base is instantiated.
    static constexpr TodaysGoalsFile File{"cache_data", "TodaysGoalsCacheDataWrapper"};
};

struct TodaysGoalsCachedSyncDataWrapper
    : TodaysGoalsLazyDataWrapper<TodaysGoalsCachedSyncDataWrapper, TodaysGoalsCachedSyncDataContainer> {
    static constexpr TodaysGoalsFile File{"cached_sync_data", "TodaysGoalsCachedSyncDataWrapper"};
};

struct TodaysGoalsCommonDataProvider : TodaysGoalsLazyDataWrapper<TodaysGoalsCommonDataProvider, TodaysGoalsData> {
    static constexpr TodaysGoalsFile File{"common_data", "TodaysGoalsCommonDataProvider"};
};

// This record has no IsMigrated, so MigrateOnce would not compile for it. That does no harm while
// nobody calls it, as such members are instantiated only on use.
struct TodaysGoalsOtherDayWrapper : TodaysGoalsLazyDataWrapper<TodaysGoalsOtherDayWrapper, TodaysGoalsOtherDay> {
    static constexpr TodaysGoalsFile File{"other_day", "TodaysGoalsOtherDayWrapper"};
};

struct TodaysGoalsLevelsDataWrapper
    : TodaysGoalsLazyDataWrapper<TodaysGoalsLevelsDataWrapper, TodaysGoalsLevelsProviderData> {
    static constexpr TodaysGoalsFile File{"levels_data", "TodaysGoalsLevelsDataWrapper"};
};

struct TodaysGoalsResourceManagerDataWrapper
    : TodaysGoalsLazyDataWrapper<TodaysGoalsResourceManagerDataWrapper, ResourceManagerData> {
    // ResourceManagerData is registered with the backend facade and not with the default one, so
    // the serializer has to be named here.
    static constexpr TodaysGoalsFile File{"resource_data", "TodaysGoalsResourceManagerDataWrapper",
                                          TodaysGoalsBackendSerializer};
};

struct TodaysGoalsRewardsDataWrapper
    : TodaysGoalsLazyDataWrapper<TodaysGoalsRewardsDataWrapper, TodaysGoalsRewardsProviderData> {
    static constexpr TodaysGoalsFile File{"rewards_data", "TodaysGoalsRewardsDataWrapper"};
};

struct TodaysGoalsSegmentDataWrapper
    : TodaysGoalsLazyDataWrapper<TodaysGoalsSegmentDataWrapper, TodaysGoalsSegmentDataModel> {
    static constexpr TodaysGoalsFile File{"segment_data", "TodaysGoalsSegmentDataWrapper"};
};

struct TodaysGoalsWidgetDataWrapper : TodaysGoalsLazyDataWrapper<TodaysGoalsWidgetDataWrapper, TodaysGoalsWidgetData> {
    static constexpr TodaysGoalsFile File{"widgets_data", "TodaysGoalsWidgetDataWrapper"};
};

}  // namespace vellicor::goals

#pragma once

#include "storage/local/DataWrapper.h"
#include "storage/local/IO.h"
#include "storage/local/LocalStorageConfig.h"
#include "storage/local/Migration.h"

namespace vellicor::platform {
class IJexoUtils;
}

namespace vellicor::storage {

class UndoFolder;

// Where every module keeps its records. Made once, on the main thread; a record is then reached through a wrapper of
// its module (see LazyDataWrapper).
class LocalStorage : public Object {
public:
    LocalStorage(const LocalStorageConfig& config, std::shared_ptr<platform::IJexoUtils> utils);
    ~LocalStorage() override;  // with every save on the disk

    // Reads nothing yet. Throws for an empty directory or name.
    template <class T>
    std::shared_ptr<T> CreateDataWrapper(const std::string& directory, const std::string& fileName) {
        std::string path = PathOf(directory, fileName, engine::detail::TypeName<T>());
        auto wrapper = std::make_shared<T>();
        static_cast<DataWrapperBase&>(*wrapper).Initialize(_io, _analytic, _mainThread, std::move(path));
        std::erase_if(_wrappers, [](const auto& known) { return known.expired(); });
        _wrappers.push_back(wrapper);
        return wrapper;
    }

    // Runs the action so that a kill leaves either all the records that it saves or deletes, or none of them changed.
    // Use it where one deal touches several files. Main thread only; calls may be nested.
    void SaveTogether(const Action& action);
    // Says that a plain file is about to be replaced whole, or deleted. SaveTogether covers it then, too.
    void BeforeReplacing(const std::string& plainFile);

    // Records in memory would bring deleted files back with their next save: whoever deletes these calls this.
    void ForgetRecords();
    Event<> RecordsForgotten;  // for those who keep records in files of their own

    storage::IO& IO() { return *_io; }
    storage::Migration& Migration() { return _migration; }

    static int SaveFilesCount(int backupsToKeep);

private:
    std::string PathOf(const std::string& directory, const std::string& fileName, std::string_view wrapper);

    MainThread& _mainThread;
    std::shared_ptr<AnalyticEvents> _analytic;
    std::shared_ptr<storage::IO> _io;
    storage::Migration _migration;
    std::unique_ptr<UndoFolder> _undo;
    std::vector<std::weak_ptr<DataWrapperBase>> _wrappers;
};

}  // namespace vellicor::storage

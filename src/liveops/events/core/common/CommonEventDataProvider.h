#pragma once

#include <memory>
#include <string>

#include "engine/Describe.h"
#include "liveops/events/core/EventsCoreAnalytics.h"
#include "liveops/events/core/common/CommonEventBinaryFilesProvider.h"

namespace vellicor::events {

// The file behind a CommonEventDataProviderBase, whatever its record. Failures are reported, and never thrown.
class CommonEventDataFile {
public:
    // The subject names the record in reports, as in "111_common_data".
    CommonEventDataFile(std::shared_ptr<CommonEventBinaryFilesProvider> provider, std::string analyticsSubject,
                        std::string path);

    bool Exists() const { return _provider->Syncable().IsFileExists(_path); }
    bool Remove() const;
    void HandledExceptionEventData(ExceptionReason reason, const std::string& message) const;

protected:
    std::shared_ptr<void> ReadRecord(const ClassInfo& type) const;  // null if the file is missing or broken
    bool SaveRecord(const ClassInfo& type, const void* record) const;

private:
    std::shared_ptr<CommonEventBinaryFilesProvider> _provider;
    std::string _analyticsSubject, _path;
};

// One stored record of an event type. A missing or broken file gives a fresh record. The owner calls Read once, after
// construction.
template <class T>
class CommonEventDataProviderBase : public CommonEventDataFile {
public:
    using CommonEventDataFile::CommonEventDataFile;
    virtual ~CommonEventDataProviderBase() = default;

    std::shared_ptr<T> Data;

    // Returns whether the record came from the file.
    bool Read() {
        Data = std::static_pointer_cast<T>(ReadRecord(ClassOf<T>()));
        const bool wasRead = Data != nullptr;
        wasRead ? AfterRead() : CreateNewData();
        return wasRead;
    }

    bool Save() const { return SaveRecord(ClassOf<T>(), Data.get()); }

protected:
    virtual void CreateNewData() { Data = std::make_shared<T>(); }
    virtual void AfterRead() {}
};

}  // namespace vellicor::events

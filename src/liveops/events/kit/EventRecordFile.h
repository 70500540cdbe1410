#pragma once

#include <memory>
#include <string>

#include "engine/Describe.h"

namespace vellicor::events {

class KitController;

enum class RecordBacking {
    Plain,             // one file, replaced at each save
    Storage,           // the local storage, with its backups; also written when the session stops
    StorageFromPlain,  // the same, and a plain file of an older version is taken over
};

// Where a record lies in its type's directory, and what reports call it.
struct RecordPlace {
    std::string Path, Subject;

    static RecordPlace Common(uint32_t typeId);
    static RecordPlace Finish(uint32_t typeId);
    static RecordPlace Progress(uint32_t typeId, uint32_t eventId);
};

// The file of one record, in the backing that the type uses. Failures are reported, and never thrown.
class AnyRecordFile {
public:
    static std::shared_ptr<AnyRecordFile> Open(KitController& controller, const RecordPlace& place,
                                               const ClassInfo& type);
    static void Delete(KitController& controller, const RecordPlace& place);

    virtual ~AnyRecordFile() = default;
    virtual void* Data() = 0;
    virtual bool IsNew() = 0;  // there was no file that could be read
    virtual void Save() = 0;
};

// A stored record of an event type. A missing or broken file gives a new record.
template <class T>
class EventRecordFile {
public:
    EventRecordFile(KitController& controller, const RecordPlace& place)
        : _file(AnyRecordFile::Open(controller, place, ClassOf<T>())) {}

    T& operator*() const { return *static_cast<T*>(_file->Data()); }
    T* operator->() const { return &**this; }
    bool IsNew() const { return _file->IsNew(); }
    void Save() const { _file->Save(); }

private:
    std::shared_ptr<AnyRecordFile> _file;
};

}  // namespace vellicor::events

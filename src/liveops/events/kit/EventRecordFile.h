#pragma once

#include <concepts>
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
    std::string TypeName;  // for reports of the local storage; if it is empty, the name of the record's class serves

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
    // Returns false if the disk has refused the record. It is then saved again, at the latest when the session may stop.
    virtual bool TrySave() = 0;
    // Deletes the file for good: the record stays in memory for those who still read it, and is never saved again.
    virtual void Remove() = 0;
};

// A stored record of an event type. A missing or broken file gives a new record.
template <class T>
class EventRecordFile {
public:
    EventRecordFile(KitController& controller, const RecordPlace& place)
        : _file(AnyRecordFile::Open(controller, place, ClassOf<T>())), _cast(&Cast<T>) {}
    // Opens a record of a class that derives from T, for code that knows only T.
    template <std::derived_from<T> Record>
    static EventRecordFile Of(KitController& controller, const RecordPlace& place) {
        return EventRecordFile(AnyRecordFile::Open(controller, place, ClassOf<Record>()), &Cast<Record>);
    }

    T& operator*() const { return *_cast(_file->Data()); }
    T* operator->() const { return &**this; }
    bool IsNew() const { return _file->IsNew(); }
    void Save() const { _file->TrySave(); }
    bool TrySave() const { return _file->TrySave(); }
    void Remove() const { _file->Remove(); }

private:
    using Caster = T* (*)(void*);

    EventRecordFile(std::shared_ptr<AnyRecordFile> file, Caster cast) : _file(std::move(file)), _cast(cast) {}

    template <class Record>
    static T* Cast(void* record) {
        return static_cast<Record*>(record);
    }

    std::shared_ptr<AnyRecordFile> _file;
    Caster _cast;
};

}  // namespace vellicor::events

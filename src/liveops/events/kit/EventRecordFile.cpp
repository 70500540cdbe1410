/*
 * Keeps event records in memory and on disk, through one of two implementations that the type's
 * backing selects. Open reads or creates the record, callers change it in place through Data(),
 * and TrySave writes it unless it was removed or its controller erased. Delete needs no open
 * record: it raises RecordDeleted, by which files already open for that path learn not to write it
 * back. Both implementations also listen to the session state, to save once more before the
 * session ends.
 */
#include "liveops/events/kit/EventRecordFile.h"

#include <fmt/format.h>

#include <filesystem>

#include "engine/AssignFields.h"
#include "liveops/events/core/common/CommonEventDataProvider.h"
#include "liveops/events/kit/KitController.h"
#include "platform/app/IJexoAppController.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::events {

namespace {

// A missing controller counts as not erased: a StoredRecordFile has none until Create sets it,
// after construction.
bool IsErased(const Ref<KitController>& controller) {
    return controller && controller->IsErased();
}

bool MayStop(platform::JexoSessionState state) {
    return state == platform::JexoSessionState::may_stop || state == platform::JexoSessionState::stopped;
}

// A running event keeps its record, and goes on as a new one.
void EmptyRecord(const ClassInfo& type, void* record) {
    // The fresh record is assigned into the old object instead of taking its place, so that
    // pointers handed out by Data() stay valid. The temporary lives until the end of this
    // statement.
    AssignFields(type, record, type.make().get());
}

class PlainRecordFile final : public Object, public AnyRecordFile, CommonEventDataFile {
public:
    PlainRecordFile(KitController& controller, const RecordPlace& place, const ClassInfo& type)
        : CommonEventDataFile(controller.BinaryFilesProvider(), place.Subject, place.Path),
          _controller(&controller),
          _storage(controller.Setup().LocalStorage),
          _files(controller.BinaryFilesProvider()->Syncable()),
          _path(place.Path),
          _type(type),
          _data(ReadRecord(type)),
          _isNew(!_data) {
        // _isNew was settled from the failed read before this line, so filling _data here doesn't
        // hide that the record is new.
        if (_isNew) _data = type.make();
        controller.RecordDeleted.Add(this, &PlainRecordFile::OnRecordDeleted);
        controller.Setup().AppController->SessionStateChanged.Add(this, &PlainRecordFile::OnSessionStateChanged);
        if (_storage) _storage->RecordsForgotten.Add(this, &PlainRecordFile::OnRecordsForgotten);
    }

    void* Data() override { return _data.get(); }
    bool IsNew() override { return _isNew; }
    // A removed or erased record counts as saved: nothing is written, true is returned, and an
    // earlier refusal is cleared so that the end of the session doesn't try again.
    bool TrySave() override {
        const bool isWanted = !_isRemoved && !IsErased(_controller);
        if (isWanted) BeforeReplacing();
        _isRefused = isWanted && !SaveRecord(_type, _data.get());
        return !_isRefused;
    }
    void Remove() override {
        // The flag stays set, so a later TrySave, even the retry of an earlier refusal, can't
        // bring the file back.
        _isRemoved = true;
        BeforeReplacing();
        _files.TryRemoveFile(_path);
    }

private:
    // Repeats a refused save and nothing else: changes for which nobody called TrySave are not
    // written here, unlike in StoredRecordFile.
    void OnSessionStateChanged(platform::JexoSessionState state) {
        if (_isRefused && MayStop(state)) TrySave();
    }
    // The |= keeps the flag once it is set; the deletion of another path must not clear it.
    void OnRecordDeleted(const std::string& path) { _isRemoved |= path == _path; }
    void OnRecordsForgotten() {
        EmptyRecord(_type, _data.get());
        _isNew = true;
        // The refused data is gone, so there is nothing left to retry. The emptied record reaches
        // the disk with the next TrySave.
        _isRefused = false;
    }
    // A win's level and what it earns for an event are saved together.
    void BeforeReplacing() const {
        if (_storage) _storage->BeforeReplacing(_files.FullPath(_path));
    }

    const Ref<KitController> _controller;
    const Ref<storage::LocalStorage> _storage;
    const PathFilesUtils _files;
    const std::string _path;
    const ClassInfo& _type;
    // Must stay declared before _isNew, which is initialised from it: members are initialised in
    // the order of their declaration.
    std::shared_ptr<void> _data;
    bool _isNew, _isRemoved = false, _isRefused = false;
};

// Set up in two steps. Create gives it a place and a controller, which is enough to delete the
// record; Hold adds the class and the subscriptions, and must come before the data is loaded,
// since creating, decoding and encoding all use _type.
class StoredRecordFile final : public storage::DataWrapperBase, public AnyRecordFile {
public:
    static std::shared_ptr<StoredRecordFile> Create(KitController& controller, const RecordPlace& place) {
        const std::filesystem::path path = controller.BinaryFilesProvider()->Syncable().FullPath(place.Path);
        storage::LocalStorage& storage = *controller.Setup().LocalStorage;
        // The takeover comes before the wrapper is created on the same directory and name. Without
        // a plain file there is nothing to take over, and the step is skipped.
        if (controller.Info().Backing == RecordBacking::StorageFromPlain && std::filesystem::is_regular_file(path)) {
            storage.Migration().TryMigrate({path.filename(), path.parent_path(), {path}});
        }
        auto file = storage.CreateDataWrapper<StoredRecordFile>(path.parent_path(), path.filename());
        file->_controller = &controller;
        file->_module = &controller.Info();
        file->_fullPath = path;
        file->_place = place;
        return file;
    }

    void Hold(const ClassInfo& type, platform::IJexoAppInfo& app) {
        _type = &type;
        app.SessionStateChanged.Add(this, &StoredRecordFile::OnSessionStateChanged);
        _controller->RecordDeleted.Add(this, &StoredRecordFile::OnRecordDeleted);
    }

    void* Data() override { return Load().get(); }
    // Load() must come first: _isNew is set while the record is created, so before the first load
    // it would still be false.
    bool IsNew() override { return Load() && _isNew; }
    bool TrySave() override { return _isRemoved || IsErased(_controller) || Write().IsSuccess; }
    void Remove() override {
        _isRemoved = true;
        DataWrapperBase::Delete();
    }

private:
    // Writes whether or not an earlier save failed, so changes made since the last save are
    // covered too.
    void OnSessionStateChanged(platform::JexoSessionState state) {
        if (MayStop(state)) TrySave();
    }
    void OnRecordDeleted(const std::string& path) { _isRemoved |= path == _place.Path; }

    void Forget() override {
        // A record that isn't loaded has nothing in memory to empty, and a removed one is left as
        // it is for those who still read it.
        if (!_data || _isRemoved) return;
        EmptyRecord(*_type, _data.get());
        _isNew = true;
    }

    AnyRecord CreateAny() override {
        _isNew = true;
        return _type->make();
    }
    AnyRecord DecodeAny(storage::ByteView bytes) override {
        AnyRecord data;
        std::string error;
        const bool isDecoded = storage::JexoSerializer::TryDeserialize(*_type, bytes, data, &error);
        if (!isDecoded) ReportCodecError(ExceptionReason::parse_error, error);
        return data;
    }
    storage::Bytes EncodeAny(const AnyRecord& data) override {
        storage::Bytes bytes;
        std::string error;
        const bool isEncoded = storage::JexoSerializer::TrySerialize(*_type, data.get(), bytes, &error);
        if (!isEncoded) ReportCodecError(ExceptionReason::invalid_value, error);
        return bytes;
    }
    void ValidateAny(AnyRecord&) override {}
    AnyRecord ReplaceAny(const storage::ReadFailure& failure) override {
        Report(ExceptionReason::read_exception, EnumName(failure.FailureReason));
        // Going through CreateAny marks the record as new, so a failed read looks to callers like
        // a missing file, apart from the report.
        return CreateAny();
    }
    void OnWriteFailed(const storage::WriteResult& result) override {
        Report(ExceptionReason::write_exception, EnumName(result.FailureReason));
    }
    void ReportCodecError(ExceptionReason reason, const std::string& error) const {
        // Longer codec messages are cut to their first 128 characters; shorter ones pass whole.
        constexpr size_t LongestMessage = 128;
        if (_module->ReportsCodecErrors) Report(reason, error.substr(0, LongestMessage));
    }
    void Report(ExceptionReason reason, const std::string& message) const {
        _module->ReportFailure(_fullPath, reason, _place.TypeName.empty() ? _type->fullName : _place.TypeName, message);
    }

    Ref<KitController> _controller;
    const EventTypeInfo* _module = nullptr;
    const ClassInfo* _type = nullptr;
    RecordPlace _place;
    std::string _fullPath;
    bool _isNew = false, _isRemoved = false;
};

}  // namespace

RecordPlace RecordPlace::Common(uint32_t typeId) {
    return {"common_data", fmt::format("{}_common_data", typeId)};
}

RecordPlace RecordPlace::Finish(uint32_t typeId) {
    return {"finish_data", fmt::format("{}_finish_data", typeId)};
}

// For type 7 and event 42 the path is "progresses/42" and the subject "7_42_event_data". TypeName
// stays empty, so reports name the record's class.
RecordPlace RecordPlace::Progress(uint32_t typeId, uint32_t eventId) {
    return {fmt::format("progresses/{}", eventId), fmt::format("{}_{}_event_data", typeId, eventId)};
}

std::shared_ptr<AnyRecordFile> AnyRecordFile::Open(KitController& controller, const RecordPlace& place,
                                                   const ClassInfo& type) {
    if (controller.Info().Backing == RecordBacking::Plain) {
        return std::make_shared<PlainRecordFile>(controller, place, type);
    }
    // Both storage backings come here; they differ in the takeover inside Create.
    auto file = StoredRecordFile::Create(controller, place);
    file->Hold(type, *controller.Setup().AppController);
    return file;
}

void AnyRecordFile::Delete(KitController& controller, const RecordPlace& place) {
    // Raised before the file goes, so that open records of this path are already marked as removed
    // and a later save of theirs can't restore it.
    controller.RecordDeleted(place.Path);
    if (controller.Info().Backing == RecordBacking::Plain) {
        const PathFilesUtils files = controller.BinaryFilesProvider()->Syncable();
        controller.Setup().LocalStorage->BeforeReplacing(files.FullPath(place.Path));
        files.TryRemoveFile(place.Path);
    } else {
        StoredRecordFile::Create(controller, place)->DataWrapperBase::Delete();
    }
}

}  // namespace vellicor::events

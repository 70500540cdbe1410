/*
 * Reads and writes the single file behind a typed record, using the class description so that this
 * code needs no template. Read in the derived template turns a null from ReadRecord into a fresh
 * record.
 */
#include "liveops/events/core/common/CommonEventDataProvider.h"

#include "storage/local/KeepUnreadable.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::events {

CommonEventDataFile::CommonEventDataFile(std::shared_ptr<CommonEventBinaryFilesProvider> provider,
                                         std::string analyticsSubject, std::string path)
    : _provider(std::move(provider)), _analyticsSubject(std::move(analyticsSubject)), _path(std::move(path)) {}

bool CommonEventDataFile::Remove() const {
    return _provider->Syncable().TryRemoveFile(_path);
}

void CommonEventDataFile::HandledExceptionEventData(ExceptionReason reason, const std::string& message) const {
    EventsCoreAnalytics::GameHandledExceptionInternal(_path, reason, _analyticsSubject, message);
}

std::shared_ptr<void> CommonEventDataFile::ReadRecord(const ClassInfo& type) const {
    // A file that does not exist yet is normal, so it gives null without a report.
    if (!Exists()) return nullptr;
    std::string error;
    std::shared_ptr<void> record;
    const std::optional<storage::Bytes> bytes = _provider->Syncable().TryGetFileBytes(_path, &error);
    if (!bytes || bytes->empty()) {
        // The read succeeded if there are bytes, so `error` has no reason to give and an own text
        // is used for the empty file.
        HandledExceptionEventData(ExceptionReason::read_exception, bytes ? "data bytes are empty" : error);
    } else if (!storage::JexoSerializer::TryDeserialize(type, *bytes, record, &error)) {
        HandledExceptionEventData(ExceptionReason::parse_error, "deserialize error: " + error);
        // Reached just for bytes that fail to decode. It has to happen before returning, as a
        // later Save writes to the same path.
        storage::KeepUnreadable(_provider->Syncable().FullPath(_path));
    }
    return record;
}

bool CommonEventDataFile::SaveRecord(const ClassInfo& type, const void* record) const {
    std::string error;
    storage::Bytes bytes;
    // If serializing fails, the && keeps the file from being touched, and `error` holds the reason
    // of the step that failed.
    const bool isSaved = storage::JexoSerializer::TrySerialize(type, record, bytes, &error) &&
                         _provider->Syncable().TrySaveFile(_path, bytes, &error);
    if (!isSaved) HandledExceptionEventData(ExceptionReason::write_exception, error);
    return isSaved;
}

}  // namespace vellicor::events

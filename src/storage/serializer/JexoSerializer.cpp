#include "storage/serializer/JexoSerializer.h"

#include "engine/Application.h"
#include "engine/Log.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "storage/serializer/RecordReader.h"
#include "storage/serializer/RecordWriter.h"

namespace vellicor::storage {

namespace {

constexpr uint32_t DescriptionPointer = 19;  // the version byte and the header

template <class Number>
uint8_t* Put(uint8_t* at, Number number) {
    std::memcpy(at, &number, sizeof number);
    return at + sizeof number;
}

// A missing record can't be written, unless a new one may stand in for it.
const void* Present(const ClassInfo& type, const void* record, std::shared_ptr<void>& made) {
    if (record) return record;
    if (!type.isLenient) throw RecordError("[Serializer] Try serialize null object of type '" + type.name + "'");
    for (int step = 0; step < 2; ++step) JexoSerializer::LogNullRef(type);  // its size, its bytes
    made = type.make();
    return made.get();
}

template <class Call>
bool Try(const ClassInfo& type, std::string* error, Call call) {
    try {
        call();
        if (error) error->clear();
        return true;
    } catch (const std::exception& failure) {
        if (type.isLenient) JexoSerializer::LogException(failure);
        if (error) *error = failure.what();
        return false;
    }
}

void SendGameHandledException(const std::string& source, const char* reason, platform::TextOrNone object,
                              const std::string& message) {
    if (!Application::Running()) return;
    platform::TalvenorAnalytics::Create("game_handled_exception")
        .AddParam("module", "serializer")
        .AddParam("version", "1.4.0")
        .AddParam("source", source)
        .AddParam("reason", reason)
        .AddParamIfNotNull("object", object)
        .AddParam("message", message)
        .Send();
}

}  // namespace

Bytes JexoSerializer::Serialize(const ClassInfo& type, const void* record) {
    const RecordPlan& plan = RecordPlan::Of(type);
    if (type.containerId < 0) throw std::logic_error("record " + type.fullName + " has no ContainerId");
    std::shared_ptr<void> made;
    record = Present(type, record, made);
    size_t contentLength = SizeOfRecord(plan, record);
    const Bytes& description = plan.descriptionBlock;
    uint32_t contentPointer = DescriptionPointer + static_cast<uint32_t>(description.size());

    Bytes container(contentPointer + 1 + contentLength);
    uint8_t* at = Put<uint8_t>(container.data(), 1);
    at = Put(at, static_cast<uint16_t>(type.containerId));
    at = Put(at, static_cast<uint16_t>(type.containerVersion));
    at = Put(at, DescriptionPointer);
    at = Put(at, static_cast<uint16_t>(description.size()));
    at = Put(at, contentPointer);
    at = Put(at, static_cast<uint32_t>(contentLength));
    at = std::copy(description.begin(), description.end(), at);
    Put(at, plan.classId);
    WriteRecord(plan, record, std::span(container).subspan(contentPointer + 1));
    return container;
}

std::shared_ptr<void> JexoSerializer::Deserialize(const ClassInfo& type, ByteView container) {
    const RecordPlan& plan = RecordPlan::Of(type);
    RecordReader reader(container);
    if (uint8_t marker = reader.ReadMarker(); marker != plan.classId) {
        throw RecordError(type.name + "GeneratedContainer. DeserializeContent. wrong marker. has: " +
                          std::to_string(marker) + ", wait: " + std::to_string(plan.classId));
    }
    std::shared_ptr<void> record = type.make();
    return reader.ReadRecord(plan, record.get()) ? record : nullptr;
}

bool JexoSerializer::TrySerialize(const ClassInfo& type, const void* record, Bytes& container, std::string* error) {
    container.clear();
    return Try(type, error, [&] { container = Serialize(type, record); });
}

bool JexoSerializer::TryDeserialize(const ClassInfo& type, ByteView container, std::shared_ptr<void>& record,
                                    std::string* error) {
    record = nullptr;
    return Try(type, error, [&] { record = Deserialize(type, container); });
}

Bytes JexoSerializer::SerializeFields(const ClassInfo& type, const void* record) {
    const RecordPlan& plan = RecordPlan::Of(type);
    std::shared_ptr<void> made;
    record = Present(type, record, made);
    Bytes fields(SizeOfRecord(plan, record));
    WriteRecord(plan, record, fields);
    return fields;
}

void JexoSerializer::LogNullRef(const ClassInfo& type) {
    SendGameHandledException("[JexoSerializer] NullRef type: " + type.name, "serialize_error", {}, CurrentTrace());
}

void JexoSerializer::LogException(const std::exception& error) {
    SendGameHandledException("[JexoSerializer] Exception:", "serialize_error", error.what(), TraceOfLastThrow());
}

}  // namespace vellicor::storage

/*
 * Passes records to the serialization facade by their class description and reports a failure
 * instead of throwing it on, so callers judge by the result alone.
 */
#include "savedata/player/BinaryDataFacadeDecorator.h"

#include "app/common/EDebugUtils.h"

namespace vellicor::savedata {

namespace {

void Report(const ClassInfo& type, const std::string& error) {
    app::EDebugUtils::LogToLocalAndAnalytics(type.name + " Container", type.name, error,
                                             app::GameHandledReason::invalid_value);
}

}  // namespace

storage::Bytes BinaryDataFacadeDecorator::Serialize(const ClassInfo& type, const void* record) {
    storage::Bytes bytes;
    std::string error;
    if (!LevelDataFacade().TrySerialize(type, record, bytes, &error)) Report(type, error);
    return bytes;
}

std::shared_ptr<void> BinaryDataFacadeDecorator::Deserialize(const ClassInfo& type, storage::ByteView bytes) {
    std::shared_ptr<void> record;
    std::string error;
    if (!LevelDataFacade().TryDeserialize(type, bytes, record, &error)) Report(type, error);
    // The template TryDeserialize casts this pointer back to the type whose ClassInfo was passed,
    // and takes null as failure.
    return record;
}

}  // namespace vellicor::savedata

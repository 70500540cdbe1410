#include "savedata/player/BinaryDataFacadeDecorator.h"

#include "app/common/EDebugUtils.h"
#include "savedata/records/AdditionalLevelsDataContainer.h"
#include "savedata/records/BoostersDataContainer.h"
#include "savedata/records/ClientAdditionalLevelsCatalog.h"
#include "savedata/records/EventLevelsIdsContainer.h"
#include "savedata/records/LevelsDataContainer.h"
#include "savedata/records/PlayerDataContainer.h"
#include "savedata/records/SyncPlayerDataContainer.h"

namespace vellicor::savedata {

const storage::SerializationFacade& LevelDataFacade() {
    static const auto facade =
        storage::SerializationFacade::Of<BoostersDataContainer, EventLevelsIdsContainer, AdditionalLevelsDataContainer,
                                         LevelsDataContainer, PlayerDataContainer, SyncPlayerDataContainer,
                                         ClientAdditionalLevelsCatalog>("LevelDataFacade");
    return facade;
}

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
    return record;
}

}  // namespace vellicor::savedata

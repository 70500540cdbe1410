#include "savedata/player/BinaryDataFacadeDecorator.h"

#include "app/common/EDebugUtils.h"
#include "savedata/records/AdditionalLevelsDataContainer.h"
#include "savedata/records/AffirmationDataContainer.h"
#include "savedata/records/AssetsManagerDataContainer.h"
#include "savedata/records/BestMoveDataContainer.h"
#include "savedata/records/BoostersDataContainer.h"
#include "savedata/records/ClientAdditionalLevelsCatalog.h"
#include "savedata/records/CrashLevelReloaderContainer.h"
#include "savedata/records/DailyStreakDataContainer.h"
#include "savedata/records/EventLevelsIdsContainer.h"
#include "savedata/records/ExtraPiecesData.h"
#include "savedata/records/GameStatsDataContainer.h"
#include "savedata/records/GsFirstInterDataContainer.h"
#include "savedata/records/HistoryDataContainer.h"
#include "savedata/records/IapEconomyDataContainer.h"
#include "savedata/records/InstallVersionDataContainer.h"
#include "savedata/records/LevelsDataContainer.h"
#include "savedata/records/LevelsVisibilityDataContainer.h"
#include "savedata/records/MagnetGridBalanceDataContainer.h"
#include "savedata/records/MigrationFlagsContainer.h"
#include "savedata/records/MiscDataContainer.h"
#include "savedata/records/NotificationsDataContainer.h"
#include "savedata/records/OrvilDataContainer.h"
#include "savedata/records/PiecesPerMinuteDataContainer.h"
#include "savedata/records/PlayerDataContainer.h"
#include "savedata/records/PostcardStubDataContainer.h"
#include "savedata/records/SoftHintTipDataContainer.h"
#include "savedata/records/StoreFrontDataContainer.h"
#include "savedata/records/SyncPlayerDataContainer.h"
#include "savedata/records/TooltipDataContainer.h"
#include "savedata/records/WorldMapDataContainer.h"

namespace vellicor::savedata {

const storage::SerializationFacade& LevelDataFacade() {
    static const auto facade = storage::SerializationFacade::Of<
        PostcardStubDataContainer, AffirmationDataContainer, AssetsManagerDataContainer, CrashLevelReloaderContainer,
        BoostersDataContainer, DailyStreakDataContainer, EventLevelsIdsContainer, InstallVersionDataContainer,
        AdditionalLevelsDataContainer, LevelsDataContainer, MigrationFlagsContainer, MiscDataContainer,
        NotificationsDataContainer, PlayerDataContainer, StoreFrontDataContainer, SyncPlayerDataContainer,
        TooltipDataContainer, ClientAdditionalLevelsCatalog, PiecesPerMinuteDataContainer, GameStatsDataContainer,
        MagnetGridBalanceDataContainer, LevelsVisibilityDataContainer, HistoryDataContainer, BestMoveDataContainer,
        OrvilDataContainer, WorldMapDataContainer, ExtraPiecesData, GsFirstInterDataContainer, IapEconomyDataContainer,
        SoftHintTipDataContainer>("LevelDataFacade");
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

/*
 * Gathers the record types of the save data into one storage::SerializationFacade, which
 * LevelDataFacade() hands out. The set of records is fixed at compile time by the template
 * arguments of Of, so nothing can join it while the program runs. To add a record, include its
 * header and name its type in the list, both of which run in alphabetical order.
 */
#include "savedata/player/BinaryDataFacadeDecorator.h"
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

// The facade is built on the first call and kept for the rest of the program; later calls return
// the same object, so a caller may hold the reference instead of asking again. The language lets
// one thread alone initialize a local static while others wait, so first calls from several
// threads at once still build one facade. It is const, so callers can read it through the
// reference but not replace it.
const storage::SerializationFacade& LevelDataFacade() {
    // clang-format off
    static const auto facade = storage::SerializationFacade::Of<
        AdditionalLevelsDataContainer,
        AffirmationDataContainer,
        AssetsManagerDataContainer,
        BestMoveDataContainer,
        BoostersDataContainer,
        ClientAdditionalLevelsCatalog,
        CrashLevelReloaderContainer,
        DailyStreakDataContainer,
        EventLevelsIdsContainer,
        ExtraPiecesData,
        GameStatsDataContainer,
        GsFirstInterDataContainer,
        HistoryDataContainer,
        IapEconomyDataContainer,
        InstallVersionDataContainer,
        LevelsDataContainer,
        LevelsVisibilityDataContainer,
        MagnetGridBalanceDataContainer,
        MigrationFlagsContainer,
        MiscDataContainer,
        NotificationsDataContainer,
        OrvilDataContainer,
        PiecesPerMinuteDataContainer,
        PlayerDataContainer,
        PostcardStubDataContainer,
        SoftHintTipDataContainer,
        StoreFrontDataContainer,
        SyncPlayerDataContainer,
        TooltipDataContainer,
        WorldMapDataContainer
    >("LevelDataFacade");
    // clang-format on
    return facade;
}

}  // namespace vellicor::savedata

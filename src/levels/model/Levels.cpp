#include "levels/model/Levels.h"

#include <fmt/format.h>

#include "app/analytics/EventsSenders.h"
#include "app/common/EDebugUtils.h"
#include "app/common/OptionalService.h"
#include "app/config/IConfigValueProvider.h"
#include "levels/catalogue/ILevelCatalog.h"
#include "savedata/player/AdditionalLevelsProvider.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::levels {

using app::OptionalService;

int RegularLevelsData::RemoteLevelsCount() const {
    return OptionalService<ILevelCatalog>().RegularCatalogLevelsCount();
}

int Levels::AvailableBeforeDays() {
    return OptionalService<app::IConfigValueProvider>().GetConfigValue<int>(
        app::ConfigValue::bonus_levels_available_before_days);
}

int Levels::TotalAdditionalLevels() const {
    return _playerData->AdditionalLevels().LevelsCount();
}

std::shared_ptr<LevelModel> Levels::TryGetLevelModelByGeneralIndex(int indexInScroll) const {
    auto& bonusLevels = _playerData->AdditionalLevels();
    savedata::AdditionalLevelData bonusLevel;
    if (bonusLevels.TryGetAdditionalLevelData(indexInScroll, bonusLevel)) {
        return LevelModel::TryCreateForBonusLevel(bonusLevel, indexInScroll);
    }
    return LevelModel::CreateForProgressionLevel(bonusLevels.GetIndexWithoutBonusLevels(indexInScroll), indexInScroll);
}

void Levels::AppendAdditionalLevelIfNeeded() {
    const int completed = _playerData->CompletedLevelsCount(), total = TotalLevels();
    // While only the levels of the application are known, the catalogue may still bring regular ones.
    if (completed < total || _regularLevelsData->RemoteLevelsCount() == 0) return;
    int count = DefaultAdditionalLevels;
    if (total < completed) {
        SendIssueBonusLevelsException("completed>total");
        count += completed - total;
    }
    if (!_playerData->AdditionalLevels().TryToIssueAdditionalLevels(count, AvailableBeforeDays(), total)) {
        SendIssueBonusLevelsException("no_levels");
    }
    OptionalService<app::IContentEventsSender>().SendContentFinish();
}

void Levels::SendIssueBonusLevelsException(const std::string& reason) const {
    std::string message =
        fmt::format("{}c={}tr={}ta={}tt={}pr={}sync={}", reason, _playerData->CompletedLevelsCount(),
                    TotalRegularLevels(), TotalAdditionalLevels(), _playerData->TotalCompletedLevelsCount(),
                    _playerData->InProgressLevelsCount(), _playerData->IsSyncProgressEnabled() ? 1 : 0);
    app::ExceptionAnalytics::SendGameHandledException("add_levels", "logic_error", nullptr, message);
}

}  // namespace vellicor::levels

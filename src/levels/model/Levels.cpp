/*
 * Maps places in the gallery to levels and keeps the gallery from running out. Each place is
 * either a bonus level from the player's saves or a regular one, whose index is found by leaving
 * out the bonus levels. After a completion, new bonus levels are issued once nothing is left to
 * play, but only when the catalogue's levels are known. Progress that remains in levels finished
 * elsewhere is cleared separately.
 */
#include "levels/model/Levels.h"

#include <fmt/format.h>

#include <algorithm>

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
    // If places 30 to 39 hold bonus levels, place 40 is regular index 30. Both numbers are passed
    // on: the index finds the content, the place gives number and completion.
    return LevelModel::CreateForProgressionLevel(bonusLevels.GetIndexWithoutBonusLevels(indexInScroll), indexInScroll);
}

void Levels::AppendAdditionalLevelIfNeeded() {
    const int completed = _playerData->CompletedLevelsCount();
    // The levels that another device has finished may be in a catalogue that came after the start.
    if (completed >= TotalLevels()) OptionalService<ILevelCatalog>().UseNewestRegularCatalog();
    // Counted anew, since the newer catalogue may have brought levels; if so, no bonus levels are
    // needed yet.
    const int total = TotalLevels();
    // While only the levels of the application are known, the catalogue may still bring regular ones.
    if (completed < total || _regularLevelsData->RemoteLevelsCount() == 0) return;
    // Only reported: the batch below is enlarged to catch up.
    if (total < completed) SendIssueBonusLevelsException("completed>total");
    // With 130 completed of 100, 30 are missing and 40 are issued, which leaves 10 to play. With
    // 1500 completed of 100, the 1400 missing are cut to 990, so that the batch makes 1000.
    const int missing = std::min(completed - total, MaxAdditionalLevels - DefaultAdditionalLevels);
    if (!TryToIssueAdditionalLevels(missing + DefaultAdditionalLevels)) SendIssueBonusLevelsException("no_levels");
    // Sent even if the issue failed, as the player has reached the end either way.
    OptionalService<app::IContentEventsSender>().SendContentFinish();
}

void Levels::ForgetBegunLevelsThatAreFinished() {
    // Spares the walk over all completed places in the usual case.
    if (_playerData->InProgressLevelsCount() == 0) return;
    savedata::AdditionalLevelsProvider& bonusLevels = _playerData->AdditionalLevels();
    for (int place = 0; place < _playerData->CompletedLevelsCount(); ++place) {
        savedata::AdditionalLevelData bonus;
        const bool isBonus = bonusLevels.TryGetAdditionalLevelData(place, bonus);
        const int index = bonusLevels.GetIndexWithoutBonusLevels(place);
        // A bonus level's id is read from the saves, because making its model could replace the
        // level.
        const int id = isBonus ? bonus.OrvilId : LevelModel::CreateForProgressionLevel(index, place)->Data->OrvilId;
        savedata::PlayerLevelData level(id, isBonus, place);
        // The record must be read from the saves before its state is asked.
        level.UpdateLevelDataModel();
        // A restarted level keeps its progress although its place is already completed.
        if (level.IsInProcess() && !level.WasRestarted()) level.Clear();
    }
}

// A batch holds no level twice, so if there are fewer than that, they come in several.
bool Levels::TryToIssueAdditionalLevels(int count) {
    // The batch halves on failure and never grows again. For 40 levels when only 15 different ones
    // exist, 40 and 20 fail and then 10 succeeds four times. A failed batch of 1 halves to 0 and
    // ends the loop.
    for (int batch = count; batch > 0 && count > 0;) {
        batch = std::min(batch, count);
        // The total is asked anew each time, since every issued batch raises it.
        if (_playerData->AdditionalLevels().TryToIssueAdditionalLevels(batch, AvailableBeforeDays(), TotalLevels())) {
            count -= batch;
        } else {
            batch /= 2;
        }
    }
    // On false, some batches may have been issued already, and they stay.
    return count == 0;
}

void Levels::SendIssueBonusLevelsException(const std::string& reason) const {
    std::string message =
        fmt::format("{}c={}tr={}ta={}tt={}pr={}sync={}", reason, _playerData->CompletedLevelsCount(),
                    TotalRegularLevels(), TotalAdditionalLevels(), _playerData->TotalCompletedLevelsCount(),
                    _playerData->InProgressLevelsCount(), _playerData->IsSyncProgressEnabled() ? 1 : 0);
    app::ExceptionAnalytics::SendGameHandledException("add_levels", "logic_error", nullptr, message);
}

}  // namespace vellicor::levels

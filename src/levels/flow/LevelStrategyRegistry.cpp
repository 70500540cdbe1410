/*
 * Sends a player who leaves a level to the strategy of the level's type, adding the name of the
 * screen being left as the source.
 */
#include "levels/flow/LevelStrategyRegistry.h"

#include "app/common/Constants.h"
#include "levels/model/LevelModel.h"

namespace vellicor::levels {

void LevelStrategyRegistry::BackFromGame(LevelModel& level, Action onComplete) {
    Get(level.Data->Type).BackFromGame(level, std::move(onComplete), app::Constants::Windows::GameScreen);
}

// After a win just the level's data is at hand, so the type is read from it directly.
void LevelStrategyRegistry::BackFromWin(LevelModelData& level, Action onComplete) {
    Get(level.Type).BackFromWin(level, std::move(onComplete), app::Constants::Windows::WinScreen);
}

}  // namespace vellicor::levels

/*
 * Listens to adverts and level completions, and sets a flag in the saved record once both have met
 * in one level. An interstitial during play makes the tracker remember the level, whose completion
 * then sets the flag; one shown after completion sets it at once.
 */
#include "economy/focus/WasShownInterInFinishedGameTracker.h"

#include "app/ads/AdsVellicorManager.h"
#include "game/events/VellicorGameEvents.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"

namespace vellicor::economy {

// The key under which the record knows a level. The type's number is stored in a byte, so
// renumbering LevelType would make saved entries stand for other levels.
savedata::FocusModeGame FocusModeGameOf(const levels::LevelModel& level) {
    return {level.Data->OrvilId, static_cast<uint8_t>(level.Data->Type)};
}

WasShownInterInFinishedGameTracker::WasShownInterInFinishedGameTracker(app::AdsVellicorManager& adsManager,
                                                                       Ref<levels::MainModel> mainModel,
                                                                       game::VellicorGameEvents& gameEvents,
                                                                       Ref<IapEconomyDataController> dataController)
    : _mainModel(std::move(mainModel)), _dataController(std::move(dataController)) {
    adsManager.GameInterShown.Add(this, &WasShownInterInFinishedGameTracker::OnInterShown);
    gameEvents.OnLevelComplete.Add(this, &WasShownInterInFinishedGameTracker::OnLevelComplete);
}

void WasShownInterInFinishedGameTracker::OnInterShown() {
    const auto& level = _mainModel->CurrentLevelModel;
    if (!level) return;
    if (level->Data->IsCompleted) return SetFlag();
    // Only the latest interrupted level is remembered, and only in memory: an advert in another
    // level replaces it.
    _interruptedLevel = FocusModeGameOf(*level);
}

void WasShownInterInFinishedGameTracker::OnLevelComplete(levels::LevelModel* level, bool) {
    // While no level is remembered, the empty optional equals no level and nothing is set.
    if (level && _interruptedLevel == FocusModeGameOf(*level)) SetFlag();
}

void WasShownInterInFinishedGameTracker::SetFlag() {
    // The flag is never cleared here, so later adverts needn't change the record again.
    if (WasInterShownInFinishedGame()) return;
    _dataController->Change([](auto& record) { record.WasInterShownInFinishedGame = true; });
}

}  // namespace vellicor::economy

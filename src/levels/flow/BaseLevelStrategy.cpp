/*
 * Carries out what the types of levels share: both ways back end in the gallery, and three helpers
 * pass a completion on to the live events, today's goals and the daily challenge. Init must run
 * first, because the way back uses the screen manager and the event helper uses the main model
 * that it fetches.
 */
#include "levels/flow/BaseLevelStrategy.h"

#include "app/common/OptionalService.h"
#include "app/events/IAppStateSenders.h"
#include "app/events/IEventsAdapterApi.h"
#include "app/navigation/ScreenManager.h"
#include "core/extensions/DateTimeExtensions.h"
#include "engine/Log.h"
#include "levels/catalogue/IContentPacks.h"
#include "levels/catalogue/ILevelCatalog.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::levels {

using app::IEventsAdapterApi;
using app::OptionalService;

void BaseLevelStrategy::Init() {
    MainModel = ProjectContext::GetInstance<levels::MainModel>();
    PlayerData = ProjectContext::GetInstance<savedata::PlayerData>();
    ScreenManager = ProjectContext::GetInstance<app::ScreenManager>();
}

// ---- The way back ----

void BaseLevelStrategy::BackFromGame(LevelModel&, Completion onComplete, const std::string& sourceScreen) {
    OpenGallery(std::move(onComplete), sourceScreen);
}

void BaseLevelStrategy::BackFromWin(LevelModelData&, Completion onComplete, const std::string& sourceScreen) {
    OpenGallery(std::move(onComplete), sourceScreen);
}

void BaseLevelStrategy::OpenGallery(Completion onComplete, const std::string& sourceScreen) {
    ScreenManager->LoadGalleryScreen(std::move(onComplete), app::GalleryScreenType::LastActive, sourceScreen);
}

// ---- Who learns of a completion; one that fails doesn't cost the others their share ----

void BaseLevelStrategy::NotifyEventsCore(LevelModel& level, const Boosters& boosters) {
    // IsFirstComplete has to be set before this is called, as LevelCompletedCommand does. A
    // tutorial or a repeated win ends here and adds nothing to the events.
    if (level.Data->IsTutorial() || !level.Data->IsFirstComplete) return;
    const events::AnyLevelResult result{.TimeSec = MainModel->Time1S(), .Boosters = boosters};
    auto& events = OptionalService<IEventsAdapterApi>();
    // The type is read from the current level and the id from the argument, so the caller must
    // pass the level that is current.
    const int levelType = static_cast<int>(MainModel->CurrentLevelModel->Data->Type);
    Contain([&] { events.AnyLevelCompleted(std::to_string(level.Data->OrvilId), levelType, result); });
    Contain([&] { events.OnTotalCompletedLevelsCountChanged(); });
}

void BaseLevelStrategy::NotifyAnyLevelCompletedForTodaysGoals() {
    Contain([] { OptionalService<app::ITodaysGoalsAppStateSender>().OnAnyLevelCompleted(); });
}

// Goes from the level to its date and back again. If bonus level 512 became available on a day
// whose challenge is level 600, both searches succeed, but the ids differ and nobody is told. A
// level that isn't a bonus level, or a date without a challenge, ends the method earlier.
void BaseLevelStrategy::AttemptCompleteDcLevelWithId(int orvilId) {
    LevelContentMeta bonusLevel, dailyLevel;
    uint32_t availableDate = 0;
    if (!OptionalService<ILevelCatalog>().SearchBonusByOrvilId(orvilId, bonusLevel, availableDate)) return;
    const DateTime date = FromUnixTimestamp(availableDate);
    if (!OptionalService<IDailyChallengeLevels>().TryGetLevel(date, dailyLevel)) return;
    if (dailyLevel.Id != orvilId) return;
    Contain([&] { OptionalService<app::IDailyChallengeAppStateSender>().OnLevelCompleted(date, 1.0f); });
}

}  // namespace vellicor::levels

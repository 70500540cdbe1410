/*
 * Decides, for each type of level, where the player goes on leaving it and who hears of its start,
 * progress and completion. The strategies differ in the services they call and keep next to
 * nothing between calls; the exception is the levels data that the progression strategy fetches in
 * Init, which has to run before a level completes. The events adapter's current play request is
 * shared state: it picks the way back for gallery and event levels and names the event for the
 * cleaner. MakeStrategies builds the set that a registry looks up by level type.
 */
#include "levels/flow/LevelStrategies.h"

#include <fmt/format.h>

#include "app/analytics/EventsSenders.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/events/IAppStateSenders.h"
#include "app/events/IEventsAdapterApi.h"
#include "app/navigation/ScreenManager.h"
#include "core/time/ETime.h"
#include "engine/Log.h"
#include "levels/flow/EventLevelsIdsCleaner.h"
#include "levels/flow/LevelStrategyRegistry.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::levels {

using app::IEventsAdapterApi;
using app::OptionalService;
using events::OpenPlacement;

namespace {

// The callback may be empty, and then nothing is counted. Otherwise one completed level is
// reported as an amount of 1 under the given counter.
void CountGoal(const ILevelStrategy::GoalCall& onEventHandled, const char* counter) {
    if (onEventHandled) onEventHandled(counter, 1);
}

// The model, for when the way back has to be taken a second time.
std::shared_ptr<LevelModel> Held(LevelModel& level) {
    // The callback that keeps this pointer can run long after the caller's reference has ended, so
    // the reference alone would not do.
    return Shared(&level);
}
std::shared_ptr<LevelModelData> Held(LevelModelData& level) {
    return Shared(&level);
}

}  // namespace

// ---- The way back to a live event ----

void EventReturnLevelStrategy::BackToEvent(OpenPlacement placement, Completion onComplete,
                                           const std::string& sourceScreen, Action onFailed) {
    // Without a current request there is no event to return to: the gallery opens and onFailed is
    // dropped unused. With one, the display is reported before the event's screen is loaded, and
    // onFailed goes along with the load.
    const events::EventPlayRequest* request = OptionalService<IEventsAdapterApi>().CurrentRequest();
    if (!request) return OpenGallery(std::move(onComplete), sourceScreen);
    OptionalService<app::IScreenEventsSender>().SendDisplay(app::Constants::Windows::LoScreen, sourceScreen);
    ScreenManager->LoadEventsCoreScreen(*request, placement, std::move(onFailed), std::move(onComplete));
}

// onComplete is copied, not moved, because the failure callback needs its own copy to go back once
// more through the screen manager.
void EventReturnLevelStrategy::BackFromGame(LevelModel& level, Completion onComplete, const std::string& sourceScreen) {
    BackToEvent(
        OpenPlacement::g_event_gamescreen, onComplete, sourceScreen,
        [screens = ScreenManager, held = Held(level), onComplete] { screens->BackFromGameScreen(*held, onComplete); });
    // Has to follow BackToEvent, which reads the request. Once it is reset, a later way back finds
    // no request and ends in the gallery instead of trying the same event again.
    OptionalService<IEventsAdapterApi>().ResetCurrentEventPlayRequest();
}

// Works like BackFromGame with the win screen's placement, but leaves the play request current, so
// whoever asks for it after the win still finds the event.
void EventReturnLevelStrategy::BackFromWin(LevelModelData& level, Completion onComplete,
                                           const std::string& sourceScreen) {
    BackToEvent(
        OpenPlacement::g_event_winscreen, onComplete, sourceScreen,
        [screens = ScreenManager, held = Held(level), onComplete] { screens->BackFromWinScreen(*held, onComplete); });
}

// ---- Progression ----

void ProgressionLevelStrategy::Init() {
    BaseLevelStrategy::Init();
    // CheckAndSendThatRegularContentHasEnded reads the total from here without a null check, so
    // Init must come before the first completion.
    _regularLevelsData = ProjectContext::GetInstance<RegularLevelsData>();
}

void ProgressionLevelStrategy::HandleLevelCompletedForTdg(GoalCall onEventHandled) {
    CountGoal(onEventHandled, "tg_regular_lvls");
}

// Only the index of the unfinished level is remembered, so the progress is ignored. A match in
// level 12 while the last played index is 11 stores 12; if the last played index is already 12,
// nothing is written.
void ProgressionLevelStrategy::OnPieceMatched(LevelModel& level, float) {
    const int index = level.Data->IndexInScroll;
    if (PlayerData->LastPlayedLevelIndex() != index) PlayerData->SetLastNotCompleteLevelIndex(index);
}

void ProgressionLevelStrategy::OnLevelCompleted(LevelModel& level, const Boosters& boosters) {
    // Read once up front, so the tutorial check and the end of content check work with the same
    // value whatever the calls in between do to the level.
    const bool isFirstComplete = level.Data->IsFirstComplete;
    if (level.Data->IsTutorial() && isFirstComplete) {
        Contain([] { OptionalService<IEventsAdapterApi>().ClientTutorialCompleted(); });
    }
    // A gallery level can carry a bonus level. It is the bonus level's id that may complete a
    // daily challenge level, not the id of the level just played.
    if (level.BonusLevelData) AttemptCompleteDcLevelWithId(level.BonusLevelData->OrvilId);
    CheckAndSendThatRegularContentHasEnded(level, isFirstComplete);
    // Takes back what OnPieceMatched stored during play, so this level no longer counts as the
    // unfinished one.
    PlayerData->SetLastNotCompleteLevelIndex(0);
    NotifyAnyLevelCompletedForTodaysGoals();
    NotifyEventsCore(level, boosters);
}

// Reports once that the player has finished the gallery. Replays return at once, since they can't
// raise the number of completed levels. With 500 levels in total, the first completion that brings
// the count to 500 sends the event; at 499 nothing happens.
void ProgressionLevelStrategy::CheckAndSendThatRegularContentHasEnded(LevelModel& level, bool isCompletedJustNow) {
    if (!isCompletedJustNow || PlayerData->IsEventDeadEndWasSent()) return;
    if (PlayerData->CompletedLevelsCount() < _regularLevelsData->TotalLevelsCount()) return;
    OptionalService<app::IContentEventsSender>().SendDeadEnd(level);
    // Set after the sending, so if SendDeadEnd throws, the flag stays clear and a later first
    // completion can try again.
    PlayerData->SetIsEventDeadEndWasSent(true);
}

// ---- Daily challenge ----

std::string DcLevelStrategy::GetDefaultPlaySourcePlacement() {
    return OptionalService<app::IDailyChallengeAppStateSender>().GetDcPlacement();
}

void DcLevelStrategy::HandleLevelCompletedForTdg(GoalCall onEventHandled) {
    CountGoal(onEventHandled, "tg_dc_lvls");
}

void DcLevelStrategy::BackFromGame(LevelModel& level, Completion onComplete, const std::string& sourceScreen) {
    // A level started from the banner didn't come from the calendar, so it takes the base way
    // back. The other sources return to the calendar.
    if (OptionalService<app::IDailyChallengeAppStateSender>().Source() == app::PlayClickSource::banner) {
        return BaseLevelStrategy::BackFromGame(level, std::move(onComplete), sourceScreen);
    }
    OptionalService<app::IScreenEventsSender>().SendDisplay(app::Constants::Windows::DcScreen, sourceScreen);
    ScreenManager->LoadDcCalendarScreen(app::ShowCalendarPlacement::game_screen, std::move(onComplete), false);
}

// The calendar opens whatever the source was, banner included, and its last argument is true here
// where BackFromGame passes false. The level itself isn't needed.
void DcLevelStrategy::BackFromWin(LevelModelData&, Completion onComplete, const std::string& sourceScreen) {
    OptionalService<app::IScreenEventsSender>().SendDisplay(app::Constants::Windows::DcScreen, sourceScreen);
    ScreenManager->LoadDcCalendarScreen(app::ShowCalendarPlacement::win_screen, std::move(onComplete), true);
}

void DcLevelStrategy::OnPieceMatched(LevelModel&, float levelProgress) {
    auto& challenge = OptionalService<app::IDailyChallengeAppStateSender>();
    // Progress is filed under the challenge's own current date, not under today's date, so the two
    // may differ when another day is being played.
    challenge.OnLevelProgressChanged(challenge.CurrentDate(), levelProgress);
}

void DcLevelStrategy::OnLevelCompleted(LevelModel& level, const Boosters& boosters) {
    auto& challenge = OptionalService<app::IDailyChallengeAppStateSender>();
    // Completion is reported as full progress, 1.0, for the same date that OnPieceMatched used.
    Contain([&] { challenge.OnLevelCompleted(challenge.CurrentDate(), 1.0f); });
    NotifyAnyLevelCompletedForTodaysGoals();
    NotifyEventsCore(level, boosters);
}

// ---- Today's goals ----

namespace {

// Start and completion share this helper, so both name the level by the same group, event id and
// level id. Only the function passed in decides whether the level is added or removed.
void TellCleanerOfGoalsLevel(const ILevelStrategy::EventLevelCall& call, LevelModel& level) {
    if (call) call("TodaysGoals", EventLevelsIdsCleaner::CurrentTodaysGoalsEventId(), level.Data->OrvilId);
}

}  // namespace

void TdgLevelStrategy::HandleLevelStartedForCleaner(LevelModel& level, EventLevelCall addLevelToEvent) {
    TellCleanerOfGoalsLevel(addLevelToEvent, level);
}

void TdgLevelStrategy::HandleLevelCompletedForCleaner(LevelModel& level, EventLevelCall removeLevelToEvent) {
    TellCleanerOfGoalsLevel(removeLevelToEvent, level);
}

void TdgLevelStrategy::OnPieceMatched(LevelModel&, float levelProgress) {
    OptionalService<app::ITodaysGoalsAppStateSender>().OnLevelProgressChanged(levelProgress);
}

// The goals count their own level themselves.
void TdgLevelStrategy::OnLevelCompleted(LevelModel& level, const Boosters& boosters) {
    Contain([this] { OptionalService<app::ITodaysGoalsAppStateSender>().OnLevelCompleted(MainModel->Time1S()); });
    NotifyEventsCore(level, boosters);
}

// ---- Live events ----

namespace {

void TellCleanerOfEventLevel(const ILevelStrategy::EventLevelCall& call, LevelModel& level) {
    // With no current request there is no event id to give, and the cleaner isn't told. A request
    // for event 17 is passed on as the text "17".
    const events::EventPlayRequest* request = OptionalService<IEventsAdapterApi>().CurrentRequest();
    if (call && request) call("EventCore", std::to_string(request->EventId), level.Data->OrvilId);
}

}  // namespace

void EventCoreLevelStrategy::HandleLevelCompletedForTdg(GoalCall onEventHandled) {
    CountGoal(onEventHandled, "tg_liveops_lvls");
}

void EventCoreLevelStrategy::HandleLevelStartedForCleaner(LevelModel& level, EventLevelCall addLevelToEvent) {
    TellCleanerOfEventLevel(addLevelToEvent, level);
}

void EventCoreLevelStrategy::HandleLevelCompletedForCleaner(LevelModel& level, EventLevelCall removeLevelToEvent) {
    TellCleanerOfEventLevel(removeLevelToEvent, level);
}

void EventCoreLevelStrategy::OnPieceMatched(LevelModel&, float levelProgress) {
    OptionalService<IEventsAdapterApi>().EventLevelProgressChanged(levelProgress);
}

// The event hears of its level, with the play time and the boosters, before the goals and the
// events core do.
void EventCoreLevelStrategy::OnLevelCompleted(LevelModel& level, const Boosters& boosters) {
    Contain([&] { OptionalService<IEventsAdapterApi>().EventLevelCompleted(MainModel->Time1S(), boosters); });
    NotifyAnyLevelCompletedForTodaysGoals();
    NotifyEventsCore(level, boosters);
}

// ---- Others ----

void ExtraLevelStrategy::OnLevelCompleted(LevelModel& level, const Boosters& boosters) {
    NotifyAnyLevelCompletedForTodaysGoals();
    NotifyEventsCore(level, boosters);
    // Here the played level's own id is tried against the daily challenge, whereas a progression
    // level offers the id of its bonus level.
    AttemptCompleteDcLevelWithId(level.Data->OrvilId);
}

// Debug levels still count for today's goals and the events core, so playing one changes the same
// state as a real level.
void DebugLevelStrategy::OnLevelCompleted(LevelModel& level, const Boosters& boosters) {
    NotifyAnyLevelCompletedForTodaysGoals();
    NotifyEventsCore(level, boosters);
}

std::shared_ptr<LevelStrategyRegistry> MakeStrategies() {
    // The strategies come out uninitialised; the registry's Init has to be called before use. The
    // progression entry must stay, as the registry falls back on it for types it doesn't find.
    return std::make_shared<LevelStrategyRegistry>(LevelStrategyRegistry::Strategies{
        {LevelType::Progression, std::make_shared<ProgressionLevelStrategy>()},
        {LevelType::DC, std::make_shared<DcLevelStrategy>()},
        {LevelType::TodaysGoals, std::make_shared<TdgLevelStrategy>()},
        {LevelType::EventCore, std::make_shared<EventCoreLevelStrategy>()},
        {LevelType::Extra, std::make_shared<ExtraLevelStrategy>()},
        {LevelType::Debug, std::make_shared<DebugLevelStrategy>()},
    });
}

}  // namespace vellicor::levels

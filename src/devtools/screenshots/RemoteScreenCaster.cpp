/*
 * Keeps one table of the screenshot casters and starts a run from it, either through an entry on
 * the cheats page or through the launch parameters. Both ways end in the Start pointer of a table
 * row, which leads into the MenuIterator. The launch path first waits in a routine for a usable
 * screen, then looks for the key "screencaster", and after that picks the row by the value of
 * "screen". A failure on the launch path ends in the log, so the game goes on without a run.
 */
#include "devtools/screenshots/RemoteScreenCaster.h"

#include <stdexcept>

#include "app/navigation/SceneHelper.h"
#include "devtools/cheats/ScreenCasterCheats.h"
#include "devtools/screenshots/MenuIterator.h"
#include "devtools/screenshots/Staging.h"
#include "devtools/screenshots/casters/EventCasters.h"
#include "devtools/screenshots/casters/GameCasters.h"
#include "devtools/screenshots/casters/MenuCasters.h"
#include "devtools/screenshots/casters/RetentionCasters.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "platform/utils/JexoStaticUtils.h"

namespace vellicor::devtools {

namespace {

// Names the MenuIterator's start function for one caster as a plain function pointer, which is
// what CasterType::Start holds. Being constexpr, it can stand in the constant table below.
template <class Caster>
constexpr auto InEveryLanguage = MenuIterator::StartFullCycleIteration<Caster>;

// The order of the rows matters, because ExtractTypeOfScreenCaster takes the first name that
// contains the given text. "Goal" therefore starts TeamGoalScreenCaster, and
// TodayGoalsScreenCaster needs at least "Today".
constexpr RemoteScreenCaster::CasterType CasterTypes[] = {
    {"AbAnimationNewScreenCaster", "AbAnimationsNew", InEveryLanguage<AbAnimationNewScreenCaster>},
    {"DcScreenCaster", "Dc", InEveryLanguage<DcScreenCaster>},
    {"EmojiScreenCaster", "Emoji", InEveryLanguage<EmojiScreenCaster>},
    {"MainScreenCaster", "Main", InEveryLanguage<MainScreenCaster>},
    {"MeWindowScreenCaster", "MeWindow", InEveryLanguage<MeWindowScreenCaster>},
    {"PostcardLeaderboardScreenCaster", "PostcardLeaderboards", InEveryLanguage<PostcardLeaderboardScreenCaster>},
    {"RateUsScreenCaster", "RateUs", MenuIterator::StartSingleIteration<RateUsScreenCaster>},
    {"SyncScreenCaster", "Sync", InEveryLanguage<SyncScreenCaster>},
    {"TeamGoalScreenCaster", "TeamGoal", InEveryLanguage<TeamGoalScreenCaster>},
    {"TodayGoalsScreenCaster", "TodaysGoals", InEveryLanguage<TodayGoalsScreenCaster>},
    {"TournamentsScreenCaster", "Tournaments", InEveryLanguage<TournamentsScreenCaster>},
    {"WaterSortScreenCaster", "WaterSort", InEveryLanguage<WaterSortScreenCaster>},
    {"WorldMapScreenCaster", "WorldMap", InEveryLanguage<WorldMapScreenCaster>},
    {"AffirmationScreenCaster", "Affirmations", InEveryLanguage<AffirmationScreenCaster>},
    {"DailyStreakScreenCaster", "DailyStreak", InEveryLanguage<DailyStreakScreenCaster>},
    {"HintOfferScreenCaster", "HintOffer", InEveryLanguage<HintOfferScreenCaster>},
    {"StageCelebrationScreenCaster", "StageCelebration", InEveryLanguage<StageCelebrationScreenCaster>},
};

// The scene alone isn't enough, because the loading window may still cover the menu or the game.
bool IsFirstScreenShown() {
    const app::ProjectScenes scene = app::SceneHelper::CurrentScene();
    return (scene == app::ProjectScenes::Menu || scene == app::ProjectScenes::Game) && !staging::Loading().IsShow();
}

// The wait for downloads starts after the first screen has shown. The condition isn't asked again
// when that wait is over.
Routine StartCasterOnFirstScreen() {
    constexpr double SecondsForDownloads = 2;
    co_await Until(IsFirstScreenShown);
    co_await WaitReal(SecondsForDownloads);
    RemoteScreenCaster::StartFullCycleIterationWithLaunchParameters();
}

}  // namespace

void RemoteScreenCaster::OfferRunsAsCheats() {
    for (const CasterType& type : CasterTypes) {
        ScreenCasterCheats::SetRun(type.CheatsEntry, [start = type.Start] {
            MenuIterator::DestroyInstance();  // two runs would spoil each other's pictures
            start();
        });
    }
}

void RemoteScreenCaster::StartWhenGameIsReady() {
    App().GetRoutines().Start(StartCasterOnFirstScreen());
}

void RemoteScreenCaster::StartFullCycleIterationWithLaunchParameters() {
    try {
        const JsonValue parameters = platform::JexoStaticUtils::GetLaunchParametersDictionary();
        // The key's presence is enough here, and its value isn't read. The extraction throws on a
        // missing or unknown "screen", so Start is reached with a real row or not at all.
        if (parameters.Find("screencaster")) ExtractTypeOfScreenCaster(parameters).Start();
    } catch (const std::exception& error) {
        LogError(std::string("RemoteScreenCaster Error: ") + error.what());
    }
}

std::span<const RemoteScreenCaster::CasterType> RemoteScreenCaster::GetCasterTypes() {
    return CasterTypes;
}

// The reference points into the static table, so it stays valid after the parameters are gone. The
// search is case-sensitive: "Sync" finds SyncScreenCaster, while "sync" ends in the exception
// below.
const RemoteScreenCaster::CasterType& RemoteScreenCaster::ExtractTypeOfScreenCaster(const JsonValue& parameters) {
    const JsonValue* screen = parameters.Find("screen");
    if (!screen) throw std::invalid_argument("the parameter \"screen\" is missing");
    const auto part = screen->To<std::string>();
    for (const CasterType& type : GetCasterTypes()) {
        if (type.Name.find(part) != std::string_view::npos) return type;
    }
    throw std::invalid_argument(part + " not found");
}

}  // namespace vellicor::devtools

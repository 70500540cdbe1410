/*
 * Builds the steps that picture the affirmations and the daily streak. Both casters first set the
 * stored data back to yesterday, so that today's visit or win counts as new, and then play through
 * the gallery and a level with the staging helpers. Affirmation texts are swapped on a popup or
 * animation that is already on screen while the clock stands still; streaks are replayed from the
 * gallery for each length.
 */
#include "devtools/screenshots/casters/RetentionCasters.h"

#include <fmt/format.h>

#include "core/di/ProjectContext.h"
#include "devtools/screenshots/Staging.h"
#include "engine/Clock.h"
#include "engine/Scenes.h"
#include "engine/drawing/Particles.h"
#include "retention/streak/AffirmationController.h"
#include "retention/streak/AffirmationGreetingPopup.h"
#include "retention/streak/AffirmationOverlays.h"
#include "retention/streak/DailyStreakController.h"
#include "retention/streak/InstallStreak.h"
#include "retention/streak/StreakRules.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::devtools {

namespace {

// As the last date on record, yesterday makes a greeting due again today, and lets a win today
// extend a streak instead of starting one.
DateTime StartOfYesterday() {
    return DateTime::Today().AddDays(-1);
}

// Only the gallery's next place counts as a new win, so a built-in picture is played in that place.
void OpenLevelForNewWin() {
    // Read when the step runs, not when the list is built, so wins from earlier steps are counted.
    const int nextPlace = ProjectContext::GetInstance<savedata::PlayerData>()->CompletedLevelsCount();
    staging::OpenLevelAsNew(levels::LevelModel::CreateForProgressionLevel(2, nextPlace));
}

// The greeting would close by itself before its last text. Sparkles that stood still would cover the words.
void FreezeForTexts() {
    App().GetClock().SetTimeScale(0);
    for (Particles* system : App().GetScenes().FindAll<Particles>()) system->Clear();
}

void AddStepsForTexts(std::vector<CastStep>& steps, const std::string& name, int count,
                      const std::function<void(int index)>& showText) {
    // Between the first and the last step the clock stands still, so the waits go by frames, not
    // by time. A count of 3 makes eight steps: freeze, three pairs of text and picture numbered 0
    // to 2, and the release. Without the release the following steps would stay frozen.
    steps.push_back({NoPicture, EndOfFrame(), FreezeForTexts});
    for (int index = 0; index < count; ++index) {
        // Captures a copy of showText, since the caller's function is gone by the time the step
        // runs.
        steps.push_back({NoPicture, EndOfFrame(), [=] { showText(index); }});
        steps.push_back({fmt::format("{} {}", name, index), EndOfFrame()});
    }
    steps.push_back({NoPicture, EndOfFrame(), [] { App().GetClock().SetTimeScale(1); }});
}

}  // namespace

AffirmationScreenCaster::Actions AffirmationScreenCaster::CreateIterationActions(IterationContext& context) {
    using retention::AffirmationController;
    const Ref affirmations = ProjectContext::GetInstance<retention::AffirmationWrapper>()->Controller();
    if (!affirmations) return {};

    const auto makeGreetingDue = [=] {
        // Must be stored before the gallery opens in the next step, which is when the greeting
        // appears.
        affirmations->Data().SetGreetingAffirmationLastShowTime(StartOfYesterday());
        staging::Windows().Unload();
    };
    std::vector<CastStep> steps = {{NoPicture, NextFrame(), makeGreetingDue},
                                   {NoPicture, Wait(1.5), staging::OpenGallery}};
    AddStepsForTexts(steps, "greeting_affirmation", AffirmationController::GreetingAffirmationsCount, [=](int index) {
        Ref(App().GetScenes().Find<retention::AffirmationGreetingPopupView>())
            ->Initialize(affirmations->GetGreetingAffirmationTextLocalized(index));
    });
    steps.push_back({NoPicture, Wait(2), staging::OpenGallery});
    steps.push_back({NoPicture, Wait(4), OpenLevelForNewWin});
    steps.push_back({NoPicture, Wait(3), staging::FinishLevel});
    AddStepsForTexts(steps, "gs_affirmation", AffirmationController::GsScreenAffirmationsCount, [=](int index) {
        Ref(App().GetScenes().Find<retention::AffirmationAnimationBase>())
            ->UpdateText(affirmations->GetGsAffirmationTextLocalized(index));
    });
    return ToActions(context, steps);
}

DailyStreakScreenCaster::Actions DailyStreakScreenCaster::CreateIterationActions(IterationContext& context) {
    const Ref streak = ProjectContext::GetInstance<retention::DailyStreakWrapper>()->Controller();
    if (!streak) return {};

    std::vector<CastStep> steps;
    for (const int days : {0, 1, 2, 3, 4, 5, 6, 7, 15, 105}) {
        // Ten lengths with two pictures each. The gallery shows the streak before the win, and the
        // celebration the day after it: a length of 6 gives "gallery_screen 6" and then a picture
        // numbered 7.
        steps.push_back({NoPicture, NextFrame(), [=] { streak->Data().SetStreak(days, StartOfYesterday()); }});
        steps.push_back({fmt::format("gallery_screen {}", days), Wait(2), staging::OpenGallery});
        steps.push_back({NoPicture, Wait(4), OpenLevelForNewWin});
        // Decided while the list is built. A fullscreen or milestone celebration comes only after
        // the continue button, so finishing the level takes no picture; otherwise the affirmation
        // is pictured right after the finish.
        if (streak->IsFullscreenDailyStreak() || retention::IsMilestoneDay(days + 1)) {
            steps.push_back({NoPicture, Wait(3), staging::FinishLevel});
            steps.push_back({fmt::format("streak_milestone {}", days + 1), Wait(3), staging::PressContinue});
        } else {
            steps.push_back({fmt::format("streak_affirmation {}", days + 1), Wait(3), staging::FinishLevel});
        }
    }
    return ToActions(context, steps);
}

}  // namespace vellicor::devtools

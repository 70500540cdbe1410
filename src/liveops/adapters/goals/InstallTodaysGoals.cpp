/*
 * Sets up the daily goals in three steps: register their classes, bind their services, start them.
 * Binding loads the settings and builds one wrapper that the other services share, and starting
 * looks that wrapper up again.
 */
#include "liveops/adapters/goals/InstallTodaysGoals.h"

#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/adapters/goals/TodaysGoalsHelper.h"
#include "liveops/adapters/goals/TodaysGoalsWrapper.h"
#include "liveops/goals/TodaysGoalsSettings.h"
#include "liveops/goals/ui/InstallGoalsUi.h"

namespace vellicor::adapters {

void InstallTodaysGoalsClasses() {
    App().GetAssets().Registry().Add<goals::TodaysGoalsSettings>();
    goals::InstallGoalsUiClasses();
}

void InstallTodaysGoals(ContextBase& context) {
    // Asks for the settings class that InstallTodaysGoalsClasses registers, so that step belongs
    // before this one.
    const auto settings = App().GetAssets().Get<goals::TodaysGoalsSettings>(goals::TodaysGoalsSettings::Shipped);
    const auto wrapper = std::make_shared<TodaysGoalsWrapper>(context, settings);
    context.BindWithImplementation<app::ITodaysGoalsWrapper>(wrapper);
    // The sender is the wrapper's own, so the game and the goals talk through the same object.
    context.Bind<app::ITodaysGoalsAppStateSender>(wrapper->AppStateSender);
    context.BindWithImplementation<levels::ITodaysGoalsLevels>(std::make_shared<TodaysGoalsHelper>(wrapper));
}

// Needs InstallTodaysGoals to have run, as it binds the wrapper.
void StartTodaysGoals(ContextBase& context) {
    const auto goals = context.GetInstance<TodaysGoalsWrapper>();
    Contain([&] { goals->Init(); });
}

}  // namespace vellicor::adapters

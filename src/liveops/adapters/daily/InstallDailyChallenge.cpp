/*
 * Registers the daily challenge's asset types, binds its objects in the context and starts it, in
 * separate steps that the game calls at different moments. InstallDailyChallenge must come before
 * StartDailyChallenge, which fetches the wrapper that was bound there. The migrator is bound by
 * itself and loads the shipped settings on its own, so it needs neither the wrapper nor the
 * controller.
 */
#include "liveops/adapters/daily/InstallDailyChallenge.h"

#include "core/di/ContextBase.h"
#include "core/threading/PersistentHost.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/adapters/daily/DailyChallengeClientAnalytics.h"
#include "liveops/adapters/daily/DailyChallengeHelper.h"
#include "liveops/adapters/daily/DailyChallengeWrapper.h"
#include "liveops/daily/DailyChallengeSettings.h"
#include "liveops/daily/ThemeSettingsDaily.h"
#include "liveops/daily/data/DailyChallengeMigrator.h"
#include "savedata/migration/IDailyChallengeMigrator.h"

namespace vellicor::adapters {

namespace {

std::shared_ptr<daily::DailyChallengeSettings> ShippedDailyChallengeSettings() {
    return App().GetAssets().Get<daily::DailyChallengeSettings>(daily::DailyChallengeSettings::Shipped);
}

class DailyChallengeMigration : public savedata::IDailyChallengeMigrator {
    bool Migrate(IDataProvider& preferences) override {
        // The settings pointer is a temporary that lives until the end of this full expression, so
        // it outlasts Migrate. A migrator kept in a variable would need the pointer kept beside
        // it.
        return daily::DailyChallengeMigrator(preferences, *ShippedDailyChallengeSettings()).Migrate();
    }
};

}  // namespace

void InstallDailyChallengeClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<daily::DailyChallengeSettings, daily::DailyChallengeLocalContentSettings>();
    registry.Add<daily::DailyChallengeTutorialPages, daily::ThemeSettingsDaily>();
}

void InstallDailyChallengeMigrator(ContextBase& context) {
    context.Bind<savedata::IDailyChallengeMigrator>(std::make_shared<DailyChallengeMigration>());
}

void InstallDailyChallenge(ContextBase& context) {
    // One controller serves the wrapper, the level helper and the analytics, so all three see the
    // same progress and the same last requested level.
    auto* controller = PersistentHost<daily::DailyChallengeController>();
    const auto wrapper = std::make_shared<DailyChallengeWrapper>(controller);
    context.Bind<daily::DailyChallengeController>(controller);
    // Binds the wrapper under its own class too, which is how StartDailyChallenge finds it.
    context.BindWithImplementation<app::IDailyChallengeCalendar>(wrapper);
    // This is the same sender that Init later hands to the controller, so the flow of levels and
    // the module share its current date, source and level id.
    context.Bind<app::IDailyChallengeAppStateSender>(wrapper->AppStateSender);
    context.BindWithImplementation<levels::IDailyChallengeLevels>(std::make_shared<DailyChallengeHelper>(controller));
    context.Bind<screens::IDailyChallengeClientAnalytics>(std::make_shared<DailyChallengeClientAnalytics>(controller));
}

void StartDailyChallenge(ContextBase& context) {
    context.GetInstance<DailyChallengeWrapper>()->Init(context, ShippedDailyChallengeSettings());
}

}  // namespace vellicor::adapters

// The wait for an event's packages, with the game's own windows.

#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "desktop/Launch.h"
#include "liveops/adapters/events/EventTypes.h"
#include "liveops/adapters/events/KitHost.h"
#include "liveops/events/kit/ui/EventTypeUi.h"
#include "liveops/events/watersort/WaterSortController.h"
#include "liveops/events/watersort/records/WaterSortRecords.h"
#include "services/server/Server.h"
#include "tests/liveops/events/ui/EventUiTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::tests {
namespace {

// Water sort refuses a player before its launch. This one lets them wait, as other types do.
class PatientSortEvent : public watersort::WaterSortEvent {
public:
    using WaterSortEvent::WaterSortEvent;

    // Passes the screens straight to the opener, which puts up the loading screen while the
    // packages are missing.
    bool TryOpenScreen(events::CommonEventScreenOpener::Screens screens, const std::string& placement) override {
        return Opener().TryOpen(std::move(screens), placement);
    }
};

class PatientSortController : public watersort::WaterSortController {
public:
    using WaterSortController::WaterSortController;

private:
    // The one change to the controller: events are built as the patient class, and everything else
    // is inherited.
    std::shared_ptr<events::TimedEvent> CreateEvent(const events::MasterConfigEvent& config,
                                                    std::shared_ptr<events::EventMeta> meta) override {
        return std::make_shared<PatientSortEvent>(*this, config, std::move(meta));
    }
};

void BeginGameWithoutContentServer() {
    desktop::Launch(desktop::Scenario::Load(Player::BuiltAssets(), "water-sort"));
    services::Server::Current().Fail("content", services::Fault::Down);
    // Keeps water sort as the only event type and replaces its factory, so that the controller
    // behind Instance() creates patient events.
    ProjectContext::AddCallback<adapters::EventTypes>([](Ref<adapters::EventTypes> types) {
        types->Rows = {types->Of(events::EventTypeIds::WaterSortId)};
        types->Rows[0].Create = [](IContext& services) {
            using Settings = watersort::WaterSortSettingsScriptable;
            return std::make_shared<PatientSortController>(watersort::WaterSortControllerInitializationData{
                ShippedAsset<Settings>(Settings::Shipped), {}, adapters::KitSetupWithVideosOf(services)});
        };
    });
}

// Each test starts on the loading screen, with the content server down and the event's packages
// still to come. From there a test may settle the downloads with MakeLastAttempt, leave, or end
// the event.
struct EventLoadingScreenTest : EventUiTest {
    Ref<watersort::WaterSortEvent> Sort;

    EventLoadingScreenTest() : EventUiTest("water-sort", BeginGameWithoutContentServer) {
        ExpectLogged("Remote resources, download_error");  // other features use that server too
        Sort = watersort::WaterSortController::Instance()->Events().at(0);
        Sort->WaterSort().SetCommonFlag(watersort::WaterSortCommonFlags::TutorialShown);
        Ask();
    }

    void Ask() {
        // The call succeeds although the event's own screen cannot be shown yet, since opening the
        // loading screen counts as well.
        EXPECT_TRUE(Sort->WaterSort().Ui().TryOpenEventScreen(*Sort, "g_deeplink"));
        Game.WaitForScreen("loading_screen");
        Game.Seconds(1);
    }
    // The fault decides how the wait ends: None lets the packages through, Down makes the attempt
    // fail. It has to be set before the attempt is forced. The downloads count as finished in both
    // cases, and the extra 1.5 seconds leave time for the windows to change.
    void MakeLastAttempt(services::Fault fault) {
        services::Server::Current().Fail("content", fault);
        Sort->Packages().ForceRunLastAttempt();
        Game.WaitUntil("the downloads", [this] { return Sort->Packages().IsAllDownloadRequestFinished(); });
        Game.Seconds(1.5);
    }
    // The pause gives a late window the chance to cover the gallery before the top is checked. The
    // gallery must also be subscribed again, as being on top does not prove that.
    void ExpectWorkingGallery() {
        Game.WaitForScreen("gallery_screen");
        Game.Seconds(1.5);
        EXPECT_EQ(Top(), "gallery_screen");
        EXPECT_TRUE(Windows().GetTop()->IsSubscribed());
    }
};

TEST_F(EventLoadingScreenTest, TheEventsScreenFollowsAndLeadsBackToTheGallery) {
    MakeLastAttempt(services::Fault::None);
    EXPECT_EQ(Top(), "g_event_screen");
    Press("");
    ExpectWorkingGallery();
}

TEST_F(EventLoadingScreenTest, APlayerWhoHasLeftIsNotTakenToTheEventLater) {
    Press("");
    MakeLastAttempt(services::Fault::None);
    // The packages did arrive, so the player stays in the gallery because they left and not
    // because something was still missing.
    EXPECT_TRUE(Sort->IsCanShowFullUi());
    ExpectWorkingGallery();
}

TEST_F(EventLoadingScreenTest, AFailureEndsInAnAlertAndTheNextWaitFetchesAgain) {
    MakeLastAttempt(services::Fault::Down);
    EXPECT_EQ(Top(), "smth_wrong_popup");
    Press("OK");
    ExpectWorkingGallery();

    // With the server back, a second request must start a new download and not repeat the earlier
    // failure. No attempt is forced this time.
    services::Server::Current().Fail("content", services::Fault::None);
    EXPECT_TRUE(Sort->WaterSort().Ui().TryOpenEventScreen(*Sort, "g_deeplink"));
    Game.WaitForScreen("g_event_screen");
    Game.Seconds(1.5);
    Press("");
    ExpectWorkingGallery();
}

TEST_F(EventLoadingScreenTest, AnEventThatEndsMeanwhileLeadsToTheGallery) {
    // The server is still down at this point, so only the event's end can close the wait. No
    // button is pressed, and no alert may be left on top.
    Sort->Lifecycle().Terminate();
    ExpectWorkingGallery();
}

}  // namespace
}  // namespace vellicor::tests

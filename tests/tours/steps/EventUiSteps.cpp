/*
 * Defines steps that show the shared interface of events with sample content, and steps that act
 * on one event of the running game. Popups are opened through the events' interface or the windows
 * manager, while the loose parts are placed on the manager's node and played directly. The steps
 * for a lock, a promo or more moves all ask EventOfTour which event is meant, and the two for the
 * lock share one SampleLock kept with the app.
 */
#include "liveops/events/core/PublicApi.h"
#include "liveops/events/kit/ui/EventTypeUi.h"
#include "liveops/events/kit/ui/IncomeFlight.h"
#include "liveops/events/kit/ui/MovesCounter.h"
#include "liveops/events/kit/ui/SpendFlight.h"
#include "liveops/events/ui/components/CommonAvatarBadge.h"
#include "liveops/events/ui/popups/CommonAvatarPopups.h"
#include "liveops/events/ui/popups/CommonFinishPopup.h"
#include "liveops/events/watersort/WaterSortController.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "tests/liveops/events/ui/EventUiSamples.h"
#include "tests/liveops/events/ui/SampleLock.h"
#include "tests/support/PostcardsOnScreen.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::tests {
namespace {

// Serves two kinds of popup: gradient has a cross and two colours, gradient-points has no cross
// and gets a list of points as well.
void OpenSampleGradientPromo(bool hasCross) {
    auto settings = SampleSettings<events::CommonPromoPopupWithGradientSettings>();
    settings.NeedCloseButton = hasCross;
    settings.GradientColorTop = {0.43f, 0.73f, 0.94f, 1};
    settings.GradientColorBottom = {0.25f, 0.5f, 0.82f, 1};
    settings.ButtonShadowColor = {0, 0.1f, 0.3f, 0.3f};
    if (!hasCross) {
        // Each point is a position and a colour; the positions rise from 0 through 0.6 to 1.
        settings.GradientPoints = {{0, {0.3f, 0.2f, 0.6f, 1}}, {0.6f, {0.5f, 0.4f, 0.8f, 1}}, {1, {1, 0.6f, 0.7f, 1}}};
    }
    EventsUi().OpenCommon<events::CommonPromoPopupWithGradientVc>(settings);
}

// Writes sample texts into the view of a popup and then opens it. The texts go in first, so that
// the popup doesn't show its template's words when it appears.
template <class Popup>
void OpenSampleAvatarPopup() {
    // The events' interface gives out its windows manager under another type; the cast needs it to
    // be the game's own manager and throws std::bad_cast otherwise.
    auto& windows = dynamic_cast<ui::WindowsManager&>(*EventsUi().GetWindowsManager());
    const Node* view = windows.GetController<Popup>()->GetNode();
    const std::map<std::string, std::string> texts = {{"Panel/Title", "A new face"},
                                                      {"Panel/Text", "It is yours if you win."},
                                                      {"Panel/Timer/Label", "2d 05h"},
                                                      {"Panel/Ok/Label", "OK"},
                                                      {"Panel/Later/Label", "Later"}};
    for (const auto& [path, text] : texts) {
        // One list serves both avatar popups, so a path that a view lacks is passed over. A node
        // that is found must have a Text.
        if (const Node* label = view->Find(path)) label->Get<Text>()->SetText(text);
    }
    windows.Open<Popup>(true);
}

// The gradient and avatar kinds return early through their helpers, and the others fall into the
// chain below. An unknown kind ends in the exception, so a misspelt step fails instead of showing
// nothing.
void OpenSampleEventPopup(Tour&, StepValue kind) {
    using namespace events;
    if (kind == "gradient" || kind == "gradient-points") return OpenSampleGradientPromo(kind == "gradient");
    if (kind == "avatar-promo") return OpenSampleAvatarPopup<CommonAvatarPromotionPopupVc>();
    if (kind == "avatar-reward") return OpenSampleAvatarPopup<CommonAvatarRewardPopupVc>();
    if (kind == "storage-full") {
        EventsUi().ShowAlertPopup({.Type = EventsAlertPopupType::NoDiskSpace});
    } else if (kind == "promo") {
        auto settings = SampleSettings<CommonPromoPopupSettings>();
        settings.NeedCloseButton = true;
        EventsUi().OpenCommon<CommonPromoPopupVc>(settings);
    } else if (kind == "won") {
        auto settings = SampleSettings<CommonFinishPopupSettings>();
        settings.LocalizedButton = "OK";
        EventsUi().OpenCommon<CommonFinishPopupVc>(settings);
    } else if (kind == "rewards") {
        auto settings = SampleSettings<CommonPagedPopupSettings>();
        // The types are spelt out because a page can carry either a text or a number: the first
        // gets the string +25, the second the unsigned number 77.
        settings.Pages = {{ShippedAsset("events/popups/counted-page"), std::string("+25")},
                          {ShippedAsset("events/popups/award-page"), uint32_t{77}}};
        EventsUi().OpenCommon<CommonRewardPopupVc>(settings);
    } else {
        throw std::invalid_argument("there is no such popup");
    }
}

void PlaySampleEventParts(Tour&, StepValue) {
    Node* canvas = dynamic_cast<ui::WindowsManager&>(*EventsUi().GetWindowsManager()).GetNode();
    // The page is put straight on the manager's node and not opened as a window, so the manager is
    // not asked to open or close it.
    Node* page = ShippedAsset("ui/mockups/event-parts")->Instantiate(canvas);
    if (presentation::LocalizationControllerBase::Instance()->IsArabic()) page->SetScale({-1, 1, 1});  // as windows are
    auto* badge = page->GetInChildren<events::CommonAvatarBadge>();
    badge->Show(1, 0.6f);
    badge->DoPromoAnimation(EventsUi().GetOverrideSettings().Index);

    auto* moves = page->GetInChildren<events::MovesCounter>();
    moves->SetAdsBadgeState(true);
    moves->Configure("18");
    // The counter's icon plays three parts: it lends its picture to the income flight, is where
    // that flight ends, and is where the spend flight below begins.
    const Ref icon = moves->Icon->Get<Image>();
    events::IncomeFlight{.Start = page->Find("Stack")->GetRectangle(),
                         .End = moves->Icon,
                         .Parent = page,
                         .Picture = icon->GetSprite(),
                         .Fragments = events::GetFragments(5, 3)}
        .ShowFlies({});
    page->GetInChildren<events::SpendFlight>()->Fly(
        {.Amount = 9, .Source = icon, .Targets = {page->Find("Padlock")}, .IsBatch = true});

    // The notice is not part of the page's template but is added below Notices, and needs its
    // points before its animation starts.
    auto* notice = SampleStepNotice::AddTo(*page->Find("Notices"));
    notice->Points = {30};
    notice->TryStartAnimation({});
}

// Prefers the postcard event if one is running and otherwise takes the first water sort event, of
// which there must then be at least one. The choice is made anew at each call, so a later step can
// mean another event once postcards have started or ended.
events::TimedEvent& EventOfTour() {
    if (const auto postcards = PostcardsOnScreen::RunningEvent()) return *postcards;
    return *watersort::WaterSortController::Instance()->Events().at(0);
}

// Gives the same lock to event-lock, which sets it up, and to event-count, which moves its count.
// The holder type is local, so no other code can reach the lock by it.
SampleLock& LockOfTour() {
    struct Held {
        std::shared_ptr<SampleLock> Lock = std::make_shared<SampleLock>();
    };
    return *App().Shared<Held>().Lock;
}

void LockEventOfTour(Tour&, StepValue value) {
    const auto [count, target] = SplitValue(value);
    // A value of 3:10 locks the event with a count of 3 and a target of 10. The casts drop any
    // fraction.
    LockOfTour().Lock(EventOfTour(), static_cast<uint32_t>(NumberOf(count)), static_cast<uint32_t>(NumberOf(target)));
}

const Steps EventUiSteps(
    "Samples of what events share",
    {
        {"event-popup=KIND",
         "opens a promo, gradient, gradient-points, won, rewards, avatar-promo, avatar-reward or storage-full popup",
         OpenSampleEventPopup},
        {"event-parts", "shows a badge, a counter with its flights and a step notice, and plays them",
         PlaySampleEventParts},
        {"event-lock=COUNT:TARGET", "locks the postcard event, or else water sort, from the next screen on",
         LockEventOfTour},
        {"event-count=COUNT", "sets the count towards its unlock",
         [](Tour&, StepValue count) { LockOfTour().Reach(static_cast<uint32_t>(NumberOf(count))); }},
        {"event-promo", "opens its promo popup",
         [](Tour&, StepValue) { events::EventTypeUi::Of(EventOfTour()).OpenPromoPopup(EventOfTour(), {}); }},
        {"event-get-more", "opens its popup for more moves",
         [](Tour&, StepValue) { events::EventTypeUi::Of(EventOfTour()).OpenGetMorePopup(EventOfTour()); }},
        {"event-promo-cards", "events offer promo cards in place of their progress, until the next start",
         [](Tour&, StepValue) {
             // Only this one flag is set, the rest of the setup keeps its defaults, and the setup
             // is passed as the only entry of a list.
             const ui::cards::JexoWidgetSetup alwaysPromo{.EnableRewardedForWalletWidget = true};
             events::EventsController::Instance()->PublicApi().Ui.SetupWidgetLogic({alwaysPromo});
         }},
    });

}  // namespace
}  // namespace vellicor::tests

/*
 * Decides whether the promo popup is due and opens it. For a parked promo CanShowPopup runs twice,
 * once before parking and again in ProceedPopUp, because the state may have changed in between.
 * ProceedPopUp then asks the bundle for content, records the promo as shown for the tournament and
 * in the common data, and opens one of two windows with the same settings.
 */
#include "liveops/tournaments/promo/PromoPopUpHandler.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/TournamentsSettings.h"
#include "liveops/tournaments/content/TournamentsResourceLoader.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/model/TournamentsEventController.h"
#include "liveops/tournaments/promo/TournamentsPromoPopup.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"

namespace vellicor::tournaments {

namespace {

// Passing the conditions is not enough: the banner animation must have been shown too, so the
// promo does not come before it.
bool WasUnlockSeen(const TournamentEvent& tournament) {
    const TournamentsEventProgressData& progress = tournament.Data.Progress();
    return progress.HasFlag(TournamentFlags::GradualConditionsPassed) &&
           progress.HasFlag(TournamentFlags::GradualBannerAnimationShown);
}

}  // namespace

bool PromoPopupShowConditions::CanShowPopup(const std::shared_ptr<TournamentEvent>& tournament,
                                            const TournamentsController& controller) {
    if (!tournament || tournament->State != TournamentState::Active) return false;
    if (!tournament->IsCalibrated() || tournament->IsFinished || !controller.UiController->CanShowUi()) return false;
    if (controller.EventController->GradualLaunchController->IsConditionsExist() && !WasUnlockSeen(*tournament)) {
        return false;
    }
    const TournamentPromoPopupShowMode mode = controller.Data.PromoPopupShowMode;
    if (mode == TournamentPromoPopupShowMode::Disabled) return false;
    // This flag lies in the common data, not in the tournament, so in this mode one promo rules
    // out those of later tournaments.
    if (mode == TournamentPromoPopupShowMode::FirstEventOnly && controller.CommonData->Data()->WasPromoPopupShown) {
        return false;
    }
    return !tournament->Data.IsPromoPopupShown() && !tournament->Data.VisitedTournamentScreen();
}

bool PromoPopUpHandler::ProceedPopUp(const std::shared_ptr<TournamentEvent>& currentEvent, Action onClosed) {
    if (!PromoPopupShowConditions::CanShowPopup(currentEvent, Controller)) return false;
    const TournamentsEventController& events = *Controller.EventController;
    // CanShowPopup has already demanded a seen unlock if IsConditionsExist was true, so this
    // branch matters when that call said false but conditions are active.
    if (events.ResourcesLoader->BundleDataController->HasGradualSettings() &&
        events.GradualLaunchController->HasActiveConditions() && !WasUnlockSeen(*currentEvent)) {
        // Marks the tournament without opening a window, so CanShowPopup refuses it from now on.
        // The common flag stays untouched, and FirstEventOnly can still allow a promo for another
        // tournament.
        currentEvent->Data.SetPromoPopupShown();
        return false;
    }
    const PromoPopupContent promo = events.ResourcesLoader->LoadPromoPopupContent();
    // Returns before any flag is set, so a promo without content can be tried again later.
    if (!promo.Content) return false;
    currentEvent->Data.SetPromoPopupShown();
    Controller.CommonData->Data()->WasPromoPopupShown = true;
    Controller.CommonData->Write();

    // The raw pointer does not keep the UI controller alive, which is why OnPlayPressed wraps this
    // lambda in WhileAlive.
    const auto play = [screens = Controller.UiController.get()] {
        screens->OpenCurrentTournamentInfoScreen({}, "tr_promo_popup", true, false);
    };
    // The placement is read before the window opens, so it names the screen beneath and not the
    // promo itself. Designated initializers must follow the order in which the struct declares its
    // fields.
    const TournamentsPromoPopupSettings settings{.Sorting = Sorting(),
                                                 .CurrentTournament = currentEvent,
                                                 .PopupContentTemplate = promo.Content,
                                                 .Placement = Controller.UiController->TopScreenId(),
                                                 .DescriptionKey = Controller.Settings().PromoPopupDescriptionKey,
                                                 .NeedCloseButton = promo.WithCloseButton,
                                                 .OnPlayPressed = WhileAlive(Controller.UiController, play),
                                                 .OnClosed = std::move(onClosed)};
    return promo.IsGradient ? Windows().Open<TournamentsPromoPopupWithGradient>(settings, true)
                            : Windows().Open<TournamentsPromoPopup>(settings, true);
}

}  // namespace vellicor::tournaments

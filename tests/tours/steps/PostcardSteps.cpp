/*
 * Prepares and awaits the postcard event. The steps that change the event get it from one helper,
 * which waits until it runs, and then set its wallet, cells or promo popup directly. The step for
 * the win screen's cards goes to the events' public interface instead and waits for no event.
 */
#include "liveops/events/core/PublicApi.h"
#include "liveops/events/postcard/PostcardEvent.h"
#include "tests/support/PostcardsOnScreen.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

// The event is asked for again after the wait, since the condition reports only that there is one.
// The reference is good for use at once, not for keeping across a restart.
events::StageEvent& AwaitPostcardEvent(Tour& tour) {
    tour.Expect("a postcard event", [] { return PostcardsOnScreen::RunningEvent() != nullptr; });
    return *PostcardsOnScreen::RunningEvent();
}

void AwaitPostcards(Tour& tour, StepValue) {
    PostcardsOnScreen::AwaitCalm(tour);
}

void SetPostcardKeys(Tour& tour, StepValue count) {
    AwaitPostcardEvent(tour).Wallet().Set(static_cast<uint32_t>(NumberOf(count)));
}

void CompletePostcardCells(Tour& tour, StepValue count) {
    PostcardsOnScreen::Complete(AwaitPostcardEvent(tour), static_cast<int>(NumberOf(count)));
}

void OfferPostcardCards(Tour&, StepValue mode) {
    // The mode must be one of the enum's own names, as value() counts on a match.
    const ui::cards::JexoWidgetSetup forKeys{
        .SetupMode = 1, .WidgetProviderMode = EnumValue<ui::cards::WidgetProviderMode>(mode).value()};
    events::EventsController::Instance()->PublicApi().Ui.SetupWidgetLogic({forKeys});
}

void ChoosePostcardPromo(Tour& tour, StepValue kind) {
    // The cast to a reference throws std::bad_cast if the running stage event isn't a
    // PostcardEvent. The kind is written into the event's bundle, so it must be chosen before the
    // popup is built from it.
    dynamic_cast<postcard::PostcardEvent&>(AwaitPostcardEvent(tour)).Bundle()->PromoPopupType =
        EnumValue<postcard::PostcardPromoPopupType>(kind).value();
}

const Steps PostcardSteps(
    "Postcards",
    {
        {"postcards", "waits until the postcards are at rest and take touches", AwaitPostcards},
        {"keys=COUNT", "sets the player's keys, while the event's screen is closed", SetPostcardKeys},
        {"cells=COUNT", "completes so many more cells, while the event's screen is closed", CompletePostcardCells},
        {"postcard-cards=MODE", "the win screen gets the event's cards: ForcePromo or ForceProgress",
         OfferPostcardCards},
        {"postcard-promo=KIND", "chooses its promo popup: Default, WithGradient, …", ChoosePostcardPromo},
    });

}  // namespace
}  // namespace vellicor::tests

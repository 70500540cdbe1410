/*
 * Drives the story book from outside its screens, for tests and for steps that a tour names by
 * text. Most helpers begin with Running, which waits for a live book, and then act on its
 * progress, wallet or lock directly instead of playing levels. Replace ends that book and feeds
 * the controller a successor with another balance. The second half wraps these helpers as named
 * steps, turning the text after the equals sign into their arguments.
 */
#include "tests/liveops/events/bookstory/BookHost.h"

#include "liveops/events/bookstory/cards/EventsBookStoryGameScreenWidgetController.h"
#include "liveops/events/kit/ui/EventTypeUi.h"
#include "storage/serializer/JexoSerializer.h"
#include "tests/liveops/events/ChangedPackages.h"
#include "tests/liveops/events/lasting/LastingTest.h"
#include "tests/liveops/events/ui/SampleLock.h"
#include "tests/touring/Step.h"

namespace vellicor::tests::book {

using bookstory::BookStoryEvent;
using bookstory::EventsBookStoryController;
using events::LevelsMode;

// The check finds nothing while the controller doesn't exist yet or no event has both its full
// interface and its banner data. If several qualify, the last one wins. The reference doesn't keep
// the event alive: take a shared pointer, as Replace does, before ending it.
BookStoryEvent& Running(Tour& tour) {
    std::shared_ptr<events::LastingEvent> running;
    tour.Expect("a book", [&] {
        const EventsBookStoryController* type = EventsBookStoryController::Instance();
        if (!type) return false;
        for (const auto& event : type->Processor().Events()) {
            if (event->IsCanShowFullUi() && event->Content().GetBannerData()) running = event;
        }
        return running != nullptr;
    });
    // An unchecked cast, which relies on this controller's processor holding nothing but story
    // books.
    return static_cast<BookStoryEvent&>(*running);
}

// Waits for two things, since the cover may still lie over pages that don't move: the cover is
// gone, and the view reports that it is at rest.
bookstory::EventsBookStoryScreenView& AwaitRest(Tour& tour) {
    const Ref view = tour.WaitFor("Book/Pages")->GetInParents<bookstory::EventsBookStoryScreenView>();
    tour.Expect("the book at rest", [&] { return !view->Cover->Cover->IsActive() && view->IsAtRest(); });
    return *view;
}

BookStoryEvent& Replace(Tour& tour, LevelsMode mode, const bookstory::SegmentBalance& segment) {
    // Keeps the old event alive past its end, because its configuration and id are still read
    // below.
    const std::shared_ptr<BookStoryEvent> old = Shared(&Running(tour));
    const storage::Bytes levels =
        events::KivOf({{"balance", storage::JexoSerializer::Serialize(bookstory::EventBalance{mode})},
                       {"segment0", storage::JexoSerializer::Serialize(segment)}});
    old->FinishEvent(false);
    tour.Seconds(1);
    // The next id makes this a new event and not an update of the finished one. The levels package
    // is the one that changes, now holding the new balance.
    EventsBookStoryController::Instance()->SetEvents(
        {events::ServeChanged(old->Config(), old->EventId() + 1, events::EventPackageType::Levels, levels)});
    return Running(tour);
}

// Adds progress in the unit of the book's mode. Points and quills are added in one sum, but levels
// one at a time: an amount of 3 completes three levels in turn.
void Gain(Tour& tour, uint32_t amount) {
    BookStoryEvent& event = Running(tour);
    if (event.Mode() == LevelsMode::ScorePoints) return event.Progress().AddScorePoints(amount);
    if (event.Mode() == LevelsMode::Currency) return void(event.Wallet().Earn(static_cast<float>(amount), {}, 0));
    for (uint32_t level = 0; level < amount; ++level) event.Progress().CompleteLevel();
}

void OfferCards(ui::cards::WidgetProviderMode mode) {
    using enum events::EventLevelMode;
    events::WidgetSetups setups;
    // The same card for each of these level modes, so that it doesn't matter which one the book
    // runs in.
    for (const auto levels : {Self, Any, ScorePoints}) {
        setups.push_back({.SetupMode = static_cast<int>(levels), .WidgetProviderMode = mode});
    }
    EventsBookStoryController::Instance()->GetFeature<events::IEventTypeFeatureWinScreenWidgets>()->SetupWidgetLogic(
        setups);
}

// ---- The same as steps of a tour ----

namespace {

uint32_t BookAmount(const std::string& text) {
    return static_cast<uint32_t>(NumberOf(text));
}

// Keeps one lock in the app's shared storage, so that the step that sets the count reaches the
// lock that an earlier step has put on the book.
SampleLock& BookLock() {
    struct Held {
        std::shared_ptr<SampleLock> Lock = std::make_shared<SampleLock>();
    };
    return *App().Shared<Held>().Lock;
}

void ReplaceBook(Tour& tour, StepValue name) {
    // A name other than "points" or "quills" gives a book of any levels.
    const LevelsMode mode = name == "points"   ? LevelsMode::ScorePoints
                            : name == "quills" ? LevelsMode::Currency
                                               : LevelsMode::AnyLevel;
    Replace(tour, mode, events::SampleBookSegment(3));
}

void LockBook(Tour& tour, StepValue value) {
    // "0:6" locks the book with nothing counted yet and a target of 6.
    const auto [count, target] = SplitValue(value);
    BookLock().Lock(Running(tour), BookAmount(count), BookAmount(target));
}

void OfferBookCards(Tour&, StepValue kind) {
    using enum ui::cards::WidgetProviderMode;
    // Anything but "promo" means progress cards.
    OfferCards(kind == "promo" ? ForcePromo : ForceProgress);
}

void AnnounceBookPieces(Tour& tour, StepValue screen) {
    // Builds the notice from its template under the given node and starts it without a callback.
    // Whether there was anything to announce is not checked here.
    const auto notice = App().GetAssets().Get<Template>("events/book-notice");
    notice->Instantiate<bookstory::EventsBookStoryGameScreenWidgetController>(tour.WaitFor(screen))
        ->TryStartAnimation({});
}

// Constructed with the program's other static objects. The text before the equals sign names the
// step, and the function gets what follows it.
const Steps BookSteps(
    "The story book",
    {
        {"book", "waits until the book is at rest", [](Tour& tour, StepValue) { AwaitRest(tour); }},
        {"book-gain=COUNT", "gives it so many levels, points or quills, while its screen is closed",
         [](Tour& tour, StepValue count) { Gain(tour, BookAmount(count)); }},
        {"book-of=KIND", "replaces it with a book of any levels, of points or of quills", ReplaceBook},
        {"book-cards=KIND", "the win screen shows its progress or promo cards", OfferBookCards},
        {"book-lock=COUNT:TARGET", "locks it, which shows from the next screen on", LockBook},
        {"book-count=COUNT", "sets the count towards its unlock",
         [](Tour&, StepValue count) { BookLock().Reach(BookAmount(count)); }},
        {"book-promo", "opens its promo popup",
         [](Tour& tour, StepValue) { events::EventTypeUi::Of(Running(tour)).OpenPromoPopup(Running(tour), {}); }},
        {"book-notice=WHAT", "announces over this node the pieces that points have opened", AnnounceBookPieces},
    });

}  // namespace

}  // namespace vellicor::tests::book

/*
 * Starts the whole game for each test and gives it the means to replace the event, open its screen
 * and read what is shown as short texts. Launch swaps the balance of the shipped event and waits
 * until the new one runs; Open then brings up the screen, and PlayOut lets it finish before the
 * scene or the row is read. The event and the view are looked up anew at each use, because both
 * change during a test.
 */
#pragma once

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include "liveops/events/preparation/ui/PreparationUi.h"
#include "storage/serializer/JexoSerializer.h"
#include "tests/liveops/events/ChangedPackages.h"
#include "tests/support/Decorator.h"

namespace vellicor::preparation {

// Takes what is shown first, as most steps need nothing else, while the balance itself is filled
// in the order hide, show, final hide.
inline StepBalance StepOf(uint32_t points, ItemIds show, ItemIds hide = {}, ItemIds finalHide = {}) {
    return {{std::move(hide), std::move(show), std::move(finalHide)}, points};
}

// The whole game with the shipped garden party, mostly under a balance of the test's own. The tutorial has been seen.
class PreparationScreenTest : public testing::Test {
protected:
    using Words = events::Words;

    explicit PreparationScreenTest(const char* device = "phone", const char* language = "en")
        : Game({.Scenario = "preparation-finale", .Device = device, .Scale = 0.25f, .Languages = {language}}) {
        Game.Take({"screen=gallery_screen", "for=PreparationBanner"});
        // Kept before a test can change anything, since Launch builds its events from this one.
        _shipped = Ev().Config();
        Game.OnPicture = [this](const std::string& name, auto) { Game.Keep("preparation-" + name); };
    }
    // Runs after each test of the fixture and of those derived from it, so a flaw fails a test
    // that did not ask for it.
    ~PreparationScreenTest() override { EXPECT_THAT(Game.Flaws(), testing::IsEmpty()); }

    static PreparationEvent& Ev() { return *Ref(tests::Decorator::RunningEvent().get()); }
    static PreparationUi& Ui() { return PreparationUi::Of(Ev()); }
    EventPreparationScreenView& View() const { return *Ref(tests::Decorator::View(Game)); }

    template <class T>
    static std::shared_ptr<T> Resource(const std::string& name) {
        return Ev().Load<T>(events::EventPackageType::Resources, name);
    }

    // Replaces the event by one with these steps. In the modes that count levels, a point is a level.
    void Launch(EventBalance balance, std::vector<StepBalance> steps) {
        SegmentBalance segment{.Payments = {{.Value = 10}}, .Meta = BalanceMeta{}};
        // Steps of 2, 3 and 4 points become 9 levels, with the item changes on those at index 1, 4
        // and 8, the last level of each step. A step needs at least one point here, or it has no
        // level of its own. In the other modes the loop runs over an empty list. The steps are
        // moved away only after it.
        for (const StepBalance& step : balance.LevelsMode <= LevelsMode::AnyLevel ? steps : decltype(steps)()) {
            segment.Levels.resize(segment.Levels.size() + step.Points);
            static_cast<ItemChanges&>(segment.Levels.back()) = step;
        }
        segment.Steps = std::move(steps);
        const storage::Bytes levels = events::KivOf({{"balance", storage::JexoSerializer::Serialize(balance)},
                                                     {"segment0", storage::JexoSerializer::Serialize(segment)}});
        // A fresh id lets the wait below tell the new event from the one that was running.
        const uint32_t id = ++_lastId;
        EventPreparationController::Instance()->SetEvents(
            {events::ServeChanged(_shipped, id, events::EventPackageType::Levels, levels)});
        Game.Expect("the new event", [&] { return tests::Decorator::RunningEvent() && Ev().EventId() == id; });
        Sent.Take();
    }

    bool TryOpen() { return Ui().OpenEventScreen(Ev().EventId(), "test", false); }
    // Returns nothing because ASSERT_TRUE needs a void function. When it fails it ends Open alone,
    // and the test goes on.
    void Open() {
        ASSERT_TRUE(TryOpen());
        Game.WaitFor("Preparation");
    }

    // The ids of the items that can be seen, from back to front.
    ItemIds Scene() const {
        ItemIds ids;
        for (const auto& item : View().ItemsContainer->GetNode()->GetAllInChildren<EventPreparationItem>()) {
            // An item that is still fading in or out is left out.
            if (item->Picture->Alpha() > 0.99f) ids.push_back(item->Settings().Id);
        }
        return ids;
    }

    // The steps in sight, as in "v [1/3] . .", by what their items show.
    std::string Row() const {
        Words steps;
        // GetItem returns null for a step that has no item at the moment, so a text may begin in
        // the middle of the row.
        for (int index = 0; index < 100; ++index) {
            const EventPreparationStepItem* item = View().LevelsPanel().GetItem(index);
            if (!item) continue;
            const auto shows = [&](const char* part) { return item->GetNode()->Find(part)->Active(); };
            // The parts are joined without a choice between them, so an item that shows two at
            // once gives itself away, as in "v[1/4]".
            steps.push_back(std::string(shows("Check/Long") ? "v" : "") + (shows("Pale") ? "." : "") +
                            (shows("Gift/Box") ? "[" + item->Number->GetText() + "]" : ""));
        }
        return fmt::format("{}", fmt::join(steps, " "));
    }

    // Lets the screen show all that is new, and returns how many gifts have burst.
    int PlayOut() {
        const Particles& confetti = *View().ParticleSystemsContainer->NewGiftBox->ParticleSystems().at(1);
        int bursts = 0;
        bool wasEmpty = true;
        Game.Expect("the end of the animation", [&] {
            // Counts each change from clear air to confetti: looks of 0, 5, 3, 0, 4 particles make
            // 2 bursts. Gifts whose confetti overlaps count as one.
            bursts += std::exchange(wasEmpty, confetti.Count() == 0) && confetti.Count() > 0;
            return View().ActionButton().Interactable();
        });
        Game.Seconds(0.5);
        return bursts;
    }

    Words Reports(const std::string& prefix, const Words& parameters) {
        return events::TakeReportValues(Sent, "holiday", prefix, parameters);
    }

    tests::Tour Game;
    // Built from Game, which therefore has to be declared before it.
    tests::SentEvents Sent{Game};

private:
    events::MasterConfigEvent _shipped;
    uint32_t _lastId = 0;
};

}  // namespace vellicor::preparation

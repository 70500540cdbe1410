// The counter of an event's screen, what flies into it and out of it, and the notice of a step.

#include <gmock/gmock.h>

#include "liveops/events/kit/ui/IncomeFlight.h"
#include "liveops/events/kit/ui/MovesCounter.h"
#include "liveops/events/kit/ui/SpendFlight.h"
#include "tests/liveops/events/ui/EventUiTest.h"

namespace vellicor::tests {
namespace {

using testing::ElementsAre;

TEST(EventFragmentsTest, TheLastFragmentTakesTheRemainder) {
    using Parts = std::vector<uint32_t>;
    // With 7 and a limit of 3, each fragment takes 7 / 3 = 2 and the last takes 2 + 1 = 3. An
    // amount below the limit gives that many ones, zero gives no fragments, and a limit of 0 still
    // yields one fragment with the whole amount.
    const std::tuple<uint32_t, uint32_t, Parts> cases[] = {
        {7, 3, {2, 2, 3}}, {3, 3, {1, 1, 1}}, {2, 10, {1, 1}}, {0, 3, {}}, {5, 0, {5}}};
    for (const auto& [total, limit, parts] : cases) EXPECT_EQ(events::GetFragments(total, limit), parts);
}

struct EventFlightsTest : EventUiTest {
    Node* Page = Show("ui/mockups/event-parts");
    // Stays below Page, because members are initialised in the order of declaration and the
    // counter is looked up in that page.
    events::MovesCounter* Moves = Page->GetInChildren<events::MovesCounter>();

    // Searches the page anew on each call, so an empty result means that the flight has removed
    // its nodes and not merely hidden a known one.
    std::vector<Node*> Flies() const {
        std::vector<Node*> flies;
        for (Image* image : Page->GetAllInChildren<Image>()) {
            if (image->GetNode()->Name() == "Fly") flies.push_back(image->GetNode());
        }
        return flies;
    }
    long FliesAt(const Node* place) const {
        return std::ranges::count_if(
            Flies(), [&](const Node* fly) { return Distance(fly->WorldPosition(), place->WorldPosition()) < 0.01f; });
    }

    Sequence::Pointer FlyIncome() {
        // The returned callback copies the prefix, since it runs during the flight, long after
        // this function has returned. It writes the amount and ignores the index.
        const auto note = [this](std::string what) {
            return [=, this](uint32_t amount, int index) { Journal.push_back(what + std::to_string(amount)); };
        };
        Node* stack = Page->Find("Stack");
        return events::IncomeFlight{.Start = stack->GetRectangle(),
                                    .End = Moves->Icon,
                                    .Counter = stack->Get<CanvasGroup>(),
                                    .Parent = Page,
                                    .Fragments = {1, 2, 3},
                                    .OnStartSpent = note("start "),
                                    .OnFinishSpent = note("land "),
                                    .OnComplete = Note("done")}
            .ShowFlies({});
    }
};

TEST_F(EventFlightsTest, TheCounterEndsOnTheLastOfTwoQuickChanges) {
    Moves->Configure("9");
    const float narrow = Moves->Width();
    Moves->UpdateCurrencyAnimated("12345");
    Game.Seconds(0.1);
    // The old text stays for the first part of the animation and is replaced later, which is why
    // 0.1 and 0.4 seconds give different readings.
    EXPECT_EQ(Moves->Label->GetText(), "9");
    Game.Seconds(0.3);
    EXPECT_EQ(Moves->Label->GetText(), "12345");
    EXPECT_GT(Moves->Width(), narrow);

    Moves->UpdateCurrencyAnimated("9");
    Game.Seconds(0.1);
    Moves->UpdateCurrencyAnimated("12345");  // it still reads so, but is about to change
    Game.Seconds(0.5);
    EXPECT_EQ(Moves->Label->GetText(), "12345");
    // The second change interrupts the first, and the label must not be left partly faded by it.
    EXPECT_EQ(Moves->Label->Alpha(), 1);

    const float withoutBadge = Moves->Width();
    Moves->SetAdsBadgeState(true);
    EXPECT_FLOAT_EQ(Moves->Width(), withoutBadge + 32);
}

TEST_F(EventFlightsTest, AnIncomeLandsInFragmentsAndLeavesNothingBehind) {
    FlyIncome();
    Game.Seconds(0.55);
    EXPECT_TRUE(Journal.empty());
    Game.Seconds(0.4);
    EXPECT_THAT(TakeJournal(), ElementsAre("start 1", "start 2", "land 1"));
    // By 0.95 seconds one fragment has landed and its fly still sits on the icon. The flies are
    // gone by the time the flight is done.
    EXPECT_EQ(FliesAt(Moves->Icon->GetNode()), 1);
    EXPECT_EQ(Page->Find("Stack")->Get<CanvasGroup>()->Alpha(), 0);
    Game.Seconds(0.4);
    EXPECT_THAT(TakeJournal(), ElementsAre("start 3", "land 2", "land 3", "done"));
    EXPECT_TRUE(Flies().empty());

    // Killing the sequence must remove flies that were already made, and none of the callbacks may
    // run, "done" included.
    FlyIncome()->Kill();
    EXPECT_TRUE(Flies().empty());
    EXPECT_TRUE(Journal.empty());
}

TEST_F(EventFlightsTest, APaymentSplitsOverItsTargetsAndCountsDown) {
    auto* spend = Page->GetInChildren<events::SpendFlight>();
    const Ref icon = Moves->Icon->Get<Image>();
    const std::vector<Ref<Node>> targets = {Page->Find("Padlock"), Page->Find("Stack"), Page->Find("Gift"),
                                            Page->Find("Badge")};
    const auto batch = spend->Fly({.Amount = 20, .Source = icon, .Targets = targets, .IsBatch = true});
    uint32_t shown = 0;
    // The balances differ by the 20 that is paid, and they are too large for a float, which near
    // 100,000,000 holds only multiples of 8. A countdown that went through floats would end on
    // 100,000,000 and not on 100,000,001.
    spend->CountDown(*batch.Whole, 100'000'021, 100'000'001, [&](uint32_t balance) { shown = balance; });
    std::vector<long> landed;
    // The flies are counted by a callback at the very end of the sequence, because they no longer
    // exist once it has finished. The 20 units are carried by 3 + 2 + 1 + 2 = 8 flies.
    batch.Whole->InsertCallback(batch.Whole->Duration(), [&] {
        for (const Ref<Node>& target : targets) landed.push_back(FliesAt(target.Get()));
    });
    EXPECT_FLOAT_EQ(batch.StageStart, 1);
    EXPECT_FLOAT_EQ(batch.LastLanding, 2.05f);
    Game.Seconds(2.5);
    EXPECT_THAT(landed, ElementsAre(3, 2, 1, 2));
    EXPECT_EQ(shown, 100'000'001u);
    EXPECT_TRUE(Flies().empty());

    const auto single = spend->Fly({.Amount = 2, .Source = icon, .Targets = {targets[0]}});
    spend->CountDownByOnes(*single.Whole, 5, 3, 0, 0.1f,
                           [&](uint32_t left) { Journal.push_back(std::to_string(left)); });
    Game.Seconds(0.5);
    EXPECT_EQ(Flies().size(), 2u);
    // Counting from 5 to 3 reports each new value, 4 and then 3, but not the 5 it starts from.
    EXPECT_THAT(Journal, ElementsAre("4", "3"));
    single.Whole->Kill();
    EXPECT_TRUE(Flies().empty());
}

TEST_F(EventFlightsTest, StepsAreAnnouncedOneAfterTheOther) {
    auto* notice = SampleStepNotice::AddTo(*Page->Find("Notices"));
    // Without points there is nothing to announce, so the start is refused, and the callback is
    // not called either, as the empty journal further down shows.
    EXPECT_FALSE(notice->TryStartAnimation(Note("done")));

    notice->Points = {30, 50};
    ASSERT_TRUE(notice->TryStartAnimation(Note("done")));
    Game.WaitFor("30 pieces placed");
    Game.WaitFor("0 of 40 pieces");
    // A point leaves the list when its turn comes, so only the 50 is still waiting here.
    EXPECT_EQ(notice->Points.size(), 1u);
    Game.WaitFor("50 pieces placed");
    EXPECT_TRUE(Journal.empty());
    Game.Seconds(6);
    EXPECT_THAT(Journal, ElementsAre("done"));
    EXPECT_EQ(Page->Find("Notices")->ChildCount(), 0);
}

TEST(StepNoticeTextTest, ArabicIsShapedBeforeTheTagsGoIn) {
    const auto reverse = [](const std::string& text) { return std::string(text.rbegin(), text.rend()); };
    // Reversal stands in for the shaper and would garble any tag that passed through it. The words
    // come out as " ba" behind the number, while 12 keeps its digits and both tags stay readable.
    EXPECT_EQ(events::StepNotice::MessageText("ab {0}", 12, true, reverse), "<alpha=#FF>12<alpha=#CC> ba");
    EXPECT_EQ(events::StepNotice::MessageText("ab {0}", 12, false, reverse), "<alpha=#CC>ab <alpha=#FF>12<alpha=#CC>");
}

}  // namespace
}  // namespace vellicor::tests

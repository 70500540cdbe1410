/*
 * Runs event timers, delayed termination, start conditions and gradual launches against a
 * simulated device clock, and judges them mostly by a counter that goes up with each callback. A
 * test sets something up, moves the clock or raises a signal on the host object, and then compares
 * the count. Conditions travel as pairs of kind and value to a maker, whose result goes into a set
 * that reports when nothing in it is left to wait for. The host object is shared between maker and
 * test, so a changed field or a raised signal reaches the conditions directly.
 */
#include <gmock/gmock.h>

#include "engine/Application.h"
#include "liveops/events/core/IntegrationInterfaces.h"
#include "liveops/events/core/common/CommonEventGradualLaunch.h"
#include "liveops/events/core/common/CommonEventTerminator.h"
#include "liveops/events/core/common/StartConditions.h"
#include "platform/app/IJexoAppController.h"
#include "tests/support/CountedGate.h"
#include "tests/support/Player.h"

namespace vellicor::events {
namespace {

using platform::JexoSessionState;
using testing::ElementsAre, testing::IsEmpty;

constexpr uint32_t Hour = 3600, Day = 24 * Hour;

// It is 10:00 on a device that is three hours ahead of UTC.
struct EventTimesTest : testing::Test {
    const DateTime Begin{2026, 3, 14, 10};
    // This counts the local clock reading as Unix seconds without taking off the offset. In UTC it
    // is 07:00, so the matching UTC threshold is Now - 3 * Hour.
    const uint32_t Now = ToUnixTimestamp(Begin);
    tests::Player Device{{.Scale = 0.1f, .Date = Begin, .UtcOffset = {3, 0, 0}}};

    struct Alarm : Object {
        int Rings = 0;
        void Ring() { ++Rings; }
    };
    std::shared_ptr<Alarm> Bell = std::make_shared<Alarm>();

    // The delay counts from Begin, not from the device's present time: RingIn(60) after Pass(59)
    // is due one second later.
    EventsTimerBehaviour::Timer RingIn(double seconds) {
        return EventsTimerBehaviour::SetupTimer(Begin.AddSeconds(seconds), Bell.get(), &Alarm::Ring);
    }
    void Pass(double seconds) {
        Device.Skip(seconds);
        Device.Frames(2);
    }
};

TEST_F(EventTimesTest, ATimerFiresOnceAtItsDateUnlessItIsStoppedOrItsOwnerIsGone) {
    // A date in the past rings inside the call and gives back no timer; no frame has run when the
    // next line counts.
    EXPECT_FALSE(RingIn(-1));
    EXPECT_EQ(Bell->Rings, 1);
    // The same date, owner and method give the same timer, so these two calls add one ring, not
    // two.
    EXPECT_EQ(RingIn(60), RingIn(60));
    EventsTimerBehaviour::Timer stopped = RingIn(30);
    EventsTimerBehaviour::StopTimer(stopped);
    // The owner is a temporary that dies with this statement. The callback must stay silent at
    // second 30 although the Bell it captures is still alive.
    EventsTimerBehaviour::SetupTimer(Begin.AddSeconds(30), std::make_shared<Object>().get(), [&] { Bell->Ring(); });
    Pass(59);
    EXPECT_EQ(Bell->Rings, 1);
    Pass(1);
    Device.SetFocus(false);
    Pass(60);
    EXPECT_EQ(Bell->Rings, 2);
}

TEST_F(EventTimesTest, TimersFollowAClockThatIsSet) {
    EventsTimerBehaviour::Timer second;
    // This is due at the same moment as second and has to run before it. The capture is by
    // reference because second gets its value only on the next line.
    EventsTimerBehaviour::SetupTimer(Begin.AddHours(1), Bell.get(), [&] { EventsTimerBehaviour::StopTimer(second); });
    second = RingIn(Hour);
    RingIn(2 * Hour);
    RingIn(5 * Hour);
    Device.SetDate(Begin.AddHours(3));
    Device.SetFocus(false);
    Device.Frame();
    // The jump makes the timers of hours 1 and 2 due together. The first stops second, so the
    // single ring comes from hour 2.
    EXPECT_EQ(Bell->Rings, 1);

    Device.SetDate(Begin);
    // Going back does not revive timers that have fired. Hours 1 to 3 pass again in silence, and
    // the timer of hour 5 still rings at its date.
    Pass(3 * Hour);
    EXPECT_EQ(Bell->Rings, 1);
    Pass(2 * Hour);
    EXPECT_EQ(Bell->Rings, 2);
}

TEST_F(EventTimesTest, TheTerminatorFiresItsDelayAfterTheFinish) {
    const auto terminator = std::make_shared<CommonEventTerminator>(2 * Day);
    terminator->Initialize([&] { Bell->Ring(); });
    EXPECT_FALSE(terminator->ForceCheck());
    // In 32 bits this finish plus the delay would wrap to 172799, a date long past, and the
    // terminator would fire at once.
    EXPECT_FALSE(terminator->Launch(UINT32_MAX));
    // The finish was a day ago and the delay is two days, so the end is due at Now + Day.
    EXPECT_FALSE(terminator->Launch(Now - Day));
    Pass(Day - 10);
    EXPECT_FALSE(terminator->ForceCheck() || terminator->IsTerminated());
    Pass(10);
    EXPECT_TRUE(terminator->IsTerminated());
    // This end is already past, so Launch says so at once, but the callback does not run a second
    // time.
    EXPECT_TRUE(terminator->Launch(Now - 3 * Day));
    EXPECT_EQ(Bell->Rings, 1);
}

struct ConditionsHost : IEventsAdapterLevels, platform::IJexoAppInfo, engagement::IGradualController {
    struct TutorialState : IEventsAdapterTutorial {
        bool IsTutorialCompleted() override { return false; }
    };
    std::shared_ptr<TutorialState> Tutorial = std::make_shared<TutorialState>();
    std::shared_ptr<tests::CountedGate> Gradual;
    int Session = 2;

    uint32_t CompletedLevelsCount() override { return 4; }
    int GetSegment() override { return 0; }
    int GetSegmentationParameter(uint32_t) override { return 0; }
    uint32_t GetActiveVariant(uint32_t) override { return 0; }
    void RequestLevelStart(const EventPlayRequest&) override {}
    int SessionNumber() override { return Session; }
    int SessionNs() override { return 0; }
    std::string Qorv() override { return {}; }
    std::string InstallationId() override { return {}; }
    std::string AdvertisingId() override { return {}; }
    // This is only 35 hours before Begin, yet a Days value of 2 is already met: days go by the
    // calendar, not by full 24 hours.
    DateTime InstallDate() override { return {2026, 3, 12, 23}; }
    bool IsControllerActive() const override { return Gradual != nullptr; }
    Ref<engagement::IGradualPersonalController> TryGetGradualPersonalController(uint32_t, uint32_t) override {
        return Gradual;
    }
};

struct EventConditionsTest : EventTimesTest {
    enum : uint32_t { DateLocal = 1, DateUtc, Levels, Sessions, Tutorial, Days, Impossible = 100 };
    std::shared_ptr<ConditionsHost> Host = std::make_shared<ConditionsHost>();
    SubControllerStartConditions Maker;

    EventConditionsTest() { Maker.Initialize(Host, Host->Tutorial, Host, Host); }

    std::shared_ptr<CommonEventStartConditions> Started(const EventConditions& conditions, bool useGradual = false) {
        const auto set = std::make_shared<CommonEventStartConditions>(Maker.GetConditions(conditions, useGradual));
        // The handler must be in place before Start, since a set with nothing to wait for reports
        // during that call.
        set->Reached.Add(Bell, &Alarm::Ring);
        set->Start();
        return set;
    }
};

TEST_F(EventConditionsTest, EachKindIsMetAtOnceOrNot) {
    // The unknown kind 77 holds nothing back, while Impossible blocks even beside a met condition.
    // UINT32_MAX must stay unmet; read as a signed number it would be -1 and pass.
    const std::pair<EventConditions, bool> cases[] = {
        {{}, true},
        {{{77, 1}}, true},
        {{{DateLocal, Now}}, true},
        {{{DateLocal, Now + 1}}, false},
        {{{DateUtc, Now - 3 * Hour}}, true},
        {{{DateUtc, Now - 3 * Hour + 1}}, false},
        {{{Levels, 4}, {Sessions, 2}}, true},
        {{{Levels, 5}}, false},
        {{{Sessions, UINT32_MAX}}, false},
        {{{Days, 2}}, true},
        {{{Days, 3}}, false},
        {{{Days, UINT32_MAX}}, false},
        {{{DateLocal, Now}, {Impossible, 0}}, false},
    };
    for (const auto& [conditions, isMet] : cases) {
        EXPECT_EQ(Started(conditions)->IsReached(), isMet) << testing::PrintToString(conditions);
    }
}

TEST_F(EventConditionsTest, ASetWaitsForTheLastOfItsConditions) {
    const auto set = Started(
        {{DateLocal, Now + Hour}, {DateUtc, Now - 4 * Hour}, {Levels, 6}, {Sessions, 3}, {Tutorial, 0}, {Days, 3}});
    // The UTC threshold, 06:00, is 09:00 on the device. That is the date given, not the 11:00 of
    // the local threshold.
    EXPECT_EQ(set->TryGetStartDate(), Begin.AddHours(-1));
    const auto levels = Started({{Levels, 6}}), sessions = Started({{Sessions, 3}});
    Host->CompletedLevelsCountChanged(5);
    Host->Session = 3;
    // The session number is already 3, but only the started state makes the condition look at it.
    Host->SessionStateChanged(JexoSessionState::merged);
    EXPECT_FALSE(levels->IsReached() || sessions->IsReached());

    Host->CompletedLevelsCountChanged(6);
    Host->SessionStateChanged(JexoSessionState::started);
    Host->Tutorial->TutorialCompleted();
    Pass(21 * Hour - 10);
    EXPECT_FALSE(set->IsReached());
    Pass(10);  // 07:00 on the third day after the installation
    EXPECT_TRUE(set->IsReached());
    EXPECT_EQ(Bell->Rings, 3);
    // Conditions that are met must have left the host's signals.
    EXPECT_TRUE(Host->CompletedLevelsCountChanged.Empty() && Host->SessionStateChanged.Empty());
}

TEST_F(EventConditionsTest, ARestartForgetsTheOldConditions) {
    const auto set = Started({{DateLocal, Now + 10}, {Levels, 5}});
    // Level 5 and the tenth second would have met the old conditions, but they no longer count.
    set->Restart(Maker.GetConditions({{Levels, 9}}));
    Host->CompletedLevelsCountChanged(5);
    Pass(20);
    EXPECT_FALSE(set->IsReached() || set->TryGetStartDate());
    set->Restart({});
    // The empty list before this was met at once. A set that has been reached stays so, even when
    // restarted with something impossible.
    set->Restart(Maker.GetConditions({{Impossible, 0}}));
    EXPECT_TRUE(set->IsReached());
    EXPECT_EQ(Bell->Rings, 1);
}

TEST_F(EventConditionsTest, AGradualLaunchTakesThePlaceOfTheLevels) {
    CommonEventGradualLaunch open(Host, 111, 1), gated(Host, 111, 2);
    open.Start();
    EXPECT_TRUE(open.IsBannerCanShow() && open.IsReached() && !open.IsConditionsExist());
    // Without an active controller the level condition stays in force, even when a gradual launch
    // is asked for.
    EXPECT_FALSE(Started({{Levels, 9}}, true)->IsReached());

    Host->Gradual = std::make_shared<tests::CountedGate>(2, 5, 3);
    EXPECT_FALSE(Started({{Levels, 9}})->IsReached());
    EXPECT_TRUE(Started({{Levels, 9}}, true)->IsReached());
    // gated was built before there was a gate, so the controller is looked up no earlier than
    // Start.
    gated.Start();
    Host->Gradual->Reach(3);
    EXPECT_TRUE(gated.IsBannerCanShow() && !gated.IsReached());
    EXPECT_EQ(gated.GetConditionCount(0).TargetValue, 5u);
    // There is one condition only; an index past it gives zero.
    EXPECT_EQ(gated.GetConditionCount(1).TargetValue, 0u);
    gated.OnReached.Add(Bell, &Alarm::Ring);
    Host->Gradual->Reach(5);
    EXPECT_EQ(Bell->Rings, 2);
}

}  // namespace
}  // namespace vellicor::events

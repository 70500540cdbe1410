/*
 * Two layers are exercised: the formatter alone, through a table of spans and options, and the
 * Countdown control that shows its text while frames pass. The control is made from its template,
 * started with a target time and then driven by the player, whose date can be moved ahead, or by a
 * clock handed in by the test. Counters attached to its events show how often it rewrote its label
 * or reported its end.
 */
#include "tests/ui/controls/KitFixture.h"
#include "ui/controls/Countdown.h"

namespace vellicor::ui {
namespace {

using CountdownTest = KitFixture;

TEST_F(CountdownTest, WritesTheTwoLargestUnits) {
    using Options = CountdownFormatter::Options;
    // The empty first key leaves no unit for days, so 25 hours stay "25h" instead of becoming a
    // day and an hour. From one minute on the text is in hours: 1 minute gives "0h 01m", while 59
    // seconds still give "0m 59s".
    const Options goals{.Keys = {"", "um_timer_h", "um_timer_m", "um_timer_s"}, .HoursFrom = {0, 1, 0}};
    // Rounding acts only below one minute: 7.5 s reads 08, and 59.7 s carries over to "1m 00s",
    // but 1 min 7.9 s is cut to 07.
    const Options rounding{.RoundsLastMinute = true};
    // Without options fractions are cut and the second unit is padded to two digits. Zero still
    // has a text, whereas a negative span gives an empty one.
    const struct {
        TimeSpan Left;
        const char* Text;
        Options With{};
    } cases[] = {
        {{2, 3, 59, 59}, "2d 03h"},
        {{24, 0, 0}, "1d 00h"},
        {{23, 59, 59}, "23h 59m"},
        {{1, 0, 0}, "1h 00m"},
        {{0, 0, 9, 7, 900}, "9m 07s"},
        {{}, "0m 00s"},
        {TimeSpan(-1), ""},
        {{25, 10, 0}, "25h 10m", goals},
        {{0, 1, 0}, "0h 01m", goals},
        {{0, 0, 59}, "0m 59s", goals},
        {{0, 0, 0, 7, 500}, "0m 08s", rounding},
        {{0, 0, 0, 59, 700}, "1m 00s", rounding},
        {{0, 0, 1, 7, 900}, "1m 07s", rounding},
    };
    for (const auto& c : cases) EXPECT_EQ(CountdownFormatter(c.With).Format(c.Left), c.Text) << c.Left.ToText();
}

TEST_F(CountdownTest, PutsArabicInTheOrderInWhichItIsSeen) {
    Texts().SetLanguage("ar");
    // With the identity as translation the keys themselves land in the text, so the expected
    // strings hold plain letters.
    CountdownFormatter::Options options{.Keys = CountdownFormatter::KeysOf(""), .Translate = std::identity()};
    // Units swap places and each label goes before its number, but the digits within a number keep
    // their order: "03" doesn't become "30".
    EXPECT_EQ(CountdownFormatter(options).Format({2, 3, 0, 0}), Texts().UseHindu() ? "h٠٣ d٢" : "h03 d2");
    options.AllowsHinduDigits = false;
    EXPECT_EQ(CountdownFormatter(options).Format({2, 3, 0, 0}), "h03 d2");
}

TEST_F(CountdownTest, RewritesItsLabelOnlyForOtherNumbersOrAnotherLanguage) {
    auto* countdown = Make<Countdown>("ui/countdown");
    int updates = 0;
    countdown->TextUpdated.AddCall(countdown, [&] { ++updates; });
    // The spare 30 minutes keep the shown hour at 03 while 2.1 seconds pass, so later ticks find
    // the same numbers and write nothing.
    countdown->StartTimer(DateTime::Now() + TimeSpan(5, 3, 30, 0));
    player.Seconds(2.1);
    EXPECT_EQ(countdown->Label->GetText(), "5d 03h");
    EXPECT_EQ(updates, 1);

    // The label follows the language at once, without a frame in between. This is the second and
    // last update.
    Texts().SetLanguage("ru");
    EXPECT_EQ(countdown->Label->GetText(),
              "5" + Texts().GetValueByKey("um_timer_d") + " 03" + Texts().GetValueByKey("um_timer_h"));
    EXPECT_FLOAT_EQ(countdown->Width(), countdown->Label->PreferredWidth() + countdown->AdditionalWidth);

    // After the stop the control must ignore a change of language, so the count stays at 2.
    countdown->StopTimer(false);
    Texts().SetLanguage("en");
    EXPECT_EQ(updates, 2);
}

TEST_F(CountdownTest, EndsAsItWasToldAndSaysSoOnce) {
    using enum CountdownEnd;
    const struct {
        CountdownEnd End;
        const char* Text;
        bool IsShown, IsRunning;
    } cases[] = {{ZerosThenHide, "0m 00s", false, false},
                 {Zeros, "0m 00s", true, false},
                 {Empty, "", true, false},
                 {Hide, "", false, false},
                 {TickOn, "", true, true}};
    // One control serves all cases, so each start must also bring back a node that the case before
    // has hidden.
    auto* countdown = Make<Countdown>("ui/countdown");
    int ends = 0;
    countdown->Finished.AddCall(countdown, [&] { ++ends; });
    for (const auto& c : cases) {
        SCOPED_TRACE(EnumName(c.End));
        countdown->StartTimer(DateTime::Now().AddSeconds(100), c.End);
        EXPECT_TRUE(countdown->GetNode()->Active());
        // Five minutes jump past the 100-second target at once. The control then gets 2.2 seconds
        // to notice it.
        player.SetDate(DateTime::Now().AddMinutes(5));
        player.Seconds(2.2);
        EXPECT_EQ(countdown->Label->GetText(), c.Text);
        EXPECT_EQ(countdown->GetNode()->Active(), c.IsShown);
        EXPECT_EQ(countdown->IsRunning(), c.IsRunning);
        // Resets the count for the next case. TickOn runs on past its end and still has to report
        // it just once.
        EXPECT_EQ(std::exchange(ends, 0), 1);
    }
}

TEST_F(CountdownTest, GoesByTheClockThatItWasGivenAndMayBeDestroyedByItsEnd) {
    auto* countdown = Make<Countdown>("ui/countdown");
    DateTime server(2030, 1, 1);
    // From here the time left is counted from this variable, so the test's real date has no
    // influence on the 90 minutes.
    countdown->Initialize(nullptr, [&] { return server; });
    countdown->StartTimer(server.AddMinutes(90));
    EXPECT_EQ(countdown->Label->GetText(), "1h 30m");

    Ref<Countdown> watched = countdown;
    // The handler destroys the control while the control is still raising its event, so nothing
    // after that call may touch its members.
    countdown->Finished.AddCall(countdown, [&] { countdown->GetNode()->DestroyNow(); });
    server = server.AddDays(1);
    player.Seconds(2.2);
    EXPECT_FALSE(watched);
}

}  // namespace
}  // namespace vellicor::ui

/*
 * Checks which reminders the game leaves with the device, when they are due and which text they
 * carry. Each test starts a whole game at a chosen local time, takes the focus away or stops it,
 * and reads the device's notification file back as lines of time and title. Losing the focus or
 * closing schedules the reminders; coming back or starting again cancels them. Time moves when a
 * test skips it, so due dates days ahead can be reached.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/di/ProjectContext.h"
#include "engine/Files.h"
#include "host/modules/NotificationsModule.h"
#include "levels/model/MainModel.h"
#include "retention/notifications/VellicorNotificationsController.h"
#include "savedata/player/NotificationsDataController.h"
#include "tests/support/Files.h"
#include "tests/support/Game.h"

namespace vellicor::retention {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

const std::string Daily1 = "A picture is waiting", Daily2 = "Time for a little calm", Daily3 = "Something is missing…";
const std::string Unfinished = "Your picture isn’t finished yet", Evening = "A picture for the evening";
const std::string Last = "We miss you";

struct NotificationsTest : testing::Test {
    // The file holds Unix seconds. Pending() adds this offset, so that its lines can be compared
    // with the local start times.
    static constexpr TimeSpan UtcOffset{-5, 0, 0};
    std::unique_ptr<tests::GamePlayer> Player;

    void StartAt(DateTime date) {
        // The old game has to be gone before the next one is built; without this line, the new one
        // would be created while the old one still runs.
        Player = nullptr;
        Player = std::make_unique<tests::GamePlayer>(
            tests::Player::Setup{.Scale = 0.25f, .Date = date, .UtcOffset = UtcOffset});
        Player->WaitForScreen("game_screen");
    }
    void Restart() {
        Player->Restart();
        Player->WaitForScreen("game_screen");
    }
    static VellicorNotificationsController& Controller() {
        return *ProjectContext::GetInstance<VellicorNotificationsController>();
    }
    std::string File() const { return Player->DataFolder() / "device/notifications.json"; }

    // Returns the local time and the title of each notification in the device's file.
    std::vector<std::string> Pending() const {
        std::vector<std::string> lines;
        // No file counts as an empty list, so tests see no difference between a file never written
        // and one without entries.
        if (!std::filesystem::exists(File())) return lines;
        for (const auto& pending : FromJson<std::vector<host::PendingNotification>>(tests::ReadText(File()))) {
            lines.push_back((DateTime::FromUnixSeconds(pending.Time) + UtcOffset).Format("MM-dd HH:mm ") +
                            pending.Title);
        }
        return lines;
    }
    std::vector<std::string> Leave() {
        // Focus is given first, so that taking it away is a change even when the game didn't have
        // it. The frame lets the scheduling happen before the file is read.
        Player->SetFocus(true);
        Player->SetFocus(false);
        Player->Frame();
        return Pending();
    }
};

TEST_F(NotificationsTest, TheTimesOfTheFirstDayAvoidTheNight) {
    // The reminder about the picture comes 3 hours after the start, 13:40 giving 16:40, and is
    // left out when that is 23:00 or 01:30. The daily ones follow after 1, 2, 4, 7, 14 and 21 days
    // at the starting time, but a start at 8:15 or 22:30 moves them to the evening. In these two
    // cases none comes on 03-02, yet 03-03 has the second text, so the turn goes on.
    const struct {
        DateTime Start;
        std::vector<std::string> Expected;
    } cases[] = {
        {{2026, 3, 1, 13, 40, 20},
         {"03-01 16:40 " + Unfinished, "03-02 13:40 " + Daily1, "03-02 19:39 " + Evening, "03-03 13:40 " + Daily2,
          "03-05 13:40 " + Daily3, "03-08 13:40 " + Daily1, "03-15 13:40 " + Daily2, "03-22 13:40 " + Last}},
        {{2026, 3, 1, 8, 15, 20},
         {"03-01 11:15 " + Unfinished, "03-02 19:39 " + Evening, "03-03 18:58 " + Daily2, "03-05 18:58 " + Daily3,
          "03-08 18:58 " + Daily1, "03-15 18:58 " + Daily2, "03-22 19:15 " + Last}},
        {{2026, 3, 1, 20, 0, 20},
         {"03-02 19:39 " + Evening, "03-02 20:00 " + Daily1, "03-03 20:00 " + Daily2, "03-05 20:00 " + Daily3,
          "03-08 20:00 " + Daily1, "03-15 20:00 " + Daily2, "03-22 20:00 " + Last}},
        {{2026, 3, 1, 22, 30, 20},
         {"03-02 19:39 " + Evening, "03-03 18:58 " + Daily2, "03-05 18:58 " + Daily3, "03-08 18:58 " + Daily1,
          "03-15 18:58 " + Daily2, "03-22 19:30 " + Last}},
    };
    // The starts lie 20 seconds into a minute, which leaves about 40 seconds for loading before a
    // printed minute would change.
    for (const auto& [start, expected] : cases) {
        StartAt(start);
        EXPECT_EQ(Leave(), expected) << start.ToText();
    }
}

TEST_F(NotificationsTest, TextsTakeTurnsAndTheFirstDaysRemindersComeOnlyOnItsDate) {
    StartAt({2026, 3, 1, 13, 0, 20});
    Leave();
    Player->SetFocus(true);
    Player->Frame();
    EXPECT_THAT(Pending(), IsEmpty());

    // A finished level changes the text of the 3-hour reminder. The daily texts go on where they
    // stopped: the first Leave used 1, 2, 3, 1, 2, so this one begins with 3.
    ProjectContext::GetInstance<levels::MainModel>()->SetIsLastLaunchedLevelCompleted(true);
    EXPECT_THAT(Leave(),
                testing::IsSupersetOf({"03-01 16:00 Ready for another one?", "03-02 13:00 Something is missing…"}));

    // The last Leave used 3, 1, 2, 3, 1, so Daily2 is next. On the second day neither the 3-hour
    // nor the evening reminder appears.
    Player->Skip(24 * 3600);
    Restart();
    EXPECT_THAT(Leave(), ElementsAre("03-03 13:00 " + Daily2, "03-04 13:00 " + Daily3, "03-06 13:00 " + Daily1,
                                     "03-09 13:00 " + Daily2, "03-16 13:00 " + Daily3, "03-23 13:00 " + Last));

    // The same day and month a year later bring the first day's reminders back.
    Player->SetDate({2027, 3, 1, 13, 0, 20});
    Restart();
    // An index below the range must not stop the scheduling.
    Controller().DataController().SetLastPhraseIndexSRNotif(-7);  // as a damaged save may have it
    EXPECT_THAT(Leave(), testing::IsSupersetOf({"03-01 16:00 " + Unfinished, "03-02 19:39 " + Evening}));
}

TEST_F(NotificationsTest, TheHigherPriorityGetsASecond) {
    StartAt({2026, 3, 1, 13, 0, 20});
    // The handler runs whenever the controller schedules. At 19:39 the quest wins over the evening
    // reminder and over "Lower". At 20:00 "Goals" came first: id 78 is then taken, even for a
    // higher priority, and an equal priority doesn't replace it. The emoji is dropped from the
    // title, but the é stays.
    Controller().ScheduleNotificationsRequest.AddCall(&Controller(), [] {
        const DateTime evening(2026, 3, 2, 19, 39), free(2026, 3, 2, 20);
        Controller().ScheduleEventsCoreNotification(evening, "Quest 🎈é", "", -5, NotificationPriority::EventsCore);
        Controller().ScheduleTodayGoalsNotification({77, "Lower", "", evening});
        Controller().ScheduleTodayGoalsNotification({78, "Goals", "", free});
        Controller().ScheduleEventsCoreNotification(free, "Same id", "", 78, NotificationPriority::EventsCore);
        Controller().ScheduleEventsCoreNotification(free, "Equal", "", 79, NotificationPriority::TodaysGoals);
        Controller().ScheduleTodayGoalsNotification({80, "Past", "", DateTime(2026, 3, 1, 12)});
    });
    auto pending = Leave();
    // One request was due at 12:00, before the start at 13:00; it must not show up as a card in
    // the game.
    EXPECT_FALSE(Player->TryFind("Notification/Card"));
    std::erase_if(pending, [](const std::string& line) { return !line.starts_with("03-02"); });
    EXPECT_THAT(pending, ElementsAre("03-02 13:00 " + Daily1, "03-02 19:39 Quest é", "03-02 20:00 Goals"));
}

TEST_F(NotificationsTest, WithoutPermissionNothingIsScheduled) {
    StartAt({2026, 3, 1, 13});
    Player->GetScenario().Answers["Notifications"] = false;
    Player->Stop();
    // Stopping may have written reminders from the first run, when the answer was not yet false.
    // They are removed, so that an empty list speaks for the second run.
    std::filesystem::remove(File());
    Player->Start();
    Player->WaitForScreen("game_screen");
    Controller().ScheduleTodayGoalsNotification({1, "Goals", "", DateTime(2026, 3, 2)});
    EXPECT_THAT(Leave(), IsEmpty());
}

TEST_F(NotificationsTest, OneThatFallsDueWhileMinimisedWaitsForThePlayer) {
    StartAt({2026, 3, 1, 13});
    // Taken before the window shrinks to 0 by 0, to restore it later.
    const Vec2 size = Player->ScreenSize();
    Leave();
    Player->Resize(0, 0);
    // One minute before the 3-hour reminder is due. The 120 seconds below lead one minute past it.
    Player->Skip(3 * 3600 - 60);
    Player->Frame();
    EXPECT_FALSE(Player->TryFind(Unfinished));
    Player->Skip(120);
    Player->Seconds(8);
    // The due one has left the eight in the file. The 8 seconds are longer than the 5 + 2 in which
    // the card comes and goes below, so it must have waited for the window.
    EXPECT_THAT(Pending(), SizeIs(7));

    Player->Resize(static_cast<int>(size.x), static_cast<int>(size.y));
    Player->SetFocus(true);
    Player->Seconds(5);
    EXPECT_LT(Player->Bounds(Player->Find(Unfinished)).MaxY(), size.y);
    Player->Seconds(2);
    EXPECT_FALSE(Player->TryFind(Unfinished));
}

TEST_F(NotificationsTest, ClosingSchedulesThemAndTheNextRunCancelsThem) {
    StartAt({2026, 3, 1, 13});
    Player->Stop();
    EXPECT_THAT(Pending(), SizeIs(8));
    // 13:00 plus 30 hours is 19:00 on 03-02. The further hour after the start passes 19:39, when
    // the evening reminder would have shown a card if it had not been cancelled.
    Player->Skip(30 * 3600);
    Player->Start();
    Player->WaitForScreen("game_screen");
    Player->Skip(3600);
    Player->Seconds(1);
    EXPECT_FALSE(Player->TryFind("Notification/Card"));
    EXPECT_THAT(Pending(), IsEmpty());

    // Stopping writes the file, so it has to come before the damage. The next start reports the
    // unreadable file and goes on, and leaving schedules as usual.
    Player->Stop();
    WriteWholeFile(File(), BytesOf(R"([{"Id": "garbage)"));
    Player->Start();
    Player->WaitForScreen("game_screen");
    EXPECT_THAT(Player->Mistakes, HasSubstr("notifications.json is unreadable"));
    EXPECT_THAT(Leave(), Contains(HasSubstr(Last)));
}

}  // namespace
}  // namespace vellicor::retention

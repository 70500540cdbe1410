/*
 * Supplies the fixture that the daily interface tests derive from or alias. It starts a simulated
 * player, waits for the gallery and offers shortcuts into the calendar. Window, Page, Day,
 * Selected and Cup need an open calendar and resolve it at the time of the call, so a reference
 * taken from them should not be kept across a page turn.
 */
#pragma once

#include "engine/Scenes.h"
#include "liveops/daily/DailyChallengeSettings.h"
#include "liveops/daily/ui/calendar/DailyChallengeCalendarWindow.h"
#include "tests/liveops/daily/DailyTest.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::daily {

// Component types that a test defines itself have to be in the registry before their tags are used
// in the XML.
inline std::shared_ptr<Template> SampleTemplate(std::string_view xml) {
    const std::string name = "sample";
    return Template::Load({name, xml, App().GetAssets(), name, App().GetAssets().Registry()});
}

// The gallery on 14 March 2026. January's cup is won, February lacks its 17th, and March its 5th, 10th, 13th and 14th.
class CalendarTest : public testing::Test {
protected:
    using Fault = services::Fault;
    using Texts = std::vector<std::string>;

    explicit CalendarTest(const char* device = "phone", const char* language = "en")
        : Player({.Scenario = "daily-challenge", .Device = device, .Scale = 0.4f, .Languages = {language}}) {
        WaitForGallery();
    }

    void WaitForGallery() {
        Player.WaitForScreen("gallery_screen");
        Player.Seconds(1);
    }
    // Returns as soon as the window exists, while it may still be moving; OpenAndSettle adds the
    // wait for that.
    void OpenCalendar(const OpenCalendarOptions& options = {.ResetSelectedMonth = true}) {
        Daily().Ui().OpenCalendar(ShowCalendarPlacement::start_screen, options);
        Player.WaitUntil("the calendar", [] { return App().GetScenes().Find<DailyChallengeCalendarWindow>(); });
    }
    void OpenAndSettle() {
        OpenCalendar();
        Player.Seconds(0.5);
    }
    void Turn(const char* arrow) {
        Player.Tap(std::string("Top/") + arrow);
        Player.Seconds(0.3);
    }

    static services::Server& Server() { return services::Server::Current(); }
    static ui::WindowsManager& Windows() { return *ProjectContext::GetInstance<ui::WindowsManager>(); }
    static std::string TopScreen() { return Windows().GetTop()->ScreenId(); }
    static DailyChallengeCalendarWindow& Window() {
        return *Ref(App().GetScenes().Find<DailyChallengeCalendarWindow>());
    }
    static DailyChallengeCalendarMonthBehaviour& Page() { return *Ref(Window().Pager().FocusedPage()); }
    // Days are counted from 1 here and from 0 in the list.
    static DailyChallengeCalendarDayAbstractBehaviour& Day(int day) { return *Page().Days().at(day - 1); }
    static std::string Selected() { return Page().SelectedDay().Data().Date.Format("MM-dd"); }
    static Image& Cup() { return Page().GetInChildren<DailyChallengeCupImage>()->Picture(); }

    // Sent is built from Player, so Player has to be declared first.
    tests::GamePlayer Player;
    tests::SentEvents Sent{Player};
};

}  // namespace vellicor::daily

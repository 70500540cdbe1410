/*
 * Defines steps that change the world around the game: its clock, its focus, its window, the
 * desktop's answers and the configuration. Changes meant to outlast a restart are written to the
 * tour's scenario; those that the running game must notice also go to the host's device. Time is
 * skipped in seconds, either with the game closed or between two frames.
 */
#include "engine/TextForms.h"
#include "engine/platform/Window.h"
#include "host/DesktopHost.h"
#include "tests/support/ComeBack.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

constexpr double SecondsAnHour = 3600, SecondsADay = 24 * SecondsAnHour;

void LetDaysPass(Tour& tour, StepValue days) {
    tour.Stop();
    tour.Skip(NumberOf(days) * SecondsADay);
    tour.Start();
}

// Here the game stays open, and the frame after the skip is the first to see the gap: 1.5 hours
// are 5400 seconds.
void LetHoursPass(Tour& tour, StepValue hours) {
    tour.Skip(NumberOf(hours) * SecondsAnHour);
    tour.Frame();
}

void StayAway(Tour& tour, StepValue seconds) {
    // Has to be read before the window shrinks to nothing, since it is the size to return to.
    const Vec2 size = tour.ScreenSize();
    tour.SetFocus(false);
    tour.Resize(0, 0);
    tour.Skip(NumberOf(seconds));
    tour.Resize(static_cast<int>(size.x), static_cast<int>(size.y));
    // Nothing above gives the focus back; the rest of the return is left to ComeBack.
    ComeBack(tour);
}

void ResizeStep(Tour& tour, StepValue value) {
    Vec2 size;
    if (!TextForm<Vec2>::Parse(value, size)) throw std::invalid_argument("it needs a width and a height");
    tour.Resize(static_cast<int>(size.x), static_cast<int>(size.y));
}

void ChangeAnswers(Tour& tour, StepValue json) {
    const JsonValue patch = JsonValue::Parse(json);
    // The running device is changed at once, and the scenario gets the same patch to keep it.
    host::DesktopHost::Running().GetDevice().ChangeSettings(patch);
    tour.GetScenario().Answers.Patch(patch);
}

void ChangeConfiguration(Tour& tour, StepValue json) {
    tour.GetScenario().Configuration.Patch(JsonValue::Parse(json));
}

// Patches the scenario first, as the step for the next start does, and then the running device.
void UpdateConfiguration(Tour& tour, StepValue json) {
    ChangeConfiguration(tour, json);
    host::Device& device = host::DesktopHost::Running().GetDevice();
    device.Configuration().Patch(JsonValue::Parse(json));
    JsonValue message;
    // The game is sent the whole configuration after the patch, not the patch alone, and as text
    // inside the message.
    message["config"] = device.Configuration().ToText();
    device.ToGame().SendJson("EConfigReceived", message);
    tour.Frames(2);
}

const Steps DeviceSteps(
    "The device and its clock",
    {
        {"restart", "closes the game and opens it again", [](Tour& tour, StepValue) { tour.Restart(); }},
        {"kill", "the same, with only what is on the disk at this moment",
         [](Tour& tour, StepValue) { tour.KillAndRestart(); }},
        {"days=COUNT", "closes the game and opens it so many days later; 0.5 is twelve hours", LetDaysPass},
        {"hours=COUNT", "so many hours pass between two frames", LetHoursPass},
        {"away=SECONDS", "the game is in the background for so long", StayAway},
        {"clock=DATE", "the user sets the device's clock",
         [](Tour& tour, StepValue date) { tour.SetDate(DateTime::Parse(date)); }},
        {"turn", "turns the device by a quarter", [](Tour& tour, StepValue) { tour.Turn(); }},
        {"resize=WIDTH,HEIGHT", "resizes the window, in pixels", ResizeStep},
        {"answers=JSON", "changes the desktop's answers from now on: {\"Online\": false}", ChangeAnswers},
        {"configuration=JSON", "changes the configuration from the next start on", ChangeConfiguration},
        {"configuration-now=JSON", "changes it and tells the running game", UpdateConfiguration},
    });

}  // namespace
}  // namespace vellicor::tests

/*
 * Defines the steps that let time pass or check what the game shows, sends and logs. Most of them
 * hand the tour a description and a condition, and the tour checks the condition within a limit of
 * frames. The conditions look everything up again at each check, so they follow nodes and log text
 * that change meanwhile.
 */
#include <algorithm>

#include "app/navigation/ScreenManager.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Files.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

// One function makes four steps: IsThere says which way the check goes, and Frames how long it may
// take, with 0 for this moment only. With one match, empty() is false, so the condition holds for
// IsThere and fails without it.
template <bool IsThere, int Frames>
void ExpectPresence(Tour& tour, StepValue what) {
    tour.Expect((IsThere ? "'" : "no '") + what + "'", [&] { return tour.Matches(what).empty() != IsThere; }, Frames);
}

// Words are compared in English only: in other languages, any text will do.
void ExpectReading(Tour& tour, StepValue value) {
    const auto parts = SplitValue(value);
    const std::string &what = parts.first, &wanted = parts.second;
    auto reads = [&](Node* node) {
        const std::string text = Player::ReadableText(*node);
        return tour.IsInEnglish() ? text == wanted : !text.empty();
    };
    tour.Expect("'" + what + "' to read '" + wanted + "'", [&] {
        const std::vector<Node*> places = tour.Matches(what);
        // A shown node counts if it reads right and is inside any of the matches, so the text may
        // sit deeper than the thing that was named.
        return std::ranges::any_of(tour.Shown(), [&](Node* node) {
            return reads(node) && std::ranges::any_of(places, [&](Node* place) { return node->IsInside(place); });
        });
    });
}

void ExpectScreen(Tour& tour, StepValue id) {
    try {
        tour.Expect("the screen " + id, [&] { return app::ScreenManager::ActualScreenId() == id; });
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(error.what() + ("; it is " + app::ScreenManager::ActualScreenId()));
    }
}

void ExpectSent(Tour& tour, StepValue text) {
    // The whole log is searched at each check, so an event logged before this step began counts
    // too.
    const std::string log = tour.DataFolder() / "device/analytics.log";
    tour.Expect("an analytics event with '" + text + "'",
                [&] { return ReadText(log).find(text) != std::string::npos; });
}

const Steps ExpectSteps(
    "Waiting and expecting",
    {
        {"wait=SECONDS", "lets the game run", [](Tour& tour, StepValue seconds) { tour.Seconds(NumberOf(seconds)); }},
        {"for=WHAT", "waits until it is there", ExpectPresence<true, Tour::Patience>},
        {"gone=WHAT", "waits until it is not", ExpectPresence<false, Tour::Patience>},
        {"expect=WHAT", "it is there at this moment", ExpectPresence<true, 0>},
        {"absent=WHAT", "it is not there at this moment", ExpectPresence<false, 0>},
        {"reads=WHAT:TEXT", "waits until it, or a text inside it, reads exactly so", ExpectReading},
        {"screen=ID", "waits for the screen of this id, such as gallery_screen", ExpectScreen},
        {"sent=TEXT", "waits until the device's analytics log holds this text", ExpectSent},
        {"logged=TEXT", "announces an error or warning in the log, which must come at some time in the tour",
         [](Tour&, StepValue text) { ExpectLogged(text); }},
    });

}  // namespace
}  // namespace vellicor::tests

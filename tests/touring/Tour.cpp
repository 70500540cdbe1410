/*
 * Plays script steps against the running game. TakeLine splits a line into name and value and runs
 * the step, which calls back into the tour to find nodes, wait for them, drag lists or take
 * pictures. The waits for nodes go through AwaitStill to Expect, which plays one frame after each
 * failed look and throws when its patience ends. The override of Frame also feeds the film.
 */
#include "tests/touring/Tour.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include "engine/Scenes.h"
#include "engine/TextForms.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/Renderer.h"
#include "engine/input/Input.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/ScrollView.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "tests/support/Buttons.h"
#include "tests/support/Presentation.h"
#include "tests/touring/Film.h"
#include "tests/touring/Flaws.h"
#include "tests/touring/Step.h"
#include "tests/touring/Translation.h"

namespace vellicor::tests {

namespace {

// Puts one template on the screen by itself. A template with a CanvasScaler of its own goes
// straight under the root; another needs a canvas and a scaler made for it first.
void ShowTemplate(const std::string& name, const std::string& language) {
    BeginPresentation(language);
    Node* root = App().GetScenes().Root();
    root->AddChild("Camera")->Add<Camera>()->SetBackground({0.984f, 0.961f, 0.918f, 1});  // paper
    auto shown = App().GetAssets().Get<Template>(name);
    if (!shown) throw std::invalid_argument("there is no template " + name);
    if (shown->Prototype().Get<CanvasScaler>()) {
        shown->Instantiate(root)->SetActive(true);
        return;
    }
    Node* canvas = root->AddChild("Canvas");
    canvas->Add<Canvas>();
    canvas->Add<CanvasScaler>();
    Node* node = shown->Instantiate(canvas);
    node->SetActive(true);
    // The windows manager mirrors its windows in the same way.
    if (presentation::LocalizationControllerBase::Instance()->IsArabic()) node->SetScale({-1, 1, 1});
}

// A script that names a template begins with that template in place of its own Begin. The lambda
// holds copies of the name and the first language, so it doesn't depend on the script's lifetime.
// Languages must not be empty.
Player::Setup SetupOf(const Script& script) {
    Player::Setup setup = script.Setup;
    if (!script.Template.empty()) {
        setup.Begin = [name = script.Template, language = setup.Languages.front()] { ShowTemplate(name, language); };
    }
    return setup;
}

// Takes "#2" off the end and returns 2, or returns 0.
size_t TakeOrdinal(std::string& what) {
    // "Close#2" becomes "Close" and gives 2. "Close#", "Close#0" and "Close#2b" give 0 and keep
    // their text, so they are looked for literally, as is a text whose last # is its first
    // character.
    const size_t mark = what.rfind('#');
    if (mark == 0 || mark == what.npos) return 0;
    size_t ordinal = 0;
    const char* end = what.data() + what.size();
    if (std::from_chars(what.data() + mark + 1, end, ordinal).ptr != end || ordinal == 0) return 0;
    what.erase(mark);
    return ordinal;
}

// The screen begins at 0, so on a screen 468 wide an area from -100 to 300 is cut to 0 to 300.
Area PartOnScreen(const Area& area, Vec2 screen) {
    return Area::Of({std::max(area.x, 0.f), std::max(area.y, 0.f)},
                    {std::min(area.MaxX(), screen.x), std::min(area.MaxY(), screen.y)});
}

}  // namespace

// The setup is passed on without a move because the next initializer still reads its first
// language.
Tour::Tour(Setup setup) : GamePlayer(setup), _isInEnglish(setup.Languages.front().starts_with("en")) {
    Frames(2);
}

Tour::Tour(const Script& script) : Tour(SetupOf(script)) {}

// The destructor is defined here because the header only declares Film, and unique_ptr needs the
// whole type to delete it.
Tour::~Tour() = default;

void Tour::Take(const std::vector<std::string>& steps) {
    for (const std::string& step : steps) TakeLine({.Step = step});
}

void Tour::TakeLine(const Script::Line& line) {
    // The note comes before the step runs, so it precedes the frames that the step plays.
    if (_film) _film->Note(line.Step);
    // Only the first equals sign splits, so "type=Zoë = 1" has the value "Zoë = 1". Without one,
    // equals becomes the length of the step and the value stays empty.
    const size_t equals = std::min(line.Step.find('='), line.Step.size());
    const std::string value = equals < line.Step.size() ? line.Step.substr(equals + 1) : "";
    try {
        Steps::Named(line.Step.substr(0, equals)).Take(*this, value);
    } catch (const std::exception& error) {
        // Whatever standard exception a step throws leaves as a runtime_error that begins with the
        // origin, if there is one, and the step: "hints=x: 'x' is no number".
        const std::string origin = line.Origin.empty() ? "" : line.Origin + ": ";
        throw std::runtime_error(fmt::format("{}{}: {}", origin, line.Step, error.what()));
    }
}

// ---- What there is ----

std::vector<Node*> Tour::Matches(const std::string& words) const {
    std::string what = words;
    const size_t ordinal = TakeOrdinal(what);
    const std::vector<Node*> shown = Shown();
    std::vector<Node*> matches;
    auto add = [&](auto matcher) { std::ranges::copy_if(shown, std::back_inserter(matches), matcher); };
    // The three ways to match are tried in turn, each only if those before found nothing. A node's
    // path therefore wins over a text that reads the same, and translations count only in a tour
    // that isn't in English.
    add([&](Node* node) { return HasPathEnd(*node, what); });
    if (matches.empty()) add([&](Node* node) { return ReadableText(*node) == what; });
    if (matches.empty() && !_isInEnglish) add([&](Node* node) { return ShowsTranslationOf(*node, what); });
    if (ordinal == 0) return matches;
    // Ordinals count from 1. "Close#3" with two matches gives an empty list, so a caller that
    // waits goes on waiting.
    return ordinal <= matches.size() ? std::vector{matches[ordinal - 1]} : std::vector<Node*>();
}

std::string Tour::TextsOnScreen() const {
    return fmt::format("the screen reads '{}'", fmt::join(Texts(), "' '"));
}

void Tour::Expect(const std::string& expectation, const std::function<bool()>& holds, int frames) {
    // The condition is checked before the first frame, so one that already holds costs no time.
    // With frames at 0 it is checked once and no frame is played.
    for (int frame = 0; !holds(); ++frame) {
        if (frame == frames) throw std::runtime_error("expected " + expectation + "; " + TextsOnScreen());
        Frame();
    }
}

// Something that bobs for ever counts as still after a while.
Node* Tour::AwaitStill(const std::string& expectation, const std::function<Node*()>& find) {
    // Both counts are in looks, one for each frame that Expect plays. A node that rests away from
    // the origin passes at its seventh look, since the first has no earlier place to compare with.
    // One that keeps moving passes at its ninetieth look in a row.
    constexpr int StillFrames = 6, RestlessFrames = 90;
    Node* node = nullptr;
    Vec2 lastPlace;
    int framesThere = 0, framesStill = 0;
    Expect(expectation, [&] {
        // The node is looked up afresh each time, because the game may replace it while the tour
        // waits. A look that finds none sets both counts back to 0.
        node = find();
        const Vec2 place = node ? Place(node) : Vec2();
        framesThere = node ? framesThere + 1 : 0;
        framesStill = node && place == lastPlace ? framesStill + 1 : 0;
        lastPlace = place;
        return framesStill >= StillFrames || framesThere >= RestlessFrames;
    });
    return node;
}

Node* Tour::Await(const std::string& what) {
    return AwaitStill("'" + what + "'", [&] {
        std::vector<Node*> matches = Matches(what);
        return matches.empty() ? nullptr : matches.front();
    });
}

bool Tour::IsTouchable(Node* node) const {
    return tests::IsTouchable(*this, node);
}

Node* Tour::AwaitTouchable(const std::string& what) {
    constexpr int FramesBetweenDrags = 30;
    int framesInVain = 0;
    // Any match that takes a touch is preferred, so a covered one is passed over. While there are
    // matches but none is touchable, every thirtieth such look drags a list towards the first. The
    // drag plays its own frames inside the condition, and Expect doesn't count them.
    auto find = [&]() -> Node* {
        const std::vector<Node*> matches = Matches(what);
        auto touchable = std::ranges::find_if(matches, [&](Node* node) { return IsTouchable(node); });
        if (touchable != matches.end()) return *touchable;
        if (!matches.empty() && ++framesInVain % FramesBetweenDrags == 0) ScrollTowards(matches.front());
        return nullptr;
    };
    try {
        return AwaitStill("'" + what + "' to take a touch", find);
    } catch (const std::runtime_error& error) {
        const std::vector<Node*> matches = Matches(what);
        // With no match there is no place to test, so the first error goes on unchanged. Otherwise
        // the message adds which node a finger on the first match would meet.
        if (matches.empty()) throw;
        const std::vector<Node*> targets = App().GetInput().TargetsAt(Place(matches.front()));
        throw std::runtime_error(fmt::format("{}; a finger on {} meets {}", error.what(), matches.front()->Path(),
                                             targets.empty() ? "nothing" : targets.front()->Path()));
    }
}

// Bars lie over the ends of many lists, so a node is brought to the middle part.
void Tour::ScrollTowards(Node* node) {
    // Walks up from the node to the nearest list that still has some way to go, and drags it once.
    // AwaitTouchable calls again if that wasn't enough.
    for (Node* above = node->Parent(); above; above = above->Parent()) {
        const auto* list = above->Get<ScrollView>();
        if (!list) continue;
        const Area view = PartOnScreen(Bounds(above), ScreenSize());
        Vec2 way = view.Center() - Place(node);
        // An axis moves only if the list scrolls that way and the node is at least a quarter of
        // the view from its middle. In a view 600 high, a node 200 off is dragged and one 140 off
        // stays.
        if (!list->Horizontal() || std::abs(way.x) < view.width / 4) way.x = 0;
        if (!list->Vertical() || std::abs(way.y) < view.height / 4) way.y = 0;
        // A list with nothing to do or no visible part is skipped, and the search goes on with a
        // list around it.
        if (way == Vec2() || view.width <= 0 || view.height <= 0) continue;
        // A drag on something that covers the list would be a touch that nobody asked for.
        const std::vector<Node*> targets = App().GetInput().TargetsAt(view.Center());
        if (!targets.empty() && targets.front()->IsInside(above)) DragList(above, way);
        return;
    }
}

void Tour::DragList(const Node* list, Vec2 way) {
    const Area view = PartOnScreen(Bounds(list), ScreenSize());
    // The drag is centred on the visible part and covers at most 60% of it, so both ends stay
    // inside. With a view 600 high, a way of 1000 becomes 360 and runs from 180 below the middle
    // to 180 above.
    const Vec2 longest = view.Size() * 0.6f;
    way = {std::clamp(way.x, -longest.x, longest.x), std::clamp(way.y, -longest.y, longest.y)};
    Press(view.Center() - way / 2);
    MoveTo(view.Center() + way / 2, 12);
    Frames(20);
    Release();
}

Vec2 Tour::AwaitPlace(const std::string& place, Node* (Tour::*await)(const std::string&)) {
    Vec2 part;
    // Fractions need a comma and must parse: "0.5,0.9" on a screen of 468 by 1013 is about (234,
    // 912). A plain "12" or a text that merely contains a comma goes to await.
    const bool isFractions = place.find(',') != place.npos && TextForm<Vec2>::Parse(place, part);
    return isFractions ? part * ScreenSize() : Place((this->*await)(place));
}

// ---- Pictures ----

void Tour::TakePicture(const std::string& name) {
    if (OnPicture) {
        OnPicture(name, Look());
    } else {
        App().GetRenderer().Draw();  // errors may hide in the drawing, too
    }
    for (const std::string& flaw : FindFlaws(*this)) {
        auto allows = [&](const std::string& text) { return flaw.find(text) != flaw.npos; };
        // An allowed text excuses each flaw whose message contains it, so a node's name is enough.
        // The rest are collected and not thrown, and the tour goes on.
        if (std::ranges::none_of(_allowedFlaws, allows)) _flaws.push_back(fmt::format("picture '{}': {}", name, flaw));
    }
}

void Tour::SetFilm(std::unique_ptr<Film> film) {
    _film = std::move(film);
}

bool Tour::Frame() {
    // The game's frame comes first, so the film's turn follows what the frame changed.
    const bool goesOn = GamePlayer::Frame();
    if (_film) _film->Frame();
    return goesOn;
}

}  // namespace vellicor::tests

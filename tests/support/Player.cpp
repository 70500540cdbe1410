/*
 * Plays the game as a person would, in a headless application whose clock moves only when the test
 * says so. Input methods post a window event and then run a frame, so the game has had a frame to
 * react before they return. Nodes are found by walking what is shown and then placed on the screen
 * through their camera. The clock, the setup and the data folder outlive a restart, while the
 * application and the fingers on it do not.
 */
#include "tests/support/Player.h"

#include <GLES3/gl3.h>
#include <SDL_keycode.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/Log.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Renderer.h"
#include "engine/platform/Window.h"
#include "engine/text/Text.h"
#include "tests/support/Kill.h"
#include "tests/support/Settle.h"
#include "tests/support/SteppedTime.h"

namespace vellicor::tests {

using engine::WindowEvent;

namespace {

constexpr double FrameSeconds = 1.0 / 60;

Vec2 ToScreen(const Node& node, Vec3 worldPoint) {
    // Nodes outside a canvas are seen by the main camera. Without a camera the world point is
    // taken as the place on the screen.
    const auto* canvas = node.GetInParents<engine::Canvas>();
    const engine::Camera* camera = canvas ? canvas->RootCanvas()->GetCamera() : engine::Camera::Main();
    return camera ? camera->WorldToScreen(worldPoint) : worldPoint.XY();
}

// Visits what a person may see, until the visitor answers false.
template <class Visit>
bool WalkShown(Node& node, const Visit& visit) {
    // Hidden branches answer true, which skips them without ending the walk. False comes only from
    // the visitor, and passes up through all levels.
    if (node.IsDestroyed() || !node.ActiveSelf()) return true;
    if (const auto* group = node.Get<engine::CanvasGroup>(); group && group->Alpha() <= 0) return true;
    if (!visit(node)) return false;
    return std::ranges::all_of(node.Children(), [&](const auto& child) { return WalkShown(*child, visit); });
}

template <class Visit>
void WalkShown(const Visit& visit) {
    engine::Scenes& scenes = engine::App().GetScenes();
    // The persistent root comes second, and not at all if the visitor has already stopped.
    if (WalkShown(*scenes.Root(), visit)) WalkShown(*scenes.PersistentRoot(), visit);
}

}  // namespace

std::filesystem::path Player::BuiltAssets() {
    std::filesystem::path folder = std::filesystem::canonical("/proc/self/exe").parent_path();
    // Climbs from the program's own folder, so the working folder does not matter. The climb ends
    // at the root if no level has assets.
    while (folder.has_relative_path() && !std::filesystem::is_directory(folder / "assets"))
        folder = folder.parent_path();
    return folder / "assets";
}

Player::Player() : Player(Setup{}) {}

Player::Player(Setup setup)
    : _setup(std::move(setup)), _time(std::make_shared<SteppedTime>(_setup.Date, _setup.UtcOffset)) {
    // The folder's parent is the game's, too.
    std::filesystem::create_directory(DataFolder());
    if (_setup.AssetsFolder.empty()) _setup.AssetsFolder = BuiltAssets();
    if (!_setup.StoredData.empty()) {
        // Copies the content into the folder made above. The source is only read, so several
        // players can begin from it.
        std::filesystem::copy(_setup.StoredData, DataFolder(), std::filesystem::copy_options::recursive);
    }
    // Comes last, as the game may read its files at once. It also means that Begin runs before the
    // constructor of a derived class has a body or members to offer.
    Start();
}

Player::~Player() {
    Stop();
}

void Player::Start() {
    engine::ApplicationOptions options;
    options.Device = engine::DeviceProfile::Named(_setup.Device).Scaled(_setup.Scale);
    options.Device.Languages = _setup.Languages;
    options.Headless = true;
    options.DataFolder = DataFolder();
    options.AssetsFolder = _setup.AssetsFolder;
    options.Arguments = _setup.Arguments;
    // The clock is shared with the player, so a new start goes on at the time the last one
    // reached.
    options.Time = _time;
    options.Seed = _setup.Seed;
    _application = std::make_unique<engine::Application>(std::move(options));
    // Nobody looks at most frames: a picture is drawn when it is asked for.
    _application->GetRenderer().SetPaused(true);
    // Listens before Begin, so that mistakes made while starting are noted. Starting again adds to
    // the earlier ones.
    _application->GetLog().Listen([this](const std::string& text, const std::string&, engine::LogKind kind) {
        if (kind != engine::LogKind::Info) Mistakes += text + "\n";
    });
    if (_setup.Begin) _setup.Begin();
}

void Player::Stop() {
    // A finger left over from the old application would make the next Press throw. Stopping twice
    // does no harm, and node pointers from before are dead afterwards.
    _fingers.clear();
    _application.reset();
}

void Player::Restart() {
    Stop();
    Start();
}

void Player::KillAndRestart() {
    const std::filesystem::path left = _folder / "left";
    // Copied before the stop, since a game that closes in an orderly way may still write. The copy
    // then takes the place of the folder.
    CopyAsFound(DataFolder(), left);
    Stop();
    std::filesystem::remove_all(DataFolder());
    std::filesystem::rename(left, DataFolder());
    Start();
}

bool Player::Frame() {
    Settle();
    // Each frame lasts a sixtieth of a second of game time, however long the machine takes for it.
    _time->Pass(FrameSeconds);
    return _application->Frame();
}

void Player::Frames(int count) {
    for (int i = 0; i < count; ++i) Frame();
}

void Player::Seconds(double seconds) {
    // Rounds to the nearest frame: 1.5 seconds are 90 frames, and 0.005 seconds are none.
    Frames(static_cast<int>(std::lround(seconds / FrameSeconds)));
}

void Player::Skip(double seconds) {
    // No frame runs here, so the next one finds the whole time gone at once.
    _time->Pass(seconds);
}

void Player::SetDate(DateTime local) {
    _time->SetLocal(local);
}

void Player::WaitUntil(const std::string& what, const std::function<bool()>& holds, int frames) {
    // Checked before each frame and once more after the last. A condition that holds already costs
    // no frame, and 0 frames is a plain check.
    for (int i = 0; i < frames; ++i) {
        if (holds()) return;
        Frame();
    }
    if (!holds()) throw std::runtime_error("waited " + std::to_string(frames) + " frames in vain for " + what);
}

Node* Player::WaitFor(const std::string& pathOrText, int frames) {
    WaitUntil(
        "'" + pathOrText + "'", [&] { return TryFind(pathOrText) != nullptr; }, frames);
    return Find(pathOrText);
}

Node* Player::TryFind(std::string_view pathOrText) const {
    Node* byPath = nullptr;
    Node* byText = nullptr;
    WalkShown([&](Node& node) {
        // The first matching text is only remembered, as a path found later goes before it. With a
        // label that reads "Play" and a node named Play further on, the node wins.
        if (!byText && ReadableText(node) == pathOrText) byText = &node;
        if (HasPathEnd(node, pathOrText)) byPath = &node;
        return !byPath;
    });
    return byPath ? byPath : byText;
}

Node* Player::Find(std::string_view pathOrText) const {
    if (Node* found = TryFind(pathOrText)) return found;
    std::string message = "nothing shown is named or reads '" + std::string(pathOrText) + "'; there are the texts";
    for (const std::string& text : Texts()) message += " '" + text + "'";
    throw std::runtime_error(message);
}

std::vector<Node*> Player::Shown() const {
    std::vector<Node*> nodes;
    WalkShown([&](Node& node) {
        nodes.push_back(&node);
        return true;
    });
    return nodes;
}

bool Player::HasPathEnd(const Node& node, std::string_view end) {
    // Most nodes differ in their own name already, and a path takes time to put together.
    if (!end.ends_with(node.Name())) return false;
    const std::string path = node.Path();
    // The match must begin at a whole name: "Menu/Play" fits "Root/Menu/Play" but not
    // "Root/BigMenu/Play". Equal lengths are tested first, because there is no character before
    // the match then.
    return path.ends_with(end) && (path.size() == end.size() || path[path.size() - end.size() - 1] == '/');
}

std::string Player::ReadableText(const Node& node) {
    const auto* text = node.Get<engine::Text>();
    if (!text || !text->IsActive()) return {};
    std::string words = text->GetText();
    if (!text->IsRichText()) return words;
    // Removes tags but keeps lone signs. "<b>5 > 3</b>" loses its first tag, the middle sign has
    // no opening one before it and is passed over, and the last tag goes, which leaves "5 > 3". An
    // opening sign before the place reached does not count, so "<<b>x>" becomes "<x>".
    for (size_t close = words.find('>'), from = 0; close != words.npos; close = words.find('>', from)) {
        size_t open = words.rfind('<', close);
        bool isTag = open != words.npos && open >= from;
        if (isTag) words.erase(open, close - open + 1);
        from = isTag ? open : close + 1;
    }
    return words;
}

std::vector<std::string> Player::Texts() const {
    std::vector<std::string> texts;
    WalkShown([&](Node& node) {
        if (std::string text = ReadableText(node); !text.empty()) texts.push_back(text);
        return true;
    });
    return texts;
}

Vec2 Player::Place(const Node* node) const {
    const engine::Rectangle* rectangle = node->GetRectangle();
    // Uses the middle of the rectangle, since a node's position may lie at its edge or outside it.
    return ToScreen(*node, rectangle ? node->ToWorld(rectangle->Local().Center()) : node->WorldPosition());
}

Area Player::Bounds(const Node* node) const {
    const Area local = node->GetRectangle() ? node->GetRectangle()->Local() : Area();
    Vec2 low = Place(node), high = low;
    // All four corners are needed, because in a turned node any of them can be the outermost. The
    // start value is the centre, which lies between them and widens nothing.
    for (Vec2 corner : {local.Min(), local.Max(), Vec2(local.x, local.MaxY()), Vec2(local.MaxX(), local.y)}) {
        Vec2 pixel = ToScreen(*node, node->ToWorld(corner));
        low = {std::min(low.x, pixel.x), std::min(low.y, pixel.y)};
        high = {std::max(high.x, pixel.x), std::max(high.y, pixel.y)};
    }
    return Area::Of(low, high);
}

Vec2 Player::ScreenSize() const {
    const engine::DeviceProfile& device = _application->Device();
    return {static_cast<float>(device.Width), static_cast<float>(device.Height)};
}

Picture Player::Look() {
    // The renderer is normally paused, so the frame must be drawn now. The margins are where the
    // device's picture begins in the window.
    _application->GetRenderer().Draw();
    const engine::Window& window = _application->GetWindow();
    return Picture::OfScreen(window.Device().Width, window.Device().Height, window.MarginX(), window.MarginY());
}

void Player::DrawEveryFrame() {
    _application->GetRenderer().SetPaused(false);
    _application->GetWindow().OpenGraphics();
    // GL then drops primitives before they become pixels, so the drawing code runs without the
    // cost of filling. This needs the context opened above. A restart makes a new, paused
    // renderer, so the call must be repeated after one.
    glEnable(GL_RASTERIZER_DISCARD);
}

void Player::Keep(const std::string& name) {
    // Without a folder for pictures nothing is even drawn.
    if (Picture::KeepsAny()) Look().Keep(name);
}

void Player::Post(WindowEvent event) {
    _application->GetWindow().Post(std::move(event));
}

void Player::Press(Vec2 place, int finger) {
    const engine::DeviceProfile& device = _application->Device();
    // The right and upper limits are exclusive: on a device 800 wide, 799 can be touched and 800
    // cannot. The check precedes the entry below, so a refused press leaves no finger down.
    if (place.x < 0 || place.y < 0 || place.x >= device.Width || place.y >= device.Height) {
        throw std::runtime_error("no finger gets to " + std::to_string(place.x) + ", " + std::to_string(place.y) +
                                 ", which is off the screen");
    }
    if (!_fingers.emplace(finger, place).second) throw std::logic_error("the finger is down already");
    Post({.What = WindowEvent::Kind::TouchDown, .Finger = finger, .X = place.x, .Y = place.y});
    Frame();
}

// Returns a reference into the map, through which MoveTo keeps the place up to date for Release.
Vec2& Player::Finger(int finger) {
    auto found = _fingers.find(finger);
    if (found == _fingers.end()) throw std::logic_error("the finger is not down");
    return found->second;
}

void Player::MoveTo(Vec2 place, int frames, int finger) {
    Vec2 from = Finger(finger);
    // Counts from 1, so the last step lands exactly on the goal: 0 to 100 in 4 frames goes by 25,
    // 50, 75 and 100. With 0 frames the finger stays where it is.
    for (int i = 1; i <= frames; ++i) {
        Vec2 now = Lerp(from, place, static_cast<float>(i) / static_cast<float>(frames));
        Finger(finger) = now;
        Post({.What = WindowEvent::Kind::TouchMoved, .Finger = finger, .X = now.x, .Y = now.y});
        Frame();
    }
}

void Player::Release(int finger) {
    // A copy, since the entry it comes from is erased next.
    Vec2 place = Finger(finger);
    _fingers.erase(finger);
    Post({.What = WindowEvent::Kind::TouchUp, .Finger = finger, .X = place.x, .Y = place.y});
    Frame();
}

void Player::Tap(Vec2 place) {
    Press(place);
    // With the frames of Press and Release, a tap takes five.
    Frames(3);
    Release();
}

void Player::Drag(Vec2 from, Vec2 to, int frames) {
    Press(from);
    MoveTo(to, frames);
    // Lifts right after the last move, without letting the finger rest.
    Release();
}

void Player::Scroll(Vec2 place, float notches) {
    Post({.What = WindowEvent::Kind::Wheel,
          .Finger = WindowEvent::MouseFinger,
          .X = place.x,
          .Y = place.y,
          .TurnY = notches});
    Frame();
}

void Player::Turn() {
    using enum engine::ScreenOrientation;
    // Goes by the present size, so two calls lead back to the first shape. A square screen counts
    // as upright.
    _application->GetWindow().Turn(ScreenSize().x > ScreenSize().y ? Portrait : LandscapeLeft);
    Frame();
}

void Player::Key(int key) {
    Post({.What = WindowEvent::Kind::KeyDown, .Key = key});
    // Down and up come in separate frames, so the game can see the key held.
    Frame();
    Post({.What = WindowEvent::Kind::KeyUp, .Key = key});
    Frame();
}

void Player::Back() {
    Key(SDLK_ESCAPE);
}

void Player::Type(std::string text) {
    Post({.What = WindowEvent::Kind::Text, .Text = std::move(text)});
    Frame();
}

void Player::SetFocus(bool focused) {
    Post({.What = focused ? WindowEvent::Kind::FocusGained : WindowEvent::Kind::FocusLost});
    Frame();
}

void Player::Resize(int width, int height) {
    _application->GetWindow().Resize(width, height);
    Frame();
}

}  // namespace vellicor::tests

#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Application.h"
#include "engine/DateTime.h"
#include "engine/Math.h"
#include "engine/Node.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Picture.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::engine {
struct WindowEvent;
}  // namespace vellicor::engine

namespace vellicor::tests {

class SteppedTime;

// Plays the application by script: without a display, on a clock that moves only with the frames, with a finger that
// presses, drags and releases.
//
//     Player player({.Device = "tablet", .Date = {2026, 3, 14, 9}});
//     player.Tap("Play");                      // what shows this text, or the node of this path
//     player.WaitFor("Level/Deck");
//     player.Drag("Deck/Piece 1", {500, 900});
//     player.Look().SavePng("level.png");
//     player.Restart();                        // what was stored is still there
//
// What can't be done throws and says what there was instead.
class Player {
public:
    struct Setup {
        std::string Scenario;  // of assets/scenarios/, for a GamePlayer
        std::string Device = "phone";
        float Scale = 1;  // of its pixels: a smaller screen of the same inches is drawn faster
        std::vector<std::string> Languages = {"en"};
        DateTime Date{2026, 3, 14, 10};  // local
        TimeSpan UtcOffset;
        uint64_t Seed = 1;
        std::vector<std::string> Arguments;
        std::filesystem::path StoredData;    // a folder whose content is there at the first start
        std::filesystem::path AssetsFolder;  // the built ones by default
        std::function<void()> Begin;         // puts the first scene on stage; runs at every start
    };

    Player();
    explicit Player(Setup setup);
    virtual ~Player();
    Player(const Player&) = delete;
    Player& operator=(const Player&) = delete;

    // What the build made of assets/, found from the running program.
    static std::filesystem::path BuiltAssets();

    void Start();
    void Stop();
    void Restart();
    void KillAndRestart();                 // with what is on the disk at this moment
    Setup& NextStart() { return _setup; }  // a change holds from the next start
    bool IsRunning() const { return _application != nullptr; }
    std::string Mistakes;  // warnings and errors in the log since the first start
    std::filesystem::path DataFolder() const { return _folder / "files"; }

    // ---- Time ----
    virtual bool Frame();  // false once the application wants to end
    void Frames(int count);
    void Seconds(double seconds);
    void Skip(double seconds);     // they pass without a frame, also while the application is not running
    void SetDate(DateTime local);  // as if the clock on the device was set
    // Steps frames until it holds; throws after so many.
    void WaitUntil(const std::string& what, const std::function<bool()>& holds, int frames = 600);
    Node* WaitFor(const std::string& pathOrText, int frames = 600);

    // ---- What there is ----
    // The node whose path ends so ("Panel/Ok"), else the one that shows this text. Inactive and faded ones don't count.
    Node* TryFind(std::string_view pathOrText) const;  // none if there is none
    Node* Find(std::string_view pathOrText) const;
    std::vector<Node*> Shown() const;  // every node that Find looks at, in the order of the tree
    static bool HasPathEnd(const Node& node, std::string_view end);
    static std::string ReadableText(const Node& node);  // without its tags
    std::vector<std::string> Texts() const;             // all that can be read, in the order of the tree
    Vec2 Place(const Node* node) const;                 // its middle, in pixels from the screen's lower left corner
    Area Bounds(const Node* node) const;                // in pixels too; a node without a rectangle is a point
    Vec2 ScreenSize() const;                            // in pixels
    Picture Look();
    void DrawEveryFrame();  // as the game does, but without filling pixels: Look shows nothing from then on
    void Keep(const std::string& name);  // what is seen, as a file where VELLICOR_PICTURES names a folder

    // ---- The finger ----
    void Press(Vec2 place, int finger = 0);
    void MoveTo(Vec2 place, int frames = 10, int finger = 0);
    void Release(int finger = 0);
    bool IsFingerDown(int finger = 0) const { return _fingers.contains(finger); }  // a new start lifts it
    void Tap(Vec2 place);
    void Tap(std::string_view pathOrText) { Tap(Place(Find(pathOrText))); }
    void Drag(Vec2 from, Vec2 to, int frames = 15);
    void Drag(std::string_view pathOrText, Vec2 to, int frames = 15) { Drag(Place(Find(pathOrText)), to, frames); }
    void Scroll(Vec2 place, float notches);  // the mouse's wheel

    // ---- Keys and the window ----
    void Turn();        // the device, by a quarter; the screen follows if the game allows it
    void Key(int key);  // by SDL's codes
    void Back();
    void Type(std::string text);
    void SetFocus(bool focused);
    void Resize(int width, int height);  // 0 by 0 minimises

private:
    void Post(WindowEvent event);
    Vec2& Finger(int finger);

    Setup _setup;
    TemporaryFolder _folder;
    std::shared_ptr<SteppedTime> _time;
    std::unique_ptr<engine::Application> _application;
    std::map<int, Vec2> _fingers;  // those that are down
};

}  // namespace vellicor::tests

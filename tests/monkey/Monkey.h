#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/Random.h"
#include "tests/monkey/Belongings.h"
#include "tests/support/Game.h"

namespace vellicor::tests {

// Does whatever can be done to the shipped game, in an order that its seed decides: taps, drags, several fingers, the
// back key, turns and resizes, lost focus, jumps of the clock, kills, failing services, a full disk, damaged files and a
// second device. Whatever it does, the game must log no error that the monkey hasn't caused, lose no progress, and let
// the player out.
class Monkey : public GamePlayer {
public:
    // Without a device, the seed chooses one.
    explicit Monkey(uint64_t seed, const std::string& device = {});
    ~Monkey() override;

    // Does so many deeds, and then plays a picture as anybody would. Returns what went wrong.
    std::string Play(int deeds);
    std::function<void(const std::string& deed)> Tell;  // is told of each deed and each button

    bool Frame() override;

    enum class Cause { Damage, Kill, BrokenService, FullDisk };

private:
    struct Deed {
        int Weight;  // how often it is chosen, compared with the others
        const char* Name;
        void (Monkey::*Do)();
    };
    static const std::vector<Deed> Deeds;

    Monkey(Random random, const std::string& device);
    const Deed& ChooseDeed();
    void PlayAsAnybody();
    void Find(const std::string& what);
    void CheckLog();

    // ---- Fingers and keys ----
    Vec2 PlaceToTap(Node* button);
    Vec2 Anywhere();
    void TapButton();
    void BeginSomething();
    void TapButtonTwice();
    void TapTwoButtons();
    void TapAnywhere() { Tap(Anywhere()); }
    void DragAnywhere() { Drag(Anywhere(), Anywhere(), _random.Range(1, 20)); }
    void UseTwoFingers();
    void PressBack();
    void TypeText();
    void PlacePiece();
    void HoldPiece();
    void FinishPicture();
    void LookForWayOut();
    void Wait() { Frames(_random.Range(0, 200)); }

    // ---- The device ----
    void TurnDevice() { Turn(); }
    void ResizeWindow();
    void LookAway();
    void JumpInTime();
    void ChangeAnswers();
    void FillDisk();
    void BreakService();
    void MendEverything();

    // ---- Ends of the game ----
    void Close();
    void Open();
    void AfterStart();
    void CloseGame();
    void KillGame();
    void KillGameInTheMiddle();
    void DamageFile();
    void ChangeDevice();
    void PlayOnOtherDevice();

    Random _random;
    bool _hasOwnDevice;  // which it keeps
    bool _draws;         // as the game does; otherwise frames are faster
    Belongings _belongings, _belongingsOfOtherDevice;
    bool _isDiskFull = false, _wasDiskFull = false;  // now, and at any time of this run
    std::set<std::string> _damagedRecords;
    std::set<Cause> _causes;  // for which the log may hold errors
    std::string _doing, _finds;
    bool _hasEnded = false;  // the game has closed itself
};

}  // namespace vellicor::tests

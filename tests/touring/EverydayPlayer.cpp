/*
 * Finds its way through the game by looking at the screen and pressing the first button it knows,
 * without a fixed script. The longer walks are loops of Look() and a choice, bounded by a number
 * of looks so that a stuck game can't hold them forever. Following a banner and playing a picture
 * both end in GoToGallery(), which also finishes a picture that is open. Presses go into a short
 * diary, and GiveUp() throws with it when no way is found.
 */
#include "tests/touring/EverydayPlayer.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>

#include "app/navigation/ScreenManager.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "screens/main/banners/PostcardStubController.h"
#include "tests/support/Buttons.h"
#include "tests/support/Digger.h"
#include "tests/support/Puzzler.h"
#include "tests/support/Sorter.h"
#include "ui/banners/ClientBannersController.h"

namespace vellicor::tests {

namespace {

constexpr int PatienceInLooks = 400, LooksOfVisit = 100, CalmLooks = 5;
constexpr size_t MovesOfVisit = 4;

// The ends of the buttons' paths, in the order in which a person would choose.
constexpr const char* Answers[] = {"Collect",      "Claim",         "Place/Continue", "Column/Button", "Ok",
                                   "Panel/Button", "Panel/Button1", "Continue",       "Close",         "Later"};
constexpr const char* Invitations[] = {"Ok", "Panel/Button", "Panel/Play"};
constexpr const char* WaysToPlay[] = {"Content/Play", "Strip/Action", "Marks/Status",
                                      "Sheet/Play",   "Column/Play",  "Play/Button"};
constexpr const char* WaysBack[] = {"Content/Back", "Top/Back", "Header/Back", "Safe/Back", "Head/Back", "Tabs/Main"};

const std::string& ScreenInSight() {
    return app::ScreenManager::ActualScreenId();
}

bool IsOnBoard() {
    return ScreenInSight() == "game_screen";
}

void Dig(Player& player) {
    Digger digger(player);
    // The field is fetched anew for each move, as the tap before may have changed it. The first
    // closed cell over the first jewel is opened; if none is closed, the move passes without a
    // tap.
    for (size_t move = 0; move < MovesOfVisit && Digger::RunningEvent()->Wallet().Balance() > 0; ++move) {
        digger.AwaitCalm();
        const auto field = Digger::RunningEvent()->Data().Progress;
        const std::vector<teamgoal::Cell> cells = field->Jewels.at(0).Cells();
        const auto closed = std::ranges::find_if(cells, [&](teamgoal::Cell cell) { return field->IsClosed(cell); });
        if (closed != cells.end()) digger.Tap(*closed);
    }
}

}  // namespace

// ---- Eyes and fingers ----

void EverydayPlayer::Look() {
    // With SkipsFrames a look passes 0.15 seconds of the game in three jumps, with a drawn frame
    // after each, instead of 12 frames.
    if (!SkipsFrames) return _tour.Frames(12);
    for (int frame = 0; frame < 3; ++frame) {
        _tour.Skip(0.05);
        _tour.Frame();
    }
}

Node* EverydayPlayer::FindButton(PathEnds pathEnds) const {
    const std::vector<Node*> shown = _tour.Shown();
    // The outer loop goes over the path ends, so their order decides and not the order of the
    // nodes on the screen: "Collect" wins over "Close" when both are there.
    for (const char* end : pathEnds) {
        // Whether a tap arrives is asked last: that searches the whole screen.
        const auto found = std::ranges::find_if(
            shown, [&](Node* node) { return Player::HasPathEnd(*node, end) && IsButton(_tour, node); });
        if (found != shown.end()) return *found;
    }
    return nullptr;
}

// The note is written before the tap, which may change the screen: the diary names the screen
// where the button was. BeforePress must leave the button in place, as it is used afterwards.
void EverydayPlayer::Press(Node* button) {
    if (BeforePress) BeforePress();
    Note(button->Path());
    _tour.Tap(_tour.Place(button));
}

bool EverydayPlayer::TryPress(PathEnds pathEnds) {
    Node* button = FindButton(pathEnds);
    if (button) Press(button);
    return button;
}

void EverydayPlayer::Note(const std::string& deed) {
    constexpr size_t Remembered = 15;
    _diary.push_back(ScreenInSight() + ": " + deed);
    if (_diary.size() > Remembered) _diary.erase(_diary.begin());
}

// Always throws, so callers need no return after it. The message holds the texts and buttons in
// sight and the last deeds.
void EverydayPlayer::GiveUp(const std::string& wish) const {
    std::vector<std::string> buttons;
    for (const Node* button : FindButtons(_tour)) buttons.push_back(button->Path());
    throw std::runtime_error(fmt::format(
        "there is no way {} from {}, which reads '{}' and has the buttons\n{}\nbefore:\n{}", wish, ScreenInSight(),
        fmt::join(_tour.Texts(), "' '"), fmt::join(buttons, "\n"), fmt::join(_diary, "\n")));
}

// ---- The gallery ----

bool EverydayPlayer::IsInGallery() const {
    // The screen's name alone isn't enough: the tab must also take a touch, which it doesn't while
    // something covers it.
    Node* tab = _tour.TryFind("Tabs/Daily");
    return ScreenInSight() == "gallery_screen" && tab && IsTouchable(_tour, tab);
}

void EverydayPlayer::GoToGallery() {
    // The gallery must be seen in six looks in a row, since a window may still open over it; one
    // look without it sets the count back to 0. Buttons are pressed only at 0, answers before ways
    // back, and a picture is played when neither is found on the board.
    for (int look = 0, calm = 0; look < PatienceInLooks; ++look) {
        calm = IsInGallery() ? calm + 1 : 0;
        if (calm > CalmLooks) return;
        if (calm == 0 && !TryPress(Answers) && !TryPress(WaysBack) && IsOnBoard()) PlayPicture();
        Look();
    }
    GiveUp("to the gallery");
}

void EverydayPlayer::PlayPicture() {
    // With no piece placed, nothing is noted.
    if (const int pieces = Puzzler(_tour).PlayLevel()) Note(fmt::format("{} pieces", pieces));
}

void EverydayPlayer::PlayNextPicture() {
    // Outside the gallery this just waits, for instance while the picture is loading.
    for (int look = 0; !IsOnBoard(); ++look) {
        if (look == PatienceInLooks) GiveUp("to the next picture");
        if (IsInGallery()) {
            Node* play = _tour.TryFind("View/Play");
            if (play && IsTouchable(_tour, play)) Press(play);
        }
        Look();
    }
    // The board is open now, and this call plays the picture as part of finding the way back.
    GoToGallery();
}

// ---- What is on ----

std::vector<std::string> EverydayPlayer::Banners() const {
    std::vector<std::string> names;
    for (const auto* carousel : App().GetScenes().FindAll<ui::banners::ClientBannersController>()) {
        if (!carousel->IsActive()) continue;
        for (const auto& banner : carousel->ActiveBanners()) {
            // The placeholder, which stands there until the events have arrived, takes no touch.
            if (screens::PostcardStubController::IsStub(banner->CreationData.BannerData->JexoId)) continue;
            // Follow() takes such a name as the path to tap.
            for (const auto& view : banner->ContentRt()->GetNode()->Children()) names.push_back(view->Name());
        }
    }
    return names;
}

// Whether the way back stays free for a while: a tutorial may only be about to open.
bool EverydayPlayer::IsOnCalmScreen() {
    // True after five looks with a way back and no invitation. It is false at once in the gallery,
    // where no visit is left to make.
    for (int look = 0; look < CalmLooks; ++look) {
        if (IsInGallery() || FindButton(Invitations) || !FindButton(WaysBack)) return false;
        Look();
    }
    return true;
}

// Makes a few moves if the event is played on its own screen.
bool EverydayPlayer::TryPlayHere() {
    if (Digger::View()) {
        Dig(_tour);
        return true;
    }
    // The answer is whether the event is played here, even if its wallet is too small for the four
    // moves. Follow() then ends the visit instead of pressing on.
    const auto garden = Sorter::View() ? Sorter::RunningEvent() : nullptr;
    if (garden && garden->Wallet().Balance() >= MovesOfVisit) Sorter(_tour).Solve(MovesOfVisit);
    return garden != nullptr;
}

void EverydayPlayer::Follow(const std::string& banner) {
    Note(banner);
    _tour.Tap(_tour.AwaitPlace(banner, &Tour::AwaitTouchable));
    // A press on "Play" opens a picture, or only spends what the player has earned.
    for (int look = 0, presses = 0; look < LooksOfVisit && presses < 3 && !IsOnBoard(); ++look) {
        Look();
        if (!IsInGallery() && TryPress(Invitations)) continue;
        if (!IsOnCalmScreen()) continue;
        // The event's own moves come first; a button to play is tried only where there are none,
        // and without one the visit is over.
        if (TryPlayHere() || !TryPress(WaysToPlay)) break;
        ++presses;
    }
    GoToGallery();
}

}  // namespace vellicor::tests

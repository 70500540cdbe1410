/*
 * Plays a level by reading the pieces' states and world positions from the scene and turning them
 * into pixels for the player's finger. PlacePiece looks for a piece, picks it up, steers it home
 * and lets go, and now and then scrolls the deck when nothing suitable is in reach; PlayLevel
 * repeats this until the level is won. Pieces can vanish while frames pass, so what is needed
 * later is read before the touch, and a Ref tells whether the piece is still there.
 */
#include "tests/support/Puzzler.h"

#include <algorithm>

#include "core/di/ProjectContext.h"
#include "core/screen/ScreenUtils.h"
#include "engine/Scenes.h"
#include "engine/drawing/Camera.h"
#include "game/deck/DeckBase.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/GameWindowView.h"
#include "levels/model/MainModel.h"

namespace vellicor::tests {

using game::DraggablePiece;

namespace {

// Counts the turns of PlacePiece's loop; frames spent on scrolling or on a failed attempt come on
// top.
constexpr int Patience = 900;  // frames to wait for the next piece
constexpr int FramesBetweenLooks = 4;

Vec2 Pixel(Vec3 worldPoint) {
    return Camera::Main()->WorldToScreen(worldPoint);
}

// Leaves out pieces that are held, placed, not yet set up or carried along by a scroll. The list
// holds for this moment only, so take a new one after stepping frames.
std::vector<DraggablePiece*> PiecesAtRest() {
    using enum game::DraggablePieceState;
    std::vector<DraggablePiece*> pieces = App().GetScenes().FindAll<DraggablePiece>();
    std::erase_if(pieces, [](DraggablePiece* piece) {
        return (piece->State != InDeck && piece->State != FreeOnField) || !piece->IsInitialized() ||
               piece->IsMovedInScroll();
    });
    return pieces;
}

bool IsWon() {
    auto level = ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel;
    // While no level is loaded this is false, so PlayLevel goes on waiting for a piece.
    return level && level->Data->IsCompleted;
}

bool StandsInColumns(game::DeckBase& deck = Puzzler::Deck()) {
    return deck.GetDeckType() == game::DeckType::Vertical3Line;
}

bool IsInReachOf(const Player& player, const DraggablePiece& piece, game::DeckBase& deck) {
    const Vec2 place = Puzzler::PlaceOf(piece);
    const Area area = player.Bounds(deck.GetNode());
    // A deck in columns scrolls upright and is measured along its own height, any other along the
    // screen's width. With the margin of 0.08 and a screen 1000 pixels wide, places between 80 and
    // 920 are in reach.
    const float part = StandsInColumns(deck) ? (place.y - area.y) / area.height : place.x / player.ScreenSize().x;
    const float margin = ScreenUtils::IsTablet() ? 0.04f : 0.08f;
    return part > margin && part < 1 - margin;
}

}  // namespace

game::DeckBase& Puzzler::Deck() {
    for (game::DeckBase* deck : App().GetScenes().FindAll<game::DeckBase>()) {
        if (deck->IsActive()) return *deck;
    }
    throw std::runtime_error("there is no deck");
}

Vec2 Puzzler::PlaceOf(const DraggablePiece& piece) {
    return Pixel(piece.GetNode()->WorldPosition());
}

bool Puzzler::IsInReach(const DraggablePiece& piece) const {
    // A piece on the field needs no scrolling, and the deck isn't even looked up for it, as Deck
    // throws when none is active.
    return piece.State == game::DraggablePieceState::FreeOnField || IsInReachOf(_player, piece, Deck());
}

DraggablePiece* Puzzler::FindPiece() const {
    game::DeckBase* deck = nullptr;  // looked for once, as that searches the whole scene
    for (DraggablePiece* piece : PiecesAtRest()) {
        if (!piece->CanPlaceNow()) continue;
        if (piece->State == game::DraggablePieceState::FreeOnField) return piece;
        if (!deck) deck = &Deck();
        if (IsInReachOf(_player, *piece, *deck)) return piece;
    }
    return nullptr;
}

void Puzzler::SwipeDeck(float lengths) {
    const Area deck = _player.Bounds(Deck().GetNode());
    // The way of the finger for one length towards the deck's end: up in columns, to the left
    // otherwise.
    const Vec2 whole = StandsInColumns() ? Vec2{0, deck.height} : Vec2{-deck.width, 0};
    // No swipe is longer than 0.6 of the deck, so around its middle each stays inside it. A length
    // of 1.5 becomes three swipes of 0.5, and 0 becomes none.
    const int swipes = static_cast<int>(std::ceil(std::abs(lengths) / 0.6f));
    for (int i = 0; i < swipes; ++i) {
        const Vec2 way = whole * (lengths / static_cast<float>(swipes));
        _player.Drag(deck.Center() - way / 2, deck.Center() + way / 2, 20);
    }
}

void Puzzler::ScrollTowards(const DraggablePiece& piece) {
    const Area deck = _player.Bounds(Deck().GetNode());
    const Vec2 away = PlaceOf(piece) - deck.Center();
    // A piece 0.3 of the width right of the middle gives 0.3, which moves the finger left and
    // draws the piece to the middle. The limit of 0.6 keeps it to one swipe.
    SwipeDeck(std::clamp(StandsInColumns() ? -away.y / deck.height : away.x / deck.width, -0.6f, 0.6f));
}

void Puzzler::BringIntoReach(DraggablePiece& piece) {
    for (int swipes = 0; !IsInReach(piece); ++swipes) {
        if (swipes == 30) throw std::runtime_error("the piece " + piece.PieceId() + " can't be reached");
        ScrollTowards(piece);
        // Otherwise the deck could glide on past the piece. The half second lets it settle before
        // the reach is measured again.
        Deck().StopScrollMomentum();
        _player.Seconds(0.5);
    }
}

Vec2 Puzzler::PickUp(DraggablePiece& piece) {
    Vec2 finger = PlaceOf(piece);
    const Vec2 outOfDeck = StandsInColumns() ? Vec2{-1, 0} : Vec2{0, 1};  // which may be gone after the touch
    _player.Press(finger);
    // The distance is a share of the screen's height even when the finger goes sideways: 120
    // pixels on a screen 1000 high.
    finger += outOfDeck * (0.12f * _player.ScreenSize().y);
    _player.MoveTo(finger, 8);
    return finger;
}

// Until the piece is at the target, or has snapped in.
void Puzzler::Steer(DraggablePiece& piece, Vec2 finger, Vec3 target) {
    // Turns null when the piece is destroyed, so it is asked before the plain reference is used
    // again.
    const Ref<DraggablePiece> held = &piece;
    for (int step = 0; step < 60 && held && held->IsDragged(); ++step) {
        const Vec2 way = Pixel(target) - PlaceOf(piece);
        if (way.Length() < 1) break;
        // What the piece still lacks is added to the finger, which needn't be at the piece's
        // middle. With the target at 500, the piece at 380 and the finger at 350, the finger goes
        // to 470. Measuring anew at each step also makes up for a piece that lags behind.
        _player.MoveTo(finger += way, 6);
    }
    // Needed after a snap too, since the finger is still down then. The two frames let the piece's
    // state follow before TryPlace reads it.
    _player.Release();
    _player.Frames(2);
}

// Whether the piece has found its place; it may have slipped, or have moved the deck instead.
bool Puzzler::TryPlace(DraggablePiece& piece) {
    const Ref<DraggablePiece> held = &piece;
    // Read before the touch, as the piece may be gone after it.
    const Vec3 place = piece.OriginalPiece()->Position();
    const Vec2 finger = PickUp(piece);
    held ? Steer(piece, finger, place) : _player.Release();
    using enum game::DraggablePieceState;
    // A piece that no longer exists counts as placed.
    return !held || held->State == PlacedNotApplied || held->State == Applied;
}

DraggablePiece& Puzzler::Misplace() {
    DraggablePiece* wrong = nullptr;
    _player.WaitUntil("a piece of a later stage is in the deck", [&] {
        for (DraggablePiece* piece : PiecesAtRest()) {
            const bool fits = piece->State == game::DraggablePieceState::InDeck && !piece->CanPlaceNow();
            // The first misfit is kept for want of a better one, and one in reach replaces it,
            // which saves scrolling.
            if (fits && (!wrong || IsInReach(*piece))) wrong = piece;
        }
        return wrong && !Deck().IsLocked();
    });
    BringIntoReach(*wrong);
    const Vec3 place = wrong->OriginalPiece()->Position();
    const Vec3 middle =
        App().GetScenes().FindAll<game::GameWindowView>().at(0)->GameFieldRect()->WorldBounds().Center();
    const Vec2 finger = PickUp(*wrong);
    // Steer would quietly let go of a piece that isn't held, and the caller would take it for
    // dropped on the board.
    if (!wrong->IsDragged()) throw std::runtime_error("the piece " + wrong->PieceId() + " can't be taken up");
    Steer(*wrong, finger, Lerp(middle, place, -0.6f));
    return *wrong;
}

void Puzzler::PlacePiece() {
    for (int frame = 0; frame < Patience; ++frame) {
        DraggablePiece* piece = frame % FramesBetweenLooks == 0 ? FindPiece() : nullptr;
        if (piece && TryPlace(*piece)) return;
        // After a failed attempt the loop goes on here as well. These turns have odd numbers and
        // looks fall on even ones, so the frame below always passes between a scroll and the next
        // look.
        if (frame % 30 == 29) {
            const std::vector<DraggablePiece*> pieces = PiecesAtRest();
            const auto wanted = std::ranges::find_if(pieces, &DraggablePiece::CanPlaceNow);
            if (wanted != pieces.end()) ScrollTowards(**wanted);
        }
        _player.Frame();
    }
    throw std::runtime_error("there is no piece that can be placed");
}

int Puzzler::PlayLevel() {
    int count = 0;
    for (; !IsWon(); ++count) PlacePiece();
    return count;
}

}  // namespace vellicor::tests

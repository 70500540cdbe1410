/*
 * Builds a small scene for tests of pieces: a camera, a level with its field, a board and a deck,
 * and a context with services for them. AddStage makes places together with their draggable pieces
 * and appends them to the shared groups as one stage; Spawn brings a piece into the deck, and Hold
 * drags it to a point over a number of frames. A match runs from the piece through OnMatch to
 * gameEvents. Derived fixtures can override OnMatch and MakeAnimations to change what a match does
 * and how pieces move.
 */
#pragma once

#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/drawing/Camera.h"
#include "game/board/GameMaterials.h"
#include "game/board/InstallBoard.h"
#include "game/board/PieceInfo.h"
#include "game/deck/ISoftPieces.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/FieldPiecesOrder.h"
#include "game/pieces/InstallPieces.h"
#include "game/pieces/MagnetizeWrapper.h"
#include "game/pieces/OriginalPiece.h"
#include "game/pieces/PieceAnimations.h"
#include "game/pieces/PieceDragOffset.h"
#include "game/pieces/PieceGroup.h"
#include "game/pieces/PiecePutHandlerDefault.h"
#include "game/pieces/PlaceOnReleaseWrapper.h"
#include "tests/support/Player.h"

namespace vellicor::game {

// A place whose board isn't zoomed.
struct TestPlace : OriginalPieceInfoProvider {
    TestPlace(OriginalPiece& place, GameField& field) : OriginalPieceInfoProvider(place, field), Board(&field) {}
    // The board's world scale times the place's own: 0.01 for an unscaled place on the level
    // below.
    Vec3 LossyScale() override { return Board->GetNode()->WorldScale() * LocalScale(); }
    Ref<GameField> Board;
};

// Both switches are off until a test sets them, so pieces go by the ordinary rules. Said keeps the
// notices in the order they came.
struct TestSoftPieces : ISoftPieces {
    bool Freeplace = false, Early = false;
    std::vector<std::string> Said;
    bool IsFreeplaceEnabled() override { return Freeplace; }
    bool CanPlaceEarly(IOriginalPieceInfoProvider&) override { return Early; }
    bool ShouldStayOnField(bool isOverField) override { return Freeplace && isOverField; }
    void OnPieceLeftOnField(const std::string& id) override { Said.push_back("left " + id); }
    void OnPieceReturnedFromField(const std::string& id) override { Said.push_back("back " + id); }
};

// A board of 10 by 10 units in the middle of the view, a deck strip below it, and pieces of 100 pixels at a hundredth
// of their size. The camera sees 5 units up and down.
struct PieceTest : ::testing::Test {
    tests::Player player;
    std::shared_ptr<ContextBase> services = std::make_shared<ContextBase>();
    std::shared_ptr<PieceEvents> events = std::make_shared<PieceEvents>();
    std::shared_ptr<VellicorGameEvents> gameEvents = std::make_shared<VellicorGameEvents>();
    std::shared_ptr<MagnetizeWrapper> magnet = std::make_shared<MagnetizeWrapper>();
    std::shared_ptr<TestSoftPieces> soft = std::make_shared<TestSoftPieces>();
    std::shared_ptr<PieceGroups> groups = std::make_shared<PieceGroups>();
    std::shared_ptr<FieldPiecesOrder> order = std::make_shared<FieldPiecesOrder>();
    std::shared_ptr<GameMaterials> materials;
    Node* level = nullptr;
    // These belong to the scene, as does `level`; the fixture only points at them.
    Rectangle *deck = nullptr, *board = nullptr;

    void SetUp() override {
        InstallBoardClasses();
        InstallPieceClasses();
        services->Bind<PieceEvents>(events);
        services->BindWithImplementation<levels::LevelEvents>(gameEvents);
        services->Bind<MagnetizeWrapper>(magnet);
        services->Bind<ISoftPieces>(soft);
        // From here on lookups find the test's own services, so a test can act on a member such as
        // `soft` and the pieces see it.
        ProjectContext::GetGlobalContext().RegisterContext(services);
        // Ties the magnet to gameEvents, whose LevelStartRequested makes it take up its providers'
        // distance.
        magnet->Init(*gameEvents);
        materials = App().GetAssets().Get<GameMaterials>("board/GameMaterials");

        Node* root = App().GetScenes().Root();
        root->AddChild("Camera")->Add<Camera>();
        level = root->AddChild("Level");
        // At a hundredth, a picture of 100 pixels covers one unit of the world.
        level->SetScale(0.01f);
        level->Add<GameField>();
        board = AddRectangle(root, "Board", {0, 0}, {8, 6});
        deck = AddRectangle(root, "Deck", {-4, -4}, {800, 100});
        deck->GetNode()->SetScale(0.01f);
        // The strip is 8 units by 1. Counting from its left edge, the place {100, 0} lies one unit
        // in, at half height.
        deck->SetPivot({0, 0.5f});
    }
    void TearDown() override { ProjectContext::GetGlobalContext().UnregisterContext(services.get()); }

    static Rectangle* AddRectangle(Node* parent, const char* name, Vec2 position, Vec2 size) {
        auto* made = parent->AddChild(name)->Add<Rectangle>();
        made->SetSizeDelta(size);
        made->SetAnchoredPosition(position);
        return made;
    }

    // A stage whose places lie at these points of the world.
    std::vector<DraggablePiece*> AddStage(const std::string& name, const std::vector<Vec2>& places) {
        DraggablePieces made;
        std::vector<DraggablePiece*> pieces;
        for (Vec2 place : places) {
            Node* slot = level->AddChild("Piece");
            auto* picture = slot->Add<SpriteRenderer>();
            picture->SetSprite(Square());
            picture->SetSortingOrder(7);
            slot->Add<PieceInfo>();
            slot->SetWorldPosition(place);
            // Copied before the slot gets its OriginalPiece, so the draggable twin has the picture
            // and the PieceInfo but isn't a place itself. The position is set earlier still, so
            // the copy takes it along.
            auto copy = slot->CopyDetached();
            auto* piece = level->Adopt(copy)->Add<DraggablePiece>();
            piece->GetNode()->SetActive(false);
            auto* original = slot->Add<OriginalPiece>();
            // Has to come before the TestPlace below, which is built on this object and handed to
            // the piece.
            original->Initialize();
            piece->Initialize(level, groups, order, std::make_shared<TestPlace>(*original, *level->Get<GameField>()),
                              std::make_shared<PiecePutHandlerDefault>(), board);
            // Both this and the match callback go through virtual methods, so a derived fixture's
            // versions are used. The callback holds `this`, so no piece may match after the
            // fixture is gone.
            piece->AssignPieceAnimations(MakeAnimations(*piece));
            piece->AssignDragOffset(std::make_shared<PieceDragOffsetDefault>());
            piece->AssignMatch([this](DraggablePiece& matched) { OnMatch(matched); });
            made.push_back(piece);
            pieces.push_back(piece);
        }
        groups->push_back(std::make_shared<PieceGroup>(name, made));
        return pieces;
    }
    virtual void OnMatch(DraggablePiece& piece) { gameEvents->MatchPiece(&piece); }  // as a level does
    virtual std::shared_ptr<IPieceAnimations> MakeAnimations(DraggablePiece& piece) {
        return std::make_shared<PieceAnimations>(piece, *events, materials, nullptr);
    }
    static std::shared_ptr<Sprite> Square() {
        // Cut to a fixed area of the texture, so the pieces measure 100 by 100 whatever the size
        // of the star itself.
        return Sprite::Make(App().GetAssets().Get<Sprite>("star")->GetTexture(), {0, 0, 100, 100});
    }

    // Into the deck, with its centre there; the piece has arrived afterwards.
    void Spawn(DraggablePiece& piece, Vec2 place = {100, 0}, Vec2 scale = {1, 1}) {
        // Place and start are in the deck's units: the piece comes in from 500 further right,
        // which is 5 units of the world, and the wait covers its way.
        piece.EnablePiece(place, place + Vec2{500, 0}, 0, deck, scale, {});
        player.Seconds(0.6);
    }
    // The piece is held where `place` is its own place, not the finger's.
    void Hold(DraggablePiece& piece, Vec2 place, int frames = 60) {
        // A piece already in hand isn't started again, so several calls in a row make one drag.
        if (!piece.IsDragged()) piece.OnDragStarted(MaskInteraction::None);
        // The piece follows by degrees, hence the many frames. The loop ends early when the piece
        // is let go, for example because it has snapped in.
        for (int i = 0; i < frames && piece.IsDragged(); ++i) {
            // The finger's point is found by taking off the lift, which is the multiplier's share
            // of the camera's 5 units: at a multiplier of 0.3 the finger is 1.5 below the piece.
            piece.OnDragMoved(place - Vec2{0, 5 * piece.DragBaseMultiplier}, true);
            player.Frame();
        }
    }
};

}  // namespace vellicor::game

/*
 * Declares a deck that keeps no piece order of its own: questions and changes about pieces go to a
 * position controller, and this class looks after the scroll view. That view has two separate
 * switches: whether it is enabled, which follows a piece being taken and the touch ending, and
 * whether it may move sideways, which SetScrollLocked sets. Variants override
 * CreatePositionController or OnPieceMatched and reach the view and the controller through the
 * protected accessors, which are usable once OnCreated has run.
 */
#pragma once

#include <optional>

#include "engine/ui/ScrollView.h"
#include "game/deck/DeckBase.h"

namespace vellicor::engine {
class Tween;
}
namespace vellicor::levels {
class LevelModel;
class MainModel;
}  // namespace vellicor::levels

namespace vellicor::game {

class DeckSortAlgorithmBase;
class IDeckLayoutProvider;
class IPiecePositionController;
class LevelData;
class PieceEvents;
class VellicorGameEvents;

// The deck as a row of pieces that scrolls sideways. It rests while a piece is out.
class StandardDeck : public DeckBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<StandardDeck, DeckBase>();
        fields("scrollRect", &StandardDeck::_scrollRect);
    }

    game::DeckType GetDeckType() const override { return DeckType::Default; }
    // Looks at the enabled switch, not at the directions that SetScrollLocked sets.
    bool IsLocked() const override { return !_scrollRect->Enabled(); }
    void Initialize(LevelPlay& level) override;
    void OnLevelShown(Action onDraggablePiecesSpawned) override;
    void OnOutOfScroll(DraggablePiece& piece) override;
    void OverrideOutOfDeckIndex(int index) override;
    void AddEmptySpace(const DeckEmptySpace& emptySpace) override;
    void RemoveEmptySpace(const DeckEmptySpace& emptySpace) override;
    bool TryGetEmptySpaceForPosition(Vec3 worldPosition, DeckEmptySpace& emptySpace) override;
    int GetPiecesCountScrollViewFits() override;
    float GetScrollViewHeight() override { return _scrollRect->GetRectangle()->Size().y; }
    float GetScrollViewWidth() override { return _scrollRect->GetRectangle()->Size().x; }
    // Undoes the disabling in OnOutOfScroll, whether or not the piece has come back.
    void OnTouchUp() override { _scrollRect->SetEnabled(true); }
    void ScrollTo(DraggablePiece& piece) override;
    // Vertical scrolling is off either way. With both directions off, OnScroll takes the deck as
    // locked and lets an automatic scroll run on under a finger.
    void SetScrollLocked(bool locked) override { _scrollRect->SetDirections(!locked, false); }
    Rectangle* ScrollContent() override { return _scrollRect->Content(); }
    Vec2 GetScrollTargetPosition(DraggablePiece& piece) override;
    Vec2 GetRandomVisibleScrollTargetPosition(DraggablePiece& piece) override;
    void ScrollToPosition(Vec2 targetAnchoredPosition, Action onComplete) override;
    void StopScrollMomentum() override { _scrollRect->StopMovement(); }
    const DraggablePieces& CurrentPieces() override;
    DraggablePieces GetVisiblePieces() override;
    DraggablePieces GetPartiallyVisiblePieces() override;
    void OnOrientationChanged() override;
    void AnimateMove() override;
    bool NeedToExtractPiece(Vec2 currentPosition, Vec2 attachPosition, DraggablePiece& piece) override;
    void OnEarlyOrientationChanged() override;
    void Hide() override {}
    void Reorder(const DraggablePieces& newOrder) override;

    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

protected:
    // Called once from OnCreated, after the services are found and the scroll view is configured.
    // It must not return null, since the methods here use the result unchecked.
    virtual std::shared_ptr<IPiecePositionController> CreatePositionController();
    virtual void OnPieceMatched(DraggablePiece*);
    ScrollView& ScrollRect() const { return *_scrollRect; }
    IPiecePositionController& PositionController() const { return *_positionController; }

private:
    // Whoever calls this must pass the result to Call, or the starter of the interrupted scroll
    // would wait for ever.
    [[nodiscard]] Action InterruptScrolling();
    levels::LevelModel& CurrentLevel() const;
    // Where the content has to be for the piece to stand at `place` from the viewport's left edge.
    Vec2 ScrollPositionFor(DraggablePiece& piece, float place);
    void OnScroll(Vec2);
    void TellOfManualScroll();
    void OnTutorialHandShown(DraggablePiece* piece);

    Ref<ScrollView> _scrollRect;
    Ref<levels::MainModel> _mainModel;
    Ref<PieceEvents> _pieceEvents;
    Ref<VellicorGameEvents> _gameEvents;
    std::shared_ptr<LevelData> _levelData;
    std::shared_ptr<DeckSortAlgorithmBase> _sortAlgorithm;
    std::shared_ptr<IDeckLayoutProvider> _layoutProvider;
    std::shared_ptr<IPiecePositionController> _positionController;
    std::shared_ptr<Tween> _scrolling;  // the automatic scroll
    // Belongs to the running scroll and is taken out before it is called, so it runs at most once.
    Action _onScrolled;
    bool _isSwiped = false;
    // The pointer's is emptied when it is up or outside the viewport; the content's stays from the
    // first scroll event on.
    std::optional<Vec2> _scrollPosition, _pointerPosition;  // as last seen
};

}  // namespace vellicor::game

#pragma once

#include <memory>
#include <vector>

#include "engine/drawing/SpriteRenderer.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/ScrollView.h"
#include "game/hints/HintBoosterData.h"
#include "game/pieces/DraggablePieces.h"
#include "variants/hints/soft/ISoftHintStages.h"
#include "variants/hints/soft/ScrollEffectV2Controller.h"

namespace vellicor::engine {
class Template;
}
namespace vellicor::game {
class DeckBase;
}

namespace vellicor::variants {

// The pieces sweep out of the deck and ride back in, shuffled so that the hinted one is among the first. All that are
// then in view sparkle. The new order outlasts the hint.
class SoftHintStage1Scroll : public ISoftHintStage1 {
public:
    // Without a template the pieces count as marked all the same.
    SoftHintStage1Scroll(game::HintBoosterData data, std::shared_ptr<Template> sparkle)
        : _data(std::move(data)), _sparkleTemplate(std::move(sparkle)) {}

    // Returns the places that are in view at the start of a deck that lists its pieces row after row.
    static std::vector<int> InitiallyVisibleSlots(const std::vector<int>& rowSizes, int columnsInView);

    void Play(game::DraggablePiece& piece, Action onComplete) override;
    bool IsScrollInProgress() const override { return _isScrolling; }
    int HighlightedCount() const override { return static_cast<int>(_highlighted.size()); }
    void CompleteInstantly() override;
    void Stop() override;

private:
    struct Highlighted {
        Ref<game::DraggablePiece> Piece;
        Ref<Node> Sparkle;  // may be null
    };
    struct Blurred {
        Ref<SpriteRenderer> Renderer;
        std::shared_ptr<Material> Own;
    };

    game::DeckBase& Deck() const;
    void Subscribe();
    void Unsubscribe();

    void SweepOut();
    void RideIn();
    void Finish();
    void EndMovement();
    void SetScrolling(bool isScrolling);

    void EnsureReordered();
    void Reorder(const game::DraggablePieces& order);
    void SnapToSlots();

    void PrepareEffect();
    void Blur();
    void Unblur();

    void SparkleVisiblePieces();
    void ClearSparkles();
    void ShowSparkle(const game::DraggablePiece* piece, bool isShown);
    void OnPieceTaken(game::DraggablePiece* piece) { ShowSparkle(piece, false); }
    void OnPieceReturned(game::DraggablePiece* piece);
    void OnPieceMatched(game::DraggablePiece* piece);

    game::HintBoosterData _data;
    std::shared_ptr<Template> _sparkleTemplate;
    Ref<ScrollEffectV2Controller> _effect;
    std::shared_ptr<Material> _blurMaterial;  // all pieces share this copy; may be null

    Ref<game::DraggablePiece> _piece;
    std::vector<Highlighted> _highlighted;
    std::vector<Blurred> _blurred;
    Vec2 _scrollTarget;
    bool _isScrolling = false;  // the deck is locked meanwhile
    ScrollMovement _usualMovement = ScrollMovement::Elastic;
    bool _isReordered = false;
    Sequence::Pointer _movement;
    Action _onComplete;
};

}  // namespace vellicor::variants

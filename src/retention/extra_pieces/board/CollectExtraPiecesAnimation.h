#pragma once

#include "engine/tween/Sequence.h"
#include "game/effects/PreWinAnimations.h"
#include "game/window/FadeSpotlight.h"
#include "game/window/GameWindowViewAbObjects.h"
#include "retention/extra_pieces/board/ExtraLevelPresentButton.h"

namespace vellicor::retention {

// The screen dims, and the extra pieces fly out of the deck into the present, each on a curve of its own. A deck at the
// bottom scrolls to its pieces one by one until the rest can be seen; a deck at the side sends all as one flock.
class CollectExtraPiecesAnimation : public Object, public game::IPreWinAnimation, public game::ISkippable {
public:
    struct Setup {
        game::DraggablePieces Pieces;
        Ref<game::GameWindowViewAbObjects> Screen;  // the animation ends with it
        Ref<game::DeckBase> Deck;
        Ref<ExtraLevelPresentButton> PresentButton;  // without one the pieces simply vanish
        bool StaysDimmed = false;                    // for the celebration that follows
        Action OnCollected;
    };

    explicit CollectExtraPiecesAnimation(Setup setup);
    ~CollectExtraPiecesAnimation() override;

    void Play(Action onComplete) override;
    bool TrySkip() override;

    // One or two points beside the straight line, and then the end.
    static std::vector<Vec3> MakeWaypoints(Vec3 start, Vec3 end);

private:
    Sequence::Pointer StartSequence();
    void Dim();
    void Collect();
    void FlyOne();
    void FlyTheRest();
    void Fly(game::DraggablePiece* piece, Action onArrived);
    void Finish();
    void SpreadRings();
    void UnDim();
    void UnlockOrientation();
    void Complete();

    Setup _setup;
    bool _isDeckAtSide;
    Ref<Image> _fade;
    Ref<game::FadeSpotlight> _spotlight;
    size_t _nextIndex = 0;
    std::vector<Sequence::Pointer> _sequences;
    std::vector<Ref<Node>> _rings;
    bool _locksOrientation = false;
    Action _onComplete;
};

}  // namespace vellicor::retention

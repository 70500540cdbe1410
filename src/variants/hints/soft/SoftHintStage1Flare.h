#pragma once

#include <memory>

#include "game/hints/HintBoosterData.h"
#include "variants/hints/effects/DeckFlourish.h"
#include "variants/hints/effects/HintParticleTrailAnimation.h"
#include "variants/hints/soft/ISoftHintStages.h"

namespace vellicor::variants {

// A fairy flies from the hint button and circles the piece's place. Then the deck swings to where the piece is, and all
// pieces in view glow alike.
class SoftHintStage1Flare : public ISoftHintStage1 {
public:
    // Without a template there is a pause in place of the fairy.
    SoftHintStage1Flare(const game::HintBoosterData& data, std::shared_ptr<Template> particle);

    void Play(game::DraggablePiece& piece, Action onComplete) override;
    bool IsScrollInProgress() const override { return _isScrolling; }
    int HighlightedCount() const override { return 0; }
    void CompleteInstantly() override;
    void Stop() override;

private:
    void FlourishDeck();
    void OnScrolled();
    void EndEffects();
    void Reveal() { Call(std::exchange(_onComplete, {})); }

    Ref<game::IGameWindowView> _view;
    std::shared_ptr<Template> _particleTemplate;
    std::shared_ptr<DeckFlourish> _flourish;

    Ref<game::DraggablePiece> _piece;
    Ref<HintParticleTrailAnimation> _particle;
    Vec2 _scrollTarget;
    bool _canScroll = false, _isScrolling = false;
    Tween::Pointer _schedule;
    Action _onComplete;
};

}  // namespace vellicor::variants

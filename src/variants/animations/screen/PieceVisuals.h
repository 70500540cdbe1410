#pragma once

#include <functional>
#include <memory>

#include "engine/drawing/Material.h"
#include "engine/tween/Sequence.h"
#include "variants/animations/EffectPool.h"

namespace vellicor::game {
class BestMoveAnimationView;
class BestMoveWrapper;
class DraggablePiece;
}  // namespace vellicor::game

namespace vellicor::variants {

class GsAnimationsWrapper;

// What a piece shows once it lies in its place: a shader runs over it, and particles burst from it a moment later.
class GsAnimationsPieceVisual : public Object {
public:
    GsAnimationsPieceVisual(game::DraggablePiece& piece, GsAnimationsWrapper& wrapper,
                            std::shared_ptr<EffectPool> pool);

    virtual const char* Name() const = 0;  // for reports
    void Play(Action onFinished);          // throws if the effect's template has no material
    virtual void ForceComplete();          // finishes at once, without particles
    void Dispose();                        // stops without finishing

protected:
    struct Timing {
        float Shader, Effect, Whole;  // seconds
    };

    virtual Timing GetTiming() const = 0;
    virtual void Apply(Material& material, float progress) const = 0;
    virtual void OnPlay() = 0;

    Ref<GsAnimationsWrapper> _wrapper;

private:
    std::shared_ptr<Material> ApplyMaterial();
    void BindEffect();
    void PlayEffect();

    Ref<game::DraggablePiece> _piece;
    std::shared_ptr<EffectPool> _pool;
    Ref<Node> _effect;  // until it plays
    std::shared_ptr<Sequence> _sequence;
    bool _isForceCompleting = false;
};

// A ring of light runs outwards over the piece.
class GsAnimationsPiecePlacedWave : public GsAnimationsPieceVisual {
public:
    using GsAnimationsPieceVisual::GsAnimationsPieceVisual;

    const char* Name() const override { return "GsAnimationsPiecePlacedWave"; }

protected:
    Timing GetTiming() const override { return {0.833f, 0.1667f, 0.833f}; }
    void Apply(Material& material, float progress) const override { material.SetFloat("_Progress", progress); }
    void OnPlay() override;
};

// A piece that was placed well glows golden, and a word of praise appears over the board.
class GsAnimationsBestMoveGlow : public GsAnimationsPieceVisual {
public:
    GsAnimationsBestMoveGlow(game::DraggablePiece& piece, GsAnimationsWrapper& wrapper,
                             std::shared_ptr<EffectPool> pool, game::BestMoveWrapper& bestMove);

    const char* Name() const override { return "GsAnimationsBestMoveGlow"; }
    void ForceComplete() override;

protected:
    Timing GetTiming() const override { return {0.5f, 0.167f, 2}; }
    void Apply(Material& material, float progress) const override;
    void OnPlay() override;

private:
    Ref<game::BestMoveWrapper> _bestMove;
    Ref<game::BestMoveAnimationView> _label;
};

}  // namespace vellicor::variants

#pragma once

#include <memory>

#include "engine/tween/Tween.h"
#include "game/hints/HintBoosterData.h"
#include "game/hints/IBoosterVisual.h"
#include "variants/hints/effects/DeckFlourish.h"
#include "variants/hints/effects/HintLightsAnimation.h"

// Hints of a single stage that a variant can give to a HintBooster in place of the usual hand.

namespace vellicor::variants {

// Locks the deck for as long as the hint lasts, and plays an effect whenever the piece has come to a new place.
class HintEffectVisualBase : public game::BoosterVisualBase<game::HintVisualUseData> {
public:
    void Dispose() override;

protected:
    // The template may be null, and the hint then shows nothing.
    HintEffectVisualBase(game::HintBoosterData data, std::shared_ptr<Template> effect)
        : _data(std::move(data)), _effect(std::move(effect)) {}

    void OnStartUse(game::HintVisualUseData* use) override;
    void OnStopUse(game::HintVisualUseData* use) override;

    virtual void PrepareDeck() {}
    virtual bool CanReplay() const { return true; }
    virtual void PlayEffect() = 0;
    virtual void StopEffect() = 0;

    game::HintBoosterData _data;
    std::shared_ptr<Template> _effect;
    Ref<game::DraggablePiece> _pieceInUse;

private:
    void OnPieceOccupy(game::DraggablePiece* piece);
    void OnOrientationChanged();
};

// Scrolls to the piece and lays a beam from it to its place.
class HintLightsEffectVisual : public HintEffectVisualBase {
public:
    HintLightsEffectVisual(const game::HintBoosterData& data, std::shared_ptr<Template> lights)
        : HintEffectVisualBase(data, std::move(lights)) {}

protected:
    void PrepareDeck() override;
    bool CanReplay() const override;
    void PlayEffect() override;
    void StopEffect() override;

private:
    void Spawn();

    Ref<HintLightsAnimation> _lights;
    Tween::Pointer _delayedSpawn;
};

// Sends a spark around the piece's place, lets a few pieces of the deck glow, and ends the hint when the spark is gone.
class HintParticleEffectVisual : public HintEffectVisualBase {
public:
    HintParticleEffectVisual(const game::HintBoosterData& data, std::shared_ptr<Template> particle);

protected:
    void PlayEffect() override;
    void StopEffect() override;

private:
    void FlourishDeck();
    void HighlightCandidates();

    std::shared_ptr<DeckFlourish> _flourish;
    Tween::Pointer _schedule;
};

// The soft hint in its form with a single stage.
using SoftHintVisual = HintParticleEffectVisual;

}  // namespace vellicor::variants

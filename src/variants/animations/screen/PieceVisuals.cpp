/*
 * Runs the timed look of a piece: a shader tween from 0 to 1 on the piece's material, with a
 * pooled particle effect that starts partway through. The base class does the playing, while its
 * subclasses supply the timing, the shader values for a given progress and whatever else happens
 * at the start. The effect is taken from the pool when play begins, and _effect refers to it only
 * while this class still has to hand it back.
 */
#include "variants/animations/screen/PieceVisuals.h"

#include <array>
#include <stdexcept>

#include "game/board/TextureScale.h"
#include "game/pieces/BestMoveAnimationView.h"
#include "game/pieces/BestMoveWrapper.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/IOriginalPieceInfoProvider.h"
#include "variants/animations/screen/GsAnimationsPieceEffect.h"
#include "variants/animations/screen/GsAnimationsWrapper.h"

namespace vellicor::variants {

namespace {

// The keys stand at the start, the middle and the end of the glow.
float SampleGlowKeys(const std::array<float, 3>& keys, float progress) {
    // At progress 0.25 the value is halfway from the first key to the second, at 0.75 halfway from
    // the second to the third. Both branches give keys[1] at 0.5, so nothing jumps there.
    return progress <= 0.5f ? Lerp(keys[0], keys[1], Clamp01(2 * progress))
                            : Lerp(keys[1], keys[2], Clamp01(2 * progress - 1));
}

}  // namespace

GsAnimationsPieceVisual::GsAnimationsPieceVisual(game::DraggablePiece& piece, GsAnimationsWrapper& wrapper,
                                                 std::shared_ptr<EffectPool> pool)
    : _wrapper(&wrapper), _piece(&piece), _pool(std::move(pool)) {}

void GsAnimationsPieceVisual::Play(Action onFinished) {
    // Ends an earlier run first, so that two sequences never drive one piece and an effect still
    // held goes back to the pool.
    Dispose();
    _isForceCompleting = false;
    const std::shared_ptr<Material> material = ApplyMaterial();
    Apply(*material, 0);
    BindEffect();
    OnPlay();

    const Timing timing = GetTiming();
    auto apply = [self = Ref(this), material](float progress) { self->Apply(*material, progress); };
    // The interval fills what the shader leaves of Whole: the glow takes 0.5 s of 2 s, so 1.5 s
    // pass before the end, while the wave leaves nothing.
    _sequence = Sequence::Make()
                    ->Append(Tween::Value(0.0f, 1.0f, timing.Shader, apply)->SetEase(Ease::Linear))
                    ->AppendInterval(timing.Whole - timing.Shader)
                    ->InsertCallback(timing.Effect, this, &GsAnimationsPieceVisual::PlayEffect)
                    ->SetLink(_piece);
    // The callback comes last, so it finds this visual with no sequence and no effect held.
    _sequence->OnComplete(this, [this, onFinished = std::move(onFinished)] {
        _sequence = nullptr;
        _pool->Release(std::exchange(_effect, nullptr).Get());
        Call(onFinished);
    });
}

std::shared_ptr<Material> GsAnimationsPieceVisual::ApplyMaterial() {
    const auto* effect = _pool->Prototype().Get<GsAnimationsPieceEffect>();
    if (!effect || !effect->PieceMaterial) throw std::logic_error("the effect template has no material assigned");
    SpriteRenderer& renderer = *_piece->Renderer();
    renderer.SetSharedMaterial(effect->PieceMaterial);
    if (auto* scale = renderer.Get<game::TextureScale>()) scale->UpdateScale();
    // Takes the tint of the piece's place but full opacity, whatever alpha the place has.
    if (const auto* place = _piece->OriginalPiece()->GetSpriteRenderer())
        renderer.SetColor(place->GetColor().WithAlpha(1));
    return renderer.OwnMaterial();
}

void GsAnimationsPieceVisual::BindEffect() {
    const Node& piece = *_piece->GetNode();
    // The effect hangs beside the piece, not under it, so position, scale and layer are handed
    // over one by one.
    _effect = _pool->Acquire(piece.Parent());
    _effect->SetWorldPosition(piece.WorldPosition());
    _effect->Get<GsAnimationsPieceEffect>()->Bind(GsAnimationsPieceScale::Of(*_piece->Renderer()), piece.Layer(),
                                                  _piece->OriginalPiece()->GetOrder(), 1);
}

void GsAnimationsPieceVisual::PlayEffect() {
    // Completing the sequence early may still reach this callback, and the flag then holds the
    // particles back. The completion handler releases the unused effect.
    if (_isForceCompleting || !_effect) return;
    try {
        _pool->PlayAndAutoRelease(*_effect);
        // The pool now returns the effect by itself, so it must not be released here again. If
        // playing throws, the reference stays and is released later.
        _effect = nullptr;
    } catch (const std::exception& error) {
        ReportAnimationFailure(Name(), error.what());
    }
}

void GsAnimationsPieceVisual::ForceComplete() {
    _isForceCompleting = true;
    // The local copy keeps the sequence alive while its completion handler clears _sequence.
    if (const auto running = _sequence) running->Complete();
}

void GsAnimationsPieceVisual::Dispose() {
    SafeKill(std::exchange(_sequence, nullptr));
    _pool->Release(std::exchange(_effect, nullptr).Get());
}

void GsAnimationsPiecePlacedWave::OnPlay() {
    _wrapper->NotifyPiecePlacedDisplayed();
}

GsAnimationsBestMoveGlow::GsAnimationsBestMoveGlow(game::DraggablePiece& piece, GsAnimationsWrapper& wrapper,
                                                   std::shared_ptr<EffectPool> pool, game::BestMoveWrapper& bestMove)
    : GsAnimationsPieceVisual(piece, wrapper, std::move(pool)), _bestMove(&bestMove) {}

void GsAnimationsBestMoveGlow::Apply(Material& material, float progress) const {
    const auto at = [progress](const std::array<float, 3>& keys) { return SampleGlowKeys(keys, progress); };
    // Progress runs straight from end to end, while the values below bend at their middle key:
    // _ColorBoost passes 1.5 at progress 0.25, peaks at 2 and falls back to 1.
    material.SetFloat("_Progress", Lerp(-0.188f, 0.6652589f, Clamp01(progress)));
    material.SetFloat("_Width", at({0.7804669f, 0.309f, 0.5006489f}));
    material.SetFloat("_Intensity", at({0.43f, 0.39f, 0.43f}));
    material.SetFloat("_GlowGlow", at({0.506f, 0.2614334f, 0.0168668f}));
    material.SetFloat("_ColorBoost", at({1, 2, 1}));
    material.SetFloat("_WaveStrength", at({0.0198f, 0.01355f, 0.0073f}));
    material.SetFloat("_WaveFrequency", at({17.1f, 9.049999f, 1}));
    material.SetColor("_GlowColor",
                      {at({250, 255, 255}) / 255, at({248, 253, 255}) / 255, at({178, 37, 117}) / 255, 1});
}

void GsAnimationsBestMoveGlow::OnPlay() {
    Rectangle* container = _bestMove->GetInfoMessageContainer();
    _label = container ? _bestMove->InstantiateView(container) : nullptr;
    if (_label) _label->Play(_bestMove->GetRandomTextKey(), {});
    _wrapper->NotifyBestMoveDisplayed();
}

void GsAnimationsBestMoveGlow::ForceComplete() {
    if (_label) _label->ForceHide();
    GsAnimationsPieceVisual::ForceComplete();
}

}  // namespace vellicor::variants

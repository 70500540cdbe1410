/*
 * Plays short tweens that draw attention to the deck. Scroll drives the position by itself, while
 * the colour, scale and glow effects are closures that map a strength from 0 to 1 onto what they
 * collected beforehand. Start runs such a closure up, holds it and runs it down in a slot, and End
 * kills a running slot and shows strength 0. Pulse and Highlight share the glow slot, so the later
 * one replaces the earlier.
 */
#include "variants/hints/effects/DeckFlourish.h"

#include "engine/drawing/Image.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/board/ShaderConstants.h"
#include "game/deck/DeckBase.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/GameWindowBackgroundController.h"
#include "game/window/IGameWindowView.h"

namespace vellicor::variants {

namespace {
namespace flourish {

// The three add up to ScrollSeconds, 0.499, so a change here must be made there too.
constexpr float WindUpSeconds = 0.083f, OvershootSeconds = 0.333f, SettleSeconds = 0.083f;
// A pulse ramps up, holds and ramps down: 0.25 + 0.167 + 0.25 = 0.667, which is PulseSeconds.
constexpr float RampSeconds = 0.25f, HoldSeconds = 0.167f, HighlightSeconds = 0.333f;
constexpr float PieceScale = 1.15f;
constexpr float PulseEmission = 0.2f, HighlightEmission = 0.3f;

}  // namespace flourish
}  // namespace

void DeckFlourish::Scroll(Vec2 target, Action onComplete) {
    using namespace flourish;
    Rectangle* content = _view->Deck()->ScrollContent();
    const Vec2 from = content->AnchoredPosition(), way = target - from;
    // A swing of 40 on the way from 0 to 100 goes to -40, then 140, then 100. Without any way to
    // go the length is 0, and the division must be skipped.
    const Vec2 swing = way.Length() > 0 ? way * (_swing / way.Length()) : Vec2{};
    SafeKill(_scroll);
    _scroll = Sequence::Make()
                  ->Append(Tween::AnchoredTo(content, from - swing, WindUpSeconds)->SetEase(Ease::OutCubic))
                  ->Append(Tween::AnchoredTo(content, target + swing, OvershootSeconds)->SetEase(Ease::InOutCubic))
                  ->Append(Tween::AnchoredTo(content, target, SettleSeconds)->SetEase(Ease::InCubic))
                  ->SetLink(content)
                  ->OnComplete([onComplete = std::move(onComplete)] { Call(onComplete); });
}

void DeckFlourish::Pulse() {
    using namespace flourish;
    // A new pulse remembers the usual look, so the last one must be over first.
    _color.End();
    _scale.End();
    // Warming() runs before Start can end the slot, so without the End above it would save
    // half-warmed colours as the usual ones.
    Start(_color, Warming(), RampSeconds, HoldSeconds);
    Start(_scale, Swelling(), RampSeconds, HoldSeconds);
    // The glow needs no End beforehand, because its usual look is emission 0 and nothing is saved.
    Start(_glow, Glowing(_view->Deck()->CurrentPieces(), PulseEmission), RampSeconds, HoldSeconds);
}

void DeckFlourish::Highlight(const game::DraggablePieces& pieces, Action onComplete) {
    if (pieces.empty()) return Call(onComplete);
    Start(_glow, Glowing(pieces, flourish::HighlightEmission), flourish::HighlightSeconds, 0)
        ->OnComplete([onComplete = std::move(onComplete)] { Call(onComplete); });
}

void DeckFlourish::Reset() {
    // The content stays where the killed scroll has brought it.
    SafeKill(std::exchange(_scroll, nullptr));
    for (Running* running : {&_color, &_scale, &_glow}) running->End();
}

void DeckFlourish::Running::End() {
    // A finished sequence has already come back to strength 0.
    if (!Tween || !Tween->IsActive()) return;
    Tween->Kill();
    Show(0);
}

Sequence::Pointer DeckFlourish::Start(Running& slot, Effect effect, float rampSeconds, float holdSeconds) {
    // The old effect must restore its look before the new one takes its place in Show.
    slot.End();
    slot.Show = effect;
    return slot.Tween = Sequence::Make()
                            ->Append(Tween::Value(0, 1, rampSeconds, effect)->SetEase(Ease::InOutSine))
                            ->AppendInterval(holdSeconds)
                            ->Append(Tween::Value(1, 0, rampSeconds, effect)->SetEase(Ease::InOutSine))
                            ->SetLink(_view->Deck());
}

DeckFlourish::Effect DeckFlourish::Warming() const {
    std::vector<std::pair<Ref<Image>, Color>> saved;
    for (const Ref<Image>& image : _view->BackgroundController().DeckImages()) {
        if (image) saved.emplace_back(image, image->GetColor());
    }
    return [saved, warm = _deckColor](float strength) {
        for (const auto& [image, color] : saved) {
            if (image) image->SetColor(Lerp(color, warm, strength));
        }
    };
}

DeckFlourish::Effect DeckFlourish::Swelling() const {
    std::vector<std::pair<Ref<game::DraggablePiece>, Vec3>> saved;
    for (const Ref<game::DraggablePiece>& piece : _view->Deck()->CurrentPieces()) {
        if (piece && piece->State == game::DraggablePieceState::InDeck)
            saved.emplace_back(piece, piece->GetNode()->Scale());
    }
    return [saved](float strength) {
        for (const auto& [piece, scale] : saved) {
            // A piece that the player takes meanwhile grows to its size on the board.
            if (!piece || piece->State != game::DraggablePieceState::InDeck) continue;
            // At strength 0.5 the factor is 1.075, and at 0 the saved scale comes back.
            piece->GetNode()->SetScale(scale * Lerp(1, flourish::PieceScale, strength));
        }
    };
}

DeckFlourish::Effect DeckFlourish::Glowing(const game::DraggablePieces& pieces, float emission) {
    std::vector<std::shared_ptr<Material>> materials;  // each piece has one of its own
    for (const Ref<game::DraggablePiece>& piece : pieces) {
        if (piece && piece->Renderer()->SharedMaterial()) materials.push_back(piece->Renderer()->SharedMaterial());
    }
    // The shared pointers keep the materials alive, so the effect can still run when a piece is
    // gone.
    return [materials, emission](float strength) {
        for (const auto& material : materials) material->SetFloat(game::ShaderConstants::Emission, emission * strength);
    };
}

}  // namespace vellicor::variants

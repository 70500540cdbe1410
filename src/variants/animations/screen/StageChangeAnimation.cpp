/*
 * Shows the lines of a piece group, either at once, through the default animation or by a reveal
 * that spreads over each line sprite. For a reveal, every line gets a material of its own and an
 * emitter, a single tween drives them all, and EndReveal puts the passive material back. Init must
 * come first, because the lines, their materials and their stage are read from what it stores.
 */
#include "variants/animations/screen/StageChangeAnimation.h"

#include "core/di/ProjectContext.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/board/GameMaterials.h"
#include "game/board/LinesStencil.h"
#include "game/board/TextureScale.h"
#include "variants/animations/screen/GsAnimationsWrapper.h"

namespace vellicor::variants {

namespace {

constexpr float LinesHideSeconds = 0.67f, LinesShowDelay = 0.67f, LinesShowSeconds = 2, LineSparksPerSecond = 60;

}  // namespace

StageChangeAnimation::StageChangeAnimation(GsAnimationsWrapper& wrapper)
    : _wrapper(&wrapper), _default(std::make_shared<game::LineCompleteAnimationDefault>()) {}

void StageChangeAnimation::Init(const game::GroupLines& lines) {
    _lines = lines;
    _default->Init(lines);
}

void StageChangeAnimation::UnInitialize() {
    // The order matters: the tween must stop before its materials go, and EndReveal still needs
    // _lines to restore the renderers, so that is cleared last.
    SafeKill(std::exchange(_sequence, nullptr));
    EndReveal();
    _default->UnInitialize();
    _lines = {};
}

void StageChangeAnimation::Show(game::PieceGroup* group, const Action& updateGroupProgress) {
    if (!group || group != _lines.Group) return;
    // With the level opening enabled, first-stage lines need no animation of their own and simply
    // appear.
    if (!updateGroupProgress && _wrapper->IsLevelOpenEnabled()) return _lines.ShowInstantly();
    const auto reveal = _lines.Materials->LineRevealMaterial();
    // The default takes over when there is no callback, when the stage change is switched off or
    // when no reveal material exists. It also receives the callback, which the reveal path calls
    // itself.
    if (!updateGroupProgress || !_wrapper->IsStageChangeEnabled() || !reveal)
        return _default->Show(group, updateGroupProgress);
    StartReveal(reveal);
    // The group's progress is updated as soon as the reveal has been set up, not when it ends.
    updateGroupProgress();
}

void StageChangeAnimation::Hide(game::PieceGroup* group) {
    if (group && group == _lines.Group) _lines.FadeOut(LinesHideSeconds);
}

void StageChangeAnimation::StartReveal(const std::shared_ptr<Material>& reveal) {
    // The renderers are shown now, and the progress of 0 set below holds the reveal at its start
    // through the delay of 0.67 s.
    _lines.ShowInstantly();
    for (const Ref<SpriteRenderer>& line : _lines.Renderers) {
        if (!line) continue;
        line->SetSharedMaterial(reveal);
        // Each line needs its own material for its progress and stage. The list both feeds the
        // tween and tells EndReveal that a reveal was running.
        const std::shared_ptr<Material> own = line->OwnMaterial();
        own->SetFloat("_Progress", 0);
        RevealNoise::Get().ApplyTo(*own);
        game::LinesStencil::SetStage(own, _lines.Stage);
        if (auto* scale = line->Get<game::TextureScale>()) scale->UpdateScale();
        _materials.push_back(own);
    }
    CreateEmitters(*reveal);
    _wrapper->NotifyStageChangeDisplayed();
    auto show = [self = Ref(this)](float progress) { self->SetProgress(progress); };
    _sequence = Sequence::Make()
                    ->AppendInterval(LinesShowDelay)
                    ->Append(Tween::Value(0.0f, 1.0f, LinesShowSeconds, show)->SetEase(Ease::InOutSine))
                    ->AppendCallback(this, &StageChangeAnimation::EndReveal)
                    ->SetLink(_lines.LineNode);
}

// Each piece has a line sprite with a front of its own, so the lines share the sparks of one system.
void StageChangeAnimation::CreateEmitters(const Material& reveal) {
    const auto stars = ProjectContext::GetInstance<app::OptionalObjectsProvider>()->GetOptionalObjectTemplate(
        app::OptionalObjectType::GsAnimationsStars);
    if (!stars) return;
    Particles* particles = nullptr;
    for (const Ref<SpriteRenderer>& line : _lines.Renderers) {
        if (!line || !line->GetSprite()) continue;
        // The system is created only once a line with a sprite turns up, and it takes that line's
        // layer. Without one, nothing is instantiated.
        if (!particles) {
            particles = stars->Instantiate<Particles>(line->GetNode());
            particles->GetNode()->SetLayer(line->GetNode()->Layer(), true);
        }
        const RevealEdgeEmitter::Edge edge{line->GetSprite()->FrameBounds(), line->GetNode(),
                                           reveal.GetFloat("_NoiseStrength"), reveal.GetFloat("_GlowFrontWidth")};
        // The rate is divided among the lines, so that more pieces don't mean more sparks: with 12
        // renderers each emitter sheds 5 per second, 60 in all.
        _emitters.emplace_back(*particles, edge, LineSparksPerSecond / static_cast<float>(_lines.Renderers.size()));
    }
}

void StageChangeAnimation::SetProgress(float progress) {
    for (const auto& material : _materials) material->SetFloat("_Progress", progress);
    // The emitters get the same progress as the materials in the same call, which keeps the sparks
    // on the drawn front.
    for (RevealEdgeEmitter& emitter : _emitters) emitter.Advance(progress, App().GetClock().DeltaTime());
}

void StageChangeAnimation::EndReveal() {
    for (RevealEdgeEmitter& emitter : _emitters) emitter.Dispose();
    _emitters.clear();
    // An empty list means that no reveal was running, so the renderers keep the material they
    // have. This also makes a repeated call harmless to them.
    if (std::exchange(_materials, {}).empty()) return;
    for (const Ref<SpriteRenderer>& line : _lines.Renderers) {
        if (line) line->SetSharedMaterial(_lines.Materials->GetLinePassive(_lines.Stage));
    }
}

}  // namespace vellicor::variants

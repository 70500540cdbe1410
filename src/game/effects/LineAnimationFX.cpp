/*
 * Collects the sprite renderers under its node and shows or hides them when a piece event names
 * its group. Init and SetPassiveMaterial have to supply group, stage and materials before
 * OnStarted and the events use them. The drawing is left to an animation object that is made anew
 * for each event.
 */
#include "game/effects/LineAnimationFX.h"

#include "core/di/ProjectContext.h"
#include "engine/Log.h"

namespace vellicor::game {

void LineAnimationFX::Init(PieceGroup* group, int stageNumber) {
    _lines.Group = group;
    _lines.Stage = stageNumber;
}

void LineAnimationFX::OnCreated() {
    _lines.LineNode = GetNode();
    _pieceEvents = ProjectContext::TryGetInstance<PieceEvents>();
    for (SpriteRenderer* renderer : GetNode()->GetAllInChildren<SpriteRenderer>(true)) {
        _lines.Renderers.emplace_back(renderer);
        _textureScales.emplace_back(renderer->GetNode()->GetOrAdd<TextureScale>());
    }
    // Subscribed here and not in OnStarted, because OnStarted already reads the flag that this
    // handler sets.
    if (_pieceEvents) _pieceEvents->ShowGroupOnLevelStartEvent.Add(this, &LineAnimationFX::OnLevelStart);
}

void LineAnimationFX::OnStarted() {
    for (const Ref<SpriteRenderer>& renderer : _lines.Renderers) {
        renderer->SetSharedMaterial(_lines.Materials->LineMaterial());
        // Has to come before the level-start call below, or lines shown there would be disabled
        // again.
        renderer->SetEnabled(false);
    }
    for (const Ref<TextureScale>& scale : _textureScales) scale->UpdateScale();
    if (_isLevelStartGroup) {
        if (auto provider = ProjectContext::TryGetInstance<LevelStartFieldAnimationProvider>()) {
            provider->Current().ShowLinesOnLevelStart(*this, *_lines.Group);
        }
    }
    if (!_pieceEvents) return;
    _pieceEvents->ShowGroupEvent.Add(this, &LineAnimationFX::OnShowGroup);
    _pieceEvents->HideGroupEvent.Add(this, &LineAnimationFX::OnHideGroup);
}

void LineAnimationFX::MakeLineCompleteAnimation() {
    // The former animation lets go of its lines before it is replaced; a Hide that follows a Show
    // comes through here too.
    if (_lineCompleteAnimation) _lineCompleteAnimation->UnInitialize();
    auto provider = ProjectContext::TryGetInstance<LineCompleteAnimationProvider>();
    _lineCompleteAnimation = provider ? provider->Create() : std::make_shared<LineCompleteAnimationDefault>();
    // A new animation has no group until Init, and the default one ignores calls for a group it
    // doesn't know.
    _lineCompleteAnimation->Init(_lines);
}

void LineAnimationFX::OnShowGroup(PieceGroup* group, PieceEvents::Completion updateProgress) {
    if (!group || group != _lines.Group) return;
    bool isShowing = false;
    Contain([&] {
        MakeLineCompleteAnimation();
        _lineCompleteAnimation->Show(group, updateProgress);
        // Reached only when Show has returned, so a failure in making or showing the animation
        // leaves this false.
        isShowing = true;
    });
    if (!isShowing) Call(updateProgress);  // the stage opens all the same
}

void LineAnimationFX::OnHideGroup(PieceGroup* group) {
    if (!group || group != _lines.Group) return;
    MakeLineCompleteAnimation();
    _lineCompleteAnimation->Hide(group);
}

void LineAnimationFX::ShowLinesInstantly(PieceGroup* group) {
    if (group && group == _lines.Group) _lines.ShowInstantly();
}

void LineAnimationFX::OnDestroyed() {
    if (_lineCompleteAnimation) _lineCompleteAnimation->UnInitialize();
}

}  // namespace vellicor::game

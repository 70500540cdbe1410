/*
 * Runs the animal's video along two paths. Idling is a loop: PlayIdle subscribes to the player,
 * and the end of a clip moves _videoIndex on and starts the next. Growing is a timed sequence that
 * calls PlayIdle midway to swap the stage. Initialize has to come first, since both paths use the
 * event and settings it stores.
 */
#include "liveops/events/teamgoal/screen/TeamGoalAnimalBehaviour.h"

#include "core/screen/ScreenUtils.h"
#include "engine/Application.h"

namespace vellicor::teamgoal {

void TeamGoalAnimalBehaviour::Initialize(std::shared_ptr<TeamGoalEvent> event,
                                         std::shared_ptr<const TeamGoalEventScreenScriptableData> skin) {
    _event = std::move(event);
    _skin = std::move(skin);
    _settings = _event->GetAnimalVideoSettings();
    // Default settings stand in for absent ones, so the code below can read them without null
    // checks.
    if (!_settings) _settings = std::make_shared<TeamGoalVideoSettingsScriptable>();

    const auto& authored = _settings->TransparencyMaterial;
    // The colours are set on a copy, which leaves the authored material as it was.
    const auto material = authored ? authored->Copy() : Material::Make("Custom/ChromaKeyTransparency");
    material->SetColor("_KeyColor", _settings->ChromaKeyTransparencyColor);
    material->SetFloat("_ColorIntensity", 0);
    _player->VideoImage->SetSharedMaterial(material);
    _player->GetRectangle()->SetAnchoredPosition(_settings->AnimalOffsetCommon);
    _shadow->SetAnchoredPosition(_settings->AnimalShadowOffsetCommon);

    // Effects that already exist are kept, so a repeated Initialize does not stack a second set.
    if (!_stars && _settings->Stars) {
        _stars = _skin->Create<TeamGoalAnimalParticlesBehaviour>(_settings->Stars, _effectsParent.Get());
    }
    if (!_transition && _settings->Transition) {
        _transition =
            _skin->Create<TeamGoalTransitionParticlesBehaviour>(_settings->Transition, _transitionPoint->GetNode());
    }
}

const TeamGoalVideoSettingsScriptable::Stage& TeamGoalAnimalBehaviour::StageSettings(uint32_t index) const {
    static const TeamGoalVideoSettingsScriptable::Stage Missing;
    return _settings->Stages.empty() ? Missing : _settings->Stages[SettingsIndex(index)];
}

size_t TeamGoalAnimalBehaviour::SettingsIndex(uint32_t stageIndex) const {
    // With 3 stages, index 5 gives 2. With none, the size is raised to 1 before the subtraction,
    // which gives 0 instead of wrapping round.
    return std::min<size_t>(stageIndex, std::max<size_t>(_settings->Stages.size(), 1) - 1);
}

// ---- The clips ----

void TeamGoalAnimalBehaviour::PlayIdle(uint32_t stageIndex) {
    // Replaying the same stage keeps its place among the clips; a new stage starts from its first.
    if (stageIndex != _stage) _videoIndex = 0;
    _stage = _nextStage = stageIndex;
    // Stop also unsubscribes. Without it, a second PlayIdle would add the handlers again, and one
    // ended clip would advance the index twice.
    Stop();
    _player->Ended.Add(this, &TeamGoalAnimalBehaviour::OnClipEnded);
    App().FocusChanged.Add(this, &TeamGoalAnimalBehaviour::OnFocusChanged);
    PlayVideo();
}

void TeamGoalAnimalBehaviour::Stop() {
    _player->Stop();
    _player->Ended.RemoveAll(this);
    App().FocusChanged.RemoveAll(this);
}

void TeamGoalAnimalBehaviour::PlayVideo() {
    _player->Play(_event->GetClipFile(*_settings, SettingsIndex(_stage), _videoIndex),
                  StageSettings(_stage).Placeholder);
}

void TeamGoalAnimalBehaviour::OnClipEnded() {
    // Three clips run 0, 1, 2, 0. A stage with one clip or none stays at 0.
    if (++_videoIndex >= StageSettings(_stage).Clips.size()) _videoIndex = 0;
    PlayVideo();
    // Raised after the next clip has started, so a listener that stops the animal has the last
    // word. It passes the real stage, not the clamped settings index.
    IdleAnimationComplete(_stage);
}

void TeamGoalAnimalBehaviour::OnFocusChanged(bool hasFocus) {
    if (hasFocus) return PlayVideo();
    _player->SetPaused(true);
}

// ---- Growing ----

void TeamGoalAnimalBehaviour::PlayStartParticles() {
    if (_stars) _stars->Play();
    _event->Sounds().Play(Sounds::TeamGoalMagicStars);
}

void TeamGoalAnimalBehaviour::PlayGrow(uint32_t nextStageIndex, bool eventCompleted) {
    constexpr float Gathering = 2, Covering = 0.25f, Popping = 0.05f, BeforeFinal = 0.2f;
    // The old growth ends before _nextStage is overwritten, because its callback reads that field
    // when it fires.
    SafeKill(_growSequence, true);
    _nextStage = nextStageIndex;
    if (_transition) {
        PlaceTransition(StageSettings(nextStageIndex));
        _transition->Play();
    }
    _event->Sounds().Play(Sounds::TeamGoalTransitionStart);

    const auto showNextStage = [this] {
        PlayIdle(_nextStage);
        _player->GetNode()->SetScale({0.5f, 0.5f, 1});
    };
    // The end sound comes at 2 s, the new stage at 2.25 s and full size at 2.3 s, and the sequence
    // ends at 2.5 s. It runs just as long without a transition effect, so those who poll
    // IsAnimationActive see the same timing.
    _growSequence = Sequence::Make()
                        ->AppendInterval(Gathering)
                        ->AppendCallback(this, [this] { _event->Sounds().Play(Sounds::TeamGoalTransitionEnd); })
                        ->AppendInterval(Covering)
                        ->AppendCallback(this, showNextStage)
                        ->Append(Tween::ScaleTo(_player, 1, Popping))
                        ->AppendInterval(BeforeFinal)
                        ->SetLink(this);
    if (eventCompleted) _growSequence->AppendCallback(this, &TeamGoalAnimalBehaviour::PlayFinalParticles);
}

void TeamGoalAnimalBehaviour::PlaceTransition(const TeamGoalVideoSettingsScriptable::Stage& stage) {
    // On a tablet, a field 600 wide on a screen 1000 wide gives 0.6, so a maximum size of 0.5
    // becomes 0.3.
    const float fieldShare = _fieldRect->WorldBounds().width / _screenRect->WorldBounds().width;
    const float shrink = ScreenUtils::IsTablet() ? std::min(fieldShare, 1.f) : 1;
    _transition->SetExplosionMaxSize(stage.ExplosionParticlesMaxSize * shrink);
    _transition->GetNode()->SetScale(_settings->TransitionScaleCommon);
    _transitionPoint->SetAnchoredPosition(stage.OverrideTransitionOffset ? stage.TransitionOffset
                                                                         : _settings->TransitionOffsetCommon);
}

void TeamGoalAnimalBehaviour::PlayFinalParticles() {
    if (!_finalParticles && _skin->FinalParticles) {
        _finalParticles = _skin->Create<TeamGoalAnimalParticlesBehaviour>(_skin->FinalParticles, _effectsParent.Get());
    }
    if (_finalParticles) _finalParticles->Play();
}

void TeamGoalAnimalBehaviour::OnOrientationChanged() {
    if (_transition) _transition->Stop();
    SafeKill(_growSequence, true);
    // After a growth cut short, this jumps to the stage it was heading for. Otherwise _nextStage
    // equals _stage and the same clip is played again.
    PlayIdle(_nextStage);
}

}  // namespace vellicor::teamgoal

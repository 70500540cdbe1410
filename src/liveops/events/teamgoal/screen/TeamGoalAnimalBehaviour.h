#pragma once

#include "engine/video/VideoPlayer.h"
#include "liveops/events/teamgoal/TeamGoalEvent.h"
#include "liveops/events/teamgoal/TeamGoalVideoSettings.h"
#include "liveops/events/teamgoal/screen/TeamGoalAnimalParticles.h"
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenScriptableData.h"

namespace vellicor::teamgoal {

// The animal above the field. It plays the clips of its stage in turn, and grows behind a burst of particles. Where the
// settings lack a stage, a clip or an effect, it goes without, and everything that waits for it still gets its turn.
class TeamGoalAnimalBehaviour : public Component {
public:
    static void Describe(auto& fields) {
        using Self = TeamGoalAnimalBehaviour;
        fields.template Class<Self, Component>();
        fields("video", &Self::_player);
        fields("shadow", &Self::_shadow);
        fields("effects", &Self::_effectsParent);
        fields("transitionPoint", &Self::_transitionPoint);
        fields("field", &Self::_fieldRect);
        fields("screen", &Self::_screenRect);
    }

    Event<uint32_t> IdleAnimationComplete;  // after each clip, with its stage

    void Initialize(std::shared_ptr<TeamGoalEvent> event,
                    std::shared_ptr<const TeamGoalEventScreenScriptableData> skin);
    void PlayIdle(uint32_t stageIndex);
    void PlayGrow(uint32_t nextStageIndex, bool eventCompleted);
    void PlayStartParticles();
    void Stop();
    void OnOrientationChanged();  // ends the growth at once

    bool IsAnimationActive() const { return _growSequence && _growSequence->IsActive(); }
    uint32_t ShownStage() const { return _stage; }
    size_t VideoIndex() const { return _videoIndex; }

private:
    const TeamGoalVideoSettingsScriptable::Stage& StageSettings(uint32_t index) const;
    size_t SettingsIndex(uint32_t stageIndex) const;  // the last stage stands in for those that are missing
    void PlayVideo();
    void OnClipEnded();
    void OnFocusChanged(bool hasFocus);
    void PlaceTransition(const TeamGoalVideoSettingsScriptable::Stage& stage);
    void PlayFinalParticles();

    Ref<VideoPlayer> _player;
    Ref<Rectangle> _shadow, _transitionPoint, _fieldRect, _screenRect;
    Ref<Node> _effectsParent;

    std::shared_ptr<TeamGoalEvent> _event;
    std::shared_ptr<const TeamGoalEventScreenScriptableData> _skin;
    std::shared_ptr<const TeamGoalVideoSettingsScriptable> _settings;
    Ref<TeamGoalAnimalParticlesBehaviour> _stars, _finalParticles;
    Ref<TeamGoalTransitionParticlesBehaviour> _transition;
    Sequence::Pointer _growSequence;
    uint32_t _stage = 0, _nextStage = 0;  // they differ while the animal grows
    size_t _videoIndex = 0;
};

}  // namespace vellicor::teamgoal

#pragma once

#include "game/board/IStageCelebration.h"
#include "variants/animations/AnimationAnalytics.h"
#include "variants/animations/celebration/StageCelebrationOverlayController.h"

namespace vellicor::core {
class ContextBase;
}
namespace vellicor::game {
class LevelData;
}

namespace vellicor::variants {

// Celebrates every completed stage but the last. The celebration usually takes the place of the animation before an
// interstitial, so the next stage waits for it; in the tutorial, which has no such step, it plays alongside.
class StageCelebrationWrapper : public game::IStageCelebration {
public:
    void Initialize(core::ContextBase& context);

    bool IsEnabled() const { return _isEnabled; }
    bool IsEscalationEnabled() const { return _isEscalationEnabled; }
    StageCelebrationOverlayController& OverlayController() const { return *_overlay; }

    void OnLevelLoaded(game::LevelData* levelData);
    void OnLevelUnloaded() { OnLevelLoaded(nullptr); }
    // Returns true if a celebration has started, at whose end onCompleted is called.
    bool TryCelebrateBeforeInter(const Action& onCompleted);
    void OnStageCompleted(int completedStageNumber, int totalStagesCount, bool allStagesCompleted) override;

    // The stage that is completing still counts among the remaining ones.
    static int StageCompletingNow(int totalStages, int remainingStages) { return totalStages - remainingStages + 1; }

private:
    void ReadFlags();
    bool Celebrate(int stage, int totalStages, const Action& onCompleted);
    void OnCelebrationDisplayed(StageCelebrationVariant variant);

    Ref<app::IConfigValueProvider> _configuration;
    AnimationAnalytics _analytics{&app::AnalyticsFlagsParams::GStageCelebrationAnimationEnabled};
    std::shared_ptr<StageCelebrationOverlayController> _overlay;
    Ref<game::LevelData> _levelData;
    bool _isEnabled = false, _isEscalationEnabled = false;
    bool _wasPlayedBeforeInter = false;
};

}  // namespace vellicor::variants

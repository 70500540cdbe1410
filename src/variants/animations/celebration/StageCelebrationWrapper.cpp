/*
 * Plays an overlay celebration when a stage completes, by one of two routes. The pre-interstitial
 * controller asks through TryCelebrateBeforeInter and has its callback passed to the overlay;
 * OnStageCompleted plays without a callback. A flag set by the first route keeps the second from
 * celebrating the same stage again. The gameplay modifier supplies the level data and the
 * containers while a level is open and takes them away afterwards. Initialize has to come first,
 * since it creates the overlay that the rest uses.
 */
#include "variants/animations/celebration/StageCelebrationWrapper.h"

#include "app/ads/animation/PreInterAnimationWrapper.h"
#include "app/analytics/IGameEventsSender.h"
#include "app/common/OptionalService.h"
#include "app/config/IConfigValueProvider.h"
#include "app/config/params/StageCelebrationParams.h"
#include "app/features/FeatureExtensions.h"
#include "core/di/ContextBase.h"
#include "game/board/LevelData.h"
#include "game/board/LevelGroups.h"
#include "game/modifiers/GameplayModifiers.h"
#include "game/window/GameWindowOrientationController.h"
#include "game/window/IGameWindowView.h"
#include "levels/model/MainModel.h"
#include "ui/controls/UiElementsController.h"

namespace vellicor::variants {

namespace {

// Hands each level's screen to the celebrations.
class StageCelebrationGameplayModifier : public game::GameplayModifierBase {
public:
    explicit StageCelebrationGameplayModifier(StageCelebrationWrapper& wrapper) : _wrapper(&wrapper) {}

protected:
    void OnInitialize() override {
        StageCelebrationOverlayController& overlay = _wrapper->OverlayController();
        _wrapper->OnLevelLoaded(LevelData.Get());
        overlay.SetContainer(GameWindowView->InfoMessageContainer(), GameWindowView->GameFieldRect(),
                             GameWindowView->Deck());
        _orientation = GameWindowView->OrientationController();
        if (_orientation)
            _orientation->OnFullyChanged.Add(&overlay, &StageCelebrationOverlayController::OnOrientationChanged);
    }

    void OnUnInitialize() override {
        // The overlay is reached through the wrapper, so without it there is nothing left to
        // detach from.
        if (!_wrapper) return;
        if (_orientation) _orientation->OnFullyChanged.RemoveAll(&_wrapper->OverlayController());
        _wrapper->OnLevelUnloaded();
        _wrapper->OverlayController().SetContainer(nullptr, nullptr, nullptr);
    }

private:
    Ref<StageCelebrationWrapper> _wrapper;
    Ref<game::GameWindowOrientationController> _orientation;
};

class StageCelebrationPreInterAnimationController : public app::IPreInterAnimationController {
public:
    StageCelebrationPreInterAnimationController(StageCelebrationWrapper& wrapper,
                                                std::shared_ptr<IPreInterAnimationController> fallback)
        : _wrapper(&wrapper), _fallback(std::move(fallback)) {}

    void PlayPreInterAnimation(Action onComplete) override {
        // The switch is checked on each call, so a configuration update takes effect without
        // replacing this controller.
        if (!_wrapper->IsEnabled()) return _fallback->PlayPreInterAnimation(std::move(onComplete));
        // With the feature on, the fallback is not played even if no celebration starts. The
        // callback is then called here, or whoever waits for it would not go on.
        if (!_wrapper->TryCelebrateBeforeInter(onComplete)) return Call(onComplete);
        const auto& level = ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel;
        if (level) app::OptionalService<app::IGameEventsSender>().SendGamePreInter(level->Data->ContentId(), true);
    }

    bool ShouldShowAnimationWithoutAds() const override {
        return _wrapper->IsEnabled() || _fallback->ShouldShowAnimationWithoutAds();
    }

private:
    Ref<StageCelebrationWrapper> _wrapper;
    std::shared_ptr<IPreInterAnimationController> _fallback;
};

}  // namespace

void StageCelebrationWrapper::Initialize(core::ContextBase& context) {
    _overlay = std::make_shared<StageCelebrationOverlayController>(
        context.GetInstance<ui::UiElementsController>()->Settings->Emojis->EmojisPrefabs);
    _overlay->Displayed.Add(this, &StageCelebrationWrapper::OnCelebrationDisplayed);
    // The modifier and the override are registered whatever the flags say. The flags are checked
    // when a celebration is due, so turning the feature on later needs no new registration.
    context.GetInstance<game::GameplayModifiersProvider>()->AddModifier(
        std::make_shared<game::PredefinedCondition>(true), std::make_shared<StageCelebrationGameplayModifier>(*this));
    context.GetInstance<app::PreInterAnimationWrapper>()->SetOverride([this](auto fallback) {
        return std::make_shared<StageCelebrationPreInterAnimationController>(*this, std::move(fallback));
    });
    _configuration = context.GetInstance<app::IConfigValueProvider>();
    _configuration->ConfigUpdated.Add(this, &StageCelebrationWrapper::ReadFlags);
    // Sets the flags for the time before the first update arrives.
    ReadFlags();
}

void StageCelebrationWrapper::ReadFlags() {
    const auto params =
        _configuration->GetValidatedConfigValue<app::StageCelebrationParams>(app::ConfigValue::stage_celebration);
    _isEnabled = app::FeatureExtensions::Enabled(app::Feature::StageCelebration);
    _isEscalationEnabled = _isEnabled && params.Escalation == 1;
    _analytics.ReadGate(*_configuration);
}

void StageCelebrationWrapper::OnLevelLoaded(game::LevelData* levelData) {
    _levelData = levelData;
    // A flag left over from the previous level would swallow the first celebration of
    // OnStageCompleted in this one.
    _wasPlayedBeforeInter = false;
}

bool StageCelebrationWrapper::TryCelebrateBeforeInter(const Action& onCompleted) {
    if (!_isEnabled || !_levelData) return false;
    const int total = _levelData->LevelModel->Data->TotalGroupsCount;
    // With 5 stages in total and 5 groups remaining, the first stage is completing: 5 - 5 + 1 = 1.
    // With 2 remaining it is the fourth.
    const int stage = StageCompletingNow(total, _levelData->Groups()->LevelGroupsCount());
    // If the overlay does not start, the flag stays false and OnStageCompleted may still celebrate
    // the stage.
    _wasPlayedBeforeInter = Celebrate(stage, total, onCompleted);
    return _wasPlayedBeforeInter;
}

void StageCelebrationWrapper::OnStageCompleted(int completedStageNumber, int totalStagesCount,
                                               bool allStagesCompleted) {
    // The exchange stands first so that the flag is used up by this call even when another
    // condition ends it. Behind a short-circuit it could survive and silence a later stage.
    if (std::exchange(_wasPlayedBeforeInter, false) || !_isEnabled || allStagesCompleted) return;
    Celebrate(completedStageNumber, totalStagesCount, {});
}

bool StageCelebrationWrapper::Celebrate(int stage, int totalStages, const Action& onCompleted) {
    return _overlay->Show(StageCelebrationVariantSelector::Select(stage, totalStages, _isEscalationEnabled),
                          onCompleted);
}

void StageCelebrationWrapper::OnCelebrationDisplayed(StageCelebrationVariant variant) {
    using enum StageCelebrationVariant;
    // Any variant other than the two named ones is reported as "base".
    _analytics.OnAnimationDisplayed(variant == Balls ? "balls" : variant == Fanfare ? "fanfare" : "base");
}

}  // namespace vellicor::variants

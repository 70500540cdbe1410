#pragma once

#include "liveops/events/kit/ui/MovesScreenController.h"
#include "liveops/events/watersort/game/WaterSortLevelGameplayController.h"
#include "liveops/events/watersort/screen/WaterSortEventScreenView.h"

namespace vellicor::watersort {

// The flow of the water sort screen: taps, the celebration between levels, running out of moves, and the event's end.
// The event's state changes at once, and whatever has to be shown for it waits until the flasks have come to rest.
class WaterSortEventScreenController : public events::MovesScreenController,
                                       public ui::IOpen<WaterSortEventScreenData>,
                                       public IGardenHost {
public:
    const ClassInfo& ViewType() const override { return ClassOf<WaterSortEventScreenView>(); }
    void Open(WaterSortEventScreenData data) override;

    bool IsAnyAnimationPlayed() const;

private:
    // ---- The window ----
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;
    void OnUnsubscribe() override;
    void OnUnload() override;
    void StopFollowingEvent() override;
    void ShowGarden();
    void WelcomeOnFirstVisit();
    void OnSecondPassed() override;

    // ---- Taps ----
    void OnInfoClick() override;
    void OnFieldClick();
    void OnCurrencyClick() override;
    void OnFlaskClick(WaterSortFlaskBehaviour* flask);

    // ---- Moves ----
    void OnGetMoreMovesPopup();
    void OnRewardLanded() override;

    // ---- From level to level ----
    Routine WhenCalm(Action action);
    void OnLevelComplete(bool stageCompleted, bool eventCompleted);
    void LevelComplete(bool stageCompleted, bool eventCompleted);
    bool LoadNextLevel();
    void OnUpdateField();
    void ShowRewardPopupRequested();
    void ShowRewardPopupIfRequested();

    // ---- For the garden ----
    std::string ProgressText(uint32_t levels, uint32_t goal) const override;
    std::string StageText(uint32_t stage, uint32_t stages) const override;
    std::string AmountText(uint32_t amount) const override;
    void PlaySound(Sounds sound, Action onFinished) override;
    void ShowBanner() override;
    void HideBanner() override;
    void ShowInterstitial() override;
    void UpdateWaterCanProgressBar() override;

    WaterSortEvent& Ev() const;
    WaterSortEventScreenView& View() const { return static_cast<WaterSortEventScreenView&>(*_view); }

    std::shared_ptr<const WaterSortEventScreenScriptableData> _skin;
    std::shared_ptr<WaterSortEventLevelProgressDataModel> _level;  // on the field; during a celebration, the next one
    std::shared_ptr<WaterSortLevelGameplayController> _gameplayController;
    RoutineHandle _levelCompleteWait, _endOfMovesWait;
    bool _requestRewardPopup = false;
};

}  // namespace vellicor::watersort

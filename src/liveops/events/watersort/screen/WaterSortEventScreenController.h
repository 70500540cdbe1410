#pragma once

#include "liveops/events/watersort/game/WaterSortLevelGameplayController.h"
#include "liveops/events/watersort/screen/WaterSortEventScreenView.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::watersort {

// The flow of the water sort screen: taps, the celebration between levels, running out of moves, and the event's end.
// The event's state changes at once, and whatever has to be shown for it waits until the flasks have come to rest.
class WaterSortEventScreenController : public ui::AbstractWindowController<WaterSortEventScreenView>,
                                       public ui::IOpen<WaterSortEventScreenData>,
                                       public IGardenHost {
public:
    std::string ScreenId() const override { return "g_event_screen"; }
    void Open(WaterSortEventScreenData data) override;

    bool IsAnyAnimationPlayed() const;

private:
    // ---- The window ----
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;
    void OnUnsubscribe() override;
    void OnHide(bool playAnimation, Action onComplete) override;
    void OnUnload() override;
    void StopFollowingEvent();
    void ShowGarden();
    void WelcomeOnFirstVisit();
    Routine CountSeconds();

    // ---- Taps ----
    void OnBackClick();
    void OnInfoClick();
    void OnFieldClick();
    void OnCurrencyClick();
    void OnFlaskClick(WaterSortFlaskBehaviour* flask);

    // ---- Moves ----
    bool UseRewardedModule() const;
    bool OffersVideo(uint32_t moves) const;
    void ShowMoves(uint32_t moves);
    void OnCurrencyValueChangedAnimated();
    void OnGetMoreMovesPopup();
    void OpenEndOfMovesPopup(bool showRewardedPopup);
    Routine FlyRewardedMoves(uint32_t amount);

    // ---- From level to level ----
    Routine WhenCalm(Action action);
    void OnLevelComplete(bool stageCompleted, bool eventCompleted);
    void LevelComplete(bool stageCompleted, bool eventCompleted);
    bool LoadNextLevel();
    void OnUpdateField();
    void ShowRewardPopupRequested();
    void ShowRewardPopupIfRequested();
    void LeaveAfterPopup();
    void OpenStartScreen();

    // ---- For the garden ----
    std::string ProgressText(uint32_t levels, uint32_t goal) const override;
    std::string StageText(uint32_t stage, uint32_t stages) const override;
    std::string AmountText(uint32_t amount) const override;
    void PlaySound(Sounds sound, Action onFinished) override;
    void ShowBanner() override;
    void HideBanner() override;
    void ShowInterstitial() override;
    void UpdateWaterCanProgressBar() override;

    WaterSortEvent& Ev() const { return *_data.Ev; }

    WaterSortEventScreenData _data;  // its level is the one on the field, or the next one during a celebration
    std::shared_ptr<WaterSortLevelGameplayController> _gameplayController;
    std::shared_ptr<Sequence> _getRewardAnimationSequence;
    std::optional<uint32_t> _movesBeforeReward;  // the counter keeps them until the reward flies
    RoutineHandle _levelCompleteWait, _endOfMovesWait;
    bool _requestRewardPopup = false;
    bool _requestOpenStartScreen = false;
};

}  // namespace vellicor::watersort

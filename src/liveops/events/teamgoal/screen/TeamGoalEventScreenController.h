#pragma once

#include "liveops/events/kit/ui/MovesScreenController.h"
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenView.h"

namespace vellicor::teamgoal {

struct TeamGoalEventScreenData {
    events::MovesScreenData Screen;
    std::shared_ptr<const TeamGoalEventScreenScriptableData> ScriptableData;
};

// The flow of the team goal's screen. A move, be it the player's or a team-mate's, changes the event at once. The
// screen then shows it, and no further move is made while a jewel flies, the animal grows or a field falls in.
class TeamGoalEventScreenController : public events::MovesScreenController,
                                      public ui::IOpen<TeamGoalEventScreenData>,
                                      public ITeamGoalEventScreen {
public:
    const ClassInfo& ViewType() const override { return ClassOf<TeamGoalEventScreenView>(); }
    void Open(TeamGoalEventScreenData data) override;

    bool IsAnyAnimationPlaying() const override;
    bool IsLevelReady() const override { return !_view || View().Field->IsLevelReady(); }
    void ForceUpdateData() override;

private:
    // ---- The window ----
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;
    void StopFollowingEvent() override;
    void OnSecondPassed() override { ++Ev().Data().Time1S; }
    void ShowEventAsItIs();
    Routine OpenTutorialWithDelay();

    // ---- Taps ----
    void OnCellClick(Cell cell);
    void OnInfoClick() override;
    void OnCurrencyClick() override;
    bool ReturnToStartScreenForCompletedEvent();
    bool UseRewardedModule() const override;
    void OnRewardLanded() override { PlaySound(Sounds::TeamGoalCoin); }

    // ---- What a move brings about ----
    void OnCellRemoved(Cell cell, bool force);
    void OnJewelFound(const TeamGoalJewelDataModel& jewel, bool stageCompleted, bool force);
    void OnJewelFadeStarts();
    void OnJewelFlyFinished(bool stageCompleted);
    void OnLevelComplete(bool force);
    Routine WhenCalm(Action action);
    void ShowNextField();
    void OnIdleAnimationComplete(uint32_t stageIndex);
    Routine ShowRewardPopup();

    void PlaySound(Sounds sound);
    bool IsFollowingEvent() const { return IsShown() && _data.Ev && _view; }
    TeamGoalEvent& Ev() const { return _data.Ev->As<TeamGoalEvent>(); }
    TeamGoalEventScreenView& View() const { return static_cast<TeamGoalEventScreenView&>(*_view); }

    RoutineHandle _fieldWait;
};

}  // namespace vellicor::teamgoal

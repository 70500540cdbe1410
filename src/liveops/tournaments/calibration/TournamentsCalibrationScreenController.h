#pragma once

#include <optional>

#include "engine/Routine.h"
#include "liveops/tournaments/calibration/TournamentsCalibrationScreenView.h"
#include "liveops/tournaments/ui/ScreenReport.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::tournaments {

class TournamentEvent;
class TournamentsController;

struct TournamentsCalibrationScreenSettings {
    std::shared_ptr<TournamentEvent> Tournament;
    std::string Placement;  // the screen that the player came from
    bool ReturnToWinScreen = false;
};

// Stands in for the leaderboards until the player has a place on them, and says how many levels that still takes. With
// none left it asks the server, tells the player of the result, and leaves.
//
// It acts only while it takes input: each time it does, it takes the first step that is due.
class TournamentsCalibrationScreenController : public ui::AbstractWindowController<TournamentsCalibrationScreenView>,
                                               public ui::IOpen<TournamentsCalibrationScreenSettings> {
public:
    TournamentsCalibrationScreenController();
    std::string ScreenId() const override { return "tournaments_calibration"; }
    void Open(TournamentsCalibrationScreenSettings settings) override;

    static std::string GetLabelText(int count);  // with its rich-text tags

private:
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;
    void OnUnsubscribe() override { _delayedStep.Stop(); }
    void OnHide(bool playAnimation, Action onComplete) override;

    void TakeDueStep();
    void OnTournamentUpdated(bool result);
    void TryShowCalibrationPassedPopup(bool result);
    Action LeaveAfterPopup();
    void ReturnToPreviousScreen();

    void Report(ScreenReport::CloseAction action) const;
    void OnBackButton();
    void OnInfoButton();
    void OnPlayButton(Rectangle* button);

    const Ref<TournamentsController> _controller;
    TournamentsCalibrationScreenSettings _settings;
    RoutineHandle _delayedStep;
    std::optional<bool> _requestResult;  // an answer that arrived under a popup
    bool _shouldReturnToPreviousScreen = false;
};

}  // namespace vellicor::tournaments

/*
 * Fills the face that shows the player's standing, and lays it out with the maintenance notice
 * below. WidgetActiveState::UpdateState puts separate questions to the maintenance controller:
 * whether the real ranks must be left out, which it passes on to the rows, and whether the notice
 * is due, which it keeps in _showsMaintenance. UpdateButton and UpdateLayout read that flag, so
 * they have to run after UpdateState. In the rows, places pass through ShowPlace, which turns a
 * rank into text, and ShowRow then writes name, value and change.
 */
#include "liveops/tournaments/widgets/WidgetActiveState.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/TournamentsSettings.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "liveops/tournaments/content/TournamentsThemes.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "ui/cards/CardTools.h"

namespace vellicor::tournaments {

// The sign picks the arrow and the colour, and the text has the size alone: -3 shows the down
// arrow and "3".
void WidgetPositionIndicator::SetDelta(int delta) {
    GetNode()->SetActive(delta != 0);
    if (delta == 0) return;
    _up->SetActive(delta > 0);
    _down->SetActive(delta < 0);
    _delta->SetText(std::to_string(std::abs(delta)));
    _background->SetColor(AppThemeColor(delta > 0 ? TournamentsThemeColorsKey::tn_widget_asc
                                                  : TournamentsThemeColorsKey::tn_widget_desc));
}

// ---- The rows ----

void WidgetActiveStateMainContent::UpdateState(TournamentEvent& tournament, bool showMaintenanceLeaderboards) {
    const bool hasTotal = tournament.HasTotalScoreLeaderboard(), hasBest = tournament.HasMaxScoreLeaderboard();
    const bool isPlaced = tournament.IsCalibrated() && tournament.HasLeaderboards();
    // Until the player is calibrated and there are leaderboards, the score comes from the
    // calibration. Only the layout with a single board shows it.
    const int64_t score =
        isPlaced ? int64_t{tournament.GetCalibratedScore()} : tournament.GetCalibrationScoreForOneLeaderboard();
    const auto standingOn = [&](int board) {
        // An empty Standing has rank 0 and no change, so ShowPlace prints it as "1" with the
        // indicator hidden.
        if (showMaintenanceLeaderboards) return Standing{};
        return Standing{tournament.GetPlayerRank(board), tournament.GetRankDelta(board)};
    };

    // With both boards, index 0 is the total score and index 1 the best score. A single board is
    // at index 0, whichever kind it is.
    if (hasTotal && hasBest) {
        ShowTwoBoards(standingOn(0), standingOn(1));
    } else {
        // Only a best score board makes isTotal false, so a tournament with neither board is named
        // as a total.
        ShowOneBoard(!hasBest, standingOn(0), score);
    }
    // This must follow the rows, because standingOn reads the changes from the tournament as they
    // are drawn. In maintenance they were not shown, so they are kept for a later update.
    if (!showMaintenanceLeaderboards) tournament.ResetRanksDelta();
}

void WidgetActiveStateMainContent::ShowRow(const Row& row, const std::string& nameKey, const std::string& value,
                                           int delta) {
    const std::string name = TournamentsController::Instance()->LocalizationController->GetTranslation(nameKey, true);
    ui::cards::ShowLeadingText(*row.Name, name, row.Name->GetColor());
    row.Value->SetText(value);
    row.Indicator->SetDelta(delta);
}

// A player whom the leaderboard lacks gets a dash.
void WidgetActiveStateMainContent::ShowPlace(const Row& row, const std::string& nameKey, Standing standing) {
    if (standing.Rank < 0) return ShowRow(row, nameKey, "–", 0);
    // Ranks count from 0, so rank 4 is shown as "5".
    ShowRow(row, nameKey, std::to_string(standing.Rank + 1), standing.Delta);
}

void WidgetActiveStateMainContent::ShowTwoBoards(Standing total, Standing best) {
    // The icon may still be on from an earlier update with a single board, where this row held the
    // score.
    _row2.Icon->GetNode()->SetActive(false);
    ShowPlace(_row1, "tournaments_widget_total_score", total);
    ShowPlace(_row2, "tournaments_widget_best_score", best);
}

void WidgetActiveStateMainContent::ShowOneBoard(bool isTotal, Standing standing, int64_t score) {
    const Ref controller = TournamentsController::Instance();
    const SpecialIcon icon = controller->UiController->GetSpecialIconSprite(true);
    _row2.Icon->GetNode()->SetActive(icon.Type != SpecialIconType::None);
    _row2.Icon->SetSprite(icon.Sprite);

    const TournamentsSettings& settings = controller->Settings();
    const std::string& customKey =
        isTotal ? settings.WidgetSecondRowTotalCustomKey : settings.WidgetSecondRowMaxCustomKey;
    // A custom key from the settings goes before these. The star icon changes the name of a total
    // only; a best score keeps its name with any icon.
    const char* usualKey = !isTotal                             ? "tournaments_widget_best_score"
                           : icon.Type == SpecialIconType::Star ? "tournaments_widget_total_stars"
                                                                : "tournaments_widget_total_score";
    ShowPlace(_row1, "tournaments_widget_position", standing);
    ShowRow(_row2, customKey.empty() ? usualKey : customKey, std::to_string(score), 0);
}

// ---- The state ----

void WidgetActiveState::UpdateState(TournamentEvent& tournament) {
    const TournamentsMaintenanceController& maintenance = *TournamentsController::Instance()->MaintenanceController;
    _mainContent->UpdateState(tournament, maintenance.IsOnMaintenanceAfterLocalCalibrationFinished(tournament) ||
                                              maintenance.IsOnMaintenanceWithoutLeaderboards(tournament));
    _showsMaintenance = maintenance.ShouldShowMaintenanceStateOnWidget(tournament);
    _maintenanceContent->GetNode()->SetActive(_showsMaintenance);
    _maintenanceContent->SetKeys("tournaments_widget_maintenance_title", "tournaments_widget_maintenance_description");
}

void WidgetActiveState::UpdateButton() {
    _button->SetConnectedStateText(true);
    _button->SetLockedState(_showsMaintenance);
}

// The gap counts only when the notice is there. With a main height of 88, a gap of 8 and a notice
// of 66, the notice starts at 96 and the result is 162; without the notice it is 88.
float WidgetActiveState::UpdateLayout() {
    const float main = _mainContent->GetHeight();
    _mainContent->GetRectangle()->SetInsetAndSize(Edge::Top, 0, main);
    if (!_showsMaintenance) return main;
    const float notice = _maintenanceContent->UpdateLayout();
    _maintenanceContent->GetRectangle()->SetInsetAndSize(Edge::Top, main + _emptySpaceBetweenContents, notice);
    return main + _emptySpaceBetweenContents + notice;
}

}  // namespace vellicor::tournaments

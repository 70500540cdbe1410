/*
 * Holds what the card's faces have in common, the message panel, and the faces for calibration, a
 * missing connection and loading. Enabling a face calls OnSelected, where the last two start a
 * routine through Run; the face keeps a single handle, by which disabling or destroying it stops
 * the routine. WidgetMessage only stores its texts when they are set, and UpdateLayout puts them
 * into the labels, so a layout has to follow each change of text or width.
 */
#include "liveops/tournaments/widgets/WidgetStates.h"

#include "core/extensions/ReplaceAll.h"
#include "core/threading/RoutineManager.h"
#include "core/utils/ApplicationUtils.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/TournamentsSettings.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/server/TournamentsBackendController.h"
#include "liveops/tournaments/ui/ScreenTexts.h"
#include "ui/cards/CardTools.h"

namespace vellicor::tournaments {

namespace {

const TournamentsLocalizationController& CardTexts() {
    return *TournamentsController::Instance()->LocalizationController;
}

}  // namespace

void TournamentsWidgetState::SetEnabled(bool isEnabled) {
    // The old routine stops before OnSelected can start another, so selecting the same state again
    // begins its wait afresh.
    _routine.Stop();
    GetNode()->SetActive(isEnabled);
    if (isEnabled) OnSelected();
}

void TournamentsWidgetState::Run(Routine routine) {
    _routine = RoutineManager::Instance()->StartCor(std::move(routine));
}

// ---- The message ----

void WidgetMessage::SetTexts(std::string header, std::string description) {
    _headerText = std::move(header);
    _descriptionText = std::move(description);
}

void WidgetMessage::SetKeys(const std::string& header, const std::string& description) {
    SetTexts(CardTexts().GetTranslation(header, true), CardTexts().GetTranslation(description, true));
}

float WidgetMessage::UpdateLayout() {
    const auto show = [](Text& label, const std::string& text) {
        ui::cards::ShowLeadingText(label, text, label.GetColor());
        ui::cards::ShowWrappedText(label, text);
        return label.PreferredHeight();
    };
    const float header = show(*_header, _headerText), description = show(*_description, _descriptionText);
    const float texts = header + _spacingY + description;
    // Header 20, gap 4 and description 16 make 40; with padding of 11 on both sides that is 62, so
    // the minimum of 66 holds, and the texts are centred from 13. Texts of 60 give a height of 82
    // and start at 11.
    const float height = std::max(_minHeight, texts + 2 * _paddingY);
    const float top = (height - texts) / 2;
    _header->GetRectangle()->SetInsetAndSize(Edge::Top, top, header);
    _description->GetRectangle()->SetInsetAndSize(Edge::Top, top + header + _spacingY, description);
    return height;
}

// ---- Calibration ----

std::string WidgetCalibrationState::GetCalibrationDescriptionText(int count) {
    const TournamentsSettings& settings = TournamentsController::Instance()->Settings();
    std::string text = CardTexts().GetTranslation(
        count == 1 ? settings.WidgetCalibrationSingleLevelKey : settings.WidgetCalibrationLevelKey, false);
    text = ReplaceAll(ReplaceAll(text, HighlightBegin, ""), HighlightEnd, "");
    // The text for one level has its own key and gets no number put in; any other count, 0
    // included, replaces "{0}". Fix comes last, so that it works on the finished text.
    return CardTexts().Fix(count == 1 ? text : ReplaceAll(text, "{0}", std::to_string(count)));
}

void WidgetCalibrationState::UpdateState(TournamentEvent& tournament) {
    Ref(Get<WidgetMessage>())
        ->SetTexts(CardTexts().GetTranslation("tournaments_widget_title", true),
                   GetCalibrationDescriptionText(tournament.GetLocalCalibrationGamesLeft()));
}

void WidgetCalibrationState::UpdateButton() {
    _button->SetConnectedStateText(true);
    _button->SetLockedState(false);
}

// ---- No connection ----

void WidgetNoInternetState::UpdateState(TournamentEvent&) {
    Ref(Get<WidgetMessage>())
        ->SetKeys("tournaments_widget_no_internet_header", "tournaments_widget_calibration_no_internet");
}

void WidgetNoInternetState::UpdateButton() {
    _button->SetConnectedStateText(false);
    // This state also follows a wait that brought no update, when the device may well be
    // connected; the button is then open for a retry at once.
    _button->SetLockedState(!ApplicationUtils::IsInternetConnection());
}

Routine WidgetNoInternetState::WatchConnection() {
    while (!ApplicationUtils::IsInternetConnection()) co_await Wait(1);
    // Only the button changes here. The state stays until the player clicks or the tournament is
    // updated.
    UpdateButton();
}

// ---- Loading ----

void WidgetLoadingState::UpdateButton() {
    _button->SetConnectedStateText(false);
    _button->SetLockedState(true);
}

// It waits a frame first, so that nothing chooses a new state while this one is still being selected.
Routine WidgetLoadingState::Load() {
    constexpr int WidgetProgressLoadingTimeout = 7;  // seconds
    const Ref self = this;
    co_await NextFrame();
    // The request goes out in the first round only, and the connection is checked again each
    // second. If there is none at the start, nothing is requested and the new state is asked for
    // right after the first frame.
    for (int second = 0; second < WidgetProgressLoadingTimeout && ApplicationUtils::IsInternetConnection(); ++second) {
        if (second == 0)
            TournamentsController::Instance()->BackendController->RequestTournamentInfo(RequestReason::click);
        co_await Wait(1);
    }
    if (self) RequestStateUpdate();
}

}  // namespace vellicor::tournaments

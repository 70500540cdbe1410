/*
 * Drives the banner from the event's shared data. Initializing writes the progress and subscribes
 * to the event's state, showing starts the countdown and the gift, and hiding stops them again.
 * Both a show and a return of the screen go through StartCountdown, which reads the event's state
 * anew before it starts the timer.
 */
#include "retention/extra_pieces/ui/ExtraPieceBanner.h"

#include <fmt/format.h>

#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "retention/extra_pieces/ExtraPieceController.h"
#include "retention/extra_pieces/ExtraPiecesWrapper.h"
#include "retention/extra_pieces/ui/ExtraPieceTexts.h"
#include "retention/extra_pieces/ui/UnlockSpecialLevelPopup.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::retention {

namespace {

constexpr float PiecesCountPollSeconds = 0.1f;

}  // namespace

// Stays true until OnShow has stored the state Shown, and is false as long as the banner has no
// data.
bool ExtraPieceBanner::IsFirstShow() const {
    return GetBannerData() &&
           ExtraPieces().DataProvider().Data().BannerState == savedata::ExtraPieceBannerState::NotShown;
}

void ExtraPieceBanner::OnInitialize(const std::shared_ptr<ui::banners::BannerData>&) {
    _countdown->Initialize(std::make_shared<ExtraPieceTimeFormatter>());
    ExtraPieces().Lifecycle().EventStateChanged.Add(this, &ExtraPieceBanner::OnEventStateChanged);
    ShowProgress();
}

// While the total is 0 this schedules itself again every 0.1 seconds, and the first known total
// ends the chain.
void ExtraPieceBanner::ShowProgress() {
    ExtraPieceDataProvider& data = ExtraPieces().DataProvider();
    const int total = data.GetPiecesCountInLevel(data.GetCurrentLevelIndex());
    // Progress and event text exclude each other. With 3 of 12 pieces the pill reads "3/12"; with
    // a total of 0, or once the event is won, the text is shown instead.
    const bool hasProgress = total > 0 && !data.IsWon();
    _progress->GetNode()->SetActive(hasProgress);
    _eventText->SetActive(!hasProgress);
    if (hasProgress) _progress->SetText(fmt::format("{}/{}", data.GetCompletedPiecesCountForCurrentLevel(), total));
    // The count is known once the special level has been loaded.
    if (total == 0) Tween::Call(PiecesCountPollSeconds, this, &ExtraPieceBanner::ShowProgress);
}

void ExtraPieceBanner::StartCountdown() {
    const EventState state = ExtraPieces().DataProvider().Data().EventState;
    // Under the event's last popup it stands at zero.
    const bool isOn = state == EventState::Progress || state == EventState::FinishedButNotDisposed;
    if (!isOn) return _countdown->StopTimer(true);
    _countdown->StartTimer(ExtraPieces().Lifecycle().GetEventEndTime(), ui::CountdownEnd::Zeros);
}

void ExtraPieceBanner::OnShow() {
    StartCountdown();
    _gift->Play();
    // Past this point is the work of the first show, so later shows do not write the save again.
    if (!IsFirstShow()) return;
    ExtraPieceDataProvider& data = ExtraPieces().DataProvider();
    data.Data().BannerState = savedata::ExtraPieceBannerState::Shown;
    data.Save();
}

void ExtraPieceBanner::OnHide() {
    _gift->Pause();
    _countdown->StopTimer(true);
}

void ExtraPieceBanner::OnScreenStateChange(bool isActive) {
    isActive ? StartCountdown() : _countdown->StopTimer(false);
}

void ExtraPieceBanner::OnEventStateChanged(EventState state) {
    if (state == EventState::FinishedButNotDisposed) _countdown->StopTimer(true);
}

void ExtraPieceBanner::OnClick() {
    app::OptionalService<app::ISoundManager>().PlayButtonClick();
    // The sound has already played here, so a click outside the running event is heard but opens
    // nothing.
    if (!ExtraPieces().DataProvider().IsInProgress()) return;
    ProjectContext::GetInstance<ui::WindowsManager>()->Open<UnlockSpecialLevelPopupController>(
        UnlockSpecialLevelPopupSettings{&ExtraPieces()}, true);
}

}  // namespace vellicor::retention

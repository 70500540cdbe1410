/*
 * Keeps the banner's look, contents and countdown in step with the current tournament. While it
 * listens, a tournament update or the end of the timer runs OnTournamentUpdated, which sets the
 * state, fills the matching looks and then starts or stops the timer. News of seen leaderboards
 * only refills the look. OnInitialize has to come before showing or clicking, because it stores
 * the controller that those steps read.
 */
#include "liveops/tournaments/banner/TournamentUiBannerView.h"

#include "core/extensions/TextMask.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/banner/TournamentBannerLooks.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "liveops/tournaments/model/TournamentsEventController.h"
#include "liveops/tournaments/popups/TournamentsPopUps.h"
#include "liveops/tournaments/server/TimeStampController.h"
#include "liveops/tournaments/ui/GradualView.h"
#include "liveops/tournaments/ui/ScreenReport.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "presentation/localization/LocalizedTmpTextField.h"

namespace vellicor::tournaments {

using ui::banners::BannerState;

namespace {

// Offers a GradualView and its text mask through the banner's progress interface. Both are held by
// value, so the object doesn't depend on locals of the call that made it.
class BannerGradualProgress : public ui::banners::IGradualProgress {
public:
    BannerGradualProgress(GradualView gradual, std::string mask)
        : _gradual(std::move(gradual)), _mask(std::move(mask)) {}

    Values Read() const override {
        return {_gradual.ShownValue(), _gradual.Condition().CurrentValue, _gradual.Condition().TargetValue};
    }
    bool IsUnlockDue() const override { return _gradual.IsBannerUnlockDue(); }
    std::string ProgressText(int value, uint32_t target) const override { return FillMask(_mask, value, target); }
    void MarkValueShown() override { _gradual.MarkValueShown(); }
    void MarkUnlockShown() override { _gradual.MarkUnlockShown(true); }

private:
    GradualView _gradual;
    std::string _mask;
};

}  // namespace

// ---- The look ----

bool TournamentUiBannerView::IsCurrentEventActive() const {
    // The limit itself still counts as active: with a FinishDate of 1000, a server time of 996
    // leaves 4 and passes, while 997 leaves 3 and gives the completed look.
    constexpr int64_t LeastSecondsLeft = 4;
    // This test has to come first, because the tournament is used below without a null check.
    if (!_controller->EventController->HasActiveAndVisibleTournament()) return false;
    const int64_t now = _controller->TimeStampController->ServerTimeStamp();
    return _controller->CurrentTournament()->FinishDate - now >= LeastSecondsLeft;
}

BannerState TournamentUiBannerView::WantedState() const {
    // Having no visible tournament ends here too, so the gradual view is only asked while one is
    // active.
    if (!IsCurrentEventActive()) return BannerState::Completed;
    const GradualView gradual(*_controller);
    // An unlock that is due but not yet shown keeps the locked look, so that the banner can unlock
    // before the player's eyes instead of starting out as Active.
    return gradual.IsLocked() || gradual.IsBannerUnlockDue() ? BannerState::Locked : BannerState::Active;
}

std::shared_ptr<ui::banners::IGradualProgress> TournamentUiBannerView::GetGradualProgress() const {
    return std::make_shared<BannerGradualProgress>(
        GradualView(*_controller),
        _controller->LocalizationController->GetTranslation("tournaments_gradual_popup_criterion_mask", false));
}

void TournamentUiBannerView::OnLookShown() {
    // Filled before the return below, so that the completed look gets its score as well.
    FillLook();
    if (CurrentState() == BannerState::Completed) return _timer->StopTimer(true);

    const auto current = _controller->CurrentTournament();
    if (!current) return;  // it has gone while the banner unlocked
    if (CurrentState() == BannerState::Locked) {
        // A banner type "wide" gives the ending "banner_text_wide", and an empty type plain
        // "banner_text".
        const std::string ending = BannerType().empty() ? "banner_text" : "banner_text_" + BannerType();
        Ref(Ref(LockedLook())->Title->Get<presentation::LocalizedTmpTextFieldV2>())
            ->SetKey(GradualView(*_controller).TextKey(ending));
    }
    Button->SetInteractable(true);
    // A look can be set before the banner is on show, as OnInitialize does, and that must not
    // count as shown.
    if (IsShown()) current->OnBannerShown();
}

void TournamentUiBannerView::FillLook() {
    const auto current = _controller->CurrentTournament();
    // With no tournament left, the look keeps what it last displayed.
    if (!current) return;
    for (auto* look : GetNode()->GetAllInChildren<TournamentBannerStateBase>(true)) {
        // Several look objects may carry the same state, so the loop goes on after a match. Those
        // of other states keep their old contents until their turn comes.
        if (look->State == CurrentState()) look->UpdateState(*current);
    }
}

void TournamentUiBannerView::UpdateTimer() {
    if (!IsCurrentEventActive()) return _timer->StopTimer(true);
    if (IsShown()) _timer->StartTimer(_controller->CurrentTournament()->FinishDate, true);
}

void TournamentUiBannerView::OnTournamentUpdated() {
    // The state goes first, because FillLook picks the looks by CurrentState.
    SetState();
    FillLook();
    UpdateTimer();
}

// ---- Coming and going ----

bool TournamentUiBannerView::IsFirstShow() const {
    // Asks the instance instead of _controller, so the answer doesn't depend on OnInitialize
    // having run.
    const auto current = TournamentsController::Instance()->CurrentTournament();
    return current && !current->Data.IsBannerShown();
}

void TournamentUiBannerView::OnInitialize(const std::shared_ptr<ui::banners::BannerData>&) {
    _controller = TournamentsController::Instance();
    GetRectangle()->Stretch();
    // Passes on the focus that the banner has already, since the UI controller would otherwise
    // hear of it only at the next change.
    OnFocusChanged(IsFocus());
    SetState();
}

void TournamentUiBannerView::OnShow() {
    InternalSubscribe();
    UnlockableBanner::OnShow();
    if (const auto current = _controller->CurrentTournament()) current->OnBannerShown();
}

void TournamentUiBannerView::OnHide() {
    InternalUnsubscribe();
    _timer->StopTimer(false);
}

// It catches up with whatever has happened while it didn't listen.
void TournamentUiBannerView::InternalSubscribe() {
    // Showing the banner and showing its screen both lead here, so old handlers are removed first.
    // Otherwise one update could run the same handler twice.
    InternalUnsubscribe();
    _controller->TournamentUpdated.Add(this, &TournamentUiBannerView::OnTournamentUpdated);
    _controller->SeenLeaderboardsUpdate.Add(this, &TournamentUiBannerView::FillLook);
    _timer->Finished.Add(this, &TournamentUiBannerView::OnTournamentUpdated);
    OnTournamentUpdated();
}

void TournamentUiBannerView::InternalUnsubscribe() {
    _controller->TournamentUpdated.RemoveAll(this);
    _controller->SeenLeaderboardsUpdate.RemoveAll(this);
    _timer->Finished.RemoveAll(this);
}

void TournamentUiBannerView::OnSubscribe() {
    UnlockableBanner::OnSubscribe();
    FillLook();
}

void TournamentUiBannerView::OnFocusChanged(bool isFocused) {
    TournamentsController::Instance()->UiController->OnBannerFocusChanged(isFocused);
    UnlockableBanner::OnFocusChanged(isFocused);
}

// ---- What it opens ----

void TournamentUiBannerView::OnClick() {
    RequestClickSound();
    _controller->UiController->OnBannerClicked();
}

void TournamentUiBannerView::ShowPromoPopup() {
    _controller->PopUps->TryRequestPromoPopup(_controller->CurrentTournament());
}

}  // namespace vellicor::tournaments

/*
 * Drives the promo popup of a tournament, with a shared base for the flow and two subclasses for
 * the order of the rows. Open stores the settings and listens to the tournament, and ShowLogic
 * builds the picture and sizes the panel from the rows that the subclass returns. Buttons and
 * Escape go through Choose, and a finished tournament goes straight to Close. However the popup
 * ends, ReportClosed stops listening and runs OnClosed.
 */
#include "liveops/tournaments/promo/TournamentsPromoPopup.h"

#include "engine/drawing/Canvas.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"
#include "presentation/localization/ShowText.h"

namespace vellicor::tournaments {

void TournamentsPromoPopupBase::Open(TournamentsPromoPopupSettings settings) {
    // Must come before the new settings arrive: if the popup is opened again, the earlier
    // tournament loses its listener and the earlier OnClosed still runs. On the first opening both
    // are empty.
    ReportClosed();
    _settings = std::move(settings);
    _settings.Sorting.ApplyTo(*Ref(Get<Canvas>()));
    TournamentsAnalytics::TournamentScreen(_settings.CurrentTournament->Name,
                                           TournamentsAnalytics::PopupType::tr_promo_popup, _settings.Placement,
                                           TournamentsController::Instance()->MaintenanceController->IsOnMaintenance());
    _stack->ConfigureWidth(GetRectangle());
    // Attached here and not in OnSubscribe, because it has to last until ReportClosed. A
    // tournament that ends while another popup covers this one can then still close it.
    _settings.CurrentTournament->OnTournamentUpdated.Add(this, &TournamentsPromoPopupBase::OnTournamentUpdated);
}

void TournamentsPromoPopupBase::ShowLogic(Action onComplete) {
    constexpr float HeightOfOneButton = 106, HeightOfTwoButtons = 158;
    AbstractWindowViewController::ShowLogic({});
    const TournamentsLocalizationController& texts = *TournamentsController::Instance()->LocalizationController;
    presentation::ShowText(*_text, texts.GetTranslation(_settings.DescriptionKey, false));
    // A repeated show builds the picture anew, and without this the old one would stay in the
    // holder beside it.
    if (_content) _content->GetNode()->Destroy();
    _content = _settings.PopupContentTemplate->Instantiate<TournamentsPromoPopupContent>(_contentHolder->GetNode());

    // Play is there in both cases. With NeedCloseButton the cross shows, the inset is 24 and the
    // buttons take 106; otherwise OK shows, with 16 and 158.
    const bool hasTwo = !_settings.NeedCloseButton;
    _buttonOk->GetNode()->SetActive(hasTwo);
    _buttonClose->GetNode()->SetActive(!hasTwo);
    _buttons->SetInsetAndSize(Edge::Bottom, hasTwo ? 16 : 24, _buttons->Size().y);
    // The picture must exist by now, since its own Height goes into the rows.
    _stack->ConfigureHeight(ShowRows(_content->Height), hasTwo ? HeightOfTwoButtons : HeightOfOneButton);
    Call(onComplete);
}

void TournamentsPromoPopupBase::OnSubscribe() {
    using enum TournamentsAnalytics::CloseAction;
    _buttonPlay->Clicked.AddCall(this, [this] { Choose(play); });
    _buttonOk->Clicked.AddCall(this, [this] { Choose(ok); });
    _buttonClose->Clicked.AddCall(this, [this] { Choose(close); });
    _manager->SetOnEscape(WhileAlive(this, [this] { Choose(close); }));
}

void TournamentsPromoPopupBase::OnUnsubscribe() {
    for (const Ref<Button>& button : {_buttonPlay, _buttonOk, _buttonClose}) button->Clicked.RemoveAll(this);
}

void TournamentsPromoPopupBase::Choose(TournamentsAnalytics::CloseAction action) {
    const TournamentsController& controller = *TournamentsController::Instance();
    TournamentsAnalytics::TournamentScreenAction(_settings.CurrentTournament->Name,
                                                 TournamentsAnalytics::PopupType::tr_promo_popup, action,
                                                 controller.MaintenanceController->IsOnMaintenance());
    controller.Data.SoundsAdapter->SoundRequested(TournamnetsSoundPlacement::click);
    // Runs a copy, so the callback stays intact even if it causes _settings to be replaced. It
    // comes before Close, which therefore has to cope with a screen that the callback has opened
    // on top.
    if (action == TournamentsAnalytics::CloseAction::play) Call(Action(_settings.OnPlayPressed));
    Close();
}

void TournamentsPromoPopupBase::OnTournamentUpdated() {
    if (_settings.CurrentTournament->State == TournamentState::Finished) Close();
}

// The tournament's screen may lie over the popup by now, and going back would close that one instead.
void TournamentsPromoPopupBase::Close() {
    // The popup may be gone already, for example if the play callback has closed it.
    if (!IsStillOpen()) return;
    if (_manager->GetTop() == this) {
        _manager->Back();
    } else {
        _manager->Close<TournamentsPromoPopupBase>(false);
    }
}

void TournamentsPromoPopupBase::HideLogic(Action onComplete) {
    // Set before the base hides anything, so that AfterHide can tell a real closing from being
    // covered.
    _isClosing = true;
    AbstractWindowViewController::HideLogic(std::move(onComplete));
}

// This also runs when another popup only covers this one.
void TournamentsPromoPopupBase::AfterHide() {
    // The flag is cleared as it is read, so a later covering doesn't count as a closing.
    if (std::exchange(_isClosing, false)) ReportClosed();
}

void TournamentsPromoPopupBase::ReportClosed() {
    // Null if the popup was never opened.
    if (_settings.CurrentTournament) _settings.CurrentTournament->OnTournamentUpdated.RemoveAll(this);
    // Emptied before it runs, so when OnUnload follows AfterHide the second report finds no
    // callback.
    Call(std::exchange(_settings.OnClosed, {}));
}

// ---- The two looks ----

std::vector<ui::PopupStack::Row> TournamentsPromoPopup::ShowRows(float contentHeight) {
    // The countdown starts with the rows because only this look has one. HideLogic stops it.
    _timer->StartTimer(_settings.CurrentTournament->FinishDate, true);
    return {{_title->GetRectangle(), _settings.NeedCloseButton ? 44.f : 32.f},
            {_contentHolder, 24, contentHeight},
            {_timer->GetRectangle(), 16},
            {_text->GetRectangle(), 16}};
}

void TournamentsPromoPopup::HideLogic(Action onComplete) {
    _timer->StopTimer(true);
    // This call has to stay, since the base sets the flag without which AfterHide wouldn't report
    // the closing.
    TournamentsPromoPopupBase::HideLogic(std::move(onComplete));
}

std::vector<ui::PopupStack::Row> TournamentsPromoPopupWithGradient::ShowRows(float contentHeight) {
    // The first row gets 34 with the cross and 14 without, so the cross adds 20 here, against 12
    // in the other look.
    return {{_contentHolder, _settings.NeedCloseButton ? 34.f : 14.f, contentHeight},
            {_title->GetRectangle(), 22},
            {_text->GetRectangle(), 16}};
}

}  // namespace vellicor::tournaments

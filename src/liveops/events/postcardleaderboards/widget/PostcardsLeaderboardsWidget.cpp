/*
 * Runs the title and the button above a body that decides on the state. Initialize stores the
 * subject, fills in the button's callbacks and subscribes to the body; after that, each StateShown
 * switches the title and the button and fits them again. The button's text, icon and click all ask
 * the body for its current state, so the header keeps no copy of it. Initialize, Show and a click
 * hide the widget if the event has been terminated.
 */
#include "liveops/events/postcardleaderboards/widget/PostcardsLeaderboardsWidget.h"

#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsController.h"
#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsUi.h"

namespace vellicor::postcardleaderboards {

void PostcardsLeaderboardsWidget::Initialize(std::shared_ptr<ui::cards::JexoAbstractWidgetControllerData> data) {
    const auto own = std::dynamic_pointer_cast<PostcardsLeaderboardsWidgetData>(data);
    // Leaves before the subject is taken over. That is why Show and FitHeader test Data before
    // they touch _subject.
    if (!own || own->Subject.Ev().IsTerminated()) return Hide();
    _subject = own->Subject;
    _subject.Looks.Bind(*GetNode());
    // The button's data is shared and may outlive the widget, so neither callback relies on a bare
    // this.
    own->ButtonData->GetText = [self = Ref(this)] { return self ? self->GetButtonLocalizedText() : ""; };
    own->ButtonData->Click =
        WhileAlive(this, [this](ui::cards::JexoAbstractWidgetControllerData&) { OnSeeAllClick(); });

    Content = _content;
    // Must be set before a state is shown, since the body's ReportState reads the widget's
    // position through it.
    _content->WidgetController = this;
    _content->OnInit(std::make_shared<PostcardsLeaderboardsWidgetContentData>(_subject));
    _content->Hide.Add(this, &PostcardsLeaderboardsWidget::OnContentHideRequest);
    _content->StateShown.Add(this, &PostcardsLeaderboardsWidget::ShowState);
    JexoBaseWidgetController::Initialize(std::move(data));
}

void PostcardsLeaderboardsWidget::Show() {
    if (!Data || _subject.Ev().IsTerminated()) return Hide();
    JexoBaseWidgetController::Show();
    FitHeader();
}

// ---- The header ----

void PostcardsLeaderboardsWidget::ShowState(WidgetState state) {
    using enum WidgetState;
    _title->GetNode()->SetActive(state != NotStartedState);
    // Without a connection the button retries. Over the strip it leads on, unless the maintenance
    // note is there. The other states have no button.
    Button->GetNode()->SetActive(state == NoInternetState ||
                                 (state == GeneralState && !_subject.ShowsMaintenanceNote()));
    FitHeader();
    // Any difference counts, so a body that has become lower is laid out again too.
    const bool hasGrown = GetHeight() != Ref(Get<LayoutElement>())->PreferredHeight();
    if (hasGrown) ContentHeightUpdate();
}

void PostcardsLeaderboardsWidget::FitHeader() {
    if (!Data || _subject.Ev().IsTerminated() || !Button->GetNode()->Active()) return;
    _title->UpdateSize();
    Button->UpdateText();
    // Both widths are read after their texts have been updated. With a space of 16, a title of 200
    // and a button of 120 need 336, so a parent of 330 gets the icon and one of 336 still gets the
    // text.
    const bool isIcon =
        _topContentParent->Size().x < _title->Width() + Button->ButtonRect->Size().x + _buttonTitleSpace;
    Button->Text->GetNode()->SetActive(!isIcon);
    _buttonIcon->GetNode()->SetActive(isIcon);
    if (!isIcon) return;
    _buttonIcon->SetSprite(_content->CurrentState() == WidgetState::NoInternetState ? _retrySprite : _openSprite);
    _buttonIcon->SetColor(Button->Text->GetColor());
    Button->ButtonRect->SetWidth(_buttonRetrySize);
}

std::string PostcardsLeaderboardsWidget::GetButtonLocalizedText() const {
    const bool retries = _content->CurrentState() == WidgetState::NoInternetState;
    return _subject.Ev().Texts().Own(retries ? "widget_nointernet_button" : "widget_button");
}

// ---- The button ----

void PostcardsLeaderboardsWidget::OnSeeAllClick() {
    if (_subject.Ev().IsTerminated()) return Hide();
    _subject.Ev().Sounds().Click();
    _content->CurrentState() == WidgetState::NoInternetState ? Retry() : OpenMore();
}

void PostcardsLeaderboardsWidget::Retry() {
    // A click while still offline ends here, with neither a report nor a request.
    if (!SubBackendController::IsInternetConnection()) return;
    _subject.Ev().Analytics().WidgetAction("retry_connect", "progress", Data->AnalyticsData->WidgetPosition);
    _content->Reconnect();
}

void PostcardsLeaderboardsWidget::OpenMore() {
    const WidgetSubject subject = _subject;  // opening a window may take the widget away
    PostcardsLeaderboardsEvent& race = subject.Ev();
    PostcardsLeaderboardsUi& screens = PostcardsLeaderboardsUi::Of(race);
    const std::string placement = EnumName(subject.Placement);
    // Both reports go out before a screen opens, because Data belongs to the widget that may be
    // gone afterwards.
    race.Report().ScreenAction(placement, "to_leaderboard");
    race.Analytics().WidgetAction(events::WidgetActionType::open, "progress", Data->AnalyticsData->WidgetPosition);
    // On the event's own screen the next step is the full leaderboard; from elsewhere it is the
    // event's screen.
    if (subject.Placement == WidgetPlacement::eventscreen) {
        screens.OpenLeaderboardScreen(
            race, {.Stage = subject.Stage, .Placement = placement, .IsOpenFromWinScreen = subject.IsFromWinScreen});
    } else if (race.IsFinished()) {
        screens.TryOpenEventScreenFromWidget(race);
    } else {
        screens.TryOpenEventScreen(race, placement, subject.IsFromWinScreen);
    }
}

}  // namespace vellicor::postcardleaderboards

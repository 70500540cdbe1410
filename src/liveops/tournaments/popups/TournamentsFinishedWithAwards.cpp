/*
 * Runs the two windows that show won prizes page by page, and sizes them to their texts. OpenAs
 * stores the settings and the key prefix and starts the report, so it has to come before
 * BuildPages, which reads them to create the pages and lay out the window. Button presses and page
 * moves then go to the report until OnClosed drops it and lets the settings finish the closing.
 */
#include "liveops/tournaments/popups/TournamentsFinishedWithAwards.h"

#include "engine/drawing/Canvas.h"
#include "liveops/tournaments/popups/AwardPages.h"
#include "liveops/tournaments/ui/ScreenTexts.h"

namespace vellicor::tournaments {

// ---- Layout ----

float TournamentsFinishedWithAwardsLayoutConfigurator::UpdateWidth() {
    // With the default sizes, a rectangle 375 wide leaves 343, so the content gets its preferred
    // 327; one 340 wide leaves 308, and the content gets 308.
    const float available = GetRectangle()->Size().x - 2 * _paddingLeftRight;
    _contentRt->SetWidth(_preferredWidth <= available ? _preferredWidth : std::max(available, _minWidth));
    return _contentRt->Size().x;
}

float TournamentsFinishedWithAwardsLayoutConfigurator::ExtraHeightOf(const Text& label) const {
    // The base heights already allow for one line, so three lines add 2 * 20 = 40 by default. The
    // max keeps an empty text with no lines from shrinking the window.
    return _additionalHeightForEveryLine * static_cast<float>(std::max(label.LineCount() - 1, 0));
}

void TournamentsFinishedWithAwardsLayoutConfigurator::UpdateLayout(const Text& title, const Text& description,
                                                                   bool hasPaginator) {
    const float baseHeight = hasPaginator ? _contentHeightWithPaginator : _contentHeightWithoutPaginator;
    const float offset = hasPaginator ? _descriptionOffsetWithPaginator : _descriptionOffsetWithoutPaginator;
    // By default, with dots, a title of two lines and a description of three give 482 + 20 + 40 =
    // 542. The texts must be set before this, as their line counts are read here.
    _contentRt->SetHeight(baseHeight + ExtraHeightOf(title) + ExtraHeightOf(description));
    title.GetRectangle()->SetHeight(title.PreferredHeight());
    description.GetRectangle()->SetInsetAndSize(Edge::Bottom, offset + _buttonsContainer->Size().y,
                                                description.PreferredHeight());
    // Only the title lies above the scroll view, so only its extra lines push it down; its height
    // stays as it was.
    _scrollViewRt->SetInsetAndSize(Edge::Top, _scrollViewDefaultOffsetTop + ExtraHeightOf(title),
                                   _scrollViewRt->Size().y);
    _paginatorRt->SetAnchoredPosition({0, _paginatorPosY});
}

// ---- Both windows ----

void TournamentsFinishedWithAwards::OpenAs(ScreenReport::PopupType screen, std::string keyPrefix,
                                           TournamentAwardsPopUpSettings settings) {
    Settings = std::move(settings);
    _keyPrefix = std::move(keyPrefix);
    // Without valid settings there is no report, and Report and OnPageMoved then do nothing.
    _report = Settings.IsValid() ? Settings.ReportAs(screen) : std::nullopt;
    if (_report) _report->Opened();
}

void TournamentsFinishedWithAwards::Report(ScreenReport::CloseAction action) const {
    if (_report) _report->Pressed(action);
}

int TournamentsFinishedWithAwards::BuildPages() {
    Settings.Sorting.ApplyTo(*Ref(Get<Canvas>()));
    const int count = Settings.IsValid() && Settings.PageTemplate ? static_cast<int>(Settings.Awards.size()) : 0;
    _pager->SetPages(count, _layoutConfigurator->UpdateWidth());

    // The list is emptied before the old pages are destroyed, so it never holds a destroyed page
    // and a repeated build starts afresh.
    for (const auto& page : std::exchange(_pageViews, {})) page->GetNode()->Destroy();
    for (int i = 0; i < count; ++i) {
        auto* page = Settings.PageTemplate->Instantiate<TournamentsAwardPageBaseView>(_pager->Strip()->GetNode());
        _pageViews.push_back(page);
        _pager->Place(*page->GetRectangle(), i);
        page->Show(Settings.Awards[i]);
    }

    ShowTranslation(*_title, _keyPrefix + "title");
    ShowTranslation(*_descriptionText, _keyPrefix + "description");
    _layoutConfigurator->UpdateLayout(*_title, *_descriptionText, count > 1);
    return 0;
}

void TournamentsFinishedWithAwards::OnPageMoved(int from, int to) {
    if (_report) _report->MovedToStep(to + 1, from + 1);
}

void TournamentsFinishedWithAwards::OnClosed() {
    // Settings is already empty when CloseLater runs, so whatever that sets off can fill it again
    // without being wiped here.
    _report.reset();
    std::exchange(Settings, {}).CloseLater();
}

// ---- Trophies ----

void TournamentsFinishedWithMedals::Open(TournamentMedalsPopUpSettings settings) {
    OpenAs(ScreenReport::PopupType::tr_event_reward, "tournaments_finished_", std::move(settings));
}

void TournamentsFinishedWithMedals::ShowButtonText(Text& label, bool isLastPage) {
    ShowTranslation(label, isLastPage ? "tournaments_finished_btn_ok" : "tournaments_finished_btn_next");
}

// ---- Avatars ----

void TournamentsFinishedWithAvatars::Open(TournamentAvatarsPopUpSettings settings) {
    // Has to be taken out first: OpenAs accepts the base settings, and the conversion drops this
    // callback.
    _onAvatarApply = settings.OnAvatarApply;
    OpenAs(ScreenReport::PopupType::tr_avatar_reward, "tournaments_finished_avatar_", std::move(settings));
}

void TournamentsFinishedWithAvatars::ShowButtonText(Text& label, bool) {
    ShowTranslation(label, "tournaments_finished_avatar_btn_apply");
}

void TournamentsFinishedWithAvatars::OnSubscribe() {
    TournamentsFinishedWithAwards::OnSubscribe();
    _additionalButton->Clicked.Add(this, &TournamentsFinishedWithAvatars::OnLaterPressed);
}

void TournamentsFinishedWithAvatars::OnUnsubscribe() {
    TournamentsFinishedWithAwards::OnUnsubscribe();
    if (_additionalButton) _additionalButton->Clicked.RemoveAll(this);
}

void TournamentsFinishedWithAvatars::Apply() {
    // Without pages there is no award at the current index, so the lookup below would run out of
    // range.
    if (_pager->Count() == 0) return;
    if (_onAvatarApply) _onAvatarApply(Settings.Awards[CurrentPageIndex()]);
    Report(ScreenReport::CloseAction::apply_avatar);
}

void TournamentsFinishedWithAvatars::OnLaterPressed() {
    Report(ScreenReport::CloseAction::later_avatar);
    // With three pages, this moves on from the first two and closes the popup on the third.
    if (!_pager->IsLastPage()) return _pager->MoveToNextSlide();
    RequestButtonSound();
    ClosePopUp();
}

}  // namespace vellicor::tournaments

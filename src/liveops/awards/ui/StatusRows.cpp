/*
 * Lays out the row that stands in for a tab's list and runs its retry variant. SetupView leads to
 * UpdateLayout, which measures from the top down and calls two virtual hooks, so that the retry
 * row can supply its own texts and add its button. In the retry row a set _manager is the sign of
 * being in use: SetupView sets it with the subscriptions, Hide clears it. Catalogue events either
 * change the state, which lays the row out again, or call _updateScroll to rebuild the tab.
 */
#include "liveops/awards/ui/StatusRows.h"

#include "core/di/ProjectContext.h"
#include "core/utils/ApplicationUtils.h"
#include "liveops/awards/AwardTexts.h"
#include "liveops/awards/AwardsManager.h"
#include "presentation/localization/TextFieldExt.h"

namespace vellicor::awards {

namespace {

// Returns where the text ends.
float StackText(Text& text, float top) {
    // Wrapping decides the height, so the width and the text must be set before this is called.
    const float height = text.PreferredHeight();
    text.GetRectangle()->SetInsetAndSize(Edge::Top, top, height);
    return top + height;
}

// Asks for the connection at the moment of the call, so the same failure can read as Offline now
// and as Error later.
RetryRowState FailedState() {
    return ApplicationUtils::IsInternetConnection() ? RetryRowState::Error : RetryRowState::Offline;
}

}  // namespace

void EmptyRowView::SetupView(std::optional<float> height) {
    _height = height;
    GetNode()->SetActive(true);
    // FillTexts is empty in the plain row, so its texts have to be in place before UpdateLayout
    // measures them.
    for (auto* text : GetNode()->GetAllInChildren<presentation::LocalizedTmpComponent>(true)) text->OnFirstActivated();
    UpdateLayout();
}

void EmptyRowView::UpdateLayout() {
    const float room = GetRectangle()->Size().x - 2 * _xOffset;
    // In a row 375 wide the room is 343. With a given height the block takes 295, without one the
    // full 343.
    _centralBlock->SetWidth(_height ? std::min(room, _manualSizeXPreferred) : room);
    FillTexts();
    const float descriptionTop = StackText(*_title, _spaceBeforeText) + _spaceBetweenTexts;
    const float block = PlaceBelowTexts(StackText(*_description, descriptionTop));
    // With a height of 600 and a block of 200, 400 are free and 168 of them go above. Without a
    // height the top is 72 and the row becomes 344 high.
    _centralBlock->SetInsetAndSize(Edge::Top, _height ? (*_height - block) * _manualSizePercent : _autoSizeYOffset,
                                   block);
    GetRectangle()->SetHeight(_height.value_or(block + 2 * _autoSizeYOffset));
}

// ---- The retry row ----

void RetryRowView::SetupView(std::optional<float> height, Action updateScroll) {
    _updateScroll = std::move(updateScroll);
    // Comes before the base's SetupView, whose layout calls FillTexts, and that needs _manager.
    InternalSubscribe();
    EmptyRowView::SetupView(height);
    ChooseState();
    // ChooseState can end a fetch at once, and its handlers may rebuild the tab and hide this row,
    // so _manager is checked again.
    if (!_manager || _state == RetryRowState::Offline || _manager->Catalog().IsUpdating()) return;
    // Hide does not reset the flag, so a row that is shown again waits for the button.
    if (!std::exchange(_isCatalogWasRequested, true)) RequestCatalog();
}

// A row that is not in use must not make its tab rebuild.
void RetryRowView::Hide() {
    InternalUnsubscribe();
    EmptyRowView::Hide();
}

void RetryRowView::InternalSubscribe() {
    // A second SetupView without a Hide between them must not add the handlers twice.
    if (_manager) return;
    _manager = ProjectContext::GetInstance<AwardsManager>();
    _manager->Catalog().CatalogUpdateStart.Add(this, &RetryRowView::ChooseState);
    _manager->Catalog().OnUpdated.Add(this, &RetryRowView::AwardsMetaManagerOnUpdated);
    _manager->Catalog().OnUpdatedAttempt.Add(this, &RetryRowView::AwardsMetaManagerOnUpdated);
    _retryButton->Clicked.Add(this, &RetryRowView::OnRetryButtonClick);
    _retryButton->LocalizedText->Changed.Add(this, &RetryRowView::UpdateButtonLayout);
}

void RetryRowView::InternalUnsubscribe() {
    // _manager is emptied first, which makes a repeated call harmless, while the local reference
    // keeps the manager for the removals.
    const Ref<AwardsManager> manager = std::exchange(_manager, nullptr);
    if (!manager) return;
    manager->Catalog().CatalogUpdateStart.RemoveAll(this);
    manager->Catalog().OnUpdated.RemoveAll(this);
    manager->Catalog().OnUpdatedAttempt.RemoveAll(this);
    _retryButton->Clicked.RemoveAll(this);
    _retryButton->LocalizedText->Changed.RemoveAll(this);
}

// The player should not wait through further attempts. Giving them up can end the fetch at once, so it comes last.
void RetryRowView::ChooseState() {
    if (!_manager) return;
    const RetryRowState failed = FailedState();
    // Loading shows only for a first catalogue and with a connection; when offline, Offline wins
    // even during a fetch.
    const bool isLoading = _manager->Catalog().IsUpdating() && !_manager->IsCatalogWasLoaded();
    SetViewState(isLoading && failed == RetryRowState::Error ? RetryRowState::Loading : failed);
    _manager->Catalog().ForceLastAttemptUpdateAwardsCatalog();
}

void RetryRowView::SetViewState(RetryRowState state) {
    // An unchanged state returns here and saves the layout.
    if (std::exchange(_state, state) == state) return;
    _retryContent->SetActive(state != RetryRowState::Loading);
    _loaderContent->SetActive(state == RetryRowState::Loading);
    // The look and the State go back together, so the button does not return from loading still
    // pressed.
    if (_retryButton->Animation) {
        _retryButton->Animation->TransitionToNormal(*_retryButton, true);
        _retryButton->State = ui::JexoButtonState::Normal;
    }
    UpdateLayout();
}

// The daily challenge hears of it too, since the catalogue lists only the cups that have been claimed.
void RetryRowView::RequestCatalog() {
    // The calls below can lead to Hide, which clears _manager, so a local reference carries them
    // through.
    const Ref<AwardsManager> manager = _manager;
    manager->Catalog().UpdateAwardsCatalog();
    manager->Catalog().ForceLastAttemptUpdateAwardsCatalog();
    manager->ShowChallengesAwardsRetry();
}

void RetryRowView::AwardsMetaManagerOnUpdated(bool success) {
    // The action is copied because rebuilding the tab may call SetupView, which overwrites
    // _updateScroll while it runs.
    if (_manager) success ? Call(Action(_updateScroll)) : SetViewState(FailedState());
}

void RetryRowView::OnRetryButtonClick() {
    _manager->PlaySoundClick();
    // During a fetch a click gives its sound and nothing more.
    if (_manager->Catalog().IsUpdating()) return;
    // The catalogue may have arrived by another way; then rebuilding the tab is enough.
    if (!_manager->IsCatalogWasLoaded()) {
        RequestCatalog();
        Analytics::Action(AwardsActions::retry);
    }
    Call(Action(_updateScroll));
}

void RetryRowView::FillTexts() {
    const AwardTexts& texts = _manager->Texts();
    // Loading and None share the texts of Error, so only Offline has wording of its own.
    const bool isOffline = _state == RetryRowState::Offline;
    _title->SetText(texts.GetLocalizedRetryTitle(isOffline));
    _description->SetText(texts.GetLocalizedRetryDescription(isOffline));
    for (Text* label : {_title.Get(), _description.Get()})
        presentation::TextFieldExt::FixArabicLines(label, texts.IsArabic(), {});
}

float RetryRowView::PlaceBelowTexts(float top) {
    UpdateButtonLayout();
    Rectangle& button = *_retryButton->GetRectangle();
    const float height = button.Size().y;
    // Texts that end at 200 put a button 44 high at 224, and the block ends at 268.
    button.SetInsetAndSize(Edge::Top, top + _spaceBetweenDescAndButton, height);
    return top + _spaceBetweenDescAndButton + height;
}

void RetryRowView::UpdateButtonLayout() {
    const float caption = _retryButton->Text->PreferredWidth();
    _retryButton->Text->GetRectangle()->SetWidth(caption);
    // A caption of 30 would give 62 and is raised to 72; one of 60 gives 92.
    _retryButton->GetRectangle()->SetWidth(std::max(caption + 2 * _buttonPaddings, _buttonMinSize));
}

}  // namespace vellicor::awards

/*
 * Runs the body of the progress card as a set of states of which one is enabled at a time.
 * Initialisation fills in the pictures and builds a lock if the data asks for one; selecting a
 * state then enables it and measures the height again. While an unlock plays, the state beneath
 * the lock is already enabled, and height updates wait until it ends.
 */
#include "liveops/tournaments/widgets/TournamentsWidgetContent.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/widgets/TournamentsWidgetContentData.h"
#include "ui/cards/JexoBaseWidgetController.h"
#include "ui/controls/Curves.h"

namespace vellicor::tournaments {

bool TournamentsWidgetContent::OnInit(std::shared_ptr<ui::cards::JexoAbstractWidgetContentData> data) {
    const auto own = std::dynamic_pointer_cast<TournamentsWidgetContentData>(data);
    if (!own) return false;
    for (const Ref<Image>& picture : _pictures) {
        if (own->Icon) picture->SetSprite(own->Icon);
    }
    if (own->PromoData) {
        LockedStatePrefab = own->LockedStateContent;
        _isUnlockOwed = own->PromoData->Type == ui::cards::JexoPromoWidgetType::UnlockAnimation;
        CreateLockedContent(own->PromoData, LockedLook::OwnBackground);
    }
    // A Loading state must be among _states, because the result of the lookup is dereferenced at
    // once.
    auto& loading = dynamic_cast<WidgetLoadingState&>(*Ref(FindState(StateId::Loading)));
    loading.RequestStateUpdate.AddCall(this, [this] { RequestStateUpdate(); });
    return _isInitialized = true;
}

void TournamentsWidgetContent::SetButton(TournamentsWidgetButton* button) {
    _button = button;
    for (const auto& state : _states) state->SetButton(button);
}

// ---- States ----

TournamentsWidgetState* TournamentsWidgetContent::FindState(std::optional<StateId> id) const {
    // An empty id equals no state, so the result is null until a first state has been selected.
    const auto found = std::ranges::find_if(_states, [id](const auto& state) { return state->Id() == id; });
    return found == _states.end() ? nullptr : found->Get();
}

void TournamentsWidgetContent::SelectState(StateId id, TournamentEvent& tournament) {
    if (id != StateId::Locked) DropLock();  // the banner may have shown the unlock meanwhile
    EnableState(id, tournament);
    _hasAnimation = id == StateId::Locked;
    UpdateHeight();
}

// The state is filled from the tournament before it sets up the button.
void TournamentsWidgetContent::EnableState(StateId id, TournamentEvent& tournament) {
    _current = id;
    for (const auto& state : _states) state->SetEnabled(state->Id() == id);
    if (TournamentsWidgetState* state = FindState(id)) {
        state->UpdateState(tournament);
        state->UpdateButton();
    }
}

// ---- Layout ----

float TournamentsWidgetContent::MeasureFace() {
    TournamentsWidgetState* state = FindState(_current);
    return state ? state->UpdateLayout() : 0;
}

// The unlock moves the height itself.
void TournamentsWidgetContent::UpdateHeight() {
    if (_isUnlocking) return;
    // The width is remembered so that OnResized measures again only when it has really changed.
    _width = GetRectangle()->Size().x;
    UpdateContentSize();
    WidgetController->ContentHeightUpdate();
}

// The host gives the card its width only after it was initialised, and the texts may wrap differently then.
void TournamentsWidgetContent::OnResized() {
    if (_current && !Approximately(_width, GetRectangle()->Size().x)) UpdateHeight();
}

// ---- The unlock ----

ui::cards::UnlockStyle TournamentsWidgetContent::GetUnlockStyle() const {
    // Needs a tournament and a selected state; LaunchAnimation tests for both before it starts an
    // unlock.
    const auto tournament = TournamentsController::Instance()->CurrentTournament();
    return {.Times = ui::cards::UnlockStyle::Timeline::FixedTimes,
            .Default = ui::Curves::LateDefault,
            .ShowsButton = WidgetStateResolver::CanShowWidgetButton(*tournament, *_current)};
}

void TournamentsWidgetContent::LaunchAnimation(Action onComplete) {
    const auto tournament = TournamentsController::Instance()->CurrentTournament();
    // The exchange clears the flag even when nothing can be played, so selecting Locked allows one
    // launch. The caller still gets its onComplete.
    if (!std::exchange(_hasAnimation, false) || !tournament || !_current) return Call(onComplete);
    if (!_isUnlockOwed) return LaunchUnlockAnimation(std::move(onComplete));  // only the slider moves

    // Set before the state changes, so that UpdateHeight leaves the height to the animation.
    _isUnlocking = true;
    EnableState(WidgetStateResolver::GetUnlockedWidgetState(*tournament, _current), *tournament);
    FaceBackground = FindState(_current)->BackgroundImage;
    // The button stays off until OnUnlocked lets the new state set it up again.
    _button->Button->SetInteractable(false);
    // onComplete is called even if the content is gone by the end of the animation.
    LaunchUnlockAnimation([content = Ref(this), onComplete = std::move(onComplete)] {
        if (content) content->OnUnlocked();
        Call(onComplete);
    });
}

void TournamentsWidgetContent::OnUnlocked() {
    // This must be cleared first, or UpdateHeight below would return without measuring.
    _isUnlocking = false;
    LockedState->GetNode()->SetActive(false);
    FindState(_current)->UpdateButton();
    UpdateHeight();
    RequestButtonStateUpdate();
}

}  // namespace vellicor::tournaments

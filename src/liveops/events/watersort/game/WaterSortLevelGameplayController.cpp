/*
 * Takes each tap through a small cycle: the first selects a flask, the next pours from it, puts it
 * back or is refused. A pour changes the records through the rules first, then starts the
 * animation, takes the price and saves, and last checks whether the level is finished or stuck.
 * Shuffles after a pour and changes of level share _sequence, which blocks taps while it is
 * active. Flasks have sequences of their own, which block only taps on themselves.
 */
#include "liveops/events/watersort/game/WaterSortLevelGameplayController.h"

#include "engine/Application.h"
#include "engine/Random.h"
#include "liveops/events/watersort/WaterSortEvent.h"
#include "liveops/events/watersort/game/WaterSortRules.h"

namespace vellicor::watersort {

namespace {

// The sequence stays active for this pause, so taps stay blocked too.
constexpr float PauseAfterLastCelebration = 2.5f;

}  // namespace

WaterSortLevelGameplayController::WaterSortLevelGameplayController(WaterSortFlasksLayoutBehaviour* layout,
                                                                   std::shared_ptr<WaterSortEvent> event,
                                                                   Action onOpenGetMoreMovesPopup)
    : _layout(layout), _event(std::move(event)), _onOpenGetMoreMovesPopup(std::move(onOpenGetMoreMovesPopup)) {}

void WaterSortLevelGameplayController::OnFlaskClick(WaterSortFlaskBehaviour* flask) {
    // A flask that is merely being filled isn't turned away here, so it can take a further pour,
    // although CanSelectFlask won't let it be picked up.
    if (IsSequenceActive() || flask->IsSequenceActive()) return;
    if (!_selected) return TrySelect(*flask);

    // The selection ends whatever this tap leads to, so it is cleared before the outcomes part.
    WaterSortFlaskBehaviour& selected = *std::exchange(_selected, nullptr);
    if (&selected == flask) return selected.Deselect();
    if (WaterSortRules::CanMakeMove(selected.Data(), flask->Data(), _layout->Data().FlasksCapacity)) {
        return MakeMove(selected, *flask);
    }
    // A refused pour costs nothing, as the price is taken in MakeMove only.
    selected.Deselect();
    flask->Fail();
}

bool WaterSortLevelGameplayController::CanSelectFlask(const WaterSortFlaskBehaviour& flask) const {
    return !flask.Data().IsCompleted && !flask.Data().Colors.empty() && !flask.IsFilling();
}

void WaterSortLevelGameplayController::TrySelect(WaterSortFlaskBehaviour& flask) {
    // The currency is checked when a flask is picked up, so at 0 a tap on any flask opens the
    // popup before a pour can be chosen.
    if (_event->Progress().Currency() == 0) {
        Call(_onOpenGetMoreMovesPopup);
    } else if (CanSelectFlask(flask)) {
        _selected = &flask;
        flask.Select();
    } else if (!flask.IsFilling()) {
        // A completed or empty flask shows the refusal, while one that is still filling ignores
        // the tap.
        flask.Fail();
    }
}

bool WaterSortLevelGameplayController::DeselectFlask() {
    if (IsSequenceActive() || !_selected) return false;
    std::exchange(_selected, nullptr)->Deselect();
    return true;
}

void WaterSortLevelGameplayController::MakeMove(WaterSortFlaskBehaviour& from, WaterSortFlaskBehaviour& to) {
    WaterSortEventLevelProgressDataModel& level = _layout->Data();
    // The animation needs this count, because the records no longer show how much has moved.
    const int count = WaterSortRules::MakeMove(from.Data(), to.Data(), level.FlasksCapacity);
    from.RemoveColorAnimated(to, _layout->GetDirectionForFlask(to), count);

    // The pour and its price reach the disk together.
    _event->Progress().DecreaseCurrency(false);
    // The exchange reports the start on the first pour of a level only, and sets the flag before
    // the save.
    if (!std::exchange(level.IsLevelStarted, true)) _event->Analytics().LevelStarted();
    _event->SaveProgress();

    // This check must come first: a finished level may offer no further pour and would otherwise
    // be taken for a stuck one.
    if (WaterSortRules::CheckLevelToComplete(level.Flasks)) {
        _event->Onboarding().On(events::OnboardingTrigger::CompleteLevel);
        _event->Progress().OnLevelCompleted();
    } else if (!IsMovePossible()) {
        // The field waits for the slower of the two flasks: with 0.4 and 0.9 left, it starts to
        // fade after 0.9.
        _sequence = Sequence::Make()
                        ->AppendInterval(std::max(from.SequenceTimeLeft(), to.SequenceTimeLeft()))
                        ->Append(_layout->UpdateFieldAnimated(WhileAlive(this, [this] { Shuffle(); })))
                        ->SetLink(_layout);
    }
}

bool WaterSortLevelGameplayController::IsMovePossible() const {
    return WaterSortRules::CheckMovesPossibility(_layout->Data().Flasks, _layout->Data().FlasksCapacity);
}

void WaterSortLevelGameplayController::CheckLevelOnMovesPossibility() {
    if (!IsMovePossible()) Shuffle();
}

void WaterSortLevelGameplayController::Shuffle() {
    // The count rises even if the rules give up without finding a move.
    ++_event->Data().Shuffles;
    WaterSortRules::Shuffle(_layout->Data().Flasks, _layout->Data().FlasksCapacity, App().GetRandom());
    _layout->UpdateFlasks();
}

void WaterSortLevelGameplayController::UpdateFieldAnimated(LevelChange change) {
    KillSequence();
    // The callback and the kill handler share this one action. Whichever runs first takes it out,
    // so it runs once, even if the sequence is completed early and the callback is skipped.
    auto interstitial = std::make_shared<Action>(change.StageCompleted ? Action() : change.ShowInterstitial);
    auto showInterstitial = [interstitial] { Call(std::exchange(*interstitial, {})); };
    _sequence = Sequence::Make()->Append(change.Celebration)->AppendCallback(showInterstitial)->SetLink(_layout);
    // After the last level nothing new goes on the field, so OnUpdateField isn't called.
    if (change.EventCompleted) {
        _sequence->AppendInterval(PauseAfterLastCelebration);
    } else {
        _sequence->Append(_layout->UpdateFieldAnimated(std::move(change.OnUpdateField)));
    }
    _sequence->OnKill(std::move(change.OnCompleted))->OnKill(showInterstitial);
}

bool WaterSortLevelGameplayController::IsAnySequenceActive() const {
    return IsSequenceActive() || std::ranges::any_of(_layout->Flasks(), [](const auto& flask) {
               return flask->IsSequenceActive() || flask->IsFilling();
           });
}

void WaterSortLevelGameplayController::OnOrientationChanged() {
    // No Deselect is needed, since the new layout puts the flask at rest anyway.
    _selected = nullptr;
    // The flasks finish before _sequence, whose completion may shuffle the records and refresh the
    // flasks.
    for (const auto& flask : _layout->Flasks()) flask->KillSequence();
    KillSequence();
}

}  // namespace vellicor::watersort

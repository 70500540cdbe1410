/*
 * Carries a level from a completed stage to the next. HandleGroupComplete stores the data and
 * starts PlayFlow, which completes the group at once or after an interstitial, then unloads and
 * reports back. Waiting callbacks go through Awaited, and the shared _step decides whether an
 * answer still counts.
 */
#include "game/win/GroupCompleteHandlerDefault.h"

#include "engine/Log.h"
#include "game/board/LevelData.h"
#include "game/board/LevelGroupsController.h"
#include "game/board/LevelInterstitials.h"
#include "game/deck/DeckInputDisableReasons.h"
#include "game/hints/BoostersInput.h"
#include "game/window/IGameWindowView.h"
#include "levels/model/LevelModelData.h"

namespace vellicor::game {

void GroupCompleteHandlerDefault::HandleGroupComplete(const GroupCompleteData& data, Action onComplete) {
    Init(data);
    PlayFlow([this, onComplete = std::move(onComplete)] {
        // The data goes first, so that onComplete may start another change without having its data
        // wiped here.
        Unload();
        Call(onComplete);
    });
}

void GroupCompleteHandlerDefault::PlayFlow(Action onComplete) {
    // With a count of 1 the interstitial is skipped; with 2 it is tried, unless this is the
    // tutorial.
    const bool isLast = _data.LevelData->Groups()->LevelGroupsCount() < 2;
    if (isLast || _data.LevelModelData->IsTutorial()) {
        CompleteGroup(true, std::move(onComplete));
        return;
    }
    PlayInterstitial(
        [this, onComplete = std::move(onComplete)]() mutable { CompleteGroup(false, std::move(onComplete)); });
}

// The player's hands stay off the board until the answer has come. It counts once, and not after the level has gone.
Action GroupCompleteHandlerDefault::Awaited(Action next) {
    // If _step goes from 4 to 5 here, the answer runs only while it is still 5 and then makes it
    // 6, so a second call does nothing. The shared self keeps the handler alive until then.
    return [self = Shared(this), step = ++_step, next = std::move(next)] {
        if (self->_step != step) return;
        ++self->_step;
        // Input is freed before next, because next may be CompleteGroup, which sets a block of its
        // own that must stay.
        FreeInput();
        next();
    };
}

void GroupCompleteHandlerDefault::FreeInput() {
    BoostersInput::Enabled() = true;
    DeckInputDisableReasons::Get().Remove(DeckInputDisableReason::ProgressInterAnimation);
    DeckInputDisableReasons::Get().Remove(DeckInputDisableReason::GroupChangeAnimation);
}

void GroupCompleteHandlerDefault::PlayInterstitial(Action onClose) {
    BoostersInput::Enabled() = false;
    DeckInputDisableReasons::Get().Add(DeckInputDisableReason::ProgressInterAnimation);
    LockBack(true);
    const Action onClosed = Awaited([this, onClose = std::move(onClose)] {
        LockBack(false);
        onClose();
    });
    // Stays false if the request doesn't run to its end. Should onClosed have been called by then,
    // the step check makes the call below harmless.
    bool isAsked = false;
    Contain([&] {
        _data.LevelInterstitials->TryToShowGsInter(onClosed);
        isAsked = true;
    });
    if (!isAsked) onClosed();  // the next stage doesn't depend on an advert
}

void GroupCompleteHandlerDefault::CompleteGroup(bool waitForLastElementHighlight, Action onComplete) {
    DeckInputDisableReasons::Get().Add(DeckInputDisableReason::GroupChangeAnimation);
    const auto groups = _data.LevelGroupsController;  // outlives the flow's end
    groups->CompleteGroup(_data.LevelGroup, waitForLastElementHighlight, Awaited(std::move(onComplete)));
}

void GroupCompleteHandlerDefault::LockBack(bool isLocked) {
    auto* window = _data.GameWindowView ? _data.GameWindowView->Controller() : nullptr;
    if (window) window->SetIsLockBack(isLocked);
}

void GroupCompleteHandlerDefault::Unload() {
    // Makes callbacks that are still awaited return without effect.
    ++_step;
    _data = {};
}

// What is blocked for the change would stay so for the levels to come.
void GroupCompleteHandlerDefault::Cancel() {
    // The group is set only while a stage changes, so a cancel at another time leaves the input
    // alone.
    if (!_data.LevelGroup) return;
    Unload();
    FreeInput();
}

}  // namespace vellicor::game

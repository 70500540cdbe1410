#include "game/win/GroupCompleteHandlerDefault.h"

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
        Unload();
        Call(onComplete);
    });
}

void GroupCompleteHandlerDefault::PlayFlow(Action onComplete) {
    const bool isLast = _data.LevelData->Groups()->LevelGroupsCount() < 2;
    if (isLast || _data.LevelModelData->IsTutorial()) {
        CompleteGroup(true, std::move(onComplete));
        return;
    }
    PlayInterstitial(
        [this, onComplete = std::move(onComplete)]() mutable { CompleteGroup(false, std::move(onComplete)); });
}

// Each answer that the flow waits for counts once, and not after the level has gone.
Action GroupCompleteHandlerDefault::Awaited(Action next) {
    auto self = Shared(this);
    return [self, step = ++_step, next = std::move(next)] {
        if (self->_step != step) return;
        ++self->_step;
        next();
    };
}

void GroupCompleteHandlerDefault::PlayInterstitial(Action onClose) {
    BoostersInput::Enabled() = false;
    DeckInputDisableReasons::Get().Add(DeckInputDisableReason::ProgressInterAnimation);
    LockBack(true);
    _data.LevelInterstitials->TryToShowGsInter(Awaited([this, onClose = std::move(onClose)] {
        BoostersInput::Enabled() = true;
        DeckInputDisableReasons::Get().Remove(DeckInputDisableReason::ProgressInterAnimation);
        LockBack(false);
        onClose();
    }));
}

void GroupCompleteHandlerDefault::CompleteGroup(bool waitForLastElementHighlight, Action onComplete) {
    DeckInputDisableReasons::Get().Add(DeckInputDisableReason::GroupChangeAnimation);
    const auto groups = _data.LevelGroupsController;  // outlives the flow's end
    groups->CompleteGroup(_data.LevelGroup, waitForLastElementHighlight, Awaited([onComplete = std::move(onComplete)] {
                              DeckInputDisableReasons::Get().Remove(DeckInputDisableReason::GroupChangeAnimation);
                              onComplete();
                          }));
}

void GroupCompleteHandlerDefault::LockBack(bool isLocked) {
    auto* window = _data.GameWindowView ? _data.GameWindowView->Controller() : nullptr;
    if (window) window->SetIsLockBack(isLocked);
}

void GroupCompleteHandlerDefault::Unload() {
    ++_step;
    _data = {};
}

// What is blocked for the change would stay so for the levels to come.
void GroupCompleteHandlerDefault::Cancel() {
    if (!_data.LevelGroup) return;
    Unload();
    BoostersInput::Enabled() = true;
    DeckInputDisableReasons::Get().Remove(DeckInputDisableReason::ProgressInterAnimation);
    DeckInputDisableReasons::Get().Remove(DeckInputDisableReason::GroupChangeAnimation);
}

}  // namespace vellicor::game

/*
 * Takes a finished stage off the level's list, waits out an optional highlight, then either opens
 * the next stage or hands over to the reward. CompleteGroup starts this and sets the busy flag, a
 * sequence carries it to EndGroup, and OpenNextGroup clears the flag once the new stage is shown.
 * The stage in play is expected at the front of the list throughout.
 */
#include "game/board/LevelGroupsController.h"

#include "app/analytics/EventsSenders.h"
#include "app/common/OptionalService.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/tween/Sequence.h"
#include "game/board/IStageCelebration.h"
#include "game/board/LevelData.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/window/IGameWindowView.h"
#include "levels/model/MainModel.h"

namespace vellicor::game {

namespace {
constexpr float LastElementHighlightSeconds = 1.5f;
}

LevelGroupsController::LevelGroupsController(Data data)
    : _data(std::move(data)), _lastGroupFinishedTime(App().GetClock().RealTime()) {}

void LevelGroupsController::OnLevelPreShow() {
    auto group = _data.LevelData->Groups()->CurrentLevelGroup();
    if (group && _data.LevelData->LevelModel->Data->Progress() < 1) _data.PieceEvents->ShowGroupEvent(group.get(), {});
}

// Stores the new time while giving back the old one, so a second call for the same stage would
// report about 0. Fractions are dropped: 12.9 seconds count as 12.
int LevelGroupsController::SecondsSinceLastGroup() {
    const double now = App().GetClock().RealTime();
    return static_cast<int>(now - std::exchange(_lastGroupFinishedTime, now));
}

void LevelGroupsController::CompleteGroup(std::shared_ptr<PieceGroup> group, bool waitForLastElementHighlight,
                                          Action onComplete) {
    _isBusy = true;
    levels::LevelModel& level = *_data.LevelData->LevelModel;
    ++_data.MainModel->GroupsFinishedCount;
    Contain([&] {
        app::OptionalService<app::IPieceEventsSender>().SendGroupFinished(level, SecondsSinceLastGroup(), group->Number,
                                                                          group->TotalPiecesCount);
    });
    group->GroupCompleted();
    LevelGroups& groups = *_data.LevelData->Groups();
    // Takes the front without comparing it with the given stage, so callers must pass the current
    // one. The count below is read after this: with 5 stages in all and 2 left, 3 are reported as
    // completed.
    groups.RemoveAt(0);
    const int left = groups.LevelGroupsCount(), total = level.Data->TotalGroupsCount;
    const bool allCompleted = left == 0;
    if (allCompleted) Contain(_data.CompleteLevel);  // whatever failed there, the picture is finished

    _sequence = Sequence::Make()->AppendInterval(waitForLastElementHighlight ? LastElementHighlightSeconds : 0);
    // The callback holds the stage itself, because the list has already let go of it.
    _sequence->AppendCallback(this, [this, group, allCompleted, onComplete = std::move(onComplete)] {
        EndGroup(group, allCompleted, onComplete);
    });
    Contain([&] { app::OptionalService<IStageCelebration>().OnStageCompleted(total - left, total, allCompleted); });
}

void LevelGroupsController::EndGroup(std::shared_ptr<PieceGroup> group, bool allCompleted, const Action& onComplete) {
    const auto self = shared_from_this();  // whoever is called may let go of the level
    _sequence = nullptr;
    _data.PieceEvents->HideGroupEvent(group.get());
    _data.GameEvents->OnGroupCompleted();
    if (allCompleted) {
        Call(onComplete);
        Contain(_data.ShowReward);
    } else {
        OpenNextGroup(onComplete);
    }
    if (!_data.GameWindowView) return;
    if (auto* window = _data.GameWindowView->Controller()) window->SetIsLockBack(false);
}

void LevelGroupsController::OpenNextGroup(const Action& onComplete) {
    ++_data.MainModel->GroupsStartedCount;
    auto group = _data.LevelData->Groups()->CurrentLevelGroup();
    // This can be called both by the event and directly below. The busy flag lets only the first
    // call through, so onComplete runs once per change.
    auto onShown = [self = Shared(this), group, onComplete] {
        if (!self->_isBusy) return;
        self->_isBusy = false;
        self->_data.LevelData->LevelModel->Data->SetCurrentGroupProgress(group->CurrentProgress());
        Call(onComplete);
    };
    _data.PieceEvents->ShowGroupEvent(group.get(), onShown);
    if (!group->HasLines) onShown();  // nobody draws anything
}

// The member is emptied before the sequence is killed, so nothing reached from the kill finds the
// old one there.
void LevelGroupsController::Dispose() {
    SafeKill(std::exchange(_sequence, nullptr));
}

}  // namespace vellicor::game

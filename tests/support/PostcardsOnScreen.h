#pragma once

#include "liveops/events/core/EventsController.h"
#include "liveops/events/core/SubControllerEventsProcessor.h"
#include "liveops/events/kit/KitController.h"
#include "liveops/events/postcards/screen/PostcardScreen.h"
#include "tests/support/Player.h"

namespace vellicor::tests {

// Finds the running event of either postcard type, and its screen.
struct PostcardsOnScreen {
    static std::shared_ptr<events::StageEvent> RunningEvent() {  // the newest active one, or null
        std::shared_ptr<events::StageEvent> newest;
        for (uint32_t typeId : {107, 112}) {
            const auto* type = dynamic_cast<events::KitController*>(
                events::EventsController::Instance()->EventsProcessor().GetSub(typeId));
            if (!type || !type->IsEnabled()) continue;
            for (const auto& event : type->KitEvents()) {
                if (event->IsActive()) newest = std::static_pointer_cast<events::StageEvent>(event);
            }
        }
        return newest;
    }

    static postcards::PostcardScreen* Screen(const Player& player) {  // null while it is closed
        const Node* root = player.TryFind("PostcardScreen");
        return root ? root->Get<postcards::PostcardScreen>() : nullptr;
    }

    // Waits until the screen takes touches, and has nothing more to show by itself.
    static void AwaitCalm(Player& player) {
        const auto isCalm = [&] {
            const postcards::PostcardScreen* screen = Screen(player);
            return screen && screen->IsSubscribed() && !screen->IsAnyAnimationPlayed();
        };
        player.WaitUntil("the postcards at rest", isCalm, 1200);
    }

    // Completes so many open levels without a touch, and without paying for them.
    static void Complete(events::StageEvent& event, int count) {
        events::StageProgress& progress = event.Progress();
        for (; count > 0 && !progress.IsComplete(); --count) {
            const events::StageLevels levels = progress.GetStageLevelProgressDatas(progress.CurrentStageIndex());
            const auto open = std::ranges::find_if_not(levels, &events::StageLevelProgress::IsComplete);
            progress.LevelCompleted({.LevelId = (*open)->LevelId});
        }
    }
};

}  // namespace vellicor::tests

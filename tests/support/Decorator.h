#pragma once

#include <algorithm>
#include <memory>

#include "liveops/events/preparation/EventPreparationController.h"
#include "liveops/events/preparation/screen/EventPreparationScreenView.h"
#include "tests/support/Player.h"

namespace vellicor::tests {

// Finds the preparation that runs in a game, and its screen.
struct Decorator {
    // Returns the newest event that can show itself, or null.
    static std::shared_ptr<preparation::PreparationEvent> RunningEvent() {
        const auto* type = preparation::EventPreparationController::Instance();
        std::shared_ptr<preparation::PreparationEvent> newest;
        for (const auto& event : type ? type->KitEvents() : std::vector<std::shared_ptr<events::KitEvent>>()) {
            if (event->IsCanShowFullUi()) newest = type->GetEvent(event->EventId());
        }
        return newest;
    }

    static preparation::EventPreparationScreenView* View(const Player& game) {
        const Node* screen = game.TryFind("Preparation");
        return screen ? screen->Get<preparation::EventPreparationScreenView>() : nullptr;
    }

    // Waits until the screen has shown all that is new.
    static preparation::EventPreparationScreenView& AwaitCalm(Player& game) {
        const auto isCalm = [&] { return View(game) && View(game)->ActionButton().Interactable(); };
        game.WaitUntil("the calm scene", isCalm, 3600);
        return *View(game);
    }
};

}  // namespace vellicor::tests

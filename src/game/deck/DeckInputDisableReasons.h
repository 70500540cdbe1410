#pragma once

#include <set>

#include "engine/Application.h"

namespace vellicor::game {

enum class DeckInputDisableReason {
    BoostersTutorial = 0,
    RewardedPopupShown = 1,
    PreviewBoosterStarted = 2,
    ProgressInterAnimation = 3,
    Unsubscribed = 4,
    GroupChangeAnimation = 5,
};

// While there is any, no finger takes a piece. One set for the whole run.
//
//     DeckInputDisableReasons::Get().Add(DeckInputDisableReason::GroupChangeAnimation);
class DeckInputDisableReasons {
public:
    static DeckInputDisableReasons& Get() { return App().Shared<DeckInputDisableReasons>(); }

    void Add(DeckInputDisableReason reason) { _reasons.insert(reason); }
    void Remove(DeckInputDisableReason reason) { _reasons.erase(reason); }
    bool IsEnabled() const { return _reasons.empty(); }

private:
    std::set<DeckInputDisableReason> _reasons;
};

}  // namespace vellicor::game

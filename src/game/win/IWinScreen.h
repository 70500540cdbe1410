#pragma once

#include "engine/Object.h"

namespace vellicor::events {
struct EventWinScreenData;
}

namespace vellicor::game {

class GameField;

// What the win screen is opened with.
struct WinScreenConfig {
    bool IsLevelCompletedJustNow = false;                            // for the first time
    Ref<game::GameField> GameField;                                  // with the finished picture
    std::shared_ptr<events::EventWinScreenData> EventWinScreenData;  // the colours of a live event; may be null
};

// The screen to which a finished picture leads.
class IWinScreen : public Object {
public:
    virtual void Open(WinScreenConfig config) {}
};

}  // namespace vellicor::game

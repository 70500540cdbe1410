#pragma once

#include <cstdint>
#include <optional>
#include <vector>

namespace vellicor::ui::cards {

enum class WidgetProviderMode : int32_t {
    ForcePromo = 0,
    ForceProgress = 1,
    CheckGameMode = 2,
    CheckEventProgress = 3
};

// Says which kind of card a module offers in which game modes.
struct JexoWidgetSetup {
    // No list admits every mode; an empty list admits none.
    using GameModes = std::optional<std::vector<int>>;

    int SetupMode = 0;  // the module picks its setup by this key
    GameModes GameModeForProgressWidget;
    GameModes GameModeForPromoWidget;
    GameModes GameModeForLockedWidget;
    cards::WidgetProviderMode WidgetProviderMode = cards::WidgetProviderMode::ForcePromo;
    bool EnableRewardedForWalletWidget = false;
};

struct WidgetSelectionHelper {
    enum class WidgetType : int32_t { None = 0, Progress = 1, Promo = 2, Locked = 3 };

    // Returns None for a null setup.
    static WidgetType GetWidgetType(const JexoWidgetSetup* setup, int gameMode, bool eventHasProgress, bool isLocked);
};

}  // namespace vellicor::ui::cards

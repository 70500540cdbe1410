#pragma once

#include "core/log/ELog.h"

namespace vellicor::ui::cards {

struct Constants {
    struct Localization {
        static constexpr const char* Boost = "um_boost";
        static constexpr const char* RandomBoost = "um_random_boost";
    };
    struct Sounds {
        static constexpr const char* CoinCollectSoundId = "WidgetCoinsCollect";
    };
    struct ScreenIds {
        static constexpr const char* WalletCollectScreen = "g_wallets_collect";
    };
    // For the hosts, which place the cards in a column.
    struct Layout {
        static constexpr float PreferredContainerWidth = 343;
        static constexpr float PaddingsDefault = 32;
        static constexpr float PaddingsSmallDevice = 16;
        static constexpr float SpaceBetweenWidgets = 24;
        static constexpr float MinDefaultPaddingsDeviceWidth = 360;
    };
};

struct Logs {
    static constexpr const char* Tag = "[Ui.Widgets]";
    static bool IsLog() { return ELog::IsLog(Tag); }
};

// A capture tool sets this, through App().Shared, to make the collect screen appear without its animation.
struct UiWidgetsScreencast {
    bool IsScreencast = false;
};

}  // namespace vellicor::ui::cards

#pragma once

#include "screens/win/widgets/WidgetProviders.h"
#include "ui/cards/JexoWidgetData.h"
#include "ui/cards/wallets/JexoWalletData.h"

namespace vellicor::screens {

class WinScreenView;

struct WidgetStartDateSort {
    // Cards without a start come first, then the latest start. The world map's cards follow all others.
    static void OrderWidgetsToStartDateDesc(std::vector<std::shared_ptr<ui::cards::JexoWidgetDataPair>>& widgets);
    // Wallets without a system come first, then the largest system id.
    static void OrderWalletsToSystemIdDesc(std::vector<std::shared_ptr<ui::cards::JexoWalletDataPair>>& wallets);
};

// The cards of the live events and of the game's features that act like them, after one card for all their wallets.
// They are only shown for a level that has just been completed for the first time.
class EventsCoreWidgetProvider : public IWidgetProvider {
public:
    EventsCoreWidgetProvider(int priority, WinScreenView& winScreenView);

    std::vector<WidgetData> GetWidgetsForWinScreen(levels::LevelModelData& level) override;
    bool WalletsUsed() const { return _walletsUsed; }

private:
    WidgetData MakeWalletsWidget(const std::vector<ui::cards::JexoWalletDataPair>& wallets, int gameMode) const;

    int _priority;
    Ref<WinScreenView> _winScreenView;
    bool _walletsUsed = false;
};

}  // namespace vellicor::screens

#pragma once

#include "app/navigation/TabBarButtonsAggregator.h"
#include "economy/IapEconomyController.h"
#include "economy/ui/EconomyWindows.h"

namespace vellicor::economy {

// Puts the shop first in the tab bar, while it has something to sell.
class StoreTabBarButtonsProvider : public app::ITabBarButtonsProvider {
public:
    explicit StoreTabBarButtonsProvider(Ref<IapEconomyController> controller) : _controller(std::move(controller)) {}

    std::optional<std::vector<ui::TabBarButtonType>> GetButtons() override {
        using enum ui::TabBarButtonType;
        if (_controller->CanShowStoreTab()) return std::vector{CustomButton1, Main, DailyChallenge, Me};
        return std::vector{Main, DailyChallenge, Me};
    }

private:
    Ref<IapEconomyController> _controller;
};

class StoreTabBarClickHandler : public app::ITabBarClickHandler {
public:
    ui::TabBarButtonType ButtonType() const override { return ui::TabBarButtonType::CustomButton1; }
    // The shop makes itself the current screen, once it has opened.
    void Handle(const std::string&) override { OpenStoreWindow(ShopScrollTarget::None); }
};

}  // namespace vellicor::economy

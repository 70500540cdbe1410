#pragma once

#include "engine/assets/Template.h"

namespace vellicor::screens {

// The templates of the cards that the game itself puts on the win screen ("win/Widgets").
class WidgetReferenceContainer : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<WidgetReferenceContainer, Asset>();
        fields("tdgWidget", &WidgetReferenceContainer::TdgWidget);
        fields("walletsWidgetController", &WidgetReferenceContainer::WalletsWidgetController);
        fields("walletChipsBehaviour", &WidgetReferenceContainer::WalletChipsBehaviour);
        fields("jexoRewardBadgeBehaviour", &WidgetReferenceContainer::JexoRewardBadgeBehaviour);
    }

    std::shared_ptr<Template> TdgWidget, WalletsWidgetController, WalletChipsBehaviour, JexoRewardBadgeBehaviour;
};

}  // namespace vellicor::screens

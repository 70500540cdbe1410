#pragma once

#include "ui/cards/wallets/JexoWalletsWidgetData.h"
#include "ui/controls/JexoAnimatedButton.h"

namespace vellicor::ui::cards {

// The boost button: an icon before a text, centred as a pair. The icon is the ad's, or one that the caller gives.
class JexoWalletsCollectScreenButtonAds : public JexoAnimatedButton {
public:
    static void Describe(auto& fields) {
        using Self = JexoWalletsCollectScreenButtonAds;
        fields.template Class<Self, JexoAnimatedButton>();
        fields("group", &Self::CanvasGroup);
        fields("iconRect", &Self::IconRectTransform);
        fields("iconOffsetFromText", &Self::IconOffsetFromText);
        fields("defaultIcon", &Self::DefaultIcon);
        fields("defaultIconShadow", &Self::DefaultIconShadow);
        fields("customIcon", &Self::CustomIcon);
        fields("defaultIconWidth", &Self::DefaultIconWidth);
    }

    Ref<engine::CanvasGroup> CanvasGroup;
    Ref<Rectangle> IconRectTransform;  // the slot that holds the icons
    float IconOffsetFromText = 1;
    Ref<Image> DefaultIcon, DefaultIconShadow, CustomIcon;
    float DefaultIconWidth = 0;

    void UpdateText(std::string text, bool needUpdateSize);
    // Data without a sprite brings the default icon back.
    void SetIcon(const JexoWalletsCollectScreenAdsButtonIconData& icon);
    void ApplyDefaultIconData(const JexoWalletsWidgetDefaultAdsButtonIconData& data);

    void UpdateLayout() override;

private:
    void ArrangeIconAndText();
};

}  // namespace vellicor::ui::cards

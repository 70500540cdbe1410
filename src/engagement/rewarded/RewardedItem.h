#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Template.h"
#include "engine/drawing/Sprite.h"

namespace vellicor::engagement {

// One reward that a video pays for, and what its popup looks like.
struct RewardedItem {
    static constexpr int NeverFree = -1;

    std::string Key;
    std::string Placement;
    int FreeAfter = 0;  // the reward is granted anyway after so many tries without a video
    int CountRewards = 0;

    bool ShowPopup = false;  // false starts the video at once
    bool IsBottomPopup = false;
    bool CloseByBackgroundClick = false;
    bool IsCustomContent = false;
    bool IsDynamicContent = false;  // the caller supplies the content
    std::shared_ptr<Template> CustomContent;
    bool IsGraphicPopup = false;
    bool ShowGraphicBackground = true;
    bool WithCounter = false;
    bool WithDescription = false;
    std::shared_ptr<engine::Sprite> Sprite;
    std::string DescriptionLocalizationKey;
    bool IsTitleEnabled = true;
    std::string TitleKey;

    std::shared_ptr<Template> SpecialButton;  // grants the reward without a video
    int SpecialCountReward = 0;
    int SpecialPrice = 0;
    bool IsCustomAdButton = false;
    std::shared_ptr<Template> CustomOkAdButton;
    std::string ButtonOkKey;
    bool IsCustomCancelButton = false;
    std::shared_ptr<Template> CustomCancelButton;
    std::string ButtonCancelKey;

    static void Describe(auto& fields) {
        fields.template Class<RewardedItem>();
        fields("key", &RewardedItem::Key);
        fields("placement", &RewardedItem::Placement);
        fields("freeAfter", &RewardedItem::FreeAfter);
        fields("countRewards", &RewardedItem::CountRewards);
        fields("showPopup", &RewardedItem::ShowPopup);
        fields("isBottomPopup", &RewardedItem::IsBottomPopup);
        fields("closeByBackgroundClick", &RewardedItem::CloseByBackgroundClick);
        fields("isCustomContent", &RewardedItem::IsCustomContent);
        fields("isDynamicContent", &RewardedItem::IsDynamicContent);
        fields("customContent", &RewardedItem::CustomContent);
        fields("isGraphicPopup", &RewardedItem::IsGraphicPopup);
        fields("showGraphicBackground", &RewardedItem::ShowGraphicBackground);
        fields("withCounter", &RewardedItem::WithCounter);
        fields("withDescription", &RewardedItem::WithDescription);
        fields("sprite", &RewardedItem::Sprite);
        fields("descriptionKey", &RewardedItem::DescriptionLocalizationKey);
        fields("isTitleEnabled", &RewardedItem::IsTitleEnabled);
        fields("titleKey", &RewardedItem::TitleKey);
        fields("specialButton", &RewardedItem::SpecialButton);
        fields("specialCountReward", &RewardedItem::SpecialCountReward);
        fields("specialPrice", &RewardedItem::SpecialPrice);
        fields("isCustomAdButton", &RewardedItem::IsCustomAdButton);
        fields("customOkAdButton", &RewardedItem::CustomOkAdButton);
        fields("buttonOkKey", &RewardedItem::ButtonOkKey);
        fields("isCustomCancelButton", &RewardedItem::IsCustomCancelButton);
        fields("customCancelButton", &RewardedItem::CustomCancelButton);
        fields("buttonCancelKey", &RewardedItem::ButtonCancelKey);
    }
};

class RewardedManagerSettings : public Asset {
public:
    static constexpr const char* Shipped = "rewarded/Rewards";

    static void Describe(auto& fields) {
        fields.template Class<RewardedManagerSettings, Asset>();
        fields("waitSeconds", &RewardedManagerSettings::WaitSeconds);
        fields("items", &RewardedManagerSettings::RewardedItems);
    }

    int WaitSeconds = 7;  // how long the popup waits for a video
    std::vector<RewardedItem> RewardedItems;

    // Returns null for an unknown key.
    const RewardedItem* GetItemByKey(const std::string& key) const {
        for (const RewardedItem& item : RewardedItems) {
            if (item.Key == key) return &item;
        }
        return nullptr;
    }
};

// The popup's content, where a caller supplies it for one request.
struct RewardedDynamicContentData {
    uint32_t SubsystemId = 0;
    std::string Key;
    std::shared_ptr<engine::Template> Template;  // has a RewardedPopupContentBase
    std::shared_ptr<Object> Data;                // is handed to the content's Setup
};

}  // namespace vellicor::engagement

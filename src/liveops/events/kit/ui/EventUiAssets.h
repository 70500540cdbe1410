#pragma once

#include <algorithm>

#include "engine/assets/Template.h"
#include "engine/drawing/Sprite.h"
#include "liveops/events/core/records/EventRecords.h"
#include "liveops/events/ui/popups/CommonPopupBackground.h"

// The small settings assets with which an event's packages dress the shared banner, cards and popups.
namespace vellicor::events {

// The art of a banner or a card. What is null stays as the template has it.
class EventArtScriptableData : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventArtScriptableData, Asset>();
        fields("picture", &EventArtScriptableData::Picture);
        fields("background", &EventArtScriptableData::Background);
        fields("currencyIcon", &EventArtScriptableData::CurrencyIcon);
        fields("titleColor", &EventArtScriptableData::TitleColor);
        fields("textColor", &EventArtScriptableData::TextColor);
    }

    std::shared_ptr<Sprite> Picture, Background, CurrencyIcon;
    Color TitleColor = White, TextColor = White.WithAlpha(0.8f);  // of a promo card
};

// Shows a sprite of such an asset. It does nothing if either is missing.
inline void ShowArt(const Ref<Image>& image, const std::shared_ptr<Sprite>& sprite) {
    if (image && sprite) image->SetSprite(sprite);
}

// Replaces the game's icon where an event's popups point to the main game.
class EventAppIconScriptableData : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventAppIconScriptableData, Asset>();
        fields("appIconForPopups", &EventAppIconScriptableData::AppIconForPopups);
    }

    std::shared_ptr<Sprite> AppIconForPopups;
};

// The pages of the popup that shows what the player has won.
class EventRewardsSliderPagesScriptable : public Asset {
public:
    struct CommonRewardItem {
        static void Describe(auto& fields) {
            fields.template Class<CommonRewardItem>();
            fields("rewardType", &CommonRewardItem::RewardType);
            fields("rewardPage", &CommonRewardItem::RewardPage);
        }

        EventsRewardType RewardType = EventsRewardType::Hints;
        std::shared_ptr<Template> RewardPage;
    };

    static void Describe(auto& fields) {
        using Self = EventRewardsSliderPagesScriptable;
        fields.template Class<Self, Asset>();
        fields("awardPageSolo", &Self::AwardPageSolo);
        fields("awardPageAdditional", &Self::AwardPageAdditional);
        fields("commonRewardPages", &Self::CommonRewardPages);
    }

    std::shared_ptr<Template> AwardPageSolo;        // a CommonRewardSliderPageAward
    std::shared_ptr<Template> AwardPageAdditional;  // takes its place when other pages follow
    std::vector<CommonRewardItem> CommonRewardPages;

    std::shared_ptr<Template> GetRewardPage(EventsRewardType rewardType) const {  // may return null
        const auto found = std::ranges::find(CommonRewardPages, rewardType, &CommonRewardItem::RewardType);
        return found == CommonRewardPages.end() ? nullptr : found->RewardPage;
    }
};

// The content of the promo popup or of the locked popup. Only the second has a background of its own.
class EventPopupScriptableData : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventPopupScriptableData, Asset>();
        fields("content", &EventPopupScriptableData::Content);
        fields("background", &EventPopupScriptableData::Background);
        fields("buttonShadowKey", &EventPopupScriptableData::ButtonShadowKey);
    }

    std::shared_ptr<Template> Content;
    CommonBackgroundSettings Background;
    std::string ButtonShadowKey;
};

}  // namespace vellicor::events

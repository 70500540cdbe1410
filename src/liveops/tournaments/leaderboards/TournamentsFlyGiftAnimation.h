#pragma once

#include "engine/assets/Template.h"
#include "liveops/tournaments/leaderboards/LeaderboardPlayerEntryGift.h"

namespace vellicor::tournaments {

// A copy of the avatar on its way to a gift.
class TournamentsFlyGiftAnimationItem : public Component {
public:
    static void Describe(auto& fields) {
        using Self = TournamentsFlyGiftAnimationItem;
        fields.template Class<Self, Component>();
        fields("giftImage", &Self::GiftImage);
        fields("shadow", &Self::Shadow);
    }

    Ref<Image> GiftImage;
    Ref<Node> Shadow;
};

// The layer over the leaderboards in which the promoted avatar flies to the prize rows.
class TournamentsFlyGiftAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsFlyGiftAnimation, Component>();
        fields("itemTemplate", &TournamentsFlyGiftAnimation::_itemTemplate);
    }

    // The gifts come in the order of their places. They are hidden from this call until the copies land, all at the
    // same moment. A negative sorting order leaves the copies in the order of the window.
    Sequence::Pointer CreateFlyAnimation(const std::vector<LeaderboardPlayerEntryGift*>& gifts, int sortingOrder);

private:
    static Tween::Pointer CreateFlight(Node& item, LeaderboardPlayerEntryGift& gift, float delay, float seconds);

    std::shared_ptr<Template> _itemTemplate;
};

}  // namespace vellicor::tournaments

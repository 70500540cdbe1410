#pragma once

#include "liveops/events/postcards/views/PostcardEventUiBanner.h"

namespace vellicor::postcardleaderboards {

// The banner of a race. Once the server has placed the player, a badge with the place stands in for its title.
class PostcardsLeaderboardsEventUiBanner : public postcards::PostcardEventUiBanner {
public:
    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsEventUiBanner;
        fields.template Class<Self, postcards::PostcardEventUiBanner>();
        fields("title", &Self::_title);
        fields("rank", &Self::_rankRoot);
        fields("place", &Self::_place);
        fields("galleryHeader", &Self::_galleryHeader);
    }

private:
    void FillActive() override;

    Ref<Node> _title, _rankRoot;
    Ref<ui::TextPill> _place;
    Ref<events::CommonEventsLocalizedTmpText> _galleryHeader;  // only a wide banner has one; it introduces either
};

}  // namespace vellicor::postcardleaderboards

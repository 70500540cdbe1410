#pragma once

#include "engine/assets/Asset.h"
#include "engine/drawing/Image.h"
#include "engine/text/Text.h"

namespace vellicor::postcards {

// The crowns of the medals that a place on a stage's leaderboard brings.
class PostcardsLeaderboardsEventCrownsScriptable : public Asset {
public:
    struct RankInfo {
        static void Describe(auto& fields) {
            fields.template Class<RankInfo>();
            fields("subType", &RankInfo::SubType);
            fields("sprite", &RankInfo::Picture);
            fields("color", &RankInfo::TextColor);
            fields("outlineColor", &RankInfo::OutlineColor);
            fields("blurColor", &RankInfo::BlurColor);
        }
        uint16_t SubType = 0;  // the medal: 100 is gold, 200 silver, 300 bronze, 400 white
        std::shared_ptr<Sprite> Picture;
        Color TextColor = White, OutlineColor = Clear, BlurColor = Clear;  // of the place's number
    };

    static void Describe(auto& fields) {
        fields.template Class<PostcardsLeaderboardsEventCrownsScriptable, Asset>();
        fields("ranksInfo", &PostcardsLeaderboardsEventCrownsScriptable::RanksInfo);
    }

    std::vector<RankInfo> RanksInfo;

    const RankInfo* Find(uint16_t medal) const;  // may return null
};

// How a player has done on the leaderboard of one stage.
struct StagePlace {
    uint16_t Medal = 0;  // 0 for no medal
    uint32_t Rank = 0;   // 1 is the first
    std::shared_ptr<const PostcardsLeaderboardsEventCrownsScriptable> Crowns;
};

// A crown with the number of a place ("postcards/crown"). It hides for a place without a medal.
class AwardCrown : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AwardCrown, Component>();
        fields("image", &AwardCrown::_crownImage);
        fields("rank", &AwardCrown::_crownRank);
        fields("outlineWidth", &AwardCrown::_outlineWidth);
        fields("underlaySoftness", &AwardCrown::_underlaySoftness);
    }

    void Show(const StagePlace& place);

private:
    Ref<Image> _crownImage;
    Ref<Text> _crownRank;
    float _outlineWidth = 0.05f, _underlaySoftness = 0.6f;
};

}  // namespace vellicor::postcards

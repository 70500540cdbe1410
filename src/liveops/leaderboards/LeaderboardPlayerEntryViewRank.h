#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "engine/tween/Tween.h"

namespace vellicor::leaderboards {

// The look of a prize place.
struct RankLook {
    std::shared_ptr<Sprite> RankSprite;
    engine::Color Color = White;  // of the number
};

// The place at the start of a row: a number, which stands on a badge for a prize place. A second set of the same parts
// lies over the first, and fades in when the place changes.
class LeaderboardPlayerEntryViewRank : public Component {
public:
    static void Describe(auto& fields) {
        using Self = LeaderboardPlayerEntryViewRank;
        fields.template Class<Self, Component>();
        fields("shown", &Self::_shown);
        fields("animated", &Self::_animated);
    }

    Text& RankText() const { return *_shown.Number; }
    Text& RankTextAnimated() const { return *_animated.Number; }

    // Places count from 0. Without a look there is no badge, and the number keeps its colour.
    void SetState(int place, const std::optional<RankLook>& look);
    // `fromZeroFade` hides the old place at once.
    Tween::Pointer CreateRankAlphaChangeAnimation(int newPlace, const std::optional<RankLook>& look, bool fromZeroFade);

private:
    struct Parts {
        static void Describe(auto& fields) {
            fields.template Class<Parts>();
            fields("image", &Parts::Badge);
            fields("text", &Parts::Number);
            fields("group", &Parts::Group);
        }

        Ref<Image> Badge;
        Ref<Text> Number;
        Ref<CanvasGroup> Group;

        void Show(int place, const std::optional<RankLook>& look) const;
    };

    Parts _shown, _animated;
};

}  // namespace vellicor::leaderboards

/*
 * Declares a card that keeps its own copy of the user it stands for. Show takes the looks, the
 * board and one user, and the private ShowRank receives the crown's look as a pointer.
 * CachedUserData lets the owner of the card read that copy later.
 */
#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "liveops/events/postcardleaderboards/ui/RaceLooks.h"

namespace vellicor::postcardleaderboards {

// One player's card on the widget's strip: the place on a pill or, past the finish line, on a crown; a name; the score.
class PostcardsLeaderboardsWidgetLeaderboardEntry : public Component {
public:
    // The quoted names are the keys under which the fields are bound, so renaming a member is
    // harmless but changing a key breaks the data that uses it.
    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsWidgetLeaderboardEntry;
        fields.template Class<Self, Component>();
        fields("group", &Self::Group);
        fields("crown", &Self::_crownImage);
        fields("inProgress", &Self::_inProgress);
        fields("rank", &Self::_rank);
        fields("name", &Self::_name);
        fields("score", &Self::_score);
        fields("rankCompletedPosition", &Self::_rankCompletedPosition);
        fields("rankInProgressPosition", &Self::_rankInProgressPosition);
        fields("usernameFontStyle", &Self::_usernameFontStyle);
    }

    Ref<CanvasGroup> Group;

    void Show(const RaceLooks& looks, const LeaderboardData& board, const LeaderboardUserData& user);
    const LeaderboardUserData& CachedUserData() const { return _cachedUserData; }

private:
    void ShowRank(const RaceLooks& looks, const Crowns::RankInfo* crown);

    Ref<Image> _crownImage;
    Ref<Rectangle> _inProgress;  // the pill
    Ref<Text> _rank, _name, _score;
    Vec2 _rankCompletedPosition{0, -2}, _rankInProgressPosition;
    presentation::ProjectFontStyle _usernameFontStyle = presentation::ProjectFontStyle::Caption2Bold;

    // Held by value, so it doesn't depend on the lifetime of the board that was passed to Show.
    LeaderboardUserData _cachedUserData;
};

}  // namespace vellicor::postcardleaderboards

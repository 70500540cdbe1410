/*
 * Shows a place at once through SetState, or fades from the old place to the new one with two
 * overlaid sets of parts. After the fade the second set holds the new place and the first is
 * transparent, until SetState puts the place back into the first set and switches the second off.
 */
#include "liveops/leaderboards/LeaderboardPlayerEntryViewRank.h"

#include "liveops/leaderboards/RankList.h"
#include "ui/controls/Curves.h"

namespace vellicor::leaderboards {

void LeaderboardPlayerEntryViewRank::Parts::Show(int place, const std::optional<RankLook>& look) const {
    Badge->SetEnabled(look.has_value());
    Number->SetText(std::to_string(place + 1));
    // The badge has no sprite to take here, and the number must not lose its colour.
    if (!look) return;
    Badge->SetSprite(look->RankSprite);
    Number->SetColor(look->Color);
}

void LeaderboardPlayerEntryViewRank::SetState(int place, const std::optional<RankLook>& look) {
    _shown.Show(place, look);
    _shown.Group->SetAlpha(1);
    _animated.Group->GetNode()->SetActive(false);
}

Tween::Pointer LeaderboardPlayerEntryViewRank::CreateRankAlphaChangeAnimation(int newPlace,
                                                                              const std::optional<RankLook>& look,
                                                                              bool fromZeroFade) {
    _animated.Show(newPlace, look);
    _animated.Group->SetAlpha(0);
    _animated.Group->GetNode()->SetActive(true);
    _shown.Group->SetAlpha(fromZeroFade ? 0 : 1);
    const auto fade = [](const Parts& parts, float alpha) {
        return Tween::FadeTo(parts.Group, alpha, RankList::RankChangeScaleUpDuration)
            ->SetEase(ui::Curves::ListDefault());
    };
    // Both fades run together and last as long as the scaling up of a moving row in RankList, so
    // the number has changed by the time the row is at full size.
    return Sequence::Make()->Append(fade(_shown, 0))->Join(fade(_animated, 1));
}

}  // namespace vellicor::leaderboards

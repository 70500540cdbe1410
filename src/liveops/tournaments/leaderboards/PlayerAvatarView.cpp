/*
 * Draws the default avatar of a row. Init and SetAvatar both go through Show, and differ only in
 * whether the picture counts as empty, which selects the theme colours.
 */
#include "liveops/tournaments/leaderboards/PlayerAvatarView.h"

#include "liveops/tournaments/content/TournamentsThemes.h"

namespace vellicor::tournaments {

void PlayerAvatarViewDefault::Init(int, const std::shared_ptr<Sprite>& defaultAvatar, bool isPlayer) {
    Show(defaultAvatar, true, isPlayer);
}

void PlayerAvatarViewDefault::SetAvatar(const std::shared_ptr<Sprite>& avatar, bool isPlayer) {
    Show(avatar, false, isPlayer);
}

// Each call sets the sprite, both colours and the margin again, so nothing is left from the user
// that the row showed before.
void PlayerAvatarViewDefault::Show(const std::shared_ptr<Sprite>& sprite, bool isEmpty, bool isPlayer) {
    using enum TournamentsThemeColorsKey;
    _avatarImage->SetSprite(sprite);
    _avatarImage->SetColor(AppThemeColor(isEmpty ? tn_player_empty_avatar : tn_player_avatar));
    _innerBackgroundImage->SetColor(
        AppThemeColor(isEmpty ? tn_player_empty_avatar_inner_background : tn_player_avatar_inner_background));
    _content->Stretch(isPlayer ? 1 : 0);  // the margin shows as a ring around the player's own avatar
}

}  // namespace vellicor::tournaments

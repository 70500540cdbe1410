/*
 * Connects a tournament's data to the rows of RankList and runs the flight of the gifts. Init
 * comes first, because the other steps read _config. Showing or updating stores a copy of the
 * leaderboard and passes its size to the base class, and FillRow then reads the users from that
 * copy. While _flyGiftAnimationSequence is set, scroll animations are held back; completing the
 * flight clears it and scrolls to the player.
 */
#include "liveops/tournaments/leaderboards/LeaderboardView.h"

#include <algorithm>

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsAvatarController.h"
#include "liveops/tournaments/leaderboards/LeaderboardPlayerEntryView.h"
#include "liveops/tournaments/leaderboards/TournamentsLeaderboardsScreenView.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"

namespace vellicor::tournaments {

void LeaderboardView::Init(PlayerEntryConfig config, Ref<TournamentsFlyGiftAnimation> flyGiftAnimation) {
    // The rows hold this same object, so colours that UpdateTheme writes into it reach them
    // without a new config.
    _config = std::make_shared<PlayerEntryConfig>(std::move(config));
    _flyGiftAnimation = std::move(flyGiftAnimation);
    UpdateTheme();
}

void LeaderboardView::ShowLeaderboard(const leaderboards::RankChange& data, const LeaderboardData& leaderboard) {
    // The copy is replaced before the base class is told the new size, since FillRow indexes into
    // it.
    _leaderboard = leaderboard;
    Show(static_cast<int>(_leaderboard.data.size()), data);
}

void LeaderboardView::OnLeaderboardUpdated(int oldRank, int newRank, const LeaderboardData& leaderboard) {
    _leaderboard = leaderboard;
    Update(static_cast<int>(_leaderboard.data.size()), {oldRank, newRank});
}

// The flight ends with a scroll to the player, so it is completed first.
void LeaderboardView::Hide() {
    CompleteFlight();
    RankList::Hide();
}

void LeaderboardView::FillRow(leaderboards::RankRow& view, const Entry& entry) {
    // Place is the rank to show and Row is the index into the data. A row of another class or an
    // index out of range throws.
    dynamic_cast<LeaderboardPlayerEntryView&>(view).ConfigureEntryView(
        _config, entry.Place, _leaderboard.data.at(static_cast<size_t>(entry.Row)), entry.HasDivider);
}

bool LeaderboardView::CanPlayScrollAnimation() const {
    return !_config->ScreenView->IsPromotionAhead() && !IsFlyAnimationPlaying();
}

std::vector<LeaderboardPlayerEntryView*> LeaderboardView::Entries() const {
    std::vector<LeaderboardPlayerEntryView*> entries;
    for (leaderboards::RankRow* row : Rows()) entries.push_back(static_cast<LeaderboardPlayerEntryView*>(row));
    return entries;
}

void LeaderboardView::HidePopovers() {
    for (LeaderboardPlayerEntryView* entry : Entries()) entry->HidePopover();
}

void LeaderboardView::UpdateTheme() {
    _config->Theme.UpdateColors(_config->Controller->MaintenanceController->IsOnMaintenance());
    for (LeaderboardPlayerEntryView* entry : Entries()) entry->ApplyThemed();
}

void LeaderboardView::UpdateNickname() {
    for (LeaderboardPlayerEntryView* entry : Entries()) {
        // UpdateLayout also formats the name again, and only the player's row shows the nickname.
        if (entry->IsPlayer()) entry->UpdateLayout();
    }
}

// ---- The gifts' flight ----

std::vector<LeaderboardPlayerEntryGift*> LeaderboardView::GetPrizesElements() const {
    std::vector<LeaderboardPlayerEntryGift*> gifts;
    for (const LeaderboardPlayerEntryView* entry : Entries()) {
        if (entry->HasGiftToReceive()) gifts.push_back(entry->Gift());
    }
    return gifts;
}

bool LeaderboardView::CanPlayFlyGiftAnimation() const {
    // With no gifts among the rows this is true as well.
    return std::ranges::all_of(GetPrizesElements(),
                               [](const auto* gift) { return gift->GetAvatarSprite() != nullptr; });
}

void LeaderboardView::PlayFlyGiftAnimation(int sortingOrder) {
    CompleteFlight();
    const auto reward = _config->Controller->AvatarController->GetAvatarInfoForLeaderboard(_leaderboard.type);
    // The scroll target stays within the list: with a MaxPlace of 10 and 6 users lastPrize is 6,
    // and without a reward it is 0.
    const int lastPrize = std::min(reward ? reward->MaxPlace : 0, static_cast<int>(_leaderboard.data.size()));
    SetScrollAnimating(true);
    _flyGiftAnimationSequence =
        _flyGiftAnimation->CreateFlyAnimation(GetPrizesElements(), sortingOrder)
            ->Append(AnimateScrollToIndexBottomed(lastPrize + 1, RankChangeVerticalMoveDuration))
            ->SetLink(this)
            ->OnComplete([this] {
                // This is cleared before the scroll, so that IsFlyAnimationPlaying is already
                // false when it starts.
                _flyGiftAnimationSequence = nullptr;
                ScrollToPlayer({.NewRank = PlayerPos()}, false);
            });
}

void LeaderboardView::CompleteFlight() {
    // The local copy still points to the sequence when OnComplete sets the member to null in the
    // middle of this call.
    if (const Sequence::Pointer flight = _flyGiftAnimationSequence) flight->Complete();
}

}  // namespace vellicor::tournaments

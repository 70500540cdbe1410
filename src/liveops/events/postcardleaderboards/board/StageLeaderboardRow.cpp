/*
 * Fills one leaderboard row from the config that the rows share and from one user's data.
 * ConfigureEntryView has to run before the rest, since the score, crown and font helpers read the
 * config, index and user that it stores. Score steps, resizes and place changes go through those
 * same helpers, so they look like a fresh fill. In maintenance a press on a rival's row opens a
 * popover, which is made on first use and then kept.
 */
#include "liveops/events/postcardleaderboards/board/StageLeaderboardRow.h"

#include "engine/Node.h"
#include "engine/Rectangle.h"

namespace vellicor::postcardleaderboards {

void PlayerEntryConfig::UpdateColors() {
    Title = Looks.ColorOf("player");
    TitleHighlighted = Looks.ColorOf("player_highlighted");
    TitleOutdated = Looks.ColorOf("player_outdated");
    Selector = Looks.ColorOf("player_selector");
    Divider = Looks.ColorOf("player_divider");
}

Color PlayerEntryConfig::SelectTitleColor(bool isPlayer, int place) const {
    // Tested before the highlight, so in maintenance even a rival in the top three looks outdated.
    // Otherwise places 0, 1 and 2 are highlighted, and 3 is only if it is the player's.
    if (IsMaintenance && !isPlayer) return TitleOutdated;
    return isPlayer || place < HighlightedEntriesCount ? TitleHighlighted : Title;
}

void LeaderboardPlayerEntryPopover::SetState(bool isShown) {
    GetNode()->SetActive(isShown);
    if (!isShown) return;
    _closeButton->OnClick = WhileAlive(this, [this] { SetState(false); });
    GetRectangle()->SetHeight(_text->PreferredHeight() + _additionalHeight);
}

// ---- Filling ----

void StageLeaderboardRow::OnCreated() {
    // ShowScore starts from this stored offset at each call, so repeated calls don't shrink the
    // name further and further.
    _defaultMaxOffset = _username->GetRectangle()->OffsetMax();
    _button->Clicked.Add(this, &StageLeaderboardRow::ShowPopover);
}

void StageLeaderboardRow::ConfigureEntryView(std::shared_ptr<const PlayerEntryConfig> config, int index,
                                             LeaderboardUserData userInfo, bool hasDivider) {
    if (!_config) config->Looks.Bind(*GetNode());
    // Compares with the previous index, so it must come before the assignment below. An open
    // popover survives only a refill of the same place during maintenance.
    if (index != _index || !config->IsMaintenance) HidePopover();
    _config = std::move(config);
    _index = index;
    _userInfo = std::move(userInfo);

    StyleRankText(_rank->RankText(), index);
    _rank->SetState(index, LookAt(index));
    _config->Looks.ApplyFont(*_score, presentation::ProjectFontStyle::SubheadlineBold, IsOnPodium(index));
    ShowScore(_userInfo.Score, _userInfo.Score);

    const Color title = _config->SelectTitleColor(_userInfo.IsPlayer, index);
    _username->SetColor(title);
    _score->SetColor(title);
    _highlighter->SetColor(_config->Selector);
    _highlighter->GetNode()->SetActive(_userInfo.IsPlayer);
    _divider->SetColor(_config->Divider);
    _divider->GetNode()->SetActive(hasDivider);
    _button->SetInteractable(_config->IsMaintenance && !_userInfo.IsPlayer);
}

// The player's row has the fonts of the podium wherever it stands.
bool StageLeaderboardRow::IsOnPodium(int place) const {
    using enum MedalSubType;
    const MedalSubType medal = _config->Board.MedalAt(place);
    return _userInfo.IsPlayer || medal == Gold || medal == Silver || medal == Bronze;
}

// Joins the row's own completion with the medal of the given place, which may not be _index during
// a place change. An empty result means a number without a crown.
std::optional<leaderboards::RankLook> StageLeaderboardRow::LookAt(int place) const {
    const Crowns::RankInfo* crown =
        _userInfo.IsCompleted ? _config->Looks.CrownOf(_config->Board.MedalAt(place)) : nullptr;
    return crown ? std::optional(leaderboards::RankLook{crown->Picture, crown->TextColor}) : std::nullopt;
}

void StageLeaderboardRow::StyleRankText(Text& number, int place) const {
    using enum presentation::ProjectFontStyle;
    // A crown counts like the podium here, which covers a White medal that has one, since
    // IsOnPodium leaves White out.
    _config->Looks.ApplyFont(number, LookAt(place) ? FootnoteMedium : SubheadlineBold,
                             IsOnPodium(place) || LookAt(place));
    number.SetColor(_config->SelectTitleColor(_userInfo.IsPlayer, place));
}

// ---- The score, and the room that it leaves to the name ----

void StageLeaderboardRow::SetScore(int scoreCurrent, int scoreMax) {
    // A negative score becomes 0; cast directly, -1 would turn into 4294967295.
    ShowScore(static_cast<uint32_t>(std::max(scoreCurrent, 0)), static_cast<uint32_t>(std::max(scoreMax, 0)));
}

void StageLeaderboardRow::OnResized() {
    if (_config && !_config->Looks.Ev->IsTerminated()) ShowScore(_userInfo.Score, _userInfo.Score);
}

void StageLeaderboardRow::ShowScore(uint32_t score, uint32_t widest) {
    using enum presentation::ProjectFontStyle;
    constexpr float ScoreMargin = 16, IconDistance = 30;
    const RaceLooks& looks = _config->Looks;
    _score->SetText(looks.FormatScore(score, _config->Board.StageGoal));
    _counterImageRt->SetAnchoredPosition(
        {-IconDistance - _score->PreferredWidth(), _counterImageRt->AnchoredPosition().y});

    // The name makes room for the widest score, not the current one, so its edge stays still while
    // the score counts. With a width of 40, paddings of 4 right and 6 left and an icon 20 wide,
    // the icon's inset is 16 + 44 = 60, and the name ends 70 before its default.
    float taken = _score->PreferredSizeOf(looks.FormatScore(widest, _config->Board.StageGoal)).x;
    if (_specialIcon) {
        taken += _specialIconPaddingToRight;
        _specialIcon->SetInsetAndSize(Edge::Right, ScoreMargin + taken, _specialIcon->Size().x);
        taken += _specialIcon->Size().x + _specialIconPaddingToLeft;
    }
    _username->GetRectangle()->SetOffsetMax(_defaultMaxOffset - Vec2{taken, 0});
    const bool isBold = IsOnPodium(_index);
    looks.ShowName(*_username, _userInfo.IsPlayer, _userInfo.Name, isBold ? SubheadlineBold : SubheadlineDefault,
                   isBold);
}

// A row that has finished keeps a crown on its way, whatever the other one's score is.
Tween::Pointer StageLeaderboardRow::CreatePlaceChangeAnimation(const PlaceChange& change) {
    // The incoming number is styled for its new place, while _index keeps the old one until the
    // next fill.
    StyleRankText(_rank->RankTextAnimated(), change.Place);
    return _rank->CreateRankAlphaChangeAnimation(change.Place, LookAt(change.Place), change.IsDistant);
}

// ---- In maintenance ----

void StageLeaderboardRow::ShowPopover() {
    if (!_popoverTemplate) return;
    GetNode()->SetAsLastSibling();
    if (!_popover) {
        _popover = _popoverTemplate->Instantiate<LeaderboardPlayerEntryPopover>(GetNode());
        _popover->GetRectangle()->SetAnchoredPosition({_username->GetRectangle()->OffsetMin().x + _popoverOffset, 0});
        _config->Looks.Bind(*_popover->GetNode());
    }
    _popover->SetState(true);
}

void StageLeaderboardRow::HidePopover() {
    if (_popover) _popover->SetState(false);
}

}  // namespace vellicor::postcardleaderboards

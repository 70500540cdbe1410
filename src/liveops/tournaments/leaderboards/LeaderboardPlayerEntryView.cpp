/*
 * Fills one leaderboard row from the shared config and one user's data, and lays its parts out
 * from the right edge. ConfigureEntryView stores the data, makes or removes the optional parts and
 * then calls UpdateLayout, which depends on the parts that are there and their widths. It has to
 * run before SetScore, ApplyThemed or a place change animation, because these lead to the config
 * and the user without a null check. _hasGiftToReceive describes the configured place, while the
 * gift's own active state can change during a place change.
 */
#include "liveops/tournaments/leaderboards/LeaderboardPlayerEntryView.h"

#include "liveops/leaderboards/RankList.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsAvatarController.h"
#include "liveops/tournaments/content/TournamentsNicknameProvider.h"
#include "liveops/tournaments/controls/TournamentsTextUtils.h"
#include "liveops/tournaments/leaderboards/PlayerEntryFontsProvider.h"
#include "liveops/tournaments/leaderboards/TournamentsLeaderboardsScreenView.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"

namespace vellicor::tournaments {

namespace {

std::optional<leaderboards::RankLook> LookOf(const RankData* rank) {
    return rank ? std::optional(leaderboards::RankLook{rank->RankSprite, rank->Color}) : std::nullopt;
}

// Puts a part's right edge at a distance from the row's, and returns the part's width.
float PlaceFromRight(const Component& part, float distance) {
    Rectangle& place = *part.GetRectangle();
    place.SetInsetAndSize(Edge::Right, distance, place.Size().x);
    return place.Size().x;
}

}  // namespace

void LeaderboardPlayerEntryChangeNicknameButton::OnCreated() {
    _button->Clicked.AddCall(
        this, [] { TournamentsController::Instance()->NicknameProvider->OnChangeNicknameButtonClicked(); });
}

// The button is stretched over the full height, so its size delta counts from there: an offset of
// -10 makes it 20 units taller than its parent.
void LeaderboardPlayerEntryChangeNicknameButton::SetButtonWidth(float width) {
    _button->GetRectangle()->SetSizeDelta({width, -2 * _buttonOffsetY});
}

// ---- Binding ----

void LeaderboardPlayerEntryView::ConfigureEntryView(std::shared_ptr<const PlayerEntryConfig> config, int index,
                                                    std::shared_ptr<const LeaderboardUserData> userInfo,
                                                    bool hasDivider) {
    // A null config marks the first call. The special icon is set up only then, and the row keeps
    // it when it is filled again.
    const bool isFirst = !_config;
    _config = std::move(config);
    _index = index;
    _userInfo = std::move(userInfo);
    if (isFirst) ShowSpecialIcon();
    ShowRank();
    ShowScore();
    ShowAvatar();
    ShowGift(index);
    // This is read after ShowGift, which decides whether the gift is active, and it then stays as
    // it is until the next call.
    _hasGiftToReceive = _gift && _gift->IsShown();
    ShowChangeNicknameButton();
    UpdateLayout();
    _highlighter->SetActive(IsPlayer());
    _divider->GetNode()->SetActive(hasDivider);
    ApplyThemed();
}

void LeaderboardPlayerEntryView::ShowSpecialIcon() {
    const SpecialIcon icon = _config->Controller->UiController->GetSpecialIconSprite(true);
    const float size = icon.Type == SpecialIconType::Cup ? _sizeCup : _sizeStar;
    _specialIcon->GetNode()->SetActive(icon.Type != SpecialIconType::None);
    _specialIcon->SetSprite(icon.Sprite);
    _specialIcon->GetRectangle()->SetSize({size, size});
}

void LeaderboardPlayerEntryView::ShowRank() {
    const RankData* rank = _config->RankAt(_index);
    _rank->SetState(_index, LookOf(rank));
    PlayerEntryFontsProvider::ApplyTmpFont(_rank->RankText(), IsPlayer() || rank);
    PlayerEntryFontsProvider::ApplyTmpFont(*_score, IsHighlighted());
    _config->Controller->FontsProvider->ApplyNameFont(*_username, IsHighlighted());
    if (!_tint) return;
    // The default tint is Clear, with an alpha of 0, so a trophy without a tint leaves the graphic
    // hidden. The player's row goes without a tint as well.
    const bool isTinted = rank && rank->Tint.a > 0 && !IsPlayer();
    _tint->GetNode()->SetActive(isTinted);
    if (isTinted) _tint->SetColor(rank->Tint);
}

void LeaderboardPlayerEntryView::ShowScore() {
    // Once SetScore has been called, its value wins over the user's own score.
    _score->SetText(PlayerEntryConfig::FormatScore(_manualScore ? _manualScore->Current : _userInfo->GetActualScore()));
}

void LeaderboardPlayerEntryView::SetScore(int scoreCurrent, int scoreMax) {
    _manualScore = {scoreCurrent, scoreMax};
    ShowScore();
    UpdateLayout();
}

void LeaderboardPlayerEntryView::ShowAvatar() {
    TournamentsAvatarController& avatars = *_config->Controller->AvatarController;
    const std::shared_ptr<Template> avatarTemplate = avatars.GetAvatarViewTemplate();
    if (!avatarTemplate && _avatarView) _avatarView->GetNode()->Destroy();
    if (!avatarTemplate) return;
    if (!_avatarView) {
        _avatarView = avatarTemplate->Instantiate<PlayerAvatarView>(GetNode());
        Rectangle& place = *_avatarView->GetRectangle();
        place.SetAnchors({0, 0.5f}, {0, 0.5f});
        place.SetPivot({0, 0.5f});
        place.SetAnchoredPosition({_defaultMinOffset.x, 0});
    }
    const std::string& name = _userInfo->Name();
    // Init puts the default picture in place before the load starts, so that it can't overwrite a
    // picture that arrives at once.
    _avatarView->Init(avatars.GetUserStage(name, IsPlayer()), avatars.GetDefaultAvatarSprite(), IsPlayer());
    avatars.LoadAvatar(name, IsPlayer(), _userInfo->AvatarId(), this, [this, user = _userInfo](const auto& sprite) {
        // The row may show another user by the time the picture arrives. The captured pointer is
        // compared with the current one, and a picture for an earlier user is dropped.
        if (_avatarView && user == _userInfo) _avatarView->SetAvatar(sprite, IsPlayer());
    });
}

void LeaderboardPlayerEntryView::ShowGift(int place) {
    const auto reward = _config->Controller->AvatarController->TryGetAvatarToReceiveForUser(_userInfo->Type(), place);
    if (!reward || !_giftTemplate) {
        if (_gift) _gift->SetState(false);
        return;
    }
    const Ref screen = _config->ScreenView;
    if (!_gift) {
        _gift = _giftTemplate->Instantiate<LeaderboardPlayerEntryGift>(GetNode());
        _gift->BeforePopover = WhileAlive(screen, &TournamentsLeaderboardsScreenView::HidePopovers);
    }
    const RankData* rank = _config->RankAt(place);
    // The gift is made active before it gets its avatar id, since a failed load is tried again
    // only while the gift is active.
    _gift->SetState(true);
    _gift->SetAvatarId(reward->Id);
    _gift->SetMedalId(rank ? rank->MedalId : 0);
    // Ahead of a promotion the gift is transparent but still active, so UpdateLayout keeps its
    // room for the flight. A gift whose picture isn't loaded yet stays visible.
    const bool waitsForFlight = screen->IsPromotionAhead() && _gift->GetAvatarSprite();
    _gift->SetAlpha(waitsForFlight ? 0 : 1);
}

void LeaderboardPlayerEntryView::ShowChangeNicknameButton() {
    const bool hasButton =
        _changeNicknameButtonTemplate && IsPlayer() && _config->Controller->NicknameProvider->CanChangeNickname();
    if (!hasButton && _changeNicknameButton) _changeNicknameButton->GetNode()->Destroy();
    if (!hasButton || _changeNicknameButton) return;
    _changeNicknameButton =
        _changeNicknameButtonTemplate->Instantiate<LeaderboardPlayerEntryChangeNicknameButton>(GetNode());
}

void LeaderboardPlayerEntryView::ApplyThemed() {
    _username->SetColor(TitleColor());
    _score->SetColor(TitleColor());
    _selector->SetColor(_config->Theme.Selector);
    _divider->SetColor(_config->Theme.Divider);
    // A place with a trophy keeps the number colour that it got from its RankData in ShowRank.
    if (!IsRanked()) _rank->RankText().SetColor(TitleColor());
}

// ---- Layout ----

void LeaderboardPlayerEntryView::UpdateLayout() {
    // With a manual score the room is measured for its maximum, so the name doesn't shift while
    // the current score grows.
    const float scoreWidth = _manualScore ? _score->PreferredSizeOf(PlayerEntryConfig::FormatScore(_manualScore->Max)).x
                                          : _score->PreferredWidth();
    // The distance from the row's right edge to the score's left edge. A score 50 wide at x = -16
    // gives 50 + 16 = 66.
    const float scoreEnd = scoreWidth - _score->GetRectangle()->AnchoredPosition().x;
    float parts = 0;  // the width of all that stands between the name and the score
    if (_specialIcon->GetNode()->ActiveSelf()) {
        parts += _specialIconPaddingToRight;
        // With a scoreEnd of 66, a right padding of 4, a width of 20 and a left padding of 6, the
        // icon stands 70 from the edge and parts becomes 4 + 20 + 6 = 30.
        parts += PlaceFromRight(*_specialIcon, scoreEnd + parts) + _specialIconPaddingToLeft;
    }
    const bool hasGift = _gift && _gift->IsShown();
    if (hasGift) {
        parts += _giftPaddingToRight;
        parts += PlaceFromRight(*_gift, scoreEnd + parts);
    }
    const float buttonDistance = scoreEnd + parts + _buttonChangeNicknamePaddingToRight;
    const float buttonWidth = _changeNicknameButton ? _changeNicknameButton->GetRectangle()->Size().x : 0;
    if (_changeNicknameButton) parts += buttonWidth + _buttonChangeNicknamePaddingToRight;
    if (hasGift || _changeNicknameButton) parts += _nicknamePaddingToRight;

    Rectangle& name = *_username->GetRectangle();
    const float avatarWidth = _avatarView ? _avatarView->GetRectangle()->Size().x + _avatarPaddingToRight : 0;
    name.SetOffsetMin(_defaultMinOffset + Vec2{avatarWidth, 0});
    name.SetOffsetMax(_defaultMaxOffset - Vec2{scoreWidth + parts, 0});
    // FormatName cuts the text to the label's width, so both offsets have to be set before it.
    _username->SetText(_config->FormatName(*_username, *_userInfo));
    if (!_changeNicknameButton) return;

    // The button follows the name, and stops short of the gift and the icon.
    const float nameWidth =
        std::min(TournamentsTextUtils::GetTextWidth(_username.Get(), _username->GetText()), name.Size().x);
    // A short name leaves free space in its label, and the button moves left by that much. With a
    // label of 200 and a text of 120 it moves by 80.
    PlaceFromRight(*_changeNicknameButton, buttonDistance + name.Size().x - nameWidth);
    // The touch area reaches left from the button over the gap and the name: 24 + 8 + 120 gives
    // 152.
    _changeNicknameButton->SetButtonWidth(buttonWidth + _nicknamePaddingToRight + nameWidth);
}

void LeaderboardPlayerEntryView::OnResized() {
    // A resize can come before the row has a user, and UpdateLayout would then read a null
    // pointer.
    if (_userInfo) UpdateLayout();
}

// ---- A change of place ----

Tween::Pointer LeaderboardPlayerEntryView::CreatePlaceChangeAnimation(const PlaceChange& change) {
    // The cast is unchecked, so SwapsWith has to be null or a row of this class.
    const auto* other = static_cast<const LeaderboardPlayerEntryView*>(change.SwapsWith);
    // A row that takes over the gift of the row it swaps with fades it in from zero, as a distant
    // move does.
    const bool takesGift = other && other->HasGiftToReceive() && !HasGiftToReceive();
    return Sequence::Make()
        ->Append(CreateGiftStateChangeAnimation(change.Place, change.IsDistant || takesGift))
        ->Join(CreateMedalStateChangeAnimation(change.Place, change.IsDistant));
}

Tween::Pointer LeaderboardPlayerEntryView::CreateGiftStateChangeAnimation(int newRank, bool fromZeroFade) {
    const bool newState =
        _config->Controller->AvatarController->TryGetAvatarToReceiveForUser(_userInfo->Type(), newRank).has_value();
    // A row that had no gift and moves to a place with one gets it here, already filled for the
    // new place. It is then switched off again, so that the animation is what reveals it and
    // newState differs from IsShown below.
    if (newState && !HasGiftToReceive()) {
        ShowGift(newRank);
        if (_gift) _gift->SetState(false);
    }
    // Null means that there is nothing to animate: the row has no gift, or its state stays the
    // same and no fade from zero is asked for.
    if (!_gift || (newState == _gift->IsShown() && !fromZeroFade)) return nullptr;
    return _gift->CreateGiftStateAnimation(newState, fromZeroFade,
                                           WhileAlive(this, &LeaderboardPlayerEntryView::UpdateLayout));
}

Tween::Pointer LeaderboardPlayerEntryView::CreateMedalStateChangeAnimation(int newRank, bool fromZeroFade) {
    const RankData* rank = _config->RankAt(newRank);
    PlayerEntryFontsProvider::ApplyTmpFont(_rank->RankTextAnimated(), rank != nullptr);
    _rank->RankTextAnimated().SetColor(TitleColor());
    return _rank->CreateRankAlphaChangeAnimation(newRank, LookOf(rank), fromZeroFade);
}

void LeaderboardPlayerEntryView::HidePopover() {
    if (_gift) _gift->HidePopover(true);
}

void LeaderboardPlayerEntryView::OnHide() {
    // A row that is being hidden closes its popover at once, without the fade that HidePopover
    // uses.
    if (_gift) _gift->HidePopover(false);
    if (_avatarView) _avatarView->OnHide();
}

}  // namespace vellicor::tournaments

/*
 * Fills the blocks between title and buttons with the item's sprite, texts and reward count, and
 * works out their heights. Setup keeps the manager, lets the block configure itself and only then
 * asks for its height, because measured texts and the composite's sum are ready only after that
 * step. The composite runs the same Setup on its child parts and adds up their heights.
 */
#include "engagement/rewarded/RewardedPopupContent.h"

#include <algorithm>

#include "ui/cards/CardTools.h"
#include "ui/controls/TextPill.h"

namespace vellicor::engagement {

namespace {

void ShowAtNativeSize(Image& icon, const RewardedItem& item) {
    icon.SetSprite(item.Sprite);
    icon.SetNativeSize();
}

void SetAnchoredHeight(Rectangle& rectangle, float y) {
    rectangle.SetAnchoredPosition({rectangle.AnchoredPosition().x, y});
}

std::string LocalizedCount(const RewardedManager& manager) {
    return RewardedManager::GetTextLocalized(RewardedLocalizationKeys::RewardsCountMask, manager.CountRewards());
}

}  // namespace

void ShowRewardedText(Text& label, const std::string& key) {
    ui::PrepareFont(label);
    ui::cards::ShowWrappedText(label, RewardedManager::GetTextLocalized(key));
}

void RewardedPopupContentBase::Setup(RewardedManager* manager, const std::shared_ptr<Object>&) {
    Manager = manager;
    ConfigureUi();
    // A width delta of 0 leaves the width to the anchors: stretched across the parent, the block
    // is as wide as the parent.
    GetRectangle()->SetSizeDelta({0, GetHeight()});
}

void RewardedCounter::Show(const std::string& amount, bool fitsWidth) const {
    Root->GetNode()->SetActive(true);
    ui::PrepareFont(*Label);
    Label->SetText(amount);
    // The text must be set before it is measured. With the defaults, a text 30 wide gives 46, and
    // one 10 wide gives 38, since 26 is below the minimum.
    if (fitsWidth) Root->SetWidth(std::max(MinWidth, Label->PreferredWidth() + Offsets));
}

void RewardedPopupContentComposite::ConfigureUi() {
    const auto parts = GetNode()->GetAllInChildren<RewardedPopupContentPart>();
    const float gap = Item().IsBottomPopup ? _innerOffsetBottomContent : _innerOffset;
    _height = 0;
    // With the default sizes, a counted sprite and a text 40 high in a centred popup give 32 + 125
    // + 24 + 40 + 32 = 253, and the parts' tops stand at -32 and -181.
    for (RewardedPopupContentPart* part : parts) {
        Rectangle& rectangle = *part->GetRectangle();
        rectangle.SetAnchors({0, 1}, {1, 1});
        rectangle.SetPivot({0.5f, 1});
        // The part takes its full width before Setup, which may wrap text to it. Setup in turn
        // precedes the offsets, because they reach the item through the part's manager.
        rectangle.SetSizeDelta({});
        part->Setup(Manager.Get(), nullptr);
        _height += part == parts.front() ? part->GetOffsetTop() : gap;
        rectangle.SetAnchoredPosition({0, -_height});
        _height += part->GetHeight();
    }
    if (!parts.empty()) _height += parts.back()->GetOffsetBottom();
}

void RewardedPopupContentPartSprite::ConfigureUi() {
    const RewardedItem& item = Item();
    _countedBackground->SetActive(item.ShowGraphicBackground || (item.WithCounter && !item.IsBottomPopup));
    // Both counters go off first, so that one from an earlier setup doesn't stay visible beside
    // the chosen one.
    _counter.Root->GetNode()->SetActive(false);
    _counterBottomContent.Root->GetNode()->SetActive(false);
    if (item.WithCounter) {
        const std::string amount =
            Manager->UseCountRewardsFormatted() ? Manager->CountRewardsFormatted() : LocalizedCount(*Manager);
        (item.IsBottomPopup ? _counterBottomContent : _counter).Show(amount, !item.IsBottomPopup);
    }
    ShowAtNativeSize(*_icon, item);
    if (item.IsBottomPopup) SetAnchoredHeight(*_icon->GetRectangle(), _iconPositionYBottomContent);
}

float RewardedPopupContentPartSprite::GetHeight() const {
    // A bottom popup follows the icon's height even if the item asks for a background.
    const bool isBare = Item().IsBottomPopup || (!Item().ShowGraphicBackground && !Item().WithCounter);
    return isBare ? _icon->PreferredHeight() : _countedHeight;
}

void RewardedPopupContentPartText::ConfigureUi() {
    ShowRewardedText(*_text, Item().DescriptionLocalizationKey);
}

void RewardedPopupContentNoAds::ConfigureUi() {
    const bool isBottom = Item().IsBottomPopup;
    _text->GetNode()->SetActive(isBottom);
    SetAnchoredHeight(*_iconContainer, isBottom ? -_bottomContentIconTopOffset : -_defaultIconOffsets);
    if (!isBottom) return;
    ShowRewardedText(*_text, RewardedLocalizationKeys::NoAdsTitle);
    SetAnchoredHeight(*_text->GetRectangle(), _bottomContentTextOffsets);
    // GetHeight reads this stored size instead of measuring the text again, so the minimum counts
    // there too.
    _text->GetRectangle()->SetHeight(std::max(_minTextHeight, _text->PreferredHeight()));
}

float RewardedPopupContentNoAds::GetHeight() const {
    if (!Item().IsBottomPopup) return _iconHeight + 2 * _defaultIconOffsets;
    // With the defaults and a text at its minimum height, this is 70 + 38 + 20 + 48 = 176; a
    // centred popup has 70 + 64 = 134.
    return _iconHeight + _bottomContentIconTopOffset + _text->GetRectangle()->Size().y + 2 * _bottomContentTextOffsets;
}

void RewardedPopupContentSprite::ConfigureUi() {
    ShowAtNativeSize(*_icon, Item());
}

void RewardedPopupContentSpriteCounted::ConfigureUi() {
    _counter.Show(LocalizedCount(*Manager), true);
    RewardedPopupContentSprite::ConfigureUi();
}

void RewardedPopupContentText::ConfigureUi() {
    ShowRewardedText(*_text, Item().DescriptionLocalizationKey);
}

}  // namespace vellicor::engagement

/*
 * Turns the size of the safe area into positions for the event screen. Each Arrange takes the
 * parts of fixed height off the room and shares the rest among the gaps by weight, through
 * GapOfWeightOne. On a tablet both configurators start from TabletLayoutSettings and adjust its
 * result; on a phone each has a formula of its own. Cards are placed from the top and the
 * paginator from the bottom, so the space between them is in no result: it is what the two sides
 * leave.
 */
#include "liveops/events/postcards/screen/ScreenLayout.h"

#include <algorithm>

namespace vellicor::postcards {

namespace {

// A negative freeHeight gives a negative gap, so a caller that must not have one limits the height
// first. Weights that add up to 0 give 0 instead of a division by zero.
float GapOfWeightOne(float freeHeight, float weights) {
    return weights > 0 ? freeHeight / weights : 0;
}

}  // namespace

// The phone branches of both configurators call this too. With the default offsets it gives 44 +
// 16 = 60, or 44 + 4 = 48 on a phone less than 330 wide.
float TabletLayoutSettings::AvatarBadgeTop(const LayoutRoom& room) const {
    constexpr float NarrowBelow = 330;
    return TopOffset +
           (room.IsTablet || room.Size.x >= NarrowBelow ? DefaultAvatarBadgeOffset : NarrowAvatarBadgeOffset);
}

ScreenLayout TabletLayoutSettings::Arrange(const LayoutRoom& room) const {
    const TabletSpacing& gaps = room.IsLandscape ? (room.IsThroughProgress ? LandscapeWallet : Landscape)
                                                 : (room.IsThroughProgress ? PortraitWallet : Portrait);
    const float card = room.Size.y * gaps.CardPercent;
    const float timerTop = TopOffset + gaps.TimerOffset;
    const float timerBottom = timerTop + (room.IsThroughProgress ? WalletHeight : Timer);
    // With the default Portrait of the screen without a widget, at a height of 1000, the timer
    // ends at 116 and the fixed parts take 762. The other 238 over a weight of 4 make a unit of
    // 59.5, so the cards start at 211.5 and the button stands 119 above the bottom.
    const float unit = GapOfWeightOne(
        room.Size.y - (timerBottom + CardHeader + card + gaps.PaginatorSpace + Paginator + Button),
        gaps.TopSpacePercent + gaps.AfterWidgetPercent + gaps.MiddleSpacePercent + gaps.BottomSpacePercent);
    const float headerTop = timerBottom + gaps.TopSpacePercent * unit;
    return {.CardSize = card,
            .CardsTop = headerTop + CardHeader + gaps.AfterWidgetPercent * unit,
            .AvatarBadgeTop = AvatarBadgeTop(room),
            .TimerTop = timerTop,
            .PaginatorBottom = (gaps.MiddleSpacePercent + gaps.BottomSpacePercent) * unit + Button,
            .ButtonBottom = gaps.BottomSpacePercent * unit,
            .WidgetTop = headerTop};
}

ScreenLayout PostcardEventScreenDynamicConfiguratorSettings::Arrange(const LayoutRoom& room) const {
    const bool hasWallet = room.IsThroughProgress;
    if (room.IsTablet) {
        ScreenLayout layout = Tablet.Arrange(room);
        // The paginator is placed from the bottom and stays put, so the 12 units come out of the
        // space under the card: 28 becomes 16 in portrait.
        if (hasWallet) layout.CardsTop += Tablet.Timer - Tablet.WalletHeight;  // the cards keep the timer's distance
        return layout;
    }
    const float card = room.Size.x - 2 * PhoneConstCardXOffset;
    const float top = hasWallet ? PhoneConstWalletTopOffset + PhoneConstWalletHeight : PhoneConstTopOffset;
    // Without a wallet this strip is the room under the button; with one, the weight belowButton
    // provides it instead.
    const float shift = hasWallet ? 0 : static_cast<float>(RoundToInt(room.Size.y * PhoneDynamicBottomShiftPercent));
    const float aboveCard = hasWallet ? PhoneDynamicTopSpacePercentWallet : PhoneDynamicTopSpacePercent;
    const float aboveButton = hasWallet ? PhoneDynamicBeforeButtonsPercentWallet : PhoneDynamicBottomSpacePercent;
    const float belowButton = hasWallet ? PhoneDynamicAfterButtonsPercentWallet : 0;

    const float free =
        room.Size.y - shift - (top + PhoneConstCardHeader + card + PhoneConstPaginator + PhoneConstButton);
    // The space between card and paginator takes up to PhoneDynamicMiddleSpaceMax before the other
    // gaps get anything, and this keeps the unit from going below 0. On 390 x 800 without a
    // wallet, free is 214, 24 of it stays in the middle, and 190 / 2.5 makes a unit of 76.
    const float unit =
        GapOfWeightOne(free - std::min(free, PhoneDynamicMiddleSpaceMax), aboveCard + aboveButton + belowButton);
    ScreenLayout layout{.CardSize = card,
                        .CardsTop = top + aboveCard * unit + PhoneConstCardHeader,
                        .AvatarBadgeTop = Tablet.AvatarBadgeTop(room),
                        .PaginatorBottom = shift + (aboveButton + belowButton) * unit + PhoneConstButton,
                        .ButtonBottom = shift + belowButton * unit};
    if (hasWallet) {
        layout.TimerTop = PhoneConstWalletTopOffset;
        layout.TimerHeight = PhoneConstWalletHeight;
    }
    return layout;
}

ScreenLayout PostcardsLeaderboardsEventScreenDynamicConfiguratorSettings::Arrange(const LayoutRoom& room) const {
    constexpr float NarrowBelow = 360;
    if (room.IsTablet) {
        ScreenLayout layout = Tablet.Arrange(room);
        layout.WidgetSize = {ConstMaxWidgetWidth, Tablet.CardHeader};
        return layout;
    }
    const bool hasWallet = room.IsThroughProgress;
    const float top = hasWallet ? PhoneConstTopOffsetWallet : PhoneConstTopOffset;
    const float aboveWidget =
        hasWallet ? PhoneDynamicTopSpacePercentWallet : PhoneDynamicBetweenTimerAndWidgetSpacePercent;
    const float aboveCard =
        hasWallet ? PhoneDynamicAfterWidgetPercentWallet : PhoneDynamicBetweenWidgetCardsSpacePercent;
    const float belowPaginator = PhoneDynamicBottomSpacePercent + PhoneDynamicUnderButtonsSpacePercent;
    const float weights = aboveWidget + aboveCard + belowPaginator;
    const float gap =
        room.Size.x < NarrowBelow ? PhoneConstBeforePaginatorMinHeight : PhoneConstBeforePaginatorMaxHeight;

    const float forCardAndGaps =
        room.Size.y - (top + PhoneWidgetHeight + gap + PhoneConstPaginatorHeight + PhoneConstButton);
    // The card is as wide as the screen allows unless that would press the unit below
    // PhoneConstMinimumX. On 390 x 600 without a wallet 347 is left for card and gaps, so the card
    // gets 347 - 8 * 5 = 307 instead of 350, and the unit is exactly 8.
    const float card = std::min(room.Size.x - 2 * PhoneConstCardXOffset, forCardAndGaps - PhoneConstMinimumX * weights);
    const float unit = GapOfWeightOne(forCardAndGaps - card, weights);
    // The upper limit is applied last and so wins over the lower one. A width of 390 gives 343,
    // and 320 gives 304.
    const float widgetWidth =
        std::min(std::max(room.Size.x - 2 * PhoneConstWidgetPadding, PhoneConstMinWidgetWidth), ConstMaxWidgetWidth);
    return {.CardSize = card,
            .CardsTop = top + PhoneWidgetHeight + (aboveWidget + aboveCard) * unit,
            .AvatarBadgeTop = Tablet.AvatarBadgeTop(room),
            .PaginatorBottom = belowPaginator * unit + PhoneConstButton,
            .ButtonBottom = PhoneDynamicUnderButtonsSpacePercent * unit,
            .WidgetTop = top + aboveWidget * unit,
            .WidgetSize = {widgetWidth, PhoneWidgetHeight}};
}

}  // namespace vellicor::postcards

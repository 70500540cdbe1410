#pragma once

#include <optional>

#include "engine/Math.h"
#include "engine/Namespaces.h"

// How the event screen shares its height out. The two event types have formulas and constants of their own. Lengths are
// canvas units; a "percent" is the weight of a gap among the others, unless it is said to be a part of the height.
namespace vellicor::postcards {

struct LayoutRoom {
    Vec2 Size;  // of the safe area
    bool IsTablet = false, IsLandscape = false;
    bool IsThroughProgress = false;  // there is a wallet
};

struct ScreenLayout {
    float CardSize = 0;
    float CardsTop = 0, AvatarBadgeTop = 0;  // from the top down
    std::optional<float> TimerTop;           // also of the wallet; without it they stay where the template has them
    std::optional<float> TimerHeight;
    float PaginatorBottom = 0, ButtonBottom = 0;  // from the bottom up
    float WidgetTop = 0;                          // of the leaderboard's widget, if there is one
    Vec2 WidgetSize;
};

// For one way of holding a tablet, with or without the wallet.
struct TabletSpacing {
    static void Describe(auto& fields) {
        fields.template Class<TabletSpacing>();
        fields("timerOffset", &TabletSpacing::TimerOffset);
        fields("paginatorSpace", &TabletSpacing::PaginatorSpace);
        fields("topSpacePercent", &TabletSpacing::TopSpacePercent);
        fields("afterWidgetPercent", &TabletSpacing::AfterWidgetPercent);
        fields("middleSpacePercent", &TabletSpacing::MiddleSpacePercent);
        fields("bottomSpacePercent", &TabletSpacing::BottomSpacePercent);
        fields("cardPercent", &TabletSpacing::CardPercent);
    }
    float TimerOffset = 0, PaginatorSpace = 0;
    float TopSpacePercent = 1, AfterWidgetPercent = 0, MiddleSpacePercent = 1, BottomSpacePercent = 2;
    float CardPercent = 0.5f;  // a part of the height
};

struct TabletLayoutSettings {
    static void Describe(auto& fields) {
        using Self = TabletLayoutSettings;
        fields.template Class<Self>();
        fields("topOffset", &Self::TopOffset);
        fields("timer", &Self::Timer);
        fields("walletHeight", &Self::WalletHeight);
        fields("cardHeader", &Self::CardHeader);
        fields("paginator", &Self::Paginator);
        fields("button", &Self::Button);
        fields("portrait", &Self::Portrait);
        fields("portraitWallet", &Self::PortraitWallet);
        fields("landscape", &Self::Landscape);
        fields("landscapeWallet", &Self::LandscapeWallet);
        fields("defaultAvatarBadgeOffset", &Self::DefaultAvatarBadgeOffset);
        fields("narrowAvatarBadgeOffset", &Self::NarrowAvatarBadgeOffset);
    }
    float TopOffset = 44, Timer = 48, WalletHeight = 36;
    float CardHeader = 36;  // it holds the card's counter, or the leaderboard's widget
    float Paginator = 20, Button = 50;
    TabletSpacing Portrait, PortraitWallet, Landscape, LandscapeWallet;
    float DefaultAvatarBadgeOffset = 16, NarrowAvatarBadgeOffset = 4;  // below the top offset, on phones too

    ScreenLayout Arrange(const LayoutRoom& room) const;
    float AvatarBadgeTop(const LayoutRoom& room) const;
};

struct PostcardEventScreenDynamicConfiguratorSettings {
    static void Describe(auto& fields) {
        using Self = PostcardEventScreenDynamicConfiguratorSettings;
        fields.template Class<Self>();
        fields("phoneConstTopOffset", &Self::PhoneConstTopOffset);
        fields("phoneConstCardHeader", &Self::PhoneConstCardHeader);
        fields("phoneConstPaginator", &Self::PhoneConstPaginator);
        fields("phoneConstButton", &Self::PhoneConstButton);
        fields("phoneConstCardXOffset", &Self::PhoneConstCardXOffset);
        fields("phoneDynamicMiddleSpaceMax", &Self::PhoneDynamicMiddleSpaceMax);
        fields("phoneDynamicTopSpacePercent", &Self::PhoneDynamicTopSpacePercent);
        fields("phoneDynamicBottomSpacePercent", &Self::PhoneDynamicBottomSpacePercent);
        fields("phoneDynamicBottomShiftPercent", &Self::PhoneDynamicBottomShiftPercent);
        fields("phoneConstWalletTopOffset", &Self::PhoneConstWalletTopOffset);
        fields("phoneConstWalletHeight", &Self::PhoneConstWalletHeight);
        fields("phoneDynamicTopSpacePercentWallet", &Self::PhoneDynamicTopSpacePercentWallet);
        fields("phoneDynamicBeforeButtonsPercentWallet", &Self::PhoneDynamicBeforeButtonsPercentWallet);
        fields("phoneDynamicAfterButtonsPercentWallet", &Self::PhoneDynamicAfterButtonsPercentWallet);
        fields("tablet", &Self::Tablet);
    }
    float PhoneConstTopOffset = 82, PhoneConstCardHeader = 36, PhoneConstPaginator = 20, PhoneConstButton = 50;
    float PhoneConstCardXOffset = 16;
    float PhoneDynamicMiddleSpaceMax = 24;  // between the card and the dots
    float PhoneDynamicTopSpacePercent = 1, PhoneDynamicBottomSpacePercent = 1.5f;
    float PhoneDynamicBottomShiftPercent = 0.05f;  // the part of the height that stays free below the button
    float PhoneConstWalletTopOffset = 52, PhoneConstWalletHeight = 36;
    float PhoneDynamicTopSpacePercentWallet = 2;
    float PhoneDynamicBeforeButtonsPercentWallet = 2, PhoneDynamicAfterButtonsPercentWallet = 1;
    TabletLayoutSettings Tablet{.Portrait = {.TimerOffset = 24, .PaginatorSpace = 40},
                                .PortraitWallet = {.TimerOffset = 16, .PaginatorSpace = 28},
                                .Landscape = {.TimerOffset = 16, .PaginatorSpace = 16, .CardPercent = 0.55f},
                                .LandscapeWallet = {.TimerOffset = 12, .PaginatorSpace = 16, .CardPercent = 0.55f}};

    ScreenLayout Arrange(const LayoutRoom& room) const;
};

// The leaderboard's widget lies between the timer and the cards.
struct PostcardsLeaderboardsEventScreenDynamicConfiguratorSettings {
    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsEventScreenDynamicConfiguratorSettings;
        fields.template Class<Self>();
        fields("phoneConstTopOffset", &Self::PhoneConstTopOffset);
        fields("phoneConstTopOffsetWallet", &Self::PhoneConstTopOffsetWallet);
        fields("phoneWidgetHeight", &Self::PhoneWidgetHeight);
        fields("phoneConstPaginatorHeight", &Self::PhoneConstPaginatorHeight);
        fields("phoneConstButton", &Self::PhoneConstButton);
        fields("phoneConstCardXOffset", &Self::PhoneConstCardXOffset);
        fields("phoneConstBeforePaginatorMinHeight", &Self::PhoneConstBeforePaginatorMinHeight);
        fields("phoneConstBeforePaginatorMaxHeight", &Self::PhoneConstBeforePaginatorMaxHeight);
        fields("phoneConstMinimumX", &Self::PhoneConstMinimumX);
        fields("phoneDynamicBetweenTimerAndWidgetSpacePercent", &Self::PhoneDynamicBetweenTimerAndWidgetSpacePercent);
        fields("phoneDynamicBetweenWidgetCardsSpacePercent", &Self::PhoneDynamicBetweenWidgetCardsSpacePercent);
        fields("phoneDynamicTopSpacePercentWallet", &Self::PhoneDynamicTopSpacePercentWallet);
        fields("phoneDynamicAfterWidgetPercentWallet", &Self::PhoneDynamicAfterWidgetPercentWallet);
        fields("phoneDynamicBottomSpacePercent", &Self::PhoneDynamicBottomSpacePercent);
        fields("phoneDynamicUnderButtonsSpacePercent", &Self::PhoneDynamicUnderButtonsSpacePercent);
        fields("phoneConstWidgetPadding", &Self::PhoneConstWidgetPadding);
        fields("phoneConstMinWidgetWidth", &Self::PhoneConstMinWidgetWidth);
        fields("constMaxWidgetWidth", &Self::ConstMaxWidgetWidth);
        fields("tablet", &Self::Tablet);
    }
    float PhoneConstTopOffset = 72, PhoneConstTopOffsetWallet = 80;
    float PhoneWidgetHeight = 103, PhoneConstPaginatorHeight = 20, PhoneConstButton = 50;
    float PhoneConstCardXOffset = 20;
    float PhoneConstBeforePaginatorMinHeight = 4, PhoneConstBeforePaginatorMaxHeight = 8;  // narrow phones, the others
    float PhoneConstMinimumX = 8;  // the least gap of weight 1; the card shrinks to keep it
    float PhoneDynamicBetweenTimerAndWidgetSpacePercent = 1.5f, PhoneDynamicBetweenWidgetCardsSpacePercent = 1.5f;
    float PhoneDynamicTopSpacePercentWallet = 1, PhoneDynamicAfterWidgetPercentWallet = 1;
    float PhoneDynamicBottomSpacePercent = 1, PhoneDynamicUnderButtonsSpacePercent = 1;
    float PhoneConstWidgetPadding = 16, PhoneConstMinWidgetWidth = 304, ConstMaxWidgetWidth = 343;
    TabletLayoutSettings Tablet{.Timer = 30,
                                .CardHeader = 103,
                                .Portrait = {0, 40, 1, 1, 1, 2},
                                .PortraitWallet = {16, 16, 1, 1, 1, 2},
                                .Landscape = {0, 16, 1, 1, 1.5f, 1.5f},
                                .LandscapeWallet = {12, 12, 0.5f, 0.5f, 1, 1}};

    ScreenLayout Arrange(const LayoutRoom& room) const;
};

}  // namespace vellicor::postcards

/*
 * Declares a layout provider that wraps another one: each override either passes on the wrapped
 * layout's answer or builds one from the deck's values.
 */
#pragma once

#include "game/window/GameScreenLayout.h"
#include "variants/deck/DeckParamsControllerInitializationData.h"

namespace vellicor::variants {

// Makes room on the game screen for the configured deck. The tutorial keeps the usual layout.
class DeckParamsGameScreenLayoutProvider : public game::OverrideGameScreenLayoutProvider {
public:
    // The default provider goes to the base class, which the overrides call through Usual.
    DeckParamsGameScreenLayoutProvider(std::shared_ptr<IGameScreenLayoutProvider> defaultProvider,
                                       const DeckParamsControllerInitializationData& data)
        : OverrideGameScreenLayoutProvider(std::move(defaultProvider)), _data(data) {}

    ui::LayoutElementSettings TopBoardEmptySpace(levels::LevelModel& level) override;
    ui::LayoutElementSettings BottomBoardEmptySpace(levels::LevelModel& level) override;
    ui::LayoutElementSettings Scroll(levels::LevelModel& level) override;
    ui::RectTransformSettings ScrollExtraTouchZoneTop(levels::LevelModel& level) override;
    ui::RectTransformSettings ScrollExtraTouchZoneBottom(levels::LevelModel& level) override;
    ui::LayoutElementSettings ScrollPaddingTop(levels::LevelModel& level) override;
    ui::LayoutElementSettings ScrollSafeArea(levels::LevelModel& level) override;
    ui::LayoutElementSettings BannerEmptySpace(levels::LevelModel& level) override;

private:
    using Usual = OverrideGameScreenLayoutProvider;

    // Both this and the padding can change when the device is turned, so their results shouldn't
    // be kept.
    float DeckHeight() const;
    float TopPadding() const;
    ui::RectTransformSettings TouchZone(float edge) const;  // 0 is below the deck, 1 above it

    // A copy that stays the same, so an updated configuration needs a new provider in place of
    // this one.
    const DeckParamsControllerInitializationData _data;
};

}  // namespace vellicor::variants

/*
 * Replaces parts of the usual game screen layout so that the deck, its touch zones and the gaps
 * around it fit the configured values. The deck's height and top padding are worked out in one
 * place each, which keeps the scroll, the safe area and the touch zones in agreement. The
 * overrides compute their result at each call, so it depends on how the device is held at that
 * moment. In a tutorial they return what the usual layout gives.
 */
#include "variants/deck/DeckParamsGameScreenLayoutProvider.h"

#include <algorithm>

#include "core/screen/ScreenUtils.h"
#include "levels/model/LevelModel.h"
#include "variants/layout/WithHeight.h"

namespace vellicor::variants {

using ui::LayoutElementSettings, ui::RectTransformSettings;

namespace {

// Only ever raises the two heights: with 21 asked for, 10 becomes 21 and 30 stays.
LayoutElementSettings AtLeast(LayoutElementSettings element, float height) {
    element.MinHeight = std::max(element.MinHeight, height);
    element.PreferredHeight = std::max(element.PreferredHeight, height);
    return element;
}

}  // namespace

float DeckParamsGameScreenLayoutProvider::DeckHeight() const {
    // A single row of tiles ignores the configured height because its cells are fixed too: 123 on
    // a phone holds a cell of 84, and 90 on a landscape tablet one of 56.
    return _data.HasOneRowOfTiles() ? ByDevice(123, 132, 90) : _data.CurrentSizes().DeckHeight;
}

float DeckParamsGameScreenLayoutProvider::TopPadding() const {
    return _data.HasTwoRows() ? ByDevice(4, 0, 1) : 0;
}

// Covers what the deck lacks to reach the wanted size, half on each side: a zone of 200 around a
// deck of 80 gives 60 above and 60 below. A deck that is already higher gives 0 instead of a
// negative size. The pivot is opposite to the edge, so the zone grows away from the deck and not
// over it.
RectTransformSettings DeckParamsGameScreenLayoutProvider::TouchZone(float edge) const {
    return {.AnchorMin = {0, edge},
            .AnchorMax = {1, edge},
            .Pivot = {0.5f, 1 - edge},
            .SizeDelta = {0, std::max(_data.TouchZoneSize - DeckHeight(), 0.0f) / 2}};
}

LayoutElementSettings DeckParamsGameScreenLayoutProvider::TopBoardEmptySpace(levels::LevelModel& level) {
    const bool needsRoom = _data.HasTiles() && level.Data->Type == levels::LevelType::TodaysGoals;
    const LayoutElementSettings usual = Usual::TopBoardEmptySpace(level);
    return needsRoom && !level.Data->IsTutorial() ? AtLeast(usual, ByDevice(0, 20, 15)) : usual;
}

LayoutElementSettings DeckParamsGameScreenLayoutProvider::BottomBoardEmptySpace(levels::LevelModel& level) {
    const LayoutElementSettings usual = Usual::BottomBoardEmptySpace(level);
    if (level.Data->IsTutorial()) return usual;
    // Tiles come first, so two rows of tiles get 21, not 8.
    if (_data.HasTiles()) return AtLeast(usual, 21);
    return _data.HasTwoRows() ? AtLeast(usual, 8) : usual;
}

LayoutElementSettings DeckParamsGameScreenLayoutProvider::Scroll(levels::LevelModel& level) {
    return level.Data->IsTutorial() ? Usual::Scroll(level) : WithHeight({}, DeckHeight());
}

RectTransformSettings DeckParamsGameScreenLayoutProvider::ScrollExtraTouchZoneTop(levels::LevelModel& level) {
    return level.Data->IsTutorial() ? Usual::ScrollExtraTouchZoneTop(level) : TouchZone(1);
}

RectTransformSettings DeckParamsGameScreenLayoutProvider::ScrollExtraTouchZoneBottom(levels::LevelModel& level) {
    return level.Data->IsTutorial() ? Usual::ScrollExtraTouchZoneBottom(level) : TouchZone(0);
}

LayoutElementSettings DeckParamsGameScreenLayoutProvider::ScrollPaddingTop(levels::LevelModel& level) {
    if (level.Data->IsTutorial() || !_data.HasTwoRows()) return Usual::ScrollPaddingTop(level);
    return WithHeight({}, TopPadding());
}

LayoutElementSettings DeckParamsGameScreenLayoutProvider::ScrollSafeArea(levels::LevelModel& level) {
    if (level.Data->IsTutorial()) return Usual::ScrollSafeArea(level);
    // The top padding is part of the deck's height. Two rows of 150 on a phone split into 4 and
    // 146, which together fill the scroll's 150.
    return WithHeight({}, DeckHeight() - TopPadding());
}

LayoutElementSettings DeckParamsGameScreenLayoutProvider::BannerEmptySpace(levels::LevelModel& level) {
    // Two rows on a phone get no gap, even with tiles.
    const bool needsGap = (_data.HasTwoRows() && ScreenUtils::IsTablet()) || _data.HasOneRowOfTiles();
    const LayoutElementSettings usual = Usual::BannerEmptySpace(level);
    return needsGap && !level.Data->IsTutorial() ? WithHeight(usual, 4) : usual;
}

}  // namespace vellicor::variants

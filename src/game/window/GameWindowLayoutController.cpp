/*
 * Gives the parts of the game screen's column the sizes that a layout provider names for the
 * current level. Init stores provider and level and makes the first pass; UpdateLayout can then be
 * repeated whenever the screen changes. The banner element differs: its height follows from the
 * ads manager and the screen's width.
 */
#include "game/window/GameWindowLayoutController.h"

#include <algorithm>

#include "app/ads/BannerHeightProvider.h"
#include "core/di/ProjectContext.h"
#include "core/screen/ScreenUtils.h"
#include "engine/Application.h"
#include "engine/ui/Layout.h"
#include "platform/ads/IAdsManager.h"

namespace vellicor::game {

namespace {

// None where the device shows no banners at all.
float BannerHeight(float screenWidth) {
    auto ads = ProjectContext::TryGetInstance<platform::IAdsManager>();
    // A missing ads manager counts the same as disabled native banners: the height is 0.
    if (!ads || !ads->IsNativeBannerEnabled()) return 0;
    return app::BannerHeightProvider::GetHeight(screenWidth);
}

}  // namespace

void BannerLayoutElement::SetHeight() {
    MinHeight = PreferredHeight = BannerHeight(_fullScreen->Size().x);
    // An inactive element is not marked here; OnEnabled does that later, and the height set
    // meanwhile is used then.
    if (IsActive()) App().GetLayout().Mark(GetNode());
}

void BannerLayoutElement::OnEnabled() {
    App().GetLayout().Mark(GetNode());
}

void GameWindowLayoutController::Init(std::shared_ptr<IGameScreenLayoutProvider> layoutProvider,
                                      std::shared_ptr<levels::LevelModel> level) {
    _layoutProvider = std::move(layoutProvider);
    _level = std::move(level);
    UpdateLayout();
}

void GameWindowLayoutController::UpdateLayout() {
    // Neither pointer is tested, so Init must have run first.
    IGameScreenLayoutProvider& layout = *_layoutProvider;
    levels::LevelModel& level = *_level;
    layout.Header(level).Apply(_header.Get());
    layout.TopBoardEmptySpace(level).Apply(_topBoardEmptySpace.Get());
    layout.Board(level).Apply(_board.Get());
    layout.BottomBoardEmptySpace(level).Apply(_bottomBoardEmptySpace.Get());
    layout.Scroll(level).Apply(_scroll.Get());
    layout.ScrollExtraTouchZoneTop(level).Apply(_scrollExtraTouchZoneTop.Get());
    layout.ScrollExtraTouchZoneBottom(level).Apply(_scrollExtraTouchZoneBottom.Get());
    layout.ScrollPaddingTop(level).Apply(_scrollPaddingTop.Get());
    layout.ScrollSafeArea(level).Apply(_scrollSafeArea.Get());
    layout.ScrollPaddingBottom(level).Apply(_scrollPaddingBottom.Get());
    layout.BannerEmptySpace(level).Apply(_bannerEmptySpace.Get());
    // The banner is optional. Its height is worked out again in each pass, because it depends on a
    // width that a turn changes.
    if (_banner) _banner->SetHeight();
}

}  // namespace vellicor::game

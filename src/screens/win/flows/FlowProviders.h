/*
 * Declares the stock answers to which flow and which layout a won level gets. The default one
 * takes any level, the tournament one goes by the state of the tournaments, and the world map one
 * by the level's type and the current event request. They hold no state between calls apart from
 * the layout given to the world map provider.
 */
#pragma once

#include "screens/win/flows/WinScreenFlowProvider.h"

namespace vellicor::screens {

class WinScreenFlowProviderDefault : public IWinScreenFlowProvider {
public:
    // The registry asks its default provider without calling this.
    bool IsSuitable(levels::LevelModelData&) override { return true; }
    std::shared_ptr<IWinScreenShowFlow> GetFlow(const WinScreenShowFlowSettings& settings) override;
    std::shared_ptr<IWinScreenLayoutProvider> GetLayout(levels::LevelModelData& level,
                                                        const WinScreenLayoutContainer& layouts,
                                                        const WinScreenTitleProviderAggregate& titles) override;
};

// While a tournament runs, a level's first completion earns stars.
class TournamentsWinScreenFlowProvider : public IWinScreenFlowProvider {
public:
    // Looks only at the tournaments, not at the level, so levels of every type are taken unless an
    // earlier provider answers.
    bool IsSuitable(levels::LevelModelData& level) override;
    std::shared_ptr<IWinScreenShowFlow> GetFlow(const WinScreenShowFlowSettings& settings) override;
    std::shared_ptr<IWinScreenLayoutProvider> GetLayout(levels::LevelModelData& level,
                                                        const WinScreenLayoutContainer& layouts,
                                                        const WinScreenTitleProviderAggregate& titles) override;
};

// The levels of the world map have a layout of their own.
class WorldMapWinScreenFlowProvider : public IWinScreenFlowProvider {
public:
    // With a null layout GetLayout answers null, and the registry goes on to the next provider.
    explicit WorldMapWinScreenFlowProvider(std::shared_ptr<IWinScreenLayoutProvider> layout)
        : _layout(std::move(layout)) {}

    bool IsSuitable(levels::LevelModelData& level) override;
    std::shared_ptr<IWinScreenShowFlow> GetFlow(const WinScreenShowFlowSettings& settings) override;
    std::shared_ptr<IWinScreenLayoutProvider> GetLayout(levels::LevelModelData&, const WinScreenLayoutContainer&,
                                                        const WinScreenTitleProviderAggregate&) override {
        return _layout;
    }

private:
    std::shared_ptr<IWinScreenLayoutProvider> _layout;
};

}  // namespace vellicor::screens

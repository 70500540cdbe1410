#pragma once

#include "levels/model/LevelModelData.h"
#include "screens/win/flows/WinScreenShowFlow.h"

namespace vellicor::screens {

enum class WinScreenFlowPriority { Default = 0, Tournaments = 10, WorldMap = 20, IapEconomy = 30 };

// Offers a flow, a layout or both for the levels that it suits. Null leaves the answer to the next provider.
class IWinScreenFlowProvider {
public:
    virtual ~IWinScreenFlowProvider() = default;
    virtual bool IsSuitable(levels::LevelModelData& level) = 0;
    virtual std::shared_ptr<IWinScreenShowFlow> GetFlow(const WinScreenShowFlowSettings& settings) = 0;
    virtual std::shared_ptr<IWinScreenLayoutProvider> GetLayout(levels::LevelModelData& level,
                                                                const WinScreenLayoutContainer& layouts,
                                                                const WinScreenTitleProviderAggregate& titles) = 0;
};

// The base of providers for one type of level.
class TypeWinScreenFlowProvider : public IWinScreenFlowProvider {
public:
    explicit TypeWinScreenFlowProvider(levels::LevelType levelType) : _levelType(levelType) {}
    bool IsSuitable(levels::LevelModelData& level) override { return level.Type == _levelType; }

private:
    levels::LevelType _levelType;
};

// Asks the providers from the highest priority down, those of one priority in the order of adding. A provider may ask
// this registry again from inside its answer, as long as it calls itself unsuitable meanwhile.
class WinScreenFlowProvider : public Object {
public:
    explicit WinScreenFlowProvider(std::shared_ptr<IWinScreenFlowProvider> defaultProvider)
        : _defaultProvider(std::move(defaultProvider)) {}

    void AddProvider(std::shared_ptr<IWinScreenFlowProvider> provider, WinScreenFlowPriority priority);
    void RemoveProvider(const std::shared_ptr<IWinScreenFlowProvider>& provider);

    std::shared_ptr<IWinScreenShowFlow> GetFlow(const WinScreenShowFlowSettings& settings) const;
    std::shared_ptr<IWinScreenLayoutProvider> GetLayout(levels::LevelModelData& level,
                                                        const WinScreenLayoutContainer& layouts,
                                                        const WinScreenTitleProviderAggregate& titles) const;

private:
    struct ProviderData {
        std::shared_ptr<IWinScreenFlowProvider> Provider;
        WinScreenFlowPriority Priority;
    };
    template <class Ask>
    auto FirstAnswer(levels::LevelModelData& level, Ask ask) const;

    std::vector<ProviderData> _providers;
    std::shared_ptr<IWinScreenFlowProvider> _defaultProvider;
};

}  // namespace vellicor::screens

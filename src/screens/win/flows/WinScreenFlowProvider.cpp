/*
 * Keeps the win screen's providers sorted by priority and finds the one that answers for a level.
 * Flow and layout are separate questions that both go through FirstAnswer, so they may be answered
 * by different providers.
 */
#include "screens/win/flows/WinScreenFlowProvider.h"

#include <algorithm>

#include "engine/Log.h"
#include "levels/model/LevelModel.h"

namespace vellicor::screens {

void WinScreenFlowProvider::AddProvider(std::shared_ptr<IWinScreenFlowProvider> provider,
                                        WinScreenFlowPriority priority) {
    // Stops at the first strictly lower priority, so equals keep their order: with 30, 20, 10 in
    // the list, a new 20 goes in just before the 10.
    auto lower = std::ranges::find_if(_providers, [&](const ProviderData& data) { return data.Priority < priority; });
    _providers.insert(lower, {std::move(provider), priority});
}

void WinScreenFlowProvider::RemoveProvider(const std::shared_ptr<IWinScreenFlowProvider>& provider) {
    std::erase_if(_providers, [&](const ProviderData& data) { return data.Provider == provider; });
}

template <class Ask>
auto WinScreenFlowProvider::FirstAnswer(levels::LevelModelData& level, Ask ask) const {
    // Walks a copy, so a provider may add or remove providers while it answers.
    for (const ProviderData& data : std::vector(_providers)) {
        decltype(ask(*data.Provider)) answer;
        Contain([&] {
            if (data.Provider->IsSuitable(level)) answer = ask(*data.Provider);
        });
        if (answer) return answer;
    }
    // The default isn't asked whether it suits, and its answer counts even if null.
    return ask(*_defaultProvider);
}

std::shared_ptr<IWinScreenShowFlow> WinScreenFlowProvider::GetFlow(const WinScreenShowFlowSettings& settings) const {
    return FirstAnswer(*settings.LevelModel->Data, [&](auto& provider) { return provider.GetFlow(settings); });
}

std::shared_ptr<IWinScreenLayoutProvider> WinScreenFlowProvider::GetLayout(
    levels::LevelModelData& level, const WinScreenLayoutContainer& layouts,
    const WinScreenTitleProviderAggregate& titles) const {
    return FirstAnswer(level, [&](auto& provider) { return provider.GetLayout(level, layouts, titles); });
}

}  // namespace vellicor::screens

#pragma once

#include <algorithm>
#include <memory>
#include <optional>
#include <vector>

#include "core/extensions/CollectionExtensions.h"
#include "engine/Object.h"

namespace vellicor::ui::cards {
struct JexoWalletDataPair;
struct JexoWidgetDataPair;
}  // namespace vellicor::ui::cards

namespace vellicor::levels {

class LevelModelData;

// Features of the game that show something on the win screen as live events do: wallets or widget cards.
template <class Entry>
class IEventsCoreLikeProvider {
public:
    using Entries = std::vector<std::shared_ptr<Entry>>;
    virtual ~IEventsCoreLikeProvider() = default;
    virtual std::optional<Entries> GetWinScreenEntries(LevelModelData& level) = 0;  // maybe none
};
using IEventsCoreLikeWalletProvider = IEventsCoreLikeProvider<ui::cards::JexoWalletDataPair>;
using IEventsCoreLikeWidgetProvider = IEventsCoreLikeProvider<ui::cards::JexoWidgetDataPair>;

// All of them as one, in the order of adding. There is none until the first has come.
template <class Entry>
class ClientEventsCoreLikeProvider : public Object, public IEventsCoreLikeProvider<Entry> {
public:
    using Provider = IEventsCoreLikeProvider<Entry>;
    using typename Provider::Entries;

    void AddProvider(std::shared_ptr<Provider> provider) {
        _hadProviders = true;
        _providers.push_back(std::move(provider));
    }
    void RemoveProvider(const std::shared_ptr<Provider>& provider) { RemoveFirst(_providers, provider); }
    std::optional<Entries> GetWinScreenEntries(LevelModelData& level) override {
        if (!_hadProviders) return {};
        Entries all;
        for (const auto& provider : std::vector(_providers)) {
            std::optional<Entries> entries = provider->GetWinScreenEntries(level);
            if (entries) all.insert(all.end(), entries->begin(), entries->end());
        }
        return all;
    }

private:
    std::vector<std::shared_ptr<Provider>> _providers;
    bool _hadProviders = false;
};
using ClientEventsCoreLikeWalletProvider = ClientEventsCoreLikeProvider<ui::cards::JexoWalletDataPair>;
using ClientEventsCoreLikeWidgetProvider = ClientEventsCoreLikeProvider<ui::cards::JexoWidgetDataPair>;

}  // namespace vellicor::levels

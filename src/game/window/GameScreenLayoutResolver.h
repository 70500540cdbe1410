#pragma once

#include <map>

#include "core/di/EInitializeBase.h"
#include "game/window/GameScreenLayout.h"

namespace vellicor::game {

// The layouts of the game screen that variants bring, of which the one with the highest priority counts. A screen that
// is open keeps the one it has.
class GameScreenLayoutResolver : public EInitializeBase {
public:
    enum class Priority : uint8_t { Default = 0, DeckParams = 1, NewTabletDesign = 2, IapEconomy = 3 };
    using Provider = std::shared_ptr<IGameScreenLayoutProvider>;

    explicit GameScreenLayoutResolver(Provider defaultProvider) : _initial(std::move(defaultProvider)) {}

    // Takes the place of one with the same priority.
    void AddLayoutProvider(Priority priority, bool appliableForTutorial, Provider provider) {
        if (priority == Priority::Default) _default = provider;
        _entries[priority] = {appliableForTutorial, std::move(provider)};
    }
    void RemoveLayoutProvider(Priority priority) { _entries.erase(priority); }
    Provider GetLayoutProvider(bool isTutorial) const {
        for (const auto& [priority, entry] : _entries) {
            if (!isTutorial || entry.AppliableForTutorial) return entry.LayoutProvider;
        }
        throw std::logic_error("there is no layout of the game screen yet");
    }
    const Provider& DefaultLayoutProvider() const { return _default; }

protected:
    void OnInitialize() override {
        AddLayoutProvider(Priority::Default, true, _initial);
        SetInitialized();
    }

private:
    struct Entry {
        bool AppliableForTutorial = false;
        Provider LayoutProvider;
    };
    std::map<Priority, Entry, std::greater<>> _entries;
    Provider _initial, _default;
};

}  // namespace vellicor::game

#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "app/common/PriorityRegistry.h"
#include "app/navigation/ScreenManager.h"
#include "core/di/EInitializeBase.h"
#include "ui/windows/templates/TabBarButtonType.h"

namespace vellicor::app {

// The gallery's screens and the buttons that lead there. What has no partner throws std::out_of_range.
struct GalleryScreensMap {
    static GalleryScreenType GetScreen(ui::TabBarButtonType button);
    static ui::TabBarButtonType GetTabBarButtonType(GalleryScreenType screen);
};

class ITabBarButtonsProvider {
public:
    virtual ~ITabBarButtonsProvider() = default;
    virtual std::optional<std::vector<ui::TabBarButtonType>> GetButtons() = 0;  // none: the usual ones
};

class ITabBarClickHandler {
public:
    virtual ~ITabBarClickHandler() = default;
    virtual ui::TabBarButtonType ButtonType() const = 0;
    virtual void Handle(const std::string& sourceScreenId) = 0;
};

// Which buttons the tab bar shows, and who answers when one is pressed.
class TabBarButtonsAggregator : public EInitializeBase {
public:
    // The first at a priority stays; those below 0 never count.
    void AddProvider(int priority, std::shared_ptr<ITabBarButtonsProvider> provider) {
        if (priority >= 0) _providers.Add(priority, std::move(provider));
    }
    bool TryRemoveProvider(int priority) { return _providers.Remove(priority); }
    std::vector<ui::TabBarButtonType> GetButtons() const;

    void AddClickHandler(const std::shared_ptr<ITabBarClickHandler>& handler) {  // the first for a button stays
        _clickHandlers.try_emplace(handler->ButtonType(), handler);
    }
    bool TryHandleClick(ui::TabBarButtonType type, const std::string& sourceScreenId);

protected:
    void OnInitialize() override { SetInitialized(); }

private:
    PriorityRegistry<ITabBarButtonsProvider, TakenPriority::FirstStays, int> _providers;
    std::map<ui::TabBarButtonType, std::shared_ptr<ITabBarClickHandler>> _clickHandlers;
};

}  // namespace vellicor::app

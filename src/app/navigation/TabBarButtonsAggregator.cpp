/*
 * Translates between tab bar buttons and gallery screens through one table, chooses the buttons to
 * show, and passes a click to the handler registered for its button.
 */
#include "app/navigation/TabBarButtonsAggregator.h"

#include <stdexcept>

#include "engine/EnumNames.h"

namespace vellicor::app {

using ui::TabBarButtonType;

namespace {

// Each button and each screen stands here once, so the table can be read both ways. LastActive has
// no row, and asking for its button throws.
constexpr std::pair<TabBarButtonType, GalleryScreenType> Screens[] = {
    {TabBarButtonType::Main, GalleryScreenType::Main},
    {TabBarButtonType::DailyChallenge, GalleryScreenType::DailyChallenge},
    {TabBarButtonType::Me, GalleryScreenType::Me},
    {TabBarButtonType::CustomButton3, GalleryScreenType::Collections},
    {TabBarButtonType::CustomButton1, GalleryScreenType::Store},
};

}  // namespace

GalleryScreenType GalleryScreensMap::GetScreen(TabBarButtonType button) {
    for (const auto& [known, screen] : Screens) {
        if (known == button) return screen;
    }
    throw std::out_of_range("no gallery screen for the button " + EnumName(button));
}

TabBarButtonType GalleryScreensMap::GetTabBarButtonType(GalleryScreenType screen) {
    for (const auto& [button, known] : Screens) {
        if (known == screen) return button;
    }
    throw std::out_of_range("no button for the gallery screen " + EnumName(screen));
}

std::vector<TabBarButtonType> TabBarButtonsAggregator::GetButtons() const {
    auto highest = _providers.Highest();
    // Only the highest provider is asked. If it returns none, the usual three follow, but an empty
    // list is taken as it is.
    auto buttons = highest ? highest->GetButtons() : std::nullopt;
    if (buttons) return *buttons;
    return {TabBarButtonType::Main, TabBarButtonType::DailyChallenge, TabBarButtonType::Me};
}

bool TabBarButtonsAggregator::TryHandleClick(TabBarButtonType type, const std::string& sourceScreenId) {
    auto found = _clickHandlers.find(type);
    // False leaves the click to the caller.
    if (found == _clickHandlers.end()) return false;
    // This copy keeps the handler alive until Handle has returned.
    std::shared_ptr<ITabBarClickHandler> handler = found->second;
    handler->Handle(sourceScreenId);
    return true;
}

}  // namespace vellicor::app

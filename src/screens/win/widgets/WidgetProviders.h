#pragma once

#include "screens/win/widgets/IWinScreenWidgetAdapter.h"
#include "screens/win/widgets/WidgetReferenceContainer.h"

namespace vellicor::levels {
class LevelModelData;
}

namespace vellicor::screens {

// Offers a module's cards for the win screen of a level.
class IWidgetProvider {
public:
    virtual ~IWidgetProvider() = default;
    virtual std::vector<WidgetData> GetWidgetsForWinScreen(levels::LevelModelData& level) = 0;
};

// Collects the cards of all its providers and orders them by priority. Equal ones stay in the order of collecting.
class WidgetProviderAggregate : public IWidgetProvider {
public:
    void AddWidgetProvider(std::shared_ptr<IWidgetProvider> provider) { _providers.push_back(std::move(provider)); }
    std::vector<WidgetData> GetWidgetsForWinScreen(levels::LevelModelData& level) override;

private:
    std::vector<std::shared_ptr<IWidgetProvider>> _providers;
};

class TdgWidgetProvider : public IWidgetProvider {
public:
    TdgWidgetProvider(int priority, const WidgetReferenceContainer& references)
        : _priority(priority), _widgetTemplate(references.TdgWidget) {}
    std::vector<WidgetData> GetWidgetsForWinScreen(levels::LevelModelData& level) override;

private:
    int _priority;
    std::shared_ptr<Template> _widgetTemplate;
};

class TournamentsWidgetProvider : public IWidgetProvider {
public:
    explicit TournamentsWidgetProvider(int priority) : _priority(priority) {}
    std::vector<WidgetData> GetWidgetsForWinScreen(levels::LevelModelData& level) override;

private:
    int _priority;
};

}  // namespace vellicor::screens

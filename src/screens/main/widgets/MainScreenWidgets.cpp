/*
 * Passes the gallery's calls on to its widgets and gathers those widgets from their providers. The
 * collection remembers its container and whether it is shown and subscribed, so that a new
 * collection can be brought to the same state when it takes over. The aggregate forwards the
 * requests of its providers through its own events.
 */
#include "screens/main/widgets/MainScreenWidgets.h"

namespace vellicor::screens {

void MainScreenWidgetCollection::Initialize(Rectangle* viewContainer) {
    _viewContainer = viewContainer;
    for (const auto& widget : _widgets) widget->Initialize(viewContainer);
}

void MainScreenWidgetCollection::Initialize(const MainScreenWidgetCollection& other) {
    // The container comes first, so the widgets have it before they are shown or subscribed.
    Initialize(other._viewContainer.Get());
    if (other._shown) Show();
    if (other._subscribed) Subscribe();
}

void MainScreenWidgetCollection::Show() {
    for (const auto& widget : _widgets) widget->Show({});
    _shown = true;
}

void MainScreenWidgetCollection::Hide() {
    for (const auto& widget : _widgets) widget->Hide({});
    _shown = false;
}

void MainScreenWidgetCollection::Subscribe() {
    for (const auto& widget : _widgets) widget->Subscribe();
    _subscribed = true;
}

void MainScreenWidgetCollection::Unsubscribe() {
    for (const auto& widget : _widgets) widget->Unsubscribe();
    _subscribed = false;
}

void MainScreenWidgetCollection::OnHideRequested(uint32_t eventType, uint32_t eventId, const Action& onHideComplete) {
    // The same callback goes to each widget, so it runs once for each one that answers.
    for (const auto& widget : _widgets) widget->OnHideRequested(eventType, eventId, onHideComplete);
}

void MainScreenWidgetProviderAggregate::AddWidgetProvider(const Provider& provider) {
    _providers.push_back(provider);
    provider->WidgetRequestShow.Add(this, &MainScreenWidgetProviderAggregate::RequestWidgetsShow);
    provider->WidgetRequestHide.Add(this, &MainScreenWidgetProviderAggregate::RequestWidgetsHide);
}

void MainScreenWidgetProviderAggregate::RemoveWidgetProvider(const Provider& provider) {
    provider->WidgetRequestShow.RemoveAll(this);
    provider->WidgetRequestHide.RemoveAll(this);
    // Compares with a copy, because `provider` may refer to an element of this very list, which
    // changes while erasing shifts the others down.
    std::erase(_providers, Provider(provider));
}

std::shared_ptr<MainScreenWidgetCollection> MainScreenWidgetProviderAggregate::GetWidgets() const {
    MainScreenWidgets widgets;
    // Walks over a copy, so a provider may be added or removed during GetWidgets without breaking
    // the loop.
    for (const Provider& provider : std::vector(_providers)) {
        for (auto& widget : provider->GetWidgets()) widgets.push_back(std::move(widget));
    }
    return std::make_shared<MainScreenWidgetCollection>(std::move(widgets));
}

}  // namespace vellicor::screens

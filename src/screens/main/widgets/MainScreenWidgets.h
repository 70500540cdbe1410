#pragma once

#include <vector>

#include "engine/Event.h"
#include "engine/Rectangle.h"

namespace vellicor::screens {

using WidgetShowRequestDelegate = Event<>;
using WidgetHideRequestDelegate = Event<uint32_t /*eventType*/, uint32_t /*eventId*/, const Action& /*onHidden*/>;

// A small card that a feature puts on the gallery, such as an offer. Callbacks may be empty.
class IMainScreenWidgetController {
public:
    virtual ~IMainScreenWidgetController() = default;
    virtual void Initialize(Rectangle* viewContainer) = 0;
    virtual void Subscribe() = 0;
    virtual void Unsubscribe() = 0;
    virtual void Show(Action onShown) = 0;
    virtual void Hide(Action onHidden) = 0;
    // Every widget hears of every request, and decides whether it is meant.
    virtual void OnHideRequested(uint32_t eventType, uint32_t eventId, const Action& onHideComplete) = 0;
};

using MainScreenWidgets = std::vector<std::shared_ptr<IMainScreenWidgetController>>;

class IMainScreenWidgetProvider {
public:
    virtual ~IMainScreenWidgetProvider() = default;

    WidgetShowRequestDelegate WidgetRequestShow;  // the gallery then asks all providers for their widgets anew
    WidgetHideRequestDelegate WidgetRequestHide;

    virtual MainScreenWidgets GetWidgets() = 0;  // new controllers with every call
};

// The widgets that the gallery hosts at one time. It passes each call on to all of them.
class MainScreenWidgetCollection {
public:
    explicit MainScreenWidgetCollection(MainScreenWidgets widgets) : _widgets(std::move(widgets)) {}

    const MainScreenWidgets& Widgets() const { return _widgets; }
    bool Shown() const { return _shown; }
    bool Subscribed() const { return _subscribed; }

    void Initialize(Rectangle* viewContainer);
    // Takes over from another collection: its container, and whether it is shown and subscribed.
    void Initialize(const MainScreenWidgetCollection& other);
    void Show();
    void Hide();
    void Subscribe();
    void Unsubscribe();
    void OnHideRequested(uint32_t eventType, uint32_t eventId, const Action& onHideComplete);

private:
    MainScreenWidgets _widgets;
    Ref<Rectangle> _viewContainer;
    bool _shown = false, _subscribed = false;
};

// Everybody who has widgets for the gallery; it passes their requests on.
class MainScreenWidgetProviderAggregate : public Object {
public:
    using Provider = std::shared_ptr<IMainScreenWidgetProvider>;

    WidgetShowRequestDelegate RequestShowWidgets;
    WidgetHideRequestDelegate RequestHideWidgets;

    void AddWidgetProvider(const Provider& provider);
    void RemoveWidgetProvider(const Provider& provider);
    std::shared_ptr<MainScreenWidgetCollection> GetWidgets() const;  // in the order of their providers

private:
    void RequestWidgetsShow() { RequestShowWidgets(); }
    void RequestWidgetsHide(uint32_t eventType, uint32_t eventId, const Action& onHidden) {
        RequestHideWidgets(eventType, eventId, onHidden);
    }

    std::vector<Provider> _providers;
};

}  // namespace vellicor::screens

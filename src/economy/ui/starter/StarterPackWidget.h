/*
 * Two providers ask the economy controller about the same offer: one answers with a card, the
 * other by opening the popup. The card controller creates its view in Initialize, and its other
 * calls skip the view while there is none, so Initialize has to come first. The card provider
 * keeps no copy of the offer, just whether a card is out and the pending expiry check.
 */
#pragma once

#include "economy/IapEconomyController.h"
#include "engine/tween/Tween.h"
#include "screens/main/MainScreenPopupsProvider.h"
#include "screens/main/widgets/MainScreenWidgets.h"
#include "ui/controls/Countdown.h"
#include "ui/controls/JexoButton.h"

// How the starter pack reaches the gallery: as a popup once in a run, and as a small card while its offer runs.
namespace vellicor::economy {

class StarterPackWidgetView : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<StarterPackWidgetView, Component>();
        fields("button", &StarterPackWidgetView::_button);
        fields("timer", &StarterPackWidgetView::_timer);
    }

    void Show(DateTime endDate);
    void Hide();
    void Subscribe(Action onClick);
    void Unsubscribe() { _button->UnsubscribeAll(); }

private:
    Ref<ui::JexoButton> _button;
    Ref<ui::Countdown> _timer;
};

// Owns one card, which ends with it.
class StarterPackWidgetController : public screens::IMainScreenWidgetController {
public:
    StarterPackWidgetController(std::shared_ptr<Template> view, Action onWidgetHidden, Action onWidgetClick,
                                DateTime endDate);
    // The node hangs in a container that belongs to someone else, so it has to be destroyed
    // explicitly.
    ~StarterPackWidgetController() override { DestroyView(); }

    void Initialize(Rectangle* viewContainer) override;
    void Subscribe() override;
    void Unsubscribe() override;
    void Show(Action onShown) override;
    void Hide(Action onHidden) override;
    void OnHideRequested(uint32_t eventType, uint32_t eventId, const Action& onHideComplete) override;

private:
    void DestroyView();

    std::shared_ptr<Template> _template;
    Action _onWidgetHidden, _onWidgetClick;
    // Fixed when the controller is made. A later change of the offer's end reaches the provider's
    // check but not this card's countdown.
    DateTime _endDate;
    Ref<StarterPackWidgetView> _view;
    // Makes repeated Show and Hide calls harmless to the view.
    bool _shown = false;
};

class StarterPackWidgetProvider : public Object, public screens::IMainScreenWidgetProvider {
public:
    StarterPackWidgetProvider(Ref<IapEconomyController> controller, std::shared_ptr<Template> view);

    screens::MainScreenWidgets GetWidgets() override;
    void OnStarterPackPopupClosed();

private:
    void Withdraw();
    void WaitForTimerExpiry();
    // The expiry check goes on after this. When it ends in Withdraw, the cleared flag keeps it
    // from requesting a hide for a card that is gone.
    void OnWidgetHidden() { _widgetShown = false; }
    void OnWidgetClick();

    Ref<IapEconomyController> _controller;
    std::shared_ptr<Template> _template;
    // Holds the latest one-second wait, replaced on each round and null after Withdraw.
    Tween::Pointer _expiryCheck;
    bool _widgetShown = false;
};

class StarterPackPopupProvider : public Object, public screens::IPopupProvider {
public:
    StarterPackPopupProvider(Ref<IapEconomyController> controller, Action onPopupClosed)
        : _controller(std::move(controller)), _onPopupClosed(std::move(onPopupClosed)) {}

    screens::ModulesPopupResult TryShowPopup(ui::IWindowsManager& windowsManager, const Action& onClosed) override;

private:
    Ref<IapEconomyController> _controller;
    Action _onPopupClosed;
};

}  // namespace vellicor::economy

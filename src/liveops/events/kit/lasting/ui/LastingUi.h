#pragma once

#include "liveops/events/kit/lasting/LastingController.h"
#include "liveops/events/kit/ui/EventTypeUi.h"

namespace vellicor::events {

// The screens of a lasting type. The logic decides which popup is due; this adds the two looks of the promo, the
// colours of the game's own screens, and the way to a screen whose template comes with the event.
class LastingUi : public EventTypeUi {
public:
    LastingUi(LastingController& controller, const EventUiRules& rules) : EventTypeUi(controller, rules) {}

    // Returns what the rules of all lasting types have in common.
    static EventUiRules CommonRules(std::string colorPrefix);

    LastingController& Controller() const { return static_cast<LastingController&>(EventTypeUi::Controller()); }
    EventUiPaths Paths(const KitEvent& event) const override;         // those that LastingResourcesData names
    std::shared_ptr<Sprite> WidgetIcon(const KitEvent& event) const;  // may return null

    bool OpenEventScreen(uint32_t eventId, const std::string& placement, bool isBackToWinScreen) override;
    bool TryShowPopup(Action onPopupClosed) override;
    bool OpenPromoPopup(KitEvent& event, PopupRequest request, bool animated = true) override;
    std::shared_ptr<EventWinScreenData> GetWinScreenData(uint32_t eventId) override;

protected:
    // ---- Hooks ----

    virtual bool IsOwnScreen(const ui::IWindowController& window) const = 0;
    // Sees the gradient promo with its three colours, and may add to it. Returns the names of colours that it lacks.
    virtual std::vector<std::string> FillGradient(KitEvent& event, CommonPromoPopupWithGradientSettings& promo) const {
        return {};
    }

    // ---- Helpers ----

    bool IsScreenOnTop() const;
    bool IsPopupOnTop() const;  // any event's, except for the alerts and the popup of a lock

    // Makes the windows of these scene settings the ones that the next opening finds. They stay until the event goes.
    void UseScene(const KitEvent& event, std::shared_ptr<ui::UiSceneSettingsBase> scene) const;

    // Reads colours for the win screen or the action sheet. A type that reports missing colours by their keys gets false
    // if any is missing; otherwise a missing one keeps its value.
    bool ReadHostColors(KitEvent& event, std::initializer_list<NeededColor> colors) const;

private:
    std::shared_ptr<Sprite> DefaultAppIcon() const override { return Controller().Settings().AppIconForPopups; }
    void FillPromo(KitEvent& event, CommonPromoPopupSettings& promo, PopupRequest request);
    bool OpenGradientPromo(KitEvent& event, PopupRequest request, bool animated);
};

}  // namespace vellicor::events

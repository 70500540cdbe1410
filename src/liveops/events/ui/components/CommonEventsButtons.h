#pragma once

#include "liveops/events/ui/BindToEvent.h"
#include "ui/controls/JexoAnimatedButton.h"

namespace vellicor::events {

// A button style whose keys are those of an event, or else of the game.
class CommonEventsButtonStyle : public ui::JexoButtonStyle {
public:
    static void Describe(auto& fields) { fields.template Class<CommonEventsButtonStyle, ui::JexoButtonStyle>(); }

    // The asset serves the buttons of all events at once, so each button gets a copy for its own event.
    std::shared_ptr<CommonEventsButtonStyle> ForEvent(uint32_t eventType, uint32_t eventId) const;

protected:
    Color GetColor(const std::string& colorKey) const override;

private:
    std::shared_ptr<IFastThemesAccess> _themes;  // null in the asset
};

// The standard button in the colours of an event. It does not change its state until it knows the event.
class CommonEventsAnimatedButton : public ui::JexoAnimatedButton, public IEventBound {
public:
    static void Describe(auto& fields) {
        fields.template Class<CommonEventsAnimatedButton, ui::JexoAnimatedButton>();
        fields("initializeOnStart", &CommonEventsAnimatedButton::_isInitializeOnStart);
    }

    // It may be told another event later, since a popup that is kept serves one event after the other.
    void EventInitialize(uint32_t eventType, uint32_t eventId) override;

    void OnCreated() override;

protected:
    void OnTransition(SelectionState state, bool instant) override;

private:
    bool _isInitializeOnStart = false;  // it takes the game's colours until it knows the event
    bool _isEventKnown = false;
};

// A button that is only an icon, its background: it keeps its template's layout, and shrinks under the finger.
class CommonEventsIconButton : public CommonEventsAnimatedButton {
public:
    static void Describe(auto& fields) { fields.template Class<CommonEventsIconButton, CommonEventsAnimatedButton>(); }

    void Initialize() override;
    void UpdateLayout() override {}
};

}  // namespace vellicor::events

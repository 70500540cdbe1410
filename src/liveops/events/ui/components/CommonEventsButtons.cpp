/*
 * Gives buttons the colours of an event. EventInitialize swaps the shared style for a copy that
 * holds the event's themes, then sets up, lays out and paints the button; until that has happened,
 * OnTransition drops changes of state. The icon button goes through the same steps without a text
 * or a shadow.
 */
#include "liveops/events/ui/components/CommonEventsButtons.h"

#include "liveops/events/ui/EventThemes.h"

namespace vellicor::events {

std::shared_ptr<CommonEventsButtonStyle> CommonEventsButtonStyle::ForEvent(uint32_t eventType, uint32_t eventId) const {
    // The fields are copied one by one, so one that is left out here would have its default value
    // in every event's button.
    auto copy = std::make_shared<CommonEventsButtonStyle>();
    copy->Style = Style;
    copy->NormalColors = NormalColors;
    copy->UseNormalColorsWithAlpha = UseNormalColorsWithAlpha;
    copy->PressedColorsAlpha = PressedColorsAlpha;
    copy->PressedColors = PressedColors;
    copy->DisabledColors = DisabledColors;
    copy->_themes = ThemesOfEvent(eventType, eventId);
    return copy;
}

Color CommonEventsButtonStyle::GetColor(const std::string& colorKey) const {
    // Once there are themes, a key that they lack gives a transparent colour; the base class is
    // asked only by a style without themes.
    return _themes ? _themes->FindColor(colorKey).value_or(Clear) : JexoButtonStyle::GetColor(colorKey);
}

void CommonEventsAnimatedButton::OnCreated() {
    _isInitializeOnStart ? JexoAnimatedButton::OnCreated() : Button::OnCreated();
}

void CommonEventsAnimatedButton::EventInitialize(uint32_t eventType, uint32_t eventId) {
    // A style of another class stays as it is. On a later event the style is already a copy, which
    // serves as well, since ForEvent replaces the themes.
    if (const auto* style = dynamic_cast<CommonEventsButtonStyle*>(StyleSettings.get())) {
        StyleSettings = style->ForEvent(eventType, eventId);
    }
    Initialize();
    UpdateLayout();
    UpdateStyle(ui::JexoButtonState::Normal);
    _isEventKnown = true;
}

void CommonEventsAnimatedButton::OnTransition(SelectionState state, bool instant) {
    if (_isEventKnown) JexoAnimatedButton::OnTransition(state, instant);
}

void CommonEventsIconButton::Initialize() {
    // Without these two, styles and presses colour the background alone.
    Text = nullptr;
    Shadow = nullptr;
    if (!Animation && EnableAnimations) Animation = std::make_shared<ui::JexoButtonScaleAnimation>();
    CommonEventsAnimatedButton::Initialize();
}

}  // namespace vellicor::events

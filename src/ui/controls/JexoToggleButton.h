#pragma once

#include "ui/controls/JexoIconButton.h"

namespace vellicor::ui {

// An on/off button with an outline and a badge that slides between two words. A click only raises Clicked: the owner
// decides and calls UpdateState.
class JexoToggleButton : public JexoIconButton {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoToggleButton, JexoIconButton>();
        fields("outline", &JexoToggleButton::BackgroundOutline);
        fields("badgeTextOn", &JexoToggleButton::BadgeTextOn);
        fields("badgeTextOff", &JexoToggleButton::BadgeTextOff);
    }

    Ref<Image> BackgroundOutline;
    Ref<engine::Text> BadgeTextOn, BadgeTextOff;

    void Initialize(bool isOn);  // may be called again
    bool IsOn() const { return _isOn; }
    // Returns null when instant. The colours follow with the next press or release.
    std::shared_ptr<Sequence> UpdateState(bool isOn, bool instant);

    void UpdateLayout() override;

protected:
    void ApplyColors(const ButtonColors& colors) override;
    void JoinColors(Sequence& press, const ButtonColors& colors, float seconds) override;

private:
    void PlaceLabels(bool isOn);
    void UpdateStateInstant();

    bool _isOn = false;
};

}  // namespace vellicor::ui

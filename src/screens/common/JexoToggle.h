#pragma once

#include "engine/drawing/Image.h"
#include "engine/input/PointerEvent.h"
#include "engine/tween/Sequence.h"

namespace vellicor::screens {

// A switch whose handle slides from side to side. It answers the touch itself, not the release, and none while it
// moves.
class JexoToggle : public Component, public IPointerDownHandler {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoToggle, Component>();
        fields("disableBackColor", &JexoToggle::_disableBackColor);
        fields("enableBackColor", &JexoToggle::_enableBackColor);
        fields("back", &JexoToggle::_back);
        fields("handle", &JexoToggle::_handle);
        fields("isInteractable", &JexoToggle::IsInteractable);
    }

    bool IsInteractable = true;

    // There is one listener: another takes its place.
    void Subscribe(std::function<void(bool)> callback) { _callback = std::move(callback); }
    void Unsubscribe() { _callback = nullptr; }

    bool State() const { return _state; }
    void SetState(bool state);       // animated, without telling
    void SetStartValue(bool state);  // at once, without telling

    void OnPointerDown(PointerEvent& event) override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    Color _disableBackColor, _enableBackColor;
    Ref<Image> _back, _handle;  // the handle stands right when it is on, and mirrored when off
    std::function<void(bool)> _callback;
    bool _state = false;
    std::shared_ptr<Sequence> _animation;
};

// A row of the settings with a switch.
class SettingsToggle : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<SettingsToggle, Component>();
        fields("toggle", &SettingsToggle::_toggle);
        fields("background", &SettingsToggle::_background);
    }

    bool IsInteractable() const { return _toggle->IsInteractable; }
    void SetIsInteractable(bool interactable) { _toggle->IsInteractable = interactable; }
    void SetActive(bool active) { GetNode()->SetActive(active); }
    void SetBackgroundSprite(std::shared_ptr<Sprite> sprite) { _background->SetSprite(std::move(sprite)); }
    void SetValue(bool value) { _toggle->SetState(value); }
    void SetStartValue(bool value) { _toggle->SetStartValue(value); }
    // Both do nothing for a hidden row.
    void Subscribe(std::function<void(bool)> callback);
    void Unsubscribe();

private:
    Ref<JexoToggle> _toggle;
    Ref<Image> _background;
};

}  // namespace vellicor::screens

#pragma once

#include "engine/Node.h"

namespace vellicor::events {
class StageEvent;
}
namespace vellicor::postcards {
class PostcardEventScreenDebug;
class PostcardScreen;
}  // namespace vellicor::postcards
namespace vellicor::ui {
class IWindowController;
class IWindowsManager;
}  // namespace vellicor::ui

namespace vellicor::devtools {

// A postcard screen reads its event's progress when it opens. This opens it anew, if it is on top.
void ShowChangedProgress(events::StageEvent& event);

// Puts the tester's buttons on the screen of every postcard event, while it is switched on.
class PostcardScreenButtons : public Object {
public:
    bool IsOn() const { return _isOn; }
    void SetOn(bool isOn);

private:
    void OnWindowOpened(ui::IWindowController* window, ui::IWindowsManager*);
    void AddTo(postcards::PostcardScreen* screen);

    bool _isOn = false;
    Ref<Node> _column;
    std::shared_ptr<postcards::PostcardEventScreenDebug> _buttons;
};

}  // namespace vellicor::devtools

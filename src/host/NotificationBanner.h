#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Rectangle.h"
#include "engine/input/PointerEvent.h"
#include "engine/text/Text.h"

namespace vellicor::host {

// A notification that slides in at the top of the window, and leaves the focus with the game. It stays until it is
// tapped or the player has had time to read it, so one that comes while the window is minimised is still there later.
class NotificationBanner : public Component, public IPointerClickHandler {
public:
    static void Describe(auto& fields) {
        fields.template Class<NotificationBanner, Component>();
        fields("card", &NotificationBanner::_card);
        fields("title", &NotificationBanner::_title);
        fields("text", &NotificationBanner::_text);
    }

    static void Show(const std::string& title, const std::string& text);  // replaces the banner that is showing

    void OnUpdate() override;
    void OnPointerClick(PointerEvent&) override { Leave(); }

private:
    void Fill(const std::string& title, const std::string& text);
    void Enter();
    void Leave();

    Ref<Rectangle> _card;
    Ref<Text> _title, _text;
    float _hiddenY = 0;
    float _secondsSeen = 0;
    bool _isLeaving = false;
};

}  // namespace vellicor::host

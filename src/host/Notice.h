#pragma once

#include <functional>
#include <string>

#include "engine/Component.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/input/Input.h"
#include "engine/input/PointerEvent.h"
#include "engine/text/Text.h"

namespace vellicor::host {

// A page of the device over the game, where a phone would show one of its own. The game loses the focus while it is
// open.
class Notice : public Component, public IPointerClickHandler, public ITextReceiver {
public:
    using Closed = std::function<void()>;

    static void Describe(auto& fields) {
        fields.template Class<Notice, Component>();
        fields("page", &Notice::_page);
        fields("title", &Notice::_title);
        fields("text", &Notice::_text);
        fields("hint", &Notice::_hint);
    }

    static void Show(const std::string& title, const std::string& text);  // until the user closes it
    static void ShowPage(const std::string& templateName);  // the same for a page that has its own words
    static void ShowFor(double seconds, const std::string& title, const std::string& text, Closed closed);

    void Dismiss() { _isDismissed = true; }

    void OnPointerClick(PointerEvent&) override { Dismiss(); }
    void OnText(const std::string&) override {}
    void OnKey(int key, int modifiers) override;

private:
    static Ref<Notice> Open(const std::string& title, const std::string& text, bool closesByTap);
    static Ref<Notice> Appear(const std::string& templateName);
    static Routine Run(Ref<Notice> page, double seconds, Closed closed);

    void Leave();

    Ref<CanvasGroup> _page;
    Ref<Text> _title, _text;
    Ref<Text> _hint;  // tells that a tap closes the page
    bool _isDismissed = false;
};

}  // namespace vellicor::host

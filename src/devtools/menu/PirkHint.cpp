#include "devtools/menu/PirkHint.h"

#include "engine/Application.h"
#include "engine/Clock.h"

namespace vellicor::devtools {

void PirkHint::ShowHint(const std::string& message, const Action& action) {
    HideHint();
    Call(action);
    if (!IsActive()) return;  // the action may have closed the page
    _text->SetText(message);
    _panel->GetNode()->SetActive(true);
    _fading = StartRoutine(Fade());
}

void PirkHint::HideHint() {
    _fading.Stop();
    if (_panel) _panel->GetNode()->SetActive(false);
}

// The eighth power keeps the hint legible for most of its time.
Routine PirkHint::Fade() {
    constexpr float Seconds = 2;
    for (float t = 0; t < 1;) {
        t += App().GetClock().DeltaTime() / Seconds;
        _panel->SetAlpha(1 - Clamp01(std::pow(t, 8.0f)));
        co_await NextFrame();
    }
    _panel->GetNode()->SetActive(false);
}

}  // namespace vellicor::devtools

/*
 * Catches a tap after a delay and passes it on, once the top window is subscribed, to whatever
 * then lies under its position.
 */
#include "ui/cards/collect/LateTap.h"

#include "engine/Application.h"
#include "engine/drawing/Graphic.h"
#include "engine/input/Handlers.h"
#include "engine/input/HitTest.h"
#include "engine/tween/Tween.h"
#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::ui::cards {

void LateTap::ListenAfter(float seconds) {
    // The id lets Deliver cancel a call that is still pending, which would otherwise activate the
    // surface again.
    Tween::Call(seconds, this, [this] { GetNode()->SetActive(true); })->SetId(this);
}

void LateTap::Deliver(Ref<IWindowsManager> windows) {
    Tween::KillAll(this);
    // Must be off before the hit test, or the surface itself could be hit.
    GetNode()->SetActive(false);
    if (const auto tap = std::exchange(_tap, std::nullopt)) App().GetRoutines().Start(Click(*tap, windows));
}

Routine LateTap::Click(PointerEvent tap, Ref<IWindowsManager> windows) {
    constexpr int LongestWait = 30;  // frames; by then the player has seen that nothing happens
    for (int frame = 0; frame < LongestWait; ++frame) {
        co_await NextFrame();
        // The manager can go away between frames.
        if (!windows) co_return;
        const IWindowController* top = windows->GetTop();
        if (!top || !top->IsSubscribed()) continue;
        const Hit hit = FindTopHit(tap.Position);
        if (!hit.What) co_return;
        SendTo(Ref(FindHandler<IPointerClickHandler>(hit.What->GetNode())), &IPointerClickHandler::OnPointerClick, tap);
        co_return;
    }
}

}  // namespace vellicor::ui::cards

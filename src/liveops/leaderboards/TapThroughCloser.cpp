/*
 * Runs the close action on a press that may become a click, and then sends that press as a click
 * to the selectable controls at its position.
 */
#include "liveops/leaderboards/TapThroughCloser.h"

#include "engine/drawing/Graphic.h"
#include "engine/input/Handlers.h"
#include "engine/input/HitTest.h"
#include "engine/ui/Selectable.h"

namespace vellicor::leaderboards {

void TapThroughCloser::OnPointerDown(PointerEvent& event) {
    if (!event.MayClick) return;
    // The hit test follows the handler, so it sees the scene as the handler leaves it.
    Call(Action(OnClick));
    std::vector<Ref<Node>> controls;
    for (const Hit& hit : FindHits(event.Position)) {
        if (hit.What->Get<Selectable>() && !hit.What->Get<NoTapThrough>()) controls.push_back(hit.What->GetNode());
    }
    for (const Ref<Node>& control : controls) SendTo(control, &IPointerClickHandler::OnPointerClick, event);
}

}  // namespace vellicor::leaderboards

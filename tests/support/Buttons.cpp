/*
 * Asks the live input system whether a tap in a node's place would reach it, going by the first
 * target hit there. IsButton also demands that the node itself handles clicks, and FindButtons
 * filters the shown nodes with it.
 */
#include "tests/support/Buttons.h"

#include "engine/input/Handlers.h"
#include "engine/input/Input.h"
#include "engine/ui/Selectable.h"

namespace vellicor::tests {

bool IsTouchable(const Player& player, Node* node) {
    const Vec2 place = player.Place(node);
    if (!Area::Of({}, player.ScreenSize()).Contains(place)) return false;
    const std::vector<Node*> targets = App().GetInput().TargetsAt(place);
    if (targets.empty()) return false;
    Node* handler = FindHandler<IPointerClickHandler>(targets.front());
    const auto* control = handler ? handler->Get<Selectable>() : nullptr;
    if (control && !control->IsInteractable()) return false;
    // A hit on a child of the node counts, and so does one on a click handler around it.
    return targets.front()->IsInside(node) || (handler && node->IsInside(handler));
}

bool IsButton(const Player& player, Node* node) {
    return FindHandler<IPointerClickHandler>(node) == node && IsTouchable(player, node);
}

std::vector<Node*> FindButtons(const Player& player) {
    std::vector<Node*> buttons = player.Shown();
    std::erase_if(buttons, [&](Node* node) { return !IsButton(player, node); });
    return buttons;
}

}  // namespace vellicor::tests

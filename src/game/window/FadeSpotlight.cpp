/*
 * Moves elements under its own node and later returns them to their old parent, index and
 * position, with a placeholder in the layout meanwhile.
 */
#include "game/window/FadeSpotlight.h"

#include <algorithm>

#include "engine/ui/LayoutElement.h"

namespace vellicor::game {

void FadeSpotlight::Grab(Rectangle* target) {
    // A second grab would record the spotlight itself as the original parent.
    if (!target || std::ranges::any_of(_grabbed, [&](const auto& grabbed) { return grabbed.Target == target; })) return;
    Node* node = target->GetNode();
    Node* parent = node->Parent();
    const int place = node->SiblingIndex();
    const Vec2 size = target->Size();

    Node* placeholder = parent->AddChild(node->Name() + "_SpotlightPlaceholder");
    placeholder->GetOrAdd<Rectangle>()->SetSizeDelta(size);
    auto* element = placeholder->Add<LayoutElement>();
    element->SetPreferredWidth(size.x);
    element->SetPreferredHeight(size.y);
    // At the same index the placeholder keeps the siblings' indices unchanged, so several of them
    // can be grabbed and returned in a different order.
    placeholder->SetSiblingIndex(place);
    _grabbed.push_back({target, parent, place, target->AnchoredPosition(), placeholder});
    node->SetParent(GetNode());
}

void FadeSpotlight::Return(Rectangle* target) {
    auto found = std::ranges::find_if(_grabbed, [&](const auto& grabbed) { return grabbed.Target == target; });
    if (found == _grabbed.end()) return;
    // A copy, because erasing the record would invalidate a reference to it.
    const GrabbedElement element = *found;
    _grabbed.erase(found);
    // Goes before the element comes back, or both would take up room and the index would be off by
    // one.
    if (element.Placeholder) element.Placeholder->DestroyNow();
    if (!target || !element.OriginalParent) return;
    target->GetNode()->SetParent(element.OriginalParent.Get());
    target->GetNode()->SetSiblingIndex(element.OriginalSiblingIndex);
    target->SetAnchoredPosition(element.OriginalPosition);  // the screen may have turned meanwhile
}

void FadeSpotlight::ReturnAll() {
    while (!_grabbed.empty()) Return(_grabbed.front().Target.Get());
}

}  // namespace vellicor::game

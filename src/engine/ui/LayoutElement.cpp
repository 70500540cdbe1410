/*
 * Marks the element's node when the element is switched on or off, or when a setter changes a
 * value.
 */
#include "engine/ui/LayoutElement.h"

#include "engine/Application.h"
#include "engine/ui/Layout.h"

namespace vellicor::engine {

void LayoutElement::OnEnabled() {
    if (GetNode()) App().GetLayout().Mark(GetNode());
}

void LayoutElement::OnDisabled() {
    App().GetLayout().Mark(GetNode());
}

}  // namespace vellicor::engine

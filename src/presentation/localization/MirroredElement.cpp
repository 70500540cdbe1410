/*
 * Flips an element's scale, pivot and text alignment sideways, with its position if asked, and
 * puts them back. Both ways go through Put, which does nothing until Remember has supplied a node.
 */
#include "presentation/localization/MirroredElement.h"

#include "engine/Node.h"
#include "engine/Rectangle.h"
#include "engine/text/Text.h"
#include "presentation/localization/TextFieldExt.h"

namespace vellicor::presentation {

void MirroredElement::Remember(Node* node, Text* text) {
    if (_isKnown) return;
    _isKnown = true;
    _node = node;
    _text = text;
    _scale = node->Scale();
    if (const Rectangle* rectangle = node->GetRectangle()) {
        _pivot = rectangle->Pivot();
        _position = rectangle->AnchoredPosition();
    }
    if (text) _alignment = text->Alignment();
}

void MirroredElement::Mirror(bool inversePosition) {
    Vec2 position = _position;
    if (inversePosition) position.x = -position.x;
    // A negative x scale turns the element over about its pivot, so the pivot changes sides to
    // keep it within the same bounds: 0.2 becomes 0.8, and 0.5 stays.
    Put({-_scale.x, _scale.y, _scale.z}, {1 - _pivot.x, _pivot.y}, position,
        ArabicTmpTextHelper::InvertHorizontalTextAlignment(_alignment));
}

void MirroredElement::Restore() {
    Put(_scale, _pivot, _position, _alignment);
}

void MirroredElement::Put(Vec3 scale, Vec2 pivot, Vec2 position, HorizontalAlignment alignment) {
    if (!_node) return;
    _node->SetScale(scale);
    if (Rectangle* rectangle = _node->GetRectangle()) {
        rectangle->SetPivot(pivot);
        rectangle->SetAnchoredPosition(position);
    }
    if (_text) _text->SetAlignment(alignment);
}

}  // namespace vellicor::presentation

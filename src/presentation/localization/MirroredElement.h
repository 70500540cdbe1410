#pragma once

#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/text/TextStyle.h"

namespace vellicor::engine {
class Node;
class Text;
}  // namespace vellicor::engine

namespace vellicor::presentation {

// An element that is mirrored for languages that are read from the right. It always starts from how the element stood
// at first, so that switching languages never adds up.
class MirroredElement {
public:
    void Remember(Node* node, Text* text);  // the first time only
    void Mirror(bool inversePosition);
    void Restore();
    void Set(bool mirrored, bool inversePosition) { mirrored ? Mirror(inversePosition) : Restore(); }

private:
    void Put(Vec3 scale, Vec2 pivot, Vec2 position, HorizontalAlignment alignment);

    Ref<Node> _node;
    Ref<Text> _text;
    Vec3 _scale;
    Vec2 _pivot, _position;
    HorizontalAlignment _alignment{};
    bool _isKnown = false;
};

}  // namespace vellicor::presentation

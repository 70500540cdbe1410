#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/TextForms.h"

namespace vellicor::engine {

// A box that can be found by a point in the world. It takes the bounds of the sprite on its node, unless it was given a
// size. Interface elements above it do not block it.
class BoxCollider : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<BoxCollider, Component>();
        fields("offset", &BoxCollider::_offset);
        fields("size", &BoxCollider::_size);
    }

    Vec2 Offset() const { return _offset; }  // of its middle, in the node's space
    Vec2 Size() const { return _size; }
    void SetSize(Vec2 size) { _size = size; }
    Area Bounds() const { return Area::Of(_offset - _size / 2, _offset + _size / 2); }
    void TakeSpriteBounds();
    bool ContainsWorld(Vec2 point) const;  // ignores z

    // Returns the active colliders at a point, the topmost first.
    static std::vector<BoxCollider*> AllAt(Vec2 point);
    static BoxCollider* FirstAt(Vec2 point);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Vec2 _offset, _size;
};

}  // namespace vellicor::engine

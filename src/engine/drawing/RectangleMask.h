#pragma once

#include "engine/TextForms.h"
#include "engine/drawing/DrawingPart.h"

namespace vellicor::engine {

// Cuts the interface below it to its rectangle, which may be turned and mirrored. Cheap: it doesn't split the drawing.
class RectangleMask : public DrawingPart {
public:
    static void Describe(auto& fields) {
        fields.template Class<RectangleMask, DrawingPart>();
        fields("padding", &RectangleMask::_padding);
        fields("softness", &RectangleMask::_softness);
    }

    // How far the clipped edge lies inside the rectangle: left, bottom, right, top; below 0 outside.
    Vec4 Padding() const { return _padding; }
    void SetPadding(Vec4 padding);
    Vec2 Softness() const { return _softness; }  // width of the faded edge

    Area ClipArea() const;                      // in the node's space
    bool ContainsWorld(Vec3 worldPoint) const;  // for hit tests

    void OpenBranch(DrawingBranch& branch, DrawingList& list) override;

private:
    Vec4 _padding;
    Vec2 _softness;
};

}  // namespace vellicor::engine

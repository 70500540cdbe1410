#pragma once

#include <optional>

#include "engine/Rectangle.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Sequence.h"
#include "liveops/events/bookstory/screen/PageCurl.h"

namespace vellicor::bookstory {

// Turns a leaf of the open book, on whose rectangle it lies. The leaf has two sides. One of them lies flat and the other
// is folded over it, and a clip along the fold cuts both, so that the page below shows.
class EventsBookStoryBookFlip : public Component {
public:
    static constexpr float Duration = 0.9f;  // of a whole turn
    static constexpr float ReleasePageDuration = 0.2f;

    static void Describe(auto& fields) {
        using Self = EventsBookStoryBookFlip;
        fields.template Class<Self, Component>();
        fields("turning", &Self::_turning);
        fields("clip", &Self::_clip);
        fields("leaf", &Self::_leaf);
        fields("front", &Self::_front);
        fields("back", &Self::_back);
        fields("shade", &Self::_shade);
        fields("shadeStrip", &Self::_shadeStrip);
        fields("castShadow", &Self::_castShadow);
        fields("shadows", &Self::_shadows);
    }

    // Returns a whole turn, which lifts the leaf when its time comes. If a finger has lifted it already, the turn goes on
    // from there.
    Sequence::Pointer CreateFlip(FlipMode mode);

    // Lifts the leaf, so that its corner has come this far towards the other side.
    void DragPage(FlipMode mode, float distance);
    Sequence::Pointer CreateFallBack();
    void ReleasePage();  // at once; the leaf is hidden
    bool IsLifted() const { return _mode.has_value(); }

private:
    Vec2 BookSize() const { return GetRectangle()->Size(); }
    Sequence::Pointer CreateMove(FlipMode mode, float from, float to, float seconds);
    void Lift(FlipMode mode);
    void ShowCurl(const PageCurl& curl, float shadow);

    Ref<Node> _turning;            // holds all that follows
    Ref<Node> _clip;               // a large mask with its pivot on its left edge
    Ref<Node> _leaf;               // in the clip; it is turned back, so that its space is the book's
    Ref<Rectangle> _front, _back;  // in the leaf: a right page and a left one
    Ref<Rectangle> _shade;         // in the leaf: a RectangleMask of a page's size, over the folded side
    Ref<Node> _shadeStrip;         // in that; these two fade to the right of their pivots
    Ref<Node> _castShadow;         // on the page below
    std::vector<Ref<CanvasGroup>> _shadows;

    std::optional<FlipMode> _mode;
    float _distance = 0;
};

}  // namespace vellicor::bookstory

#pragma once

#include "engine/Rectangle.h"
#include "engine/tween/Sequence.h"

namespace vellicor::retention {

// A gift box that hops, lifts its lid and leaves it ajar for a while (the template "extra-pieces/Gift").
class GiftAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GiftAnimation, Component>();
        fields("container", &GiftAnimation::_giftContainer);
        fields("top", &GiftAnimation::_giftTop);
        fields("bottom", &GiftAnimation::_giftBottom);
    }

    void Play();  // for ever, from where it was paused
    void Pause();

private:
    Sequence::Pointer MakeLoop() const;

    Ref<Rectangle> _giftContainer, _giftTop, _giftBottom;
    Sequence::Pointer _loop;
};

}  // namespace vellicor::retention

#pragma once

#include "engine/Component.h"
#include "engine/drawing/Image.h"
#include "engine/tween/Sequence.h"

namespace vellicor::preparation {

// A hand that taps on something, again and again. Its node has a canvas, and is inactive while the hand rests.
class EventPreparationTutorialHand : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventPreparationTutorialHand, Component>();
        fields("image", &EventPreparationTutorialHand::_image);
    }

    void StartAnimation(Node& parent, float delay);  // does nothing while it runs
    void StopAnimation();
    void ConfigureSortingOrder(int sortingOrder);  // of its window

private:
    Ref<Image> _image;
    Ref<Node> _defaultParent;
    Sequence::Pointer _sequence;
};

}  // namespace vellicor::preparation

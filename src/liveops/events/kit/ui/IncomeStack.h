#pragma once

#include "engine/drawing/Image.h"
#include "liveops/events/kit/ui/IncomeFlight.h"
#include "ui/controls/TextPill.h"

namespace vellicor::events {

// What a video has paid: it appears in the middle of the screen, and flies into the counter.
class IncomeStack : public Component {
public:
    static void Describe(auto& fields) {
        using Self = IncomeStack;
        fields.template Class<Self, Component>();
        fields("content", &Self::_content);
        fields("icon", &Self::_icon);
        fields("counter", &Self::_counter);
        fields("fragmentsLimit", &Self::_fragmentsLimit);
    }

    struct Payment {
        uint32_t Amount = 0;
        std::string Text;
        Ref<Rectangle> Target;
        std::function<void(uint32_t amount)> OnLanded;  // for each fragment
        bool IsMirrored = false;                        // flips the flies back in a mirrored window
    };
    std::shared_ptr<Sequence> Launch(const Payment& payment, const IncomeFlightSettings& settings);

private:
    Ref<CanvasGroup> _content;
    Ref<Image> _icon;
    Ref<ui::TextPill> _counter;  // it has a group, by which it fades
    uint32_t _fragmentsLimit = 10;
};

}  // namespace vellicor::events

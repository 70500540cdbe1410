#pragma once

#include "engine/drawing/Image.h"
#include "liveops/events/kit/ui/IncomeFlight.h"
#include "ui/controls/TextPill.h"

namespace vellicor::watersort {

// The moves that a video has paid: they appear in the middle of the screen, and fly into the counter.
class WaterSortRewardBlock : public Component {
public:
    static void Describe(auto& fields) {
        using Self = WaterSortRewardBlock;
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
    };
    std::shared_ptr<Sequence> Launch(const Payment& payment, const events::IncomeFlightSettings& settings);

private:
    Ref<CanvasGroup> _content;
    Ref<Image> _icon;
    Ref<ui::TextPill> _counter;  // it has a group, by which it fades
    uint32_t _fragmentsLimit = 10;
};

}  // namespace vellicor::watersort

#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"

namespace vellicor::preparation {

// A speech bubble that points at a place and goes away by itself. It stays within its parent, at whose lower left corner
// it is anchored. Its own node is the tip of the arrow.
class EventPreparationTooltip : public Component {
public:
    static void Describe(auto& fields) {
        using Self = EventPreparationTooltip;
        fields.template Class<Self, Component>();
        fields("content", &Self::_content);
        fields("group", &Self::_group);
        fields("text", &Self::_text);
        fields("positionOffset", &Self::_positionOffset);
        fields("offsetFromParentSide", &Self::_offsetFromParentSide);
        fields("arrowOffset", &Self::_arrowOffset);
        fields("maxWidth", &Self::_maxWidth);
    }

    void ShowTooltip(const std::string& text, bool needFixArabicLines, Vec3 worldPosition, Vec2 additionalOffset = {});
    void HideTooltip();
    bool IsShown() const { return _isShown; }

    void OnCreated() override { _group->SetAlpha(0); }

private:
    void FitToText();
    Vec2 PointAt(Vec3 worldPosition, Vec2 offset);
    Sequence::Pointer Slide(float alpha, float y, Ease ease);

    Ref<Rectangle> _content;  // the bubble, over which the text is stretched
    Ref<CanvasGroup> _group;
    Ref<Text> _text;
    Vec2 _positionOffset;
    float _offsetFromParentSide = 8;
    float _arrowOffset = 24;  // the least distance of the arrow from the bubble's side
    float _maxWidth = 240;

    bool _isShown = false;
    Sequence::Pointer _sequence;
};

}  // namespace vellicor::preparation

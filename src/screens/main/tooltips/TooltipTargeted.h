#pragma once

#include <optional>

#include "engine/assets/Template.h"
#include "engine/text/Text.h"
#include "presentation/localization/LocalizedTmpTextField.h"
#include "screens/main/tooltips/TooltipAnimation.h"
#include "ui/controls/JexoButton.h"

namespace vellicor::screens {

// A box whose arrow points at a target (the template "main/tooltips/Targeted"). It takes the first side that has room
// within an area: above, right, left, below. It never closes by itself, but asks its owner to.
class TooltipTargeted : public Component {
public:
    struct Settings : TooltipAnimationSettings {
        std::string LocKey = "custom_pieces_tutorial_invalid_piece";
        bool CloseOnClick = true;
    };

    static void Describe(auto& fields) {
        fields.template Class<TooltipTargeted, Component>();
        fields("closeButtonTemplate", &TooltipTargeted::_closeButtonTemplate);
        fields("canvasGroup", &TooltipTargeted::_canvasGroup);
        fields("tooltip", &TooltipTargeted::_tooltip);
        fields("arrow", &TooltipTargeted::_arrow);
        fields("textField", &TooltipTargeted::_textField);
        fields("minWidth", &TooltipTargeted::_minWidth);
        fields("maxWidth", &TooltipTargeted::_maxWidth);
        fields("minHeight", &TooltipTargeted::_minHeight);
        fields("minArrowOffsetX", &TooltipTargeted::_minArrowOffsetX);
        fields("targetSpace", &TooltipTargeted::_targetSpace);
        fields("textOffsets", &TooltipTargeted::_textOffsets);
    }

    Event<> CloseRequested;  // after the showing time, or at a tap

    // The target is a rectangle of this size around a node.
    void Initialize(Settings settings, Vec2 targetSize, Node* target, Rectangle* area);
    void Recalculate();
    void Show(Action onComplete = {});
    void Hide(Action onComplete = {});
    void Close() { CloseRequested(); }

private:
    void RecalculateTooltipSize();
    void RecalculateTooltipPosition();
    bool HasRoom(Vec2 side, Vec2 target) const;
    void PlaceAt(Vec2 side, Vec2 target);
    float LeastEdgeRoom() const { return _minArrowOffsetX + _arrow->Size().x / 2; }

    std::shared_ptr<Template> _closeButtonTemplate;
    Ref<CanvasGroup> _canvasGroup;
    Ref<Rectangle> _tooltip, _arrow;  // the box has its pivot in the middle; the arrow's picture points up
    Ref<presentation::LocalizedTmpTextFieldV2> _textField;
    float _minWidth = 0, _maxWidth = 0, _minHeight = 0;
    float _minArrowOffsetX = 0;  // between the arrow and the area's edge
    float _targetSpace = 0;      // between the arrow and the target
    float _textOffsets = 0;      // on each side of the text

    Settings _settings;
    Vec2 _targetSize;
    Ref<Node> _target;
    Ref<Rectangle> _area;
    Vec2 _calculatedPointerVector;  // from the box towards the target
    Ref<ui::JexoButton> _closeButtonInstance;
    std::optional<TooltipAnimation> _animation;
};

}  // namespace vellicor::screens

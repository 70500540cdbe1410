#pragma once

#include <optional>
#include <vector>

#include "engine/Rectangle.h"

namespace vellicor::ui {

// Sizes the panel of a popup, on whose node it sits: as wide as the screen allows, and as high as its rows.
//
//     _stack->ConfigureWidth(GetRectangle());          // first, since texts wrap at this width
//     _stack->ConfigureHeight({{_title, 32}, {_content, 24, contentHeight}, {_text, 24}}, 106);
class PopupStack : public Component {
public:
    struct Row {
        Ref<Rectangle> Part;  // one that is null or inactive takes no room, and neither does its gap
        float GapBefore = 0;
        std::optional<float> Height = {};  // by default what its text needs, or else the height that it has
        float MinHeight = 0;
    };

    static void Describe(auto& fields) {
        fields.template Class<PopupStack, Component>();
        fields("minIndent", &PopupStack::MinIndent);
        fields("maxWidth", &PopupStack::MaxWidth);
    }

    float MinIndent = 16;  // on each side
    float MaxWidth = 327;

    // Returns the width that its rows may take. Without a parent that is the greatest one, and the panel keeps its own.
    float ConfigureWidth(const Rectangle* parent);
    float Width() const { return GetRectangle()->Size().x; }
    // Stacks the rows from the top. `heightAfter` is the room below the last one, where the buttons stand.
    void ConfigureHeight(const std::vector<Row>& rows, float heightAfter);
};

}  // namespace vellicor::ui

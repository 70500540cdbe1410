#pragma once

#include "engine/drawing/Image.h"

namespace vellicor::postcards {

// A band of light that waits at the upper left corner of a square, to be moved across it to `End`. It shows only within
// a shape. Its creator destroys the window when the light has passed.
struct Shine {
    struct Style {
        static void Describe(auto& fields) {
            fields.template Class<Style>();
            fields("reach", &Style::Reach);
            fields("alpha", &Style::Alpha);
        }
        float Reach = 0.5f;  // its thickness, and its distance from the middle on each axis, as parts of the width
        float Alpha = 0.3f;
    };

    static Shine Create(const Rectangle& over, const Image& shape, std::shared_ptr<Sprite> band, const Style& style);
    Action Remover() const;

    Ref<Node> Window;
    Ref<Image> Band;
    Vec2 End;
};

}  // namespace vellicor::postcards

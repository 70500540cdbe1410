/*
 * Builds a masked window over a rectangle and a slanted band of light inside it, and leaves moving
 * the band to the caller.
 */
#include "liveops/events/postcards/views/Shine.h"

#include "engine/Node.h"
#include "engine/Rectangle.h"
#include "engine/drawing/Mask.h"

namespace vellicor::postcards {

Shine Shine::Create(const Rectangle& over, const Image& shape, std::shared_ptr<Sprite> band, const Style& style) {
    Node* window = over.GetNode()->AddChild("BlickWindow");
    window->Add<Rectangle>()->Stretch();
    auto* outline = window->Add<Image>();
    // The mask copies sprite, type and pixel scale, so that its outline matches the shape's.
    outline->SetSprite(shape.GetSprite());
    outline->SetType(shape.GetType());
    outline->SetPixelsPerUnitMultiplier(shape.PixelsPerUnitMultiplier());
    outline->SetRaycastTarget(false);
    window->Add<Mask>()->SetShowGraphic(false);

    const float width = over.Size().x, reach = style.Reach * width;
    Node* light = window->AddChild("BlickAnimation");
    auto* place = light->Add<Rectangle>();
    // For a width of 200 and a Reach of 0.75, the band is 600 long and 150 thick and goes from
    // (-150, 150) to (150, -150). The 45 degree turn sets its length across that path.
    place->SetSizeDelta({3 * width, reach});
    place->SetAnchoredPosition({-reach, reach});
    light->SetEuler({0, 0, 45});
    auto* image = light->Add<Image>();
    image->SetSprite(std::move(band));
    image->SetAlpha(style.Alpha);
    image->SetRaycastTarget(false);
    return {window, image, {reach, -reach}};
}

Action Shine::Remover() const {
    // Captures only the window, whose removal takes the band with it.
    return [window = Window] {
        if (window) window->Destroy();
    };
}

}  // namespace vellicor::postcards

/*
 * Paints a vertical gradient as a stack of child nodes, one for each band between neighbouring
 * points. Initialize removes the old bands and chooses the shapes, so that just the outer ends are
 * round, and CreateGradientSegment builds one band from a sprite and an optional gradient.
 */
#include "liveops/events/ui/popups/CommonPopupBackground.h"

#include "engine/Rectangle.h"
#include "engine/drawing/TwoColorGradient.h"

namespace vellicor::events {

void CommonEventsPopupBackgroundController::Initialize(const CommonBackgroundSettings& settings,
                                                       const IFastThemesAccess& themes) {
    // The loop runs over a copy of the list, since destroying a child may change the original.
    for (const auto& band : std::vector(GetNode()->Children())) band->Destroy();

    const auto& points = settings.Points;
    if (points.empty()) return;
    const auto colorOf = [&](size_t point) { return themes.FindColor(points[point].ColorKey); };
    const size_t last = points.size() - 1;
    // One point gives both ends the same colour. With two, the first is the top colour, and their
    // positions are not read.
    if (last <= 1) return CreateGradientSegment({0, 1, colorOf(last), colorOf(0), settings.FullCircle, settings.Ppu});

    CreateGradientSegment({0, points[1].Position, colorOf(0), colorOf(1), settings.HalfCircle, settings.Ppu, true});
    // Three points at 0, 0.4 and 1 skip this loop and give the bands 0 to 0.4 and 0.4 to 1. A
    // fourth point adds one middle band.
    for (size_t k = 1; k + 1 < last; ++k) {
        CreateGradientSegment(
            {points[k].Position, points[k + 1].Position, colorOf(k), colorOf(k + 1), settings.PixelSprite});
    }
    CreateGradientSegment(
        {points[last - 1].Position, 1, colorOf(last - 1), colorOf(last), settings.HalfCircle, settings.Ppu});
}

void CommonEventsPopupBackgroundController::CreateGradientSegment(const Band& band) {
    Node* node = GetNode()->AddChild("Band");
    auto* rectangle = node->Add<Rectangle>();
    rectangle->SetAnchors({0, band.Start}, {1, band.End});
    rectangle->SetSizeDelta({});
    node->SetScale({1, band.IsUpsideDown ? -1.f : 1.f, 1});

    auto* image = node->Add<Image>();
    image->SetSprite(band.Shape);
    if (band.Ppu != 0) {
        image->SetType(ImageType::Sliced);
        image->SetPixelsPerUnitMultiplier(band.Ppu);
    }

    if (!band.Bottom || !band.Top) return;
    auto* gradient = node->Add<TwoColorGradient>();
    // The negative scale also flips the gradient, so the colours are swapped to end up the right
    // way round on screen.
    gradient->Color1 = band.IsUpsideDown ? *band.Bottom : *band.Top;
    gradient->Color2 = band.IsUpsideDown ? *band.Top : *band.Bottom;
    gradient->ManualUpdate();
}

}  // namespace vellicor::events

/*
 * Turns one progress value into the fill amount, the angles of both end dots and whether they
 * show.
 */
#include "ui/controls/ProgressRing.h"

namespace vellicor::ui {

float ProgressRing::GetAngle(float amount) const {
    // Origin 0 gives 180, which turns a dot from the top to the bottom; origin 2 gives 360, the
    // top again.
    float start = static_cast<float>(Fill->FillOrigin()) * 90 + 180;
    return start + amount * (Fill->FillClockwise() ? -360.f : 360.f);
}

void ProgressRing::SetProgressValue(float progress) {
    constexpr float FullWithin = 0.0001f;
    // NaN is caught by itself, as comparisons in a clamp can let it through.
    _progress = std::isnan(progress) ? 0 : Clamp01(progress);
    bool isClosed = ClosesWhenFull && 1 - _progress <= FullWithin;
    // With the default limit, 0.99 is shown as 0.975, while 1 closes the ring.
    float shown = isClosed ? _progress : std::min(_progress, Limit);
    Fill->SetFillAmount(LimitsFill ? shown : _progress);
    DotStatic->GetNode()->SetEuler({0, 0, GetAngle(0)});
    DotDynamic->GetNode()->SetEuler({0, 0, GetAngle(shown)});
    SetActiveDots(shown > DotsAbove);
}

void ProgressRing::SetActiveDots(bool active) {
    DotStatic->GetNode()->SetActive(active);
    DotDynamic->GetNode()->SetActive(active);
}

void ProgressRing::SetColor(const Color& color, bool isFront) {
    if (!isFront) return Background->SetColor(color);
    for (const Ref<Image>& image : {Fill, DotStatic, DotDynamic}) image->SetColor(color);
}

}  // namespace vellicor::ui

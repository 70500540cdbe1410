/*
 * Derives a canvas's scale from the screen's size and a reference size, which is either set or
 * picked by device and shape. Apply runs when the component is enabled, when the screen changes,
 * and when a new reference is set while it is active.
 */
#include "engine/ui/CanvasScaler.h"

#include <algorithm>

#include "engine/Application.h"
#include "engine/drawing/Canvas.h"

namespace vellicor::engine {

namespace {

// Of two shapes, whether the screen is nearer to the longer one.
bool IsNearerTo(Vec2 longer, Vec2 shorter, float aspect) {
    // Compares with the geometric mean of both ratios, squared to save the root. For 812 / 375 and
    // 667 / 375 the border is about 1.96, so a screen of 2:1 counts as tall.
    return aspect * aspect > longer.y / longer.x * (shorter.y / shorter.x);
}

}  // namespace

Vec2 CanvasScaler::ReferenceResolution() const {
    // A size with a zero or negative side brings the default back.
    if (_set.x > 0 && _set.y > 0) return _set;
    const DeviceProfile& screen = App().Device();
    float width = static_cast<float>(screen.Width), height = static_cast<float>(screen.Height);
    // Longer side by shorter, so turning the device does not change the choice.
    float aspect = width > 0 && height > 0 ? std::max(width / height, height / width) : 1;
    Vec2 upright = App().Options().Device.IsTablet()        ? _tablet
                   : IsNearerTo(_tallPhone, _phone, aspect) ? _tallPhone
                                                            : _phone;
    return width > height ? Vec2{upright.y, upright.x} : upright;
}

void CanvasScaler::SetReferenceResolution(Vec2 size) {
    _set = size;
    if (IsActive()) Apply();
}

float CanvasScaler::ScaleFactor() const {
    Vec2 reference = ReferenceResolution();
    const DeviceProfile& screen = App().Device();
    // The smaller ratio keeps the whole reference visible: 1000 x 1500 pixels over 500 x 500 units
    // give 2, not 3, and the height has 750 units.
    return std::min(static_cast<float>(screen.Width) / reference.x, static_cast<float>(screen.Height) / reference.y);
}

void CanvasScaler::OnEnabled() {
    App().ScreenChanged.Add(this, &CanvasScaler::Apply);
    Apply();
}

void CanvasScaler::OnDisabled() {
    App().ScreenChanged.Remove(this, &CanvasScaler::Apply);
}

void CanvasScaler::Apply() {
    if (auto* canvas = Get<Canvas>()) canvas->SetScaleFactor(ScaleFactor());
}

}  // namespace vellicor::engine

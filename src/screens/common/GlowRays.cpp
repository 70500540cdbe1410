/*
 * Keeps the rays level with the picture, turns them and sets their alpha by their distance from
 * it. Initialize places them and starts the per-frame work in OnLateUpdate, which does nothing
 * before that call.
 */
#include "screens/common/GlowRays.h"

#include <cmath>

#include "core/extensions/ComponentExtensions.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/tween/Ease.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::screens {

void GlowRays::Initialize() {
    UpdateRaysPositionDelayed();
    _raysCanvasGroup->SetAlpha(1);
    // Later calls still move the rays, but don't subscribe a second time.
    if (std::exchange(_isInitialized, true)) return;
    ui::WindowsManager::OrientationChangedStatic().AddCall(
        this, [this](ui::JexoScreenOrientation) { UpdateRaysPositionDelayed(); });
}

void GlowRays::UpdateRaysPositionDelayed() {
    if (!GetNode()->Active()) return;
    auto follow = [this] {
        // Only the height follows the picture; x stays.
        GetRectangle()->SetAnchoredPosition({GetRectangle()->AnchoredPosition().x, _levelPreview->AnchoredPosition().y});
    };
    core::DelayFrames(this, follow, 1);
}

void GlowRays::OnLateUpdate() {
    if (!_isInitialized) return;
    UpdateAlpha();
    const float turn = _rotationSpeed * App().GetClock().DeltaTime();
    GetNode()->SetRotation(GetNode()->Rotation() * Quat::FromEuler({0, 0, turn}));
}

void GlowRays::UpdateAlpha() {
    const Node& picture = *_levelPreview->GetNode();
    // The length is converted to world units, as the distance below is measured there.
    const float reach = picture.ToWorld({0, _disappearanceLength, 0}).y - picture.WorldPosition().y;
    const Vec3 away = picture.WorldPosition() - GetNode()->WorldPosition();
    // With a reach of 100 and a distance of 50, nearness is 0.5 and the eased alpha about 0.29. A
    // zero reach would divide by zero, so it hides the rays.
    const float nearness = reach == 0 ? 0 : Clamp01(1 - std::hypot(away.x, away.y) / reach);
    _raysCanvasGroup->SetAlpha(static_cast<float>(engine::Progress(Ease::InSine, nearness)));
}

}  // namespace vellicor::screens

/*
 * Copies the window's size and position, and the position, rotation and alpha of its rays, at each
 * late update.
 */
#include "screens/win/parts/SkyAgain.h"

namespace vellicor::screens {

void SkyAgain::OnLateUpdate() {
    GetRectangle()->SetSize(_window->Size());
    GetNode()->SetWorldPosition(_window->GetNode()->WorldPosition());

    const Node& rays = *_rays->GetNode();
    Node& again = *_raysAgain->GetNode();
    again.SetWorldPosition(rays.WorldPosition());
    again.SetRotation(rays.Rotation());
    _raysAgain->SetAlpha(_rays->Alpha());
}

}  // namespace vellicor::screens

#include "app/loading/ScreenDissolve.h"

#include "engine/Application.h"
#include "engine/drawing/Renderer.h"

namespace vellicor::app {

void ScreenDissolve::OnCreated() {
    App().ScreenChanged.Add(this, &ScreenDissolve::End);
}

void ScreenDissolve::Play() {
    // So early, the next change comes in beneath what still covers everything. This spares a start its second picture.
    constexpr float Covering = 0.9f;
    if (_fade && _picture && _picture->GetColor().a > Covering) return;
    std::shared_ptr<Texture> seen = App().GetRenderer().TakePicture();
    End();
    if (!seen) return;
    _picture->SetTexture(std::move(seen));
    _picture->SetColor(White);
    _picture->GetNode()->SetActive(true);
    _fade = Tween::FadeTo(_picture, 0, _seconds)->SetEase(Ease::InOutSine)->SetLink(this);
    _fade->OnComplete(this, &ScreenDissolve::End);
}

void ScreenDissolve::End() {
    SafeKill(std::exchange(_fade, nullptr));
    if (!_picture) return;
    _picture->GetNode()->SetActive(false);
    _picture->SetTexture(nullptr);
}

}  // namespace vellicor::app

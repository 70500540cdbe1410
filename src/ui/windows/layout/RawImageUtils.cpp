#include "ui/windows/layout/RawImageUtils.h"

#include "engine/Routine.h"

namespace vellicor::ui {

bool RawImageUtils::Initialize() {
    constexpr int SmallestSide = 4;
    Vec2 size = _rawImage->GetRectangle()->Size();
    int width = static_cast<int>(size.x * _textureScaleFactor), height = static_cast<int>(size.y * _textureScaleFactor);
    if (_textureScaleFactor <= 0 || width < SmallestSide || height < SmallestSide) return false;
    std::shared_ptr<Texture> texture = _targetCamera->Target();
    if (!texture || texture->Width() != width || texture->Height() != height) {
        if (texture) texture->Destroy();
        texture = Texture::MakeTarget(width, height);
        _rawImage->SetTexture(texture);
        _targetCamera->SetTarget(texture);
    }
    _targetCamera->SetClears(true);
    _targetCamera->SetBackground(_targetCamera->Background().WithAlpha(0));
    return true;
}

void RawImageUtils::StartRender() {
    if (!Initialize()) return;
    _rawImage->GetNode()->SetActive(true);
    _targetCameraRoot->SetActive(true);
    _targetCamera->Render();
}

void RawImageUtils::StopRender() {
    _rawImage->GetNode()->SetActive(false);
    _targetCameraRoot->SetActive(false);
}

void RawImageUtils::RenderOneFrame() {
    StartRender();
    StopRender();
}

void RawImageUtils::RenderForSeconds(float seconds, bool isRealtime) {
    StartRender();
    StopRoutines();
    StartRoutine(StopAfter(seconds, isRealtime));
}

Routine RawImageUtils::StopAfter(float seconds, bool isRealtime) {
    if (isRealtime) {
        co_await WaitReal(seconds);
    } else {
        co_await Wait(seconds);
    }
    StopRender();
}

}  // namespace vellicor::ui

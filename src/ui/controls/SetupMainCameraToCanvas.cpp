/*
 * Gives the canvas the main camera on creation and again after each scene load, as a new scene may
 * bring another camera. The subscription lasts until the component is destroyed, so it works while
 * disabled too.
 */
#include "ui/controls/SetupMainCameraToCanvas.h"

#include "engine/Application.h"
#include "engine/Scenes.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Canvas.h"

namespace vellicor::ui {

void SetupMainCameraToCanvas::OnCreated() {
    App().GetScenes().Loaded.Add(this, &SetupMainCameraToCanvas::OnSceneLoaded);
    TakeCamera();
}

void SetupMainCameraToCanvas::OnDestroyed() {
    App().GetScenes().Loaded.Remove(this, &SetupMainCameraToCanvas::OnSceneLoaded);
}

void SetupMainCameraToCanvas::TakeCamera() {
    if (auto* canvas = Get<Canvas>()) canvas->SetCamera(Camera::Main());
}

}  // namespace vellicor::ui

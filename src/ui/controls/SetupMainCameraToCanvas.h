#pragma once

#include "engine/Component.h"

namespace vellicor::ui {

// A canvas that outlives scenes is seen by the main camera of each.
class SetupMainCameraToCanvas : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<SetupMainCameraToCanvas, Component>(); }

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void OnSceneLoaded(std::string) { TakeCamera(); }
    void TakeCamera();
};

}  // namespace vellicor::ui

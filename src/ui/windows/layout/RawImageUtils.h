#pragma once

#include "engine/drawing/Camera.h"
#include "engine/drawing/RawImage.h"

namespace vellicor::ui {

// Shows in the interface what a camera of its own sees.
class RawImageUtils : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<RawImageUtils, Component>();
        fields("rawImage", &RawImageUtils::_rawImage);
        fields("targetCamera", &RawImageUtils::_targetCamera);
        fields("targetCameraRoot", &RawImageUtils::_targetCameraRoot);
        fields("textureScaleFactor", &RawImageUtils::_textureScaleFactor);
    }

    virtual void RenderOneFrame();
    virtual void StartRender();
    virtual void StopRender();
    // Again before the end starts the time anew.
    void RenderForSeconds(float seconds, bool isRealtime);

protected:
    virtual bool Initialize();  // false: there is too little to see

    Ref<RawImage> _rawImage;
    Ref<Camera> _targetCamera;
    Ref<Node> _targetCameraRoot;
    float _textureScaleFactor = 1;  // pixels a unit

private:
    Routine StopAfter(float seconds, bool isRealtime);
};

}  // namespace vellicor::ui

/*
 * Copies the icon from the project settings into an image once, when the component is created.
 */
#pragma once

#include "app/common/ProjectSettings.h"
#include "core/di/ProjectContext.h"
#include "engine/drawing/Image.h"

namespace vellicor::screens {

// Shows the application's icon.
class AppIcon : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AppIcon, Component>();
        fields("image", &AppIcon::_image);
    }

    void OnCreated() override { _image->SetSprite(ProjectContext::GetInstance<app::ProjectSettings>()->AppIcon); }

private:
    // Must be assigned before OnCreated, which uses it without a check.
    Ref<Image> _image;
};

}  // namespace vellicor::screens

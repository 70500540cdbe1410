#pragma once

#include "engine/Component.h"
#include "engine/assets/AssetLink.h"
#include "engine/drawing/Sprite.h"

namespace vellicor::engine {
class Image;
}

namespace vellicor::ui {

// Loads an image's sprite when the image is made, rather than with the template that holds it.
class LazyImageExt : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<LazyImageExt, Component>();
        fields("image", &LazyImageExt::_image);  // the node's own by default
        fields("sprite", &LazyImageExt::_sprite);
    }

    void OnCreated() override;

private:
    Ref<Image> _image;
    AssetLink<Sprite> _sprite;
};

}  // namespace vellicor::ui

#pragma once

#include "engine/Component.h"
#include "engine/assets/AssetLink.h"
#include "engine/drawing/Sprite.h"

namespace vellicor::engine {
class Image;
}

namespace vellicor::ui {

// Loads an image's sprite when the image is made, or only when it is told to, rather than with the template that holds
// it.
class LazyImageExt : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<LazyImageExt, Component>();
        fields("image", &LazyImageExt::_image);  // the node's own by default
        fields("sprite", &LazyImageExt::_sprite);
        fields("showsAtOnce", &LazyImageExt::_showsAtOnce);
    }

    void Show();
    void Hide();  // empties the image and lets go of the sprite

    void OnCreated() override;
    void OnDestroyed() override { _sprite.Release(); }

private:
    Image& Target();

    Ref<Image> _image;
    AssetLink<Sprite> _sprite;
    bool _showsAtOnce = true;
};

}  // namespace vellicor::ui

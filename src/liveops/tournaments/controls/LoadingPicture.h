#pragma once

#include "engine/drawing/Image.h"

namespace vellicor::tournaments {

// A place for an avatar or a medal, which shows a loader for as long as it has no picture.
class LoadingPicture : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<LoadingPicture, Component>();
        fields("image", &LoadingPicture::_image);
        fields("container", &LoadingPicture::_container);
        fields("loader", &LoadingPicture::_loader);
    }

    const std::shared_ptr<Sprite>& GetSprite() const { return _image->GetSprite(); }
    void SetSprite(const std::shared_ptr<Sprite>& sprite) {
        _image->SetSprite(sprite);
        _container->SetActive(sprite != nullptr);
        _loader->SetActive(sprite == nullptr);
    }

private:
    Ref<Image> _image;
    Ref<Node> _container, _loader;  // the container holds the image and its frame
};

}  // namespace vellicor::tournaments

/*
 * Puts the sprite on its image at creation, finding the image if unset.
 */
#include "app/common/LazyImageExt.h"

#include "engine/drawing/Image.h"

namespace vellicor::app {

void LazyImageExt::OnCreated() {
    if (!_image) _image = Get<Image>();
    _image->SetSprite(_sprite.Get());
}

}  // namespace vellicor::app

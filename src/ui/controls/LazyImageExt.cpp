#include "ui/controls/LazyImageExt.h"

#include "engine/drawing/Image.h"

namespace vellicor::ui {

void LazyImageExt::OnCreated() {
    if (!_image) _image = Get<Image>();
    _image->SetSprite(_sprite.Get());
}

}  // namespace vellicor::ui

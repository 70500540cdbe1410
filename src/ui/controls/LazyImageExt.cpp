/*
 * Puts the linked sprite on the image in Show and takes it off in Hide; Target finds the image for
 * both.
 */
#include "ui/controls/LazyImageExt.h"

#include "engine/drawing/Image.h"

namespace vellicor::ui {

void LazyImageExt::OnCreated() {
    if (_showsAtOnce) Show();
}

Image& LazyImageExt::Target() {
    if (!_image) _image = Get<Image>();
    return *_image;
}

void LazyImageExt::Show() {
    Target().SetSprite(_sprite.Get());
}

void LazyImageExt::Hide() {
    // The image is emptied first, so that it doesn't hold a sprite whose link has been released.
    Target().SetSprite(nullptr);
    _sprite.Release();
}

}  // namespace vellicor::ui

/*
 * Puts a module's picture and background on a card and sizes the picture's parent.
 */
#include "ui/cards/PromoLook.h"

#include "ui/cards/CardTools.h"

namespace vellicor::ui::cards {

void PromoArt::Show(const JexoPromoWidgetContentData& data) const {
    if (data.Background) Background->SetSprite(data.Background);
    Image->SetSprite(data.Sprite);
    Image->SetEnabled(data.Sprite != nullptr);  // without a sprite it would be a white box
    Image->GetNode()->SetScale({IsArabicLanguage() && !data.ImageScaleForRtl ? -1.f : 1.f, 1, 1});
    // The custom size wins even without a sprite. With neither, the rectangle keeps its size.
    if (data.OverrideSpriteSize) {
        ImageParentRect->SetSize(data.CustomSpriteSize);
    } else if (data.Sprite) {
        ImageParentRect->SetSize(data.Sprite->Bounds().Size());
    }
}

}  // namespace vellicor::ui::cards

/*
 * Holds the measures for a title above a text and the images of a card's art. The contents call
 * PromoArt::Show during OnInit, and HeightAround when they measure their texts.
 */
#pragma once

#include "engine/drawing/Image.h"
#include "ui/cards/JexoPromoWidgetContentData.h"

// What the promo content and the locked content have in common.
namespace vellicor::ui::cards {

// The heights of a title above a text.
struct ContentLayoutSettings {
    static void Describe(auto& fields) {
        fields.template Class<ContentLayoutSettings>();
        fields("defaultHeight", &ContentLayoutSettings::DefaultHeight);
        fields("defaultTitleHeight", &ContentLayoutSettings::DefaultTitleHeight);
        fields("defaultTextHeight", &ContentLayoutSettings::DefaultTextHeight);
        fields("maximumTextHeight", &ContentLayoutSettings::MaximumTextHeight);
        fields("titleTopOffset", &ContentLayoutSettings::TitleTopOffset);
        fields("textSpace", &ContentLayoutSettings::TextSpace);
        fields("textBottomOffset", &ContentLayoutSettings::TextBottomOffset);
    }

    // The least height of the whole content. The promo content can take its data's ContentHeight
    // instead; the locked content cannot.
    float DefaultHeight = 66;
    float DefaultTitleHeight = 20;
    float DefaultTextHeight = 26;
    // Only the promo content applies this. It must not be less than DefaultTextHeight, because
    // std::clamp requires ordered bounds.
    float MaximumTextHeight = 32;
    float TitleTopOffset = 9;
    float TextSpace = 2;
    float TextBottomOffset = 9;

    // The defaults give 9 + 20 + 2 + 26 + 9 = 66, which is DefaultHeight, so a change to one of
    // them should keep the two in step.
    float HeightAround(float title, float text) const {
        return TitleTopOffset + title + TextSpace + text + TextBottomOffset;
    }
};

// The module's picture on its background.
struct PromoArt {
    static void Describe(auto& fields) {
        fields.template Class<PromoArt>();
        fields("imageParent", &PromoArt::ImageParentRect);
        fields("image", &PromoArt::Image);
        fields("background", &PromoArt::Background);
    }

    Ref<Rectangle> ImageParentRect;  // takes the picture's size
    Ref<engine::Image> Image;
    Ref<engine::Image> Background;

    // Const, since it changes the components behind the references and not the references.
    void Show(const JexoPromoWidgetContentData& data) const;
};

}  // namespace vellicor::ui::cards

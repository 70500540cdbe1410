#pragma once

#include "engine/Rectangle.h"
#include "engine/text/Text.h"

namespace vellicor::tournaments {

// Sizes the panel of a popup that has a title at its top and a description near its bottom. The template is laid out
// for one line of each, and every further line makes the panel higher.
struct PopupPanelLayout {
    static void Describe(auto& fields) {
        using Self = PopupPanelLayout;
        fields.template Class<Self>();
        fields("content", &Self::Content);
        fields("mainContent", &Self::MainContent);
        fields("title", &Self::Title);
        fields("description", &Self::Description);
        fields("preferredWidth", &Self::PreferredWidth);
        fields("minWidth", &Self::MinWidth);
        fields("paddingLeftRight", &Self::PaddingLeftRight);
        fields("baseHeight", &Self::BaseHeight);
        fields("titleLineHeight", &Self::TitleLineHeight);
        fields("descriptionLineHeight", &Self::DescriptionLineHeight);
    }

    Ref<Rectangle> Content;
    Ref<Rectangle> MainContent;  // what stands above the description, anchored to the panel's bottom at 0
    Ref<Text> Title, Description;
    float PreferredWidth = 327, MinWidth = 288, PaddingLeftRight = 16;
    float BaseHeight = 0, TitleLineHeight = 0, DescriptionLineHeight = 0;

    void UpdateLayout(const Rectangle& root) const;
};

}  // namespace vellicor::tournaments

#pragma once

#include "engine/drawing/Sprite.h"
#include "engine/text/Text.h"
#include "ui/windows/popups/JexoPopupCustomContent.h"
#include "ui/windows/popups/JexoSliderPopupData.h"

// The pages of the slider popup, and what they hold.
namespace vellicor::ui {

// A page holds the same kind of block as the standard popup, so JexoPopupCustomContentSimple serves both.
using JexoSliderPageContentBase = JexoPopupCustomContentBase;

enum class JexoSliderPageContentSimpleConfigurableType : int32_t { Image = 0, RectTransform = 1 };

struct JexoSliderPageContentSimpleConfigurableData {
    static void Describe(auto& fields) {
        using Self = JexoSliderPageContentSimpleConfigurableData;
        fields.template Class<Self>();
        fields("contentHeight", &Self::ContentHeight);
        fields("subContentSize", &Self::SubContentSize);
        fields("subContentType", &Self::SubContentType);
        fields("useArabicReverse", &Self::UseArabicReverse);
        fields("image", &Self::ImageTyped);
        fields("template", &Self::RectTransformTyped);
    }

    float ContentHeight = 0;
    Vec2 SubContentSize;
    JexoSliderPageContentSimpleConfigurableType SubContentType = JexoSliderPageContentSimpleConfigurableType::Image;
    bool UseArabicReverse = false;  // turns it back in a mirrored window
    std::shared_ptr<Sprite> ImageTyped = {};
    std::shared_ptr<Template> RectTransformTyped = {};
};

// Shows a sprite or a template, as its data says ("ui/slider/picture"). With data of another kind it hides itself.
class JexoSliderPageContentSimpleConfigurable : public JexoSliderPageContentBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoSliderPageContentSimpleConfigurable, JexoSliderPageContentBase>();
        fields("subContent", &JexoSliderPageContentSimpleConfigurable::_subContentRt);
    }

    Rectangle* Rt() const override { return GetRectangle(); }
    void Configure(const std::any& data) override;
    float GetHeight() const override { return _contentHeight; }

private:
    Ref<Rectangle> _subContentRt;
    float _contentHeight = 0;
};

// One page. All pages of a popup give their content the height of the tallest one, so that their texts line up.
class JexoSliderPageVcBase : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<JexoSliderPageVcBase, Component>(); }

    virtual void Configure(const JexoSliderPageData& data, bool keysAsText) = 0;
    virtual float GetHeightBase() const = 0;  // of its content
    virtual void BuildLayout(float maxBaseHeight) = 0;
    virtual float GetHeightFull() const = 0;
};

// A block with a text below it.
class JexoSliderPageVcContentTemplatePlusText : public JexoSliderPageVcBase {
public:
    static void Describe(auto& fields) {
        using Self = JexoSliderPageVcContentTemplatePlusText;
        fields.template Class<Self, JexoSliderPageVcBase>();
        fields("contentParent", &Self::_contentParent);
        fields("text", &Self::_text);
        fields("spaceBetweenTextAndContent", &Self::_spaceBetweenTextAndContent);
    }

    void Configure(const JexoSliderPageData& data, bool keysAsText) override;
    float GetHeightBase() const override { return _contentHeight; }
    void BuildLayout(float maxBaseHeight) override;
    float GetHeightFull() const override { return _fullHeight; }

private:
    Ref<Rectangle> _contentParent;
    Ref<Text> _text;
    float _spaceBetweenTextAndContent = 24;
    float _contentHeight = 0, _fullHeight = 0;
};

}  // namespace vellicor::ui

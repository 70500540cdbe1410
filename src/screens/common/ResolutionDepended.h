#pragma once

#include "engine/text/Text.h"
#include "engine/ui/CanvasScaler.h"
#include "ui/controls/ResolutionDepended.h"

namespace vellicor::screens {

// A text's sizes for the layout, a little wider than it says itself.
class LocalizedTextLayoutElement : public Component, public ILayoutElement {
public:
    static void Describe(auto& fields) {
        fields.template Class<LocalizedTextLayoutElement, Component>();
        fields("text", &LocalizedTextLayoutElement::_textLayout);
        fields("extraSpace", &LocalizedTextLayoutElement::_extraSpace);
    }

    LayoutSize GetLayoutSize(Axis axis) const override;
    int LayoutPriority() const override { return _textLayout ? _textLayout->LayoutPriority() + 1 : 0; }

private:
    Ref<Text> _textLayout;
    float _extraSpace = 0.2f;
};

// Takes the growth of the canvas back from the heights of its layout element, whatever size the screen gets.
class ResolutionDependedLayoutElement : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ResolutionDependedLayoutElement, Component>();
        fields("layoutElement", &ResolutionDependedLayoutElement::_layoutElement);
    }

    void OnStarted() override;
    void OnResized() override { Apply(); }
    void OnDestroyed() override;

private:
    void Apply();

    Ref<LayoutElement> _layoutElement;
    float _minHeight = 0, _preferredHeight = 0;  // as authored
    bool _isInitialized = false;
};

class ResolutionDependedObject : public ui::UiElementsResolutionDependedObject {
public:
    static void Describe(auto& fields) {
        fields.template Class<ResolutionDependedObject, ui::UiElementsResolutionDependedObject>();
    }
};

// As wide as its content, up to a limit.
class ContentWidthFitter : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ContentWidthFitter, Component>();
        fields("maxWidth", &ContentWidthFitter::_maxWidth);
    }

    void OnLateUpdate() override;

private:
    float _maxWidth = 400;
};

}  // namespace vellicor::screens

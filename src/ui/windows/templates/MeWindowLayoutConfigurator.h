#pragma once

#include "engine/ui/ScrollView.h"
#include "ui/windows/templates/MeWindowSettings.h"

namespace vellicor::ui {

// Divides the "me" window. On tablets the rows and the page stand side by side; on phones each fills the window, and
// the page waits beyond its edge.
class MeWindowLayoutConfigurator : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<MeWindowLayoutConfigurator, Component>();
        fields("controls", &MeWindowLayoutConfigurator::_controlsRectTransform);
        fields("controlsScroll", &MeWindowLayoutConfigurator::_controlsScrollRect);
        fields("verticalSeparator", &MeWindowLayoutConfigurator::_verticalSeparator);
        fields("content", &MeWindowLayoutConfigurator::_contentRectTransform);
        fields("innerContent", &MeWindowLayoutConfigurator::_innerContentParent);
        fields("fadeImage", &MeWindowLayoutConfigurator::_fadeImageRect);
        fields("full", &MeWindowLayoutConfigurator::_fullRect);
    }

    void Configure(float tabBarHeight, const MeWindowLayoutSettings& settings);
    void UpdateFadeImageSize(float tabBarHeight);  // the cover leaves the tab bar free
    void UpdateInnerContentLayout(float tabBarHeight, const MeWindowElementContentPaddingSettings& padding,
                                  const MeWindowLayoutSettings& settings);
    void UpdateScrollAvailability();  // a list that fits can't be pulled
    void ResetScrollPosition();

private:
    Ref<Rectangle> _controlsRectTransform;
    Ref<ScrollView> _controlsScrollRect;
    Ref<Node> _verticalSeparator;
    Ref<Rectangle> _contentRectTransform, _innerContentParent;
    Ref<Rectangle> _fadeImageRect, _fullRect;
};

}  // namespace vellicor::ui

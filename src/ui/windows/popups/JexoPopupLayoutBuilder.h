#pragma once

#include "engine/Rectangle.h"
#include "ui/windows/popups/JexoPopupData.h"

namespace vellicor::ui {

// Gives the standard popup the height of what it holds: title, content and text from the top, the buttons from below.
class JexoPopupLayoutBuilder : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoPopupLayoutBuilder, Component>();
        fields("full", &JexoPopupLayoutBuilder::_fullRt);
        fields("self", &JexoPopupLayoutBuilder::_selfRt);
        fields("title", &JexoPopupLayoutBuilder::_title);
        fields("customContent", &JexoPopupLayoutBuilder::_customContent);
        fields("text", &JexoPopupLayoutBuilder::_text);
        fields("button1", &JexoPopupLayoutBuilder::_btn1);
        fields("button2", &JexoPopupLayoutBuilder::_btn2);
        fields("layoutSettings", &JexoPopupLayoutBuilder::_layoutSettings);
    }

    void Initialize(const JexoPopupLayoutSettings& settings) { _layoutSettings = settings; }

    virtual void ConfigureWidth();
    virtual void PreActivateContent();  // so that everything can be measured
    // `contentHeight`: of the content block, if there is one.
    void Build(std::optional<float> contentHeight, bool hasText, bool hasButton2);

private:
    Ref<Rectangle> _fullRt;  // fills the screen
    Ref<Rectangle> _selfRt;  // the panel
    Ref<Rectangle> _title, _customContent, _text, _btn1, _btn2;
    JexoPopupLayoutSettings _layoutSettings;
};

}  // namespace vellicor::ui

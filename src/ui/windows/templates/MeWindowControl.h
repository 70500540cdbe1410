#pragma once

#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "presentation/localization/LocalizedTmpTextField.h"
#include "ui/windows/templates/MeWindowElementModel.h"

// The kinds of rows in the "me" window.
namespace vellicor::ui {

class MeWindowControl : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<MeWindowControl, Component>(); }

    Rectangle* Rect() const { return GetRectangle(); }
    const MeWindowElementSettingsBase& Settings() const { return *Model->Settings; }
    bool IsShown() const { return _isShown; }

    void Initialize(MeWindowElementModel& model);
    virtual void Subscribe() {}
    virtual void Unsubscribe() {}
    virtual void ShowLogic();
    virtual void HideLogic();
    virtual void Select() {}  // on tablets, while its page is open
    virtual void Deselect() {}
    virtual void UpdateLayout();        // follows its availability
    virtual void PostUpdateLayout() {}  // once all rows have done that
    virtual void OnThemeChanged() {}

protected:
    virtual void OnInitialize() = 0;
    virtual void ConfigureHeight();

    Ref<MeWindowElementModel> Model;

private:
    bool _isShown = false;
};

// A gap or a line, as high as its element says.
class MeWindowControlEmptySpace : public MeWindowControl {
public:
    static void Describe(auto& fields) { fields.template Class<MeWindowControlEmptySpace, MeWindowControl>(); }

protected:
    void OnInitialize() override { ConfigureHeight(); }
};

// Base of the rows that can be pressed. They have an icon, a title, and on phones a chevron.
class MeWindowControlButton : public MeWindowControl {
public:
    static void Describe(auto& fields) {
        fields.template Class<MeWindowControlButton, MeWindowControl>();
        fields("button", &MeWindowControlButton::_button);
        fields("background", &MeWindowControlButton::_backgroundImage);
        fields("title", &MeWindowControlButton::_titleText);
        fields("icon", &MeWindowControlButton::_icon);
        fields("chevron", &MeWindowControlButton::_chevron);
    }

    bool Selected() const { return _selected; }

    void Subscribe() override;
    void Unsubscribe() override;
    void ShowLogic() override;
    void Select() override;
    void Deselect() override;
    void UpdateLayout() override;
    void OnThemeChanged() override { SetColors(_selected); }

protected:
    void OnInitialize() override;
    virtual void ConfigureText();
    virtual void ConfigureButtonHeightFromTextSize() = 0;
    virtual void OnButtonClick();
    static void ShowKey(presentation::LocalizedTmpTextFieldV2& label, const std::string& key);  // hides it for no key

    Ref<Button> _button;
    Ref<Image> _backgroundImage, _icon;
    Ref<presentation::LocalizedTmpTextFieldV2> _titleText;
    Ref<Node> _chevron;

private:
    void SetColors(bool selected);

    bool _selected = false;
};

// The usual row. The rows of a group look like one card: only its top and bottom corners are round.
class MeWindowControlDefaultButton : public MeWindowControlButton {
public:
    static void Describe(auto& fields) {
        fields.template Class<MeWindowControlDefaultButton, MeWindowControlButton>();
        fields("iconBack", &MeWindowControlDefaultButton::_iconBack);
        fields("shadow", &MeWindowControlDefaultButton::_shadow);
        fields("firstElementSprite", &MeWindowControlDefaultButton::_firstElementSprite);
        fields("middleElementSprite", &MeWindowControlDefaultButton::_middleElementSprite);
        fields("oneElementSprite", &MeWindowControlDefaultButton::_oneElementSprite);
        fields("paddingVertical", &MeWindowControlDefaultButton::_paddingVertical);
        fields("minButtonHeight", &MeWindowControlDefaultButton::_minButtonHeight);
    }

    void ShowLogic() override;
    void UpdateLayout() override;
    void PostUpdateLayout() override { ConfigureGroupBackground(); }

protected:
    void OnInitialize() override;
    void ConfigureButtonHeightFromTextSize() override;

private:
    void ConfigureGroupBackground();

    Ref<Image> _iconBack;
    Ref<Node> _shadow;                            // optional; only the lowest row of a group shows it
    std::shared_ptr<Sprite> _firstElementSprite;  // upside down for the last one
    std::shared_ptr<Sprite> _middleElementSprite, _oneElementSprite;
    float _paddingVertical = 22;
    float _minButtonHeight = 44;
};

// A card of its own, with a subtitle.
class MeWindowControlBigButton : public MeWindowControlButton {
public:
    static void Describe(auto& fields) {
        fields.template Class<MeWindowControlBigButton, MeWindowControlButton>();
        fields("textContainer", &MeWindowControlBigButton::_textContainer);
        fields("subtitle", &MeWindowControlBigButton::_subtitleText);
        fields("paddingVertical", &MeWindowControlBigButton::_paddingVertical);
        fields("spaceBetweenTexts", &MeWindowControlBigButton::_spaceBetweenTexts);
        fields("minButtonHeight", &MeWindowControlBigButton::_minButtonHeight);
        fields("textContainerRightTablet", &MeWindowControlBigButton::_textContainerRightTablet);
        fields("textContainerRightPhone", &MeWindowControlBigButton::_textContainerRightPhone);
    }

protected:
    void OnInitialize() override;
    void ConfigureText() override;
    void ConfigureButtonHeightFromTextSize() override;

private:
    Ref<Rectangle> _textContainer;
    Ref<presentation::LocalizedTmpTextFieldV2> _subtitleText;
    float _paddingVertical = 32;
    float _spaceBetweenTexts = 8;
    float _minButtonHeight = 82;
    float _textContainerRightTablet = 16, _textContainerRightPhone = 52;
};

}  // namespace vellicor::ui

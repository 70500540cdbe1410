#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Button.h"

namespace vellicor::devtools {

// A row with a title on the left, a value on the right, and optionally an arrow or a check mark.
class PirkButton : public Button {
public:
    static constexpr Color OriginalSubColor{35 / 255.0f, 43 / 255.0f, 72 / 255.0f, 153 / 255.0f};

    static void Describe(auto& fields) {
        fields.template Class<PirkButton, Button>();
        fields("mainLabel", &PirkButton::_mainLabel);
        fields("subLabel", &PirkButton::_subLabel);
        fields("images", &PirkButton::_images);
        fields("arrow", &PirkButton::_arrow);
        fields("check", &PirkButton::_check);
    }

    Text* MainLabel() const { return _mainLabel.Get(); }
    const std::string& MainText() const { return _mainLabel->GetText(); }
    Text* SubLabel() const { return _subLabel.Get(); }
    const std::string& SubText() const { return _subLabel->GetText(); }
    bool IsImageArrowRight() const;
    bool IsImageCheckDone() const;

    // The setters return the button, so that a row is one statement.
    PirkButton* SetMainText(std::string text);
    PirkButton* SetMainColor(const Color& color);
    PirkButton* SetSubText(std::string text);
    PirkButton* SetSubColor(const Color& color);
    PirkButton* SetImageArrowRight(bool isShown = true);  // showing one mark hides the other
    PirkButton* SetImageCheckDone(bool isShown = true);
    PirkButton* SetImageArrowRightColor(const Color& color);
    PirkButton* SetImageArrowCheckDone(const Color& color);  // the colour of the check mark

    void Disable();  // shows the check mark, and takes no more clicks
    void Enable();

private:
    void ShowMark(Graphic& mark, Graphic& other, bool isShown);

    Ref<Text> _mainLabel, _subLabel;
    Ref<Node> _images;
    Ref<Graphic> _arrow, _check;
};

}  // namespace vellicor::devtools

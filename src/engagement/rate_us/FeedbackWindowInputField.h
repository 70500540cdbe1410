#pragma once

#include "engine/ui/ScrollBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"

namespace vellicor::presentation {
class LocalizationControllerBase;
}  // namespace vellicor::presentation

namespace vellicor::engagement::rate_us {

// The field of the feedback form. It is the content of a scroll view, grows with its text, and keeps the caret in sight.
class FeedbackWindowInputField : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<FeedbackWindowInputField, Component>();
        fields("inputField", &FeedbackWindowInputField::_inputField);
        fields("scrollRect", &FeedbackWindowInputField::_scrollRect);
        fields("scrollBar", &FeedbackWindowInputField::_scrollBar);
        fields("topFade", &FeedbackWindowInputField::_topFade);
        fields("bottomFade", &FeedbackWindowInputField::_bottomFade);
    }

    const std::string& GetText() const { return _inputField->GetText(); }
    bool HasKeyboard() const { return _inputField->IsEditing(); }

    void Init();
    void SetLocalization(const presentation::LocalizationControllerBase& texts);
    void Subscribe(Action onValueChanged);
    void Unsubscribe();
    void ResizeInput();

    void OnUpdate() override;

private:
    void OnTextChanged(std::string text);
    void OnPauseChanged(bool isPaused);
    void HandleScroll();

    Ref<TextInput> _inputField;
    Ref<ScrollView> _scrollRect;
    Ref<ScrollBar> _scrollBar;
    Ref<Node> _topFade, _bottomFade;

    Action _onValueChanged;  // empty while it is not subscribed
    std::string _savedText;
    int _maxVisibleLinesCount = 0;
    int _caretPosition = -1;  // that the view has last followed
};

}  // namespace vellicor::engagement::rate_us

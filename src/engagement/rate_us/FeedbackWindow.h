#pragma once

#include "engagement/rate_us/FeedbackWindowInputField.h"
#include "engagement/rate_us/RateUsWindowBase.h"
#include "engine/tween/Tween.h"

namespace vellicor::engagement::rate_us {

// Sizes the feedback form for the room that the keyboard leaves.
class FeedbackWindowScaler : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<FeedbackWindowScaler, Component>();
        fields("popup", &FeedbackWindowScaler::_popupRt);
        fields("title", &FeedbackWindowScaler::_titleRt);
        fields("inputField", &FeedbackWindowScaler::_inputFieldRt);
        fields("buttons", &FeedbackWindowScaler::_buttonsRt);
        fields("minWidthPadding", &FeedbackWindowScaler::_minWidthPadding);
        fields("maxWidth", &FeedbackWindowScaler::_maxWidth);
        fields("minHeightPadding", &FeedbackWindowScaler::_minHeightPadding);
        fields("maxHeight", &FeedbackWindowScaler::_maxHeight);
        fields("minHeightDefault", &FeedbackWindowScaler::_minHeightDefault);
        fields("heightBeforeTitle", &FeedbackWindowScaler::_heightBeforeTitle);
        fields("heightBeforeTitleSmall", &FeedbackWindowScaler::_heightBeforeTitleSmall);
        fields("heightAfterTitle", &FeedbackWindowScaler::_heightAfterTitle);
        fields("bottomOffset", &FeedbackWindowScaler::_bottomOffset);
        fields("bottomOffsetSmall", &FeedbackWindowScaler::_bottomOffsetSmall);
    }

    float Width = 0, Height = 0;

    void ConfigureWidth(const Rectangle* parent);  // without a parent it resizes nothing
    void ConfigureHeight(float parentHeight, float titleHeight);

private:
    Ref<Rectangle> _popupRt, _titleRt, _inputFieldRt, _buttonsRt;
    float _minWidthPadding = 16, _maxWidth = 327;
    float _minHeightPadding = 16, _maxHeight = 395;
    float _minHeightDefault = 296;  // a lower popup takes the small distances
    float _heightBeforeTitle = 44, _heightBeforeTitleSmall = 32, _heightAfterTitle = 16;
    float _bottomOffset = 24, _bottomOffsetSmall = 16;
};

// The form stands in the middle of the screen, and makes way for a keyboard that takes room. A real keyboard takes none.
class FeedbackWindowView : public RateUsViewBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<FeedbackWindowView, RateUsViewBase>();
        fields("scaler", &FeedbackWindowView::_scaler);
        fields("content", &FeedbackWindowView::_content);
        fields("title", &FeedbackWindowView::_title);
        fields("inputField", &FeedbackWindowView::_inputField);
        fields("sendButton", &FeedbackWindowView::_sendButton);
        fields("cancelButton", &FeedbackWindowView::_cancelButton);
        fields("closeButton", &FeedbackWindowView::_closeButton);
        fields("sendButtonSelectionBlocker", &FeedbackWindowView::_sendButtonSelectionBlocker);
        fields("bottomOffset", &FeedbackWindowView::_bottomOffset);
    }

    const std::string& GetText() const { return _inputField->GetText(); }

    void Init() override;
    void SetLocalization(const RateUsLocalizationFacade& facade) override;
    void Subscribe(Action onSend, Action onCancel, Action onClose);
    using AbstractWindowView::Subscribe;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;

    void OnLateUpdate() override;

protected:
    void ShowLogic(Action onComplete) override;
    void OnUnsubscribe() override;

private:
    void OnTextChanged();
    void ResetLayout(bool animate);
    void ApplyLayoutForSafeArea(const Area& area);
    void SetContentHeight(float areaHeight);
    void SetContentY(float y, bool animate);
    Area FreeArea() const;

    Ref<FeedbackWindowScaler> _scaler;
    Ref<Rectangle> _content;  // anchored to the window's bottom
    Ref<Text> _title;
    Ref<FeedbackWindowInputField> _inputField;
    Ref<Button> _sendButton, _cancelButton, _closeButton;
    Ref<Node> _sendButtonSelectionBlocker;
    float _bottomOffset = 16;  // between the form and a phone's keyboard

    Area _laidOutArea;
    float _heightWithoutKeyboard = 0;
    bool _keyboardWasVisible = false;
    int _quietFrames = 0;  // the keyboard is still moving
    Tween::Pointer _move;
};

// Takes the words of a player who gave few stars, and sends them to the help desk.
class FeedbackWindowController : public RateUsControllerBase<FeedbackWindowView> {
public:
    std::string ScreenId() const override { return "rate_us_feedback"; }
    void Open(RateUsWindowSettings settings) override;

protected:
    void OnSubscribe() override;

private:
    void OnSend();
    void OnCancel();
};

}  // namespace vellicor::engagement::rate_us

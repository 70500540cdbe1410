/*
 * Runs the feedback form: the scaler sizes its parts, the view places it and follows the keyboard,
 * and the controller reports and sends the text. In each late update the view compares the free
 * area with the one it last laid out, and arranges the form anew when the size differs. Both
 * layouts set the height before the position, since the place above a phone's keyboard depends on
 * the scaler's Height.
 */
#include "engagement/rate_us/FeedbackWindow.h"

#include <algorithm>

#include "core/screen/ScreenUtils.h"
#include "engine/Application.h"
#include "engine/Rectangle.h"
#include "ui/controls/Curves.h"

namespace vellicor::engagement::rate_us {

namespace {
constexpr int FramesAfterShowKeyboardTablet = 15, FramesAfterHideKeyboard = 2;
constexpr float FormMoveSeconds = 0.2f;
}  // namespace

// ---- The scaler ----

void FeedbackWindowScaler::ConfigureWidth(const Rectangle* parent) {
    // With the default sizes a parent 320 wide gives 320 - 32 = 288, while one 400 wide is held at
    // 327.
    Width = parent ? std::min(_maxWidth, parent->Size().x - 2 * _minWidthPadding) : _maxWidth;
    if (parent) _popupRt->SetWidth(Width);
}

void FeedbackWindowScaler::ConfigureHeight(float parentHeight, float titleHeight) {
    // With the defaults the limit is 296 + 32 = 328. A parent 300 high thus takes the small
    // distances and a popup of 268, and one 700 high takes the normal distances and the full 395.
    const bool isSmall = parentHeight < _minHeightDefault + 2 * _minHeightPadding;
    const float top = isSmall ? _heightBeforeTitleSmall : _heightBeforeTitle;
    const float bottom = isSmall ? _bottomOffsetSmall : _bottomOffset;
    const float buttonsHeight = _buttonsRt->Size().y;
    Height = std::min(_maxHeight, parentHeight - 2 * _minHeightPadding);
    _popupRt->SetHeight(Height);
    _titleRt->SetInsetAndSize(Edge::Top, top, titleHeight);
    _buttonsRt->SetInsetAndSize(Edge::Bottom, bottom, buttonsHeight);
    // The bottom distance counts twice, once below the buttons and once between them and the
    // field. With 24 and buttons 40 high the field starts at 88.
    _inputFieldRt->SetOffsetMin({_inputFieldRt->OffsetMin().x, 2 * bottom + buttonsHeight});
    _inputFieldRt->SetOffsetMax({_inputFieldRt->OffsetMax().x, -(top + titleHeight + _heightAfterTitle)});
}

// ---- The view ----

void FeedbackWindowView::Init() {
    RateUsViewBase::Init();
    _inputField->Init();
    _scaler->ConfigureWidth(GetRectangle());
    // Brings the send button in line with the text at the start, before any change is reported.
    OnTextChanged();
}

void FeedbackWindowView::SetLocalization(const RateUsLocalizationFacade& facade) {
    RateUsViewBase::SetLocalization(facade);
    _inputField->SetLocalization(*facade.CurrentController());
}

void FeedbackWindowView::ShowLogic(Action onComplete) {
    RateUsViewBase::ShowLogic(std::move(onComplete));
    ResetLayout(false);
}

void FeedbackWindowView::Subscribe(Action onSend, Action onCancel, Action onClose) {
    Listen(_sendButton, std::move(onSend));
    Listen(_cancelButton, std::move(onCancel));
    Listen(_closeButton, std::move(onClose));
    _inputField->Subscribe(WhileAlive(this, &FeedbackWindowView::OnTextChanged));
}

void FeedbackWindowView::OnUnsubscribe() {
    RateUsViewBase::OnUnsubscribe();
    _inputField->Unsubscribe();
}

void FeedbackWindowView::OnTextChanged() {
    _sendButton->SetInteractable(!GetText().empty());
    _sendButtonSelectionBlocker->SetActive(GetText().empty());
}

void FeedbackWindowView::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    RateUsViewBase::OnOrientationChanged(orientation);
    App().GetInput().Select(nullptr);
    // A wait begun before the turn must not delay the new layout.
    _quietFrames = 0;
    ResetLayout(false);
}

Area FeedbackWindowView::FreeArea() const {
    return ScreenUtils::ScaledSafeAreaWithoutKeyboard(*GetRectangle());
}

void FeedbackWindowView::OnLateUpdate() {
    const bool isKeyboardVisible = _inputField->HasKeyboard();
    // The exchange stores the new state while comparing the old one, so a change starts the wait
    // just once.
    if (std::exchange(_keyboardWasVisible, isKeyboardVisible) != isKeyboardVisible) {
        const int afterShow = ScreenUtils::IsTablet() ? FramesAfterShowKeyboardTablet : 0;
        _quietFrames = isKeyboardVisible ? afterShow : FramesAfterHideKeyboard;
    }
    // The frame of the change counts as well: after hiding, that frame and the next are skipped,
    // and the third looks at the area.
    if (_quietFrames > 0) {
        --_quietFrames;
        return;
    }
    const Area area = FreeArea();
    // Without this check the move would start again in every frame and never reach its end.
    if (Approximately(area.Size(), _laidOutArea.Size())) return;
    if (!isKeyboardVisible || area.height >= _heightWithoutKeyboard) return ResetLayout(true);
    ApplyLayoutForSafeArea(area);
}

void FeedbackWindowView::ResetLayout(bool animate) {
    _laidOutArea = FreeArea();
    // This is the measure by which OnLateUpdate later tells whether a keyboard takes room.
    _heightWithoutKeyboard = _laidOutArea.height;
    const float height = GetRectangle()->Size().y;
    SetContentHeight(height);
    SetContentY(height / 2, animate);
}

void FeedbackWindowView::ApplyLayoutForSafeArea(const Area& area) {
    _laidOutArea = area;
    SetContentHeight(area.height);
    // On a phone the form's lower edge stays _bottomOffset above the free area's bottom. With the
    // area at 300, an offset of 16 and a height of 268, the middle lies at 300 + 16 + 134 = 450.
    SetContentY(ScreenUtils::IsTablet() ? area.Center().y : area.y + _bottomOffset + _scaler->Height / 2, true);
}

void FeedbackWindowView::SetContentHeight(float areaHeight) {
    // The popup must have its new height before ResizeInput measures the viewport.
    _scaler->ConfigureHeight(areaHeight, _title->PreferredHeight());
    _inputField->ResizeInput();
}

void FeedbackWindowView::SetContentY(float y, bool animate) {
    // An earlier move would otherwise go on and pull the form to its old target.
    SafeKill(std::exchange(_move, nullptr));
    if (!animate) return _content->SetAnchoredPosition({_content->AnchoredPosition().x, y});
    _move = Tween::AnchoredYTo(_content, y, FormMoveSeconds)->SetEase(ui::Curves::Default())->SetUnscaled();
}

// ---- The controller ----

void FeedbackWindowController::Open(RateUsWindowSettings settings) {
    RateUsControllerBase::Open(settings);
    RateUsAnalytics::SendFeedbackDisplayEvent(SuccessCounter());
}

void FeedbackWindowController::OnSubscribe() {
    RateUsControllerBase::OnSubscribe();
    const Action cancel = WhileAlive(this, &FeedbackWindowController::OnCancel);
    // Cancel and close share one handler, so both are reported as a cancel.
    _view->Subscribe(WhileAlive(this, &FeedbackWindowController::OnSend), cancel, cancel);
}

void FeedbackWindowController::OnSend() {
    RateUsAnalytics::SendFeedbackActionEvent(SuccessCounter(), RateUsAnalytics::PopupAction::send);
    PlayClick();
    std::string text = _view->GetText();
    // Works on a copy, and joins the lines with spaces so that the text is sent as a single line.
    std::ranges::replace(text, '\n', ' ');
    Module().Zendesk().SendTicketWithoutUI(0, text, FeedbackMark());
    _manager->Back();
}

void FeedbackWindowController::OnCancel() {
    RateUsAnalytics::SendFeedbackActionEvent(SuccessCounter(), RateUsAnalytics::PopupAction::cancel);
    PlayClick();
    _manager->Back();
}

}  // namespace vellicor::engagement::rate_us

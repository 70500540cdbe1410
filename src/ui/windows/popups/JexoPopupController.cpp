/*
 * Fills the standard popup from a shared data object and ties its buttons and the escape key to
 * that object's callbacks. Open stores the data and hands its spacings to the layout builder.
 * OnShow removes old custom content and registers Fill, which the view's ShowLogic calls before it
 * reports completion. OnHide may drop the data, which is why Fill, OnSubscribe and AnswerAsClosed
 * check it for null.
 */
#include "ui/windows/popups/JexoPopupController.h"

#include "ui/windows/popups/JexoPopupCustomContent.h"
#include "ui/windows/popups/PopupText.h"

namespace vellicor::ui {

// ---- View ----

void JexoPopupView::OnUnsubscribe() {
    _button1->Clicked.Clear();
    _button2->Clicked.Clear();
}

void JexoPopupView::ShowLogic(Action onComplete) {
    // The base gets an empty callback, so that onComplete runs only after the popup has been
    // filled and laid out.
    AbstractWindowView::ShowLogic({});
    Call(_afterActivateCallback);
    Call(onComplete);
}

// ---- Controller ----

void JexoPopupController::Open(std::shared_ptr<JexoPopupData> data) {
    _data = std::move(data);
    _view->LayoutBuilder().Initialize(_data->LayoutSettings);
}

void JexoPopupController::AnswerAsClosed() {
    // The action is copied because it may close the popup, and with that release the data that
    // holds it.
    if (_data) Call(Action(_data->BackButtonClick));
}

void JexoPopupController::OnShow(bool playAnimation, Action onComplete) {
    Node* content = _view->CustomContentParent()->GetNode();
    // Counting down keeps the remaining indices valid if a destroyed child leaves the list at
    // once.
    for (int i = content->ChildCount() - 1; i >= 0; --i) content->Child(i)->Destroy();
    _view->SetAfterActivateCallback(WhileAlive(this, &JexoPopupController::Fill));
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
}

void JexoPopupController::OnHide(bool playAnimation, Action onComplete) {
    // A window that still counts as open keeps its data, so that the next show can fill it again.
    if (!IsStillOpen()) _data = nullptr;
    AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
}

void JexoPopupController::OnSubscribe() {
    if (!_data) return;  // opened without any
    _view->Button1().Clicked.AddCall(&_view->Button1(), _data->Button1Data.ButtonClick);
    if (_data->Button2Data) _view->Button2().Clicked.AddCall(&_view->Button2(), _data->Button2Data->ButtonClick);
    // The game's scenes run only the escape action, so the default is spelt out here.
    Action leadBack = WhileAlive(this, [this] { _manager->Back(); });
    _manager->SetOnEscape(_data->BackButtonClick ? _data->BackButtonClick : leadBack);
}

void JexoPopupController::Fill() {
    if (!_data) return;
    if (Canvas* canvas = _view->RootCanvas()) {
        canvas->SetOverrideSorting(_data->OverrideSorting);
        canvas->SetSortingOrder(_data->SortingOrder);
    }
    JexoPopupLayoutBuilder& layout = _view->LayoutBuilder();
    // The width comes first, because the text heights that Build measures depend on it.
    layout.ConfigureWidth();
    layout.PreActivateContent();
    ShowPopupText(*_view->Title, _data->TitleKey, _data->KeysAsText);
    ShowPopupText(*_view->Button1().Text, _data->Button1Data.ButtonTextKey, _data->KeysAsText);
    if (_data->TextKey) ShowPopupText(*_view->Text, *_data->TextKey, _data->KeysAsText);
    if (_data->Button2Data) {
        ShowPopupText(*_view->Button2().Text, _data->Button2Data->ButtonTextKey, _data->KeysAsText);
    }
    // Empty means no content block. A height of 0 would still count as a block, and Build would
    // add the space around it.
    std::optional<float> contentHeight;
    if (_data->CustomContentTemplate) contentHeight = PlaceCustomContent();
    layout.Build(contentHeight, _data->TextKey.has_value(), _data->Button2Data.has_value());
}

float JexoPopupController::PlaceCustomContent() {
    auto* content =
        _data->CustomContentTemplate->Instantiate<JexoPopupCustomContentBase>(_view->CustomContentParent()->GetNode());
    content->Rt()->Stretch();
    // Configure must run before GetHeight, since a block may learn its height only from the data.
    content->Configure(_data->CustomContentData);
    return content->GetHeight();
}

}  // namespace vellicor::ui

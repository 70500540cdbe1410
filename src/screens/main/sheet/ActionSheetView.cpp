/*
 * Builds the sheet's rows from the stored models and slides the sheet in and out while the overlay
 * fades. ShowLogic makes the buttons and puts everything in its final place, then PlayShow moves
 * it back to the hidden position and animates from there. PlayHide slides out first and runs the
 * hide logic on arrival, so the buttons stay visible on the way.
 */
#include "screens/main/sheet/ActionSheetView.h"

#include "app/common/ViewExtensions.h"
#include "core/screen/ScreenUtils.h"
#include "engine/Application.h"
#include "engine/drawing/Canvas.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Layout.h"
#include "screens/main/ThemeColor.h"

namespace vellicor::screens {

namespace {

constexpr float OverlayFadeSeconds = 0.2f, PopupContentShowSeconds = 0.3f, PopupContentHideSeconds = 0.2f;

}  // namespace

void ActionSheetButtonObject::SetIcon(std::shared_ptr<Sprite> icon) {
    _icon->GetNode()->SetActive(icon != nullptr);
    _icon->SetSprite(std::move(icon));
}

void ResolutionDependedScaleFixer::OnResized() {
    Rectangle& line = *GetRectangle();
    const Canvas* canvas = app::LayoutRectExtensions::GetRootCanvas(line);
    if (!canvas || canvas->ScaleFactor() <= 0) return;
    // Sizes are in canvas units, so at a scale factor of 3 the height becomes 1/3 unit, which is
    // one pixel.
    if (_fixVertical) line.SetHeight(1 / canvas->ScaleFactor());
    if (_fixHorizontal) line.SetWidth(1 / canvas->ScaleFactor());
}

void ActionSheetView::Subscribe(const Action& cancelAction) {
    for (const Ref<ui::JexoButton>& button : _cancelButtons) button->Subscribe(cancelAction);
}

void ActionSheetView::OnUnsubscribe() {
    for (const Ref<ui::JexoButton>& button : _cancelButtons) button->UnsubscribeAll();
}

void ActionSheetView::ShowLogic(Action onComplete) {
    // A hide that is still sliding would otherwise arrive later and run its hide logic, which
    // removes the buttons made below.
    SafeKill(_slide);
    GetNode()->SetActive(true);
    CreateButtons();
    // The height of the popup depends on its new rows, and HiddenY reads that height right after
    // this.
    App().GetLayout().RebuildNow(_popUp->GetNode());
    _overlay->SetColor(ThemeColor(_overlayColor));
    SetY(ShownY());
    AbstractWindowView::ShowLogic(std::move(onComplete));
}

void ActionSheetView::HideLogic(Action onComplete) {
    RemoveButtons();
    AbstractWindowView::HideLogic(std::move(onComplete));
}

void ActionSheetView::PlayShow(Action showLogic, Action onComplete) {
    Call(showLogic);
    // Taken after the show logic has set the theme colour and before the alpha is cleared: it is
    // the value to fade back to.
    const float dimmed = _overlay->Alpha();
    _overlay->SetAlpha(0);
    SetY(HiddenY());
    Slide(ShownY(), PopupContentShowSeconds, dimmed, std::move(onComplete));
}

void ActionSheetView::PlayHide(Action hideLogic, Action onComplete) {
    Slide(HiddenY(), PopupContentHideSeconds, 0, [hideLogic = std::move(hideLogic), onComplete = std::move(onComplete)] {
        Call(hideLogic);
        Call(onComplete);
    });
}

void ActionSheetView::Slide(float y, float seconds, float overlayAlpha, Action onArrived) {
    SafeKill(_slide);
    _slide = Sequence::Make()
                 ->Append(Tween::FadeTo(_overlay, overlayAlpha, OverlayFadeSeconds))
                 ->Join(Tween::AnchoredYTo(_popUp, y, seconds)->SetEase(Ease::OutQuad))
                 ->SetLink(this)
                 ->OnComplete([onArrived = std::move(onArrived)] { Call(onArrived); });
}

float ActionSheetView::BottomInset() const {
    return ScreenUtils::ScaledSafeArea(*GetRectangle()).y;
}

void ActionSheetView::CreateButtons() {
    RemoveButtons();
    auto addRow = [this](const Component& source) {
        Node* row = source.GetNode()->Copy(source.GetNode()->Parent());
        row->SetActive(true);
        _rows.push_back(row);
        return row;
    };
    for (const ActionSheetButtonModel& model : _models) {
        auto* button = addRow(*_buttonTemplate)->Get<ActionSheetButtonObject>();
        button->SetText(model.Text);
        button->SetIcon(model.IconSprite);
        button->Subscribe([onClick = model.OnClick] { Call(onClick); });
        // Three models give five rows: button, line, button, line, button. A single model is both
        // first and last, so it ends up with the bottom sprite and gets no line.
        if (&model == &_models.front()) button->SetImage(_spriteButtonTop);
        if (&model == &_models.back()) {
            button->SetImage(_spriteButtonBottom);
        } else {
            addRow(*_lineTemplate);
        }
    }
}

void ActionSheetView::RemoveButtons() {
    // The list is emptied before the first row is destroyed, so a nested call finds nothing left
    // to remove.
    for (const Ref<Node>& row : std::exchange(_rows, {})) {
        if (!row) continue;
        row->SetActive(false);  // the layout must not count it any more
        row->Destroy();
    }
}

}  // namespace vellicor::screens

/*
 * Fits the goals widget into the main screen by starting its module, relaying its events and
 * placing it under the banner row. Init comes before the rest, since it initializes the widget.
 * While shown, the widget's show, hide and height events are passed on to the base class handlers;
 * Hide cuts that link first. UpdateLayout takes its measures from the carousel's markup and sets
 * the height of the node that holds both.
 */
#include "screens/main/TodaysGoalsMainScreenWidgetController.h"

#include "app/common/OptionalService.h"
#include "app/events/ITodaysGoalsWrapper.h"
#include "engine/Log.h"
#include "ui/banners/BannersScrollController.h"

namespace vellicor::screens {

void TodaysGoalsMainScreenWidgetController::Init() {
    Contain([] { app::OptionalService<app::ITodaysGoalsWrapper>().Init(); });
    _tdgWidget->Initialize();
}

void TodaysGoalsMainScreenWidgetController::Show() {
    // Dropping old handlers first keeps a second Show from relaying each event twice.
    StopRelaying();
    _tdgWidget->Show();
    _tdgWidget->OnShow.AddCall(this, [this] { OnWidgetStateChanged(); });
    _tdgWidget->OnHide.AddCall(this, [this] { OnWidgetStateChanged(); });
    _tdgWidget->UpdateHeight.AddCall(this, [this] { OnWidgetUpdateHeight(); });
}

void TodaysGoalsMainScreenWidgetController::Hide() {
    StopRelaying();
    _tdgWidget->Hide();
}

void TodaysGoalsMainScreenWidgetController::Unsubscribe() {
    if (_tdgWidget) _tdgWidget->Unsubscribe();
}

void TodaysGoalsMainScreenWidgetController::StopRelaying() {
    _tdgWidget->OnShow.RemoveAll(this);
    _tdgWidget->OnHide.RemoveAll(this);
    _tdgWidget->UpdateHeight.RemoveAll(this);
}

// The widget is as wide as a full row of banners.
void TodaysGoalsMainScreenWidgetController::UpdateLayout() {
    constexpr float PaddingBottom = 8;
    const ui::banners::LayoutApiMarkup* markup = _clientBannersController->ScrollController->Markup();
    // Without markup there are no banner sizes to work from, so the layout stays as it was.
    if (!markup) return;
    const Vec2 step = markup->BannerSize() + Vec2{markup->Spacing(), markup->Spacing()};
    Rectangle& widget = *_tdgWidget->GetRectangle();
    // The gap after the last banner is taken off: two banners of 300 with spacing 10 give 310 * 2
    // - 10 = 610.
    widget.SetWidth(step.x * static_cast<float>(markup->MaxBannersOnScreen()) - markup->Spacing());
    // The carousel centres its banners, to leave room for their shadows.
    const float above = (_clientBannersController->GetRectangle()->Size().y - markup->BannerSize().y) / 2;
    widget.SetAnchoredPosition({widget.AnchoredPosition().x, -above - step.y});
    // A hidden widget adds nothing, which leaves the banner row, one spacing and the padding.
    GetRectangle()->SetHeight(step.y + (_tdgWidget->IsVisible() ? above + widget.Size().y : 0) + PaddingBottom);
}

}  // namespace vellicor::screens

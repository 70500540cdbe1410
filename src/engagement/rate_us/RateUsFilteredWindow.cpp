/*
 * Lays out the star window and acts on the player's answer. The view derives the panel's width
 * from the window's, lets the texts wrap at it, and then places texts, stars and buttons, again
 * whenever the width changes. The controller reports each answer, closes the window and may lead
 * on to the platform's dialog, the feedback window or the help desk. SetLocalization has to come
 * before UpdateLayout, which does nothing without a facade.
 */
#include "engagement/rate_us/RateUsFilteredWindow.h"

#include <algorithm>

#include "engine/Rectangle.h"
#include "engine/text/Text.h"

namespace vellicor::engagement::rate_us {

namespace {

// The distance counts downwards while the anchored y grows upwards, so 40 becomes -40. The x is
// kept.
void PlaceBelowTop(Rectangle& part, float distance, float height) {
    part.SetHeight(height);
    part.SetAnchoredPosition({part.AnchoredPosition().x, -distance});
}

}  // namespace

// ---- The view ----

void RateUsFilteredWindowView::Subscribe(Action onYes, Action onNo, const Action& onClose) {
    Listen(_buttonYes, std::move(onYes));
    Listen(_buttonNo, std::move(onNo));
    // The cross and the background share this action, so it can't be moved into either.
    Listen(_close, onClose);
    Listen(_background, onClose);
}

// Sets no texts yet: UpdateLayout does so once the panel has the width at which they wrap.
void RateUsFilteredWindowView::SetLocalization(const RateUsLocalizationFacade& facade) {
    _facade = &facade;
}

// The layout depends on the width alone, so a change of height needs no new one.
void RateUsFilteredWindowView::OnResized() {
    if (!Approximately(GetRectangle()->Size().x, _width)) UpdateLayout();
}

void RateUsFilteredWindowView::UpdateLayout() {
    if (!_facade) return;
    _width = GetRectangle()->Size().x;
    // With the default layout a window of 360 gives 328, cut to 327, and one of 300 gives 268,
    // raised to 288. The maximum is applied last and wins if the limits cross.
    const float width =
        std::min(std::max(_width - _layout.MinContentPadding, _layout.ContentMinWidth), _layout.ContentMaxWidth);
    _contentRect->SetWidth(width);  // first, since the texts wrap at it
    // Off before measuring, so that PlaceButtons compares the texts at full size and not as an
    // earlier layout shrank them.
    _button1Text->SetAutoSize(false);
    _button2Text->SetAutoSize(false);
    RateUsViewBase::SetLocalization(*_facade);
    PlaceTexts();
    PlaceStars(width);
    PlaceButtons(width);
}

// Stacks the texts from the top down. With the default spaces and heights of 56, 60 and 20, the
// descriptions start at 40 + 56 + 98 = 194 and 194 + 60 + 6 = 260, and the panel is 260 + 20 + 106
// = 386 high.
void RateUsFilteredWindowView::PlaceTexts() {
    const float title = std::max(_title->PreferredHeight(), _layout.MinTitleHeight);
    const float first = std::max(_description1->PreferredHeight(), _layout.MinDescription1Height);
    const float second = std::max(_description2->PreferredHeight(), _layout.MinDescription2Height);
    const float firstTop = _layout.SpaceBeforeTitle + title + _layout.SpaceBeforeDescription;
    const float secondTop = firstTop + first + _layout.SpaceBetweenDescription;
    _contentRect->SetHeight(std::max(secondTop + second + _layout.SpaceAfterDescription, _layout.ContentMinHeight));
    PlaceBelowTop(*_title->GetRectangle(), _layout.SpaceBeforeTitle, title);
    // SpaceBeforeStars already includes a title of the least height, so only the excess pushes the
    // stars down: a title of 28 puts them at 92, one of 56 at 120.
    PlaceBelowTop(*_starsRect, title + _layout.SpaceBeforeStars - _layout.MinTitleHeight, _starsRect->Size().y);
    PlaceBelowTop(*_description1->GetRectangle(), firstTop, first);
    PlaceBelowTop(*_description2->GetRectangle(), secondTop, second);
}

// The row becomes as wide as the steps taken: by default five large stars give 5 * 51 = 255, and
// five small ones 5 * 44 = 220.
void RateUsFilteredWindowView::PlaceStars(float contentWidth) {
    const bool isNarrow = contentWidth < _layout.StarsSmallResolution;
    const float size = isNarrow ? _layout.StarsSizeSmall : _layout.StarsSize;
    const float step = size + (isNarrow ? _layout.StarsSpaceSmall : _layout.StarsSpace);
    float left = 0;
    for (const Ref<Rectangle>& star : _starsRects) {
        star->SetInsetAndSize(Edge::Left, left, size);
        star->SetHeight(size);
        left += step;
    }
    _starsRect->SetWidth(left);
}

RateUsFilteredWindowView::ButtonRow RateUsFilteredWindowView::ButtonRow::Of(const Layout& layout, float contentWidth,
                                                                            float text1, float text2) {
    const float padding = 2 * layout.ButtonPaddings, room = contentWidth - 2 * layout.ButtonMargins;
    // Equal buttons are preferred, first with the default gap and then with the least; the longer
    // text decides for both.
    for (float gap : {layout.ButtonSpaceDefault, layout.ButtonSpaceMin}) {
        const float half = (room - gap) / 2;
        if (std::max(text1, text2) + padding <= half) return {half, half, gap, false};
    }
    // The paddings are set aside first and the rest is shared by text length. Texts of 160 and 80
    // in a panel of 327 get a share of 207 / 240 = 0.8625, so the buttons are 170 and 101 wide,
    // and with the gap of 8 they fill the 279 available.
    const float share = (room - layout.ButtonSpaceMin - 2 * padding) / (text1 + text2);
    return {text1 * share + padding, text2 * share + padding, layout.ButtonSpaceMin, true};
}

void RateUsFilteredWindowView::PlaceButtons(float contentWidth) {
    const auto row =
        ButtonRow::Of(_layout, contentWidth, _button1Text->PreferredWidth(), _button2Text->PreferredWidth());
    _button1Text->SetAutoSize(row.ShrinksTexts);
    _button2Text->SetAutoSize(row.ShrinksTexts);
    _button1Rect->SetInsetAndSize(Edge::Left, 0, row.Width1);
    _button2Rect->SetInsetAndSize(Edge::Left, row.Width1 + row.Gap, row.Width2);
}

// ---- The controller ----

void RateUsFilteredWindowController::OnShow(bool playAnimation, Action onComplete) {
    RateUsControllerBase::OnShow(playAnimation, std::move(onComplete));
    // Called directly, as OnResized would skip the layout if the width hadn't changed.
    _view->UpdateLayout();
}

void RateUsFilteredWindowController::OnSubscribe() {
    RateUsControllerBase::OnSubscribe();
    // The order must match the view's Subscribe: yes stands for five stars, no for fewer.
    _view->Subscribe(WhileAlive(this, &RateUsFilteredWindowController::OnFullRating),
                     WhileAlive(this, &RateUsFilteredWindowController::OnLowerRating),
                     WhileAlive(this, &RateUsFilteredWindowController::OnClose));
}

void RateUsFilteredWindowController::Answer(RateUsAnalytics::PopupAction action, const std::string& scenario) {
    PlayClick();
    RateUsAnalytics::SendActionEvent(SuccessCounter(), RateUsAnalytics::Type::filtred, _settings.Placement, action,
                                     scenario);
}

void RateUsFilteredWindowController::OnFullRating() {
    Answer(RateUsAnalytics::PopupAction::stars5);
    // The player counts as rated from here on, since ShowRateDialog returns nothing about what
    // happens in the dialog.
    Module().Controller().SetAsRated();
    // The dialog is only scheduled, 500 milliseconds ahead, so this window is told to close first.
    Module().RateUsProvider().ShowRateDialog(RateUsController::NativeDialogDelay);
    _manager->Back();
}

void RateUsFilteredWindowController::OnLowerRating() {
    Answer(RateUsAnalytics::PopupAction::stars1, "feedback");
    // Goes back before the feedback window opens, or it would be that window which Back closes. In
    // the Default mode nothing follows.
    _manager->Back();
    if (_settings.NoButtonMode == RateUsNoButtonMode::OpenFeedbackPopup) {
        Module().OpenFeedbackWindow();
    } else if (_settings.NoButtonMode == RateUsNoButtonMode::OpenZendesk) {
        Module().Zendesk().StartNewRequestWithAdditionalKeys(0, FeedbackMark());
    }
}

// Serves the cross and the background alike, and doesn't mark the player as rated.
void RateUsFilteredWindowController::OnClose() {
    Answer(RateUsAnalytics::PopupAction::close);
    _manager->Back();
}

}  // namespace vellicor::engagement::rate_us

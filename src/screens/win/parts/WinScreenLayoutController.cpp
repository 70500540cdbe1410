/*
 * Fills the win screen's text lines and places its column from top to bottom, using the layout
 * that the provider returns. Init sets the texts before the first UpdateLayout, because their
 * heights and active states decide the stacking. The running height in _cachedSize is reset by
 * StackColumn, grows with each stacked element and ends as the top of the cards. UpdateContainer
 * reads that value too, so it counts on an UpdateLayout before it.
 */
#include "screens/win/parts/WinScreenLayoutController.h"

#include "engine/Application.h"
#include "engine/ui/Layout.h"
#include "presentation/localization/ShowText.h"

namespace vellicor::screens {

namespace {

void SetUpLine(Text& text, const std::optional<WinScreenText>& line) {
    // A line without a value is switched off here; StackText then gives it no height and
    // ConsumedSpace passes over it.
    text.GetNode()->SetActive(line.has_value());
    if (!line) return;
    // The field also gives the text its font, so it stays on unless it would put an earlier key's words back.
    const Ref field = text.Get<presentation::LocalizedTmpTextFieldV2>();
    field->SetEnabled(line->IsKey || field->Key().empty());
    field->EnsureStarted();
    line->IsKey ? field->SetKey(line->Value) : presentation::ShowText(text, line->Value);
}

}  // namespace

void WinScreenLayoutController::Init(const WinScreenViewSettings& settings,
                                     WinScreenButtonsController& buttonsController) {
    _layoutProvider = settings.LayoutProvider;
    _buttonsController = &buttonsController;
    SetUpLine(*_title, settings.Title);
    SetUpLine(*_subtitle, settings.Subtitle);
    SetUpLine(*_bottomText, settings.BottomText);
    UpdateLayout();
}

void WinScreenLayoutController::UpdateLayout() {
    if (!_layoutProvider) return;
    const WinScreenLayout layout = _layoutProvider->GetLayout();
    _contentSafeArea->ApplyForce();
    StackColumn(layout);
    layout.BigLevelPreview.Apply(_bigLevelPreview.Get());
    layout.ContainerCenterPositionOffset.Apply(_continueButtonContainer.Get());

    // The column ends with room for the buttons, which float over it.
    const float endSpace = layout.ContainerCenterPositionOffset.Offset.y + _buttonsController->GetContainerHeight() / 2;
    // The offset reaches the middle of the buttons, so half their height is added to get to their
    // top edge: an offset of 100 and a container 120 high give 160.
    _widgetEndSpace->SetMinHeight(endSpace);
    _widgetEndSpace->SetPreferredHeight(endSpace);
    _bottomGradient->SetHeight(_contentSafeArea->BottomSafeAreaSize() + _bottomGradientBaseHeight + endSpace);
    _raysParent->GetNode()->SetScale(layout.RaysGlowScale);
    _widgetGroupRect->SetAnchoredPosition({0, -_cachedSize});
}

void WinScreenLayoutController::UpdateContainer() {
    // The rebuild comes first so that the preferred height below is that of the cards as they are
    // now.
    App().GetLayout().RebuildNow(_widgetGroupRect->GetNode());
    _content->SetHeight(_cachedSize + Layout::PreferredHeight(_widgetGroupRect->GetNode()));
}

// Returns the empty space whose place the currency header takes, or null.
const Rectangle* WinScreenLayoutController::ConsumedSpace(const WinScreenLayout& layout) const {
    // Only a currency header with a height takes a space. The checks follow the column downwards,
    // so the space above the first element shown is the one given up: without a title but with a
    // subtitle, it is the subtitle's.
    if (layout.CurrencyHeader.PreferredHeight <= 0) return nullptr;
    if (_title->GetNode()->ActiveSelf()) return _topHeaderEmptySpace.Get();
    if (_subtitle->GetNode()->ActiveSelf()) return _subtitleEmptySpace.Get();
    if (layout.Stars.PreferredHeight > 0) return _topStarsEmptySpace.Get();
    return layout.WinImage.PreferredHeight > 0 ? _topImageEmptySpace.Get() : nullptr;
}

void WinScreenLayoutController::StackColumn(const WinScreenLayout& layout) {
    const Rectangle* consumed = ConsumedSpace(layout);
    auto stack = [&](const Ref<Rectangle>& element, const ui::LayoutElementSettings& settings) {
        element->SetWidth(_content->Size().x);
        // A negative preferred height counts as 0, so an element cannot pull the ones below it
        // upwards.
        Stack(*element, element == consumed ? 0 : std::max(settings.PreferredHeight, 0.0f));
    };
    // Starting from 0 lets the column be stacked again on every layout update without adding to
    // the last height.
    _cachedSize = 0;
    stack(_currencyHeader, layout.CurrencyHeader);
    stack(_bottomCurrencyHeader, layout.BottomCurrencyHeaderEmptySpace);
    stack(_topHeaderEmptySpace, layout.TopHeaderEmptySpace);
    StackText(*_title);
    stack(_subtitleEmptySpace, layout.SubtitleEmptySpace);
    StackText(*_subtitle);
    stack(_topStarsEmptySpace, layout.TopStarsEmptySpace);
    stack(_stars, layout.Stars);
    stack(_topImageEmptySpace, layout.TopImageEmptySpace);
    stack(_winImage, layout.WinImage);
    stack(_bottomImageEmptySpace, layout.BottomImageEmptySpace);
    StackText(*_bottomText);
}

void WinScreenLayoutController::Stack(Rectangle& element, float height) {
    element.SetHeight(height);
    // Places the top edge at the height stacked so far, whatever the pivot: with 100 stacked, a
    // height of 40 and a pivot of 0.5, y is -100 - 20 = -120, and half the height above that is
    // -100.
    element.SetAnchoredPosition({0, -_cachedSize - height * (1 - element.Pivot().y)});
    _cachedSize += height;
}

void WinScreenLayoutController::StackText(Text& text) {
    Rectangle& rectangle = *text.GetRectangle();
    // The width is set before the preferred height is asked for, since the height of wrapped text
    // depends on it.
    rectangle.SetWidth(_content->Size().x);
    Stack(rectangle, text.GetNode()->ActiveSelf() ? text.PreferredHeight() : 0);
}

}  // namespace vellicor::screens

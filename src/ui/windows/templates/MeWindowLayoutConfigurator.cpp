/*
 * Splits the window between rows and page by anchors, pads the page and decides whether the list
 * scrolls. The numbers are picked for the device and orientation at the moment of the call, so a
 * rotation needs Configure and UpdateInnerContentLayout again.
 */
#include "ui/windows/templates/MeWindowLayoutConfigurator.h"

#include "core/extensions/ComponentExtensions.h"
#include "core/screen/ScreenUtils.h"
#include "core/threading/RoutineManager.h"

namespace vellicor::ui {

namespace {

void SpanColumn(Rectangle& column, float from, float to) {
    column.Stretch();
    // Both are fractions of the parent's width.
    column.SetAnchors({from, 0}, {to, 1});
}

float ForThisScreen(float phone, float tabletPortrait, float tabletLandscape) {
    if (!ScreenUtils::IsTablet()) return phone;
    return ScreenUtils::IsLandscape() ? tabletLandscape : tabletPortrait;
}

}  // namespace

void MeWindowLayoutConfigurator::Configure(float tabBarHeight, const MeWindowLayoutSettings& settings) {
    bool isTablet = ScreenUtils::IsTablet();
    // With the default 0.313 on a landscape tablet, the rows span 0 to 0.313 and the page 0.313 to
    // 1. On phones both span 0 to 1.
    float share =
        ForThisScreen(1, settings.TabletPortraitScreenPartControls, settings.TabletLandscapeScreenPartControls);
    _verticalSeparator->SetActive(isTablet);
    SpanColumn(*_controlsRectTransform, 0, share);
    SpanColumn(*_contentRectTransform, isTablet ? share : 0, 1);
    _contentRectTransform->GetNode()->SetActive(true);
    // Uses the width that the rows were given just above, which puts the page exactly one window
    // width to the right.
    if (!isTablet) _contentRectTransform->SetAnchoredPosition({_controlsRectTransform->Size().x, 0});

    Rectangle& viewport = *_controlsScrollRect->Viewport();
    viewport.SetOffsetMin({viewport.OffsetMin().x, tabBarHeight});
    ResetScrollPosition();
    // By then the list has its final size.
    DelayFrames(RoutineManager::Instance(), WhileAlive(this, &MeWindowLayoutConfigurator::UpdateScrollAvailability), 2);
}

void MeWindowLayoutConfigurator::UpdateFadeImageSize(float tabBarHeight) {
    // The size delta counts from the anchors, so it is negative to shorten the cover: a safe area
    // y of 34 and a bar of 50 give -84.
    _fadeImageRect->SetSizeDelta({0, -(ScreenUtils::ScaledSafeArea(*_fullRect).y + tabBarHeight)});
}

void MeWindowLayoutConfigurator::UpdateInnerContentLayout(float tabBarHeight,
                                                          const MeWindowElementContentPaddingSettings& padding,
                                                          const MeWindowLayoutSettings& settings) {
    // An override replaces all three values; a 0 in it means no padding, not the default.
    float side = padding.OverridePadding
                     ? ForThisScreen(padding.PhoneValue, padding.TabletPortraitValue, padding.TabletLandscapeValue)
                     : ForThisScreen(settings.PhonesDefaultPaddingContent, settings.TabletPortraitDefaultPaddingContent,
                                     settings.TabletLandscapeDefaultPaddingContent);
    _innerContentParent->SetAnchors({0, 0}, {1, 1});
    _innerContentParent->SetOffsetMin({side, tabBarHeight});
    _innerContentParent->SetOffsetMax({-side, _innerContentParent->OffsetMax().y});
}

void MeWindowLayoutConfigurator::UpdateScrollAvailability() {
    bool scrolls = _controlsScrollRect->Content()->Size().y >= _controlsScrollRect->Viewport()->Size().y;
    _controlsScrollRect->SetDirections(false, scrolls);
    // Without this, a list scrolled earlier would stay shifted with no way to pull it back.
    if (!scrolls) ResetScrollPosition();
}

void MeWindowLayoutConfigurator::ResetScrollPosition() {
    // Leftover speed would otherwise carry the list away from the top again.
    _controlsScrollRect->StopMovement();
    _controlsScrollRect->Content()->SetAnchoredPosition({});
}

}  // namespace vellicor::ui

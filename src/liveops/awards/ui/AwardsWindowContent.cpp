/*
 * Keeps the segmented control, the tab viewer, the failure toast and the unwatched badges in step
 * with one current tab. OnInit has to come before ShowLogic, and ShowLogic before OnSubscribe,
 * which subscribes the segments set up there. A click on a segment drives the viewer, while a
 * swipe starts in the viewer and is only followed here; both end in EnterTab. The subclasses add
 * close buttons and a safe area, or side margins.
 */
#include "liveops/awards/ui/AwardsWindowContent.h"

#include "core/screen/ScreenUtils.h"
#include "liveops/awards/AwardTexts.h"
#include "liveops/awards/AwardsManager.h"

namespace vellicor::awards {

namespace {

// Zero gives no badge at all, while 3 gives the text "3".
std::optional<std::string> BadgeOf(int count) {
    return count != 0 ? std::optional(std::to_string(count)) : std::nullopt;
}

}  // namespace

// ---- Life ----

void AwardsWindowContentBase::OnInit(const std::any& data) {
    // Throws std::bad_any_cast unless the data holds exactly this type. A toast controller that
    // comes with it replaces the present one; without it the present one stays.
    _data = std::any_cast<AwardsWindowContentData>(data);
    if (_data.ToastController) _toastController = _data.ToastController;
    _viewer->Initialize(_data.Manager);
    _toast = std::make_shared<AwardsToastController>(_data.Manager, _toastController);
}

void AwardsWindowContentBase::ShowLogic() {
    AwardsManager& manager = *_data.Manager;
    GetNode()->SetActive(true);
    Analytics::Open();
    const OrderedMap<AwardsTabType, int> tabsWithCount = manager.GetAllTabsWithCount();
    _tabs = manager.Tabs().GetAllTabs();
    manager.CheckUnwatched(true);
    // The index is kept between showings. If it was 2 and only two tabs are left, it falls back to
    // 0.
    if (_currentIndex >= std::ssize(_tabs)) _currentIndex = 0;
    ConfigureSegmentedAndHeights(tabsWithCount);
    ConfigureSeparator();
    ConfigureSafeArea();
    manager.UnwatchedCountChanged.RemoveAll(this);  // a window that a popup has covered is shown without a hide
    manager.UnwatchedCountChanged.Add(this, &AwardsWindowContentBase::UpdateBadges);
    _toast->OnShowScreen();
    if (!_tabs.empty()) {
        manager.SetTabWatched(_tabs[_currentIndex]);
        _toast->AddAwardType(AwardTypeOf(_currentIndex));
    }
    // Comes last because showing a tab can make pictures fail at once, and by now the toast
    // listens for that tab's award type.
    _viewer->ShowLogic(_tabs, _currentIndex, WithSegmentControls());
}

void AwardsWindowContentBase::OnSubscribe() {
    if (WithSegmentControls()) _segmentedControls->Subscribe();
    _toast->Subscribe();
    _viewer->TabChanged.Add(this, &AwardsWindowContentBase::OnSwiped);
    _viewer->TabActivated.Add(this, &AwardsWindowContentBase::OnTabActivated);
    _viewer->Subscribe();
}

void AwardsWindowContentBase::OnUnsubscribe() {
    _segmentedControls->Unsubscribe();
    _toast->Unsubscribe();
    _viewer->TabChanged.RemoveAll(this);
    _viewer->TabActivated.RemoveAll(this);
    _viewer->Unsubscribe();
}

void AwardsWindowContentBase::HideLogic() {
    // No animation here, since the node is switched off at the end of this method.
    _toast->OnHideScreen(false);
    _data.Manager->UnwatchedCountChanged.RemoveAll(this);
    _viewer->HideLogic();
    GetNode()->SetActive(false);
}

void AwardsWindowContentBase::OnOrientationChanged() {
    if (WithSegmentControls()) _segmentedControls->OnRotate();
    _toast->OnOrientationChanged();
    _viewer->OnOrientationChanged();
}

// ---- Tabs ----

void AwardsWindowContentBase::ConfigureSegmentedAndHeights(const OrderedMap<AwardsTabType, int>& tabsWithCount) {
    _segmentedControls->GetNode()->SetActive(WithSegmentControls());
    _viewer->GetRectangle()->SetOffsetMax(ViewerOffset());
    if (!WithSegmentControls()) return;
    ui::SegmentedControlsSetupV2 setup{.OnClick = WhileAlive(this, &AwardsWindowContentBase::OnSegmentClick),
                                       .Selection = _currentIndex,
                                       .Subscribed = false};
    // A click gives a position that is looked up in _tabs, so tabsWithCount has to hold the same
    // tabs in the same order.
    for (const auto& [tab, count] : tabsWithCount)
        setup.Segments.push_back({_data.Manager->Texts().GetLocalizedTab(tab), BadgeOf(count)});
    _segmentedControls->Init(std::move(setup));
}

Vec2 AwardsWindowContentBase::ViewerOffset() const {
    return WithSegmentControls() ? _viewerOffsetWithSegmented : _viewerOffsetWithoutSegmented;
}

// Any tab other than Challenges counts as Event, Custom included, just as the viewer chooses its
// templates.
AwardType AwardsWindowContentBase::AwardTypeOf(int tabIndex) const {
    return _tabs.at(tabIndex) == AwardsTabType::Challenges ? AwardType::Challenge : AwardType::Event;
}

void AwardsWindowContentBase::OnSegmentClick(int index) {
    _data.Manager->PlaySoundClick();
    _segmentedControls->SelectControl(index, true);
    if (index == _currentIndex) return;
    _toast->SetAwardType(AwardTypeOf(index));  // first, because the tab's pictures can fail at once
    _viewer->Select(index);
    EnterTab(index);
}

// The viewer has already moved, so it isn't told to select the tab. SetAwardType replaces the
// whole set, which leaves only the reached tab's type to raise the toast.
void AwardsWindowContentBase::OnSwiped(int index) {
    if (index == _currentIndex) return;
    _data.Manager->PlaySoundClick();
    _segmentedControls->SelectControl(index, true);
    _toast->SetAwardType(AwardTypeOf(index));
    EnterTab(index);
}

void AwardsWindowContentBase::EnterTab(int index) {
    _currentIndex = index;
    UpdateBadges();
    _data.Manager->SetTabWatched(_tabs[index]);
    if (_tabs[index] == AwardsTabType::Custom) Analytics::Action(AwardsActions::custom);
    TabChanged();
}

void AwardsWindowContentBase::UpdateBadges() {
    if (!WithSegmentControls()) return;
    for (int i = 0; i < std::ssize(_tabs); ++i)
        _segmentedControls->SetControlBadge(i, BadgeOf(_data.Manager->GetUnwatchedCountByTab(_tabs[i])));
}

// ---- The full screen ----

void AwardsWindowContent::OnSubscribe() {
    AwardsWindowContentBase::OnSubscribe();
    for (const Ref<Button>& button : _closeButtons)
        button->Clicked.AddCall(this, [this] { Call(_data.OnBackButtonClick); });
}

void AwardsWindowContent::OnUnsubscribe() {
    AwardsWindowContentBase::OnUnsubscribe();
    for (const Ref<Button>& button : _closeButtons) button->Clicked.RemoveAll(this);
}

void AwardsWindowContent::ConfigureSafeArea() {
    // AwardsTabsViewer makes the same tablet test when it decides whether a new tab gets the safe
    // area.
    if (_safeArea && !ScreenUtils::IsTablet()) _safeArea->Apply();
}

// ---- The panel of a tablet ----

void AwardsWindowContentInnerTablet::ShowLogic() {
    // The margins go first, so that the base class builds the lists in a panel that already has
    // its width.
    ApplySideMargins();
    AwardsWindowContentBase::ShowLogic();
}

void AwardsWindowContentInnerTablet::OnOrientationChanged() {
    ApplySideMargins();
    AwardsWindowContentBase::OnOrientationChanged();
}

// Content and background get the same negative width delta, so they change together. The y part is
// written back as it was.
void AwardsWindowContentInnerTablet::ApplySideMargins() {
    const float offset = ScreenUtils::IsLandscape() ? _offsetXLandscape : _offsetXPortrait;
    for (Rectangle* part : {_innerContentRt.Get(), _innerContentBgRt.Get()})
        part->SetSizeDelta({-offset, part->SizeDelta().y});
}

}  // namespace vellicor::awards

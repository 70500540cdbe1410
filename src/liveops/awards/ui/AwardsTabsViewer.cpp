/*
 * Keeps one tab for each type and brings one of them into sight, either as pages in a pager or as
 * layers that cross-fade over a panel. A showing sets the current index, picks or creates its
 * tabs, lays them out and then shows the current one, which builds its list. The index has to come
 * first because both layouts read it. Hiding leaves the tabs in a map, ready for the next showing.
 */
#include "liveops/awards/ui/AwardsTabsViewer.h"

#include "core/extensions/ComponentExtensions.h"
#include "core/screen/ScreenUtils.h"
#include "liveops/awards/AwardsManager.h"

namespace vellicor::awards {

void AwardsTabsViewerBase::ShowLogic(const std::vector<AwardsTabType>& tabs, int tabIndex, bool withSegmented) {
    _currentIndex = tabIndex;
    _withSegmented = withSegmented;
    PrepareTabs(tabs);
    ShowTabsRects();
    if (!_tabs.empty()) CurrentTab().OnShow();
}

// _tabs is rebuilt for each showing, while the map keeps what was made before. With a Challenges
// tab in the map and Challenges and Custom asked for, the first is reused and the second is made
// from the events template.
void AwardsTabsViewerBase::PrepareTabs(const std::vector<AwardsTabType>& types) {
    _tabs.clear();
    for (AwardsTabType type : types) {
        Ref<AwardsTabAbstract>& tab = _instantiatedTabs[type];
        if (!tab) {
            const Template& source = type == AwardsTabType::Challenges ? *_tabChallenges : *_tabEvents;
            tab = source.Instantiate<AwardsTabAbstract>(_parent.Get());
            tab->TabType = type;
            ConfigureTabCreated(*tab);
        }
        _tabs.push_back(tab);
    }
    for (const auto& [type, tab] : _instantiatedTabs) {
        const bool isUsed = std::ranges::count(types, type) > 0;
        if (!isUsed && tab->IsShowed()) tab->OnHide();
        tab->GetNode()->SetActive(isUsed);
    }
}

// Goes over all tabs of the showing, since a drag may have shown the neighbours too, and a tab
// left by Select stays shown.
void AwardsTabsViewerBase::HideLogic() {
    for (const Ref<AwardsTabAbstract>& tab : _tabs) {
        if (tab->IsShowed()) tab->OnHide();
    }
}

void AwardsTabsViewerBase::OnOrientationChanged() {
    for (const Ref<AwardsTabAbstract>& tab : _tabs) {
        if (tab->IsShowed()) tab->SetupScroller();
    }
}

void AwardsTabsViewerBase::Select(int index) {
    _currentIndex = index;
    CurrentTab().OnShow();
}

// ---- Pages ----

void AwardsTabsViewer::ConfigureTabCreated(AwardsTabAbstract& tab) {
    tab.SetSafeAreaData(ScreenUtils::IsTablet() ? nullptr : _safeArea.Get());
}

void AwardsTabsViewer::ShowTabsRects() {
    _pageWidth = GetRectangle()->Size().x;
    _pagesViewer->SetPages(static_cast<int>(_tabs.size()), _pageWidth);
    for (int i = 0; i < std::ssize(_tabs); ++i) _pagesViewer->Place(*_tabs[i]->GetRectangle(), i);
    _pagesViewer->MoveContentToSlideIndex(_currentIndex, false, true);
    _pagesViewer->SetSwipeEnabled(_isSubscribed);
}

// The strip can be dragged only while somebody hears where it goes.
void AwardsTabsViewer::Subscribe() {
    // The exchange stands last, so the flag is set only if swipes are allowed. A second call finds
    // it true and adds no second handlers.
    if (!_isSwipesEnabled || !_awardManager->Settings().EnabledSwipes || std::exchange(_isSubscribed, true)) return;
    _pagesViewer->SetSwipeEnabled(true);
    _pagesViewer->PageChanged.Add(this, &AwardsTabsViewer::OnPageChanged);
    _pagesViewer->Get<ui::DragListener>()->DragStarted.Add(this, &AwardsTabsViewer::ActivateNeighbours);
}

void AwardsTabsViewer::Unsubscribe() {
    _isSubscribed = false;
    _pagesViewer->SetSwipeEnabled(false);
    _pagesViewer->PageChanged.RemoveAll(this);
    _pagesViewer->Get<ui::DragListener>()->DragStarted.RemoveAll(this);
}

// Fills both sides when a drag starts, because OnPageChanged doesn't call OnShow on the tab it
// reaches. At index 0 the candidate -1 is skipped.
void AwardsTabsViewer::ActivateNeighbours() {
    for (int index : {_currentIndex + 1, _currentIndex - 1}) {
        if (index < 0 || index >= std::ssize(_tabs)) continue;
        _tabs[index]->OnShow();
        TabActivated(index);
    }
}

void AwardsTabsViewer::OnPageChanged(int, int to) {
    _currentIndex = to;
    TabChanged(to);
}

void AwardsTabsViewer::Select(int index) {
    _pagesViewer->MoveContentToSlideIndex(index, true, true);
    AwardsTabsViewerBase::Select(index);
}

void AwardsTabsViewer::OnOrientationChanged() {
    ShowTabsRects();
    AwardsTabsViewerBase::OnOrientationChanged();
}

// A desktop window changes its width without turning.
void AwardsTabsViewer::OnResized() {
    if (!_tabs.empty() && GetRectangle()->Size().x != _pageWidth) ShowTabsRects();
}

// ---- The panel of a tablet ----

void AwardsTabsViewerInnerTablet::ConfigureTabCreated(AwardsTabAbstract& tab) {
    tab.GetRectangle()->Stretch();
    // This offset is also given to SetInnerMode and subtracted in IslandHeight, so all three uses
    // have to stay equal.
    tab.GetRectangle()->SetOffsetMin({0, _bottomScrollsOffset});
    tab.SetInnerMode(_bottomScrollsOffset);
    tab.ScrollUpdated.AddCall(this, [this, &tab] {
        // During a change the island is on its way to this very height.
        if (&tab == &CurrentTab() && !_sequence) SizeIslandAtOnce();
    });
}

void AwardsTabsViewerInnerTablet::ShowTabsRects() {
    for (int i = 0; i < std::ssize(_tabs); ++i) {
        CanvasGroup& group = *_tabs[i]->Get<CanvasGroup>();
        // While a sequence runs, its fades own the alpha. Input passes to the current tab at once.
        if (!_sequence) group.SetAlpha(i == _currentIndex ? 1 : 0);
        group.SetInteractable(i == _currentIndex);
        group.SetBlocksInput(i == _currentIndex);
    }
}

void AwardsTabsViewerInnerTablet::ShowLogic(const std::vector<AwardsTabType>& tabs, int tabIndex, bool withSegmented) {
    AwardsTabsViewerBase::ShowLogic(tabs, tabIndex, withSegmented);
    SizeIslandAtOnce();
}

void AwardsTabsViewerInnerTablet::HideLogic() {
    EndChange();
    AwardsTabsViewerBase::HideLogic();
}

// By then the host window has its new width.
void AwardsTabsViewerInnerTablet::OnOrientationChanged() {
    if (IsActive())
        DelayFrames(
            this, [this] { AwardsTabsViewerBase::OnOrientationChanged(); }, 2);
}

// A running change is finished first, so the fades start from settled alphas, and the old tab's
// group is taken before the index moves. The height takes the whole 0.3 s; the old tab fades out
// until 0.15 s, the new one fades in from then to 0.3 s.
void AwardsTabsViewerInnerTablet::Select(int index) {
    EndChange();
    CanvasGroup* from = CurrentTab().Get<CanvasGroup>();
    _tabs.at(index)->OnShow();  // before it is the current tab, whose list sizes the island at once
    AwardsTabsViewerBase::Select(index);
    _sequence = Sequence::Make();
    _sequence->Append(Tween::HeightTo(_background, IslandHeight(), AnimInnerTotalDuration)->SetEase(AnimInnerEase))
        ->Join(Tween::FadeTo(from, 0, AnimInnerChangeDuration)->SetEase(AnimInnerEase))
        ->Insert(AnimInnerChangeDelay,
                 Tween::FadeTo(CurrentTab().Get<CanvasGroup>(), 1, AnimInnerChangeDuration)->SetEase(AnimInnerEase))
        ->SetLink(this)
        ->OnComplete(this, &AwardsTabsViewerInnerTablet::EndChange);
    ShowTabsRects();
}

void AwardsTabsViewerInnerTablet::EndChange() {
    // The pointer is cleared before ShowTabsRects, which sets alphas only without a sequence.
    // Sizing the island afterwards makes up for list updates ignored during the change.
    SafeKill(std::exchange(_sequence, nullptr));
    ShowTabsRects();
    SizeIslandAtOnce();
}

// The panel ends where the list does: a content of 900 scrolled by 100, with offsets of 24 below
// and 60 for the segments, gives 900 - 100 - 24 + 60 = 836. Scrolling on makes it shorter.
float AwardsTabsViewerInnerTablet::IslandHeight() const {
    const AwardsTabAbstract& tab = CurrentTab();
    return tab.GetContentHeight() - tab.Scroller().ScrollPosition() - _bottomScrollsOffset +
           (_withSegmented ? _offsetWithSegmented : 0);
}

void AwardsTabsViewerInnerTablet::SizeIslandAtOnce() {
    if (!_tabs.empty()) _background->SetHeight(IslandHeight());
}

}  // namespace vellicor::awards

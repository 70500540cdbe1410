/*
 * Declares the awards page as one base class and two variants that differ in layout alone: a full
 * screen and a tablet panel. The window drives the page through the lifecycle hooks, and the base
 * passes hiding, unloading and tab activation on to one toast controller. That controller has to
 * exist before those hooks run, because they use it unchecked. Layout goes through virtual
 * Configure methods, which a variant replaces where it needs another rule. Whether there is more
 * than one tab decides how the top of the page looks.
 */
#pragma once

#include "liveops/awards/ui/AwardsTabsViewer.h"
#include "liveops/awards/ui/AwardsToastController.h"
#include "ui/controls/segments/SegmentedControlsV2.h"
#include "ui/windows/templates/AbstractWindowContent.h"

namespace vellicor::awards {

// Travels to OnInit inside a std::any, which is unpacked by exact type, so a caller has to wrap
// this very struct.
struct AwardsWindowContentData {
    Ref<AwardsManager> Manager;
    Action OnBackButtonClick = {};
    Ref<ui::ToastController> ToastController = {};  // takes the place of the content's own
};

// The awards as a page of any window: the tabs, the segments above them with their counts of new awards, and the toast.
// It opens on the tab that was seen last, and a tab that is opened counts as watched.
class AwardsWindowContentBase : public ui::AbstractWindowContent {
public:
    static void Describe(auto& fields) {
        fields.template Class<AwardsWindowContentBase, AbstractWindowContent>();
        fields("toastController", &AwardsWindowContentBase::_toastController);
        fields("segmentedControls", &AwardsWindowContentBase::_segmentedControls);
        fields("separator", &AwardsWindowContentBase::_separator);
        fields("viewer", &AwardsWindowContentBase::_viewer);
        fields("viewerOffsetWithoutSegmented", &AwardsWindowContentBase::_viewerOffsetWithoutSegmented);
        fields("viewerOffsetWithSegmented", &AwardsWindowContentBase::_viewerOffsetWithSegmented);
    }

    void OnInit(const std::any& data) override;  // takes an AwardsWindowContentData
    void ShowLogic() override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void BeforeHideWithTransition() { _toast->OnHideScreen(true); }
    void HideLogic() override;
    void OnUnload() override { _toast->OnUnloadScreen(); }
    void OnOrientationChanged() override;

    Event<> TabChanged;

protected:
    virtual void ConfigureSegmentedAndHeights(const OrderedMap<AwardsTabType, int>& tabsWithCount);
    // Ties the separator to the offset of the viewer, so the two move together when the segments
    // come or go.
    virtual void ConfigureSeparator() { _separator->SetAnchoredPosition(ViewerOffset()); }
    // Does nothing here. The full screen overrides it, while the tablet panel keeps this empty
    // version.
    virtual void ConfigureSafeArea() {}
    // With a single tab there are no segments to separate, so the node is switched off as a whole.
    void ShowSeparatorWithSegments() { _separator->GetNode()->SetActive(WithSegmentControls()); }

    AwardsWindowContentData _data;

private:
    bool WithSegmentControls() const { return _tabs.size() > 1; }
    Vec2 ViewerOffset() const;
    AwardType AwardTypeOf(int tabIndex) const;
    void OnSegmentClick(int index);
    void OnSwiped(int index);
    void OnTabActivated(int index) { _toast->AddAwardType(AwardTypeOf(index)); }
    void EnterTab(int index);
    void UpdateBadges();

    Ref<ui::ToastController> _toastController;
    Ref<ui::SegmentedControlsV2> _segmentedControls;
    Ref<Rectangle> _separator;
    Ref<AwardsTabsViewerBase> _viewer;
    // The braces belong to the second name only; the first starts from Vec2's own default.
    Vec2 _viewerOffsetWithoutSegmented, _viewerOffsetWithSegmented{0, -44};

    // From here on the fields are absent from Describe, so they hold run-time state and not
    // configured values.
    std::shared_ptr<AwardsToastController> _toast;
    std::vector<AwardsTabType> _tabs;
    int _currentIndex = 0;
};

// The content of the full screen.
class AwardsWindowContent : public AwardsWindowContentBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<AwardsWindowContent, AwardsWindowContentBase>();
        fields("closeButtons", &AwardsWindowContent::_closeButtons);
        fields("safeArea", &AwardsWindowContent::_safeArea);
    }

    void OnSubscribe() override;
    void OnUnsubscribe() override;

private:
    // Private, yet still reached: the base calls it by virtual dispatch.
    void ConfigureSafeArea() override;

    std::vector<Ref<Button>> _closeButtons;
    Ref<ui::SafeAreaContent> _safeArea;
};

// The content as a panel in another window of a tablet.
class AwardsWindowContentInnerTablet : public AwardsWindowContentBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<AwardsWindowContentInnerTablet, AwardsWindowContentBase>();
        // The key is a literal of its own and differs from the member's name, so keep the two
        // apart when renaming.
        fields("innerContent", &AwardsWindowContentInnerTablet::_innerContentRt);
        fields("innerContentBg", &AwardsWindowContentInnerTablet::_innerContentBgRt);
        fields("offsetXPortrait", &AwardsWindowContentInnerTablet::_offsetXPortrait);
        fields("offsetXLandscape", &AwardsWindowContentInnerTablet::_offsetXLandscape);
    }

    void ShowLogic() override;
    void OnOrientationChanged() override;

private:
    // Replaces the base version without calling it: the separator keeps its place and only its
    // visibility follows the segments.
    void ConfigureSeparator() override { ShowSeparatorWithSegments(); }
    void ApplySideMargins();

    Ref<Rectangle> _innerContentRt, _innerContentBgRt;
    // Split evenly, 32 leaves 16 on each side and 112 leaves 56.
    float _offsetXPortrait = 32, _offsetXLandscape = 112;  // both margins together
};

}  // namespace vellicor::awards

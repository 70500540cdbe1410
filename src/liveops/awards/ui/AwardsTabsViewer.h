#pragma once

#include "engine/tween/Sequence.h"
#include "liveops/awards/ui/AwardsTab.h"
#include "ui/controls/Pager.h"

namespace vellicor::awards {

// Makes one tab for each type, keeps it for later showings, and shows the selected one. A tab fills its list only when
// it may come into sight.
class AwardsTabsViewerBase : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AwardsTabsViewerBase, Component>();
        fields("parent", &AwardsTabsViewerBase::_parent);
        fields("tabChallenges", &AwardsTabsViewerBase::_tabChallenges);
        fields("tabEvents", &AwardsTabsViewerBase::_tabEvents);
    }

    void Initialize(Ref<AwardsManager> awardManager) { _awardManager = std::move(awardManager); }
    virtual void ShowLogic(const std::vector<AwardsTabType>& tabs, int tabIndex, bool withSegmented);
    virtual void HideLogic();
    virtual void Subscribe() {}
    virtual void Unsubscribe() {}
    virtual void OnOrientationChanged();
    virtual void Select(int index);
    void ResetCurrentScroller() { CurrentTab().ResetScroller(); }

    AwardsTabAbstract& CurrentTab() const { return *_tabs.at(_currentIndex); }

    Event<int> TabChanged;    // a swipe has reached this tab
    Event<int> TabActivated;  // a swipe may be about to show this tab

protected:
    virtual void ConfigureTabCreated(AwardsTabAbstract& tab) = 0;
    virtual void ShowTabsRects() = 0;

    Ref<AwardsManager> _awardManager;
    std::vector<Ref<AwardsTabAbstract>> _tabs;  // those of this showing, in their order
    int _currentIndex = 0;
    bool _withSegmented = false;

private:
    void PrepareTabs(const std::vector<AwardsTabType>& types);

    Ref<Node> _parent;
    std::shared_ptr<Template> _tabChallenges, _tabEvents;

    std::map<AwardsTabType, Ref<AwardsTabAbstract>> _instantiatedTabs;
};

// The tabs side by side, as pages that can be swiped.
class AwardsTabsViewer : public AwardsTabsViewerBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<AwardsTabsViewer, AwardsTabsViewerBase>();
        fields("pagesViewer", &AwardsTabsViewer::_pagesViewer);
        fields("isSwipesEnabled", &AwardsTabsViewer::_isSwipesEnabled);
        fields("safeArea", &AwardsTabsViewer::_safeArea);
    }

    void Subscribe() override;
    void Unsubscribe() override;
    void OnOrientationChanged() override;
    void Select(int index) override;

    void OnResized() override;

private:
    void ConfigureTabCreated(AwardsTabAbstract& tab) override;
    void ShowTabsRects() override;
    void ActivateNeighbours();
    void OnPageChanged(int from, int to);

    Ref<ui::Pager> _pagesViewer;
    bool _isSwipesEnabled = true;
    Ref<ui::SafeAreaContent> _safeArea;  // optional

    bool _isSubscribed = false;
    float _pageWidth = 0;
};

// The tabs on top of each other, inside another window of a tablet. They cross-fade, in front of a panel that ends
// where the current list does.
class AwardsTabsViewerInnerTablet : public AwardsTabsViewerBase {
public:
    static constexpr float AnimInnerTotalDuration = 0.3f;
    static constexpr float AnimInnerChangeDuration = 0.15f, AnimInnerChangeDelay = 0.15f;
    static constexpr Ease AnimInnerEase = Ease::InOutCubic;

    static void Describe(auto& fields) {
        fields.template Class<AwardsTabsViewerInnerTablet, AwardsTabsViewerBase>();
        fields("background", &AwardsTabsViewerInnerTablet::_background);
        fields("offsetWithSegmented", &AwardsTabsViewerInnerTablet::_offsetWithSegmented);
        fields("bottomScrollsOffset", &AwardsTabsViewerInnerTablet::_bottomScrollsOffset);
    }

    void ShowLogic(const std::vector<AwardsTabType>& tabs, int tabIndex, bool withSegmented) override;
    void HideLogic() override;
    void OnOrientationChanged() override;
    void Select(int index) override;

private:
    void ConfigureTabCreated(AwardsTabAbstract& tab) override;
    void ShowTabsRects() override;
    float IslandHeight() const;
    void SizeIslandAtOnce();
    void EndChange();

    Ref<Rectangle> _background;
    float _offsetWithSegmented = 0;
    float _bottomScrollsOffset = 24;

    Sequence::Pointer _sequence;
};

}  // namespace vellicor::awards

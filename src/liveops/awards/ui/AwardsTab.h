#pragma once

#include <variant>

#include "engine/drawing/CanvasGroup.h"
#include "liveops/awards/AwardTabs.h"
#include "liveops/awards/ui/AwardRows.h"
#include "liveops/awards/ui/StatusRows.h"
#include "ui/windows/layout/SafeAreaFitter.h"

namespace vellicor::awards {

// One page of the awards screen: a list of titles, spaces and shelves, or else a single status row.
class AwardsTabAbstract : public Component, public IListSource {
public:
    using Shelf = AwardList<AbstractAwardModel>;
    using Item = std::variant<std::string, int, Shelf>;  // a title, a space of that height, or a row of awards

    static void Describe(auto& fields) {
        fields.template Class<AwardsTabAbstract, Component>();
        fields("scroller", &AwardsTabAbstract::_scroller);
        fields("headerRow", &AwardsTabAbstract::_headerRow);
        fields("awardsRow", &AwardsTabAbstract::_awardsRow);
        fields("emptyRow", &AwardsTabAbstract::_emptyRow);
        fields("retryRow", &AwardsTabAbstract::_retryRow);
        fields("floor", &AwardsTabAbstract::_floor);
        fields("nook", &AwardsTabAbstract::_nook);
        fields("headerLeftRightSize", &AwardsTabAbstract::_headerLeftRightSize);
        fields("headerLeftRightSizeTablet", &AwardsTabAbstract::_headerLeftRightSizeTablet);
        fields("headerLeftRightSizeTabletInner", &AwardsTabAbstract::_headerLeftRightSizeTabletInner);
        fields("offsets", &AwardsTabAbstract::_offsets);
        fields("offsetsTablet", &AwardsTabAbstract::_offsetsTablet);
        fields("space", &AwardsTabAbstract::_space);
        fields("countInRowPortrait", &AwardsTabAbstract::_countInRowPortrait);
        fields("countInRowLandscape", &AwardsTabAbstract::_countInRowLandscape);
        fields("countInRowInnerPortrait", &AwardsTabAbstract::_countInRowInnerPortrait);
        fields("countInRowInnerLandscape", &AwardsTabAbstract::_countInRowInnerLandscape);
    }

    AwardsTabType TabType = AwardsTabType::None;

    void SetSafeAreaData(ui::SafeAreaContent* safeArea) { _safeArea = safeArea; }  // null for none
    // Inside the panel of a tablet the list reaches so far below the tab, and there is no floor.
    void SetInnerMode(float bottomOffset);

    void OnShow();  // builds the content, unless the tab is shown already
    void OnHide();
    bool IsShowed() const { return _isShowed; }
    void SetupScroller();  // chooses and builds the content anew, at the same scroll position
    void ResetScroller() { _scroller->SetScrollPosition(0); }

    const std::vector<Item>& Items() const { return _items; }
    RecyclingList& Scroller() const { return *_scroller; }
    float GetContentHeight() const { return _scroller->GetScrollView()->Content()->Size().y; }
    Event<> ScrollUpdated;  // the content was rebuilt or has moved

    int GetNumberOfCells(RecyclingList&) override { return static_cast<int>(_items.size()); }
    float GetCellViewSize(RecyclingList&, int index) override;
    ListCell* GetCellView(RecyclingList&, int index) override;

    void OnResized() override;

protected:
    enum class Content { Awards, Empty, Retry };
    struct Spaces {
        int BetweenRows, BetweenSections;
    };

    virtual Content ChooseContent() const = 0;
    virtual void SetupScrollerContent() = 0;

    void AddSection(const std::string& title, const Shelf& awards, Spaces spaces);
    void AddSpace(int height) { _items.emplace_back(height); }
    bool IsInnerMode() const { return _innerBottomOffset.has_value(); }

    Ref<AwardsManager> _manager;

private:
    void Init();
    void ApplyDeviceValues();
    void ShowStatus(Content content);
    void UpdateScroll();
    float FurnishWall(float length);
    void OnRowReleased(ListCell* row);

    Ref<RecyclingList> _scroller;
    std::shared_ptr<Template> _headerRow, _awardsRow;
    Ref<EmptyRowView> _emptyRow;
    Ref<RetryRowView> _retryRow;
    Ref<Rectangle> _floor, _nook;  // scenery below the last shelf, the second where there is room
    float _headerLeftRightSize = 16, _headerLeftRightSizeTablet = 20, _headerLeftRightSizeTabletInner = 16;
    Padding _offsets, _offsetsTablet;
    float _space = 0;
    int _countInRowPortrait = 3, _countInRowLandscape = 3;
    int _countInRowInnerPortrait = 3, _countInRowInnerLandscape = 4;

    Ref<ui::SafeAreaContent> _safeArea;
    std::optional<float> _innerBottomOffset;
    bool _isShowed = false;
    std::vector<Item> _items;
    Vec2 _builtSize;
    AwardsRowLayout _rowLayout;
    float _headerOffsets = 0;
    Ref<AwardsTabHeaderRow> _headerRuler;  // never shown: the list wants all heights before it makes any row
};

// One cup for each month, by years, the newest first. Cups that are not won yet show their progress.
class AwardsTabChallenges : public AwardsTabAbstract {
public:
    static void Describe(auto& fields) { fields.template Class<AwardsTabChallenges, AwardsTabAbstract>(); }

private:
    Content ChooseContent() const override;
    void SetupScrollerContent() override;
};

// The medals of the events, or those of the host's custom tab.
class AwardsTabEvents : public AwardsTabAbstract {
public:
    static void Describe(auto& fields) { fields.template Class<AwardsTabEvents, AwardsTabAbstract>(); }

private:
    Content ChooseContent() const override;
    void SetupScrollerContent() override;
};

}  // namespace vellicor::awards

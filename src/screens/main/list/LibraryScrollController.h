#pragma once

#include "screens/main/list/CellViews.h"
#include "screens/main/list/GalleryDataCreator.h"

namespace vellicor::screens {

// The gallery's recycling list. It makes the miniatures as large as the screen's width allows.
class VellicorScroller : public RecyclingList {
public:
    static void Describe(auto& fields) {
        fields.template Class<VellicorScroller, RecyclingList>();
        fields("fullScreenWidth", &VellicorScroller::_fullScreenWidth);
        fields("layoutGroupSettings", &VellicorScroller::_layoutGroupSettings);
        fields("countPerRow", &VellicorScroller::_countPerRow);
        fields("itemSizeOffset", &VellicorScroller::_itemSizeOffset);
    }

    // All three are those of the device as it is held now.
    const ui::LayoutGroupSettings& LayoutSettings() const { return _layoutGroupSettings->Value(); }
    int CountPerRow() const { return std::max(_countPerRow->Value(), 1); }
    float GetItemSize() const;  // miniatures are square, so this is the height of a row too

private:
    Ref<Rectangle> _fullScreenWidth;
    std::shared_ptr<ui::DeviceSpecificLayoutGroupSettings> _layoutGroupSettings;
    std::shared_ptr<ui::DeviceSpecificInt> _countPerRow;
    float _itemSizeOffset = 0;
};

// Feeds the scroller with the rows of a GalleryDataCreator.
class LibraryScrollController : public Component, public IListSource {
public:
    static void Describe(auto& fields) {
        fields.template Class<LibraryScrollController, Component>();
        fields("scroller", &LibraryScrollController::_scroller);
        fields("templates", &LibraryScrollController::_templates);
    }

    Event<Vec2, float> Scrolled;  // with the velocity and the normalised position

    void Init(Ref<GalleryDataCreator> dataCreator);
    void UpdateContent();  // builds all rows anew, and scrolls to the start
    void UpdateScrollPositionFactor(int rowIndex);
    void ChangeAtOnce(const Action& changes) { _scroller->ChangeAtOnce(changes); }
    float GetScrollPositionForIndex(int rowIndex) const;
    // Whether the list has moved since it was scrolled to a row.
    bool HasLeftRow() const { return _scroller->ScrollPosition() != _rowPosition; }
    float ScrollItemSize() const { return _scroller->GetItemSize(); }
    int CountPerRow() const { return _scroller->CountPerRow(); }

    int GetNumberOfCells(RecyclingList&) override { return _dataCreator->GetNumberOfCells(); }
    float GetCellViewSize(RecyclingList&, int dataIndex) override { return _dataCreator->GetCellViewSize(dataIndex); }
    ListCell* GetCellView(RecyclingList& list, int dataIndex) override;

private:
    void ScrollerScrolled() { Scrolled(_scroller->GetScrollView()->Velocity(), _scroller->NormalizedPosition()); }
    void CellViewWillRecycle(ListCell* cell) { static_cast<AbstractCellView*>(cell)->WillRecycle(); }

    Ref<VellicorScroller> _scroller;
    std::vector<Ref<AbstractCellView>> _templates;
    Ref<GalleryDataCreator> _dataCreator;
    float _rowPosition = 0;
};

}  // namespace vellicor::screens

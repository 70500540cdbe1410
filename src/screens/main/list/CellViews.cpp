/*
 * Fills the row views with the data the list hands them and recycles their miniatures; the error
 * row keeps only its click action.
 */
#include "screens/main/list/CellViews.h"

#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "engine/Log.h"

namespace vellicor::screens {

void MiniaturesRowCellView::SetData(const ICellData& data, float spacing, float itemSize) {
    const auto& row = dynamic_cast<const MiniaturesRowData&>(data);
    _layoutGroup->SetSpacing(spacing);
    // Miniatures are added but not removed here, so a reused row makes only those it lacks: one
    // that has 2 and now needs 3 creates 1. Loader and pool are handed over just once, at
    // creation.
    while (_subviews.size() < row.Levels.size()) {
        _subviews.push_back(_miniature->Instantiate<LevelMiniatureView>(_layoutGroup->GetNode()));
        _subviews.back()->Init(row.Loader, row.StatePool);
    }
    for (size_t i = 0; i < row.Levels.size(); ++i) {
        LevelMiniatureView& view = *_subviews[i];
        view.GetNode()->SetActive(true);
        LayoutElement& size = view.GetLayoutElement();
        size.SetMinWidth(itemSize);
        size.SetMinHeight(itemSize);
        size.SetPreferredWidth(itemSize);
        size.SetPreferredHeight(itemSize);
        Contain([&] { view.SetData(row.Levels[i]); });  // a broken level must not take its neighbours along
    }
}

// Covers every subview, including those beyond the length of the row shown last.
void MiniaturesRowCellView::WillRecycle() {
    for (const Ref<LevelMiniatureView>& view : _subviews) view->Recycle();
}

void ErrorMessageCellView::SetData(const ICellData& data, float, float) {
    _onClick = dynamic_cast<const RowDataErrorMessage&>(data).OnClick;
}

void ErrorMessageCellView::OnButtonClicked() {
    Call(Action(_onClick));  // a copy, since it refills this row
    app::OptionalService<app::ISoundManager>().PlayButtonClick();
}

}  // namespace vellicor::screens

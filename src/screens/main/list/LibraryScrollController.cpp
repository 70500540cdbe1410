#include "screens/main/list/LibraryScrollController.h"

#include <algorithm>

namespace vellicor::screens {

float VellicorScroller::GetItemSize() const {
    const ui::LayoutGroupSettings& layout = LayoutSettings();
    const auto count = static_cast<float>(CountPerRow());
    const float room = _fullScreenWidth->Size().x - layout.GroupPadding.Left - layout.GroupPadding.Right;
    // With rows of no height, as in a minimised window, all of them would be in sight at once.
    constexpr float SmallestSize = 44;
    return std::max((room - (count - 1) * layout.Spacing) / count + _itemSizeOffset, SmallestSize);
}

void LibraryScrollController::Init(Ref<GalleryDataCreator> dataCreator) {
    _dataCreator = dataCreator;
    _scroller->SetSource(this);
    _scroller->Scrolled.Add(this, &LibraryScrollController::ScrollerScrolled);
    _scroller->WillRecycle.Add(this, &LibraryScrollController::CellViewWillRecycle);
}

void LibraryScrollController::UpdateContent() {
    _scroller->SetSpacing(_scroller->LayoutSettings().Spacing);
    _scroller->SetPadding(_scroller->LayoutSettings().GroupPadding);
    _scroller->Reload();
}

float LibraryScrollController::GetScrollPositionForIndex(int rowIndex) const {
    if (rowIndex <= 0) return 0;
    const auto row = static_cast<float>(rowIndex);
    return _scroller->LayoutSettings().Spacing * (row - 1) + ScrollItemSize() * row;
}

// The row stands where the first one does in a list at its start: the shadow of the row above is out of sight, too.
void LibraryScrollController::UpdateScrollPositionFactor(int rowIndex) {
    const float gap = rowIndex > 0 ? _scroller->LayoutSettings().Spacing : 0;
    _scroller->SetScrollPosition(std::min(GetScrollPositionForIndex(rowIndex) + gap, _scroller->ScrollSize()));
    _rowPosition = _scroller->ScrollPosition();
}

ListCell* LibraryScrollController::GetCellView(RecyclingList& list, int dataIndex) {
    const std::unique_ptr<ICellData> data = _dataCreator->GetCellData(dataIndex);
    auto found = std::ranges::find(_templates, data->GetTemplateId(), [](const auto& row) { return row->TemplateId; });
    if (found == _templates.end()) throw NoneError("AbstractCellView");
    auto* view = static_cast<AbstractCellView*>(list.TakeCell(found->Get()));
    view->SetData(*data, list.Spacing(), ScrollItemSize());
    return view;
}

}  // namespace vellicor::screens

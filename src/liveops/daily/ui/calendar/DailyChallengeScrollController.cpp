/*
 * Supplies a recycling list with filled views. SetData stores the records and reloads the list,
 * which asks for views by index; GetCellView picks the template of the record's kind and fills the
 * view taken from the list. A row view in turn fills a pool of small elements from its record.
 */
#include "liveops/daily/ui/calendar/DailyChallengeScrollController.h"

namespace vellicor::daily {

void DailyChallengeScrollController::SetData(std::vector<std::shared_ptr<ICellData>> data, float scrollPosition,
                                             bool clearAll) {
    _data = std::move(data);
    if (clearAll) _scroller->ClearAll();
    _scroller->SetSource(this);
    // SetData runs again for each new set of records; removing first keeps a single subscription,
    // so a view is not told twice.
    _scroller->WillRecycle.RemoveAll(this);
    _scroller->WillRecycle.Add(this, &DailyChallengeScrollController::CellViewWillRecycle);
    _scroller->Reload(scrollPosition);
}

ListCell* DailyChallengeScrollController::GetCellView(RecyclingList& list, int dataIndex) {
    const std::shared_ptr<ICellData> data = _data[dataIndex];
    const auto found =
        std::ranges::find(_templates, data->GetCellKind(), [](const auto& view) { return view->CellKind; });
    if (found == _templates.end()) {
        throw std::logic_error("the list has no template for cells of kind " + std::to_string(data->GetCellKind()));
    }
    auto* view = static_cast<DailyChallengeAbstractScrollElement*>(list.TakeCell(found->Get()));
    view->SetData(data);
    return view;
}

void DailyChallengeScrollController::CellViewWillRecycle(ListCell* view) {
    static_cast<DailyChallengeAbstractScrollElement*>(view)->WillRecycle();
}

void DailyChallengeScrollRow::SetData(const std::shared_ptr<ICellData>& data) {
    _data = std::dynamic_pointer_cast<DailyChallengeAbstractRowData>(data);
    // A record of another type leaves the row with its elements hidden.
    if (!_data) return WillRecycle();
    LayoutElement* row = GetNode()->GetOrAdd<LayoutElement>();
    row->SetMinHeight(_itemSize->Value());
    row->SetPreferredHeight(_itemSize->Value());
    _layoutGroup->SetSpacing(_layoutGroupSettings->Value().Spacing);
    RefreshCellView();
}

void DailyChallengeScrollRow::RefreshCellView() {
    if (_data) ShowElements(_data->Data);
}

void DailyChallengeScrollRow::ShowElements(const std::vector<std::any>& items) {
    // Elements are added but not removed. With 5 elements, 3 items make no copies and switch off
    // the last two; 7 items make two more.
    while (_elements.size() < items.size()) {
        Node* copy = _element->GetNode()->Copy(_layoutGroup->GetNode());
        _elements.emplace_back(copy->Get<DailyChallengeAbstractScrollRowElement>())->Init();
    }
    const float size = _itemSize->Value();
    // The same value is used for width and height, so each element is laid out as a square.
    const ui::LayoutElementSettings square{
        .MinWidth = size, .PreferredWidth = size, .MinHeight = size, .PreferredHeight = size, .LayoutPriority = 1};
    for (size_t i = 0; i < _elements.size(); ++i) {
        _elements[i]->GetNode()->SetActive(i < items.size());
        if (i >= items.size()) continue;
        _elements[i]->SetData(items[i]);
        square.Apply(_elements[i]->GetNode()->GetOrAdd<LayoutElement>());
    }
}

}  // namespace vellicor::daily

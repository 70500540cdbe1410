/*
 * Declares the parts that let one recycling list show records of different kinds. A record gives
 * its size and kind, and the controller answers the list's questions from its stored records,
 * matching the kind with a view template. The row types put a second level inside one cell, where
 * a list of items is shown by copies of one element.
 */
#pragma once

#include <any>

#include "engine/ui/RecyclingList.h"
#include "ui/controls/DeviceSpecificValue.h"

namespace vellicor::engine {
class Template;
}

// A recycling list whose cells are of several kinds, each with its own template.
namespace vellicor::daily {

// The list works with records through this interface only, so it can ask for a size before a view
// exists.
class ICellData {
public:
    virtual ~ICellData() = default;
    virtual float GetCellSize() const = 0;  // along the list
    virtual int GetCellKind() const = 0;
};

class DailyChallengeAbstractScrollElement : public ListCell {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeAbstractScrollElement, ListCell>();
        fields("cellKind", &DailyChallengeAbstractScrollElement::CellKind);
    }

    int CellKind = 0;  // of the data that this view shows

    // Called each time the view is taken for a record, so it must replace whatever the view showed
    // before.
    virtual void SetData(const std::shared_ptr<ICellData>& data) = 0;
    // Called when the list is about to take the view back; what belongs to the old record should
    // be let go here.
    virtual void WillRecycle() = 0;
};

// Feeds the list on its node.
class DailyChallengeScrollController : public Component, public IListSource {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeScrollController, Component>();
        fields("scroller", &DailyChallengeScrollController::_scroller);
        fields("templates", &DailyChallengeScrollController::_templates);
    }

    RecyclingList& Scroller() const { return *_scroller; }
    // The position is 0 at the first cell and 1 at the last.
    void SetData(std::vector<std::shared_ptr<ICellData>> data, float scrollPosition, bool clearAll);

    int GetNumberOfCells(RecyclingList&) override { return static_cast<int>(_data.size()); }
    float GetCellViewSize(RecyclingList&, int dataIndex) override { return _data[dataIndex]->GetCellSize(); }
    ListCell* GetCellView(RecyclingList& list, int dataIndex) override;  // throws for a kind without a template

private:
    void CellViewWillRecycle(ListCell* view);

    Ref<RecyclingList> _scroller;
    // The first template whose CellKind equals the record's kind is used, so a second one of the
    // same kind has no effect.
    std::vector<Ref<DailyChallengeAbstractScrollElement>> _templates;
    // Shared with whoever supplied the records, so a change to a record is seen when its view is
    // next filled.
    std::vector<std::shared_ptr<ICellData>> _data;
};

// ---- A cell that holds several small elements side by side ----

class DailyChallengeAbstractRowData : public ICellData {
public:
    // The row passes the items on unopened; the element that receives one has to know its type.
    std::vector<std::any> Data;
};

class DailyChallengeAbstractScrollRowElement : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<DailyChallengeAbstractScrollRowElement, Component>(); }

    // Runs once for each copy, before its first SetData.
    virtual void Init() {}
    virtual void SetData(const std::any& data) = 0;
};

class DailyChallengeScrollRow : public DailyChallengeAbstractScrollElement {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeScrollRow, DailyChallengeAbstractScrollElement>();
        fields("element", &DailyChallengeScrollRow::_element);
        fields("layoutGroup", &DailyChallengeScrollRow::_layoutGroup);
        fields("itemSize", &DailyChallengeScrollRow::_itemSize);
        fields("layoutGroupSettings", &DailyChallengeScrollRow::_layoutGroupSettings);
    }

    void SetData(const std::shared_ptr<ICellData>& data) override;
    // Shows the stored record again, for instance after its items have changed, and does nothing
    // without one.
    void RefreshCellView() override;
    // Hides the elements but keeps them for the next record.
    void WillRecycle() override { ShowElements({}); }

private:
    void ShowElements(const std::vector<std::any>& items);

    Ref<DailyChallengeAbstractScrollRowElement> _element;  // which is copied
    Ref<LineLayout> _layoutGroup;
    std::shared_ptr<ui::DeviceSpecificFloat> _itemSize;
    std::shared_ptr<ui::DeviceSpecificLayoutGroupSettings> _layoutGroupSettings;

    // Grows to the longest row shown so far; those beyond the current items are inactive.
    std::vector<Ref<DailyChallengeAbstractScrollRowElement>> _elements;
    std::shared_ptr<DailyChallengeAbstractRowData> _data;
};

}  // namespace vellicor::daily

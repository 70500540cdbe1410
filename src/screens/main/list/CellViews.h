/*
 * Declares the views for three kinds of rows in the gallery's list. A view is picked by its
 * template id, filled through SetData and told through WillRecycle when the list takes it back. It
 * can be filled again afterwards, so whatever it keeps from one row must be replaced by the next
 * SetData.
 */
#pragma once

#include "engine/assets/Template.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/RecyclingList.h"
#include "screens/main/list/CellData.h"
#include "screens/main/miniature/LevelMiniatureView.h"
#include "ui/controls/JexoButton.h"

namespace vellicor::screens {

// A row of the gallery's list. The list gives it its place and its size.
class AbstractCellView : public ListCell {
public:
    static void Describe(auto& fields) {
        fields.template Class<AbstractCellView, ListCell>();
        fields("templateId", &AbstractCellView::TemplateId);
    }

    // Must equal the id of the row data this view takes: 1 for MiniaturesRowData, 2 for
    // RowDataComingSoon, 3 for RowDataErrorMessage.
    int TemplateId = 0;

    // Throws std::bad_cast for the data of another kind of row.
    virtual void SetData(const ICellData& data, float spacing, float itemSize) {}
    virtual void WillRecycle() {}
};

class MiniaturesRowCellView : public AbstractCellView {
public:
    static void Describe(auto& fields) {
        fields.template Class<MiniaturesRowCellView, AbstractCellView>();
        fields("miniature", &MiniaturesRowCellView::_miniature);
        fields("layoutGroup", &MiniaturesRowCellView::_layoutGroup);
    }

    void SetData(const ICellData& data, float spacing, float itemSize) override;
    void WillRecycle() override;

private:
    std::shared_ptr<Template> _miniature;
    Ref<HorizontalLayout> _layoutGroup;  // the miniatures' parent
    std::vector<Ref<LevelMiniatureView>> _subviews;
};

// Takes nothing from its data, so the inherited empty SetData is enough.
class ComingSoonCellView : public AbstractCellView {
public:
    static void Describe(auto& fields) { fields.template Class<ComingSoonCellView, AbstractCellView>(); }
};

class ErrorMessageCellView : public AbstractCellView {
public:
    static void Describe(auto& fields) {
        fields.template Class<ErrorMessageCellView, AbstractCellView>();
        fields("button", &ErrorMessageCellView::_button);
    }

    void SetData(const ICellData& data, float spacing, float itemSize) override;
    // Subscribes once at creation, while each SetData swaps the action that a click runs.
    void OnCreated() override { _button->Subscribe(this, &ErrorMessageCellView::OnButtonClicked); }

private:
    void OnButtonClicked();

    Ref<ui::JexoButton> _button;
    Action _onClick;
};

}  // namespace vellicor::screens

/*
 * Declares a list row that passes its two clicks on to callbacks, and the view that creates such
 * rows and acts on them. The view supplies its tabs and their layout to the base class, which
 * handles the current tab and the badges.
 */
#pragma once

#include "devtools/menu/views/PirkViewMainBase.h"

namespace vellicor::devtools {

// A row of the classic view's list of pages.
class PirkTabListSimpleItem : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkTabListSimpleItem, Component>();
        fields("text", &PirkTabListSimpleItem::_text);
        fields("textButton", &PirkTabListSimpleItem::_textButton);
        fields("rightButton", &PirkTabListSimpleItem::_rightButton);
        fields("favorite", &PirkTabListSimpleItem::_favorite);
        fields("favoriteBlue", &PirkTabListSimpleItem::_favoriteBlue);
    }

    // The row keeps neither the page nor the data; what must last has to be captured in the two
    // actions.
    void Init(const IPirkItem& item, const ViewData& data, Action clickAction, Action favoriteAction);

private:
    Ref<Text> _text;
    Ref<Button> _textButton, _rightButton;
    Ref<Node> _favorite, _favoriteBlue;
};

// The classic main view: fixed tabs for the three pages that are needed most, and one whose page is picked from a list.
class PirkViewMain : public PirkViewMainBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkViewMain, PirkViewMainBase>();
        fields("staticTabs", &PirkViewMain::_staticTabs);
        fields("selectableTab", &PirkViewMain::_selectableTab);
        fields("select", &PirkViewMain::_select);
        fields("listBackground", &PirkViewMain::_listBackground);
        fields("listParent", &PirkViewMain::_listParent);
        fields("row", &PirkViewMain::_rowTemplate);
    }

    void OnBackKey() override;

protected:
    const char* MenuName() const override { return "PIRK"; }
    std::vector<Ref<PirkViewItem>> Tabs() const override;
    // Unloads and refills all four tabs, unlike the tab style, which keeps the tabs of known
    // pages.
    void LayOutTabs() override;
    void OnInitialize() override;

private:
    PirkController::Items SelectablePages() const;  // the favourites come first
    void ShowList();
    // Hides the background node alone; the rows remain until ShowList replaces them.
    void HideList() { _listBackground->GetNode()->SetActive(false); }
    void Choose(const std::shared_ptr<IPirkItem>& page);
    void ToggleFavorite(const IPirkItem* page);

    // Must hold as many tabs as there are fixed page types, in the same order, or LayOutTabs does
    // nothing.
    std::vector<Ref<PirkViewItem>> _staticTabs;
    // Its page changes through Choose and LayOutTabs, while the widget stays the same.
    Ref<PirkViewItem> _selectableTab;
    Ref<Button> _select, _listBackground;
    Ref<Node> _listParent;
    std::shared_ptr<Template> _rowTemplate;
};

}  // namespace vellicor::devtools

/*
 * Runs a main view with three fixed tabs and one selectable tab. LayOutTabs finds the pages for
 * the fixed tabs by type and fills the selectable tab from the stored names, then makes one of the
 * four current. The list offers the remaining pages, and a click on a row leads through Choose to
 * a new page in the selectable tab. CurrentItemFullName and SelectedFullName in the shared view
 * data carry the choice from one layout to the next.
 */
#include "devtools/menu/views/PirkViewMain.h"

#include "devtools/menu/widgets/PirkSplitable.h"

namespace vellicor::devtools {

namespace {

// The classes of the pages in the fixed tabs, by the names that the stored settings use too.
constexpr std::array<std::string_view, 3> StaticPageTypes{"PirkGeneralItem", "PirkLog", "PirkAbTestsItem"};

// Gives null when the name is unknown, for example when a stored name belongs to a page that is
// gone.
std::shared_ptr<IPirkItem> FindPageNamed(const PirkController::Items& pages, const std::string& fullName) {
    const auto found =
        std::ranges::find(pages, fullName, [](const auto& page) { return PirkItemExtensions::FullName(page.get()); });
    return found == pages.end() ? nullptr : *found;
}

std::shared_ptr<IPirkItem> FindPageOfType(const PirkController::Items& pages, std::string_view type) {
    const auto found =
        std::ranges::find(pages, type, [](const auto& page) { return PirkItemExtensions::TypeName(*page); });
    return found == pages.end() ? nullptr : *found;
}

}  // namespace

void PirkTabListSimpleItem::Init(const IPirkItem& item, const ViewData& data, Action clickAction,
                                 Action favoriteAction) {
    // The mark is worked out once here, so a row doesn't follow later changes; ToggleFavorite
    // rebuilds the list for that reason.
    const bool isFavorite = std::ranges::count(data.Favorites, PirkItemExtensions::FullName(&item)) > 0;
    GetNode()->SetName(item.GetItemName());
    _text->SetText(item.GetItemName());
    _favorite->SetActive(!isFavorite);
    _favoriteBlue->SetActive(isFavorite);
    _textButton->Clicked.AddCall(this, std::move(clickAction));
    _rightButton->Clicked.AddCall(this, std::move(favoriteAction));
}

void PirkViewMain::OnBackKey() {
    // An open list takes the back key first, and the next press goes on to the base class.
    _listBackground->IsActive() ? HideList() : PirkViewMainBase::OnBackKey();
}

std::vector<Ref<PirkViewItem>> PirkViewMain::Tabs() const {
    std::vector<Ref<PirkViewItem>> tabs = _staticTabs;
    tabs.push_back(_selectableTab);
    return tabs;
}

void PirkViewMain::LayOutTabs() {
    const PirkController::Items selectable = SelectablePages();
    // The loop below pairs tabs and types by index, and front() needs at least one selectable
    // page. Without both, the tabs stay as they are.
    if (_staticTabs.size() != StaticPageTypes.size() || selectable.empty()) return;
    // The current tab is put away before the tabs lose their pages. The stored name stays, as it
    // decides below which tab becomes current again.
    ForgetCurrent();
    for (const Ref<PirkViewItem>& tab : Tabs()) tab->Unload(false);

    const std::string currentName = Data().CurrentItemFullName;
    // The selectable tab is the fallback when no fixed tab holds the stored page.
    PirkViewItem* current = _selectableTab.Get();
    for (size_t i = 0; i < StaticPageTypes.size(); ++i) {
        const std::shared_ptr<IPirkItem> page = FindPageOfType(Host().Items().Items(), StaticPageTypes[i]);
        _staticTabs[i]->GetNode()->SetActive(page != nullptr);
        // A fixed tab without a page stays unloaded and hidden.
        if (!page) continue;
        InitializeTab(*_staticTabs[i], page);
        if (PirkItemExtensions::FullName(page.get()) == currentName) current = _staticTabs[i].Get();
    }
    // The current page comes first, then the last one picked, then the first of the list. If a
    // fixed page was current, the first search finds nothing and the selectable tab gets back its
    // last pick.
    std::shared_ptr<IPirkItem> selected = FindPageNamed(selectable, currentName);
    if (!selected) selected = FindPageNamed(selectable, Data().SelectedFullName);
    InitializeTab(*_selectableTab, selected ? selected : selectable.front());
    SetCurrent(current);
}

void PirkViewMain::OnInitialize() {
    PirkViewMainBase::OnInitialize();
    _select->Clicked.Add(this, &PirkViewMain::ShowList);
    _listBackground->Clicked.Add(this, &PirkViewMain::HideList);
}

PirkController::Items PirkViewMain::SelectablePages() const {
    const PirkController::Items& all = Host().Items().Items();
    PirkController::Items pages;
    const auto add = [&pages](const std::shared_ptr<IPirkItem>& page) {
        // Favourites whose page is gone arrive as null, and pages with a fixed tab are left out.
        if (!page || std::ranges::count(StaticPageTypes, PirkItemExtensions::TypeName(*page)) > 0) return;
        // The second loop below meets the favourites again. With pages A, B, C and favourite C,
        // the result is C, A, B.
        if (std::ranges::count(pages, page) == 0) pages.push_back(page);
    };
    for (const std::string& name : Data().Favorites) add(FindPageNamed(all, name));
    for (const auto& page : all) add(page);
    return pages;
}

void PirkViewMain::ShowList() {
    _listBackground->GetNode()->SetActive(true);
    // The rows are built anew at each opening, so they reflect the present pages and favourites.
    DestroyRows(*_listParent);
    for (const auto& page : SelectablePages()) {
        Node* row = PirkSplitable::AppendRow(_rowTemplate->Prototype(), _listParent.Get());
        // The callbacks hold the page by shared pointer, so it outlives the row's setup even if
        // the model drops it.
        row->Get<PirkTabListSimpleItem>()->Init(
            *page, Data(), [this, page] { Choose(page); }, [this, page] { ToggleFavorite(page.get()); });
    }
}

void PirkViewMain::Choose(const std::shared_ptr<IPirkItem>& page) {
    HideList();
    if (_selectableTab->Page() != page.get()) {
        Data().SelectedFullName = PirkItemExtensions::FullName(page.get());
        // Clears the current tab before its page is swapped. SetCurrent ignores a tab that is
        // current already, so without this the last call would do nothing and the new page would
        // not appear.
        SetCurrent(nullptr);
        _selectableTab->Unload(false);
        InitializeTab(*_selectableTab, page);
    }
    // Picking the page that the tab already holds comes straight here and keeps its view.
    SetCurrent(_selectableTab.Get());
}

void PirkViewMain::ToggleFavorite(const IPirkItem* page) {
    Host().Items().ToggleFavorite(page);
    AcceptItemsRevision();  // the favourites only order the list
    ShowList();
}

}  // namespace vellicor::devtools

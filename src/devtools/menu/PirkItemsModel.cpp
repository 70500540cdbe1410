/*
 * Keeps a list of the registered pages in step with the controller and sorts it by the names
 * stored in the tester's settings. Attach takes over the existing pages and then listens for
 * additions and removals; Detach undoes both. Changes to the pages or favorites raise the
 * revision, and Items sorts again only if the revision has moved since its last call. Register
 * adds unknown names to the stored order and reports it, so that its callers save the data only
 * when needed.
 */
#include "devtools/menu/PirkItemsModel.h"

namespace vellicor::devtools {

namespace {

bool ListsPage(const std::vector<std::string>& fullNames, const IPirkItem* page) {
    return page && std::ranges::count(fullNames, PirkItemExtensions::FullName(page)) > 0;
}

}  // namespace

PirkItemsModel::PirkItemsModel(ViewData& data, Action dataChanged, Source source)
    : _data(data), _dataChanged(std::move(dataChanged)), _source(std::move(source)) {
    if (!_source) _source = &PirkController::GetItems;
}

void PirkItemsModel::Attach() {
    // A repeated call does nothing; otherwise the handlers below would be added twice.
    if (std::exchange(_isAttached, true)) return;
    bool hasOrderGrown = false;
    // `|=` doesn't short-circuit, so the remaining pages are registered even after the order has
    // grown.
    for (const auto& page : _source()) hasOrderGrown |= Register(page);
    Invalidate();
    if (hasOrderGrown) Call(_dataChanged);
    PirkController::ItemAdded().Add(this, &PirkItemsModel::OnItemAdded);
    PirkController::ItemRemoved().Add(this, &PirkItemsModel::OnItemRemoved);
}

void PirkItemsModel::Detach() {
    if (!std::exchange(_isAttached, false)) return;
    PirkController::ItemAdded().RemoveAll(this);
    PirkController::ItemRemoved().RemoveAll(this);
    // The listeners go too, so they must subscribe again after the next Attach.
    Changed.Clear();
    _registered.clear();
    _ordered.clear();
    Invalidate();
}

const PirkController::Items& PirkItemsModel::Items() {
    // Stores the current revision and compares the former one with it. The initial -1 differs from
    // 0, so the first call sorts.
    if (std::exchange(_orderedRevision, _revision) == _revision) return _ordered;
    // A page that the order doesn't list comes last.
    const auto place = [this](const std::shared_ptr<IPirkItem>& page) {
        return std::ranges::find(_data.Order, PirkItemExtensions::FullName(page.get()));
    };
    _ordered.clear();
    for (const auto& page : _registered) {
        // Inserts behind pages of the same place, so unlisted pages, which all have the end as
        // their place, keep the order of their registration. With the order A, B, C and the
        // registered pages C, X, A, the result is A, C, X.
        _ordered.insert(std::ranges::upper_bound(_ordered, place(page), {}, place), page);
    }
    return _ordered;
}

bool PirkItemsModel::Contains(const IPirkItem* page) const {
    return std::ranges::count(_registered, page, &std::shared_ptr<IPirkItem>::get) > 0;
}

bool PirkItemsModel::IsHidden(const IPirkItem* page) const {
    return ListsPage(_data.Hidden, page);
}

bool PirkItemsModel::IsFavorite(const IPirkItem* page) const {
    return ListsPage(_data.Favorites, page);
}

void PirkItemsModel::ToggleFavorite(const IPirkItem* page) {
    if (!page) return;
    const std::string name = PirkItemExtensions::FullName(page);
    // Erasing nothing means that the page was no favorite yet. A new favorite goes to the front.
    if (std::erase(_data.Favorites, name) == 0) _data.Favorites.insert(_data.Favorites.begin(), name);
    _data.IsFavoritesChanged = true;
    Invalidate();
    Call(_dataChanged);
}

bool PirkItemsModel::Register(const std::shared_ptr<IPirkItem>& page) {
    if (!page || Contains(page.get())) return false;
    _registered.push_back(page);
    if (ListsPage(_data.Order, page.get())) return false;
    _data.Order.push_back(PirkItemExtensions::FullName(page.get()));
    return true;
}

void PirkItemsModel::OnItemAdded(IPirkItemCommon* item) {
    auto* page = dynamic_cast<IPirkItem*>(item);
    // A page that is already known must not raise Changed again.
    if (!page || Contains(page)) return;
    if (Register(Shared(page))) Call(_dataChanged);
    Invalidate();
    Changed();
}

// The page's name stays in the order, so that it takes its old place if it comes back.
void PirkItemsModel::OnItemRemoved(IPirkItemCommon* item) {
    if (std::erase_if(_registered, [item](const auto& page) { return page.get() == item; }) == 0) return;
    Invalidate();
    Changed();
}

}  // namespace vellicor::devtools

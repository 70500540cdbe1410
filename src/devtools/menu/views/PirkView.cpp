/*
 * Runs the menu from start to end: Initialize loads the settings, builds the page model on them
 * and opens the first view, and Unload takes it all down. Open switches views by reusing one from
 * _views or creating one from its template. Views that are like singletons stay in _views while
 * hidden; others are destroyed when they are left. Page views without a tab are parked under an
 * inactive node, keyed by their page.
 */
#include "devtools/menu/views/PirkView.h"

#include "core/screen/ScreenUtils.h"
#include "devtools/menu/PirkUiTemplates.h"
#include "devtools/menu/views/PirkViewFloating.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/drawing/Canvas.h"
#include "engine/input/BackKeyFilter.h"

namespace vellicor::devtools {

PirkBadgeHandler& PirkView::BadgeHandler() {
    return App().Shared<PirkBadgeHandler>();
}

void PirkView::Initialize(std::shared_ptr<IDataProvider> dataProvider) {
    Get<Canvas>()->Fit();
    FitSafeArea();
    _cacheRoot = GetNode()->AddChild("_ViewCache");
    _cacheRoot->Add<Rectangle>()->Stretch();
    // Inactive, so that the page views parked below it are neither drawn nor updated.
    _cacheRoot->SetActive(false);

    _dataProvider = std::move(dataProvider);
    LoadData();
    // The model is built on the loaded settings, and the first view reads the model as soon as it
    // is shown, so these steps cannot change places.
    _items = std::make_shared<PirkItemsModel>(_data, WhileAlive(this, &PirkView::SaveData));
    _items->Attach();
    Open<PirkViewTiny>();

    PirkController::ItemAdded().Add(this, &PirkView::OnItemAdded);
    PirkController::ItemRemoved().Add(this, &PirkView::OnItemRemoved);
    // Pages registered before the subscription raise no event here, so they are handed over by
    // hand.
    for (const auto& page : _items->Items()) BadgeHandler().OnAddItem(page.get());
    // Unload does not take this callback back, so it tests its reference to the host at each call.
    App().Shared<BackKeyFilter>().TryTake = [host = Ref(this)] { return host && host->TakeBackKey(); };
}

void PirkView::Unload() {
    PirkController::ItemAdded().RemoveAll(this);
    PirkController::ItemRemoved().RemoveAll(this);
    if (_items) _items->Detach();
    for (const auto& page : PirkController::GetItems()) BadgeHandler().OnRemoveItem(page.get());
    // The list is emptied first, so code that runs while a view closes cannot change the list
    // being walked. The model is detached but still exists, because the views unsubscribe from it
    // in OnHide.
    for (const Ref<PirkViewBase>& view : std::exchange(_views, {})) {
        if (!view) continue;
        view->Hide();
        view->Unload();
    }
    _cachedViews.clear();
    GetNode()->Destroy();
}

void PirkView::Open(const ClassInfo& kind) {
    if (_current && _current->Type().Class->Is(kind)) return;
    PirkViewBase* next = FindPirkViewByType(kind);
    const Template* source = next ? nullptr : FindTemplateOfKind(_viewTemplates, kind);
    // Thrown before anything has changed, so the current view stays open.
    if (!next && !source) throw std::logic_error("The debug menu has no template for " + kind.name);
    if (!next) next = CreateView(kind, *source);  // if that fails, the current view stays

    if (const Ref<PirkViewBase> previous = std::exchange(_current, nullptr)) {
        previous->Hide();
        if (!previous->IsLikeSingletone()) {
            std::erase(_views, previous);
            previous->Unload();
        }
    }
    // Set before Show, so that if the view opens another one from its OnShow, that nested call
    // finds it here and hides it.
    _current = next;
    next->Show();
}

PirkViewBase* PirkView::CreateView(const ClassInfo& kind, const Template& source) {
    auto* view = source.Instantiate<PirkViewBase>(_viewsRoot->GetNode());
    view->GetNode()->SetName(kind.name);
    try {
        view->Initialize(this, WhileAlive(this, &PirkView::SaveData));
    } catch (...) {
        // The view enters _views only after it is initialized, so a failed one is destroyed here
        // and a later Open starts afresh.
        view->GetNode()->Destroy();
        throw;
    }
    _views.emplace_back(view);
    return view;
}

void PirkView::SaveData() {
    _dataProvider->SetValue(ViewData::Key, _data);
}

// Changes both the working and the saved position, but does not write them to the storage. The
// result is true only if the current view is a floating one, which moves at once.
bool PirkView::InitButtonPosition(Vec2 position) {
    _data.CurrentButtonPosition = position;
    _data.ButtonPosition = {position.x, position.y};
    return _current && _current->UpdatePosition();
}

void PirkView::ClearAllUserData() {
    _dataProvider->DeleteAll();
}

void PirkView::CacheView(const IPirkItem* item, Node* view) {
    // Destroys the view cached before for this page, so the new one must not be that same node.
    RemoveCachedView(item);
    _cachedViews[item] = view;
    view->SetParent(_cacheRoot.Get(), false);
}

// The entry is gone afterwards and the caller takes over the node, which stays under the inactive
// cache root until it gets another parent.
Node* PirkView::TryGetAndRemoveCachedView(const IPirkItem* item) {
    const auto entry = _cachedViews.extract(item);
    return entry ? entry.mapped().Get() : nullptr;
}

void PirkView::RemoveCachedView(const IPirkItem* item) {
    if (Node* view = TryGetAndRemoveCachedView(item)) view->Destroy();
}

void PirkView::FitSafeArea() {
    constexpr float MinTopInset = 16, MaxTopInset = 256;
    const Area safe = ScreenUtils::ScaledSafeArea(*GetRectangle());
    // With a height of 1000 and a safe area from 30 to 940, the top inset is 60 and the bottom one
    // 30. A screen without a top inset still gets 16.
    const float top = std::clamp(GetRectangle()->Size().y - safe.MaxY(), MinTopInset, MaxTopInset);
    _viewsRoot->SetOffsetMin({0, safe.y});
    _viewsRoot->SetOffsetMax({0, -top});
}

// Unreadable settings must not lock the tester out of the menu.
void PirkView::LoadData() {
    try {
        // If this throws, the assignment does not happen and _data keeps its defaults, from which
        // the button position below is then taken.
        _data = _dataProvider->GetValue(ViewData::Key, _data);
    } catch (const std::exception& error) {
        LogWarning(std::string(PirkController::Tag) + " The menu's settings are unreadable: " + error.what());
    }
    _data.CurrentButtonPosition = _data.ButtonPosition.ToVec2();
}

// The game behind a view that fills the screen must not navigate unseen.
bool PirkView::TakeBackKey() {
    // Floating views return null from Rt, so the key is left to the game while one of them is
    // shown.
    if (!_current || !_current->Rt()) return false;
    _current->OnBackKey();
    return true;
}

PirkViewBase* PirkView::FindPirkViewByType(const ClassInfo& kind) const {
    for (const Ref<PirkViewBase>& view : _views) {
        // Only the exact class matches; a view of a derived class is not returned for its base.
        if (view && view->Type().Class == &kind) return view.Get();
    }
    return nullptr;
}

void PirkView::OnItemAdded(IPirkItemCommon* item) {
    BadgeHandler().OnAddItem(item);
}

void PirkView::OnItemRemoved(IPirkItemCommon* item) {
    BadgeHandler().OnRemoveItem(item);
    // The cache is keyed by address, so the entry must go with the page, or a later page at the
    // same address would get the old view.
    RemoveCachedView(dynamic_cast<IPirkItem*>(item));
}

}  // namespace vellicor::devtools

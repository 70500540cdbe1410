/*
 * Fills the map screen from an event, with one row for each balance point, and scrolls the list to
 * the start point. Initialize has to come first: it stores the event that the other methods read
 * and creates the rows that they walk through. When the screen is shown, the rows are laid out
 * before the scroll position is computed, because that position depends on their bounds. PlayShow
 * and PlayHide wrap the show and hide logic in an optional fade.
 */
#include "liveops/events/worldmap/screen/WorldMapEventScreenView.h"

#include <fmt/format.h>

#include "engine/Application.h"
#include "engine/ui/Layout.h"
#include "liveops/events/worldmap/WorldMapController.h"
#include "ui/controls/NestedSorting.h"

namespace vellicor::worldmap {

void WorldMapEventScreenView::Initialize(std::shared_ptr<WorldMapEvent> event, events::SortingOverride sorting) {
    _event = std::move(event);
    _startLevelId =
        _event->WorldMap().Requests().TakeLastPoint(_event->EventId()).value_or(_event->Progress().NextLevelId());
    // The rows must exist before ShowProgress, which also updates them.
    CreateItems();
    events::BindToEvent(*GetNode(), _event->Info().Id, _event->EventId());
    Ref(Get<ui::NestedSorting>())->SetupSortingOrder(sorting.IsOverride, sorting.Index);
    ShowProgress();
}

void WorldMapEventScreenView::CreateItems() {
    // The exchange empties the list before the old rows are destroyed, so a repeated call numbers
    // its rows from 0 again.
    for (const auto& item : std::exchange(_items, {})) item->GetNode()->Destroy();
    for (const WorldMapBalancePoint& point : _event->Balance()->Points) {
        const std::string key = fmt::format("um_worldmap_point_{}_name", point.NameId);
        const std::string name = _event->Texts().Get(key, {.Fix = false});
        auto* item = Ref(_itemPrefab.get())->Instantiate<WorldMapEventScreenItemView>(_scroll->Content()->GetNode());
        // A text that begins with its own key counts as missing, and the row gets an empty name
        // instead. With a NameId of 3 the key is um_worldmap_point_3_name. The size is read before
        // the row is added, so the first row gets index 0.
        item->Initialize(_items.size(), point, name.starts_with(key) ? "" : name,
                         _event->Progress().GetStatus(point.LevelId));
        _items.emplace_back(item);
    }
    _bottomSpace->SetAsLastSibling();
}

void WorldMapEventScreenView::ShowProgress() {
    const WorldMapEventProgressController& progress = _event->Progress();
    if (!progress.Balance()) return;  // a retired event leaves the screen as it was
    _tickets->SetText(std::to_string(_event->Wallet().Balance()));
    _progressValueText->SetText(fmt::format("{}/{}", progress.UnlockedCount(), progress.PointsCount()));
    _progressSlider->SetFraction(progress.UnlockedFraction());
    for (const auto& item : _items) item->UpdateStatus(progress.GetStatus(item->LevelId()));
}

void WorldMapEventScreenView::UpdateLayout() {
    _layout->Apply();
    for (const auto& item : _items) item->ApplyLayout(_layout->Values());
    // The rows have just taken new layout values, so the content is rebuilt at once. The size
    // below and the bounds in ScrollToStart would otherwise be out of date.
    App().GetLayout().RebuildNow(_scroll->Content()->GetNode());
    // The size is multiplied by the map's scale before it is compared: a content of 2000 at scale
    // 0.5 counts as 1000 and doesn't scroll in a viewport of 1200.
    const float mapHeight = _scroll->Content()->Size().y * _layout->Values().MapScale;
    _scroll->SetDirections(false, mapHeight > _scroll->Viewport()->Size().y);
    ScrollToStart();
}

void WorldMapEventScreenView::ScrollToStart() {
    const Area map = _scroll->Content()->WorldBounds(), view = _scroll->Viewport()->WorldBounds();
    const auto start = std::ranges::find(_items, _startLevelId, [](const auto& item) { return item->LevelId(); });
    const float hidden = map.height - view.height;
    // Covers an unknown start level and a map that fits into the view, and so keeps the division
    // below from meeting zero.
    if (start == _items.end() || hidden <= 0) return _scroll->SetPosition({0, 1});
    const float below = (*start)->GetRectangle()->WorldBounds().Center().y - map.y;
    // Centres the row in the view. With a map of 3000, a view of 1000 and a row centre at 1800,
    // this gives (1800 - 500) / 2000 = 0.65. A centre at 300 gives -0.1, which is clamped to 0.
    _scroll->SetPosition({0, Clamp01((below - view.height / 2) / hidden)});
}

void WorldMapEventScreenView::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    AbstractWindowView::OnOrientationChanged(orientation);
    // Comes before UpdateLayout, which measures the viewport. The update also scrolls back to the
    // start point.
    if (SafeArea()) SafeArea()->ApplyForce();
    UpdateLayout();
}

// ---- Touches ----

void WorldMapEventScreenView::OnSubscribe(Taps taps) {
    _backButton->Clicked.AddCall(this, std::move(taps.Back));
    _shopButton->Clicked.AddCall(this, std::move(taps.Shop));
    for (const auto& item : _items) item->Subscribe(taps.Point);
}

void WorldMapEventScreenView::OnUnsubscribe() {
    for (const auto& button : {_backButton, _shopButton}) button->Clicked.RemoveAll(this);
    for (const auto& item : _items) item->Unsubscribe();
}

// ---- Coming and going ----

void WorldMapEventScreenView::ShowLogic(Action onComplete) {
    // The base gets an empty callback, so that onComplete runs only after the timer and the layout
    // are ready.
    AbstractWindowView::ShowLogic({});
    _timer->OnShow(*_event);
    UpdateLayout();
    Call(onComplete);
}

void WorldMapEventScreenView::HideLogic(Action onComplete) {
    _timer->OnHide();
    AbstractWindowView::HideLogic(std::move(onComplete));
}

void WorldMapEventScreenView::PlayShow(Action showLogic, Action onComplete) {
    const WorldMapSettingsScriptable& settings = _event->WorldMap().Settings();
    // Runs before the fade, so the content is in place when the cover begins to clear.
    Call(showLogic);
    if (!settings.UseOpenFade) return Call(onComplete);
    _fade->FadeOut(settings.OpenFadeDuration, settings.OpenFadeEase)->OnComplete([onComplete] { Call(onComplete); });
}

void WorldMapEventScreenView::PlayHide(Action hideLogic, Action onComplete) {
    const WorldMapSettingsScriptable& settings = _event->WorldMap().Settings();
    // The reverse of PlayShow: the hide logic waits until the cover has faded in. Without a fade,
    // both calls run at once.
    const Action done = [hideLogic = std::move(hideLogic), onComplete = std::move(onComplete)] {
        Call(hideLogic);
        Call(onComplete);
    };
    if (!settings.UseOpenFade) return done();
    _fade->FadeIn(settings.OpenFadeDuration, settings.OpenFadeEase)->OnComplete(done);
}

}  // namespace vellicor::worldmap

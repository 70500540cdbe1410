/*
 * Shows a tournament's leaderboards as pages with tabs, one list per leaderboard, created when
 * first needed. ConfigureView stores the tournament and opens tab 0; from then on _lastTab names
 * the open list, and -1 means none. Opening or updating a list first reads the change from the
 * last seen rank to the current one, then reports the visit and refreshes the tab badges. Updates
 * and the finish run as routines that wait for list animations to end. HideLogic stops them and
 * forgets the tournament but keeps the lists for the next showing.
 */
#include "liveops/tournaments/leaderboards/TournamentsLeaderboardsScreenView.h"

#include <algorithm>

#include "core/extensions/ComponentExtensions.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/TournamentsSettings.h"
#include "liveops/tournaments/content/TournamentsAvatarController.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "liveops/tournaments/content/TournamentsNicknameProvider.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/model/TournamentsHelper.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "presentation/themes/ThemeManager.h"

namespace vellicor::tournaments {

using ScreenView = TournamentsLeaderboardsScreenView;

void ScreenView::Init() {
    TournamentsCalibrationScreenView::Init();
    const TournamentsSettings& settings = Controller->Settings();
    // An empty setting leaves the particles with the material they already have.
    if (_particles && !settings.ParticlesMaterial.IsEmpty()) {
        _particles->SetSharedMaterial(settings.ParticlesMaterial.Get());
    }
    _pager->SetSwipeEnabled(settings.UseSwipeForLeaderboards);
    _pager->PageChanged.Add(this, &ScreenView::OnPageSwiped);
    presentation::ThemeManager::OnThemeChanged().Add(this, &ScreenView::OnThemeChanged);
    Controller->NicknameProvider->Changed.Add(this, &ScreenView::OnNicknameChanged);
}

void ScreenView::ShowLogic(Action onComplete) {
    OnThemeChanged();
    TournamentsCalibrationScreenView::ShowLogic(std::move(onComplete));
}

void ScreenView::HideLogic(Action onComplete) {
    // The routines go first, because they use the open list and the tournament without checking
    // for null after a wait. Once _lastTab is -1 and the tournament is gone, TryGetLeaderboardView
    // gives null and TabCount gives 0.
    for (RoutineHandle* routine : {&_timerRoutine, &_updateRoutine, &_finishRoutine}) routine->Stop();
    for (const Ref<LeaderboardView>& list : _leaderboardsView) list->Hide();
    _tournament = nullptr;
    _lastTab = -1;
    TournamentsCalibrationScreenView::HideLogic(std::move(onComplete));
}

void ScreenView::OnUnsubscribe() {
    TournamentsCalibrationScreenView::OnUnsubscribe();
    HidePopovers();
    // The controller adds its handlers at every subscription, so without clearing them one click
    // would be handled twice after the second.
    TabClicked.Clear();
    TabOpened.Clear();
}

void ScreenView::ConfigureView(std::shared_ptr<TournamentEvent> tournament, bool isMaintenance) {
    _isMaintenance = isMaintenance;
    // The tournament must be set before the layout and the tabs are configured, since both count
    // its leaderboards. Resetting _lastTab keeps OpenTab from treating a list of an earlier
    // showing as the previous one.
    _tournament = std::move(tournament);
    _lastTab = -1;
    _timerRoutine.Stop();
    _timerRoutine = StartRoutine(Controller->LocalizationController->TimerRoutine(_tournament->FinishDate, _timerText));
    UpdateContentLayout();
    ConfigureSegmentedControlsView();
    OpenTab(0, false);
}

// ---- Tabs ----

int ScreenView::TabCount() const {
    return _tournament ? static_cast<int>(_tournament->Leaderboards.size()) : 0;
}

LeaderboardView* ScreenView::TryGetLeaderboardView() const {
    // The upper bound matters because lists are created lazily and there may be fewer of them than
    // tabs.
    const bool isOpen = _lastTab >= 0 && _lastTab < std::ssize(_leaderboardsView);
    return isOpen ? _leaderboardsView[static_cast<size_t>(_lastTab)].Get() : nullptr;
}

void ScreenView::ConfigureSegmentedControlsView() {
    if (TabCount() < 2 || !_layout->SegmentedControls()) return;
    ui::SegmentedControlsSetupV2 setup{.OnClick = WhileAlive(this, &ScreenView::OnTabClicked)};
    for (int index = 0; index < TabCount(); ++index) {
        const std::string key = "tournaments_leaderboards_tab_" + std::to_string(index);
        setup.Segments.push_back({Controller->LocalizationController->GetTranslation(key, true)});
    }
    _layout->SegmentedControls()->Init(std::move(setup));
}

void ScreenView::UpdateBadgesForTabs() {
    ui::SegmentedControlsV2* tabs = _layout->SegmentedControls();
    // A layout without tabs skips the loop, but the request below is still made. The open tab gets
    // no badge, and an empty value removes one set earlier.
    for (int index = 0; tabs && index < TabCount(); ++index) {
        const bool hasNews =
            index != _lastTab && (_tournament->LeaderboardProgressDiffers(index) || PromotionOf(index));
        tabs->SetControlBadge(index, hasNews ? std::optional<std::string>("!") : std::nullopt);
    }
    Controller->RequestSeenLeaderboardsUpdate();
}

void ScreenView::OpenTab(int index, bool movesPager) {
    if (LeaderboardView* previous = TryGetLeaderboardView()) previous->Hide();
    // _lastTab changes before OnTabOpened, so that the badge of the new tab is cleared and not
    // that of the old one. OpenDataOf is read before the visit is reported, so the list still
    // receives the rank and score seen last time.
    _lastTab = index;
    GetViewForLeaderboard(index).ShowLeaderboard(OpenDataOf(index),
                                                 _tournament->Leaderboards[static_cast<size_t>(index)]);
    if (movesPager) _pager->MoveContentToSlideIndex(index, true, true);
    OnTabOpened(index);
    TabOpened(index);
}

bool ScreenView::TryOpenTab(int index, bool movesPager) {
    if (index == _lastTab || index >= TabCount()) return false;
    // An update still waiting for the old tab is not needed, as OpenTab shows the new one with
    // current data.
    _updateRoutine.Stop();
    if (ui::SegmentedControlsV2* tabs = _layout->SegmentedControls()) tabs->SelectControl(index, true);
    OpenTab(index, movesPager);
    return true;
}

void ScreenView::OnTabClicked(int index) {
    // A click on the tab that is already open changes nothing and is not passed on to the
    // controller.
    if (TryOpenTab(index, true)) TabClicked(index);
}

void ScreenView::OnTabOpened(int tabIndex) {
    // The visit is recorded before the badges compare seen progress with the current one.
    _tournament->OnLeaderboardVisited(tabIndex);
    UpdateBadgesForTabs();
}

LeaderboardView& ScreenView::GetViewForLeaderboard(int index) {
    // The gap is filled in order, so that a list's position in the vector equals its leaderboard's
    // index. With one list present and index 2 requested, lists 1 and 2 are both created.
    for (int next = static_cast<int>(_leaderboardsView.size()); next <= index; ++next) {
        auto* list = _leaderboardViewTemplate->Instantiate<LeaderboardView>(_pager->Strip()->GetNode());
        _leaderboardsView.push_back(list);
        _pager->Place(*list->GetRectangle(), next);
        list->AnimatesScore = IsModal();
        list->OnParticles.Add(this, &ScreenView::OnParticlesRequired);
        list->OnAnimatingStateChanged.Add(this, &ScreenView::OnAnimatingStateChanged);

        const auto& offered = _tournament->AvailableTrophies;
        const auto trophies = offered.find(_tournament->Leaderboards[static_cast<size_t>(next)].type);
        PlayerEntryConfig config{.Controller = Controller, .ScreenView = this};
        // A leaderboard type without trophies keeps the default, empty RanksData.
        if (trophies != offered.end())
            config.RanksData = TournamentsHelper::CreateRanksData(trophies->second, _ranksInfo);
        list->Init(std::move(config), _flyGiftAnimation);
    }
    return *_leaderboardsView[static_cast<size_t>(index)];
}

leaderboards::RankChange ScreenView::OpenDataOf(int index) const {
    const auto seen = [index](const std::vector<int32_t>& values) {
        // A leaderboard with no seen value yet gives -1. If the seen ranks are {5}, index 0 gives
        // 5 and index 1 gives -1.
        return index < std::ssize(values) ? values[static_cast<size_t>(index)] : -1;
    };
    const TournamentsEventProgressData& progress = _tournament->Data.Progress();
    return {seen(progress.SeenPlayerRanks), _tournament->GetPlayerRank(index), seen(progress.SeenPlayerScores),
            _tournament->GetPlayerScore(index)};
}

// ---- News from the server ----

void ScreenView::UpdateLeaderboards() {
    // A running finish scrolls to the final place by itself, and an update would start another
    // animation in front of it.
    if (!TryGetLeaderboardView() || _finishRoutine.IsRunning()) return;
    // Restarting the routine merges updates that arrive during one animation: only the last one
    // survives, and it reads the data after its wait.
    _updateRoutine.Stop();
    UpdateBadgesForTabs();
    _updateRoutine = StartRoutine(UpdateLeaderboard());
}

Routine ScreenView::UpdateLeaderboard() {
    while (TryGetLeaderboardView()->Animating()) co_await NextFrame();
    // The tournament may have changed during the wait and have fewer leaderboards than the open
    // tab's index requires.
    if (_lastTab >= TabCount()) co_return;
    const leaderboards::RankChange change = OpenDataOf(_lastTab);
    TryGetLeaderboardView()->OnLeaderboardUpdated(change.OldRank, change.NewRank,
                                                  _tournament->Leaderboards[static_cast<size_t>(_lastTab)]);
    // This comes after the change was read, or the visit could overwrite the old rank that the
    // list needs.
    OnTabOpened(_lastTab);
}

void ScreenView::FinishTournament(Action callback) {
    if (!TryGetLeaderboardView()) return;
    // Input stops here, so the player cannot switch tabs or leave while the routine waits. A
    // second call replaces the running routine, and the callback of the first is then not called.
    Unsubscribe();
    _finishRoutine.Stop();
    _finishRoutine = StartRoutine(ShowFinishPopUp(std::move(callback)));
}

// The final places may still be waiting for an animation to end, and the player shall see them first.
Routine ScreenView::ShowFinishPopUp(Action callback) {
    while (_updateRoutine.IsRunning() || IsAnimating()) co_await NextFrame();
    LeaderboardView& list = *TryGetLeaderboardView();
    // The first wait let pending updates finish, so PlayerPos is the final row. The second wait,
    // below, covers the scroll itself.
    list.ScrollToPlayer({.NewRank = list.PlayerPos()}, true);
    while (IsAnimating()) co_await NextFrame();
    // The handle is emptied before the callback. If the callback hides the view, HideLogic must
    // not stop the very routine that is still running it.
    _finishRoutine = {};
    Call(callback);
}

bool ScreenView::IsAnimating() const {
    // All lists count, not just the open one, since a list that was left may still be animating.
    return std::ranges::any_of(_leaderboardsView, [](const Ref<LeaderboardView>& list) { return list->Animating(); });
}

void ScreenView::OnAnimatingStateChanged() {
    // Rotation lays out every page again, so it is held off until the last animating list is done.
    IsAnimating() ? Controller->UiController->DisableAutorotation() : Controller->UiController->EnableAutorotation();
}

// ---- Avatars ----

std::optional<ScreenView::Promotion> ScreenView::PromotionOf(int index) const {
    // The range check also covers _lastTab being -1, so callers may ask while no tab is open.
    if (index < 0 || index >= TabCount()) return std::nullopt;
    const LeaderboardType type = _tournament->Leaderboards[static_cast<size_t>(index)].type;
    const auto avatar = Controller->AvatarController->TryGetAvatarForLeaderboard(type);
    if (!avatar || !Controller->UiController->CanShowPromotionPopup(type)) return std::nullopt;
    return Promotion{type, *avatar};
}

std::optional<ScreenView::Promotion> ScreenView::CanShowPromotionPopup() const {
    return PromotionOf(_lastTab);
}

bool ScreenView::IsPromotionAhead() const {
    // A popup already on screen counts as well, even if a new one could no longer be offered.
    return CanShowPromotionPopup() || Controller->UiController->IsShowingPromotionPopup();
}

void ScreenView::PlayFlyGiftAnimation() {
    LeaderboardView* list = TryGetLeaderboardView();
    // This runs as the promotion popup's callback, and the view may have been hidden by then.
    if (!list) return;
    if (list->CanPlayFlyGiftAnimation()) return list->PlayFlyGiftAnimation(Controller->Settings().PopUpSortingOrder);
    // Gifts that already have their picture are hidden for the flight.
    list->RefreshRows();
}

void ScreenView::HidePopovers() {
    if (LeaderboardView* list = TryGetLeaderboardView()) list->HidePopovers();
}

// ---- Looks ----

void ScreenView::UpdateMaintenanceState(bool isMaintenance) {
    _isMaintenance = isMaintenance;
    UpdateContentLayout();
    OnThemeChanged();
}

void ScreenView::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    TournamentsCalibrationScreenView::OnOrientationChanged(orientation);
    if (!_tournament) return;
    UpdateContentLayout();
    // The window has its new size only in the next frame.
    DelayFrames(
        this, [this] { UpdateContentLayout(); }, 1);
}

void ScreenView::UpdateContentLayout() {
    _layout->ConfigureView(TabCount() > 1, _isMaintenance);
    // Lists kept from an earlier tournament still need a page. After one with two leaderboards, a
    // tournament with a single one gets max(1, 2) = 2 pages.
    const int pages = std::max(TabCount(), static_cast<int>(_leaderboardsView.size()));
    // The page width is read after the layout is configured, because showing or hiding the tabs
    // may resize the pager.
    _pager->SetPages(pages, _pager->GetRectangle()->Size().x);
    for (int index = 0; index < std::ssize(_leaderboardsView); ++index) {
        _pager->Place(*_leaderboardsView[static_cast<size_t>(index)]->GetRectangle(), index);
    }
    _pager->MoveContentToSlideIndex(_lastTab, false, true);
}

void ScreenView::OnThemeChanged() {
    for (const Ref<LeaderboardView>& list : _leaderboardsView) list->UpdateTheme();
}

void ScreenView::OnNicknameChanged() {
    for (const Ref<LeaderboardView>& list : _leaderboardsView) list->UpdateNickname();
}

void ScreenView::ShowBadge(const engagement::ModifierBadgeDataPair& badge) {
    // Only one badge is shown at a time, so the previous one is destroyed before its successor is
    // created.
    if (_badgeInstance) _badgeInstance->GetNode()->Destroy();
    if (!_badgeParent) return;
    _badgeInstance = badge.Template->Instantiate<engagement::ModifierBadgeBase>(_badgeParent->GetNode());
    _badgeInstance->Init(badge.Data);
    _badgeInstance->Show();
}

void ScreenView::OnParticlesRequired(Node* row) {
    if (!_particles) return;
    // One above the view's own canvas puts the particles in front of the rows. The parent is
    // moved, which keeps the particle node's own offset from it.
    _particles->SetSortingOrder(Ref(Get<Canvas>())->SortingOrder() + 1);
    _particles->GetNode()->Parent()->SetWorldPosition(row->WorldPosition());
    _particles->Play();
}

float ScreenView::ParticleScaleFor(float referenceLossyScale) const {
    const Node& node = *_particles->GetNode();
    // The callers check _particles first, and the reference must not be zero. A world scale of
    // 0.5, an own scale of 1 and a reference of 0.25 give 0.5 * 1 / 0.25 = 2. SetParticleScale
    // changes the scale read here, so the order of the two setters affects the result.
    return node.WorldScale().x * node.Scale().x / referenceLossyScale;
}

void ScreenView::SetParticleScale(float particlesReferenceLossyScale) {
    if (_particles) _particles->GetNode()->SetScale(ParticleScaleFor(particlesReferenceLossyScale));
}

void ScreenView::SetParticleGravityModifierMultiplier(float particlesReferenceLossyScale) {
    if (_particles) _particles->Gravity = ParticleValue{ParticleScaleFor(particlesReferenceLossyScale)};
}

// ---- The modal view ----

void TournamentsLeaderboardsModalScreenView::Subscribe(Action onBack, Action onInfo, PlayCallback onPlay) {
    // A tap on the background acts as the back button. onBack is passed as a copy here because the
    // next line moves it away.
    if (_modalBackgroundBackButton) _modalBackgroundBackButton->Clicked.AddCall(this, onBack);
    ScreenView::Subscribe(std::move(onBack), std::move(onInfo), std::move(onPlay));
}

void TournamentsLeaderboardsModalScreenView::OnUnsubscribe() {
    ScreenView::OnUnsubscribe();
    // Subscribe adds the handler again each time, so leaving it here would make one tap go back
    // twice.
    if (_modalBackgroundBackButton) _modalBackgroundBackButton->Clicked.RemoveAll(this);
}

}  // namespace vellicor::tournaments

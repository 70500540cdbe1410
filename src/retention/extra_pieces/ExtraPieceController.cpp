/*
 * Ties the event of the extra pieces to the levels, banners, win screen and popups. Initialize
 * connects the handlers and starts the lifecycle; from then on, an event that starts brings up its
 * banner, appends levels and prepares pieces. Pieces completed in ordinary levels are counted by
 * the cache, and its last collection is what the win screen's card shows. The state of the event
 * is read from the data provider, and when the time is up, TryShowPopup finishes the event.
 */
#include "retention/extra_pieces/ExtraPieceController.h"

#include <algorithm>

#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/features/OptionalObjectsProvider.h"
#include "core/extensions/DateTimeExtensions.h"
#include "levels/model/LevelModel.h"
#include "retention/extra_pieces/ui/EventEndPopups.h"
#include "retention/extra_pieces/ui/ExtraPieceWinScreenWidget.h"
#include "screens/main/launch/LaunchLevelCommand.h"
#include "screens/win/OpenWinCommand.h"

namespace vellicor::retention {

namespace {

std::shared_ptr<Template> OptionalTemplate(app::OptionalObjectType type) {
    return app::OptionalService<app::OptionalObjectsProvider>().GetOptionalObjectTemplate(type);
}

// Used both for the request to show a banner and for the list of visible ones, so the two agree.
// The template is looked up when the lambda is called, not when the banner is made.
ui::banners::BannerCreationData MakeExtraPieceBanner(const ui::banners::BannerSnapshot& snapshot) {
    return {std::make_shared<ui::banners::BannerData>(snapshot.WasShownBefore, snapshot.Id, snapshot.StartDateUnix),
            [] { return OptionalTemplate(app::OptionalObjectType::ExtraPieceBanner); }};
}

}  // namespace

// The cache is built from _parts, as the parameter has been moved from by then. That needs _parts
// to be declared before _cache.
ExtraPieceController::ExtraPieceController(Parts parts)
    : _parts(std::move(parts)),
      _cache(std::make_shared<ExtraPiecePiecesCache>(_parts.Data, _parts.Downloads, _parts.Appender)) {}

void ExtraPieceController::Initialize(ExtraPieceEventLifecycle::StartCondition mayStart) {
    // An invalid level is reloaded at its own index.
    _parts.Downloads->InvalidLevelFound.AddCall(this,
                                                [this](int index) { _parts.Appender->TryReloadLevelAtIndex(index); });
    ExtraPieceEventLifecycle& lifecycle = Lifecycle();
    lifecycle.EventStarted.Add(this, &ExtraPieceController::OnEventStarted);
    lifecycle.BannerHideRequested.AddCall(this, [this](JexoId id) { RequestHide(id); });
    // This handler belongs to the cache, while the others here belong to the controller.
    lifecycle.EventDisposed.Add(_cache, &ExtraPiecePiecesCache::ResetPreparationState);
    lifecycle.RequestShowPopup.AddCall(this, [this] { RequestShowPopup(); });
    // Comes after the handlers are connected, so that none of them misses an event raised during
    // the start.
    lifecycle.Initialize(std::move(mayStart));

    // The levels are also drawn for a player who has not come far enough yet, so that they are there in time.
    const bool isRunning = DataProvider().IsInProgress();
    // A running event is held back only by its time being up. One that is not running must be in
    // its active period; otherwise there is nothing to prepare.
    if (isRunning ? lifecycle.IsTimeUp() : !lifecycle.IsInActiveEventPeriod()) return;
    _parts.Appender->AppendLevelsIfNeeded();
    _cache->PrepareNextDraggablePieces();
}

// Repeats the preparation done in Initialize, because an event may also start later than that.
void ExtraPieceController::OnEventStarted(int) {
    if (const auto snapshot = GetCurrentBannerSnapshot()) OnBannerShowRequest(MakeExtraPieceBanner(*snapshot));
    _parts.Appender->AppendLevelsIfNeeded();
    _cache->PrepareNextDraggablePieces();
}

// ---- Levels ----

bool ExtraPieceController::HidesPiecesIn(const levels::LevelModel& level) const {
    // A bonus picture of the gallery may be the special one, too. Nothing could tell its own pieces from the extra ones.
    const bool isNew = level.Data->Type == levels::LevelType::Progression && !level.Data->IsCompleted &&
                       level.Data->OrvilId != DataProvider().LevelInfo().OrvilId;
    // Completed levels hide nothing, so playing one again brings no more pieces. The same goes for
    // the time before the pieces are prepared and after the event is won.
    return isNew && _cache->PiecesPrepared() && DataProvider().IsInProgress() && !DataProvider().IsWon();
}

// Accepts any level and never fills in a failure. The call serves as the moment to prepare the
// next pieces.
bool ExtraPieceController::Match(levels::LevelModel&, levels::LevelFailure&) {
    _cache->PrepareNextDraggablePieces();
    return true;
}

void ExtraPieceController::CompletePieces(const std::vector<std::string>& ids) {
    // Without a started event there is nothing to count towards.
    if (DataProvider().Data().EventState == EventState::NotStarted) return;
    _cache->CompletePieces(ids, Lifecycle().PieceFactor());
    // The pieces just counted may have unlocked a level, so the check for more levels follows the
    // count.
    _parts.Appender->AppendLevelsIfNeeded();
}

void ExtraPieceController::OnSpecialLevelComplete(const levels::LevelModel& level) {
    const int index = level.Data->IndexInScroll;
    // Completing the same level again neither changes nor saves the record.
    if (DataProvider().IsLevelCompleted(index)) return;
    // The index is narrowed to one byte, so it has to be below 256; 256 itself would turn into 0.
    DataProvider().Data().CompleteLevel(static_cast<uint8_t>(index));
    DataProvider().Save();
}

// Opens the level at the index if it exists and is unlocked. When its model is missing, a
// successful reload leads to another round with the same index, and a failed one ends the attempt.
// The conditions are checked again in each round, as a reload may have changed the levels.
void ExtraPieceController::StartLevel(int index, const std::string& placement) {
    while (index < DataProvider().Data().GetLevelsCount() && DataProvider().IsLevelUnlocked(index)) {
        if (const auto level = _parts.Downloads->GetLevelModelAtIndex(index)) {
            // A completed level leads to its win screen instead of being played again.
            if (level->Data->IsCompleted) return screens::OpenWinCommand().Execute(level, index, placement);
            return screens::LaunchLevelCommand().Execute(level, index, placement);
        }
        if (!_parts.Appender->TryReloadLevelAtIndex(index)) return;
    }
}

void ExtraPieceController::StartLastUnlockedLevel() {
    // Until the event is won, the level before the current one is meant: index 3 starts level 2.
    // Once won, 3 stays 3. At index 0 without a win the result is -1, and nothing starts.
    const int index = DataProvider().GetCurrentLevelIndex() - (DataProvider().IsWon() ? 0 : 1);
    if (index >= 0) StartLevel(index, app::Constants::Windows::WinScreen);
}

// ---- Screens ----

std::optional<ui::banners::BannerSnapshot> ExtraPieceController::GetCurrentBannerSnapshot() const {
    const auto& data = DataProvider().Data();
    // Event ids start at 1; below that there is no event to show a banner for.
    if (data.EventId < 1) return std::nullopt;
    return ui::banners::BannerSnapshot{
        .Id = Lifecycle().BannerId(),
        .WasShownBefore = data.BannerState != savedata::ExtraPieceBannerState::NotShown,
        .StartDateUnix = static_cast<uint32_t>(ToUnixTimestamp(Lifecycle().GetEventStartTime()))};
}

std::vector<ui::banners::BannerCreationData> ExtraPieceController::GetVisibleBanners() {
    const auto snapshot = GetCurrentBannerSnapshot();
    if (!snapshot) return {};
    return {MakeExtraPieceBanner(*snapshot)};
}

auto ExtraPieceController::GetWinScreenEntries(levels::LevelModelData& level) -> std::optional<Entries> {
    // The last collection outlives the level it came from, so the card also requires the first
    // completion of a progression level.
    const bool hasCollected = level.IsFirstComplete && level.Type == levels::LevelType::Progression &&
                              _cache->LastCollection().CompletedPiecesCount > 0;
    // The braces stand for an empty optional here, not for an empty list of entries.
    if (!hasCollected || DataProvider().Data().EventId < 1) return {};
    return Entries{std::make_shared<ui::cards::JexoWidgetDataPair>(ui::cards::JexoWidgetDataPair{
        OptionalTemplate(app::OptionalObjectType::ExtraPieceWidgetWinScreen), MakeWidgetData()})};
}

std::shared_ptr<ExtraPieceWinScreenWidgetData> ExtraPieceController::MakeWidgetData() const {
    ExtraPieceDataProvider& data = DataProvider();
    const ExtraPiecePiecesCache::Collection& collection = _cache->LastCollection();
    const DateTime start = Lifecycle().GetEventStartTime(), end = Lifecycle().GetEventEndTime();
    // The card gets its start and its length in seconds. An end before the start gives 0, because
    // a negative number must not be converted to the unsigned type.
    auto widget = std::make_shared<ExtraPieceWinScreenWidgetData>(
        ui::cards::JexoWidgetId{ExtraPiecesSystemId, 0, static_cast<uint32_t>(data.Data().EventId)},
        ui::cards::JexoWidgetAdditionalData{ToUnixTimestamp(start),
                                            static_cast<uint32_t>(std::max((end - start).TotalSeconds(), 0.0)),
                                            ui::cards::WidgetSelectionHelper::WidgetType::Progress});
    // After an unlock the record has moved on, but the card shows the level that was just completed.
    const bool hasMovedOn = collection.UnlockedLevel && !data.IsWon();
    widget->LevelId = data.GetCurrentLevelIndex();
    // With the record at 3 after an unlock, the pieces are counted in level 2. After the win of
    // the whole event the record has no next level, so no step back is made.
    widget->MaxValue = _cache->GetPiecesCountInLevel(widget->LevelId - (hasMovedOn ? 1 : 0));
    // After an unlock the bar ends full, as the record's own count then belongs to another level.
    widget->EndValue = collection.UnlockedLevel ? widget->MaxValue : data.GetCompletedPiecesCountForCurrentLevel();
    // Steps back by what was just collected: an end of 20 with 5 new pieces starts at 15. An end
    // of 3 with 5 pieces would give -2 and starts at 0.
    widget->StartValue = std::max(widget->EndValue - collection.CompletedPiecesCount, 0);
    widget->CompleteUnlocking = collection.UnlockedLevel;
    widget->EndDate = end;
    widget->BonusPieces = collection.BonusPiecesCount;
    return widget;
}

screens::ModulesPopupResult ExtraPieceController::TryShowPopup(ui::IWindowsManager& windowsManager,
                                                               const Action& onClosed) {
    if (!Lifecycle().IsTimeUp()) return {};
    // The event is finished before a window is opened, and also if none can be opened.
    Lifecycle().FinishEvent();
    // The callback holds its own copy of the lifecycle pointer and does not capture the
    // controller, so it does not depend on the controller when the popup closes. The caller's
    // action runs before the lifecycle is told.
    const EventEndPopupSettings settings{[lifecycle = _parts.Lifecycle, onClosed] {
        Call(onClosed);
        lifecycle->HandlePopupClosed();
    }};
    const bool isOpen = DataProvider().IsWon() ? windowsManager.Open<YouDidItPopupController>(settings, true)
                                               : windowsManager.Open<TimeIsUpPopupController>(settings, true);
    // Without a window there is no closing to wait for, so the lifecycle is told at once. The
    // caller's action is not run then; the result says that nothing was shown.
    if (!isOpen) Lifecycle().HandlePopupClosed();
    return {.Shown = isOpen};
}

}  // namespace vellicor::retention

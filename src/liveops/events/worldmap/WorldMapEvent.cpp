/*
 * Carries one event from its first tickets to its end. Tickets come in through AddTickets or a win
 * in the main game and go to the wallet, while the points are kept by the progress, which calls
 * back once the map is won. A point's picture goes through the controller's Requests when it is
 * asked for, when it starts and when it is finished. Winning and finishing are separate, so the
 * popup of the award may be shown while pictures still wait to be played.
 */
#include "liveops/events/worldmap/WorldMapEvent.h"

#include <fmt/format.h>

#include "core/extensions/TextMask.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "liveops/events/kit/EventLevelsProvider.h"
#include "liveops/events/worldmap/WorldMapAnalytics.h"
#include "liveops/events/worldmap/WorldMapController.h"

namespace vellicor::worldmap {

using events::EventsCoreAnalytics;
using events::OnboardingTrigger;

WorldMapEvent::WorldMapEvent(WorldMapController& controller, events::MasterConfigEvent config,
                             std::shared_ptr<events::EventMeta> meta)
    : TimedEvent(controller, std::move(config), std::move(meta)), _data(controller, ProgressPlace()) {}

WorldMapController& WorldMapEvent::WorldMap() const {
    return static_cast<WorldMapController&>(Controller());
}

void WorldMapEvent::SaveProgress() {
    // The flag can only go from false to true. The count of this run starts at 0 again, so a plain
    // assignment would wipe what an earlier run has noted, and the progress reads the flag to
    // refuse a map of another size.
    _data->TicketsEarnedEver |= _earnedInThisRun > 0;
    _isSaved = _data.TrySave();
}

// ---- Tickets ----

void WorldMapEvent::AddTickets(uint32_t amount, TicketSource source, const std::string& orderId) {
    // The order goes into the record before the wallet changes, so that the save of the tickets
    // holds it too. Tickets without an order leave no entry.
    if (!orderId.empty()) _data->DeliveredOrders.push_back(orderId);
    Wallet().Add(amount, {EnumName(source)});
}

bool WorldMapEvent::HasTakenOrder(const std::string& orderId) const {
    return std::ranges::count(_data->DeliveredOrders, orderId) > 0;
}

void WorldMapEvent::OnLevel(const events::MainLevel&) {
    // Without a balance the worth of a win is unknown, so it earns nothing.
    if (Balance()) Wallet().EarnFlat(Balance()->TicketsPerWin, {EnumName(TicketSource::game_finish)});
}

void WorldMapEvent::ReportIncome(uint32_t value, const events::IncomeSource& source) {
    Analytics::CurrencyGot(*this, value, source);
}

// ---- The points' pictures ----

void WorldMapEvent::RequestPointLevel(const std::string& levelId, const Area& playButton) {
    // The frame is taken before the other checks, so a second tap in the same frame is dropped
    // even if the first one led nowhere.
    if (!WorldMap().Requests().TryTakeFrame(App().GetClock().FrameCount())) return;
    // An unknown point and a missing balance both count as locked, which is why the balance can be
    // used below without a test. A finished point passes and may be played again.
    if (!IsPlayable() || _progress.GetStatus(levelId) == PointStatus::Locked) return;
    Controller().Levels().RequestLevel(
        *this, {.LevelId = levelId, .LevelNum = Balance()->GetPointNumber(levelId), .PlayButton = playButton});
}

void WorldMapEvent::OnEventLevelStarted(const events::EventPlayRequest& request) {
    // Started replaces the whole state and hands back the mark of a continued picture, so it must
    // be called once for each start. A continued picture is not reported as a new start.
    const bool isContinued = WorldMap().Requests().Started(EventId(), request.LevelId);
    if (!isContinued) EventsCoreAnalytics::LevelStart(request, Report().Meta(), Segment(), request.LevelNum);
    Onboarding().On(OnboardingTrigger::StartLevel);
}

void WorldMapEvent::OnEventLevelCompleted(const events::EventPlayRequest& request,
                                          const events::EventLevelResult& result) {
    EventsCoreAnalytics::LevelFinish(request, Report().Meta(), Segment(), request.LevelNum, result.Boosters,
                                     result.TimeSec);
    // A picture may be finished after the event has stopped being playable. The point then stays
    // as it was, but the report is sent and the completion is still noted below, so that the
    // game's second report of this picture can be recognised.
    if (IsPlayable()) _progress.CompletePoint(request.LevelId);
    Onboarding().On(OnboardingTrigger::CompleteLevel);
    WorldMap().Requests().Completed(EventId(), request.LevelId);
}

// ---- Winning and ending ----

bool WorldMapEvent::IsTimeOver() const {
    return events::LocalNowUnix() >= FinishDate();
}

bool WorldMapEvent::IsTerminationNear() const {
    constexpr uint64_t PurchaseTerminationMargin = 300;
    // The sum is made in 64 bits, so it can't wrap. With a finish date of 10000 and a termination
    // 600 seconds later, this is true from 10300 on.
    return events::LocalNowUnix() + PurchaseTerminationMargin >=
           uint64_t{FinishDate()} + events::EventLifecycle::TerminationAfterSeconds;
}

events::FinishReason WorldMapEvent::TimeoutReason() const {
    return HasWonMap() ? events::FinishReason::Complete : events::FinishReason::Timeout;
}

void WorldMapEvent::OnWon() {
    // An award id of 0 means that there is no claim to report.
    if (Awards().Id() != 0) Report().RewardClaim(EventsCoreAnalytics::ClaimedOf(Awards().Id()));
    Lifecycle().TurnLossIntoWin();
    Controller().Screens().OfferPopups();
}

bool WorldMapEvent::TryShowFinishPopupFromStartScreen(Action onDone) {
    if (IsTerminated() || !IsCanShowFullUi()) return false;
    // From here on a finished event is no longer playable. This comes after the check above, so an
    // event whose full UI can't be shown yet stays playable.
    if (IsFinished()) _isExited = true;

    const bool isTold =
        HasWonMap() ? Meta().HasFlag(WorldMapEventFlags::WinPopupShown) : HasFlag(events::EventFlag::FinishPopupShown);
    if (isTold) {
        // With the popup already shown, no closing window would end a finished event, so it is
        // retired here. A running one is left alone.
        if (IsFinished()) Lifecycle().RetireQuietly();
        return false;
    }
    return HasWonMap() ? OpenWinPopup(std::move(onDone))
                       : TimedEvent::TryShowFinishPopupFromStartScreen(std::move(onDone));
}

// The popup of the award ends the event only if that is finished. Otherwise pictures are still waiting.
bool WorldMapEvent::OpenWinPopup(Action onDone) {
    using enum events::EventWindow;
    // Both callbacks hold the event, so it outlives its window. The flag is set on opening, and
    // for a running event saved at once, so quitting with the popup open doesn't bring it back.
    auto onOpen = [self = Shared(this)] {
        self->Meta().SetFlag(WorldMapEventFlags::WinPopupShown);
        self->SetOpen(self->IsFinished() ? FinishPopup : WinPopup, true);
        self->IsFinished() ? self->Lifecycle().OnFinishPopupOpen() : self->SaveFlags();
    };
    auto onClosed = [self = Shared(this), onDone = std::move(onDone)] {
        self->SetOpen(WinPopup, false);
        // What counts is how the popup was opened, not whether the event is finished now. If the
        // time runs out while it is open as a WinPopup, closing it ends nothing, and the next
        // visit to the start screen retires the event.
        if (self->Lifecycle().IsOpen(FinishPopup)) self->Lifecycle().OnFinishPopupClosed(true);
        Call(onDone);
    };
    return Controller().Screens().OpenPopup(*this, events::EventPopup::Win, {"g_startscreen", onOpen, onClosed});
}

// ---- Reports, texts and sounds ----

void WorldMapEvent::OnSegmentSelected() {
    Analytics::SegmentChanged(Segment());
}

platform::EventArgs WorldMapEvent::Additions(events::ReportKind report) const {
    if (report != events::ReportKind::Banner) return {};
    return {{"mode", std::string(BannerMode())}};
}

std::string WorldMapEvent::FormatMask(const std::string& name, int64_t first, int64_t second, const char* subject) {
    const std::string mask = Texts().Own(name, events::EventTexts::Mask);
    const std::optional<std::string> text = TryFillMask(mask, first, second);
    if (!text) {
        // Event 12 with the subject "cost" is reported as "ev_12_cost".
        Info().ReportFailure("ui", events::ExceptionReason::invalid_value, fmt::format("ev_{}_{}", EventId(), subject),
                             "malformed mask: " + mask);
    }
    return Texts().Fix(text.value_or(mask));
}

void WorldMapEvent::PlaySound(worldmap::Sounds sound) {
    // The bundle is missing before registration and after retirement, and its sounds are optional.
    // In each case the event is silent.
    if (_bundle && !_bundle->SoundsPath.empty()) Sounds().Play(sound);
}

}  // namespace vellicor::worldmap

/*
 * Passes calls between the event framework and the game. Level counts are read from the player
 * data and hints are paid into it, windows are reached through the windows manager, and the
 * running events are reported to the achievement. The adapters here keep no copy of these values
 * but ask for them at each call. The levels and participation adapters subscribe in their
 * constructors, so they pass on changes as soon as they exist.
 */
#include "liveops/adapters/events/EventsHostAdapters.h"

#include <algorithm>

#include "app/ads/AdsVellicorManager.h"
#include "core/di/ProjectContext.h"
#include "liveops/adapters/StartScreen.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/core/PublicApi.h"
#include "savedata/player/PlayerData.h"
#include "screens/win/WinScreenController.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::adapters {

// ---- Levels ----

EventsAdapterLevels::EventsAdapterLevels(OnLevelStart onRequestLevelStart, Ref<savedata::PlayerData> playerData,
                                         SegmentOfType segment)
    : _onRequestLevelStart(std::move(onRequestLevelStart)), _playerData(playerData), _segment(std::move(segment)) {
    _playerData->TotalCompletedLevelsCountChanged.Add(this, &EventsAdapterLevels::OnTotalCompletedLevelsCountChanged);
}

// The cast alone would turn a count of -1 into 4294967295, so negative counts are raised to 0
// first.
uint32_t EventsAdapterLevels::CompletedLevelsCount() {
    return static_cast<uint32_t>(std::max(0, _playerData->TotalCompletedLevelsCount()));
}

// ---- Rewards ----

EventsAdapterRewards::EventsAdapterRewards(Ref<app::AdsVellicorManager> ads, Ref<savedata::PlayerData> playerData)
    : _ads(std::move(ads)), _playerData(std::move(playerData)) {}

// Adverts matter only for offering a reward. ClaimRewards does not ask about them, so hints earned
// earlier are still paid after adverts have been turned off.
bool EventsAdapterRewards::CanShowReward(events::EventsRewardType rewardType) {
    return rewardType == events::EventsRewardType::Hints && _ads->IsAdsEnabled();
}

void EventsAdapterRewards::ClaimRewards(const std::vector<events::EventsReward>& rewards) {
    for (const events::EventsReward& reward : rewards) {
        // An amount beyond 31 bits, from a damaged balance, would take hints away.
        const auto hints = static_cast<int>(reward.Amount);
        // Skips just this reward, so the rest of the list is still paid. An amount of 2147483648
        // becomes -2147483648 in the cast and is passed over like 0.
        if (reward.RewardType != events::EventsRewardType::Hints || hints <= 0) continue;
        _playerData->AddBooster(savedata::BoosterType::Hint, hints, "event_reward");
    }
}

// ---- Screens ----

ui::IWindowsManager* EventsAdapterUi::GetWindowsManager() {
    return ProjectContext::TryGetInstance<ui::WindowsManager>().Get();
}

void EventsAdapterUi::OpenStartScreen() {
    ReturnToGallery();
}

void EventsAdapterUi::ReturnToWinScreen() {
    // Without a windows manager the call does nothing.
    if (ui::IWindowsManager* windows = GetWindowsManager()) windows->BackToSelectWindow<screens::WinScreenController>();
}

// ---- The achievement ----

EventsAdapterParticipation::EventsAdapterParticipation(Ref<events::EventsController> controller)
    : _controller(std::move(controller)) {
    // Of the three numbers that come with each event, the achievement needs only the second, the
    // event's id.
    events::EventsPublicApiEvents& api = _controller->PublicApi().Events;
    api.EventLaunched.AddCall(this, [this](uint32_t, uint32_t eventId, uint32_t) { EventLaunched(eventId); });
    api.EventFinished.AddCall(this, [this](uint32_t, uint32_t eventId, uint32_t) { EventFinished(eventId); });
}

bool EventsAdapterParticipation::IsEnabled() const {
    return _controller->IsInitialized();
}

std::optional<awards::IParticipationEvents::FinishDates> EventsAdapterParticipation::GetRunningEvents() const {
    // No value means that the controller is not ready yet. An empty map means that it is ready and
    // lists no events, so callers must keep the two apart.
    if (!IsEnabled()) return std::nullopt;
    FinishDates dates;
    for (const events::EventPlayInfo& info : _controller->PublicApi().Events.GetEventsInfos()) {
        dates[info.EventId] = info.FinishDateUnixSec;
    }
    return dates;
}

}  // namespace vellicor::adapters

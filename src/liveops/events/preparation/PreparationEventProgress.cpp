// The progress of a PreparationEvent, and what levels do to it in each of its four modes.

#include "liveops/events/kit/EventLevelsProvider.h"
#include "liveops/events/kit/KitController.h"
#include "liveops/events/kit/lasting/LastingController.h"
#include "liveops/events/preparation/PreparationEvent.h"

namespace vellicor::preparation {

using events::LevelMoment;
using events::OnboardingTrigger;

// ---- Where the player is ----

uint32_t PreparationEvent::GetStage(int64_t eventProgress) const {
    if (!IsLevelsValid()) return 0;
    // The index of the reward being worked on equals the number already earned. A progress past
    // the last one adds the final reward: with a last progress of 9 and a final index of 2, a
    // progress of 10 gives 3. GetRewardInfo must return a reward for such a progress too.
    return _segment->GetRewardInfo(eventProgress)->Index + (eventProgress > _segment->LastProgress() ? 1 : 0);
}

uint32_t PreparationEvent::Stage() const {
    // The stored progress stops at the last one even after a win, so the win itself adds the step
    // that counts the final reward.
    return GetStage(EventProgress() + (IsWon() ? 1 : 0));
}

float PreparationEvent::Progress() const {
    if (IsWon()) return 1;
    // One is added because the last progress still has to be passed. With a last progress of 9, a
    // progress of 3 gives 0.3 and 9 gives 0.9, and only a win gives 1.
    return IsLevelsValid() ? static_cast<float>(EventProgress()) / static_cast<float>(_segment->LastProgress() + 1) : 0;
}

uint32_t PreparationEvent::AvailableLevels() const {
    // The current level is included: ten levels with a progress of 3 leave 7. The other modes have
    // no levels of their own.
    return PlaysOwnLevels() ? static_cast<uint32_t>(_segment->Levels.size()) - EventProgress() : 0;
}

std::string PreparationEvent::GetLevelId(int eventProgress) const {
    // The lookup throws if the progress is outside the list, which is why AddProgress and
    // OnBalanceInstalled limit it first.
    return PlaysOwnLevels() ? _segment->Levels.at(eventProgress).LevelId : "";
}

// ---- Moving on ----

void PreparationEvent::SetEventProgress(int eventProgress, float levelProgress) {
    // The three fields change together. The id is kept beside the number so that
    // OnBalanceInstalled can recognize the level in another balance. Saving is left to the caller.
    VariantProgress& variant = Variant();
    variant.EventProgress = eventProgress;
    variant.CurrentLevelId = GetLevelId(eventProgress);
    variant.CurrentLevelProgress = levelProgress;
}

// The new balance may be shorter than the one in which the stored progress was counted, or have other levels.
void PreparationEvent::OnBalanceInstalled() {
    // This has to be a copy, because SetEventProgress overwrites the record while the old values
    // are still needed.
    const VariantProgress before = Variant();
    const int last = _segment->LastProgress();
    // A negative progress has no usable number, so the place is looked up by the id of the level.
    const int stored = before.EventProgress < 0 ? _segment->GetLevelIndexById(before.CurrentLevelId) : EventProgress();
    // A stored 12 with a last progress of 9 becomes 9. The step added at the end then passes it,
    // which wins an event that was not yet won.
    const int progress = IsWon() ? last : std::clamp(stored, 0, last);
    const bool isSameLevel = PlaysOwnLevels() && GetLevelId(progress) == before.CurrentLevelId;
    // The progress inside a level survives only if the level is the same one, and otherwise starts
    // from 0.
    SetEventProgress(progress, isSameLevel ? before.CurrentLevelProgress : 0);
    Variant().LastAwardedEventProgress = std::min(before.LastAwardedEventProgress, last);
    // If nothing is saved here, the next start comes to the same result.
    if (stored > last) AddProgress(1);
}

uint32_t PreparationEvent::AddProgress(uint32_t units) {
    if (IsWon() || !IsLevelsValid()) return 0;
    // Held to the end of the call, so that the event outlives whatever the win sets off.
    const auto held = Shared(this);
    const int from = EventProgress(), last = _segment->LastProgress();
    // The sum is made in 64 bits, since a large number of units would overflow an int. From 7 with
    // a last progress of 9, 5 units lead to 10, and only 3 count as used.
    const auto to = static_cast<int>(std::min<int64_t>(int64_t{from} + units, last + 1));
    const auto used = static_cast<uint32_t>(to - from);
    for (const RewardInfo& reward : _segment->GetRewardsInfo(from, to)) Analytics().StageFinish(reward);

    // A passed end is stored as the last progress with its level full, so 10 becomes 9 and 1. The
    // record never points past the balance.
    SetEventProgress(std::min(to, last), to > last ? 1 : 0);
    Data().SetFlag(PreparationEventVariantFlags::NeedWidgetAnimation, !IsCurrencyMode());
    // Only the used units are paid, so whatever lies beyond the end stays in the wallet. This
    // comes before the next line, where both branches save the record.
    if (IsCurrencyMode()) Wallet().TrySpend(used, false);
    to > last ? Win() : SaveProgress();
    return used;
}

void PreparationEvent::Win() {
    // The award goes first: a win that is cut short can be won again.
    const events::EventAwards::List awards = Awards().Claim();
    // The flag is saved before the state changes, so whatever reacts to the new state already
    // finds the event won. An event that is no longer active keeps its state. The claimed awards
    // are reported last.
    Data().SetFlag(PreparationEventFlags::IsWin);
    SaveProgress();
    if (IsActive()) SetState(events::LastingState::Completed);
    for (const auto& award : awards) Report().RewardClaim(events::EventsCoreAnalytics::ClaimedOf(award.AwardId));
}

void PreparationEvent::SpendCurrency() {
    // The whole balance is offered, and AddProgress takes no more than is left to the end.
    if (IsCurrencyMode()) AddProgress(Wallet().Balance());
}

// ---- Asking for a level ----

events::EventPlayRequest PreparationEvent::NextRequest() const {
    events::EventPlayRequest request = NewRequest(events::ToEventLevelMode(Mode()));
    // The comparison relies on the order of LevelsMode: a mode placed before AnyLevel would get a
    // number too. Numbers start from 1, so a progress of 0 asks for level 1.
    if (Mode() <= LevelsMode::AnyLevel) request.LevelNum = static_cast<uint32_t>(EventProgress()) + 1;
    if (!PlaysOwnLevels()) return request;
    request.LevelId = GetLevelId(EventProgress());
    request.Difficulty = _segment->Levels[EventProgress()].Difficulty;
    request.Progress = Variant().CurrentLevelProgress;
    return request;
}

void PreparationEvent::RequestLevel(const Area& playButton) {
    if (!IsLevelsValid()) return;
    events::EventPlayRequest request = NextRequest();
    request.PlayButton = playButton;
    Controller().Levels().RequestLevel(*this, request);
}

// ---- The event's own levels ----

void PreparationEvent::OnEventLevelStarted(const events::EventPlayRequest& request) {
    if (!PlaysOwnLevels()) return;
    Report().LevelStart(request);
    Onboarding().On(OnboardingTrigger::StartLevel);
}

void PreparationEvent::OnEventLevelProgress(const events::EventPlayRequest&, float progress) {
    if (!PlaysOwnLevels()) return;
    // Only the progress inside the level changes. The request is not used, which lets
    // ClearLevelsProgress pass an empty one with 0.
    SetEventProgress(EventProgress(), progress);
    SaveProgress();
}

void PreparationEvent::OnEventLevelCompleted(const events::EventPlayRequest& request,
                                             const events::EventLevelResult& result) {
    if (!PlaysOwnLevels()) return;
    // The report comes before AddProgress and names the stage as it will be after this level. In
    // the reverse order the level would be counted twice.
    ReportLevel(LevelMoment::Won, request, result, GetStage(EventProgress() + 1), Analytics().GetAdditions());
    Onboarding().On(OnboardingTrigger::CompleteLevel);
    AddProgress(1);
}

void PreparationEvent::OnEventLevelLost(const events::EventPlayRequest& request,
                                        const events::EventLevelResult& result) {
    Report().LevelLose(request, result, platform::EventArgs{});
}

// ---- The levels of the main game ----

bool PreparationEvent::AcceptsLevel(const events::MainLevel& level) {
    // In the mode Default only the event's own levels count, so those of the main game are turned
    // away.
    if (!IsLevelsValid() || Mode() == LevelsMode::Default || IsWon() || Gradual().IsLocked()) return false;
    // OnLevel uses this moment only for an estimate of the pay, which an inactive event doesn't
    // need.
    return level.Moment != LevelMoment::PreLose || IsActive();
}

void PreparationEvent::OnLevel(const events::MainLevel& level) {
    switch (level.Moment) {
        case LevelMoment::Started:
            ReportCountedLevel(level, NextRequest(), Stage(), false);
            // A new level must not start with the income of the one before.
            if (IsCurrencyMode()) Wallet().ForgetLastIncome();
            Onboarding().On(OnboardingTrigger::StartLevel);
            break;
        case LevelMoment::Won:
            OnLevelWon(level);
            break;
        case LevelMoment::Lost:
            ReportCountedLevel(level, NextRequest(), Stage(), Mode() != LevelsMode::AnyLevel);
            break;
        case LevelMoment::PreLose:
            if (IsCurrencyMode()) Pay(level);
            break;
        case LevelMoment::Scored:
            // Points count as they are scored, so OnLevelWon adds nothing for the win in this
            // mode.
            if (Mode() == LevelsMode::ScorePoints) AddProgress(level.Points);
            break;
    }
}

void PreparationEvent::OnLevelWon(const events::MainLevel& level) {
    const bool countsScore = Mode() == LevelsMode::ScorePoints;
    // A win moves nothing in ScorePoints, so the present stage is reported. The other modes report
    // the stage one step on, which has to be worked out before AddProgress changes the record.
    ReportCountedLevel(level, NextRequest(), countsScore ? Stage() : GetStage(EventProgress() + 1), countsScore);
    Onboarding().On(OnboardingTrigger::CompleteLevel);
    if (Mode() == LevelsMode::AnyLevel) AddProgress(1);
    if (IsCurrencyMode()) Pay(level);
}

// A level that is about to be lost only learns what it would have paid.
void PreparationEvent::Pay(const events::MainLevel& level) {
    // Without a matching payment the value is 0 and the income is a default one. The wallet is
    // still told, so it hears of each paid or estimated level.
    const BalancePaymentItem* payment = events::FindPayment(_segment->Payments, level.Mode, level.Difficulty);
    const float value = payment ? static_cast<float>(payment->Value) : 0;
    const events::LevelIncome scale = payment ? level.Result.Income : events::LevelIncome{};
    level.Moment == LevelMoment::Won ? Wallet().Earn(value, scale, level.Mode) : Wallet().Estimate(value, scale);
}

}  // namespace vellicor::preparation

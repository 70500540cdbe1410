/*
 * Runs one team goal event: its start, its texts, the moves earned in the main game, its end and
 * the values for its reports. A main level is matched with a payment and goes to the Wallet, which
 * works on the event's stored record. The rules of the field are left to _progress and the
 * team-mates to _bots, while this class decides when each is called. The package checks are
 * implemented separately from these methods.
 */
#include "liveops/events/teamgoal/TeamGoalEvent.h"

#include "core/extensions/TextMask.h"
#include "liveops/events/teamgoal/TeamGoalController.h"
#include "liveops/events/teamgoal/records/TeamGoalRecords.h"

namespace vellicor::teamgoal {

TeamGoalEvent::TeamGoalEvent(TeamGoalController& controller, events::MasterConfigEvent config,
                             std::shared_ptr<events::EventMeta> meta)
    : TimedEvent(controller, std::move(config), std::move(meta)), _data(controller, ProgressPlace()) {}

void TeamGoalEvent::Initialize() {
    // Holds a reference until the method returns, so the event survives even if a step of the
    // start lets go of the last other one.
    const auto held = Shared(this);
    TimedEvent::Initialize();
    _backend.Initialize();
}

TeamGoalController& TeamGoalEvent::TeamGoal() const {
    return static_cast<TeamGoalController&>(Controller());
}

// The cast is unchecked: the meta given to the constructor must be a TeamGoalEventMetaDataModel.
TeamGoalEventMetaDataModel& TeamGoalEvent::MetaData() const {
    return static_cast<TeamGoalEventMetaDataModel&>(Meta());
}

bool TeamGoalEvent::WithTeam() const {
    return MetaData().WithTeam;
}

// A screen or a video may outlast the event, and must not bring its deleted file back.
void TeamGoalEvent::SaveProgress() {
    if (!IsTerminated()) _data.Save();
}

void TeamGoalEvent::OnboardScreen() {
    Onboarding().On(events::OnboardingTrigger::OpenEventScreen);
    // The level start is reported only if the onboarding accepts the step, so opening the screen
    // again does not by itself send another report.
    if (Onboarding().On(events::OnboardingTrigger::StartLevel)) Analytics().LevelStarted();
}

// ---- Texts ----

std::string TeamGoalEvent::GetWidgetProgressText(uint32_t found, uint32_t target) {
    return FillText("widget_progress_mask", found, target);
}

std::string TeamGoalEvent::GetScreenProgressText(uint32_t amount, uint32_t from) {
    return FillText("progress_mask", amount, from);
}

std::string TeamGoalEvent::GetProgressWidgetStagesTranslation(uint32_t stageIndex, uint32_t stages) {
    // The stage index counts from 0 and the text from 1: index 0 of 3 stages fills the mask with 1
    // and 3.
    return FillText("stage", stageIndex + 1, stages);
}

// The numbers go in before Fix, so that it works on the whole line and not on the bare mask.
std::string TeamGoalEvent::FillText(const std::string& mask, uint32_t part, uint32_t whole) {
    return Texts().Fix(FillMask(Texts().Own(mask, events::EventTexts::Mask), part, whole));
}

// ---- The team ----

void TeamGoalEvent::OnLaunched() {
    // Jewels that already lie open are collected before the team-mates are launched. An event
    // without a team never launches them.
    _progress.CollectOpenJewels();
    if (WithTeam()) _bots.Launch();
}

// A team that was done in time wins, even if the screen has not shown all its moves yet.
void TeamGoalEvent::BeforeFinish(events::FinishReason) {
    if (IsComplete() || !WithTeam()) return;
    // The team-mates are brought up to date first and the screen's data second, as the screen
    // would otherwise refresh from the old state. There may be no screen controller, hence the
    // check.
    _bots.ActualizeControllersForce();
    if (_ui.EventScreenController) _ui.EventScreenController->ForceUpdateData();
}

// ---- Moves ----

void TeamGoalEvent::OnLevel(const events::MainLevel& level) {
    // Without payments there is no price to look up, and while the gradual launch keeps the event
    // locked, levels earn nothing.
    if (!_progress.Payments() || Gradual().IsLocked()) return;
    const auto* payment = events::FindPayment(_progress.Payments()->Payments, level.Mode, level.Difficulty);
    // Only a won level pays. At other moments the same payment value merely feeds the estimate, so
    // no moves are added.
    if (level.Moment == events::LevelMoment::Won) {
        Wallet().Earn(static_cast<float>(payment->Value), level.Result.Income, level.Mode);
    } else {
        Wallet().Estimate(static_cast<float>(payment->Value), level.Result.Income);
    }
}

events::EventWallet::Account TeamGoalEvent::WalletAccount() {
    // The spent total is passed by address, so the wallet can update the record itself.
    return {_data->Currency, _data->CurrencyEarnedTotal, &_data->CurrencySpentTotal};
}

// ---- Reports ----

void TeamGoalEvent::ReportIncome(uint32_t value, const events::IncomeSource& source) {
    Analytics().CurrencyGot(value, source.Source);
}

platform::EventArgs TeamGoalEvent::Additions(events::ReportKind report) const {
    // Only the banner and finish reports carry extra values; other kinds get an empty list.
    if (report == events::ReportKind::Banner) return {{"mode", std::string(BannerMode())}};
    if (report != events::ReportKind::Finish) return {};
    return {{"currency_earned_total", _data->CurrencyEarnedTotal},
            {"currency_spent_total", _data->CurrencySpentTotal},
            {"currency_left_total", _data->Currency},
            {"levels_finished_total", _data->CurrentSequenceIndex + 1}};
}

}  // namespace vellicor::teamgoal

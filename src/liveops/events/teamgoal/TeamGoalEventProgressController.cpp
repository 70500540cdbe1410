/*
 * Carries a move from the chosen cell through to the record, the analytics and the screen's
 * handlers. The player's and the team-mates' moves meet in OpenCell, which opens the cell and lets
 * CheckField take out the jewels that now lie open. Such a jewel may end a stage, a field or the
 * whole event. ApplyBalances must have run first, since the stage sizes and the order of levels
 * come from the balances.
 */
#include "liveops/events/teamgoal/TeamGoalEventProgressController.h"

#include "engine/Application.h"
#include "liveops/events/teamgoal/TeamGoalEvent.h"
#include "liveops/events/teamgoal/bots/TeamGoalBotsCreator.h"

namespace vellicor::teamgoal {

namespace {

template <class T>
std::optional<T> AnyOneOf(const std::vector<T>& items) {
    if (items.empty()) return std::nullopt;
    return items[static_cast<size_t>(App().GetRandom().Range(0, static_cast<int>(items.size())))];
}

}  // namespace

TeamGoalEventDataModel& TeamGoalEventProgressController::Data() const {
    return _event.Data();
}

// The first application also plans the team-mates' moves and grants the start balance. A repeat
// would do both again, so later calls replace the balances, ask for the level save and stop.
void TeamGoalEventProgressController::ApplyBalances(Balances balances, bool isFirst) {
    _balances = std::move(balances);
    _event.LevelsProvider().GetActualLevelSave();
    if (!isFirst) return;
    if (_balances.Bots) {
        TeamGoalBotsCreator creator(_event.StartDate(), _event.FinishDate(), Sequence()->TotalFieldSize(),
                                    App().GetRandom());
        Data().Bots = creator.CreateBots(*_balances.Bots);
    }
    _event.Wallet().AddInitial(Payments()->StartBalance, {});
    _event.SaveProgress();
}

uint32_t TeamGoalEventProgressController::GetActualLevelId() const {
    const uint32_t index = Data().CurrentSequenceIndex;
    // With five levels in the sequence, indexes 0 to 4 give a level, and index 5, reached by
    // finishing the fifth, gives 0.
    return Sequence() && index < Sequence()->Sequence.size() ? Sequence()->Sequence[index] : 0;
}

bool TeamGoalEventProgressController::IsOver() const {
    return IsComplete() || _event.IsFinished() || _event.IsTerminated();
}

// ---- Moves ----

bool TeamGoalEventProgressController::MakePlayerMove(Cell cell) {
    if (!Sequence() || IsOver() || !Data().Progress->IsClosed(cell) || Currency() == 0) return false;
    // Holds the event for the whole move, in case a handler raised on the way lets go of the last
    // other reference before the save.
    const auto held = Shared(&_event);
    ++Data().CurrencySpent;
    _event.Wallet().TrySpend(1, false);
    OpenCell(cell, PlayerId, false);
    _event.SaveProgress();
    return true;
}

void TeamGoalEventProgressController::OnBotsMakesMove(uint32_t botId, bool force) {
    if (IsOver()) return;
    if (const std::optional<Cell> cell = ChooseBotCell()) OpenCell(*cell, botId, force);
}

// A team-mate knows no more than the player: it goes on with a jewel that shows, and otherwise digs anywhere.
std::optional<Cell> TeamGoalEventProgressController::ChooseBotCell() const {
    const TeamGoalEventLevelProgressDataModel& field = *Data().Progress;
    std::vector<TeamGoalJewelDataModel> showing = field.Jewels;
    std::erase_if(showing, [&](const auto& jewel) { return !field.IsAnyJewelCellOpened(jewel); });
    // A jewel with every cell open would offer no closed cell, and the team-mate would skip its
    // move, so this counts on CheckField having removed such jewels.
    const std::optional<TeamGoalJewelDataModel> jewel = AnyOneOf(showing);
    return AnyOneOf(jewel ? field.ClosedCells(*jewel) : field.ClosedCells());
}

void TeamGoalEventProgressController::OpenCell(Cell cell, uint32_t memberId, bool force) {
    const auto field = Data().Progress;
    // Asked before CheckField, which erases found jewels from the list. A cell under two jewels
    // still adds just one to the count below.
    const bool isJewel = std::ranges::any_of(field->Jewels, [&](auto& jewel) { return jewel.IsCoordsOverJewel(cell); });
    field->SetFieldValue(cell, TeamGoalEventLevelProgressDataModel::Open);
    ++field->OpenedCellsCount;
    field->OpenedCellsWithJewelsCount += isJewel;
    CellRemoved(cell, force);
    _event.Analytics().ProgressChanged(memberId, cell, isJewel);
    CheckField(memberId, force);
}

// ---- Jewels, stages and fields ----

void TeamGoalEventProgressController::CollectOpenJewels() {
    const auto held = Shared(&_event);
    if (CheckField(PlayerId, true)) _event.SaveProgress();
}

// Jewels may overlap, so one cell can complete several. Returns whether any was found.
bool TeamGoalEventProgressController::CheckField(uint32_t memberId, bool force) {
    bool hasFound = false;
    while (!IsOver()) {
        // Fetched anew on each pass, because the last jewel of a field makes OnLevelCompleted move
        // on to the next one.
        TeamGoalEventLevelProgressDataModel& field = *Data().Progress;
        const auto open = std::ranges::find_if(field.Jewels, [&](auto& jewel) { return field.IsJewelOpen(jewel); });
        if (open == field.Jewels.end()) break;
        const TeamGoalJewelDataModel jewel = *open;
        field.Jewels.erase(open);
        OnJewelFound(jewel, memberId, force);
        hasFound = true;
    }
    return hasFound;
}

void TeamGoalEventProgressController::OnJewelFound(TeamGoalJewelDataModel jewel, uint32_t memberId, bool force) {
    TeamGoalEventPlayerDataModel& member = Data().Member(memberId);
    ++member.JewelsFound;
    member.JewelsFoundTime = events::LocalNowUnix();
    ++Data().JewelsFound;
    const bool isStageCompleted = CheckOnStageComplete(force);
    if (!IsComplete() && Data().Progress->Jewels.empty()) OnLevelCompleted(force);
    JewelFound(jewel, isStageCompleted, force);
}

// The move is saved after the award and the finish. A game that is killed before that finish offers the move again.
bool TeamGoalEventProgressController::CheckOnStageComplete(bool force) {
    // If a stage needs 3 jewels, the second returns here, and the third moves the stage index on
    // and sets the shared count back to 0. The members' own counts go on. The index is in range
    // because CheckField stops at IsOver, which includes IsComplete.
    if (Data().JewelsFound < Sequence()->Stages[StageIndex()]) return false;
    _event.Analytics().StageFinished();
    ++Data().CurrentStageIndex;
    Data().JewelsFound = 0;
    if (IsComplete()) {
        _event.Awards().Claim();
        // Reported here because OnJewelFound skips OnLevelCompleted once the event is complete.
        _event.Analytics().LevelFinished();
        _event.Report().RewardClaim(events::EventsCoreAnalytics::ClaimedOf(_event.Awards().Id()));
    }
    StageCompleted(force);
    if (IsComplete()) {
        _event.Lifecycle().OnCompleted();
        Complete();
    }
    return true;
}

void TeamGoalEventProgressController::OnLevelCompleted(bool force) {
    TeamGoalEventDataModel& data = Data();
    _event.Analytics().LevelFinished();
    data.Progress->IsLevelCompleted = true;
    ++data.CurrentSequenceIndex;
    data.RandomSequenceIndex = -1;
    data.CurrencySpent = data.Time1S = data.Shuffles = 0;
    _event.Onboarding().On(events::OnboardingTrigger::CompleteLevel);
    if (_event.LevelsProvider().GetActualLevelSave()) _event.Analytics().LevelStarted();
    LevelComplete(force);
}

}  // namespace vellicor::teamgoal

/*
 * Reports the values of achievement kinds to the games service in passes that run one after
 * another. StartPass loads the service's state, ReportAll sends the differences, and FinishPass
 * loads nothing itself but compares a fresh list with the kind. Kinds that arrive during a pass
 * wait in the queue, and those that fall behind are kept for another try. Unlocked achievements
 * are recorded, announced to analytics and removed from their kind.
 */
#include "liveops/awards/achievements/GpgsAchievements.h"

#include "platform/analytics/TalvenorAnalytics.h"
#include "platform/games/JexoGpgs.h"

namespace vellicor::awards {

using platform::GamesAchievement;
using platform::JexoGpgs;
using platform::SignInStatus;

namespace {

// Returns false if the kind was there already.
bool AddOnce(std::deque<Ref<IEAchievement>>& kinds, const Ref<IEAchievement>& kind) {
    if (std::ranges::count(kinds, kind) > 0) return false;
    kinds.push_back(kind);
    return true;
}

// The result points into the given list and is valid only as long as that list.
const GamesAchievement* FindLoaded(const std::vector<GamesAchievement>& loaded, const std::string& id) {
    auto found = std::ranges::find(loaded, id, &GamesAchievement::Id);
    return found == loaded.end() ? nullptr : &*found;
}

// The value may come from a file.
int StepsOf(const IEAchievement& kind) {
    // Fractions are dropped, so 3.9 gives 3. Negative values and NaN give 0, and the cap keeps the
    // conversion within the range of an int.
    return kind.CurrentValue() > 0 ? static_cast<int>(std::min(kind.CurrentValue(), 2e9f)) : 0;
}

}  // namespace

void AchievementsAnalytics::SendAchievementComplete(const std::string& id, const std::string& gpgId,
                                                    AchievementType type) {
    platform::TalvenorAnalytics::Create("achievement_complete")
        .AddParam("achievement_id", id)
        .AddParam("achievement_gpg_id", gpgId)
        .AddParam("achievement_type", EnumName(type))
        .Send();
}

GpgsAchievements::GpgsAchievements(AchievementsFile<AchievementsData> file, Action successAuthenticated)
    : _file(std::move(file)) {
    if (JexoGpgs::Instance().IsAuthenticated()) return;
    JexoGpgs::Instance().OnGpgsAuthenticated.AddCall(this, [successAuthenticated](SignInStatus status) {
        if (status == SignInStatus::Success) Call(successAuthenticated);
    });
}

void GpgsAchievements::ReportAchievement(const Kind& kind) {
    // A changed value gives every failed kind the right to one more retry.
    _retried.clear();
    StartPass(kind);
}

void GpgsAchievements::StartPass(const Kind& kind) {
    if (!JexoGpgs::Instance().IsAuthenticated() || kind->AchievementIds.empty()) return;
    // The queue holds the kind and not its value, so several changes during one pass need only one
    // entry, and the latest value is read when its turn comes.
    if (std::exchange(_isBusy, true)) {
        AddOnce(_queue, kind);
        return;
    }
    JexoGpgs::Instance().Platform()->LoadAchievements(
        WhileAlive(this, [this, kind](const Loaded& loaded) { ReportAll(kind, loaded); }));
}

void GpgsAchievements::ReportAll(const Kind& kind, const Loaded& loaded) {
    // An empty list counts as a failed load. This test must come before the removal below, which
    // would otherwise drop every id of the kind.
    if (loaded.empty()) return FailPass(kind);
    // An id that the service doesn't know is given up for this run.
    std::erase_if(kind->AchievementIds, [&](const std::string& id) { return !FindLoaded(loaded, id); });
    // The loop below needs a copy: some answers come at once, and the end of the pass can take
    // unlocked ids out of the kind.
    const std::vector<std::string> ids = kind->AchievementIds;
    if (ids.empty()) return FailPass(kind);

    struct Pass {
        // Starts at the full number of ids, so answers that come during the loop can't end the
        // pass before the last report is made.
        size_t OpenReports;
        bool IsAnySuccess = false;
    };
    auto answer = WhileAlive(this, [this, kind, pass = std::make_shared<Pass>(Pass{ids.size()})](bool isSuccess) {
        pass->IsAnySuccess |= isSuccess;
        if (--pass->OpenReports > 0) return;
        // One success is enough to go on, because the fresh list shows which achievements are
        // still behind.
        if (!pass->IsAnySuccess) return FailPass(kind);
        JexoGpgs::Instance().Platform()->LoadAchievements(
            WhileAlive(this, [this, kind](const Loaded& fresh) { FinishPass(kind, fresh); }));
    });
    for (const std::string& id : ids) ReportProgress(*FindLoaded(loaded, id), StepsOf(*kind), answer);
}

void GpgsAchievements::ReportProgress(const GamesAchievement& achievement, int value,
                                      std::function<void(bool)> answer) {
    platform::IGamesClient& games = *JexoGpgs::Instance().Platform();
    // An achievement without steps is unlocked at the first report, whatever the value; the
    // registry reports only values above 0.
    if (!achievement.IsIncremental) return games.UnlockAchievement(achievement.Id, std::move(answer));
    // The service takes increments, not totals: with 5 steps there and a value of 7 it is sent 2.
    // If nothing is missing, the answer is given here, as the pass waits for one from each id.
    if (value <= achievement.CurrentSteps) return answer(true);
    games.IncrementAchievement(achievement.Id, value - achievement.CurrentSteps, std::move(answer));
}

// The service is probably out of reach, so the kinds that wait stay until a later pass has succeeded.
void GpgsAchievements::FailPass(const Kind& kind) {
    _isBusy = false;
    AddOnce(_failed, kind);
}

void GpgsAchievements::FinishPass(const Kind& kind, const Loaded& fresh) {
    if (CompareAchievements(*kind, fresh)) {
        std::erase(_failed, kind);
    } else {
        AddOnce(_failed, kind);
    }
    // Must be cleared before the next StartPass, which would otherwise only put its kind back into
    // the queue.
    _isBusy = false;
    // A queued kind with no ids left starts nothing, so the loop goes on to the next until a pass
    // is under way.
    while (!_isBusy && !_queue.empty()) {
        const Kind next = _queue.front();
        _queue.pop_front();
        StartPass(next);
    }
    // Each failed kind gets one more pass for each change, or two that stay behind would start each other for ever.
    for (const Kind& failed : std::deque(_failed)) {
        if (!_isBusy && failed != kind && AddOnce(_retried, failed)) StartPass(failed);
    }
}

// Returns whether the service has caught up with the kind.
bool GpgsAchievements::CompareAchievements(IEAchievement& kind, const Loaded& fresh) {
    bool hasCaughtUp = true;
    // A copy again, since unlocked ids are erased from the kind inside the loop.
    for (const std::string& id : std::vector(kind.AchievementIds)) {
        const GamesAchievement* achievement = FindLoaded(fresh, id);
        if (achievement && achievement->IsUnlocked) {
            RecordCompleted(kind, id);
            std::erase(kind.AchievementIds, id);
        } else if (!achievement || achievement->CurrentSteps < StepsOf(kind)) {
            hasCaughtUp = false;
        }
    }
    return hasCaughtUp;
}

void GpgsAchievements::RecordCompleted(const IEAchievement& kind, const std::string& id) {
    std::vector<int32_t>& completed = _file->Data()->CompletedAchievementIdHashes;
    // An id recorded before is not announced to analytics a second time.
    if (std::ranges::count(completed, StringHash(id)) > 0) return;
    completed.push_back(StringHash(id));
    if (_file->Write().IsSuccess) AchievementsAnalytics::SendAchievementComplete(kind.TypeId(), id, kind.Type());
}

void GpgsAchievements::ShowAchievementsUI() {
    JexoGpgs& games = JexoGpgs::Instance();
    if (games.IsAuthenticated()) return games.Platform()->ShowAchievementsUI();
    games.OnGpgsAuthenticated.Remove(this, &GpgsAchievements::ShowAfterSignIn);  // of an earlier tap
    // Subscribed before the sign-in starts, so that even an immediate answer is heard.
    games.OnGpgsAuthenticated.Add(this, &GpgsAchievements::ShowAfterSignIn);
    games.Authenticate("achievements", true);
}

void GpgsAchievements::ShowAfterSignIn(SignInStatus status) {
    // Removed whatever the outcome, so that a later sign-in for another reason doesn't open the
    // list.
    JexoGpgs::Instance().OnGpgsAuthenticated.Remove(this, &GpgsAchievements::ShowAfterSignIn);
    if (status == SignInStatus::Success) JexoGpgs::Instance().Platform()->ShowAchievementsUI();
}

}  // namespace vellicor::awards

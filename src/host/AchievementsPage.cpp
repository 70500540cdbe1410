/*
 * Lists achievement series as rows, combining the goals from a bundled JSON asset with the steps
 * stored in the device's state. Each update compares the stored steps with the copy last shown and
 * refreshes the rows only when they differ. Rows are created on demand and then reused by their
 * position in the list.
 */
#include "host/AchievementsPage.h"

#include <fmt/format.h>

#include "core/extensions/TextMask.h"
#include "engine/Application.h"
#include "engine/Node.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "host/DesktopHost.h"
#include "host/Words.h"
#include "presentation/localization/ShowText.h"

namespace vellicor::host {

std::vector<AchievementSeries> AchievementSeries::Shipped() {
    return FromJson<std::vector<AchievementSeries>>(Device::Asset("host/achievements.json", "[]"));
}

std::vector<platform::GamesAchievement> AchievementSeries::Achievements(const DeviceState& state) const {
    std::vector<platform::GamesAchievement> achievements;
    for (int goal : Goals) {
        const std::string id = fmt::format("{}_{}", Id, achievements.size() + 1);
        const auto stored = state.AchievementSteps.find(id);
        // An achievement without an entry has 0 steps, and a stored 70 for a goal of 50 counts as
        // 50, so reaching or passing the goal unlocks it.
        const int steps = stored == state.AchievementSteps.end() ? 0 : std::clamp(stored->second, 0, goal);
        achievements.push_back({.Id = id, .IsIncremental = true, .CurrentSteps = steps, .IsUnlocked = steps == goal});
    }
    return achievements;
}

void AchievementRow::Show(const AchievementSeries& series, const DeviceState& state) {
    const auto achievements = series.Achievements(state);
    const size_t unlocked = std::ranges::count(achievements, true, &platform::GamesAchievement::IsUnlocked);
    // The number unlocked doubles as the index of the next goal, which relies on goals being met
    // in order. With 3 of 3 unlocked it stays at 2, so the row shows the last goal as full. A
    // series needs at least one goal, or at() throws.
    const size_t next = std::min(unlocked, achievements.size() - 1);
    const int steps = achievements.at(next).CurrentSteps, goal = series.Goals[next];
    _icon->SetSprite(App().GetAssets().Get<Sprite>(series.Icon));
    const std::string key = "host_achievement_" + series.Id;
    presentation::ShowText(*_title, Words(key));
    presentation::ShowText(*_unlocked, FillMask(Words("host_achievements_unlocked"), unlocked, achievements.size()));
    // PerStep turns steps into the counted unit: 3 of 10 steps at 5 each reads 15 of 50. The fill
    // below uses bare steps, as the ratio is 0.3 either way.
    presentation::ShowText(*_progress,
                           FillMask(Words(key + "_progress"), steps * series.PerStep, goal * series.PerStep));
    _fill->SetAnchorMax({static_cast<float>(steps) / static_cast<float>(goal), 1});
}

void AchievementsPage::OnUpdate() {
    const DeviceState& state = DesktopHost::Running().GetDevice().State();
    // The check for no rows forces the first fill, since an empty table would equal the initial
    // empty copy and leave the page blank.
    if (!_shownRows.empty() && _shownSteps == state.AchievementSteps) return;
    _shownSteps = state.AchievementSteps;
    size_t index = 0;
    for (const AchievementSeries& series : AchievementSeries::Shipped()) {
        if (index == _shownRows.size())
            _shownRows.push_back(
                App().GetAssets().Get<Template>("host/achievement")->Instantiate<AchievementRow>(_rows.Get()));
        _shownRows[index++]->Show(series, state);
    }
}

}  // namespace vellicor::host

/*
 * Restores the saved value of each kind, then listens to the kind and passes each positive value
 * to the record and, if active, to the reporter. The record and the reporter share one file
 * object. The reporter also gets a callback that reports all kinds again after a successful
 * sign-in.
 */
#include "liveops/awards/achievements/JexoAchievements.h"

#include <cmath>

#include "liveops/awards/achievements/GpgsAchievements.h"
#include "platform/config/IConfigController.h"

namespace vellicor::awards {

JexoAchievements::JexoAchievements(const std::vector<std::shared_ptr<IEAchievement>>& kinds,
                                   storage::LocalStorage& storage, platform::IConfigController& config)
    : _file(OpenAchievementsFile<AchievementsData>(storage)),
      _isActive(config.GetConfigValue("achievements_enable", 1) == 1) {
    auto reportAll = [this] {
        for (const auto& kind : _kinds) OnAchievementValueUpdated(*kind);
    };
    _reporter = std::make_shared<GpgsAchievements>(_file, reportAll);
    for (const auto& kind : kinds) AddAchievement(kind);
}

void JexoAchievements::ShowAchievementsUI() {
    _reporter->ShowAchievementsUI();
}

std::shared_ptr<IEAchievement> JexoAchievements::Get(const std::type_info& type) const {
    auto isOfType = [&](const std::shared_ptr<IEAchievement>& kind) {
        const IEAchievement& object = *kind;
        // typeid of a dereferenced object gives its real class, so a kind of a derived class
        // doesn't match its base.
        return typeid(object) == type;
    };
    // Searching from the back lets the kind added last win among several of one class.
    auto found = std::find_if(_kinds.rbegin(), _kinds.rend(), isOfType);
    return found == _kinds.rend() ? std::make_shared<DummyEAchievement>() : *found;
}

void JexoAchievements::AddAchievement(const std::shared_ptr<IEAchievement>& kind) {
    _kinds.push_back(kind);
    std::erase_if(kind->AchievementIds, [this](const std::string& id) {
        return std::ranges::count(_file->Data()->CompletedAchievementIdHashes, StringHash(id)) > 0;
    });
    const float current = kind->CurrentValue(), saved = SavedValueOf(*kind);
    // Done before subscribing, so restoring a value neither saves nor reports it. With 12 saved
    // and 5 counted, the kind silently goes to 12.
    if (current < saved) kind->SetValue(saved);
    // The lambda holds a reference, because a shared pointer inside the kind's own event would
    // keep the kind alive for ever.
    kind->ValueUpdated.AddCall(this, [this, &kind = *kind](float) { OnAchievementValueUpdated(kind); });
    // Setting the same value again raises the event, which now saves and reports it.
    if (current > saved) kind->SetValue(current);
}

float JexoAchievements::SavedValueOf(const IEAchievement& kind) const {
    const float* saved = _file->Data()->SavedProgressByTypeId.Find(kind.TypeId());
    return saved ? *saved : 0;
}

void JexoAchievements::OnAchievementValueUpdated(IEAchievement& kind) {
    const float value = kind.CurrentValue(), saved = SavedValueOf(kind);
    if (value <= 0) return;
    _file->Data()->SavedProgressByTypeId[kind.TypeId()] = value;
    // The tolerance grows with the value: at 1000 a change below about 0.001 stays in memory and
    // causes no file write.
    if (std::abs(value - saved) >= 1e-6f * std::max(value, std::abs(saved))) _file->Write();
    if (_isActive) _reporter->ReportAchievement(&kind);
}

}  // namespace vellicor::awards

/*
 * Hands out one controller per sub-module and event and decides which condition set it starts
 * with. Saved progress comes first, then the state of the sub-module, then the configuration. The
 * save data is shared with the service, so a binding made by one controller is seen by the next
 * choice. When the configuration changes, controllers that still wait get the new content of their
 * set, while those past their banner keep what they have.
 */
#include "engagement/gradual/GradualConditionsPersonalControllersManager.h"

namespace vellicor::engagement {

// The service is built from the members, because the parameters have been moved from by then. It
// must therefore stay declared after _saveData and _config.
GradualConditionsPersonalControllersManager::GradualConditionsPersonalControllersManager(
    std::shared_ptr<GradualConditionsSaveDataWrapper> saveData, std::shared_ptr<IAdapterGradual> adapter,
    std::shared_ptr<GradualConditionsConfigController> config)
    : _saveData(std::move(saveData)),
      _adapter(std::move(adapter)),
      _config(std::move(config)),
      _service(std::make_shared<GradualConditionsService>(_saveData, _config)) {
    _config->OnConfigUpdated.Add(this, &GradualConditionsPersonalControllersManager::OnConfigUpdated);
}

Ref<IGradualPersonalController> GradualConditionsPersonalControllersManager::TryGetGradualPersonalController(
    uint32_t subId, uint32_t eventId) {
    if (auto known = _controllers.find({subId, eventId}); known != _controllers.end()) {
        return known->second.Controller.get();
    }
    // Read before ChooseConditions, which may itself save the event and would make this true for a
    // set that came from the configuration.
    const bool usesSavedSet = _saveData->Data()->FindEvent(subId, eventId) != nullptr;
    const auto conditions = ChooseConditions(subId, eventId);
    // Nothing is remembered in this case, so a later request tries again.
    if (!conditions) return nullptr;

    auto controller =
        std::make_shared<GradualConditionsPersonalController>(subId, eventId, *conditions, _adapter, _service);
    // Stored before it starts, so a nested request for the same event finds this controller and
    // does not create a second one.
    _controllers[{subId, eventId}] = {controller, usesSavedSet};
    // Done is kept per sub-module: once one of its events has unlocked, its other events start out
    // complete.
    _saveData->Data()->IsDone(subId) ? controller->StartComplete() : controller->StartWaiting();
    return controller.get();
}

std::optional<IndexedConditionSet> GradualConditionsPersonalControllersManager::ChooseConditions(uint32_t subId,
                                                                                                 uint32_t eventId) {
    GradualConditionsCommonDataModel& data = *_saveData->Data();
    const GradualConditionsSubItem* sub = data.FindSub(subId);
    if (const auto* saved = data.FindEvent(subId, eventId)) {
        // The sub-module cannot be null here, since FindEvent finds an event only inside its
        // entry.
        return IndexedConditionSet{sub->ConditionsIndex, saved->Conditions};
    }
    // The empty set has no banner condition, which Banner() would throw on. That is harmless only
    // because the caller completes a done sub-module and never starts it waiting.
    if (data.IsDone(subId)) return IndexedConditionSet{};
    // An unbound sub-module gets a set provisionally. It is claimed when the banner condition is
    // reached, and may have gone to another sub-module by then.
    if (!sub) return _config->TryGetNextEventCondition();

    auto conditions = _config->TryGetEventCondition(sub->ConditionsIndex);
    if (!conditions) return std::nullopt;
    conditions->Index = sub->ConditionsIndex;  // the binding stays, even if the configuration has become shorter
    _service->SaveConditions(subId, eventId, *conditions);
    return conditions;
}

void GradualConditionsPersonalControllersManager::OnConfigUpdated() {
    // Listeners may ask for further controllers meanwhile, which does not disturb the iteration of a map.
    for (const auto& [key, entry] : _controllers) {
        if (!entry.Controller->IsWaiting()) continue;
        const auto conditions = _config->TryGetEventCondition(entry.Controller->ConditionId());
        // Without a replacement the controller goes on with the set it has.
        if (!conditions) continue;
        auto* saved = _saveData->Data()->FindEvent(key.first, key.second);
        if (saved && entry.UsesSavedSet) saved->Conditions = conditions->Set;
        // This can show the banner or even unlock the event at once, if the new targets are
        // already met.
        entry.Controller->UpdateConditions(conditions->Set);
    }
}

}  // namespace vellicor::engagement

#pragma once

#include <cstdint>
#include <vector>

#include "engine/Event.h"
#include "engine/Object.h"

namespace vellicor::engagement {

// The counts that conditions measure. The game that hosts the module keeps them.
class IAdapterGradual : public Object {
public:
    Event<uint32_t, uint32_t> ConditionCountChanged;  // the condition's id and its new count
    virtual bool IsConditionAvailable(uint32_t conditionId) = 0;
    virtual uint32_t GetConditionCount(uint32_t conditionId) = 0;
};

struct GradualConditionsProgress {
    uint32_t ConditionId = 0, CurrentValue = 0, TargetValue = 0;

    bool operator==(const GradualConditionsProgress&) const = default;
};

// Says whether one event may show its banner and whether it is unlocked. Each of its two events is raised at most once.
class IGradualPersonalController : public Object {
public:
    Event<> BannerShowConditionReached;
    Event<> EventUnlockConditionsReached;
    virtual bool IsBannerShowConditionReached() const = 0;
    virtual bool IsEventUnlockConditionsReached() const = 0;
    virtual std::vector<GradualConditionsProgress> GetCurrentConditions() const = 0;
};

// Opens live content to a player step by step. A sub-module is one kind of such content, under a number that its caller
// chooses.
class IGradualController {
public:
    virtual ~IGradualController() = default;
    virtual bool IsControllerActive() const = 0;
    // Returns null while the module is not active. Otherwise the result lives for the rest of the run.
    virtual Ref<IGradualPersonalController> TryGetGradualPersonalController(uint32_t submoduleId, uint32_t eventId) = 0;
};

}  // namespace vellicor::engagement

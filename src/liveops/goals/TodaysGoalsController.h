#pragma once

#include "liveops/goals/TodaysGoalsParts.h"

namespace vellicor::goals {

class TodaysGoalsPublicApi;
struct TodaysGoalsRewardPopupSettings;

// The root of today's goals: three goals a day, counted from what the host reports, and a secret level or a reward for
// those who reach them. The host constructs one for the run, which builds the parts but asks no server yet.
class TodaysGoalsController : public Object {
public:
    explicit TodaysGoalsController(TodaysGoalsInitializationData data);  // a second one throws
    ~TodaysGoalsController() override;

    // Does nothing while "tdg_enabled" keeps the module off, and once it has run.
    void Initialize();
    bool IsEnabled() const { return _isEnabled; }

    // Screens may come up before the module, so these work without it.
    static Ref<TodaysGoalsController> Instance();
    static bool IsInitialized();
    static Event<>& OnInitialized();

    TodaysGoalsPublicApi& PublicApi() const { return *_publicApi; }
    TodaysGoalsUiDataProvider& UiDataProvider() const { return *_parts.UiDataProvider; }
    const TodaysGoalsRewardPopupSettings& TodaysGoalsRewards() const;
    int GetActualPackageSequence() const;
    const TodaysGoalsParts& Parts() const { return _parts; }

private:
    void CreateParts();
    void BindServices();
    void CheckIsEnabled();

    TodaysGoalsParts _parts;
    std::shared_ptr<TodaysGoalsPublicApi> _publicApi;
    bool _isEnabled = false;
};

}  // namespace vellicor::goals

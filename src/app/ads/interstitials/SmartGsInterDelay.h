#pragma once

#include <string>
#include <vector>

#include "app/ads/AdsServices.h"

namespace vellicor::app {

// The least number of seconds between two interstitials within a level, by how many levels the player has completed.
// The configuration gives it as "1=3600,5=180": from one level on an hour, from five on three minutes.
class SmartGsInterDelay : public Object {
public:
    static constexpr const char* Key = "smart_gsinter_delay";  // of the configuration, and of the metric
    static constexpr const char* DefaultDelays = "1=3600,5=180";
    static constexpr int FallbackDelay = 3600;

    SmartGsInterDelay(Ref<platform::IConfigController> config, Ref<platform::IJexoMetrics> metrics)
        : _config(std::move(config)), _metrics(std::move(metrics)) {}

    void Init();
    int GetDelay(int curIndex) const;

private:
    struct Step {
        int Index, Seconds;
    };

    void UpdateDelays();
    void ReadDelays(std::string_view text);
    std::string Format() const;

    Ref<platform::IConfigController> _config;
    Ref<platform::IJexoMetrics> _metrics;
    std::vector<Step> _delays;   // in the order of the text
    std::string _appliedDelays;  // as published last; empty before that
};

}  // namespace vellicor::app

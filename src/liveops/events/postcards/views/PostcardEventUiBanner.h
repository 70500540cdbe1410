#pragma once

#include "liveops/events/kit/stages/StageEvent.h"
#include "liveops/events/kit/ui/EventBanner.h"

namespace vellicor::postcards {

// The banner of a postcard event. It shows the keys only where they buy the levels.
class PostcardEventUiBanner : public events::EventBanner {
public:
    static void Describe(auto& fields) { fields.template Class<PostcardEventUiBanner, events::EventBanner>(); }

protected:
    void FillActive() override {
        if (!_currency) return;
        if (!_event->As<events::StageEvent>().IsThroughProgress()) _currency->GetNode()->SetActive(false);
        _currency->SetText(std::to_string(_event->Wallet().Balance()));
    }
};

}  // namespace vellicor::postcards

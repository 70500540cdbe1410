#pragma once

#include "engine/text/Text.h"
#include "liveops/daily/ui/banners/DailyChallengeAbstractBanner.h"

namespace vellicor::screens {

// The banner of the daily challenge, with today's date (the template "main/banners/DailyChallenge").
class DailyChallengeSimpleBannerView : public daily::DailyChallengeAbstractBanner {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeSimpleBannerView, DailyChallengeAbstractBanner>();
        fields("dateText", &DailyChallengeSimpleBannerView::_dateText);
    }

    void UpdateDateText();

protected:
    void UpdateView() override { UpdateDateText(); }

private:
    Ref<Text> _dateText;
};

}  // namespace vellicor::screens

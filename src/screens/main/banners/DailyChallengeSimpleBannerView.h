#pragma once

#include "engine/text/Text.h"
#include "ui/banners/JexoBannerViewBase.h"

namespace vellicor::screens {

// The banner of the daily challenge, with today's date (the template "main/banners/DailyChallenge").
class DailyChallengeSimpleBannerView : public ui::banners::JexoBannerViewBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeSimpleBannerView, JexoBannerViewBase>();
        fields("dateText", &DailyChallengeSimpleBannerView::_dateText);
    }

    bool IsFirstShow() const override { return !GetBannerData()->WasShownBefore; }
    void UpdateDateText();

protected:
    void OnShow() override { UpdateDateText(); }
    void OnScreenStateChange(bool) override { UpdateDateText(); }  // a day may have passed

private:
    Ref<Text> _dateText;
};

}  // namespace vellicor::screens

#pragma once

#include "retention/extra_pieces/ui/GiftAnimation.h"
#include "savedata/records/ExtraPiecesData.h"
#include "ui/banners/JexoBannerViewBase.h"
#include "ui/controls/Countdown.h"

namespace vellicor::retention {

// The event's banner in the gallery: the time that is left, and how many pieces of the next special level are found.
class ExtraPieceBanner : public ui::banners::JexoBannerViewBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<ExtraPieceBanner, JexoBannerViewBase>();
        fields("countdown", &ExtraPieceBanner::_countdown);
        fields("eventText", &ExtraPieceBanner::_eventText);
        fields("progress", &ExtraPieceBanner::_progress);
        fields("gift", &ExtraPieceBanner::_gift);
    }

    bool IsFirstShow() const override;

private:
    void OnInitialize(const std::shared_ptr<ui::banners::BannerData>& bannerData) override;
    void OnShow() override;
    void OnHide() override;
    void OnScreenStateChange(bool isActive) override;
    void OnClick() override;

    void OnEventStateChanged(savedata::EventState state);
    void ShowProgress();
    void StartCountdown();

    Ref<ui::Countdown> _countdown;
    Ref<Node> _eventText;  // stands in for the progress while there is none to show
    Ref<ui::TextPill> _progress;
    Ref<GiftAnimation> _gift;
};

}  // namespace vellicor::retention

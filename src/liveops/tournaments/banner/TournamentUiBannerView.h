#pragma once

#include "liveops/tournaments/ui/TournamentsTimer.h"
#include "ui/banners/UnlockableBanner.h"

namespace vellicor::tournaments {

class TournamentsController;

// The banner of the current tournament, with the looks Active, Locked and Completed. It follows the tournament from its
// show on, for as long as its screen is in sight.
class TournamentUiBannerView : public ui::banners::UnlockableBanner {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentUiBannerView, ui::banners::UnlockableBanner>();
        fields("timer", &TournamentUiBannerView::_timer);
    }

    bool IsFirstShow() const override;
    void OnScreenShown() override { InternalSubscribe(); }
    void OnScreenHidden() override { InternalUnsubscribe(); }

private:
    ui::banners::BannerState WantedState() const override;
    std::shared_ptr<ui::banners::IGradualProgress> GetGradualProgress() const override;
    void OnLookShown() override;
    void ShowPromoPopup() override;

    void OnInitialize(const std::shared_ptr<ui::banners::BannerData>& bannerData) override;
    void OnShow() override;
    void OnHide() override;
    void OnSubscribe() override;
    void OnFocusChanged(bool isFocused) override;
    void OnClick() override;

    bool IsCurrentEventActive() const;
    void InternalSubscribe();
    void InternalUnsubscribe();
    void OnTournamentUpdated();
    void FillLook();
    void UpdateTimer();

    Ref<TournamentsTimer> _timer;
    Ref<TournamentsController> _controller;
};

}  // namespace vellicor::tournaments

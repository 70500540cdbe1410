#pragma once

#include "liveops/daily/ui/banners/DailyChallengeBannerLogic.h"
#include "ui/banners/JexoBannerViewBase.h"

namespace vellicor::daily {

// The base of the carousel's banner for today's level. A derived class only decides how it looks.
class DailyChallengeAbstractBanner : public ui::banners::JexoBannerViewBase {
public:
    static void Describe(auto& fields) { fields.template Class<DailyChallengeAbstractBanner, JexoBannerViewBase>(); }

    bool IsFirstShow() const override { return !GetBannerData()->WasShownBefore; }
    Event<bool>& OnBannerClick() { return _logic->OnBannerClick; }  // it exists once the banner is initialised

protected:
    virtual void UpdateView() = 0;

    void OnInitialize(const std::shared_ptr<ui::banners::BannerData>& bannerData) override;
    void OnShow() override;
    void OnHide() override;
    void OnClick() override;

private:
    std::shared_ptr<DailyChallengeBannerLogic> _logic;
};

// The same for a host without the carousel, which calls these four itself.
class DailyChallengeAbstractBannerLegacy : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeAbstractBannerLegacy, Component>();
        fields("button", &DailyChallengeAbstractBannerLegacy::_button);
    }

    virtual void Show();
    virtual void Hide();
    void Subscribe();
    void Unsubscribe() { _button->Clicked.RemoveAll(this); }

    bool Showed() const { return _showed; }
    void BannerClick() { Logic().Click(); }
    Event<bool>& OnBannerClick() { return Logic().OnBannerClick; }

protected:
    virtual void UpdateView() = 0;

private:
    DailyChallengeBannerLogic& Logic();

    Ref<Button> _button;
    std::shared_ptr<DailyChallengeBannerLogic> _logic;
    bool _showed = false;
};

}  // namespace vellicor::daily

/*
 * Ties two kinds of banner view to DailyChallengeBannerLogic, which receives their show, hide and
 * click and calls UpdateView through ViewChanged. The carousel's banner makes its logic on
 * initialisation, the legacy one at first use in Logic().
 */
#include "liveops/daily/ui/banners/DailyChallengeAbstractBanner.h"

#include "engine/Application.h"

namespace vellicor::daily {

namespace {

struct BannerReports {
    // The kinds have separate reports, so a check made for one doesn't count for the other.
    DailyChallengeBannerLogic::Report Carousel, Legacy;
};

}  // namespace

void DailyChallengeAbstractBanner::OnInitialize(const std::shared_ptr<ui::banners::BannerData>&) {
    _logic = std::make_shared<DailyChallengeBannerLogic>(App().Shared<BannerReports>().Carousel);
    _logic->ViewChanged.Add(this, &DailyChallengeAbstractBanner::UpdateView);
}

void DailyChallengeAbstractBanner::OnShow() {
    if (!_logic || !_logic->Show()) Hide();
}

void DailyChallengeAbstractBanner::OnHide() {
    if (_logic) _logic->Hide();
}

void DailyChallengeAbstractBanner::OnClick() {
    // The local pointer keeps the logic alive if the click leads to this banner's destruction.
    if (const std::shared_ptr<DailyChallengeBannerLogic> logic = _logic) logic->Click();
}

DailyChallengeBannerLogic& DailyChallengeAbstractBannerLegacy::Logic() {
    if (!_logic) {
        _logic = std::make_shared<DailyChallengeBannerLogic>(App().Shared<BannerReports>().Legacy);
        _logic->ViewChanged.Add(this, &DailyChallengeAbstractBannerLegacy::UpdateView);
    }
    return *_logic;
}

void DailyChallengeAbstractBannerLegacy::Show() {
    // Set first, because the Hide after a failed Show must leave it false.
    _showed = true;
    if (!Logic().Show()) Hide();
}

void DailyChallengeAbstractBannerLegacy::Hide() {
    _showed = false;
    Logic().Hide();
}

void DailyChallengeAbstractBannerLegacy::Subscribe() {
    // Keeps a repeated Subscribe from handling one click twice.
    Unsubscribe();
    _button->Clicked.Add(this, &DailyChallengeAbstractBannerLegacy::BannerClick);
}

}  // namespace vellicor::daily

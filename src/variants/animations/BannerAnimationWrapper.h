#pragma once

#include "app/features/FeatureExtensions.h"
#include "screens/main/MainWindowServices.h"

namespace vellicor::variants {

// A banner that doesn't shrink under the finger. Its click and its release are as usual.
class NoPressBannerAnimator : public ui::banners::BannerAnimator {
public:
    void BannerPointerDownAnimation(ui::banners::IBannerHolder*, Action) override {}
};

class BannerAnimationWrapper : public screens::IBannerAnimationWrapper {
public:
    std::shared_ptr<ui::banners::BannerAnimator> GetNewBannerAnimator() override {
        if (app::FeatureExtensions::Disabled(app::Feature::BannerAnimation))
            return std::make_shared<NoPressBannerAnimator>();
        return std::make_shared<ui::banners::BannerAnimator>();
    }
};

}  // namespace vellicor::variants

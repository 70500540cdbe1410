#pragma once

#include "ui/banners/BannerComparers.h"
#include "ui/banners/BannerData.h"

namespace vellicor::screens {

// The order of the gallery's banners: the daily challenge, events, the world map, tournaments. Among equals the one that
// started later comes first.
class VellicorBannerComparer : public ui::banners::IBannerComparer {
public:
    int Compare(const ui::banners::IBannerHolder* x, const ui::banners::IBannerHolder* y) override;
    static int Compare(const ui::banners::BannerData& x, const ui::banners::BannerData& y);
};

}  // namespace vellicor::screens

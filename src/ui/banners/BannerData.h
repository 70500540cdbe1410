#pragma once

#include <functional>
#include <memory>

#include "ui/banners/JexoBannerId.h"

namespace vellicor::engine {
class Template;
}  // namespace vellicor::engine

namespace vellicor::ui::banners {

// The state of the event that a banner stands for.
enum class BannerState : int32_t { None = 0, Locked = 1, UnlockAnimation = 2, Active = 3, Paused = 4, Completed = 5 };

// What a provider says about one banner. Providers derive from it to hand their views more.
struct BannerData {
    BannerData(bool wasShownBefore, const core::JexoId& id, uint32_t startDate)
        : WasShownBefore(wasShownBefore), StartDate(startDate), JexoId(id) {}
    BannerData(bool wasShownBefore, const JexoBannerId& id, uint32_t startDate)
        : BannerData(wasShownBefore, id.ToJexoId(), startDate) {}
    virtual ~BannerData() = default;

    JexoBannerId BannerId() const { return JexoBannerId::FromJexoId(JexoId); }

    bool WasShownBefore;  // the first fill places such a banner without an animation
    uint32_t StartDate;   // Unix seconds; later ones stand further left
    core::JexoId JexoId;  // what a hide request names
    BannerState CurrentBannerState = BannerState::None;
};

// A request to show a banner. The carousel ignores one that lacks either part.
struct BannerCreationData {
    std::shared_ptr<banners::BannerData> BannerData;
    // Returns a template with an IBannerView on its root, or null to drop the request.
    std::function<std::shared_ptr<Template>()> ViewPrefabGetter;

    bool IsComplete() const { return BannerData && ViewPrefabGetter; }
};

}  // namespace vellicor::ui::banners

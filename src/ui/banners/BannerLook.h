#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "ui/banners/BannerData.h"
#include "ui/controls/FillBar.h"
#include "ui/controls/TextPill.h"

namespace vellicor::ui::banners {

// One of the faces of an UnlockableBanner: a node of its template that is shown in one state. When the banner unlocks,
// the listed parts of the locked look go and those of the active look come.
class BannerLook : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<BannerLook, Component>();
        fields("state", &BannerLook::State);
        fields("fading", &BannerLook::Fading);
        fields("popping", &BannerLook::Popping);
    }

    BannerState State = BannerState::Active;
    std::vector<Ref<CanvasGroup>> Fading;
    std::vector<Ref<CanvasGroup>> Popping;  // these also shrink or grow
};

// The look of a locked banner: what is still missing, and a pill with a slider that shows how much of it is done.
class LockedBannerLook : public BannerLook {
public:
    static void Describe(auto& fields) {
        fields.template Class<LockedBannerLook, BannerLook>();
        fields("title", &LockedBannerLook::Title);
        fields("pill", &LockedBannerLook::Pill);
        fields("slider", &LockedBannerLook::Slider);
    }

    Ref<Text> Title;
    Ref<TextPill> Pill;
    Ref<FillBar> Slider;
};

}  // namespace vellicor::ui::banners

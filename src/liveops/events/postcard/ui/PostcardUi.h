/*
 * Declares how the postcard event replaces parts of StageUi. Callers use the public methods to get
 * paths and open popups, while the private overrides are reached through the base class.
 */
#pragma once

#include "liveops/events/postcards/screen/StageUi.h"

namespace vellicor::postcard {

class PostcardController;
// Declaring the enum is enough to pass it by value, as a scoped enum has int as its underlying
// type unless told otherwise. PostcardSettings.h thus needn't be included here.
enum class PostcardPromoPopupType;

// The screens of the postcard event: its window, four kinds of promo popup, and the kit's banner and popups.
class PostcardUi : public postcards::StageUi {
public:
    explicit PostcardUi(PostcardController& controller);

    events::EventUiPaths Paths(const events::KitEvent& event) const override;
    bool OpenPromoPopup(events::KitEvent& event, events::PopupRequest request, bool animated = true) override;
    bool OpenPromoPopupOfType(events::KitEvent& event, PostcardPromoPopupType type, events::PopupRequest request,
                              bool animated = true);
    bool OpenStepRewardPopup(events::StageEvent& event, const events::StepRewards& rewards,
                             events::PopupRequest request) override;

private:
    std::shared_ptr<events::EventPopupScriptableData> LockedPopupArt(events::KitEvent& event) const override;
    bool AroundPopup(events::KitEvent& event, events::CommonPopupSettings& settings) override;
    bool OpenScreen(events::KitEvent& event, const ScreenRequest& request) override;
    void CloseScreen(events::EventWindow window) override;
    std::shared_ptr<Sprite> DefaultAppIcon() const override;

    // Held by reference, so the controller must outlive this object.
    PostcardController& _postcards;
};

}  // namespace vellicor::postcard

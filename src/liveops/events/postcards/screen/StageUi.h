#pragma once

#include "liveops/events/kit/stages/StageEvent.h"
#include "liveops/events/kit/ui/EventTypeUi.h"
#include "liveops/events/postcards/popups/AwardCrown.h"
#include "liveops/events/postcards/screen/PostcardScreenSettings.h"

namespace vellicor::postcards {

// The screens that both postcard types have: the tutorial of each levels mode, the popups of a step's rewards and of
// the win, and the colours of the game's own screens. A type adds its window; postcard/ui/PostcardUi.h is the example.
class StageUi : public events::EventTypeUi, public events::IStageScreens {
public:
    using EventTypeUi::EventTypeUi;

    static std::shared_ptr<events::StageEvent> FindEvent(uint32_t eventType, uint32_t eventId);  // may return null
    static StageUi& Of(const events::KitEvent& event) { return dynamic_cast<StageUi&>(EventTypeUi::Of(event)); }

    // Returns the rules that both types have, for a type to add its own to.
    static events::EventUiRules CommonRules(std::string colorPrefix);

    events::EventUiPaths Paths(const events::KitEvent& event) const override;

    bool OpenPopup(events::KitEvent& event, events::EventPopup popup, events::PopupRequest request) override;
    bool OpenFinishPopupWin(events::StageEvent& event, events::PopupRequest request, bool animated = true);
    bool OpenStepRewardPopup(events::StageEvent& event, const events::StepRewards& rewards,
                             events::PopupRequest request) override;

    std::shared_ptr<events::EventWinScreenData> GetWinScreenData(uint32_t eventId) override;
    std::shared_ptr<events::EventActionSheetData> GetActionSheetData(uint32_t eventId) override;

    // A type with leaderboards crowns its awards: with the first in the popup of the win, with the second in that of a step.
    virtual StagePlace PlaceOf(events::StageEvent& event, uint32_t stage) const { return {}; }
    virtual StagePlace PlaceOfReward(events::StageEvent& event, const events::StepRewards& rewards) const {
        return PlaceOf(event, rewards.Stage);
    }

protected:
    // An event whose time has run out opens only to show what the player has still to see.
    bool MayOpen(const events::KitEvent& event) const override;
    // Returns nothing if the package has no settings for the screen.
    std::optional<PostcardEventScreenSettings> ScreenSettings(events::KitEvent& event,
                                                              const ScreenRequest& request) const;

private:
    std::vector<events::SliderPage> StepPages(events::StageEvent& event, const events::StepRewards& rewards) const;
};

}  // namespace vellicor::postcards

#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "liveops/events/kit/lasting/ui/LastingUi.h"
#include "liveops/events/preparation/field/FieldSettings.h"

namespace vellicor::preparation {

class EventPreparationController;
class PreparationEvent;
struct EventPreparationScreenSettings;

// The screens of the preparation: its own screen, the popup of its win, and the kit's banner and popups.
//
// Everything that the screen needs is loaded and checked before it opens. A package that fails is deleted, so that the
// next tap on the banner downloads it again.
class PreparationUi : public events::LastingUi {
public:
    explicit PreparationUi(EventPreparationController& controller);

    static PreparationUi& Of(const events::KitEvent& event) {
        return static_cast<PreparationUi&>(LastingUi::Of(event));
    }

    bool OpenPopup(events::KitEvent& event, events::EventPopup popup, events::PopupRequest request) override;
    bool OpenFinishWinPopup(PreparationEvent& event, events::PopupRequest request);
    events::SortingOverride SortingOfPopups(events::KitEvent& event) override;
    std::shared_ptr<events::EventActionSheetData> GetActionSheetData(uint32_t eventId) override;

    // Returns the groups that hold the sprites of these items, or nothing if the resources are at fault.
    static std::optional<LoadedSpriteGroups> LoadSprites(PreparationEvent& event,
                                                         const EventPreparationItemsSettings& items,
                                                         const ItemIds& ids);

private:
    bool OpenScreen(events::KitEvent& event, const ScreenRequest& request) override;
    void CloseScreen(events::EventWindow window) override;
    bool IsOwnScreen(const ui::IWindowController& window) const override;
    std::shared_ptr<ui::UiSceneSettingsBase> LoadScreen(EventPreparationScreenSettings& settings) const;

    bool AroundPopup(events::KitEvent& event, events::CommonPopupSettings& settings) override;
    std::shared_ptr<events::EventPopupScriptableData> LockedPopupArt(events::KitEvent& event) const override;
    void CloseLockedPopupAtTheEnd(events::KitEvent& event, events::CommonPopupSettings& settings);
    std::vector<std::string> FillGradient(events::KitEvent& event,
                                          events::CommonPromoPopupWithGradientSettings& promo) const override;

    EventPreparationController& _preparation;
};

}  // namespace vellicor::preparation

/*
 * Fills popup nodes from the event that a type and an id name. Each component looks the event up
 * in EventInitialize and leaves its node as it is when there is none. The award and the icon are
 * set directly, while the scene picture loads the field and its sprites and places the items for a
 * chosen progress.
 */
#include "liveops/events/preparation/ui/PopupContents.h"

#include "liveops/events/preparation/PreparationEvent.h"
#include "liveops/events/preparation/screen/EventPreparationScreenHelper.h"
#include "liveops/events/preparation/ui/PreparationUi.h"

namespace vellicor::preparation {

void EventPreparationAwardsPopupContent::EventInitialize(uint32_t eventType, uint32_t eventId) {
    if (const auto event = PreparationUi::FindEvent(eventType, eventId)) {
        Ref(Get<events::AwardPicture>())->ShowAward(event->Awards().Id());
    }
}

void EventPreparationCurrencyIconSetter::EventInitialize(uint32_t eventType, uint32_t eventId) {
    if (const auto event = PreparationUi::FindEvent(eventType, eventId)) {
        events::ShowArt(Get<Image>(), PreparationUi::Of(*event).WidgetIcon(*event));
    }
}

// A fault is left for the screen to find, since deleting the package would take the popup's own art away.
void EventPreparationScenePicture::EventInitialize(uint32_t eventType, uint32_t eventId) {
    using Groups = EventPreparationSpritesGroupsSettings;
    constexpr events::EventPackageType Resources = events::EventPackageType::Resources;
    const auto event = std::dynamic_pointer_cast<PreparationEvent>(PreparationUi::FindEvent(eventType, eventId));
    if (!event || !event->IsCanShowFullUi()) return;
    const auto field =
        event->Load<EventPreparationFieldSettings>(Resources, event->GetResourcesData()->FieldSettingsPath);
    const auto groups = event->Load<Groups>(Resources, Groups::AssetName);
    if (std::string error; !field || !groups || !field->IsDataValid(error)) return;

    LoadedSpriteGroups sprites;
    for (const EventPreparationSpritesGroupSettings& group : groups->SpritesGroups) {
        // A group that fails to load is left out and the rest of the picture is still drawn,
        // whereas LoadSprites of PreparationUi refuses the whole set.
        if (auto loaded = event->Load<EventPreparationSpritesSettings>(Resources, group.Name))
            sprites.push_back(loaded);
    }
    const auto steps = EventPreparationScreenHelper::Of(*event);
    // The full range is one more than the last progress, so that 1 stands for the finished scene.
    // With a last progress of 29, 0.5 gives 15 and 1 gives 30.
    const double units =
        (_progress < 0 ? event->Progress() : Clamp01(_progress)) * (steps.Balance.LastProgress() + 1.0);
    _field->Init(*field, nullptr);
    _items->Configure(field->ItemsSettings, std::move(sprites),
                      steps.GetItemsIdsAt(static_cast<int>(std::round(units))));
}

}  // namespace vellicor::preparation

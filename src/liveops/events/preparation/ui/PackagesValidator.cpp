/*
 * Checks that the assets in an event's resources fit together, and reports the faults it finds.
 * The methods only answer; what happens to the package is up to the caller. HasGroupsForItems must
 * pass before GetGroupsNames is called with the same groups, which takes them by reference and so
 * cannot test for null.
 */
#include "liveops/events/preparation/ui/PackagesValidator.h"

#include <fmt/format.h>

#include "liveops/events/preparation/screen/EventPreparationScreenView.h"

namespace vellicor::preparation {

bool PackagesValidator::HasScreenView(const ui::UiSceneSettingsBase& scene) const {
    if (scene.GetView(ClassOf<EventPreparationScreenView>(), false, ui::JexoScreenOrientation::Portrait)) return true;
    _content.ReportInvalid(events::EventPackageType::Resources, "EventPreparationScreenView",
                           "event_preparation_screen_view_null");
    return false;
}

bool PackagesValidator::HasGroupsForItems(const EventPreparationItemsSettings& items,
                                          const EventPreparationSpritesGroupsSettings* groups) const {
    std::string error;
    if (!groups) {
        ReportNoGroups("sprites_groups_settings_is_null");
    } else if (!groups->IsDataValid(items.IdsOfItems(), error)) {
        _content.ReportInvalid(events::EventPackageType::Resources, groups->AssetName, error);
    }
    // Both tests are needed: without groups the error stays empty, and with them a message in
    // error is what marks the fault.
    return groups && error.empty();
}

std::optional<std::vector<std::string>> PackagesValidator::GetGroupsNames(
    const ItemIds& ids, const EventPreparationSpritesGroupsSettings& groups) const {
    auto names = groups.GetGroupsNames(ids);
    if (!names) ReportNoGroups("groups_names_for_ids_is_null");
    return names;
}

void PackagesValidator::ReportNoGroups(const char* error) const {
    _content.Report(events::EventPackageType::Resources, events::ExceptionReason::no_data,
                    EventPreparationSpritesGroupsSettings::AssetName,
                    fmt::format("event_id:{} error:{}", _eventId, error));
}

}  // namespace vellicor::preparation

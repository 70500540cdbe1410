#pragma once

#include <optional>
#include <string>
#include <vector>

#include "liveops/events/kit/lasting/LastingContent.h"
#include "liveops/events/preparation/field/FieldSettings.h"
#include "ui/windows/core/UiSceneSettingsBase.h"

namespace vellicor::preparation {

// The checks between the assets of an event's resources. Each reports what it finds, and leaves the package in place.
class PackagesValidator {
public:
    PackagesValidator(const events::LastingContent& content, uint32_t eventId) : _content(content), _eventId(eventId) {}

    bool HasScreenView(const ui::UiSceneSettingsBase& scene) const;
    bool HasGroupsForItems(const EventPreparationItemsSettings& items,
                           const EventPreparationSpritesGroupsSettings* groups) const;
    std::optional<std::vector<std::string>> GetGroupsNames(const ItemIds& ids,
                                                           const EventPreparationSpritesGroupsSettings& groups) const;

private:
    void ReportNoGroups(const char* error) const;

    const events::LastingContent& _content;
    uint32_t _eventId;
};

}  // namespace vellicor::preparation

/*
 * Finds a window's template by asking the settings of the current event, then those of its type,
 * and takes the first answer. The processor holds these settings and the two current ids; no
 * result is cached, so each lookup follows the latest SetCurrent, Add or Remove call. A view
 * controller that neither supplies is searched for in the asset's own lists.
 */
#include "liveops/events/ui/EventUiSettings.h"

#include "engine/drawing/Canvas.h"

namespace vellicor::events {

// Without an override the canvas keeps the order number it had, and Index is ignored.
void SortingOverride::ApplyTo(Canvas& canvas) const {
    canvas.SetOverrideSorting(IsOverride);
    if (IsOverride) canvas.SetSortingOrder(Index);
}

// ---- Whose windows are current ----

void EventsUiSceneSettingsProcessor::SetCurrent(uint32_t eventType, uint32_t eventId) {
    _currentEventType = eventType;
    _currentEventId = eventId;
}

void EventsUiSceneSettingsProcessor::AddSettingsSub(uint32_t eventType, Settings settings) {
    _subsSettings[eventType].SelfSettings = std::move(settings);
}

void EventsUiSceneSettingsProcessor::AddSettingsEvent(uint32_t eventType, uint32_t eventId, Settings settings) {
    // When an event arrives before its type, operator[] creates the type's entry with null
    // SelfSettings.
    _subsSettings[eventType].EventsSettings[eventId] = std::move(settings);
}

// The current ids stay as they are: if the removed event is current, Current() goes on with the
// type's settings alone.
void EventsUiSceneSettingsProcessor::RemoveSettingsEvent(uint32_t eventType, uint32_t eventId) {
    const auto type = _subsSettings.find(eventType);
    if (type != _subsSettings.end()) type->second.EventsSettings.erase(eventId);
}

std::vector<EventsUiSceneSettingsProcessor::Settings> EventsUiSceneSettingsProcessor::Current() const {
    const auto type = _subsSettings.find(_currentEventType);
    if (_currentEventType == 0 || type == _subsSettings.end()) return {};

    const auto& events = type->second.EventsSettings;
    const bool hasOwn = _currentEventId != 0 && events.contains(_currentEventId);
    // Say type 7 has settings, and of its events only 12 has its own. With 7 and 12 current the
    // list is event, type; with 7 and 13 the first slot is null and only the type's remain.
    // Dropping nulls lets AskCurrent dereference each entry.
    std::vector<Settings> current{hasOwn ? events.at(_currentEventId) : nullptr, type->second.SelfSettings};
    std::erase(current, nullptr);
    return current;
}

// ---- What the windows manager asks ----

std::shared_ptr<Template> EventCoreSettingsSceneScriptable::AskCurrent(
    const std::function<TemplatePointer(const UiSceneSettingsBase&)>& ask) const {
    if (!_processor) return nullptr;
    for (const auto& settings : _processor->Current()) {
        if (TemplatePointer found = ask(*settings)) return found;
    }
    return nullptr;
}

std::shared_ptr<Template> EventCoreSettingsSceneScriptable::GetViewController(const ClassInfo& type,
                                                                              bool isTablet) const {
    const TemplatePointer own =
        AskCurrent([&](const UiSceneSettingsBase& settings) { return settings.GetViewController(type, isTablet); });
    if (own || !_processor) return own;

    // Tablet templates go first so that they win: with A in VcsTablet and B, C in VcsPhone, a
    // tablet searches A, B, C and a phone B, C.
    Templates common = isTablet ? VcsTablet : Templates();
    common.insert(common.end(), VcsPhone.begin(), VcsPhone.end());
    const auto found = std::ranges::find_if(common, [&](const auto& each) { return ui::FindOnRoot(each.get(), type); });
    return found == common.end() ? nullptr : *found;
}

std::shared_ptr<Template> EventCoreSettingsSceneScriptable::GetTemplate(const ClassInfo& type, bool isTablet) const {
    return AskCurrent([&](const UiSceneSettingsBase& settings) { return settings.GetTemplate(type, isTablet); });
}

std::shared_ptr<Template> EventCoreSettingsSceneScriptable::GetView(const ClassInfo& type, bool isTablet,
                                                                    ui::JexoScreenOrientation orientation) const {
    return AskCurrent(
        [&](const UiSceneSettingsBase& settings) { return settings.GetView(type, isTablet, orientation); });
}

}  // namespace vellicor::events

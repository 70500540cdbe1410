/*
 * Finds an event by its ids, opens its screen, and gives the game's own screens its title and
 * colours. Opening by id, by placement or from a widget goes through TryOpenThroughOpener, which
 * hands callbacks to the event's opener; the one for the event's screen ends in the type's
 * OpenScreen. The pre-win path calls OpenScreen directly. On both paths MakeCurrent runs before
 * OpenScreen, so the shared UI already points at the right event. An id without an event gives
 * null, false or an empty string.
 */
#include "liveops/events/kit/ui/EventTypeUi.h"

#include <fmt/format.h>

#include "liveops/events/core/EventsController.h"
#include "liveops/events/core/SubControllerEventsProcessor.h"
#include "liveops/events/kit/KitController.h"
#include "liveops/events/ui/BindToEvent.h"

namespace vellicor::events {

// Null comes back at each step that fails: no events controller, no sub-controller for the type,
// one that is not a KitController, or an unknown id. The cast accepts null, so one check of its
// result covers the first three.
std::shared_ptr<KitEvent> EventTypeUi::FindEvent(uint32_t eventType, uint32_t eventId) {
    const EventsController* events = EventsController::Instance();
    const auto* type = dynamic_cast<KitController*>(events ? events->EventsProcessor().GetSub(eventType) : nullptr);
    return type ? type->FindKitEvent(eventId) : nullptr;
}

// The cast is to a reference, so it throws std::bad_cast if the controller's screens are not an
// EventTypeUi.
EventTypeUi& EventTypeUi::Of(const KitEvent& event) {
    return dynamic_cast<EventTypeUi&>(event.Controller().Screens());
}

SubControllerUi& EventTypeUi::Ui() const {
    return *_controller.Core().Ui;
}

// ---- Assets ----

std::shared_ptr<Template> EventTypeUi::BannerView(KitEvent& event) {
    if (!event.Package(EventPackageType::Banner)) return nullptr;
    const std::string path = Paths(event).Banner;
    if (path.empty()) {
        // The report does not end the call: the load below still runs, and its result is returned.
        event.Info().ReportFailure(_rules.BannerSource, ExceptionReason::invalid_value, "path",
                                   "path is null or empty");
    }
    return event.Load<Template>(EventPackageType::Banner, path);
}

// The default serves both when the asset is missing and when it loads without a sprite in it.
std::shared_ptr<Sprite> EventTypeUi::AppIcon(const KitEvent& event) const {
    const auto own = Resource<EventAppIconScriptableData>(event, &EventUiPaths::AppIcon);
    return own && own->AppIconForPopups ? own->AppIconForPopups : DefaultAppIcon();
}

// ---- The event's screen ----

bool EventTypeUi::OpenEventScreen(uint32_t eventId, const std::string& placement, bool) {
    const std::shared_ptr<KitEvent> event = _controller.FindKitEvent(eventId);
    return event && TryOpenEventScreen(*event, placement);
}

bool EventTypeUi::TryOpenEventScreen(KitEvent& event, const std::string& placement) {
    return TryOpenThroughOpener(event, placement, false);
}

bool EventTypeUi::TryOpenEventScreenFromWidget(KitEvent& event) {
    return TryOpenThroughOpener(event, _rules.Widgets.Placement, true);
}

// MayOpen is not asked here either, and the request leaves IsFromWinScreen false.
bool EventTypeUi::TryOpenEventScreenFromPreWin(KitEvent& event, Action onDone) {
    if (!event.IsCanShowFullUi()) return false;
    MakeCurrent(event);
    return OpenScreen(event, {.Placement = EnumName(OpenPlacement::ge_screen), .OnAnimationDone = std::move(onDone)});
}

bool EventTypeUi::TryOpenThroughOpener(KitEvent& event, const std::string& placement, bool isFromWinScreen) {
    if (!MayOpen(event)) return false;
    MakeCurrent(event);

    // The event's opener keeps these, and calls them only while the event lives.
    const auto openScreen = [this, &event, isFromWinScreen](const std::string& from) {
        // Set again because the opener may call this later, when another event may have become
        // current.
        MakeCurrent(event);
        return OpenScreen(event, {from, isFromWinScreen});
    };
    const auto openLoadingScreen = [this, &event](Action onClosed) {
        // This one goes on to the loading screen, so it holds the event itself instead of relying
        // on the opener's promise.
        const auto closed = [held = Shared(&event), onClosed = std::move(onClosed)] {
            held->Sounds().Click();
            Call(onClosed);
        };
        return Ui().ShowLoadingScreen(closed, event.Report().Meta());
    };
    return event.TryOpenScreen({.OpenEventScreen = openScreen,
                                .OpenLoadingScreen = openLoadingScreen,
                                .ShowAlertPopup = [this, &event](const auto& alert) { return ShowAlert(event, alert); },
                                .OpenStartScreen = [this] { OpenStartScreen(); }},
                               placement);
}

// ---- For the game's own screens ----

std::string EventTypeUi::GetEventTitle(uint32_t eventId) {
    const std::shared_ptr<KitEvent> event = _controller.FindKitEvent(eventId);
    return event && event->IsCanShowFullUi() ? PopupText(*event, _rules.Texts.Title) : std::string();
}

std::shared_ptr<EventActionSheetData> EventTypeUi::GetActionSheetData(uint32_t eventId) {
    const std::shared_ptr<KitEvent> event = _controller.FindKitEvent(eventId);
    if (!event || event->IsTerminated() || !event->IsCanShowFullUi()) return nullptr;

    auto sheet = std::make_shared<EventActionSheetData>();
    // Each entry refers to a field of the sheet, so the colours are written straight into it. If
    // one is missing, the half-filled sheet is dropped and the caller gets null.
    const bool isComplete = ReadColors(*event, "action sheet",
                                       {{"action_sheet_text", "text_default", sheet->TextDefault},
                                        {"action_sheet_text_disabled", "text_disabled", sheet->TextDisabled},
                                        {"action_sheet_background", "sheet_bg", sheet->SheetBackground},
                                        {"action_sheet_pressed", "bg_pressed", sheet->BackgroundPressed},
                                        {"action_sheet_separator", "separator", sheet->Separator}});
    return isComplete ? sheet : nullptr;
}

// Goes through the whole list even after a miss, so that one report can name all the gaps. With
// the prefix "um_sort_", the key "action_sheet_text" is looked up as "um_sort_action_sheet_text";
// if the theme lacks it, the list gets "text_default", the entry's own name.
std::vector<std::string> EventTypeUi::MissingColors(const KitEvent& event,
                                                    std::initializer_list<NeededColor> colors) const {
    const auto themes = ThemesOfEvent(event.Info().Id, event.EventId());
    std::vector<std::string> missing;
    for (const NeededColor& needed : colors) {
        const std::string key = _rules.ColorPrefix + needed.Key;
        if (const std::optional<Color> color = themes->FindColor(key)) {
            needed.Value = *color;
        } else {
            missing.push_back(*needed.Name ? needed.Name : key);
        }
    }
    return missing;
}

bool EventTypeUi::ReadColors(KitEvent& event, const std::string& what,
                             std::initializer_list<NeededColor> colors) const {
    const std::vector<std::string> missing = MissingColors(event, colors);
    if (missing.empty()) return true;
    // For an action sheet that lacks two colours the message reads "action sheet. has no values
    // for: text_default,separator".
    event.Report().PackageException(EventPackageType::Resources, ExceptionReason::no_data,
                                    fmt::format("{}. has no values for: {}", what, fmt::join(missing, ",")));
    return false;
}

}  // namespace vellicor::events

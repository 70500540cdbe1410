/*
 * Opens the event's screen and popups, and supplies them with art, texts and colours. OpenScreen
 * is the main path: LoadScreen gathers the assets into the settings, the balance is checked
 * against the field, the currency is spent, LoadSprites adds the sprites, and only then does the
 * window open. If LoadScreen or LoadSprites fails, the resources package is removed. Popups go
 * through the common code of LastingUi, except that the win popup is built here and the locked
 * popup gets its own art and closing rule.
 */
#include "liveops/events/preparation/ui/PreparationUi.h"

#include <fmt/format.h>

#include "core/screen/ScreenUtils.h"
#include "liveops/events/preparation/EventPreparationController.h"
#include "liveops/events/preparation/screen/EventPreparationScreenController.h"
#include "liveops/events/preparation/ui/PackagesValidator.h"
#include "liveops/events/ui/EventThemes.h"
#include "liveops/events/ui/popups/CommonFinishPopup.h"
#include "liveops/events/ui/popups/CommonGradualLaunchLockedPopup.h"

namespace vellicor::preparation {

namespace {

constexpr events::EventPackageType ResourcesPackage = events::EventPackageType::Resources;

events::EventUiRules MakePreparationUiRules() {
    // The common rules come first, and the lines below replace only what differs for this event.
    events::EventUiRules rules = events::LastingUi::CommonRules("um_event_preparation_");
    rules.Texts.Next = "tutorial_continue";
    rules.Texts.LoseText = "completed_time_is_up";
    rules.Texts.LoseTimer = "completed_title";
    rules.TextsFallBack = true;
    rules.NeedsHostColors = true;
    rules.Banner.LocksAfterFinishPopup = false;
    rules.Banner.LockedTapFallsBack = true;
    rules.Widgets.ReportsModifiers = true;
    rules.Widgets.ToEvent = rules.Widgets.PromoButton = "widget_button_text";
    rules.Widgets.PromoText = "promo_widget_description_2";
    return rules;
}

const events::EventUiRules& PreparationUiRules() {
    // Built on the first call and kept for the rest of the program, so the reference given to
    // LastingUi stays valid.
    static const events::EventUiRules rules = MakePreparationUiRules();
    return rules;
}

}  // namespace

PreparationUi::PreparationUi(EventPreparationController& controller)
    : LastingUi(controller, PreparationUiRules()), _preparation(controller) {}

// ---- The screen ----

bool PreparationUi::OpenScreen(events::KitEvent& opened, const ScreenRequest& request) {
    // The settings share this pointer, so the event object stays alive while they exist, even if
    // the event is removed meanwhile.
    const auto event = Shared(&opened.As<PreparationEvent>());
    ui::IWindowsManager* windows = Ui().GetWindowsManager();
    if (!windows || !event->IsLevelsValid()) return false;

    EventPreparationScreenSettings settings{.Event = event,
                                            .Placement = request.Placement,
                                            .ReturnToWinScreen = request.IsFromWinScreen,
                                            .Sorting = Ui().GetOverrideSettings(),
                                            .ParticlesSortingLayer = Ui().GetParticlesOverrideSettings()};
    // A null scene does not return here: items stays null, sprites stays without a value, and the
    // package is removed below.
    const std::shared_ptr<ui::UiSceneSettingsBase> scene = LoadScreen(settings);
    const EventPreparationItemsSettings* items = scene ? settings.Content.FieldSettings->ItemsSettings.get() : nullptr;
    // This exit comes before the currency is spent, and it skips the removal of the package below.
    if (items && !event->CheckBalanceFitsField(items->IdsOfItemsAndLighting())) return false;

    // Spent before the sprites are chosen, so that the current items are read afterwards. The
    // event may be gone after this call, hence the check that follows.
    event->SpendCurrency();
    if (event->IsRemoved()) return false;
    std::optional<LoadedSpriteGroups> sprites;
    if (items) {
        sprites =
            LoadSprites(*event, *items, EventPreparationScreenHelper::Of(*event).GetCurrentItemsWithSpritesIds(*items));
    }
    // Only a missing value is a fault, from LoadScreen or from LoadSprites. An empty list of
    // groups still opens the screen.
    if (!sprites) {
        event->Packages().RemovePackage(ResourcesPackage);
        return false;
    }

    settings.Content.ItemsSpritesSettings = std::move(*sprites);
    UseScene(*event, scene);
    return windows->Open<EventPreparationScreenController>(std::move(settings), false) != nullptr;
}

// Fills in the assets, and returns the scene with the screen's template. Returns null if any of them is at fault.
std::shared_ptr<ui::UiSceneSettingsBase> PreparationUi::LoadScreen(EventPreparationScreenSettings& settings) const {
    using WalletSettings = EventPreparationWalletAnimationSettings;
    using TabletSettings = EventPreparationFieldTabletSettings;
    PreparationEvent& event = *settings.Event;
    events::LastingContent& content = event.Content();
    const std::shared_ptr<EventPreparationData> paths = event.GetResourcesData();
    if (!paths) return nullptr;

    const auto scene = content.GetObject<ui::UiSceneSettingsBase>(ResourcesPackage, paths->UiSceneSettingsPath);
    // OpenFinishWinPopup loads its template again when it needs it. The popup assets are tested
    // here already, so that the screen does not open on a package that lacks them.
    const bool hasPopups = content.GetObject<events::CommonTutorialSliderPagesScriptable>(
                               ResourcesPackage, paths->TutorialsOf(event.Mode())) &&
                           content.GetObject<Template>(ResourcesPackage, paths->FinishContentWinPath);
    FieldContent& field = settings.Content;
    field.FieldSettings =
        content.GetObjectWithValidation<EventPreparationFieldSettings>(ResourcesPackage, paths->FieldSettingsPath);
    if (!scene || !hasPopups || !field.FieldSettings) return nullptr;
    if (!PackagesValidator(content, event.EventId()).HasScreenView(*scene)) return nullptr;

    const auto wallet = event.IsCurrencyMode()
                            ? event.Load<WalletSettings>(ResourcesPackage, paths->WalletAnimationSettingsPath)
                            : nullptr;
    // The wallet animation is optional: without its asset, or outside currency mode, default
    // settings take its place, so the pointer is not null.
    settings.WalletAnimationSettings = wallet ? wallet : std::make_shared<WalletSettings>();

    // The tablet layout is required only on a tablet, where its absence is a fault like that of
    // the other assets.
    if (!ScreenUtils::IsTablet()) return scene;
    field.FieldTabletSettings =
        content.GetObjectWithValidation<TabletSettings>(ResourcesPackage, TabletSettings::AssetName);
    return field.FieldTabletSettings ? scene : nullptr;
}

std::optional<LoadedSpriteGroups> PreparationUi::LoadSprites(PreparationEvent& event,
                                                             const EventPreparationItemsSettings& items,
                                                             const ItemIds& ids) {
    using Groups = EventPreparationSpritesGroupsSettings;
    events::LastingContent& content = event.Content();
    const PackagesValidator validator(content, event.EventId());
    const auto groups = content.GetObjectWithValidation<Groups>(ResourcesPackage, Groups::AssetName);
    // The groups are checked against all the items, though only those that ids need are loaded.
    // This must pass first, since groups is dereferenced on the next line.
    if (!validator.HasGroupsForItems(items, groups.get())) return std::nullopt;
    const std::optional<std::vector<std::string>> names = validator.GetGroupsNames(ids, *groups);
    if (!names) return std::nullopt;

    LoadedSpriteGroups sprites;
    for (const std::string& name : *names) {
        sprites.push_back(content.GetObjectWithValidation<EventPreparationSpritesSettings>(ResourcesPackage, name));
        // One group that fails to load or validate gives up the whole set, which makes OpenScreen
        // remove the package.
        if (!sprites.back()) return std::nullopt;
    }
    return sprites;
}

// The window asked for makes no difference, as the same screen controller is closed in any case.
void PreparationUi::CloseScreen(events::EventWindow) {
    Ui().CloseCommon<EventPreparationScreenController>(true);
}

bool PreparationUi::IsOwnScreen(const ui::IWindowController& window) const {
    return dynamic_cast<const EventPreparationScreenController*>(&window) != nullptr;
}

// ---- Popups ----

bool PreparationUi::OpenPopup(events::KitEvent& event, events::EventPopup popup, events::PopupRequest request) {
    // The win popup may open over the event's own screen and gives way only to another popup. The
    // other popups are refused while that screen is on top.
    if (popup == events::EventPopup::Win) {
        return OpenFinishWinPopup(event.As<PreparationEvent>(), std::move(request));
    }
    return !IsScreenOnTop() && LastingUi::OpenPopup(event, popup, std::move(request));
}

bool PreparationUi::OpenFinishWinPopup(PreparationEvent& event, events::PopupRequest request) {
    const std::shared_ptr<EventPreparationData> paths = event.GetResourcesData();
    if (!paths || IsPopupOnTop()) return false;
    auto popup = NewSettings<events::CommonFinishPopupSettings>(event, "", 0, std::move(request));
    popup.PopupContentTemplate = event.Content().GetObject<Template>(ResourcesPackage, paths->FinishContentWinPath);
    popup.LocalizedTitle = PopupText(event, "finish_title");
    popup.LocalizedText = PopupText(event, "finish_text");
    popup.LocalizedButton = PopupText(event, Rules().Texts.Ok);
    // Without its template the popup stays closed, and the caller gets false.
    return popup.PopupContentTemplate && Open<events::CommonFinishPopupVc>(event, std::move(popup), true);
}

events::SortingOverride PreparationUi::SortingOfPopups(events::KitEvent&) {
    const EventPreparationSettings& own = _preparation.Settings();
    // The event's own index wins when it is switched on. Otherwise the popups take the same
    // override that OpenScreen gives to the screen.
    return own.IsOverridePopupsSorting ? events::SortingOverride{true, own.PopupsSortingIndex}
                                       : Ui().GetOverrideSettings();
}

// Changes the settings in place. The promo popup passes through untouched and keeps its id.
bool PreparationUi::AroundPopup(events::KitEvent& event, events::CommonPopupSettings& settings) {
    if (settings.ScreenId == "g_locked_popup") {
        settings.Additions.clear();
        CloseLockedPopupAtTheEnd(event, settings);
    } else if (settings.ScreenId != "g_promo_popup") {
        settings.ScreenId.clear();  // the others go by the framework's own names
    }
    return true;
}

// Returns either complete art or null. Null comes back if the resources data, the condition, one
// of the four texts, the background or the content is missing, so the caller does not get a
// half-filled popup.
std::shared_ptr<events::EventPopupScriptableData> PreparationUi::LockedPopupArt(events::KitEvent& event) const {
    const std::shared_ptr<EventPreparationData> paths = event.As<PreparationEvent>().GetResourcesData();
    const events::EventTexts& texts = event.Texts();
    const std::string needed[] = {texts.Own(Rules().Texts.Title), texts.Own(Rules().Texts.Ok), texts.LockedPopupMask(),
                                  texts.LockedPopupProgressMask()};
    if (!paths || event.Gradual().Condition().ConditionId == 0 || std::ranges::count(needed, "") > 0) return nullptr;

    const auto background = event.Load<events::CommonPopupBackgroundScriptable>(
        ResourcesPackage, paths->GradualLaunchLockedPopupBackgroundSettingsPath);
    const auto art = std::make_shared<events::EventPopupScriptableData>();
    art->Content = event.Load<Template>(ResourcesPackage, paths->GradualLaunchLockedPopupContent);
    if (!background || !art->Content) return nullptr;
    art->Background = background->BackgroundSettings;
    art->ButtonShadowKey = Rules().ColorPrefix + "locked_popup_button_shadow";
    return art;
}

// Closes the locked popup once the event finishes, by listening to its state from opening to
// closing. The callbacks already in the settings are kept: each is moved into the new one, which
// calls it.
void PreparationUi::CloseLockedPopupAtTheEnd(events::KitEvent& event, events::CommonPopupSettings& settings) {
    // Both callbacks hold the event, so it lives at least as long as they do.
    const auto held = Shared(&event);
    settings.OnOpen = [this, held, onOpen = std::move(settings.OnOpen)] {
        Call(onOpen);
        // The listener takes a plain pointer: a shared one, stored in the event's own
        // EventStateChanged, would make the event keep itself alive.
        held->EventStateChanged.AddCall(this, [this, event = held.get()] {
            if (event->IsFinished()) Ui().CloseCommon<events::CommonGradualLaunchLockedPopupVc>(true);
        });
    };
    settings.OnClosed = [this, held, onClosed = std::move(settings.OnClosed)] {
        // Stops listening before the earlier handler runs, so that a state change made there does
        // not try to close the popup again.
        held->EventStateChanged.RemoveAll(this);
        Call(onClosed);
    };
}

// ---- Colours ----

std::vector<std::string> PreparationUi::FillGradient(events::KitEvent& event,
                                                     events::CommonPromoPopupWithGradientSettings& promo) const {
    const auto paths = event.As<PreparationEvent>().GetResourcesData();
    const auto themes = events::ThemesOfEvent(event.Info().Id, event.EventId());
    std::vector<std::string> missing;
    for (const auto& [position, key] : paths->PromoPopupGradientSettings.GradientPoints) {
        // A missing colour keeps its point, drawn as Clear, and is returned by its index: if one
        // point has been added before it, its name is gradient_color_1.
        const std::optional<Color> color = themes->FindColor(key);
        if (!color) missing.push_back(fmt::format("gradient_color_{}", promo.GradientPoints.size()));
        promo.GradientPoints.push_back({position, color.value_or(Clear)});
    }
    promo.GradientAngle = paths->PromoPopupGradientSettings.Angle;
    promo.Additions.clear();
    return missing;
}

std::shared_ptr<events::EventActionSheetData> PreparationUi::GetActionSheetData(uint32_t eventId) {
    const std::shared_ptr<PreparationEvent> event = _preparation.GetEvent(eventId);
    if (!event || !event->NeedCustomActionSheet()) return nullptr;
    const auto sheet = std::make_shared<events::EventActionSheetData>();
    // The colours are written straight into the sheet, so some may be filled in when another is
    // missing. The whole sheet is then dropped, and the caller gets null as for an event without a
    // custom one.
    const bool isComplete = ReadHostColors(*event, {{"action_sheet_text", "", sheet->TextDefault},
                                                    {"action_sheet_text_disabled", "", sheet->TextDisabled},
                                                    {"action_sheet_background", "", sheet->SheetBackground},
                                                    {"action_sheet_pressed", "", sheet->BackgroundPressed},
                                                    {"action_sheet_separator", "", sheet->Separator}});
    return isComplete ? sheet : nullptr;
}

}  // namespace vellicor::preparation

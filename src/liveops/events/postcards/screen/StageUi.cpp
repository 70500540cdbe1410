/*
 * Collects what the popups and screens of a stage event need from its bundle, texts and themes,
 * and passes it to the shared EventTypeUi code that opens them. A type starts from CommonRules and
 * adds its own. The bundle may be missing, so the methods here that read it check it first and
 * then leave paths unset or return nullopt, false or null. Callers have to treat these results as
 * a normal answer.
 */
#include "liveops/events/postcards/screen/StageUi.h"

#include "liveops/events/kit/KitController.h"
#include "liveops/events/postcards/popups/PostcardPopupContents.h"
#include "liveops/events/ui/popups/CommonFinishPopup.h"

namespace vellicor::postcards {

using events::EventPackageType;
using events::KitEvent;
using events::PopupRequest;
using events::StageEvent;

// The cast makes null of an event of another class as well, so a result that is not null can be
// used as a StageEvent without a further check.
std::shared_ptr<StageEvent> StageUi::FindEvent(uint32_t eventType, uint32_t eventId) {
    return std::dynamic_pointer_cast<StageEvent>(EventTypeUi::FindEvent(eventType, eventId));
}

// Returns a fresh value on each call, so what one type changes in its rules does not reach the
// other. The texts are keys, not the words shown.
events::EventUiRules StageUi::CommonRules(std::string colorPrefix) {
    events::EventUiRules rules{.ColorPrefix = std::move(colorPrefix)};
    rules.Texts.TutorialNext = "tutorial_button_next";
    rules.Texts.TutorialOk = "tutorial_button_ok";
    rules.Texts.RewardTitle = "reward_title";
    rules.Texts.RewardNext = "reward_button_next";
    rules.Texts.RewardOk = "reward_button_ok";
    rules.Texts.LoseTitle = "finish_lose_title";
    rules.Texts.LoseText = "finish_lose_text";
    rules.Texts.LoseOk = "finish_lose_button_ok";
    rules.GetMore = {.ScreenId = "g_event_need_more_currency", .Placement = "ge_screen", .ReportsBackKey = true};
    return rules;
}

// What the event cannot supply keeps the default of EventUiPaths. The banner does not depend on
// the bundle, so an event without a bundle can still have one.
events::EventUiPaths StageUi::Paths(const KitEvent& event) const {
    const auto& own = event.As<StageEvent>();
    events::EventUiPaths paths;
    if (own.Banner()) paths.Banner = own.Banner()->GetBannerPath();
    if (const auto& bundle = own.StageBundle()) {
        // The two levels modes have tutorials of their own, so the path depends on the event's
        // mode and not on the bundle alone.
        paths.Tutorials = own.IsThroughProgress() ? bundle->TutorialsPathThroughProgress : bundle->TutorialsPath;
        paths.Rewards = bundle->RewardsPath;
        paths.LoseContent = bundle->FinishContentLosePath;
        paths.GetMoreContent = bundle->GetMorePopupDataPath;
        paths.AppIcon = bundle->UseCustomPopupIconFromBundle ? bundle->AppIconScriptableDataPath : "";
        paths.WalletArt = bundle->WalletWidgetDataPath;
        paths.EnableRewardedForWallet = bundle->EnableRewardedForWalletWidget;
    }
    return paths;
}

// ---- The event's screen ----

bool StageUi::MayOpen(const KitEvent& event) const {
    const auto& own = event.As<StageEvent>();
    const events::UnwatchedStep& step = own.Progress().Unwatched();
    // Only a timeout with nothing left to show keeps the screen shut. A timeout with an unwatched
    // award or reward opens it, and so does any other finish reason, even with an empty step.
    return own.Meta().FinishReason != events::FinishReason::Timeout || step.Award || !step.Rewards.empty();
}

std::optional<PostcardEventScreenSettings> StageUi::ScreenSettings(KitEvent& event,
                                                                   const ScreenRequest& request) const {
    auto& own = event.As<StageEvent>();
    // The path of the settings is read from the bundle, so this check has to come before the load.
    if (!own.StageBundle()) return std::nullopt;
    auto created = own.Load<PostcardEventScreenCreateSettings>(EventPackageType::Resources,
                                                               own.StageBundle()->EventScreenSettingsPath);
    if (!created) return std::nullopt;
    // The settings share ownership of the event, so it lives at least as long as they do.
    return PostcardEventScreenSettings{.Ev = Shared(&own),
                                       .EventScreenSettings = std::move(created),
                                       .Placement = request.Placement,
                                       .WithFade = own.Settings().UseOpenFade,
                                       .IsFromWinScreen = request.IsFromWinScreen,
                                       .Sorting = Ui().GetOverrideSettings()};
}

// ---- Popups ----

bool StageUi::OpenPopup(KitEvent& event, events::EventPopup popup, PopupRequest request) {
    // Only the win is built here, because its content comes from the stage bundle; the other
    // popups go to the base class. The request is moved on in just one of the two branches.
    if (popup != events::EventPopup::Win) return EventTypeUi::OpenPopup(event, popup, std::move(request));
    return OpenFinishPopupWin(event.As<StageEvent>(), std::move(request));
}

// Returns false with nothing opened if the full UI can't be shown, the bundle is missing or the
// content template does not load. A caller that waits for the popup to close must check the
// result.
bool StageUi::OpenFinishPopupWin(StageEvent& event, PopupRequest request, bool animated) {
    if (!event.IsCanShowFullUi() || !event.StageBundle()) return false;
    auto settings = NewSettings<events::CommonFinishPopupSettings>(event, "g_event_win", Rules().Sorting.Finish,
                                                                   std::move(request));
    settings.PopupContentTemplate =
        event.Load<Template>(EventPackageType::Resources, event.StageBundle()->FinishContentWinPath);
    // The win's texts are set here, while those of the lost finish are keys in CommonRules. A new
    // key for the win belongs in this method.
    settings.LocalizedTitle = event.Texts().Own("finish_win_title");
    settings.LocalizedText = event.Texts().Own("finish_win_text");
    settings.LocalizedButton = event.Texts().Own("finish_win_button_ok");
    // The template is tested first, so Open is not called for a popup without content.
    return settings.PopupContentTemplate && Open<events::CommonFinishPopupVc>(event, std::move(settings), animated);
}

bool StageUi::OpenStepRewardPopup(StageEvent& event, const events::StepRewards& rewards, PopupRequest request) {
    // The pages are built only after the check, so no award data is made for a popup that can't be
    // shown.
    return event.IsCanShowFullUi() && OpenRewardPopup(event, StepPages(event, rewards), std::move(request));
}

// Without an award the std::any stays empty, and the pages are made from the rewards alone. With
// one, the place comes from the virtual PlaceOfReward, which by default goes by the step's stage
// through PlaceOf and yields an empty StagePlace.
std::vector<events::SliderPage> StageUi::StepPages(StageEvent& event, const events::StepRewards& rewards) const {
    std::any award;
    if (rewards.AwardId) award = PostcardAwardPageData{*rewards.AwardId, PlaceOfReward(event, rewards)};
    return PagesOfRewards(event, rewards.Rewards, std::move(award));
}

// ---- For the game's own screens ----

std::shared_ptr<events::EventWinScreenData> StageUi::GetWinScreenData(uint32_t eventId) {
    const std::shared_ptr<KitEvent> event = Controller().FindKitEvent(eventId);
    // The lookup goes by id alone and does not ask for a StageEvent. An event that is terminated
    // or can't show its full UI counts as not found.
    if (!event || event->IsTerminated() || !event->IsCanShowFullUi()) return nullptr;
    auto colors = std::make_shared<events::EventWinScreenData>();
    colors->ThemesAccess = events::ThemesOfEvent(event->Info().Id, eventId);
    const bool isComplete = ReadColors(*event, "win screen",
                                       {{"winscreen_gradient_top", "gradient_top", colors->GradientTop},
                                        {"winscreen_gradient_center", "gradient_center", colors->GradientCenter},
                                        {"winscreen_gradient_bottom", "gradient_bottom", colors->GradientBottom},
                                        {"winscreen_overlay_top", "overlay_top", colors->OverlayTop},
                                        {"winscreen_overlay_bottom", "overlay_bottom", colors->OverlayBottom},
                                        {"winscreen_shadow", "shadow", colors->Shadow},
                                        {"winscreen_button", "button_fill", colors->ButtonFill}});
    // The colours are handed out all together or not at all, so a win screen does not get a
    // half-filled set.
    return isComplete ? colors : nullptr;
}

std::shared_ptr<events::EventActionSheetData> StageUi::GetActionSheetData(uint32_t eventId) {
    const std::shared_ptr<StageEvent> event = FindEvent(Controller().Info().Id, eventId);
    // The event and its bundle are tested before the flag is read. Null covers a missing event, a
    // missing bundle and a bundle that does not ask for its own sheet.
    const bool hasOwn = event && event->StageBundle() && event->StageBundle()->UseCustomActionSheet;
    return hasOwn ? EventTypeUi::GetActionSheetData(eventId) : nullptr;
}

}  // namespace vellicor::postcards

/*
 * Opens and closes the postcard event's window and popups on top of the shared StageUi. The fixed
 * rules are built once and passed to the base, while the asset paths and the promo popup's type
 * come from the event's bundle at the time of each call. The opening methods return false when
 * something they need is absent, such as the bundle, the windows manager or a content template.
 */
#include "liveops/events/postcard/ui/PostcardUi.h"

#include "liveops/events/postcard/PostcardController.h"
#include "liveops/events/postcard/ui/PostcardEventScreenVc.h"
#include "liveops/events/ui/popups/CommonPromoPopups.h"

namespace vellicor::postcard {

namespace {

events::EventUiRules MakePostcardUiRules() {
    // Starts from the common rules, so whatever isn't assigned below keeps the value that StageUi
    // gives it.
    events::EventUiRules rules = postcards::StageUi::CommonRules("um_ev_postcard_");
    rules.Sorting = {.Alert = 1, .Tutorial = 1, .Finish = 1, .Reward = 1, .GetMore = 2, .Promo = 1, .Locked = 2};
    rules.Banner = {.LocksAfterFinishPopup = false, .LockedTapFallsBack = true};
    rules.Widgets.CardSetup = events::EventUiRules::WidgetRules::Setup::FirstOfMode;
    rules.Widgets.ReportsModifiers = true;
    rules.Widgets.ToEvent = rules.Widgets.PromoButton = "to_event";
    rules.Widgets.PromoTitle = "title";
    return rules;
}

// The constructor passes this to its base, before any member exists. A function static is ready by
// then and outlives the PostcardUi.
const events::EventUiRules& PostcardUiRules() {
    static const events::EventUiRules rules = MakePostcardUiRules();
    return rules;
}

}  // namespace

PostcardUi::PostcardUi(PostcardController& controller)
    : StageUi(controller, PostcardUiRules()), _postcards(controller) {}

events::EventUiPaths PostcardUi::Paths(const events::KitEvent& event) const {
    events::EventUiPaths paths = StageUi::Paths(event);
    // Without a bundle the base's paths are returned as they are. With one, even an empty path
    // replaces the base's value.
    if (const auto bundle = event.As<PostcardEvent>().Bundle()) {
        paths.LockedPopup = bundle->GradualLaunchLockedPopupContent;
        paths.LockedBackground = bundle->GradualLaunchLockedPopupBackgroundSettingsPath;
        paths.ProgressFrame = bundle->WinScreenWidgetBasePath;
        paths.ProgressCard = bundle->WinScreenWidgetContentPath;
        paths.ProgressArt = paths.PromoArt = bundle->WinScreenPromoWidgetScriptablePath;
    }
    return paths;
}

std::shared_ptr<Sprite> PostcardUi::DefaultAppIcon() const {
    return _postcards.Settings().AppIconForPopups;
}

bool PostcardUi::OpenScreen(events::KitEvent& event, const ScreenRequest& request) {
    ui::IWindowsManager* windows = Ui().GetWindowsManager();
    const std::optional<postcards::PostcardEventScreenSettings> settings = ScreenSettings(event, request);
    // The conditions are checked from left to right, so the settings are dereferenced only if
    // ScreenSettings gave them.
    return windows && settings && windows->Open<PostcardEventScreenVc>(*settings, false);
}

// The window argument is ignored: whichever one is asked for, both the event screen and the common
// reward popup are closed.
void PostcardUi::CloseScreen(events::EventWindow) {
    Ui().CloseCommon<PostcardEventScreenVc>(true);
    Ui().CloseCommon<events::CommonRewardPopupVc>(true);
}

// The lock is not explained without a background, a condition or words for it.
std::shared_ptr<events::EventPopupScriptableData> PostcardUi::LockedPopupArt(events::KitEvent& event) const {
    const auto background =
        Resource<events::CommonPopupBackgroundScriptable>(event, &events::EventUiPaths::LockedBackground);
    return background ? StageUi::LockedPopupArt(event) : nullptr;
}

bool PostcardUi::AroundPopup(events::KitEvent& event, events::CommonPopupSettings& settings) {
    // Other popups pass unchecked. The locked one needs a condition with a nonzero id and both of
    // its texts.
    if (settings.ScreenId != "g_locked_popup") return true;
    return event.Gradual().Condition().ConditionId != 0 && !event.Texts().LockedPopupMask().empty() &&
           !event.Texts().LockedPopupProgressMask().empty();
}

bool PostcardUi::OpenStepRewardPopup(events::StageEvent& event, const events::StepRewards& rewards,
                                     events::PopupRequest request) {
    // The win sound follows only a popup that has really opened, so a refused request stays
    // silent.
    if (!StageUi::OpenStepRewardPopup(event, rewards, std::move(request))) return false;
    event.Sounds().Play(PostcardCommonSoundPlacement::event_postcard_win);
    return true;
}

bool PostcardUi::OpenPromoPopup(events::KitEvent& event, events::PopupRequest request, bool animated) {
    const auto bundle = event.As<PostcardEvent>().Bundle();
    return bundle && OpenPromoPopupOfType(event, bundle->PromoPopupType, std::move(request), animated);
}

bool PostcardUi::OpenPromoPopupOfType(events::KitEvent& event, PostcardPromoPopupType type,
                                      events::PopupRequest request, bool animated) {
    using enum PostcardPromoPopupType;
    // Looked up again although OpenPromoPopup has just done so, since this method is public and
    // can be called directly with a type.
    const auto bundle = event.As<PostcardEvent>().Bundle();
    if (!bundle || !event.IsCanShowFullUi() || type == None) return false;
    // The type answers two separate questions. WithGradient, for example, loads
    // PromoWithGradientContentPath and shows no close button, while DefaultWithCloseButton loads
    // PromoContentPath and shows one.
    const bool hasGradient = type == WithGradient || type == WithGradientAndCloseButton;
    const std::string& path = hasGradient ? bundle->PromoWithGradientContentPath : bundle->PromoContentPath;

    // The gradient settings serve both kinds of popup. The plain one below is opened with just
    // their CommonPromoPopupSettings part.
    events::CommonPromoPopupWithGradientSettings settings{PromoSettings(event, std::move(request))};
    settings.PopupContentTemplate = event.Load<Template>(events::EventPackageType::Resources, path);
    settings.NeedCloseButton = type == DefaultWithCloseButton || type == WithGradientAndCloseButton;
    if (!settings.PopupContentTemplate) return false;
    if (!hasGradient)
        return Open<events::CommonPromoPopupVc, events::CommonPromoPopupSettings>(event, settings, animated);

    // The gradient popup goes without the timer settings that PromoSettings may have filled in.
    settings.TimerSettings.reset();
    const bool hasColors = ReadColors(event, "promo popup",
                                      {{"promopopup_gradient_top", "gradient_top", settings.GradientColorTop},
                                       {"promopopup_gradient_bottom", "gradient_bottom", settings.GradientColorBottom},
                                       {"promopopup_button_shadow", "button_shadow", settings.ButtonShadowColor}});
    // The colors are taken all together or not at all: if they can't be read, all three become
    // Clear, so that none is left over from a partial read.
    if (!hasColors) settings.GradientColorTop = settings.GradientColorBottom = settings.ButtonShadowColor = Clear;
    return Open<events::CommonPromoPopupWithGradientVc>(event, std::move(settings), animated);
}

}  // namespace vellicor::postcard

/*
 * Turns what an event's downloaded content names into paths, icons, promo popups and win screen
 * colours. Most of it starts from LastingResourcesOf, which may give null, and then returns
 * something empty, null or false. OpenPromoPopup chooses between the gradient and the plain look;
 * both go through FillPromo for their shared settings. Colours are read with MissingColors, and
 * what is missing is reported as a fault of the resources package. The checks of the top window
 * keep a popup from opening over another one.
 */
#include "liveops/events/kit/lasting/ui/LastingUi.h"

#include <fmt/format.h>

#include "liveops/events/ui/EventThemes.h"
#include "liveops/events/ui/popups/CommonAvatarPopups.h"
#include "liveops/events/ui/popups/CommonFinishPopup.h"

namespace vellicor::events {

namespace {

// The returned pointer does not own the data, so use it at once and do not store it. It is null if
// the content has no resources data.
const LastingResourcesData* LastingResourcesOf(const KitEvent& event) {
    return event.As<LastingEvent>().Content().GetResourcesData().get();
}

void ReportThemeFault(KitEvent& event, const std::string& error) {
    event.Info().ReportFailure("package_" + EnumName(EventPackageType::Resources), ExceptionReason::invalid_value,
                               "CommonEventThemesProviderSimpleScriptableStrings",
                               fmt::format("event_id:{}. error: {}", event.EventId(), error));
}

// Matches derived windows too. A null window gives false, because a dynamic_cast of null is null,
// so callers may pass the top window unchecked.
template <class... Windows>
bool IsAnyOf(const ui::IWindowController* window) {
    return (dynamic_cast<const Windows*>(window) || ...);
}

}  // namespace

EventUiRules LastingUi::CommonRules(std::string colorPrefix) {
    using enum EventUiRules::WidgetRules::Setup;
    return {
        .ColorPrefix = std::move(colorPrefix),
        .Sorting = {.Locked = 1, .LockedTakesAddition = false},
        .Banner = {.TakesTapsWhenOver = true, .ReportsTapFirst = true},
        .Widgets = {.CardSetup = LastOfMode, .WalletSetup = LastOfMode, .Placement = "widget", .PromoTitle = "title"}};
}

// ---- Assets ----

EventUiPaths LastingUi::Paths(const KitEvent& event) const {
    const auto& lasting = event.As<LastingEvent>();
    EventUiPaths paths;
    // Banner and resources are looked up separately because they arrive in separate packages. With
    // only the banner there, its two paths are set and the others keep their defaults.
    if (const auto& banner = lasting.Content().GetBannerData()) {
        paths.Banner = banner->GetBannerPath();
        paths.BannerArt = banner->ArtPath;
    }
    if (const LastingResourcesData* resources = LastingResourcesOf(event)) {
        paths.Tutorials = resources->TutorialsOf(lasting.Mode());
        paths.LoseContent = resources->FinishContentLosePath;
        // The path counts only with its switch on; otherwise it stays empty even if the resources
        // name an icon.
        paths.AppIcon = resources->UseCustomPopupIconFromBundle ? resources->AppIconScriptablePath : "";
        paths.ProgressFrame = resources->WinScreenWidgetBasePath;
        paths.ProgressCard = resources->WinScreenWidgetContentPath;
        paths.PromoArt = resources->WinScreenPromoWidgetScriptablePath;
        paths.WalletArt = resources->WidgetIconScriptablePath;
        paths.EnableRewardedForWallet = resources->EnableRewardedForWalletWidget;
    }
    return paths;
}

std::shared_ptr<Sprite> LastingUi::WidgetIcon(const KitEvent& event) const {
    const LastingResourcesData* resources = LastingResourcesOf(event);
    if (!resources) return nullptr;
    const auto art =
        event.Load<EventArtScriptableData>(EventPackageType::Resources, resources->WidgetIconScriptablePath);
    // The picture goes before the currency icon. If the art has neither, the result is null, just
    // as when the art does not load.
    return !art ? nullptr : art->Picture ? art->Picture : art->CurrencyIcon;
}

// ---- The event's screen ----

bool LastingUi::OpenEventScreen(uint32_t eventId, const std::string& placement, bool isBackToWinScreen) {
    const std::shared_ptr<KitEvent> event = Controller().FindKitEvent(eventId);
    return event && TryOpenThroughOpener(*event, placement, isBackToWinScreen);
}

void LastingUi::UseScene(const KitEvent& event, std::shared_ptr<ui::UiSceneSettingsBase> scene) const {
    Ui().AddSceneSettingsEvent(event.Info().Id, event.EventId(), std::move(scene));
    MakeCurrent(event);
}

bool LastingUi::IsScreenOnTop() const {
    const ui::IWindowsManager* windows = Ui().GetWindowsManager();
    // A missing window manager and an empty window stack both count as no screen on top.
    return windows && windows->GetTop() && IsOwnScreen(*windows->GetTop());
}

bool LastingUi::IsPopupOnTop() const {
    const ui::IWindowsManager* windows = Ui().GetWindowsManager();
    return windows && IsAnyOf<CommonPagedPopup, CommonFinishPopupVc, CommonPromoPopupBase, CommonAvatarPopupBase>(
                          windows->GetTop());
}

// ---- Popups ----

bool LastingUi::TryShowPopup(Action onPopupClosed) {
    // Both checks must come first, since the controller's call opens the popup itself.
    return !IsScreenOnTop() && !IsPopupOnTop() && Controller().TryShowPopup(onPopupClosed);
}

bool LastingUi::OpenPromoPopup(KitEvent& event, PopupRequest request, bool animated) {
    const LastingResourcesData* resources = LastingResourcesOf(event);
    if (!resources || IsPopupOnTop()) return false;
    // The gradient look wins if the resources offer both.
    if (resources->HasGradientPromo()) return OpenGradientPromo(event, std::move(request), animated);
    if (!resources->HasPlainPromo()) return false;

    CommonPromoPopupSettings promo;
    FillPromo(event, promo, std::move(request));
    promo.PopupContentTemplate = event.Load<Template>(EventPackageType::Resources, resources->PromoContentPath);
    // The plain promo is nothing without its content, so a template that fails to load means false
    // and no window.
    return promo.PopupContentTemplate && Open<CommonPromoPopupVc>(event, std::move(promo), animated);
}

// The caller must have checked that the resources exist, as they are dereferenced here. The
// assignment replaces all the shared settings, so whatever a look changes in them has to be set
// after this call. For the gradient look it leaves the gradient's own fields alone.
void LastingUi::FillPromo(KitEvent& event, CommonPromoPopupSettings& promo, PopupRequest request) {
    promo = PromoSettings(event, std::move(request));
    const PromoPopupType type = LastingResourcesOf(event)->PromoPopupType;
    promo.NeedCloseButton =
        type == PromoPopupType::DefaultWithCloseButton || type == PromoPopupType::WithGradientAndCloseButton;
    // The click is the first step of the onboarding, and the screen the second.
    promo.OnPlayPressed = [held = Shared(&event), openScreen = std::move(promo.OnPlayPressed)] {
        // The closure holds the event, so it is still there when the player taps, however long the
        // popup stays open.
        held->Onboarding().On(OnboardingTrigger::PromoPopupClick);
        openScreen();
    };
}

bool LastingUi::OpenGradientPromo(KitEvent& event, PopupRequest request, bool animated) {
    constexpr EventPackageType Resources = EventPackageType::Resources;
    const LastingResourcesData& resources = *LastingResourcesOf(event);
    CommonPromoPopupWithGradientSettings promo;
    FillPromo(event, promo, std::move(request));
    // Has to follow FillPromo, which would otherwise bring the timer back with the shared
    // settings.
    promo.TimerSettings.reset();
    // Unlike in the plain look, a content or background that fails to load does not stop the popup
    // from opening.
    if (resources.GradientHasContent()) {
        promo.PopupContentTemplate = event.Load<Template>(Resources, resources.PromoWithGradientContentPath);
    }
    if (resources.GradientHasBackground()) {
        promo.PopupBackgroundTemplate = event.Load<Template>(Resources, resources.PromoWithGradientBackgroundPath);
    }

    // MissingColors writes the colours it finds into the promo and returns the names of the
    // others. FillGradient comes after it because it works with these three colours, and its own
    // missing names join the same report.
    std::vector<std::string> missing =
        MissingColors(event, {{"promopopup_gradient_top", "gradient_top", promo.GradientColorTop},
                              {"promopopup_gradient_bottom", "gradient_bottom", promo.GradientColorBottom},
                              {"promopopup_button_shadow", "button_shadow", promo.ButtonShadowColor}});
    std::ranges::move(FillGradient(event, promo), std::back_inserter(missing));
    // The colours are all or nothing: if just the button shadow is missing, the top and bottom
    // colours are cleared too and the gradient points are dropped. The popup still opens.
    if (!missing.empty()) {
        ReportThemeFault(event, fmt::format("promo popup. has no values for: {}", fmt::join(missing, ",")));
        promo.GradientColorTop = promo.GradientColorBottom = promo.ButtonShadowColor = Clear;
        promo.GradientPoints = {};
    }
    return Open<CommonPromoPopupWithGradientVc>(event, std::move(promo), animated);
}

// ---- Colours ----

std::shared_ptr<EventWinScreenData> LastingUi::GetWinScreenData(uint32_t eventId) {
    const std::shared_ptr<KitEvent> event = Controller().FindKitEvent(eventId);
    if (!event || !LastingResourcesOf(*event)) return nullptr;
    auto colors = std::make_shared<EventWinScreenData>();
    colors->ThemesAccess = ThemesOfEvent(event->Info().Id, eventId);
    const bool isUsable = ReadHostColors(*event, {{"win_screen_gradient_top", "", colors->GradientTop},
                                                  {"win_screen_gradient_center", "", colors->GradientCenter},
                                                  {"win_screen_gradient_bottom", "", colors->GradientBottom},
                                                  {"win_screen_overlay_top", "", colors->OverlayTop},
                                                  {"win_screen_overlay_bottom", "", colors->OverlayBottom},
                                                  {"win_screen_button", "", colors->ButtonFill},
                                                  {"win_screen_shadow", "", colors->Shadow}});
    // Null tells the caller that a colour this type insists on is missing, so a half-filled set is
    // not handed out.
    return isUsable ? colors : nullptr;
}

bool LastingUi::ReadHostColors(KitEvent& event, std::initializer_list<NeededColor> colors) const {
    // Runs before the rule is looked at, because it also fills in the colours that exist; types
    // that do not insist on them need that as well.
    const std::vector<std::string> missing = MissingColors(event, colors);
    if (missing.empty() || !Rules().NeedsHostColors) return true;
    // The list ends with a comma too: missing a and b are reported as "a,b,".
    ReportThemeFault(event, fmt::format("{},", fmt::join(missing, ",")));
    return false;
}

}  // namespace vellicor::events

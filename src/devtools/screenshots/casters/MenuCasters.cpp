/*
 * Builds, for the menu screens, the ordered lists of steps from which pictures are taken. A step
 * pairs a picture name or NoPicture with a wait and often an action, and ToActions() turns the
 * list into what the base class receives. The small Cast functions put one window, popup or state
 * on screen, through the staging helpers, the project's controllers and scene lookups. Steps share
 * the open windows and the current level, so one often starts from what the last left behind;
 * before reordering a list, check which step closes what.
 */
#include "devtools/screenshots/casters/MenuCasters.h"

#include <stdexcept>

#include "app/popups/NoInternetPopupController.h"
#include "app/popups/SomethingWrongPopup.h"
#include "core/di/ProjectContext.h"
#include "devtools/screenshots/Staging.h"
#include "engine/Scenes.h"
#include "engine/ui/Button.h"
#include "game/board/GameField.h"
#include "levels/model/MainModel.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/DailyChallengeUiController.h"
#include "liveops/daily/ui/DailyChallengeCupWindow.h"
#include "savedata/sync/cloud/CloudUtils.h"
#include "screens/main/TodaysGoalsMainScreenWidgetController.h"
#include "screens/main/launch/ActionSheetCommand.h"
#include "screens/me/MeWindowAppStateSender.h"
#include "screens/win/WinScreenController.h"
#include "screens/win/flows/WinScreenShowFlow.h"
#include "ui/banners/ClientBannersController.h"
#include "ui/windows/templates/MeWindowControl.h"

namespace vellicor::devtools {

namespace {

// An empty wait, for steps that give no duration of their own.
constexpr std::nullopt_t SameWait = std::nullopt;

void CastNoInternetPopup(app::NoInternetPopupType type) {
    app::NoInternetPopupConfig config;
    config.PopupType = type;
    config.Placement = staging::Placement;
    staging::Windows().Open<app::NoInternetPopupController>(std::move(config), true);
}

// Goes back one window, and then runs the action.
Action AfterBack(Action action) {
    // The wrapped action is moved into the closure, so it lives as long as the step does. Back()
    // comes first; the other way round it would close the very window the action had just opened.
    return [action = std::move(action)] {
        staging::Windows().Back();
        action();
    };
}

// Replaces the win screen left open by the step before with one built by hand. The board is looked
// up and checked before Back(), so when it is missing the exception leaves the first win screen
// open.
void CastWinScreenAgain() {
    screens::WinScreenConfig config;
    config.IsLevelCompletedJustNow = true;
    config.GameField = Ref(App().GetScenes().Find<game::GameField>());
    if (!config.GameField) throw std::runtime_error("The win screen can't be cast without a board");
    staging::Windows().Back();
    staging::Windows().Open<screens::WinScreenController>(std::move(config), false);
    staging::StopAllParticles();
}

// Shows the stars of a tournament, even if none is running.
void CastTournamentWin(int stars) {
    // Restyles the win screen that is already open instead of opening another, so a step that
    // shows one must come first. The steps for two and three stars work on the same view.
    const Ref window = staging::Windows().GetController<screens::WinScreenController>();
    const Ref view = App().GetScenes().Find<screens::WinScreenView>();
    // The flow only serves to work out the view's settings, and is destroyed when the function
    // returns.
    screens::TournamentsWinScreenShowFlow flow(
        {.GameField = Ref(App().GetScenes().Find<game::GameField>()),
         .LevelModel = ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel,
         .View = view,
         .TooltipController = nullptr},
        stars, true);
    screens::WinScreenViewSettings settings = window->GetViewSettings(flow);
    // The layout depends on whether these settings have a title, so it is chosen after they are
    // known and before they are moved into the view.
    settings.LayoutProvider = view->GetLayoutContainer().GetClosestLayout(true, settings.Title.has_value());
    view->ApplySettingsImmediate(std::move(settings));
    staging::ActivateWidgets(view->WidgetAnimationQueue().CardsColumn());
}

// Unloading first makes this repeatable: it also leaves a page that a row has opened, so that the
// next row can be pressed.
void CastProfile() {
    staging::Windows().Unload();
    ProjectContext::GetInstance<screens::UiElementsWrapper>()->AppStateSender->OpenMeWindow();
}

void PressProfileRow(const std::string& titleKey) {
    // Compares the localization key, not the text on screen, so the same key works in every
    // language. The first match is pressed and ends the search.
    for (ui::MeWindowControlButton* row : App().GetScenes().FindAll<ui::MeWindowControlButton>()) {
        if (row->Settings().LocalizationKeyTitle == titleKey) return row->GetNode()->GetInChildren<Button>()->Clicked();
    }
    // Without this, a renamed key would give a picture of the profile under the name of one of its
    // pages.
    throw std::runtime_error("The profile has no row '" + titleKey + "'");
}

// Closes everything before it opens, so it serves both as the backdrop at the start and as the
// step that clears the popups away.
void CastCalendar() {
    staging::Windows().CloseAll();
    ProjectContext::GetInstance<daily::DailyChallengeController>()->Ui().OpenCalendar(
        daily::ShowCalendarPlacement::start_screen, {.ResetSelectedMonth = true});
}

void CastCup() {
    // With these times at zero the cup's moves and fades take no time, so the picture needn't wait
    // for them.
    const daily::DailyChallengeCupWindowSettings atOnce{.Month = DateTime::Today(),
                                                        .CupShowCupMovingDuration = 0,
                                                        .CupShowBackFadeDuration = 0,
                                                        .CupShowScreenElementsMovingDelay = 0,
                                                        .CupShowScreenElementsMovingDuration = 0};
    staging::Windows().Open<daily::DailyChallengeCupWindow>(atOnce, true);
}

void CastCloudAlert(savedata::SyncCloudAlertType type) {
    constexpr int SortingIndex = 2;
    savedata::CloudUtils::ShowAlert(
        type, &staging::Windows(), [] {}, true, SortingIndex);
}

}  // namespace

MainScreenCaster::Actions MainScreenCaster::CreateIterationActions(IterationContext& context) {
    using screens::ActionSheetType;
    const levels::LevelModel::Pointer level = staging::MakeGalleryLevelCurrent();
    // Set while the list is built, so the level already counts as unfinished when the first step
    // opens the gallery.
    level->Data->IsCompleted = false;
    // Shared, because the steps outlive this function: each lambda's copy of the pointer keeps the
    // command alive.
    const auto sheet = std::make_shared<screens::ActionSheetCommand>();
    const auto continueSheet = [=] {
        staging::Loading().Hide();
        sheet->Execute(level, ActionSheetType::Continue, nullptr);
    };
    const auto openLevel = [=] {
        staging::Windows().Unload();
        staging::OpenLevel(level);
    };
    const auto goOnAsFirstWin = [=] {
        level->Data->IsFirstComplete = true;  // in every language
        staging::PressContinue();
    };
    // AfterBack() stands where the step before has left a window to close: the restart sheet, the
    // continue sheet, the awards. The loading screen is hidden by continueSheet instead, and
    // openLevel unloads the popup. Finishing the level takes no picture, since the one wanted is
    // of the win screen that PressContinue() leads to.
    const std::vector<CastStep> steps = {
        {"gallery_screen", Wait(2), staging::OpenGallery},
        {"action_sheet_restart", SameWait, [=] { sheet->Execute(level, ActionSheetType::Restart, nullptr); }},
        {"loading_screen", SameWait, AfterBack([] { staging::Loading().Show(); })},
        {"action_sheet_continue", SameWait, continueSheet},
        {"awards_screen", SameWait, AfterBack([] { staging::Screens().LoadAwards(); })},
        {"no_internetW", SameWait, AfterBack([] { CastNoInternetPopup(app::NoInternetPopupType::General); })},
        {"game_screen", Wait(4), openLevel},
        {NoPicture, Wait(3), staging::FinishLevel},
        {"win_screen_first", Wait(3), goOnAsFirstWin},
        {"win_screen_second", Wait(2), CastWinScreenAgain},
        {"win_screen_tournaments_2stars", Wait(4), [] { CastTournamentWin(2); }},
        {"win_screen_tournaments_3stars", Wait(4), [] { CastTournamentWin(3); }},
    };
    return ToActions(context, steps);
}

MeWindowScreenCaster::Actions MeWindowScreenCaster::CreateIterationActions(IterationContext& context) {
    // A press leaves the profile's first page, so CastProfile() runs again without a picture
    // before the next press. The six steps give four pictures.
    const std::vector<CastStep> steps = {
        {"me", Wait(0.3), CastProfile},     {"me_awards", SameWait, [] { PressProfileRow("me_awards"); }},
        {NoPicture, SameWait, CastProfile}, {"me_settings", SameWait, [] { PressProfileRow("me_settings"); }},
        {NoPicture, SameWait, CastProfile}, {"me_about", SameWait, [] { PressProfileRow("me_about"); }},
    };
    return ToActions(context, steps);
}

void DcScreenCaster::IterationStartAction(const Action& defaultStart) {
    CastCalendar();  // below the popups, in every language
    defaultStart();
}

DcScreenCaster::Actions DcScreenCaster::CreateIterationActions(IterationContext& context) {
    const auto somethingWrong = [] { staging::Windows().Open<app::SomethingWrongPopupController>(true); };
    // The first popup opens straight over the calendar, and the second closes the first.
    // CastCalendar() then clears what is left, and the cup opens on top of the calendar.
    const std::vector<CastStep> steps = {
        {"dc_no_internet_popup", Wait(0.5), [] { CastNoInternetPopup(app::NoInternetPopupType::DC); }},
        {"dc_something_wrong_popup", Wait(0.5), AfterBack(somethingWrong)},
        {"dc_calendar", Wait(1), CastCalendar},
        {"dc_cup", SameWait, CastCup},
    };
    return ToActions(context, steps);
}

void SyncScreenCaster::IterationStartAction(const Action& defaultStart) {
    // Either may be absent from the scene, so both lookups are checked for null. They are hidden
    // before the default start, ahead of the alerts' pictures.
    if (auto* goals = App().GetScenes().Find<screens::TodaysGoalsMainScreenWidgetController>()) goals->Hide();
    if (auto* banners = App().GetScenes().Find<ui::banners::ClientBannersController>()) banners->OnScreenHidden();
    defaultStart();
}

SyncScreenCaster::Actions SyncScreenCaster::CreateIterationActions(IterationContext& context) {
    using enum savedata::SyncCloudAlertType;
    const Action back = [] { staging::Windows().Back(); };
    const std::vector<CastStep> steps = {
        {"permission_granted_alert", Wait(1), [] { CastCloudAlert(PermissionGranted); }},
        {NoPicture, Wait(1), back},
        {"ios_only_unauthorized_alert", Wait(1), [] { CastCloudAlert(IosUnauthorized); }},
        {NoPicture, Wait(1), back},  // an alert that stayed would keep the next language's from opening
    };
    return ToActions(context, steps);
}

RateUsScreenCaster::Actions RateUsScreenCaster::CreateIterationActions(IterationContext& context) {
    std::vector<CastStep> steps;
    // Each code adds two steps without an action, so 26 codes make 52. For "ko" they are a picture
    // named rate_us_ko with a wait of 1, and a pause of 0.2.
    for (const char* code : {"en-US", "en-CA", "en-UK", "en-AU", "ru",    "fr-FR", "fr-CA",   "es",      "es-MX",
                             "de-DE", "pt-PT", "pt-BR", "it",    "ja-JP", "tr",    "zh-Hans", "zh-Hant", "ko",
                             "th",    "vi",    "pl",    "ar",    "hi",    "no",    "sv",      "da"}) {
        steps.push_back({std::string("rate_us_") + code, Wait(1)});
        steps.push_back({NoPicture, Wait(0.2)});
    }
    return ToActions(context, steps);
}

}  // namespace vellicor::devtools

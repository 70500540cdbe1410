/*
 * Connects the game's extension points to the economy controller, which keeps the state of focus
 * mode. A popup provider announces the mode, and a modifier puts the offer between the request for
 * a level and its opening. For a level in focus there are a condition on the current level, a set
 * of colours and a filter for interstitials. Completing a level only marks it; the mark is applied
 * when the gameplay modifier is torn down.
 */
#include "economy/focus/FocusModeHooks.h"

#include "app/ads/interstitials/Interstitials.h"
#include "app/loading/LoadingWindow.h"
#include "core/di/ProjectContext.h"
#include "core/screen/ScreenUtils.h"
#include "economy/ui/parts/ShopTools.h"
#include "game/events/VellicorGameEvents.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "liveops/adapters/daily/DailyChallengeAppStateSender.h"
#include "liveops/adapters/events/EventsAdapterApi.h"

namespace vellicor::economy {

namespace {

// Returns an empty text if no event's level is being opened.
std::string CurrentEventTitle() {
    const Ref<adapters::EventsAdapterApi> api = ProjectContext::TryGetInstance<adapters::EventsAdapterApi>();
    const events::EventPlayRequest* request = api ? api->CurrentRequest() : nullptr;
    return request ? api->ModuleApi().Ui.GetEventTitle(request->EventType, request->EventId) : "";
}

// If an event has asked for the level that the player turns down, the next level must not pass for that event's.
void ForgetEventRequest() {
    if (const auto api = ProjectContext::TryGetInstance<adapters::EventsAdapterApi>())
        api->ResetCurrentEventPlayRequest();
}

}  // namespace

screens::ModulesPopupResult FocusModePopupProvider::TryShowPopup(ui::IWindowsManager& windowsManager,
                                                                 const Action& onClosed) {
    if (!_controller->NeedToShowFocusModeUnlockedPopup()) return {};
    return _controller->OpenFocusModeUnlockedPopup(windowsManager, onClosed);
}

void FocusModeOpenGameModifier::Modify(levels::LevelModel& level, const std::string& placement,
                                       Continuation onComplete) {
    // A new player's first level is opened behind the loading window, where nobody could answer.
    const bool isBehindLoading = ProjectContext::GetInstance<app::LoadingWindow>()->IsShow();
    // The level opens only through onComplete. It is called at once with the caller's placement if
    // there can be no offer, or from Play with a placement of its own; closing the offer drops it.
    if (isBehindLoading || !_controller->IsFeatureEnabled()) return onComplete(placement);
    const bool isAsking = _controller->OpenFocusModeGamePopup(
        Shared(&level), GetTitleForLevel(level), [onComplete] { onComplete("pre_level_focus_popup"); },
        ForgetEventRequest);
    // If no window opened, neither of its callbacks will ever come, so the level has to go on from
    // here.
    if (!isAsking) onComplete(placement);
}

std::string FocusModeOpenGameModifier::GetTitleForLevel(const levels::LevelModel& level) {
    switch (level.Data->Type) {
        case levels::LevelType::Progression:
            // The index counts from zero: the level at index 0 is titled with 1.
            return LabelText("focus_progression_title", level.Data->IndexInScroll + 1);
        case levels::LevelType::DC: {
            const DateTime date = ProjectContext::GetInstance<app::IDailyChallengeAppStateSender>()->CurrentDate();
            // The key comes from the date and the number from its day alone, so the 14th of a
            // month passes 14.
            const std::string key = adapters::DailyChallengeAppStateSender::DcDateToLocKey(date);
            return LabelText(key, date.Day());
        }
        case levels::LevelType::Extra:
            return LabelText("focus_special_title");
        case levels::LevelType::Debug:
            return "DEBUG";
        case levels::LevelType::EventCore:
            // An event level without a title, be it for want of the adapter, the request or the
            // text, falls through to the secret level's title.
            if (std::string title = CurrentEventTitle(); !title.empty()) return title;
            [[fallthrough]];
        default:
            return LabelText("um_tg_secret_level");
    }
}

// The level plays no part here, only the device does. On a tablet the deck and the progress bar
// share the darker rose and the banner gets a delimiter.
game::BackgroundColorsConfig GameWindowBackgroundProviderFocus::GetConfigForLevel(levels::LevelModel&) {
    const bool isTablet = ScreenUtils::IsTablet();
    const Color rose = game::Rgb(243, 218, 221), darkRose = game::Rgb(229, 196, 200);
    const Color none{0, 0, 0, 0};
    return {.GameBackgroundColor = rose,
            .NavBarBackgroundColor = none,
            .DeckBackgroundColor = isTablet ? darkRose : game::Rgb(230, 203, 209),
            .DeckGradientColor = none,
            .AdsBannerSpaceColor = rose,
            .ProgressBarBackColor = isTablet ? darkRose : game::Rgb(201, 154, 127),
            .NeedAdsDelimiter = isTablet};
}

bool FocusModeCondition::Match() {
    return _mainModel->CurrentLevelModel && _controller->IsFocusMode(*_mainModel->CurrentLevelModel);
}

void InterstitialShowLogicFocus::Show(app::IInterstitial& interstitial, const std::string& screenId,
                                      Action onComplete) {
    // The exception is recognised by its class, not by its screen id. For the others onComplete
    // still has to be called, or whatever waits for the advert's end would never go on.
    if (dynamic_cast<app::WaterSortInter*>(&interstitial)) return interstitial.Show(screenId, std::move(onComplete));
    Call(onComplete);
}

void RemoveFocusModeModifier::OnInitialize() {
    GameEvents->OnLevelComplete.Add(this, &RemoveFocusModeModifier::OnLevelComplete);
}

// A level that is left unfinished has no mark, so it keeps its focus for the next try. The events
// and the controller may be gone by now, hence the checks.
void RemoveFocusModeModifier::OnUnInitialize() {
    if (GameEvents) GameEvents->OnLevelComplete.RemoveAll(this);
    if (_controller) _controller->ApplyMarkedFocusModeRemovals();
}

// Doesn't ask whether the level is in focus; it marks whichever level was completed.
void RemoveFocusModeModifier::OnLevelComplete(levels::LevelModel* level, bool) {
    _controller->MarkLevelForFocusModeRemove(*level);
}

}  // namespace vellicor::economy

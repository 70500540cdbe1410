/*
 * Decides whether the player is asked for a rating and in which form. Initialize builds the logic;
 * before it both prompt calls return false and Controller() throws. A planned prompt passes the
 * logic's check, is counted, is reported and then opens the platform's dialog or a window, while a
 * refused one is reported with its reasons. The logic's impression index picks the form in the two
 * mixed modes, so counting has to come before showing.
 */
#include "engagement/rate_us/RateUsController.h"

#include "core/data/IDataProvider.h"
#include "core/di/ProjectContext.h"
#include "core/utils/ApplicationUtils.h"
#include "engagement/rate_us/FeedbackWindow.h"
#include "engagement/rate_us/RateUsFilteredWindow.h"
#include "engagement/rate_us/RateUsWindow.h"
#include "storage/local/LocalStorage.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::engagement::rate_us {

// Looked up at each call and not kept, so a window opens in the manager that the project context
// holds at that moment.
ui::IWindowsManager& RateUsUIAdapterSimple::WindowsManager() {
    return *ProjectContext::GetInstance<ui::WindowsManager>();
}

// The later members read _services, as the parameter has been moved from. The record comes before
// the localization that shares it; this follows the order of declaration in the class, which must
// stay so.
RateUsController::RateUsController(std::shared_ptr<RateUsConfig> defaultConfig, Services services,
                                   storage::LocalStorage& storage)
    : _defaultConfig(std::move(defaultConfig)),
      _services(std::move(services)),
      _provider(std::make_shared<NativeRateUsProviderAndroid>(_services.Utils)),
      _record(storage.CreateDataWrapper<RateUsDataWrapper>(
          ApplicationUtils::OpsSaveDirectory() + "/" + RateUsAnalytics::ModuleName, RateUsDataWrapper::FileName)),
      _localization(std::make_shared<RateUsLocalizationFacade>(_services.Localization, _record)) {}

// The logic's presence is what IsInitialized tests.
void RateUsController::Initialize() {
    _logic = std::make_unique<RateUsLogicController>(_defaultConfig, _record, *_services.Preferences,
                                                     _services.RemoteConfig, _provider);
    _localization->Initialize();
}

RateUsLogicController& RateUsController::Controller() const {
    if (!_logic) throw std::logic_error("The rate-us module is not initialised");
    return *_logic;
}

bool RateUsController::ShowRateDialog(RateUsAnalytics::Placement placement) {
    if (!IsInitialized()) return false;
    const RateUsResponse response = _logic->NeedShowRateUs();
    // The interstitial is considered only when a prompt is due, and a deferral is then treated
    // like a refusal.
    const bool isShown = response.Result && !_logic->TryDeferForInterstitial(*response.Config);
    if (isShown) {
        // Has to precede ShowRateUs, which expects an index that includes this prompt: the first
        // planned one raises it from 0 to 1.
        _logic->RegisterEvent(RateEventType::ShowingRateUs);
        ShowRateUs(*response.Config, placement, RateUsAnalytics::Reason::planned);
    } else {
        RateUsLogicController::FailedReasons reasons = _logic->LastFailedReasons();
        // A refusal for which the logic lists no reason goes out as no_internet, so the event
        // never lacks one. The list is a local copy, and LastFailedReasons doesn't see the
        // addition.
        if (reasons.empty()) reasons.push_back(RateUsAnalytics::RateFailedReason::no_internet);
        RateUsAnalytics::SendFailedEvent(_logic->SuccessCounter(), GetRateType(response.Config->Mode), placement,
                                         reasons);
    }
    // Both are cleared whether or not a prompt was shown, so the next call asks afresh and an
    // interstitial affects one check only.
    _logic->ClearCachedResponse();
    _logic->ResetInterShownFlag();
    return isShown;
}

// Asks only CanShowRateUs. A refusal sends no failed event, and the interstitial flag isn't reset
// here.
bool RateUsController::ShowRateDialogForced(RateUsAnalytics::Placement placement) {
    if (!IsInitialized()) return false;
    const std::shared_ptr<RateUsConfig> config = _logic->GetConfigFromNative(*_defaultConfig);
    const bool isShown = _logic->CanShowRateUs(*config);
    if (isShown) ShowRateUs(*config, placement, RateUsAnalytics::Reason::extended);
    _logic->ClearCachedResponse();
    return isShown;
}

void RateUsController::ShowRateUs(const RateUsConfig& config, RateUsAnalytics::Placement placement,
                                  RateUsAnalytics::Reason reason) {
    // This also stores the reason that a later feedback window repeats.
    RateUsAnalytics::SendDisplayEvent(_logic->SuccessCounter(), GetRateType(config.Mode), placement, reason);
    auto showFilteredIf = [&](bool isFiltered) {
        if (!isFiltered) return _provider->ShowRateDialog(NativeDialogDelay);
        OpenWindow<RateUsFilteredWindowController>(placement, config.NoButtonMode);
    };
    switch (config.Mode) {
        case RateUsMode::Native:
            return showFilteredIf(false);
        case RateUsMode::CustomRate:
            return OpenWindow<RateUsWindowController>(placement);
        case RateUsMode::FilteredRate:
            return showFilteredIf(true);
        case RateUsMode::FilteredRateForFirstPlacement:
            // A planned prompt is already in the index, so the first finds 1 and gets the stars,
            // and the second finds 2 and gets the platform's dialog. Skipped prompts count as
            // well: the first planned one need not be the first seen.
            return showFilteredIf(_logic->ActualImpressionIndex() == 1);
        case RateUsMode::FilteredRateFromSecondPlacement:
            return showFilteredIf(_logic->ActualImpressionIndex() >= 2);
    }
}

// These thresholds are those before a prompt is counted, also in the report of one that has been counted: the
// receivers of the reports expect it so.
RateUsAnalytics::Type RateUsController::GetRateType(RateUsMode mode) const {
    using enum RateUsAnalytics::Type;
    switch (mode) {
        case RateUsMode::CustomRate:
            return custom;
        case RateUsMode::FilteredRate:
            return filtred;
        case RateUsMode::FilteredRateForFirstPlacement:
            return _logic->ActualImpressionIndex() == 0 ? filtred : standart;
        case RateUsMode::FilteredRateFromSecondPlacement:
            return _logic->ActualImpressionIndex() >= 1 ? filtred : standart;
        // Native lands here, and so would a number outside the enumeration.
        default:
            return standart;
    }
}

template <class Window>
void RateUsController::OpenWindow(RateUsAnalytics::Placement placement, RateUsNoButtonMode noButtonMode) {
    // Comes before the opening, since the window takes its texts from the facade.
    _localization->SelectLocalizationController();
    // The sorting order is taken from the defaults, as the remote configuration never supplies it.
    _services.UiAdapter->WindowsManager().Open<Window>(
        RateUsWindowSettings{this, placement, _defaultConfig->CustomSortingOrder, noButtonMode}, true);
}

// Leaves noButtonMode at Default, for this window is itself what a low rating can lead to.
void RateUsController::OpenFeedbackWindow() {
    OpenWindow<FeedbackWindowController>(RateUsAnalytics::Placement::filter);
}

}  // namespace vellicor::engagement::rate_us

/*
 * Builds the developer's pages that call the native services by hand. The main view lists buttons,
 * and a press replaces it with the chosen sub view, whose CreateView binds a service to buttons,
 * dropdowns and input fields. The advert buttons read their placements from the shared
 * TestPlacements when pressed, so the last edit counts. In the utilities view AddQuery turns an
 * answer into text with ValueText and shows it in the top panel, so that view has to be opened
 * with a parent.
 */
#include "devtools/native_pages/DeveloperViews.h"

#include <fmt/format.h>

#include <algorithm>

#include "core/extensions/ParseWhole.h"
#include "core/extensions/TextExtensions.h"
#include "core/threading/RoutineManager.h"
#include "core/time/ETime.h"
#include "engine/Application.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "platform/transport/WrapperContext.h"
#include "platform/utils/JexoStaticUtils.h"

namespace vellicor::devtools {

using namespace platform;

namespace {

// Takes numbers, strings and whatever else has no overload below. On an equally good match a plain
// overload wins over the template.
template <class Value>
std::string ValueText(const Value& value) {
    return fmt::to_string(value);
}
std::string ValueText(bool value) {
    return value ? "True" : "False";
}
std::string ValueText(std::pair<int, int> pair) {
    return fmt::format("({}, {})", pair.first, pair.second);
}
std::string ValueText(const std::vector<Language>& languages) {
    std::string text;
    // The separator goes in front once the text has begun, so an empty list gives an empty text.
    for (const Language& language : languages) text += (text.empty() ? "" : ", ") + language.ToString();
    return text;
}

// std::type_identity_t keeps `changed` out of template deduction: Enum comes from `selected`
// alone, and a lambda can then convert to the std::function.
template <class Enum>
void AddEnumDropdown(PirkFastMenu* menu, const std::string& caption, Enum selected,
                     std::type_identity_t<std::function<void(Enum)>> changed) {
    const std::vector<Enum> values = EnumValues<Enum>();
    std::vector<std::string> names;
    for (const Enum value : values) names.push_back(EnumName(value));
    // Names and values share one order. With values A, B, C and B selected the index is 1, and
    // choosing 2 passes values.at(2), which is C. A value missing from the list would give the
    // list's size.
    const auto index = static_cast<int>(std::ranges::find(values, selected) - values.begin());
    menu->CreateDropdown(caption, names, index, [values, changed](int chosen) { changed(values.at(chosen)); });
}

// Takes the labels by value, since the coroutine runs on after its caller has returned. Only
// `time` is tested, so both labels are expected to live equally long.
Routine ShowServerTime(Ref<Text> time, Ref<Text> reliability) {
    while (time) {
        time->SetText(EServerTime::UtcNow().Format("yyyy-MM-dd HH:mm:ss"));
        reliability->SetText("Reliable: " + ValueText(EServerTime::IsReliable()));
        co_await WaitReal(1);
    }
}

}  // namespace

TestPlacements& TestPlacements::Current() {
    return App().Shared<TestPlacements>();
}

void PirkWrapperMainDevView::CreateView() {
    AddSubView<PirkWrapperAdsView>("Ads");
    AddSubView<PirkWrapperAnalyticsView>("Analytics");
    AddSubView<PirkWrapperZendeskView>("Zendesk");
    AddSubView<PirkWrapperUtilsView>("Utils");
    AddSubView<PirkWrapperServerTimeView>("ServerTime");
}

// ---- Ads ----

void PirkWrapperAdsView::CreateView() {
    const Ref<IAdsManager> ads = _ads = WrapperContext::GetInstance<IAdsManager>();
    TestPlacements& placements = TestPlacements::Current();

    AddPlacementField("Banner Placement", "banner", placements.Banner);
    // The choice is only stored. A banner already on screen gets it after being hidden and shown
    // again, which takes two presses.
    AddEnumDropdown(Menu(), "Banner Position", _bannerPosition,
                    WhileAlive(this, [this](JexoBannerPosition position) { _bannerPosition = position; }));
    Menu()->CreateButton("Banner", WhileAlive(this, &PirkWrapperAdsView::ToggleBanner));
    AddSpace(8);
    _levelAttemptField = CreateInputFieldWithTitle("LevelAttempt", std::to_string(_levelAttempt), "level attempt",
                                                   WhileAlive(this, &PirkWrapperAdsView::OnLevelAttemptEdited));
    Menu()->CreateButton("TrackUserAction", [ads] { ads->TrackUserAction(); });
    AddPlacementField("Inter Placement", "interstitial", placements.Interstitial);
    Menu()->CreateButton("Inter", [ads, &placements] { ads->ShowInterstitial(placements.Interstitial); });
    AddSpace(8);
    AddPlacementField("Rewarded Placement", "rewarded", placements.Rewarded);
    Menu()->CreateButton("Rewarded", [ads, &placements] { ads->ShowRewardedVideo(placements.Rewarded); });
    AddSpace(8);
    Menu()->CreateButton("CrossPromo", [ads] { ads->ShowCrossPromo(); });
}

// `placement` is both the field's first text and the target of edits. The callback keeps the
// reference, so the string has to outlive the field; the shared TestPlacements does.
void PirkWrapperAdsView::AddPlacementField(const std::string& title, const std::string& placeholder,
                                           std::string& placement) {
    CreateInputFieldWithTitle(title, placement, placeholder,
                              [&placement](std::string text) { placement = std::move(text); });
}

// Asks the service instead of keeping a flag here, so the button also follows a banner shown or
// hidden elsewhere.
void PirkWrapperAdsView::ToggleBanner() {
    if (_ads->IsBannerShown()) return _ads->HideBanner();
    _ads->ShowBanner(_bannerPosition, TestPlacements::Current().Banner);
}

// Only a text that parses reaches the service, but the field is rewritten from the number either
// way: " 7 " sends 7 and then reads "7", while "abc" sends nothing and is replaced by the number.
void PirkWrapperAdsView::OnLevelAttemptEdited(const std::string& text) {
    if (ParseWhole(Trim(text), _levelAttempt)) _ads->SetLevelAttempt(_levelAttempt);
    _levelAttemptField->SetTextQuietly(std::to_string(_levelAttempt));
}

// ---- Analytics and the help desk ----

void PirkWrapperAnalyticsView::CreateView() {
    using Analytics = TalvenorAnalytics;
    Menu()->CreateButton("Event", [] {
        Analytics::WrappersException("debug_menu", HandledExceptionReason::invalid_value, "test_object",
                                     "test event message");
    });
    Menu()->CreateButton("Firebase Log", [] { Analytics::LogToFirebase("test_log"); });
    Menu()->CreateButton("Firebase Custom Value",
                         [] { Analytics::SetFirebaseCustomValue("test_param", "test_value"); });
    // This button and the next use the same key, so the second removes what the first has set.
    Menu()->CreateButton("Add Global Param", [] { Analytics::SetCommonParam("test_global_param", "test_value"); });
    Menu()->CreateButton("Remove Global Param", [] { Analytics::RemoveCommonParam("test_global_param"); });
}

void PirkWrapperZendeskView::CreateView() {
    const Ref<IJexoZendesk> desk = WrapperContext::GetInstance<IJexoZendesk>();
    Menu()->CreateButton("Show Help Center", [desk] { desk->ShowHelpCenter(0); });
    Menu()->CreateButton("Show User Tickets", [desk] { desk->ShowUserTickets(0); });
    Menu()->CreateButton("Request Unread Messages", [desk] { desk->RequestUnreadMessagesCount(); });
    Menu()->CreateButton("Start New Request", [desk] { desk->StartNewRequest(0); });
    Menu()->CreateButton("Send Ticket Without UI", [desk] { desk->SendTicketWithoutUI(0, "Test description", {}); });
}

// ---- Utilities ----

// `ask` is a method of the service, or a plain function.
template <class Ask>
void PirkWrapperUtilsView::AddQuery(const std::string& name, Ask ask) {
    Menu()->CreateButton(name)->Clicked.AddCall(this, [this, ask] {
        // Chosen at compile time, because a method pointer can't be called without an object and a
        // plain function can't follow .* at all. The type of the answer then picks the ValueText
        // overload. The service is asked anew at each press.
        if constexpr (std::is_member_function_pointer_v<Ask>) {
            SetMessage(ValueText((*_utils.*ask)()));
        } else {
            SetMessage(ValueText(ask()));
        }
    });
}

void PirkWrapperUtilsView::CreateView() {
    // Has to come first: the helpers below copy _utils, and the status bar dropdown reads its
    // current style while it is being built.
    _utils = WrapperContext::GetInstance<IJexoUtils>();
    AddStatusBarAndHaptics();
    AddSpace(8);
    AddDeviceFacts();
    AddSpace(8);
    AddLinksAndCrashes();

    PirkButton* token = Menu()->CreateButton("Token");
    // Serves both the click and the service's update event. It reads the token from the service
    // each time, so the event's argument is ignored.
    auto showToken = [utils = _utils, menu = Menu(), token] {
        try {
            token->SetMainText(utils->GetRemoteNotificationsToken());
        } catch (const std::exception& error) {
            menu->ShowHint(error.what());  // not every platform has one
        }
    };
    token->Clicked.AddCall(token, showToken);
    // The subscription belongs to the button, because showToken writes to it through a raw
    // pointer.
    _utils->RemoteNotificationsTokenUpdated.AddCall(token, [showToken](const std::string&) { showToken(); });
}

void PirkWrapperUtilsView::AddStatusBarAndHaptics() {
    const Ref<IJexoUtils> utils = _utils;
    Menu()->CreateButton("ShowStatusBar", [utils] { utils->ShowStatusBar(); });
    Menu()->CreateButton("HideStatusBar", [utils] { utils->HideStatusBar(); });
    AddEnumDropdown(Menu(), "StatusBarStyle", utils->StatusBar(),
                    [utils](StatusBarStyle style) { utils->SetStatusBar(style); });
    AddSpace(8);
    AddQuery("IsHapticSupported", &IJexoUtils::IsHapticSupported);
    // Unlike the status bar style above, a choice here calls nothing; it waits in _hapticType for
    // the "Haptic" button.
    AddEnumDropdown(Menu(), "HapticType", _hapticType,
                    WhileAlive(this, [this](HapticType type) { _hapticType = type; }));
    Menu()->CreateButton("Haptic", WhileAlive(this, [this] { _utils->Haptic(_hapticType); }));
}

void PirkWrapperUtilsView::AddDeviceFacts() {
    const Ref<IJexoUtils> utils = _utils;
    Menu()->CreateButton("Show Rate", [utils] { utils->ShowRateDialog(0); });
    Menu()->CreateButton("RequestPermissionForNotifications", [utils] { utils->RequestPermissionForNotifications(); });
    Menu()->CreateButton("RegisterForRemoteNotifications", [utils] { utils->RegisterForRemoteNotifications(); });
    AddQuery("GetDevicePreferredLanguages", &IJexoUtils::GetDevicePreferredLanguages);
    AddQuery("GetScreenSizePoints", &IJexoUtils::GetScreenSizePoints);
    AddQuery("GetAvailableDiskMemoryBytes", &IJexoUtils::GetAvailableDiskMemoryBytes);
    AddQuery("IsDarkMode", &JexoStaticUtils::IsDarkMode);
    AddQuery("GetDeviceScale", &JexoStaticUtils::GetDeviceScale);
    AddQuery("IsDebugBuild", &JexoStaticUtils::IsDebugBuild);
    AddQuery("IsDebugModuleApi", &JexoStaticUtils::IsDebugModuleApi);
}

void PirkWrapperUtilsView::AddLinksAndCrashes() {
    AddQuery("GetAdjustDeeplink", &IJexoUtils::GetAdjustDeeplink);
    AddQuery("GetDeeplink", &JexoStaticUtils::GetDeeplink);
    AddQuery("GetLaunchParametersJson", &JexoStaticUtils::GetLaunchParametersJson);
    AddSpace(8);
    AddQuery("SecondsFromLastAnr", &IJexoUtils::SecondsFromLastAnr);
    AddQuery("SecondsFromLastCrash", &IJexoUtils::SecondsFromLastCrash);
    AddQuery("SecondsFromLastFreezing", &IJexoUtils::SecondsFromLastFreezing);
}

// ---- Server time ----

// The routine ends with the labels. It is not this view's own, which would stop whenever the page is hidden.
void PirkWrapperServerTimeView::CreateView() {
    Text* time = Menu()->CreateText({});
    RoutineManager::Instance()->StartCor(ShowServerTime(time, Menu()->CreateText({})));
}

}  // namespace vellicor::devtools

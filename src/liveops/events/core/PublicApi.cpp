/*
 * Carries calls from the game to the live event types, and signals from the types back to the
 * game. A call that names a type reaches it only if that type is registered and enabled. Other
 * calls are spread over the visible types, often just those with a certain feature, and either
 * reach them all, join their lists, or stop at the first that says yes. Surveys of the events
 * themselves ask the enabled types instead. The levels, screens and events parts work on one
 * shared registry, and SubControllerPublicApi::Initialize must connect the signals before the game
 * can hear them.
 */
#include "liveops/events/core/PublicApi.h"

#include <algorithm>

#include "engine/Log.h"
#include "liveops/events/core/IntegrationInterfaces.h"
#include "liveops/events/core/SubControllerEventsProcessor.h"
#include "liveops/events/core/common/EventDeeplink.h"

namespace vellicor::events {

namespace {

using Registry = SubControllerEventsProcessor;

// Returns the type if it is registered and enabled.
IEventTypeController* Addressed(const Registry& types, uint32_t eventType) {
    // Visibility plays no part here, so a type can be addressed by its id without being in
    // VisibleSubs. The result may be null, and each caller has its own answer for that.
    IEventTypeController* type = types.GetSub(eventType);
    return type && type->IsEnabled() ? type : nullptr;
}

// Keeps the id beside the feature, since the feature pointer alone does not tell which type it
// came from. GetWinScreenWidgets and TryOpenFromNotification need that id. The pointer is not
// owned: the type holds the feature.
template <class Feature>
struct TypeWith {
    uint32_t Id;
    Feature* Offers;
};

template <class Feature>
std::vector<TypeWith<Feature>> Offering(const Registry::Types& types) {
    std::vector<TypeWith<Feature>> offering;
    // Types without the feature are left out, and the others keep their order. The list is
    // complete before anyone is visited, so a type that becomes hidden during the visits still
    // gets its turn.
    for (const auto& type : types) {
        if (Feature* feature = type->GetFeature<Feature>()) offering.push_back({type->EventTypeId(), feature});
    }
    return offering;
}

template <class Item>
void AppendAll(std::vector<Item>& all, const std::vector<Item>& more) {
    all.insert(all.end(), more.begin(), more.end());
}

// A type that fails is logged, and keeps none of the others from its turn.
template <class Feature, class Visit>
void ForEachVisible(const Registry& types, Visit visit) {
    for (const auto& type : Offering<Feature>(types.VisibleSubs())) Contain([&] { visit(type); });
}

// Joins the lists that the visible types return from one method of a feature.
template <class Feature, class List, class... Args>
List Collect(const Registry& types, List (Feature::*method)(Args...), Args... args) {
    // Args is deduced from the method and from the arguments alike, so the two must agree exactly.
    // A feature method that takes a const reference does not fit here; the second FirstWins
    // deduces them separately and accepts one.
    List all;
    // The append comes after the call, so a type that fails adds nothing. If three types return
    // two items, fail, and return one item, the result has three, in the order of the types.
    ForEachVisible<Feature>(types, [&](const auto& type) { AppendAll(all, (type.Offers->*method)(args...)); });
    return all;
}

// Asks one after the other until one returns true. A failure counts as false.
template <class Types, class Ask>
bool FirstWins(const Types& types, Ask ask) {
    // The search ends at the first true, so later types are not asked at all and the order of the
    // types is their priority. With no types the answer is false.
    return std::ranges::any_of(types, [&](const auto& type) {
        // Set before the call, because a failure skips the assignment and this value is then the
        // answer.
        bool hasWon = false;
        Contain([&] { hasWon = ask(type); });
        return hasWon;
    });
}

// Narrows the question to visible types with the feature, then hands over to the general form
// above. The same argument is offered to each type in turn.
template <class Feature, class Parameter, class Argument>
bool FirstWins(const Registry& types, bool (Feature::*method)(Parameter), const Argument& argument) {
    return FirstWins(Offering<Feature>(types.VisibleSubs()),
                     [&](const auto& type) { return (type.Offers->*method)(argument); });
}

// The three reports with a result share one signature, so the method pointer alone decides which
// of them is sent.
template <class Method>
void TellAboutLevel(const Registry& types, Method method, const AnyLevel& level, const AnyLevelResult& result) {
    ForEachVisible<IEventTypeFeatureAnyLevels>(types, [&](const auto& type) { (type.Offers->*method)(level, result); });
}

}  // namespace

// ---- Levels ----

void EventsPublicApiLevels::AnyLevelStarted(const AnyLevel& level) const {
    // A level that has just started has no result yet, so this can't go through TellAboutLevel.
    ForEachVisible<IEventTypeFeatureAnyLevels>(_types, [&](const auto& type) { type.Offers->AnyLevelStarted(level); });
}

void EventsPublicApiLevels::AnyLevelCompleted(const AnyLevel& level, const AnyLevelResult& result) const {
    TellAboutLevel(_types, &IEventTypeFeatureAnyLevels::AnyLevelCompleted, level, result);
}

void EventsPublicApiLevels::AnyLevelPreLose(const AnyLevel& level, const AnyLevelResult& result) const {
    TellAboutLevel(_types, &IEventTypeFeatureAnyLevels::AnyLevelPreLose, level, result);
}

void EventsPublicApiLevels::AnyLevelLose(const AnyLevel& level, const AnyLevelResult& result) const {
    TellAboutLevel(_types, &IEventTypeFeatureAnyLevels::AnyLevelLose, level, result);
}

void EventsPublicApiLevels::LevelScorePointsAchieved(const AnyLevel& level, uint32_t points,
                                                     const AnyLevelResult& result) const {
    // Score points are a feature of their own: a type that registers only
    // IEventTypeFeatureAnyLevels is not told about them.
    ForEachVisible<IEventTypeFeatureScorePoints>(
        _types, [&](const auto& type) { type.Offers->LevelScorePointsAchieved(level, points, result); });
}

void EventsPublicApiLevels::EventLevelStarted(const EventPlayRequest& request) const {
    // An event's level concerns only the type named in the request, so the others don't hear of
    // it. If that type is unknown or switched off, the report is dropped silently. The other
    // reports on event levels below work the same way.
    if (auto* type = Addressed(_types, request.EventType)) type->ProviderLevels().EventLevelStarted(request);
}

void EventsPublicApiLevels::EventsLevelProgressChanged(const EventPlayRequest& request, float progress) const {
    auto* type = Addressed(_types, request.EventType);
    if (type) type->ProviderLevels().EventLevelProgressChanged(request, progress);
}

void EventsPublicApiLevels::EventLevelCompleted(const EventPlayRequest& request, const EventLevelResult& result) const {
    if (auto* type = Addressed(_types, request.EventType)) type->ProviderLevels().EventLevelCompleted(request, result);
}

void EventsPublicApiLevels::EventLevelPreLose(const EventPlayRequest& request, const EventLevelResult& result) const {
    if (auto* type = Addressed(_types, request.EventType)) type->ProviderLevels().EventLevelPreLose(request, result);
}

void EventsPublicApiLevels::EventLevelLose(const EventPlayRequest& request, const EventLevelResult& result) const {
    if (auto* type = Addressed(_types, request.EventType)) type->ProviderLevels().EventLevelLose(request, result);
}

void EventsPublicApiLevels::ClearEventsLevelsProgress(uint32_t eventType, bool onlyLevelsInProgress) const {
    if (auto* type = Addressed(_types, eventType))
        type->ProviderLevels().ClearEventsLevelsProgress(onlyLevelsInProgress);
}

storage::Bytes EventsPublicApiLevels::GetBytesFromLevelPack(uint32_t eventType, uint32_t eventId,
                                                            net::KivKey file) const {
    auto* type = Addressed(_types, eventType);
    // An empty result may mean that the type could not be addressed, not only that the file has no
    // content.
    return type ? type->ProviderLevels().GetBytesFromLevelPack(eventId, file.Hash) : storage::Bytes();
}

std::string EventsPublicApiLevels::GetStringFromLevelPack(uint32_t eventType, uint32_t eventId,
                                                          net::KivKey file) const {
    const storage::Bytes bytes = GetBytesFromLevelPack(eventType, eventId, file);
    // Copies the bytes one for one, without converting an encoding. Empty bytes give an empty
    // string.
    return {bytes.begin(), bytes.end()};
}

// ---- Ui ----

bool EventsPublicApiUi::TryShowPopup(const Action& onPopupClosed) const {
    // Every type has a ProviderUi, so no feature is needed to take part. Once a type returns true
    // the rest are not asked, which keeps two types from both answering one request.
    return FirstWins(_types.VisibleSubs(),
                     [&](const auto& type) { return type->ProviderUi().TryShowPopup(onPopupClosed); });
}

bool EventsPublicApiUi::TryShowPopupOnWinScreen(const Action& onPopupClosed) const {
    return FirstWins(_types.VisibleSubs(),
                     [&](const auto& type) { return type->ProviderUi().TryShowPopupOnWinScreen(onPopupClosed); });
}

bool EventsPublicApiUi::TryShowPreWinScreenAnimation(const Action& onAnimationDone) const {
    return FirstWins(_types, &IEventTypeFeaturePreWinScreenAnimation::TryShowPreWinScreenAnimation, onAnimationDone);
}

std::string EventsPublicApiUi::GetEventTitle(uint32_t eventType, uint32_t eventId) const {
    auto* type = Addressed(_types, eventType);
    return type ? type->ProviderUi().GetEventTitle(eventId) : std::string();
}

std::shared_ptr<EventWinScreenData> EventsPublicApiUi::GetWinScreenData(uint32_t eventType, uint32_t eventId) const {
    auto* type = Addressed(_types, eventType);
    return type ? type->ProviderUi().GetWinScreenData(eventId) : nullptr;
}

std::shared_ptr<EventActionSheetData> EventsPublicApiUi::GetActionSheetData(uint32_t eventType,
                                                                            uint32_t eventId) const {
    auto* type = Addressed(_types, eventType);
    return type ? type->ProviderUi().GetActionSheetData(eventId) : nullptr;
}

bool EventsPublicApiUi::OpenEventScreen(uint32_t eventType, uint32_t eventId, const std::string& placement,
                                        bool isBackToWinScreen) const {
    auto* type = Addressed(_types, eventType);
    // False covers both a type that can't be addressed and one that declines to open the screen.
    return type && type->ProviderUi().OpenEventScreen(eventId, placement, isBackToWinScreen);
}

void EventsPublicApiUi::SetupWidgetLogic(const WidgetSetups& setup) const {
    // Goes through all registered types, but the overload below looks each one up again by id and
    // skips those that are disabled or have no widgets. Unlike the widget lists, this does not ask
    // whether a type is visible.
    for (const auto& type : _types.Subs()) SetupWidgetLogic(setup, type->EventTypeId());
}

void EventsPublicApiUi::SetupWidgetLogic(const WidgetSetups& setup, uint32_t eventTypeId) const {
    auto* type = Addressed(_types, eventTypeId);
    auto* widgets = type ? type->GetFeature<IEventTypeFeatureWinScreenWidgets>() : nullptr;
    if (widgets) widgets->SetupWidgetLogic(setup);
}

WidgetWallets EventsPublicApiUi::GetWalletsList(int gameMode) const {
    return Collect(_types, &IEventTypeFeatureWinScreenWidgets::GetWalletsList, gameMode);
}

WidgetCards EventsPublicApiUi::GetWinScreenWidgetsList(int gameMode) const {
    return Collect(_types, &IEventTypeFeatureWinScreenWidgets::GetWidgetsList, gameMode);
}

std::vector<WinScreenWidgetPair> EventsPublicApiUi::GetWinScreenWidgets(int gameMode) const {
    std::vector<WinScreenWidgetPair> all;
    ForEachVisible<IEventTypeFeatureWinScreenWidgets>(_types, [&](const auto& type) {
        for (const WinScreenWidgetPair& pair : type.Offers->GetWidgets(gameMode)) {
            // The new element is a copy, and emplace_back returns a reference to it, so the id is
            // written there and not into the const pair. Collect can't do this because it drops
            // the id. If type 111 returns two pairs, both arrive marked 111.
            all.emplace_back(pair).EventTypeId = type.Id;
        }
    });
    return all;
}

RewardedContents EventsPublicApiUi::GetRewardedPopupData(EventRewardedPopupReason reason, int gameMode) const {
    return Collect(_types, &IEventTypeFeatureRewardedPopupContent::GetRewardedPopupData, reason, gameMode);
}

// ---- Events ----

bool EventsPublicApiEvents::IsEventLevelsValidated(uint32_t eventType, uint32_t eventId) const {
    auto* type = Addressed(_types, eventType);
    return type && type->ProviderEventsStates().IsLevelsValidated(eventId);
}

std::vector<EventPlayInfo> EventsPublicApiEvents::GetEventsInfos() const {
    std::vector<EventPlayInfo> all;
    for (const auto& type : _types.EnabledSubs()) AppendAll(all, type->ProviderEventsStates().GetEventsInfos());
    return all;
}

EventsFinishesInfo EventsPublicApiEvents::GetFinishedEventsCount(EventFinishFilter filter) const {
    EventsFinishesInfo info;
    for (const auto& type : _types.EnabledSubs()) {
        const uint32_t count = type->ProviderEventsStates().GetFinishedEventsCount(filter);
        // A type with no finishes still gets its entry. If type 101 reports 2 and type 113 reports
        // 3, the entries hold 2 and 3 and Total is 5.
        info.FinishesBySubs[type->EventTypeId()] = count;
        info.Total += count;
    }
    return info;
}

bool EventsPublicApiEvents::IsOverForGood(uint32_t eventId) const {
    // The caller gives no event type, so the enabled types are asked in turn, and one yes settles
    // it.
    return std::ranges::any_of(_types.EnabledSubs(), [eventId](const auto& type) {
        return type->ProviderEventsStates().IsOverForGood(eventId);
    });
}

std::vector<EventNotificationData> EventsPublicApiEvents::GetNotifications() const {
    return Collect(_types, &IEventTypeFeatureNotifications::GetNotifications);
}

bool EventsPublicApiEvents::TryOpenFromNotification(const std::string& intent) const {
    const EventNotificationIntent parsed(intent);
    // An intent that can't be parsed is turned down before any type sees it.
    if (!parsed.IsValid) return false;
    return std::ranges::any_of(Offering<IEventTypeFeatureNotifications>(_types.VisibleSubs()), [&](const auto& type) {
        // The id is compared first, so types other than the one named in the intent are never
        // called.
        return type.Id == parsed.EventTypeId && type.Offers->TryOpenFromNotification(parsed);
    });
}

bool EventsPublicApiEvents::TryOpenByDeeplink(const std::string& deeplink) const {
    const EventDeeplink parsed(deeplink);
    // The link is parsed once, and each type with the feature judges the result for itself until
    // one accepts it.
    return parsed.IsValid && FirstWins(_types, &IEventTypeFeatureDeeplink::TryOpenByDeeplink, parsed);
}

void EventsPublicApiEvents::SetSubsDisabledNewEventsState(const std::vector<uint32_t>& eventTypeIds,
                                                          bool isEnabled) const {
    // The ids go to the registry unfiltered, so a type that is not enabled can be set too. The
    // flag is passed on as given.
    for (uint32_t id : eventTypeIds) _types.SetSubDisabledNewEventsState(id, isEnabled);
}

void EventsPublicApiEvents::SetSubsTemporarilyDisabledState(const std::vector<uint32_t>& eventTypeIds,
                                                            bool isEnabled) const {
    for (uint32_t id : eventTypeIds) _types.SetSubTemporarilyDisabledState(id, isEnabled);
}

// ---- SubControllerPublicApi ----

SubControllerPublicApi::SubControllerPublicApi(std::shared_ptr<SubControllerEventsProcessor> types)
    : Levels(*types), Ui(*types), Events(*types), _types(std::move(types)) {}

void SubControllerPublicApi::Initialize(IEventsAdapterLevels& adapterLevels) {
    const auto passOn = [this](EventInfoEvent& from, const EventInfoEvent& to) {
        // Capturing by reference is possible because the target is a member of Events in this same
        // object, not a local of Initialize. It must stay in place for as long as the subscription
        // can fire.
        from.AddCall(this, [&to](uint32_t type, uint32_t id, uint32_t segment) { to(type, id, segment); });
    };
    // Takes all registered types, enabled or not. A type built on EventTypeControllerBase reports
    // itself as disabled until it is initialised, so a filter here could leave it unconnected for
    // good.
    for (const auto& type : _types->Subs()) {
        // Requests to start a level go straight to the game's adapter, while the three signals
        // below are repeated through Events with the same type, id and segment.
        type->ProviderLevels().RequestLevelStart.Add(&adapterLevels, &IEventsAdapterLevels::RequestLevelStart);
        IEventTypeProviderEventsStates& states = type->ProviderEventsStates();
        passOn(states.EventLaunched, Events.EventLaunched);
        passOn(states.EventFinished, Events.EventFinished);
        passOn(states.EventLevelsValidated, Events.EventLevelsValidated);
    }
}

}  // namespace vellicor::events

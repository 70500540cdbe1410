/*
 * Stands between the game and the events module: calls about levels and screens go into the
 * module's public API, and the module's requests for popups and widget removal come back out as
 * events of this class. Calls about an event's level rely on _currentRequest, which names the
 * event being played. Without a current request they do nothing, or return null or false. The
 * other calls carry their own ids or level type and work without it.
 */
#include "liveops/adapters/events/EventsAdapterApi.h"

#include <algorithm>

#include "engine/EnumNames.h"
#include "levels/catalogue/PackCatalog.h"
#include "liveops/adapters/events/EventsHostAdapters.h"

namespace vellicor::adapters {

// Both module events are hooked up at construction, so requests are passed on even before Init.
EventsAdapterApi::EventsAdapterApi(Ref<events::SubControllerPublicApi> moduleApi) : _moduleApi(std::move(moduleApi)) {
    _moduleApi->Ui.ShowPopupRequest.AddCall(this, [this] { ShowPopupRequest(); });
    _moduleApi->Ui.TerminateWidgetRequest.AddCall(this, [this](const JexoId& id) { TerminateWidgetRequest(id); });
}

// The two adapters arrive after construction. Until then, the notices about the tutorial and the
// total count of levels are dropped without an error, because both methods test for null.
void EventsAdapterApi::Init(Ref<EventsAdapterTutorial> tutorialAdapter, Ref<EventsAdapterLevels> levelsAdapter) {
    _tutorialAdapter = std::move(tutorialAdapter);
    _levelsAdapter = std::move(levelsAdapter);
}

// ---- Levels ----

void EventsAdapterApi::AnyLevelStarted(const std::string& id, int levelType) {
    // Reports levels of every type, so it doesn't look at the current request; EventLevelStarted
    // is the separate notice for the event's own level.
    _moduleApi->Levels.AnyLevelStarted({id, levelType});
}

void EventsAdapterApi::AnyLevelCompleted(const std::string& id, int levelType, const events::AnyLevelResult& result) {
    _moduleApi->Levels.AnyLevelCompleted({id, levelType}, result);
}

void EventsAdapterApi::OnTotalCompletedLevelsCountChanged() {
    if (_levelsAdapter) _levelsAdapter->OnTotalCompletedLevelsCountChanged();
}

void EventsAdapterApi::ClientTutorialCompleted() {
    if (_tutorialAdapter) _tutorialAdapter->ClientTutorialCompleted();
}

void EventsAdapterApi::EventLevelStarted() {
    // The request is copied first, so the reference passed to the module stays valid even if a
    // listener changes the current request during the call.
    if (const auto request = _currentRequest) _moduleApi->Levels.EventLevelStarted(*request);
}

void EventsAdapterApi::EventLevelProgressChanged(float progress) {
    if (const auto request = _currentRequest) _moduleApi->Levels.EventsLevelProgressChanged(*request, progress);
}

void EventsAdapterApi::EventLevelCompleted(int timeSec, const Boosters& boosters) {
    // A negative time becomes 0 before the cast; otherwise -1 would turn into 4294967295 seconds.
    const auto seconds = static_cast<uint32_t>(std::max(0, timeSec));
    if (const auto request = _currentRequest) _moduleApi->Levels.EventLevelCompleted(*request, {seconds, boosters});
}

storage::Bytes EventsAdapterApi::GetBytesFromLevelPack(const Request& request) {
    // The level catalogue is read by the same route as a balance file, only under a fixed file
    // name.
    return GetBalanceBytesFromLevelPack(request.EventType, request.EventId, levels::CatalogResourceName);
}

storage::Bytes EventsAdapterApi::GetBalanceBytesFromLevelPack(uint32_t eventType, uint32_t eventId,
                                                              const std::string& fileName) {
    return _moduleApi->Levels.GetBytesFromLevelPack(eventType, eventId, fileName);
}

// ---- Screens ----

std::shared_ptr<events::EventWinScreenData> EventsAdapterApi::GetWinScreenData() {
    // Null tells the win screen that the finished level belonged to no current event.
    if (!_currentRequest) return nullptr;
    return _moduleApi->Ui.GetWinScreenData(_currentRequest->EventType, _currentRequest->EventId);
}

events::WidgetCards EventsAdapterApi::GetWinScreenWidgets(int levelType) {
    return _moduleApi->Ui.GetWinScreenWidgetsList(levelType);
}

events::WidgetWallets EventsAdapterApi::GetWinScreenWallets(int levelType) {
    return _moduleApi->Ui.GetWalletsList(levelType);
}

bool EventsAdapterApi::OpenEventScreen(const Request& request, events::OpenPlacement placement) {
    // The module takes the placement as text, so the enumerator's name is sent; renaming an
    // enumerator would change what the module receives.
    return _moduleApi->Ui.OpenEventScreen(request.EventType, request.EventId, EnumName(placement));
}

bool EventsAdapterApi::OpenEventScreenWithCurrentRequest(const std::string& placement) {
    // Here the placement is already text and passes through unchanged. False means either that
    // there is no current request or that the module didn't open the screen.
    return _currentRequest &&
           _moduleApi->Ui.OpenEventScreen(_currentRequest->EventType, _currentRequest->EventId, placement);
}

}  // namespace vellicor::adapters

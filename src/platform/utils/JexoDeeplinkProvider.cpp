/*
 * Holds one link as raw text and in parsed form. The link pending at start and those that native
 * messages bring later go through Store, which writes both fields together. When the application
 * goes to the background, the link is dropped here and on the native side.
 */
#include "platform/utils/JexoDeeplinkProvider.h"

#include "core/di/ProjectContext.h"
#include "platform/utils/JexoStaticUtils.h"

namespace vellicor::platform {

void JexoDeeplinkProvider::OnInitialize() {
    ProjectContext::GetInstance<IJexoAppController>()->AppStateChanged.Add(this,
                                                                           &JexoDeeplinkProvider::OnAppStateChanged);
    JexoDispatcher::RegisterListener(this);
    // Asked after the listener is registered, so a link activated in between still has a receiver.
    Store(JexoStaticUtils::GetDeeplink());
    SetInitialized();
}

void JexoDeeplinkProvider::OnNativeMessage(const std::string& message, const std::string& data) {
    if (message == "EDeeplinkActivated") Store(data);
}

void JexoDeeplinkProvider::Store(const std::string& text) {
    _text = text;
    JexoDeeplink::TryParseDeeplink(text, _deeplink);
}

void JexoDeeplinkProvider::OnAppStateChanged(JexoAppState state) {
    if (state != JexoAppState::background) return;
    ClearDeeplink();
    // ClearDeeplink empties just this object's copy; the native side keeps its own pending link
    // until told.
    JexoStaticUtils::ResetDeeplink();
}

}  // namespace vellicor::platform

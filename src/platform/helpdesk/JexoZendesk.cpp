/*
 * Connects the game to the native help desk module. Ticket values gather in _customParameters, and
 * Payload turns them into the JSON that goes with each screen or ticket. Unread counts are left to
 * the ZendeskRequestMessagesController, which asks through a callback and gets the answer by way
 * of OnNativeMessage. OnInitialize must run before any screen, ticket or count request, as
 * CheckInitialized throws otherwise.
 */
#include "platform/helpdesk/JexoZendesk.h"

#include <algorithm>

#include "core/di/Exceptions.h"
#include "core/json/JsonValue.h"
#include "engine/Application.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "platform/app/IJexoAppController.h"
#include "platform/transport/AndroidInvoker.h"
#include "platform/transport/WrapperContext.h"

namespace vellicor::platform {

namespace {

void Call(const char* method, const NativeArgs& args = {}) {
    AndroidInvoker::CallStatic(AndroidModule::Zendesk, method, JexoZendesk::Tag, args);
}

// Replacing in place keeps one entry per key, at the position where it was first set.
void SetField(TicketFields& fields, const std::string& key, const std::string& value) {
    auto known = std::ranges::find(fields, key, &TicketFields::value_type::first);
    if (known == fields.end()) {
        fields.emplace_back(key, value);
    } else {
        known->second = value;
    }
}

}  // namespace

void JexoZendesk::OnInitialize() {
    WrapperContext::Bind<IJexoZendesk>(this);
    // Created before the focus and message listeners are registered, because both handlers use
    // _messages without a check.
    _messages = std::make_shared<ZendeskRequestMessagesController>([] { Call("CheckTickets"); },
                                                                   [this](int count) { UpdateMessagesCount(count); });
    App().FocusChanged.Add(this, &JexoZendesk::OnFocusChanged);
    JexoDispatcher::RegisterListener(this);
    Call("Initialize");
    SetInitialized();

    Ref<JexoZendesk> self(this);
    WrapperContext::AddCallback<IJexoAbController>([self](Ref<IJexoAbController> abController) {
        if (!self) return;
        abController->ActualGroupsUpdated.Add(self.Get(), &JexoZendesk::OnActualGroupsUpdated);
        // Groups that were known before this subscription are taken over here; the event only
        // brings later changes.
        self->OnActualGroupsUpdated(abController->ActualGroups());
    });
    WrapperContext::AddCallback<IConfigController>([self](Ref<IConfigController> config) {
        if (self) self->_messages->SetConfig(config);
    });
    WrapperContext::AddCallback<IJexoUtils>([self](Ref<IJexoUtils> utils) {
        if (self) self->_utils = utils;
    });
    Ref<IJexoAppController> appController = WrapperContext::GetInstance<IJexoAppController>();
    SetCustomParameter(Fields->InstallDate, appController->InstallDate().ToRoundTripText());
    SetCustomParameter(Fields->User, appController->Zolm());
}

void JexoZendesk::CheckInitialized() const {
    if (!IsInitialized()) throw ENotInitializedException(ServiceType::OfObject(*this));
}

void JexoZendesk::OnActualGroupsUpdated(const std::vector<std::string>& groups) {
    std::string text;
    for (const std::string& group : groups) text += (text.empty() ? "" : ",") + group;
    SetCustomParameter(Fields->AbGroups, text);
}

void JexoZendesk::SetCustomParameter(const std::string& key, const std::string& value) {
    SetField(_customParameters, key, value);
}

std::string JexoZendesk::Payload(const TicketFields& additionalKeys) {
    // Measured again for each payload, since the free space changes. Until IJexoUtils has arrived,
    // nothing is added here.
    if (_utils) SetCustomParameter(Fields->FreeStorageBytes, std::to_string(_utils->GetAvailableDiskMemoryBytes()));
    // The additional keys go into a copy: a "user" of "b" overrides a stored "a" in this payload,
    // and the next one has "a" again.
    TicketFields fields = _customParameters;
    for (const auto& [key, value] : additionalKeys) SetField(fields, key, value);
    std::string json = "{";
    for (const auto& [key, value] : fields) {
        if (json.size() > 1) json += ',';
        // Only the value is filtered. Keys are written as they stand, so they must need no
        // escaping in JSON.
        json += "\"" + key + "\":\"" + TalvenorAnalytics::RemoveInvalidJsonFieldSymbols(value) + "\"";
    }
    return json + "}";
}

void JexoZendesk::Open(const char* screen, const TicketFields& additionalKeys) {
    CheckInitialized();
    _messages->OnZendeskOpened();
    std::string payload = Payload(additionalKeys);
    // Set before the native call, so that a change of focus caused by the screen already finds it.
    _isZendeskOpened = true;
    Call(screen, {payload});
}

void JexoZendesk::ShowUserTickets(int) {
    Open("ShowUserTickets");
}
void JexoZendesk::ShowHelpCenter(int) {
    Open("ShowHelpCenter");
}
void JexoZendesk::StartNewRequest(int) {
    Open("StartNewRequest");
}
void JexoZendesk::StartNewRequestWithAdditionalKeys(int, const TicketFields& additionalKeys) {
    Open("StartNewRequest", additionalKeys);
}

// Doesn't go through Open: with no screen shown, the next gain of focus must not count as closing
// one.
void JexoZendesk::SendTicketWithoutUI(int, const std::string& description, const TicketFields& additionalKeys) {
    CheckInitialized();
    Call("SendTicketWithoutUI", {Payload(additionalKeys), description});
}

void JexoZendesk::RequestUnreadMessagesCount() {
    CheckInitialized();
    _messages->RequestUnreadMessagesCount();
}

void JexoZendesk::OnNativeMessage(const std::string& message, const std::string& data) {
    if (message != "ETicketsCountUpdated") return;
    // OnMessagesCount takes -1 as an answer without a number.
    int count = -1;
    JsonValue(data).TryTo(count);
    _messages->OnMessagesCount(count);
}

void JexoZendesk::OnFocusChanged(bool hasFocus) {
    // Losing the focus leaves the flag alone, since the exchange isn't reached. The first gain
    // after Open clears it, so one opening raises ZendeskClosed once.
    if (!hasFocus || !std::exchange(_isZendeskOpened, false)) return;
    _messages->OnZendeskClosed();
    ZendeskClosed();
}

}  // namespace vellicor::platform

/*
 * Combines the lasting ticket parameters, the unread counter and the knowledge of an open screen
 * in one service. The methods that show a screen share Open, and SendTicketWithoutUI shares its
 * payload. SetCustomParameter needs no initialization, so values can be set before it.
 */
#pragma once

#include "platform/ab/IJexoAbController.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "platform/helpdesk/ZendeskRequestMessagesController.h"
#include "platform/transport/JexoDispatcher.h"
#include "platform/utils/IJexoUtils.h"

namespace vellicor::platform {

// The help desk by the native module. The screens are closed when the application has the focus again.
class JexoZendesk : public EInitializeBase, public IJexoZendesk, public IJexoMessageListener {
public:
    static constexpr const char* Tag = "[zendesk]";

    JexoZendesk() = default;
    // The fields must not be null, as OnInitialize reads the ids from them.
    explicit JexoZendesk(std::shared_ptr<const HelpDeskFields> fields) { Fields = std::move(fields); }

    // Gives 0 until OnInitialize has created the controller.
    int MessagesCount() const override { return _messages ? _messages->MessagesCount() : 0; }
    void ShowUserTickets(int themeId) override;
    void ShowHelpCenter(int themeId) override;
    void SetCustomParameter(const std::string& key, const std::string& value) override;
    void RequestUnreadMessagesCount() override;
    void StartNewRequest(int themeId) override;
    void StartNewRequestWithAdditionalKeys(int themeId, const TicketFields& additionalKeys) override;
    void SendTicketWithoutUI(int themeId, const std::string& description, const TicketFields& additionalKeys) override;

    void OnNativeMessage(const std::string& message, const std::string& data) override;

protected:
    void OnInitialize() override;

private:
    void CheckInitialized() const;
    void Open(const char* screen, const TicketFields& additionalKeys = {});
    std::string Payload(const TicketFields& additionalKeys);
    void OnActualGroupsUpdated(const std::vector<std::string>& groups);
    void OnFocusChanged(bool hasFocus);

    TicketFields _customParameters;
    std::shared_ptr<ZendeskRequestMessagesController> _messages;
    // Null until the context delivers it; Payload checks for that.
    Ref<IJexoUtils> _utils;
    // Set by Open and cleared by the next gain of focus.
    bool _isZendeskOpened = false;
};

}  // namespace vellicor::platform

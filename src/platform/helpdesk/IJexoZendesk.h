#pragma once

#include <string>
#include <utility>
#include <vector>

#include "core/di/EInitializeBase.h"
#include "platform/helpdesk/HelpDeskFields.h"

namespace vellicor::platform {

// Values of the help desk's custom ticket fields by the fields' ids, in the order of their setting.
using TicketFields = std::vector<std::pair<std::string, std::string>>;

// The help desk: its screens, tickets without a screen, and the number of unread answers.
class IJexoZendesk : public virtual IEInitialize {
public:
    std::shared_ptr<const HelpDeskFields> Fields = std::make_shared<HelpDeskFields>();

    virtual int MessagesCount() const = 0;
    Event<int> UpdateMessagesCount;
    Event<> ZendeskClosed;

    virtual void ShowUserTickets(int themeId) = 0;
    virtual void ShowHelpCenter(int themeId) = 0;
    // Goes with every ticket and screen from now on.
    virtual void SetCustomParameter(const std::string& key, const std::string& value) = 0;
    virtual void RequestUnreadMessagesCount() = 0;
    virtual void StartNewRequest(int themeId) = 0;
    // Additional keys hold for this ticket only.
    virtual void StartNewRequestWithAdditionalKeys(int themeId, const TicketFields& additionalKeys) = 0;
    virtual void SendTicketWithoutUI(int themeId, const std::string& description,
                                     const TicketFields& additionalKeys) = 0;
};

}  // namespace vellicor::platform

#pragma once

#include <functional>
#include <optional>

#include "engine/DateTime.h"
#include "platform/config/IConfigController.h"
#include "platform/transport/WrapperSaveHelper.h"

namespace vellicor::platform {

// Decides when to ask for the number of unread answers: only some days after the help desk was last opened, once in an
// interval, and no more once there are answers that the user has not looked at.
class ZendeskRequestMessagesController : public Object {
public:
    ZendeskRequestMessagesController(Action checkTickets, std::function<void(int)> countChanged)
        : _checkTickets(std::move(checkTickets)), _countChanged(std::move(countChanged)) {}

    int MessagesCount() const { return _messagesCount; }
    void SetConfig(Ref<IConfigController> config);
    void RequestUnreadMessagesCount();
    void OnMessagesCount(int count);  // -1: the answer could not be read
    void OnZendeskOpened();
    void OnZendeskClosed();

private:
    void OnConfigUpdated();

    Action _checkTickets;
    std::function<void(int)> _countChanged;
    WrapperSaveHelper _saveHelper{1};
    Ref<IConfigController> _config;
    std::optional<DateTime> _lastZendeskOpened;  // none until it is needed
    std::optional<DateTime> _lastRequest;
    int _daysFromLastZendeskOpen = 10;
    int _requestInterval = 60;  // seconds
    bool _isRequested = false;
    bool _isRequestBlocked = false;
    int _messagesCount = 0;
};

}  // namespace vellicor::platform

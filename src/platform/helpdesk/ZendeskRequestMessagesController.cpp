/*
 * Decides when the unread count may be asked for and remembers the last one. One request runs at a
 * time, at intervals, and only for some days after the help desk was last opened. A positive count
 * blocks further requests until OnZendeskOpened lifts the block.
 */
#include "platform/helpdesk/ZendeskRequestMessagesController.h"

#include "core/time/ETime.h"

namespace vellicor::platform {

namespace {
constexpr const char* LastOpenedKey = "LastZendeskOpened";
constexpr const char* IntervalKey = "zendesk_requests_interval_sec";
constexpr const char* DaysKey = "zendesk_days_after_ticket";
}  // namespace

void ZendeskRequestMessagesController::SetConfig(Ref<IConfigController> config) {
    _config = config;
    _config->ConfigUpdated.Add(this, &ZendeskRequestMessagesController::OnConfigUpdated);
    OnConfigUpdated();
}

void ZendeskRequestMessagesController::OnConfigUpdated() {
    int value = 0;
    // A key that can't be read leaves the earlier setting in force.
    if (_config->TryGetValue(IntervalKey, value)) _requestInterval = value;
    if (_config->TryGetValue(DaysKey, value)) _daysFromLastZendeskOpen = value;
}

void ZendeskRequestMessagesController::RequestUnreadMessagesCount() {
    if (_isRequested || _isRequestBlocked) return;
    DateTime now = ETime::UtcNow();
    // With an interval of 60 seconds, a request exactly 60 seconds after the last is still
    // refused.
    if (_lastRequest && now - *_lastRequest <= TimeSpan::FromSeconds(_requestInterval)) return;
    if (!_lastZendeskOpened) {
        DateTime stored;
        // Somebody who never opened it counts as having done so just now.
        _lastZendeskOpened =
            _saveHelper.TryToRead(LastOpenedKey, stored) ? stored : now.AddSeconds(-_requestInterval - 1);
    }
    if (now - *_lastZendeskOpened >= TimeSpan::FromDays(_daysFromLastZendeskOpen)) return;
    _lastRequest = now;
    // Set before the call, so that even an answer given during it clears the flag.
    _isRequested = true;
    _checkTickets();
}

void ZendeskRequestMessagesController::OnMessagesCount(int count) {
    _isRequested = false;
    // After -1 the old number stays and is announced again.
    if (count != -1) {
        _messagesCount = count;
        if (count > 0) _isRequestBlocked = true;
    }
    _countChanged(_messagesCount);
}

void ZendeskRequestMessagesController::OnZendeskOpened() {
    _lastZendeskOpened = ETime::UtcNow();
    _saveHelper.Save(LastOpenedKey, *_lastZendeskOpened);
    _isRequestBlocked = false;
}

void ZendeskRequestMessagesController::OnZendeskClosed() {
    // Forgetting the last request lets the count refresh right after a visit, without waiting for
    // the interval.
    _lastRequest.reset();
    RequestUnreadMessagesCount();
}

}  // namespace vellicor::platform

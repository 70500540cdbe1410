#pragma once

#include <list>
#include <memory>
#include <vector>

#include "devtools/menu/PirkItem.h"
#include "devtools/menu/pages/logs/PirkLogFileWriter.h"
#include "devtools/menu/pages/logs/PirkLogMessage.h"
#include "engine/Event.h"

namespace vellicor::devtools {

// The page "Logs". While the menu is on, it keeps the newest lines of the application's log and passes all of them to
// the auto-log file. A line may be written by any thread, or in the middle of a layout pass, so it first waits in a
// queue and joins the list at the start of the next frame.
class PirkLog : public IPirkItem, public IPirkItemActivated, public IPirkBadgeProvider, public IPirkLogControl {
public:
    PirkLog();

    std::string GetItemName() const override { return "Logs"; }
    Node* CreateView(Node* parent) override;
    void Activate() override;
    void Deactivate() override;

    int GetBadges() const override { return _errorCount; }
    DateTime GetLastAlertTime() const override { return _lastErrorTime; }
    void MarkBadgesRead() override { _errorCount = 0; }
    void SetCallback(BadgesChanged onBadgesChanged) override { _badgesChanged = std::move(onBadgesChanged); }
    void RemoveCallback() override { _badgesChanged = nullptr; }

    std::vector<LogMessagePtr> GetMessages(const LogFilter& filter = LogFilter()) const;  // the oldest comes first
    // These two raise no events.
    void Clear() { _messages.clear(); }
    void TrimToCountLimit() override;

    void StopAutoLogToFileThread() override { LogFileWriter.StopAutoLogThread(); }

    Event<const LogMessagePtr&> NewMessage, RemoveMessage;
    PirkLogFileWriter LogFileWriter;

private:
    struct Inbox;

    void TakeInbox();
    void Add(PirkLogMessage message);
    LogMessagePtr RemoveOldest(bool sparesErrors);  // returns null if only spared errors are left

    std::shared_ptr<Inbox> _inbox;  // null while the menu is off
    int _listener = 0;
    std::list<LogMessagePtr> _messages;
    int _errorCount = 0;
    DateTime _lastErrorTime;
    BadgesChanged _badgesChanged;
};

}  // namespace vellicor::devtools

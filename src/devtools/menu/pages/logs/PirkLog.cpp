/*
 * Collects log lines from any thread and hands them to the main thread in batches. The listener
 * fills the inbox under its mutex, and the posted TakeInbox empties it and gives each line to Add.
 * Add queues the line for the file, makes room in the list and raises the events that an open view
 * follows. Activate must come first, and Deactivate ends the flow and empties the list.
 */
#include "devtools/menu/pages/logs/PirkLog.h"

#include <algorithm>
#include <iterator>
#include <mutex>
#include <utility>

#include "core/utils/ApplicationUtils.h"
#include "devtools/menu/PirkController.h"
#include "devtools/menu/PirkUiTemplates.h"
#include "devtools/menu/pages/logs/PirkLogView.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/MainThread.h"

namespace vellicor::devtools {

namespace {

ELogType LogTypeOf(LogKind kind) {
    // Any kind other than Info and Warning counts as an error.
    return kind == LogKind::Info ? ELogType::Info : kind == LogKind::Warning ? ELogType::Warning : ELogType::Error;
}

}  // namespace

// The log's listener shares it, because another thread may still be inside the listener when the page has gone.
struct PirkLog::Inbox {
    std::mutex Mutex;
    std::vector<PirkLogMessage> Messages;
    bool IsBeingTaken = false;  // main thread only
};

PirkLog::PirkLog() : LogFileWriter(ApplicationUtils::PersistentDirectory() + "/Logs") {}

Node* PirkLog::CreateView(Node* parent) {
    PirkLogView* view = PirkUiTemplates::CreateItem<PirkLogView>(parent, "PirkLogView");
    view->Initialize(this);
    return view->GetNode();
}

void PirkLog::Activate() {
    // A second call must not add a second listener, or each line would arrive twice.
    if (_inbox) return;
    _inbox = std::make_shared<Inbox>();
    auto capture = [inbox = _inbox, take = Action(WhileAlive(this, &PirkLog::TakeInbox))](
                       const std::string& text, const std::string& trace, LogKind kind) {
        MainThread& mainThread = App().GetMainThread();
        // If showing a message logged another one, the two would feed each other within one frame.
        if (mainThread.IsCurrent() && inbox->IsBeingTaken) return;
        std::lock_guard lock(inbox->Mutex);
        // Only the first line of a batch posts the task. Three lines that arrive before it runs
        // cost one post and are taken together.
        if (inbox->Messages.empty()) mainThread.Post(take);
        inbox->Messages.push_back({text, trace, LogTypeOf(kind), DateTime::Now()});
    };
    _listener = App().GetLog().Listen(capture);
}

void PirkLog::Deactivate() {
    App().GetLog().Unlisten(std::exchange(_listener, 0));
    // A TakeInbox that is already posted finds null here and returns.
    _inbox = nullptr;
    Clear();
}

std::vector<LogMessagePtr> PirkLog::GetMessages(const LogFilter& filter) const {
    std::vector<LogMessagePtr> found;
    std::ranges::copy_if(_messages, std::back_inserter(found), [&](const auto& held) { return filter.Accepts(*held); });
    return found;
}

void PirkLog::TrimToCountLimit() {
    const bool sparesErrors = !PirkController::IsApplyLogsLimitToError();
    // Also ends when RemoveOldest finds nothing more to remove, so spared errors can leave the
    // list above the limit.
    while (std::ssize(_messages) > PirkController::LogsLimit() && RemoveOldest(sparesErrors)) {
    }
}

void PirkLog::TakeInbox() {
    // This copy keeps the inbox alive if a listener of the events calls Deactivate during the
    // loop.
    const std::shared_ptr<Inbox> inbox = _inbox;
    if (!inbox) return;
    std::vector<PirkLogMessage> messages;
    {
        std::lock_guard lock(inbox->Mutex);
        // The swap keeps the lock short. Other threads can log while the batch is shown, and their
        // lines form the next batch.
        messages.swap(inbox->Messages);
    }
    inbox->IsBeingTaken = true;
    for (PirkLogMessage& message : messages) Contain([&] { Add(std::move(message)); });
    inbox->IsBeingTaken = false;
}

void PirkLog::Add(PirkLogMessage message) {
    if (PirkController::IsAutoLogToFile()) {
        LogFileWriter.AutoSave(message.ToString() + "\n", std::chrono::seconds(PirkController::AutoLogToFileTimeout()));
    }
    const int limit = PirkController::LogsLimit();
    const bool isError = message.LogType == ELogType::Error, sparesErrors = !PirkController::IsApplyLogsLimitToError();
    // With a limit of 100 and errors spared, a new line pushes out the oldest line that is no
    // error. If all 100 are errors, a new error is still added, up to 5100 messages. From then on
    // each new error pushes out the oldest message of any type.
    if (std::ssize(_messages) >= limit) {
        // A game that fails in every frame must not fill the memory.
        const bool isFullOfErrors = isError && std::ssize(_messages) - limit >= PirkLogConstants::MostSparedErrors;
        if (const LogMessagePtr removed = RemoveOldest(sparesErrors && !isFullOfErrors)) RemoveMessage(removed);
    }
    // Only spared errors fill the list, so this line goes to the file but not to the list.
    if (!isError && sparesErrors && std::ssize(_messages) >= limit) return;

    const LogMessagePtr added = _messages.emplace_back(std::make_shared<PirkLogMessage>(std::move(message)));
    NewMessage(added);
    if (!isError) return;
    // Counts errors since the badges were last read. Removing messages doesn't lower it.
    ++_errorCount;
    _lastErrorTime = DateTime::Now();
    if (_badgesChanged) _badgesChanged(this);
}

LogMessagePtr PirkLog::RemoveOldest(bool sparesErrors) {
    const auto oldest = std::ranges::find_if(_messages, [sparesErrors](const LogMessagePtr& message) {
        return !sparesErrors || message->LogType != ELogType::Error;
    });
    if (oldest == _messages.end()) return nullptr;
    // Moved out before the erase, so that the caller can still pass the message to RemoveMessage.
    LogMessagePtr removed = std::move(*oldest);
    _messages.erase(oldest);
    return removed;
}

}  // namespace vellicor::devtools

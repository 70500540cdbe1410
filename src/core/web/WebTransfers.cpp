/*
 * Runs requests side by side on one network thread and hands out their answers on the main thread.
 * Add makes an entry with its transfer, which StartIfDue passes to NetworkThread once its latency
 * is over. There libcurl works on it until End marks it as finished. EUpdate looks for finished
 * and timed-out entries, removes them and calls Finish on their requests. The two threads meet in
 * the members under _mutex and in the atomic ones of Transfer.
 */
#include "core/web/WebTransfers.h"

#include <curl/curl.h>

#include <algorithm>
#include <chrono>
#include <climits>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "core/utils/MachineNetwork.h"
#include "core/web/Transfer.h"
#include "engine/Clock.h"
#include "engine/Log.h"

namespace vellicor::core {

// Runs libcurl for all transfers.
class NetworkThread {
public:
    ~NetworkThread() {
        Tell([&] { _isEnding = true; });
        _thread.join();
    }

    void Start(std::shared_ptr<Transfer> transfer) {
        Tell([&] {
            _new.push_back(std::move(transfer));
            // Counted here and not on the network thread, so WaitUntilIdle also sees a transfer
            // that hasn't been picked up yet.
            ++_unfinished;
        });
    }
    void Abort(Transfer& transfer) {
        Tell([&] { transfer.IsAborted = true; });
    }
    bool WaitUntilIdle(std::chrono::seconds longest) {
        std::unique_lock lock(_mutex);
        return _ended.wait_for(lock, longest, [&] { return _unfinished == 0; });
    }

private:
    void Tell(const std::function<void()>& change) {
        std::lock_guard lock(_mutex);
        change();
        // Before Run has set _multi there is nothing to wake; its first TakeNew sees the change
        // anyway.
        if (_multi) curl_multi_wakeup(_multi);
    }

    void Run() {
        static const CURLcode initialised = curl_global_init(CURL_GLOBAL_DEFAULT);
        if (initialised != CURLE_OK) LogError(std::string("No network: ") + curl_easy_strerror(initialised));
        CURLM* multi = curl_multi_init();
        Tell([&] { _multi = multi; });
        while (TakeNew()) {
            int running = 0;
            curl_multi_perform(_multi, &running);
            EndFinished();
            // Sleeps until there is traffic, a timer of libcurl runs out or Tell wakes it. A
            // wake-up that came since TakeNew ends the wait at once, so no change is missed.
            curl_multi_poll(_multi, nullptr, 0, INT_MAX, nullptr);
        }
        for (const auto& transfer : _running) curl_multi_remove_handle(_multi, transfer->Handle());
        curl_multi_cleanup(_multi);
    }

    // Returns false when the thread shall end.
    bool TakeNew() {
        std::unique_lock lock(_mutex);
        if (_isEnding) return false;
        std::vector<std::shared_ptr<Transfer>> added = std::exchange(_new, {});
        lock.unlock();
        for (std::shared_ptr<Transfer>& transfer : added) {
            curl_multi_add_handle(_multi, transfer->Open());
            _running.push_back(std::move(transfer));
        }
        return true;
    }

    void EndFinished() {
        int more = 0;
        while (CURLMsg* message = curl_multi_info_read(_multi, &more)) {
            // Removing the handle invalidates the message, so End gets the result as a copy.
            End(std::ranges::find(_running, message->easy_handle, &Transfer::Handle), message->data.result);
        }
        for (auto transfer = _running.begin(); transfer != _running.end();) {
            transfer = (*transfer)->IsAborted ? End(transfer, CURLE_ABORTED_BY_CALLBACK) : transfer + 1;
        }
    }

    using Place = std::vector<std::shared_ptr<Transfer>>::iterator;
    Place End(Place transfer, CURLcode result) {
        // The order matters: libcurl must let go of the handle before Finish frees it, and
        // IsFinished follows Finish because the main thread may then take the answer. The count
        // drops last, so WaitUntilIdle can't return before the mark is set.
        curl_multi_remove_handle(_multi, (*transfer)->Handle());
        (*transfer)->Finish(result);
        (*transfer)->IsFinished = true;
        Place next = _running.erase(transfer);
        std::lock_guard lock(_mutex);
        --_unfinished;
        _ended.notify_all();
        return next;
    }

    std::mutex _mutex;
    std::condition_variable _ended;
    std::vector<std::shared_ptr<Transfer>> _new;
    int _unfinished = 0;
    bool _isEnding = false;
    CURLM* _multi = nullptr;
    std::vector<std::shared_ptr<Transfer>> _running;  // this thread's alone
    // Declared last, so that the members above exist before Run uses them.
    std::thread _thread{&NetworkThread::Run, this};
};

WebTransfers::WebTransfers() = default;
WebTransfers::~WebTransfers() = default;

void WebTransfers::Add(std::shared_ptr<WebRequest> request) {
    if (!_updater && (_updater = EUpdater::Instance())) _updater->Add(this);
    LocalRoute route = RouteOf(request->Url());
    if (!route.Socket) App().Shared<MachineNetwork>().NoteCall(request->Url());
    request->MakeTransfer(route.Socket);
    StartIfDue(_entries.emplace_back(Entry{std::move(request), App().GetClock().RealTime(), route.Latency}));
}

void WebTransfers::Remove(const WebRequest& request) {
    auto found = std::ranges::find(_entries, &request, [](const Entry& entry) { return entry.Request.get(); });
    if (found == _entries.end()) return;
    // A transfer still waiting for its latency is unknown to the network thread and needs no
    // abort.
    if (found->StartFrame >= 0 && !request._transfer->IsFinished) _thread->Abort(*request._transfer);
    _entries.erase(found);
}

WebTransfers::LocalRoute WebTransfers::RouteOf(const std::string& url) const {
    constexpr std::string_view Scheme = "http://";
    if (!Router || !url.starts_with(Scheme)) return {};
    // Of "host:8080/list" behind the scheme, the router gets "host:8080"; without a path, query or
    // fragment it gets the whole rest.
    size_t end = std::min(url.find_first_of("/?#", Scheme.size()), url.size());
    return Router(url.substr(Scheme.size(), end - Scheme.size())).value_or(LocalRoute{});
}

void WebTransfers::StartIfDue(Entry& entry) {
    const Clock& clock = App().GetClock();
    if (entry.StartFrame >= 0 || clock.RealTime() < entry.SentAt + entry.Latency) return;
    entry.StartFrame = clock.FrameCount();
    if (!_thread) _thread = std::make_unique<NetworkThread>();
    _thread->Start(entry.Request->_transfer);
}

void WebTransfers::WaitForAnswers() {
    if (_thread && !_thread->WaitUntilIdle(std::chrono::minutes(2))) {
        throw std::runtime_error("a server has not answered for two minutes");
    }
}

void WebTransfers::EUpdate() {
    const Clock& clock = App().GetClock();
    // Collected first, because Remove and callbacks that send or abort change _entries. These
    // references also keep the requests alive through Finish.
    std::vector<std::shared_ptr<WebRequest>> over;
    for (Entry& entry : _entries) {
        StartIfDue(entry);
        // Never in the frame of its start: which frame sees an answer must not depend on the machine's speed.
        bool hasArrived =
            entry.StartFrame >= 0 && entry.StartFrame < clock.FrameCount() && entry.Request->_transfer->IsFinished;
        int timeout = entry.Request->_timeout;
        // The time-out counts from sending, latency included: with 5 seconds, a request sent at
        // 100 is over once the clock is past 105.
        if (hasArrived || (timeout > 0 && clock.RealTime() > entry.SentAt + timeout)) over.push_back(entry.Request);
    }
    for (const std::shared_ptr<WebRequest>& request : over) {
        if (request->IsDone()) continue;  // aborted by the callback of another
        // Comes before Finish, which lets go of the transfer that Remove may have to abort.
        Remove(*request);
        request->Finish();
    }
}

}  // namespace vellicor::core

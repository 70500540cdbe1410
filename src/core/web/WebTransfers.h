#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/threading/EUpdater.h"

namespace vellicor::core {

class NetworkThread;
class WebRequest;

// The requests that are on their way. A thread of its own does the talking, so that no frame waits for a server or a
// disk; once a frame the main thread collects what has arrived, in the order of sending.
class WebTransfers : public Object, public IEUpdate {
public:
    // Where on this machine a host is served.
    struct LocalRoute {
        int Socket = 0;      // this process's descriptor for the place of a Unix socket; 0 leaves it to the network
        double Latency = 0;  // seconds of the application's clock before the request sets out
    };

    WebTransfers();
    ~WebTransfers() override;
    static WebTransfers& Instance() { return App().Shared<WebTransfers>(); }

    // Asked for the host of every "http://" address. A host without a route is looked up as usual.
    std::function<std::optional<LocalRoute>(const std::string& host)> Router;

    // Blocks until every request that has set out is answered; the next frame delivers them. For those who step frames
    // faster than real time passes. Throws if that takes two minutes.
    void WaitForAnswers();

    void EUpdate() override;

private:
    friend class WebRequest;
    struct Entry {
        std::shared_ptr<WebRequest> Request;
        double SentAt = 0, Latency = 0;
        int StartFrame = -1;  // -1 until it sets out
    };

    void Add(std::shared_ptr<WebRequest> request);
    void Remove(const WebRequest& request);
    LocalRoute RouteOf(const std::string& url) const;
    void StartIfDue(Entry& entry);

    std::vector<Entry> _entries;
    std::unique_ptr<NetworkThread> _thread;  // started by the first request
    Ref<EUpdater> _updater;
};

}  // namespace vellicor::core

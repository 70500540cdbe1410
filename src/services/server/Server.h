#pragma once

#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "core/web/WebTransfers.h"
#include "services/server/Fault.h"
#include "services/server/Request.h"

namespace vellicor::services {

class Database;
class Listener;
struct Response;

using Handler = std::function<Reply(const Request&)>;

// The routes of one host. A path that ends in "*" stands for all that begin so; the route added last wins, so a test
// can put its own answer in front of the shipped one.
class Service {
public:
    Service& Get(std::string path, Handler handler) { return On("GET", std::move(path), std::move(handler)); }
    Service& Post(std::string path, Handler handler) { return On("POST", std::move(path), std::move(handler)); }
    Service& On(std::string method, std::string path, Handler handler);

private:
    friend class Server;
    struct Route {
        std::string Method, Path;
        Handler Answer;
    };

    explicit Service(std::recursive_mutex& mutex) : _mutex(mutex) {}
    Reply Answer(Request& request) const;

    std::recursive_mutex& _mutex;
    std::vector<Route> _routes;
};

// The one HTTP server behind every http://<service>.localhost/ address. Only the game itself reaches it.
//
//     server.Host("goals").Get("/api/v1/today", [](const Request& request) {
//         return Reply::Record(GoalsOf(DateTime::UtcNow())).Tagged(request);
//     });
//
// Handlers run off the main thread, one at a time, so their state needs no locks. Of the application they may use the
// date (DateTime::UtcNow), the options and the shipped files (Assets::File); never nodes, loaded assets or its source
// of chance. Every reply carries the server's time in "X-Jexo-Time".
class Server : public Object {
public:
    static constexpr const char* AllServices = "*";
    static constexpr double SlowSeconds = 5;
    static constexpr int Always = std::numeric_limits<int>::max();

    Server();
    ~Server() override;
    // The server of the running application. It starts to listen when the first request is sent to it.
    static Server& Current() { return App().Shared<Server>(); }

    Service& Host(const std::string& name);
    // Also answers on this port of 127.0.0.1, to whoever uses the machine. Throws if the port can't be had.
    void OpenPort(int port);
    // What the services remember between runs; opened at first use. For handlers only.
    Database& GetDatabase();
    void UseDatabase(const std::function<void(Database&)>& use);  // for other callers; no handler runs meanwhile

    // Makes the next `times` requests to a service fail. A service's own fault goes before that of AllServices;
    // Fault::None for AllServices mends them all.
    void Fail(const std::string& service, Fault fault, int times = Always);
    // The same by name, as scenarios and tours write it: "cut-short". Throws for an unknown service or fault.
    void SetFault(const std::string& service, const std::string& fault);
    // Answers a request as if it had come over the network.
    Response Respond(Request request);
    // The watcher sees each request that reaches the server, on the handlers' thread.
    void Watch(std::function<void(const Request&)> watcher);
    // For tests of clients: whatever is answered passes through it, on the handlers' thread.
    void Alter(std::function<void(Reply&)> change);

private:
    struct Failing {
        Fault Kind = Fault::None;
        int Times = 0;
    };

    std::optional<WebTransfers::LocalRoute> RouteTo(const std::string& host);
    int Socket();
    Fault TakeFault(const std::string& service, bool onTheWay);
    Reply Answer(Request& request);
    std::unique_ptr<Listener> Listen(int port = 0);
    void Stop();

    std::recursive_mutex _mutex;  // held while a handler runs
    std::map<std::string, std::unique_ptr<Service>> _services;
    std::vector<std::function<void(const Request&)>> _watchers;
    std::function<void(Reply&)> _change;
    std::unique_ptr<Database> _database;
    std::mutex _faultsMutex;  // its own, so that sending a request never waits for a handler
    std::map<std::string, Failing> _faults;
    std::unique_ptr<Listener> _listener, _openListener;
    bool _hasWarned = false;  // that there is no socket
};

}  // namespace vellicor::services

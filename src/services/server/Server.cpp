/*
 * Answers requests to hosts under .localhost with registered handlers, and can make chosen
 * requests fail on purpose. RouteTo decides which socket a request goes to and applies the faults
 * that strike on the way. A listener then passes the request to Respond, which runs the watchers,
 * a remaining fault or the handler, and last the change to the reply. A recursive mutex guards the
 * services, routes and watchers and is held while a handler runs, while the faults have a mutex of
 * their own.
 */
#include "services/server/Server.h"

#include <fmt/format.h>

#include <algorithm>
#include <random>

#include "core/json/JsonValue.h"
#include "engine/DateTime.h"
#include "engine/Log.h"
#include "services/server/Database.h"
#include "services/server/Listener.h"

namespace vellicor::services {

namespace {

constexpr std::string_view Domain = ".localhost";
constexpr int NobodyListens = -1;  // in place of a socket

// Empty for a host that isn't ours.
std::string ServiceOfHost(std::string host) {
    // Without a port, find returns npos and min makes that the size, so nothing is erased. With
    // one, "goals.localhost:8080" loses ":8080" and the next line leaves "goals".
    host.erase(std::min(host.find(':'), host.size()));  // a port
    return host.ends_with(Domain) ? host.substr(0, host.size() - Domain.size()) : "";
}

std::string Garbage() {
    // The fixed seed gives the same bytes on every call, so a failure seen once can be repeated.
    std::minstd_rand chance(7);
    std::string bytes(600, 0);
    for (char& byte : bytes) byte = static_cast<char>(chance() >> 8);
    return bytes;
}

}  // namespace

Service& Service::On(std::string method, std::string path, Handler handler) {
    std::lock_guard lock(_mutex);
    // Answer takes the first route that matches, so a new one goes to the front to win over older
    // ones.
    _routes.insert(_routes.begin(), Route{std::move(method), std::move(path), std::move(handler)});
    return *this;
}

Reply Service::Answer(Request& request) const {
    // HEAD needs no routes of its own: it is matched against those for GET.
    std::string_view method = request.Method == "HEAD" ? std::string_view("GET") : request.Method;
    for (const Route& route : _routes) {
        bool isOpenEnded = route.Path.ends_with('*');
        std::string_view fixed = std::string_view(route.Path).substr(0, route.Path.size() - isOpenEnded);
        if (route.Method != method || !(isOpenEnded ? request.Path.starts_with(fixed) : request.Path == fixed))
            continue;
        request.Rest = request.Path.substr(fixed.size());
        return route.Answer(request);
    }
    return Reply::NotFound();
}

Server::Server() {
    WebTransfers::Instance().Router = [self = Ref(this)](const std::string& host) {
        return self ? self->RouteTo(host) : std::nullopt;
    };
    App().Quitting.Add(this, &Server::Stop);
}

Server::~Server() = default;

// Handlers use the application, so they must be over before it is taken apart.
void Server::Stop() {
    // The router goes first, so that no new request is sent here while the listeners end. Don't
    // hold _mutex in this method: a listener waits for the requests being answered, and those need
    // the mutex to finish.
    WebTransfers::Instance().Router = nullptr;
    _listener.reset();
    _openListener.reset();
}

std::unique_ptr<Listener> Server::Listen(int port) {
    return std::make_unique<Listener>([this](Request got) { return Respond(std::move(got)); }, port);
}

void Server::OpenPort(int port) {
    // If Listen throws, an earlier open listener stays in place.
    _openListener = Listen(port);
}

Service& Server::Host(const std::string& name) {
    std::lock_guard lock(_mutex);
    std::unique_ptr<Service>& service = _services[name];
    // The constructor is private and open to Server as a friend, which make_unique is not. The
    // service lives on the heap, so the returned reference stays good when the map grows.
    if (!service) service.reset(new Service(_mutex));
    return *service;
}

Database& Server::GetDatabase() {
    // A handler already holds this mutex when it gets here, and so does UseDatabase; that works
    // because the mutex is recursive.
    std::lock_guard lock(_mutex);
    if (!_database) {
        const std::string& folder = App().Options().DataFolder;
        _database = std::make_unique<Database>(folder.empty() ? "" : folder + "/server/server.sqlite");
    }
    return *_database;
}

void Server::UseDatabase(const std::function<void(Database&)>& use) {
    std::lock_guard lock(_mutex);
    use(GetDatabase());
}

void Server::Watch(std::function<void(const Request&)> watcher) {
    std::lock_guard lock(_mutex);
    _watchers.push_back(std::move(watcher));
}

void Server::Alter(std::function<void(Reply&)> change) {
    std::lock_guard lock(_mutex);
    _change = std::move(change);
}

void Server::Fail(const std::string& service, Fault fault, int times) {
    std::lock_guard lock(_faultsMutex);
    // Fault::None for a single service clears nothing. It is stored like any fault and shields
    // that service from one set for all.
    if (service == AllServices && fault == Fault::None) _faults.clear();
    _faults[service] = {fault, times};
}

void Server::SetFault(const std::string& service, const std::string& fault) {
    std::lock_guard lock(_mutex);
    if (service != AllServices && !_services.contains(service)) {
        throw std::invalid_argument("no service is called '" + service + "'");
    }
    auto named = std::ranges::find(FaultNames, fault);
    if (named == FaultNames.end()) {
        throw std::invalid_argument(fmt::format("'{}' is none of {}", fault, fmt::join(FaultNames, ", ")));
    }
    // The position in FaultNames becomes the enum value, so the names must stand in the order of
    // the enum.
    Fail(service, static_cast<Fault>(named - FaultNames.begin()));
}

// Down, slow and silent happen on the way to the server, the others in it. A fault is used up where it happens.
Fault Server::TakeFault(const std::string& service, bool onTheWay) {
    std::lock_guard lock(_faultsMutex);
    for (const char* name : {service.c_str(), AllServices}) {
        auto found = _faults.find(name);
        if (found == _faults.end() || found->second.Times <= 0) continue;
        auto& [kind, times] = found->second;
        // The fault belongs to the other stage and is left for it. Leaving the loop also keeps the
        // fault for all services out: one service set to Garbage isn't slowed down by a Slow set
        // for all.
        if (onTheWay != (kind == Fault::Down || kind == Fault::Slow || kind == Fault::Silent)) break;
        // With a count of 2, two requests fail; the entry then stays at 0 and is passed over
        // above.
        if (times != Always) --times;
        return kind;
    }
    return Fault::None;
}

// With a full disk, or without a temporary folder, the system may have none to give. The next request asks again.
int Server::Socket() {
    try {
        if (!_listener) _listener = Listen();
        return _listener->Socket();
    } catch (const std::exception& error) {
        // One warning is enough for the server's lifetime, though each request may fail anew.
        if (!std::exchange(_hasWarned, true)) LogWarning(std::string("The game's servers are down: ") + error.what());
        return NobodyListens;
    }
}

std::optional<WebTransfers::LocalRoute> Server::RouteTo(const std::string& host) {
    std::string service = ServiceOfHost(host);
    if (service.empty()) return std::nullopt;
    WebTransfers::LocalRoute route{Socket()};
    Fault fault = TakeFault(service, true);
    if (fault == Fault::Down) route.Socket = NobodyListens;
    if (fault == Fault::Slow) route.Latency = SlowSeconds;
    if (fault == Fault::Silent) route.Latency = std::numeric_limits<double>::infinity();
    return route;
}

Response Server::Respond(Request request) {
    request.Service = ServiceOfHost(request.Headers.Get("Host"));
    std::lock_guard lock(_mutex);
    // Watchers run before the fault is taken, so they also see the requests that are about to
    // fail.
    for (const auto& watcher : _watchers) watcher(request);

    Fault fault = TakeFault(request.Service, false);
    Reply reply = fault == Fault::Error     ? Reply::Error(500, "internal server error")
                  : fault == Fault::Garbage ? Reply{.Body = Garbage()}
                                            : Answer(request);
    // The change sees replies made by faults too. It comes before the flipped byte, so that the
    // damage is done to the final body.
    if (_change) _change(reply);
    // Changing the middle byte keeps the length right but not the content. An empty body has
    // nothing to flip, yet the fault is used up.
    if (fault == Fault::WrongChecksum && !reply.Body.empty()) reply.Body[reply.Body.size() / 2] ^= 0x55;
    // A time that the handler or the change has set is kept.
    if (!reply.Headers.Find("X-Jexo-Time")) {
        reply.Headers.Set("X-Jexo-Time", std::to_string(DateTime::UtcNow().UnixSeconds()));
    }
    // The reply is still whole here; CutShort is only passed on as a mark for the listener.
    return {std::move(reply), fault == Fault::CutShort};
}

Reply Server::Answer(Request& request) {
    auto service = _services.find(request.Service);
    if (service == _services.end()) return Reply::NotFound();
    try {
        return service->second->Answer(request);
    } catch (const BadRequest& error) {
        return Reply::Error(400, error.what());
    } catch (const JsonError& error) {
        return Reply::Error(400, error.what());
    } catch (...) {
        // The client learns nothing of the cause, which goes to the log. Only the two exceptions
        // above send their text.
        LogCurrentException();
        return Reply::Error(500, "internal server error");
    }
}

}  // namespace vellicor::services

#include "services/server/Listener.h"

#include <httplib.h>

namespace vellicor::services {

namespace {

constexpr size_t LargestRequest = 4 << 20;
constexpr size_t ThreadCount = 4;

Request RequestOf(const httplib::Request& http) {
    Request request{.Method = http.method, .Path = http.path, .Body = http.body};
    request.Query.insert(http.params.begin(), http.params.end());
    for (const auto& [name, value] : http.headers) request.Headers.Set(name, value);
    return request;
}

void WriteResponse(Response response, httplib::Response& http) {
    Reply& reply = response.Content;
    http.status = reply.Status;
    for (const auto& [name, value] : reply.Headers) http.set_header(name, value);
    if (response.IsCutShort && reply.Status != 304) {
        size_t promised = std::max<size_t>(reply.Body.size(), 1);
        auto sendHalf = [body = std::move(reply.Body)](size_t, size_t, httplib::DataSink& sink) {
            sink.write(body.data(), body.size() / 2);
            return false;
        };
        http.set_content_provider(promised, reply.ContentType, std::move(sendHalf));
    } else if (!reply.Body.empty()) {
        http.set_header("Content-Type", reply.ContentType);
        http.body = std::move(reply.Body);
    }
}

}  // namespace

class Listener::Http : public httplib::Server {
public:
    // The library's queue of five is too short for the client's seven at a time, and an overflow costs a second.
    void LengthenQueue() { ::listen(svr_sock_, SOMAXCONN); }
};

Listener::Listener(std::function<Response(Request)> respond) : _http(std::make_unique<Http>()) {
    httplib::Server::Handler handler = [respond](const httplib::Request& request, httplib::Response& response) {
        WriteResponse(respond(RequestOf(request)), response);
    };
    const std::string anyPath = ".*";
    _http->Get(anyPath, handler).Post(anyPath, handler).Put(anyPath, handler).Delete(anyPath, handler);
    _http->new_task_queue = [] { return new httplib::ThreadPool(ThreadCount); };
    // An idle connection would hold one of the threads, and on loopback a new one costs next to nothing.
    _http->set_keep_alive_max_count(1);
    _http->set_payload_max_length(LargestRequest);
    _http->set_tcp_nodelay(true);
    _http->set_socket_options([](socket_t) {});  // by default another process could bind the same port

    _port = _http->bind_to_any_port("127.0.0.1");
    if (_port < 0) throw std::runtime_error("the game's server finds no free port on 127.0.0.1");
    _http->LengthenQueue();
    _thread = std::thread([this] {
        _http->listen_after_bind();
        _hasEnded = true;
    });
}

Listener::~Listener() {
    while (!_http->is_running() && !_hasEnded) std::this_thread::yield();  // an earlier stop would be missed
    _http->stop();
    _thread.join();
    if (_refusingSocket >= 0) close(_refusingSocket);
}

int Listener::RefusingPort() {
    if (_refusingPort) return _refusingPort;
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    auto* any = reinterpret_cast<sockaddr*>(&address);
    if (_refusingSocket < 0) _refusingSocket = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    if (bind(_refusingSocket, any, size) != 0 || getsockname(_refusingSocket, any, &size) != 0) {
        throw std::system_error(errno, std::generic_category(), "a port on 127.0.0.1");
    }
    return _refusingPort = ntohs(address.sin_port);
}

}  // namespace vellicor::services

/*
 * Puts an HTTP server in front of a function that turns a Request into a Response. The library's
 * threads translate each request, call the function and write out what it returns, so the function
 * must bear calls from several threads at once. One more thread accepts connections until the
 * destructor ends it and waits for it.
 */
#include "services/server/Listener.h"

#include <fmt/format.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include "services/server/Connection.h"

namespace vellicor::services {

namespace {

constexpr size_t ThreadCount = 4;

Request RequestOf(const httplib::Request& http) {
    Request request{.Method = http.method, .Path = http.path};
    request.Query.insert(http.params.begin(), http.params.end());
    for (const auto& [name, value] : http.headers) request.Headers.Set(name, value);
    return request;
}

void WriteResponse(Response response, httplib::Response& http) {
    Reply& reply = response.Content;
    http.status = reply.Status;
    for (const auto& [name, value] : reply.Headers) http.set_header(name, value);
    // A 304 has no body that could be cut.
    if (response.IsCutShort && reply.Status != 304) {
        // A body of 10 bytes promises 10, sends 5 and then fails, which closes the connection
        // early. An empty one promises 1, or it would count as complete.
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
    ~Http() override { close(_end); }

    // The library closes the socket it listens on, so it gets a descriptor of its own.
    void ListenOn(const LocalSocket& socket) { svr_sock_ = dup(socket.Descriptor()); }
    void End() {
        // Nobody reads the event, so it stays readable and wakes all waiting connections. Without
        // it, stopping could wait for their deadlines.
        eventfd_write(_end, 1);
        stop();
    }

private:
    // An idle connection would hold one of the threads, and a new one costs next to nothing, so each has one request.
    bool process_and_close_socket(socket_t socket) override {
        // Closes the socket when it goes out of scope, as the library expects of this method.
        Connection connection(socket, _end);
        bool isClosed = false;
        return process_request(connection, true, isClosed, {});
    }

    const int _end = eventfd(0, EFD_CLOEXEC);
};

Listener::Listener(std::function<Response(Request)> respond, int port) : _http(std::make_unique<Http>()) {
    const auto answer = [respond](const httplib::Request& request, httplib::Response& response) {
        WriteResponse(respond(RequestOf(request)), response);
    };
    // The library's own reader unpacks a packed body to whatever size it has.
    const auto answerWithBody = [respond](const httplib::Request& request, httplib::Response& response,
                                          const httplib::ContentReader& read) {
        Request received = RequestOf(request);
        // The count is of unpacked bytes, and reading stops with the piece that passes the limit.
        // The function is then not called.
        const bool isWhole = read([&](const char* data, size_t size) {
            received.Body.append(data, size);
            return received.Body.size() <= LargestRequest;
        });
        if (isWhole) WriteResponse(respond(std::move(received)), response);
    };
    const std::string anyPath = ".*";
    _http->Get(anyPath, answer).Post(anyPath, answerWithBody).Put(anyPath, answerWithBody);
    _http->Delete(anyPath, answerWithBody);
    _http->new_task_queue = [] { return new httplib::ThreadPool(ThreadCount); };
    _http->set_payload_max_length(LargestRequest);
    // By default another process could bind the same port.
    _http->set_socket_options([](socket_t socket) {
        const int yes = 1;  // a new game can have the port of the one before at once
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });

    // Either branch must leave the library with a bound socket, which listen_after_bind needs. A
    // real port is open to this machine alone.
    if (port == 0) {
        _http->ListenOn(_socket.emplace());
    } else if (!_http->bind_to_port("127.0.0.1", port)) {
        throw std::runtime_error(fmt::format("the game's servers can't have the port {}", port));
    }
    _thread = std::thread([this] {
        _http->listen_after_bind();
        // Tells the destructor not to wait for a server that failed to listen or has already
        // stopped.
        _hasEnded = true;
    });
}

Listener::~Listener() {
    while (!_http->is_running() && !_hasEnded) std::this_thread::yield();  // an earlier stop would be missed
    // The thread is joined before the members go, so the connections don't outlive the descriptor
    // they watch.
    _http->End();
    _thread.join();
}

}  // namespace vellicor::services

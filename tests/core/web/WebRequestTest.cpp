/*
 * Runs web requests against a real HTTP server on the same machine and checks answers, failures,
 * bodies, saved files and downloads. The server listens on its own thread, while requests are sent
 * and their results read on the test's thread. An answer shows up there once the transfer is over
 * and a frame has run, so the tests alternate between waiting and running frames. Each path of the
 * server stands for one kind of answer, among them slow, silent and redirecting ones.
 */
#include <httplib.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <fstream>

#include "core/extensions/ComponentExtensions.h"
#include "core/web/WebRequest.h"
#include "core/web/WebTransfers.h"
#include "tests/engine/AppTest.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::core {
namespace {

// Has no behaviour of its own; it serves as the component on whose behalf Download runs.
struct Loader : Component {
    static void Describe(auto& fields) { fields.template Class<Loader, Component>(); }
};

struct WebRequestTest : AppTest {
    httplib::Server server;
    std::thread thread;
    // Keeps the handler of /silent blocked while false. It is atomic because the test's thread
    // sets it and a server thread waits on it.
    std::atomic<bool> isOver = false;
    std::string address;

    void SetUp() override {
        // The server closes a connection after one answer, so none stays open and idle when the
        // server is stopped.
        server.set_keep_alive_max_count(1);
        server.Get("/drip", [](const httplib::Request&, httplib::Response& response) {
            response.set_content_provider(1000, "text/plain", [](size_t offset, size_t, httplib::DataSink& sink) {
                // The first ten bytes come at once, each further ten after 0.3 seconds. All 1000
                // would take about 30 seconds, which leaves plenty of time to abort halfway.
                usleep(offset ? 300'000 : 0);
                return sink.write("0123456789", 10);
            });
        });
        server.Get("/hello", [](const httplib::Request& request, httplib::Response& response) {
            response.set_header("X-Answer", "Yes");
            response.set_content("hello " + request.get_header_value("x-name"), "text/plain");
        });
        server.Get("/old",
                   [](const httplib::Request&, httplib::Response& response) { response.set_redirect("/hello"); });
        server.Get("/same", [](const httplib::Request&, httplib::Response& response) { response.status = 304; });
        server.Get("/big", [](const httplib::Request&, httplib::Response& response) {
            response.set_content(std::string(3'000'000, 'x'), "text/plain");
        });
        server.Get("/silent", [this](const httplib::Request&, httplib::Response&) { isOver.wait(false); });
        server.Get("/gzip", [](const httplib::Request&, httplib::Response& response) {
            // The header promises gzip, but the content is none. The body can only arrive
            // unchanged if the client does not try to unpack it.
            response.set_header("Content-Encoding", "gzip");
            response.set_content("\x1f\x8bnot unpacked", "text/plain");
        });
        server.Post("/echo", [](const httplib::Request& request, httplib::Response& response) {
            std::string text = request.get_header_value("Content-Type") + "|" + request.body;
            for (const auto& [name, file] : request.files)
                text += name + "=" + file.filename + ":" + file.content + ";";
            response.set_content(text, "text/plain");
        });
        server.Put("/echo", [](const httplib::Request& request, httplib::Response& response) {
            response.set_content(request.body, "text/plain");
        });
        int port = server.bind_to_any_port("127.0.0.1");
        address = "http://127.0.0.1:" + std::to_string(port);
        // Listening blocks, hence the thread. The loop after it holds back the test until the
        // server is running, as a request sent earlier might be refused.
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) usleep(1000);
    }
    void TearDown() override {
        // Frees a handler still waiting in /silent before the server is stopped; otherwise the
        // join below would wait for it without end.
        isOver = true;
        isOver.notify_all();
        server.stop();
        thread.join();
    }

    std::shared_ptr<WebRequest> Make(const char* method, const std::string& path) {
        return std::make_shared<WebRequest>(method, address + path);
    }
    // Sends the request, blocks until its transfer is over and runs the frame after which outcome
    // and body can be read. Not for requests to /silent, whose answer waits for TearDown.
    std::shared_ptr<WebRequest> Finish(const std::shared_ptr<WebRequest>& request) {
        request->Send();
        WebTransfers::Instance().WaitForAnswers();
        Frame();
        return request;
    }
};

TEST_F(WebRequestTest, GetsAnswersWithTheirHeaders) {
    // The path redirects to /hello, so the answer shows that the request's own header was sent
    // along to the second address.
    auto request = Make("GET", "/old");
    request->SetHeader("X-Name", "you");
    int calls = 0;
    request->OnDone = [&](WebRequest& done) { calls += done.Outcome() == WebOutcome::Success; };
    EXPECT_EQ(Finish(request)->Body(), "hello you");
    EXPECT_EQ(request->Header("x-ANSWER"), "Yes");
    EXPECT_EQ(request->Status(), 200);
    // The redirect itself is not reported: OnDone runs once, for the final answer.
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(Finish(Make("GET", "/gzip"))->Body(), "\x1f\x8bnot unpacked");
    EXPECT_EQ(Finish(Make("HEAD", "/hello"))->Body(), "");
    // A line break in a value would begin another header, so it is refused.
    EXPECT_THROW(request->SetHeader("X", "a\r\nY: b"), std::invalid_argument);
    // A request can be sent only once; a second try is a mistake of the caller, not a failed
    // transfer.
    EXPECT_THROW(request->Send(), std::logic_error);
}

TEST_F(WebRequestTest, TellsTheKindsOfFailure) {
    // A status of 304 has no body and is not 200, yet it does not count as an error.
    EXPECT_EQ(Finish(Make("GET", "/same"))->Outcome(), WebOutcome::Success);
    auto missing = Finish(Make("GET", "/missing"));
    EXPECT_EQ(missing->Outcome(), WebOutcome::HttpError);
    EXPECT_EQ(missing->Error(), "HTTP/1.1 404 Not Found");
    // Nothing is expected to listen on port 1, so the connection is refused. There is no status
    // line to quote then, but the error must still have a text.
    auto nobody = std::make_shared<WebRequest>("GET", "http://127.0.0.1:1/");
    EXPECT_EQ(Finish(nobody)->Outcome(), WebOutcome::ConnectionError);
    EXPECT_FALSE(nobody->Error().empty());
    auto silent = Make("GET", "/silent");
    silent->SetTimeout(1);
    silent->Send();
    // Frames alone have to bring the timeout of one second about. Waiting for answers is no use,
    // since the server gives none before TearDown.
    for (int i = 0; i < 110; ++i) Frame();
    EXPECT_EQ(silent->Error(), "Request timeout");
    // An address of a local file ends as a failed connection instead of reading the file.
    auto file = std::make_shared<WebRequest>("GET", "file:///etc/hostname");
    EXPECT_EQ(Finish(file)->Outcome(), WebOutcome::ConnectionError);
}

TEST_F(WebRequestTest, SendsBodies) {
    auto form = Make("POST", "/echo");
    form->SetForm({{"a b", "1&2"}, {"c", "\xC3\xA9"}});
    // A space becomes %20 rather than a plus, the & inside a value is escaped so that it does not
    // split the pair, and the accented letter is written as its two UTF-8 bytes.
    EXPECT_EQ(Finish(form)->Body(), "application/x-www-form-urlencoded|a%20b=1%262&c=%C3%A9");
    auto parts = Make("POST", "/echo");
    parts->SetMultipart({{"x", "1", "", ""}, {"y", "bytes\r\n", "a.txt", "text/plain"}});
    // Only the end is compared, because the content type in front of it contains a boundary the
    // test does not know.
    EXPECT_TRUE(Finish(parts)->Body().ends_with("|x=:1;y=a.txt:bytes\r\n;")) << parts->Body();
    auto raw = Make("PUT", "/echo");
    // The length is given because the text starts with a zero byte, at which a plain literal would
    // end.
    raw->SetBody(std::string("\0x", 2), "application/octet-stream");
    EXPECT_EQ(Finish(raw)->Body(), std::string("\0x", 2));
    EXPECT_EQ(Finish(Make("POST", "/echo"))->Status(), 200);
}

TEST_F(WebRequestTest, StoresWholeAnswersInFilesAndLeavesNoHalfOnes) {
    const tests::TemporaryFolder folder;
    std::string path = folder / "file";
    auto files = [&] { return std::distance(std::filesystem::directory_iterator(folder.Path()), {}); };
    auto saving = [&](const char* what, const std::string& where) {
        auto request = Make("GET", what);
        request->SaveTo(where);
        return request;
    };

    // The text of an error page is not stored as if it were the file.
    Finish(saving("/missing", path));
    EXPECT_EQ(files(), 0);
    EXPECT_EQ(Finish(saving("/big", "/proc/none/file"))->Outcome(), WebOutcome::DataError);
    EXPECT_EQ(Finish(saving("/big", path))->Outcome(), WebOutcome::Success);

    // The path already holds the 3,000,000 bytes of /big. The loop below runs until a second file
    // appears beside it, which means that the new answer is being written.
    auto aborted = saving("/drip", path);
    aborted->OnDone = [](WebRequest&) { FAIL(); };
    aborted->Send();
    while (files() < 2 && !aborted->IsDone()) Frame();
    aborted->Abort();
    WebTransfers::Instance().WaitForAnswers();
    Frame();
    // The abort removes the unfinished file and leaves the earlier one whole, and OnDone is not
    // called.
    EXPECT_EQ(files(), 1);
    EXPECT_EQ(std::filesystem::file_size(path), 3'000'000u);
}

TEST_F(WebRequestTest, DownloadsForAComponent) {
    auto* loader = Root()->AddChild("loader")->Add<Loader>();
    std::string answer, error;
    int progress = 0;
    DownloadCallbacks callbacks{[&](float) { ++progress; }, [&](const std::string& text) { error = text; },
                                [&](std::shared_ptr<WebRequest> request) { answer = request->Body(); }};
    Download(loader, address + "/hello", 5, callbacks);
    Download(loader, address + "/missing", 5, callbacks);
    // Callbacks may be left empty; such a download must run through just the same.
    Download(loader, address + "/hello", 5, {});
    // A download goes on over several frames, so one wait and one frame would not do; ten rounds
    // leave room for all three.
    for (int i = 0; i < 10; ++i) {
        WebTransfers::Instance().WaitForAnswers();
        Frame();
    }
    // No x-name was sent, so nothing follows the space.
    EXPECT_EQ(answer, "hello ");
    EXPECT_EQ(error, "HTTP/1.1 404 Not Found");
    EXPECT_GT(progress, 1);
}

}  // namespace
}  // namespace vellicor::core

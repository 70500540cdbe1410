/*
 * Exercises the local HTTP server on its own: routing, sockets, body limits, time, served files,
 * deliberate faults and the database. Most tests register a small handler on a named host, send a
 * request with Ask and compare the reply, so data passes through the real client and socket.
 * Restart ends the server and starts it again over the same data, which shows both that it can
 * stop and that its database lasts.
 */
#include <netinet/in.h>
#include <sys/socket.h>
#include <sys/un.h>

#include <filesystem>

#include "core/data/GZipUtils.h"
#include "services/server/Database.h"
#include "services/server/LocalSocket.h"
#include "tests/net/NetTest.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/Variables.h"

namespace vellicor::services {
namespace {

struct ServerTest : net::NetTest {
    // An empty body makes it a GET, any other a POST. One frame is enough for an ordinary answer,
    // but under a slow fault the returned request is not done yet.
    std::shared_ptr<WebRequest> Ask(const std::string& address, const std::string& body = "") {
        auto request = std::make_shared<WebRequest>(body.empty() ? "GET" : "POST", "http://" + address);
        if (!body.empty()) request->SetBody(body, "application/octet-stream");
        request->Send();
        Frames(1);
        return request;
    }
    // Rest is the part of the path that the route's star matched, so an exact route answers with
    // the text alone.
    static Handler Saying(std::string text) {
        return [text](const Request& request) { return Reply{.Body = text + request.Rest}; };
    }
};

TEST_F(ServerTest, RequestsFindTheirServiceAndRoute) {
    // The star route is registered first, yet the exact one must win for its own path. Longer
    // paths fall back to the star, with their escapes already decoded.
    Server().Host("one").Get("/*", Saying("any:")).Get("/exact", Saying("exact"));
    Server().Host("two").Post("/json", [](const Request& request) { return Reply::Json(request.Json()["a"]); });
    Server().Host("two").Get("/bug", [](const Request& request) { return Reply{.Body = request.Query.at("q")}; });

    EXPECT_EQ(Ask("one.localhost/exact")->Body(), "exact");
    EXPECT_EQ(Ask("one.localhost/exact/a%20b")->Body(), "any:exact/a b");
    EXPECT_EQ(Ask("two.localhost/json", R"({"a": [1]})")->Body(), "[1]");
    EXPECT_EQ(Ask("two.localhost/bug?q=x")->Body(), "x");
    // Broken JSON is the client's mistake and gives 400, while the exception from the missing
    // query value further down gives 500. The request without a body is a GET, for which this path
    // has no route.
    EXPECT_EQ(Ask("two.localhost/json", "{")->Status(), 400);
    EXPECT_EQ(Ask("two.localhost/json")->Status(), 404);
    EXPECT_EQ(Ask("three.localhost/exact")->Status(), 404);
    ExpectLogged("map::at");
    EXPECT_EQ(Ask("two.localhost/bug")->Status(), 500);
}

// Returns a connection to the server on which nothing has been said yet.
int ConnectSilently() {
    const int client = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    // The socket is reached through this process's own descriptor, which keeps the path short
    // enough for sun_path. The copy leaves the last byte at zero, because std::string::copy writes
    // no terminator.
    const std::string path =
        "/proc/self/fd/" + std::to_string(WebTransfers::Instance().Router("one.localhost")->Socket);
    path.copy(address.sun_path, sizeof address.sun_path - 1);
    EXPECT_EQ(connect(client, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    return client;
}

TEST_F(ServerTest, ItsEndWaitsForNobodyWhoIsSlow) {
    std::vector<int> clients;
    for (int i = 0; i < 9; ++i) clients.push_back(ConnectSilently());
    // One client stops in the middle of its request line and eight say nothing. They are closed
    // only after the restart, so the server cannot be released by their hanging up.
    send(clients[0], "GET / HT", 8, MSG_NOSIGNAL);
    const auto start = std::chrono::steady_clock::now();
    Restart();
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(20));
    for (int client : clients) close(client);
}

TEST_F(ServerTest, ABodyIsBoundedAlsoWhenItIsPacked) {
    size_t received = 0;
    Server().Host("one").Post("/", [&](const Request& request) {
        received = request.Body.size();
        return Reply{};
    });
    for (const auto& [megabytes, isTaken] : {std::pair(3, true), std::pair(40, false)}) {
        // Without this reset, the 3 MB of the first round would hide whether the handler ran in
        // the second.
        received = 0;
        const size_t size = static_cast<size_t>(megabytes) << 20;
        auto request = std::make_shared<WebRequest>("POST", "http://one.localhost/");
        // Zero bytes pack about a thousandfold, so 40 MB travel as some 40 KB. A limit on the
        // packed size alone would let them through; the unpacked size has to be bounded before the
        // handler is called.
        request->SetBody(std::string(TextOf(*GZipUtils::Compress(storage::Bytes(size)))), "application/octet-stream");
        request->SetHeader("Content-Encoding", "gzip");
        request->Send();
        Frames(1);
        EXPECT_EQ(request->Outcome() == WebOutcome::Success, isTaken) << megabytes;
        EXPECT_EQ(received, isTaken ? size : 0);
    }
}

TEST_F(ServerTest, ItsSocketLeavesNoNameAndWorksInDeepFolders) {
    const tests::TemporaryFolder root;
    // The two names take over 200 characters, while a Unix socket address on Linux holds 108
    // bytes.
    const std::filesystem::path deep = root / std::string(100, 'a') / std::string(100, 'b');
    std::filesystem::create_directories(deep);
    const tests::Variables runtime({{"XDG_RUNTIME_DIR", deep}});
    Server().Host("one").Get("/", Saying("here"));
    EXPECT_EQ(Ask("one.localhost/")->Body(), "here");
    // The server is still running here, so its socket's name must be gone while the socket is in
    // use.
    EXPECT_TRUE(std::filesystem::is_empty(deep));
}

TEST_F(ServerTest, APortOpensOnlyOnRequest) {
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    const int finder = socket(AF_INET, SOCK_STREAM, 0);
    // Port 0 lets the system choose a free port, and getsockname reads which one it was. Closing
    // the socket frees it for the server.
    ASSERT_EQ(bind(finder, reinterpret_cast<sockaddr*>(&address), size), 0);
    getsockname(finder, reinterpret_cast<sockaddr*>(&address), &size);
    close(finder);
    const int port = ntohs(address.sin_port);

    Server().Host("one").Get("/", Saying("here"));
    auto ask = [&] {
        auto request = std::make_shared<WebRequest>("GET", "http://127.0.0.1:" + std::to_string(port));
        // The URL holds only a number, so the Host header has to name the service; its port must
        // not hinder the match.
        request->SetHeader("Host", "one.localhost:" + std::to_string(port));
        request->Send();
        Frames(1);
        return request->Body();
    };
    EXPECT_EQ(Ask("one.localhost/")->Body(), "here");
    // No service answers on the port yet, though the same server already answers by name.
    EXPECT_EQ(ask(), "");
    Server().OpenPort(port);
    EXPECT_EQ(ask(), "here");
}

TEST_F(ServerTest, ItsTimeIsTheApplications) {
    Time->SetLocal(DateTime(2031, 1, 1));
    // 2031 begins 22,280 days after 1970, and times 86,400 seconds that is this value. No service
    // is registered for the host, yet the header is there.
    EXPECT_EQ(Ask("any.localhost/")->Header("X-Jexo-Time"), "1924992000");
}

TEST_F(ServerTest, NoPathLeadsOutOfAServedFolder) {
    std::filesystem::create_directories(DataFolder + "/served/sub");
    WriteWholeFile(DataFolder + "/served/sub/file", BytesOf("open"));
    WriteWholeFile(DataFolder + "/secret", BytesOf("secret"));
    Server().Host("files").Get(
        "/*", [&](const Request& request) { return Reply::File(DataFolder + "/served", request.Rest); });

    EXPECT_EQ(Ask("files.localhost/sub/file")->Body(), "open");
    // The file outside exists, so a 404 means refusal and not absence. The escapes decode to
    // "../", to a detour through sub, to a zero byte behind the dots and to an absolute path,
    // which would replace the folder when joined to it. A folder itself is not served either.
    for (std::string path : {std::string("%2e%2e%2fsecret"), std::string("sub%2f..%2f..%2fsecret"), std::string("sub"),
                             std::string("..%00%2fsub/file"), EscapeUrl(DataFolder + "/secret")}) {
        EXPECT_EQ(Ask("files.localhost/" + path)->Status(), 404) << path;
    }
}

TEST_F(ServerTest, FaultsHitTheirServiceAsOftenAsAsked) {
    Server().Host("one").Get("/", Saying("right"));
    Server().Host("two").Get("/", Saying("right"));
    // The count of 1 is used up by the first request to "one"; the request to "two" must not touch
    // it. The altered body keeps its length, so only a checksum can tell.
    Server().Fail("one", Fault::WrongChecksum, 1);
    EXPECT_EQ(Ask("two.localhost/")->Body(), "right");
    EXPECT_EQ(Ask("one.localhost/")->Body(), "ri2ht");
    EXPECT_EQ(Ask("one.localhost/")->Body(), "right");

    Server().SetFault("*", "slow");
    // A service's own fault takes precedence over the one for all, so "two" answers at once with
    // garbage while "one" waits.
    Server().SetFault("two", "garbage");
    auto slow = Ask("one.localhost/");
    EXPECT_GT(Ask("two.localhost/")->Body().size(), 100u);
    // The two waits end half a second before and half a second after the delay.
    Seconds(Server::SlowSeconds - 0.5);
    EXPECT_FALSE(slow->IsDone());
    Seconds(1);
    EXPECT_EQ(slow->Body(), "right");

    // Clearing the fault for all also clears the one set for "two" alone.
    Server().SetFault("*", "none");
    EXPECT_EQ(Ask("two.localhost/")->Body(), "right");
    EXPECT_THROW(Server().SetFault("three", "down"), std::invalid_argument);
    EXPECT_THROW(Server().SetFault("one", "sad"), std::invalid_argument);
}

TEST_F(ServerTest, TheDatabaseKeepsValuesOverRestartsAndTransactionsWhole) {
    const std::string name = "x'); DROP TABLE players; --";
    Database* database = &Server().GetDatabase();
    database->Run("CREATE TABLE players (name TEXT PRIMARY KEY, score INTEGER, picture BLOB)");
    // The name would end the statement if it were pasted into it, the score needs more than 32
    // bits, and the picture starts with a zero byte. All three must come back unchanged.
    database->Run("INSERT INTO players VALUES (?, ?, ?)", {name, int64_t{1} << 40, storage::Bytes{0, 1}});
    // The update succeeds, then the insert breaks the primary key. The error must reach the caller
    // and undo the update, which is why the old score is expected after the restart.
    EXPECT_THROW(database->Transaction([&] {
        database->Run("UPDATE players SET score = 0");
        database->Run("INSERT INTO players (name) VALUES (?)", {name});
    }),
                 DatabaseError);
    // SQLite would read a parameter without a value as NULL and find nothing, so the missing value
    // has to be reported as an error.
    EXPECT_THROW(database->Run("SELECT * FROM players WHERE name = ?"), DatabaseError);

    Restart();
    auto row = Server().GetDatabase().First("SELECT score, picture FROM players WHERE name = ?", {name});
    ASSERT_TRUE(row);
    EXPECT_EQ((*row)[0].Integer(), int64_t{1} << 40);
    EXPECT_EQ((*row)[1].Blob(), (storage::Bytes{0, 1}));
}

TEST_F(ServerTest, AFullDatabaseAnswers500AndIsReportedAsAFullDisk) {
    Database& database = Server().GetDatabase();
    database.Run("CREATE TABLE pictures (picture BLOB)");
    // The limit holds for this connection only, so the handler has to use the same database
    // object. A picture of 100,000 bytes does not fit, and SQLite reports that just as it reports
    // a full disk.
    database.Run("PRAGMA max_page_count = 4");
    Server().Host("one").Get("/store", [&](const Request&) {
        database.Run("INSERT INTO pictures VALUES (?)", {storage::Bytes(100'000)});
        return Reply{};
    });
    EXPECT_EQ(Ask("one.localhost/store")->Status(), 500);
    ExpectLogged("the disk is full: new progress");
}

TEST_F(ServerTest, ADamagedDatabaseIsSetAside) {
    std::string path = DataFolder + "/damaged.sqlite";
    WriteWholeFile(path, BytesOf(std::string(5000, 'x')));
    // The file has no SQLite header. It must be moved aside with its 5,000 bytes kept, and a new
    // database must take its place at once, so that the statement succeeds.
    Database(path).Run("CREATE TABLE players (name TEXT)");
    EXPECT_EQ(std::filesystem::file_size(path + ".damaged"), 5000u);
}

}  // namespace
}  // namespace vellicor::services

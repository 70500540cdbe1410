#include <filesystem>

#include "services/server/Database.h"
#include "tests/net/NetTest.h"

namespace vellicor::services {
namespace {

struct ServerTest : net::NetTest {
    std::shared_ptr<WebRequest> Ask(const std::string& address, const std::string& body = "") {
        auto request = std::make_shared<WebRequest>(body.empty() ? "GET" : "POST", "http://" + address);
        if (!body.empty()) request->SetBody(body, "application/octet-stream");
        request->Send();
        Frames(1);
        return request;
    }
    static Handler Saying(std::string text) {
        return [text](const Request& request) { return Reply{.Body = text + request.Rest}; };
    }
};

TEST_F(ServerTest, RequestsFindTheirServiceAndRoute) {
    Server().Host("one").Get("/*", Saying("any:")).Get("/exact", Saying("exact"));
    Server().Host("two").Post("/json", [](const Request& request) { return Reply::Json(request.Json()["a"]); });
    Server().Host("two").Get("/bug", [](const Request& request) { return Reply{.Body = request.Query.at("q")}; });

    EXPECT_EQ(Ask("one.localhost/exact")->Body(), "exact");
    EXPECT_EQ(Ask("one.localhost/exact/a%20b")->Body(), "any:exact/a b");
    EXPECT_EQ(Ask("two.localhost/json", R"({"a": [1]})")->Body(), "[1]");
    EXPECT_EQ(Ask("two.localhost/bug?q=x")->Body(), "x");
    EXPECT_EQ(Ask("two.localhost/json", "{")->Status(), 400);
    EXPECT_EQ(Ask("two.localhost/json")->Status(), 404);
    EXPECT_EQ(Ask("three.localhost/exact")->Status(), 404);
    ExpectLogged("map::at");
    EXPECT_EQ(Ask("two.localhost/bug")->Status(), 500);
}

TEST_F(ServerTest, ItsTimeIsTheApplications) {
    Time->SetLocal(DateTime(2031, 1, 1));
    EXPECT_EQ(Ask("any.localhost/")->Header("X-Jexo-Time"), "1924992000");
}

TEST_F(ServerTest, NoPathLeadsOutOfAServedFolder) {
    std::filesystem::create_directories(DataFolder + "/served/sub");
    WriteWholeFile(DataFolder + "/served/sub/file", BytesOf("open"));
    WriteWholeFile(DataFolder + "/secret", BytesOf("secret"));
    Server().Host("files").Get(
        "/*", [&](const Request& request) { return Reply::File(DataFolder + "/served", request.Rest); });

    EXPECT_EQ(Ask("files.localhost/sub/file")->Body(), "open");
    for (std::string path : {std::string("%2e%2e%2fsecret"), std::string("sub%2f..%2f..%2fsecret"), std::string("sub"),
                             std::string("..%00%2fsub/file"), EscapeUrl(DataFolder + "/secret")}) {
        EXPECT_EQ(Ask("files.localhost/" + path)->Status(), 404) << path;
    }
}

TEST_F(ServerTest, FaultsHitTheirServiceAsOftenAsAsked) {
    Server().Host("one").Get("/", Saying("right"));
    Server().Host("two").Get("/", Saying("right"));
    Server().Fail("one", Fault::WrongChecksum, 1);
    EXPECT_EQ(Ask("two.localhost/")->Body(), "right");
    EXPECT_EQ(Ask("one.localhost/")->Body(), "ri2ht");
    EXPECT_EQ(Ask("one.localhost/")->Body(), "right");

    Server().SetFault("*", "slow");
    Server().SetFault("two", "garbage");
    auto slow = Ask("one.localhost/");
    EXPECT_GT(Ask("two.localhost/")->Body().size(), 100u);
    Seconds(Server::SlowSeconds - 0.5);
    EXPECT_FALSE(slow->IsDone());
    Seconds(1);
    EXPECT_EQ(slow->Body(), "right");

    Server().SetFault("*", "none");
    EXPECT_EQ(Ask("two.localhost/")->Body(), "right");
    EXPECT_THROW(Server().SetFault("three", "down"), std::invalid_argument);
    EXPECT_THROW(Server().SetFault("one", "sad"), std::invalid_argument);
}

TEST_F(ServerTest, TheDatabaseKeepsValuesOverRestartsAndTransactionsWhole) {
    const std::string name = "x'); DROP TABLE players; --";
    Database* database = &Server().GetDatabase();
    database->Run("CREATE TABLE players (name TEXT PRIMARY KEY, score INTEGER, picture BLOB)");
    database->Run("INSERT INTO players VALUES (?, ?, ?)", {name, int64_t{1} << 40, storage::Bytes{0, 1}});
    EXPECT_THROW(database->Transaction([&] {
        database->Run("UPDATE players SET score = 0");
        database->Run("INSERT INTO players (name) VALUES (?)", {name});
    }),
                 DatabaseError);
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
    Database(path).Run("CREATE TABLE players (name TEXT)");
    EXPECT_EQ(std::filesystem::file_size(path + ".damaged"), 5000u);
}

}  // namespace
}  // namespace vellicor::services

/*
 * Tests how the daily challenge gets its level packs: which months it asks for, what it does with
 * bad answers and damaged files, and how new packs replace old ones. ServeMarch puts up a service
 * with one month whose answer is built from Served at each request, so a test edits Served and
 * calls AskAgain to let the game see the change. Results are read through LevelIdOn and MarchText,
 * which depend on the pack in use, and through the events, error data and files the game leaves
 * behind.
 */
#include <filesystem>
#include <set>

#include "core/data/CrcCalculator.h"
#include "core/utils/ApplicationUtils.h"
#include "liveops/daily/content/DailyChallengeResourceManager.h"
#include "liveops/daily/content/DailyChallengeResourcesProvider.h"
#include "net/kiv/KivWriter.h"
#include "services/DailyContent.h"
#include "storage/local/LocalStorage.h"
#include "tests/liveops/daily/DailyTest.h"

namespace vellicor::daily {
namespace {

using services::Reply;
using testing::ElementsAre;
using testing::HasSubstr;

class DailyContentTest : public DailyTest {
protected:
    static inline const DateTime March{2026, 3, 1};

    static DailyChallengeResourceManager& Manager() { return Daily().ResourceManager(); }
    static bool IsPackOnDisk(uint32_t id) { return std::filesystem::exists(DailyChallengeDataProvider::PackPath(id)); }
    // A dash stands for a month without a readable text, so a comparison fails with a message
    // instead of reading an empty optional.
    static std::string MarchText() {
        return Daily().ResourcesProvider().GetResourceString(March, "name").value_or("-");
    }

    // Puts a service in front of the shipped one whose only month, March, has a pack with this text.
    void ServeMarch(uint32_t fileId, uint32_t updatedAt, const std::string& text) {
        const storage::Bytes pack = net::KivWriter().Add("name", BytesOf(text)).Finish();
        // The pack is captured by value because the handler is called long after ServeMarch has
        // returned.
        Server().Host("content").Get("/march", [pack](const auto&) { return Reply::Of(pack); });
        // The file id links the month to its file, and the checksum is taken from the very bytes
        // served above, so the pack passes unless a test spoils it.
        Served = {.Content = {{GetMonthUnixDate(March), fileId, 202603, updatedAt}},
                  .Files = {{fileId, "march", CrcCalculator::GetCrc(pack), updatedAt}},
                  .Cdn = {"http://content.localhost/"}};
        // Captures this and reads Served and ServerTime when a request comes in. Changes made to
        // them after this call therefore show in the next answer.
        Server().Host("daily").Get("/*", [this](const auto&) {
            Reply reply = Reply::Record(Served);
            if (ServerTime) reply.Headers.Set("X-Jexo-Time", std::to_string(ServerTime->UnixSeconds()));
            return reply;
        });
    }
    // The five frames give the request and the packs it leads to time to finish; tests check the
    // result straight afterwards.
    void AskAgain() {
        Manager().DownloadContent();
        Player.Frames(5);
    }

    DailyChallengeBackendResponseModel Served;
    // While this is empty the answer carries no time header, and the game has no server time to
    // compare its clock with.
    std::optional<DateTime> ServerTime;
};

// Walks through 2032, a leap year, hence the 366 level ids expected at the end.
TEST_F(DailyContentTest, EveryMonthHasAllPicturesInAnOrderOfItsOwn) {
    Begin();
    std::set<int> levels;
    std::set<std::vector<int>> orders;
    std::vector<int> pictures;
    for (DateTime day(2032, 1, 1); day.Year() == 2032; day = day.AddDays(1)) {
        levels.insert(LevelIdOn(day));
        pictures.push_back(services::PictureOfLevel(LevelIdOn(day)));
        // Pictures are gathered until the month's last day; only then can the set be compared with
        // the number of days. In January 31 pictures must give a set of 31, so none comes twice.
        if (day.Day() != DaysInMonthOf(day)) continue;
        EXPECT_EQ(std::ssize(std::set(pictures.begin(), pictures.end())), day.Day()) << day.ToText();
        // The first five pictures stand for the month's order. Two months that began alike would
        // leave fewer than twelve entries.
        orders.emplace(pictures.begin(), pictures.begin() + 5);
        pictures.clear();
    }
    EXPECT_EQ(orders.size(), 12u);
    EXPECT_EQ(levels.size(), 366u) << "two days with one id would share their saved pieces";
}

TEST_F(DailyContentTest, TheCalendarsMonthsAreFetchedOnceAndTheNextOneFromThe20th) {
    BeginOn({2026, 3, 19, 10});
    ASSERT_FALSE(CatalogueRequests.empty());
    EXPECT_EQ(CatalogueRequests[0].Headers.Get("x-jexo-from"), "12_2025");
    // On the 19th the range ends with the current month. December to March makes four months, and
    // so four packs below.
    EXPECT_EQ(CatalogueRequests[0].Headers.Get("x-jexo-to"), "3_2026");
    EXPECT_EQ(CatalogueRequests[0].Headers.Find("If-None-Match"), std::nullopt);
    EXPECT_EQ(PackRequests, 4);
    EXPECT_THAT(Sent.Take("dc_download_catalog"),
                testing::Contains(HasSubstr(R"({"from":"2025_12","to":"2026_03","success":1,"error":"")")));

    Restart();
    // The second start sends back the tag of the stored catalogue, and since the packs are on disk
    // as well, none is fetched.
    EXPECT_NE(CatalogueRequests.at(0).Headers.Get("If-None-Match"), "");
    EXPECT_EQ(PackRequests, 0);
    EXPECT_EQ(Daily().GetPackLoadingState(), LoadingState::ready);

    MoveClockTo({2026, 3, 20, 10});
    EXPECT_EQ(CatalogueRequests.back().Headers.Get("x-jexo-to"), "4_2026");
    // From the 20th the range reaches into April, whose pack is the only one not yet on disk.
    EXPECT_EQ(PackRequests, 1);
    EXPECT_EQ(CupState(202604), "unclaimed") << "April has not begun";
}

TEST_F(DailyContentTest, WithTheServiceFailingTheSameLevelsPlayFromTheBuiltInPacks) {
    // The service is down from the very start, so this level id can only come from a built-in
    // pack. It is the measure for the rest of the test.
    Begin([] { Server().Fail("daily", Fault::Down); });
    const int level = LevelIdOn(March);
    EXPECT_NE(level, 0);
    EXPECT_EQ(Manager().LastErrorPopupData()->Reason, PopupReason::no_content);
    EXPECT_EQ(CupState(0), "unclaimed");

    for (Fault fault : {Fault::Error, Fault::Garbage, Fault::CutShort, Fault::Silent}) {
        // Taken before the fault is set. The wait below ends when this data changes, which shows
        // that the new failure was noticed and not the previous one.
        const Fallback before = Manager().LastErrorFallbackData();
        Server().Fail("daily", fault);
        AskAgain();
        Player.Skip(16);
        Player.WaitUntil(
            "the failure", [&] { return Manager().LastErrorFallbackData() != before; }, 1200);
        EXPECT_EQ(LevelIdOn(March), level);
        EXPECT_EQ(Daily().GetPackLoadingState(), LoadingState::error);
    }

    ApplicationUtils::SetInternetReachability(NetworkReachability::NotReachable);
    AskAgain();
    EXPECT_EQ(Manager().LastErrorPopupData()->Reason, PopupReason::no_internet);
    // The network has to be back before the next part, which expects a slow answer to arrive in
    // the end.
    ApplicationUtils::SetInternetReachability(NetworkReachability::ViaLocalNetwork);

    // Each request has replaced the one before, which only waited for its retry.
    Server().Fail("daily", Fault::Slow);
    CatalogueRequests.clear();
    AskAgain();
    AskAgain();
    Player.WaitUntil("the pack", [] { return Daily().GetPackLoadingState() == LoadingState::ready; });
    // Thirty more rounds leave time for a leftover retry of the replaced request to show itself;
    // it would raise the count below to two.
    for (int frame = 0; frame < 30; ++frame) Player.Skip(10), Player.Frame();
    EXPECT_EQ(CatalogueRequests.size(), 1u);
    EXPECT_EQ(LevelIdOn(March), level);
}

TEST_F(DailyContentTest, ACatalogueIsTakenOnlyAsFarAsItMakesSense) {
    Begin([this] { ServeMarch(7, 100, "first"); });
    // A copy, while the damages work on Served itself. Each round starts again from this copy, so
    // exactly one thing is wrong at a time.
    const auto sound = Served;
    const std::function<void()> damages[] = {[&] { Served.Cdn.clear(); }, [&] { Served.Files.clear(); },
                                             [&] { Served.Content[0].FileId = 0; },
                                             [&] { Served.Content[0].Date = 0; }};
    for (const auto& damage : damages) {
        Served = sound;
        damage();
        const Fallback before = Manager().LastErrorFallbackData();
        AskAgain();
        EXPECT_NE(Manager().LastErrorFallbackData(), before);
        // The rejected answer must not have touched the stored catalogue, which still lists the
        // sound months.
        EXPECT_EQ(ProgressStore().BackendData().Response.Content, sound.Content);
    }
    // Throws away the events of the rejected answers, so that the next check sees only the error
    // about February.
    Sent.Take();

    // February's file is missing from the list, so a player who waited for it would wait for ever.
    Served = sound;
    // The entry names file 8, which Files does not have, and award 0, which returns in the error
    // message and in CupState(0). March stays usable: one bad entry does not spoil the others.
    Served.Content.push_back({GetMonthUnixDate({2026, 2, 1}), 8, 0, 100});
    AskAgain();
    EXPECT_THAT(Sent.Take("dc_error"), ElementsAre(HasSubstr(R"("type":"dc_content","message":"5:AwardId=0")")));
    EXPECT_TRUE(Manager().IsPackOffered(March));
    EXPECT_FALSE(Manager().IsPackOffered({2026, 2, 1}));
    EXPECT_EQ(CupState(0), "unclaimed");

    // Now the file is listed, exists under the built-in packs and has the matching checksum, so
    // the only thing left to stop it is that its address is not a web address.
    Served.Cdn = {"file://" + App().Options().AssetsFolder + "/" + services::daily_content::PacksFolder};
    Served.Files.push_back({8, "9002", ProgressStore().CacheManagerData().CachedFiles.Find(9002)->Crc, 100});
    AskAgain();
    EXPECT_FALSE(IsPackOnDisk(8)) << "a server must not make the game read local files";
}

TEST_F(DailyContentTest, AMonthKeepsItsPackUntilASoundNewOneHasArrived) {
    Begin([this] { ServeMarch(7, 100, "first"); });
    EXPECT_EQ(MarchText(), "first");
    Texts outcomes;
    // Notes each finished download with its result, so that the order of failures and arrivals can
    // be checked at the end.
    Manager().OnKivDownloaded.AddCall(&Daily(), [&](const DailyChallengeBackendFileModel& file, bool success, bool) {
        outcomes.push_back(std::to_string(file.FileId) + (success ? " arrived" : " failed"));
    });

    // A new version comes first under the same id, and then under another.
    for (auto [fileId, stamp, text] : {std::tuple{7u, 200u, "second"}, {8u, 300u, "third"}}) {
        const std::string before = MarchText();
        ServeMarch(fileId, stamp, text);
        // First a pack that does not match its checksum, then none at all. After both, the month
        // must still show the text it had before.
        for (Fault fault : {Fault::WrongChecksum, Fault::Down}) {
            Server().Fail("content", fault);
            AskAgain();
            EXPECT_EQ(MarchText(), before);
        }
        Server().Fail("content", Fault::None);
        AskAgain();
        EXPECT_EQ(MarchText(), text);
    }
    // Three attempts for each version: two failures and one arrival. Nothing is reported for the
    // pack that was already in place.
    EXPECT_THAT(outcomes, ElementsAre("7 failed", "7 failed", "7 arrived", "8 failed", "8 failed", "8 arrived"));

    AskAgain();
    // File 7 is no longer used by any month once March has moved to file 8, and goes at the next
    // update. The built-in pack 9003 stays.
    EXPECT_FALSE(IsPackOnDisk(7));
    EXPECT_TRUE(IsPackOnDisk(9003));
}

TEST_F(DailyContentTest, AKillBetweenANewPackAndItsEntryInTheIndexLosesNeither) {
    Begin([this] { ServeMarch(7, 100, "first"); });
    ServeMarch(7, 200, "second");
    Server().Fail("content", Fault::Down);
    AskAgain();
    // Puts the second pack on disk by hand while its download still fails. The index has therefore
    // not heard of it, just as after a kill between the two writes.
    WriteWholeFile(DailyChallengeDataProvider::PackPath(7), net::KivWriter().Add("name", BytesOf("second")).Finish());
    EXPECT_EQ(MarchText(), "second");
}

TEST_F(DailyContentTest, ABuiltInPackNeverReplacesANewerOne) {
    // Fits into uint32_t, whose largest value is 4,294,967,295, but would overflow a signed 32-bit
    // number.
    constexpr uint32_t Later = 4'000'000'000;
    Begin([this] { ServeMarch(7, Later, "newer"); });
    const DateTime lastBuiltIn(2000, 12, 1);
    // December 2000 gets the same file 7 as March, so the test can also see whether the copying
    // overwrites the entry of a month that the service has filled.
    Served.Content.push_back({GetMonthUnixDate(lastBuiltIn), 7, 202603, Later});

    // The service answers while the built-in packs of a whole year are copied.
    ProgressStore().CacheManagerData() = {};
    Manager().OnFileInvalidated();
    AskAgain();
    Settle();
    EXPECT_EQ(ProgressStore().GetContentByDate(lastBuiltIn)->FileId, 7u);
    EXPECT_EQ(MarchText(), "newer");
}

TEST_F(DailyContentTest, ADamagedPackIsDeletedAndFetchedAgain) {
    Begin();
    const int level = LevelIdOn(March);
    // March has two packs, the fetched 1003 and the built-in 9003. Both are damaged, or the other
    // would still supply the level.
    for (uint32_t id : {1003, 9003}) WriteWholeFile(DailyChallengeDataProvider::PackPath(id), BytesOf("damaged"));
    ExpectLogged("DC Catalog");
    EXPECT_EQ(LevelIdOn(March), 0);
    EXPECT_EQ(LevelIdOn(March), 0);
    // One report for each damaged pack. The lookups above return 0 rather than a level from bad
    // data.
    EXPECT_THAT(Sent.Take("game_handled_exception"), testing::Contains(HasSubstr("crc is invalid")).Times(2));
    Settle();
    EXPECT_TRUE(IsPackOnDisk(1003) && IsPackOnDisk(9003));
    EXPECT_EQ(LevelIdOn(March), level);

    DailyChallengeController::ClearCacheManagerData(*ProjectContext::GetInstance<storage::LocalStorage>());
    // Clearing removes the files as well as the index; the restart then has to bring back the same
    // level from nothing.
    EXPECT_TRUE(std::filesystem::is_empty(DailyChallengeDataProvider::CacheResourcesPath()));
    Restart();
    EXPECT_EQ(LevelIdOn(March), level);
}

TEST_F(DailyContentTest, OnlyAClockThatDisagreesWithAnAnswerIsCalledWrong) {
    Begin([this] { ServeMarch(7, 100, "first"); });
    Server().Fail("daily", Fault::Down);
    // The clock has moved on to April, but without an answer there is nothing to compare it with,
    // so the fault is put down to missing content.
    MoveClockTo({2026, 4, 1, 0, 5});
    EXPECT_EQ(Manager().LastErrorPopupData()->Reason, PopupReason::no_content);

    Server().Fail("daily", Fault::None);
    // The service now says 14 March while the game's clock stands at 1 April, and that
    // contradiction makes the date the reason.
    ServerTime = DateTime(2026, 3, 14);
    AskAgain();
    EXPECT_EQ(Manager().DefineErrorPopupData()->Reason, PopupReason::incorrect_date);
}

}  // namespace
}  // namespace vellicor::daily

/*
 * Tests how levels are downloaded, kept, deleted and loaded, with a content service that answers
 * only on command. Two fake providers say which levels they want or keep; the manager turns that
 * into requests, which pile up in FakeOrvil until Answer finishes them. Fake senders note the
 * analytics as short texts, and the manager's lists are read back from the stored data. The last
 * tests cover the mark that tells a later start which level was loading during a crash.
 */
#include <gmock/gmock.h>

#include "app/analytics/EventsSenders.h"
#include "engine/Node.h"
#include "levels/assets/AssetsManager.h"
#include "levels/assets/CrashLevelReloader.h"
#include "levels/model/MainModel.h"
#include "tests/levels/catalogue/CatalogueSamples.h"
#include "tests/savedata/SaveDataTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::levels {
namespace {

using savedata::Ids;
using testing::ElementsAre;
using testing::IsEmpty;

using Texts = std::vector<std::string>;

// Answers when the test wants it to.
struct FakeOrvil : Orvil {
    explicit FakeOrvil(savedata::SaveDataStorage& storage) : Orvil(OfflineSetup(storage)) {}
    struct Request {
        int Id;
        Action OnSuccess, OnFailed;
    };
    std::vector<Request> Running;
    Ids Previews, Cleared;
    LevelCallback Loading;

    void CacheProgressionLevel(const LevelContentMeta& meta, const Action& onSuccess, const Action& onFailed) override {
        Running.push_back({meta.Id, onSuccess, onFailed});
    }
    void CacheProgressionLevelPreview(const LevelContentMeta& meta) override { Previews.push_back(meta.Id); }
    void GetLevel(const LevelContentMeta&, const LevelCallback& callback) override { Loading = callback; }
    void ClearLevel(int orvilId) override { Cleared.push_back(orvilId); }

    // Finishes the oldest request and returns its level's id; there has to be one. The request is
    // taken out of the list first, because its callback may start the next download, which adds to
    // the same list.
    int Answer(bool success) {
        Request request = Running.front();
        Running.erase(Running.begin());
        (success ? request.OnSuccess : request.OnFailed)();
        return request.Id;
    }
};

std::shared_ptr<LevelModel> Level(int id, LevelType type = LevelType::Progression) {
    return LevelModel::CreateForSomeLevel(id, 0, type, "", nullptr, false, id);
}

struct FakeProvider : Object, ILevelDownloadProvider {
    std::vector<std::pair<int, uint8_t>> Wanted;  // ids and priorities
    Ids Kept;
    bool IsReady = true, IsWithPreview = false;

    // Follows from Kept: a provider with nothing to keep says so here.
    bool RequiresToKeepLevels() const override { return !Kept.empty(); }
    bool ShouldKeepLevel(int id) override { return std::ranges::find(Kept, id) != Kept.end(); }
    bool IsReadyToRequest() const override { return IsReady; }
    std::vector<DownloadLevelRequest> GetLevelIdsToBeDownloaded() override {
        std::vector<DownloadLevelRequest> requests;
        // Each request gets a newly made model, so the manager can't rely on seeing the same
        // object twice for one level.
        for (auto [id, priority] : Wanted) requests.push_back({{Level(id), IsWithPreview}, priority});
        return requests;
    }
};

struct FakeSender : app::IContentEventsSender {
    Texts Sent;
    void SendLevelDownloaded(int id, int seconds, const std::string& type) override {
        Sent.push_back(std::to_string(id) + " " + std::to_string(seconds) + " " + type);
    }
};
struct FakeDownloadSender : app::IDownloadEventsSender {
    Texts Sent;
    void SendDownloadError(LevelModel& level, app::DownloadErrorReason reason) override {
        Sent.push_back(std::to_string(level.Data->OrvilId) + " " + EnumName(reason));
    }
    void SendDownloadSuccess(LevelModel& level, int seconds) override {
        Sent.push_back(std::to_string(level.Data->OrvilId) + " after " + std::to_string(seconds));
    }
};

struct AssetsManagerTest : savedata::SaveDataTest {
    std::shared_ptr<FakeOrvil> Content;
    std::shared_ptr<MainModel> Main = std::make_shared<MainModel>();
    std::shared_ptr<FakeSender> Sender = std::make_shared<FakeSender>();
    std::shared_ptr<FakeDownloadSender> Downloads = std::make_shared<FakeDownloadSender>();
    std::shared_ptr<FakeProvider> First = std::make_shared<FakeProvider>(), Second = std::make_shared<FakeProvider>();
    std::shared_ptr<AssetsManager> Manager;

    void SetUp() override {
        SaveDataTest::SetUp();
        Services->Bind<app::IContentEventsSender>(Sender);
        Services->Bind<app::IDownloadEventsSender>(Downloads);
        Content = std::make_shared<FakeOrvil>(*Storage);
        Manager = std::make_shared<AssetsManager>(*Storage);
        // One provider is added before Init and one after it, the latter twice, so the tests run
        // with both orders and with a repeated registration.
        Manager->AddProvider(First);
        Manager->Init(Main, Content);
        Manager->AddProvider(Second);
        Manager->AddProvider(Second);
    }
    void TearDown() override {
        // The manager and the content service go before the base class tears down the storage they
        // were built on.
        Manager = nullptr;
        Content = nullptr;
        SaveDataTest::TearDown();
    }
    Ids Downloaded() { return Stored<savedata::AssetsManagerDataWrapper>()->DownloadedLevelIds; }
    Ids ToRemove() { return Stored<savedata::AssetsManagerDataWrapper>()->ToRemoveLevelIds; }
    Ids AnswerAll() {
        Ids order;
        while (!Content->Running.empty()) {
            // Downloads must run one at a time: each answer may bring at most the next request.
            // The ids are returned in the order in which they were asked for.
            EXPECT_EQ(Content->Running.size(), 1);
            order.push_back(Content->Answer(true));
        }
        return order;
    }
};

// A lower number is more urgent. Level 2 starts first; while it is on its way, 4 joins with
// priority 0 and passes 1 and 3. Level 3 keeps the 1 from the first provider, although the second
// gives it 0, hence 2, 4, 1, 3. It also stays without a preview, which only 4 gets.
TEST_F(AssetsManagerTest, DownloadsOneAfterAnotherByPriority) {
    First->Wanted = {{1, 1}, {2, 0}, {3, 1}};
    Second->Wanted = {{3, 0}, {4, 0}};  // the first to want a level says when it comes
    Second->IsWithPreview = true;
    First->RequestToDownloadLevelsNow();
    Second->RequestToDownloadLevelsNow();  // while one is on its way
    Time->Pass(62.5);
    EXPECT_THAT(AnswerAll(), ElementsAre(2, 4, 1, 3));
    EXPECT_THAT(Content->Previews, ElementsAre(4));
    EXPECT_THAT(Downloaded(), ElementsAre(2, 4, 1, 3));
    // The 62.5 seconds are reported as whole ones, cut to 62.
    EXPECT_EQ(Sender->Sent.front(), "2 62 future");

    Manager->RemoveProvider(Second);
    Second->RequestToDownloadLevelsNow();
    EXPECT_THAT(Content->Cleared, IsEmpty());
}

TEST_F(AssetsManagerTest, AFailedDownloadComesAgainWithTheNextPreload) {
    First->Wanted = {{1, 0}, {2, 0}};
    Manager->PreloadLevels();
    // The failure of level 1 must not hold up level 2. The next preload then asks for 1 alone,
    // since 2 is already there.
    EXPECT_EQ(Content->Answer(false), 1);
    EXPECT_EQ(Content->Answer(true), 2);
    EXPECT_FALSE(Manager->IsLevelDownloaded(1));
    Manager->PreloadLevels();
    EXPECT_THAT(AnswerAll(), ElementsAre(1));
}

TEST_F(AssetsManagerTest, LevelsThatNobodyWantsAreDeletedUnlessSomebodyKeepsThem) {
    First->Wanted = {{1, 0}, {2, 0}, {3, 0}};
    Manager->PreloadLevels();
    AnswerAll();

    First->Wanted = {{3, 0}};
    Second->Kept = {2};
    // While one provider isn't ready, its wishes are unknown, so nothing may be deleted, not even
    // level 1, which the other has dropped.
    Second->IsReady = false;
    Manager->PreloadLevels();
    EXPECT_THAT(Content->Cleared, IsEmpty());  // nobody knows yet what is wanted
    Second->IsReady = true;
    Manager->PreloadLevels();
    EXPECT_THAT(Content->Cleared, ElementsAre(1));
    EXPECT_THAT(Downloaded(), ElementsAre(2, 3));
    // Level 2 is no longer wanted but still kept: it counts as downloaded and waits in the list of
    // levels to remove until its keeper lets go.
    EXPECT_THAT(ToRemove(), ElementsAre(2));

    // Work still waiting in the storage could otherwise bring files back after the folder is
    // removed, and the check below would mistake them for a new save.
    Services->GetInstance<storage::LocalStorage>()->IO().Flush();  // which still tidies up there
    std::filesystem::remove_all(Folder());
    Manager->PreloadLevels();
    EXPECT_FALSE(IsStored<savedata::AssetsManagerDataWrapper>());  // nothing new, so nothing to save

    Second->Kept.clear();
    Manager->PreloadLevels();
    EXPECT_THAT(Content->Cleared, ElementsAre(1, 2));
    EXPECT_THAT(ToRemove(), IsEmpty());
}

// Only the DC level goes. It must be completed, marked by DeleteLevelDelayed and left for the
// menu: the first "Menu" comes too early and "Game" is the wrong place. Since Cleared is checked
// again in the second round, it also shows that level 7 wasn't deleted at the end of the first.
TEST_F(AssetsManagerTest, APlayedLevelOutsideTheGalleryGoesOnceThePlayerIsInTheMenu) {
    for (LevelType type : {LevelType::Progression, LevelType::DC}) {
        Main->CurrentLevelModel = Level(type == LevelType::DC ? 8 : 7, type);
        Manager->ReleaseAndRemoveCurrentLevel("Menu");  // it isn't completed
        Main->CurrentLevelModel->Data->IsCompleted = true;
        Manager->DeleteLevelDelayed(*Main->CurrentLevelModel);
        Manager->ReleaseAndRemoveCurrentLevel("Game");
        EXPECT_THAT(Content->Cleared, IsEmpty());
        EXPECT_THAT(ToRemove(), type == LevelType::DC ? Ids{8} : Ids{});
        Manager->ReleaseAndRemoveCurrentLevel("Menu");
    }
    EXPECT_THAT(Content->Cleared, ElementsAre(8));
    EXPECT_THAT(ToRemove(), IsEmpty());
}

TEST_F(AssetsManagerTest, LoadsALevelOrSaysWhyNot) {
    ExpectLogged("a broken level");
    Texts told;
    // Loads level 5 and notes what its callbacks say. With throws set, the success callback itself
    // fails after noting the picture.
    auto load = [&](bool isAddToDownloaded, bool throws = false) {
        Manager->LoadLevelAsync(
            Level(5), isAddToDownloaded,
            [&told, throws](std::shared_ptr<Node> level) {
                told.push_back(level->Name());
                if (throws) throw std::runtime_error("a broken level");
            },
            [&told](const LevelFailure& failure) { told.push_back(failure->what()); });
    };
    load(false);
    Time->Pass(75);
    Content->Loading(Node::Make("picture"), app::DownloadErrorReason::None);
    EXPECT_FALSE(Manager->IsLevelDownloaded(5));
    load(true);
    Content->Loading(Node::Make("picture"), app::DownloadErrorReason::None);
    EXPECT_TRUE(Manager->IsLevelDownloaded(5));
    load(false, true);
    Content->Loading(Node::Make("picture"), app::DownloadErrorReason::None);
    load(false);
    Content->Loading(nullptr, app::DownloadErrorReason::Server);
    EXPECT_THAT(told, ElementsAre("picture", "picture", "picture", "a broken level", "cant download level"));
    // The third load is told twice: its download succeeded, so "5 after 0" comes first, and the
    // exception from the callback then adds "5 Content". A missing node gives just the failure
    // with its reason.
    EXPECT_THAT(Downloads->Sent, ElementsAre("5 after 75", "5 after 0", "5 after 0", "5 Content", "5 Server"));
}

// ---- Levels that bring the application down ----

TEST_F(AssetsManagerTest, ALevelThatCrashedIsLoadedAnew) {
    ExpectLogged("Got crash while level loading");
    // Plays a crash and the start after it: one reloader stores the id as if the level were
    // loading, and a second reads it in Init. Cleared is emptied between them, so the result holds
    // just what this start deleted.
    auto crashAt = [&](int id) {
        CrashLevelReloader(*Storage).SetLoadingLevelId(id);
        Content->Cleared.clear();
        std::make_shared<CrashLevelReloader>(*Storage)->Init(Manager);
        return Content->Cleared;
    };
    auto stored = [&] { return Stored<savedata::CrashLevelReloaderDataWrapper>()->OrvilId; };
    EXPECT_THAT(crashAt(-1), IsEmpty());
    EXPECT_THAT(Reports(), IsEmpty());
    // 0 is a real level id, unlike -1, which means that none was loading. Once the level is
    // deleted, the mark goes back to -1.
    EXPECT_THAT(crashAt(0), ElementsAre(0));
    EXPECT_EQ(stored(), -1);
    EXPECT_THAT(Reports(), ElementsAre("level_bundle/read_exception/level_invalid/"
                                       "Got crash while level loading. Delete level id: 0"));
    // Another negative id deletes nothing, and its mark is left as it was.
    EXPECT_THAT(crashAt(-5), IsEmpty());
    EXPECT_EQ(stored(), -5);
    // A level that a provider keeps isn't deleted, yet its mark is reset, so the next start
    // doesn't find it again.
    First->Kept = {9};
    EXPECT_THAT(crashAt(9), IsEmpty());
    EXPECT_EQ(stored(), -1);
}

TEST_F(AssetsManagerTest, LeavingWhileALevelLoadsIsNoCrash) {
    auto reloader = std::make_shared<CrashLevelReloader>(*Storage);
    reloader->Init(Manager);
    reloader->SetLoadingLevelId(5);
    // An orderly exit clears the mark; left at 5, it would look like a crash at the next start.
    App->Quitting();
    EXPECT_EQ(Stored<savedata::CrashLevelReloaderDataWrapper>()->OrvilId, -1);
}

}  // namespace
}  // namespace vellicor::levels

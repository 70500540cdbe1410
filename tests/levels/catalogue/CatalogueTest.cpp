/*
 * Checks the form of the catalogue records and what happens to a catalogue after it has been
 * received. There is no network: NeverOnline keeps the client from asking, and the tests hand
 * bodies to the providers themselves. Begin starts a new run on the same storage, so what is seen
 * after it comes from the saved data. ContentSender notes each change of the catalogue in use as
 * the ids before and after, which shows the changes that were skipped as well as those that were
 * made.
 */
#include <gmock/gmock.h>

#include "app/analytics/EventsSenders.h"
#include "net/http/InternetStateProvider.h"
#include "tests/levels/catalogue/CatalogueSamples.h"
#include "tests/savedata/SaveDataTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::levels {
namespace {

using savedata::Ids;
using storage::Bytes;
using testing::ElementsAre;
using testing::IsEmpty;

using Texts = std::vector<std::string>;

OrvilBonusCatalogServerData Bonus(Ids ids, uint32_t date) {
    OrvilBonusCatalogServerData catalog;
    catalog.CdnData = Servers();
    catalog.OrvilContentLevels = std::make_shared<OrvilContentBonusLevels>();
    for (int id : ids) {
        OrvilBonusLevel& level = catalog.OrvilContentLevels->Levels.emplace_back();
        level.LevelId = id;
        // The date depends on the id, so a test can tell which catalogue a level's date came from:
        // with 200, level 3 gets 203.
        level.AvailableDate = date + static_cast<uint32_t>(id);
    }
    return catalog;
}

struct NeverOnline : Object, net::IInternetStateProvider {
    NetworkReachability State() const override { return NetworkReachability::NotReachable; }
    // The function is dropped, so whatever waits for a connection never runs.
    Ticket DoWithInternetAvailable(std::function<void()>) override { return 1; }
    void Cancel(Ticket) override {}
};

struct ContentSender : app::IContentEventsSender {
    Texts Changes;
    void SendCatalogChanged(int before, int now) override {
        Changes.push_back(std::to_string(before) + " to " + std::to_string(now));
    }
};

struct CatalogueTest : savedata::SaveDataTest {
    std::shared_ptr<ContentSender> Sender;
    std::shared_ptr<NeverOnline> Internet = std::make_shared<NeverOnline>();
    std::shared_ptr<Orvil> Client;

    void SetUp() override {
        SaveDataTest::SetUp();
        Begin();
    }
    void TearDown() override {
        // The client was built on the storage of the base fixture, so it has to go before that is
        // torn down.
        Client = nullptr;
        SaveDataTest::TearDown();
    }
    void Begin() {
        // The old client goes before the restart, as in TearDown. The new sender is bound before
        // the new client exists, so that it hears the first change, and it starts with an empty
        // list.
        Client = nullptr;
        Restart();
        Sender = std::make_shared<ContentSender>();
        Services->Bind<app::IContentEventsSender>(Sender);
        OrvilInitializationData setup = OfflineSetup(*Storage);
        setup.InternetStateProvider = Internet;
        Client = std::make_shared<Orvil>(setup);
        Client->Init(&Player->AdditionalLevels(), nullptr, nullptr);
    }
    Ids RegularIds() {
        Ids ids;
        for (int i = 0; i < Client->RegularCatalogLevelsCount(); ++i) ids.push_back(Client->GetRegularLevel(i).Id);
        return ids;
    }
    void Receive(const Bytes& body, const std::string& eTag, bool immediately = false) {
        Client->RegularCatalog().OnCatalogReceived(body, eTag, immediately);
    }
    // Looks at the stored data, not at the client, because the next start will send what is
    // stored.
    std::string ETag() { return Stored<savedata::OrvilDataWrapper>()->ETagRegular; }
};

// The form is the server's: what stands here is what it sends.
TEST_F(CatalogueTest, RecordsAsTheServerSendsThem) {
    OrvilRegularCatalogServerData catalog = Regular(9, {5});
    const Bytes bytes = Sent(catalog);
    const Bytes descriptions = {1, 3,   1,   2, 2, 3,   3, 204, 2, 1,   1,   209, 208, 3,   2,   1,  209,
                                4, 2,   209, 5, 4, 6,   1, 204, 2, 209, 205, 3,   204, 4,   201, 5,  201,
                                6, 201, 5,   2, 1, 204, 2, 6,   6, 3,   1,   205, 2,   208, 3,   208};
    ASSERT_EQ(descriptions.size(), 50);
    ASSERT_GT(bytes.size(), 70);
    EXPECT_EQ(bytes[0], 1);
    EXPECT_EQ(bytes[1], 1);  // payload type
    EXPECT_NE(std::search(bytes.begin(), bytes.end(), descriptions.begin(), descriptions.end()), bytes.end());
    // 20 for the frame; addresses; the level with two checksums; no categories; the catalogue's id.
    EXPECT_EQ(bytes.size(), 20 + 50 + (2 + 2 + 20) + (2 + 11 + 2 + 8) + 2 + 4);

    std::shared_ptr<OrvilRegularCatalogServerData> read;
    std::string error;
    ASSERT_TRUE(OrvilDataFacade().TryDeserialize(bytes, read, &error)) << error;
    EXPECT_TRUE(read->IsValid());
    // Writing what was read gives the same bytes, so reading has lost nothing.
    EXPECT_EQ(Sent(*read), bytes);
    const OrvilLevel& level = read->OrvilContentLevels->Levels[0];
    EXPECT_EQ(level.GetOpenedPreviewCrc(), 8);
    EXPECT_EQ(level.GetClosedPreviewCrc(), 0);
    EXPECT_EQ(level.GetLevelSubtype(), LevelSubtype::Mystery);

    // The marker tells the kinds of catalogue apart: a bonus one brings 10 where the regular
    // reader waits for 1, and is refused instead of being read as the wrong type.
    EXPECT_FALSE(OrvilDataFacade().TryDeserialize(Sent(Bonus({5}, 1)), read, &error));
    EXPECT_THAT(error, testing::HasSubstr("wrong marker. has: 10, wait: 1"));
    catalog.CdnData = nullptr;
    Bytes none;
    EXPECT_FALSE(OrvilDataFacade().TrySerialize(catalog, none, &error));
    EXPECT_THAT(error, testing::HasSubstr("null object of type 'CdnData'"));
    // Both records are well formed and can be read, but one has no levels and the other no
    // addresses. Reading successfully is therefore not enough; IsValid has to be asked too.
    for (const auto& incomplete : {Regular(1, {}), [] {
                                       auto catalog = Regular(1, {5});
                                       catalog.CdnData = Servers({});
                                       return catalog;
                                   }()}) {
        ASSERT_TRUE(OrvilDataFacade().TryDeserialize(Sent(incomplete), read, &error));
        EXPECT_FALSE(read->IsValid());
    }
}

TEST_F(CatalogueTest, BonusAndCollectionRecordsAsTheServerSendsThem) {
    auto descriptionsOf = [](const Bytes& container, size_t size) {
        // The size is that of the expected table, so what follows the descriptions is left out of
        // the comparison; for the collections the round trip at the end covers it.
        return Bytes(container.begin() + 19, container.begin() + 19 + static_cast<ptrdiff_t>(size));
    };
    const Bytes bonus = {10,  2,  1,  2, 2, 7,   2, 1,   1,   209, 208, 7, 1,  1,
                         209, 12, 12, 4, 1, 204, 2, 209, 205, 3,   201, 4, 205};
    EXPECT_EQ(descriptionsOf(Sent(Bonus({5}, 1)), bonus.size()), bonus);

    const Bytes sent = Sent(OrvilCollectionsData{{{"sea", {1, "a.png"}, 2, {{"crab", 3, {4, "b.png"}}}, "key"}}});
    const Bytes collections = {13, 1,   1,  209, 8, 8,   5, 1,   208, 2, 11, 3,   201, 4,   209, 9,
                               5,  208, 11, 2,   1, 205, 2, 208, 9,   3, 1,  208, 2,   201, 3,   11};
    EXPECT_EQ(descriptionsOf(sent, collections.size()), collections);
    std::shared_ptr<OrvilCollectionsData> read;
    ASSERT_TRUE(OrvilDataFacade().TryDeserialize(sent, read));
    EXPECT_EQ(read->Collections.at(0).Cards.at(0).Image.RelativePathToImage, "b.png");
    EXPECT_EQ(Sent(*read), sent);
}

TEST_F(CatalogueTest, WhatTheServerSendsCountsFromTheNextStart) {
    ExpectLogged("The data ends too early");
    ExpectLogged("deserializing catalog failed");
    ExpectLogged("validation failed");
    ExpectLogged("Catalog file can't find");
    // Asking first matters: it settles on the empty catalogue for this run. Where a test receives
    // a catalogue before anything asks for levels, that one is used in the same run.
    EXPECT_THAT(RegularIds(), IsEmpty());
    Receive(Sent(Regular(3, {21, 22})), "tag");
    EXPECT_THAT(RegularIds(), IsEmpty());
    EXPECT_EQ(ETag(), "tag");

    Begin();
    // Levels from the saved copy can be read already, but that alone does not count as
    // initialized.
    EXPECT_FALSE(Client->RegularCatalog().CatalogInitialized());
    EXPECT_THAT(RegularIds(), ElementsAre(21, 22));
    // 0 stands for having had no catalogue, 3 is the id of the one received before the restart.
    EXPECT_THAT(Sender->Changes, ElementsAre("0 to 3"));
    const LevelContentMeta meta = Client->GetRegularLevel(1);
    EXPECT_EQ(meta.Crc, 7);
    EXPECT_EQ(meta.OpenedPreviewCrc, 8);
    EXPECT_EQ(meta.Subtype, LevelSubtype::Mystery);
    EXPECT_EQ(meta.Quality, 2);
    EXPECT_EQ(meta.CdnCollection, Client->RegularCatalogCdnCollection());
    // Two levels have the places 0 and 1, so 2 is past the end. The answer is a level with id 0
    // that still carries the addresses, not an exception.
    EXPECT_EQ(Client->GetRegularLevel(2).Id, 0);
    EXPECT_EQ(Client->GetRegularLevel(2).CdnCollection, meta.CdnCollection);

    // Three bodies that must change nothing: an empty one, one that can't be read and one that is
    // read but has no levels. Storing "other" beside the old copy would let the server confirm a
    // catalogue the client never kept.
    Receive({}, "other");  // not modified
    Receive({1, 2, 3}, "other");
    Receive(Sent(Regular(4, {})), "other");
    EXPECT_EQ(ETag(), "tag");
    Begin();
    EXPECT_THAT(RegularIds(), ElementsAre(21, 22));
    // The same catalogue as in the run before is no change, so nothing is sent.
    EXPECT_THAT(Sender->Changes, IsEmpty());
}

TEST_F(CatalogueTest, ATagIsKeptOnlyWithItsCatalogue) {
    ExpectLogged("RegularCatalog: filesystem error");
    const std::string place = ApplicationUtils::GameResources() + "/orvil/OrvilSavedCatalog";
    std::filesystem::create_directories(place);  // nothing can be written there
    Receive(Sent(Regular(3, {21})), "tag");
    // A tag without its file would make the server answer "not modified" about a catalogue that
    // isn't on the device.
    EXPECT_EQ(ETag(), "");
    // Nothing could be saved, so this level can only come from the received catalogue itself.
    EXPECT_THAT(RegularIds(), ElementsAre(21));
    EXPECT_THAT(Reports(), ElementsAre(testing::HasSubstr("write_exception/RegularCatalog")));
}

TEST_F(CatalogueTest, ChangesWaitForWhoeverShowsTheLevels) {
    // Nothing has asked for levels yet, so this catalogue is used in this run although it isn't
    // immediate; that is the change "0 to 1" below.
    Receive(Sent(Regular(1, {21})), "");
    OrvilRegularCatalogProvider& catalog = Client->RegularCatalog();
    Receive(Sent(Regular(2, {22})), "", true);
    EXPECT_THAT(RegularIds(), ElementsAre(22));

    catalog.AddCatalogChangeBlocker(Sender.get());
    // Blocks are counted for each owner: added twice, the sender has to be removed twice before a
    // change goes through.
    catalog.AddCatalogChangeBlocker(Sender.get());
    Receive(Sent(Regular(3, {23})), "", true);
    Receive(Sent(Regular(4, {24})), "", true);
    // The client never blocked anything, so removing it must not lower the sender's count.
    catalog.RemoveCatalogChangeBlocker(Client.get());
    catalog.RemoveCatalogChangeBlocker(Sender.get());
    EXPECT_THAT(RegularIds(), ElementsAre(22));
    catalog.RemoveCatalogChangeBlocker(Sender.get());
    // Of the two that waited the newest is applied and 3 is never used, hence "2 to 4".
    EXPECT_THAT(RegularIds(), ElementsAre(24));
    EXPECT_THAT(Sender->Changes, ElementsAre("0 to 1", "1 to 2", "2 to 4"));
}

TEST_F(CatalogueTest, TheNewestCatalogueIsUsedEarlyIfItIsNeeded) {
    Receive(Sent(Regular(1, {21})), "");
    OrvilRegularCatalogProvider& catalog = Client->RegularCatalog();
    catalog.AddCatalogChangeBlocker(Sender.get());
    // Nothing newer is waiting, so this call leaves 21 in use.
    Client->UseNewestRegularCatalog();
    EXPECT_THAT(RegularIds(), ElementsAre(21));
    Receive(Sent(Regular(2, {22})), "", true);
    // The block is still in force; this call goes past it and takes the waiting catalogue.
    Client->UseNewestRegularCatalog();
    EXPECT_THAT(RegularIds(), ElementsAre(22));

    Receive(Sent(Regular(3, {23})), "", true);
    // Now 3 waits for the block to end, while 4 was merely received for a later start. The newest
    // of both is wanted, which is 4.
    Receive(Sent(Regular(4, {24})), "");
    Client->UseNewestRegularCatalog();
    // The end of the block must not bring back the overtaken 3; that would add "4 to 3" to the
    // changes.
    catalog.RemoveCatalogChangeBlocker(Sender.get());
    EXPECT_THAT(RegularIds(), ElementsAre(24));
    EXPECT_THAT(Sender->Changes, ElementsAre("0 to 1", "1 to 2", "2 to 4"));
}

TEST_F(CatalogueTest, ThePlayersBonusLevelsFollowTheCatalogue) {
    ExpectLogged("got duplicate in catalog");
    OrvilBonusCatalogProvider& catalog = *Client->BonusCatalog();
    auto& players = Player->AdditionalLevels().ClientCatalogProvider().DataContainer().AdditionalLevels;
    Ids order;
    // The order is random, so one round could pass by luck; eight make that unlikely.
    for (int shuffle = 0; shuffle < 8; ++shuffle) {
        // Levels the player already has keep their order, as the second half shows, so a new
        // shuffle needs an empty list.
        players.clear();
        catalog.OnCatalogReceived(Sent(Bonus({1, 2, 3, 4}, 100)), "", true);
        order.clear();
        for (const auto& level : players) order.push_back(level.OrvilLevelId);
        EXPECT_THAT(order, testing::UnorderedElementsAre(1, 2, 3, 4));
        for (int place = 0; place < 4; ++place) EXPECT_NE(order[place], place + 1);  // nothing stays in its place
    }

    // Level 2 has left the catalogue and 5 is new. The player loses 2, keeps the order of the rest
    // and gets the new dates, so 3 now has 203; 5 can be found in the catalogue but isn't in the
    // player's list.
    catalog.OnCatalogReceived(Sent(Bonus({1, 3, 4, 5}, 200)), "", true);
    std::erase(order, 2);
    ASSERT_EQ(players.size(), 3);
    for (size_t i = 0; i < 3; ++i) {
        EXPECT_EQ(players[i].OrvilLevelId, order[i]);
        EXPECT_EQ(players[i].AvailableDate, 200 + order[i]);
    }

    LevelContentMeta level;
    uint32_t date = 0;
    EXPECT_TRUE(Client->SearchBonusByOrvilId(5, level, date));
    EXPECT_EQ(date, 205);
    EXPECT_FALSE(Client->SearchBonusByOrvilId(2, level, date));
    Reports();
    auto twice = Bonus({7, 7}, 300);
    // Both entries would have the date 307; with 1 in the second, the result shows that the first
    // one is found.
    twice.OrvilContentLevels->Levels[1].AvailableDate = 1;
    // Searching twice must report the duplicate once, as the single report below shows.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(twice.SearchByOrvilId(7)->AvailableDate, 307);
    EXPECT_THAT(Reports(), ElementsAre("bonus_catalog/invalid_value/LevelID:7/got duplicate in catalog"));
}

}  // namespace
}  // namespace vellicor::levels

/*
 * Checks how level models get their content and progress, how the gallery grows by bonus levels
 * once the regular ones are used up, and what the main model counts during a play. A fake
 * catalogue serves three built-in and four regular levels, so places 0 to 6 are regular
 * progression and bonus levels begin at place 7. The main model is initialised on the first call
 * of Gallery(), which lets a test offer bonus levels and set the completed count beforehand.
 * Mistakes in the counts show up in Reports().
 */
#include <gmock/gmock.h>

#include "app/analytics/EventsSenders.h"
#include "engine/Clock.h"
#include "levels/catalogue/IContentPacks.h"
#include "levels/catalogue/ILevelCatalog.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "tests/savedata/SaveDataTest.h"

namespace vellicor::levels {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using Texts = std::vector<std::string>;

// Every caller that is given the result shares one list, so tests can compare pointers and see
// changes made in place.
CdnCollection Addresses(Texts texts) {
    return std::make_shared<Texts>(std::move(texts));
}

// Built-in levels have the ids 1, 2…, regular ones 101, 102…
struct FakeLevelCatalog : ILevelCatalog {
    int BuiltIn = 3, Regular = 4;
    std::map<int, uint32_t> Bonus;  // id to CRC
    CdnCollection Cdn = Addresses({"https://one.example/0/"});

    int BuiltInLevelsCount() override { return BuiltIn; }
    // Fills in an id even for index 2, where it returns false. Code that ignores the result would
    // get level 3 instead of none.
    bool TryGetBuiltInLevelId(int index, int& orvilId) override {
        orvilId = index + 1;
        return index != 2;  // one without an id
    }
    int RegularCatalogLevelsCount() override { return Regular; }
    LevelContentMeta GetRegularLevel(int index) override {
        // Past the end there is no level, but the addresses are still handed out.
        if (index >= Regular) return LevelContentMeta(0, 0, Cdn);
        return LevelContentMeta(101 + index, 7, 8, LevelSubtype::Mystery, Cdn, 2);
    }
    CdnCollection RegularCatalogCdnCollection() override { return Cdn; }
    bool SearchBonusByOrvilId(int orvilId, LevelContentMeta& level, uint32_t&) override {
        auto found = Bonus.find(orvilId);
        if (found == Bonus.end()) return false;
        // Quality, subtype and address are set on purpose to values unlike those that the model
        // should end up with.
        level = LevelContentMeta(orvilId, found->second, 99, LevelSubtype::Mystery, Addresses({"https://bonus"}), 2);
        return true;
    }
};

struct FakeContentSender : app::IContentEventsSender {
    int Finished = 0;
    void SendContentFinish() override { ++Finished; }
};

struct LevelModelTest : savedata::SaveDataTest {
    std::shared_ptr<FakeLevelCatalog> Levels = std::make_shared<FakeLevelCatalog>();
    std::shared_ptr<FakeContentSender> Sender = std::make_shared<FakeContentSender>();
    std::shared_ptr<MainModel> Main = std::make_shared<MainModel>();

    // The services must be bound before Main is initialised, which is why Gallery() does that
    // later.
    void SetUp() override {
        SaveDataTest::SetUp();
        Services->Bind<ILevelCatalog>(Levels);
        Services->Bind<app::IContentEventsSender>(Sender);
        Services->Bind<RegularLevelsData>(std::make_shared<RegularLevelsData>(Levels->BuiltIn));
    }
    // Bonus levels that the player can be given, and that the catalogue has.
    void OfferBonus(savedata::Ids ids) {
        for (int id : ids) {
            // A bonus level needs both entries: the player's list offers it, and the catalogue
            // supplies its content. The CRC is made from the id, 1012 for level 12, to be
            // recognised in a model.
            Catalog->Levels.push_back({id, static_cast<uint32_t>(DateTime::Now().AddDays(-20).UnixSeconds())});
            Levels->Bonus[id] = 1000 + id;
        }
    }
    levels::Levels& Gallery() {
        if (!Main->IsInited()) Main->Init();
        return Main->GetLevels();
    }
    // One text for each place: the content id, a "b" after it for a bonus level, and "-" where
    // there is no model.
    Texts IdsByPlace(int count) {
        Texts ids;
        for (int i = 0; i < count; ++i) {
            auto level = Gallery().TryGetLevelModelByGeneralIndex(i);
            ids.push_back(level ? std::to_string(level->ContentMeta.Id) + (level->BonusLevelData ? "b" : "") : "-");
        }
        return ids;
    }
};

TEST_F(LevelModelTest, ContentOfEveryPlaceInTheGallery) {
    auto builtIn = LevelModel::CreateForProgressionLevel(0, 0);
    EXPECT_EQ(builtIn->ContentMeta.Id, 1);
    EXPECT_TRUE(builtIn->Data->IsTutorial());
    EXPECT_EQ(builtIn->Data->LevelNumForAnalytics, "1");

    auto withoutId = LevelModel::CreateForProgressionLevel(2, 2);
    EXPECT_EQ(withoutId->ContentMeta.Id, 0);
    EXPECT_FALSE(withoutId->ContentMeta.CdnCollection);

    // Six completed levels cover places 0 to 5. The second argument is the place and decides on
    // completion, while the first picks the content: index 4 at place 6 is still open.
    Player->SetCompletedLevelsCount(6);
    auto regular = LevelModel::CreateForProgressionLevel(3, 5);
    EXPECT_EQ(regular->Data->OrvilId, 101);
    EXPECT_EQ(regular->ContentMeta.Quality, 2);
    EXPECT_EQ(regular->Data->Subtype, LevelSubtype::Mystery);
    EXPECT_TRUE(regular->Data->IsCompleted);
    EXPECT_FALSE(LevelModel::CreateForProgressionLevel(4, 6)->Data->IsCompleted);

    // Index 50 is regular index 47 of 4, so the model has no id but does carry the catalogue's
    // addresses.
    auto beyond = LevelModel::CreateForProgressionLevel(50, 50);
    EXPECT_EQ(beyond->ContentMeta.Id, 0);
    EXPECT_EQ(beyond->ContentMeta.CdnCollection, Levels->Cdn);
}

TEST_F(LevelModelTest, AddressesLoseTheQualityThatPathsBringAlong) {
    auto shared = Addresses({"https://a/0/b/0/", "https://a/0/b", "https://a/2/"});
    LevelContentMeta meta(5, 6, shared);
    // Only the address that ends in the quality segment is changed, and it loses the earlier one
    // too. The constructor edits the caller's own list and makes no copy.
    EXPECT_THAT(*shared, ElementsAre("https://a/b/", "https://a/0/b", "https://a/2/"));
    EXPECT_EQ(meta.CdnCollection, shared);
}

TEST_F(LevelModelTest, EveryModelOfALevelSeesTheSameProgress) {
    auto first = LevelModel::CreateForProgressionLevel(3, 3);
    auto second = LevelModel::CreateForProgressionLevel(3, 3);
    std::vector<float> told;
    // Hears of the group's progress only. Matching a piece changes the level's progress but adds
    // nothing here.
    first->Data->OnCurrentGroupProgressChanged.AddCall(first->Data.get(), [&](float p) { told.push_back(p); });
    first->Data->SetPiecesCount(4);
    first->MatchPiece("1a");
    first->Data->SetCurrentGroupProgress(0.5f);
    second->UpdateContentId("00101ab");
    // One of four pieces, matched through the first model and read through the second.
    EXPECT_EQ(second->Data->Progress(), 0.25f);
    EXPECT_TRUE(second->Data->IsInProcess());
    EXPECT_EQ(second->Data->ToString(), "OrvilId: 101, ContentId: 00101ab, IndexInScroll: 3");
    EXPECT_THAT(told, ElementsAre(0.5f));
}

TEST_F(LevelModelTest, BonusLevelsThatAreGoneAreReplaced) {
    OfferBonus({11, 12});
    savedata::AdditionalLevelData gone{7, 500};
    auto level = LevelModel::TryCreateForBonusLevel(gone, 7);
    ASSERT_TRUE(level);
    // Level 7 is in neither list, so an offered one takes its place, beginning with the last: 12
    // before 11.
    EXPECT_EQ(level->BonusLevelData->OrvilId, 12);
    EXPECT_EQ(level->Data->IndexInScroll, 7);
    EXPECT_TRUE(level->Data->IsBonusLevel);
    EXPECT_EQ(level->ContentMeta.Crc, 1012);
    // Of the catalogue's bonus entry only the id and CRC are used. The addresses are those of the
    // regular catalogue.
    EXPECT_EQ(level->ContentMeta.OpenedPreviewCrc, 0);
    EXPECT_EQ(level->ContentMeta.Quality, 0);
    EXPECT_EQ(level->ContentMeta.CdnCollection, Levels->Cdn);

    // The player's list knows only levels that the catalogue has lost: no endless search.
    Levels->Bonus.clear();
    EXPECT_FALSE(LevelModel::TryCreateForBonusLevel(gone, 7));
}

TEST_F(LevelModelTest, BonusLevelsKeepTheirPlaceWhenTheCatalogueGrows) {
    OfferBonus({11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21});
    Player->SetCompletedLevelsCount(6);
    Gallery().AppendAdditionalLevelIfNeeded();
    EXPECT_EQ(Gallery().TotalLevels(), 7);  // one is left to play

    Player->SetCompletedLevelsCount(7);
    Gallery().AppendAdditionalLevelIfNeeded();
    // With all 7 completed, ten of the eleven offered levels are added, the last offered first.
    EXPECT_EQ(Gallery().TotalLevels(), 17);
    EXPECT_EQ(Sender->Finished, 1);
    // Ten levels are now open to play, so a further call neither adds levels nor reports the end
    // of the content again.
    Gallery().AppendAdditionalLevelIfNeeded();
    EXPECT_EQ(Sender->Finished, 1);
    EXPECT_THAT(IdsByPlace(9), ElementsAre("1", "2", "0", "101", "102", "103", "104", "21b", "20b"));

    Levels->Regular = 6;
    // The ten bonus levels hold places 7 to 16, so the two new regular ones come after them
    // instead of pushing them back.
    EXPECT_EQ(IdsByPlace(19)[17], "105");
    EXPECT_EQ(IdsByPlace(19)[18], "106");
    EXPECT_THAT(Reports(), IsEmpty());
}

TEST_F(LevelModelTest, MissingBonusLevelsAreReported) {
    Player->SetCompletedLevelsCount(9);  // by another device
    Gallery().AppendAdditionalLevelIfNeeded();
    EXPECT_EQ(Sender->Finished, 1);
    // Two separate complaints: nine completed levels exceed the seven that exist, and there is no
    // bonus level to add. In the text c is the completed count and tr the regular total.
    EXPECT_THAT(Reports(), ElementsAre("add_levels/logic_error//completed>totalc=9tr=7ta=0tt=0pr=0sync=0",
                                       "add_levels/logic_error//no_levelsc=9tr=7ta=0tt=0pr=0sync=0"));

    Levels->Regular = 0;  // not known yet
    Gallery().AppendAdditionalLevelIfNeeded();
    // With no regular levels the content cannot be said to be finished, so nothing more is sent.
    EXPECT_EQ(Sender->Finished, 1);
}

TEST_F(LevelModelTest, BonusLevelsComeAgainWhereAnotherDeviceHasFinishedMoreThanThereAre) {
    OfferBonus({11, 12, 13});
    Player->SetCompletedLevelsCount(40);
    Gallery().AppendAdditionalLevelIfNeeded();
    // Ten levels beyond the 40 completed. The 43 places after the regular seven are filled from
    // just three bonus levels, so these repeat.
    EXPECT_EQ(Gallery().TotalLevels(), 50);
    auto next = Gallery().TryGetLevelModelByGeneralIndex(Main->NextLevelIndex());
    ASSERT_TRUE(next);
    EXPECT_GE(next->Data->OrvilId, 11);
    EXPECT_THAT(Reports(), ElementsAre("add_levels/logic_error//completed>totalc=40tr=7ta=0tt=0pr=0sync=0"));

    Player->SetCompletedLevelsCount(1'000'000);
    Gallery().AppendAdditionalLevelIfNeeded();
    // A single call adds at most MaxAdditionalLevels, however far the completed count has run
    // ahead.
    EXPECT_EQ(Gallery().TotalLevels(), 50 + Levels::MaxAdditionalLevels);
}

TEST_F(LevelModelTest, LevelsOfOtherModules) {
    // The services for these levels are not bound yet, and creation then gives no model instead of
    // failing.
    EXPECT_FALSE(LevelModel::TryCreateForDailyChallengeLevel(DateTime(2026, 3, 4)));
    EXPECT_FALSE(LevelModel::TryCreateForTodaysGoalsLevel(5, "pack"));
    EXPECT_FALSE(LevelModel::TryCreateForEventLevel({}));

    struct Challenge : IDailyChallengeLevels {
        bool TryGetLevel(DateTime, LevelContentMeta& level) override {
            // The model must not take over the subtype and quality given here, as the checks for
            // Normal and 0 show.
            level = LevelContentMeta(31, 32, 33, LevelSubtype::Mystery, Addresses({}), 2);
            return true;
        }
        bool GetIsCompletedByDate(DateTime) override { return true; }
    };
    struct Events : IEventsCoreLevels {
        bool TryGetLevel(const events::EventPlayRequest& request, LevelContentMeta& level) override {
            level = LevelContentMeta(std::stoi(request.LevelId));
            return true;
        }
    };
    // Bound only after the first attempts. The creating methods look the services up on each call,
    // so the same calls now succeed.
    Services->Bind<IDailyChallengeLevels>(std::make_shared<Challenge>());
    Services->Bind<IEventsCoreLevels>(std::make_shared<Events>());
    auto daily = LevelModel::TryCreateForDailyChallengeLevel(DateTime(2026, 3, 4));
    // The date itself becomes the number: 4 March 2026 gives 20260304.
    EXPECT_EQ(daily->Data->LevelNumForAnalytics, "20260304");
    EXPECT_EQ(daily->Data->Subtype, LevelSubtype::Normal);
    EXPECT_EQ(daily->ContentMeta.Quality, 0);
    EXPECT_TRUE(daily->Data->IsCompleted);
    EXPECT_FALSE(daily->Data->IsTutorial());

    auto event = LevelModel::TryCreateForEventLevel(
        {.LevelId = "44", .AnalyticsMode = "postcard", .AnalyticsNum = "postcard_4"});
    EXPECT_EQ(event->Data->OrvilId, 44);
    EXPECT_EQ(event->Data->ModeForAnalytics, "postcard");
    EXPECT_EQ(event->Data->LevelNumForAnalytics, "postcard_4");
}

TEST_F(LevelModelTest, TheMainModelCountsOnePlay) {
    Gallery();
    EXPECT_EQ(Main->CurrentLevelModel->Data->OrvilId, 1);
    Main->MatchSuccessCount = Main->GroupsFinishedCount = 5;
    Main->IsDeckSwiped = true;
    Main->SetIsLastLaunchedLevelCompleted(true);
    // Time that passes before Clear must not count towards the play.
    Frame(100);
    Main->Clear();
    Time->Pass(3.9);
    // Whole seconds since Clear, rounded down: 3.9 gives 3.
    EXPECT_EQ(Main->Time1S(), 3);
    // A cleared play already has its first group started, so this count begins at 1 and the others
    // at 0.
    EXPECT_EQ(Main->GroupsStartedCount, 1);
    EXPECT_EQ(Main->MatchSuccessCount + Main->GroupsFinishedCount, 0);
    EXPECT_FALSE(Main->IsDeckSwiped || Main->IsLastLaunchedLevelCompleted());

    Player->SetCompletedLevelsCount(3);
    // Places count from 0, so the number of completed levels is also the place of the next one.
    EXPECT_EQ(Main->NextLevelIndex(), 3);
}

}  // namespace
}  // namespace vellicor::levels

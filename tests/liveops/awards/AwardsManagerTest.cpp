/*
 * Follows awards from the claim through local files, the profile service and the catalogue service
 * to the tabs, texts and pictures made from them. A claim is stored at once and flagged until the
 * profile's answer confirms it; the catalogue then supplies titles, sets and pictures. The tests
 * act, let the services settle and compare the shelf and the requests sent. Many restart the game,
 * with a file removed or a service failing, to see what is kept on disk and what has to be fetched
 * again.
 */
#include <fstream>

#include "engine/Files.h"
#include "engine/Preferences.h"
#include "engine/drawing/Sprite.h"
#include "liveops/awards/AwardPictures.h"
#include "liveops/awards/AwardTexts.h"
#include "liveops/awards/Constants.h"
#include "liveops/awards/backend/AwardsMigrator.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "savedata/records/MiscDataContainer.h"
#include "tests/liveops/awards/AwardsTest.h"

namespace vellicor::awards {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

constexpr auto Thumbnail = AwardResourceType::Thumbnail;

// Keeps the order of the list, which the tests of the tabs rely on.
template <class List>
std::vector<uint32_t> IdsOf(const List& awards) {
    std::vector<uint32_t> ids;
    for (const auto& award : awards) ids.push_back(award->AwardId);
    return ids;
}

TEST_F(AwardsTest, AClaimIsSavedDescribedAndPostedOnce) {
    // Without awards only the profile is asked. The catalogue is requested by award, so it has to
    // wait for the first claim.
    EXPECT_THAT(TakeRequests(), ElementsAre("GET profile/api/v2/awards"));
    EXPECT_FALSE(Awards().Catalog().HasAwardsToAskFor());

    Claim(Medal);
    // An id of 0 is ignored and leaves no entry on the shelf.
    Claim(0);
    EXPECT_THAT(Shelf(), ElementsAre("1000001 Accepted flagged"));
    Settle();
    EXPECT_THAT(TakeRequests(), testing::UnorderedElementsAre("POST awards/api/v1/awards", "POST profile/api/v2/awards",
                                                              "GET awards/pictures/trophy/thumbnail"));
    // A repeated claim of a confirmed award changes nothing, so it must not cause another post.
    Claim(Medal);
    Settle();
    EXPECT_THAT(TakeRequests(), IsEmpty());

    // Being offline shows what the disk holds: the confirmed state, the title from the catalogue
    // and the award's being new all have to come from there.
    Restart([] { ApplicationUtils::SetInternetReachability(NetworkReachability::NotReachable); });
    EXPECT_THAT(Shelf(), ElementsAre("1000001 Accepted"));
    EXPECT_EQ(Awards().Texts().GetAwardLocalized(*Awards().Tabs().GetTabAwards(AwardsTabType::Events).at(0)), "Cats");
    EXPECT_EQ(Awards().GetTotalUnwatched(), 1);
}

TEST_F(AwardsTest, ACupIsWonWhenItsValuesMeetAndOnlyThenPosted) {
    Awards().ClaimAwards({{MarchCup, AwardType::Challenge}, {MarchCup - 100, AwardType::Challenge}}, true);
    // 30 of 31 leaves the March cup locked, and 31 of 31 wins the one of the year before. Id 5 was
    // never claimed, so its values are dropped instead of creating a cup.
    Awards().SetChallengeAwardsValues({{MarchCup, 30, 31}, {MarchCup - 100, 31, 31}, {5, 1, 1}});
    Settle();
    EXPECT_THAT(Shelf(), ElementsAre("202603 Locked", "202503 Accepted"));
    EXPECT_EQ(Awards().GetTotalUnwatched(), 0) << "a cup without earlier progress is not new";
    EXPECT_EQ(Awards().Texts().GetProgressTextLocalized(*Awards().Tabs().GetChallengesAwards().at(0)), "30 of 31");
    // A cup's id is its year times 100 plus its month, so 202603 - 100 = 202503 is March 2025. An
    // award that is no cup has no month and gives -1.
    EXPECT_EQ(Awards().Tabs().GetYearParam(MarchCup - 100), 2025);
    EXPECT_EQ(Awards().Tabs().GetMonthParam(Medal), -1);

    Awards().SetChallengeAwardValues({MarchCup, 31, 31});
    // A lower value after the win must not lock the cup again. This cup counts as new because it
    // had 30 of 31 before it was won.
    Awards().SetChallengeAwardValues({MarchCup, 3, 31});
    EXPECT_EQ(Awards().GetUnwatchedCountByTab(AwardsTabType::Challenges), 1);
    Awards().SetTabWatched(AwardsTabType::Challenges);
    Restart();
    EXPECT_THAT(Shelf(), ElementsAre("202603 Accepted", "202503 Accepted"));
    EXPECT_EQ(Awards().GetTotalUnwatched(), 0);
}

TEST_F(AwardsTest, WhateverTheServicesDoNothingIsLostOrDoubled) {
    uint32_t cup = MarchCup;
    size_t won = 0;
    for (Fault fault : {Fault::Down, Fault::Slow, Fault::Silent, Fault::Error, Fault::Garbage, Fault::CutShort}) {
        Restart([=] { Server().Fail("profile", fault), Server().Fail("awards", fault); });
        // Each round takes the cup of one year later, 202703 first, so the newest award is the
        // last on the shelf. The restart before it also reloads the awards of the earlier rounds
        // from disk.
        Awards().ClaimAward({cup += 100, AwardType::Challenge});
        Awards().SetChallengeAwardValues({cup, 31, 31});
        Settle();
        // The flag is still there because no fault lets the profile confirm the claim. It is what
        // makes the claim go out again later.
        EXPECT_EQ(Shelf().back(), std::to_string(cup) + " Accepted flagged") << EnumName(fault);
        EXPECT_EQ(Shelf().size(), ++won);
    }
    Restart();
    // Ending in Accepted means that no flag is left: one run with working services has delivered
    // everything from the failed rounds.
    EXPECT_THAT(Shelf(), testing::Each(testing::EndsWith("Accepted")));
    // Without the local data the shelf can only be filled from the profile, so an equal count
    // shows that each award was stored there once.
    RestartWithout("ModuleData");
    EXPECT_EQ(Shelf().size(), won);
    EXPECT_EQ(Awards().Tabs().GetAwardsCountByType(AwardBackendType::dc), static_cast<int>(won));
}

TEST_F(AwardsTest, ABetterMedalSurvivesTheEchoOfTheFirstClaim) {
    Claim(Medal);
    Server().Fail("profile", Fault::Down);
    Claim(Medal, {{1, 3}, {2, 1}});
    // The second parameter decides here: a 1 is better than a 9, so this later claim must not
    // replace the one before it. The shelf stays flagged, since the better claim cannot be
    // delivered yet.
    Claim(Medal, {{1, 9}, {2, 9}});
    Settle();
    EXPECT_THAT(Shelf(), ElementsAre("1000001 Accepted flagged"));

    Restart();
    RestartWithout("ModuleData");
    // The local data was removed, so these parameters come from the profile, which shows that the
    // better claim was posted after the restart. Awards restored in this way are not new.
    EXPECT_EQ(Awards().DataManager().GetLocalAwardById(Medal)->Params(), (AwardParams{{1, 3}, {2, 1}}));
    EXPECT_EQ(Awards().GetTotalUnwatched(), 0);
}

TEST_F(AwardsTest, AnEchoConfirmsWhatWasPostedUnlessItNamesOtherParameters) {
    // What is claimed below is {1, 3} and {2, 4}. An echo without parameters or with the same ones
    // in another order confirms it. One that leaves out a parameter, changes a value or names
    // another key does not, and the claim stays flagged.
    const std::pair<AwardParams, const char*> cases[] = {{{}, " Accepted"},
                                                         {{{1, 3}, {2, 4}}, " Accepted"},
                                                         {{{2, 4}, {1, 3}}, " Accepted"},
                                                         {{{1, 3}}, " Accepted flagged"},
                                                         {{{1, 3}, {2, 9}}, " Accepted flagged"},
                                                         {{{1, 3}, {5, 4}}, " Accepted flagged"}};
    uint32_t trophy = FirstTrophy;
    for (const auto& [echoed, state] : cases) {
        // Replaces the profile's handler in every round, so that it sends the posted claims back
        // with the parameters of the case.
        Server().Host("profile").Post(Constants::UserProfilePath, [&](const services::Request& request) {
            const auto claims = request.Record<UserClaimedAwardsModel>();
            for (auto& claim : claims->Awards) claim.AdditionalParams = echoed;
            return services::Reply::Record(*claims);
        });
        Claim(++trophy, {{1, 3}, {2, 4}});
        Settle();
        EXPECT_EQ(Shelf().back(), std::to_string(trophy) + state);
    }
    // The handler refers to the cases, which are local. The game is stopped before they go, as
    // flagged claims are left that could be posted again.
    Player.Stop();
}

TEST_F(AwardsTest, TheCatalogueIsRevalidatedReplacedWhenLostAndFollowsTheLanguage) {
    Claim(Medal);
    Settle();
    RestartWithout("Catalog");
    EXPECT_TRUE(Awards().IsCatalogHasAwards());

    std::vector<bool> updates;
    // The call refers to the local list, so it has to be cleared before the test ends.
    Awards().OnCatalogUpdated.AddCall(&Awards(), [&](bool isCurrent) { updates.push_back(isCurrent); });
    // Three forced updates in a row and one change of language must give exactly two notices of
    // true, so the forced ones do not each complete by themselves.
    for (int i = 0; i < 3; ++i) Awards().UpdateAwardsCatalogForced();
    ProjectContext::GetInstance<presentation::LocalizationController>()->SetLanguage("de");
    Settle();
    EXPECT_THAT(updates, testing::Contains(false).Times(testing::Ge(2)));
    EXPECT_THAT(updates, testing::Contains(true).Times(2));
    EXPECT_EQ(*Awards().Catalog().GetMeta(Medal)->Localization.Find("title"), "Katzen");

    Server().Fail("awards", Fault::Garbage, 1);
    Awards().UpdateAwardsCatalogForced();
    Settle();
    // An unreadable answer is announced with false, and the catalogue from before stays in use.
    EXPECT_FALSE(updates.back());
    EXPECT_TRUE(Awards().IsCatalogHasAwards());
    Awards().OnCatalogUpdated.Clear();
}

TEST_F(AwardsTest, AServerErrorStopsTheCatalogueForTheRun) {
    Server().Fail("awards", Fault::Error);
    Claim(Medal);
    Settle();
    Awards().Catalog().ForceLastAttemptUpdateAwardsCatalog();
    Settle();
    // The service works again from here on, so a refusal can only come from what the game
    // remembers of the earlier error. Taking the requests clears those made up to now.
    Server().Fail("awards", Fault::None);
    TakeRequests();
    bool isRefused = false;
    // The third argument is called when the metas cannot be had. It must be called, not left
    // waiting, although no request goes out.
    Awards().Catalog().ProvideMetas({Medal}, {}, [&] { isRefused = true; });
    Settle();
    EXPECT_TRUE(isRefused);
    EXPECT_FALSE(Awards().Catalog().IsUpdating());
    EXPECT_THAT(TakeRequests(), IsEmpty());
}

TEST_F(AwardsTest, AnOfflineRequestThatIsGivenUpDoesNotBlockTheCatalogue) {
    ApplicationUtils::SetInternetReachability(NetworkReachability::NotReachable);
    Claim(Medal);
    Awards().Catalog().ForceLastAttemptUpdateAwardsCatalog();
    // Checked without a frame in between: an attempt made offline has to end at once. If it still
    // counted as updating, it could hold up the update after the connection returns.
    EXPECT_FALSE(Awards().Catalog().IsUpdating());
    ApplicationUtils::SetInternetReachability(NetworkReachability::ViaLocalNetwork);
    Awards().UpdateAwardsCatalog();
    Settle();
    EXPECT_TRUE(Awards().IsCatalogHasAwards());
}

TEST_F(AwardsTest, AwardsOfTheProfileThatCannotBeSavedAreAskedForAgain) {
    Claim(Medal);
    Settle();
    // The slow profile leaves time to put a file in the place of the cache folder before the
    // awards arrive.
    RestartWithout("ModuleData", [] { Server().Fail("profile", Fault::Slow); });
    const std::string folder = Awards().DataManager().CachePath();
    std::filesystem::rename(folder, folder + ".away");
    // A plain file with the folder's name makes saving fail, while the awards still reach the
    // shelf in memory.
    std::ofstream(folder) << "in the way";
    Player.WaitUntil(
        "the profile's awards", [] { return !Shelf().empty(); }, 1000);

    // The folder is put back while the game is closed, the blocking file being removed first to
    // free the name. The disk knows nothing of the medal, so its return shows that the profile was
    // asked again.
    Restart({}, [&] {
        std::filesystem::remove(folder);
        std::filesystem::rename(folder + ".away", folder);
    });
    EXPECT_THAT(Shelf(), ElementsAre("1000001 Accepted"));
}

TEST_F(AwardsTest, PicturesAreCachedAheadAndSharedUntilTheLastRelease) {
    AwardPictures& pictures = Awards().Pictures();
    std::vector<AwardPictures::Picture> got;
    auto keep = [&](const AwardPictures::Picture& picture) { got.push_back(picture); };
    pictures.LoadAwardPicture(Trophy, AwardType::Event, Thumbnail, keep);
    // No meta is known for the trophy yet, so the callback gets a null picture at once instead of
    // waiting for the catalogue.
    EXPECT_THAT(std::exchange(got, {}), ElementsAre(nullptr));

    TakeRequests();
    // Twelve seconds pass after the first call without a request, but eleven after the last are
    // enough. Each call therefore starts the wait anew, and the three end in one request for the
    // catalogue and one for the picture.
    for (int i = 0; i < 3; ++i) pictures.CacheSprite(Trophy, Thumbnail, true), Player.Seconds(4);
    EXPECT_THAT(TakeRequests(), IsEmpty());
    Player.Seconds(7);
    EXPECT_THAT(TakeRequests(), ElementsAre("POST awards/api/v1/awards", "GET awards/pictures/trophy/thumbnail"));

    // The first taker releases the picture as soon as it gets it. The second must still receive a
    // living one, and both share a single download.
    pictures.ProvideSprite(Trophy, AwardResourceType::Fullscreen,
                           [&](const auto& early) { pictures.ReleaseSprite(early); });
    pictures.ProvideSprite(Trophy, AwardResourceType::Fullscreen, keep);
    Settle();
    EXPECT_THAT(TakeRequests(), ElementsAre("GET awards/pictures/trophy/full_screen"));
    ASSERT_TRUE(got.at(0) && !got[0]->IsDestroyed());
    // This is the last release, so the sprite is destroyed now. The pointer in the list stays
    // valid and can still be asked.
    pictures.ReleaseSprite(got[0]);
    EXPECT_TRUE(got[0]->IsDestroyed());

    pictures.ProvideSprite(Trophy, AwardResourceType::Fullscreen, keep);
    // The picture comes back before a frame has passed and without a request, so it was read from
    // the cache.
    EXPECT_TRUE(got.at(1) && !got[1]->IsDestroyed());
    EXPECT_THAT(TakeRequests(), IsEmpty());
    got.clear();

    // Once the cache entries have expired, a trophy that was only looked at and never claimed is
    // not asked for again.
    Restart({}, [&] { Player.Skip(Constants::CacheEntryExpirationSeconds + 1); });
    EXPECT_FALSE(Awards().Catalog().HasAwardsToAskFor());
}

TEST_F(AwardsTest, APictureFolderCannotLeaveTheCache) {
    // Answers with a folder that points out of the picture directory. The request for the picture
    // must fail at once, and nothing with that folder in its address may be sent.
    Server().Host("awards").Post("/api/v1/awards", [](const services::Request&) {
        return services::Reply::Record(
            AwardsCatalogResponseModel{{"http://awards.localhost/pictures/"}, {{"../trophy", {}, 1, {Medal}}}});
    });
    Claim(Medal);
    Settle();
    bool hasFailed = false;
    Awards().Pictures().ProvideSprite(
        Medal, Thumbnail, [](const auto&) {}, [&] { hasFailed = true; });
    EXPECT_TRUE(hasFailed);
    EXPECT_THAT(TakeRequests(), Not(Contains(HasSubstr("trophy"))));
}

TEST_F(AwardsTest, TabsShowTheHeaviestOfASetByYearAndACustomTabTakesItsTypes) {
    auto on = [](uint32_t id, uint64_t time) { return ClaimAwardModel{.AwardId = id, .ReceivedTime = time}; };
    // Bronze, with 5 seconds, and Gold, whose time is too large for a date, both fall into 1970,
    // where only Gold is shown. Medal is of the same set but stands in 2026. Award 77 appears in
    // neither group.
    Awards().ClaimAwards({on(Bronze, 5), on(Medal, ToUnixTime({2026, 1, 2})), on(Gold, UINT64_MAX),
                          on(Trophy, ToUnixTime({2026, 2, 3})), on(77, 0)},
                         true);
    Settle();
    const auto groups = Awards().Tabs().GetTabAwardsGroups(AwardsTabType::Events);
    ASSERT_EQ(groups.size(), 2u);
    EXPECT_EQ(groups[0].Title + " " + groups[1].Title, "2026 1970");
    EXPECT_THAT(IdsOf(groups[0].Awards), ElementsAre(Trophy, Medal));
    EXPECT_THAT(IdsOf(groups[1].Awards), ElementsAre(Gold));
    const AwardTexts& texts = Awards().Texts();
    EXPECT_EQ(texts.GetAwardLocalized(*groups[0].Awards[0]), "Tournament");
    EXPECT_EQ(texts.GetCollectedDateTextLocalized(groups[0].Awards[0]->ReceivedTimestamp), "3/2/2026");
    EXPECT_EQ(texts.GetLocalizedTab(AwardsTabType::Events) + texts.GetMonthLocalized(3, true, true), "EventsMarch");

    // Takes the awards of one type out of the events. Its position of -5 is out of range and puts
    // it before the other tabs.
    struct TrophyTab : ICustomTabConfig, IAwardsTabClickHandler {
        std::string TitleLocalizationKey() const override { return "trophies"; }
        std::vector<std::string> AwardTypes() const override { return {"tournaments"}; }
        int TabPosition() const override { return -5; }
        bool HandleAwardClick(const AwardEventModel&, const IAwardsMetaProvider&) override { return true; }
    } custom;
    const AwardTabs tabs(&Awards().DataManager(), &Awards().Catalog(), &custom, nullptr);
    EXPECT_THAT(tabs.GetAllTabs(), ElementsAre(AwardsTabType::Challenges, AwardsTabType::Events));
    // The trophy has left the events although the custom tab is not enabled yet. Gold comes first
    // here because of its large time, even though its year is shown as 1970.
    EXPECT_THAT(IdsOf(tabs.GetTabAwards(AwardsTabType::Events)), ElementsAre(Gold, Medal));
    EXPECT_FALSE(tabs.HasCollectedAwards(AwardsTabType::Custom));
    // Options decide which tabs exist: this adds the custom one and drops the challenges, without
    // creating the tabs object again.
    Awards().SetOptions(ActiveOptions::Events | ActiveOptions::Custom);
    EXPECT_THAT(tabs.GetAllTabs(), ElementsAre(AwardsTabType::Custom, AwardsTabType::Events));
    EXPECT_TRUE(tabs.TryHandleAwardClick(*tabs.GetTabAwards(AwardsTabType::Custom).at(0)));
    // The click handler belongs to the custom tab, so an award that stands among the events is
    // left to the caller.
    EXPECT_FALSE(tabs.TryHandleAwardClick(*groups[1].Awards[0]));
}

TEST_F(AwardsTest, TheAwardsOfAnOldVersionArriveOnceTheServiceHasNamedThem) {
    Claim(Trophy);
    Settle();
    // Clearing this mark and saving it makes the next start look for awards in the old
    // preferences. The trophy stays as an award that is already in the new form.
    Awards().DataManager().Data().IsDataMigratedFromLegacy = false;
    Awards().DataManager().Save();
    savedata::MiscDataWrapper::Create(*ProjectContext::GetInstance<savedata::SaveDataStorage>())->Delete();
    App().GetPreferences().Set(Constants::DataKey, R"({"VersionStr": "1.5.2",
        "MedalsChallenges": [{"id": "x", "award_type": 1, "state": 4, "Month": 3, "Year": 2021, "RequiredValue": 31,
                              "CurrentValue": 31, "received_timestamp": 20210331235959}],
        "MedalsEvents": [{"id": "fancycats", "award_type": 2, "state": 4, "received_timestamp": 19500101000000},
                         {"id": "forgotten", "award_type": 2, "state": 4}, {"id": "spring", "state": 2}]})");

    // Names of the old version need the catalogue to become ids. Until it can be read the move is
    // incomplete, and sync data is refused, even the game's own.
    Restart([] { Server().Fail("awards", Fault::Garbage); });
    EXPECT_FALSE(Awards().DataActualized());
    EXPECT_FALSE(Awards().SetSyncData(Awards().GetSyncData()));
    EXPECT_THAT(Shelf(), ElementsAre("2000007 Accepted"));

    Restart();
    EXPECT_TRUE(Awards().DataActualized());
    EXPECT_THAT(Sent.Take("game_handled_exception"), Contains(testing::ContainsRegex("missing award.*lo_forgotten")));
    // The cup's id comes from its year and month, 2021 * 100 + 3 = 202103. The name fancycats
    // leads to the medal, forgotten is reported as missing, and spring with its state of 2 is not
    // shown.
    EXPECT_THAT(Shelf(), ElementsAre("202103 Accepted", "2000007 Accepted", "1000001 Accepted"));
    EXPECT_EQ(Awards().DataManager().GetLocalAwardById(202103)->ReceivedTimestamp,
              ToUnixTime({2021, 3, 31, 23, 59, 59}));
    // Old times are written as digits of date and clock, so 20210331235959 is 31 March 2021,
    // 23:59:59. The year 1950 lies before the Unix epoch and becomes 0.
    EXPECT_EQ(Awards().DataManager().GetLocalAwardById(Medal)->ReceivedTimestamp, 0u);

    // Old names that arrive later through sync are stored with the legacy awards, four in all, and
    // add nothing to the shelf.
    Awards().Migrator().MigrateSyncEventAwardsData({{"lo_summer", 20220101000000}, {"ctm_fancycats", 1}});
    Restart();
    EXPECT_EQ(Shelf().size(), 3u);
    EXPECT_EQ(GetLegacyAwards(Stored()).size(), 4u);
}

TEST_F(AwardsTest, PlainFilesAreTakenOverAndUnreadablePreferencesAreReported) {
    AwardsDataModel old;
    auto& cup = *old.ChallengeModels.emplace_back(std::make_shared<AwardChallengeModel>());
    cup.AwardId = MarchCup;
    cup.State = AwardState::Locked;
    WriteWholeFile(Awards().DataManager().CachePath() + "/ModuleData", storage::JexoSerializer::Serialize(old));
    // With this mark cleared the restart takes over the plain file, which holds one locked cup.
    // The broken preferences are reported but do not keep the data from being up to date.
    Awards().DataManager().Data().IsMigrateTo240 = false;
    Awards().DataManager().Save();
    App().GetPreferences().Set(Constants::DataKey, "{broken");
    Restart();
    EXPECT_THAT(Shelf(), ElementsAre("202603 Locked"));
    EXPECT_TRUE(Awards().DataActualized());
    EXPECT_THAT(Sent.Take("game_handled_exception"), Contains(HasSubstr(Constants::DataKey)));
}

TEST_F(AwardsTest, EveryShippedAwardHasItsPicturesAndIdsOfItsOwn) {
    services::AwardsCatalogue catalogue = services::AwardsCatalogue::Shipped();
    ASSERT_THAT(catalogue.Awards(), Not(IsEmpty()));
    for (const services::AuthoredAward& award : catalogue.Awards()) {
        // A cup has no fixed id, so one is made for a month of 2026. Other awards may cover a
        // range up to LastId; the larger of the two is taken so that an award without a range is
        // looked up by its first id again.
        const uint32_t first = award.Month ? services::CupAwardId(2026, award.Month) : award.Id;
        // Compares addresses: two awards with overlapping ids would make Find return the wrong
        // entry for one of them.
        EXPECT_EQ(catalogue.Find(first), &award);
        EXPECT_EQ(catalogue.Find(std::max(first, award.LastId)), &award);
        EXPECT_EQ(catalogue.EntryOf(first, "en")->Crc.size(), 2u);
    }
}

}  // namespace
}  // namespace vellicor::awards

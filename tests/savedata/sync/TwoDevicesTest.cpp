/*
 * Plays one player's game on several simulated devices that share a cloud folder, and checks what
 * reaches each side. A test usually lets the first device upload its progress, installs or opens
 * another one, disturbs the cloud or the disk, and compares pictures, hints and stored records
 * afterwards. One game runs at a time, so Player(), Hints() and Manager() speak of the device that
 * was installed or opened last. Settle and SyncNow move the sync along, and several tests need two
 * syncs in a row, one that fetches and one that applies. Snapshots of whole folders stand in for a
 * second writer and for a killed game.
 */
#include "app/migration/InstallVersionController.h"
#include "app/sound/ISoundManager.h"
#include "core/data/GZipUtils.h"
#include "core/di/ProjectContext.h"
#include "core/extensions/DateTimeExtensions.h"
#include "core/threading/BackgroundWork.h"
#include "core/time/ETime.h"
#include "engine/Files.h"
#include "levels/history/LevelCompleteHistory.h"
#include "levels/model/MainModel.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/records/AwardsDataManager.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/data/DailyChallengeDataController.h"
#include "liveops/events/postcard/PostcardRecords.h"
#include "liveops/events/postcard/PostcardSync.h"
#include "platform/app/IJexoAppController.h"
#include "savedata/player/LevelsDataProvider.h"
#include "savedata/player/PlayerData.h"
#include "savedata/player/PlayerLevelData.h"
#include "savedata/records/BoostersDataContainer.h"
#include "savedata/records/SyncPlayerDataContainer.h"
#include "savedata/sync/SyncDataManager.h"
#include "savedata/sync/SyncDataPoint.h"
#include "tests/savedata/sync/CloudTest.h"
#include "tests/storage/legacy/NrbfStream.h"
#include "tests/support/Puzzler.h"

namespace vellicor::savedata {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct TwoDevicesTest : CloudTest {
    using Files = std::map<std::filesystem::path, storage::Bytes>;

    // A missing folder gives an empty map, because the iterator reports it through the error code
    // and does not throw. The keys keep the folder in their path, and empty directories are not
    // recorded.
    static Files Read(const std::filesystem::path& folder) {
        Files files;
        std::error_code gone;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, gone)) {
            if (entry.is_regular_file(gone)) files[entry] = ReadWholeFile(entry.path());
        }
        return files;
    }
    // The folder is removed first, so files that appeared after the snapshot do not survive. Files
    // go back to the paths they were read from, so the snapshot must come from this same folder.
    static void Restore(const std::filesystem::path& folder, const Files& files) {
        std::filesystem::remove_all(folder);
        for (const auto& [path, bytes] : files) {
            std::filesystem::create_directories(path.parent_path());
            WriteWholeFile(path, bytes);
        }
    }

    // The first device has finished five pictures and has seven hints, and the cloud knows it.
    tests::GamePlayer& PlayOnTheFirst() {
        tests::GamePlayer& first = Install(5, 7);
        Settle();
        return first;
    }
    void ExpectTheProgressEverywhere() {
        EXPECT_EQ(Player().CompletedLevelsCount(), 5);
        EXPECT_EQ(Hints(), 7);
        ExpectTheProgressInTheCloud();
    }
    // Looks at the cloud alone, for moments when the running device may still differ from it.
    void ExpectTheProgressInTheCloud() {
        EXPECT_EQ(PicturesInCloud(), 5);
        EXPECT_EQ(HintsInCloud(), 7);
    }
    // Copies from the cloud wait here until they are applied. Tests block or damage this file to
    // break that step.
    static std::filesystem::path WaitDataOf(tests::GamePlayer& device) {
        return device.DataFolder() / "files/save/ops/com.talvenor.sync/WaitData";
    }
};

TEST_F(TwoDevicesTest, ProgressTravelsBothWays) {
    tests::GamePlayer& first = PlayOnTheFirst();
    auto begun = std::make_shared<LevelDataModel>(5);
    begun->MatchedPiecesIds = {"sun"};
    Player().LevelsData().SaveLevelData(begun);
    Player().SetIsSoundDisabled(true);
    SyncNow();

    Install(2, 30);
    // The cloud's 5 pictures beat the 2 of this device, and the hints follow the pictures: 7
    // replaces 30, although 30 is more.
    Settle();
    ExpectTheProgressEverywhere();
    EXPECT_THAT(Player().LevelsData().GetInProgressLevelIds(), ElementsAre(5));
    EXPECT_TRUE(ProjectContext::GetInstance<app::ISoundManager>()->SoundMute());
    Player().CompleteLevel(true, true, 1);
    Player().SetIsSoundDisabled(false);
    SyncNow();

    Open(first);
    Settle();
    EXPECT_EQ(Player().CompletedLevelsCount(), 6);
    EXPECT_FALSE(ProjectContext::GetInstance<app::ISoundManager>()->SoundMute());
    EXPECT_EQ(first.Mistakes, "");
}

// Both games are open, but only one runs at a time here. So what the other one saves is put into the cloud later.
struct OpenGamesTest : TwoDevicesTest {
    Files SavedByOther;  // with a sixth picture

    // Leaves the first game running with five pictures and a cloud that looks untouched, while
    // SavedByOther keeps the cloud as the second device left it with six. The rollback must come
    // before the first game is opened again, or it would fetch the sixth picture at once.
    void SetUp() override {
        tests::GamePlayer& first = PlayOnTheFirst();
        const Files before = Read(CloudFolder);
        Install(5);
        Settle();
        Player().CompleteLevel(true, true, 1);
        SyncNow();
        SavedByOther = Read(CloudFolder);
        Restore(CloudFolder, before);
        Open(first);
        Settle();
    }
};

TEST_F(OpenGamesTest, NeitherReplacesWhatTheOtherHasSavedSince) {
    for (const char* reading : {"Success", "Failed"}) {
        SCOPED_TRACE(reading);
        auto begun = std::make_shared<LevelDataModel>(9);
        begun->MatchedPiecesIds = {"sun"};
        Player().LevelsData().SaveLevelData(begun);
        SyncNow();
        // The cloud changes behind the back of a game that has just synced, so what the game
        // remembers of it is now out of date.
        Restore(CloudFolder, SavedByOther);
        Games(std::string(R"({"Read": ")") + reading + "\"}");
        SyncNow();
        // Whether the read succeeds or fails, this sync must leave the other device's files as
        // they are, byte for byte.
        EXPECT_TRUE(Read(CloudFolder) == SavedByOther);
        Games(R"({"Read": "Success"})");
        // Catching up takes several syncs. Afterwards both sides are there: the sixth picture of
        // the other device and picture 9, which was begun here.
        for (int i = 0; i < 3; ++i) SyncNow();
        EXPECT_EQ(Player().CompletedLevelsCount(), 6);
        EXPECT_EQ(PicturesInCloud(), 6);
        EXPECT_EQ(
            storage::JexoSerializer::Deserialize<LevelsDataContainer>(Stored("levels_data"))->LevelsData.count(9), 1);
    }
}

TEST_F(OpenGamesTest, ThePictureIsThereWhenThePlayerReturnsToTheGallery) {
    // The test calls no SyncNow, so opening a picture and going back to the gallery must be enough
    // to bring the sixth one in.
    Restore(CloudFolder, SavedByOther);
    Running().TapOnceStill("Play");
    Running().WaitForScreen("game_screen");
    Running().Seconds(3);
    Running().Back();
    Running().WaitForScreen("gallery_screen");
    EXPECT_EQ(Player().CompletedLevelsCount(), 6);
    Settle();
    EXPECT_EQ(PicturesInCloud(), 6);
}

TEST_F(OpenGamesTest, AWinTravelsThoughItsScreenWasLeftOpen) {
    auto begun = std::make_shared<LevelDataModel>(9);
    begun->MatchedPiecesIds = {"sun"};
    Player().LevelsData().SaveLevelData(begun);
    Running().TapOnceStill("Play");
    Running().WaitForScreen("game_screen");
    tests::Puzzler(Running()).PlayLevel();
    Running().TapOnceStill("Continue");
    Running().WaitForScreen("win_screen");
    Running().Seconds(3);
    // The swap happens while the win screen is open. SavedByOther lacks picture 9, so finding it
    // in the cloud at the end proves that this device has uploaded again after the swap.
    Restore(CloudFolder, SavedByOther);
    Running().TapOnceStill("Next");
    Running().WaitForScreen("gallery_screen");
    Settle();
    EXPECT_EQ(storage::JexoSerializer::Deserialize<LevelsDataContainer>(Stored("levels_data"))->LevelsData.count(9), 1);
}

TEST_F(TwoDevicesTest, DailyPicturesOfOneDeviceCostTheOtherNothingOfItsGallery) {
    auto begin = [this](int picture) {
        PlayerLevelData level(picture, false, picture);
        level.UpdateLevelDataModel();
        level.SetPiecesCount(9);
        level.MatchPiece("sun");
        // Time passes after each picture, so their dates of progress can differ.
        Running().Seconds(1);
    };
    tests::GamePlayer& first = PlayOnTheFirst();
    begin(9);
    begin(1001);
    SyncNow();

    Install(2);
    WaitForServices();
    // With false as the first argument the twenty pictures raise the total but not the gallery:
    // the total becomes 2 + 20 = 22 and the gallery stays at 2.
    Player().CompleteLevel(false, true, 20);
    begin(1002);
    Settle();
    EXPECT_EQ(Player().CompletedLevelsCount(), 5);
    // The begun pictures of both devices are united: 9 and 1001 come from the cloud, 1002 from
    // here.
    EXPECT_THAT(Player().LevelsData().GetInProgressLevelIds(), ElementsAre(9, 1001, 1002));
    PlayerLevelData finished(1001, false, 1001);
    finished.UpdateLevelDataModel();
    finished.MatchPiece("moon");
    finished.Clear();
    SyncNow();

    Open(first);
    WaitForServices();
    Player().CompleteLevel(true, true, 3);
    Settle();
    // The two counts are settled separately. This device has 5 + 3 = 8 of both kinds and the cloud
    // has a total of 22 with 5 in the gallery, so the result is 22 and 8, not a sum and not one
    // side's pair.
    EXPECT_EQ(Player().TotalCompletedLevelsCount(), 22);
    EXPECT_EQ(Player().CompletedLevelsCount(), 8);
    // Picture 1001 was finished on the other device and must go here too, while 9 and 1002 are
    // still being played.
    EXPECT_THAT(Player().LevelsData().GetInProgressLevelIds(), ElementsAre(9, 1002));
}

// Everybody who starts on a new device has begun a picture there that was finished on the old one long ago.
TEST_F(TwoDevicesTest, APictureThatIsFinishedOnOneDeviceLooksBegunOnNeither) {
    constexpr int Picture = 2;
    tests::GamePlayer& first = PlayOnTheFirst();
    // Dates the first device's progress a day back, so the piece placed on the second device is
    // the newer entry. If the newer date alone decided, the finished picture would look begun
    // again.
    Player().LevelsData().DataContainer().LastProgressDateByOrvilId[Picture] =
        ToUnixTimestamp(ETime::Now().AddDays(-1));
    SyncNow();

    Install(2);
    WaitForServices();
    PlayerLevelData level(Picture, false, Picture);
    level.SetPiecesCount(9);
    level.MatchPiece("sun");
    Settle();
    EXPECT_EQ(Player().CompletedLevelsCount(), 5);
    EXPECT_THAT(Player().LevelsData().GetInProgressLevelIds(), ElementsAre());

    // The first device is checked too, since the begun entry could have reached it through the
    // cloud.
    Open(first);
    Settle();
    EXPECT_THAT(Player().LevelsData().GetInProgressLevelIds(), ElementsAre());
}

TEST_F(TwoDevicesTest, FinishedBonusPicturesOutlastTheLossOfThePlayersRecord) {
    tests::GamePlayer& device = PlayOnTheFirst();
    levels::Levels& gallery = ProjectContext::GetInstance<levels::MainModel>()->GetLevels();
    // Completes exactly the regular pictures that are missing, so the four completed after the
    // bonus ones are appended lie beyond the regular gallery.
    Player().CompleteLevel(true, true, gallery.TotalRegularLevels() - Player().CompletedLevelsCount());
    gallery.AppendAdditionalLevelIfNeeded();
    Player().CompleteLevel(true, true, 4);
    const int finished = Player().CompletedLevelsCount();
    SyncNow();

    // The game must be stopped before its files are emptied, or it could write them again from
    // memory.
    device.Stop();
    for (const auto& entry : std::filesystem::directory_iterator(device.DataFolder() / "files/save")) {
        if (entry.path().filename().string().starts_with("player_data_back")) std::filesystem::resize_file(entry, 0);
    }
    device.Start();
    Settle();
    SyncNow();
    EXPECT_EQ(Player().CompletedLevelsCount(), finished);
}

TEST_F(TwoDevicesTest, ASaveThatIsLostComesBackFromTheCloud) {
    tests::GamePlayer& device = PlayOnTheFirst();
    device.GetScenario().Configuration["events_postcard_enabled"] = 1;
    device.Restart();
    Settle();
    auto calendar = []() -> daily::DailyChallengeDataController& {
        return ProjectContext::GetInstance<daily::DailyChallengeController>()->DataController();
    };
    auto hasAward = [] {
        return ProjectContext::GetInstance<awards::AwardsManager>()->DataManager().GetLocalAwardById(321) != nullptr;
    };
    ProjectContext::GetInstance<awards::AwardsManager>()->ClaimAward(
        {.AwardId = 321, .Type = awards::AwardType::Event});
    calendar().UpdateProgressForDay(DateTime::Today(), 1);
    const postcard::PostcardSyncData seen{.TutorialShown = true};
    const storage::Bytes postcards = storage::JexoSerializer::Serialize(seen);
    std::string error;
    // Hands the record to its provider just as data from a sync would arrive, with the version the
    // provider knows. A refusal would come back in the error text.
    Manager().TryGetProvider("postcard")->SetData(postcards, true, postcard::PostcardSync::DataVersion, error);
    ASSERT_EQ(error, "");
    auto begun = std::make_shared<LevelDataModel>(5);
    begun->MatchedPiecesIds = {"sun"};
    Player().LevelsData().SaveLevelData(begun);
    SyncNow();
    device.Restart();
    Settle();
    // A record without a hash has not been synced from here, and losing it in the rounds below
    // would test something else.
    for (const std::string& key : Manager().DataKeys()) {
        EXPECT_NE(Manager().GetLocalData().GetLastSyncDataHash(key), "") << key;
    }

    // The names of a record's files begin with it.
    const std::pair<const char*, const char*> cases[] = {
        {"sync_player_data", "files/save/player_data_back"},
        {"boosters_data", "files/save/boosters_data"},
        {"levels_data", "files/save/levels_data"},
        {"additional_levels_data_v2", "files/save/additional_levels_data_v2"},
        {"awards_data", "TalvenorData/resources/ops/com.talvenor.awards/"},
        {"dc_data", "files/save/ops/com.talvenor.dailychallenge/ModuleData"},
        {"tg_data", "files/save/ops/com.talvenor.events.todaysgoals/common_data"},
        {"postcard", "files/save/ops/com.talvenor.events.postcard/"},
        {"sync_player_data", "files/save/"}};
    // Each case runs twice, first with its files emptied and then with them deleted: i = 4 empties
    // levels_data and i = 5 deletes it. The rounds build on each other, so each one also needs the
    // recovery before it to be complete.
    for (int i = 0; i < 2 * std::ssize(cases); ++i) {
        const auto& [key, record] = cases[i / 2];
        const bool isDeleted = i % 2;
        SCOPED_TRACE(std::string(key) + " " + record + (isDeleted ? " deleted" : " emptied"));
        const storage::Bytes before = Stored(key);
        device.Stop();
        int lost = 0;
        for (const auto& [path, bytes] : Read(device.DataFolder())) {
            const std::string file = std::filesystem::relative(path, device.DataFolder());
            // The sync's own folder is spared. This matters in the last case, where the prefix
            // matches everything under files/save.
            if (!file.starts_with(record) || file.find(".sync/") != file.npos) continue;
            isDeleted ? void(std::filesystem::remove(path)) : std::filesystem::resize_file(path, 0);
            ++lost;
        }
        // A prefix that matches no file would let the round pass without any loss.
        EXPECT_GT(lost, 0);
        device.Start();
        Settle();
        SyncNow();
        // The cloud's copy must be the same bytes as before the loss: the emptied record may not
        // be uploaded over it.
        EXPECT_EQ(Stored(key), before);
        ExpectTheProgressEverywhere();
        EXPECT_THAT(Player().LevelsData().GetInProgressLevelIds(), ElementsAre(5));
        EXPECT_EQ(calendar().GetProgressForDay(DateTime::Today()), 1);
        EXPECT_TRUE(hasAward());
    }
}

TEST_F(TwoDevicesTest, ANewPlayerIsNotTakenForOneWhoHasLostTheSave) {
    tests::GamePlayer& device = Install();
    device.GetScenario().Configuration["hints_add"] = 4;
    // Several starts are needed because the later ones find a save on the disk. If the player were
    // taken for one who has lost it, the configured 4 would come on top and show as 5 hints.
    for (int start = 0; start < 3; ++start) {
        Open(device);
        Settle();
        SyncNow();
        EXPECT_EQ(Hints(), 1);
    }
}

TEST_F(TwoDevicesTest, HistoryAndInstallVersionAreMergedWhoeverIsFurther) {
    Install(5);
    HistoryDataContainer history;
    history.History = {{77, ToUnixTimestamp(ETime::Now())}};
    // The test puts two records into the cloud as if another device had written them. Both must
    // reach this device, although it has five finished pictures of its own.
    Store({.Key = "HistorySyncData", .Data = storage::JexoSerializer::Serialize(history), .DataVersion = 9});
    Store({.Key = "InstallVersionSyncData",
           .Data = storage::JexoSerializer::Serialize(InstallVersionDataContainer{.InstallVersion = "0.0.1"})});
    Settle();
    EXPECT_EQ(ProjectContext::GetInstance<levels::LevelCompleteHistory>()->GetCompletedLevelsCountInLastDays(1), 1);
    EXPECT_EQ(ProjectContext::GetInstance<app::InstallVersionController>()->InstallVersion(),
              VersionNumber::Parse("0.0.1"));
}

TEST_F(TwoDevicesTest, TheDeviceThatIsFurtherOrLevelKeepsItsOwn) {
    PlayOnTheFirst();
    // With 5 pictures the device is level with the cloud, with 9 it is ahead. Its own hints win
    // both times, so the cloud's 7 becomes 25 and then 29.
    for (int pictures : {5, 9}) {
        Install(pictures, 20 + pictures);
        Settle();
        EXPECT_EQ(Player().CompletedLevelsCount(), pictures);
        EXPECT_EQ(Hints(), 20 + pictures);
        EXPECT_EQ(HintsInCloud(), 20 + pictures);
    }
}

// The cloud's copy is applied while the first picture is being opened.
TEST_F(TwoDevicesTest, TheTutorialOfAFreshInstallDoesNotCountOnTopOfTheProgress) {
    PlayOnTheFirst();
    Install().WaitForScreen("game_screen");
    // Makes sure the cloud's progress is in place before the picture is played, otherwise the
    // counts below would prove nothing.
    ASSERT_EQ(Player().CompletedLevelsCount(), 5);
    tests::Puzzler(Running()).PlayLevel();
    Running().Seconds(1);
    SyncNow();
    // The picture just finished is one of the five already counted, so the count may not rise to
    // 6.
    EXPECT_EQ(Player().CompletedLevelsCount(), 5);
    EXPECT_EQ(Player().TotalCompletedLevelsCount(), 5);
}

TEST_F(TwoDevicesTest, AFreshInstallUploadsOnlyWhatTheCloudLacksUntilItHasMerged) {
    PlayOnTheFirst();
    // Leaves a gap in the cloud: the history is the one record that the fresh install may upload
    // before it has merged.
    std::filesystem::remove(FileOf("HistorySyncData"));
    Install();
    Games(R"({"Seconds": 0.5})");  // the first sync point passes before the fetch ends
    Running().Seconds(10);
    // The copies have arrived but wait for the next sync point, so the device still shows no
    // progress of its own.
    EXPECT_EQ(Player().CompletedLevelsCount(), 0);
    EXPECT_FALSE(Stored("HistorySyncData").empty());
    // An upload is asked for while the device still has zero pictures. The cloud must keep its
    // five.
    SyncDataPoint::SyncLocalToRemote();
    Settle();
    ExpectTheProgressInTheCloud();
    SyncNow();
    ExpectTheProgressEverywhere();
}

TEST_F(TwoDevicesTest, ARecordWhoseFetchFailedCatchesUpWithItsPack) {
    PlayOnTheFirst();
    Install(1);
    Games(R"({"Read": "TimedOut", "Only": "boosters"})");
    Settle();
    EXPECT_EQ(Player().CompletedLevelsCount(), 5);
    // The pictures have caught up but the hints have not. Both sides now have 5 pictures, and a
    // device that is level normally keeps its own hints, so the cloud must be protected from this
    // 1 until the boosters have been read.
    EXPECT_EQ(Hints(), 1);
    ExpectTheProgressInTheCloud();
    Games(R"({"Read": "Success"})");
    SyncNow();  // fetches
    SyncNow();
    ExpectTheProgressEverywhere();
}

TEST_F(TwoDevicesTest, ACopyThatCannotBeStagedIsNotOverwritten) {
    PlayOnTheFirst();
    const std::filesystem::path waitData = WaitDataOf(Install(1));
    // A directory with something in it now stands where the file belongs, so the copies cannot be
    // written to the disk. The device with one picture may not upload its own records instead.
    std::filesystem::create_directories(waitData / "in the way");
    Settle();
    SyncNow();
    ExpectTheProgressInTheCloud();
    std::filesystem::remove_all(waitData);
    SyncNow();
    SyncNow();
    ExpectTheProgressEverywhere();
}

TEST_F(TwoDevicesTest, CopiesThatAreDamagedWhileTheyWaitAreFetchedAgain) {
    PlayOnTheFirst();
    tests::GamePlayer& second = Install(1);
    Games(R"({"Seconds": 0.5})");  // the first sync point passes before the fetch ends
    second.Seconds(10);
    Games(R"({"Seconds": 0})");
    // At this point the copies are staged but not applied. The game is stopped so that the emptied
    // file is what the next start reads.
    second.Stop();
    std::filesystem::resize_file(WaitDataOf(second), 0);

    ExpectLogged("The copies from the cloud are unreadable");
    second.Start();
    Settle();
    SyncNow();
    ExpectTheProgressEverywhere();
}

// Every write of a sync is atomic, so the states that a kill can leave are those between two writes. The disk is copied
// at every event and frame of a download and its upload, and the game is started from each different copy.
struct KilledSyncTest : TwoDevicesTest, Object {
    // Pairs of the device's saves and the cloud folder, copied at the same moment. They must be
    // restored together, since a mix of two moments is a state no kill could leave.
    std::vector<std::pair<Files, Files>> Moments;

    // Waits for pending writes before it copies, so a moment does not depend on how far the
    // background work has got. A state equal to the last one is skipped.
    void Note() {
        Flush();
        std::pair moment(Read(Running().DataFolder() / "files/save"), Read(CloudFolder));
        if (Moments.empty() || Moments.back() != moment) Moments.push_back(std::move(moment));
    }
    static void Flush() {
        ProjectContext::GetInstance<storage::LocalStorage>()->IO().Flush();
        BackgroundWork::WaitUntilIdle();
    }
};

TEST_F(KilledSyncTest, NothingIsLostOnEitherSide) {
    PlayOnTheFirst();
    tests::GamePlayer& second = Install(1);
    Games(R"({"Seconds": 0.01})");
    // The events below belong to the manager and the player, so the game must have got far enough
    // to have them.
    second.WaitUntil("the manager", [] { return ProjectContext::TryGetInstance<SyncDataManager>() != nullptr; });
    for (Event<>* event :
         {&Manager().OnDataReceived, &Player().PlaceOnReleaseStatusChanged, &Manager().OnDataApplied}) {
        // Copying inside the events catches states between two writes of one frame, which the
        // copies taken once per frame would miss.
        event->AddCall(this, [this] { Note(); });
    }
    second.WaitUntil("the fetch", [] { return Cloud().IsDataFetched(); });
    Settle();
    Note();
    SyncDataPoint::SyncRemoteToLocal();
    for (; Cloud().IsSyncProcess(); second.Frame()) Note();
    // Guards against a sync that ran through without being observed. With few moments the loop
    // below would prove little.
    ASSERT_GE(Moments.size(), 12u);

    Games(R"({"Seconds": 0})");
    // The list is moved out first, so a listener that still calls Note cannot change it while the
    // loop walks through it.
    for (size_t i = 0; const auto& [saves, cloud] : std::exchange(Moments, {})) {
        SCOPED_TRACE(i++);
        second.Stop();
        Restore(second.DataFolder() / "files/save", saves);
        Restore(CloudFolder, cloud);
        // Checked before the game starts: even in the middle of the sync the cloud must hold the
        // full progress.
        ExpectTheProgressInTheCloud();
        second.Start();
        Settle();
        SyncNow();
        ExpectTheProgressEverywhere();
    }
}

TEST_F(TwoDevicesTest, GarbageIsReportedOnceAndReplaced) {
    tests::GamePlayer& first = PlayOnTheFirst();
    const storage::Bytes junk = {1, 2, 3};
    // These three fail before anything can be merged. The first is no gzip at all, the second
    // unpacks to three bytes that are no record, and the third is a small file that swells to 9
    // MiB. Hence two decompress errors and one deserialize error below.
    WriteWholeFile(FileOf("InstallVersionSyncData"), storage::Bytes(4 << 20, 7));
    WriteWholeFile(FileOf("HistorySyncData"), *GZipUtils::Compress(junk));
    WriteWholeFile(FileOf("levels_data"), *GZipUtils::Compress(storage::Bytes(9 << 20)));
    // These two have a sound wrapper and fail later, when they are applied: the boosters because
    // their content cannot be read, the player's record because its version 2 is above the model's
    // 1.
    Store({.Key = "boosters_data", .Data = junk, .DataVersion = 1});
    Store({.Key = "sync_player_data", .Data = junk, .DataVersion = 2});
    ExpectLogged(
        "Apply fail boosters_data data: vellicor::adapters::SyncDataException+[SyncBoostersModel] deserialize");
    ExpectLogged("Attempt to sync modern version of data(2) to old model(1) is not valid");
    // The second start expects the same lists of events as the first, so a repeated report would
    // fail. The device's good records must have replaced the garbage by then.
    for (int start = 0; start < 2; ++start) {
        Open(first);
        Settle();
        ExpectTheProgressEverywhere();
        EXPECT_THAT(Events("sync_data_parse_error"),
                    ElementsAre(HasSubstr(R"("source":1,"message":"DecompressError","module_ver":"2.1.0")"),
                                HasSubstr("DeserializeError"), HasSubstr("DecompressError")));
        EXPECT_THAT(Events("sync_data_merge_error"), ElementsAre(HasSubstr(R"("provider_key":"sync_player_data")")));
    }
}

TEST_F(TwoDevicesTest, PlayDoesNotWaitForTheCloud) {
    PlayOnTheFirst();
    // Three ways for the cloud to keep the game waiting: sign-in never answers, opening never
    // ends, or an answer takes 600 seconds.
    for (const char* games : {R"({"SignIn": "Never"})", R"({"Open": "Never"})", R"({"Seconds": 600})"}) {
        Install();
        Games(games);
        Running().WaitForScreen("game_screen", 120);
        tests::Puzzler(Running()).PlacePiece();
        // The game asks for an upload without having seen the cloud's copy. The new device's few
        // pieces may not replace the five pictures.
        SyncDataPoint::SyncLocalToRemote();
        Running().Frames(5);
        ExpectTheProgressInTheCloud();
    }
}

TEST_F(TwoDevicesTest, TheOneRecordOfOlderVersionsIsTakenOverAndLeftAlone) {
    PlayOnTheFirst();
    // Built from the cloud's present records, so it must happen before the folder is removed
    // below.
    const storage::Bytes legacy = *GZipUtils::Compress(
        tests::LegacyProfile("sync_player_data", Stored("sync_player_data"), "boosters_data", Stored("boosters_data")));
    Install(1);
    std::filesystem::remove_all(CloudFolder);
    std::filesystem::create_directory(CloudFolder);
    WriteWholeFile(CloudFolder / "CloudProfileData", legacy);
    Games(R"({"Read": "TimedOut", "Only": "CloudProfileData"})");
    Settle();
    SyncNow();
    EXPECT_TRUE(Stored("sync_player_data").empty()) << "an upload would hide the old record from the next fetch";

    Games(R"({"Read": "Success"})");
    SyncNow();  // fetches
    SyncNow();
    // The pictures and hints are read from the new records, so this also shows that the old
    // content was uploaded in the new form.
    ExpectTheProgressEverywhere();
    EXPECT_EQ(ReadWholeFile(CloudFolder / "CloudProfileData"), legacy);
}

TEST_F(TwoDevicesTest, RemovedUserDataStaysAwayUntilThePlayerAsksForIt) {
    tests::GamePlayer& first = PlayOnTheFirst();
    SyncDataPoint::SyncLocalToRemote();
    first.Frame();  // the answers are still on their way
    std::optional<SyncCloudPermissionState> whenDone;
    // The callback notes the permission at the moment it runs. It is checked right after the call
    // without another frame, so the removal must decline the permission and report back before it
    // returns.
    ProjectContext::GetInstance<platform::IJexoAppController>()->RemoveUserData([&] { whenDone = Permission(); });
    EXPECT_EQ(whenDone, SyncCloudPermissionState::Declined);
    // Lets the answers that were under way arrive. They may not bring the removed progress back.
    Settle();

    Open(first);
    Settle();
    EXPECT_EQ(Player().CompletedLevelsCount(), 0);
    // The cloud has kept its copy through the removal, so giving permission is enough to get the
    // progress back.
    Cloud().PermissionController().SetSyncPermission(true);
    Settle();
    SyncNow();
    ExpectTheProgressEverywhere();
}

TEST_F(TwoDevicesTest, HintsOfTheServerComeOnceWhateverTheOtherDeviceKnows) {
    PlayOnTheFirst();
    tests::GamePlayer& second = Install(5, 1);
    second.GetScenario().Configuration["hints_add"] = 4;
    Open(second);
    Settle();
    // The device's own 1 and the configured 4. The rounds below must not add the 4 again, which
    // would give 9.
    EXPECT_EQ(Hints(), 5);

    for (int morePictures : {0, 1, 0}) {
        // A record from a device that knows nothing of the added hints. It is level with this one,
        // then a picture ahead, then level again, and in none of the cases may it wipe out the
        // note that 4 were given.
        SyncPlayerDataContainer unaware{std::make_shared<SyncPlayerDataModel>()};
        unaware.SyncPlayerData->TotalCompletedLevelsCount = Player().TotalCompletedLevelsCount() + morePictures;
        Store({.Key = "sync_player_data", .Data = storage::JexoSerializer::Serialize(unaware), .DataVersion = 1});
        Open(second);
        Settle();
        EXPECT_EQ(Hints(), 5);
        EXPECT_EQ(Player().RestoredHintsCountCache(), 4);
    }
}

}  // namespace
}  // namespace vellicor::savedata

/*
 * Runs the whole game against a cloud that is a plain folder, and checks what the cloud
 * destination sends, fetches, merges and retries, and when the player's permission stops it. A
 * test usually installs a device, shapes the answers of the games service with Games(), and calls
 * Settle() so that the first exchange is over before it interferes. BeginSession() then causes a
 * fetch, while SyncNow() merges and uploads. Results are read from the files in the cloud folder,
 * the parameters in the analytics log, and what a NotingProvider was handed.
 */
#include "core/di/ProjectContext.h"
#include "engine/Preferences.h"
#include "host/DesktopHost.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/IConfigController.h"
#include "savedata/player/PlayerData.h"
#include "savedata/sync/SyncDataManager.h"
#include "savedata/sync/SyncDataPoint.h"
#include "savedata/sync/cloud/GooglePlayWrapper.h"
#include "savedata/sync/cloud/SyncCloudPermissionProviders.h"
#include "savedata/sync/cloud/SyncCloudSettings.h"
#include "tests/savedata/sync/CloudTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::savedata {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using State = SyncCloudPermissionState;

// Notes what it is handed as "bytes/newer/version".
struct NotingProvider : ISyncDataProvider {
    explicit NotingProvider(std::string key, std::string data = "") : Key(std::move(key)), Data(std::move(data)) {}
    std::string Key, Data;
    std::vector<std::string> Received;

    std::string DataKey() const override { return Key; }
    int16_t DataVersion() const override { return 1; }
    storage::Bytes GetData() override {
        if (Data == "poison") throw std::runtime_error("an unreadable record");
        return {Data.begin(), Data.end()};
    }
    void SetData(storage::ByteView bytes, bool isNewest, int16_t version, std::string&) override {
        const std::string text(bytes.begin(), bytes.end());
        // Throws before anything is noted, so a copy that fails never shows up in Received.
        if (text == "poison") throw std::runtime_error(R"(a "bad" \ copy)");
        // A copy "l" that counts as newest and has version 4 becomes "l/newer/4". The version is
        // the one handed over with the copy, not DataVersion().
        Received.push_back(text + (isNewest ? "/newer/" : "/not newer/") + std::to_string(version));
    }
};

struct CloudDestinationTest : CloudTest {
    // Raises the controller's session signal by hand, so that a fetch follows without a restart of
    // the game.
    static void BeginSession() {
        ProjectContext::GetInstance<platform::IJexoAppController>()->SessionStateChanged(
            platform::JexoSessionState::started);
    }
    static std::shared_ptr<NotingProvider> AddProvider(std::string key, std::string data = "") {
        auto provider = std::make_shared<NotingProvider>(std::move(key), std::move(data));
        Manager().AddSyncDataProvider(provider);
        return provider;
    }
    // The frames after the jump let whatever has come due run before the test looks.
    void Pass(double seconds) {
        Running().Skip(seconds);
        Running().Frames(5);
    }
};

TEST_F(CloudDestinationTest, TheFirstDeviceFillsTheCloudAndDoesNotTakeItsOwnRecordsBack) {
    Install(3);
    Settle();
    std::vector<std::string> keys;
    for (const std::string& key : Manager().DataKeys()) {
        if (!Stored(key).empty()) keys.push_back(key);
    }
    EXPECT_THAT(keys, testing::IsSupersetOf({"InstallVersionSyncData", "HistorySyncData", "levels_data",
                                             "additional_levels_data_v2", "boosters_data", "sync_player_data"}));
    EXPECT_THAT(Events("gpgs_auth"), ElementsAre(HasSubstr(R"("successful":true,"sync_status":true)")));
    EXPECT_THAT(Events("sync_setting_on"), IsEmpty());
    EXPECT_TRUE(std::filesystem::is_empty(Running().DataFolder() / "files/cloud_transfers"));
    BeginSession();
    Settle();
    // The new session finds in the cloud what this device uploaded itself. Had that been taken for
    // foreign data, it would now wait here for a merge.
    EXPECT_THAT(Manager().GetLocalData().GetSyncWaitData().Items, IsEmpty());
}

TEST_F(CloudDestinationTest, CopiesAreAppliedOldestFirstAndABadOneHoldsUpNobody) {
    Install(3);
    Settle();
    const int64_t packed = Manager().GetLocalData().GetLocalProfileData().SyncDate;
    // SyncDate counts ticks in UTC from the start of 1601, so added to that day it must give
    // today's date.
    EXPECT_EQ(DateTime(1601, 1, 1).AddTicks(packed).Date(), DateTime::UtcNow().Date());
    const auto late = AddProvider("late"), twin = AddProvider("twin"), early = AddProvider("early");
    AddProvider("bad");
    EXPECT_THROW(AddProvider("late"), std::invalid_argument);
    // By date the copies line up as early (packed - 1), bad (packed), then late and twin (both
    // packed + 7), so the exception of bad falls before late and twin have their turn. Of the two
    // equal dates just one may count as newer, here late. Where no DataVersion is given, the
    // provider is handed 0.
    Store({.Key = "late", .Data = {'l'}, .DataVersion = 4, .SyncDate = packed + 7});
    Store({.Key = "twin", .Data = {'t'}, .SyncDate = packed + 7});
    Store({.Key = "early", .Data = {'e'}, .SyncDate = packed - 1});
    Store({.Key = "bad", .Data = {'p', 'o', 'i', 's', 'o', 'n'}, .SyncDate = packed});
    int writes = 0;
    Manager().OnDataReceived.AddCall(&Manager(), [&] { ++writes; });
    BeginSession();
    Settle();
    EXPECT_EQ(writes, 1) << "each waits for the disk";
    EXPECT_THAT(late->Received, IsEmpty());
    // Each list below holds a single entry, so over both passes no copy is applied twice.
    for (int i = 0; i < 2; ++i) SyncNow();
    EXPECT_THAT(early->Received, ElementsAre("e/not newer/0"));
    EXPECT_THAT(late->Received, ElementsAre("l/newer/4"));
    EXPECT_THAT(twin->Received, ElementsAre("t/not newer/0"));
    // The message sits inside quoted parameters, so its double quotes arrive as single ones and
    // its backslash as a slash.
    EXPECT_THAT(Events("sync_data_merge_error"), ElementsAre(HasSubstr(R"("message":"a 'bad' / copy")")));
}

TEST_F(CloudDestinationTest, AProviderWithoutDataOrWithoutAFetchLeavesTheCloudAlone) {
    Install(3);
    Settle();
    Store({.Key = "late", .Data = {'c'}});
    // The provider comes after the first exchange, so its key has not been fetched. Uploading
    // "blank" now would overwrite a copy that nobody has merged.
    const auto provider = AddProvider("late", "blank");
    SyncNow();
    EXPECT_THAT(Stored("late"), ElementsAre('c'));
    // After the coming fetch, empty data is the one reason left for not uploading: having nothing
    // to send must not wipe the copy.
    provider->Data = "";
    BeginSession();
    Settle();
    SyncNow();
    EXPECT_THAT(provider->Received, SizeIs(1));
    EXPECT_THAT(Stored("late"), ElementsAre('c'));
}

TEST_F(CloudDestinationTest, ARecordThatCannotBeReadKeepsNoOtherFromTheCloud) {
    Install(3);
    Settle();
    ExpectLogged("an unreadable record");
    AddProvider("broken", "poison");
    // Gives the player record something new to upload in the same pass in which "broken" throws.
    // The 3 + 1 = 4 pictures in the cloud show that the pass went on.
    Player().CompleteLevel(true, true, 1);
    SyncNow();
    EXPECT_EQ(PicturesInCloud(), 4);
}

TEST_F(CloudDestinationTest, TheCopyOfAFeatureThatIsSwitchedOffForAWhileIsNotLost) {
    Install(3);
    Settle();
    AddProvider("late");
    Store({.Key = "late", .Data = {'c'}});
    BeginSession();
    Settle();
    // The new run has no provider for "late", though its copy was fetched in the run before.
    Running().Restart();
    Settle();
    SyncNow();  // the copy has arrived, but nobody takes it
    const auto provider = AddProvider("late", "blank");
    BeginSession();
    Settle();
    SyncNow();
    // One delivery is expected. Whether it counts as newer is left open, as "c/" fits both forms.
    EXPECT_THAT(provider->Received, ElementsAre(HasSubstr("c/")));
}

TEST_F(CloudDestinationTest, AFailedFetchIsTriedFourMoreTimes) {
    Install(3);
    Settle();
    // "Only" limits the failure to the boosters record, so each try adds one error event.
    Games(R"({"Open": "TimedOut", "Only": "boosters"})");
    BeginSession();
    Settle();
    // The first failure is logged already. For each delay the count must hold until a second
    // before its end and then grow by one: 2 after 30 seconds, 3 after 60 more, 4 after 120 and 5
    // after 300.
    size_t tries = 1;
    for (int delay : {30, 60, 120, 300}) {
        Pass(delay - 1);
        EXPECT_THAT(Events("sync_cloud_data_error"), SizeIs(tries));
        Pass(1);
        EXPECT_THAT(Events("sync_cloud_data_error"), SizeIs(++tries));
    }
    Pass(3000);
    EXPECT_THAT(
        Events("sync_cloud_data_error"),
        testing::AllOf(
            SizeIs(5),
            testing::Each(HasSubstr(
                R"("message":"Error message: TimeoutError","type":"download","error_code":1,"module_ver":"2.1.0")"))));
}

TEST_F(CloudDestinationTest, SwitchingOffEndsTheRetries) {
    Install(3);
    Games(R"({"Read": "Failed", "Only": "boosters"})");
    Settle();
    const size_t failures = Events("sync_cloud_data_error").size();
    // The first retry is due after 30 seconds, so the wait below would reveal one that was still
    // planned.
    Cloud().PermissionController().SetSyncPermission(false);
    Pass(30);
    EXPECT_THAT(Events("sync_cloud_data_error"), SizeIs(failures));
}

TEST_F(CloudDestinationTest, AFailedUploadIsMadeUpForAndNoneOvertakesAnother) {
    Install(3);
    Settle();
    Player().CompleteLevel(true, true, 1);
    // The device has 4 finished pictures and the cloud 3. A refused upload must leave the old
    // record as it was.
    Games(R"({"Write": "Refused", "Only": "sync_player"})");
    SyncNow();
    EXPECT_THAT(Events("sync_cloud_data_error"), ElementsAre(HasSubstr(R"("type":"upload","error_code":3)")));
    EXPECT_EQ(PicturesInCloud(), 3);

    // Slow answers keep the upload pass open while the fifth picture is finished. That pass
    // delivers 4. The SyncNow() during it must not start an upload that could overtake it, so 5
    // reaches the cloud with the next one.
    Games(R"({"Write": "Success", "Seconds": 0.1})");
    SyncDataPoint::SyncLocalToRemote();
    Running().Seconds(0.4);  // the first uploads have been answered
    Player().CompleteLevel(true, true, 1);
    SyncNow();
    EXPECT_EQ(PicturesInCloud(), 4);
    SyncNow();
    EXPECT_EQ(PicturesInCloud(), 5);

    Cloud().RemoveData();
    Settle();
    EXPECT_TRUE(std::filesystem::is_empty(CloudFolder));
}

TEST_F(CloudDestinationTest, OfflineItWaitsForTheNetwork) {
    Install(3);
    auto setOnline = [](const char* patch) {
        host::DesktopHost::Running().GetDevice().ChangeSettings(JsonValue::Parse(patch));
    };
    setOnline(R"({"Online": false})");
    Settle();
    EXPECT_THAT(Events("sync_cloud_data_error"), testing::Contains(HasSubstr("Cloud not initialized")));
    setOnline(R"({"Online": true})");
    // Nothing but time passes here: the cloud has to be initialized and filled without a new
    // session or a SyncNow().
    Running().Seconds(5.2);
    EXPECT_EQ(PicturesInCloud(), 3);
}

TEST_F(CloudDestinationTest, EveryRequestIsAnsweredOnce) {
    Install(3);
    Games(R"({"SignedIn": false})");
    Settle();
    CloudHandler handler(std::make_shared<GooglePlayWrapper>());
    std::vector<std::string> answers;
    auto note = [&](const CloudAnswer& answer) {
        answers.push_back(EnumName(answer.Error) + " " + answer.ErrorMessage + " " + std::to_string(answer.ErrorCode));
    };
    // Asked before Init(), so the answer is NotInitialized with an empty message, which leaves two
    // spaces in a row.
    handler.GetRecordAsync("a", note);
    handler.Init({});
    Running().Frame();
    handler.GetRecordAsync("a", note);
    handler.DeleteRecord("a", note);
    Running().Frames(5);
    // The exchange empties the list, so the second half checks its own answers alone.
    EXPECT_THAT(std::exchange(answers, {}),
                ElementsAre("NotInitialized  -1", "Other AuthenticationError 3", "Other AuthenticationError 3"));

    Cloud().PermissionController().SetSyncPermission(true);
    Running().Seconds(3);
    Games(R"({"Write": "Failed"})");
    // The empty upload is turned down for its lack of data, whereas the deletion does run into the
    // failing "Write". Both reads ask for the same missing record and must get an answer each.
    handler.UploadRecordAsync("a", {}, note);
    handler.DeleteRecord("a", note);
    for (int i = 0; i < 2; ++i) handler.GetRecordAsync("a", note);
    Running().Frames(5);
    EXPECT_THAT(answers, ElementsAre("Other Data for saving is empty -1", "Other InternalError 2",
                                     "FileNotFound ReadRecord Failed - data is empty -1",
                                     "FileNotFound ReadRecord Failed - data is empty -1"));
}

TEST_F(CloudDestinationTest, ACloudThatTheUserHasDisabledIsLeftAloneUntilTheNextSession) {
    // Answers each read at once with the user's refusal. Uploads and deletions get no answer but
    // are counted, so an attempt at either would show.
    struct Disabled : ICloudWrapper {
        int Requests = 0;
        void Init() override { OnInitialized(); }
        void GetRecord(const std::string&, const std::string&, Callback callback) override {
            ++Requests;
            callback(CloudActionResult::CloudDisabledByUser, "off", 9);
        }
        void UploadRecord(const std::string&, const std::string&, Callback) override { ++Requests; }
        void DeleteRecord(const std::string&, Callback) override { ++Requests; }
    };
    Install(3);
    Settle();
    const auto disabled = std::make_shared<Disabled>();
    SyncDestinationManagerCloud cloud(ProjectContext::GetInstance<platform::IConfigController>(),
                                      ProjectContext::GetInstance<platform::IJexoAppController>(), SyncCloudSettings(),
                                      Shared(&Manager().GetLocalData()), disabled);
    cloud.Initialize(Manager());
    Running().Frame();
    // The number of reads depends on the records there are, so it is measured. The assertion after
    // it keeps the later comparisons from passing as 0 == 0.
    const int onePass = disabled->Requests;
    ASSERT_GT(onePass, 0);
    Pass(30);
    cloud.ManualSyncToRemote();
    EXPECT_EQ(disabled->Requests, onePass);
    BeginSession();
    // No frame has to run before this check, because the wrapper calls back inside GetRecord().
    EXPECT_EQ(disabled->Requests, 2 * onePass);
}

// ---- The permission ----

TEST_F(CloudDestinationTest, TheSwitchSignsInAndARefusalLasts) {
    tests::GamePlayer& device = Install(3);
    Games(R"({"SignedIn": false})");
    Settle();
    EXPECT_EQ(Permission(), State::Declined);
    ISyncPermission& permission = *ProjectContext::GetInstance<ISyncPermission>();
    std::vector<std::string> heard;
    permission.StateUpdated.AddCall(&permission, [&] { heard.push_back(EnumName(permission.PermissionState())); });
    permission.Alert.AddCall(&permission, [&](SyncCloudAlertType type) { heard.push_back(EnumName(type)); });
    for (const char* answer : {"Cancelled", "Failed", "Success"}) {
        Games(std::string(R"({"SignIn": ")") + answer + "\"}");
        permission.SetSyncPermission(true);
        device.Seconds(2.5);
    }
    // The cancelled and the failed try leave one entry each, the successful one two, with the
    // alert ahead of the new state.
    EXPECT_THAT(heard, ElementsAre("Declined", "Declined", "PermissionGranted", "Allowed"));
    // The first entry belongs to the start of the game and has a placement of its own. The other
    // three match the three uses of the switch.
    EXPECT_THAT(Events("gpg_auth_action"), ElementsAre(HasSubstr(R"("result":"canceled","placement":"default")"),
                                                       HasSubstr(R"("result":"canceled","placement":"sync")"),
                                                       HasSubstr(R"("result":"error","placement":"sync")"),
                                                       HasSubstr(R"("result":"success","placement":"sync")")));
    EXPECT_THAT(Events("gpgs_auth"), SizeIs(1));
    EXPECT_THAT(Events("sync_setting_on"), SizeIs(1));
    EXPECT_EQ(PicturesInCloud(), 3);

    // Starting the same device again shows that the decision is stored: first Allowed, and further
    // down Declined, where the fourth picture must stay out of the cloud.
    Open(device);
    Settle();
    EXPECT_EQ(Permission(), State::Allowed);
    Cloud().PermissionController().SetSyncPermission(false);
    Player().CompleteLevel(true, true, 1);
    Open(device);
    Settle();
    EXPECT_EQ(Permission(), State::Declined);
    EXPECT_EQ(PicturesInCloud(), 3);
}

TEST_F(CloudDestinationTest, TheSwitchDoesNothingBeforeTheSignInHasAnswered) {
    Install(3);
    // The sign-in takes 5 seconds to answer, so the switch is used while it is still open. It must
    // neither change the state nor start a second sign-in, hence the single event at the end.
    Games(R"({"Seconds": 5, "SignIn": "Failed"})");
    Settle();
    Cloud().PermissionController().SetSyncPermission(true);
    EXPECT_EQ(Permission(), State::NotInitialized);
    Pass(5);
    EXPECT_EQ(Permission(), State::Declined);
    EXPECT_THAT(Events("gpg_auth_action"), SizeIs(1));
}

TEST_F(CloudDestinationTest, TheConfigurationSwitchesItOff) {
    for (auto [key, state] :
         {std::pair("sync_enabled", State::NotInitialized), {"sync_cloud_enabled", State::Declined}}) {
        tests::GamePlayer& device = Install(3);
        // The failed sign-in keeps the first start from uploading. From the next start on it would
        // succeed, so the configuration alone has to keep the folder empty.
        Games(R"({"SignIn": "Failed"})");
        Settle();
        Games(R"({"SignIn": "Success"})");
        device.GetScenario().Configuration[key] = 0;
        Open(device);
        Settle();
        Cloud().PermissionController().SetSyncPermission(true);
        SyncNow();
        EXPECT_EQ(Permission(), state) << key;
        EXPECT_TRUE(std::filesystem::is_empty(CloudFolder)) << key;
    }
}

TEST_F(CloudDestinationTest, TheDecisionOfAnOlderVersionIsTakenOver) {
    for (auto [stored, state] : {std::pair("2", State::Declined), {"", State::Allowed}, {"?", State::Allowed}}) {
        Install();
        // Install() without pictures has not run a frame yet, so the game finds these preferences
        // at its first start.
        App().GetPreferences().Set("Sync.Module.Version", "1.0");
        App().GetPreferences().Set("SyncPermissionController.PermissionKey", stored);
        Running().WaitUntil("the manager", [] { return ProjectContext::TryGetInstance<SyncDataManager>() != nullptr; });
        Running().Restart();  // before the migration
        Settle();
        EXPECT_EQ(Permission(), state) << stored;
    }
}

TEST_F(CloudDestinationTest, TheSystemPermissionFollowsTheSignInAlone) {
    struct Account : SyncCloudPermissionProviderMock {
        bool IsSignedIn = false;
        bool IsAllowed() override { return IsSignedIn; }
    };
    Install();
    WaitForServices();
    const auto account = std::make_shared<Account>();
    SyncCloudPermissionControllerSystem controller(Shared(&Manager().GetLocalData()));
    controller.Initialize(account);
    for (bool isSignedIn : {false, true, false}) {
        account->IsSignedIn = isSignedIn;
        // The switch is set to the opposite of the account each time, so a controller that heeded
        // it would fail in every round.
        controller.SetSyncPermission(!isSignedIn);
        EXPECT_EQ(controller.IsSyncAllowed(), isSignedIn);
    }
}

}  // namespace
}  // namespace vellicor::savedata

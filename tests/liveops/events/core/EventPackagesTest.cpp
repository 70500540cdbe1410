/*
 * Follows packages from a request to a file on disk and on to an event's screen. EventDownloadTest
 * starts a game with local servers; Ask and Fetched request packages, the answers go to the
 * Journal, and OnDisk lists what was kept. EventOpenerTest builds on it with two packages and
 * sample validators, where passing the cross check makes the event ready and lets the opener
 * replace the loading screen. Exact lists are compared, so what an earlier step left in the
 * Journal or in Sent must be taken or cleared first.
 */
#include <filesystem>

#include "core/utils/ApplicationUtils.h"
#include "engine/Clock.h"
#include "engine/Scenes.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/Template.h"
#include "host/DesktopHost.h"
#include "liveops/events/core/common/BalanceVariantsUtils.h"
#include "liveops/events/core/common/CommonEventPackagesInitialSelector.h"
#include "liveops/events/core/common/CommonEventScreenOpener.h"
#include "liveops/events/core/delivery/PathFilesUtils.h"
#include "liveops/events/core/records/CoreRecords.h"
#include "net/http/ENetwork.h"
#include "net/kiv/KivWriter.h"
#include "tests/liveops/events/EventsGame.h"
#include "tests/support/Files.h"
#include "tests/support/Kill.h"

namespace vellicor::events {
namespace {

using services::Fault, services::Server;
using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::SizeIs;
using enum EventPackageType;

struct EventDownloadTest : tests::EventsGame {
    // One object per caller name. A repeated name reuses its object, which is how a later abort
    // can point to the request of the same caller.
    std::map<std::string, std::shared_ptr<Object>> Callers;

    void SetUp() override {
        Start();
        // Drops what the start itself asked for and reported, so that a test sees only its own
        // traffic.
        Journal.clear();
        Requests.clear();
        Sent->Take();
    }

    // The outcome goes to the journal.
    void Ask(const std::string& caller, const Package& package, PackageDownload download = {}) {
        if (!Callers[caller]) Callers[caller] = std::make_shared<Object>();
        download.Owner = Callers[caller];
        // The capture copies the caller's OnDone before this assignment replaces it. The note is
        // written first, so the Journal shows an answer before anything its callback causes.
        download.OnDone = [this, caller, then = download.OnDone](PackageCallbackReason reason) {
            Journal.push_back(caller + " " + EnumName(reason));
            if (then) then(reason);
        };
        Packages().RequestDownloadPackage(package, download);
    }
    Package Fetched(const Package& package, bool useColdUpdate = false) {
        Ask("a", package, {.UseColdUpdate = useColdUpdate});
        Settle();
        return package;
    }

    // Returns the path and the content of each package file.
    static Lines OnDisk() {
        Lines files;
        const std::string root = PathFilesUtils::Downloadable().GetRootDirectory();
        for (const auto& file : std::filesystem::recursive_directory_iterator(root)) {
            const std::string path = file.path().lexically_relative(root);
            // The registry lies in the same root as "packages", without the dash, and is left out
            // here. Cutting 9 characters turns packages-save/4_5 into save/4_5.
            if (path.starts_with("packages-") && file.is_regular_file()) {
                files.push_back(path.substr(9) + " " + tests::ReadText(file.path()));
            }
        }
        std::ranges::sort(files);
        return files;
    }
    static void SetFreeDisk(int bytes) {
        host::DesktopHost::Running().GetDevice().ChangeSettings(
            JsonValue::Parse(fmt::format(R"({{"FreeDiskBytes": {}}})", bytes)));
    }
    // Lets the HTTP client use up its retries.
    void OutlastRetries() {
        App().GetClock().SetTimeScale(400);
        Game->Seconds(5);
        App().GetClock().SetTimeScale(1);
    }
};

TEST_F(EventDownloadTest, CallersShareOneDownloadAndAPackageInPlaceAnswersAtOnce) {
    const Package package = Serve(5, 1, "levels");
    // Only this caller passes a Meta, and one success is reported for the shared download, with
    // that Meta.
    Ask("a", package, {.Meta = {7, "sort", "2.0"}});
    Ask("b", package);
    Settle();
    EXPECT_THAT(OnDisk(), ElementsAre("save/4_5 levels"));
    EXPECT_THAT(Sent->Take("lo_"),
                ElementsAre(testing::AllOf(
                    HasSubstr(R"(lo_package_download_success {"uid":7,"lo_type":"sort","time_1s":0,"disk_space":)"),
                    HasSubstr(R"("url":"http://first.localhost/p5v1","category":"levels","update":"false",)"))));
    // No Settle follows: the answer must come within the call itself, and without a second
    // request.
    Ask("c", package);
    EXPECT_THAT(Journal, ElementsAre("a Success", "b Success", "c Success"));
    EXPECT_THAT(TakeRequests(), ElementsAre("first/p5v1"));
}

TEST_F(EventDownloadTest, AnAbortEndsOnlyTheCallersOwnWait) {
    const Package shared = Serve(5, 1, "shared"), lonely = Serve(6, 1, "lonely");
    Ask("a", shared);
    // This runs while the answers for shared are being given out, and withdraws c before its turn.
    // Callers is read only then, when c has already been added.
    Ask("b", shared, {.OnDone = [&](auto) { Packages().AbortDownloadPackage(shared, Callers["c"].get()); }});
    Ask("c", shared);
    Ask("a", lonely);
    Packages().AbortDownloadPackage(shared, Callers["a"].get());
    Packages().AbortDownloadPackage(lonely, Callers["a"].get());
    Settle();
    EXPECT_THAT(Journal, ElementsAre("b Success"));
    EXPECT_THAT(OnDisk(), ElementsAre("save/4_5 shared"));
}

TEST_F(EventDownloadTest, WhatOneServerSpoilsComesFromTheNext) {
    uint32_t id = 0;
    for (Fault fault : {Fault::WrongChecksum, Fault::Garbage, Fault::CutShort, Fault::Error, Fault::Down}) {
        SCOPED_TRACE(EnumName(fault));
        Server::Current().Fail("first", fault);
        const Package package = Fetched(Serve(++id, 1, "the right content"));
        OutlastRetries();
        EXPECT_THAT(TakeJournal(), ElementsAre("a Success"));
        EXPECT_THAT(Sent->Take("lo_download_error"), ElementsAre(HasSubstr(fmt::format("package_4_{}", id))));
        EXPECT_THAT(OnDisk(), ElementsAre(fmt::format("save/4_{} the right content", id)));
        Packages().RemovePackage(package);
    }
}

TEST_F(EventDownloadTest, ASilentServerDoesNotHoldUpTheOtherRequests) {
    Server::Current().Fail("first", Fault::Silent);
    // Takes up all the slots the client has. If silent requests held them forever, nothing else
    // could be sent; after 20 seconds all of them are free again.
    for (uint32_t id = 1; id <= net::ENetwork::DefaultConcurrentRequestsLimit; ++id) Ask("a", Serve(id, 1, "late"));
    Game->Frames(2);
    const auto network = ProjectContext::GetInstance<net::ENetwork>();
    EXPECT_EQ(network->RequestsInProcessNow(), net::ENetwork::DefaultConcurrentRequestsLimit);
    Game->Seconds(20);
    EXPECT_EQ(network->RequestsInProcessNow(), 0);
}

TEST_F(EventDownloadTest, ABadFileIsNeverKeptAndIsAskedForAgainInTheNextSession) {
    const Package package = Serve(5, 1, "whole");
    // Replaces what the servers hand out while the package still promises 5 bytes, so the 4 bytes
    // of "half" fail the size check on both servers.
    Files["p5v1"] = "half";
    Fetched(package);
    Game->Seconds(2);
    EXPECT_THAT(TakeJournal(), ElementsAre("a BadFile"));
    EXPECT_THAT(TakeRequests(), ElementsAre("first/p5v1", "second/p5v1"));
    EXPECT_THAT(Sent->Take("lo_").back(),
                HasSubstr(R"("Bad File","message":"File has wrong size after download. has: 4.)"));
    EXPECT_THAT(OnDisk(), IsEmpty());

    Files["p5v1"] = "whole";
    // Nobody asks again here. The new session takes up the earlier request by itself, and its
    // OnDone is called a second time, now with Success.
    BeginSession();
    EXPECT_THAT(Journal, testing::Contains("a Success"));

    Package unchecked = Serve(6, 1, "whole");
    // "other" has 5 bytes like "whole", so only the checksum could tell them apart, and a Crc of 0
    // turns that check off.
    unchecked.Crc = 0;
    Files["p6v1"] = "other";
    EXPECT_TRUE(Packages().IsPackageDownloaded(Fetched(unchecked)));
}

TEST_F(EventDownloadTest, AFullDiskIsNoticedBeforeAnythingIsRequested) {
    SetFreeDisk(4);
    Fetched(Serve(5, 1, "12345"));
    EXPECT_THAT(TakeJournal(), ElementsAre("a NoSpace"));
    EXPECT_THAT(Sent->Take("lo_"), ElementsAre(HasSubstr("Available space: '4'. Required: '5'")));
    EXPECT_THAT(Requests, IsEmpty());
    SetFreeDisk(5);
    BeginSession();
    EXPECT_THAT(Journal, testing::Contains("a Success"));
}

TEST_F(EventDownloadTest, AFileThatTheDiskRefusesIsAskedForAgainInTheNextSession) {
    const Package package = Serve(5, 1, "five");
    const std::filesystem::path place = PathFilesUtils::Downloadable().FullPath("packages-save/4_5");
    // First the save itself fails, then a directory with something in it occupies the file's
    // place. Both come after the download, so the answer is Error and not the NoSpace of the check
    // made before a request.
    for (const Action& refuse : {Action([] { tests::FailSaves(ENOSPC); }),
                                 Action([&] { std::filesystem::create_directories(place / "in the way"); })}) {
        refuse();
        Fetched(package);
        OutlastRetries();
        EXPECT_THAT(TakeJournal(), ElementsAre("a Error"));
        tests::FailSaves(0);
        std::filesystem::remove_all(place);
        BeginSession();
        EXPECT_THAT(TakeJournal(), testing::Contains("a Success"));
        Packages().RemovePackage(package);
    }
}

TEST_F(EventDownloadTest, WithoutAListOfServersEachNewRequestAsksForItOnce) {
    // The list of servers now comes back empty. The game has to start again, since SetUp has
    // already started one with the good list.
    const CdnResponse good = std::exchange(Cdn, {true, CdnContent{}});
    Start();
    Journal.clear();
    Requests.clear();
    Fetched(Serve(5, 1, "five"));
    Game->Seconds(1);
    EXPECT_THAT(TakeJournal(), ElementsAre("a Error"));
    EXPECT_THAT(TakeRequests(), ElementsAre("liveops/api/v2/coord"));

    Cdn = good;
    // The request for b fetches the list anew, and with it the failed download of a is completed
    // too. The two may finish in either order.
    Ask("b", Serve(6, 1, "six"));
    Settle();
    EXPECT_THAT(Journal, testing::UnorderedElementsAre("a Success", "b Success"));
}

TEST_F(EventDownloadTest, AnUpdateWaitsForTheNextStartAndThenIsTheOnlyVersion) {
    // With UseColdUpdate the first version still goes straight to save, as nothing is in place
    // yet. The second waits in update, with its version in the file name.
    const Package first = Fetched(Serve(5, 1, "old"), true), second = Fetched(Serve(5, 2, "new"), true);
    EXPECT_THAT(Sent->Take("lo_"), ElementsAre(HasSubstr(R"("update":"false")"), HasSubstr(R"("update":"true")")));
    EXPECT_THAT(OnDisk(), ElementsAre("save/4_5 old", "update/4_5_2 new"));
    EXPECT_FALSE(Packages().IsPackageDownloaded(second));
    EXPECT_TRUE(Packages().IsPackageUpdateDownloaded(second));

    // The registry knows nothing of this file. The next start removes it and puts the waiting
    // version 2 into save.
    PathFilesUtils::Downloadable().TrySaveFile("packages-update/4_6_1", BytesOf("left by a killed game"));
    Start();
    EXPECT_THAT(OnDisk(), ElementsAre("save/4_5 new"));
    EXPECT_TRUE(Packages().IsPackageDownloaded(second));

    // Without UseColdUpdate the file is replaced at once. All three versions share the path
    // save/4_5, so removing an old version must not delete the newest file.
    Fetched(Serve(5, 3, "newest"));
    for (const Package& replaced : {first, second}) {
        EXPECT_FALSE(Packages().IsPackageDownloaded(replaced));
        Packages().RemovePackage(replaced);
    }
    EXPECT_THAT(OnDisk(), ElementsAre("save/4_5 newest"));
}

// A second name for the old file shows whether anything was written into it, where a kill would have torn it.
TEST_F(EventDownloadTest, PackagesAndRecordsAreReplacedWholeAndNeverWrittenOver) {
    const auto expectReplaced = [this](const std::string& file, const Action& replace) {
        const std::filesystem::path old = Game->DataFolder() / "old";
        // The lambda is used twice, and create_hard_link fails if its new name is taken.
        std::filesystem::remove(old);
        std::filesystem::create_hard_link(file, old);
        replace();
        EXPECT_EQ(tests::ReadText(old), "old");
        EXPECT_EQ(tests::ReadText(file), "new");
    };
    Fetched(Serve(5, 1, "old"));
    expectReplaced(PathFilesUtils::Downloadable().FullPath("packages-save/4_5"), [&] { Fetched(Serve(5, 2, "new")); });

    const PathFilesUtils records = PathFilesUtils::Syncable();
    records.TrySaveFile("record", BytesOf("old"));
    expectReplaced(records.FullPath("record"), [&] { records.TrySaveFile("record", BytesOf("new")); });
}

TEST_F(EventDownloadTest, TheRegistryNeverClaimsWhatTheDiskDoesNotHold) {
    const Package package = Fetched(Serve(5, 2, "new"));
    const PathFilesUtils files = PathFilesUtils::Downloadable();
    // These claims do not match the disk: versions 1 and 2 of package 5 share one file, which
    // holds version 2, package 6 has no file, and neither has the update to version 3.
    files.TrySaveFile("packages", storage::JexoSerializer::Serialize(PackagesCachingControllerData{
                                      {{Levels, 5, 1}, {Levels, 5, 2}, {Levels, 6, 1}}, {{Levels, 5, 3}}}));
    Start();
    EXPECT_TRUE(Packages().IsPackageDownloaded(package));
    for (const Package& claimed : {Package{Levels, 5, 1}, {Levels, 5, 3}, {Levels, 6, 1}}) {
        EXPECT_FALSE(Packages().IsPackageUpdateDownloaded(claimed));
    }

    // An unreadable registry is reported and its packages are forgotten, so they count as missing
    // until they are fetched again.
    files.TrySaveFile("packages", BytesOf("nonsense"));
    Start();
    EXPECT_THAT(Sent->Take("game_handled"), ElementsAre(HasSubstr(R"("parse_error","object":"packages_registry")")));
    EXPECT_FALSE(Packages().IsPackageDownloaded(package));
    EXPECT_TRUE(Packages().IsPackageDownloaded(Fetched(package)));
    EXPECT_FALSE(files.TryRemoveDirectory(".."));
    EXPECT_TRUE(files.TryRemoveDirectory(""));
    EXPECT_FALSE(std::filesystem::exists(files.GetRootDirectory()));
}

TEST_F(EventDownloadTest, ReadersReturnNothingForWhatIsMissingAndReportWhatIsDamaged) {
    const auto bundleWith = [](const std::string& name) {
        BundleWriter bundle;
        bundle.Add("Template", name, "test", "<Node/>");
        bundle.Add("Template", "broken", "test", "<Node");
        return bundle.Finish();
    };
    const Package bundle = Fetched(Serve(1, 1, bundleWith("view"), Banner));
    EXPECT_TRUE(Packages().GetBundleResource<Template>(bundle, 7, "view"));
    EXPECT_EQ(Packages().GetBundleResource<Template>(bundle, 7),
              Packages().GetBundleResource<Template>(bundle, 7, "view"));
    Fetched(Serve(1, 2, bundleWith("newer"), Banner));
    // Both values start out wrong, so the call has to write each of them. Version 2 has replaced
    // the file, so even when asked with the version 1 package the answer comes from the new
    // content.
    std::map<std::string, bool> exists{{"view", true}, {"newer", false}};
    EXPECT_TRUE(Packages().TryCheckBundleResourcesExists(bundle, 7, exists));
    EXPECT_THAT(exists, ElementsAre(std::pair("newer", true), std::pair("view", false)));

    std::string error;
    const storage::Bytes table = *BalanceVariantsUtils::TryPackVariantsTable({{1, 4}}, error);
    const Package kiv =
        Fetched(Serve(2, 1, std::string(TextOf(net::KivWriter().Add("variants_table", table).Finish()))));
    EXPECT_EQ(BalanceVariantsUtils::TrySelectBalanceVariant(Packages(), kiv, 1, error), 4u);
    EXPECT_FALSE(BalanceVariantsUtils::TrySelectBalanceVariant(Packages(), kiv, 2, error));
    EXPECT_EQ(error, "variant not found in table");
    EXPECT_EQ(Packages().GetKivResourceString(kiv, "absent"), "");
    EXPECT_FALSE(Packages().GetBundle({Resources, 9}, 7));
    EXPECT_THAT(Sent->Take("game_handled"), IsEmpty());

    // The names in the reports show the source: 7 is the number passed to the bundle call, then
    // come type and id, so Banner 1 gives 7_1_1 and Levels 3 gives 7_4_3. The kiv reader gets no
    // such number and reports 4_3.
    const Package neither = Fetched(Serve(3, 1, "neither a bundle nor a package"));
    EXPECT_FALSE(Packages().GetBundleResource<Template>(bundle, 7, "broken"));
    EXPECT_FALSE(Packages().GetBundleResource<Template>(neither, 7, "view"));
    EXPECT_FALSE(Packages().GetKivResourceBytes(neither, "variants_table"));
    EXPECT_THAT(Sent->Take("game_handled"), ElementsAre(HasSubstr("package_7_1_1"), HasSubstr("package_7_4_3"),
                                                        HasSubstr(R"("read_exception","object":"package_4_3")")));
}

struct Screen : Component {
    std::shared_ptr<Template> Shown;

    static void Describe(auto& fields) { fields.template Class<Screen, Component>(); }
};

TEST_F(EventDownloadTest, AClosedSceneLeavesNoneOfAPackagesAssetsInMemory) {
    BundleWriter bundle;
    bundle.Add("Template", "view", "test", "<Node/>");
    const Package package = Fetched(Serve(1, 1, bundle.Finish(), Banner));
    auto& screen = *App().GetScenes().Root()->AddChild("Screen")->Add<Screen>();
    screen.Shown = Packages().GetBundleResource<Template>(package, 7, "view");
    // Watches the template without keeping it alive. The assertion below matters, because an empty
    // pointer counts as expired and the last check would then pass for nothing.
    const std::weak_ptr<Template> shown = screen.Shown;
    ASSERT_FALSE(shown.expired());
    App().GetScenes().Load(App().GetScenes().Name());
    Settle();
    EXPECT_TRUE(shown.expired());
}

TEST_F(EventDownloadTest, TheSelectorKeepsAVersionInUseUntilItsSuccessorIsInPlace) {
    const Package v1 = Serve(5, 1, "1"), v2 = Fetched(Serve(5, 2, "2")), v3 = Serve(5, 3, "3"),
                  other = Serve(6, 1, "o");
    // The same id and version with another address is still the same package: the new entry is
    // taken over, with no update and no removal.
    Package moved = v2;
    moved.Url = "elsewhere";
    // Current and Update are what the event used before, Config what it is offered now; Selected
    // lists current, updates and packages to remove. Only v2 is on disk. With v1 current, v2 as
    // update and v3 in Config, v2 is in place and becomes current, v3 becomes the update and v1
    // goes. With v1 current and no update, nothing usable is on disk, so v3 becomes current at
    // once.
    const struct {
        const char* Case;
        EventPackageList Current, Update, Config;
        SelectedPackages Selected;
    } cases[] = {
        {"a new event", {}, {}, {v3, v1}, {{v3}}},
        {"no change", {v2}, {}, {v2}, {{v2}}},
        {"a newer version", {v2}, {}, {v3}, {{v2}, {v3}}},
        {"the update is withdrawn", {v2}, {v3}, {v2}, {{v2}, {}, {v3}}},
        {"the update is in place", {v1}, {v2}, {v2}, {{v2}, {}, {v1}}},
        {"it is in place, and there is a newer one", {v1}, {v2}, {v3}, {{v2}, {v3}, {v1}}},
        {"it is in place, and withdrawn", {v1}, {v2}, {v1}, {{v2}, {v1}}},
        {"the current one never arrived", {v1}, {}, {v3}, {{v3}, {}, {v1}}},
        {"another package", {v2}, {v3}, {other}, {{other}, {}, {v3, v2}}},
        {"only the address has changed", {v2}, {}, {moved}, {{moved}}},
    };
    for (const auto& [name, current, update, config, expected] : cases) {
        const auto selected = CommonEventPackagesInitialSelector::SelectPackages(current, update, config, Packages());
        EXPECT_EQ(selected.Current, expected.Current) << name;
        EXPECT_EQ(selected.Updates, expected.Updates) << name;
        EXPECT_EQ(selected.ToRemove, expected.ToRemove) << name;
    }

    // Levels in the last argument shields that type from the config: v2 stays although another
    // package is offered, and only the pending update v3 is dropped.
    const SelectedPackages ignored =
        CommonEventPackagesInitialSelector::SelectPackages({v2}, {v3}, {other}, Packages(), {Levels});
    EXPECT_EQ(ignored.Current, EventPackageList{v2});
    EXPECT_EQ(ignored.ToRemove, EventPackageList{v3});

    // An update that is dropped must not replace the current file at the next start.
    Fetched(v3, true);
    Packages().RemovePackageUpdate(v3);
    EXPECT_THAT(OnDisk(), ElementsAre("save/4_5 2"));
}

// ---- The packages of one event, and its screen ----

struct SampleCheck : ICommonEventPackageValidator, ICommonEventCrossValidator {
    std::function<bool()> Passes;
    bool HasRun = false, HasPassed = false;

    bool IsPackageValidated() const override { return HasRun; }
    bool IsPackageValid() const override { return HasPassed; }
    bool IsValidated() const override { return HasRun; }
    bool IsValid() const override { return HasPassed; }
    void ResetInvalidState() override { HasRun = false; }
    void Validate() override {
        // Both flags are set before Fail is called, because a handler may clear HasRun to have the
        // check run again, and a later write would undo that.
        HasRun = true;
        HasPassed = Passes();
        if (HasPassed) return;
        ICommonEventPackageValidator::Fail();
        ICommonEventCrossValidator::Fail();
    }
};

struct SampleInstance : ICommonEventInstance {
    bool IsReady = false;
    uint32_t EventId() const override { return 7; }
    bool IsLevelsValid() const override { return IsReady; }
    bool IsCanShowBanner() const override { return true; }
    bool IsCanShowFullUi() const override { return IsReady; }
    void Initialize() override {}
    void UpdateConfig(const MasterConfigEvent&) override {}
};

// An event with two packages. It is ready once both are valid and fit together.
struct EventOpenerTest : EventDownloadTest {
    // Fields are built before SetUp runs, so both packages are served before the game starts.
    // Opener takes Instance and Set in its constructor and has to be declared after them.
    Package BannerPackage = Serve(1, 1, "banner", Banner), LevelsPackage = Serve(2, 1, "levels");
    std::shared_ptr<SampleInstance> Instance = std::make_shared<SampleInstance>();
    std::shared_ptr<CommonEventPackagesController> Set = std::make_shared<CommonEventPackagesController>();
    std::shared_ptr<CommonEventScreenOpener> Opener = std::make_shared<CommonEventScreenOpener>(Instance, Set, true);
    Lines Checked;
    std::string FailingCheck;
    // What the window callbacks return; false plays a window that cannot be opened.
    bool WindowsOpen = true;
    Action CloseLoading, PressAlert;

    std::shared_ptr<SampleCheck> Check(const std::string& name) {
        const auto check = std::make_shared<SampleCheck>();
        check->Passes = [this, name] {
            Checked.push_back(name);
            if (name == FailingCheck) return false;
            // Only the cross check makes the event ready; the check of a single package sets it
            // back to not ready. IsReady is set before CanShowFullUi is called, because a listener
            // may ask IsCanShowFullUi at once.
            Instance->IsReady = name == "both";
            if (Instance->IsReady) Instance->CanShowFullUi();
            return true;
        };
        return check;
    }
    void Download(bool allowValidations = true) {
        Set->Initialize(&Packages(), {}, {BannerPackage, LevelsPackage}, {},
                        {{Banner, Check("banner")}, {Levels, Check("levels")}}, {{Check("both"), {Banner, Levels}}});
        Set->StartDownload();
        if (allowValidations) Set->AllowValidations();
    }
    bool Shows(const std::string& what) {
        Journal.push_back(what);
        return WindowsOpen;
    }
    bool Open() {
        return Opener->TryOpen({[this](const std::string& placement) { return Shows("screen from " + placement); },
                                [this](Action onClosed) { return CloseLoading = onClosed, Shows("loading"); },
                                [this](const CommonEventScreenOpener::Alert& alert) {
                                    PressAlert = alert.OnClick;
                                    return Shows(EnumName(alert.Type) + (alert.UseBack ? "" : " over loading"));
                                },
                                [this] { Shows("start screen"); }},
                               "banner");
    }
};

TEST_F(EventOpenerTest, PackagesAreCheckedOnceAllowedAndTogetherOnlyWhenEachIsValid) {
    Download(false);
    Settle();
    EXPECT_TRUE(Set->IsAllDownloaded());
    EXPECT_THAT(Checked, IsEmpty());
    Set->AllowValidations();
    Set->AllowValidations();
    EXPECT_THAT(Checked, ElementsAre("banner", "levels", "both"));
    EXPECT_TRUE(Set->IsAllValid());

    Set->SetNewUpdates({Serve(2, 2, "dropped")});
    Settle();
    // Replaces the earlier set of updates: version 2 of the levels, already fetched, is deleted
    // from disk.
    Set->SetNewUpdates({Serve(1, 2, "newer", Banner)});
    Settle();
    EXPECT_THAT(OnDisk(), ElementsAre("save/1_1 banner", "save/4_2 levels", "update/1_1_2 newer"));
    Set->RemovePackages();
    EXPECT_THAT(OnDisk(), IsEmpty());
}

TEST_F(EventOpenerTest, ThePlayerWaitsBehindTheLoadingScreenUntilTheEventIsReady) {
    Download();
    EXPECT_TRUE(Open());
    Settle();
    EXPECT_TRUE(Open());
    EXPECT_THAT(Journal, ElementsAre("loading", "screen from banner", "screen from banner"));
    EXPECT_THAT(Requests, SizeIs(2));
}

TEST_F(EventOpenerTest, TheWaitEndsWhenThePlayerLeavesOrTheEventDoes) {
    Download();
    // The loading screen fails to open, so no wait begins and the termination after it shows no
    // start screen. The second wait ends in the start screen. The third ends when the player
    // closes the loading screen, so the event opens nothing once it is ready.
    WindowsOpen = false;
    EXPECT_FALSE(Open());
    Opener->OnTerminated();
    WindowsOpen = true;
    Open();
    Opener->OnTerminated();
    Open();
    CloseLoading();
    Settle();
    EXPECT_TRUE(Instance->IsReady);
    EXPECT_THAT(Journal, ElementsAre("loading", "loading", "start screen", "loading"));
}

TEST_F(EventOpenerTest, APackageThatIsInvalidAlertsAndIsFetchedAgainOnlyInTheNextSession) {
    FailingCheck = "levels";
    Download();
    Set->ValidationFailReceived.AddCall(Instance.get(), [this] {
        // Clears the result so that the file fetched in the next session is checked afresh. The
        // call below removes the broken file but sends no request in this session.
        dynamic_cast<SampleCheck*>(Set->GetPackageValidator(Levels))->HasRun = false;
        Set->GetPackageFileController(Levels)->ReDownloadBrokenPackage(true);
    });
    Open();
    Game->Seconds(1);
    PressAlert();
    Open();
    EXPECT_THAT(TakeJournal(), ElementsAre("loading", "SomethingWrong over loading", "start screen", "SomethingWrong"));
    EXPECT_THAT(OnDisk(), ElementsAre("save/1_1 banner"));
    EXPECT_THAT(Requests, SizeIs(2));

    FailingCheck = "";
    BeginSession();
    Open();
    EXPECT_EQ(Journal.back(), "screen from banner");
}

TEST_F(EventOpenerTest, WithoutNetworkItAlertsAndBackOnlineItRestartsTheDownloads) {
    ApplicationUtils::SetInternetReachability(NetworkReachability::NotReachable);
    Download();
    Open();
    OutlastRetries();
    Open();
    EXPECT_THAT(TakeJournal(), ElementsAre("loading", "NoInternet over loading", "NoInternet"));

    ApplicationUtils::SetInternetReachability(NetworkReachability::ViaLocalNetwork);
    // Back online, Open starts the failed downloads again and shows the loading screen instead of
    // the old alert.
    Open();
    CloseLoading();
    Open();  // the old failure must not be shown while the new download runs
    Settle();
    EXPECT_THAT(Journal, ElementsAre("loading", "loading", "screen from banner"));
}

TEST_F(EventOpenerTest, AFailedDownloadIsTriedAgainAtOnceForAPlayerWhoWaits) {
    Server::Current().Fail("first", Fault::Error);
    Download();
    Game->Seconds(2);
    // Retries are not outlasted here: Open itself has to bring on a new attempt, so that the
    // player does not sit through the client's pause between retries.
    Open();
    Game->Seconds(2);
    EXPECT_THAT(Journal, ElementsAre("loading", "screen from banner"));
}

TEST_F(EventOpenerTest, AFullDiskAlertsUntilThereIsRoomForAllThatIsMissing) {
    SetFreeDisk(0);
    Download();
    // "banner" and "levels" have 6 bytes each: with 11 free bytes the alert stays, and 12 are just
    // enough.
    SetFreeDisk(11);
    Open();
    SetFreeDisk(12);
    Open();
    Settle();
    EXPECT_THAT(Journal, ElementsAre("NoDiskSpace", "loading", "screen from banner"));
}

TEST_F(EventOpenerTest, SizesThatAddUpBeyond32BitsDoNotFit) {
    // 2^31 + 2^31 is 2^32, which wraps to 0 in 32 bits and would seem to fit into 1000 bytes, so
    // the sum has to be made in a wider type.
    BannerPackage.SizeBytes = LevelsPackage.SizeBytes = 1u << 31;
    SetFreeDisk(1000);
    Download();
    EXPECT_FALSE(Set->IsHaveSpaceToDownload());
}

}  // namespace
}  // namespace vellicor::events

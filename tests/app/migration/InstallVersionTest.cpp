/*
 * Checks which version counts as the installed one and how the version history grows, on a first
 * start, on a later one and when another device's record arrives. Start sets the session number
 * and runs a new controller over the fixture's Storage; Received packs a record the way
 * SetSyncData takes it.
 */
#include "app/migration/InstallVersionController.h"
#include "platform/app/JexoAppController.h"
#include "tests/savedata/SaveDataTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::app {
namespace {

using savedata::InstallVersionDataContainer;
using savedata::InstallVersionDataWrapper;
using Versions = std::vector<std::string>;

struct InstallVersionTest : savedata::SaveDataTest {
    std::shared_ptr<platform::JexoAppController> AppController = std::make_shared<platform::JexoAppController>();

    std::shared_ptr<InstallVersionController> Start(int session) {
        // After a restart the services may lack the app controller and need it bound again, but
        // the controller itself lives as long as the fixture, so IsStarted keeps it from being
        // initialized twice.
        if (!Services->GetInstanceOfType(ServiceType::Of<platform::IJexoAppController>())) {
            Services->Bind<platform::IJexoAppController>(AppController);
            if (!IsStarted) AppController->Initialize();
            IsStarted = true;
        }
        Native->Answers["GetCurrentSessionId"] = session;
        auto controller = std::make_shared<InstallVersionController>(*Storage);
        controller->Initialize();
        return controller;
    }
    bool IsStarted = false;
    std::string Current() { return App->Options().Version; }
    static storage::Bytes Received(std::string installed, Versions history) {
        return savedata::BinaryDataFacadeDecorator::Serialize(std::make_shared<InstallVersionDataContainer>(
            InstallVersionDataContainer{std::move(installed), std::move(history)}));
    }
};

TEST_F(InstallVersionTest, AFirstStartIsTheInstallationALaterOneWasBefore) {
    EXPECT_EQ(Start(1)->InstallVersion(), VersionNumber::Parse(Current()));
    EXPECT_EQ(Stored<InstallVersionDataWrapper>()->VersionHistory, Versions{Current()});
    // With no record left and the session number at 12, this can't be a fresh installation, so
    // 4.1.0 is assumed instead of the current version.
    InstallVersionDataWrapper::Create(*Storage)->Delete();
    Restart();
    EXPECT_EQ(Start(12)->InstallVersion(), VersionNumber::Parse("4.1.0"));
    EXPECT_EQ(Stored<InstallVersionDataWrapper>()->VersionHistory, Versions{Current()});
}

TEST_F(InstallVersionTest, AnotherDevicesRecordIsUnitedWithThisOne) {
    ExpectLogged("The data ends too early");
    auto controller = Start(12);
    // The older version wins: 5.1.0 loses against 4.1.0, while 4.0.9 below replaces it. The
    // histories are merged without duplicates and ordered by number; as text, 900.10.0 would come
    // before 900.9.0.
    controller->SetSyncData(Received("5.1.0", {"900.10.0", "900.9.0"}));
    EXPECT_EQ(controller->InstallVersion(), VersionNumber::Parse("4.1.0"));
    EXPECT_EQ(controller->VersionHistory(), (Versions{Current(), "900.9.0", "900.10.0"}));
    controller->SetSyncData(Received("4.0.9", {"900.9.0", "no version"}));
    EXPECT_EQ(controller->InstallVersion(), VersionNumber::Parse("4.0.9"));
    // None of these changes anything: no bytes, too few bytes, and a record whose version can't be
    // parsed, which costs it its history entry 900.11.0 as well.
    for (const storage::Bytes& useless : {storage::Bytes{}, storage::Bytes{1, 2, 3}, Received("new", {"900.11.0"})}) {
        controller->SetSyncData(useless);
    }
    EXPECT_EQ(controller->InstallVersion(), VersionNumber::Parse("4.0.9"));
    EXPECT_EQ(Stored<InstallVersionDataWrapper>()->VersionHistory, (Versions{Current(), "900.9.0", "900.10.0"}));
}

}  // namespace
}  // namespace vellicor::app

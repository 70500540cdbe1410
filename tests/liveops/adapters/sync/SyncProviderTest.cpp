/*
 * Checks how a binary sync provider treats a model that throws and data of another version. Test
 * and model share one string: the test writes into it the step that shall fail, and the model
 * writes back when it has applied something. What the provider returns, logs and puts into its
 * message is then compared.
 */
#include <gmock/gmock.h>

#include "desktop/Launch.h"
#include "liveops/adapters/sync/SyncProviderBase.h"
#include "tests/support/Game.h"

namespace vellicor::adapters {
namespace {

// Fails in the step that the shared text names, and notes an apply there.
struct FailingModel : SyncModelBinaryBase {
    explicit FailingModel(std::string* step) : SyncModelBinaryBase("FailingModel"), Step(step) {}
    std::string* Step;

    void CollectInternal() override {
        // Filled before the throw, so an empty upload proves that half-collected bytes are
        // dropped.
        Data = {1};
        if (*Step == "Collect") throw std::runtime_error("half done");
    }
    void ApplyInternal() override {
        if (*Step == "Apply") ThrowSyncException("unreadable");
        *Step = "applied";
    }
};

struct SyncProviderTest : testing::Test {
    tests::GamePlayer Player{{.Scale = 0.25f}};
    std::string Step;
    // Declared after Step, whose address it hands to the model. 2 is the version of the model.
    SyncProviderBinaryBaseGeneric<FailingModel, std::string*> Provider{"key", 2, &Step};

    SyncProviderTest() { Player.WaitUntil("the services", desktop::HaveServicesStarted); }
    std::string Receive(const storage::Bytes& bytes, int16_t version) {
        // Starts as stale, so that an empty result proves the provider cleared it.
        std::string message = "stale";
        Provider.SetData(bytes, false, version, message);
        return message;
    }
};

TEST_F(SyncProviderTest, WhatAModelThrowsIsReportedAndUploadsNothing) {
    EXPECT_EQ(Provider.GetData(), storage::Bytes{1});
    Step = "Collect";
    ExpectLogged("Collect fail key data: std::runtime_error+half done");
    EXPECT_THAT(Provider.GetData(), testing::IsEmpty());
    Step = "Apply";
    ExpectLogged("+[FailingModel] deserialize failed!");
    // A failed apply is told in the log, while the message comes back empty.
    EXPECT_EQ(Receive({1}, 2), "");
}

TEST_F(SyncProviderTest, OnlyALaterVersionIsRefusedAndThatIsReportedOnce) {
    ExpectLogged("data(3) to old model(2)");  // the second refusal would be an unannounced error
    EXPECT_THAT(Receive({1}, 3), testing::HasSubstr("data(3) to old model(2)"));
    EXPECT_THAT(Receive({1}, 4), testing::HasSubstr("data(4) to old model(2)"));
    // Empty bytes are accepted without an apply, so Step stays blank. Version 1 is below 2 and is
    // applied.
    EXPECT_EQ(Receive({}, 2), "");
    EXPECT_EQ(Step, "");
    EXPECT_EQ(Receive({1}, 1), "");
    EXPECT_EQ(Step, "applied");
}

}  // namespace
}  // namespace vellicor::adapters

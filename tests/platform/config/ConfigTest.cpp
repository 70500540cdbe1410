/*
 * Tests when a received config starts to count, how its values are converted or merged into
 * records, and how a document set on the device replaces it. The fixture constructs the config in
 * SetUp, so its wait of three seconds is already running when a test begins, and Frame moves the
 * time on. Send delivers a document, and Updates counts how often one took effect. A document with
 * the version of the application counts at once, while another one waits until the time is over.
 */
#include "platform/config/JexoConfig.h"
#include "platform/config/PirkConfigResolver.h"
#include "platform/transport/WrapperContext.h"
#include "tests/platform/BridgeTest.h"

namespace vellicor::platform {
namespace {

struct Shop {
    int a = 1;
    int b = 2;
    std::vector<int> list{1, 2};
    static void Describe(auto& fields) {
        // Describe ties the JSON names to the members; their initial values are the defaults that
        // a merge starts from.
        fields.template Class<Shop>();
        fields("a", &Shop::a, Public);
        fields("b", &Shop::b, Public);
        fields("list", &Shop::list, Public);
    }
};

struct Config : BridgeTest {
    std::shared_ptr<JexoConfig> Document;
    int Updates = 0;

    void SetUp() override {
        BridgeTest::SetUp();
        Begin();
    }
    void TearDown() override {
        Document.reset();
        BridgeTest::TearDown();
    }
    void Begin() {
        Document = std::make_shared<JexoConfig>(false);
        Document->ConfigUpdated.AddCall(Document.get(), [this] { ++Updates; });
        Document->Initialize();
    }
    void Send(const std::string& document) {
        // The document travels as a text inside the message, so even a damaged one passes the
        // outer parsing and is judged by the config itself.
        JsonValue message;
        message["config"] = document;
        Native->Send("EConfigReceived", message.ToText());
    }
    // Extra members must begin with a comma, because they directly follow the version.
    std::string OfThisVersion(const std::string& members = "") {
        return R"({"config_app_version":")" + App->Options().Version + "\"" + members + "}";
    }
};

TEST_F(Config, OfThisVersionCountsAtOnce) {
    Frame(1);
    // Until a config counts, reading throws even though a default is given.
    EXPECT_THROW(Document->GetConfigValue("a", 1), JexoInitializationException);
    Send(OfThisVersion());
    EXPECT_EQ(Updates, 1);
    EXPECT_TRUE(Document->IsConfigLoaded());
    // The end of the wait must not announce the same config a second time.
    Frame(3);
    Frame(3);
    EXPECT_EQ(Updates, 1);
    Send(OfThisVersion());
    // After the first config has taken effect, later ones no longer wait, whatever their version:
    // 1 + 1 + 1 updates.
    Send(R"({"a":1})");
    EXPECT_EQ(Updates, 3);
}

TEST_F(Config, OfAnotherVersionWaitsThreeSecondsFromConstruction) {
    Frame(1);
    Send(R"({"a":1})");
    // The later document replaces the waiting one, so there is a single update and the value is 2.
    Send(R"({"a":2})");
    EXPECT_EQ(Updates, 0);
    EXPECT_THROW(Document->GetConfigValue("a", 1), JexoInitializationException);
    // 1 + 1.9 seconds are still short of the three; another 0.2 make 3.1.
    Frame(1.9);
    EXPECT_EQ(Updates, 0);
    Frame(0.2);
    EXPECT_EQ(Updates, 1);
    EXPECT_EQ(Document->GetConfigValue("a", 0), 2);
}

TEST_F(Config, ComingAfterTheWaitCountsAtOnce) {
    Frame(5);
    EXPECT_EQ(Updates, 0);
    Send("{}");
    EXPECT_EQ(Updates, 1);
    Native->TakeCalls();
    // Each damaged document is reported and leaves the former "{}" in force, without an update.
    for (const char* damaged : {"", "[]", "{\"a\":"}) Send(damaged);
    EXPECT_EQ(Native->TakeReports().size(), 3u);
    EXPECT_EQ(Updates, 1);
    EXPECT_EQ(Document->GetParamDictionaryJson(), "{}");
}

TEST_F(Config, ConvertsWhatFitsAndReportsTheRest) {
    Send(OfThisVersion(R"(,"half":2.5,"more":3.5,"text":"12","fraction":"1.5","one":1,"oneText":"1","big":300,)"
                       R"("none":null,"five":5)"));
    Native->TakeCalls();
    // Halves are rounded to the even neighbour: 2.5 gives 2 and 3.5 gives 4.
    EXPECT_EQ(Document->GetConfigValue("half", 7), 2);
    EXPECT_EQ(Document->GetConfigValue("more", 7), 4);
    EXPECT_EQ(Document->GetConfigValue("text", 7), 12);
    EXPECT_EQ(Document->GetConfigValue("missing", 7), 7);
    EXPECT_TRUE(Document->GetConfigValue("one", false));
    // Null is a value of its own and becomes an empty text; the default is for names that are
    // absent.
    EXPECT_EQ(Document->GetConfigValue("none", "default"), "");
    EXPECT_EQ(Document->GetConfigValue("five", "default"), "5");
    EXPECT_EQ(Native->TakeReports().size(), 0u);
    // These three can't be converted, so each gives its default and a report. For "oneText" the
    // default equals the likely result, and just the number of reports shows the refusal. 300
    // exceeds the 255 of a uint8_t.
    EXPECT_EQ(Document->GetConfigValue("fraction", 7), 7);
    EXPECT_TRUE(Document->GetConfigValue("oneText", true));
    EXPECT_EQ(Document->GetConfigValue("big", uint8_t{9}), 9);
    EXPECT_EQ(Native->TakeReports().size(), 3u);
}

TEST_F(Config, MergesRecordsIntoTheirDefaults) {
    Shop shop;
    EXPECT_THROW(Document->TryGetMergedValueWithoutInitializationCheck("shop", Shop(), shop),
                 JexoInitializationException);
    Send(R"({"shop":{"list":[2,3],"b":null,"extra":1},"number":5,"wrong":{"a":"x"}})");
    // The document has no version and is still waiting, so the checked reading throws while the
    // unchecked one already sees it.
    EXPECT_THROW(Document->TryGetMergedValue("shop", Shop(), shop), JexoInitializationException);
    ASSERT_TRUE(Document->TryGetMergedValueWithoutInitializationCheck("shop", Shop(), shop));
    // Null keeps the default, and lists are united without duplicates: 1, 2 and 2, 3 give 1, 2, 3.
    EXPECT_EQ(shop.b, 2);
    EXPECT_EQ(shop.list, (std::vector<int>{1, 2, 3}));
    Native->TakeCalls();
    // A value that isn't a record is refused silently; a record with a field of the wrong type is
    // refused with a report.
    EXPECT_FALSE(Document->TryGetMergedValueWithoutInitializationCheck("number", Shop(), shop));
    EXPECT_EQ(Native->TakeReports().size(), 0u);
    EXPECT_FALSE(Document->TryGetMergedValueWithoutInitializationCheck("wrong", Shop(), shop));
    EXPECT_EQ(Native->TakeReports().size(), 1u);
}

TEST_F(Config, CanBeReplacedOnTheDevice) {
    PirkConfigResolver resolver;
    // Only an object can stand in for the config, so the array is refused.
    EXPECT_FALSE(resolver.SetCustom("[1]"));
    EXPECT_TRUE(resolver.SetCustom(R"({"pirk_enabled":"TRUE","a":3})"));
    Frame(4);
    Send(OfThisVersion(R"(,"a":1)"));
    EXPECT_EQ(Document->GetConfigValue("a", 0), 3);
    EXPECT_TRUE(WrappersPirkState::IsPirkEnable());
    auto bound = WrapperContext::GetInstance<IPirkConfigResolver>();
    // The received document is kept unchanged beside the custom one. Once that is removed, the
    // next document received counts again.
    EXPECT_EQ(bound->GetOriginal(), OfThisVersion(R"(,"a":1)"));
    EXPECT_TRUE(bound->SetCustom(std::nullopt));
    Send(R"({"a":1})");
    EXPECT_EQ(Document->GetConfigValue("a", 0), 1);
}

}  // namespace
}  // namespace vellicor::platform

/*
 * Checks the gates that keep an event of a sub-module locked until its banner has shown and enough
 * counts are reached. A configuration is a list of sets, which sub-modules take in the order in
 * which their banners show; from then on an event keeps its set. Sets come from a built-in file at
 * first and then from a download, which is kept for the next start. `StartModule` acts as a new
 * launch: it rewrites the built-in file and builds storage and controller again, while `Adapter`
 * keeps its counts.
 */
#include "engagement/gradual/GradualConditionsController.h"
#include "engagement/gradual/GradualConditionsSaveDataWrapper.h"
#include "engagement/gradual/GradualConditionsSettings.h"
#include "net/kiv/KivWriter.h"
#include "storage/local/LocalStorage.h"
#include "tests/net/brolt/BroltTest.h"

namespace vellicor::engagement {
namespace {

using storage::Bytes;
using storage::JexoSerializer;
using testing::ElementsAre;
using testing::IsEmpty;
using Sets = std::vector<GradualConditionsEventCondition>;

constexpr uint32_t Levels = 1, Days = 2, Hints = 3, Unknown = 99;

// Stands in for the game's counters. A count that was not set reads as 0, and every condition is
// known except `Unknown`.
struct Counts : IAdapterGradual {
    std::map<uint32_t, uint32_t> Values;

    // The assignment is evaluated before the call, so a listener that asks for the count already
    // gets the new one.
    void Set(uint32_t id, uint32_t count) { ConditionCountChanged(id, Values[id] = count); }
    bool IsConditionAvailable(uint32_t id) override { return id != Unknown; }
    uint32_t GetConditionCount(uint32_t id) override { return Values[id]; }
};

// One set with a single condition each for banner and unlocking: ByLevels(2, 20) shows its banner
// at 2 levels and opens at 20. The middle value is the number of conditions that must be reached,
// left at 0 here.
GradualConditionsEventCondition ByLevels(uint32_t banner, uint32_t unlock) {
    return {{{Levels, unlock}}, 0, {{Levels, banner}}};
}

std::string PackageOf(const Bytes& entry) {
    return std::string(TextOf(net::KivWriter().Add("gradual", entry).Add("extra", BytesOf("more")).Finish()));
}
std::string PackageOf(const Sets& sets) {
    return PackageOf(JexoSerializer::Serialize(GradualConditionsMasterConfig{sets}));
}

struct GradualConditionsTest : net::BroltTest {
    Sets BuiltIn = {ByLevels(1, 10), ByLevels(2, 20), ByLevels(3, 30)};
    std::shared_ptr<Counts> Adapter = std::make_shared<Counts>();
    std::shared_ptr<storage::LocalStorage> Storage;
    std::shared_ptr<GradualConditionsController> Gradual;

    // The controller holds plain pointers to the storage and to the resources and configuration of
    // the base, so it has to go first, then the storage, then the base.
    void Disconnect() override {
        Gradual = nullptr;
        Storage = nullptr;
        BroltTest::Disconnect();
    }
    void StartModule(bool isEnabledByDefault = true) {
        Restart();
        Begin();
        auto settings = std::make_shared<GradualConditionsSettings>();
        std::filesystem::create_directories(ApplicationUtils::PersistentDirectory());
        settings->DefaultConfigTextAsset = ApplicationUtils::PersistentDirectory() + "/built-in";
        WriteWholeFile(settings->DefaultConfigTextAsset, BytesOf(PackageOf(BuiltIn)));
        Storage = std::make_shared<storage::LocalStorage>(storage::LocalStorageConfig(), nullptr);
        Gradual = std::make_shared<GradualConditionsController>(GradualConditionsInitializationData{
            settings, Adapter, Storage.get(), Resources.get(), Config.get(), "gates", isEnabledByDefault});
        Gradual->Initialize();
    }

    // Asking is not a mere lookup: the first call for a pair registers the event and gives it a
    // set, so the order of calls matters. The result is not checked, so the module must be
    // switched on.
    IGradualPersonalController& Gate(uint32_t sub, uint32_t event = 1) {
        return *Gradual->TryGetGradualPersonalController(sub, event);
    }
    // Throws for an event without conditions, such as one that is open from the beginning.
    uint32_t Target(uint32_t sub, uint32_t event = 1) {
        return Gate(sub, event).GetCurrentConditions().at(0).TargetValue;
    }
    void Listen(uint32_t sub, const std::string& name) {
        Gate(sub).BannerShowConditionReached.AddCall(Adapter.get(), [=, this] { heard.push_back(name + " shows"); });
        Gate(sub).EventUnlockConditionsReached.AddCall(Adapter.get(), [=, this] { heard.push_back(name + " opens"); });
    }
    // Returns the reason and the texts of each failure that the module has reported.
    Texts Reports() {
        Texts reports;
        for (const JsonValue& event : TakeEvents("game_handled_exception")) {
            if (event["module"].To<std::string>() != "gradual-conditions") continue;
            reports.push_back(event["reason"].To<std::string>());
            // Either text may be absent. With a reason and one text the result reads like
            // "invalid_value: array is null or empty".
            for (const char* key : {"object", "message"}) {
                if (const JsonValue* text = event.Find(key)) reports.back() += ": " + text->To<std::string>();
            }
        }
        return reports;
    }
};

TEST_F(GradualConditionsTest, TheConfigurationIsTheseBytes) {
    // clang-format off
    const Bytes expected = {
        1,  1, 0, 1, 0,  19, 0, 0, 0,  20, 0,  39, 0, 0, 0,  24, 0, 0, 0,
        1, 1, 1, 209, 2,  2, 3, 1, 209, 8, 2, 205, 3, 8,  8, 2, 1, 205, 2, 205,
        1,  1, 0,  1, 0,  1, 0, 0, 0, 6, 0, 0, 0,  0, 0, 0, 0,  1, 0, 0, 0, 5, 0, 0, 0};
    // clang-format on
    EXPECT_EQ(JexoSerializer::Serialize(GradualConditionsMasterConfig{{ByLevels(5, 6)}}), expected);
}

TEST_F(GradualConditionsTest, SwitchedOffItAsksForNothingAndLocksNothing) {
    StartModule(false);
    TakeRequests();
    Seconds(1);
    // Switched off, there is no controller for an event, yet the event counts as unlocked, so
    // callers must not read a missing controller as a lock.
    EXPECT_FALSE(Gradual->TryGetGradualPersonalController(7, 1));
    EXPECT_TRUE(Gradual->IsEventUnlockConditionsReached(7, 1));
    EXPECT_THAT(Asked, IsEmpty());

    Config->Set("gradual_conditions_enabled", 1);
    Gradual->Initialize();
    EXPECT_FALSE(Gradual->IsEventUnlockConditionsReached(7, 1));
}

TEST_F(GradualConditionsTest, SubModulesTakeTheSetsInTheOrderInWhichTheirBannersShow) {
    StartModule();
    Listen(7, "A");
    Listen(8, "B");
    // Called for its effect alone: a second event of the same sub-module, which must share the
    // first set.
    Gate(7, 2);
    Adapter->Set(Levels, 1);
    EXPECT_THAT(Heard(0), ElementsAre("A shows")) << "B moves on to the second set and waits for its banner";
    EXPECT_TRUE(Gate(7, 2).IsBannerShowConditionReached());
    Adapter->Set(Levels, 12);
    EXPECT_THAT(Heard(0), ElementsAre("A opens", "B shows"));
    // Progress is capped at the target: with 12 levels B has 12 of 20, but A has 10 of 10.
    // Sub-modules 9 and 10 both get the third set, as the last one is repeated when the sets run
    // out.
    EXPECT_THAT(Gate(8).GetCurrentConditions(), ElementsAre(GradualConditionsProgress{Levels, 12, 20}));
    EXPECT_THAT(Gate(7).GetCurrentConditions(), ElementsAre(GradualConditionsProgress{Levels, 10, 10}));
    EXPECT_EQ(Target(9), 30u);
    EXPECT_EQ(Target(10), 30u);

    // The counts start again from 0, so what is open now comes from saved state. Sub-module 7 has
    // opened before, and its new event 5 needs no conditions at all.
    Adapter->Values.clear();
    BuiltIn = {ByLevels(1, 11), ByLevels(2, 22), ByLevels(3, 33), ByLevels(4, 44)};
    StartModule();
    EXPECT_TRUE(Gate(7, 5).IsEventUnlockConditionsReached());
    EXPECT_THAT(Gate(7, 5).GetCurrentConditions(), IsEmpty());
    EXPECT_EQ(Target(8), 20u) << "an event keeps its saved set";
    EXPECT_EQ(Target(8, 2), 22u) << "a new one gets the set of its sub-module";
    EXPECT_EQ(Target(11), 44u);
}

TEST_F(GradualConditionsTest, AnEventOpensOnceWhenEnoughConditionsAreReached) {
    BuiltIn = {{{{Levels, 5}, {Days, 2}, {Hints, 1}}, 2, {{Levels, 5}}}, {{{Days, 3}, {Days, 4}}, 2, {{Days, 1}}}};
    StartModule();
    Listen(7, "A");
    // Two of the three conditions are met here, which is enough, but the event waits for its
    // banner at level 5. Then both calls come in order, and level 6 repeats neither.
    Adapter->Set(Days, 2);
    Adapter->Set(Hints, 1);
    EXPECT_THAT(Heard(0), IsEmpty()) << "not before its banner";
    Adapter->Set(Levels, 5);
    Adapter->Set(Levels, 6);
    EXPECT_THAT(Heard(0), ElementsAre("A shows", "A opens"));

    // B's banner needs 1 day and 2 have passed, so it has shown before anyone listens. With 3 days
    // one of its two conditions is met, with 4 both.
    Listen(8, "B");
    Adapter->Set(Days, 3);
    EXPECT_THAT(Heard(0), IsEmpty());
    Adapter->Set(Days, 4);
    EXPECT_THAT(Heard(0), ElementsAre("B opens"));
}

TEST_F(GradualConditionsTest, ADownloadChangesOnlyEventsThatStillWaitAndIsThereAtTheNextStart) {
    Served["gates"] = PackageOf(Sets{ByLevels(1, 15), ByLevels(1, 25)});
    // At level 1 the banner of A shows with the built-in set, which fixes its target at 10. B
    // still waits for level 2, so the download can replace its set with (1, 25), whose banner
    // shows at once.
    Adapter->Set(Levels, 1);
    StartModule();
    Listen(7, "A");
    Listen(8, "B");
    EXPECT_THAT(Heard(), ElementsAre("B shows"));
    EXPECT_EQ(Target(7), 10u);
    EXPECT_EQ(Target(8), 25u);
    EXPECT_EQ(Gradual->TryGetBytesFromConfig("extra"), Bytes({'m', 'o', 'r', 'e'}));
    EXPECT_THAT(Reports(), IsEmpty());

    StartModule();
    // A third sub-module repeats the last of the two downloaded sets. The built-in file would have
    // given 30.
    EXPECT_EQ(Target(9), 25u);
}

TEST_F(GradualConditionsTest, ABrokenDownloadIsReportedAndChangesNothing) {
    // A set as an older writer, which knew no banners, would have written it.
    // clang-format off
    const Bytes withoutBanner = {
        1,  1, 0, 1, 0,  19, 0, 0, 0,  16, 0,  35, 0, 0, 0,  12, 0, 0, 0,
        1, 1, 1, 209, 2,  2, 1, 1, 209, 8,  8, 2, 1, 205, 2, 205,
        1,  1, 0,  1, 0,  1, 0, 0, 0, 6, 0, 0, 0};
    // clang-format on
    const std::pair<std::optional<std::string>, const char*> cases[] = {
        {std::nullopt, "download_error"},
        {std::string(TextOf(net::KivWriter().Add("other", BytesOf("x")).Finish())),
         "converting_exception: ResourceNotFound"},
        {PackageOf(Bytes(40, 2)), "converting_exception: [Serializer] Required version not equal to supported"},
        {PackageOf(Sets{}), "invalid_value: array is null or empty"},
        {PackageOf(Sets{{{}, 0, {{Levels, 1}}}}), "invalid_value: Conditions is null or empty"},
        {PackageOf(Sets{{{{Levels, 1}}, 2, {{Levels, 1}}}}), "invalid_value: Count is greater than the number"},
        {PackageOf(Sets{ByLevels(1, 1), ByLevels(1, 0)}), "invalid_value: Condition with id:'1' is zero"},
        {PackageOf(Sets{{{{Unknown, 1}}, 0, {{Levels, 1}}}}), "invalid_value: "},
        {PackageOf(withoutBanner), "invalid_value: BannerShowCondition is null"},
    };
    for (const auto& [package, report] : cases) {
        if (package) Served["gates"] = *package;
        StartModule();
        Seconds(1);
        EXPECT_THAT(Reports(), ElementsAre(testing::StartsWith(report)));
        // No level is counted, so the event still waits for its banner and would take over any
        // accepted set. A target of 10 therefore proves that the built-in sets stayed in use.
        EXPECT_EQ(Target(7), 10u) << report;
        // Drops the package of this case, so that the next start has to fetch its own.
        Resources->InvalidateResource("gates");
    }
}

TEST_F(GradualConditionsTest, AfterThreeMonthsAnEventIsForgottenButItsSubModuleKeepsItsSet) {
    Adapter->Set(Levels, 2);
    StartModule();
    Gate(7);
    Gate(8);
    BuiltIn = {ByLevels(1, 11), ByLevels(2, 22), ByLevels(3, 33)};
    // The days add up: after 85 the event still has its old target of 20, after 95 it is
    // forgotten. It then gets the new second set, 22; had its sub-module lost its place too, it
    // would begin with the first set, 11.
    for (auto [days, target] : {std::pair{85, 20u}, {10, 22u}}) {
        Frames(1, days * 24 * 3600.0);
        StartModule();
        EXPECT_EQ(Target(8), target);
    }
}

}  // namespace
}  // namespace vellicor::engagement

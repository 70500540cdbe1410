/*
 * Feeds the controller assignments as native messages and compares the events it raises. An event
 * for a single test is noted as "test=group", and the list of groups in use as "all:" followed by
 * the groups. Messages take effect while they are sent, so no frame is stepped.
 */
#include "core/json/LibraryJsonProvider.h"
#include "platform/ab/JexoAbController.h"
#include "platform/config/IConfigController.h"
#include "tests/platform/BridgeTest.h"

namespace vellicor::platform {
namespace {

// The gap makes the value of Blue differ from its position, so the group "3" can only match by
// value.
enum class ButtonColor { Red, Blue = 3 };

struct AbController : BridgeTest {
    std::shared_ptr<JexoAbController> Tests;
    std::vector<std::string> Events;

    void SetUp() override {
        BridgeTest::SetUp();
        Tests = std::make_shared<JexoAbController>();
        // The listeners are added before initialization so that no early event is missed.
        Tests->GroupUpdated.AddCall(Tests.get(), [this](const std::string& test, const std::string& group) {
            Events.push_back(test + "=" + group);
        });
        Tests->ActualGroupsUpdated.AddCall(Tests.get(), [this](const std::vector<std::string>& groups) {
            std::string all = "all:";
            for (const std::string& group : groups) all += " " + group;
            Events.push_back(all);
        });
        Tests->Initialize();
    }
    void TearDown() override {
        Tests.reset();
        BridgeTest::TearDown();
    }
    Calls After(const std::string& assignment) {
        Native->Send("EABTestUpdated", assignment);
        return std::exchange(Events, {});
    }
};

TEST_F(AbController, TellsWhatEachAssignmentChanges) {
    EXPECT_THROW(Tests->GetGroup("a"), JexoInitializationException);
    // An empty group is an assignment of its own, with an event, but is left out of the list.
    EXPECT_EQ(After(R"({"b":"x","a":"","c":"z"})"), (Calls{"b=x", "a=", "c=z", "all: x z"}));
    EXPECT_EQ(After(R"({"a":"","b":"x"})"), Calls{});
    // "c" is missing from this message and keeps its group "z"; "b" alone has changed. The broken
    // text after it changes nothing.
    EXPECT_EQ(After(R"({"b":"y"})"), (Calls{"b=y", "all: y z"}));
    EXPECT_EQ(After("{"), Calls{});
    EXPECT_EQ(Tests->GetGroup("c"), "z");
    std::string group = "old";
    EXPECT_TRUE(Tests->TryGetGroup("a", group));
    EXPECT_FALSE(Tests->TryGetGroup("d", group));
}

TEST_F(AbController, FirstAssignmentInitializesWhateverItHolds) {
    Native->TakeCalls();
    // Text that holds no assignments still completes initialization, with an empty list, and is
    // reported as a parse error.
    EXPECT_EQ(After("null"), Calls{"all:"});
    EXPECT_TRUE(Tests->IsInitialized());
    EXPECT_EQ(
        Native->TakeCalls(),
        Calls{R"(AnalyticsSendEvent(game_handled_exception|{"module":"wrapper","source":"[ab]","reason":"parse_error",)"
              R"("object":"abTestsJson","message":"null","version":"2.20.0"}))"});
}

TEST_F(AbController, ReadsGroupsAsTheMembersOfAnEnumeration) {
    After("{}");
    // Without a group the result is the member with value 0.
    EXPECT_EQ(Tests->GetGroup<ButtonColor>(), ButtonColor::Red);
    for (auto [group, color, found] : {std::tuple("Blue", ButtonColor::Blue, true),
                                       {"3", ButtonColor::Blue, true},
                                       {"blue", ButtonColor::Red, false}}) {
        After(std::string(R"({"ButtonColor":")") + group + "\"}");
        // Starts as Blue to show that a failed read overwrites it with Red. "blue" fails because
        // case counts.
        ButtonColor read = ButtonColor::Blue;
        EXPECT_EQ(Tests->TryGetGroup(read), found) << group;
        EXPECT_EQ(read, color) << group;
    }
}

TEST_F(AbController, ReadsWithTheJsonProviderThatItIsGiven) {
    // Drops the three characters "v2:", without which the message would not be JSON. The groups
    // arrive only if the controller reads through this provider.
    struct Unwrapping : LibraryJsonProvider {
        void Read(std::string_view json, void* value, const ValueType& type) const override {
            LibraryJsonProvider::Read(json.substr(3), value, type);
        }
    };
    Tests->SetJsonProvider(std::make_shared<Unwrapping>());
    EXPECT_EQ(After(R"(v2:{"a":"x"})"), (Calls{"a=x", "all: x"}));
}

}  // namespace
}  // namespace vellicor::platform

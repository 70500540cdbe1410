/*
 * Pins down the exact results of small helpers for dates, enumerations, colours, collections,
 * delayed actions, geometry and JSON. Most cases sit on a boundary: a value out of range, an empty
 * input, a tie or edges that just touch. The fixture supplies a running application whose log,
 * frames and scene nodes some helpers depend on. The date cases also rely on its local time being
 * two hours ahead of UTC.
 */
#include <list>
#include <map>

#include "core/di/AssetPathAttribute.h"
#include "core/extensions/CollectionExtensions.h"
#include "core/extensions/ColorExtensions.h"
#include "core/extensions/ComponentExtensions.h"
#include "core/extensions/DateTimeExtensions.h"
#include "core/extensions/EnumExtensions.h"
#include "core/extensions/ObjectExtensions.h"
#include "core/extensions/PlaceExtensions.h"
#include "core/json/JsonExtensions.h"
#include "engine/drawing/Sprite.h"
#include "tests/engine/AppTest.h"

namespace vellicor::core {
namespace {

struct ExtensionsTest : AppTest {};

TEST_F(ExtensionsTest, WritesDatesAsNumbers) {
    // The second date is a fallback that no valid case produces, so getting it back proves that
    // conversion failed.
    DateTime date(1999, 12, 31, 23, 59, 59, 999), none(5);
    // The digits are year, month, day, hour, minute and second in a row; the 999 milliseconds are
    // dropped.
    EXPECT_EQ(ToSecondsPrecision(date), 19991231235959);
    EXPECT_EQ(FromSecondsPrecision(19991231235959, none), DateTime(1999, 12, 31, 23, 59, 59));
    EXPECT_TRUE(logged.empty());
    // A thirteenth month, a negative number, zero and an overlong number each give the fallback
    // and leave one log entry.
    for (int64_t id : {19991331235959, int64_t{-1}, int64_t{0}, INT64_MAX})
        EXPECT_EQ(FromSecondsPrecision(id, none), none);
    EXPECT_EQ(logged.size(), 4u);

    EXPECT_EQ(ToUnixTimestamp(DateTime(1970, 1, 1, 0, 0, 1, 0, DateTimeKind::Local)), 1u);
    // One second before 1970 would be negative, so the unsigned form stops at zero. The 64-bit
    // form keeps such dates, as with the day before 1970 below.
    EXPECT_EQ(ToUnixTimestamp(DateTime(1969, 12, 31, 23, 59, 59)), 0u);
    EXPECT_EQ(ToUnixTimestamp64(FromUnixTimestamp64(-86400)), -86400);
    EXPECT_EQ(FromUnixTimestamp(UINT32_MAX), DateTime(2106, 2, 7, 6, 28, 15));
}

TEST_F(ExtensionsTest, WritesFileTimes) {
    ExpectLogged("not a valid file time");
    DateTime date(1601, 1, 1, 3), none(5);
    // File times count steps of 100 nanoseconds from the start of 1601: three hours are 10800
    // seconds, times ten million.
    EXPECT_EQ(ToFileTimeUtcString(date), "108000000000");
    // Read as local time, 03:00 is 01:00 in UTC, which leaves 3600 seconds. The Utc variant makes
    // the same shift only for a date marked as Local.
    EXPECT_EQ(ToFileTimeString(date), "36000000000");
    EXPECT_EQ(ToFileTimeUtcString(date.WithKind(DateTimeKind::Local)), "36000000000");
    EXPECT_EQ(FromFileTimeString("36000000000", none), date);
    EXPECT_EQ(GetDateTimeFromFileUtc("0", none), DateTime(1601, 1, 1));
    EXPECT_THROW(ToFileTimeUtcString(DateTime(1600, 12, 31)), std::out_of_range);
    // Text that is no number, or too large for 64 bits, gives the fallback silently. Only "-1", a
    // readable number that is no valid file time, is logged.
    for (const char* text : {"", "abc", "12x", "99999999999999999999"}) {
        EXPECT_EQ(GetDateTimeFromFileUtc(text, none), none);
        EXPECT_EQ(FromFileTimeString(text, none), none);
    }
    EXPECT_TRUE(logged.empty());
    EXPECT_EQ(GetDateTimeFromFileUtc("-1", none), none);
    EXPECT_EQ(logged.size(), 1u);
}

enum class Flags { None = 0, A = 1, B = 2, AB = 3, C = 4 };

TEST_F(ExtensionsTest, TreatsEnumerationsAsBits) {
    // One shared bit is enough: 5 and 6 have only 4 in common. Against None nothing can be shared,
    // so the answer is false.
    EXPECT_TRUE(HasFlag(static_cast<Flags>(5), static_cast<Flags>(6)));
    EXPECT_FALSE(HasFlag(Flags::AB, Flags::None));
    // All eight bits are set, but only four are looked at. Asking for more bits than the type has
    // is an error, as with 33 for an int.
    EXPECT_EQ(CountBits(uint8_t{255}, 4), 4);
    EXPECT_EQ(CountBits(int64_t{-1}, 64), 64);
    EXPECT_THROW(CountBits(1, 33), std::invalid_argument);
    std::vector<Flags> seen;
    DoForAllFlags(Flags::B, [&](Flags flag) { seen.push_back(flag); });
    // Visits the named values that contain B, which are 2 and 3.
    EXPECT_EQ(seen, (std::vector{Flags::B, Flags::AB}));
    EXPECT_EQ(ParseToEnum<Flags>("AB"), Flags::AB);
    EXPECT_THROW(ParseToEnum<Flags>("ab"), std::invalid_argument);
    Flags flag = Flags::C;
    // Unlike ParseToEnum this ignores case, and on failure it overwrites the variable with None
    // instead of leaving it.
    EXPECT_TRUE(TryParseToEnum("ab", flag));
    EXPECT_EQ(flag, Flags::AB);
    EXPECT_FALSE(TryParseToEnum("x", flag));
    EXPECT_EQ(flag, Flags::None);
}

TEST_F(ExtensionsTest, WritesColours) {
    // Half of 255 is 127.5, which rounds up to 128, or 80 in hexadecimal.
    EXPECT_EQ(ToStringHexRGBA({1, 0.5f, 0, 1}), "#FF8000FF");
    // Channels are not limited here: 2 becomes 510, written 1FE, and -1 is written as FFFFFFFF.
    // ToStringColorize below does limit them, to FF and 00.
    EXPECT_EQ(ToStringHexRGB({2, -1.0f / 255, 0, 1}), "#1FEFFFFFFFF00");
    EXPECT_EQ(ToStringColorize("x", Color{2, 0.5f, -1, 1}), "<color=#FF8000FF>x</color>");
    EXPECT_EQ(ToStringSized("x", 12.5f), "<size=12.5>x</size>");
    // Alpha is left alone, and results above 1 are kept.
    EXPECT_EQ(MultiplayRGB({1, 0.5f, 0, 0.5f}, 2), (Color{2, 1, 0, 0.5f}));
    EXPECT_EQ(SetRGB({1, 1, 1, 0.2f}, {0, 0.5f, 0, 1}), (Color{0, 0.5f, 0, 0.2f}));
}

TEST_F(ExtensionsTest, CopiesThroughJson) {
    std::map<std::string, std::vector<int>> value{{"a", {1, 2}}};
    EXPECT_EQ(CopyByJson(value), value);
    // Empty text gives the type's default value, while malformed text throws.
    EXPECT_EQ(ParseJson<int>(""), 0);
    EXPECT_THROW(ParseJson<int>("x"), JsonError);
}

TEST_F(ExtensionsTest, ChoosesFromCollections) {
    std::vector<std::pair<int, char>> items{{3, 'a'}, {7, 'b'}, {7, 'c'}, {1, 'd'}, {1, 'e'}};
    auto key = [](const auto& item) { return item.first; };
    // Two items share the largest key and two the smallest; the earlier one wins each time.
    EXPECT_EQ(MaxElement(items, key).second, 'b');
    EXPECT_EQ(MinElement(items, key).second, 'd');
    EXPECT_EQ(SelectByCondition(items, [](const auto&, const auto& x) { return x.second == 'c'; }).second, 'c');
    EXPECT_EQ(DistinctBy(std::list(items.begin(), items.end()), key).size(), 3u);
    // Comparisons with NaN are false, so a naive search could get stuck on it; the 2 after it must
    // still be found.
    std::vector<float> withNaN{1, std::numeric_limits<float>::quiet_NaN(), 2};
    EXPECT_EQ(MaxElement(withNaN, [](float x) { return x; }), 2);
    EXPECT_THROW(MaxElement(std::vector<int>(), [](int x) { return x; }), std::invalid_argument);
}

TEST_F(ExtensionsTest, EditsLists) {
    std::vector<int> list{1, 2, 3};
    EXPECT_FALSE(AddOnce(list, 2));
    EXPECT_TRUE(AddOnce(list, 4));
    EXPECT_FALSE(AddOnce(list, 5, [](int x) { return x < 4; }));
    std::vector<std::shared_ptr<int>> pointers;
    EXPECT_FALSE(AddOnce(pointers, nullptr));
    EXPECT_EQ(GetFirstAndRemove(list), 1);
    EXPECT_EQ(GetLastAndRemove(list), 4);
    // The 2 is an index, not a value: only two elements are left, so the fallback comes back and
    // the list stays whole.
    EXPECT_EQ(GetValueAndRemove(list, 2, -1), -1);
    EXPECT_EQ(list, (std::vector{2, 3}));
    std::vector<int> empty;
    // Without a fallback the result is the type's default, so the sum is 9 + 0 + 9.
    EXPECT_EQ(GetFirstAndRemove(empty, 9) + GetLastAndRemove(empty) + RandomElement(empty, 9), 18);
    EXPECT_EQ(RandomElementOf(list, [](int x) { return x > 2; }), 3);
    std::set<int> drawn;
    // With even draws from two elements, the chance that fifty of them miss one is 2 to the power
    // of -49.
    for (int i = 0; i < 50; ++i) drawn.insert(RandomElement(list));
    EXPECT_EQ(drawn.size(), 2u);
    EXPECT_EQ(SplitList(std::vector{1, 2, 3, 4, 5}, 2), (std::vector<std::vector<int>>{{1, 2}, {3, 4}, {5}}));
    EXPECT_THROW(SplitList(list, 0), std::invalid_argument);

    std::map<std::string, std::vector<int>> lists;
    AddSafelyToList(lists, "a", 1);
    EXPECT_FALSE(RemoveSafelyFromList(lists, "b", 1));
    EXPECT_TRUE(RemoveSafelyFromList(lists, "a", 1));
    EXPECT_FALSE(RemoveSafelyFromList(lists, "a", 1));
    EXPECT_TRUE(GetOrAddList(lists, "a").empty());
}

struct Actor : Component {
    std::string* Story = nullptr;
    static void Describe(auto& fields) { fields.template Class<Actor, Component>(); }
    // Marks the end of each frame's updates, so the story shows on which side of it an action ran.
    // Story must point to a string before the first frame.
    void OnLateUpdate() override { *Story += '|'; }
};

TEST_F(ExtensionsTest, InvokesActionsLater) {
    std::string story;
    auto* actor = Root()->AddChild("actor")->Add<Actor>();
    actor->Story = &story;
    auto tell = [&](char c) { return [&story, c] { story += c; }; };
    DelayFrames(actor, tell('0'), 0);
    DelayFrames(actor, tell('1'), 1);
    DelayFrames(actor, tell('2'), 2);
    DelayFrames(actor, nullptr, 0);
    InvokeAction(actor, tell('a'), -1);
    InvokeAction(actor, tell('b'), 0);
    InvokeAction(
        actor, [&](char c) { story += c; }, 0, false, 'c');
    InvokeAction(actor, tell('d'), 0.05f);
    InvokeAction(actor, nullptr, 0);
    // Zero frames and a negative delay run at once, while a delay of zero seconds waits for a
    // frame.
    EXPECT_EQ(story, "0a");
    // The times add up to 0.01, 0.02 and 0.06 seconds, so the action due after 0.05 runs in the
    // third frame.
    for (double seconds : {0.01, 0.01, 0.04}) Frame(seconds);
    EXPECT_EQ(story, "0ab|1c|2d|");
    InvokeAction(actor, tell('x'), 0.01f);
    // Deactivating the node drops its pending action, and its late update no longer adds a mark.
    actor->GetNode()->SetActive(false);
    Frame(1);
    EXPECT_EQ(story, "0ab|1c|2d|");

    auto* copy = GetInstanceSameParent(actor, true);
    // The copy is switched on although the original's node is inactive.
    EXPECT_TRUE(copy->GetNode()->Active());
    DestroyWithObject(copy);
    DestroyWithObject(nullptr);
    EXPECT_TRUE(copy->IsDestroyed());
}

TEST_F(ExtensionsTest, ComparesBoxesFromTheFront) {
    // Each box is a centre and half its size, so the first spans -1 to 1 and the second 3 to 5 in
    // x. The differing depths must not matter.
    Bounds box{{0, 0, 9}, {1, 1, 0}}, right{{4, 0, 0}, {1, 1, 0}};
    EXPECT_TRUE(ContainsXY(box, {1, -1, 50}));
    EXPECT_FALSE(ContainsXY(box, {1.01f, 0}));
    EXPECT_FALSE(IntersectsXY(box, right));
    // The offset moves the second box, which then spans 1 to 3 both ways and touches the other at
    // a corner; touching counts. With 2.1 it starts at 1.1 in y and misses.
    EXPECT_TRUE(IntersectsXY(right, box, {2, 2}));
    EXPECT_FALSE(IntersectsXY(right, box, {2, 2.1f}));
    // The gap between the boxes is 3 - 1 = 2, and a margin of 0.0085 is held back from it. The
    // opposite direction gives the same with the sign turned.
    EXPECT_NEAR(AllowableDistanceXY(right, box, {3, 0}, {1, 0}).x, 2 - 0.0085f, 1e-6);
    EXPECT_NEAR(AllowableDistanceXY(box, right, {-3, 0}, {-1, 0}).x, -2 + 0.0085f, 1e-6);
    // A move of 1 does not reach across the gap of 2, and the result is a zero vector. The slanted
    // direction below gives zero too.
    EXPECT_EQ(AllowableDistanceXY(right, box, {1, 0}, {1, 0}), Vec3());
    EXPECT_EQ(AllowableDistanceXY(right, box, {3, 0}, {0.7f, 0.7f}), Vec3());
    // A difference equal to the tolerance no longer counts as equal.
    EXPECT_FALSE(EqualsX({0, 0}, {0.5f, 0}, 0.5f));
    EXPECT_TRUE(EqualsXY({1, 1, 0}, {1, 1, 5}));

    Node* parent = Root()->AddChild("parent");
    parent->SetPosition({10, 0, 0});
    Node* node = parent->AddChild("child");
    SetPositionX(node, 3);
    AddPositionY(node, 2);
    FlipX(node);
    // The helpers set the position in the world: x is 3 despite the parent at 10. Flipping turns
    // the scale and moves nothing.
    EXPECT_EQ(node->WorldPosition(), Vec3(3, 2, 0));
    EXPECT_EQ(node->Scale(), Vec3(-1, 1, 1));
}

TEST(JsonExtensions, ASequenceBecomesABareArray) {
    EXPECT_EQ(ToEngineJson(std::list<int>{3, 1}), "[3,1]");
    EXPECT_EQ(ToEngineJson(std::list<int>{}), "[]");
    EXPECT_EQ(ToEngineJson(std::string("ab")), R"("ab")");
    EXPECT_EQ(ToEngineJson(std::map<std::string, int>{{"a", 1}}), R"({"a":1})");
}

TEST(AssetPathAttribute, TakesOnlyAssets) {
    EXPECT_NO_THROW(AssetPathAttribute{&ClassOf<Sprite>()});
    // A component class is no asset, so the attribute refuses it in the same way as a missing
    // class.
    EXPECT_THROW(AssetPathAttribute{&ClassOf<Component>()}, std::invalid_argument);
    EXPECT_THROW(AssetPathAttribute{nullptr}, std::invalid_argument);
}

}  // namespace
}  // namespace vellicor::core

/*
 * Checks the descriptions that classes give of their own fields through a static Describe
 * template, and the names found for enumeration members. ClassOf collects the fields, and a Field
 * then turns an object pointer into the place of its value, which its type reads, writes or fills.
 */
#include "engine/Describe.h"

#include <gtest/gtest.h>

namespace vellicor::engine {
namespace {

// The gaps in the values make sure that names are found by value and not by position.
enum class Fruit : uint8_t { Apple, Pear = 3, Plum = 20 };

struct Basket {
    virtual ~Basket() = default;
    int count = 1;
    static void Describe(auto& fields) {
        fields.template Class<Basket>();
        fields("count", &Basket::count, At(0));
    }
};

// Comes before Basket in Picnic, so the Basket part doesn't start where the Picnic does. Reaching
// count then needs an adjusted pointer; the plain one would hit this class.
struct Marker {
    virtual ~Marker() = default;
    long unused = 0;
};

struct Picnic : Marker, Basket {
    Fruit fruit = Fruit::Pear;
    std::vector<std::string> guests;
    std::map<int, float> prices;
    std::shared_ptr<Picnic> next;
    static void Describe(auto& fields) {
        fields.template Class<Picnic, Basket>();
        fields("fruit", &Picnic::fruit, At(1), Public);
        fields("guests", &Picnic::guests);
        fields("prices", &Picnic::prices);
        fields("next", &Picnic::next);
    }
};

TEST(Describe, ReachesFieldsThroughSeveralBasesByNameAlone) {
    const ClassInfo& info = ClassOf<Picnic>();
    EXPECT_EQ(info.name, "Picnic");
    // One inherited field and four of its own, with those of the base first.
    ASSERT_EQ(info.fields.size(), 5u);
    EXPECT_EQ(info.fields[0].name, "count");

    Picnic picnic;
    const Field* count = info.Find("count");
    count->type().WriteInteger(count->In(&picnic), -7);
    EXPECT_EQ(picnic.count, -7);
    EXPECT_EQ(count->type().ReadInteger(count->In(&picnic)), -7);

    const Field* next = info.Find("next");
    // make fills the shared pointer inside the picnic and returns the new object, which the picnic
    // then owns.
    auto* made = static_cast<Picnic*>(next->type().make(next->In(&picnic)));
    EXPECT_EQ(made, picnic.next.get());
    EXPECT_EQ(next->type().describedClass().type, info.type);
}

TEST(Describe, NamesEnumerationMembers) {
    EXPECT_EQ(EnumName(Fruit::Plum), "Plum");
    // A value without a member reads as its number.
    EXPECT_EQ(EnumName(static_cast<Fruit>(9)), "9");
    EXPECT_EQ(EnumValue<Fruit>("Pear"), Fruit::Pear);
    EXPECT_EQ(EnumValue<Fruit>("pear"), std::nullopt);
    EXPECT_EQ(EnumValues<Fruit>().size(), 3u);
}

}  // namespace
}  // namespace vellicor::engine

/*
 * Checks how registered objects become a tree of labelled values, first in the registry alone and
 * then on the debug page that draws it. Pantry is the sample object, with fields of many kinds and
 * a Describe that lists them. In the labels ⊞ marks a value that can be opened, ⊟ one that is open
 * and ⇢ a plain one. Values look at their object anew whenever they are asked for their name, so
 * the tests change or release the object and expect other labels.
 */
#include <map>
#include <optional>

#include "devtools/menu/pages/reflections/PirkReflection.h"
#include "tests/devtools/pages/PageTest.h"
#include "tests/engine/AppTest.h"

namespace vellicor::devtools {
namespace {

using testing::ElementsAre;

struct Pantry {
    enum class Season { Spring, Autumn };

    // Longer than a label allows: of its 20 characters the first 15 are kept, followed by three
    // dots. The ß takes two bytes in UTF-8, so a cut counted in bytes would end elsewhere.
    std::string Owner = "Großmutter Marigold!";
    Season Harvest = Season::Autumn;
    bool IsLocked = false;
    float Warmth = 4.5f;
    std::optional<int> Mice;
    // Three jars can be opened as rows, while 26 beans are expected to be refused as too long.
    std::vector<int> Jars{3, 1, 4}, Beans = std::vector<int>(26);
    std::map<std::string, int> Apples{{"red", 2}};
    std::shared_ptr<Pantry> Cellar;

    // Throws once the jars are eaten, and the label of the property must then say null.
    int FirstJar() const { return Jars.at(0); }
    void EatAll() { Jars = std::vector<int>(); }

    // The order of these calls is the order of the children, on which the indices in the first
    // test rely.
    static void Describe(auto& fields) {
        fields.template Class<Pantry>();
        fields("Owner", &Pantry::Owner);
        fields("Harvest", &Pantry::Harvest);
        fields("IsLocked", &Pantry::IsLocked);
        fields("Warmth", &Pantry::Warmth);
        fields("Mice", &Pantry::Mice);
        fields("Jars", &Pantry::Jars);
        fields("Beans", &Pantry::Beans);
        fields("Apples", &Pantry::Apples);
        fields("Cellar", &Pantry::Cellar);
    }
};

std::vector<std::string> LabelsOf(const std::vector<ReflectedValue>& values) {
    std::vector<std::string> labels;
    for (const ReflectedValue& value : values) labels.push_back(value.GetName());
    return labels;
}

using DebugReflection = AppTest;

TEST_F(DebugReflection, LabelsEachKindOfValueAndSurvivesItsEnd) {
    auto pantry = std::make_shared<Pantry>();
    pantry->Cellar = std::make_shared<Pantry>();
    const auto numbers = std::make_shared<std::vector<int>>(3);
    PirkReflection::AddProperty<Pantry>("FirstJar", &Pantry::FirstJar);
    PirkReflection::AddObject(pantry);
    PirkReflection::AddObject(numbers);
    // The same object a second time must not give a second entry.
    PirkReflection::AddObject(pantry);
    ASSERT_THAT(LabelsOf(PirkReflection::Objects()), ElementsAre("⊞ Pantry", "⊞ vector: count=3"));

    const std::vector<ReflectedValue> members = PirkReflection::Objects()[0].Children();
    ASSERT_THAT(LabelsOf(members),
                ElementsAre("⇢ Owner: Großmutter Mari...", "⇢ Harvest: Autumn", "⇢ IsLocked: False", "⇢ Warmth: 4.5",
                            "⇢ Mice: null", "⊞ Jars: count=3", "⇢ Beans: count=26 too long to draw",
                            "⊞ Apples: count=1", "⊞ Cellar", "⇢ FirstJar: 3"));
    // Index 5 is Jars, 7 is Apples and 8 is Cellar. The added property FirstJar comes after the
    // nine described fields, at 9.
    const std::vector<ReflectedValue> jars = members[5].Children();
    EXPECT_THAT(LabelsOf(jars), ElementsAre("⇢ 0: 3", "⇢ 1: 1", "⇢ 2: 4"));
    EXPECT_THAT(LabelsOf(members[7].Children()), ElementsAre("⇢ red: 2"));

    // The values fetched above stay in use, though the third jar they point to is gone.
    pantry->EatAll();
    EXPECT_EQ(jars[2].GetName(), "⇢ 2: null");
    EXPECT_EQ(members[9].GetName(), "⇢ FirstJar: null");
    // This was the last owner, so the registry must not keep objects alive by itself.
    pantry = nullptr;
    EXPECT_EQ(members[8].GetName(), "⇢ Cellar: null");
    EXPECT_THAT(LabelsOf(PirkReflection::Objects()), ElementsAre("⊞ vector: count=3"));
}

using DebugReflectionsPage = PageTest;

TEST_F(DebugReflectionsPage, FollowsTheRegistryOpensRowsAndRunsActions) {
    OpenPage("Reflections");
    EXPECT_TRUE(Shows("Empty."));
    const auto pantry = std::make_shared<Pantry>();
    pantry->Cellar = std::make_shared<Pantry>();
    PirkReflection::AddAction<Pantry>("EatAll", &Pantry::EatAll);
    PirkReflection::AddObject(pantry);
    Frame();
    EXPECT_FALSE(Shows("Empty."));

    Click("⊞ Pantry/Button");
    Click("⊞ Jars: count=3/Button");
    Keep("debug-reflections");
    EXPECT_FALSE(IsEnabled("⇢ 2: 4/Button"));
    // The row still carries its old label, under which the click finds it. Only then does it turn
    // to null.
    pantry->Cellar = nullptr;
    Click("⊞ Cellar/Button");
    EXPECT_TRUE(Shows("⇢ Cellar: null"));
    Click("=> EatAll()");
    EXPECT_TRUE(pantry->Jars.empty());
    Click("⊟ Pantry");
    EXPECT_FALSE(Shows("=> EatAll()"));

    PirkReflection::RemoveObject(pantry);
    Frame();
    EXPECT_TRUE(Shows("Empty."));
}

}  // namespace
}  // namespace vellicor::devtools

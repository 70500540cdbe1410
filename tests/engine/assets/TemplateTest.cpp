/*
 * Checks how templates written as XML become nodes with components: the values of fields,
 * references between nodes, nesting, rectangles, the messages about mistakes and the limits on
 * depth and size. The fixture registers its classes first; Author then adds a template to a
 * growing bundle and opens that anew, and Make instantiates a template from the newest one.
 * Messages gather in logged, which the tests compare with what they expect or want to find empty.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/ComponentRegistry.h"
#include "engine/assets/Template.h"
#include "tests/engine/AppTest.h"

namespace vellicor::engine {
namespace banners {
// Shares its short name with the Timer outside this namespace, so <Timer> is ambiguous and
// <banners.Timer> means this one.
struct Timer : Component {
    static void Describe(auto& fields) { fields.template Class<Timer, Component>(); }
};
}  // namespace banners
namespace {

// Merry is 5 though it is second in the list, so a reader that took a name's place for its value
// would be found out.
enum class Mood { Calm, Merry = 5 };

// A record and no component. Dancer holds steps by pointer, so that its list can mix them with the
// derived Jump.
struct Step : Object {
    float Time = 0;
    Ref<Node> Target;
    static void Describe(auto& fields) {
        fields.template Class<Step>();
        fields("time", &Step::Time);
        fields("target", &Step::Target);
    }
};
struct Jump : Step {
    int Height = 0;
    static void Describe(auto& fields) {
        fields.template Class<Jump, Step>();
        fields("height", &Jump::Height);
    }
};
// Has no base and is held by value; an attribute with a dot, such as space.left, sets one part of
// it and leaves the other at 0.
struct Padding {
    int Left = 0, Right = 0;
    static void Describe(auto& fields) {
        fields.template Class<Padding>();
        fields("left", &Padding::Left);
        fields("right", &Padding::Right);
    }
};
struct Timer : Component {
    static void Describe(auto& fields) { fields.template Class<Timer, Component>(); }
};
// Has fields of many kinds, so that one tag can try numbers, enums, records, lists, maps,
// references and other templates.
struct Dancer : Component {
    std::string Song = "none";
    Mood State = Mood::Calm;
    Color Dress;
    Padding Space;
    // One byte wide, which puts the 300 of a later test out of range.
    uint8_t Age = 0;
    float Height = 0;
    bool Alone = false;
    std::vector<Vec2> Places;
    std::vector<std::shared_ptr<Step>> Steps;
    std::map<std::string, Padding> Rooms;
    Ref<Dancer> Partner;
    Ref<Node> Stage;
    std::vector<Ref<Node>> Crowd;
    std::shared_ptr<Template> Prop;
    std::vector<std::shared_ptr<Template>> Wardrobe;
    static void Describe(auto& fields) {
        fields.template Class<Dancer, Component>();
        fields("song", &Dancer::Song);
        fields("state", &Dancer::State);
        fields("dress", &Dancer::Dress);
        fields("space", &Dancer::Space);
        fields("age", &Dancer::Age);
        fields("height", &Dancer::Height);
        fields("alone", &Dancer::Alone);
        fields("places", &Dancer::Places);
        fields("steps", &Dancer::Steps);
        fields("rooms", &Dancer::Rooms);
        fields("partner", &Dancer::Partner);
        fields("stage", &Dancer::Stage);
        fields("crowd", &Dancer::Crowd);
        fields("prop", &Dancer::Prop);
        fields("wardrobe", &Dancer::Wardrobe);
    }
};

struct TemplateTest : AppTest {
    BundleWriter writer;
    std::shared_ptr<Bundle> bundle;

    // The classes have to be registered before a template that names them is read, since an
    // unknown tag is logged and left out.
    void SetUp() override { app->GetAssets().Registry().Add<Dancer, Timer, banners::Timer, Step, Jump>(); }
    // The writer keeps what was added before, so each new bundle also holds the earlier templates.
    // A template may therefore name one that is authored after it, as long as Make comes after
    // both.
    void Author(const std::string& name, const std::string& text) {
        writer.Add("Template", name, name + ".xml", text);
        bundle = app->GetAssets().OpenBytes(writer.Finish(), "test");
    }
    Node* Make(const std::string& name) { return bundle->Get<Template>(name)->Instantiate(); }
    // Lets go of the bundle while the application whose assets opened it still exists.
    void TearDown() override {
        bundle.reset();
        app.reset();
    }
};

// The ball's Dancer refers to nodes that come later in the text, so references can only be settled
// once the whole tree is there. The map takes its keys in two ways: from the key attribute, as for
// hall, or from the tag, as for attic.
TEST_F(TemplateTest, ReadsFieldsOfEveryKind) {
    Author("ball", R"(<Node name="Ball">
        <Dancer song="waltz" state="Merry" dress="#FF0000" space.left="4" age="30" alone="true" places="1 2, 3 4"
                partner="#Guest" stage="#Floor/Stage" crowd="#Guest, #Stage" prop="hat">
            <steps><Step time="1" target="#Guest"/><Jump time="2" height="7"/></steps>
            <rooms><room key="hall" left="1"/><attic right="2"/></rooms>
        </Dancer>
        <Node name="Floor"><Node name="Stage" active="false"/></Node>
        <Node name="Guest"><Dancer partner="#."/><banners.Timer/></Node>
    </Node>)");
    Author("hat", "<Node/>");
    Node* ball = Make("ball");
    EXPECT_TRUE(logged.empty()) << logged.front().Text;
    auto* dancer = ball->Get<Dancer>();
    EXPECT_EQ(dancer->Song, "waltz");
    EXPECT_EQ(dancer->State, Mood::Merry);
    EXPECT_EQ(dancer->Dress, (Color{1, 0, 0, 1}));
    EXPECT_EQ(dancer->Space.Left, 4);
    EXPECT_EQ(dancer->Age, 30);
    EXPECT_TRUE(dancer->Alone);
    EXPECT_EQ(dancer->Places, (std::vector<Vec2>{{1, 2}, {3, 4}}));
    EXPECT_EQ(dancer->Rooms["attic"].Right, 2);
    EXPECT_EQ(dancer->Prop, bundle->Get<Template>("hat"));
    // References lead into the instance.
    Node* guest = ball->Find("Guest");
    EXPECT_EQ(dancer->Partner, guest->Get<Dancer>());
    EXPECT_EQ(dancer->Stage, ball->Find("Floor/Stage"));
    EXPECT_EQ(dancer->Crowd.at(0), guest);
    EXPECT_EQ(guest->Get<Dancer>()->Partner, guest->Get<Dancer>());
    EXPECT_FALSE(dancer->Stage->ActiveSelf());
    EXPECT_TRUE(guest->Get<banners::Timer>());
    // Records are of the class they name, and each instance has its own.
    ASSERT_EQ(dancer->Steps.size(), 2u);
    EXPECT_EQ(dynamic_cast<Jump&>(*dancer->Steps[1]).Height, 7);
    EXPECT_EQ(dancer->Steps[0]->Target, guest);
    // A second instance must have made its own Jump instead of sharing the first one's.
    EXPECT_NE(Make("ball")->Get<Dancer>()->Steps[1], dancer->Steps[1]);
}

// The second <steps> replaces the first and doesn't add to it, so two steps are left and not
// three. The reference of the dropped step must not turn up in the new list either: its last step
// names no target and has to stay without one.
TEST_F(TemplateTest, AFieldThatIsGivenTwiceIsAsItWasGivenLast) {
    Author("ball", R"(<Node><Dancer><steps><Step target="#."/></steps>
        <steps><Jump target="#."/><Step/></steps></Dancer></Node>)");
    Node* ball = Make("ball");
    const auto& steps = ball->Get<Dancer>()->Steps;
    ASSERT_EQ(steps.size(), 2u);
    EXPECT_EQ(steps[0]->Target, ball);
    EXPECT_FALSE(steps[1]->Target);
}

TEST_F(TemplateTest, AStarInAListStandsForAllAssetsThatMatch) {
    for (const char* name : {"winter/Hat", "summer/beach/Hat", "summer/Hats", "Hat", "shoes"}) Author(name, "<Node/>");
    Author("ball", R"(<Node><Dancer wardrobe="shoes, */Hat, spring/*, Hat*Hat"/></Node>)");
    std::string names;
    for (const auto& item : Make("ball")->Get<Dancer>()->Wardrobe) names += item->Name() + " ";
    EXPECT_EQ(names, "shoes summer/beach/Hat winter/Hat ");
    EXPECT_TRUE(logged.empty());
}

// The parent reaches from -100 to 100 and from -50 to 50. At the right bottom with a margin of 8,
// a 40 by 20 node ends at 92 and so begins at 52, and its lower edge is at -42. Four margins are
// left, top, right and bottom: 1 2 3 4 leaves a width of 200 - 4 = 196 and a height of 100 - 6 =
// 94, from -99 and -46.
TEST_F(TemplateTest, PlacesRectangles) {
    struct Case {
        // The area is x, y, width and height, where x and y are the lower left corner.
        const char *attributes, *area;
    };
    // Inside a parent of 200 by 100 whose origin is its middle.
    const Case cases[] = {
        {"size='40 20'", "-20 -10 40 20"},
        {"anchor='top' size='40 20' position='0 -5'", "-20 25 40 20"},
        {"anchor='right bottom' size='40 20' margin='8'", "52 -42 40 20"},
        {"anchor='stretch'", "-100 -50 200 100"},
        {"anchor='stretch' margin='10 20'", "-90 -30 180 60"},
        {"anchor='stretch' margin='1 2 3 4'", "-99 -46 196 94"},
        {"anchor='stretch top' height='30' margin='10'", "-90 10 180 30"},
        {"anchor='left stretch' width='30'", "-100 -50 30 100"},
        {"anchor='0.25 0.5' size='10'", "-55 -5 10 10"},
        {"anchor='0 0 0.5 1'", "-100 -50 100 100"},
        {"anchor='left' pivot='0.5 0.5' size='10'", "-105 -5 10 10"},
    };
    std::string text = "<Node size='200 100'>";
    for (const Case& c : cases) text += "<Node " + std::string(c.attributes) + "/>";
    // The last node covers 60 to 100 and 30 to 50, in the upper right corner, so its child's
    // middle has to be at 80, 40.
    Author("places", text +
                         "<Node rectangle='false' position='3 4'><Node/></Node>"
                         "<Node anchor='right top' size='40 20'><Node size='10'/></Node></Node>");
    Node* places = Make("places");
    int index = 0;
    for (const Case& c : cases) {
        Area area = places->Child(index)->GetRectangle()->WorldBounds();
        const float numbers[] = {area.x, area.y, area.width, area.height};
        EXPECT_EQ(PrintNumbers(numbers, 4), c.area) << c.attributes;
        ++index;
    }
    Node* plain = places->Child(index);
    // Without a rectangle a node has a plain position, and the child inside it gets no rectangle
    // either.
    EXPECT_EQ(plain->GetRectangle(), nullptr);
    EXPECT_EQ(plain->Child(0)->GetRectangle(), nullptr);
    EXPECT_EQ(plain->Position(), (Vec3{3, 4, 0}));
    // In the middle of a parent whose pivot is a corner.
    EXPECT_EQ(places->Child(index + 1)->Child(0)->GetRectangle()->WorldBounds().Center(), (Vec2{80, 40}));
    EXPECT_TRUE(logged.empty());
}

// Tags inside a node with a template change what the template brings: a component of the same
// class or a child of the same name is altered in place, and the rest is added. So Ok keeps one
// Dancer, with the window's song and the button's age of 3, and has two children, Label and Badge.
TEST_F(TemplateTest, NestsOthersWithChanges) {
    Author("button", R"(<Node size="80 40"><Dancer song="click" age="3"/>
        <Node name="Label" position="1 2"><Dancer song="label" partner="#."/></Node></Node>)");
    Author("window", R"(<Node>
        <Node name="Ok" template="button" position="5 6">
            <Dancer song="ok"/>
            <Node name="Label"><Dancer age="9"/><banners.Timer/></Node>
            <Node name="Badge"/>
        </Node>
        <Node name="Plain" template="button"/>
    </Node>)");
    Node* window = Make("window");
    EXPECT_TRUE(logged.empty());
    Node *ok = window->Find("Ok"), *label = ok->Find("Label");
    EXPECT_EQ(ok->GetRectangle()->Size(), (Vec2{80, 40}));
    EXPECT_EQ(ok->GetAll<Dancer>().size(), 1u);
    EXPECT_EQ(ok->Get<Dancer>()->Song + "/" + std::to_string(ok->Get<Dancer>()->Age), "ok/3");
    EXPECT_EQ(label->Get<Dancer>()->Song + "/" + std::to_string(label->Get<Dancer>()->Age), "label/9");
    // The button's own reference still leads to the label of this instance.
    EXPECT_EQ(label->Get<Dancer>()->Partner, label->Get<Dancer>());
    EXPECT_TRUE(label->Get<banners::Timer>());
    EXPECT_EQ(ok->ChildCount(), 2);
    // What was changed for Ok must not show in another use of the same button.
    EXPECT_EQ(window->Find("Plain")->Get<Dancer>()->Song, "click");
}

TEST_F(TemplateTest, NodesThatAreNestedTooDeeplyAreReportedAndLeftOut) {
    ExpectLogged("nested too deeply");
    std::string begin, end;
    // There are as many closing tags as opening ones, so the depth is the only thing wrong with
    // the text.
    for (int i = 0; i < 20'000; ++i) begin += "<Node>", end += "</Node>";
    Author("deep", begin + end);
    EXPECT_EQ(Make("deep")->ChildCount(), 1);
}

// A forged bundle of a few kilobytes must not fill the memory, nor the stack.
TEST_F(TemplateTest, TemplatesThatMultiplyOneAnotherAreRefused) {
    AllowLogged("");
    // Makes templates 0 to length, each of which nests the one before it as often as copies says.
    // The text grows evenly with the length, while what it unfolds to grows as a power of copies.
    const auto chain = [&](int length, int copies) -> std::shared_ptr<AssetSource> {
        BundleWriter forged;
        forged.Add("Template", "0", "", "<Node name='" + std::string(1000, 'x') + "'/>");
        for (int i = 1; i <= length; ++i) {
            std::string text;
            for (int copy = 0; copy < copies; ++copy) text += fmt::format("<Node template='{}'/>", i - 1);
            forged.Add("Template", std::to_string(i), "", "<Node>" + text + "</Node>");
        }
        return app->GetAssets().OpenBytes(forged.Finish(), "forged");
    };
    const auto doubled = chain(14, 2);
    // Template 14 would hold 2 to the 14th, or 16,384, copies of template 0, whose name alone has
    // 1000 letters: some 16 million bytes. Template 8 holds only 256 of them.
    EXPECT_EQ(doubled->Find<Template>("14"), nullptr);
    EXPECT_NE(doubled->Find<Template>("8"), nullptr);  // the others can still be had
    // With one copy each nothing multiplies, but the nesting is 1000 deep. It is enough that the
    // call returns, whatever it finds.
    chain(1000, 1)->Find<Template>("1000");
}

TEST_F(TemplateTest, SaysWhereAMistakeIs) {
    ExpectLogged("wrong.xml:");
    ExpectLogged("'itself' contains itself");
    Author("wrong", R"(<Node>
        <Dancr/>
        <Timer/>
        <Dancer sung="x"/>
        <Dancer state="Angry"/>
        <Dancer age="300"/>
        <Dancer partner="#Nobody"/>
        <Dancer prop="missing"/>
        <Node colour="red"/>
        <Step/>
        <Dancer dress="0 1 nan"/>
        <Dancer height="inf"/>
        <Dancer height="1e99"/>
    </Node>)");
    Node* wrong = Make("wrong");  // it shows all the same
    // A bad field doesn't cost its component: all eight <Dancer> tags give one, while <Dancr>,
    // <Timer> and <Step> give none.
    EXPECT_EQ(wrong->GetAll<Dancer>().size(), 8u);
    const char* expected[] = {":2: nothing is called <Dancr>",
                              ":3: several are called <Timer>",
                              ":9: a node has no attribute 'colour'",
                              ":10: <Step> is no component",
                              ":4: Dancer has no field 'sung'",
                              ":5: state=\"Angry\": expected one of Calm, Merry",
                              ":6: age=\"300\"",
                              ":7: #Nobody: there is no such node",
                              ":8: prop=\"missing\": no Template is called 'missing'",
                              ":11: dress=\"0 1 nan\": can't be read",
                              ":12: height=\"inf\": expected a number",
                              ":13: height=\"1e99\": expected a number"};
    // Must hold before the loop, which uses the places in logged to look into expected.
    ASSERT_EQ(logged.size(), std::size(expected));
    for (size_t i = 0; i < logged.size(); ++i)
        EXPECT_TRUE(logged[i].Text.starts_with(std::string("wrong.xml") + expected[i])) << logged[i].Text;
    Author("itself", "<Node><Node template='itself'/></Node>");
    Make("itself");
    EXPECT_NE(logged.back().Text.find("contains itself"), std::string::npos);
}

// The offset of 3 to the right is turned by the tree's 90 degrees and points up, which leads from
// 10, 0 to 10, 3. Had the tree's scale of 2 counted too, it would be 10, 6.
TEST_F(TemplateTest, HoldsNodesToOthers) {
    Author("bird", R"(<Node rectangle="false"><Node name="Tree" position="10 0" rotation="90" scale="2"/>
        <Node name="Bird" position="1 1"><ParentConstraint sources="#Tree" translationOffsets="3 0 0"/></Node></Node>)");
    Node* bird = Make("bird")->Find("Bird");
    // The constraint needs a frame to move the bird.
    app->Frame();
    EXPECT_TRUE(Approximately(bird->WorldPosition(), {10, 3, 0}));  // turned, but not stretched
    EXPECT_NEAR(bird->Euler().z, 90, 0.01f);
}

// A component can be asked for by the name of its template. The ambiguous <Timer> is logged and
// left out, so there is no banners::Timer to be had and Get throws.
TEST_F(TemplateTest, GivesComponentsOfNamedTemplates) {
    ExpectLogged("several are called <Timer>");
    Author("dancer", "<Node><Node><Timer/></Node><Dancer song='polka'/></Node>");
    EXPECT_EQ(bundle->Get<Dancer>("dancer")->Song, "polka");
    EXPECT_EQ(bundle->Names<Dancer>().size(), 1u);
    EXPECT_EQ(bundle->Get<Template>("dancer")->Instantiate<Dancer>()->Song, "polka");
    EXPECT_THROW(bundle->Get<banners::Timer>("dancer"), AssetError);
    EXPECT_EQ(bundle->Get<Template>("dancer")->InstantiateAt({1, 2, 3})->WorldPosition(), (Vec3{1, 2, 3}));
}

}  // namespace
}  // namespace vellicor::engine

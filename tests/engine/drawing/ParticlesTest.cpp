/*
 * Runs a particle system in fixed steps of time and checks how many particles live, where they are
 * and when the system ends. SetUp builds the system on an inactive node, so a test can change its
 * settings before Begin switches the node on and the system starts. Pass then moves time on in
 * frames of 0.05 seconds, and results are read from Count or from a picture. The last test needs
 * no scene and checks the text forms of values and gradients.
 */
#include "engine/drawing/Particles.h"
#include "tests/engine/drawing/DrawingScene.h"

namespace vellicor::engine {
namespace {

struct ParticlesTest : DrawingScene {
    Particles* system = nullptr;

    void SetUp() override {
        DrawingScene::SetUp();
        Node* node = root->AddChild("Effect");
        node->SetActive(false);
        system = node->Add<Particles>();
        system->Sprites = {OneColor(Red, 10, 10)};
        // With speed, rate and radius at zero nothing is born and nothing moves unless a test asks
        // for it, so counts and places can be foretold exactly.
        system->StartSpeed = 0;
        system->RateOverTime = 0;
        system->ShapeRadius = 0;
        system->Lifetime = 1;
    }
    void Begin() { system->GetNode()->SetActive(true); }
    void Pass(float seconds) {
        // Subtracting 0.05 again and again leaves a rounding rest; the limit of 0.001 keeps that
        // rest from costing an extra frame.
        for (; seconds > 0.001f; seconds -= 0.05f) Frame(0.05);
    }
};

TEST_F(ParticlesTest, AreBornByRateBurstAndDistance) {
    system->RateOverTime = 20;
    system->Bursts = {{.Time = 0.5f, .Count = 7, .Cycles = 2, .Interval = 0.2f}};
    system->Lifetime = 10;
    system->Duration = 1;
    system->Loops = false;
    Begin();
    Pass(0.45f);
    EXPECT_NEAR(system->Count(), 9, 1);
    Pass(0.1f);
    // 0.55 seconds at 20 a second give 11, and the first burst adds 7.
    EXPECT_NEAR(system->Count(), 18, 1);
    Pass(1.5f);
    // The rate stops after the duration of 1 second with 20 born; the bursts at 0.5 and 0.7 add
    // 14. A lifetime of 10 keeps them all.
    EXPECT_NEAR(system->Count(), 34, 1);
    EXPECT_TRUE(system->IsPlaying());  // until the last one has gone

    system->StopAndClear();
    system->RateOverTime = 0;
    system->Bursts.clear();
    system->RateOverDistance = 3;
    system->Loops = true;
    system->Play();
    Pass(0.1f);
    EXPECT_EQ(system->Count(), 0);
    system->GetNode()->SetPosition({4, 0, 0});
    Pass(0.05f);
    // 4 units travelled at 3 a unit.
    EXPECT_EQ(system->Count(), 12);

    system->Loops = false;
    Pass(1);
    system->GetNode()->SetPosition({0, 0, 0});
    Pass(0.05f);
    EXPECT_EQ(system->Count(), 12);  // its time is over
}

TEST_F(ParticlesTest, AForceFieldPushesWithinItsRadiusWhileItIsActive) {
    const struct {
        const char* Case;
        std::function<void(ParticleForceField&)> Set;
        Vec2 Place;  // where the particle is after half a second; it starts at (2, 0), at rest
    } cases[] = {
        {"pull", [](auto& field) { field.Pull = 8; }, {0.9f, 0}},
        {"swirl", [](auto& field) { field.Swirl = 8; }, {1.9f, 1.1f}},
        {"wind against drag",
         [](auto& field) {
             field.Direction = {0, -16}, field.Drag = 8;
         },
         {2, -0.65f}},
        {"too far", [](auto& field) { field.Pull = 8, field.Radius = 1.5f; }, {2, 0}},
        {"switched off", [](auto& field) { field.Pull = 8, field.SetEnabled(false); }, {2, 0}},
        {"mirrored and doubled",
         [](auto& field) {
             // The node's scale counts for both: the radius grows to 3 and reaches the particle,
             // and the push becomes -16, which carries it 2.2 to the left.
             field.Direction = {8, 0}, field.Radius = 1.5f, field.GetNode()->SetScale({-2, 2, 1});
         },
         {-0.2f, 0}},
    };
    // 8 pixels across, so a particle may miss the expected place by up to 4 pixels.
    system->StartSize = 0.4f;
    system->GetNode()->SetPosition({2, 0, 0});
    Begin();
    for (const auto& [name, set, place] : cases) {
        auto* field = root->AddChild("Field")->Add<ParticleForceField>();
        field->Radius = 5;
        set(*field);
        // Replaces the list, so fields of earlier cases no longer act though their nodes are still
        // there.
        system->ForceFields = {field};
        system->Clear();
        system->Play();
        system->Emit(1);
        Pass(0.5f);
        system->Pause();
        EXPECT_TRUE(Shows(Shot(), Width / 2 + RoundToInt(place.x * 20), Height / 2 - RoundToInt(place.y * 20), Red))
            << name;
    }
}

TEST_F(ParticlesTest, FlyFadeAndEnd) {
    system->Bursts = {{.Count = 1}};
    system->Loops = false;
    system->Duration = 0.2f;
    system->StartSize = 2;
    system->VelocityX = 4;
    system->ColorOverLife = ColorGradient({{0, White}, {0.9f, White}, {0.95f, Clear}});
    system->End = ParticlesEnd::Disable;
    Begin();
    Pass(0.55f);
    // Two units wide, and two right of the middle: 20 pixels each.
    tests::Picture picture = Shot();
    EXPECT_TRUE(Shows(picture, 190, 100, Red));
    EXPECT_TRUE(Shows(picture, 150, 100, White));
    system->Pause();
    // Longer than the particle has left to live: while paused it must not age.
    Pass(1);
    EXPECT_EQ(system->Count(), 1);
    EXPECT_TRUE(system->IsPaused());
    system->Play();
    Pass(0.6f);
    EXPECT_EQ(system->Count(), 0);
    EXPECT_FALSE(system->IsAlive());
    // The duration ended long ago, but the node is switched off only once the last particle has
    // gone.
    EXPECT_FALSE(system->GetNode()->ActiveSelf());

    // One that was switched off on the way waits, when it is back, until it is played.
    system->GetNode()->SetActive(true);
    system->Play();
    Pass(0.1f);
    // Coming back without being played, the system has no particles; that must not count as an
    // end, which would switch the node off again.
    system->PlaysAtOnce = false;
    system->GetNode()->SetActive(false);
    system->GetNode()->SetActive(true);
    Pass(0.1f);
    EXPECT_TRUE(system->GetNode()->ActiveSelf());
}

TEST_F(ParticlesTest, StayInTheWorldOrMoveWithTheirNode) {
    for (bool inWorld : {false, true}) {
        system->InWorldSpace = inWorld;
        system->GetNode()->SetPosition({0, 0, 0});
        // Switching off and on restarts the system, since the second round expects no red where
        // the first one had it.
        system->GetNode()->SetActive(false);
        Begin();
        system->Emit(1);
        system->Emit({.Position = {0, 3, 0}, .Colour = {0, 0, 0, 1}, .Size = 1});
        // 5 units are 100 pixels: particles that follow the node move to column 250, those in the
        // world stay at 150.
        system->GetNode()->SetPosition({5, 0, 0});
        tests::Picture picture = Shot();
        EXPECT_EQ(Shows(picture, 150, 100, Red), inWorld);
        EXPECT_EQ(Shows(picture, 250, 100, Red), !inWorld);
        EXPECT_EQ(Shows(picture, inWorld ? 150 : 250, 40, Black), true);
    }
}

TEST_F(ParticlesTest, ValuesFollowConstantsAndCurves) {
    struct Case {
        const char* text;
        float time, random, value;
    };
    // A range picks by the random number: 1 + 0.25 * (3 - 1) = 1.5. Between two curves, here flat
    // at 0 and 2, a random 0.5 gives 1.
    for (const Case& one : {Case{"2", 0.3f, 0.9f, 2}, Case{"1..3", 0.5f, 0.25f, 1.5f}, Case{"0 0; 1 4", 1, 0.5f, 4},
                            Case{"0 0; 1 0 .. 0 2; 1 2", 0.5f, 0.5f, 1}}) {
        ParticleValue value;
        ASSERT_TRUE(TextForm<ParticleValue>::Parse(one.text, value)) << one.text;
        EXPECT_FLOAT_EQ(value.At(one.time, one.random), one.value) << one.text;
        ParticleValue again;
        ASSERT_TRUE(TextForm<ParticleValue>::Parse(TextForm<ParticleValue>::Print(value), again));
        EXPECT_EQ(value, again) << one.text;
    }
    ParticleValue none;
    EXPECT_FALSE(TextForm<ParticleValue>::Parse("much", none));
    ColorGradient gradient;
    ASSERT_TRUE(TextForm<ColorGradient>::Parse("0 #FF0000, 1 #0000FF00", gradient));
    // Six digits mean opaque and the last two of eight are the alpha, so colour and alpha both
    // meet halfway.
    EXPECT_EQ(gradient.At(0.5f), (Color{0.5f, 0, 0.5f, 0.5f}));
}

}  // namespace
}  // namespace vellicor::engine

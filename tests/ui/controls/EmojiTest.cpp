/*
 * Emoji faces and the reactions that wrap them are played on a test screen, and their lengths,
 * poses and leftovers are compared with fixed numbers. Faces come straight from the emoji list in
 * the settings, by id, while reactions come from a template and make their own face when
 * initialized. Positions are read before a play and compared after it, so most expectations are
 * offsets from the starting pose.
 */
#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "tests/ui/controls/KitFixture.h"
#include "ui/controls/UiElementsController.h"
#include "ui/controls/emoji/JexoEmojiElementBase.h"
#include "ui/effects/ParticleSystemScaleSetter.h"

namespace vellicor::ui {
namespace {

struct EmojiTest : KitFixture {
    JexoEmojiAnimationBase* Face(int id) {
        auto& emojis = *ProjectContext::GetInstance<UiElementsController>()->Settings->Emojis;
        return FindEmoji(emojis, id)->Instantiate<JexoEmojiAnimationBase>(screen);
    }
    static Vec2 PlaceOf(const Component* face, const char* part) {
        return face->GetNode()->Find(part)->GetRectangle()->AnchoredPosition();
    }
    // Every part's place, turn and scale, to a tenth of a point.
    static std::vector<long> PoseOf(const Component* face) {
        // Corners are taken in the face's own space, so moving, turning or scaling a part changes
        // the list, while moving the whole face doesn't.
        std::vector<long> pose;
        for (Rectangle* part : face->GetNode()->GetAllInChildren<Rectangle>(true)) {
            for (Vec3 corner : part->WorldCorners()) {
                Vec3 place = face->GetNode()->ToLocal(corner);
                // The small shift keeps values away from the rounding border. A corner at 2.05
                // would give 20.5, which float noise could turn into 20 or 21, but 20.623 gives 21
                // either way.
                pose.insert(pose.end(), {std::lround(place.x * 10 + 0.123f), std::lround(place.y * 10 + 0.123f)});
            }
        }
        return pose;
    }
};

TEST_F(EmojiTest, EveryFacePlaysForItsTimeAndSomeEndWhereTheyBegan) {
    // Seconds for ids 1 to 16, so the entry for an id is at id - 1.
    const float lengths[] = {1.2f, 1.05f, 1.3f,  1.4f, 1.5f, 1.4f, 1.2f,  1.5f,
                             1.2f, 1.8f,  1.75f, 1.5f, 1.9f, 1.8f, 2.49f, 1.6f};
    for (int id = 1; id <= 16; ++id) {
        SCOPED_TRACE(id);
        JexoEmojiAnimationBase* face = Face(id);
        std::vector<long> before = PoseOf(face);
        // The pose has to be saved before the play, since the restore at the end of the loop
        // returns to it.
        face->SaveInitialState();
        int completions = 0;
        EXPECT_NEAR(face->PlayAnimation([&] { ++completions; })->Duration(), lengths[id - 1], 1e-4);
        // No frame has passed, so stopping is what carries the face to its end pose and runs the
        // completion.
        face->StopAllAnimations();
        EXPECT_EQ(completions, 1);
        // Compares two truths, so it fails both when a listed face ends elsewhere and when an
        // unlisted one comes back to its start.
        EXPECT_EQ(PoseOf(face) == before, std::ranges::count(std::array{1, 2, 3, 6, 7, 9}, id) == 1);
        face->RestoreInitialState();
        EXPECT_EQ(PoseOf(face), before);
    }
}

TEST_F(EmojiTest, MovesCountFromThePoseSpinFullyAndDontAddUpOverPasses) {
    JexoEmojiAnimationBase *amazed = Face(8), *starry = Face(7), *crying = Face(14), *polite = Face(5);
    Vec2 brow = PlaceOf(amazed, "LeftEyebrow"), tear = PlaceOf(crying, "LeftTear");
    for (auto* face : {amazed, starry, crying, polite}) face->PlayAnimation();
    // The hand is made invisible by the start of the play itself, before any frame.
    EXPECT_EQ(amazed->GetNode()->Find("Hand")->Get<Graphic>()->Alpha(), 0);
    player.Seconds(0.5);
    // The remainder brings the angle into -180 to 180, so 350 degrees counts as 10 away from
    // upright and not as 350.
    EXPECT_GT(std::abs(std::remainder(starry->GetNode()->Find("LeftStar")->Euler().z, 360.f)), 30);
    EXPECT_FALSE(polite->GetNode()->Find("OkHand")->Active());
    player.Seconds(1.5);
    // Two seconds are past both plays, 1.5 s for face 8 and 1.8 s for face 14. If a pass added its
    // move to that of the pass before, the brow would be further than 4 from its start.
    EXPECT_NEAR(PlaceOf(amazed, "LeftEyebrow").y, brow.y + 4, 1e-3);
    EXPECT_NEAR(PlaceOf(crying, "LeftTear").y, tear.y - 27.6f, 1e-3);
    EXPECT_TRUE(polite->GetNode()->Find("OkHand")->Active());
    EXPECT_FALSE(polite->GetNode()->Find("Hand")->Active());
}

TEST_F(EmojiTest, AReactionFitsItsCaptionsIntoItsArea) {
    auto* reaction = Make<JexoEmojiElementBase>("emoji/reaction");
    reaction->Initialize({.EmojiId = 1, .Text = "Hi", .EmojiAreaSize = {300, 500}, .FitEmojiHeightInAreaSize = true});
    EXPECT_FLOAT_EQ(reaction->Text.Bubble->Size().x, reaction->Text.Label->PreferredWidth() + 42);
    EXPECT_EQ(reaction->GetRectangle()->Size().y, reaction->TextTopOffset + 54);
    EXPECT_EQ(reaction->GetNode()->Scale().x, 1);
    // Watches the face across the next calls: the same id keeps this very instance, and an id that
    // can't be found lets it go.
    Ref<JexoEmojiAnimationBase> first = reaction->EmojiInstance();
    reaction->Initialize({.EmojiId = 1, .Text = "A fine picture", .EmojiAreaSize = {300, 500}});
    EXPECT_FLOAT_EQ(reaction->Text.Bubble->Size().x, reaction->Text.Label->PreferredWidth() + 40);

    const char* praise = "What a wonderful picture you have put together there";
    reaction->Initialize({1, praise, "More", {300, 100}, false, true});
    EXPECT_EQ(reaction->EmojiInstance(), first.Get());
    // The long text may not widen its bubble beyond the area less 48, so it has to wrap, and the
    // bubble's height must follow the label.
    EXPECT_LE(reaction->Text.Bubble->Size().x, 300 - 48);
    EXPECT_GE(reaction->Text.Bubble->Size().y, reaction->Text.Label->PreferredHeight() + 20);
    // The content is higher than 100, so the whole reaction is scaled down until its height times
    // its scale is 100.
    EXPECT_FLOAT_EQ(reaction->GetRectangle()->Size().y * reaction->GetNode()->Scale().y, 100);

    // No emoji has the id 99. The bubbles stay hidden as well, even though a SubText is given.
    reaction->Initialize({.EmojiId = 99, .SubText = "More"});
    EXPECT_FALSE(first || reaction->EmojiInstance());
    EXPECT_FALSE(reaction->Text.Bubble->GetNode()->ActiveSelf() || reaction->SubText.Bubble->GetNode()->ActiveSelf());
}

TEST_F(EmojiTest, AReactionStartsOverAndLeavesNothingBehind) {
    auto* reaction = Make<JexoEmojiElementBase>("emoji/reaction");
    reaction->Initialize({.EmojiId = 4, .ShowParticles = true});
    float eye = PlaceOf(reaction->EmojiInstance(), "LeftEye").y;
    // The second play cuts this one off, and a play that is cut off must not report completion.
    reaction->PlayAnimation([] { ADD_FAILURE() << "it was cut short"; });
    player.Seconds(0.65);
    bool isDone = false;
    // The face's own 1.4 seconds lie between two parts of 0.3 each, 2 seconds in all.
    EXPECT_NEAR(reaction->PlayAnimation([&] { isDone = true; })->Duration(), 0.3 + 1.4 + 0.3, 1e-4);
    // Past the first 0.3 seconds, so the reaction must be fully opaque even though the earlier
    // play was interrupted.
    player.Seconds(0.4);
    EXPECT_TRUE(reaction->GetNode()->Active());
    EXPECT_EQ(reaction->Group->Alpha(), 1);
    auto effects = App().GetScenes().FindAll<ParticleSystemScaleSetter>();
    ASSERT_EQ(effects.size(), 1u);
    EXPECT_GT(effects[0]->ParticleSystems()[0]->Count(), 0);

    // 0.4 + 1.7 is 2.1 seconds, just past the end at 2.
    player.Seconds(1.7);
    EXPECT_TRUE(isDone);
    EXPECT_FALSE(reaction->GetNode()->Active());
    // Counted from the eye's place before the first play. Had the second play started from the
    // half-moved pose, the sum would differ from 7.
    EXPECT_NEAR(PlaceOf(reaction->EmojiInstance(), "LeftEye").y, eye + 7, 1e-3);
    reaction->GetNode()->Destroy();
    player.Frames(2);
    // The particle effect has to go with the reaction that showed it.
    EXPECT_FALSE(App().GetScenes().Find<ParticleSystemScaleSetter>());
}

TEST_F(EmojiTest, AReactionMayBePlayedAgainByItsOwnCompletion) {
    auto* reaction = Make<JexoEmojiElementBase>("emoji/reaction");
    reaction->Initialize({.EmojiId = 7});
    // The new play starts inside the completion of the old one. Whatever the old one does to
    // finish, such as hiding the node, must not hit the new play.
    reaction->PlayAnimation([&] { reaction->PlayAnimation(); })->Complete();
    player.Seconds(0.5);
    EXPECT_TRUE(reaction->GetNode()->Active());
    EXPECT_EQ(reaction->Group->Alpha(), 1);
}

}  // namespace
}  // namespace vellicor::ui

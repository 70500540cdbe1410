/*
 * Builds small node trees from markup or in-memory bundles, lets time pass and checks what the
 * level's effects leave on scales, colours, sprites and materials. Some effects are driven by the
 * fixture's two events and must be subscribed before the event is raised; others are called
 * directly or run by themselves. Waits are chosen a little longer than the effect's duration where
 * an end state is checked, and well inside it where a value on the way is wanted.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/Scenes.h"
#include "engine/animation/AuthoredTween.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/Image.h"
#include "game/board/InstallBoard.h"
#include "game/board/LevelInfo.h"
#include "game/board/LinesStencil.h"
#include "game/effects/AnimationFX.h"
#include "game/effects/BackAnimationFX.h"
#include "game/effects/LineAnimationFX.h"
#include "game/effects/MotionBlurInsideController.h"
#include "game/pieces/PieceGroup.h"
#include "tests/support/Player.h"
#include "tests/support/Screen.h"

namespace vellicor::game {
namespace {

using tests::MakeNode;

struct LevelEffectsTest : ::testing::Test {
    tests::Player player;
    // Calling one of these raises it: the first carries the piece that was matched, the second
    // carries nothing.
    Event<IPieceInfo*> matched;
    Event<> reward;
    int count = 0;

    void SetUp() override { InstallBoardClasses(); }
};

TEST_F(LevelEffectsTest, NamesLevelsAndPieces) {
    LevelInfo info;
    info.SetNumber(42);
    info.SetDate(7);
    info.SetArtist("Ann");
    // The number is padded to five digits, then date and artist follow: 00042, 7, Ann. A number of
    // more than five digits is kept whole, as 123456 shows below.
    EXPECT_EQ(info.Cid(), "000427Ann");
    info.SetNumber(123456);
    EXPECT_EQ(info.NumberString(), "123456");
    Node* pieces = MakeNode("<Node><PieceInfo number='7' idByTime='a1'/><PieceInfo/></Node>");
    // The id is the number followed by idByTime; with neither given it is just the default number,
    // 0.
    EXPECT_EQ(pieces->GetAll<PieceInfo>()[0]->Id(), "7a1");
    EXPECT_EQ(pieces->GetAll<PieceInfo>()[1]->Id(), "0");
}

TEST_F(LevelEffectsTest, AnAnimationAppearsWithItsPiece) {
    Node* level = MakeNode(R"(<Node rectangle="false">
        <Node name="A" scale="2"><SpriteRenderer/><PieceInfo number="1"/>
            <MatchAnimationFX showDuration="1" scaleEnable="true" fadeEnable="true"/></Node>
        <Node name="B"><MatchAnimationFX scaleEnable="true"/></Node>
        <Node name="Other"><PieceInfo number="2"/></Node></Node>)");
    Node *a = level->Find("A"), *b = level->Find("B");
    for (Node* node : {a, b}) {
        node->Get<MatchAnimationFX>()->Subscribe(matched);
        node->SetActive(false);  // until the piece is in its place
        // Once subscribed and switched off, both nodes stand at scale zero, even B, which has no
        // piece and so will never be woken here.
        EXPECT_EQ(node->Scale(), Vec3());
    }
    player.Frames(2);
    // The effect compares the matched piece with its own, so a match of piece 2 leaves A hidden.
    matched(level->Find("Other")->Get<PieceInfo>());
    EXPECT_FALSE(a->ActiveSelf());
    matched(a->Get<PieceInfo>());
    EXPECT_TRUE(a->Active());
    EXPECT_FALSE(b->ActiveSelf());  // it belongs to no piece
    // Halfway through the show of 1 s the scale is still on its way from 0 to the 2 given in the
    // markup, not to 1.
    player.Seconds(0.5);
    EXPECT_GT(a->Scale().x, 0.5f);
    EXPECT_LT(a->Scale().x, 2);
    player.Seconds(0.6);
    EXPECT_EQ(a->Scale(), Vec3(2, 2, 2));
    EXPECT_EQ(a->Get<SpriteRenderer>()->Alpha(), 1);
}

TEST_F(LevelEffectsTest, RewardsPlayOnceThePictureIsFinished) {
    Node* level = MakeNode(R"(<Node rectangle="false">
        <Node name="AtStart"><RewardAnimationFX startType="Start" scaleEnable="true" showDuration="0.1"/></Node>
        <Node name="AtReward"><RewardAnimationFX scaleEnable="true" showDuration="0.1"/></Node>
        <Node name="Hidden"><SpriteRenderer/><RewardAnimationFX dontShow="true" scaleEnable="true"/></Node></Node>)");
    for (auto* effect : level->GetAllInChildren<RewardAnimationFX>()) effect->Subscribe(reward);
    // Three times the show duration of 0.1 s: the effect that begins at the start is finished,
    // while the other still waits at zero for the event.
    player.Seconds(0.3);
    EXPECT_EQ(level->Find("AtStart")->Scale().x, 1);
    EXPECT_EQ(level->Find("AtReward")->Scale().x, 0);
    reward();
    player.Seconds(0.3);
    EXPECT_EQ(level->Find("AtReward")->Scale().x, 1);
    // With dontShow the reward does not bring the sprite in; its renderer is off, even though
    // scaleEnable is set.
    EXPECT_FALSE(level->Find("Hidden")->Get<SpriteRenderer>()->Enabled());
}

TEST_F(LevelEffectsTest, AFlameFlickersOnceItHasFadedIn) {
    Node* flame = MakeNode(R"(<Node rectangle="false"><SpriteRenderer sprite="coin" color="#FFFFFF80"/>
        <RewardAnimationFX fadeEnable="true" showDuration="0.2"/><FireFadeAnimation/></Node>)");
    auto* sprite = flame->Get<SpriteRenderer>();
    flame->Get<RewardAnimationFX>()->Subscribe(reward);
    player.Seconds(1);
    // The flicker must not touch the alpha before the reward's fade, or the flame would show too
    // early.
    EXPECT_EQ(sprite->Alpha(), 0);
    reward();
    // Outlasts the fade of 0.2 s, so that only the flicker is sampled below.
    player.Seconds(0.7);
    // The set keeps distinct values in order: its size tells how much the alpha varies, and its
    // first and last elements are the lowest and highest alpha.
    std::set<float> seen;
    for (int i = 0; i < 60; ++i) {
        player.Frame();
        seen.insert(sprite->Alpha());
    }
    EXPECT_GT(seen.size(), 20u);
    // The authored alpha is 0x80, or 128 / 255 = 0.502. The flicker stays between about half of
    // that, 0.251, and the whole.
    EXPECT_GE(*seen.begin(), 0.24f);
    EXPECT_LE(*seen.rbegin(), 0.51f);
}

TEST_F(LevelEffectsTest, ClipsWaitForTheirEffect) {
    BundleWriter writer;
    // The clip scales the node from 1 to 3 within one second.
    writer.Add("AnimationClip", "grow", "grow.xml",
               "<AnimationClip><tracks><item property='scale' keys='0 1; 1 3'/></tracks></AnimationClip>");
    writer.Add("Template", "it", "it.xml",
               "<Node rectangle='false'><RewardAnimationFX animation='#' isLoop='false'/>"
               "<Animator clips='grow' start='grow'/></Node>");
    Node* node = App().GetAssets().OpenBytes(writer.Finish(), "test")->Get<Template>("it")->Instantiate();
    node->Get<RewardAnimationFX>()->Subscribe(reward);
    player.Seconds(0.5);
    // The Animator names the clip as its start, so without the effect holding it back the scale
    // would have left 1 by now.
    EXPECT_EQ(node->Scale().x, 1);
    reward();
    player.Seconds(1.1);
    EXPECT_EQ(node->Scale().x, 3);
}

TEST_F(LevelEffectsTest, ConfiguresTheTweensThatItNames) {
    Node* node =
        MakeNode(R"(<Node rectangle="false"><TweenAnimation property="Scale" to="11 1 1" duration="9" autoPlay="false"/>
        <PathAnimation duration="9" autoPlay="false"/>
        <RewardAnimationFX tweenAnimation="#" animationDuration="1" isLoop="false"/></Node>)");
    // The effect's animationDuration of 1 is not written to the path, which its tweenAnimation
    // does not name.
    EXPECT_EQ(node->Get<PathAnimation>()->Duration, 9);
    node->Get<RewardAnimationFX>()->PlayAnimation();
    player.Seconds(0.5);
    // The effect's duration of 1 s replaces the tween's own 9 s: halfway from 1 to 11 is 6. With 9
    // s the scale would be only about 1.6.
    EXPECT_NEAR(node->Scale().x, 6, 0.5);  // without an ease
    player.Seconds(0.7);
    EXPECT_EQ(node->Scale().x, 11);
}

TEST_F(LevelEffectsTest, BlurFollowsItsSettings) {
    Node* canvas = App().GetScenes().Root()->AddChild("Canvas");
    canvas->Add<Canvas>();
    auto* image = canvas->AddChild("Image")->Add<Image>();
    auto* sprite = App().GetScenes().Root()->AddChild("Sprite")->Add<SpriteRenderer>();
    // The casts give both pointers one type, without which the braced list could not be deduced.
    for (Drawable* drawable : {static_cast<Drawable*>(image), static_cast<Drawable*>(sprite)}) {
        auto* blur = drawable->GetNode()->Add<MotionBlurInsideController>();
        blur->BlurDistance = 0.25f;
        blur->Samples = 5;
        player.Frame();
        // An image carries its values on a material of its own, a sprite renderer in its own
        // properties, so they are read from different places.
        const Properties& written = drawable == image ? image->OwnMaterial()->Values() : drawable->OwnProperties();
        EXPECT_EQ(written.GetFloat("_BlurDistance"), 0.25f);
        EXPECT_EQ(written.GetInt("_Samples"), 5);
    }
}

TEST_F(LevelEffectsTest, SpritesChangeInTurn) {
    std::vector<std::shared_ptr<Sprite>> frames;
    for (const char* name : {"coin", "heart", "star"}) frames.push_back(App().GetAssets().Get<Sprite>(name));
    for (bool smooth : {false, true}) {
        Node* node =
            MakeNode(std::string("<Node><SpriteRenderer/><SpriteAnimationBehaviour sprites='coin, heart, star' "
                                 "isSmooth='") +
                     (smooth ? "true" : "false") + "'/></Node>");
        auto* animation = node->Get<SpriteAnimationBehaviour>();
        auto* main = node->Get<SpriteRenderer>();
        animation->Play();
        EXPECT_EQ(main->GetSprite(), frames[0]);
        for (int step = 0; step < 5; ++step) {
            animation->Next();
            // A smooth change uses two renderers in turn, so the old sprite can stay while the new
            // one comes: steps 0, 2 and 4 go to the child, 1 and 3 to the main one.
            SpriteRenderer* shown = smooth && step % 2 == 0 ? node->Child(0)->Get<SpriteRenderer>() : main;
            // Play already shows the first sprite and the first Next shows it again, so step 0
            // expects frame 0; step 3 wraps round to it.
            EXPECT_EQ(shown->GetSprite(), frames[static_cast<size_t>(step % 3)]) << step;
        }
    }
}

TEST_F(LevelEffectsTest, ColoursFollowTheStage) {
    // Announced beforehand, since the message is logged by the TryApply that runs without
    // materials.
    ExpectLogged("Materials are not set");
    Node* node = MakeNode(R"(<Node><SpriteRenderer/><ColorStateEffect><states>
        <item color="#FF0000" stageToApply="1"/><item color="#00FF0080" blendMode="Overlay" stageToApply="5"/></states>
        </ColorStateEffect></Node>)");
    auto* effect = node->Get<ColorStateEffect>();
    auto* sprite = node->Get<SpriteRenderer>();
    const Color red{1, 0, 0, 1}, green{0, 1, 0, 1};
    // Initialize takes the latest state already reached and sets it at once: stage 3 lies between
    // 1 and 5, so red applies. Stage 0 comes before both and leaves white.
    effect->Initialize(3);
    EXPECT_EQ(sprite->GetColor(), red);
    effect->Initialize(0);
    EXPECT_EQ(sprite->GetColor(), White);
    EXPECT_FALSE(effect->TryApply(1));  // without materials
    effect->SetMaterials(Material::Make("Sprites/Default"), Material::Make("Sprites/Default"));
    // Unlike Initialize, TryApply needs a state for exactly this stage, and there is none for 2.
    EXPECT_FALSE(effect->TryApply(2));
    EXPECT_TRUE(effect->TryApply(1));
    EXPECT_TRUE(effect->TryApply(5));  // the first colour jumps to its end
    EXPECT_EQ(sprite->GetColor(), red);
    EXPECT_EQ(sprite->SharedMaterial(), effect->CurrentMaterial());
    // The state's alpha of 0x80 becomes the overlay's strength, 128 / 255 = 0.502, while the
    // sprite still shows the previous colour.
    EXPECT_NEAR(effect->CurrentMaterial()->GetFloat("_OverlayIntensity"), 0.5f, 0.01f);
    player.Seconds(1.1);
    // The colour ends fully opaque, because its alpha was used as the strength and not as
    // transparency.
    EXPECT_EQ(sprite->GetColor(), green);
}

TEST_F(LevelEffectsTest, LinesAppearWithTheirGroupAndGoWithIt) {
    BundleWriter writer;
    writer.Add("GameMaterials", "board", "board.xml",
               "<GameMaterials passiveMultiply='plain' lineMaterial='plain' linePassiveMaterial='plain' "
               "backgroundActiveMultiply='plain'/>");
    writer.Add("Material", "plain", "plain.xml", "<Material shader='Sprites/Default'/>");
    std::shared_ptr<Bundle> bundle = App().GetAssets().OpenBytes(writer.Finish(), "test");
    auto materials = bundle->Get<GameMaterials>("board");
    // Without the stencil the group number makes no difference, and the passive material itself is
    // handed out, not a copy.
    EXPECT_EQ(materials->GetLinePassive(3), materials->PassiveMultiply());
    materials->UseLinesStencil = true;
    // With the stencil there is one material for a group number, made once and then reused;
    // another number gets another one.
    EXPECT_EQ(materials->GetLinePassive(3), materials->GetLinePassive(3));
    EXPECT_NE(materials->GetLinePassive(3), materials->GetLinePassive(2));
    // The reference is the group number times 16, limited to 15 * 16 = 240, since 20 * 16 = 320
    // would not fit into eight bits. The mask adds one: 2 * 16 + 1 = 33.
    EXPECT_EQ(materials->GetLinePassive(20)->GetFloat("_LinesStencilRef"), 240);
    EXPECT_EQ(LinesStencil::ToMaskRef(2), 33);

    Node* lines = MakeNode("<Node rectangle='false'><Node><SpriteRenderer sprite='coin'/></Node></Node>");
    auto* renderer = lines->Child(0)->Get<SpriteRenderer>();
    PieceGroup group("Group 2", {}), other("Group 3", {});
    LineCompleteAnimationDefault animation;
    animation.Init({&group, 2, {renderer}, materials, lines});
    renderer->SetEnabled(false);
    // The animation belongs to the group given to Init; for another one it neither shows the line
    // nor calls back.
    animation.Show(&other, [&] { ++count; });
    EXPECT_FALSE(renderer->Enabled());
    animation.Show(&group, [&] { ++count; });
    EXPECT_EQ(count, 1);  // at once
    EXPECT_TRUE(renderer->Enabled());
    // While the line is being shown it has a material that already carries its group's reference,
    // 2 * 16; after 3.1 s the shared passive one takes its place.
    EXPECT_EQ(renderer->SharedMaterial()->GetFloat("_LinesStencilRef"), 32);
    player.Seconds(3.1);
    EXPECT_EQ(renderer->SharedMaterial(), materials->GetLinePassive(2));
    animation.Hide(&group);
    player.Seconds(1.1);
    // Hiding takes time as well, and the renderer is off once it is over.
    EXPECT_FALSE(renderer->Enabled());

    Node* background = MakeNode("<Node rectangle='false'><SpriteRenderer sprite='coin'/></Node>");
    // Receiving the materials is enough to start this effect; no event is raised for it.
    background->Add<BackAnimationFX>()->SetMaterials(materials);
    player.Seconds(1);
    auto* sprite = background->Get<SpriteRenderer>();
    float intensity = sprite->SharedMaterial()->GetFloat("_Intencity");
    EXPECT_GT(intensity, 0);
    EXPECT_LT(intensity, 1);
    player.Seconds(5.2);
    // After 6.2 s in all the animation is over and the sprite is back on the shared passive
    // material.
    EXPECT_EQ(sprite->SharedMaterial(), materials->PassiveMultiply());
}

}  // namespace
}  // namespace vellicor::game

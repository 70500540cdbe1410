/*
 * Checks by the colours of single pixels how rectangle masks, image masks, sprite masks and canvas
 * groups change what is drawn. A test builds a small scene, takes a picture with Shot and asks
 * Shows for the colour at points chosen just inside or outside an edge. Images hang below the
 * canvas that SetUp makes, so the base SetUp has to run first to provide the root. Sprites are
 * placed in world units of 20 pixels, images in pixels.
 */
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/Mask.h"
#include "engine/drawing/RectangleMask.h"
#include "engine/drawing/SpriteMask.h"
#include "tests/engine/drawing/DrawingScene.h"

namespace vellicor::engine {
namespace {

struct MaskTest : DrawingScene {
    Canvas* canvas = nullptr;

    void SetUp() override {
        DrawingScene::SetUp();
        canvas = root->AddChild("Canvas")->Add<Canvas>();
    }
    Image* AddImage(Color color, Area place, Node* parent = nullptr) {
        // Without a parent the image goes straight below the canvas; with one, its place is
        // measured from that parent's middle.
        Node* node = (parent ? parent : canvas->GetNode())->AddChild("Image");
        node->Add<Rectangle>()->SetSize(place.Size());
        node->SetPosition(place.Center());
        auto* image = node->Add<Image>();
        image->SetColor(color);
        return image;
    }
    // A disc of 40 pixels across.
    static std::shared_ptr<Sprite> Disc() {
        std::vector<uint8_t> pixels;
        for (int i = 0; i < 40 * 40; ++i) {
            // Indices run from 0 to 39, so their middle is 19.5. A corner pixel lies 27.6 away and
            // is clear; the middle of an edge lies 19.51 away and stays opaque.
            Vec2 from{static_cast<float>(i % 40) - 19.5f, static_cast<float>(i / 40) - 19.5f};
            pixels.insert(pixels.end(), {255, 255, 255, static_cast<uint8_t>(from.Length() < 20 ? 255 : 0)});
        }
        return Sprite::Make(Texture::FromPixels(40, 40, pixels), {0, 0, 40, 40}, {0.5f, 0.5f}, 20);
    }
};

// Places are measured from the middle of the screen, upwards; pictures from their upper left corner.
constexpr int CentreX = 150, CentreY = 100;

TEST_F(MaskTest, RectanglesClipHoweverTheyAreTurned) {
    struct Case {
        Vec3 scale;
        float turn;
        Vec2 padding;
        bool left, right, top;  // whether 40 pixels off the middle still show
    };
    // The frame reaches 50 to either side and 30 up. A padding of 30 on its left leaves -20 to 50
    // open, or -50 to 20 once mirrored. A depth scale of zero must not spoil the clipping.
    const Case cases[] = {
        {{1, 1, 1}, 0, {0, 0}, true, true, false},     // 100 wide, 60 high
        {{-1, 1, 1}, 0, {30, 0}, true, false, false},  // a padding on the left lies right in a mirror
        {{1, 1, 0}, 0, {30, 0}, false, true, false},
        {{1, 1, 1}, 90, {0, 0}, false, false, true},
    };
    for (const Case& one : cases) {
        Image* frame = AddImage(Clear, {-50, -30, 100, 60});
        auto* mask = frame->GetNode()->Add<RectangleMask>();
        mask->SetPadding({one.padding.x, 0, 0, 0});
        frame->GetNode()->SetScale(one.scale);
        frame->GetNode()->SetEuler({0, 0, one.turn});
        // Reaches 90 each way, even mirrored or turned, so white at 60 can only come from the
        // clip.
        AddImage(Red, {-90, -90, 180, 180}, frame->GetNode());
        tests::Picture picture = Shot();
        EXPECT_TRUE(Shows(picture, CentreX, CentreY, Red));
        EXPECT_EQ(Shows(picture, CentreX - 40, CentreY, Red), one.left);
        EXPECT_EQ(Shows(picture, CentreX + 40, CentreY, Red), one.right);
        EXPECT_EQ(Shows(picture, CentreX, CentreY - 40, Red), one.top);
        EXPECT_TRUE(Shows(picture, CentreX + 60, CentreY, White));
        frame->GetNode()->DestroyNow();
    }
}

TEST_F(MaskTest, ClipsNestAndMasksOfAnyShapeToo) {
    Image* outer = AddImage(White, {-50, -50, 100, 100});
    outer->GetNode()->Add<RectangleMask>();
    // Spans -20 to 60 across, past the outer clip at 50, so that one point can tell the two clips
    // apart.
    Image* disc = AddImage(Green, {-20, -60, 80, 80}, outer->GetNode());
    disc->SetSprite(Disc());
    auto* mask = disc->GetNode()->Add<Mask>();
    Image* inner = AddImage(Red, {-80, -80, 160, 160}, disc->GetNode());
    Image* hole = AddImage(Blue, {-10, -10, 20, 20}, disc->GetNode());
    // Inverted, the hole lets its black child show outside its own 20 by 20 square, but still
    // within the disc and the outer rectangle.
    hole->GetNode()->Add<Mask>()->SetInverted(true);
    AddImage(Black, {-80, -80, 160, 160}, hole->GetNode());
    tests::Picture picture = Shot("masks");
    // The disc's middle is 20 right of and 20 below the screen's.
    EXPECT_TRUE(Shows(picture, CentreX + 20, CentreY + 20, Blue));
    EXPECT_TRUE(Shows(picture, CentreX, CentreY + 20, Black));
    EXPECT_TRUE(Shows(picture, CentreX - 17, CentreY - 17, White));  // the disc's corner
    EXPECT_TRUE(Shows(picture, CentreX + 55, CentreY + 20, White));  // beyond the outer clip

    mask->SetEnabled(false);
    EXPECT_TRUE(Shows(Shot(), CentreX - 17, CentreY - 17, Black));
    mask->SetEnabled(true);
    hole->GetNode()->SetActive(false);
    // What is not maskable escapes the disc and the outer rectangle alike. The hole is off so that
    // its black does not cover the red.
    inner->SetMaskable(false);
    picture = Shot();
    EXPECT_TRUE(Shows(picture, CentreX - 17, CentreY - 17, Red));
    EXPECT_TRUE(Shows(picture, CentreX + 55, CentreY + 20, Red));

    inner->SetMaskable(true);
    inner->GetNode()->SetParent(canvas->GetNode());
    mask->SetShowGraphic(false);
    EXPECT_TRUE(Shows(Shot(), CentreX + 55, CentreY + 20, Red));
}

TEST_F(MaskTest, SpritesShowInsideOrOutsideOfSpriteMasks) {
    auto* mask = root->AddChild("Mask")->Add<SpriteMask>();
    mask->SetSprite(Disc());
    SpriteRenderer* free = AddSprite(OneColor(Red, 40, 40), {-4, 0});
    SpriteRenderer* inside = AddSprite(OneColor(Blue, 80, 40), {0, 0});
    inside->SetMaskInteraction(MaskInteraction::VisibleInsideMask);
    SpriteRenderer* outside = AddSprite(OneColor(Green, 80, 10), {0, 0});
    outside->SetMaskInteraction(MaskInteraction::VisibleOutsideMask);
    tests::Picture picture = Shot("sprite-masks");
    EXPECT_TRUE(Shows(picture, CentreX, CentreY, Blue));
    EXPECT_TRUE(Shows(picture, CentreX + 25, CentreY, Green));
    // 18 each way is 25.5 from the middle: outside the disc's radius of 20, and above the green
    // strip, which reaches 5 up.
    EXPECT_TRUE(Shows(picture, CentreX + 18, CentreY - 18, White));
    EXPECT_TRUE(Shows(picture, CentreX - 80, CentreY, Red));
    EXPECT_TRUE(free->IsActive());
    // A range rules only its part of the order.
    mask->SetRange(5, 10);
    // Both sprites have order 0, outside the range, so the mask does not touch them: blue vanishes
    // and green shows even in the middle. Order 7 brings blue back under the mask.
    EXPECT_TRUE(Shows(Shot(), CentreX, CentreY, Green));
    inside->SetSortingOrder(7);
    EXPECT_TRUE(Shows(Shot(), CentreX, CentreY, Blue));
}

TEST_F(MaskTest, GroupsFadeTheInterfaceAndNoSprites) {
    Image* image = AddImage(Black, {-20, -20, 40, 40});
    AddSprite(OneColor(Red, 20, 20), {60, 0}, image->GetNode())->GetNode()->SetScale(20);
    auto* outer = canvas->GetNode()->Add<CanvasGroup>();
    auto* inner = image->GetNode()->Add<CanvasGroup>();
    outer->SetAlpha(0.5f);
    tests::Picture picture = Shot();
    EXPECT_TRUE(Shows(picture, CentreX, CentreY, {0.5f, 0.5f, 0.5f, 1}));
    EXPECT_TRUE(Shows(picture, CentreX + 60, CentreY, Red));
    inner->SetAlpha(0.5f);
    // Nested alphas multiply: 0.5 * 0.5 = 0.25 of black over white leaves 0.75.
    EXPECT_TRUE(Shows(Shot(), CentreX, CentreY, {0.75f, 0.75f, 0.75f, 1}));
    EXPECT_FLOAT_EQ(CanvasGroup::AlphaOf(image->GetNode()), 0.25f);
    inner->SetIgnoreParents(true);
    EXPECT_TRUE(Shows(Shot(), CentreX, CentreY, {0.5f, 0.5f, 0.5f, 1}));

    outer->SetInteractable(false);
    EXPECT_TRUE(CanvasGroup::IsInteractable(image->GetNode()));
    inner->SetIgnoreParents(false);
    EXPECT_FALSE(CanvasGroup::IsInteractable(image->GetNode()));
}

}  // namespace
}  // namespace vellicor::engine

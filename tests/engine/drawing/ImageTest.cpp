/*
 * Checks what images look like on the screen: sliced, tiled, filled, trimmed, changed by hooks,
 * rounded, coloured by a gradient or showing what another camera draws. Most tests add an image to
 * the canvas, where it stands in the middle of the screen, change it, take a Shot and look at
 * single pixels by their distance from MiddleX and MiddleY. Rows of a picture count downwards but
 * places in the scene upwards, so MiddleY - 20 is above the middle.
 */
#include "engine/drawing/Image.h"
#include "engine/drawing/RawImage.h"
#include "engine/drawing/RoundedCorners.h"
#include "engine/drawing/TwoColorGradient.h"
#include "tests/engine/drawing/DrawingScene.h"

namespace vellicor::engine {
namespace {

struct ImageTest : DrawingScene {
    Canvas* canvas = nullptr;

    void SetUp() override {
        // Comes first, since it makes the root that the canvas is added to.
        DrawingScene::SetUp();
        canvas = root->AddChild("Canvas")->Add<Canvas>();
    }
    template <class T = Image>
    T* Add(Vec2 size) {
        Node* node = canvas->GetNode()->AddChild("Image");
        // The rectangle gets its size before the component that draws is added.
        node->Add<Rectangle>()->SetSize(size);
        return node->Add<T>();
    }
    // 6 by 6 pixels: a red border of 2 around green.
    static std::shared_ptr<Sprite> Framed() {
        std::vector<uint8_t> pixels;
        for (int i = 0; i < 36; ++i) {
            // i % 6 is the column and i / 6 the row, so columns 2 and 3 of rows 2 and 3 are green.
            bool inner = i % 6 >= 2 && i % 6 < 4 && i / 6 >= 2 && i / 6 < 4;
            pixels.insert(pixels.end(),
                          {static_cast<uint8_t>(inner ? 0 : 255), static_cast<uint8_t>(inner ? 255 : 0), 0, 255});
        }
        auto texture = Texture::FromPixels(6, 6, pixels);
        // Keeps red and green from blending where the few pixels are stretched.
        texture->SetFilter(TextureFilter::Point);
        return Sprite::Make(texture, {0, 0, 6, 6}, {0.5f, 0.5f}, 1, {2, 2, 2, 2});
    }
};

constexpr int MiddleX = 150, MiddleY = 100;

// Simply stretched to 100, the border of 2 in 6 pixels is 33 wide, so 30 left of the middle is
// red. Sliced, it stays 2 wide: the image begins at -50, so -49 is red and -47 is green.
TEST_F(ImageTest, SlicedImagesKeepTheirBorders) {
    Image* image = Add({100, 60});
    image->SetSprite(Framed());
    EXPECT_EQ(image->PreferredWidth(), 6);
    EXPECT_TRUE(Shows(Shot(), MiddleX - 30, MiddleY, Red));  // stretched: a third

    image->SetType(ImageType::Sliced);
    // The frame is the same on both sides, so a mirrored image has to show the same pixels.
    for (float mirror : {1.0f, -1.0f}) {
        image->GetNode()->SetScale({mirror, 1, 0});
        tests::Picture picture = Shot();
        EXPECT_TRUE(Shows(picture, MiddleX - 49, MiddleY, Red));
        EXPECT_TRUE(Shows(picture, MiddleX - 47, MiddleY, Green));
        EXPECT_TRUE(Shows(picture, MiddleX + 46, MiddleY, Green));
        EXPECT_TRUE(Shows(picture, MiddleX + 49, MiddleY, Red));
        EXPECT_TRUE(Shows(picture, MiddleX, MiddleY - 29, Red));
    }
    // Half the pixels per unit make the border 4 wide, which turns -47 red.
    image->SetPixelsPerUnitMultiplier(0.5f);
    EXPECT_TRUE(Shows(Shot(), MiddleX - 47, MiddleY, Red));
    image->SetFillCenter(false);
    EXPECT_TRUE(Shows(Shot(), MiddleX, MiddleY, White));

    image->SetPixelsPerUnitMultiplier(1);
    image->SetFillCenter(true);
    image->SetType(ImageType::Tiled);
    tests::Picture picture = Shot();
    EXPECT_TRUE(Shows(picture, MiddleX - 49, MiddleY, Red));
    EXPECT_TRUE(Shows(picture, MiddleX, MiddleY, Green));
    image->SetType(ImageType::Simple);
    image->SetNativeSize();
    EXPECT_EQ(image->GetRectangle()->Size(), (Vec2{6, 6}));
}

// Wherever the line stands, after the window has become smaller, and with its list's next row drawn beside it.
TEST_F(ImageTest, ALineIsNeverThinnerThanAPixel) {
    for (const Vec2 toNext : {Vec2{0, -1}, Vec2{1, 0}}) {
        // For a next image below, along is 1, 0 and across is 0, 1, so the line lies flat, 40 by
        // 1; for one to the right it stands upright.
        const Vec2 along{std::abs(toNext.y), std::abs(toNext.x)}, across{along.y, along.x};
        Image* line = Add(along * 40 + across);
        line->SetColor(Black);
        Image* next = Add(along * 40 + across * 20);
        for (float scale : {1.0f, 0.9f, 0.5f}) {
            canvas->SetScaleFactor(scale);
            // Steps of 0.3 put the line at many places between two pixels. The middles stay 10.5
            // apart, half of 1 and of 20 together, so the two images touch without a gap and a
            // next one rounded the wrong way would cover the line.
            for (float shift = 0; shift < 3; shift += 0.3f) {
                line->GetNode()->SetPosition(toNext * shift);
                next->GetNode()->SetPosition(toNext * (shift + 10.5f));
                tests::Picture picture = Shot();
                int thickness = 0;
                // Counts the black pixels across the line; two would be as wrong as none.
                for (int i = -5; i <= 5; ++i) {
                    const Vec2 place = Vec2{MiddleX, MiddleY} + across * static_cast<float>(i);
                    thickness += Shows(picture, static_cast<int>(place.x), static_cast<int>(place.y), Black);
                }
                EXPECT_EQ(thickness, 1) << toNext.x << " " << scale << " " << shift;
            }
        }
        canvas->SetScaleFactor(1);
        // The upright pair must not have the flat one in its picture.
        for (Image* image : {line, next}) image->GetNode()->SetActive(false);
    }
}

// A round fill begins at the origin's side, where 0 is the bottom, 1 the right, 2 the top and 3
// the left. From the top, clockwise, a quarter therefore fills the upper right, and from the
// bottom the lower left.
TEST_F(ImageTest, FillsFromItsOrigin) {
    struct Case {
        FillMethod method;
        int origin;
        bool clockwise;
        float amount;
        const char* quarters;  // upper left, upper right, lower left, lower right: filled or not
    };
    const Case cases[] = {
        {FillMethod::Horizontal, 0, true, 0.5f, "#.#."}, {FillMethod::Horizontal, 1, true, 0.5f, ".#.#"},
        {FillMethod::Vertical, 0, true, 0.5f, "..##"},   {FillMethod::Vertical, 1, true, 0.5f, "##.."},
        {FillMethod::Radial360, 0, true, 0.25f, "..#."}, {FillMethod::Radial360, 0, false, 0.25f, "...#"},
        {FillMethod::Radial360, 1, true, 0.25f, "...#"}, {FillMethod::Radial360, 2, true, 0.25f, ".#.."},
        {FillMethod::Radial360, 2, true, 0.75f, ".###"}, {FillMethod::Radial360, 3, true, 0.5f, "##.."},
        {FillMethod::Radial180, 0, true, 0.5f, "#.#."},  {FillMethod::Radial90, 0, true, 1, "####"},
        {FillMethod::Radial360, 2, true, 0, "...."},
    };
    Image* image = Add({80, 80});
    image->SetSprite(OneColor(Black, 8, 8, 1));
    image->SetType(ImageType::Filled);
    for (const Case& one : cases) {
        image->SetFillMethod(one.method);
        image->SetFillOrigin(one.origin);
        image->SetFillClockwise(one.clockwise);
        image->SetFillAmount(one.amount);
        tests::Picture picture = Shot();
        std::string seen;
        // One point in each quarter; 17 and 23 differ so that none lies on a diagonal, where a
        // fill might end.
        for (int y : {-1, 1}) {
            for (int x : {-1, 1}) seen += Shows(picture, MiddleX + 17 * x, MiddleY + 23 * y, Black) ? '#' : '.';
        }
        EXPECT_EQ(seen, one.quarters) << EnumName(one.method) << " " << one.origin << " " << one.amount;
    }
}

TEST_F(ImageTest, KeepsItsShapeAndWhatWasTrimmedStaysClear) {
    Image* image = Add({100, 40});
    auto texture = OneColor(Red, 10, 10)->GetTexture();
    // A picture of 40 by 40, of which the texture holds a corner.
    image->SetSprite(Sprite::MakeTrimmed(texture, {0, 0, 10, 10}, {30, 30}, {40, 40}, {0.5f, 0.5f}, 1));
    // Keeping the shape makes the picture 40 by 40 in the middle of the 100 by 40, from -20 to 20.
    // The texture begins 30 in, at 10, so 15 is red, 8 is in the trimmed part and 25 is outside
    // the picture.
    image->SetPreserveAspect(true);
    tests::Picture picture = Shot();
    EXPECT_TRUE(Shows(picture, MiddleX + 15, MiddleY - 15, Red));
    EXPECT_TRUE(Shows(picture, MiddleX + 8, MiddleY - 15, White));
    EXPECT_TRUE(Shows(picture, MiddleX + 25, MiddleY - 15, White));
    texture->KeepReadable();
    image->SetHitAlpha(0.5f);
    // Places of hits count upwards from the middle, so this is the red pixel seen above at MiddleY
    // - 15. The middle itself was trimmed and counts as clear.
    EXPECT_TRUE(image->IsHitAt({15, 15}));
    EXPECT_FALSE(image->IsHitAt({0, 0}));
}

// Gives the corners above the middle one colour and the others red; the colours in between come
// from blending.
struct TwoColors : Component, IMeshHook {
    Color Top{0, 0, 0, 1};
    static void Describe(auto& fields) { fields.template Class<TwoColors, Component>(); }
    void ChangeMesh(Mesh& mesh) override {
        for (MeshVertex& vertex : mesh.Vertices) vertex.Colour = vertex.Position.y > 0 ? Top : Red;
    }
};

TEST_F(ImageTest, HooksChangeTheMeshAtEveryRebuild) {
    Image* image = Add({80, 80});
    auto* hook = image->GetNode()->Add<TwoColors>();
    tests::Picture picture = Shot();
    // The image covers rows 60 to 139. These are the last and the first, where the blended colour
    // is closest to that of the corners.
    EXPECT_TRUE(Shows(picture, MiddleX, MiddleY + 39, Red));
    EXPECT_TRUE(Shows(picture, MiddleX, MiddleY - 40, Black));
    // Setting the field doesn't rebuild the mesh, so the picture stays black at the top until the
    // geometry is marked dirty.
    hook->Top = Green;
    EXPECT_TRUE(Shows(Shot(), MiddleX, MiddleY - 40, Black));
    image->MarkGeometryDirty();
    EXPECT_TRUE(Shows(Shot(), MiddleX, MiddleY - 40, Green));
}

TEST_F(ImageTest, CornersAreRoundAndEdgesSoft) {
    Image* image = Add({100, 60});
    image->SetColor(Black);
    auto* corners = image->GetNode()->Add<RoundedCorners>();
    // The radius can't exceed half the height, 30, which makes the ends half circles around 20
    // left and right of the middle. The point at -45, -25 is 35 from the left centre and so
    // outside, while -49, 0 is 29 from it and inside.
    corners->SetRadius(200);  // as round as it gets
    tests::Picture picture = Shot("rounded");
    EXPECT_TRUE(Shows(picture, MiddleX - 49, MiddleY, Black));
    EXPECT_TRUE(Shows(picture, MiddleX - 45, MiddleY - 25, White));
    EXPECT_TRUE(Shows(picture, MiddleX - 20, MiddleY - 29, Black));
    // The corners are drawn at a twentieth of the size first, and must be right again once the
    // image is back at full size.
    image->GetNode()->SetScale(0.05f);  // a window opens
    Shot();
    image->GetNode()->SetScale(1);
    EXPECT_TRUE(Shows(Shot(), MiddleX - 49, MiddleY, Black));
    corners->SetSoftness(20);
    picture = Shot();
    // On the image's border a soft edge is half clear, and black over white gives 128 there. With
    // a softness of 20 nothing is left 12 pixels further out.
    int edge = picture.At(MiddleX, MiddleY - 30).r;
    EXPECT_NEAR(edge, 128, 12);
    EXPECT_TRUE(Shows(picture, MiddleX, MiddleY - 42, White));
    // Colours from the top down, over the picture's own.
    corners->SetSoftness(0);
    auto* gradient = image->GetNode()->Add<TwoColorGradient>();
    gradient->Color1 = Red;
    gradient->Color2 = Blue;
    // The colours are plain fields, so the gradient has to be told to take them up.
    gradient->ManualUpdate();
    image->SetColor(White);
    picture = Shot();
    EXPECT_TRUE(Shows(picture, MiddleX, MiddleY, {0.5f, 0, 0.5f, 1}));
    // Only 2 of 60 rows below the top edge, so hardly any blue is mixed in yet.
    EXPECT_GT(picture.At(MiddleX, MiddleY - 28).r, 230);
    EXPECT_TRUE(Shows(picture, MiddleX - 45, MiddleY - 25, White));
    image->SetColor(Black);
    corners->SetEnabled(false);
    // The gradient is still on, but the black image stays black under it, so this corner only
    // shows that the rounding is gone.
    EXPECT_TRUE(Shows(Shot(), MiddleX - 49, MiddleY - 29, Black));
}

TEST_F(ImageTest, ACameraDrawsIntoATexture) {
    auto* other = root->AddChild("Other camera")->Add<Camera>();
    // Far above the 10 units that the main camera sees, so the sprite can reach the screen only
    // through the texture.
    other->GetNode()->SetPosition({0, 10000, 0});
    // The texture's 40 rows show 2 units, so the sprite, 1 unit high and half a unit above the
    // middle, fills the upper half.
    other->SetSize(1);
    other->SetBackground(Clear);
    other->SetTarget(Texture::MakeTarget(40, 40));
    SpriteRenderer* sprite = AddSprite(OneColor({1, 0, 0, 0.5f}, 20, 20), {0, 10000.5f});
    RawImage* image = Add<RawImage>({80, 80});
    image->SetTexture(other->Target());
    tests::Picture picture = Shot("target");
    // Half clear red over white; below the sprite the clear background lets the white through.
    EXPECT_TRUE(Shows(picture, MiddleX, MiddleY - 20, {1, 0.5f, 0.5f, 1}));
    EXPECT_TRUE(Shows(picture, MiddleX, MiddleY + 20, White));
    // A camera that draws into a texture must not take the place of the main one.
    EXPECT_EQ(Camera::Main(), camera);
    sprite->SetColor(White.WithAlpha(0));
    // The texture has to be cleared for each frame, or the red of the last one would remain.
    EXPECT_TRUE(Shows(Shot(), MiddleX, MiddleY - 20, White));
}

}  // namespace
}  // namespace vellicor::engine

/*
 * Tests the gradient effects and the scaling of particles. Most gradient tests put an effect on
 * one image, change its data, and ask the finished mesh which colour it shows at a point, so they
 * don't depend on how an effect divides its triangles. Some look at the triangles, vertices or
 * shader channels directly, where the division or the packing is itself the rule, and one reads a
 * pixel of the rendered screen.
 */
#include "engine/drawing/Image.h"
#include "tests/support/Fields.h"
#include "tests/ui/controls/KitFixture.h"
#include "ui/effects/BandGradient.h"
#include "ui/effects/LinearGradient.h"
#include "ui/effects/ParticleSystemScaleSetter.h"
#include "ui/effects/RadialGradient.h"
#include "ui/effects/ThemedGradient.h"
#include "ui/effects/UIGradientImageEffect.h"
#include "ui/effects/UIRadialGradient.h"

namespace vellicor::ui {
namespace {

struct GradientsTest : KitFixture {
    // The image is centred on its origin, so points run from -100 to 100 across and from -50 to 50
    // upwards. Position 0.2 across is therefore x = -60.
    Image* image = AddPart<Image>({200, 100});

    template <class T>
    T* Add() {
        return image->GetNode()->Add<T>();
    }
    // What the triangles show at a point; null where there is none.
    std::optional<Color> ShownAt(Vec2 point) {
        const DrawnMesh& mesh = image->Geometry();
        for (size_t i = 0; i < mesh.Triangles.size(); i += 3) {
            auto corner = [&](size_t n) { return mesh.Vertices[mesh.Triangles[i + n % 3]]; };
            auto span = [&](size_t n, Vec3 tip) {
                return Cross(corner(n).Position - tip, corner(n + 1).Position - tip).z;
            };
            // The cross products are twice the signed areas, and divided by the whole they become
            // the weights of the second and third corners. Because the sign cancels out, the
            // winding of a triangle doesn't matter. Triangles without area are skipped in the next
            // line.
            float whole = span(0, corner(2).Position), second = span(2, point) / whole, third = span(0, point) / whole;
            if (whole == 0 || second < 0 || third < 0 || second + third > 1) continue;
            // Blends the first two corners by their share of what the third leaves over, then goes
            // towards the third. At the third corner itself nothing is left, and the check avoids
            // 0 / 0.
            Color rest = Lerp(Color(corner(0).Colour), Color(corner(1).Colour), third < 1 ? second / (1 - third) : 0);
            return Lerp(rest, Color(corner(2).Colour), third);
        }
        return std::nullopt;
    }
    void ExpectAt(Vec2 point, Color wanted) {
        // A point without a triangle gets -1 in each channel, which is too far from a real colour
        // to pass. Only red, green and blue are compared; opacity is not.
        Color shown = ShownAt(point).value_or(Color{-1, -1, -1, -1});
        float away = std::abs(shown.r - wanted.r) + std::abs(shown.g - wanted.g) + std::abs(shown.b - wanted.b);
        EXPECT_LT(away, 0.04f) << "at " << TextForm<Vec2>::Print(point) << ": " << TextForm<Color>::Print(shown);
    }
};

TEST_F(GradientsTest, AnAngleGradientIsExactEverywhereAndKeepsTheShape) {
    image->SetSprite(App().GetAssets().Get<Sprite>("ui/panel"));
    // A sliced image already has several triangles, so the stops must be cut into a mesh that is
    // more than a plain rectangle.
    image->SetType(ImageType::Sliced);
    auto* gradient = Add<JexoLinearGradient>();
    const struct {
        float Angle;
        Vec2 Way;  // in which the position grows
    } cases[] = {{0, {0, 1}}, {180, {0, 1}}, {45, {-1, 1}}, {-45, {1, 1}}, {90, {1, 0}}, {89.9f, {-1, 0}}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Angle);
        gradient->Data = {{{0, Red}, {0.3f, Green}, {1, Blue}}, c.Angle};
        gradient->SetDirty();
        // Half the length of the image along the direction, so that 0 and 1 fall on opposite
        // corners. For 45 degrees it is 150, and the point (-40, 33) gets 73 / 300 + 0.5 = 0.743,
        // which is 0.63 of the way from green to blue.
        float reach = std::abs(c.Way.x) * 100 + std::abs(c.Way.y) * 50;
        for (Vec2 point : {Vec2{-93, -41}, {-40, 33}, {-35, -21}, {7, 3}, {61, -19}, {97, 47}}) {
            float position = (point.x * c.Way.x + point.y * c.Way.y) / reach / 2 + 0.5f;
            ExpectAt(point,
                     position < 0.3f ? Lerp(Red, Green, position / 0.3f) : Lerp(Green, Blue, (position - 0.3f) / 0.7f));
        }
    }
}

TEST_F(GradientsTest, AStopCutsOnlyTheTrianglesThatItCrosses) {
    auto* gradient = Add<JexoLinearGradient>();
    const std::pair<GradientPoints, size_t> cases[] = {
        {{{0, Red}}, 2}, {{{0, Red}, {1, Blue}}, 2}, {{{0, Red}, {0.5f, Green}, {1, Blue}}, 6}};
    for (const auto& [points, triangles] : cases) {
        gradient->Data.Points = points;
        gradient->SetDirty();
        EXPECT_EQ(image->Geometry().Triangles.size() / 3, triangles);
    }
}

TEST_F(GradientsTest, BandsCoverOnlyWhatLiesBetweenTheirStops) {
    auto* bands = Add<JexoGradientMeshEffect>();
    bands->Scriptable = std::make_shared<JexoGradientScriptable>();
    bands->Scriptable->Points = {{0.2f, Red}, {0.8f, Blue}};
    ExpectAt({0, 40}, Lerp(Red, Blue, 0.5f));
    // The band starts at 0.2, which is x = -60, so one unit further left there must be no mesh at
    // all.
    EXPECT_FALSE(ShownAt({-61, 0}));

    bands->Scriptable->Type = JexoGradientType::VerticalLinear;
    // The data was changed in place after the mesh had been read, so the effect is told to build
    // it again.
    bands->SetDirty();
    // A height of 15 is position 0.65 from the bottom, and (0.65 - 0.2) / 0.6 = 0.75 of the way
    // from red to blue.
    ExpectAt({-90, 15}, Lerp(Red, Blue, 0.75f));
    bands->SetEnabled(false);
    // This point lies outside the band, at 0.95, so it is white only if disabling the effect
    // brings the whole image back.
    ExpectAt({-90, 45}, White);
}

TEST_F(GradientsTest, RingsLieOnTheEllipseAndFollowTheirSource) {
    auto* rings = Add<JexoThemedRadialGradientMeshEffect>();
    rings->Scriptable = std::make_shared<JexoThemesRadialGradientScriptable>();
    rings->Scriptable->Points = {{0, "card"}, {0.5f, "sun"}, {1, "coral"}};
    // Distances are measured in halves of the image: x = 50 of 100 is ring 0.5, and y = -37.5 of
    // 50 is 0.75, midway between two stops. The corner point is at about 1.27, beyond the last
    // ring, and shows nothing.
    ExpectAt({50, 0.1f}, ThemeColor("sun"));
    ExpectAt({0.1f, -37.5f}, Lerp(ThemeColor("sun"), ThemeColor("coral"), 0.5f));
    EXPECT_FALSE(ShownAt({90, 45}));
    // One centre vertex comes first, then 72 for the middle ring, so this is step 9 of the outer
    // one. At 5 degrees a step that is 45 degrees, and x must equal y: the steps are real angles,
    // not angles stretched with the ellipse.
    Vec3 diagonal = image->Geometry().Vertices[1 + 72 + 9].Position;
    EXPECT_NEAR(diagonal.x, diagonal.y, 0.01f);

    SwitchToThemeWith("sun", Blue);
    ExpectAt({50, 0.1f}, Blue);
    // A given source takes precedence over the theme, and the rings follow either one without a
    // call to SetDirty.
    rings->SetColorSource(std::make_shared<GivenColors>(std::map<std::string, Color>{{"sun", Green}}));
    ExpectAt({50, 0.1f}, Green);
}

TEST_F(GradientsTest, TwoThemedColoursHeedWhatIsMissing) {
    using enum ThemedGradient::Missing;
    const std::map<std::string, Color> both{{"top", Red}, {"bottom", Blue}, {"plain", Green}}, topOnly{{"top", Red}};
    const struct {
        GivenColors Source;
        ThemedGradient::Missing WhenMissing;
        Color Top, Bottom;
    } cases[] = {{GivenColors(both), KeepsAll, Red, Blue},
                 {GivenColors(both, "isSolid"), KeepsAll, Green, Green},
                 {GivenColors(topOnly), KeepsAll, White, White},
                 {GivenColors(topOnly), KeepsItsOwn, Red, White},
                 {GivenColors(topOnly), IsClear, Red, Clear}};
    auto* gradient = Add<TwoColorGradient>();
    auto* themed = Add<ThemedGradient>();
    themed->TopKey = "top", themed->BottomKey = "bottom", themed->SolidKey = "plain", themed->SolidStateKey = "isSolid";
    for (const auto& c : cases) {
        // Both colours start white in each case, so a white result means that the colour was left
        // alone and not carried over.
        gradient->Color1 = gradient->Color2 = White;
        themed->WhenMissing = c.WhenMissing;
        themed->SetColorSource(std::make_shared<GivenColors>(c.Source));
        EXPECT_EQ(gradient->Color1, c.Top);
        EXPECT_EQ(gradient->Color2, c.Bottom);
    }

    // Without a source the component returns to the theme and follows its changes again.
    // WhenMissing is still IsClear from the last case.
    themed->SetColorSource(nullptr);
    SwitchToThemeWith("top", Green);
    EXPECT_EQ(gradient->Color1, Green);
}

TEST_F(GradientsTest, ARadialCardMovesWithItsNodeAndCostsNothingAtRest) {
    auto* card = Add<UIRadialGradient>();
    RadialGradientSettings{.Center = {0.5f, 0.5f}, .Size = {0.5f, 0.5f}, .Color1 = Red, .Color2 = Blue}.Apply(card);
    // The centre of the gradient must travel with the node; if it stayed behind, the pixel in the
    // node's middle would no longer be nearly pure red.
    image->GetRectangle()->SetAnchoredPosition({0, 80});
    player.Frames(2);
    Vec2 middle = player.Place(image->GetNode());
    // Places count upwards from the bottom and picture rows downwards from the top, so y is turned
    // over.
    EXPECT_GT(player.Look().At(static_cast<int>(middle.x), static_cast<int>(player.ScreenSize().y - middle.y)).r, 240);

    // A card that doesn't move must not mark anything as changed, or the screen would be drawn
    // again each frame.
    uint64_t changes = App().Changes();
    player.Frames(3);
    EXPECT_EQ(App().Changes(), changes);
}

TEST_F(GradientsTest, FourCornerColoursReachTheShaderWithoutTheirOpacity) {
    auto* corners = Add<UIGradientImageEffect>();
    corners->SetImageColor(1, Green);
    // Colour 4 has an opacity of 0, yet its full blue must arrive in the channels.
    corners->SetImageColor(4, Blue.WithAlpha(0));
    EXPECT_EQ(image->Geometry().More.at(0).uv1, Vec4(0, 1, 0, 0));
    EXPECT_EQ(image->Geometry().More.at(0).uv3, Vec4(0, 0, 1, 1));
    corners->SetImageColor(2, Red);
    EXPECT_EQ(image->Geometry().More.at(0).uv2, Vec4(1, 0, 0, 0));
}

using ParticleScaleTest = KitFixture;

TEST_F(ParticleScaleTest, ScalesWithTheCameraAndPausesItsFader) {
    auto* effect = Make<ParticleSystemScaleSetter>("emoji/sparks");
    Particles* sparks = effect->ParticleSystems().at(0);
    effect->Setup(15);  // beyond both references
    EXPECT_FLOAT_EQ(effect->GetNode()->Scale().x, 3);
    EXPECT_FLOAT_EQ(sparks->Gravity.Max, 0.75f);

    auto opacity = [&] { return sparks->OwnMaterial()->GetColor("_Color").a; };
    effect->PlayParticles(true);
    // The wait has to end inside the fade, because a finished fade would make the pause below
    // prove nothing.
    player.Seconds(0.75);
    float fading = opacity();
    EXPECT_TRUE(fading > 0 && fading < 1) << fading;
    // Playing with false leaves the opacity where the fade had brought it, and the pause then
    // holds it exactly.
    effect->PlayParticles(false);
    effect->PauseParticles();
    player.Seconds(0.5);
    EXPECT_EQ(opacity(), fading);
    effect->UnPauseParticles();
    player.Seconds(0.5);
    EXPECT_EQ(opacity(), 0);
    // Playing with true starts over at full opacity at once, before another frame has passed.
    effect->PlayParticles(true);
    EXPECT_EQ(opacity(), 1);
}

}  // namespace
}  // namespace vellicor::ui

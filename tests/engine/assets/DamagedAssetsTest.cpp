/*
 * After an intact first round, damages one of five assets at random in each round and has the
 * engine load, show and play what is left, which must neither crash nor end the loop. Each round
 * writes all five into a fresh bundle, opens it, uses the template, sprite and sound if they can
 * be found, draws a frame and destroys the nodes it added. Problems reach the log, whose entries
 * are counted.
 */
#include <gtest/gtest.h>

#include <random>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/Packed.h"
#include "engine/assets/Template.h"
#include "engine/audio/AudioClip.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/text/Text.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Files.h"

namespace vellicor::engine {
namespace {

// Applies one to eight changes: a cut, a copy of up to 49 bytes inserted elsewhere, a gap of up to
// 19, or, twice as likely, one byte replaced. An earlier cut can leave nothing, so place takes the
// size as at least 1 and gives 0, which resize, insert, erase and substr accept for an empty
// string.
std::string Damaged(std::string bytes, std::mt19937& dice) {
    auto place = [&] { return dice() % std::max<size_t>(bytes.size(), 1); };
    for (unsigned i = dice() % 8 + 1; i > 0; --i) {
        switch (dice() % 5) {
            case 0:
                bytes.resize(place());
                break;
            case 1:
                bytes.insert(place(), bytes.substr(place(), dice() % 50));
                break;
            case 2:
                bytes.erase(place(), dice() % 20);
                break;
            default:
                if (!bytes.empty()) bytes[place()] = static_cast<char>(dice());
                break;
        }
    }
    return bytes;
}

// Mixes many kinds of component, with numbers, colours, ranges and references, so that a changed
// byte can land in many parsers. Its sprite and font are the dot and letters packed below.
constexpr const char* Window = R"(<Node name="window" size="300 200">
  <Canvas mode="World"/>
  <Image sprite="dot" type="Tiled" color="#ff8800" pixelsPerUnitMultiplier="1.5"/>
  <VerticalLayout padding="10 20 5 5" spacing="8" alignment="MiddleCenter" expandWidth="true"/>
  <Node name="title" width="120" height="40"><Text font="letters" text="Some &lt;b>words&lt;/b>" size="20" autoSize="true"/></Node>
  <Node name="grid" anchor="stretch" margin="10">
    <GridLayout cellSize="20 20" spacing="2 2" constraint="FixedColumnCount" constraintCount="3"/>
    <Node><Image type="Sliced" sprite="dot"/><RoundedCorners radius="6"/></Node>
    <Node scale="-1 1 0" rotation="30"><Image type="Filled" fillMethod="Radial360" fillAmount="0.4"/></Node>
    <Node><Particles maxCount="50" rateOverTime="20" lifetime="0.5..1" sizeOverLife="0 1; 1 0"/></Node>
  </Node>
  <Node name="list"><ScrollView content="#list/content" horizontal="false"/><Node name="content" size="100 900"/></Node>
</Node>)";

// What comes from a disk, a server or an artist may be anything: it is reported or shown, and the game goes on.
TEST(DamagedAssetsTest, AreReportedOrShown) {
    AllowLogged("");
    // The fixed seed gives the same rolls in every run, so a failing round can be repeated.
    std::mt19937 dice(1);
    Application app(
        {.Device = {.Name = "small", .Model = "small", .Width = 90, .Height = 160, .Dpi = 40}, .Headless = true});
    app.GetLog().SetQuiet(true);
    int reports = 0;
    app.GetLog().Listen([&](const std::string&, const std::string&, LogKind) { ++reports; });
    Node* root = app.GetScenes().Root();
    root->AddChild()->Add<Camera>();

    PackedTexture texture{.Width = 8, .Height = 8, .Pixels = std::vector<uint8_t>(256, 200)};
    PackedSprite sprite{.Texture = "picture", .Frame = {0, 0, 8, 8}, .Size = {8, 8}, .Border = {2, 2, 2, 2}};
    PackedFont font{.File = tests::ReadText("/usr/share/fonts/truetype/quicksand/Quicksand-Regular.ttf")};
    const std::pair<const char*, std::string> whole[] = {
        {"Texture", texture.Write()}, {"Sprite", sprite.Write()},
        {"Font", font.Write()},       {"AudioClip", tests::ReadText("tests/engine/audio/tone.ogg")},
        {"Template", Window},
    };
    const char* names[] = {"picture", "dot", "letters", "tone", "window"};
    for (int round = 0; round < 60; ++round) {
        BundleWriter writer;
        // Round 0 gets an index that no asset has, so nothing is damaged and no report may come.
        size_t damaged = round ? dice() % std::size(whole) : std::size(whole);  // first all is well
        for (size_t i = 0; i < std::size(whole); ++i) {
            writer.Add(whole[i].first, names[i], names[i],
                       i == damaged ? Damaged(whole[i].second, dice) : whole[i].second);
        }
        std::shared_ptr<AssetSource> bundle = app.GetAssets().OpenBytes(writer.Finish(), "damaged");
        if (auto window = bundle->Find<Template>("window")) window->Instantiate();
        root->AddChild()->Add<SpriteRenderer>()->SetSprite(bundle->Find<Sprite>("dot"));
        if (auto clip = bundle->Find<AudioClip>("tone")) OggReader(clip->Ogg()).Read(1000);
        app.Frame();
        app.GetRenderer().Draw();
        // Goes through a copy, since Destroy may change the list of children.
        for (const auto& child : std::vector(root->Children())) {
            if (!child->Get<Camera>()) child->Destroy();
        }
        if (round == 0) EXPECT_EQ(reports, 0);
    }
    // Some damage only changes a pixel and isn't noticed, so not every round has to report.
    EXPECT_GT(reports, 20);
}

}  // namespace
}  // namespace vellicor::engine

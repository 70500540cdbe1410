/*
 * Writes small source files into a temporary folder, runs the packer program on them, and checks
 * either its complaint, with file and line, or the bundle it wrote. Mistakes are compared as text,
 * while good results are opened again and read as sprites, textures or level text. The tests of
 * levels go through Level(), which puts the pieces at known lines; the others write their files
 * and call Run() themselves. The twins test takes a third way, since there the program speaks
 * although it succeeds.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/assets/Bundle.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/Packed.h"
#include "game/board/PieceLook.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/tools/RunTool.h"

namespace vellicor::engine {
namespace {

namespace fs = std::filesystem;

// Runs the packer on small files of its own.
struct PackerTest : ::testing::Test {
    const tests::TemporaryFolder folder;

    void SetUp() override {
        // The box covers 2 to 8 of the 10 units both ways, and "crate" is a second name for the
        // same drawing. Tests below count on these numbers.
        Write("art.json", R"({
	"prefix": "test",
	"icons": {
		"box": {
			"body": "<path fill=\"currentColor\" d=\"M2 2h6v6h-6z\"/>"
		}
	},
	"aliases": {
		"crate": {
			"parent": "box"
		}
	},
	"width": 10,
	"height": 10
})");
        Write("effects/glow.xml", "<Node/>");
    }

    void Write(const std::string& name, const std::string& text) {
        // The name may contain folders, as in "effects/glow.xml", and a stream does not create
        // them.
        fs::create_directories((folder / name).parent_path());
        std::ofstream(folder / name) << text;
    }
    // What it says; nothing when all went well.
    std::string Run(const std::string& arguments) {
        std::string said;
        const bool isPacked = tests::RunTool("assets/vellicor_pack", folder.Path(), arguments, said);
        // Success and silence must go together: a run that succeeds with a message, or fails
        // without one, fails the test here.
        EXPECT_EQ(isPacked, said.empty());
        return said;
    }
    std::string Level(const std::string& objects, const std::string& more = "") {
        Write("7-test.json",
              "{\"name\": \"Test\", \"size\": 100,\n\"background\": [\"<rect width='100' height='100'/>\"],\n"
              "\"objects\": [\n" +
                  objects + "\n]" + more + "}");
        return Run("level out 7-test.json art.json effects");
    }
    std::shared_ptr<const BundleFile> Open(const std::string& name) { return BundleFile::Open(folder / name); }
};

TEST_F(PackerTest, SaysWhichLineOfALevelIsWrong) {
    const std::string box = R"({"id": 1, "stage": 1, "art": "box", "at": [50, 60], "size": 20})";
    struct Case {
        std::string Objects, More, Expected;
    };
    const Case cases[] = {
        {R"({"id": 1, "stage": 1, "art": "bxo", "at": [50, 60], "size": 20})", "", ":4: no drawing is called 'bxo'"},
        {box + ",\n" + box, "", ":5: another piece has the id 1"},
        {R"({"id": 1, "stage": 1, "art": "box", "size": 20})", "", ":4: \"at\" is missing"},
        {R"({"id": 1, "stage": 2, "art": "box", "at": [50, 60], "size": 20})", "", ":4: stage 1 has no piece"},
        {R"({"id": 1, "stage": 1, "art": "box", "at": [250, 60], "size": 20})", "",
         ":4: 'box' lies beyond the picture"},
        {R"({"id": 1, "stage": 1, "art": "box", "at": [50, 60], "size": 20, "trun": 3})", "",
         ":4: nothing is called \"trun\""},
        {R"({"id": 1, "stage": 1, "name": "bad", "box": [9, 9], "at": [50, 60], "size": 20, "svg": ["<path d='M0 0'"]})",
         "", ":4: "},
        {box, ", \"effects\": [\n{\"object\": 3, \"kind\": \"glow\", \"at\": [1, 1]}]", ":6: no piece has the id 3"},
        {box, ", \"effects\": [\n{\"object\": 1, \"kind\": \"boom\", \"at\": [1, 1]}]",
         ":6: there is no effect 'boom'"},
        {box + ",", "", ":5: expected a value"},
    };
    for (const Case& c : cases) {
        std::string said = Level(c.Objects, c.More);
        EXPECT_TRUE(said.starts_with("7-test.json" + c.Expected)) << said << "expected " << c.Expected;
        // A level with a mistake must leave no bundle behind, not even a partial one.
        EXPECT_FALSE(fs::exists(folder / "out/level.bundle"));
    }
}

TEST_F(PackerTest, ASortingOrderMustNameItsBand) {
    // Deck+49 passes and Deck+50 does not, which pins the end of that band. A bare number is
    // refused even where it lies in a band: 1005 is answered with the name to write, Deck+5.
    const std::pair<std::string, std::string> cases[] = {
        {"Deck+49", ""},
        {"Backdrop", ""},
        {"1005", "name the band of this sorting order: write \"Deck+5\" for 1005\n"},
        {"Deck+50", "'Deck+50' is in no band of src/ui/SortingOrders.h\n"},
        {"Dock", "'Dock' is in no band of src/ui/SortingOrders.h\n"},
    };
    for (const auto& [order, mistake] : cases) {
        Write("data/templates/a.xml", "<Node>\n<Canvas sortingOrder=\"" + order + "\"/></Node>");
        // The canvas is on the second line of the template, hence the 2. The same file is written
        // over in each round.
        EXPECT_EQ(Run("data data.bundle data"), mistake.empty() ? "" : "data/templates/a.xml:2: " + mistake);
    }
}

TEST_F(PackerTest, SaysWhichLineOfOtherFilesIsWrong) {
    // The good files come first and pack silently. After that, each mistake is removed before the
    // same kind of bundle is packed again, so that an earlier complaint can't stand in the way of
    // the next one.
    Write("data/templates/ui/ok.xml", "<Node/>");
    Write("art/flat.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='4'/>");
    Write("icons.txt", "# names\nbox box\nball ball\n");
    Write("fonts.txt", "One one.ttf Two\n");
    EXPECT_EQ(Run("data data.bundle data"), "");
    EXPECT_EQ(Run("pictures p.bundle art icons.txt art.json"),
              "art/flat.svg:1: <svg> needs a width and a height, in points\n");
    fs::remove(folder / "art/flat.svg");
    EXPECT_EQ(Run("pictures p.bundle art icons.txt art.json"), "icons.txt:3: no drawing is called 'ball'\n");
    EXPECT_EQ(Run("fonts f.bundle fonts.txt ."), "fonts.txt:1: no font is called 'Two'\n");
    Write("data/Configs/shop.json", "{\n\"a\": \"b\"\n\"c\": 1}");
    EXPECT_EQ(Run("data data.bundle data"), "data/Configs/shop.json:3: expected , or }\n");
    fs::remove(folder / "data/Configs/shop.json");
    Write("data/settings/odd.json", "[1]");
    EXPECT_TRUE(Run("data data.bundle data").starts_with("data/settings/odd.json:1: settings are written as"));
    fs::remove(folder / "data/settings/odd.json");
    Write("data/templates/bad.xml", "<Node>\n<Node>\n</Nod>");
    EXPECT_TRUE(Run("data data.bundle data").starts_with("data/templates/bad.xml:3: "));
}

// The game reads both alike, and finds each value on the line where its author wrote it.
TEST_F(PackerTest, TakesSettingsAsJson) {
    Write("data/settings/shop.json", R"({"Shop": {
"open": true,
"prices": [0.5, 2],
"names": {"pt-BR": "Sim & \"n\u00e3o\""},
"none": null}})");
    ASSERT_EQ(Run("data data.bundle data"), "");
    auto bundle = Open("data.bundle");
    EXPECT_EQ(bundle->Entries().at(0).Type, "Shop");
    EXPECT_EQ(bundle->Bytes(0), R"(<Shop>
<open value="true"></open>
<prices><item value="0.5"></item><item value="2"></item></prices>
<names><item key="pt-BR" value="Sim &amp; &quot;não&quot;"></item></names></Shop>)");
}

// The lower left quarter is red, the rest clear.
TEST_F(PackerTest, TrimsPicturesAndRepeatsTheirEdges) {
    // The picture is 8 units wide at a density of 2, so 16 pixels. The red square is 4 units, or 8
    // pixels, and touches the left and lower edges; the frame therefore gains its clear pixel at
    // the top and right alone, which makes 9 by 9.
    Write("art/ui/corner.svg",
          "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8' data-density='2' data-pivot='0 1'>"
          "<path fill='#f00' fill-opacity='0.5' d='M0 4h4v4h-4z'/></svg>");
    Write("icons.txt", "crate crate");
    ASSERT_EQ(Run("pictures p.bundle art icons.txt art.json"), "");
    auto bundle = Open("p.bundle");
    auto read = [&](const char* name) { return bundle->Bytes(bundle->Named(name).at(0)); };
    PackedSprite sprite = PackedSprite::Read(read("ui/corner"));
    EXPECT_EQ(sprite.Size, (Vec2{16, 16}));
    EXPECT_EQ(sprite.Frame.Size(), (Vec2{9, 9}));  // one clear pixel where there is room
    EXPECT_EQ(sprite.Offset, Vec2());
    EXPECT_EQ(sprite.Pivot, (Vec2{0, 1}));
    EXPECT_EQ(sprite.PixelsPerUnit, 2);
    PackedTexture page = PackedTexture::Read(read(sprite.Texture.c_str()));
    // Reads the four bytes of one pixel, counted from the corner of the frame. The offset is added
    // before the cast to an unsigned type, so that a negative one reaches the pixels just outside
    // the frame; the frame must lie far enough inside the page for that.
    auto at = [&](float x, float y) {
        const uint8_t* p = &page.Pixels[(static_cast<size_t>(sprite.Frame.y + y) * static_cast<size_t>(page.Width) +
                                         static_cast<size_t>(sprite.Frame.x + x)) *
                                        4];
        return std::vector<int>(p, p + 4);
    };
    // Half of 255 is rounded to 128, in the red channel as in the opacity.
    const std::vector<int> red{128, 0, 0, 128}, clear{0, 0, 0, 0};  // colours are multiplied by their opacity
    EXPECT_EQ(at(3, 3), red);
    // This pixel lies outside the frame, where the red edge must be repeated. The next one, at 8,
    // is the ninth column of the frame and is clear.
    EXPECT_EQ(at(-1, -2), red);
    EXPECT_EQ(at(8, 3), clear);
    // The icon is found under the name in icons.txt and drawn through the alias in art.json.
    PackedSprite icon = PackedSprite::Read(read("icons/crate"));
    EXPECT_EQ(icon.Size / icon.PixelsPerUnit, (Vec2{32, 32}));
}

TEST_F(PackerTest, DrawsAPieceWhereItIsAuthored) {
    ASSERT_EQ(Level(R"({"id": 4, "stage": 1, "art": "box", "at": [50, 60], "size": 20})"), "");
    auto level = Open("out/level.bundle"), preview = Open("out/preview.bundle");
    EXPECT_EQ(preview->Entries().front().Name, "solved");
    // The drawing fills 6 of 10 units: 12 of 100 in the picture, with 2 pixels of room on each side.
    PackedSprite piece = PackedSprite::Read(level->Bytes(level->Named("pieces/4").at(0)));
    // The picture of 100 units becomes 2048 wide, so one unit is 20.48 and the 12 units of the box
    // are 245.76.
    float units = 2048 / 100.0f;
    EXPECT_NEAR(piece.Size.x / piece.PixelsPerUnit, 12 * units + 4 / piece.PixelsPerUnit, 2.5 / piece.PixelsPerUnit);
    std::string text = level->Bytes(level->Named("level").at(0));
    size_t at = text.find("<Node name=\"4 box\" position=\"");
    ASSERT_NE(at, text.npos) << text;
    // 29 is the length of the text searched for, so reading starts right after the opening quote.
    // Change both together.
    std::istringstream numbers(text.substr(at + 29));
    float x = 0, y = 0;
    numbers >> x >> y;
    // The piece is authored at 50 of 100 across, the middle of the picture, which is 0 in the
    // level.
    EXPECT_NEAR(x, 0, 2);
    EXPECT_NEAR(y, 50 * units, 2);
}

// Each could be dragged onto the outline of the other one, which refuses it.
TEST_F(PackerTest, FindsPiecesThatOnlyTheirColoursTellApart) {
    // The stage equals the id, so two flags fill stages 1 and 2 and neither is left empty.
    const auto flag = [](int id, const std::string& color, const std::string& badge, const std::string& more) {
        return "{\"id\": " + std::to_string(id) + ", \"stage\": " + std::to_string(id) +
               ", \"name\": \"flag\", \"box\": [100, 100], \"at\": [50, 60], " + more + ", \"svg\": [\"<path fill='" +
               color + "' d='M10 5h10l70 25-70 30v35h-10z'/><path fill='white' d='" + badge + "'/>\"]}";
    };
    // Both badges are centred on 46 30, so they differ in their outline and not in their place.
    const std::string disc = "M38 30a8 8 0 1 0 16 0a8 8 0 1 0-16 0", square = "M37 21h18v18h-18z";
    struct Case {
        std::string Color, Badge, More, Expected;
    };
    // Each flag is compared with a red one of size 20 with a disc. A size of 26 and a turn of 2
    // still make twins, while 32, a turn of 30, a flip or another badge do not. The output is a
    // line with the two ids.
    const Case cases[] = {
        {"navy", disc, "\"size\": 20", "1 2\n"},
        {"green", disc, "\"size\": 26, \"turn\": 2", "1 2\n"},
        {"red", square, "\"size\": 20", ""},
        {"navy", disc, "\"size\": 32", ""},
        {"navy", disc, "\"size\": 20, \"flip\": true", ""},
        {"navy", disc, "\"size\": 20, \"turn\": 30", ""},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(Level(flag(1, "red", disc, "\"size\": 20") + ",\n" + flag(2, c.Color, c.Badge, c.More)), "");
        std::string said;
        // Run() is of no use here, because it takes any output for a failure. The level read is
        // the one that the line above has just written.
        EXPECT_TRUE(tests::RunTool("assets/vellicor_pack", folder.Path(), "twins 7-test.json art.json", said));
        EXPECT_EQ(said, c.Expected) << c.Color << " " << c.More;
    }
}

// The game keeps foreign pieces out of a deck that a player would take for others.
TEST_F(PackerTest, TellsTheShapeOfAPieceHoweverItIsColouredTurnedAndSized) {
    // Packs a level with one piece and takes the text between the quotes of its first shape
    // attribute, as the game would read it.
    const auto shape = [&](const std::string& path, const std::string& more) {
        EXPECT_EQ(Level("{\"id\": 1, \"stage\": 1, \"name\": \"flag\", \"box\": [100, 100], \"at\": [50, 60], " + more +
                        ", \"svg\": [\"<path " + path + "/>\"]}"),
                  "");
        const std::string text = Open("out/level.bundle")->Bytes(0), key = "shape=\"";
        const size_t at = text.find(key) + key.size();
        return game::PieceLook::ReadShape(std::string_view(text).substr(at, text.find('"', at) - at));
    };
    const std::string flag = "d='M10 5h10l70 25-70 30v35h-10z'";
    const game::PieceLook look = shape(flag, "\"size\": 20");
    EXPECT_TRUE(look.Resembles(shape("fill='red' " + flag, "\"size\": 40, \"turn\": 30")));
    EXPECT_TRUE(look.Flipped().Resembles(shape(flag, "\"size\": 20, \"flip\": true")));
    // The pole is the same, but the cloth returns to it at 35 instead of 60. The outline still
    // measures 80 by 90, so the size alone can't tell the two apart.
    EXPECT_FALSE(look.Resembles(shape("d='M10 5h10l70 25-70 5v60h-10z'", "\"size\": 20")));
    // A shape that can't be read resembles nothing, not even an empty look.
    EXPECT_FALSE(game::PieceLook::ReadShape("damaged").Resembles({}));
}

}  // namespace
}  // namespace vellicor::engine

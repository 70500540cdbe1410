/*
 * Runs the catalogue tool on two small listings, one of regular and one of bonus levels, and
 * examines the bundle that it writes or the complaint that it prints. Run must come before Read,
 * since Read opens the bundle that Run has left in the fixture's folder. The levels are those of
 * the built assets, so the expected checksums are computed from their files and not written down
 * here.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "core/data/CrcCalculator.h"
#include "engine/assets/BundleFile.h"
#include "levels/catalogue/OrvilRecords.h"
#include "tests/support/Player.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/tools/RunTool.h"

namespace vellicor::tools {
namespace {

namespace fs = std::filesystem;
using namespace levels;

struct CatalogueToolTest : testing::Test {
    const tests::TemporaryFolder Folder;
    fs::path Levels = tests::Player::BuiltAssets() / "levels";

    std::string Run(const std::string& regular, const std::string& bonus) {
        // The streams are temporaries, closed at the end of their statements, so both files are
        // complete before the tool starts.
        std::ofstream(Folder / "regular.json") << regular;
        std::ofstream(Folder / "bonus.json") << bonus;
        std::string said;
        tests::RunTool("catalogue/vellicor_catalogue", Folder.Path(), "out.bundle . '" + Levels.string() + "'", said);
        return said;
    }
    template <class Catalog>
    std::shared_ptr<Catalog> Read(std::string_view name) {
        auto bundle = engine::BundleFile::Open(Folder / "out.bundle");
        std::string bytes = bundle->Bytes(bundle->Named(name).at(0));
        std::shared_ptr<Catalog> catalog;
        // The result is not looked at here; the pointer starts as null, and the tests check it
        // before they use it.
        OrvilDataFacade().TryDeserialize({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()}, catalog);
        return catalog;
    }
};

TEST_F(CatalogueToolTest, KnowsTheChecksumsOfTheBuiltLevels) {
    ASSERT_EQ(Run(R"({"id": 7, "servers": ["https://one.example/"], "levels": [{"id": 2}, {"id": 1, "subtype": 2}]})",
                  R"({"servers": ["https://two.example/"], "levels": [{"id": 3, "available": 1767225600}]})"),
              "");
    auto regular = Read<OrvilRegularCatalogServerData>("OrvilDefaultCatalog-Android");
    ASSERT_TRUE(regular && regular->IsValid());
    EXPECT_EQ(regular->CatalogId, 7);
    const std::vector<OrvilLevel>& listed = regular->OrvilContentLevels->Levels;
    ASSERT_EQ(listed.size(), 2);
    // The levels keep the order of the listing and are not sorted by id.
    EXPECT_EQ(listed[0].LevelId, 2);
    EXPECT_EQ(listed[0].GetLevelCrc(), core::CrcCalculator::GetCrc(Levels / "0/2/level.bundle"));
    EXPECT_EQ(listed[1].GetOpenedPreviewCrc(), core::CrcCalculator::GetCrc(Levels / "0/1/preview.bundle"));
    EXPECT_EQ(listed[1].GetLevelSubtype(), LevelSubtype::Mystery);
    auto bonus = Read<OrvilBonusCatalogServerData>("OrvilDefaultBonusCatalog-Android");
    ASSERT_TRUE(bonus && bonus->SearchByOrvilId(3));
    EXPECT_EQ(bonus->SearchByOrvilId(3)->AvailableDate, 1767225600);
}

TEST_F(CatalogueToolTest, SaysWhatIsWrong) {
    auto listing = [](const std::string& levels) { return R"({"servers": ["a"], "levels": [)" + levels + "]}"; };
    const std::string sound = listing(R"({"id": 1})");
    EXPECT_THAT(Run(listing("\n{\"id\": 777}"), sound), testing::StartsWith("./regular.json:2: there is no "));
    // A listing without levels has no line to blame, so only its file is named.
    EXPECT_EQ(Run(sound, listing("")), "./bonus.json: there are no levels\n");
    EXPECT_EQ(Run(sound, listing(R"({"set": "lost"})")), "./bonus.json:1: there are no pictures in ./lost\n");
}

}  // namespace
}  // namespace vellicor::tools

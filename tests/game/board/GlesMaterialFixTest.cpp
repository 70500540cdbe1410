/*
 * Checks that GlesMaterialFix reports shaders missing from a level's materials, and does not
 * repeat itself when the same level comes again. The level is a bare tree of nodes with sprite
 * renderers, and the reports are read from the bridge test's Native.
 */
#include "engine/drawing/SpriteRenderer.h"
#include "game/board/GlesMaterialFix.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "tests/platform/BridgeTest.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Fields.h"

namespace vellicor::game {
namespace {

struct GlesMaterialFixTest : platform::BridgeTest {
    static std::shared_ptr<Material> Named(const std::string& shader) {
        auto material = std::make_shared<Material>();
        // Writes the field directly, so a material can name a shader that does not exist.
        tests::SetField(material.get(), "shader", shader);
        return material;
    }
};

TEST_F(GlesMaterialFixTest, ReportsWhatIsMissingOnceALevel) {
    ExpectLogged("shader Water/Deep is missing");
    platform::TalvenorAnalytics::OnBeforeSplashScreen();
    std::shared_ptr<Node> level = Node::Make("Level");
    for (const char* shader : {"Sprites/Default (Instance)", "Water/Deep", "Water/Shallow"}) {
        level->AddChild()->Add<SpriteRenderer>()->SetSharedMaterial(Named(shader));
    }
    level->Child(0)->SetActive(false);
    GlesMaterialFix fix;
    // Level 7 comes twice, so three calls give only two reports.
    for (int id : {7, 7, 8}) fix.UpdateShadersForLevel(*level, id);
    std::vector<std::string> reports = Native->TakeReports();
    ASSERT_EQ(reports.size(), 2u);
    EXPECT_NE(reports[0].find("Water/Deep"), std::string::npos);
}

}  // namespace
}  // namespace vellicor::game

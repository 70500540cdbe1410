/*
 * Checks with the real picture bundles that an extra piece never looks like a piece of the picture
 * being played, nor like another extra piece. Every special picture is paired with every other
 * one, pieces are chosen among the drawings both have, and KeepLooksApart has to give them
 * different ones.
 */
#include <filesystem>
#include <set>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "game/board/PieceInfo.h"
#include "host/DesktopHost.h"
#include "retention/extra_pieces/board/ExtraPieceLooks.h"
#include "start/StartOrder.h"
#include "tests/support/Player.h"

namespace vellicor::retention {
namespace {

// "12 rocket" shows the drawing of a rocket.
std::string DrawingOf(const Node& piece) {
    // Cuts after the first space, so "12 red rocket" gives "red rocket". Without a space, find
    // returns npos, adding one wraps it to zero, and the whole name is kept.
    return piece.Name().substr(piece.Name().find(' ') + 1);
}

// Content points into the node tree that Level owns, so the two must stay together. Level is
// declared first because members are initialised in that order and Content is parsed from it.
struct ShippedPicture {
    std::shared_ptr<Node> Level;
    ExtraPiecesGroupsParser::Result Content;
    std::set<std::string> Drawings;

    explicit ShippedPicture(const std::string& bundle)
        : Level(App().GetAssets().Open(bundle)->First<Template>()->InstantiateDetached()),
          Content(ExtraPiecesGroupsParser::Parse(*Level)) {
        for (const game::PieceInfo* piece : Content.Pieces) Drawings.insert(DrawingOf(*piece->GetNode()));
    }
};

// Each picture of the bonus catalogue may be the special one while any other picture is played.
TEST(ExtraPiecesLooks, NoShippedPictureGetsAPieceWithADrawingOfItsOwn) {
    const tests::Player player;
    const std::shared_ptr<host::DesktopHost> host = host::DesktopHost::Start();
    start::InstallClasses();
    std::map<int, ShippedPicture> pictures;
    for (const auto& folder : std::filesystem::directory_iterator(tests::Player::BuiltAssets() / "levels/0")) {
        const int number = std::stoi(folder.path().filename());
        // Pictures below 300 are loaded. All of them serve as the played picture, and those from
        // 100 on also as the special one.
        if (number < 300) pictures.try_emplace(number, folder.path() / "level.bundle");
    }

    int twins = 0;
    for (const auto& [special, lender] : pictures) {
        if (special < 100) continue;
        for (const auto& [number, picture] : pictures) {
            std::vector<std::string> others;  // so that the deck gets all those that both have
            for (const game::PieceInfo* piece : lender.Content.Pieces) {
                if (!picture.Drawings.contains(DrawingOf(*piece->GetNode()))) others.push_back(piece->Id());
            }
            // A picture is not paired with itself, and a pair without any common drawing has
            // nothing to keep apart.
            if (number == special || others.size() == lender.Content.Pieces.size()) continue;
            const std::vector<ExtraPiece> pieces = SelectExtraPieces(lender.Content, special, others, 4);
            std::set<std::string> drawings = picture.Drawings;
            for (const ExtraPiece& piece : KeepLooksApart(*picture.Level, pieces, CopyLooks(lender.Content, pieces))) {
                const std::string drawing = DrawingOf(*piece.ViewReference);
                // The set starts with the played picture's drawings and grows with each extra
                // piece, so one failing insert covers both kinds of twins.
                EXPECT_TRUE(drawings.insert(drawing).second) << drawing << " of " << special << " in " << number;
                ++twins;
            }
        }
    }
    // Guards against a test that passes because no bundles were found or no pair shared a drawing.
    EXPECT_GT(twins, 1000);
}

}  // namespace
}  // namespace vellicor::retention

/*
 * Tests how extra pieces are chosen from a picture and how collecting them moves an event forward.
 * The first two tests build a level by hand and call SelectExtraPieces directly; the others run
 * the game through ExtraPiecesTest, where pieces are prepared in the cache, read with PreparedIds
 * and handed back by CompletePieces. Preparation takes time, so a test waits with AwaitPieces
 * before it reads the cache. Changes made through Record() are followed by Save() where a restart
 * has to find them.
 */
#include <set>

#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/Texture.h"
#include "game/board/PieceInfo.h"
#include "levels/assets/AssetsManager.h"
#include "savedata/player/AdditionalLevelsProvider.h"
#include "savedata/player/PlayerData.h"
#include "services/server/Server.h"
#include "tests/retention/extra_pieces/ExtraPiecesTest.h"
#include "tests/support/Fields.h"

namespace vellicor::retention {
namespace {

using ExtraPiecesCollecting = ExtraPiecesTest;

// A level whose pieces are named by their number and their atlas: "1a", "2a", "3b".
struct ExtraPiecesSelection : testing::Test {
    tests::Player Stage;
    std::shared_ptr<Node> Level = Node::Make();

    // Adds one piece per character of `atlases`, so "aab" gives two pieces on atlas a and one on
    // b. The numbering runs on across calls, which keeps the ids unique when a test adds several
    // groups.
    void AddPieces(const std::string& atlases, const std::string& group = " Group 1", const std::string& name = "cat") {
        Node* parent = Level->AddChild(group);
        for (const char atlas : atlases) {
            auto texture = Texture::FromPixels(1, 1, std::array<uint8_t, 4>{});
            texture->SetName({atlas});
            Node* piece = parent->AddChild(name);
            piece->Add<SpriteRenderer>()->SetSprite(Sprite::Make(texture));
            tests::SetField(piece->Add<game::PieceInfo>(), "number", ++_count);
            tests::SetField(piece->Get<game::PieceInfo>(), "idByTime", std::string{atlas});
        }
    }
    // Each piece is written as its id, followed by that of its picture if that is borrowed.
    std::string Select(const std::vector<std::string>& completed, int count) const {
        // A picture is borrowed when the view belongs to another piece: "10c/4b" is piece 10c
        // drawn as 4b. The order of the result is kept, so the expectations check the order as
        // well.
        std::string text;
        for (const ExtraPiece& piece : SelectExtraPieces(ExtraPiecesGroupsParser::Parse(*Level), 7, completed, count)) {
            const std::string shown = piece.ViewReference->Get<game::PieceInfo>()->Id();
            text += (text.empty() ? "" : " ") + piece.Id + (shown == piece.Id ? "" : "/" + shown);
        }
        return text;
    }

private:
    int _count = 0;
};

// The ten pieces are 1a to 3a, 4b to 8b, 9c and 10c. The atlas with the most pieces left wins,
// which is b with five at first.
TEST_F(ExtraPiecesSelection, TakesItsPicturesFromOneAtlas) {
    AddPieces("aaabbbbbcc");
    EXPECT_EQ(Select({}, 2), "4b 5b");
    EXPECT_EQ(Select({"4b", "5b"}, 2), "1a 2a");  // the first of two equally long lists
    // Five pieces are wanted, but the longest list, b, has three left. The other two come from c
    // and a and are shown as the completed 4b and 5b, so that the whole selection still draws from
    // atlas b.
    EXPECT_EQ(Select({"1a", "4b", "5b", "9c"}, 5), "6b 7b 8b 10c/4b 2a/5b");

    // Here 4b is the one completed piece of atlas b that can lend its picture. It goes to 2a, so
    // 3a keeps its own look and the message is logged. Nine pieces are asked for and six are left,
    // so the result is shorter than the count.
    ExpectLogged("can't select fake view for piece 3a");
    EXPECT_EQ(Select({"1a", "4b", "9c", "10c"}, 9), "5b 6b 7b 8b 2a/4b 3a");
}

// Four pieces are added, numbered 1 to 4. The name "sparkFX" and the groups "Line Group 1" and
// "Background" each keep a piece out, so 4a is the whole result although four are wanted.
TEST_F(ExtraPiecesSelection, LeavesOutDecorationAndLines) {
    AddPieces("a", "Group 1", "sparkFX");
    AddPieces("a", "Line Group 1");
    AddPieces("a", "Background");
    AddPieces("a", "Group 2");
    EXPECT_EQ(Select({}, 4), "4a");
}

// Plays a two-level event to its end and follows the first level's pieces on the way. The set
// shows that no id is offered again after it was collected, and its final size that none was left
// out.
TEST_F(ExtraPiecesCollecting, LevelsOfferTheirShareUntilEveryPieceIsFoundOnce) {
    Start(R"({"special_levels_count": 2})");
    AwaitPieces();
    const int total = Provider().GetPiecesCountInLevel(0);
    std::set<std::string> found;
    std::vector<int> shares;
    while (!Provider().IsWon()) {
        Cache().PrepareNextDraggablePieces();
        AwaitPieces();
        // Once the first level is unlocked the prepared ids belong to the second one, and they
        // must not be counted towards `total`.
        for (const std::string& id : Provider().IsLevelUnlocked(0) ? Lines{} : PreparedIds()) {
            EXPECT_TRUE(found.insert(id).second) << id;
        }
        // Collect() prepares once more before it completes the pieces. That second request has to
        // lead to the same selection, or the ids noted above would not be the ones collected.
        shares.push_back(Collect());
        ExtraPieces().CompletePieces({});  // a level without extra pieces changes nothing
    }
    EXPECT_EQ(std::ssize(found), total);
    // The first nine shares add up to 24 pieces. Reading them, and the tenth below, needs a loop
    // that ran at least ten times.
    EXPECT_THAT(std::span(shares).first(9), testing::ElementsAre(1, 2, 3, 3, 3, 4, 2, 3, 3));
    EXPECT_LE(shares[9], 2);
    EXPECT_EQ(Record().GetLevelsCount(), 2);
    // With the event won there is no level left to take pieces from, so a further request must
    // leave the cache unprepared.
    Cache().PrepareNextDraggablePieces();
    Game->Seconds(0.5);
    EXPECT_FALSE(Cache().PiecesPrepared());
}

// The factor multiplies what was collected, and the result is cut to what the level still lacks.
// Three pieces at 1.5 make 4.5, counted as 5 with 2 of them bonus; at 3 they make 9, but with 4
// missing just 4 count, 1 of them bonus, and the level unlocks.
TEST_F(ExtraPiecesCollecting, TheFactorAddsBonusPiecesAsFarAsPiecesAreMissing) {
    Start("{}", R"({"Pieces": 0})");
    AwaitPieces();
    const struct {
        float Factor;
        int Missing;  // before three pieces are collected
        int Counted, Bonus;
        bool Unlocks;
    } cases[] = {{1.5f, 20, 5, 2, false}, {3, 10, 9, 6, false}, {3, 4, 4, 1, true}};
    for (const auto& one : cases) {
        Record().SegmentParams.PieceFactor = one.Factor;
        // Sets the bonus so that completed pieces, bonus and `Missing` add up to the level's
        // total. This puts the level at the wanted distance from its unlock, whatever the earlier
        // cases collected.
        Record().AccumulatedBonusPieces =
            Provider().GetPiecesCountInLevel(0) - Record().GetCompletedPiecesCount() - one.Missing;
        ASSERT_EQ(Collect(), 3);
        const auto& result = Cache().LastCollection();
        EXPECT_EQ(std::tuple(result.CompletedPiecesCount, result.BonusPiecesCount, result.UnlockedLevel),
                  std::tuple(one.Counted, one.Bonus, one.Unlocks));
    }
    // The unlock moves on to the next level, which starts from zero: the five surplus pieces of
    // the last case are not carried over.
    EXPECT_EQ(Provider().GetCurrentLevelIndex(), 1);
    EXPECT_EQ(Provider().GetCompletedPiecesCountForCurrentLevel(), 0);
    EXPECT_EQ(Record().GetLevelsCount(), 3);
}

// Covers a selection that can be restored in part and one that can't be restored at all. The part
// that is left is used as it is, without filling up the gap; with nothing left, a new selection is
// made, and it equals the first one.
TEST_F(ExtraPiecesCollecting, AStoredSelectionComesBackUnlessNothingOfItIsLeft) {
    Start();
    Collect();
    const std::string collected = Record().GetCompletedPieces().front();
    Cache().PrepareNextDraggablePieces();
    AwaitPieces();
    const Lines chosen = PreparedIds();

    // Each pair names the piece that lends its look and then the piece to be found. The first pair
    // is intact; the second asks for a look that doesn't exist, so its piece is dropped although
    // the piece itself is there.
    Record().SelectPieces({{collected, chosen[1]}, {"gone", chosen[0]}});
    Provider().Save();
    ExpectLogged("pieceView null; pieceData ok");
    Restart();
    AwaitPieces();
    EXPECT_EQ(PreparedIds(), Lines{chosen[1]});
    EXPECT_EQ(Cache().GetExtraPieces()[0].ViewId, collected);

    Record().SelectPieces({{"gone", "gone"}, {"gone", "gone"}});
    Provider().Save();
    ExpectLogged("pieceView null; pieceData null");
    Restart();
    AwaitPieces();
    EXPECT_EQ(PreparedIds(), chosen);
}

// One piece has been collected, so the first level counts as begun. When its id can't be found,
// the player gets a replacement that is already unlocked, and the event goes on with the next
// level.
TEST_F(ExtraPiecesCollecting, LevelsThatLeftTheCatalogueAreReplacedAndBegunOnesUnlocked) {
    Start();
    Collect();
    Record().SetLevelId(0, 9000);
    Provider().Save();
    ExpectLogged("Level with Orvil ID: 9000 not found");
    Restart();
    AwaitPieces();
    EXPECT_TRUE(Provider().IsLevelUnlocked(0));
    EXPECT_NE(Record().GetLevelIdAtIndex(0), 9000);

    // The same loss is met on a second path, while levels are preloaded in a running game. The
    // replacement must also be entered among the additional levels with an issue date, since the
    // player now owns it.
    Record().SetLevelId(0, 9001);
    ExpectLogged("Level with not found for autodownload");
    ProjectContext::GetInstance<levels::AssetsManager>()->PreloadLevels();
    EXPECT_NE(Record().GetLevelIdAtIndex(0), 9001);
    uint32_t date = 0;
    auto& bonusLevels = ProjectContext::GetInstance<savedata::PlayerData>()->AdditionalLevels();
    EXPECT_TRUE(bonusLevels.TryGetLastIssueDateByOrvilId(Record().GetLevelIdAtIndex(0), date))
        << "it must not come twice";
    EXPECT_EQ(Provider().GetCurrentLevelIndex(), 1);
}

// Two levels are unlocked and completed, so the current one has index 2. It and the one after it
// are fetched, while the two finished ones are left alone.
TEST_F(ExtraPiecesCollecting, OnlyLevelsThatAreStillToBePlayedAreDownloadedAhead) {
    Start("{}", R"({"Unlocked": 2, "Completed": 2})");
    Game->Seconds(1);
    std::vector<bool> isDownloaded;
    for (int id : Record().GetLevelIds()) {
        isDownloaded.push_back(ProjectContext::GetInstance<levels::AssetsManager>()->IsLevelDownloaded(id));
    }
    EXPECT_THAT(isDownloaded, testing::ElementsAre(false, false, true, true));
}

// The fault is set before the date passes the event's end, so the next event's downloads meet it
// from the start. After 30 seconds there are exactly four error events, and the banner shows its
// text in place of the progress.
TEST_F(ExtraPiecesCollecting, AFailingDownloadIsGivenUpUntilTheNextRequest) {
    Start();
    services::Server::Current().SetFault("content", "down");
    AllowLogged("content.localhost");
    Sent->Take();
    PassTo({2026, 3, 16, 10});
    Game->TapOnceStill("OK");
    Game->Seconds(30);
    EXPECT_FALSE(Cache().PiecesPrepared());
    EXPECT_EQ(Sent->Take("g_download_error").size(), 4u);
    EXPECT_TRUE(Game->TryFind("ExtraPieceBanner/EventText"));

    services::Server::Current().SetFault("content", "none");
    // The server answering again is not enough; this request is what starts the download anew.
    Cache().PrepareNextDraggablePieces();
    Game->WaitFor("ExtraPieceBanner/Progress");
}

// The request is made for event 2 and not awaited, so it may still be under way when event 3
// begins. Whatever becomes of it must not reach the new event's cache or its stored selection.
TEST_F(ExtraPiecesCollecting, ADownloadForAnEndedEventDoesNotFillTheNextOne) {
    Start();
    Collect();
    Cache().PrepareNextDraggablePieces();
    // SetDate is used instead of PassTo, so that no time passes in the game before the event is
    // ended by hand. FinishEvent comes first and HandlePopupClosed second, after which the record
    // holds the next event.
    Game->SetDate({2026, 3, 16, 10});
    services::Server::Current().SetFault("content", "silent");
    Lifecycle().FinishEvent();
    Lifecycle().HandlePopupClosed();
    Game->Seconds(1);
    EXPECT_EQ(Record().EventId, 3);
    EXPECT_FALSE(Cache().PiecesPrepared());
    EXPECT_THAT(Record().GetSelectedPieces(), testing::IsEmpty());
}

}  // namespace
}  // namespace vellicor::retention

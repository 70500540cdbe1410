/*
 * Plays one level to its end under several mixes of variants, to find settings that break each
 * other. AllVariants reads the names from the scenarios, VariantsOf works out what belongs to a
 * mix, and SetUp lays those configurations over one another before restarting the game. A separate
 * test checks that the mixes together bring every two variants into the same game, so a new mix or
 * variant has to keep that complete.
 */
#include <set>

#include "game/deck/DeckInputController.h"
#include "game/hints/BoostersInput.h"
#include "savedata/player/PlayerData.h"
#include "tests/support/OwnConfiguration.h"
#include "tests/variants/decks/VariantGame.h"

namespace vellicor::variants {
namespace {

// The variants are the scenarios variant-NAME; a mix has all their configurations at once. A variant that no mix names
// leaves the deck and the hint as they are, and is part of every mix.
struct Mix {
    const char* Name;
    const char* Device;
    std::vector<std::string> Variants;
    const char* More = "{}";  // further configuration
};

// The test names are made from this text, so each Name must be unique and hold only characters
// allowed in a test name.
void PrintTo(const Mix& mix, std::ostream* out) {
    *out << mix.Name;
}

// One setting chooses between the two of such a pair, so they can't be on together.
const std::set<std::set<std::string>> Alternatives = {{"soft-hint", "soft-hint-beam"}};

constexpr const char* WithEconomy = R"({"iap_economy": {"iap_economy": 2, "starter_pack_start_session": 10}})";

const Mix Mixes[] = {
    {"TwoRows", "phone", {"two-rows", "soft-hint"}},
    {"TwoRowsOfTiles", "phone", {"two-rows", "tiles", "hover", "freeplace", "soft-hint-beam"}, WithEconomy},
    {"Endless", "phone", {"endless", "freeplace", "soft-hint"}, R"({"place_on_release": 1})"},
    {"EndlessTiles", "phone", {"endless", "tiles", "soft-hint-beam"}, R"({"deck": {"item_movability": 1}})"},
    {"TabletTiles", "tablet", {"two-rows", "endless", "tiles", "hover", "soft-hint"}},
    {"TabletEndless", "tablet-landscape", {"endless", "tiles", "freeplace"}, WithEconomy},
    {"Columns", "tablet-landscape", {"three-columns", "soft-hint-beam"}, WithEconomy},
    {"ColumnsOverAll",
     "tablet",
     {"three-columns", "two-rows", "endless", "tiles", "hover", "freeplace", "soft-hint"},
     R"({"orientation_lock": 0})"},
};

// Gives the names without their prefix: variant-tiles becomes tiles. A new scenario with that
// prefix joins the tests without any change here.
std::vector<std::string> AllVariants() {
    constexpr std::string_view Prefix = "variant-";
    std::vector<std::string> variants;
    for (const std::string& scenario : desktop::Scenario::Names(tests::Player::BuiltAssets())) {
        if (scenario.starts_with(Prefix)) variants.push_back(scenario.substr(Prefix.size()));
    }
    return variants;
}

// Removes every name that some mix lists, then adds this mix's own. TwoRows thus gets two-rows and
// soft-hint but not tiles, which other mixes name, along with all the variants that no mix names.
// Its own come last, so their configurations are patched over the others.
std::vector<std::string> VariantsOf(const Mix& mix) {
    std::vector<std::string> variants = AllVariants();
    for (const Mix& each : Mixes) {
        for (const std::string& named : each.Variants) std::erase(variants, named);
    }
    variants.insert(variants.end(), mix.Variants.begin(), mix.Variants.end());
    return variants;
}

TEST(VariantMixesTest, EveryPairOfVariantsMeets) {
    // The alternatives count as met from the start, because no mix may contain both. Sets make the
    // order within a pair irrelevant.
    std::set<std::set<std::string>> met = Alternatives;
    for (const Mix& mix : Mixes) {
        const std::vector<std::string> variants = VariantsOf(mix);
        for (const std::string& one : variants) {
            for (const std::string& other : variants) met.insert({one, other});
        }
    }
    const std::vector<std::string> variants = AllVariants();
    for (const std::string& one : variants) {
        for (const std::string& other : variants) EXPECT_TRUE(met.contains({one, other})) << one << " and " << other;
    }
}

struct VariantPairsTest : testing::TestWithParam<Mix> {
    VariantGame Game{"variant-contourless", GetParam().Device};

    void SetUp() override {
        JsonValue& configuration = Game.GetScenario().Configuration;
        for (const std::string& name : VariantsOf(GetParam())) {
            // Later patches go over earlier ones, so More, applied after the loop, has the last
            // word. The restart makes the running game start with the result.
            configuration.Patch(tests::OwnConfigurationOf("variant-" + name));
        }
        configuration.Patch(JsonValue::Parse(GetParam().More));
        Game.Restart();
    }

    // Waits until input is possible and the deck is at rest, then accounts for every piece. A
    // loose piece is in the deck exactly once, or not at all if it lies on the board. Loose and
    // matched pieces must add up to the level's total: with 36 pieces and 3 matched, 33 have to be
    // loose.
    void ExpectNothingLostOrLocked(const char* after) {
        SCOPED_TRACE(after);
        Game.Expect("input", [&] {
            return !Game.Deck().IsLocked() && game::DeckInputController::IsEnabled() && game::BoostersInput::Enabled();
        });
        Game.Seconds(1);
        Game.Rest();
        const game::DraggablePieces loose = Game.Stages().GetAllDraggablePieces();
        for (const auto& piece : loose) {
            const bool liesOnBoard = piece->State == game::DraggablePieceState::FreeOnField;
            EXPECT_EQ(std::ranges::count(Game.Deck().CurrentPieces(), piece), liesOnBoard ? 0 : 1) << piece->PieceId();
        }
        EXPECT_EQ(loose.size() + Game.Model().Data->IdsOfMatchedPieces().size(),
                  Game.View().Level()->GetLevelData()->TotalPiecesCount());
    }

    void UseHint() {
        const auto hints = [] {
            return VariantGame::Service<savedata::PlayerData>().GetBoosterCount(savedata::BoosterType::Hint);
        };
        const int before = hints();
        Game.Tap(Game.Place(Game.View().HintView()->GetNode()));
        Game.Seconds(4);
        EXPECT_EQ(hints(), before - 1);
        // The tip need not be there. If it is, it is touched away and its fade awaited, so that it
        // can't get in the way of the next step.
        if (Game.TryFind("Tip")) Game.Take({"touch=NavBar/Progress", "gone=Fade"});
    }
};

TEST_P(VariantPairsTest, ALevelIsPlayedToItsEnd) {
    Game.OpenLevel();
    Game.Take({"pieces=2", "drop-on-board"});
    ExpectNothingLostOrLocked("a wrong drop");

    UseHint();
    Game.Take({"pieces=1", "early-piece"});
    ExpectNothingLostOrLocked("a hint");

    game::DraggablePiece& held = Game.Piece(0);
    Game.Hand.BringIntoReach(held);
    Game.Hand.PickUp(held);
    // The release comes after the turn, so the drag begun above lasts through the change of
    // layout.
    Game.Take({"turn", "wait=1", "release", "pieces=4"});
    ExpectNothingLostOrLocked("a turn with a piece in hand");

    // Taken before the game is killed, since the number has to come back from what was already
    // saved by then.
    const size_t placed = Game.Model().Data->IdsOfMatchedPieces().size();
    Game.KillAndRestart();
    Game.OpenLevel();
    EXPECT_EQ(Game.Model().Data->IdsOfMatchedPieces().size(), placed);
    Game.Take({"pieces=3", "drop-on-board"});
    ExpectNothingLostOrLocked("a restart");

    // Clears the settings in the middle of the level, so that a level begun with the variants must
    // also be finished without them.
    Game.Configure(R"({"deck_params": 0, "soft_pieces": null, "soft_hint": null, "gs_animations": null,
                       "stage_celebration": null, "ipad_gs": 0})");
    Game.Take({"level", "for=Continue"});
}

INSTANTIATE_TEST_SUITE_P(Mixes, VariantPairsTest, testing::ValuesIn(Mixes), testing::PrintToStringParamName());

}  // namespace
}  // namespace vellicor::variants

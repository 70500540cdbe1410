/*
 * Runs the whole game for the tests of extra pieces and gives them short ways to its parts. A test
 * may change Setup, then calls Start, which configures the game, stores the progress and restarts
 * it. After that it moves the clock with PassTo, or changes the configuration and restarts.
 */
#pragma once

#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "desktop/Launch.h"
#include "retention/extra_pieces/ExtraPieceController.h"
#include "retention/extra_pieces/ExtraPiecesWrapper.h"
#include "tests/support/Game.h"
#include "tests/support/SentEvents.h"

namespace vellicor::retention {

// The whole game on Wednesday, 11 March 2026, in the second week of the schedule. The player has twelve pictures.
class ExtraPiecesTest : public testing::Test {
protected:
    using Lines = std::vector<std::string>;

    // Read when Start creates the game, so a test that needs another time zone or date has to
    // change it before that call.
    tests::Player::Setup Setup{.Scale = 0.25f, .Date = {2026, 3, 11, 10}};
    std::unique_ptr<tests::GamePlayer> Game;
    // Listens to the game it was created with. It is declared after Game and is therefore
    // destroyed before it.
    std::optional<tests::SentEvents> Sent;

    // `params` changes the configuration's "special_levels", and `progress` is a scenario's "SpecialLevels".
    void Start(const std::string& params = "{}", const std::string& progress = {}, int pictures = 12) {
        Game = std::make_unique<tests::GamePlayer>(Setup);
        Sent.emplace(*Game);
        desktop::Scenario& scenario = Game->GetScenario();
        Configure(R"({"levels_availability": 1})");
        // Applied after the preset above, so that a test's own values have the last word.
        Configure(params);
        scenario.Progress["Pictures"] = pictures;
        if (!progress.empty()) scenario.Progress["SpecialLevels"] = JsonValue::Parse(progress);
        Game->Restart();
        // The progress is stored through the running services, so the game is started once for
        // that alone. The restart at the end then loads what was stored.
        Game->WaitUntil("the services to start", desktop::HaveServicesStarted, 1200);
        desktop::StoreProgress(scenario);
        Restart();
    }
    // Changes the scenario and not the running game; the tests restart the game afterwards to let
    // it take effect.
    void Configure(const std::string& params) {
        Game->GetScenario().Configuration["special_levels"].Patch(JsonValue::Parse(params));
    }
    void Restart(const std::string& screen = "gallery_screen") {
        Game->Restart();
        Game->WaitForScreen(screen);
        Game->Seconds(0.6);
    }
    // Moves the clock of the running game without a restart, then lets it run for a moment so that
    // it can notice the new date.
    void PassTo(DateTime date) {
        Game->SetDate(date);
        Game->Seconds(0.6);
    }
    void AwaitPieces() {
        Game->WaitUntil("the extra pieces", [] { return Cache().PiecesPrepared(); });
    }
    // Counts the prepared pieces as a won level does, and returns how many they were.
    int Collect() {
        Cache().PrepareNextDraggablePieces();
        AwaitPieces();
        // The ids are copied before they are completed, since completing them may change the
        // cache. The count returned is that of the real pieces, without the bonus from the factor.
        const Lines ids = PreparedIds();
        ExtraPieces().CompletePieces(ids);
        return static_cast<int>(ids.size());
    }

    static Lines PreparedIds() {
        Lines ids;
        for (const ExtraPiece& piece : Cache().GetExtraPieces()) ids.push_back(piece.Id);
        return ids;
    }
    // These ask ExtraPieces() anew on every call. Call them again after a restart instead of
    // keeping a reference from before it.
    static ExtraPieceDataProvider& Provider() { return ExtraPieces().DataProvider(); }
    static savedata::ExtraPiecesData& Record() { return Provider().Data(); }
    static ExtraPiecePiecesCache& Cache() { return ExtraPieces().Cache(); }
    static ExtraPieceEventLifecycle& Lifecycle() { return ExtraPieces().Lifecycle(); }
};

}  // namespace vellicor::retention

/*
 * Places the same piece on a phone and on a tablet and checks what reaches the analytics sender:
 * the piece's id, the seconds since it was pulled and, on the phone alone, where it belongs as a
 * share of the screen. The recording sender is registered before the piece is placed.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "app/analytics/EventsSenders.h"
#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "engine/drawing/Camera.h"
#include "game/pieces/DraggablePiece.h"
#include "tests/support/BoardScene.h"
#include "tests/support/Player.h"

namespace vellicor::game {
namespace {

using tests::BoardScene;

// Keeps the latest report only; Position stays empty if none was sent.
struct Reports : app::IPieceEventsSender {
    std::string Id;
    float Seconds = 0;
    std::optional<Vec2> Position;
    void SendMatchSuccess(levels::LevelModel&, const std::string& pieceId, float secondsDragged,
                          std::optional<Vec2> position) override {
        Id = pieceId;
        Seconds = secondsDragged;
        Position = position;
    }
};

TEST(MatchPieceEventHandlerTest, TellsWhereAPieceBelongsOnPhones) {
    for (const char* device : {"phone", "tablet"}) {
        SCOPED_TRACE(device);
        tests::Player player({.Device = device, .Begin = [] { BoardScene::ShowMadeUp(3, 200); }});
        auto services = std::make_shared<ContextBase>();
        auto reports = std::make_shared<Reports>();
        services->Bind<app::IPieceEventsSender>(reports);
        ProjectContext::GetGlobalContext().RegisterContext(services);

        DraggablePiece& piece = *BoardScene::Current().Stage().DraggablePieces[1];
        piece.LastTimePulled = DateTime::Now();
        // The clock moves on only after the pull was stamped, which makes the drag last 4 s.
        player.SetDate(DateTime::Now().AddSeconds(4));
        // Taken before the match, so nothing the match sets off can shift the expected pixel.
        const Vec2 pixel = Camera::Main()->WorldToScreen(piece.OriginalPiece()->Position());
        BoardScene::Current().Place(piece);
        EXPECT_EQ(reports->Id, "2");
        EXPECT_FLOAT_EQ(reports->Seconds, 4);
        ASSERT_EQ(reports->Position.has_value(), std::string(device) == "phone");
        // The tablet has no position to look into.
        if (!reports->Position) continue;
        EXPECT_LT(Distance(*reports->Position, pixel / player.ScreenSize()), 1e-3f);
        // Rounded to thousandths, the position is off by at most 0.0005 along an axis, or about
        // 0.0007 in all, which stays below the 0.001 allowed above.
        EXPECT_EQ(reports->Position->x, std::round(reports->Position->x * 1000) / 1000);
    }
}

}  // namespace
}  // namespace vellicor::game

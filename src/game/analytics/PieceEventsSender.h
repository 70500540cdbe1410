/*
 * Declares the sender for piece and deck events, which keeps no state, so its calls need no order
 * among themselves. Each call takes the level that the event describes.
 */
#pragma once

#include "app/analytics/EventsSenders.h"

namespace vellicor::game {

// Reports what the player does with pieces and with the deck.
class PieceEventsSender : public app::IPieceEventsSender {
public:
    void SendPiecePulled(levels::LevelModel& level, const std::string& pieceId) override;
    // The position is optional, and an empty one leaves the match event without its two position
    // parameters.
    void SendMatchSuccess(levels::LevelModel& level, const std::string& pieceId, float secondsDragged,
                          std::optional<Vec2> normalizedPosition) override;
    void SendMatchFailed(levels::LevelModel& level, const std::string& pieceId, float secondsDragged) override;
    void SendGroupFinished(levels::LevelModel& level, int seconds, int stage, int piecesCount) override;
    void SendSwipeDeck(levels::LevelModel& level) override;
};

}  // namespace vellicor::game

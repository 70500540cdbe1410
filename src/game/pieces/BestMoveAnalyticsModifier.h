/*
 * Remembers the piece last reported through OnBestMoveShown and takes part only in g_match_success
 * events.
 */
#pragma once

#include <optional>

#include "game/modifiers/AnalyticsModifierCollection.h"

namespace vellicor::game {

// Says of every match whether it was praised.
class BestMoveAnalyticsModifier : public IPieceAnalyticsModifier {
public:
    void OnBestMoveShown(std::string pieceId) { _lastBestMovePieceId = std::move(pieceId); }
    bool IsModifierOfEvent(const std::string& eventName) override { return eventName == "g_match_success"; }
    void Modify(platform::TalvenorAnalytics& event, const std::string& pieceId) override;

private:
    // Without a value until the first report, which keeps "none yet" apart from any id.
    std::optional<std::string> _lastBestMovePieceId;
};

}  // namespace vellicor::game

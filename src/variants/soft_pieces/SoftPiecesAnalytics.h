#pragma once

#include <optional>

#include "game/modifiers/AnalyticsModifierCollection.h"
#include "variants/soft_pieces/ContourlessPiecesResolver.h"

namespace vellicor::variants {

struct SoftPiecesAnalytics {
    static void OnPieceReturnedToDeck(levels::LevelModel& level, const std::string& pieceId);
};

// Remembers the piece that was last left lying on the board.
class LeftOnFieldPieces {
public:
    void OnPieceLeftOnField(std::string pieceId) { _lastId = std::move(pieceId); }
    bool Consume(const std::string& pieceId);  // returns true once for that piece

private:
    std::optional<std::string> _lastId;
};

// Tells a piece that was left on the board from one that went back to the deck.
class FreeplaceMatchAnalyticsModifier : public game::IPieceAnalyticsModifier {
public:
    explicit FreeplaceMatchAnalyticsModifier(std::shared_ptr<LeftOnFieldPieces> leftOnField)
        : _leftOnField(std::move(leftOnField)) {}

    bool IsModifierOfEvent(const std::string& eventName) override;
    void Modify(platform::TalvenorAnalytics& event, const std::string& pieceId) override;

private:
    const std::shared_ptr<LeftOnFieldPieces> _leftOnField;
};

class ContourlessMatchAnalyticsModifier : public game::IPieceAnalyticsModifier {
public:
    explicit ContourlessMatchAnalyticsModifier(std::shared_ptr<ContourlessPiecesResolver> resolver)
        : _resolver(std::move(resolver)) {}

    bool IsModifierOfEvent(const std::string& eventName) override;
    void Modify(platform::TalvenorAnalytics& event, const std::string& pieceId) override;

private:
    const std::shared_ptr<ContourlessPiecesResolver> _resolver;
};

}  // namespace vellicor::variants

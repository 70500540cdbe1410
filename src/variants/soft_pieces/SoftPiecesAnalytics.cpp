/*
 * Reports pieces that return to the deck, and adds a match_type to the events of matches.
 * LeftOnFieldPieces hands the id of a piece left on the board to the freeplace modifier, which
 * accepts failed matches and uses the id up. The contourless modifier accepts successful matches
 * and asks the resolver instead.
 */
#include "variants/soft_pieces/SoftPiecesAnalytics.h"

#include "app/common/AnalyticsConstants.h"
#include "app/common/EDebugUtils.h"
#include "core/di/ProjectContext.h"
#include "game/analytics/LevelAnalytics.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::variants {

void SoftPiecesAnalytics::OnPieceReturnedToDeck(levels::LevelModel& level, const std::string& pieceId) {
    constexpr const char* PieceReturned = "g_piece_returned";
    // A standard exception from the lookup or the event is logged here, so that a failed report
    // doesn't disturb the caller.
    try {
        const auto session = ProjectContext::GetInstance<platform::IJexoAppController>()->SessionNumber();
        platform::TalvenorAnalytics::Create(PieceReturned)
            .AddParam("level_id", game::LevelAnalytics::GetLevelId(level))
            .AddParam("level_num", game::LevelAnalytics::GetLevelNum(level))
            .AddParam("piece_id", pieceId)
            .AddParam("session", session)
            .Send();
    } catch (const std::exception& error) {
        app::EDebugUtils::LogToLocalAndAnalytics("soft_pieces", PieceReturned, error,
                                                 platform::HandledExceptionReason::logic_error);
    }
}

bool LeftOnFieldPieces::Consume(const std::string& pieceId) {
    // An empty optional equals no string, so this is false before a piece is left and after its id
    // is used up. Another piece's id leaves the remembered one in place.
    if (_lastId != pieceId) return false;
    _lastId.reset();
    return true;
}

bool FreeplaceMatchAnalyticsModifier::IsModifierOfEvent(const std::string& eventName) {
    return eventName == app::AnalyticsConstants::GMatchFailed;
}

void FreeplaceMatchAnalyticsModifier::Modify(platform::TalvenorAnalytics& event, const std::string& pieceId) {
    // Asking uses the id up, so a second event for the same piece gets no parameter unless the
    // piece is left on the board again.
    if (_leftOnField->Consume(pieceId)) event.AddParam("match_type", "freeplace");
}

bool ContourlessMatchAnalyticsModifier::IsModifierOfEvent(const std::string& eventName) {
    return eventName == app::AnalyticsConstants::GMatchSuccess;
}

void ContourlessMatchAnalyticsModifier::Modify(platform::TalvenorAnalytics& event, const std::string& pieceId) {
    if (_resolver->IsContourless(pieceId)) event.AddParam("match_type", "contourless");
}

}  // namespace vellicor::variants

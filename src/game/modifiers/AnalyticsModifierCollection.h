#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Object.h"

namespace vellicor::levels {
class LevelModel;
}
namespace vellicor::platform {
class TalvenorAnalytics;
}

namespace vellicor::game {

// Add parameters to the events that are sent about levels and pieces.
class ILevelAnalyticsModifier {
public:
    virtual ~ILevelAnalyticsModifier() = default;
    virtual bool IsModifierOfEvent(const std::string& eventName, levels::LevelModel& level) = 0;
    virtual void Modify(platform::TalvenorAnalytics& event, levels::LevelModel& level) = 0;
};

class IPieceAnalyticsModifier {
public:
    virtual ~IPieceAnalyticsModifier() = default;
    virtual bool IsModifierOfEvent(const std::string& eventName) = 0;
    virtual void Modify(platform::TalvenorAnalytics& event, const std::string& pieceId) = 0;
};

// The analytics senders pass these events through the collection just before they send them:
//     ModifyLevelEvent   g_game_start, g_game_preview, g_game_finish, g_game_win, g_game_continue, g_game_quit,
//                        g_group_finished
//     ModifyPieceEvent   g_match_success, g_match_failed, g_piece_pulled
class AnalyticsModifierCollection : public Object {
public:
    void AddLevelAnalyticsModifier(std::shared_ptr<ILevelAnalyticsModifier> modifier);
    void RemoveLevelAnalyticsModifier(const std::shared_ptr<ILevelAnalyticsModifier>& modifier);
    void AddPieceAnalyticsModifier(std::shared_ptr<IPieceAnalyticsModifier> modifier);
    void RemovePieceAnalyticsModifier(const std::shared_ptr<IPieceAnalyticsModifier>& modifier);

    void ModifyLevelEvent(platform::TalvenorAnalytics& event, const std::string& eventName, levels::LevelModel& level);
    void ModifyPieceEvent(platform::TalvenorAnalytics& event, const std::string& eventName, const std::string& pieceId);

private:
    std::vector<std::shared_ptr<ILevelAnalyticsModifier>> _levelAnalyticsModifiers;
    std::vector<std::shared_ptr<IPieceAnalyticsModifier>> _pieceAnalyticsModifiers;
};

}  // namespace vellicor::game

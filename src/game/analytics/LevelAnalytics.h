#pragma once

#include <string>

namespace vellicor::levels {
class LevelModel;
}
namespace vellicor::platform {
class TalvenorAnalytics;
}

namespace vellicor::game {

// The values with which analytics events describe a level.
struct LevelAnalytics {
    static std::string GetPlaySourcePlacement(const levels::LevelModel& level);
    static std::string GetDefaultPlaySourcePlacement(const levels::LevelModel& level);
    static std::string GetLevelMode(const levels::LevelModel& level);
    static std::string GetLevelSubtype(const levels::LevelModel& level);
    static int GetLevelId(const levels::LevelModel& level);  // never negative
    static std::string GetLevelNum(const levels::LevelModel& level);
    static std::string GetLevelContentId(const levels::LevelModel& level);
    static std::string GetBonusLevelId(const levels::LevelModel& level);  // empty unless it is a bonus level

    static int GetHintUsage(const levels::LevelModel& level);
    static float GetMagnetForce();
};

// Each of these adds parameters to an event and returns it.
platform::TalvenorAnalytics& AddLevelInfoParams(platform::TalvenorAnalytics& event, const levels::LevelModel& level);
// The features that are active add their own parameters, so these two come last.
platform::TalvenorAnalytics& ModifyLevelEvent(platform::TalvenorAnalytics& event, const std::string& eventName,
                                              levels::LevelModel& level);
platform::TalvenorAnalytics& ModifyPieceEvent(platform::TalvenorAnalytics& event, const std::string& eventName,
                                              const std::string& pieceId);

}  // namespace vellicor::game

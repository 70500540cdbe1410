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

// Every event passes here just before it is sent.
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

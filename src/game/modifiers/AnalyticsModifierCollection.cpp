/*
 * Keeps two separate lists of modifiers, one for level events and one for piece events, and runs
 * an event through the matching list in order of registration. Each modifier is first asked
 * whether the event concerns it and then changes the event in place, so later ones work on what
 * earlier ones left.
 */
#include "game/modifiers/AnalyticsModifierCollection.h"

#include "core/extensions/CollectionExtensions.h"
#include "engine/Log.h"

namespace vellicor::game {

void AnalyticsModifierCollection::AddLevelAnalyticsModifier(std::shared_ptr<ILevelAnalyticsModifier> modifier) {
    // Nothing checks for duplicates: a modifier added twice runs twice and has to be removed
    // twice.
    _levelAnalyticsModifiers.push_back(std::move(modifier));
}

void AnalyticsModifierCollection::RemoveLevelAnalyticsModifier(
    const std::shared_ptr<ILevelAnalyticsModifier>& modifier) {
    RemoveFirst(_levelAnalyticsModifiers, modifier);
}

void AnalyticsModifierCollection::AddPieceAnalyticsModifier(std::shared_ptr<IPieceAnalyticsModifier> modifier) {
    _pieceAnalyticsModifiers.push_back(std::move(modifier));
}

void AnalyticsModifierCollection::RemovePieceAnalyticsModifier(
    const std::shared_ptr<IPieceAnalyticsModifier>& modifier) {
    RemoveFirst(_pieceAnalyticsModifiers, modifier);
}

void AnalyticsModifierCollection::ModifyLevelEvent(platform::TalvenorAnalytics& event, const std::string& eventName,
                                                   levels::LevelModel& level) {
    // A feature that fails leaves the event without its parameters, and whoever sends it at work.
    for (const auto& modifier : _levelAnalyticsModifiers) {
        Contain([&] {
            // The question is contained along with the change, so a modifier that throws while
            // deciding is skipped too.
            if (modifier->IsModifierOfEvent(eventName, level)) modifier->Modify(event, level);
        });
    }
}

void AnalyticsModifierCollection::ModifyPieceEvent(platform::TalvenorAnalytics& event, const std::string& eventName,
                                                   const std::string& pieceId) {
    // The loop walks the list itself, not a copy, so a modifier mustn't add or remove piece
    // modifiers from within its call.
    for (const auto& modifier : _pieceAnalyticsModifiers) {
        Contain([&] {
            if (modifier->IsModifierOfEvent(eventName)) modifier->Modify(event, pieceId);
        });
    }
}

}  // namespace vellicor::game

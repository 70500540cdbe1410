/*
 * Looks through a level for materials whose shader can't be found by its cleaned name, and logs
 * the first such finding for a level. It changes no material.
 */
#include "game/board/GlesMaterialFix.h"

#include "app/common/EDebugUtils.h"
#include "engine/drawing/Drawable.h"
#include "game/effects/AnimationFX.h"

namespace vellicor::game {

namespace {

// The shader that a material names and the application doesn't have; empty when all is well.
std::string MissingShader(const std::shared_ptr<Material>& material) {
    if (!material) return {};
    const std::string name = Shader::CleanName(material->AuthoredShader());
    // No name means nothing to look for, so it isn't reported as missing.
    return name.empty() || Shader::Find(name) ? std::string() : name;
}

}  // namespace

void GlesMaterialFix::UpdateShadersForLevel(Node& levelRoot, int levelId) {
    for (Drawable* drawable : levelRoot.GetAllInChildren<Drawable>(true)) {
        std::string missing = MissingShader(drawable->SharedMaterial());
        if (!missing.empty()) Report(levelId, "shader " + missing + " is missing!");
    }
    for (auto* changer : levelRoot.GetAllInChildren<RewardSpriteChanger>(true)) {
        std::string missing = MissingShader(changer->Material());
        if (!missing.empty()) Report(levelId, "shader " + missing + " in sprite reward changer is missing!");
    }
}

void GlesMaterialFix::Report(int levelId, const std::string& problem) {
    // The insertion yields false for a level already in the set. If level 12 lacks two shaders,
    // the first one found is sent, and drawables come before the sprite changers.
    if (!_reportedLevels.insert(levelId).second) return;
    app::EDebugUtils::LogToLocalAndAnalytics("shader", "gles3", problem + "\nLevelId " + std::to_string(levelId),
                                             app::GameHandledReason::invalid_value);
}

}  // namespace vellicor::game

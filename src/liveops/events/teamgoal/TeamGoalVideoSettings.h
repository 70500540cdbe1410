/*
 * Holds the data of the growing animal: clips and a placeholder for each stage, and the look that
 * the stages share. Each struct lists its members under string keys in its own Describe.
 * TeamGoalVideoFiles reads the stages and the video format to name and write the clip files.
 */
#pragma once

#include "engine/TextForms.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Sprite.h"
#include "engine/video/VideoClip.h"

namespace vellicor::teamgoal {

struct TeamGoalVideoPlayerSettings {
    // TeamGoalVideoFiles uses this only if it is made of ASCII letters and digits, and otherwise
    // falls back to "webm".
    std::string VideoFormat = "webm";  // the extension of the clips' files

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalVideoPlayerSettings>();
        fields("videoFormat", &TeamGoalVideoPlayerSettings::VideoFormat);
    }
};

// The animal of one event: its clips, and the effects with which it grows.
class TeamGoalVideoSettingsScriptable : public Asset {
public:
    struct Stage {
        // A clip's position becomes part of its file name, so reordering the clips changes the
        // content that belongs in each file.
        std::vector<std::shared_ptr<VideoClip>> Clips;  // in playing order
        std::shared_ptr<Sprite> Placeholder;
        float ExplosionParticlesMaxSize = 0.62f;
        bool OverrideTransitionOffset = false;
        Vec2 TransitionOffset;

        static void Describe(auto& fields) {
            fields.template Class<Stage>();
            fields("clips", &Stage::Clips);
            fields("placeholder", &Stage::Placeholder);
            fields("explosionParticlesMaxSize", &Stage::ExplosionParticlesMaxSize);
            fields("overrideTransitionOffset", &Stage::OverrideTransitionOffset);
            fields("transitionOffset", &Stage::TransitionOffset);
        }
    };

    static void Describe(auto& fields) {
        using Self = TeamGoalVideoSettingsScriptable;
        fields.template Class<Self, Asset>();
        fields("playerSettings", &Self::PlayerSettings);
        fields("stages", &Self::Stages);
        fields("transparencyMaterial", &Self::TransparencyMaterial);
        fields("chromaKeyTransparencyColor", &Self::ChromaKeyTransparencyColor);
        fields("stars", &Self::Stars);
        fields("transition", &Self::Transition);
        fields("transitionScaleCommon", &Self::TransitionScaleCommon);
        fields("transitionOffsetCommon", &Self::TransitionOffsetCommon);
        fields("animalOffsetCommon", &Self::AnimalOffsetCommon);
        fields("animalShadowOffsetCommon", &Self::AnimalShadowOffsetCommon);
    }

    TeamGoalVideoPlayerSettings PlayerSettings;
    // With four stages this takes five entries, 0 to 4, since the index moves to 4 when the last
    // stage is filled.
    std::vector<Stage> Stages;  // by the progress's stage index, including the one after the last stage
    std::shared_ptr<Material> TransparencyMaterial;
    Color ChromaKeyTransparencyColor{0, 1, 0, 1};
    std::shared_ptr<Template> Stars, Transition;
    Vec3 TransitionScaleCommon{1, 1, 1};
    Vec2 TransitionOffsetCommon, AnimalOffsetCommon, AnimalShadowOffsetCommon;
};

}  // namespace vellicor::teamgoal

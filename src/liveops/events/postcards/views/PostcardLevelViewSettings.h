/*
 * Holds the colours, scales and timings that designers set for the cells, as an asset with two
 * lookup lists. Each Describe ties the field names of the data to the members. PostcardLevelView
 * searches the lists by a level's difficulty and background id, and takes the selected look by its
 * position or from the separate keys' look.
 */
#pragma once

#include "engine/Math.h"
#include "engine/assets/Template.h"

namespace vellicor::postcards {

struct PostcardLevelViewDifficultySetting {
    static void Describe(auto& fields) {
        using Self = PostcardLevelViewDifficultySetting;
        fields.template Class<Self>();
        fields("difficulty", &Self::Difficulty);
        fields("backgroundColor", &Self::BackgroundColor);
        fields("mainColor", &Self::MainColor);
        fields("progressBackgroundColor", &Self::ProgressBackgroundColor);
    }
    // Compared with the level's own difficulty, so the order of the list doesn't matter here; of
    // two equal entries the first wins.
    uint32_t Difficulty = 0;
    Color BackgroundColor, MainColor, ProgressBackgroundColor;
};

struct PostcardLevelViewBackgroundSettings {
    static void Describe(auto& fields) {
        using Self = PostcardLevelViewBackgroundSettings;
        fields.template Class<Self>();
        fields("backgroundId", &Self::BackgroundId);
        fields("decoration", &Self::Decoration);
    }
    // An id that no entry has simply leaves the cell without a decoration.
    uint32_t BackgroundId = 0;
    // May be null, which also means no decoration.
    std::shared_ptr<Template> Decoration;
};

// The looks of an event's cells.
class PostcardLevelViewSettings : public Asset {
public:
    static void Describe(auto& fields) {
        using Self = PostcardLevelViewSettings;
        fields.template Class<Self, Asset>();
        fields("iconUnlockedScale", &Self::IconUnlockedScale);
        fields("iconInProgressScale", &Self::IconInProgressScale);
        fields("selectedAnimationScale", &Self::SelectedAnimationScale);
        fields("selectedAnimationDuration", &Self::SelectedAnimationDuration);
        fields("selectedItemDifficult", &Self::SelectedItemDifficult);
        fields("difficulties", &Self::Difficulties);
        fields("backgrounds", &Self::Backgrounds);
        fields("throughProgressSelectedLevelSettings", &Self::ThroughProgressSelectedLevelSettings);
        fields("throughProgressAnimationScale", &Self::ThroughProgressAnimationScale);
    }

    // The icon's scale at rest: the first for a level without a ring, the second for one that has
    // been started.
    Vec3 IconUnlockedScale{1, 1, 1}, IconInProgressScale{0.7f, 0.7f, 1};
    // Multiplies the scale at rest, so a started level's icon swings between 0.7 and 0.56.
    float SelectedAnimationScale = 0.8f;                           // the far end of the selected icon's pulse
    float SelectedAnimationDuration = 0.6f;                        // half a pulse
    uint32_t SelectedItemDifficult = 0;                            // the place of the selected look in the list
    std::vector<PostcardLevelViewDifficultySetting> Difficulties;  // the last one serves those that are missing
    std::vector<PostcardLevelViewBackgroundSettings> Backgrounds;
    // Serves the selected cell where keys buy the levels, and every cell if Difficulties is empty.
    PostcardLevelViewDifficultySetting ThroughProgressSelectedLevelSettings;
    float ThroughProgressAnimationScale = 1.1f;  // the far end of the lock's pulse
};

}  // namespace vellicor::postcards

#pragma once

#include "app/config/params/DeckParamsValues.h"

namespace vellicor::variants {

// The deck's values for this kind of device. A flag is on when it is 1.
struct DeckParamsControllerInitializationData {
    struct Sizes {
        float ItemSpacingX = 15, ItemSpacingY = 15;
        float ItemSizeX = 100, ItemSizeY = 56;  // of a cell
        float DeckHeight = 80;
        bool operator==(const Sizes&) const = default;
    };

    float Friction = 0.135f;
    int Bounce = 1;
    float BouncePower = 0.1f;
    int ItemMovability = 0;
    float TouchZoneSize = 80;
    int CenterFeedback = 0, DualRowMode = 0, Endless = 0, UseTiles = 0;
    Sizes Portrait, Landscape;

    static DeckParamsControllerInitializationData GetDefault();  // for a game without the feature
    // Groups that `config` lacks come from `defaults`, which must have all of them. Numbers are copied unchecked.
    static DeckParamsControllerInitializationData Initialize(const app::DeckParamsValues& config,
                                                             const app::DeckParamsValues& defaults);
    void Validate(const DeckParamsControllerInitializationData& reference);  // replaces what is out of range

    const Sizes& CurrentSizes() const;  // for the device as it is held now
    bool HasTwoRows() const { return DualRowMode == 1; }
    bool HasTiles() const { return UseTiles == 1; }
    bool HasOneRowOfTiles() const { return HasTiles() && !HasTwoRows(); }  // which has fixed sizes
    bool operator==(const DeckParamsControllerInitializationData&) const = default;
};

// Returns one of the values, for the device as it is held now.
float ByDevice(float phone, float tabletPortrait, float tabletLandscape);

}  // namespace vellicor::variants

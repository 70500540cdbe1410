#pragma once

#include <optional>

#include "engine/Describe.h"

namespace vellicor::app {

// The sizes of the deck on one kind of device. What isn't given is -1 or none.
struct DeckSpacingValues {
    float Hor = -1, Vert = -1;

    static void Describe(auto& fields) {
        fields.template Class<DeckSpacingValues>();
        fields("hor", &DeckSpacingValues::Hor, Public);
        fields("vert", &DeckSpacingValues::Vert, Public);
    }
};
struct DeckSizeValues {
    std::optional<DeckSpacingValues> ItemSpacing;
    float ItemSizeX = -1, ItemSizeY = -1;  // of a cell
    float Height = -1;                     // of the deck

    static void Describe(auto& fields) {
        fields.template Class<DeckSizeValues>();
        fields("item_spacing", &DeckSizeValues::ItemSpacing, Public);
        fields("item_size_x", &DeckSizeValues::ItemSizeX, Public);
        fields("item_size_y", &DeckSizeValues::ItemSizeY, Public);
        fields("height", &DeckSizeValues::Height, Public);
    }
};

// The deck's measures and manners, as the configuration has them. An object from there replaces the default as a whole:
// -1 and none then stand for the default's value. Of whole numbers, 1 is on.
struct DeckParamsValues {
    float Friction = -1;
    int Bounce = -1;  // at the ends
    float BouncePower = -1;
    int ItemMovability = -1;  // a piece over the deck opens a gap
    float TouchZoneSize = -1;
    int CenterFeedback = -1;  // a tick for the finger at the deck's middle line
    int DualRowMode = -1, Endless = -1, TilesSeparation = -1;
    std::optional<DeckSizeValues> Phone, TabletPortrait, TabletLandscape;

    static void Describe(auto& fields) {
        fields.template Class<DeckParamsValues>();
        fields("friction", &DeckParamsValues::Friction, Public);
        fields("bounce", &DeckParamsValues::Bounce, Public);
        fields("bounce_power", &DeckParamsValues::BouncePower, Public);
        fields("item_movability", &DeckParamsValues::ItemMovability, Public);
        fields("touch_zone_size", &DeckParamsValues::TouchZoneSize, Public);
        fields("center_feedback", &DeckParamsValues::CenterFeedback, Public);
        fields("dual_row_mode", &DeckParamsValues::DualRowMode, Public);
        fields("endless", &DeckParamsValues::Endless, Public);
        fields("tiles_separation", &DeckParamsValues::TilesSeparation, Public);
        fields("phone", &DeckParamsValues::Phone, Public);
        fields("tablet_portrait", &DeckParamsValues::TabletPortrait, Public);
        fields("tablet_landscape", &DeckParamsValues::TabletLandscape, Public);
    }

    static DeckParamsValues Android() {
        return {.Friction = 0.135f,
                .Bounce = 1,
                .BouncePower = 0.1f,
                .ItemMovability = 0,
                .TouchZoneSize = 80,
                .CenterFeedback = 0,
                .DualRowMode = 0,
                .Endless = 0,
                .TilesSeparation = 0,
                .Phone = Size(8, 90, 60, 146),
                .TabletPortrait = Size(8, 90, 60, 134),
                .TabletLandscape = Size(6.7f, 71.7f, 47.8f, 109)};
    }
    static DeckParamsValues Ios() { return Android(); }
    static DeckParamsValues IosDefaultDualDeck() {
        DeckParamsValues values = Ios();
        values.DualRowMode = 1;
        return values;
    }

private:
    static DeckSizeValues Size(float spacing, float itemWidth, float itemHeight, float height) {
        return {DeckSpacingValues{spacing, spacing}, itemWidth, itemHeight, height};
    }
};

}  // namespace vellicor::app

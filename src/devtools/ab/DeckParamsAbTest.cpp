/*
 * Builds a debug test of six deck layouts, each a group that sets deck_params and deck together.
 * Three layouts are written out in full, two are variations of the first, and one repeats the
 * defaults. Sizes are given separately for phones and for both tablet orientations.
 */
#include "devtools/ab/DeckParamsAbTest.h"

#include "app/config/params/DeckParamsValues.h"

namespace vellicor::devtools {

DeckParamsAbTest::DeckParamsAbTest(const app::DefaultValueProvider& defaults) {
    using enum app::ConfigValue;
    using Spacing = app::DeckSpacingValues;
    using Sizes = app::DeckSizeValues;
    const app::DeckParamsValues tiles{.DualRowMode = 1,
                                      .TilesSeparation = 1,
                                      .Phone = Sizes{Spacing{16, 16}, 90, 60, 146},
                                      .TabletPortrait = Sizes{Spacing{16, 16}, 90, 60, 150},
                                      .TabletLandscape = Sizes{Spacing{14.7f, 14.7f}, 71.7f, 47.8f, 125}};
    const app::DeckParamsValues oneRow{.DualRowMode = 0,
                                       .TilesSeparation = 0,
                                       .Phone = Sizes{Spacing{8, 8}, 90, 60, 146},
                                       .TabletPortrait = Sizes{Spacing{8, 8}, 90, 60, 134},
                                       .TabletLandscape = Sizes{Spacing{6.7f, 6.7f}, 71.7f, 47.8f, 109}};
    const app::DeckParamsValues small{.DualRowMode = 1,
                                      .TilesSeparation = 0,
                                      .Phone = Sizes{Spacing{40, 15}, 60, 50, 146},
                                      .TabletPortrait = Sizes{Spacing{40, 15}, 60, 50, 134},
                                      .TabletLandscape = Sizes{Spacing{30, 12}, 55, 45, 109}};
    // Both variations start as copies, so a change to tiles also reaches them unless they override
    // that field.
    app::DeckParamsValues improved = tiles;
    improved.ItemMovability = 1;
    improved.Friction = 0.4f;
    app::DeckParamsValues allIn = tiles;
    allIn.DualRowMode = 0;
    // Only the phone's height grows, from 146 to 162, while the tablets keep 150 and 125. The
    // access relies on tiles having set Phone.
    allIn.Phone->Height = 162;

    // The name must be set before the first add, which puts it in front of each group's name.
    // GetGroupNames takes it off again, so the tester sees "_tiles".
    Name = "ab_custom_deck_2_new";
    const auto add = [this](const char* group, int deckParams, const app::DeckParamsValues& values) {
        Groups.push_back({Name + group, {{deck_params, deckParams}, {deck, JsonValue::From(values)}}});
    };
    // This group writes the provider's defaults as explicit values, so choosing it replaces what
    // another group of this test left in the record.
    add("_out", defaults.GetDefaultValue<int>(deck_params), defaults.GetDefaultValue<app::DeckParamsValues>(deck));
    add("_tiles", 1, tiles);
    add("_endless", 1, oneRow);
    add("_small", 1, small);
    add("_tiles_improved", 1, improved);
    add("_allin", 1, allIn);
}

}  // namespace vellicor::devtools

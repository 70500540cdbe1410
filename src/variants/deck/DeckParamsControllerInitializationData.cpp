/*
 * Turns the configured deck values into one complete set for this kind of device. Initialize
 * chooses the phone's or the tablet's groups and fills what is missing from the defaults, and
 * Validate, called after it, replaces numbers that are out of range. The kind of device is settled
 * in Initialize, but CurrentSizes and ByDevice ask how it is held at each call.
 */
#include "variants/deck/DeckParamsControllerInitializationData.h"

#include <algorithm>

#include "core/screen/ScreenUtils.h"

namespace vellicor::variants {

namespace {

using DeckData = DeckParamsControllerInitializationData;

// A missing group is replaced whole, and a group without spacing borrows only the spacing. The
// usual group must always have its spacing: value() runs even when the configured group has its
// own, and throws if there is none.
DeckData::Sizes ResolveSizes(const std::optional<app::DeckSizeValues>& configured, const app::DeckSizeValues& usual) {
    const app::DeckSizeValues group = configured.value_or(usual);
    const app::DeckSpacingValues spacing = group.ItemSpacing.value_or(usual.ItemSpacing.value());
    return {spacing.Hor, spacing.Vert, group.ItemSizeX, group.ItemSizeY, group.Height};
}

template <class T>
void KeepWithin(T& value, T least, T most, T otherwise) {
    // Both limits are allowed. The test is negated so that a NaN, which fails every comparison, is
    // replaced too.
    if (!(value >= least && value <= most)) value = otherwise;
}

void ValidateSizes(DeckData::Sizes& sizes, const DeckData::Sizes& reference) {
    KeepWithin(sizes.ItemSpacingX, 5.0f, 50.0f, reference.ItemSpacingX);
    KeepWithin(sizes.ItemSpacingY, 5.0f, 50.0f, reference.ItemSpacingY);
    KeepWithin(sizes.ItemSizeX, 50.0f, 200.0f, reference.ItemSizeX);
    KeepWithin(sizes.ItemSizeY, 45.0f, 200.0f, reference.ItemSizeY);
    KeepWithin(sizes.DeckHeight, 80.0f, 400.0f, reference.DeckHeight);
    // Each number may be in range and still not fit the other: a cell of 120 in a deck of 100
    // becomes 100. This has to follow the checks above, which may change both.
    sizes.ItemSizeY = std::min(sizes.ItemSizeY, sizes.DeckHeight);
}

}  // namespace

DeckData DeckParamsControllerInitializationData::GetDefault() {
    DeckData data;
    // Only the portrait sizes differ on a tablet. Landscape keeps the values from the declaration,
    // a cell of 56 in a deck of 80.
    if (ScreenUtils::IsTablet()) {
        data.Portrait.ItemSizeY = 70;
        data.Portrait.DeckHeight = 100;
    }
    return data;
}

DeckData DeckParamsControllerInitializationData::Initialize(const app::DeckParamsValues& config,
                                                            const app::DeckParamsValues& defaults) {
    using Values = app::DeckParamsValues;
    // One pointer to a member picks the same group from the configuration and from the defaults,
    // so a gap is never filled from another kind of device. A phone uses its one group both ways
    // up.
    const auto portrait = ScreenUtils::IsTablet() ? &Values::TabletPortrait : &Values::Phone;
    const auto landscape = ScreenUtils::IsTablet() ? &Values::TabletLandscape : &Values::Phone;
    return {.Friction = config.Friction,
            .Bounce = config.Bounce,
            .BouncePower = config.BouncePower,
            .ItemMovability = config.ItemMovability,
            .TouchZoneSize = config.TouchZoneSize,
            .CenterFeedback = config.CenterFeedback,
            .DualRowMode = config.DualRowMode,
            .Endless = config.Endless,
            .UseTiles = config.TilesSeparation,
            .Portrait = ResolveSizes(config.*portrait, (defaults.*portrait).value()),
            .Landscape = ResolveSizes(config.*landscape, (defaults.*landscape).value())};
}

void DeckParamsControllerInitializationData::Validate(const DeckData& reference) {
    KeepWithin(Friction, 0.1f, 1.0f, reference.Friction);
    KeepWithin(BouncePower, 0.1f, 5.0f, reference.BouncePower);
    KeepWithin(TouchZoneSize, 80.0f, 400.0f, reference.TouchZoneSize);
    for (const auto flag : {&DeckData::Bounce, &DeckData::ItemMovability, &DeckData::CenterFeedback,
                            &DeckData::DualRowMode, &DeckData::Endless, &DeckData::UseTiles}) {
        // A flag of 2 takes the reference's value, which may be on or off.
        KeepWithin(this->*flag, 0, 1, reference.*flag);
    }
    ValidateSizes(Portrait, reference.Portrait);
    ValidateSizes(Landscape, reference.Landscape);
}

const DeckData::Sizes& DeckParamsControllerInitializationData::CurrentSizes() const {
    return ScreenUtils::IsLandscape() ? Landscape : Portrait;
}

float ByDevice(float phone, float tabletPortrait, float tabletLandscape) {
    if (!ScreenUtils::IsTablet()) return phone;
    return ScreenUtils::IsLandscape() ? tabletLandscape : tabletPortrait;
}

}  // namespace vellicor::variants

/*
 * Writes one set of measures into the parts of the map screen. Apply() takes the values once, sets
 * the page, the clouds and the list, and leaves the progress part of the header to
 * ApplyToProgress(). Each step sets a value outright instead of adding to the old one, so repeated
 * calls do not add up.
 */
#include "liveops/events/worldmap/screen/WorldMapEventScreenLayout.h"

namespace vellicor::worldmap {

namespace {

// The offset grows upwards, so a distance of 40 from the top becomes y = -40. The x offset is
// kept.
void SetTopInset(Rectangle& rect, float top) {
    rect.SetOffsetMax({rect.OffsetMax().x, -top});
}

// Moves both sides inwards by the same amount: an inset of 24 gives -24 on the right and 24 on the
// left. The vertical offsets are kept.
void SetSideInsets(Rectangle& rect, float inset) {
    rect.SetOffsetMax({-inset, rect.OffsetMax().y});
    rect.SetOffsetMin({inset, rect.OffsetMin().y});
}

}  // namespace

void WorldMapEventScreenLayoutController::Apply() {
    const WorldMapEventScreenLayoutValues& values = Values();
    SetTopInset(*_content, values.ContentTop);
    _topContent->SetHeight(values.TopContentHeight);
    _topOverlay->SetHeight(values.TopOverlayHeight);
    for (const Ref<Rectangle>& line : _heading) SetPositionX(*line, values.HeadingPosX);
    ApplyToProgress(values);
    // The shorter list sets the limit: with 4 clouds and 3 positions, the fourth cloud stays where
    // it was.
    for (size_t i = 0; i < std::min(_clouds.size(), values.CloudPositions.size()); ++i) {
        _clouds[i]->SetAnchoredPosition(values.CloudPositions[i]);
    }

    SetTopInset(*_scrollContent, values.ScrollContentTop);
    SetTopInset(*_scroll, values.ScrollTop);
    _map->SetScale(values.MapScale);
    SetPositionX(*_destinationText, values.DestinationTextPosX);
    SetPositionX(*_statusText, values.StatusTextPosX);
}

void WorldMapEventScreenLayoutController::ApplyToProgress(const WorldMapEventScreenLayoutValues& values) {
    SetSideInsets(*_contentArea, values.ContentAreaLeftRight);
    _progressContentBack->SetHeight(values.ProgressContentBackHeight);

    // The padding is copied, changed and set back, so that its other sides keep their values.
    Padding padding = _flights->GetPadding();
    padding.Top = static_cast<float>(values.FlightsTop);
    _flights->SetPadding(padding);
    _flights->SetSpacing(values.FlightsSpacing);
    _flightsFont->SetProjectFontStyle(values.FlightsFontStyle);
    _flightsValueFont->SetProjectFontStyle(values.FlightsValueFontStyle);
    values.FlightsAndProgressSpace.Apply(_space.Get());

    _progressBack->GetRectangle()->SetHeight(values.ProgressContentProgressBackHeight);
    SetSideInsets(*_progressBack->GetRectangle(), values.ProgressContentProgressBackLeftRight);
    // The bar and its fill get the same multiplier, so that their pictures are scaled alike.
    for (const Ref<Image>& bar : {_progressBack, _progressFill}) {
        bar->SetPixelsPerUnitMultiplier(values.ProgressPpuMultiplier);
    }

    values.CupHolder.Apply(_cupHolder.Get());
    _cupPhone->SetActive(values.CupPhoneObjectActive);
    _cupTablet->SetActive(values.CupTabletObjectActive);
}

}  // namespace vellicor::worldmap

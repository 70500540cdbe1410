/*
 * Sets the fonts of row labels through one shared helper that picks the bold or default
 * subheadline style; player names also bring a font from the app info provider, while other labels
 * pass none.
 */
#include "liveops/tournaments/leaderboards/PlayerEntryFontsProvider.h"

#include "liveops/leaderboards/RowTexts.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/server/AppInfoProvider.h"

namespace vellicor::tournaments {

namespace {

void ApplyRowFont(Text& label, bool isBold, std::shared_ptr<Font> ownFont) {
    using enum presentation::ProjectFontStyle;
    leaderboards::ApplyRowFont(label, isBold ? SubheadlineBold : SubheadlineDefault, std::move(ownFont));
}

}  // namespace

void PlayerEntryFontsProvider::ApplyTmpFont(Text& label, bool isBold) {
    ApplyRowFont(label, isBold, nullptr);
}

void PlayerEntryFontsProvider::ApplyNameFont(Text& label, bool isBold) const {
    ApplyRowFont(label, isBold, _controller.AppInfoProvider->GetNameFont(isBold));
}

}  // namespace vellicor::tournaments

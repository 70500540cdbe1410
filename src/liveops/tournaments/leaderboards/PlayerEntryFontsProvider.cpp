#include "liveops/tournaments/leaderboards/PlayerEntryFontsProvider.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/server/AppInfoProvider.h"
#include "presentation/localization/TmpFontsControllerBase.h"

namespace vellicor::tournaments {

namespace {

void ApplyRowFont(Text& label, bool isBold, std::shared_ptr<Font> ownFont) {
    using enum presentation::ProjectFontStyle;
    const auto style =
        Ref(presentation::TmpFontsControllerBase::Instance())->GetFont(isBold ? SubheadlineBold : SubheadlineDefault);
    if (!style) return;
    label.SetFont(ownFont ? ownFont : style->Asset());
    label.SetFontSize(static_cast<float>(style->FontSize()));
    label.SetCharacterSpacing(style->CharSpace());
    label.SetLineSpacing(style->LineSpace());
}

}  // namespace

void PlayerEntryFontsProvider::ApplyTmpFont(Text& label, bool isBold) {
    ApplyRowFont(label, isBold, nullptr);
}

void PlayerEntryFontsProvider::ApplyNameFont(Text& label, bool isBold) const {
    ApplyRowFont(label, isBold, _controller.AppInfoProvider->GetNameFont(isBold));
}

}  // namespace vellicor::tournaments

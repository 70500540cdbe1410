/*
 * Decides whether a host can use a bundle, and tells which kind of promo popup the bundle
 * describes. Problem goes through a table of needed parts and returns a text about the first one
 * that is missing. Only when all of them are there does it look for the host's banner.
 * TournamentsResourceLoader opens a bundle for use only if the text is empty.
 */
#include "liveops/tournaments/content/TournamentsBundleData.h"

namespace vellicor::tournaments {

std::string TournamentsBundleUiBannerData::Problem() const {
    if (BannerType.empty()) return "BannerType is null or empty";
    return BannerPath.empty() ? "BannerPath is null or empty" : "";
}

std::string TournamentsBundleData::Problem(const std::string& bannerType) const {
    // Building the table evaluates every condition, so each one has to cope with null pointers by
    // itself. The promo card and the gradual launch settings are optional: they pass when absent
    // and fail only when present but invalid.
    const std::pair<bool, const char*> needs[] = {
        {UiScreenSettings != nullptr, "window templates"},
        {!TutorialPages.empty(), "tutorial pages"},
        {AwardPageTemplate && AwardPageTemplateAvatar, "both award pages"},
        {Localization && !Localization->FilesList.empty(), "texts"},
        {ThemesProvider != nullptr, "themes"},
        {!PromoWidgetScriptable || PromoWidgetScriptable->IsValid(), "the promo card's pictures"},
        {HasPromoPopupPath(), "the promo popup's content"},
        {!GradualLaunchSettings || GradualLaunchSettings->IsValid(), "the locked popup's content"},
        {!TutorialScriptablePath.empty() && !PopupsScriptablePath.empty(), "the names of the popups' pages"},
        {MaintenancePopupContent != nullptr, "the maintenance popup's content"},
    };
    for (const auto& [isThere, what] : needs) {
        if (!isThere) return std::string("The bundle lacks ") + what;
    }
    return bannerType.empty() ? "" : BannerProblem(bannerType);
}

std::string TournamentsBundleData::BannerProblem(const std::string& bannerType) const {
    for (const TournamentsBundleUiBannerData& banner : BannersUi) {
        // An invalid entry ahead of the match rejects the bundle, while one behind it is not
        // looked at. If the first entry has no path and the second is a valid "B", asking for "B"
        // returns "BannerPath is null or empty".
        const std::string problem = banner.Problem();
        if (!problem.empty() || banner.BannerType == bannerType) return problem;
    }
    return "The bundle lacks a banner of the type " + bannerType;
}

bool TournamentsBundleData::HasPromoPopupPath() const {
    using enum TournamentsPromoPopupType;
    if (PromoPopupType == Default || PromoPopupType == DefaultWithCloseButton) return !PromoPopupContentPath.empty();
    // None needs no path. A number outside the enum gives false, so such a bundle is refused.
    return IsPromoGradient() ? !PromoPopupContentGradient.empty() : PromoPopupType == None;
}

bool TournamentsBundleData::IsPromoGradient() const {
    using enum TournamentsPromoPopupType;
    return PromoPopupType == Gradient || PromoPopupType == GradientWithCloseButton;
}

bool TournamentsBundleData::HasPromoCloseButton() const {
    using enum TournamentsPromoPopupType;
    return PromoPopupType == DefaultWithCloseButton || PromoPopupType == GradientWithCloseButton;
}

}  // namespace vellicor::tournaments

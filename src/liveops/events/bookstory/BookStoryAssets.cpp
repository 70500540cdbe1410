/*
 * Checks the assets that a book event brings and names those it has to load. The larger checks
 * gather unset paths in a FaultList, whose IsClean takes the caller's error string and gives the
 * verdict. The smaller ones write one code into that string, or empty it, and return whether it is
 * empty. RequiredAssets lists the same paths that the main check demands, leaving the promo ones
 * to AddPromoAssets, and adds an optional one only if it is set.
 */
#include "liveops/events/bookstory/BookStoryAssets.h"

#include "liveops/events/kit/lasting/FaultList.h"

namespace vellicor::bookstory {

bool EventsBookStoryBannerData::IsDataValid(std::string& error) const {
    events::FaultList faults;
    faults.NeedPath(BannerUiPhonePath, "banner_phone");
    faults.NeedPath(BannerUiTabletPath, "banner_tablet");
    faults.NeedPath(ThemesPath, "themes_provider");
    faults.NeedPath(LocalizationsPath, "localization_text_files");
    return faults.IsClean(error);
}

bool EventsBookStoryData::IsDataValid(std::string& error) const {
    events::FaultList faults;
    faults.NeedPath(UiSceneSettingsPath, "ui_scene_settings");
    faults.NeedPath(UiSceneSettingsScorePointsPath, "ui_scene_settings_score_points");
    faults.NeedPath(StoryPicturesPath, "story_pictures");
    faults.NeedPath(TutorialsPath, "tutorial");
    faults.NeedPath(TutorialsAnyLevelsPath, "tutorial_any_levels");
    faults.NeedPath(TutorialsScorePointsPath, "tutorial_score_points");
    faults.NeedPath(FinishContentLosePath, "finish_content_lose");
    faults.NeedPath(RewardsPagesPath, "rewards_pages");
    faults.NeedPath(LocalizationTextFilesPath, "localization_text_files");
    faults.NeedPath(ThemesProviderPath, "themes_provider");
    faults.NeedPath(WidgetsScriptable, "WidgetsScriptable");
    faults.NeedPath(WinScreenPromoWidgetScriptablePath, "win_screen_promo_widget_scriptable");
    faults.NeedPath(PromoContentPath, "promo_content");
    // With both gradient conditions false, neither path is looked at, so a plain promo passes with
    // the two left empty.
    if (GradientHasContent()) faults.NeedPath(PromoWithGradientContentPath, "promo_with_gradient_content");
    if (GradientHasBackground()) faults.NeedPath(PromoWithGradientBackgroundPath, "promo_with_gradient_background");
    return faults.IsClean(error);
}

bool EventsBookStoryData::IsDataValid(bool isAvatars, std::string& error) const {
    // This overwrites the error in either case, so a message from an earlier check is lost. Only
    // avatars without support fail; with isAvatars false, HasAvatarSupport doesn't matter.
    error = isAvatars && !HasAvatarSupport ? "no_avatar_support" : "";
    return error.empty();
}

std::vector<std::string> EventsBookStoryData::RequiredAssets(events::LevelsMode) const {
    // The mode is ignored, so a book in any mode also names the assets for score points.
    std::vector<std::string> names = {UiSceneSettingsPath,       UiSceneSettingsScorePointsPath,
                                      StoryPicturesPath,         TutorialsPath,
                                      TutorialsAnyLevelsPath,    TutorialsScorePointsPath,
                                      FinishContentLosePath,     RewardsPagesPath,
                                      LocalizationTextFilesPath, ThemesProviderPath,
                                      WidgetsScriptable,         WinScreenPromoWidgetScriptablePath};
    // IsDataValid doesn't ask for this path, so it may be empty here, and an empty name must not
    // get into the list.
    if (!TutorialsCurrencyPath.empty()) names.push_back(TutorialsCurrencyPath);
    AddPromoAssets(names);
    return names;
}

bool EventsBookStoryRewardsSliderPagesScriptable::IsDataValid(std::string& error) const {
    // The solo page is tested first: with both pages null, the error names only that one.
    error = !AwardPageSolo ? "award_page_solo_null" : !AwardPageAdditional ? "award_page_additional_null" : "";
    return error.empty();
}

bool EventsBookStoryGradualLaunchLockedPopupScriptable::IsDataValid(std::string& error) const {
    error = Content ? "" : "GradualLaunchLockedPopupContent_null";
    return error.empty();
}

}  // namespace vellicor::bookstory

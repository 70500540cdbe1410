/*
 * Checks that the data of an event's bundles names the paths it needs, and lists the assets that a
 * levels mode requires. Both IsDataValid methods gather faults in a FaultList and let it give the
 * verdict, without knowing the mode. What depends on the mode is left to MissingPath, and
 * RequiredAssets builds its list from the same paths. A path that is always needed therefore has
 * to be entered in the check and in the list.
 */
#include "liveops/events/preparation/PreparationAssets.h"

#include "liveops/events/kit/lasting/FaultList.h"

namespace vellicor::preparation {

bool EventPreparationBannerData::IsDataValid(std::string& error) const {
    events::FaultList faults;
    faults.NeedPath(BannerUiPhonePath, "banner_phone");
    faults.NeedPath(LocalizationsPath, "localization_text_files");
    faults.NeedPath(ThemesPath, "themes_provider");
    faults.NeedPath(SoundEngineSettingsPath, "sound_engine_settings");
    return faults.IsClean(error);
}

bool EventPreparationData::IsDataValid(std::string& error) const {
    events::FaultList faults;
    faults.NeedPath(UiSceneSettingsPath, "ui_scene_settings");
    faults.NeedPath(TutorialsPath, "tutorials");
    faults.NeedPath(TutorialsAnyLevelsPath, "tutorials_any_levels");
    faults.NeedPath(TutorialsScorePointsPath, "tutorials_score_points");
    faults.NeedPath(FinishContentWinPath, "finish_content_win");
    faults.NeedPath(FinishContentLosePath, "finish_content_lose");
    faults.NeedPath(FieldSettingsPath, "field_settings");
    faults.NeedPath(LocalizationTextFilesPath, "localization_text_files");
    faults.NeedPath(ThemesProviderPath, "themes_provider");
    faults.NeedPath(SoundEngineSettingsPath, "sound_engine_settings");
    faults.NeedPath(WinScreenWidgetBasePath, "win_screen_widget_base");
    faults.NeedPath(WinScreenWidgetContentPath, "win_screen_widget_content");
    faults.NeedPath(WinScreenPromoWidgetScriptablePath, "win_screen_promo_widget_scriptable");
    // The promo decides which further paths are needed. The plain and the gradient promo are
    // tested independently, so data with both needs the paths of both, and a gradient promo needs
    // a path only for the parts it has.
    if (HasPlainPromo()) faults.NeedPath(PromoContentPath, "promo_content");
    if (HasGradientPromo()) {
        if (GradientHasContent()) faults.NeedPath(PromoWithGradientContentPath, "promo_with_gradient_content");
        if (GradientHasBackground()) faults.NeedPath(PromoWithGradientBackgroundPath, "promo_with_gradient_background");
    }
    return faults.IsClean(error);
}

std::string EventPreparationData::MissingPath(events::LevelsMode mode) const {
    // An empty result means that nothing is missing, which holds for every mode but Currency. Only
    // the first gap is named: with both paths empty the result is WalletAnimationSettingsPath, and
    // TutorialsCurrencyPath comes up once that one is set.
    if (mode != events::LevelsMode::Currency) return {};
    if (WalletAnimationSettingsPath.empty()) return "WalletAnimationSettingsPath";
    return TutorialsCurrencyPath.empty() ? "TutorialsCurrencyPath" : "";
}

std::vector<std::string> EventPreparationData::RequiredAssets(events::LevelsMode mode) const {
    // These thirteen paths are the ones that IsDataValid demands whatever the promo is.
    std::vector<std::string> names = {UiSceneSettingsPath,
                                      TutorialsPath,
                                      TutorialsAnyLevelsPath,
                                      TutorialsScorePointsPath,
                                      FinishContentWinPath,
                                      FinishContentLosePath,
                                      FieldSettingsPath,
                                      LocalizationTextFilesPath,
                                      ThemesProviderPath,
                                      SoundEngineSettingsPath,
                                      WinScreenWidgetBasePath,
                                      WinScreenWidgetContentPath,
                                      WinScreenPromoWidgetScriptablePath};
    AddPromoAssets(names);
    // The same two paths that MissingPath looks at. They are added without a test, so MissingPath
    // has to be asked first.
    if (mode == events::LevelsMode::Currency) {
        names.insert(names.end(), {WalletAnimationSettingsPath, TutorialsCurrencyPath});
    }
    return names;
}

}  // namespace vellicor::preparation

#include "presentation/InstallPresentation.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "presentation/haptics/AndroidVibrationSettings.h"
#include "presentation/localization/ArabicFixers.h"
#include "presentation/localization/CultureInfoConfig.h"
#include "presentation/localization/LocalizationTextFiles.h"
#include "presentation/localization/LocalizedTmpFont.h"
#include "presentation/localization/LocalizedTmpTextField.h"
#include "presentation/localization/TmpFontFile.h"
#include "presentation/themes/ThemeSettings.h"
#include "presentation/themes/ThemedColor.h"
#include "presentation/themes/ThemedLists.h"

namespace vellicor::presentation {

void InstallPresentationClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<LocalizedTmpFont, LocalizedTmpTextField, LocalizedTmpTextFieldV2, LocalizedTextField,
                 LocalizedRectTransform, TmpArabicFixer, TransformArabicFixer>();
    registry
        .Add<LocalizationTextFiles, LocalizationTmpFiles, CultureInfoConfig, TmpFontFile, TmpFontsControllerSettings>();
    registry.Add<ThemedColorCommon, ThemedSpriteCommon, ThemedColorList, ThemedSpriteList, ThemedStateList,
                 ThemedComponentStateList, ThemedColorPropertyList>();
    registry.Add<ThemesCatalog, ThemeSettings, ThemeStringKeysSetting, AndroidVibrationSettings>();
}

}  // namespace vellicor::presentation

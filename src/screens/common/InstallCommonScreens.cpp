/*
 * Connects the shared screen components to the rest of the application. One step adds their
 * classes to the component registry, one binds the scene's paper to the interface that the game
 * uses, and one loads the text materials and makes them current for localized texts.
 */
#include "screens/common/InstallCommonScreens.h"

#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "game/board/IFadedPaper.h"
#include "screens/common/AppIcon.h"
#include "screens/common/CanvasGroupAnimations.h"
#include "screens/common/DateTimer.h"
#include "screens/common/FadeAnimation.h"
#include "screens/common/FadedPaper.h"
#include "screens/common/GlowRays.h"
#include "screens/common/ItemPressAnimation.h"
#include "screens/common/JexoToggle.h"
#include "screens/common/LocalizedTextWithMaterial.h"
#include "screens/common/MenuEffects.h"
#include "screens/common/MovingObject.h"
#include "screens/common/MultipleNestedHorizontalScrollRect.h"
#include "screens/common/PixelPerfectParentFitter.h"
#include "screens/common/ResolutionDepended.h"
#include "screens/common/SelectivePositionConstraint.h"
#include "screens/common/SplashWindow.h"
#include "screens/common/TodayDate.h"
#include "screens/common/Tooltip.h"

namespace vellicor::screens {

// The classes are passed as template arguments, so a new one needs its header included above as
// well as a place in one of these calls.
void InstallCommonScreenClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<JexoToggle, SettingsToggle, FadeAnimation>();
    registry.Add<ParticlesAnimation, ParticleAnimationSettings, CollectionsConfettiStars>();
    registry.Add<SplashWindowView, TodayDate, PixelPerfectParentFitter>();
    registry.Add<LocalizedTextLayoutElement, ResolutionDependedLayoutElement, ResolutionDependedObject,
                 ContentWidthFitter>();
    registry.Add<MovingObject, RectTransformRatioFixer, AppIcon, GlowRays, SelectivePositionConstraint, Tooltip>();
    registry.Add<FadedPaper, CanvasGroupFadeInOutAnimation, CanvasGroupSwitchAnimation, DateTimer>();
    registry.Add<ItemPressAnimation, ItemPressAnimationSettings, MultipleNestedHorizontalScrollRect>();
    registry.Add<LocalizedTmpMaterialSettings, LocalizedTmpFontWithMaterial, LocalizedTmpTextFieldWithMaterial>();
}

void InstallFadedPaper(ContextBase& context) {
    // Forwards to the paper of the current scene, so that users of the interface need not know the
    // component.
    struct PaperOfTheScene : game::IFadedPaper {
        void Show(float duration, Action onComplete) override {
            // Looked up at each call and not kept, because the binding isn't tied to one scene's
            // paper and there may be none at the time.
            FadedPaper* paper = FadedPaper::Instance();
            // Without a paper there is no fade to wait for, so the callback runs at once and the
            // caller can go on.
            paper ? paper->Show(duration, std::move(onComplete)) : Call(onComplete);
        }
    };
    context.Bind<game::IFadedPaper>(std::make_shared<PaperOfTheScene>());
}

void StartTextMaterials(ContextBase&) {
    // Until this has run, LocalizedTmpMaterialSettings::UpdateMaterial finds no instance and
    // leaves texts as they are.
    LocalizedTmpMaterialSettings::SetInstance(App().GetAssets().Get<LocalizedTmpMaterialSettings>("fonts/StyledMaterials"));
}

}  // namespace vellicor::screens

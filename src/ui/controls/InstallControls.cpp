/*
 * Hands the classes of the interface's controls and effects to the component registry that the
 * application's assets hold. The classes are passed as template arguments, which is why the
 * headers of the controls are included here although no object is made. Several of them, such as
 * FillBar and JexoBadge, carry a static Describe that pairs field names with members. A new
 * control of this kind needs both its header and its place in one of the lists.
 */
#include "ui/controls/InstallControls.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "ui/controls/Countdown.h"
#include "ui/controls/FadingButton.h"
#include "ui/controls/FillBar.h"
#include "ui/controls/InAppOfferLoading.h"
#include "ui/controls/JexoBadge.h"
#include "ui/controls/JexoBoosterButton.h"
#include "ui/controls/JexoButton.h"
#include "ui/controls/JexoRaycastButton.h"
#include "ui/controls/JexoToggleButton.h"
#include "ui/controls/NestedSorting.h"
#include "ui/controls/PopupFadeAnimation.h"
#include "ui/controls/Rotator.h"
#include "ui/controls/RoundedProgressBar.h"
#include "ui/controls/ScreenCover.h"
#include "ui/controls/ThemedStatesButton.h"
#include "ui/controls/colorcube/ColorFigures.h"
#include "ui/controls/emoji/JexoEmojiAnimation.h"
#include "ui/controls/emoji/JexoEmojiElementBase.h"
#include "ui/controls/segments/SegmentedControls.h"
#include "ui/controls/segments/SegmentedControlsV2.h"
#include "ui/controls/tween/JexoTweenSequence.h"
#include "ui/effects/BandGradient.h"
#include "ui/effects/LinearGradient.h"
#include "ui/effects/ParticleSystemScaleSetter.h"
#include "ui/effects/RadialGradient.h"
#include "ui/effects/ThemedGradient.h"
#include "ui/effects/UIGradientImageEffect.h"
#include "ui/effects/UIRadialGradient.h"

namespace vellicor::ui {

void InstallControlClasses() {
    // The registry belongs to the application's assets, so both must exist before this is called.
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<JexoButton, JexoRaycastButton, FadingButton>();
    registry.Add<JexoBoosterButton, JexoToggleButton, ThemedStatesButton>();
    // The list isn't limited to components: the badge's settings are an Asset, and they stand next
    // to the badge that takes its styles from them.
    registry.Add<JexoBadge, UiElementsJexoBadgeScriptableSettings, TextPill, Countdown>();
    registry.Add<FillBar, ProgressRing, RoundedProgressBar, ProgressBarAnimation, Rotator, LoaderRotationAnimation>();
    registry.Add<ScreenCover, NestedSorting, JexoTweenSequence, JexoEmojiAnimation, JexoEmojiElementBase>();
    registry.Add<SegmentedControlsV2, SegmentedControlsV2Item, SegmentedControlsV2Badge>();
    registry.Add<SegmentedControls, SegmentedControlsItem, ColorProviderGraphic>();
    // InAppOfferLoading gets its two images through the names in its Describe, background and
    // loading.
    registry.Add<PopupFadeAnimation, InAppOfferLoading>();
    registry.Add<ColorLine, ColorPoint, Tetrahedron>();

    // From here on come the effects, where the gradients are followed by the classes that hold
    // their data.
    registry.Add<ThemedGradient, UIGradientImageEffect, UIRadialGradient>();
    registry.Add<JexoGradientMeshEffect, JexoThemedGradientMeshEffect>();
    registry.Add<JexoGradientScriptable, JexoThemedGradientScriptable>();
    registry.Add<JexoRadialGradientMeshEffect, JexoThemedRadialGradientMeshEffect>();
    registry.Add<JexoRadialGradientScriptable, JexoThemesRadialGradientScriptable>();
    registry.Add<JexoLinearGradient, JexoLinearGradientSoBased, JexoThemedLinearGradientSoBased>();
    registry.Add<JexoLinearGradientDataSo, JexoThemedLinearGradientDataSo>();
    registry.Add<ParticleSystemScaleSetter, RendererMaterialFader>();
}

}  // namespace vellicor::ui

/*
 * Makes the engine's own classes known to an Assets object. AddLoader supplies the function that
 * reads a kind of asset, while Registry().Add lets authored files name a class; a class may need
 * both, as AudioClip and VideoClip do here.
 */
#include "engine/assets/EngineClasses.h"

#include "engine/ParentConstraint.h"
#include "engine/animation/AuthoredTween.h"
#include "engine/animation/SkeletonGraphic.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "engine/audio/AudioSource.h"
#include "engine/drawing/AssetLoaders.h"
#include "engine/input/BoxCollider.h"
#include "engine/input/QuickClicks.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/TouchArea.h"
#include "engine/video/VideoClip.h"
#include "engine/video/VideoPlayer.h"

namespace vellicor::engine {

void InstallEngineClasses(Assets& assets) {
    InstallDrawing(assets);
    assets.AddLoader<AudioClip>(&AudioClip::Load);
    assets.AddLoader<VideoClip>(&VideoClip::Load);
    // A LazyLoadReferenceWithType may name these, too.
    assets.Registry().Add<AudioClip, Font, Sprite, Template, Texture, VideoClip>();
    // The registry ignores a class that it already has, so the order of these Add calls doesn't
    // matter and a repeated class does no harm.
    assets.Registry().Add<AnimationClip, SkeletonData, VideoPlayer>();
    assets.Registry().Add<Animator, AudioSource, ParentConstraint, PathAnimation, SkeletonGraphic, TweenAnimation>();
    // These take up short names. If a module adds a second class called Button, a plain <Button>
    // is no longer found and templates must name the folder too.
    assets.Registry()
        .Add<BoxCollider, Button, CanvasScaler, Dropdown, QuickClicks, RecyclingList, ScrollBar, ScrollView, Slider,
             TextInput, Toggle, TouchArea>();
    assets.Registry().Add<AspectFitter, ContentFitter, GridLayout, HorizontalLayout, LayoutElement, VerticalLayout>();
}

}  // namespace vellicor::engine

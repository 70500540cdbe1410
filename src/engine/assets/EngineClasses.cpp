#include "engine/assets/EngineClasses.h"

#include "engine/animation/AuthoredTween.h"
#include "engine/animation/SkeletonGraphic.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "engine/audio/AudioSource.h"
#include "engine/drawing/AssetLoaders.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LineLayout.h"

namespace vellicor::engine {

void InstallEngineClasses(Assets& assets) {
    InstallDrawing(assets);
    assets.AddLoader<AudioClip>(&AudioClip::Load);
    assets.Registry().Add<AnimationClip, SkeletonData>();
    assets.Registry().Add<Animator, AudioSource, PathAnimation, SkeletonGraphic, TweenAnimation>();
    assets.Registry().Add<AspectFitter, ContentFitter, GridLayout, HorizontalLayout, LayoutElement, VerticalLayout>();
}

}  // namespace vellicor::engine

/*
 * Registers the component classes of hints and binds their services to a context. InstallHints has
 * to run before StartPiecesPerMinute, which takes the wrapper bound there out of the context.
 */
#include "game/hints/InstallHints.h"

#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "game/hints/HintBoosterAggregator.h"
#include "game/hints/HintViewAggregator.h"
#include "game/hints/HintViewLampIcon.h"
#include "game/hints/PiecesPerMinuteWrapper.h"
#include "game/hints/TutorialView.h"

namespace vellicor::game {

void InstallHintClasses() {
    App().GetAssets().Registry().Add<HandAnimation, HintViewLampIcon, TutorialView>();
}

void InstallHints(ContextBase& context) {
    context.Bind<HintBoosterAggregator>(std::make_shared<HintBoosterAggregator>());
    context.Bind<HintViewAggregator>(std::make_shared<HintViewAggregator>());
    // The storage is dereferenced on the spot, so the context must be able to give it by now.
    context.Bind<PiecesPerMinuteWrapper>(
        std::make_shared<PiecesPerMinuteWrapper>(*context.GetInstance<savedata::SaveDataStorage>()));
}

void StartPiecesPerMinute(ContextBase& context) {
    // Needs the modifiers provider in the context as well.
    context.GetInstance<PiecesPerMinuteWrapper>()->Initialize(*context.GetInstance<GameplayModifiersProvider>());
}

}  // namespace vellicor::game

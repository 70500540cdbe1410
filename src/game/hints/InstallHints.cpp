#include "game/hints/InstallHints.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "game/hints/TutorialView.h"

namespace vellicor::game {

void InstallHintClasses() {
    App().GetAssets().Registry().Add<HandAnimation, TutorialView>();
}

}  // namespace vellicor::game

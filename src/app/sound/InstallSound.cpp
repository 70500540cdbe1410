/*
 * Binds vibration and sound, then starts the sound engine with its settings. StartSound comes
 * after InstallSound, because it fetches the SoundManager bound there, and it needs the player's
 * data to know whether sound is off.
 */
#include "app/sound/InstallSound.h"

#include "app/sound/SoundManager.h"
#include "app/sound/VibrationWrapper.h"
#include "core/di/ContextBase.h"
#include "engine/assets/Assets.h"
#include "presentation/InstallPresentation.h"
#include "presentation/haptics/AndroidVibrationSettings.h"
#include "presentation/sound/PlaybackController.h"
#include "presentation/sound/SoundModels.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::app {

using namespace presentation;

void InstallSound(ContextBase& context) {
    auto settings = App().GetAssets().Get<AndroidVibrationSettings>("AndroidVibrationSettings");
    context.Bind<IVibration>(std::make_shared<VibrationWrapper>(context.GetInstance<savedata::PlayerData>(),
                                                                VibrationController(std::move(settings))));
    // StartSound needs the concrete class for Init, which ISoundManager doesn't have.
    context.BindWithImplementation<ISoundManager>(std::make_shared<SoundManager>());
}

void StartSound(ContextBase& context) {
    // The engine gets its settings before Init can add a mute reason.
    PlaybackController::AddSettings(App().GetAssets().Get<SoundEngineSettingsScriptable>(ShippedSettings::Sounds));
    context.GetInstance<SoundManager>()->Init(context.GetInstance<savedata::PlayerData>()->IsSoundDisabled());
}

}  // namespace vellicor::app

#include "app/sound/VibrationWrapper.h"

#include "engine/Log.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::app {

void VibrationWrapper::Vibrate(presentation::VibrationTypes type) {
    if (!_isSupported || !_playerData->IsVibrationEnabled()) return;
    Contain([&] { _controller.Vibrate(type, false); });  // whoever vibrates has more important things to do
}

}  // namespace vellicor::app

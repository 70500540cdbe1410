#include "app/sound/VibrationWrapper.h"

#include "savedata/player/PlayerData.h"

namespace vellicor::app {

void VibrationWrapper::Vibrate(presentation::VibrationTypes type) {
    if (_isSupported && _playerData->IsVibrationEnabled()) _controller.Vibrate(type, false);
}

}  // namespace vellicor::app

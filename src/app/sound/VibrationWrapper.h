/*
 * Wraps a vibration controller so that it acts only if the device supports it and the player
 * allows it.
 */
#pragma once

#include "app/sound/IVibration.h"

namespace vellicor::savedata {
class PlayerData;
}

namespace vellicor::app {

// Vibrates if the player hasn't switched it off.
class VibrationWrapper : public IVibration {
public:
    VibrationWrapper(Ref<savedata::PlayerData> playerData, presentation::VibrationController controller)
        : _playerData(playerData),
          _controller(std::move(controller)),
          _isSupported(_controller.IsVibrationSupported()) {}

    bool IsSupported() override { return _isSupported; }
    void Vibrate(presentation::VibrationTypes type) override;

private:
    Ref<savedata::PlayerData> _playerData;
    presentation::VibrationController _controller;
    // Declared after _controller, because members are initialised in this order and the
    // constructor asks _controller for the value.
    bool _isSupported;
};

}  // namespace vellicor::app

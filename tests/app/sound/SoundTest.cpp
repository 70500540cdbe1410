/*
 * Checks when the game stays silent and when the device vibrates. Muting is tested as a collection
 * of reasons, where sound returns once the last one is removed. Vibrating is tested through a
 * service that counts its calls, for the four pairings of device support and player setting.
 */
#include "app/sound/SoundManager.h"
#include "app/sound/VibrationWrapper.h"
#include "tests/savedata/SaveDataTest.h"

namespace vellicor::app {
namespace {

using presentation::VibrationTypes;

struct SoundTest : savedata::SaveDataTest {};

TEST_F(SoundTest, SoundsOffStayOffAfterAnAdvert) {
    SoundManager sounds;
    sounds.Init(true);
    for (int advert = 0; advert < 2; ++advert) {
        // Init(true) has left the sounds off for the reason in the settings, so removing the
        // advert's reason must not turn them on. The second advert shows that repetition changes
        // nothing.
        sounds.AddSoundMuteReason(MuteReasonType::ShowingAds);
        sounds.RemoveSoundMuteReason(MuteReasonType::ShowingAds);
        EXPECT_TRUE(sounds.SoundMute());
    }
    sounds.RemoveSoundMuteReason(MuteReasonType::DisabledInSettings);
    EXPECT_FALSE(sounds.SoundMute());
}

TEST_F(SoundTest, VibratesOnlyWhenPlayerAndDeviceAllowIt) {
    struct Service : presentation::IVibrationService {
        bool IsSupported;
        int Count = 0;
        explicit Service(bool isSupported) : IsSupported(isSupported) {}
        // A legacy call weighs 100, so it can't pass for the single normal call expected below.
        void Trigger(VibrationTypes, bool fallbackToLegacy) override { Count += fallbackToLegacy ? 100 : 1; }
        bool IsVibrationSupported() override { return IsSupported; }
    };
    for (bool isSupported : {true, false}) {
        for (bool isEnabled : {true, false}) {
            auto service = std::make_shared<Service>(isSupported);
            VibrationWrapper vibration(Player, presentation::VibrationController(nullptr, service));
            // Set after the wrapper was made, so the wrapper has to go by the setting as it is
            // when Vibrate runs.
            Player->SetIsVibrationEnabled(isEnabled);
            vibration.Vibrate(VibrationTypes::Success);
            EXPECT_EQ(service->Count, isSupported && isEnabled);
        }
    }
}

}  // namespace
}  // namespace vellicor::app

/*
 * Checks sound at three levels. The AudioSource tests step the time frame by frame and ask whether
 * a source plays and where it is; the AudioDevice tests render samples from a silent device and
 * judge them by Loudness and Swings; the AudioClip tests read good and bad files. Clip loads the
 * two recordings, tone and long, that they share.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "engine/Application.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/audio/Audio.h"
#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioSource.h"
#include "tests/engine/AppTest.h"
#include "tests/engine/audio/SealedOgg.h"
#include "tests/support/Files.h"
#include "tests/support/Player.h"
#include "tests/support/SteppedTime.h"

namespace vellicor::engine {
namespace {

// Half a second, and ten.
std::shared_ptr<AudioClip> Clip(const std::string& name) {
    return AudioClip::FromOgg(tests::ReadText("tests/engine/audio/" + name + ".ogg"), name);
}

struct AudioTest : AppTest {
    // Has to be declared before source, whose initialiser uses it.
    Node* node = Root()->AddChild();
    AudioSource* source = node->Add<AudioSource>();

    void SetUp() override { source->SetClip(Clip("tone")); }
};

TEST_F(AudioTest, PlaysInTimeWithoutBeingHeard) {
    EXPECT_NEAR(source->Clip()->Length(), 0.5, 0.001);
    const struct {
        const char* What;
        float Delay;
        std::function<void(AudioSource&)> Then;
        double Ends;  // 0: never
    } cases[] = {
        {"plain", 0, [](AudioSource& s) {}, 0.51},
        {"muted", 0, [](AudioSource& s) { s.SetMute(true); }, 0.51},
        {"delayed", 0.3f, [](AudioSource& s) {}, 0.81},
        {"higher", 0, [](AudioSource& s) { s.SetPitch(2); }, 0.25},
        {"looping", 0, [](AudioSource& s) { s.SetLoop(true); }, 0},
        {"stopped", 0, [](AudioSource& s) { s.Stop(); }, 0.01},
        {"without its node", 0, [](AudioSource& s) { s.GetNode()->SetActive(false); }, 0.01},
        {"without a clip", 0, [](AudioSource& s) { s.SetClip(nullptr); }, 0.01},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.What);
        // Each case gets its own node and source, so that one that was muted or switched off
        // doesn't affect the next.
        source = node->AddChild()->Add<AudioSource>();
        source->SetClip(Clip("tone"));
        source->Play(c.Delay);
        c.Then(*source);
        // The ends lie between two steps of 0.02, so no comparison is on the edge: with 0.51 the
        // source must play at 0.50 and be done at 0.52. Waiting counts as playing, so a delay of
        // 0.3 gives 0.81.
        for (double passed = 0.02; passed < 2; passed += 0.02) {
            Frame(0.02);
            EXPECT_EQ(source->IsPlaying(), c.Ends == 0 || passed < c.Ends) << passed;
        }
    }
}

// After 0.2 seconds at full pitch and 0.2 at half, the place is 0.2 + 0.1 = 0.3, and the ten
// seconds of pause add nothing. The remaining 0.2 take 0.4 seconds at half pitch, so the source
// still plays after 0.39 and has ended after 0.41.
TEST_F(AudioTest, KeepsItsPlaceWhenPitchOrPauseInterrupt) {
    source->Play();
    Frame(0.2);
    source->SetPitch(0.5f);
    Frame(0.2);
    EXPECT_NEAR(source->Position(), 0.3, 1e-4);
    app->PauseChanged(true);
    Frame(10);
    app->PauseChanged(false);
    EXPECT_NEAR(source->Position(), 0.3, 1e-4);
    Frame(0.39);
    EXPECT_TRUE(source->IsPlaying());
    Frame(0.02);
    EXPECT_FALSE(source->IsPlaying());
}

// The root of the mean square. The samples must not be empty, since 0 / 0 gives no number.
float Loudness(const std::vector<int16_t>& samples) {
    double sum = 0;
    for (int16_t sample : samples) sum += double(sample) * sample;
    return static_cast<float>(std::sqrt(sum / static_cast<double>(samples.size())));
}

// Counts a swing when the samples rise to 1000 after having fallen to -1000, so small ripples
// around zero don't count. Only every second sample is looked at.
int Swings(const std::vector<int16_t>& samples) {
    int swings = 0;
    bool up = true;
    for (size_t i = 0; i < samples.size(); i += 2) {
        if (up ? samples[i] > -1000 : samples[i] < 1000) continue;
        swings += !up;
        up = !up;
    }
    return swings;
}

// Each voice is rendered for 120 tenths, so one that loops is heard for all 12 seconds. A pitch of
// 2 halves the time and doubles the swings; 44 in a tenth of a second are 440 Hz.
TEST(AudioDeviceTest, IsHeardAsItShould) {
    auto device = AudioDevice::OpenSilent();
    ASSERT_TRUE(device);
    const struct {
        const char* Clip;
        float Position;
        bool Loop;
        float Volume, Pitch;
        double Ends;
        int SwingsInATenth;
    } cases[] = {
        {"tone", 0, false, 1, 1, 0.5, 44}, {"tone", 0.3f, false, 1, 1, 0.2, 44}, {"tone", 0, false, 1, 2, 0.25, 88},
        {"tone", 0, true, 1, 1, 12, 44},   {"long", 0, false, 1, 1, 10, 44},     {"long", 9, false, 1, 1, 1, 44},
        {"long", 9, true, 1, 1, 12, 44},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(std::string(c.Clip) + " from " + std::to_string(c.Position));
        auto clip = Clip(c.Clip);
        int voice = device->Start(*clip, c.Position, c.Loop, c.Volume, c.Pitch);
        double heard = 0;
        for (int tenth = 0; tenth < 120; ++tenth) {
            device->Run();
            std::vector<int16_t> samples = device->Render(AudioDevice::Rate / 10);
            if (Loudness(samples) > 3000) heard += 0.1;
            if (tenth == 0) EXPECT_NEAR(Swings(samples), c.SwingsInATenth, 3);
        }
        // Time is counted in whole tenths, so a sound of 0.25 seconds may come out as 0.2 or 0.3.
        EXPECT_NEAR(heard, c.Ends, 0.15);
        device->Stop(voice);
        // The first tenth after the stop is thrown away, as it may still hold the end of the
        // sound.
        device->Render(AudioDevice::Rate / 10);
        EXPECT_LT(Loudness(device->Render(AudioDevice::Rate / 10)), 1);
    }
}

// The number of a voice that has ended must not reach a later one. If it did, Change would turn
// the looping voice's volume down to 0 and Stop would end it, and nothing would be heard.
TEST(AudioDeviceTest, KeepsVoicesApart) {
    auto device = AudioDevice::OpenSilent();
    auto clip = Clip("tone");
    int first = device->Start(*clip, 0, false, 1, 1);
    device->Render(AudioDevice::Rate);
    device->Run();  // it has ended
    device->Start(*clip, 0, true, 1, 1);
    device->Change(first, 0, 1);
    device->Stop(first);
    EXPECT_GT(Loudness(device->Render(1000)), 3000);
    device->Pause(true);
    device->Render(1000);
    EXPECT_LT(Loudness(device->Render(1000)), 1);
    device->Pause(false);
    EXPECT_GT(Loudness(device->Render(1000)), 3000);
}

TEST(AudioClipTest, SaysWhatIsWrongWithABadFile) {
    const std::string good = *Clip("tone")->Ogg(), other = *Clip("long")->Ogg();
    constexpr size_t ChannelsAt = 37;
    // A whole good file followed by one whose channel count is set to 2. It is sealed again so
    // that the reader takes the page and comes upon the change instead of passing over it.
    const std::string changing = good + tests::SealedOgg(std::string(other).replace(ChannelsAt, 1, "\2"));
    for (const std::string& bytes : {std::string(), std::string("OggS and no more"), good.substr(0, 40), changing}) {
        try {
            AudioClip::FromOgg(bytes, "sounds/bad.ogg");
            FAIL();
        } catch (const AssetError& error) {
            EXPECT_NE(std::string(error.what()).find("sounds/bad.ogg: "), std::string::npos);
        }
    }
}

TEST(AudioClipTest, ShippedSoundsCanBePlayed) {
    tests::Player player;
    auto clips = App().GetAssets().All<AudioClip>();
    // Would differ if All left out a clip that Names lists.
    EXPECT_EQ(clips.size(), App().GetAssets().Names<AudioClip>().size());
    // Without this, a build with no sounds at all would pass.
    ASSERT_TRUE(App().GetAssets().Has<AudioClip>("ButtonClick"));
    for (const auto& clip : clips) EXPECT_GT(OggReader(clip->Ogg()).Read(100).size(), 0u) << clip->Name();
}

}  // namespace
}  // namespace vellicor::engine

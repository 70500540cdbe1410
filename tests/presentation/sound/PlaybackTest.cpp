/*
 * Checks how sounds and playlists start, overlap, fade and end, by stepping game time and looking
 * at the engine's AudioSource objects. The tests of sounds and of the round-going playlist use the
 * static PlaybackController: they add settings, play something by its id, let Player run for some
 * seconds, then compare the number of playing sounds, the callbacks counted in Finished and the
 * clip names from Playing(). The fade test drives a BaseMusicController of its own, and the
 * shuffle test asks the playlist object directly, with no time passing. Settings have to be added
 * before their ids can be played.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/audio/AudioSource.h"
#include "presentation/sound/BaseMusicController.h"
#include "presentation/sound/PlaybackController.h"
#include "presentation/sound/PlaylistPlayback.h"
#include "tests/support/Player.h"

namespace vellicor::presentation {
namespace {

using testing::ElementsAre;

// Over the game's own clips, whose lengths tell when they end.
struct PlaybackTest : testing::Test {
    tests::Player Player{{.Begin = [] {}}};
    int Finished = 0;
    // Copies of this callback hold the same fixture pointer, so all sounds that get it add to one
    // Finished. GoogleTest builds a new fixture for each test, so the count starts from 0 there.
    std::function<void()> OnFinished = [this] { ++Finished; };

    static AudioClipModel Clip(const std::string& name) {
        AudioClipModel model;
        model.AudioClip = AssetLink<AudioClip>(name);
        return model;
    }
    static float LengthOf(const std::string& name) { return App().GetAssets().Get<AudioClip>(name)->Length(); }
    static std::shared_ptr<SoundEngineSettingsDynamic> Sound(const std::string& id, float limit, uint8_t priority = 100,
                                                             const std::string& clip = "ButtonClick") {
        return std::make_shared<SoundEngineSettingsDynamic>(std::vector<SoundModel>{{id, limit, {Clip(clip)}}},
                                                            std::vector<MusicPlaylist>(), priority);
    }
    // Tests index this list and count on a source keeping its position when it is reused: in the
    // fade test [0] carries PostcardWin and [1] carries Win.
    static std::vector<AudioSource*> Sources() {
        return App().GetScenes().PersistentRoot()->Find("MixerController")->GetAll<AudioSource>();
    }
    // Each name is followed by a space, hence "Win " in the expectations. A source without a clip
    // adds nothing, so an empty string means that no source holds one.
    static std::string Playing() {
        std::string names;
        for (const AudioSource* source : Sources()) {
            if (source->Clip()) names += source->Clip()->Name() + " ";
        }
        return names;
    }
};

TEST_F(PlaybackTest, ASoundPlaysOnceOrUntilItIsStopped) {
    PlaybackController::AddSettings(Sound("click", 0));
    PlaybackController::PlaySound("click", 0.5f, 3, OnFinished);
    // A third argument of 0 repeats the sound without end. The call before passes 3 and still
    // reports its end once.
    EXPECT_TRUE(PlaybackController::TryPlaySound("click", 0, 0, OnFinished));
    EXPECT_FALSE(PlaybackController::TryPlaySound("unknown", 0, 1, OnFinished));
    // Both calls meet an unknown id: TryPlaySound answers false, while PlaySound has no result and
    // is the one whose message is expected.
    ExpectLogged("No sound is called unknown");
    PlaybackController::PlaySound("unknown", 0, 1, OnFinished);
    EXPECT_EQ(PlaybackController::GetPlayingSounds("click"), 2);
    Player.Seconds(0.4);
    EXPECT_EQ(Finished, 0);
    // By now 0.4 + 0.3 = 0.7 seconds plus the clip's length have passed, which covers the 0.5
    // given to the first sound and the clip itself.
    Player.Seconds(LengthOf("ButtonClick") + 0.3);
    EXPECT_EQ(Finished, 1);
    Player.Seconds(3);
    EXPECT_EQ(PlaybackController::GetPlayingSounds("click"), 1);  // the endless one
    PlaybackController::PlaySound("click", 1, 1, OnFinished);
    PlaybackController::StopAllSounds("click");
    Player.Seconds(3);
    // Still 1: a sound that is stopped doesn't run its callback, neither the repeating one nor the
    // one just asked for.
    EXPECT_EQ(Finished, 1);
    EXPECT_EQ(Sources().size(), 2u);  // taken again and again
}

TEST_F(PlaybackTest, AsManyPlayAtOnceAsTheSoundAllows) {
    // A limit of 0 means no limit, so five of five play. A fraction counts as the next whole
    // number: 2.5 lets three play.
    const struct {
        float Limit;
        int Playing;
    } cases[] = {{1, 1}, {2.5f, 3}, {0, 5}};
    for (const auto& c : cases) {
        auto settings = Sound("click", c.Limit);
        PlaybackController::AddSettings(settings);
        for (int i = 0; i < 5; ++i) PlaybackController::PlaySound("click");
        EXPECT_EQ(PlaybackController::GetPlayingSounds("click"), c.Playing);
        PlaybackController::StopLastSound("click");
        EXPECT_EQ(PlaybackController::GetPlayingSounds("click"), c.Playing - 1);
        // The next case adds the same id with another limit, so both the sounds and the settings
        // of this one have to go first.
        PlaybackController::StopAllSounds();
        PlaybackController::RemoveSettings(settings);
    }
}

// A stopped sound's source is taken by the next one: the end of the first must not end the second.
TEST_F(PlaybackTest, AStoppedSoundDoesntEndItsSuccessor) {
    PlaybackController::AddSettings(Sound("short", 0));
    PlaybackController::AddSettings(Sound("long", 0, 100, "Win"));
    PlaybackController::PlaySound("short", 0, 1, OnFinished);
    PlaybackController::StopLastSound("short");
    PlaybackController::PlaySound("long");
    // Waits past the moment when the stopped clip would have ended. The test needs "Win" to last
    // longer than that, or the second sound would be over by itself.
    Player.Seconds(LengthOf("ButtonClick") + 0.2);
    EXPECT_EQ(Finished, 0);
    EXPECT_EQ(PlaybackController::GetPlayingSounds("long"), 1);
}

TEST_F(PlaybackTest, OfEqualIdsTheHighestPriorityIsHeard) {
    auto low = Sound("click", 0, 10, "ButtonClick"), high = Sound("click", 0, 200, "Win");
    // The higher priority is added first, so a rule by which the latest settings win would give
    // the wrong clip here.
    PlaybackController::AddSettings(high);
    PlaybackController::AddSettings(low);
    PlaybackController::PlaySound("click");
    EXPECT_EQ(Playing(), "Win ");
    PlaybackController::RemoveSettings(high);
    // Clears "Win" from its source; otherwise Playing() would list it next to the clip of the
    // remaining settings.
    PlaybackController::StopAllSounds();
    PlaybackController::PlaySound("click");
    EXPECT_EQ(Playing(), "ButtonClick ");
}

TEST_F(PlaybackTest, MutedSoundsGoOnInSilenceUntilTheLastReasonIsGone) {
    PlaybackController::AddSettings(Sound("click", 0));
    std::vector<bool> told;
    auto owner = std::make_shared<Object>();
    PlaybackController::OnSoundMuteChanged().AddCall(owner.get(), [&](bool mute) { told.push_back(mute); });
    // A reason given twice counts once: a single removal of "ads" below is enough, and then
    // "settings" alone keeps the mute.
    for (const char* reason : {"ads", "ads", "settings"}) PlaybackController::AddSoundMuteReason(reason);
    PlaybackController::PlaySound("click", 0, 1, OnFinished);
    EXPECT_TRUE(Sources()[0]->Mute());
    PlaybackController::RemoveSoundMuteReason("ads");
    EXPECT_TRUE(PlaybackController::SoundMute());
    PlaybackController::RemoveSoundMuteReason("settings");
    EXPECT_FALSE(Sources()[0]->Mute());
    EXPECT_FALSE(PlaybackController::MusicMute());
    // Listeners hear of changes of the state, not of the reasons: three additions give one true
    // and two removals one false.
    EXPECT_THAT(told, ElementsAre(true, false));
    // A muted sound runs on in time, so its callback comes as usual.
    Player.Seconds(1);
    EXPECT_EQ(Finished, 1);
}

TEST_F(PlaybackTest, APlaylistGoesRoundWithoutTheSounds) {
    ExpectLogged("no AudioClip is called 'missing'");
    MusicPlaylist list{"music", false, false, {Clip("ButtonClick"), Clip("missing"), Clip("HintAdd")}};
    PlaybackController::AddSettings(std::make_shared<SoundEngineSettingsDynamic>(
        std::vector<SoundModel>(),
        std::vector<MusicPlaylist>{list, {"empty", true, false, {}}, {"lost", false, false, {Clip("missing")}}}, 1));
    PlaybackController::PlayPlaylist("music");
    // Stopping sounds leaves the playlist alone.
    PlaybackController::StopAllSounds();
    EXPECT_EQ(Playing(), "ButtonClick ");
    // The second clip can't be loaded and is passed over, so the third follows the first directly,
    // and after it the list begins again.
    Player.Seconds(LengthOf("ButtonClick") + 0.1);
    EXPECT_EQ(Playing(), "HintAdd ");
    Player.Seconds(LengthOf("HintAdd") + 0.1);
    EXPECT_EQ(Playing(), "ButtonClick ");
    // A list without a playable clip ends the music before it and stays silent; it must not search
    // its clips for ever.
    for (const char* silent : {"empty", "lost"}) {
        PlaybackController::PlayPlaylist(silent);
        Player.Seconds(1);
        EXPECT_EQ(Playing(), "");
    }
}

TEST_F(PlaybackTest, MusicFadesFromOnePlaylistToTheNext) {
    MusicPlaylist first{"first", false, false, {Clip("PostcardWin")}}, second{"second", false, false, {Clip("Win")}};
    // The node bears the name that Sources() looks for, so the helpers see the sources of this
    // separately built mixer.
    auto* mixer = App().GetScenes().PersistentRoot()->AddChild("MixerController")->Add<BaseMixerController>();
    auto music = std::make_shared<BaseMusicController>(mixer);
    using enum SwitchPlaylistsTransitionType;
    music->PlayPlaylist(first);
    music->PlayPlaylist(second, Crossfade, 1, 1);
    EXPECT_EQ(Playing(), "PostcardWin Win ");
    Player.Seconds(0.5);
    // Halfway through a crossfade of one second both clips stand at about half volume.
    EXPECT_NEAR(Sources()[0]->Volume(), 0.5, 0.05);
    EXPECT_NEAR(Sources()[1]->Volume(), 0.5, 0.05);
    Player.Seconds(0.6);
    EXPECT_EQ(Playing(), "Win ");

    // The numbers are the fade-in and the fade-out: the old music sinks for 1 second, then the new
    // one starts at full volume. At 0.9 seconds about 0.1 is left, and at 1.1 the volume is 1
    // again.
    music->PlayPlaylist(first, FadeInFadeOut, 0, 1);
    music->PlayPlaylist(second, FadeInFadeOut, 0, 1);  // asked for last: this one follows
    Player.Seconds(0.9);
    EXPECT_EQ(Playing(), "Win ");
    EXPECT_LT(Sources()[1]->Volume(), 0.2f);
    Player.Seconds(0.2);
    EXPECT_EQ(Playing(), "Win ");
    EXPECT_EQ(Sources()[1]->Volume(), 1);
    music->FadeOutCurrentMusicPlaylist(0.5f, OnFinished);
    Player.Seconds(0.6);
    // Nothing plays any more, so this callback runs at once, without a frame in between, and
    // brings the count to 2.
    music->FadeOutCurrentMusicPlaylist(0.5f, OnFinished);
    EXPECT_EQ(Finished, 2);
    EXPECT_EQ(Playing(), "");

    // An order that comes during a fade waits for its end.
    music->PlayPlaylist(first);
    music->FadeOutCurrentMusicPlaylist(0.5f, OnFinished);
    // The longer time of this second order isn't used: both callbacks come when the running fade
    // of 0.5 seconds ends, so 0.6 seconds are enough for a count of 4.
    music->FadeOutCurrentMusicPlaylist(2, OnFinished);
    music->PlayPlaylist(second, FadeInFadeOut, 0, 1);
    EXPECT_EQ(Finished, 2);
    Player.Seconds(0.6);
    EXPECT_EQ(Finished, 4);
    EXPECT_EQ(Playing(), "Win ");

    // A clip may end by itself before it has faded out.
    music->PlayPlaylist({"short", false, false, {Clip("ButtonClick")}});
    // The fade would outlast the clip by 5 seconds, but the next playlist starts when the clip is
    // over.
    music->PlayPlaylist(second, FadeInFadeOut, 0, LengthOf("ButtonClick") + 5);
    Player.Seconds(LengthOf("ButtonClick") + 0.2);
    EXPECT_EQ(Playing(), "Win ");
}

TEST_F(PlaybackTest, NothingStaysInItsPlaceWhenShuffled) {
    std::string last = "ABCDEF";
    ShuffledPlaylistPlayback six({Clip("A"), Clip("B"), Clip("C"), Clip("D"), Clip("E"), Clip("F")});
    // Makes 50 rounds of six. Slot clip % 6 of last holds what played at that place one round
    // earlier: call 7 is compared with call 1. The first round is compared with the order in which
    // the clips were given.
    for (int clip = 0; clip < 300; ++clip) {
        std::string next = six.Next().AudioClip.Name();
        EXPECT_NE(next, last.substr(clip % 6, 1));
        last.replace(clip % 6, 1, next);
    }
    ShuffledPlaylistPlayback two({Clip("A"), Clip("B")}), one({Clip("A")});
    std::string order;
    for (int i = 0; i < 6; ++i) order += two.Next().AudioClip.Name();
    // Two clips can just swap, so the rounds are BA, AB, BA. A single clip has no other place and
    // repeats.
    EXPECT_EQ(order, "BAABBA");
    for (int i = 0; i < 3; ++i) EXPECT_EQ(one.Next().AudioClip.Name(), "A");
}

}  // namespace
}  // namespace vellicor::presentation

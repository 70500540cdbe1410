/*
 * Plays clips through OpenAL. Start takes an unused voice or makes one. A short clip is decoded
 * whole into a buffer that all its voices share; a long one has its own reader and a queue of
 * small buffers, which Run must refill regularly. A voice that has stopped is ended and can be
 * used again, and the buffers of short clips are deleted once neither a clip nor a voice needs
 * them.
 */
#include "engine/audio/AudioDevice.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <fcntl.h>
#include <unistd.h>

#include <cmath>

#include "engine/audio/AudioClip.h"

namespace vellicor::engine {

namespace {

constexpr float LongestWhole = 1;  // seconds; longer clips are read piece by piece, so that no frame waits for them
constexpr float PieceLength = 0.1f;
// Sixteen pieces of 0.1 seconds make up to 1.6 seconds in the queue. At most three are decoded for
// a voice at a time, so the queue fills up over several calls of Run.
constexpr int PiecesAhead = 16;
constexpr int PiecesAtOnce = 3;

template <class F>
F Extension(ALCdevice* device, const char* name) {
    return reinterpret_cast<F>(alcGetProcAddress(device, name));
}

// An OpenAL source and what it plays now. Either Whole or Reader is in use, depending on the
// clip's length. The source outlives the clip and serves later ones.
struct Voice {
    ALuint Source = 0;
    int Id = AudioDevice::NoVoice;  // another one for every clip played
    bool Used = false;
    bool Loop = false;
    ALuint Whole = 0;                   // the buffer of a short clip, which others share
    std::unique_ptr<OggReader> Reader;  // of a long clip
    std::vector<ALuint> Free;           // its own buffers
    bool AllRead = false;
};

}  // namespace

struct AudioDevice::Parts {
    struct Decoded {
        // Weak, so that remembering a decoded clip doesn't keep its bytes alive; ForgetClips sees
        // by this that it is gone.
        std::weak_ptr<const std::string> Ogg;
        ALuint Buffer = 0;
    };

    ALCdevice* Device = nullptr;
    ALCcontext* Context = nullptr;
    std::vector<Voice> Voices;
    std::vector<Decoded> Clips;
    int LastId = 0;
    bool Paused = false;

    ~Parts();
    static void Fill(ALuint buffer, const std::vector<int16_t>& samples, int channels);
    ALuint WholeClip(const AudioClip& clip);
    void ReadAhead(Voice& voice, int pieces);
    void End(Voice& voice);
    void ForgetClips();
    Voice* Find(int id);  // returns null once the voice has ended
};

// Also cleans up after a failed Make, when there may be no context or device. Sources go before
// the buffers they use, the context is released before it is destroyed, and the device closes
// last.
AudioDevice::Parts::~Parts() {
    if (Context) {
        for (Voice& voice : Voices) {
            End(voice);
            alDeleteSources(1, &voice.Source);
        }
        for (Decoded& clip : Clips) alDeleteBuffers(1, &clip.Buffer);
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(Context);
    }
    if (Device) alcCloseDevice(Device);
}

AudioDevice::AudioDevice(std::unique_ptr<Parts> parts) : _parts(std::move(parts)) {}

AudioDevice::~AudioDevice() = default;

std::unique_ptr<AudioDevice> AudioDevice::Make(std::unique_ptr<Parts> parts) {
    if (!parts->Device) return nullptr;
    // OpenSilent brings a context with a fixed format; for a real device it is made here with the
    // defaults.
    if (!parts->Context) parts->Context = alcCreateContext(parts->Device, nullptr);
    if (!parts->Context || !alcMakeContextCurrent(parts->Context)) return nullptr;
    return std::unique_ptr<AudioDevice>(new AudioDevice(std::move(parts)));
}

namespace {
// On a machine without sound the system's libraries fill the terminal with their search for it. Whoever opens the
// device says in a line what came of it.
struct QuietLibraries {
    int Errors = dup(STDERR_FILENO);
    int Nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
    QuietLibraries() {
        // Standard error is redirected only if it could be saved, since it couldn't be put back
        // otherwise.
        if (Errors >= 0 && Nowhere >= 0) dup2(Nowhere, STDERR_FILENO);
    }
    ~QuietLibraries() {
        if (Errors >= 0) dup2(Errors, STDERR_FILENO);
        for (int file : {Errors, Nowhere}) {
            if (file >= 0) close(file);
        }
    }
};
}  // namespace

std::unique_ptr<AudioDevice> AudioDevice::Open() {
    auto parts = std::make_unique<Parts>();
    {
        QuietLibraries quiet;
        parts->Device = alcOpenDevice(nullptr);
    }
    return Make(std::move(parts));
}

std::unique_ptr<AudioDevice> AudioDevice::OpenSilent() {
    auto parts = std::make_unique<Parts>();
    // Opens a loopback device, which plays nothing by itself: the mixed sound is fetched with
    // Render.
    auto open = Extension<LPALCLOOPBACKOPENDEVICESOFT>(nullptr, "alcLoopbackOpenDeviceSOFT");
    parts->Device = open ? open(nullptr) : nullptr;
    if (!parts->Device) return nullptr;
    const ALCint format[] = {
        ALC_FORMAT_TYPE_SOFT, ALC_SHORT_SOFT, ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FREQUENCY, Rate, 0};
    parts->Context = alcCreateContext(parts->Device, format);
    return Make(std::move(parts));
}

std::vector<int16_t> AudioDevice::Render(int samples) {
    // Two values for each sample, as the sound is stereo. Without the extension it stays all
    // zeros, which is silence.
    std::vector<int16_t> heard(static_cast<size_t>(samples) * 2);
    auto render = Extension<LPALCRENDERSAMPLESSOFT>(_parts->Device, "alcRenderSamplesSOFT");
    if (render) render(_parts->Device, heard.data(), samples);
    return heard;
}

bool AudioDevice::IsConnected() const {
    // Without the extension a loss can't be noticed, and the device counts as connected.
    ALCint connected = ALC_TRUE;
    if (alcIsExtensionPresent(_parts->Device, "ALC_EXT_disconnect")) {
        alcGetIntegerv(_parts->Device, ALC_CONNECTED, 1, &connected);
    }
    return connected == ALC_TRUE;
}

void AudioDevice::Pause(bool pause) {
    _parts->Paused = pause;
    for (const Voice& voice : _parts->Voices) {
        if (voice.Used) (pause ? alSourcePause : alSourcePlay)(voice.Source);
    }
}

int AudioDevice::Start(const AudioClip& clip, float position, bool loop, float volume, float pitch) {
    auto& voices = _parts->Voices;
    size_t number = 0;
    while (number < voices.size() && voices[number].Used) ++number;
    if (number == voices.size()) {
        // Clears an older error, so that the check below only sees whether the source could be
        // made. Their number is limited; Audio asks again at its next Run if it gets no voice.
        alGetError();
        ALuint source = 0;
        alGenSources(1, &source);
        if (alGetError() != AL_NO_ERROR) return NoVoice;
        voices.emplace_back().Source = source;
    }
    Voice& voice = voices[number];
    voice.Used = true;
    // A new number for each start, so that a caller with the number of an ended clip can't change
    // or stop the one that now uses this voice.
    voice.Id = ++_parts->LastId;
    voice.Loop = loop;
    voice.AllRead = false;
    alSourcei(voice.Source, AL_SOURCE_RELATIVE, AL_TRUE);
    if (clip.Length() <= LongestWhole) {
        voice.Whole = _parts->WholeClip(clip);
        alSourcei(voice.Source, AL_BUFFER, static_cast<ALint>(voice.Whole));
        alSourcei(voice.Source, AL_LOOPING, loop);
        if (position > 0) alSourcef(voice.Source, AL_SEC_OFFSET, position);
    } else {
        // OpenAL would repeat just the queued pieces. ReadAhead does the looping by going back to
        // the start of the sound.
        alSourcei(voice.Source, AL_LOOPING, AL_FALSE);
        voice.Free.resize(PiecesAhead);
        alGenBuffers(PiecesAhead, voice.Free.data());
        voice.Reader = std::make_unique<OggReader>(clip.Ogg());
        if (position > 0) voice.Reader->Seek(position);
        _parts->ReadAhead(voice, PiecesAtOnce);
    }
    Change(voice.Id, volume, pitch);
    // While paused the voice is only prepared; Pause(false) then starts it with the others.
    if (!_parts->Paused) alSourcePlay(voice.Source);
    return voice.Id;
}

Voice* AudioDevice::Parts::Find(int id) {
    for (Voice& voice : Voices) {
        if (voice.Used && voice.Id == id) return &voice;
    }
    return nullptr;
}

void AudioDevice::Change(int id, float volume, float pitch) {
    Voice* voice = _parts->Find(id);
    if (!voice) return;
    alSourcef(voice->Source, AL_GAIN, volume);
    alSourcef(voice->Source, AL_PITCH, pitch);
}

void AudioDevice::Stop(int id) {
    if (Voice* voice = _parts->Find(id)) _parts->End(*voice);
    _parts->ForgetClips();
}

void AudioDevice::Run() {
    if (_parts->Paused) return;
    for (Voice& voice : _parts->Voices) {
        if (!voice.Used) continue;
        // Comes before the look at the state, so that a voice that ran dry already has new pieces
        // when it is played again below.
        if (voice.Reader) _parts->ReadAhead(voice, PiecesAtOnce);
        ALint state = 0;
        alGetSourcei(voice.Source, AL_SOURCE_STATE, &state);
        if (state != AL_STOPPED) continue;
        if (voice.Reader && !voice.AllRead) {
            alSourcePlay(voice.Source);  // a long frame left it without anything to play
        } else {
            _parts->End(voice);
            _parts->ForgetClips();
        }
    }
}

void AudioDevice::Parts::Fill(ALuint buffer, const std::vector<int16_t>& samples, int channels) {
    alBufferData(buffer, channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                 static_cast<ALsizei>(samples.size() * sizeof(int16_t)), OggReader::Rate);
}

ALuint AudioDevice::Parts::WholeClip(const AudioClip& clip) {
    for (const Decoded& known : Clips) {
        // Compares the pointers, not the bytes: only voices of the same clip data share a buffer.
        if (known.Ogg.lock() == clip.Ogg()) return known.Buffer;
    }
    OggReader reader(clip.Ogg());
    Decoded& decoded = Clips.emplace_back(clip.Ogg());
    alGenBuffers(1, &decoded.Buffer);
    // Length is a rounded float, so a sample more is asked for than it says; Read returns no more
    // than there is.
    Fill(decoded.Buffer, reader.Read(static_cast<int>(std::ceil(clip.Length() * OggReader::Rate)) + 1),
         clip.Channels());
    return decoded.Buffer;
}

// Takes back the buffers that have been played and fills free ones with the next pieces, up to the
// given number.
void AudioDevice::Parts::ReadAhead(Voice& voice, int pieces) {
    ALint played = 0;
    alGetSourcei(voice.Source, AL_BUFFERS_PROCESSED, &played);
    for (; played > 0; --played) alSourceUnqueueBuffers(voice.Source, 1, &voice.Free.emplace_back());
    OggReader& reader = *voice.Reader;
    constexpr int length = static_cast<int>(OggReader::Rate * PieceLength);
    for (; pieces > 0 && !voice.Free.empty() && !voice.AllRead; --pieces) {
        std::vector<int16_t> samples = reader.Read(length);
        // A piece that isn't full is the last: a clip of 1.25 seconds gives twelve of 4800 samples
        // and one of 2400. A loop goes on from the start with the next piece.
        if (samples.size() < static_cast<size_t>(length) * reader.Channels()) {
            voice.AllRead = !voice.Loop;
            if (voice.Loop) reader.Seek(0);
        }
        // Happens if the sound ended exactly with the piece before. It still counts as one of the
        // pieces, so a loop can't go on here forever.
        if (samples.empty()) continue;
        Fill(voice.Free.back(), samples, reader.Channels());
        alSourceQueueBuffers(voice.Source, 1, &voice.Free.back());
        voice.Free.pop_back();
    }
}

void AudioDevice::Parts::End(Voice& voice) {
    if (!voice.Used) return;
    // Stopping marks all queued buffers as played, and only such can be taken off the queue.
    alSourceStop(voice.Source);
    ALint queued = 0;
    if (voice.Reader) alGetSourcei(voice.Source, AL_BUFFERS_QUEUED, &queued);
    for (; queued > 0; --queued) alSourceUnqueueBuffers(voice.Source, 1, &voice.Free.emplace_back());
    // Lets go of the buffer, as OpenAL refuses to delete one that a source still holds. A shared
    // one isn't deleted here but left to ForgetClips, which is therefore called after this.
    alSourcei(voice.Source, AL_BUFFER, 0);
    if (!voice.Free.empty()) alDeleteBuffers(static_cast<ALsizei>(voice.Free.size()), voice.Free.data());
    voice.Free.clear();
    voice.Reader.reset();
    voice.Whole = 0;
    voice.Used = false;
}

// Buffers of clips that nobody has any more, except while they still sound.
void AudioDevice::Parts::ForgetClips() {
    std::erase_if(Clips, [&](const Decoded& clip) {
        if (!clip.Ogg.expired()) return false;
        for (const Voice& voice : Voices) {
            if (voice.Used && voice.Whole == clip.Buffer) return false;
        }
        alDeleteBuffers(1, &clip.Buffer);
        return true;
    });
}

}  // namespace vellicor::engine

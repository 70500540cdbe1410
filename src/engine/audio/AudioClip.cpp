/*
 * Checks and decodes Ogg Opus sounds. A clip keeps the compressed bytes and opens a reader just
 * once, to prove that they can be played and to learn length and channels. Whoever wants samples
 * makes a reader of their own over the same shared bytes, so several can read one clip at
 * different positions.
 */
#include "engine/audio/AudioClip.h"

#include <opusfile.h>

#include <algorithm>

#include "engine/assets/Assets.h"

namespace vellicor::engine {

// The decoder reads straight from these bytes without a copy, so they are held as long as it is.
// Members go in reverse order, which closes File before Ogg is released.
struct OggReader::Stream {
    std::shared_ptr<const std::string> Ogg;
    std::unique_ptr<OggOpusFile, decltype(&op_free)> File{nullptr, &op_free};
};

namespace {

// A file may hold several streams one after the other, and each could have its own number of channels.
bool HasOneStream(std::string_view ogg) {
    constexpr std::string_view Page = "OggS";
    constexpr size_t FlagsAt = 5;
    constexpr char BeginsStream = 2;
    int streams = 0;
    // The first test must come first: if no page is found, at is the largest size_t, and adding to
    // it would wrap around to a small number.
    for (size_t at = ogg.find(Page); at < ogg.size() && at + FlagsAt < ogg.size(); at = ogg.find(Page, at + 1)) {
        streams += (ogg[at + FlagsAt] & BeginsStream) != 0;
    }
    return streams == 1;
}

}  // namespace

OggReader::OggReader(std::shared_ptr<const std::string> ogg) : _stream(std::make_unique<Stream>()) {
    _stream->Ogg = std::move(ogg);
    if (_stream->Ogg && HasOneStream(*_stream->Ogg)) {
        const auto* bytes = reinterpret_cast<const unsigned char*>(_stream->Ogg->data());
        _stream->File.reset(op_open_memory(bytes, _stream->Ogg->size(), nullptr));
    }
    if (!_stream->File) throw std::runtime_error("this is no Ogg file with one Opus sound in it");
    if (Channels() > 2) throw std::runtime_error("a sound has one or two channels");
}

OggReader::~OggReader() = default;

int OggReader::Channels() const {
    return op_channel_count(_stream->File.get(), -1);
}

float OggReader::Length() const {
    // An error comes as a negative number and counts as length 0.
    return static_cast<float>(std::max<ogg_int64_t>(op_pcm_total(_stream->File.get(), -1), 0)) / Rate;
}

void OggReader::Seek(float seconds) {
    op_pcm_seek(_stream->File.get(), static_cast<ogg_int64_t>(std::clamp(seconds, 0.0f, Length()) * Rate));
}

std::vector<int16_t> OggReader::Read(int samples) {
    const int channels = Channels();
    std::vector<int16_t> read(static_cast<size_t>(samples) * channels);
    size_t done = 0;
    while (done < read.size()) {
        const int got = op_read(_stream->File.get(), &read[done], static_cast<int>(read.size() - done), nullptr);
        if (got == OP_HOLE) continue;  // damaged on the way: goes on behind it
        if (got <= 0) break;
        // The decoder counts samples per channel, the vector single values: 960 stereo samples
        // fill 1920 places.
        done += static_cast<size_t>(got) * channels;
    }
    read.resize(done);
    return read;
}

std::shared_ptr<AudioClip> AudioClip::Load(const AssetData& data) {
    return FromOgg(std::string(data.Bytes), data.Place);
}

std::shared_ptr<AudioClip> AudioClip::FromOgg(std::string bytes, const std::string& place) {
    auto clip = std::make_shared<AudioClip>();
    clip->_ogg = std::make_shared<const std::string>(std::move(bytes));
    try {
        OggReader reader(clip->_ogg);
        clip->_length = reader.Length();
        clip->_channels = reader.Channels();
    } catch (const std::runtime_error& error) {
        // Turned into an AssetError that names the place, as callers of Load expect.
        throw AssetError(place + ": " + error.what());
    }
    return clip;
}

}  // namespace vellicor::engine

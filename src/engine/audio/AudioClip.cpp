#include "engine/audio/AudioClip.h"

#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <bit>
#include <cstring>

#include "engine/assets/Assets.h"

namespace vellicor::engine {

struct OggReader::Stream {
    std::shared_ptr<const std::string> Ogg;
    size_t At = 0;
    OggVorbis_File File{};

    static size_t Read(void* to, size_t size, size_t count, void* source) {
        auto& stream = *static_cast<Stream*>(source);
        size_t length = std::min(size * count, stream.Ogg->size() - stream.At);
        std::memcpy(to, stream.Ogg->data() + stream.At, length);
        stream.At += length;
        return size ? length / size : 0;
    }
    static int Seek(void* source, ogg_int64_t offset, int from) {
        auto& stream = *static_cast<Stream*>(source);
        auto size = static_cast<ogg_int64_t>(stream.Ogg->size());
        if (from == SEEK_CUR) offset += static_cast<ogg_int64_t>(stream.At);
        if (from == SEEK_END) offset += size;
        if (offset < 0 || offset > size) return -1;
        stream.At = static_cast<size_t>(offset);
        return 0;
    }
    static long Tell(void* source) { return static_cast<long>(static_cast<Stream*>(source)->At); }
};

OggReader::OggReader(std::shared_ptr<const std::string> ogg) : _stream(std::make_unique<Stream>()) {
    _stream->Ogg = std::move(ogg);
    ov_callbacks calls{Stream::Read, Stream::Seek, nullptr, Stream::Tell};
    if (!_stream->Ogg || ov_open_callbacks(_stream.get(), &_stream->File, nullptr, 0, calls) != 0) {
        throw std::runtime_error("this is no Ogg file with a sound in it");
    }
    constexpr long HighestRate = 192'000;
    // A file may consist of several parts, and buffers are made by what it says.
    for (int part = 0; part < ov_streams(&_stream->File); ++part) {
        const vorbis_info& info = *ov_info(&_stream->File, part);
        if (info.channels <= 2 && info.rate <= HighestRate && info.channels == Channels() && info.rate == Rate())
            continue;
        ov_clear(&_stream->File);
        throw std::runtime_error("a sound has one or two channels, and no more samples a second than can be played");
    }
}

OggReader::~OggReader() {
    ov_clear(&_stream->File);
}

int OggReader::Channels() const {
    return ov_info(&_stream->File, -1)->channels;
}

int OggReader::Rate() const {
    return static_cast<int>(ov_info(&_stream->File, -1)->rate);
}

float OggReader::Length() const {
    return static_cast<float>(std::max(ov_time_total(&_stream->File, -1), 0.0));
}

void OggReader::Seek(float seconds) {
    ov_time_seek(&_stream->File, std::clamp(seconds, 0.0f, Length()));
}

std::vector<int16_t> OggReader::Read(int samples) {
    std::vector<int16_t> read(static_cast<size_t>(samples) * Channels());
    char* to = reinterpret_cast<char*>(read.data());
    size_t size = read.size() * sizeof(int16_t), done = 0;
    constexpr int BigEndian = std::endian::native == std::endian::big;
    while (done < size) {
        int section = 0;
        long got = ov_read(&_stream->File, to + done, static_cast<int>(size - done), BigEndian, 2, 1, &section);
        if (got == OV_HOLE) continue;  // damaged on the way: goes on behind it
        if (got <= 0) break;
        done += static_cast<size_t>(got);
    }
    read.resize(done / sizeof(int16_t));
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
        clip->_rate = reader.Rate();
    } catch (const std::runtime_error& error) {
        throw AssetError(place + ": " + error.what());
    }
    return clip;
}

}  // namespace vellicor::engine

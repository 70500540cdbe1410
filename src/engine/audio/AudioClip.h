#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"

namespace vellicor::engine {

struct AssetData;

// A recorded sound or piece of music, kept as the Ogg file that it came in.
class AudioClip : public Asset {
public:
    static void Describe(auto& fields) { fields.template Class<AudioClip, Asset>(); }

    // Throws AssetError when it isn't a sound that can be played.
    static std::shared_ptr<AudioClip> Load(const AssetData& data);
    static std::shared_ptr<AudioClip> FromOgg(std::string bytes, const std::string& place);

    float Length() const { return _length; }  // in seconds
    int Channels() const { return _channels; }
    // Returns null once the clip is destroyed.
    const std::shared_ptr<const std::string>& Ogg() const { return _ogg; }

protected:
    void OnDestroyed() override { _ogg.reset(); }

private:
    std::shared_ptr<const std::string> _ogg;
    float _length = 0;
    int _channels = 0;
};

// Reads the samples of an Ogg file in memory, one after the other. The sound is Opus, whose decoder bears anything that
// a server may send.
class OggReader {
public:
    static constexpr int Rate = 48000;  // samples a second, whatever the sound was made from

    explicit OggReader(std::shared_ptr<const std::string> ogg);  // throws std::runtime_error
    ~OggReader();

    int Channels() const;
    float Length() const;
    void Seek(float seconds);
    // Reads up to that many samples of each channel. A shorter result means that the sound has ended.
    std::vector<int16_t> Read(int samples);

private:
    struct Stream;
    std::unique_ptr<Stream> _stream;
};

}  // namespace vellicor::engine

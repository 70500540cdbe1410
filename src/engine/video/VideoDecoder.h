#pragma once

#include <memory>
#include <span>

#include "engine/video/WebmTrack.h"

struct vpx_codec_ctx;

namespace vellicor::engine {

// Turns a WebM file with VP8 or VP9 video into pictures, from the first to the last. Any one thread at a time may use
// it. Whatever it can't read throws std::runtime_error.
class VideoDecoder {
public:
    explicit VideoDecoder(std::vector<uint8_t> file);
    ~VideoDecoder();

    const WebmTrack& Track() const { return _track; }
    size_t FramesDecoded() const { return _framesDecoded; }

    void DecodeUpTo(size_t frame);
    // Returns the last decoded frame as opaque RGBA, the lowest row first.
    std::span<const uint8_t> Pixels() const { return _pixels; }

private:
    const std::vector<uint8_t> _file;
    const WebmTrack _track;
    const std::unique_ptr<vpx_codec_ctx> _codec;
    size_t _framesDecoded = 0;
    std::vector<uint8_t> _pixels;
};

}  // namespace vellicor::engine

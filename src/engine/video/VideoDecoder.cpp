#include "engine/video/VideoDecoder.h"

#include <vpx/vp8dx.h>
#include <vpx/vpx_decoder.h>

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace vellicor::engine {

namespace {

vpx_codec_iface_t* VideoCodecOf(const WebmTrack& track) {
    if (track.Codec == "V_VP8") return vpx_codec_vp8_dx();
    if (track.Codec == "V_VP9") return vpx_codec_vp9_dx();
    throw std::runtime_error("its codec is not supported");
}

// A frame may announce a size of its own, for which the codec would allocate before anybody looks at it.
bool KeepsTrackSize(const WebmTrack& track, std::span<const uint8_t> frame) {
    vpx_codec_stream_info_t info{.sz = sizeof info};
    vpx_codec_peek_stream_info(VideoCodecOf(track), frame.data(), static_cast<unsigned>(frame.size()), &info);
    return info.w <= static_cast<unsigned>(track.Width) && info.h <= static_cast<unsigned>(track.Height);
}

// Colour is stored for every second pixel of every second row. This blends it for one row, in sixteenths, since plain
// doubling leaves steps in the outline of a keyed figure.
void UpsampleChromaRow(const vpx_image_t& image, int plane, int y, std::vector<int>& row) {
    const int width = static_cast<int>(row.size()), lastColumn = (width - 1) / 2;
    const int lastRow = (static_cast<int>(image.d_h) - 1) / 2;
    const uint8_t* own = image.planes[plane] + y / 2 * image.stride[plane];
    const uint8_t* other = image.planes[plane] + std::clamp(y / 2 + (y % 2 ? 1 : -1), 0, lastRow) * image.stride[plane];
    int* out = row.data();
    for (int x = 0; x < width; ++x) {
        const int column = x / 2, beside = x % 2 ? column + (column < lastColumn) : column - (column > 0);
        out[x] = 9 * own[column] + 3 * (own[beside] + other[column]) + other[beside] - 16 * 128;
    }
}

// Converts by ITU-R BT.601 with the limited range, in fixed point with twelve bits after the point.
void ConvertToRgba(const vpx_image_t& image, uint8_t* out) {
    const auto channel = [](int fixed) {
        return static_cast<uint8_t>(fixed < 0 ? 0 : fixed >> 20 ? 255 : fixed >> 12);
    };
    std::vector<int> blueRow(image.d_w), redRow(image.d_w);
    const int *u = blueRow.data(), *v = redRow.data();
    for (int y = static_cast<int>(image.d_h) - 1; y >= 0; --y) {
        UpsampleChromaRow(image, VPX_PLANE_U, y, blueRow);
        UpsampleChromaRow(image, VPX_PLANE_V, y, redRow);
        const uint8_t* luma = image.planes[VPX_PLANE_Y] + y * image.stride[VPX_PLANE_Y];
        for (unsigned x = 0; x < image.d_w; ++x, out += 4) {
            const int grey = 4769 * (luma[x] - 16) + 2048;
            out[0] = channel(grey + 409 * v[x]);
            out[1] = channel(grey - 100 * u[x] - 208 * v[x]);
            out[2] = channel(grey + 516 * u[x]);
            out[3] = 255;
        }
    }
}

}  // namespace

VideoDecoder::VideoDecoder(std::vector<uint8_t> file)
    : _file(std::move(file)),
      _track(WebmTrack::Read(_file)),
      _codec(std::make_unique<vpx_codec_ctx>()),
      _pixels(static_cast<size_t>(_track.Width * _track.Height * 4)) {
    if (vpx_codec_dec_init(_codec.get(), VideoCodecOf(_track), nullptr, 0) != VPX_CODEC_OK) {
        throw std::runtime_error("its codec doesn't start");
    }
}

VideoDecoder::~VideoDecoder() {
    vpx_codec_destroy(_codec.get());
}

// Each frame builds on those before it, so all are decoded, but only the last is converted.
void VideoDecoder::DecodeUpTo(size_t frame) {
    const vpx_image_t* image = nullptr;
    for (; _framesDecoded <= frame; ++_framesDecoded) {
        const WebmTrack::Frame& place = _track.Frames.at(_framesDecoded);
        const auto bytes = std::span(_file).subspan(place.Offset, place.Size);
        if (bytes.empty() || !KeepsTrackSize(_track, bytes) ||
            vpx_codec_decode(_codec.get(), bytes.data(), static_cast<unsigned>(bytes.size()), nullptr, 0)) {
            throw std::runtime_error("frame " + std::to_string(_framesDecoded) + " is damaged");
        }
        vpx_codec_iter_t iterator = nullptr;
        image = vpx_codec_get_frame(_codec.get(), &iterator);
    }
    if (!image) return;  // some frames only serve later ones
    if (image->fmt != VPX_IMG_FMT_I420 || std::cmp_not_equal(image->d_w, _track.Width) ||
        std::cmp_not_equal(image->d_h, _track.Height)) {
        throw std::runtime_error("its frames are not of the expected size and format");
    }
    ConvertToRgba(*image, _pixels.data());
}

}  // namespace vellicor::engine

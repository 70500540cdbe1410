#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace vellicor::engine {

// The first video track of a WebM file: where its compressed frames lie in the file, and when each is shown.
struct WebmTrack {
    static constexpr int LargestSide = 2048;
    static constexpr double LongestSeconds = 600;

    struct Frame {
        size_t Offset = 0, Size = 0;
        double Time = 0;  // in seconds; it never decreases
    };

    // Throws std::runtime_error for a file that is damaged, has no video, or exceeds the limits above.
    static WebmTrack Read(const std::vector<uint8_t>& file);

    size_t FrameAt(double seconds) const;

    std::string Codec;  // "V_VP8", "V_VP9", …
    int Width = 0, Height = 0;
    double Length = 0;
    std::vector<Frame> Frames;  // at least one
};

}  // namespace vellicor::engine

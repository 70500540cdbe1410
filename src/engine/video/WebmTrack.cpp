/*
 * Walks a whole WebM file with libwebm's callbacks and builds an index of its video frames without
 * decoding them. The info element sets the length of a tick, the first video track entry is
 * chosen, each cluster gives a base time, and each block adds its own offset to it before OnFrame
 * records the position. Read then checks the result and mends the length, and FrameAt searches the
 * recorded times.
 */
#include "engine/video/WebmTrack.h"

#include <webm/buffer_reader.h>
#include <webm/callback.h>
#include <webm/webm_parser.h>

#include <algorithm>
#include <stdexcept>

namespace vellicor::engine {

namespace {

class WebmTrackReader : public webm::Callback {
public:
    WebmTrack Track;

private:
    using Metadata = const webm::ElementMetadata&;

    static webm::Status Done() { return webm::Status(webm::Status::kOkCompleted); }

    webm::Status OnInfo(Metadata, const webm::Info& info) override {
        // The scale is in nanoseconds per tick: 1000000 gives 0.001 s, so a duration of 5000 ticks
        // is 5 s.
        _secondsPerTick = static_cast<double>(info.timecode_scale.value()) * 1e-9;
        Track.Length = info.duration.value() * _secondsPerTick;
        return Done();
    }

    webm::Status OnTrackEntry(Metadata, const webm::TrackEntry& entry) override {
        // Once a track is chosen its number is no longer 0, so later video tracks are passed over.
        if (_trackNumber != 0 || entry.track_type.value() != webm::TrackType::kVideo) return Done();
        const uint64_t width = entry.video.value().pixel_width.value();
        const uint64_t height = entry.video.value().pixel_height.value();
        // Checked on the 64-bit values, before the casts to int below could cut a huge one down to
        // a plausible size.
        if (std::min(width, height) == 0 || std::max(width, height) > WebmTrack::LargestSide) {
            throw std::runtime_error("its size is out of range");
        }
        _trackNumber = entry.track_number.value();
        Track.Codec = entry.codec_id.value();
        Track.Width = static_cast<int>(width);
        Track.Height = static_cast<int>(height);
        return Done();
    }

    webm::Status OnClusterBegin(Metadata, const webm::Cluster& cluster, webm::Action* action) override {
        _clusterTicks = static_cast<double>(cluster.timecode.value());
        *action = webm::Action::kRead;
        return Done();
    }

    webm::Status OnSimpleBlockBegin(Metadata metadata, const webm::SimpleBlock& block, webm::Action* action) override {
        return OnBlockBegin(metadata, block, action);
    }

    webm::Status OnBlockBegin(Metadata, const webm::Block& block, webm::Action* action) override {
        // A block that lies before its predecessor gets the predecessor's time. The times thus
        // never decrease, which the binary search in FrameAt relies on.
        _blockSeconds = std::max(_blockSeconds, (_clusterTicks + block.timecode) * _secondsPerTick);
        _isVideo = block.track_number == _trackNumber;
        *action = webm::Action::kRead;  // to skip a block without any frame would end the program
        return Done();
    }

    // The base class skips the frame's bytes, and fails if the file ends before them.
    webm::Status OnFrame(const webm::FrameMetadata& frame, webm::Reader* reader, uint64_t* bytesRemaining) override {
        const webm::Status status = Callback::OnFrame(frame, reader, bytesRemaining);
        if (status.completed_ok() && _isVideo) Track.Frames.push_back({frame.position, frame.size, _blockSeconds});
        return status;
    }

    uint64_t _trackNumber = 0;
    bool _isVideo = false;  // the current block
    double _secondsPerTick = 0.001, _clusterTicks = 0, _blockSeconds = 0;
};

}  // namespace

WebmTrack WebmTrack::Read(const std::vector<uint8_t>& file) {
    webm::BufferReader bytes(file);
    WebmTrackReader reader;
    if (!webm::WebmParser().Feed(&reader, &bytes).completed_ok()) throw std::runtime_error("it is no whole WebM file");
    WebmTrack& track = reader.Track;
    if (track.Frames.empty()) throw std::runtime_error("it has no video");
    // Encoders often leave the last frame out of the length. It then lasts as long as the others do.
    if (const double last = track.Frames.back().Time; !(track.Length > last)) {
        constexpr double OnlyFrameSeconds = 1;
        // Five frames with the last at 0.4 s have four gaps of 0.1 s, so the length becomes 0.5 s.
        // The lower bound of 1 avoids a division by zero for a single frame.
        track.Length = last > 0 ? last + last / std::max<double>(1, track.Frames.size() - 1) : OnlyFrameSeconds;
    }
    if (track.Length > LongestSeconds) throw std::runtime_error("it is too long");
    // The track is a reference to a member, so without the move all its frames would be copied.
    return std::move(track);
}

size_t WebmTrack::FrameAt(double seconds) const {
    // Finds the first frame later than the given time; the one before it is due. With frames at 0,
    // 0.04 and 0.08, 0.05 finds index 2 and returns 1. A time before the first frame returns 0.
    const auto next = std::ranges::upper_bound(Frames, seconds, {}, &Frame::Time);
    return next == Frames.begin() ? 0 : static_cast<size_t>(next - Frames.begin()) - 1;
}

}  // namespace vellicor::engine

/*
 * Poses one SVG drawing for each frame, renders it over the motion's background and writes the
 * result as uncompressed video, which an external encoder then turns into a clip. The raw frames
 * go through a file beside the clip, so they must be complete and flushed before the encoder
 * starts. That file is removed once the encoder has succeeded.
 */
#include "tools/clips/Film.h"

#include <fmt/format.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cmath>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "tools/assets/Document.h"
#include "tools/assets/Drawing.h"

namespace vellicor::tools {

namespace {

// Side must stay even, because the colour planes halve it both ways.
constexpr int Side = 512, FramesPerSecond = 24;

// Returns a picture over its background as the three planes of I420, by ITU-R BT.601 with the limited range.
std::string PlanesOf(const Picture& picture, std::array<uint8_t, 3> background) {
    constexpr size_t Area = Side * Side;
    // 512 x 512 values of brightness are followed by two colour planes of 256 x 256, 393216 values
    // in all. They start at 128, the neutral colour, since the loop adds to the colour planes but
    // overwrites the brightness.
    std::vector<float> planes(Area * 3 / 2, 128);
    for (int y = 0; y < Side; ++y) {
        for (int x = 0; x < Side; ++x) {
            const uint8_t* pixel = picture.At(x, y);
            const auto over = [&](int c) {
                // The picture's colours are taken as already multiplied by alpha, so just the
                // background is weighted here: a pixel of four zeros gives the background itself.
                return static_cast<float>(pixel[c] * 255 + background[c] * (255 - pixel[3])) / 255;
            };
            const float r = over(0), g = over(1), b = over(2);
            const size_t shared = Area + y / 2 * (Side / 2) + x / 2;  // four pixels have one colour
            planes[y * Side + x] = 16 + 0.2568f * r + 0.5041f * g + 0.0979f * b;
            planes[shared] += (-0.1482f * r - 0.2910f * g + 0.4392f * b) / 4;
            planes[shared + Area / 4] += (0.4392f * r - 0.3678f * g - 0.0714f * b) / 4;
        }
    }
    std::string bytes;
    for (float value : planes) bytes += static_cast<char>(static_cast<int>(value + 0.5f));
    return bytes;
}

void WriteFrames(const Motion& motion, const std::string& drawingPath, const std::string& framesPath) {
    pugi::xml_document drawing;
    if (const auto result = drawing.load_file(drawingPath.c_str()); !result) {
        throw Mistake(drawingPath, 0, result.description());
    }
    std::ofstream frames(framesPath, std::ios::binary);
    frames << fmt::format("YUV4MPEG2 W{0} H{0} F{1}:1 Ip A1:1 C420jpeg\n", Side, FramesPerSecond);
    // 2.5 seconds give 60 frames, the last of them posed at 59/24, about 2.46 seconds.
    for (int frame = 0; frame < std::lround(motion.Seconds * FramesPerSecond); ++frame) {
        motion.Pose(drawing, static_cast<double>(frame) / FramesPerSecond);
        std::ostringstream svg;
        drawing.save(svg, "", pugi::format_raw);
        frames << "FRAME\n" << PlanesOf(DrawSvg(svg.str(), Side, Side, drawingPath), motion.Background);
    }
    if (!frames.flush()) throw Mistake(framesPath, 0, "can't be written");
}

// The quality is kept high, since blocks in the background would show as dirt around the keyed figure. With --debug the
// same frames always give the same bytes.
void Encode(const std::string& framesPath, const std::string& clipPath) {
    const char* words[] = {"vpxenc",         "--codec=vp8",      "--passes=1", "--good",  "--cpu-used=4",
                           "--min-q=4",      "--max-q=12",       "--debug",    "--quiet", "-o",
                           clipPath.c_str(), framesPath.c_str(), nullptr};
    pid_t encoder = 0;
    int status = 0;
    if (posix_spawnp(&encoder, words[0], nullptr, nullptr, const_cast<char**>(words), environ) != 0) {
        throw Mistake(clipPath, 0, "vpxenc can't be started");
    }
    // A raw status of 0 means a normal exit with code 0; another exit code or a death by signal
    // gives something else.
    if (waitpid(encoder, &status, 0) != encoder || status != 0) throw Mistake(clipPath, 0, "vpxenc has failed");
}

}  // namespace

void Film(const Motion& motion, const std::string& drawingPath, const std::string& clipPath) {
    const std::string framesPath = clipPath + ".y4m";
    WriteFrames(motion, drawingPath, framesPath);
    Encode(framesPath, clipPath);
    std::filesystem::remove(framesPath);
}

}  // namespace vellicor::tools

// Writes the game's sounds as Ogg files: vellicor_sounds FOLDER

#include <opus_defines.h>
#include <opusenc.h>

#include <algorithm>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "Recipes.h"

namespace vellicor::tools {

namespace {

// The rate covers both channels together: 80,000 bits are 10,000 bytes, so a sound of 48 seconds
// takes about 480 kB.
constexpr int BitsPerSecond = 80'000;

// Encodes one finished recording into one file. The first call that fails throws with the path in
// its message, and the two owners free the encoder and the comments on that way out too.
void WriteOgg(const std::filesystem::path& path, const Recording& sound) {
    std::unique_ptr<OggOpusComments, decltype(&ope_comments_destroy)> comments(ope_comments_create(),
                                                                               &ope_comments_destroy);
    int error = OPE_OK;
    std::unique_ptr<OggOpusEnc, decltype(&ope_encoder_destroy)> encoder(
        ope_encoder_create_file(path.c_str(), comments.get(), SampleRate, 2, 0, &error), &ope_encoder_destroy);
    const auto check = [&](int result) {
        if (result != OPE_OK) throw std::runtime_error(path.string() + ": " + ope_strerror(result));
    };
    // This comes before the encoder is used, as a failed creation gives none to set up.
    check(error);
    check(ope_encoder_ctl(encoder.get(), OPE_SET_SERIALNO(1)));  // else a random one: no two builds would be the same
    check(ope_encoder_ctl(encoder.get(), OPE_SET_COMMENT_PADDING(0)));
    // The settings stand before the first write, because the serial number and the padding go into
    // the headers of the stream.
    check(ope_encoder_ctl(encoder.get(), OPUS_SET_BITRATE(BitsPerSecond)));

    // The encoder wants left and right in turn: L0 R0 L1 R1. The count handed to it is in samples
    // per channel, so it is Length() and not the size of this vector, which is twice that.
    std::vector<float> samples;
    samples.reserve(sound.Length() * 2);
    for (std::size_t i = 0; i < sound.Length(); ++i) {
        samples.push_back(sound.Left()[i]);
        samples.push_back(sound.Right()[i]);
    }
    check(ope_encoder_write_float(encoder.get(), samples.data(), static_cast<int>(sound.Length())));
    // Writes out what the encoder still holds back; without it the end of the sound would be
    // missing.
    check(ope_encoder_drain(encoder.get()));
}

}  // namespace

}  // namespace vellicor::tools

int main(int count, char** arguments) {
    using namespace vellicor::tools;
    if (count != 2) {
        std::fprintf(stderr, "usage: vellicor_sounds FOLDER\n");
        return 2;
    }
    try {
        const std::filesystem::path folder = arguments[1];
        std::filesystem::create_directories(folder);
        for (const Recipe& recipe : Recipes()) {
            const std::string name(recipe.Name);
            // The name becomes the file name, so a second recipe of that name would overwrite the
            // first one's file.
            if (std::ranges::count(Recipes(), recipe.Name, &Recipe::Name) > 1) {
                throw std::runtime_error("two recipes are called " + name);
            }
            WriteOgg(folder / (name + ".ogg"), recipe.Make());
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "vellicor_sounds: %s\n", error.what());
        return 1;
    }
}

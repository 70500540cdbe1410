// Writes the game's sounds as Ogg files: vellicor_sounds FOLDER

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>
#include <memory>
#include <stdexcept>
#include <string>

#include "Recipes.h"

namespace vellicor::tools {

namespace {

/// An Ogg stream with one Vorbis track.
class OggWriter {
public:
    explicit OggWriter(const std::filesystem::path& path) : _file(path, std::ios::binary) {
        vorbis_info_init(&_info);
        if (vorbis_encode_init_vbr(&_info, 2, SampleRate, 0.4f) != 0) throw std::runtime_error("no encoder");
        vorbis_comment_init(&_comment);
        vorbis_analysis_init(&_state, &_info);
        vorbis_block_init(&_state, &_block);
        ogg_stream_init(&_stream, 1);
        ogg_packet headers[3];
        vorbis_analysis_headerout(&_state, &_comment, &headers[0], &headers[1], &headers[2]);
        for (ogg_packet& header : headers) ogg_stream_packetin(&_stream, &header);
        WritePages(ogg_stream_flush);
    }
    ~OggWriter() {
        ogg_stream_clear(&_stream);
        vorbis_block_clear(&_block);
        vorbis_dsp_clear(&_state);
        vorbis_comment_clear(&_comment);
        vorbis_info_clear(&_info);
    }
    OggWriter(const OggWriter&) = delete;
    OggWriter& operator=(const OggWriter&) = delete;

    void Write(const Recording& sound) {
        constexpr std::size_t Chunk = 4096;
        for (std::size_t from = 0; from < sound.Length(); from += Chunk) {
            const std::size_t count = std::min(Chunk, sound.Length() - from);
            float** channels = vorbis_analysis_buffer(&_state, Chunk);
            std::copy_n(sound.Left().data() + from, count, channels[0]);
            std::copy_n(sound.Right().data() + from, count, channels[1]);
            Encode(static_cast<int>(count));
        }
        Encode(0);
        _file.close();
        if (!_file) throw std::runtime_error("the file could not be written");
    }

private:
    void Encode(int count) {
        vorbis_analysis_wrote(&_state, count);
        while (vorbis_analysis_blockout(&_state, &_block) == 1) {
            vorbis_analysis(&_block, nullptr);
            vorbis_bitrate_addblock(&_block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&_state, &packet) == 1) {
                ogg_stream_packetin(&_stream, &packet);
                WritePages(ogg_stream_pageout);
            }
        }
    }

    void WritePages(int (*next)(ogg_stream_state*, ogg_page*)) {
        ogg_page page;
        while (next(&_stream, &page) != 0) {
            _file.write(reinterpret_cast<const char*>(page.header), page.header_len);
            _file.write(reinterpret_cast<const char*>(page.body), page.body_len);
        }
    }

    std::ofstream _file;
    vorbis_info _info{};
    vorbis_comment _comment{};
    vorbis_dsp_state _state{};
    vorbis_block _block{};
    ogg_stream_state _stream{};
};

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
            if (std::ranges::count(Recipes(), recipe.Name, &Recipe::Name) > 1) {
                throw std::runtime_error("two recipes are called " + name);
            }
            std::make_unique<OggWriter>(folder / (name + ".ogg"))->Write(recipe.Make());
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "vellicor_sounds: %s\n", error.what());
        return 1;
    }
}

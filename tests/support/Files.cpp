/*
 * Reads whole files through the engine, as text in a string of its own or as a font from the
 * system's folder.
 */
#include "tests/support/Files.h"

#include "engine/Files.h"

namespace vellicor::tests {

std::string ReadText(const std::string& path) {
    return std::string(TextOf(ReadWholeFile(path)));
}

std::shared_ptr<Font> LoadFont(const std::string& file) {
    return Font::FromBytes(file, ReadWholeFile("/usr/share/fonts/truetype/" + file));
}

}  // namespace vellicor::tests

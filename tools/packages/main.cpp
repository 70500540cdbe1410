#include <cstdio>
#include <filesystem>
#include <map>
#include <pugixml.hpp>

#include "engine/Files.h"
#include "engine/assets/BundleFile.h"
#include "tools/packages/Recipe.h"

// Fills the folder that the content server hands out; assets/served/Pack.cmake says from what.
namespace vellicor::tools {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view RecipeEnding = ".pack.json", BundleEnding = ".bundle", AwardEnding = ".award.svg";

std::vector<std::string> LanguagesOf(const std::string& settings) {
    pugi::xml_document document;
    document.load_file(settings.c_str());
    std::vector<std::string> codes;
    for (const pugi::xpath_node& code : document.select_nodes("//item/@languageCode"))
        codes.push_back(code.attribute().value());
    if (codes.empty()) throw Mistake(settings, 0, "there are no languages");
    return codes;
}

// One bundle of what the packer has made of a folder's data, pictures and fonts.
storage::Bytes MergeBundle(const fs::path& source, const fs::path& parts) {
    BundleWriter merged;
    for (auto [part, input] : {std::pair{"data", "."}, {"pictures", "art"}, {"fonts", "fonts.txt"}}) {
        if (!fs::exists(source / input)) continue;
        std::shared_ptr<const BundleFile> file = BundleFile::Open(parts / part);
        int index = 0;
        for (const BundleFile::Entry& entry : file->Entries()) {
            merged.Add(entry.Type, entry.Name, entry.Place, file->Bytes(index++), entry.PackedSize < entry.Size);
        }
    }
    std::string bytes = merged.Finish();
    return {bytes.begin(), bytes.end()};
}

void Pack(const fs::path& sources, const fs::path& parts, const fs::path& built, const std::string& languages) {
    RecipeContext context{.BuiltFolder = built, .Languages = LanguagesOf(languages)};
    std::map<fs::path, storage::Bytes> served;
    for (auto file = fs::recursive_directory_iterator(sources); file != fs::end(file); ++file) {
        std::string name = file->path().lexically_relative(sources);
        if (name.ends_with(BundleEnding) && file->is_directory()) {
            served[built / "served" / name] = MergeBundle(file->path(), parts / name);
            file.disable_recursion_pending();
        } else if (name.ends_with(AwardEnding)) {
            name.resize(name.size() - AwardEnding.size());
            for (const char* size : {"thumbnail.bundle", "full_screen.bundle"}) {
                const std::string bytes = ReadFile(parts / name / size / "pictures");
                served[built / "served" / name / size] = {bytes.begin(), bytes.end()};
            }
        } else if (name.ends_with(RecipeEnding)) {
            context.Place = file->path();
            name.resize(name.size() - RecipeEnding.size());
            served[built / "served" / name] = PackRecipe(Json::Parse(ReadFile(context.Place), context.Place), context);
        }
    }
    fs::remove_all(built / "served");
    for (const auto& [path, bytes] : served) {
        fs::create_directories(path.parent_path());
        WriteWholeFile(path, bytes);
    }
}

}  // namespace
}  // namespace vellicor::tools

int main(int count, char** words) {
    if (count != 5) {
        std::fprintf(stderr, "vellicor_packages SOURCE-FOLDER PARTS-FOLDER BUILT-ASSETS LANGUAGE-SETTINGS\n");
        return 2;
    }
    try {
        vellicor::tools::Pack(words[1], words[2], words[3], words[4]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

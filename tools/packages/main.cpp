/*
 * Walks the source folder, packs what it recognizes by the ending of its name, adds the events,
 * and writes the result under "served" in the built folder. All output is gathered in one map from
 * served name to bytes before the disk is touched, so an exception while packing leaves the
 * previous folder as it was. Files with other endings are passed over here.
 */
#include <cstdio>
#include <filesystem>

#include "engine/Files.h"
#include "tools/packages/Bundles.h"
#include "tools/packages/Events.h"
#include "tools/packages/Recipe.h"
#include "tools/texts/Texts.h"

// Fills the folder that the content server hands out; assets/served/Pack.cmake says from what.
namespace vellicor::tools {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view RecipeEnding = ".pack.json", BundleEnding = ".bundle", AwardEnding = ".award.svg";

void Pack(const fs::path& sources, const fs::path& parts, const fs::path& built, const std::string& languages) {
    RecipeContext context{.BuiltFolder = built, .Languages = LanguagesOf(languages)};
    const BundleContext bundles{sources, parts, languages};
    ServedFiles served;
    for (auto file = fs::recursive_directory_iterator(sources); file != fs::end(file); ++file) {
        std::string name = file->path().lexically_relative(sources);
        if (name.ends_with(BundleEnding) && file->is_directory()) {
            served[name] = MergeBundle({name}, bundles);
            // The folder has become one served file, so its contents must not be visited as
            // sources of their own.
            file.disable_recursion_pending();
        } else if (name.ends_with(AwardEnding)) {
            name.resize(name.size() - AwardEnding.size());
            // The drawing itself is not read: its pictures come ready from the parts folder, one
            // per size. For example, events/x.award.svg gives awards/events/x/thumbnail.bundle and
            // awards/events/x/full_screen.bundle.
            for (const char* size : {"thumbnail.bundle", "full_screen.bundle"}) {
                const std::string bytes = ReadFile(parts / name / size / "pictures");
                served[(name.starts_with("events/") ? "awards/" : "") + name + "/" + size] = {bytes.begin(),
                                                                                              bytes.end()};
            }
        } else if (name.ends_with(RecipeEnding)) {
            // Paths inside a recipe start from its file, so Place must be set before packing.
            context.Place = file->path();
            name.resize(name.size() - RecipeEnding.size());
            served[name] = PackRecipe(Json::Parse(ReadFile(context.Place), context.Place), context);
        }
    }
    PackEvents(bundles, context, served);

    // Clearing the folder first keeps files whose sources are gone from being served again.
    fs::remove_all(built / "served");
    for (const auto& [name, bytes] : served) {
        const fs::path path = built / "served" / name;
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

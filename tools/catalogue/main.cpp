#include <cstdio>
#include <filesystem>

#include "engine/assets/BundleFile.h"
#include "storage/serializer/JexoSerializer.h"
#include "tools/catalogue/DailyPacks.h"
#include "tools/catalogue/Source.h"

// Writes the catalogues that the game is shipped with. Their sources name the servers and, in the gallery's order, the
// levels, whose checksums are those of the built bundles:
//
//     regular.json  {"id": 1, "servers": ["https://one.example/"], "levels": [{"id": 21}, {"id": 22, "subtype": 2}]}
//     bonus.json    {"servers": […], "levels": [{"set": "../bonus", "from": 103, "available": 1767225600}]}
//     daily.json    {"servers": […], "levels": [{"set": "../daily"}]}, which DailyPacks.cpp deals out over the months
//
// A "set" stands for the scenes of that folder in the order of their numbers, optionally "from" a number on. A
// "series" gives them ids of their own (services/LevelSeries.h).
namespace vellicor::tools {
namespace {

using namespace levels;

template <class Catalog>
void Add(engine::BundleWriter& bundle, const char* name, const Source& source, const Catalog& catalog) {
    const storage::Bytes bytes = storage::JexoSerializer::Serialize(catalog);
    bundle.Add("File", name, source.Place(), {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

void PackCatalogues(const std::string& path, const std::string& folder, const std::string& bundles) {
    engine::BundleWriter bundle;
    Source regular(folder, "regular.json", bundles);
    Add(bundle, "OrvilDefaultCatalog-Android", regular, RegularCatalogueOf(regular));

    if (std::filesystem::exists(folder + "/daily.json")) {
        Source daily(folder, "daily.json", bundles);
        PackDailyChallenge(RegularCatalogueOf(daily), daily.Place(), std::filesystem::path(path).parent_path(), bundle);
    }

    Source bonus(folder, "bonus.json", bundles);
    OrvilBonusCatalogServerData bonusCatalog;
    bonusCatalog.CdnData = bonus.Servers();
    bonusCatalog.OrvilContentLevels =
        bonus.Levels<OrvilContentBonusLevels>([&](const Json& source, OrvilBonusLevel& level) {
            level.AvailableDate = static_cast<uint32_t>(bonus.Number(source, "available"));
        });
    Add(bundle, "OrvilDefaultBonusCatalog-Android", bonus, bonusCatalog);
    bundle.Save(path);
}

}  // namespace
}  // namespace vellicor::tools

int main(int count, char** arguments) {
    if (count != 4) {
        std::fprintf(stderr, "vellicor_catalogue BUNDLE FOLDER LEVEL-BUNDLES\n");
        return 2;
    }
    try {
        vellicor::tools::PackCatalogues(arguments[1], arguments[2], arguments[3]);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

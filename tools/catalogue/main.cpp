#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <set>

#include "core/data/CrcCalculator.h"
#include "engine/assets/BundleFile.h"
#include "levels/catalogue/OrvilRecords.h"
#include "storage/serializer/JexoSerializer.h"
#include "tools/assets/Document.h"
#include "tools/catalogue/DailyPacks.h"

// Writes the catalogues that the game is shipped with. Their sources name the servers and, in the gallery's order, the
// levels, whose checksums are those of the built bundles:
//
//     regular.json  {"id": 1, "servers": ["https://one.example/"], "levels": [{"id": 21}, {"id": 22, "subtype": 2}]}
//     bonus.json    {"servers": […], "levels": [{"set": "../bonus", "from": 103, "available": 1767225600}]}
//     daily.json    {"servers": […], "levels": [{"set": "../daily"}]}, which DailyPacks.cpp deals out over the months
//
// A "set" stands for the scenes of that folder in the order of their numbers, optionally "from" a number on.
namespace vellicor::tools {
namespace {

using namespace levels;

class Source {
public:
    Source(const std::string& folder, const char* name, std::string bundles)
        : _place(folder + "/" + name), _json(Json::Parse(ReadFile(_place), _place)), _bundles(std::move(bundles)) {}

    const std::string& Place() const { return _place; }
    int Number(const Json& object, const char* key, int otherwise = 0) const {
        const Json* number = object.Find(key);
        return number ? static_cast<int>(number->Number(_place)) : otherwise;
    }
    int Number(const char* key) const { return Number(_json, key); }

    std::shared_ptr<CdnData> Servers() const {
        auto servers = std::make_shared<std::vector<std::string>>();
        for (const Json& server : List("servers")) servers->push_back(server.Text(_place));
        return std::make_shared<CdnData>(CdnData{servers});
    }
    template <class Content, class Fill>
    std::shared_ptr<Content> Levels(Fill fill) const {
        auto content = std::make_shared<Content>();
        for (const Json& source : List("levels")) {
            for (int id : IdsOf(source)) {
                auto& level = content->Levels.emplace_back();
                level.LevelId = id;
                level.Quality = static_cast<uint8_t>(Number(source, "quality"));
                level.CrcCollection = {Crc(source, level, "level.bundle"), Crc(source, level, "preview.bundle")};
                fill(source, level);
            }
        }
        return content;
    }

private:
    const std::vector<Json>& List(const char* key) const {
        const Json* list = _json.Find(key);
        // The game refuses a catalogue without servers or levels.
        if (!list || list->Items().empty()) throw Mistake(_place, 0, std::string("there are no ") + key);
        return list->Items();
    }
    std::set<int> IdsOf(const Json& source) const {
        const Json* set = source.Find("set");
        if (!set) return {Number(source, "id")};
        std::set<int> ids;
        std::error_code missing;
        const auto folder = std::filesystem::path(_place).parent_path() / set->Text(_place);
        for (const auto& scene : std::filesystem::directory_iterator(folder, missing)) {
            const int id = std::atoi(scene.path().filename().c_str());
            if (scene.path().extension() == ".json" && id >= Number(source, "from", 1)) ids.insert(id);
        }
        if (ids.empty()) throw Mistake(_place, source.Line(), "there are no pictures in " + folder.string());
        return ids;
    }
    template <class Level>
    uint32_t Crc(const Json& source, const Level& level, const char* bundle) const {
        std::string path = _bundles + "/" + std::to_string(level.Quality) + "/" + std::to_string(level.LevelId);
        path += std::string("/") + bundle;
        if (!std::filesystem::exists(path)) throw Mistake(_place, source.Line(), "there is no " + path);
        return core::CrcCalculator::GetCrc(path);
    }

    std::string _place;
    Json _json;
    std::string _bundles;
};

template <class Catalog>
void Add(engine::BundleWriter& bundle, const char* name, const Source& source, const Catalog& catalog) {
    const storage::Bytes bytes = storage::JexoSerializer::Serialize(catalog);
    bundle.Add("File", name, source.Place(), {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

OrvilRegularCatalogServerData RegularCatalogueOf(const Source& regular) {
    OrvilRegularCatalogServerData catalog;
    catalog.CatalogId = regular.Number("id");
    catalog.CdnData = regular.Servers();
    catalog.OrvilContentLevels = regular.Levels<OrvilContentLevels>([&](const Json& source, OrvilLevel& level) {
        level.LevelSubtype = static_cast<uint8_t>(regular.Number(source, "subtype"));
    });
    return catalog;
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

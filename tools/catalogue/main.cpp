#include <cstdio>
#include <filesystem>

#include "core/data/CrcCalculator.h"
#include "engine/assets/BundleFile.h"
#include "levels/catalogue/OrvilRecords.h"
#include "storage/serializer/JexoSerializer.h"
#include "tools/assets/Document.h"

// Writes the catalogues that the game is shipped with. Their sources name the servers and, in the gallery's order, the
// levels, whose checksums are those of the built bundles:
//
//     regular.json  {"id": 1, "servers": ["https://one.example/"], "levels": [{"id": 21}, {"id": 22, "subtype": 2}]}
//     bonus.json    {"servers": […], "levels": [{"id": 31, "available": 1767225600}]}
//
// A catalogue without levels becomes an empty file: the game then has those that it brings along.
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
            auto& level = content->Levels.emplace_back();
            level.LevelId = Number(source, "id");
            level.Quality = static_cast<uint8_t>(Number(source, "quality"));
            level.CrcCollection = {Crc(source, level, "level.bundle"), Crc(source, level, "preview.bundle")};
            fill(source, level);
        }
        return content;
    }

private:
    const std::vector<Json>& List(const char* key) const {
        const Json* list = _json.Find(key);
        if (!list || list->GetKind() != Json::Kind::List) throw Mistake(_place, 0, std::string("there are no ") + key);
        return list->Items();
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
    storage::Bytes bytes;
    if (!catalog.OrvilContentLevels->Levels.empty()) bytes = storage::JexoSerializer::Serialize(catalog);
    bundle.Add("File", name, source.Place(), {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

void PackCatalogues(const std::string& path, const std::string& folder, const std::string& bundles) {
    engine::BundleWriter bundle;
    Source regular(folder, "regular.json", bundles);
    OrvilRegularCatalogServerData catalog;
    catalog.CatalogId = regular.Number("id");
    catalog.CdnData = regular.Servers();
    catalog.OrvilContentLevels = regular.Levels<OrvilContentLevels>([&](const Json& source, OrvilLevel& level) {
        level.LevelSubtype = static_cast<uint8_t>(regular.Number(source, "subtype"));
    });
    Add(bundle, "OrvilDefaultCatalog-Android", regular, catalog);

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

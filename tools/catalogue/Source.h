/*
 * Reads an authored catalogue from JSON and makes level records from it. A Source parses its file
 * on construction; Levels then goes through the list of levels, lets IdsOf turn each entry into
 * ids, and makes a record for each id with checksums of its built bundles, which must exist by
 * then. RegularCatalogueOf puts these parts together into a regular catalogue.
 */
#pragma once

#include <cstdlib>
#include <filesystem>
#include <set>

#include "core/data/CrcCalculator.h"
#include "levels/catalogue/OrvilRecords.h"
#include "services/LevelSeries.h"
#include "tools/assets/Document.h"

namespace vellicor::tools {

// An authored catalogue, in the form that main.cpp shows. `bundles` is the folder of the built levels.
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

    std::shared_ptr<levels::CdnData> Servers() const {
        auto servers = std::make_shared<std::vector<std::string>>();
        for (const Json& server : List("servers")) servers->push_back(server.Text(_place));
        return std::make_shared<levels::CdnData>(levels::CdnData{servers});
    }
    // fill is called last for each record, with its JSON entry, to set the fields that depend on
    // the kind of catalogue.
    template <class Content, class Fill>
    std::shared_ptr<Content> Levels(Fill fill) const {
        auto content = std::make_shared<Content>();
        for (const Json& source : List("levels")) {
            for (int id : IdsOf(source)) {
                auto& level = content->Levels.emplace_back();
                level.LevelId = id;
                level.Quality = static_cast<uint8_t>(Number(source, "quality"));
                // Crc builds its path from Quality and LevelId, so both must be set by now, and
                // LevelId must still be the plain id. The id within the series replaces it only
                // afterwards.
                level.CrcCollection = {Crc(source, level, "level.bundle"), Crc(source, level, "preview.bundle")};
                level.LevelId = services::LevelIdInSeries(Number(source, "series"), id);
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
    // An entry has either a single "id" or a "set", a folder given relative to the catalogue's
    // own. The ids come out sorted, since a directory is listed in no certain order.
    std::set<int> IdsOf(const Json& source) const {
        const Json* set = source.Find("set");
        if (!set) return {Number(source, "id")};
        std::set<int> ids;
        std::error_code missing;
        const auto folder = std::filesystem::path(_place).parent_path() / set->Text(_place);
        // With an error code, a folder that isn't there yields no files instead of a throw, and
        // the check below reports it with its line.
        for (const auto& scene : std::filesystem::directory_iterator(folder, missing)) {
            // atoi reads the leading digits: 12-harbour.json gives 12. A name without them gives
            // 0, which the default "from" of 1 leaves out.
            const int id = std::atoi(scene.path().filename().c_str());
            if (scene.path().extension() == ".json" && id >= Number(source, "from", 1)) ids.insert(id);
        }
        if (ids.empty()) throw Mistake(_place, source.Line(), "there are no pictures in " + folder.string());
        return ids;
    }
    template <class Level>
    uint32_t Crc(const Json& source, const Level& level, const char* bundle) const {
        // Quality 2 and id 7 lead to 2/7/level.bundle below the folder of the bundles.
        std::string path = _bundles + "/" + std::to_string(level.Quality) + "/" + std::to_string(level.LevelId);
        path += std::string("/") + bundle;
        if (!std::filesystem::exists(path)) throw Mistake(_place, source.Line(), "there is no " + path);
        return core::CrcCalculator::GetCrc(path);
    }

    // Must stay before _json: members are initialised in this order, and the constructor reads the
    // file through _place.
    std::string _place;
    Json _json;
    std::string _bundles;
};

// The lambda adds the subtype, the one field that Levels doesn't set for a regular catalogue.
inline levels::OrvilRegularCatalogServerData RegularCatalogueOf(const Source& regular) {
    levels::OrvilRegularCatalogServerData catalog;
    catalog.CatalogId = regular.Number("id");
    catalog.CdnData = regular.Servers();
    catalog.OrvilContentLevels =
        regular.Levels<levels::OrvilContentLevels>([&](const Json& source, levels::OrvilLevel& level) {
            level.LevelSubtype = static_cast<uint8_t>(regular.Number(source, "subtype"));
        });
    return catalog;
}

}  // namespace vellicor::tools

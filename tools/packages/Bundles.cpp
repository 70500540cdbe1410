/*
 * Combines the packed parts, clips and texts of several folders into one bundle, the earlier
 * folder winning where two have an item of the same type and name. Packed entries and clips go
 * straight into the writer as folders are added, while texts are gathered by asset and written at
 * the end, when all folders have contributed. The order of the folders therefore decides the
 * content.
 */
#include "tools/packages/Bundles.h"

#include <map>
#include <nlohmann/json.hpp>
#include <pugixml.hpp>
#include <set>
#include <sstream>

#include "engine/assets/BundleFile.h"
#include "engine/assets/Packed.h"
#include "tools/texts/Texts.h"

namespace vellicor::tools {

namespace {

namespace fs = std::filesystem;

// Returns the game's list of languages as a LocalizationTextFiles asset that holds these texts itself.
std::string TextsAsset(const Texts& texts, const std::string& languageSettings) {
    pugi::xml_document asset;
    asset.load_file(languageSettings.c_str());
    asset.document_element().set_name("LocalizationTextFiles");
    for (pugi::xml_node language : asset.document_element().child("files").children("item")) {
        nlohmann::json list = nlohmann::json::array();
        for (const auto& item : Translate(texts, language.attribute("languageCode").value()).LocalizationList) {
            list.push_back({{"Key", *item.Key}, {"Value", item.Value}});
        }
        language.append_attribute("text") = nlohmann::json{{"LocalizationList", list}}.dump().c_str();
    }
    std::ostringstream text;
    asset.document_element().print(text);
    return text.str();
}

class BundleMerger {
public:
    // Keeps a reference, so the context must outlive the merger.
    explicit BundleMerger(const BundleContext& context) : _context(context) {}

    void AddFolder(const std::string& folder) {
        const fs::path source = _context.Sources / folder;
        // The source folder tells which parts to expect, but their bytes come from the packed
        // ones: a folder with art/ has its pictures read from Parts.
        for (auto [part, input] : {std::pair{"data", "."}, {"pictures", "art"}, {"fonts", "fonts.txt"}}) {
            if (fs::exists(source / input)) AddPart(_context.Parts / folder / part);
        }
        if (fs::exists(source / "texts")) AddTexts(source / "texts");
        if (fs::exists(source / "clips")) AddClips(_context.Parts / folder);
        // Every folder calls its atlas pages by the same names.
        _pagePrefix += "base/";
    }

    storage::Bytes Finish() {
        for (const auto& [name, texts] : _texts) {
            // An asset without texts has no text to take a place from, so its name stands in.
            const std::string place = texts.empty() ? name : texts.begin()->second.Place;
            _merged.Add("LocalizationTextFiles", name, place, TextsAsset(texts, _context.LanguageSettings));
        }
        const std::string bytes = _merged.Finish();
        return {bytes.begin(), bytes.end()};
    }

private:
    void AddPart(const fs::path& part) {
        const std::shared_ptr<const engine::BundleFile> file = engine::BundleFile::Open(part);
        int index = 0;
        for (const engine::BundleFile::Entry& entry : file->Entries()) {
            // The index moves on even for an entry that is skipped below, which keeps it in step
            // with the entries.
            std::string bytes = file->Bytes(index++);
            const std::string name = entry.Type == "Texture" ? _pagePrefix + entry.Name : entry.Name;
            if (!_added.emplace(entry.Type, name).second) continue;
            // A sprite names its page, so it needs the prefix that the page got: page "a" of the
            // second folder becomes base/a, that of the third base/base/a.
            if (entry.Type == "Sprite") {
                engine::PackedSprite sprite = engine::PackedSprite::Read(bytes);
                sprite.Texture = _pagePrefix + sprite.Texture;
                bytes = sprite.Write();
            }
            // The last argument carries over the part's own state: true where the entry had shrunk
            // by packing.
            _merged.Add(entry.Type, name, entry.Place, bytes, entry.PackedSize < entry.Size);
        }
    }

    void AddClips(const fs::path& parts) {
        std::set<fs::path> files;  // sorted, so that the bundle is the same in every build
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(parts / "clips")) {
            if (entry.path().extension() == ".webm") files.insert(entry.path());
        }
        for (const fs::path& file : files) {
            // Below the parts, clips/a/intro.webm is named clips/a/intro, which also serves as its
            // place.
            const std::string name = file.lexically_relative(parts).replace_extension();
            if (_added.emplace("VideoClip", name).second) _merged.Add("VideoClip", name, name, ReadFile(file), false);
        }
    }

    void AddTexts(const fs::path& folder) {
        for (const fs::directory_entry& asset : fs::directory_iterator(folder)) {
            if (!asset.is_directory())
                throw Mistake(asset.path(), 0, "texts belong in a folder named after their asset");
            // merge() leaves texts that are there already, so those of earlier folders win.
            _texts[asset.path().filename()].merge(ReadTexts(asset.path(), LanguagesOf(_context.LanguageSettings)));
        }
    }

    const BundleContext& _context;
    engine::BundleWriter _merged;
    std::set<std::pair<std::string, std::string>> _added;  // by type and name
    std::map<std::string, Texts> _texts;                   // by asset
    std::string _pagePrefix;
};

}  // namespace

storage::Bytes MergeBundle(const std::vector<std::string>& folders, const BundleContext& context) {
    BundleMerger merger(context);
    for (const std::string& folder : folders) merger.AddFolder(folder);
    return merger.Finish();
}

}  // namespace vellicor::tools

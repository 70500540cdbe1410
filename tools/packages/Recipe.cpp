/*
 * Turns a JSON recipe into bytes: by copying a text or file, by serializing a catalogue or record,
 * or by building a package whose resources are recipes in turn. Names are resolved against the
 * folder of the recipe that holds them or against the built folder. Errors that the readers and
 * writers throw on the way are mostly given the line of the value that caused them.
 */
#include "tools/packages/Recipe.h"

#include <algorithm>
#include <filesystem>

#include "engine/Files.h"
#include "presentation/localization/marlo/MarloWriter.h"
#include "storage/serializer/JexoSerializer.h"
#include "tools/catalogue/Source.h"
#include "tools/packages/Records.h"

namespace vellicor::tools {

namespace {

using Members = std::vector<std::pair<std::string, Json>>;

class RecipeReader {
public:
    // Both members refer to the caller's context, which must outlive the reader.
    explicit RecipeReader(const RecipeContext& context) : _context(context), _place(context.Place) {}

    storage::Bytes PackRecipe(const Json& recipe) const {
        // Records and packages have further keys, so they are recognized before the forms that
        // allow a single one.
        if (recipe.Find("record")) return Record(recipe);
        if (recipe.Find("kiv")) return Package(recipe);
        if (recipe.Members().size() == 1) {
            const auto& [kind, value] = recipe.Members().front();
            if (kind == "text") return Copy(value.Text(_place));
            if (kind == "file") return FileIn(std::filesystem::path(_place).parent_path(), value);
            if (kind == "built") return FileIn(_context.BuiltFolder, value);
            if (kind == "catalogue") return Catalogue(value);
            if (kind == "recipe") return RecipeIn(value);
        }
        throw Mistake(_place, recipe.Line(),
                      "a recipe has one of text, file, built, catalogue, recipe, record and kiv");
    }

private:
    static storage::Bytes Copy(std::string_view text) { return {text.begin(), text.end()}; }

    storage::Bytes FileIn(const std::filesystem::path& folder, const Json& name) const {
        return At(name, [&] { return ReadWholeFile(folder / name.Text(_place)); });
    }

    storage::Bytes RecipeIn(const Json& name) const {
        // The included recipe gets a copied context with its own Place, so that the names within
        // it count from its own folder.
        RecipeContext context = _context;
        context.Place = std::filesystem::path(_place).parent_path() / name.Text(_place);
        // A file that can't be read is blamed on the line that includes it, while its content is
        // parsed under its own path.
        const Json recipe = Json::Parse(At(name, [&] { return ReadFile(context.Place); }), context.Place);
        return RecipeReader(context).PackRecipe(recipe);
    }

    storage::Bytes Catalogue(const Json& name) const {
        const Source source(std::filesystem::path(_place).parent_path(), name.Text(_place).c_str(),
                            _context.BuiltFolder + "/levels");
        return storage::JexoSerializer::Serialize(RegularCatalogueOf(source));
    }

    // Finds the class by its short or full name, makes an object and fills in the given fields;
    // the others keep what make() gave them. A kind with Convert produces its bytes that way and
    // returns before Check, while the rest have to pass Check before they are serialized.
    storage::Bytes Record(const Json& recipe) const {
        Only(recipe, {"record", "fields"});
        const std::string& name = recipe.Find("record")->Text(_place);
        auto kind = std::ranges::find_if(RecordKinds(), [&](const RecordKind& known) {
            return known.Class->name == name || known.Class->fullName == name;
        });
        if (kind == RecordKinds().end()) throw Mistake(_place, recipe.Line(), "no record is called " + name);
        std::shared_ptr<void> record = kind->Class->make();
        if (const Json* fields = recipe.Find("fields")) ReadFields(*fields, _place, *kind->Class, record.get());
        if (kind->Convert) return At(recipe, [&] { return kind->Convert(record.get(), _place); });
        if (std::string fault = kind->Check(record.get()); !fault.empty()) throw Mistake(_place, recipe.Line(), fault);
        return At(recipe, [&] { return storage::JexoSerializer::Serialize(*kind->Class, record.get()); });
    }

    storage::Bytes Package(const Json& recipe) const {
        Only(recipe, {"kiv", "encoding", "categories", "texts", "keys"});
        // Choice returns an index into this array, so its order must match the names: gzip, the
        // default, is Compressed and lz4 is CompressedLz4.
        constexpr net::KivDataType Encodings[] = {net::KivDataType::Compressed, net::KivDataType::Uncompressed,
                                                  net::KivDataType::CompressedLz4};
        net::KivWriter package(Encodings[Choice(recipe, "encoding", {"gzip", "raw", "lz4"})]);
        for (const auto& [name, count] : MembersOf(recipe.Find("categories"))) {
            double number = count.Number(_place);
            // Tested before the cast, as converting a double that uint16_t can't hold is undefined
            // behaviour.
            if (number < 0 || number > UINT16_MAX) throw Mistake(_place, count.Line(), "a count is 0 to 65535");
            At(count, [&] { package.AddCategory(name, static_cast<uint16_t>(number)); });
        }
        for (const auto& [name, resource] : MembersOf(recipe.Find("kiv"))) {
            At(resource, [&] { package.Add(name, PackRecipe(resource)); });
        }
        if (const Json* texts = recipe.Find("texts")) {
            // The index becomes the enumerator directly, so the order of these names must match
            // the values of MarloKeyMode.
            auto keyMode = static_cast<presentation::MarloKeyMode>(Choice(recipe, "keys", {"string", "hash"}));
            At(*texts, [&] { presentation::AddMarloTexts(package, Languages(*texts), keyMode); });
        }
        return package.Finish();
    }

    // Turns texts grouped by key into texts grouped by language, in the context's order. A key
    // needs a text in each of these languages and may have none in others: with en and de,
    // {"title": {"en": "Hi"}} is refused for lacking de.
    std::vector<presentation::MarloLanguage> Languages(const Json& texts) const {
        std::vector<presentation::MarloLanguage> languages;
        for (const std::string& code : _context.Languages) languages.push_back({{code}, {}});
        for (const auto& [key, translations] : MembersOf(&texts)) {
            Only(translations, _context.Languages);
            for (presentation::MarloLanguage& language : languages) {
                const Json* text = translations.Find(language.Codes[0]);
                if (!text)
                    throw Mistake(_place, translations.Line(), "'" + key + "' has no text in " + language.Codes[0]);
                // emplace refuses a key that is there already instead of overwriting its text.
                if (!language.Texts.emplace(key, text->Text(_place)).second) {
                    throw Mistake(_place, translations.Line(), "'" + key + "' is there twice");
                }
            }
        }
        return languages;
    }

    const Members& MembersOf(const Json* object) const {
        // Static, because a reference to it is returned for an absent object.
        static const Members none;
        if (object && object->GetKind() != Json::Kind::Object)
            throw Mistake(_place, object->Line(), "expected an object");
        return object ? object->Members() : none;
    }

    // A misspelt key must not pass for an absent one.
    void Only(const Json& object, const std::vector<std::string>& keys) const {
        for (const auto& [key, value] : MembersOf(&object)) {
            if (!std::ranges::count(keys, key))
                throw Mistake(_place, value.Line(), "'" + key + "' has no meaning here");
        }
    }

    // The place of the key's value among the choices; the first is the default.
    size_t Choice(const Json& object, const char* key, const std::vector<std::string>& choices) const {
        const Json* value = object.Find(key);
        auto found = value ? std::ranges::find(choices, value->Text(_place)) : choices.begin();
        // An absent key gives the first choice, so the end is reached just when there is a value
        // to report.
        if (found == choices.end())
            throw Mistake(_place, value->Line(), "'" + value->Text(_place) + "' is not a choice");
        return static_cast<size_t>(found - choices.begin());
    }

    // Gives an error of the game's writers the line that caused it.
    template <class Step>
    std::invoke_result_t<Step> At(const Json& value, Step step) const {
        try {
            return step();
        } catch (const Mistake&) {
            // A Mistake from a nested value has its own place and line already, so it passes
            // unchanged.
            throw;
        } catch (const std::exception& error) {
            throw Mistake(_place, value.Line(), error.what());
        }
    }

    const RecipeContext& _context;
    const std::string& _place;
};

}  // namespace

storage::Bytes PackRecipe(const Json& recipe, const RecipeContext& context) {
    return RecipeReader(context).PackRecipe(recipe);
}

}  // namespace vellicor::tools

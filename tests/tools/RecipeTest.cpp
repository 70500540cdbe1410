/*
 * Packs recipes written as JSON and reads the packages back through the provider that the game
 * uses, or checks the complaint about a mistake. The good recipe combines plain texts, records, a
 * built file and translations, and its results are compared with the same records serialised
 * directly. The bad ones are nested in an outer recipe at a known line, so that the place in the
 * message can be checked too.
 */
#include <gmock/gmock.h>

#include "engine/Files.h"
#include "net/kiv/KivProviders.h"
#include "presentation/localization/marlo/MarloRecords.h"
#include "storage/serializer/JexoSerializer.h"
#include "tests/support/Player.h"
#include "tools/packages/Recipe.h"

namespace vellicor::tools {
namespace {

storage::Bytes Packed(const std::string& recipe) {
    // Parser and packer get the same place, so a mistake found by either names the same file.
    RecipeContext context{"recipe.json", tests::Player::BuiltAssets(), {"en", "de"}};
    return PackRecipe(Json::Parse(recipe, context.Place), context);
}

TEST(RecipeTest, APackageHoldsTextsRecordsAndBuiltFiles) {
    // 4000000000 is too large for a signed number of 32 bits but fits an unsigned one; the test of
    // mistakes has 5000000000, which doesn't fit. German is written before English on purpose of
    // the check at the end, which expects English first.
    storage::Bytes package = Packed(R"({
        "encoding": "lz4", "categories": {"levels": 3}, "keys": "hash",
        "texts": {"title": {"de": "Fest", "en": "Party"}},
        "kiv": {
            "note": {"text": "hello"},
            "built": {"built": "catalogue.bundle"},
            "meta": {"record": "MarloMainMetaModel",
                     "fields": {"KeyMode": "Hash", "Files": [{"HashToData": 4000000000, "SupportedLanguages": ["x"]}]}},
            "map": {"record": "MarloFileContentModelHash", "fields": {"Translations": {"7": "seven"}}}}})");
    net::KivProvider provider;
    net::KivFailMessage failure;
    ASSERT_TRUE(provider.TryInitialize(package, failure, true));
    // A lambda that returns a value can't use ASSERT, so a missing key is noted as a failure and
    // the reading goes on with what bytes there are.
    auto read = [&](net::KivKey key) {
        storage::Bytes bytes;
        EXPECT_TRUE(provider.TryGetBytes(key, bytes, failure));
        return bytes;
    };
    using presentation::MarloFileContentModelHash, presentation::MarloMainMetaModel, storage::JexoSerializer;
    EXPECT_EQ(TextOf(read("note")), "hello");
    EXPECT_EQ(read("built"), ReadWholeFile(tests::Player::BuiltAssets() / "catalogue.bundle"));
    EXPECT_EQ(read("meta"),
              JexoSerializer::Serialize(MarloMainMetaModel{{{4000000000, {"x"}}}, presentation::MarloKeyMode::Hash}));
    EXPECT_EQ(read("map"), JexoSerializer::Serialize(MarloFileContentModelHash{{{7, "seven"}}}));
    int levels = 0;
    EXPECT_TRUE(provider.TryGetCategory("levels", levels, failure) && levels == 3);

    // "texts" has become records of its own: the main record lists the files, the number of a file
    // is the key to its translations, and a translation is found by the hash of its name, as
    // "keys" asks.
    auto meta = JexoSerializer::Deserialize<MarloMainMetaModel>(read("MarloMainMeta"));
    auto first = JexoSerializer::Deserialize<MarloFileContentModelHash>(read(meta->Files.at(0).HashToData));
    EXPECT_EQ(first->Translations.at(net::HashValue::Hash("title")), "Party")
        << "the game's first language is the default";
}

TEST(RecipeTest, MistakesAreToldWithTheirLine) {
    // The second text is a part of the message. In the last recipe three flasks of two are all
    // full and hold two colours each, so nothing can be poured anywhere.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"txt": "a"})", "a recipe has one of"},
        {R"({"file": "none"})", "No such file"},
        {R"({"kiv": {}, "encodng": "raw"})", "'encodng' has no meaning here"},
        {R"({"kiv": {}, "encoding": "zip"})", "'zip' is not a choice"},
        {R"({"kiv": {"": {"text": "a"}}})", "a resource needs a name"},
        {R"({"kiv": {}, "texts": {"a": {"en": "A"}}})", "'a' has no text in de"},
        {R"({"record": "Nothing"})", "no record is called Nothing"},
        {R"({"record": "MarloMainMetaModel"})", "no files"},
        {R"({"record": "MarloMainMetaModel", "fields": {"files": []}})", "has no field 'files'"},
        {R"({"record": "MarloMainMetaModel", "fields": {"KeyMode": "Text"}})", "the name of a member"},
        {R"({"record": "MarloMainMetaModel", "fields": {"Files": [{"HashToData": 5000000000}]}})", "number that fits"},
        {R"({"record": "WaterSortLevelDataModel", "fields": {"FlasksCount": 3, "FlasksCapacity": 2, )"
         R"("Flasks": [{"Colors": [0, 1]}, {"Colors": [1, 2]}, {"Colors": [2, 0]}]}})",
         "can't be solved"},
    };
    for (const auto& [recipe, complaint] : cases) {
        EXPECT_THAT([&] { Packed(std::string("{\"kiv\": {\n\"inner\": ") + recipe + "}}"); },
                    testing::ThrowsMessage<Mistake>(
                        testing::AllOf(testing::StartsWith("recipe.json:2: "), testing::HasSubstr(complaint))));
    }
}

}  // namespace
}  // namespace vellicor::tools

/*
 * Tests added texts that are kept as binary records in a package. A meta record, found by the hash
 * of its name, lists the text files with their languages, and the provider reads the file of the
 * wanted language through IMarloKivDataProvider. Some tests write real packages, others use
 * Records to remove or replace single records. Failures are expected as reports while lookups go
 * on working or find nothing, and the last test feeds in damaged packages.
 */
#include "presentation/localization/marlo/AdditionalLocalizationProviderKivBinary.h"
#include "presentation/localization/marlo/MarloWriter.h"
#include "tests/net/NetTest.h"
#include "tests/support/Mutation.h"

namespace vellicor::presentation {
namespace {

struct MarloTest : net::NetTest {
    using Provider = AdditionalLocalizationProviderKivBinary;

    // A package whose records a test can count, take away and replace.
    struct Records : IMarloKivDataProvider {
        std::map<uint32_t, storage::Bytes> ByHash;
        int Reads = 0;
        bool TryGetKivData(uint32_t hash, storage::Bytes& bytes, std::string& message) override {
            // Every request counts, found or not, so a test can tell a new read from a text
            // already held. The message is set on success too and matters only when the result is
            // false.
            ++Reads;
            message = "gone";
            return ByHash.contains(hash) && (bytes = ByHash[hash], true);
        }
    };
    const uint32_t metaHash = net::HashValue::Hash("MarloMainMeta");
    std::shared_ptr<Records> records = std::make_shared<Records>();

    MarloTest() {
        using storage::JexoSerializer;
        // File 1 holds English and file 2 holds both Spanish and Catalan. English comes first and
        // so is the one to fall back on.
        records->ByHash = {{metaHash, JexoSerializer::Serialize(MarloMainMetaModel{{{1, {"en"}}, {2, {"es", "ca"}}}})},
                           {1, JexoSerializer::Serialize(MarloFileContentModelString{{{"hi", "Hello"}}})},
                           {2, JexoSerializer::Serialize(MarloFileContentModelString{{{"hi", "Hola"}}})}};
    }
    static Provider Open(std::shared_ptr<IMarloKivDataProvider> data, std::optional<std::string> language) {
        return Provider(JexoId(1, 2), std::move(data), "event", "main", language, 0);
    }
    static std::string Text(Provider& provider, const std::string& key = "hi") {
        std::string value;
        // The dash marks a key that wasn't found and keeps it apart from an empty text.
        return provider.TryGetValue(key, value) ? value : "-";
    }
    static storage::Bytes Package(MarloKeyMode keyMode, net::KivDataType type) {
        net::KivWriter package(type);
        // Russian has a key outside ASCII, so both key modes are tried with such keys as well.
        AddMarloTexts(package, {{{"en"}, {{"hi", "Hello"}}}, {{"ru"}, {{"hi", "Привет"}, {"ключ", "да"}}}}, keyMode);
        return package.Finish();
    }
};

TEST_F(MarloTest, WrittenPackagesAnswerInBothKeyModes) {
    for (MarloKeyMode keyMode : {MarloKeyMode::String, MarloKeyMode::Hash}) {
        Provider provider =
            Open(std::make_shared<MarloKivPackage>(Package(keyMode, net::KivDataType::CompressedLz4)), "ru");
        // Two texts and one miss are joined: "Привет", "да" and "-".
        EXPECT_EQ(Text(provider) + Text(provider, "ключ") + Text(provider, "other"), "Приветда-");
        EXPECT_TRUE(provider.HasLanguageCode("en"));
        // Language codes are compared with regard to case.
        EXPECT_FALSE(provider.HasLanguageCode("EN"));
    }
    const storage::Bytes& meta = records->ByHash[metaHash];
    // Pins five bytes of the serialized meta record, at offsets 19 to 23, so a change of the
    // written layout doesn't go unnoticed.
    EXPECT_EQ(storage::Bytes(meta.begin() + 19, meta.begin() + 24), (storage::Bytes{1, 2, 1, 209, 2}));
}

TEST_F(MarloTest, AMissingOrBrokenLanguageFallsBackToTheFirstFile) {
    Provider provider = Open(records, "es");
    int reads = records->Reads;
    // Catalan shares file 2 with Spanish, so the switch needs no further read.
    provider.SetLanguageCode("ca");
    EXPECT_EQ(Text(provider), "Hola");
    EXPECT_EQ(records->Reads, reads) << "the file is the current one";

    provider.SetLanguageCode("fr");
    EXPECT_EQ(Text(provider), "Hello");
    EXPECT_THAT(TakeFailures(), testing::ElementsAre("invalid_value fr: Can't find required language code to set"));

    // Replaces the Spanish texts with a record of another type. The switch to "fr" has already
    // moved the provider to file 1, so "es" makes it read file 2 again and meet the wrong marker.
    records->ByHash[2] = records->ByHash[metaHash];
    provider.SetLanguageCode("es");
    EXPECT_EQ(Text(provider), "Hello");
    EXPECT_EQ(TakeFailures().at(0),
              "parse_error 1:2:s: MarloFileContentModelStringGeneratedContainer. DeserializeContent. wrong marker. "
              "has: 1, wait: 4");
}

TEST_F(MarloTest, ABrokenDefaultIsReportedOnceAndNotReadAgain) {
    records->ByHash.erase(1);
    Provider provider = Open(records, std::nullopt);
    // With no language given the first file is used, and its record is gone. Two lookups lead to
    // one report, so the failure is remembered.
    EXPECT_EQ(Text(provider) + Text(provider), "--");
    EXPECT_THAT(TakeFailures(),
                testing::ElementsAre("no_data 0:1: Can't read loc file bytes from kiv. message: 'gone'"));
    // The failure belongs to that one file: Spanish can still be read afterwards.
    provider.SetLanguageCode("es");
    EXPECT_EQ(Text(provider), "Hola");
}

TEST_F(MarloTest, WithoutAUsableMetaRecordItHasNoTexts) {
    // The three records are empty, of an unsupported version, and readable but without files. Each
    // is reported in its own way, and in each case the provider is still constructed and simply
    // finds nothing.
    const std::pair<storage::Bytes, std::string> cases[] = {
        {{}, "no_data MarloMainMeta: null/empty main meta bytes from kiv"},
        {{2}, "parse_error MarloMainMeta: [Serializer] Required version not equal to supported. required 2"},
        {storage::JexoSerializer::Serialize(MarloMainMetaModel{}),
         "invalid_value MarloMainMeta: null/empty loc files array"},
    };
    for (const auto& [meta, report] : cases) {
        records->ByHash[metaHash] = meta;
        Provider provider = Open(records, "en");
        EXPECT_FALSE(provider.HasAnyLanguageFile());
        EXPECT_EQ(Text(provider), "-");
        EXPECT_THAT(TakeFailures(), testing::ElementsAre(report));
    }
    // Neither provider is asked for a text, so opening is enough to cause the reports. They are
    // taken together, in the order of opening.
    Open(std::make_shared<MarloKivPackage>(DataFolder + "/none"), "en");
    Open(std::make_shared<MarloFakeKiv>(), "en");
    EXPECT_THAT(TakeFailures(),
                testing::ElementsAre(testing::EndsWith("'file not exists'"), testing::EndsWith("'File is null'")));
}

TEST_F(MarloTest, MutatedPackagesHarmNothing) {
    Open(records, "fr");  // the first report sets the analytics up
    // The fixed seed gives the same damage on every run, so a failing round can be repeated.
    std::mt19937 chance(1);
    tests::LargestAllocation largest;
    for (MarloKeyMode keyMode : {MarloKeyMode::String, MarloKeyMode::Hash}) {
        // Raw bodies, so that the damage reaches the records.
        const storage::Bytes whole = Package(keyMode, net::KivDataType::Uncompressed);
        for (int round = 0; round < 600; ++round) {
            Provider provider = Open(std::make_shared<MarloKivPackage>(tests::Mutated(whole, chance)), "ru");
            // The answer doesn't matter, since damage may spare the text or destroy it. The lookup
            // is there to use whatever was read.
            Text(provider);
            // Without this the recorded calls would pile up over 1,200 rounds, and their growing
            // storage could become the largest allocation.
            Native->Calls.clear();
        }
    }
    // A damaged length must not be believed: one that was used to reserve memory unchecked could
    // go far beyond this limit.
    EXPECT_LT(largest.Bytes(), 100'000u);
}

}  // namespace
}  // namespace vellicor::presentation

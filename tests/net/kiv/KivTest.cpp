/*
 * Checks that the Kiv writer and the various readers agree on the package format, and that damaged
 * packages are refused. Packages come from KivWriter or from a small constant in which Patched
 * alters single fields. The By... helpers turn each reader into a function from package and key to
 * text, so one loop can put the same question to several of them. The one-pass reader and the
 * providers explain a failure in words, while the parsers merely return nothing. The last test
 * feeds randomly altered packages to most of these readers and limits how much memory they may ask
 * for.
 */
#include <gmock/gmock.h>

#include <random>

#include "engine/Files.h"
#include "net/kiv/KivOnePassReaders.h"
#include "net/kiv/KivPackageParsers.h"
#include "net/kiv/KivProviders.h"
#include "net/kiv/KivWriter.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Mutation.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::net {
namespace {

using testing::ElementsAre;
using OnePass = OptimizedSingleResourceKivPackageParser;
using OnePassMany = OptimizedMultipleResourceKivPackageParser;

// Format 1.0, raw, no categories; "abc" holds "xyz".
const Bytes Smallest = {0xE4, 0x07, 0xE8, 0x03, 1, 0, 0, 0, 0, 1, 0, 0,   0,   0x93,
                        0x47, 0x1E, 0x25, 0,    0, 0, 0, 3, 0, 0, 0, 'x', 'y', 'z'};
// Places of the fields in Smallest: a 13-byte header of definition, version, type and two counts,
// then one 12-byte entry of hash, offset and length. The body starts at 25, and offsets count from
// there.
constexpr size_t VersionAt = 2, TypeAt = 4, CategoriesAt = 5, ResourcesAt = 9, OffsetAt = 17, LengthAt = 21;

// Writes the low byte first, as the format does: 1200 in two bytes becomes B0 04. The package is a
// copy, so the original stays whole. The place plus the width must lie inside it, and the width
// may be 4 at most.
Bytes Patched(Bytes package, size_t at, uint32_t value, size_t width = 4) {
    for (size_t i = 0; i < width; ++i) package[at + i] = static_cast<uint8_t>(value >> i * 8);
    return package;
}

// These return the resource's text, or the failure's.
std::string ByOnePass(const KivInput& package, KivKey key) {
    std::string text;
    KivFailMessage failure;
    return OnePass::TryGetString(package, key, text, failure) ? text : failure.GetAsStringMessage();
}
std::string BySingleProvider(const KivInput& package, KivKey key) {
    std::string text;
    KivFailMessage failure;
    return KivSingleResourceProvider::TryGetString(package, key, text, failure) ? text : failure.GetAsStringMessage();
}
std::string ByProvider(const KivInput& package, KivKey key) {
    KivProvider provider;
    std::string text;
    KivFailMessage failure;
    // The last argument of TryInitialize turns on categories. The second step runs only if the
    // first succeeds, so the failure keeps the reason of the step that stopped.
    bool isRead = provider.TryInitialize(package, failure, true) && provider.TryGetString(key, text, failure);
    return isRead ? text : failure.GetAsStringMessage();
}
// A refused package and a missing resource both come out as nullopt, so a test that needs to tell
// them apart must call Initialize itself.
template <class Parser>
std::optional<std::string> ByParser(const KivInput& package, KivKey key) {
    Parser parser;
    return parser.Initialize(package) ? parser.ResourceString(key) : std::nullopt;
}
std::optional<std::string> BySingleParser(const KivInput& package, KivKey key) {
    SingleResourceKivPackageParser parser;
    return parser.Initialize(package, key) ? parser.TryGetResourceString() : std::nullopt;
}

std::string LongText() {
    std::string text;
    // The squares make 67,374 digits, a little more than 64 KiB, with few simple repetitions. The
    // largest, 8999 squared, still fits an int.
    for (int i = 0; i < 9000; ++i) text += std::to_string(i * i);
    return text;
}

TEST(KivTest, NamesHashByTheirUtf16Units) {
    const std::pair<const char*, uint32_t> cases[] = {
        {"abc", 0x251E4793},
        {"eleven_unit", 0xE7308E74},
        {"twelve_units", 0x019FA485},
        {"MarloMainMeta", 0x56E0206A},
        {"twenty-four units, twice", 0x582D5810},
        {"é", 0x917FA5A8},
        {"уровень", 0x37783F31},
        {"a😀", 0x004131AC},
    };
    // Characters outside ASCII show what is counted: "é" is one unit though two bytes in UTF-8,
    // and the emoji is a pair of units.
    for (const auto& [name, hash] : cases) EXPECT_EQ(HashValue::Hash(name), hash) << name;
}

TEST(KivTest, TheWriterAndEveryReaderAgreeWithKnownBytes) {
    EXPECT_EQ(KivWriter(KivDataType::Uncompressed).Add("abc", BytesOf("xyz")).Finish(), Smallest);
    for (auto read : {&ByOnePass, &BySingleProvider, &ByProvider}) {
        EXPECT_EQ(read(Smallest, "abc"), "xyz");
        EXPECT_EQ(read(Smallest, "other"), "ResourceNotFound");
    }
    for (auto read : {&ByParser<KIVPackageParser>, &ByParser<QuickKivPackageParser>, &BySingleParser}) {
        // A key may also be the hash itself, here the one stored in Smallest for "abc".
        EXPECT_EQ(read(Smallest, 0x251E4793u), "xyz");
        EXPECT_EQ(read(Smallest, "other"), std::nullopt);
    }
    // Format 1.1 with one LZ4 block of three literals.
    const Bytes lz4 = {0xE4, 0x07, 0x4C, 0x04, 3, 0, 0, 0, 0, 1, 0, 0, 0,    0x93, 0x47, 0x1E, 0x25,
                       0,    0,    0,    0,    3, 0, 0, 0, 4, 0, 0, 0, 0x30, 'x',  'y',  'z'};
    EXPECT_EQ(KivWriter(KivDataType::CompressedLz4).Add("abc", BytesOf("xyz")).Finish(), lz4);
    EXPECT_EQ(ByProvider(lz4, "abc"), "xyz");
    // An LZ4 entry has a fourth field, the packed size, right after the length. The length is
    // compared with what unpacking really gave, 3 bytes.
    EXPECT_EQ(ByProvider(Patched(lz4, LengthAt, 0xFFFFFFFF), "abc"), "Decompressed size 3 != 4294967295");
    // The packed block is 4 bytes long, so a size of 5 asks for one more than there is.
    EXPECT_EQ(ByProvider(Patched(lz4, LengthAt + 4, 5), "abc"), "read compressed bytes count not equals to required");
    // The one-pass reader and KIVPackageParser do not accept format 1.1, which the LZ4 package
    // uses.
    EXPECT_THAT(ByOnePass(lz4, "abc"), testing::EndsWith("header.format_version. has: 1100, valid: 1000"));
    EXPECT_EQ(ByParser<KIVPackageParser>(lz4, "abc"), std::nullopt);
}

TEST(KivTest, LargePackagesOfEveryEncodingComeBackFromAFile) {
    const tests::TemporaryFolder folder;
    const std::string path = folder / "package", text = LongText();
    for (KivDataType type : {KivDataType::Uncompressed, KivDataType::Compressed, KivDataType::CompressedLz4}) {
        KivWriter writer(type);
        for (int i = 0; i < 200; ++i) {
            writer.Add("n" + std::to_string(i), BytesOf(std::to_string(i)));
            writer.AddCategory("c" + std::to_string(i), static_cast<uint16_t>(i));
        }
        // A name already taken is refused, and the writer stays usable: the next line adds two
        // more resources to it.
        EXPECT_THROW(writer.Add("n7", {}), std::invalid_argument);
        WriteWholeFile(path, writer.Add("long", BytesOf(text)).Add("empty", {}).Finish());

        for (auto read : {&BySingleProvider, &ByProvider, &ByOnePass}) {
            // LZ4 packages have the format version that this reader refuses.
            if (read == &ByOnePass && type == KivDataType::CompressedLz4) continue;
            EXPECT_EQ(read(path, "n199"), "199");
            EXPECT_EQ(read(path, "long"), text);
            EXPECT_EQ(read(path, "empty"), "");
        }
        KivProvider provider;
        KivFailMessage failure;
        int count = 0;
        EXPECT_TRUE(provider.TryInitialize(path, failure, true) && provider.TryGetCategory("c190", count, failure));
        EXPECT_EQ(count, 190);
    }
}

TEST(KivTest, WhatIsWrongIsSaidInWords) {
    const std::string invalid = "provided stream is not a valid KIV file. header.";
    const std::string small = "provided stream is too small to contain ";
    // The header needs 13 bytes, so 12 are too few. 0x40000001 entries of 12 bytes would wrap to
    // 12 in 32 bits, and offset 0xFFFFFFFF plus length 3 to 2. Offset 3 lies just past the 3 body
    // bytes and is refused even with length 0.
    const std::pair<Bytes, std::string> cases[] = {
        {{}, "PackageBytesAreNull"},
        {Bytes(Smallest.begin(), Smallest.begin() + 12), small + "a valid header"},
        {Patched(Smallest, 0, 2021, 2), invalid + "resource_definition. has: 2021, valid: 2020"},
        {Patched(Smallest, VersionAt, 1200, 2), invalid + "format_version. has: 1200, valid: 1000"},
        // These three would come out small in 32 bits.
        {Patched(Smallest, CategoriesAt, 0x80000000), small + "declared categories count"},
        {Patched(Smallest, ResourcesAt, 0x40000001), small + "declared resources count"},
        {Patched(Smallest, OffsetAt, 0xFFFFFFFF), small + "declared resource"},
        {Patched(Patched(Smallest, OffsetAt, 3), LengthAt, 0), small + "declared resource"},
        {Patched(Smallest, LengthAt, 4), "read bytes count not equals to required for resource. read: 3, req: 4"},
        {Patched(Smallest, TypeAt, 2, 1), "the gzip body is damaged: incorrect header check"},
    };
    for (const auto& [package, text] : cases) {
        for (auto read : {&ByOnePass, &BySingleProvider, &ByProvider}) EXPECT_EQ(read(package, "abc"), text);
    }
    // An empty path, a missing file, a null stream and an empty resource name each have their own
    // reason.
    EXPECT_EQ(ByOnePass("", "abc"), "InvalidPackageName");
    EXPECT_EQ(ByOnePass("/no/such/file", "abc"), "PackageNotFound");
    EXPECT_EQ(ByOnePass(std::shared_ptr<KivStream>(), "abc"), "PackageStreamIsNull");
    EXPECT_EQ(ByOnePass(Smallest, ""), "InvalidResourceName");

    Bytes oddType = Patched(Smallest, TypeAt, 3, 1);
    // In format 1.0 the one-pass reader returns a body of type 3 as it stands, while KivProvider
    // refuses the type.
    EXPECT_EQ(ByOnePass(oddType, "abc"), "xyz");
    EXPECT_EQ(ByProvider(oddType, "abc"), invalid + "data_type. has: 3, valid: 1 - 2");
}

TEST(KivTest, SeveralResourcesComeAllOrNotAtAll) {
    Bytes package = KivWriter().Add("a", BytesOf("1")).Add("b", BytesOf("2")).Finish();
    std::vector<std::string> texts;
    KivFailMessage failure;
    auto read = [&](const Bytes& from, std::vector<std::string> names) {
        bool isRead = OnePassMany::TryGetStringFiles(from, names, texts, failure);
        // The vector is shared between calls, so this also shows that a failed read clears the
        // texts of an earlier one.
        EXPECT_EQ(texts.empty(), !isRead);
        return failure.GetAsStringMessage();
    };
    // Texts follow the order of the names asked for, and a repeated name gives its text twice.
    EXPECT_EQ(read(package, {"b", "a", "b"}), "");
    EXPECT_THAT(texts, ElementsAre("2", "1", "2"));
    EXPECT_EQ(read(package, {"a", "c"}), "ResourceNotFound on file with index: 1");
    EXPECT_EQ(read(package, {"a", ""}), "InvalidResourceName on file with index: 1");
    EXPECT_EQ(read(package, {}), "InvalidResourceName");
    EXPECT_EQ(read(Patched(Smallest, OffsetAt, 3), {"abc"}),
              "provided stream is too small to contain declared resource. File index: 0.");
    // This failure sets the index as a field and in its text; the short read below names the file
    // in its text alone and leaves the field at -1.
    EXPECT_EQ(failure.ResourceIndex, 0);
    EXPECT_THAT(read(Patched(Smallest, LengthAt, 9), {"abc"}), testing::EndsWith("read: 3, req: 9. File index: 0."));
    EXPECT_EQ(failure.ResourceIndex, -1);
    // An empty list of hashes fails without a reason, unlike the empty list of names above.
    EXPECT_FALSE(OnePassMany::TryGetStringFiles(package, std::vector<uint32_t>{}, texts, failure));
    EXPECT_EQ(failure.Reason, KivFailReason::None);
}

TEST(KivTest, OnlyTheSingleProviderRewindsAStream) {
    Bytes behindFive(5);
    behindFive.insert(behindFive.end(), Smallest.begin(), Smallest.end());
    auto inside = std::make_shared<NativeBufferStream>(std::move(behindFive));
    // The package begins after five other bytes, so the one-pass reader has to start from the
    // stream's present position.
    inside->Seek(5);
    EXPECT_EQ(ByOnePass(inside, "abc"), "xyz");

    auto whole = std::make_shared<NativeBufferStream>(ByteView(Smallest));
    // From inside the package the provider must return to the start, or it would take entry bytes
    // for a header.
    whole->Seek(20);
    EXPECT_EQ(BySingleProvider(whole, "abc"), "xyz");
}

TEST(KivTest, AProviderIsInitialisedOnceAndUselessAfterItsDisposal) {
    KivProvider provider, failed;
    KivFailMessage failure;
    bool contains = true;
    int count = 0;
    // The parameter is there for its evaluation: the call under test runs first, and the body then
    // reads the failure it left.
    auto reason = [&](bool) { return failure.GetAsStringMessage(); };
    EXPECT_EQ(reason(provider.TryCheckContainsResource("abc", contains, failure)), "NotInitialized");
    EXPECT_TRUE(provider.TryInitialize(Bytes(Smallest), failure));
    // The refused second call leaves the first package in use, as the look-ups below show.
    EXPECT_EQ(reason(provider.TryInitialize(Smallest, failure)), "DoubleInitialization");
    EXPECT_EQ(reason(provider.TryGetCategory("c", count, failure)), "Categories are not supported by this provider");
    EXPECT_TRUE(provider.TryCheckContainsResource("other", contains, failure) && !contains);
    Bytes bytes;
    EXPECT_TRUE(provider.TryGetBytes("abc", bytes, failure)) << "it has its own copy of a temporary";
    provider.Dispose();
    EXPECT_EQ(reason(provider.TryGetBytes("abc", bytes, failure)), "UsageAfterDispose");

    // A failed initialisation also ends the provider's life, so trying again reports disposal and
    // not a double initialisation.
    failed.TryInitialize(Bytes{1}, failure);
    EXPECT_EQ(reason(failed.TryInitialize(Smallest, failure)), "UsageAfterDispose");
}

TEST(KivTest, ParsersKeepTheirTablesAndRefuseTruncatedBodies) {
    Bytes package = KivWriter().AddCategory("fruit", 7).Add("a", BytesOf("1")).Finish();
    KIVPackageParser both;
    QuickKivPackageParser resources;
    CategoriesOnlyKivPackageParser categories;
    ASSERT_TRUE(both.Initialize(package) && resources.Initialize(package) && categories.Initialize(package));
    // A count of -1 means either an unknown name or a parser that does not keep categories.
    EXPECT_THAT((std::vector{both.CategoryCount("fruit"), both.CategoryCount("none"), resources.CategoryCount("fruit"),
                             categories.CategoryCount("fruit")}),
                ElementsAre(7, -1, -1, 7));
    EXPECT_TRUE(resources.ContainsHash("a"));
    EXPECT_FALSE(categories.ContainsHash("a"));

    // The count is 0 but 15 bytes still follow the header. KIVPackageParser accepts that, yet
    // refuses the package of a writer to which nothing was added.
    Bytes withoutResources = Patched(Smallest, ResourcesAt, 0);
    EXPECT_TRUE(both.Initialize(withoutResources));
    EXPECT_FALSE(resources.Initialize(withoutResources));
    EXPECT_FALSE(both.Initialize(KivWriter().Finish()));
    for (auto read : {&ByParser<KIVPackageParser>, &ByParser<QuickKivPackageParser>, &BySingleParser}) {
        EXPECT_EQ(read(Patched(Smallest, LengthAt, 4), "abc"), std::nullopt);
    }

    SingleResourceKivPackageParser single;
    // A missing resource is no reason to refuse the package here, but a resource of length 0 is.
    EXPECT_TRUE(single.Initialize(Smallest, "other"));
    EXPECT_FALSE(single.Initialize(Patched(Smallest, LengthAt, 0), "abc"));
}

TEST(KivTest, OfTwoEntriesWithOneHashTheFirstCountsExceptForTheSingleParser) {
    // The second entry starts at 13 + 12 = 25, so the patch gives "b" the hash of "abc" while both
    // bodies stay different.
    Bytes package = KivWriter(KivDataType::Uncompressed).Add("abc", BytesOf("1")).Add("b", BytesOf("2")).Finish();
    package = Patched(package, 25, HashValue::Hash("abc"));
    for (auto read : {&ByOnePass, &BySingleProvider, &ByProvider}) EXPECT_EQ(read(package, "abc"), "1");
    EXPECT_EQ(ByParser<KIVPackageParser>(package, "abc"), "1");
    EXPECT_EQ(BySingleParser(package, "abc"), "2");
}

// The sanitizers watch the reads; a few hundred bytes can justify no large allocation, whatever their fields claim.
TEST(KivTest, MutatedPackagesHarmNoReader) {
    AllowLogged("A Kiv package can't be read");
    // The fixed seed repeats the same mutations on every run, so a failure can be reproduced.
    std::mt19937 chance(1);
    tests::LargestAllocation largest;
    for (KivDataType type : {KivDataType::Uncompressed, KivDataType::Compressed, KivDataType::CompressedLz4}) {
        const Bytes whole = KivWriter(type)
                                .AddCategory("c", 1)
                                .Add("a", BytesOf(std::string(90, 'a')))
                                .Add("b", BytesOf("bee"))
                                .Finish();
        for (int round = 0; round < 500; ++round) {
            Bytes package = tests::Mutated(whole, chance);
            for (const char* name : {"a", "b"}) {
                // The results are ignored, since a mutation may leave a package readable; what
                // counts is that each reader returns.
                for (auto read : {&ByOnePass, &BySingleProvider, &ByProvider}) read(package, name);
                for (auto read : {&ByParser<KIVPackageParser>, &BySingleParser}) read(package, name);
            }
        }
    }
    EXPECT_LT(largest.Bytes(), 100'000u);
}

}  // namespace
}  // namespace vellicor::net

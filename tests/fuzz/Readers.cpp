/*
 * Pairs each format that comes from outside with sound seeds and a function that reads such bytes,
 * and lists the pairs in one table of plain function pointers. A tool or test takes a row, makes
 * its surroundings if it has any, asks for the seeds, damages them and hands them to TryRead. The
 * reading functions mostly drop their results: they open an input and then ask for its contents,
 * so that the code behind the first checks runs too. Seeds and functions belong together, as the
 * functions ask for the names that the seeds contain.
 */
#include "tests/fuzz/Readers.h"

#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <stdexcept>
#include <typeinfo>

#include "app/config/DefaultValueProvider.h"
#include "core/data/GZipUtils.h"
#include "core/data/ObjectGraph.h"
#include "core/extensions/OrderedMap.h"
#include "core/extensions/TextMask.h"
#include "core/json/JsonExtensions.h"
#include "economy/storefront/StoreFrontConfig.h"
#include "engine/Files.h"
#include "engine/Preferences.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/Packed.h"
#include "engine/audio/AudioClip.h"
#include "engine/text/RichText.h"
#include "engine/video/VideoDecoder.h"
#include "liveops/adapters/goals/TodaysGoalsWrapper.h"
#include "liveops/adapters/sync/SyncAwardsProvider.h"
#include "liveops/adapters/sync/SyncDcProvider.h"
#include "liveops/adapters/sync/SyncTodaysGoalsProvider.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/daily/data/DailyChallengeSyncController.h"
#include "net/kiv/KivOnePassReaders.h"
#include "net/kiv/KivPackageParsers.h"
#include "net/kiv/KivProviders.h"
#include "net/kiv/KivWriter.h"
#include "platform/app/ServerTimeJson.h"
#include "platform/utils/JexoDeeplink.h"
#include "savedata/sync/LegacyRemoteProfile.h"
#include "tests/engine/assets/SealedBundle.h"
#include "tests/engine/audio/SealedOgg.h"
#include "tests/fuzz/Content.h"
#include "tests/fuzz/Liar.h"
#include "tests/fuzz/Records.h"
#include "tests/fuzz/Requests.h"
#include "tests/storage/legacy/CloudCopies.h"
#include "tests/support/Mutation.h"
#include "tests/support/Player.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::tests {

namespace {

using Inputs = std::vector<std::string>;

// Copies, so that a seed outlives the temporary it came from, as with writer.Finish() below.
std::string AsText(storage::ByteView bytes) {
    return std::string(TextOf(bytes));
}

// ---- Packages and bundles ----

Inputs KivPackages() {
    using enum net::KivDataType;
    // The same two resources in each of the three data types, so that the seeds differ in their
    // compression alone.
    Inputs packages;
    for (net::KivDataType type : {Uncompressed, Compressed, CompressedLz4}) {
        net::KivWriter writer(type);
        // Ninety equal letters shrink well, three different ones hardly. ReadKiv asks for "a" and
        // "b", so a renaming here has to be followed there.
        writer.AddCategory("c", 1).Add("a", BytesOf(std::string(90, 'a'))).Add("b", BytesOf("bee"));
        packages.push_back(AsText(writer.Finish()));
    }
    return packages;
}

// Gives the same bytes to three parsers. Whether the provider could be initialized isn't looked
// at, so the lookups run on a refused package as well and have to cope with that state.
void ReadKiv(std::string_view package) {
    const storage::ByteView bytes = BytesOf(package);
    net::KivFailMessage failure;
    net::KivProvider provider;
    net::KIVPackageParser parser;
    provider.TryInitialize(bytes, failure, true);
    parser.Initialize(bytes);
    for (const char* name : {"a", "b"}) {
        std::string text;
        net::OptimizedSingleResourceKivPackageParser::TryGetString(bytes, name, text, failure);
        provider.TryGetString(name, text, failure);
        parser.ResourceString(name);
    }
}

// One entry to be packed and one, by the last argument, to be left as it is, so that both ways of
// reading an entry are covered.
Inputs Bundles() {
    engine::BundleWriter writer;
    writer.Add("File", "packed", "a", std::string(400, 'a'));
    writer.Add("File", "plain", "b", "as it is", false);
    return {writer.Finish()};
}

// The damaged bytes go through Sealed first: with wrong checksums they could be refused before the
// code behind the check sees them.
void ReadBundle(std::string_view bytes) {
    const auto bundle = engine::BundleFile::Read(Sealed(std::string(bytes)), "fuzz");
    // Opening isn't enough, the bytes of each entry are asked for as well.
    for (size_t i = 0; i < bundle->Entries().size(); ++i) bundle->Bytes(static_cast<int>(i));
}

// 3 by 2 pixels of four bytes each make the 24 bytes, all of the value 200. The parentheses
// matter: in braces, 24 and 200 would be the two items of the vector.
Inputs Textures() {
    engine::PackedTexture texture{3, 2, true, std::vector<uint8_t>(24, 200)};
    return {texture.Write()};
}

// The frame spans the sprite's whole size, so the seed is consistent in itself. The texture is
// just a name here; none is loaded.
Inputs Sprites() {
    return {engine::PackedSprite{.Texture = "picture", .Frame = {0, 0, 3, 2}, .Size = {3, 2}}.Write()};
}

// The repeated words let the compressor refer back to earlier text, so that damage can hit such
// references and not letters alone.
Inputs Zipped() {
    return {AsText(*core::GZipUtils::Compress(BytesOf("Once, and once, and once again.")))};
}

// ---- Sounds and clips ----

// The shortest that the game has.
Inputs Sounds() {
    // Needs the built assets, unlike the seeds that are made in memory.
    const auto bundle = engine::BundleFile::Open(Player::BuiltAssets() / "sounds.bundle");
    std::string shortest;
    for (size_t i = 0; i < bundle->Entries().size(); ++i) {
        std::string sound = bundle->Bytes(static_cast<int>(i));
        // Ogg files begin with "OggS", which tells sounds from other entries. An empty text means
        // that none was found yet. Since ReadSound decodes a sound to its end, a short one keeps
        // each round cheap.
        if (sound.starts_with("OggS") && (shortest.empty() || sound.size() < shortest.size())) shortest = sound;
    }
    return {shortest};
}

// Plays the sound to its end, then jumps back to the middle and reads on, so that seeking starts
// from a decoder that has already run out.
void ReadSound(std::string_view bytes) {
    engine::OggReader sound(std::make_shared<std::string>(SealedOgg(std::string(bytes))));
    sound.Length();
    // A full block holds 4096 values for each channel, 8192 in stereo. The first block of another
    // size ends the loop.
    while (sound.Read(4096).size() == 4096u * sound.Channels()) {
    }
    sound.Seek(sound.Length() / 2);
    sound.Read(100);
}

// The paths are relative, so the program has to run in the folder that contains "tests" and
// "assets".
Inputs Clips() {
    return {AsText(ReadWholeFile("tests/engine/video/vp8.webm")), AsText(ReadWholeFile("tests/engine/video/vp9.webm"))};
}

void ReadClip(std::string_view bytes) {
    engine::VideoDecoder clip({bytes.begin(), bytes.end()});
    // Frames count from 0, so the last of ten is number 9.
    clip.DecodeUpTo(clip.Track().Frames.size() - 1);
}

// ---- The cloud's copies of older versions ----

Inputs LegacyCopies() {
    // Four formats, one seed each. ReadLegacyCopy offers every seed to all four of its readers, so
    // each of them also meets three formats that aren't its own.
    return {AsText(LegacyProfile("a", BytesOf("one"), "b", BytesOf("two"))), AsText(LegacyGoals(1'700'000'000)),
            AsText(LegacyDailyChallenge()), AsText(LegacyAwards())};
}

// Opens what only the cloud's own merge calls.
template <class Provider>
struct Opened : Provider {
    using Provider::Provider;
    using Provider::TryDeserialize;
};

// The bytes don't tell which format they are, so all readers get them in turn. A
// std::runtime_error from one ends the call, and those after it don't see this input.
void ReadLegacyCopy(std::string_view text) {
    const storage::ByteView bytes = BytesOf(text);
    std::string error;
    savedata::LegacyRemoteProfile::TryRead(bytes);
    // The wrapper, and the manager below, are empty references: deserializing has to manage
    // without them.
    Opened<adapters::SyncTodaysGoalsProvider>(Ref<adapters::TodaysGoalsWrapper>()).TryDeserialize(bytes, 0, error);
    Opened<adapters::SyncAwardsProvider>(Ref<awards::AwardsManager>()).TryDeserialize(bytes, 0, error);
    static const auto daily =
        std::make_shared<daily::DailyChallengeSyncController>(Ref<daily::DailyChallengeDataController>(), nullptr);
    Opened<adapters::SyncDcProvider>(*daily).TryDeserialize(bytes, 1, error);
}

// ---- Files of the data folder ----

using Graph = std::map<std::string, std::vector<std::string>>;

// One list with items and one without, so that the empty case is in the seed too.
Inputs ObjectGraphs() {
    const Graph graph{{"a", {"one", "two"}}, {"b", {}}};
    return {AsText(core::ObjectGraph::Write(&graph, engine::TypeOf<Graph>()))};
}

// A damaged type name can make the root another type than Graph, which is reported by
// std::bad_cast. That is a proper refusal, but no std::runtime_error, so TryRead would let it
// through as a find; hence it ends here.
void ReadObjectGraph(std::string_view bytes) {
    Graph graph;
    try {
        core::ObjectGraph::Read(BytesOf(bytes), &graph, engine::TypeOf<Graph>());
    } catch (const std::bad_cast&) {  // a root of another type
    }
}

// Preferences take a folder, not bytes, so each input becomes a file first. The folder is declared
// before the preferences and is therefore destroyed after them. "name" and "count" are the keys of
// the seed, one a text and one a number.
void ReadPreferences(std::string_view text) {
    const TemporaryFolder folder;
    WriteWholeFile(folder / "preferences.json", BytesOf(text));
    engine::Preferences preferences(folder.Path());
    preferences.Text("name");
    preferences.Number("count");
}

// ---- Texts ----

Inputs StoreFronts() {
    // The four default documents of the store front, then one written by hand.
    Inputs documents;
    for (int i = 1; i <= 4; ++i) {
        const std::string name = "assets/Configs/DefaultStoreFrontConfig_android_" + std::to_string(i) + ".json";
        documents.push_back(AsText(ReadWholeFile(name)));
    }
    // Small, but with what the others may lack: an escaped letter, a pair of surrogates, a
    // negative number with fraction and exponent, and a date with its flag for ServerTimeJson.
    documents.push_back(
        R"({"actual_date":"2026-03-14T10:00:00Z","is_reliable":true,"s":"\u00e9\ud83d\ude00","n":[-1.5e3]})");
    return documents;
}

// The parsers of the server time come first because Parse may throw, which would end the call
// before their turn.
void ReadJson(std::string_view text) {
    int64_t seconds = 0;
    bool isReliable = false;
    platform::ServerTimeJson::TryParseActualDate(text, seconds, isReliable);
    platform::ServerTimeJson::TryParseServerTimeUpdate(text, seconds);
    const core::JsonValue document = core::JsonValue::Parse(text);
    // Parses what was just written, so that ToText also meets the odd values that got through.
    core::JsonValue::Parse(document.ToText());
    core::LibraryJsonProvider().FromJson<std::shared_ptr<economy::StoreFrontConfig>>(text);
}

// The first seed merges all files of the folder, which are listed in no fixed order. The second
// holds nothing but texts, one of them empty, and so reaches the last branch of ReadConfiguration.
Inputs Configurations() {
    core::JsonValue all;
    for (const auto& file : std::filesystem::directory_iterator("assets/host/configuration")) {
        all.Merge(core::JsonValue::Parse(TextOf(ReadWholeFile(file.path()))));
    }
    return {all.ToText(), R"({"deck": "deck_group_1", "hint": ""})"};
}

// The configuration holds texts, numbers and objects by the names of the game's tunable values, that of the
// A/B groups holds only texts.
void ReadConfiguration(std::string_view text) {
    const core::JsonValue document = core::JsonValue::Parse(text);
    for (const app::ConfigValue key : engine::EnumValues<app::ConfigValue>()) {
        const core::JsonValue* value = document.Find(engine::EnumName(key));
        const engine::ValueType* type = app::DefaultValueProvider::ObjectTypeOf(key);
        // A value is read if it is an object and its key has an object type. The new record
        // belongs to a temporary that lives until the end of this statement, just long enough for
        // Read.
        if (value && value->IsObject() && type)
            value->Read(type->describedClass().make().get(), *type, core::JsonNames::AnyCase);
    }
    const auto isText = [](const auto& member) { return member.second.IsText(); };
    // One number or object among the members rules this out. A document without members passes, as
    // all_of holds for an empty range.
    if (std::ranges::all_of(document.Members(), isText)) {
        core::LibraryJsonProvider().FromJson<core::OrderedMap<std::string, std::string>>(text);
    }
}

// The link may be followed only after a successful parse; until then it is null. The seed has an
// "id", with the value 7.
void ReadLink(std::string_view text) {
    std::shared_ptr<platform::IJexoDeeplink> link;
    std::optional<std::string> value;
    if (platform::JexoDeeplink::TryParseDeeplink(text, link)) link->TryGetParameter("id", value);
}

// The four values belong to the places 0 to 3 of the seed: a whole number, a text, a fraction and
// a date. A damaged index such as 4 has no value.
void ReadMask(std::string_view mask) {
    core::TryFillMask(mask, 12, "name", 0.5, DateTime(2026, 3, 14));
}

void ReadRichText(std::string_view text) {
    engine::RichText rich;
    rich.Read(text, true, {}, nullptr);
}

}  // namespace

// The most exposed come first.
std::span<const Reader> Readers() {
    // clang-format off
    static const Reader readers[] = {
        {"messages",   "records that servers send and packages hold", SampleMessages, ReadMessage},
        {"old-copies", "what older versions left in the cloud",       LegacyCopies,   ReadLegacyCopy},
        {"kiv",        "packages of resources",                       KivPackages,    ReadKiv},
        {"saves",      "the player's records, here and in the cloud", SampleSaves,    ReadSave},
        {"graph",      "objects in files of the data folder",         ObjectGraphs,   ReadObjectGraph},
        {"preferences", "the file of preferences",                    [] { return Inputs{R"({"count": 3, "name": "é"})"}; }, ReadPreferences},
        {"json",       "documents of the store front and of others",  StoreFronts,    ReadJson},
        {"configuration", "the remote configuration and A/B groups",  Configurations, ReadConfiguration},
        {"bundle",     "bundles with the right checksums",            Bundles,        ReadBundle},
        {"texture",    "textures in bundles",                         Textures,       [](auto bytes) { engine::PackedTexture::Read(bytes); }},
        {"sprite",     "sprites in bundles",                          Sprites,        [](auto bytes) { engine::PackedSprite::Read(bytes); }},
        {"clip",       "WebM files",                                  Clips,          ReadClip},
        {"sound",      "Ogg files with the right checksums",                Sounds,         ReadSound},
        {"gzip",       "bodies of answers",                           Zipped,         [](auto bytes) { core::GZipUtils::DecompressWeb(BytesOf(bytes)); }},
        {"link",       "links into the game",                         [] { return Inputs{"vellicor://event?id=7&from=mail"}; }, ReadLink},
        {"mask",       "texts with places to fill",                   [] { return Inputs{"{0:00}:{1,-9} {{{2:F2}}} {3:dd.MM}"}; }, ReadMask},
        {"templates",  "templates of downloaded bundles",             SampleTemplates, ReadTemplate,     RunAssets},
        {"settings",   "settings of downloaded bundles",              SampleSettings, ReadSettings,      RunAssets},
        {"font",       "fonts of downloaded bundles",                 SampleFonts,    ReadFont,          RunAssets},
        {"pvr",        "pictures for graphics cards",                 SamplePvrFiles, ReadPvrFile,       RunAssets},
        {"png",        "PNG pictures",                                SamplePngFiles, ReadPngFile,       RunAssets, 65 << 20},
        {"requests",   "requests to the game's servers",              SampleRequests, AnswerRequest,     RunServers},
        {"answers",    "wrong answers of servers, while the game is played", [] { return Inputs(); }, [](auto seed) { PlayAgainstLiar(seed); }, nullptr, 1 << 30},
        {"rich-text",  "texts with tags",                             [] { return Inputs{"<b>a</b><color=#ff0000>b</color><size=150%>c</size>"}; }, ReadRichText},
    };
    // clang-format on
    return readers;
}

// Both calls of Readers() view the same static array, so their iterators can be compared, and the
// pointer returned stays valid until the program ends. Null if no row has the name.
const Reader* FindReader(std::string_view name) {
    const auto found = std::ranges::find(Readers(), name, &Reader::Name);
    return found == Readers().end() ? nullptr : &*found;
}

bool TryRead(const Reader& reader, std::string_view bytes) {
    // A body of a thousand times its size is what gzip can justify; a buffer may have doubled beyond that.
    const size_t most = reader.Most + bytes.size() * 2100;
    // Has to exist before the reading starts, so that it covers all of it.
    const LargestAllocation largest;
    bool isRead = true;
    try {
        // Other exceptions pass on to the caller, for example std::out_of_range from a bad index
        // or std::bad_alloc.
        reader.Read(bytes);
    } catch (const std::runtime_error&) {
        isRead = false;
    }
    // Checked after a refusal too, since asking for too much is wrong either way. With the usual
    // Most of 16,777,216, an input of 1,000 bytes may ask for 18,877,216 at once. The
    // std::logic_error can't be mistaken for a refusal.
    if (largest.Bytes() > most) throw std::logic_error("it asked for " + std::to_string(largest.Bytes()) + " bytes");
    return isRead;
}

}  // namespace vellicor::tests

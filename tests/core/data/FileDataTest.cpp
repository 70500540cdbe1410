/*
 * Checks how the core stores data: raw bytes, serialized object graphs, compressed and enciphered
 * values, and the checksums, hashes and ciphers beneath them. Tests that touch files run on a
 * fixture whose application keeps its data in a temporary folder. They write through a class and
 * read back through it, or open the file directly to see what landed there. Many cases are about
 * failure, where the classes differ: some return false or a default, some log a line and some
 * throw.
 */
#include <sys/resource.h>
#include <sys/stat.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <thread>

#include "core/data/BinaryFileDataProvider.h"
#include "core/data/BinarySerializer.h"
#include "core/data/CrcCalculator.h"
#include "core/data/EncryptedDataProviders.h"
#include "core/data/FileBinaryDataProvider.h"
#include "core/data/GZipUtils.h"
#include "core/data/HashUtils.h"
#include "core/json/LibraryJsonProvider.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Files.h"
#include "engine/Preferences.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "tests/engine/AppTest.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::core {
namespace {

namespace fs = std::filesystem;
using Bytes = std::vector<uint8_t>;

Bytes BytesOf(std::string_view text) {
    return Bytes(text.begin(), text.end());
}

struct FileDataTest : AppTest {
    const tests::TemporaryFolder folder;

    void SetUp() override {
        // The application made without a data folder is destroyed before its replacement is built,
        // so the two don't live side by side.
        app.reset();
        app = Make({.DataFolder = folder.Path()});
    }
    std::string Content(const std::string& path) {
        Bytes bytes = ReadWholeFile(path);
        return {bytes.begin(), bytes.end()};
    }
};

TEST_F(FileDataTest, KeepsBytesInFiles) {
    FileBinaryDataProvider provider(FileDataType::OpsContent, "cache");
    // Starts with a byte in it, so that the failed read below has to clear the buffer rather than
    // leave it alone.
    Bytes data{1};
    EXPECT_EQ(provider.GetSaveKey("a/b"), ApplicationUtils::OpsResources() + "/cache/a/b");
    EXPECT_FALSE(provider.GetData("a/b", data));
    EXPECT_TRUE(data.empty());
    // Fails while nothing has been saved and the folder a doesn't exist. After a save the folder
    // is there, and then even removing the file a second time succeeds.
    EXPECT_FALSE(provider.RemoveData("a/b"));
    EXPECT_TRUE(provider.SaveData("a/b", BytesOf("longer content")));
    // The shorter text replaces a longer one, so a write that didn't cut the file would leave the
    // old tail behind.
    EXPECT_TRUE(provider.SaveData("a/b", BytesOf("short")));
    EXPECT_TRUE(provider.GetData("a/b", data));
    EXPECT_EQ(data, BytesOf("short"));
    // One entry means that saving leaves no helper file next to the data.
    EXPECT_EQ(std::distance(fs::directory_iterator(provider.GetSaveKey("a")), {}), 1);
    EXPECT_TRUE(provider.RemoveData("a/b"));
    EXPECT_TRUE(provider.RemoveData("a/b"));
    EXPECT_THROW(FileBinaryDataProvider(static_cast<FileDataType>(9), ""), std::runtime_error);
}

TEST_F(FileDataTest, AFailedWriteKeepsWhatWasThere) {
    FileBinaryDataProvider provider(FileDataType::GameSave, "full");
    EXPECT_TRUE(provider.SaveData("save", BytesOf("precious")));
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    // Lowers just the soft limit, to 1000 bytes. The hard limit stays as it was, since an
    // unprivileged process couldn't raise it again afterwards.
    rlimit small{1000, before.rlim_max};
    // By default this signal ends the process when a write passes the limit; ignored, it lets the
    // write fail with an error instead.
    auto handler = signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &small);
    bool saved = provider.SaveData("save", Bytes(100'000, 'x'));
    // Limit and signal handler are restored before the expectations, so that neither the test's
    // own output nor later tests run under them.
    setrlimit(RLIMIT_FSIZE, &before);
    signal(SIGXFSZ, handler);
    EXPECT_FALSE(saved);
    EXPECT_EQ(Content(provider.GetSaveKey("save")), "precious");
    // The failed attempt must not leave a half-written file beside the old one.
    EXPECT_EQ(std::distance(fs::directory_iterator(provider.GetSaveKey("")), {}), 1);
}

TEST_F(FileDataTest, KeysLeadNowhereOutside) {
    FileBinaryDataProvider provider(FileDataType::GameSave, "own");
    std::ofstream(folder / "secret") << "x";
    Bytes data;
    // An absolute path, paths that climb out at once or after going down, and paths that end at
    // the provider's own folder, which is no file.
    for (std::string key : {std::string(folder / "secret"), std::string("../x"), std::string("a/../../x"),
                            std::string("a/.."), std::string("."), std::string()}) {
        EXPECT_FALSE(provider.SaveData(key, BytesOf("y"))) << key;
        EXPECT_FALSE(provider.GetData(key, data)) << key;
        EXPECT_FALSE(provider.RemoveData(key)) << key;
    }
    EXPECT_EQ(Content(folder / "secret"), "x");
    // What counts is where a key ends: a/../b goes up one step but resolves to b inside the
    // folder, so it is accepted.
    EXPECT_TRUE(provider.SaveData("a/../b", BytesOf("y")));
    // This provider refuses by an exception where the one above returns false.
    EXPECT_THROW(BinaryFileDataProvider(folder.Path()).SetValue("../x", 1), std::invalid_argument);
}

TEST(GZipUtils, PacksAndUnpacks) {
    Bytes data;
    for (int i = 0; i < 100'000; ++i) data.push_back(static_cast<uint8_t>(i * i >> 5));
    Bytes packed = GZipUtils::Compress(data).value();
    EXPECT_EQ(GZipUtils::DecompressFile(packed), data);
    // A gzip stream may consist of several members. Two copies joined must unpack to both
    // contents, 2 * 100,000 = 200,000 bytes, not stop after the first.
    Bytes twice = packed;
    twice.insert(twice.end(), packed.begin(), packed.end());
    EXPECT_EQ(GZipUtils::DecompressWeb(twice)->size(), 2 * data.size());
    // No data still packs into a valid stream that unpacks to nothing, whereas input without any
    // bytes is no stream and gives no value.
    EXPECT_EQ(GZipUtils::DecompressFile(GZipUtils::Compress({}).value()), Bytes());
    EXPECT_FALSE(GZipUtils::DecompressFile({}));
    EXPECT_FALSE(GZipUtils::DecompressFile(BytesOf("no gzip at all")));
    // The last 8 bytes of a gzip member hold its checksum and length, so cutting 20 also takes
    // away packed data.
    Bytes cut(packed.begin(), packed.end() - 20), damaged = packed;
    damaged[packed.size() / 2] ^= 0x55;
    EXPECT_FALSE(GZipUtils::DecompressFile(cut));
    EXPECT_FALSE(GZipUtils::DecompressFile(damaged));
}

// Next makes it possible to reach one object by two paths. Describe lists the fields under the
// names they are stored by, for whatever visitor is passed in.
struct Shape : Object {
    std::string Name;
    std::shared_ptr<Shape> Next;
    static void Describe(auto& fields) {
        fields.template Class<Shape>();
        fields("name", &Shape::Name);
        fields("next", &Shape::Next);
    }
};
struct Circle : Shape {
    float Radius = 0;
    static void Describe(auto& fields) {
        // Naming Shape as the base brings in its fields, so a circle's name is stored along with
        // its radius.
        fields.template Class<Circle, Shape>();
        fields("radius", &Circle::Radius);
    }
};
// Not added to the registry by the test below, which makes it the class that can't be serialized.
struct Square : Shape {
    static void Describe(auto& fields) { fields.template Class<Square, Shape>(); }
};
struct Drawing {
    std::vector<std::shared_ptr<Shape>> Shapes;
    std::map<std::string, int> Counts;
    std::optional<int> Best;
    static void Describe(auto& fields) {
        fields.template Class<Drawing>();
        fields("shapes", &Drawing::Shapes);
        fields("counts", &Drawing::Counts);
        fields("best", &Drawing::Best);
    }
};

TEST_F(FileDataTest, SerializesGraphsOfObjects) {
    // A circle is held through a pointer to Shape, so its class has to be registered to be written
    // and made again. A plain Shape matches the declared type and needs no entry.
    app->GetAssets().Registry().Add<Circle>();
    auto circle = std::make_shared<Circle>();
    // Neither valid UTF-8 nor printable throughout: the text must come back byte for byte.
    circle->Name = "\xff\x01 raw";
    circle->Radius = 1.5f;
    auto plain = std::make_shared<Shape>();
    // The circle is now reachable from the list and from here; after reading, both pointers must
    // again lead to one object.
    plain->Next = circle;
    Drawing drawing{{circle, plain, nullptr}, {{"k\x80", 3}}, 7};
    BinarySerializer serializer;
    auto bytes = serializer.Serialize(drawing);
    ASSERT_TRUE(bytes);
    // A byte after the end of the graph must not disturb reading.
    bytes->push_back(99);
    Drawing read = serializer.Deserialize<Drawing>(bytes);
    ASSERT_EQ(read.Shapes.size(), 3u);
    auto* again = dynamic_cast<Circle*>(read.Shapes[0].get());
    ASSERT_TRUE(again);
    EXPECT_EQ(again->Name, circle->Name);
    EXPECT_EQ(again->Radius, 1.5f);
    EXPECT_EQ(read.Shapes[1]->Next, read.Shapes[0]);
    EXPECT_EQ(read.Counts, drawing.Counts);
    EXPECT_EQ(read.Best, 7);

    // Reading as another type throws, while the damaged bytes further down, cut to 40, give the
    // caller's default.
    EXPECT_THROW(serializer.Deserialize<int>(bytes), std::bad_cast);
    drawing.Shapes = {std::make_shared<Square>()};
    EXPECT_FALSE(serializer.Serialize(drawing));
    bytes->resize(40);
    EXPECT_EQ(serializer.Deserialize<Drawing>(bytes, Drawing{{}, {}, 5}).Best, 5);
    EXPECT_EQ(serializer.Deserialize(std::optional<Bytes>(), 5), 5);
    EXPECT_EQ(serializer.Deserialize<std::string>(serializer.Serialize(std::string("text"))), "text");
    EXPECT_EQ(serializer.Deserialize<Bytes>(serializer.Serialize(Bytes{1, 2})), (Bytes{1, 2}));
}

struct Pin {
    // As the first member it shares the pin's address, so an address alone doesn't tell the pin
    // from its field; the type has to count too.
    std::optional<int> Place = 7;  // at the pin's own address
    static void Describe(auto& fields) {
        fields.template Class<Pin>();
        fields("place", &Pin::Place);
    }
};
struct Label {
    std::string Text;
    static void Describe(auto& fields) {
        fields.template Class<Label>();
        fields("text", &Label::Text);
    }
};
struct PinBoard {
    std::shared_ptr<Pin> First, Second;
    std::shared_ptr<Label> Title;
    static void Describe(auto& fields) {
        fields.template Class<PinBoard>();
        fields("first", &PinBoard::First);
        fields("second", &PinBoard::Second);
        fields("title", &PinBoard::Title);
    }
};

// Writes a board, swaps one null field for a reference to an object already written, and reads the
// result. Reference 1 is the first pin, which fits Second but not Title.
TEST_F(FileDataTest, AReferenceToAnObjectOfAnotherClassIsRefused) {
    const auto readWithReferenceIn = [](const std::string& field) {
        // First alone is set, so Second and Title are written as null and can be replaced.
        const PinBoard board{std::make_shared<Pin>()};
        const Bytes written = ObjectGraph::Write(&board, TypeOf<PinBoard>());
        // The text starts after 8 bytes: 4 that are copied unchanged below and 4 that hold its
        // length.
        std::string text(written.begin() + 8, written.end());
        const std::string none = '"' + field + "\":null";
        // If the field weren't written exactly so, find would return npos and replace would throw
        // std::out_of_range.
        text.replace(text.find(none), none.size(), '"' + field + "\":{\"ref\":1}");
        Bytes bytes(written.begin(), written.begin() + 4);
        // The length is written anew, low byte first, because {"ref":1} is 5 characters longer
        // than null. A text of 300 bytes gives 44, 1, 0, 0, since 300 = 1 * 256 + 44.
        for (int shift = 0; shift < 32; shift += 8) bytes.push_back(static_cast<uint8_t>(text.size() >> shift));
        bytes.insert(bytes.end(), text.begin(), text.end());
        PinBoard read;
        ObjectGraph::Read(bytes, &read, TypeOf<PinBoard>());
        return read;
    };
    EXPECT_EQ(readWithReferenceIn("second").Second->Place, 7);
    // Without the check of the class, Title would point to a Pin and read its bytes as a string.
    EXPECT_THROW(readWithReferenceIn("title"), std::bad_cast);
}

TEST_F(FileDataTest, KeepsValuesInFiles) {
    ExpectLogged("Failed to deserialize");
    BinaryFileDataProvider plain(folder / "plain/deep");
    // The compressing provider needs its folder to exist and throws without it, as shown at the
    // end; the plain one creates plain/deep itself.
    fs::create_directories(folder / "packed");
    CompressedBinaryFileDataProvider packed(folder / "packed");
    for (IPathDataProvider* provider : std::initializer_list<IPathDataProvider*>{&plain, &packed}) {
        provider->SetValue("list", std::vector<int>{1, 2});
        EXPECT_TRUE(provider->HasKey("list"));
        EXPECT_EQ(provider->GetValue<std::vector<int>>("list"), (std::vector<int>{1, 2}));
        // A full path bypasses the provider's own folder, so both providers use the same file in
        // turn.
        provider->SetValueByFullPath(folder / "elsewhere", 4);
        EXPECT_EQ(provider->GetValueByFullPath(folder / "elsewhere", 0), 4);
        EXPECT_EQ(provider->GetValueByFullPath(folder / "missing", 3), 3);
        EXPECT_TRUE(logged.empty());
        std::ofstream(folder / "elsewhere") << "no values here";
        // Unreadable content gives the default and leaves one line in the log; the missing file
        // before it gave the default silently.
        EXPECT_EQ(provider->GetValueByFullPath(folder / "elsewhere", 3), 3);
        ASSERT_EQ(logged.size(), 1u);
        EXPECT_TRUE(logged[0].Text.starts_with("Failed to deserialize. Reason: ")) << logged[0].Text;
        // Cleared for the second provider, whose round expects an empty log too.
        logged.clear();
        provider->Delete("list");
        EXPECT_FALSE(provider->HasKey("list"));
        provider->SetValue("x", 1);
        provider->DeleteAll();
        EXPECT_FALSE(provider->HasKey("x"));
    }
    EXPECT_EQ(plain.GetValue("missing", 2), 2);
    // One line is in the log by now, although the missing full path in the loop logged nothing.
    EXPECT_EQ(logged.size(), 1u);
    EXPECT_THROW(CompressedBinaryFileDataProvider(folder / "none").SetValue("x", 1), std::system_error);
    EXPECT_THROW(BinaryFileDataProvider(""), std::invalid_argument);
}

TEST_F(FileDataTest, CalculatesChecksumsOfFiles) {
    // 0xCBF43926 is the usual check value of CRC-32 for these nine digits.
    EXPECT_EQ(CrcCalculator::GetCrc(BytesOf("123456789")), 0xCBF43926u);
    std::string path = folder / "file";
    // Besides an empty file and a single byte, the sizes are 512 * 1024 = 524,288 and one more. A
    // reader working in power-of-two blocks up to that size gets a full last block in one case and
    // a single left-over byte in the other.
    for (size_t size : {0u, 1u, 524'288u, 524'289u}) {
        Bytes data(size);
        for (size_t i = 0; i < size; ++i) data[i] = static_cast<uint8_t>(i * 7);
        WriteWholeFile(path, data);
        EXPECT_EQ(CrcCalculator::GetCrc(path), CrcCalculator::GetCrc(data)) << size;
        EXPECT_TRUE(CrcValidator::IsFileValid(path, CrcCalculator::GetCrc(data)));
        EXPECT_FALSE(CrcValidator::IsFileValidAsync(path, CrcCalculator::GetCrc(data) + 1).get());
    }
    EXPECT_THROW(CrcCalculator::GetCrc(folder / "missing"), std::system_error);
    std::stop_source stop;
    stop.request_stop();
    // The stop is requested before the work begins; the exception reaches the caller through the
    // future's get.
    EXPECT_THROW(CrcCalculator::GetCrcAsync(path, stop.get_token()).get(), std::runtime_error);
}

TEST_F(FileDataTest, ChecksumsFilesThatArriveInPieces) {
    std::string path = folder / "pipe";
    ASSERT_EQ(mkfifo(path.c_str(), 0600), 0);
    // Opening a pipe for writing blocks until someone opens it for reading, so the writer needs
    // its own thread.
    std::thread writer([&] {
        std::ofstream pipe(path);
        for (const char* piece : {"123", "45", "6789"}) {
            pipe << piece << std::flush;
            // The pauses make reads return fewer bytes than asked for. Taking a short read for the
            // end of the file would give the checksum of "123".
            usleep(20'000);
        }
    });
    EXPECT_EQ(CrcCalculator::GetCrc(path), 0xCBF43926u);
    writer.join();
}

TEST_F(FileDataTest, HashesTextsAndFiles) {
    EXPECT_EQ(HashUtils::GetHashDefaultEncoding("abc", HashAlgorithmType::MD5), "900150983cd24fb0d6963f7d28e17f72");
    // An unknown algorithm falls back to MD5, hence the same digest as above.
    EXPECT_EQ(HashUtils::GetHashUtf8Encoding("abc", static_cast<HashAlgorithmType>(9)),
              "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(HashUtils::GetHashUtf8Encoding("abc", HashAlgorithmType::SHA1),
              "a9993e364706816aba3e25717850c26c9cd0d89d");
    // The Unicode encoding is UTF-16 with the low byte first. The four UTF-8 bytes are U+1F600,
    // which becomes the pair D83D DE00 and so the bytes 3D D8 00 DE; a becomes 61 00.
    EXPECT_EQ(HashUtils::GetHashUnicodeEncoding("a\xF0\x9F\x98\x80", HashAlgorithmType::SHA256),
              HashUtils::HashToString(
                  HashUtils::GetHash(Bytes{'a', 0, 0x3D, 0xD8, 0x00, 0xDE}, HashAlgorithmType::SHA256), true, false));
    // The first flag chooses lower case, the second puts a space after every fourth byte. The
    // space comes even when nothing follows, so four bytes end in one.
    EXPECT_EQ(HashUtils::HashToString(Bytes{0, 0xAB, 1, 2, 3}, false, true), "00AB0102 03");
    EXPECT_EQ(HashUtils::HashToString(Bytes{0, 0xAB, 1, 2}, true, true), "00ab0102 ");

    fs::create_directories(folder / "hashes/sub");
    std::ofstream(folder / "hashes/a") << "same";
    std::ofstream(folder / "hashes/b") << "same";
    EXPECT_TRUE(HashUtils::CompareFilesByHash(folder / "hashes", "a", "b", HashAlgorithmType::SHA512));
    std::ofstream(folder / "hashes/b") << "other";
    EXPECT_FALSE(HashUtils::CompareFilesByHash(folder / "hashes", "a", "b", HashAlgorithmType::SHA512));
    EXPECT_FALSE(HashUtils::CompareFilesByHash(folder / "hashes", "a", "c", HashAlgorithmType::SHA512));
    EXPECT_FALSE(HashUtils::CompareFilesByHash(folder / "none", "a", "a", HashAlgorithmType::SHA512));
    auto digests = HashUtils::GetHashAllFilesInDirectory(folder / "hashes", HashAlgorithmType::SHA384);
    // The files a and b count, the folder sub doesn't. A SHA-384 digest has 384 / 8 = 48 bytes.
    ASSERT_EQ(digests->size(), 2u);
    EXPECT_EQ((*digests)[0]->size(), 48u);
    // The link points to itself, so a lookup through it fails with an error other than a plain
    // missing file; both cases must end in the same quiet failure.
    fs::create_symlink("round", folder / "round");  // nothing below it can be reached
    for (const char* unreachable : {"none", "round/none"}) {
        EXPECT_FALSE(HashUtils::GetHashAllFilesInDirectory(folder / unreachable, HashAlgorithmType::MD5));
        EXPECT_FALSE(HashUtils::CompareFilesByHash(folder / unreachable, "a", "a", HashAlgorithmType::MD5));
    }
}

// The expected texts come from other implementations of the same standards.
TEST(CryptoProvider, EnciphersByAKeyMadeOfThePassword) {
    AesCryptoProvider aes("secret");
    RijndaelCryptoProvider same("secret");
    AesCryptoProvider salted("secret", BytesOf("another salt"));
    std::string cipher = aes.GetEncryptedString("Hello, \xE2\x82\xAC!");
    EXPECT_EQ(cipher, "xx23DAXRBEejoogkr4wKgw==");
    EXPECT_EQ(same.GetDecryptedString(cipher), "Hello, \xE2\x82\xAC!");
    // The salt goes into the key, so one password with another salt gives another cipher text.
    EXPECT_NE(salted.GetEncryptedString("Hello, \xE2\x82\xAC!"), cipher);
    // AES works in blocks of 16 bytes; 15, 16 and 17 lie just below, on and above that edge, where
    // padding changes.
    for (size_t size : {1u, 15u, 16u, 17u, 1000u}) {
        Bytes data(size, 7);
        EXPECT_EQ(aes.DecryptBytes(aes.EncryptBytes(data)), data);
    }
    EXPECT_THROW(aes.EncryptString(""), std::invalid_argument);
    EXPECT_THROW(aes.DecryptBytes(Bytes{1, 2, 3}), std::runtime_error);
    EXPECT_THROW(aes.GetDecryptedString("no base64!"), std::runtime_error);
    EXPECT_THROW(AesCryptoProvider(""), std::invalid_argument);
    EXPECT_THROW(AesCryptoProvider("x", Bytes()), std::invalid_argument);
    Bytes salt = CryptoProviderBase::GetSalt(255);
    EXPECT_EQ(salt.size(), 255u);
    // A salt must hold no zero bytes; 255 random bytes would often contain one if zeros weren't
    // excluded.
    EXPECT_EQ(std::ranges::count(salt, 0), 0);
    EXPECT_EQ(MockCryptoProvider().GetDecryptedString("as it is"), "as it is");
}

TEST_F(FileDataTest, EnciphersPreferencesAndFiles) {
    for (const char* failure : {"clearBytes is null or empty", "/proc/self/mem", "no key for a file"}) {
        ExpectLogged(failure);
    }
    auto json = std::make_shared<LibraryJsonProvider>();
    auto aes = std::make_shared<AesCryptoProvider>("secret");
    EncryptedPrefsDataProvider prefs(json, aes);
    prefs.SetValue("number", 42);
    // A second provider with an equal password finds the value, because the same name always
    // enciphers to the same text. A random element in the cipher would make stored keys impossible
    // to find.
    EXPECT_TRUE(EncryptedPrefsDataProvider(json, std::make_shared<AesCryptoProvider>("secret")).HasKey("number"));
    EXPECT_EQ(prefs.GetValue("number", 0), 42);
    EXPECT_EQ(prefs.GetValue("other", 5), 5);
    // Both the name and the value are stored enciphered, so the plain name isn't there.
    EXPECT_FALSE(app->GetPreferences().Has("number"));
    EXPECT_EQ(app->GetPreferences().Text(aes->GetEncryptedString("number")), aes->GetEncryptedString("42"));

    EncryptedFileDataProvider files(json, aes, folder.Path(), "json");
    files.SetValue("list", std::vector<int>{1, 2});
    EXPECT_EQ(aes->DecryptString(ReadWholeFile(folder / "list.json")), "[1,2]");
    EXPECT_EQ(files.GetValue<std::vector<int>>("list"), (std::vector<int>{1, 2}));
    EXPECT_EQ(files.GetValue("", 3), 3);
    EXPECT_FALSE(files.HasKey(""));
    // The first path can be opened but fails on reading, the second can't be opened. Both give the
    // default, but just the first leaves a line in the log.
    for (const char* unreadable : {"/proc/self/mem", "/proc/none/x"}) {
        EXPECT_EQ(files.GetValueByFullPath(unreadable, 4), 4);
    }
    files.SetValue("", 1);
    EXPECT_EQ(logged.size(), 2u);  // the file that fails while it is read, and the write without a key
    logged.clear();
    WriteWholeFile(folder / "list.json", {});
    // A file that exists but is empty throws instead of giving a default, and logs nothing.
    EXPECT_THROW(files.GetValue<int>("list"), std::invalid_argument);
    EXPECT_TRUE(logged.empty());
    files.SetValue("list", std::string());
    EXPECT_EQ(logged.size(), 1u);

    app.reset();
    app = Make({.AssetsFolder = folder.Path()});
    // This folder lies inside the assets folder of the new application, where a value set leaves
    // nothing behind and raises no error.
    EncryptedFileDataProvider shipped(json, aes, folder / "sub", "");
    shipped.SetValue("x", 1);
    EXPECT_FALSE(shipped.HasKey("x"));
    EXPECT_THROW(EncryptedFileDataProvider(json, nullptr, folder.Path(), ""), std::invalid_argument);
    EXPECT_THROW(EncryptedPrefsDataProvider(nullptr, aes), std::invalid_argument);
}

}  // namespace
}  // namespace vellicor::core

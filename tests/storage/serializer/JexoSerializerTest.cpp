/*
 * Pins down the binary format: the exact bytes, what is tolerated in records of other versions,
 * and which errors end a read or a write. A container is a 19-byte header, a description of the
 * stored classes, the id of the record's class and then the bare field values. The reader matches
 * stored fields to its own by the places in the description, so tests can hand it descriptions
 * that differ from the class it fills. Most records here are strict and refuse null, while the
 * lenient ones at the end replace it and send a report.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>
#include <optional>

#include "storage/serializer/JexoSerializer.h"
#include "storage/serializer/SerializationFacade.h"
#include "tests/platform/BridgeTest.h"

namespace vellicor::storage {
namespace {

using testing::HasSubstr;

struct Mark {
    bool Set = false;
    static void Describe(auto& fields) {
        // Has no container id, as it is stored just within other classes.
        fields.template Class<Mark>(ClassId(8));
        fields("Set", &Mark::Set, At(1));
    }
};

struct Note {
    // The defaults are unlike the values stored in the tests, so a field that wasn't read can be
    // recognised.
    int Number = 5;
    std::string Text = "old";
    std::vector<Mark> Marks{Mark{}, Mark{}};
    static void Describe(auto& fields) {
        fields.template Class<Note>(ClassId(7), ContainerId(3));
        fields("Number", &Note::Number, At(1));
        fields("Text", &Note::Text, At(2));
        fields("Marks", &Note::Marks, At(4));
    }
};

// Fixed bytes catch a change of the format, which a round trip through the same code would let
// pass.
const Bytes NoteBytes = {1, 3,    0, 1,    0, 19, 0, 0, 0,    13, 0,    32, 0, 0, 0, 12, 0,   0,   0,   7, 3, 1, 0xCC,
                         2, 0xD0, 4, 0xD2, 8, 8,  1, 1, 0xC8, 7,  0x2C, 1,  0, 0, 3, 0,  'a', 'b', 'c', 1, 0, 1};

TEST(JexoSerializer, WritesDescribedFieldsByteForByte) {
    Note note{300, "abc", {Mark{true}}};
    EXPECT_EQ(JexoSerializer::Serialize(note), NoteBytes);

    std::shared_ptr<Note> read = JexoSerializer::Deserialize<Note>(NoteBytes);
    EXPECT_EQ(read->Number, 300);
    EXPECT_EQ(read->Text, "abc");
    ASSERT_EQ(read->Marks.size(), 1u);
    EXPECT_TRUE(read->Marks[0].Set);

    // The values alone, without header or class id: four bytes for the 7, two for the length of
    // the empty text and two for the count of marks.
    EXPECT_EQ(JexoSerializer::SerializeFields(Note{7, "", {}}), Bytes({7, 0, 0, 0, 0, 0, 0, 0}));
}

enum class Color : uint8_t { Red = 1, Blue = 200 };

struct Base {
    int64_t Long = 0;
    uint16_t Short = 0;
    static void Describe(auto& fields) {
        // Without ids of its own, since its fields are stored as part of a derived class.
        fields.template Class<Base>();
        fields("Long", &Base::Long, At(1));
        fields("Short", &Base::Short, At(2));
    }
};

// One of every kind of field.
struct Everything : Base {
    float Ratio = 0;
    Color Favourite = Color::Red;
    std::map<std::string, std::vector<std::string>> Names;
    std::map<Color, uint32_t> Amounts;
    std::map<int, Mark> Marks;
    std::vector<std::vector<uint8_t>> Chunks;
    std::shared_ptr<Mark> Main = std::make_shared<Mark>();
    std::optional<std::string> Nickname = "nobody";
    std::vector<std::shared_ptr<Mark>> Shared;
    int NotStored = 1;
    static void Describe(auto& fields) {
        // The derived fields keep clear of places 1 and 2, which Base uses, because both end up in
        // one description.
        fields.template Class<Everything, Base>(ClassId(20), ContainerId(9, 2));
        fields("Ratio", &Everything::Ratio, At(10));
        fields("Favourite", &Everything::Favourite, At(11));
        fields("Names", &Everything::Names, At(12));
        fields("Amounts", &Everything::Amounts, At(13));
        fields("Marks", &Everything::Marks, At(14));
        fields("Chunks", &Everything::Chunks, At(15), Array);
        fields("Main", &Everything::Main, At(0));
        fields("Nickname", &Everything::Nickname, At(17));
        fields("Shared", &Everything::Shared, At(255));
        // Without a place the field isn't stored, and it doesn't appear in the description checked
        // below.
        fields("NotStored", &Everything::NotStored);
    }
};

Everything Sample() {
    Everything value;
    // Needs more than 32 bits, as 65535 below needs all 16 and 4'000'000'000 the unsigned range,
    // so a wrong width or sign would show.
    value.Long = -5'000'000'000;
    value.Short = 65535;
    // Exact in binary, so the test may compare it for equality.
    value.Ratio = 0.25f;
    value.Favourite = Color::Blue;
    value.Names = {{"", {"keyless"}}, {"Zoë", {"a", "", "a longer name than fits in place"}}};
    value.Amounts = {{Color::Blue, 4'000'000'000}};
    value.Marks = {{-1, {true}}, {2, {false}}};
    value.Chunks = {{1, 2, 3}, {}, {255}};
    value.Main->Set = true;
    // A new record has "nobody" here, so nothing comes back as nothing only if its absence is
    // stored.
    value.Nickname.reset();
    value.Shared = {std::make_shared<Mark>(Mark{true})};
    return value;
}

TEST(JexoSerializer, KeepsEveryKindOfField) {
    Everything value = Sample();
    Bytes bytes = JexoSerializer::Serialize(value);
    std::shared_ptr<Everything> read = JexoSerializer::Deserialize<Everything>(bytes);
    EXPECT_EQ(read->Long, value.Long);
    EXPECT_EQ(read->Short, value.Short);
    EXPECT_EQ(read->Ratio, value.Ratio);
    EXPECT_EQ(read->Favourite, value.Favourite);
    EXPECT_EQ(read->Names, value.Names);
    EXPECT_EQ(read->Amounts, value.Amounts);
    EXPECT_TRUE(read->Marks.at(-1).Set && !read->Marks.at(2).Set);
    EXPECT_EQ(read->Chunks, value.Chunks);
    EXPECT_TRUE(read->Main->Set);
    EXPECT_EQ(read->Nickname, std::nullopt);
    EXPECT_TRUE(read->Shared.at(0)->Set);

    // Own fields first, then the inherited ones; the nested class once.
    Bytes description(bytes.begin() + 19, bytes.begin() + 19 + bytes[9]);
    // A class is its id, its number of fields and a place and type for each: 20 is followed by 11,
    // for nine own fields and two inherited ones.
    EXPECT_EQ(description,
              Bytes({20, 11,  10,  213, 11, 201, 12, 211, 208, 210, 208, 13, 211, 201, 205, 14, 211, 204, 8,
                     15, 209, 209, 201, 0,  8,   17, 208, 255, 210, 8,   1,  206, 2,   203, 8,  1,   1,   200}));
    // The second argument of ContainerId goes into the header.
    EXPECT_EQ(bytes[3], 2);
}

struct NewNote {  // what became of Note
    std::string Added = "added";
    std::vector<Mark> Marks;
    static void Describe(auto& fields) {
        // The ids are those of Note, so either class can read the other's records. Fields pair up
        // by place: Marks is 4 in both, and 9 is unknown to Note.
        fields.template Class<NewNote>(ClassId(7), ContainerId(3));
        fields("Marks", &NewNote::Marks, At(4));
        fields("Added", &NewNote::Added, At(9));
    }
};

struct OldEverything {
    uint16_t Short = 0;
    static void Describe(auto& fields) {
        fields.template Class<OldEverything>(ClassId(20), ContainerId(9));
        // In Everything this field is inherited, here it is the class's own. The stored
        // description makes no difference between the two.
        fields("Short", &OldEverything::Short, At(2));
    }
};

TEST(JexoSerializer, ReadsRecordsOfOtherVersions) {
    std::shared_ptr<NewNote> newer = JexoSerializer::Deserialize<NewNote>(NoteBytes);
    // Place 9 isn't in the stored record, so the field keeps the value of a new object.
    EXPECT_EQ(newer->Added, "added");
    EXPECT_TRUE(newer->Marks.at(0).Set);

    std::shared_ptr<Note> older = JexoSerializer::Deserialize<Note>(JexoSerializer::Serialize(*newer));
    EXPECT_EQ(older->Number, 5);
    EXPECT_EQ(older->Text, "old");
    // The stored list replaces the two default marks and isn't appended to them.
    EXPECT_EQ(older->Marks.size(), 1u);

    EXPECT_EQ(JexoSerializer::Deserialize<OldEverything>(JexoSerializer::Serialize(Sample()))->Short, 65535);

    Bytes changedHeader = NoteBytes;
    // The reader doesn't depend on these header bytes, nor on anything behind the content. The
    // version in byte 0 is another matter, and a later test changes it.
    for (int i : {1, 3, 5, 11, 15}) changedHeader[i] ^= 0xFF;
    changedHeader.push_back(99);
    EXPECT_EQ(JexoSerializer::Deserialize<Note>(changedHeader)->Text, "abc");
}

// A container of Note, or of its field values alone, with a description of one's own.
Bytes Container(const Bytes& description, const Bytes& content) {
    // The header stays zero but for the version and the length of the description, which is all
    // that these reads need.
    Bytes bytes(19);
    bytes[0] = 1;
    // Low byte first: a description of 3000 bytes gives 184 here and 11 in the next byte, as 11 *
    // 256 + 184 = 3000.
    bytes[9] = static_cast<uint8_t>(description.size());
    bytes[10] = static_cast<uint8_t>(description.size() >> 8);
    bytes.insert(bytes.end(), description.begin(), description.end());
    // The class id of Note, which the reader compares before it reads the values.
    bytes.push_back(7);
    bytes.insert(bytes.end(), content.begin(), content.end());
    return bytes;
}

TEST(JexoSerializer, FollowsTheStoredDescription) {
    // In the first case the description puts place 2 before place 1, so the content starts with
    // the text, length 1 and 'x', and the number 9 follows.
    auto read = [](const Bytes& description, const Bytes& content) {
        return JexoSerializer::Deserialize<Note>(Container(description, content));
    };
    // Fields in another order, after another class.
    EXPECT_EQ(read({8, 1, 1, 200, 7, 2, 2, 208, 1, 204}, {1, 0, 'x', 9, 0, 0, 0})->Number, 9);
    // A list stored as an array; a bool is true for 1 only.
    EXPECT_FALSE(read({7, 1, 4, 209, 8, 8, 1, 1, 200}, {1, 0, 2})->Marks.at(0).Set);
    // Count 0 takes away what a new record holds.
    EXPECT_TRUE(read({7, 2, 2, 208, 4, 210, 8}, {0, 0, 0, 0})->Marks.empty());
    // Unknown fields of a reserved, an undefined and a nested type before a known one.
    EXPECT_EQ(read({7, 5, 30, 212, 31, 230, 32, 211, 202, 8, 33, 209, 209, 201, 1, 204, 8, 1, 1, 208},
                   {0, 0, 1, 0, 5, 5, 1, 0, 'k', 2, 0, 1, 0, 9, 0, 0, 6, 0, 0, 0})
                  ->Number,
              6);
    // A cut inside a last value that nobody reads.
    EXPECT_EQ(read({7, 2, 1, 204, 30, 208}, {6, 0, 0, 0, 200, 0, 'x'})->Number, 6);
    // Text that isn't UTF-8.
    EXPECT_EQ(read({7, 1, 2, 208}, {7, 0, 'a', 0xFF, 0xE2, 0x82, 'b', 0xC3, 0xA9})->Text, "a\uFFFD\uFFFDb\u00E9");
}

TEST(JexoSerializer, RefusesWhatItCannotRead) {
    struct Case {
        Bytes container;
        // Part of the message is enough, as it may carry more around it.
        std::string error;
    };
    Bytes otherVersion = NoteBytes, cut = NoteBytes;
    otherVersion[0] = 2;
    cut.pop_back();
    // Each class from 6 down to 1 has 255 fields of the class below it, and class 0 has none. One
    // object of class 6 thus stands for 255^6, about 2.7 * 10^14, empty objects that take up no
    // content, so the length of the content can't bound the work.
    Bytes wide{6, 255};  // a class without content within a class, 255 times each
    for (uint8_t id = 6; id > 0; --id) {
        if (id < 6) wide.insert(wide.end(), {id, 255});
        for (int i = 0; i < 255; ++i) wide.insert(wide.end(), {30, static_cast<uint8_t>(id - 1)});
    }
    // Ends class 0 with no fields and gives Note an unknown field of class 6, which the reader has
    // to pass over.
    wide.insert(wide.end(), {0, 0, 7, 1, 30, 6});
    Bytes deep{7, 1, 30};
    // After the first three bytes come 2997 arrays within each other, so that reading the type
    // itself goes too deep.
    deep.resize(3000, 209);
    for (const Case& bad : {
             Case{{}, "ends too early"},
             Case{cut, "ends too early"},
             Case{otherVersion, "[Serializer] Required version not equal to supported. required 2"},
             Case{JexoSerializer::Serialize(Sample()),
                  "NoteGeneratedContainer. DeserializeContent. wrong marker. has: 20, wait: 7"},
             Case{Container({9, 0}, {}), "[Serializer] Can't find deserialization description for type 'Note'"},
             Case{Container({7, 1, 4, 210, 8}, {1, 0, 1}), "description for type 'Mark'"},
             Case{Container({7, 1, 30, 12}, {1}),
                  "JexoSerializer.SkipCustomTypeItemV2 Try skip unknown type with id: '12'"},
             Case{Container({7, 1, 30, 7}, {1}), "Too deep nesting"},
             Case{Container({7, 1, 30, 210, 7}, Bytes(400, 1)), "Too deep nesting"},
             Case{Container(deep, {}), "Too deep nesting"},
             Case{Container(wide, {1}), "describes more than it holds"},
             Case{Container({7, 1, 4, 210, 8, 8, 0}, {255, 255}), "describes more than it holds"},
         }) {
        // Starts with an object, to show that a failed read resets the pointer and doesn't leave
        // an old or half-filled record.
        std::shared_ptr<Note> note = std::make_shared<Note>();
        std::string error;
        EXPECT_FALSE(JexoSerializer::TryDeserialize(bad.container, note, &error));
        EXPECT_THAT(error, HasSubstr(bad.error));
        EXPECT_EQ(note, nullptr);
    }
    Bytes twice = JexoSerializer::Serialize(Everything{});
    // Two equal keys in Amounts, which follows the empty Names.
    Bytes values{2, 0, 1, 1, 0, 0, 0, 1, 1, 0, 0, 0};
    // Finds the count of Amounts: 19 bytes of header, the description and 1 byte of class id, then
    // 4 for Ratio, 1 for Favourite and 2 for the count of Names.
    size_t amounts = 20 + twice[9] + 4 + 1 + 2;
    // Replaces the count 0 by a count of 2 and two entries of five bytes with the same key, 12
    // bytes in all.
    twice.erase(twice.begin() + amounts, twice.begin() + amounts + 2);
    twice.insert(twice.begin() + amounts, values.begin(), values.end());
    std::shared_ptr<Everything> read;
    std::string error;
    EXPECT_FALSE(JexoSerializer::TryDeserialize(twice, read, &error));
    EXPECT_THAT(error, HasSubstr("same key twice"));
}

TEST(JexoSerializer, RefusesWhatItCannotWrite) {
    Everything value;
    Bytes bytes{1};
    std::string error;
    // A failure must also empty the bytes, so that nobody stores half a record.
    auto fails = [&] { return !JexoSerializer::TrySerialize(value, bytes, &error) && bytes.empty(); };

    value.Main = nullptr;
    EXPECT_TRUE(fails());
    EXPECT_EQ(error, "[Serializer] Try serialize null object of type 'Mark'");
    value = {};
    // A null within a list is refused like a null field.
    value.Shared = {nullptr};
    EXPECT_TRUE(fails());
    EXPECT_FALSE(JexoSerializer::TrySerialize(std::shared_ptr<Note>(), bytes, &error));
    EXPECT_EQ(error, "[Serializer] Try serialize null object of type 'Note'");

    value = {};
    // Lengths up to 65535 are accepted, the most that two bytes can tell. One more has to be an
    // error, as it would wrap to 0.
    value.Nickname = std::string(65535, 'x');
    value.Chunks = {Bytes(65535)};
    EXPECT_FALSE(fails());
    *value.Nickname += 'x';
    EXPECT_TRUE(fails());
    EXPECT_EQ(error, "Try serialize too long string. length (bytes): 65536. limit: 65535");
    value = {};
    value.Chunks = {Bytes(65536)};
    EXPECT_TRUE(fails());
    EXPECT_EQ(error, "Try serialize too long byte[]. length: 65536. limit: 65535");
    // Each chunk is empty, so it is the number of chunks that goes over the limit.
    value.Chunks = std::vector<Bytes>(65536);
    EXPECT_TRUE(fails());
    EXPECT_EQ(error, "Try serialize too long array. length: 65536. limit: 65535");
    value = {};
    // Access by key creates the entries 0 to 65535, which is one too many; without key 0 the rest
    // fits.
    for (int i = 0; i < 65536; ++i) value.Marks[i];
    EXPECT_TRUE(fails());
    EXPECT_EQ(error, "Try serialize too long dictionary. length: 65536. limit: 65535");
    value.Marks.erase(0);
    EXPECT_FALSE(fails());
    // The new elements are null, but the error is about the length, so that is checked before the
    // elements.
    value.Shared.resize(65536);
    EXPECT_TRUE(fails());
    EXPECT_EQ(error, "Try serialize too long list. length: 65536. limit: 65535");
}

TEST(JexoSerializer, FacadeKnowsItsRecordsOnly) {
    SerializationFacade facade = SerializationFacade::Of<Note>("NotesFacade");
    Bytes bytes;
    std::string error;
    std::shared_ptr<Note> note;
    EXPECT_TRUE(facade.TrySerialize(Note{}, bytes, &error));
    EXPECT_TRUE(facade.TryDeserialize(bytes, note, &error));
    EXPECT_EQ(note->Number, 5);
    // The facade goes by its list of types: Everything can be serialized as such, but wasn't named
    // in Of().
    EXPECT_FALSE(facade.TrySerialize(Everything{}, bytes, &error));
    EXPECT_EQ(error, "Type 'Everything' is not supported by 'NotesFacade' facade");
    std::shared_ptr<Everything> other;
    // The bytes are a valid Note, and are refused because of the type asked for.
    EXPECT_FALSE(facade.TryDeserialize(NoteBytes, other, &error));
    EXPECT_EQ(facade.SupportedTypes().size(), 1u);
}

struct CacheEntry {
    std::string Path = "none";
    static void Describe(auto& fields) {
        fields.template Class<CacheEntry>(ClassId(2), ContainerId(2), Lenient);
        fields("Path", &CacheEntry::Path, At(1));
    }
};

struct CacheIndex {
    // Null in a new index, which a strict class would refuse to write.
    std::shared_ptr<CacheEntry> First;
    static void Describe(auto& fields) {
        fields.template Class<CacheIndex>(ClassId(1), ContainerId(1), Lenient);
        fields("First", &CacheIndex::First, At(1));
    }
};

// A fixture with a native side is needed here, because lenient records send reports.
struct LenientRecords : platform::BridgeTest {};

TEST_F(LenientRecords, MakeDoAndReport) {
    Bytes bytes = JexoSerializer::Serialize(CacheIndex{});
    platform::Calls reports = Native->TakeCalls();
    ASSERT_EQ(reports.size(), 2u);  // when sized and when written
    EXPECT_THAT(reports[0], HasSubstr(R"("module":"serializer","version":"1.4.0","source":"[JexoSerializer] NullRef )"
                                      R"(type: CacheEntry","reason":"serialize_error","message":")"));
    // The null entry was written as a new CacheEntry, so it comes back with the default path and
    // not as null.
    EXPECT_EQ(JexoSerializer::Deserialize<CacheIndex>(bytes)->First->Path, "none");

    std::shared_ptr<CacheIndex> index;
    EXPECT_TRUE(JexoSerializer::TrySerialize(index, bytes));
    // A null index is replaced by a new one, whose entry is null in turn: two objects, each
    // reported when sized and when written.
    EXPECT_EQ(Native->TakeCalls().size(), 4u);  // the index and its entry
    // Version 1, a description of length 0 and the class id 1, so the class asked for isn't
    // described.
    Bytes undescribed = {1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1};
    // For a strict record a missing description is an error. Here it counts as success with null
    // and without a report, so the caller has to check the pointer.
    EXPECT_TRUE(JexoSerializer::TryDeserialize(undescribed, index));
    EXPECT_EQ(index, nullptr);
    EXPECT_TRUE(Native->TakeCalls().empty());
    // Being lenient doesn't extend to the version. The single byte also shows that the version is
    // checked before the rest of the header is needed.
    EXPECT_FALSE(JexoSerializer::TryDeserialize(Bytes{2}, index));
    EXPECT_THAT(Native->TakeCalls().at(0),
                HasSubstr(R"("source":"[JexoSerializer] Exception:","reason":"serialize_error","object":"[Serializer] )"
                          R"(Required version not equal to supported. required 2","message":")"));
}

}  // namespace
}  // namespace vellicor::storage

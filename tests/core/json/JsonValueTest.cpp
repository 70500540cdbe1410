/*
 * Turns C++ objects into JSON and back, and works on documents without a type. Pet, Home and Farm
 * list their fields in Describe, which both ToJson and FromJson follow, so one declaration fixes
 * the order, the names and what stays hidden. The later tests cover conversion of single values,
 * error messages, damaged input, merging and editing.
 */
#include <gtest/gtest.h>

#include <limits>
#include <map>

#include "core/json/JsonValue.h"
#include "engine/DateTime.h"

namespace vellicor::core {
namespace {

// The values leave a gap so that a number differs from a position: as a field Wild is written as
// 4, as a map key by its name.
enum class Mood : uint8_t { Calm = 1, Wild = 4 };

struct Pet {
    std::string Name = "none";
    Mood State = Mood::Calm;
    static void Describe(auto& fields) {
        fields.template Class<Pet>();
        fields("Name", &Pet::Name, Public);
        fields("State", &Pet::State, Public);
    }
};

struct Home {
    int Door = 1;
    std::string Secret = "kept";
    static void Describe(auto& fields) {
        fields.template Class<Home>();
        fields("Door", &Home::Door, Public);
        // Without Public the field is neither written nor read, so the base keeps a value that
        // must survive a document naming it.
        fields("Secret", &Home::Secret);
    }
};

struct Farm : Home {
    float Size = 0.1f;
    // A double holds only 53 bits exactly, so this value would lose digits if it were read through
    // one.
    uint64_t Hash = std::numeric_limits<uint64_t>::max();
    std::vector<Pet> Pets;
    std::map<int, std::string> Rooms;
    std::map<Mood, int> Moods;
    std::shared_ptr<Pet> Guard;
    std::optional<bool> IsOpen;
    DateTime Built;
    JsonValue Extra;
    static void Describe(auto& fields) {
        fields.template Class<Farm, Home>();
        fields("Size", &Farm::Size, Public);
        fields("Hash", &Farm::Hash, Public);
        fields("Pets", &Farm::Pets, Public);
        fields("Rooms", &Farm::Rooms, Public);
        fields("Moods", &Farm::Moods, Public);
        fields("Guard", &Farm::Guard, Public);
        fields("IsOpen", &Farm::IsOpen, Public);
        fields("Built", &Farm::Built, Public);
        fields("Extra", &Farm::Extra, Public);
    }
};

TEST(Json, WritesPublicFieldsOfTheBaseFirstAndReadsThemBack) {
    Farm farm;
    // The second pet is left at its defaults and is still written in full.
    farm.Pets = {{"R\"ex\n", Mood::Wild}, {}};
    farm.Rooms = {{3, "hay"}};
    farm.Moods = {{Mood::Wild, 2}};
    farm.Guard = std::make_shared<Pet>();
    farm.Built = DateTime(2024, 7, 3);
    farm.Extra = JsonValue::Parse("[1,{}]");
    std::string text = ToJson(farm);
    EXPECT_EQ(text,
              R"({"Door":1,"Size":0.1,"Hash":18446744073709551615,"Pets":[{"Name":"R\"ex\n","State":4},)"
              R"({"Name":"none","State":1}],"Rooms":{"3":"hay"},"Moods":{"Wild":2},"Guard":{"Name":"none","State":1},)"
              R"("IsOpen":null,"Built":"2024-07-03T00:00:00.0000000","Extra":[1,{}]})");
    // Comparing the texts covers all the public fields without an equality operator for Farm.
    EXPECT_EQ(ToJson(FromJson<Farm>(text)), text);
}

TEST(Json, KeepsFieldsWithoutAKeyAndIgnoresKeysWithoutAField) {
    // Names are matched by case unless AnyCase is passed, so "door" does not reach Door. The null
    // leaves Guard empty, and a pet without a Name keeps its default.
    Farm farm = FromJson<Farm>(R"({"door":9,"Secret":"told","Pets":[{"State":"wild"}],"Unknown":[[]],"Guard":null})");
    EXPECT_EQ(farm.Door, 1);
    EXPECT_EQ(farm.Secret, "kept");
    EXPECT_EQ(farm.Size, 0.1f);
    EXPECT_EQ(farm.Pets.at(0).Name, "none");
    EXPECT_EQ(farm.Pets.at(0).State, Mood::Wild);
    EXPECT_EQ(FromJson<Farm>(R"({"door":9})", JsonNames::AnyCase).Door, 9);
}

TEST(Json, ConvertsScalarsAndRefusesTheRest) {
    // Only the type of wanted matters; its value is ignored. The result is written back as JSON so
    // that all types can be compared as text.
    auto read = [](const char* text, auto wanted) -> std::string {
        try {
            return ToJson(FromJson<decltype(wanted)>(text));
        } catch (const JsonError&) {
            return "error";
        }
    };
    // A number loses its fraction, while the same kind of fraction inside a string is refused
    // below.
    EXPECT_EQ(read("2.5", 0), "2");
    EXPECT_EQ(read("\" +7 \"", 0), "7");
    EXPECT_EQ(read("true", 0), "1");
    // 3000000000 is above the largest int, 2147483647.
    for (const char* text : {"3000000000", "\"1.5\"", "null", "[]", "{}", "\"\"", "1e300"}) {
        EXPECT_EQ(read(text, 0), "error") << text;
    }
    EXPECT_EQ(read("-1", uint8_t()), "error");
    // Blanks and case are ignored in a string meant for a bool, but only words count there: "1" is
    // refused although the number 0.0 is accepted.
    EXPECT_EQ(read("\" TRUE\"", false), "true");
    EXPECT_EQ(read("0.0", true), "false");
    EXPECT_EQ(read("\"1\"", false), "error");
    EXPECT_EQ(read("1.5", std::string()), "\"1.5\"");
    EXPECT_EQ(read("null", std::string()), "\"\"");
    EXPECT_EQ(read("[]", std::string()), "error");
    EXPECT_EQ(read("\"purple\"", Mood::Calm), "error");
    // JSON has no number for infinity, so it travels as a string and must be read back from one.
    EXPECT_EQ(ToJson(FromJson<double>(ToJson(-std::numeric_limits<double>::infinity()))), "\"-Infinity\"");
}

TEST(Json, TellsWhereADocumentDoesNotFit) {
    try {
        FromJson<Farm>(R"({"Pets":[{},{"Name":{}}]})");
        FAIL();
    } catch (const JsonError& error) {
        // The path names list elements by their index from zero, so 1 is the second pet.
        EXPECT_STREQ(error.what(), "in Pets.1.Name: {} is no text");
    }
}

TEST(Json, TellsOfLongValuesByTheirFirstCharacters) {
    std::string letters;
    // Each letter takes two bytes, so the 72 bytes kept in the message are 36 whole letters and
    // none is cut in half.
    for (int i = 0; i < 50; ++i) letters += "ж";
    try {
        FromJson<int>("\"" + letters + "\"");
        FAIL();
    } catch (const JsonError& error) {
        EXPECT_EQ(error.what(), "\"" + letters.substr(0, 72) + "... is no whole number");
    }
}

TEST(Json, RefusesDamagedTexts) {
    // The million brackets stand for endless nesting, which must end in a refusal and not in an
    // exhausted stack.
    for (const std::string& text : {std::string("{\"a\":1"), std::string(), std::string("{} x"), std::string("[1,]"),
                                    std::string("\"\xff\""), std::string(1'000'000, '[')}) {
        EXPECT_FALSE(JsonValue::TryParse(text)) << text.substr(0, 20);
    }
    // Parsing refuses a byte that is not UTF-8, so ToText has to replace it for its own output to
    // be readable.
    EXPECT_EQ(JsonValue::Parse(JsonValue("\xff!").ToText()).To<std::string>(), "\xEF\xBF\xBD!");
}

TEST(Json, MergesDocuments) {
    JsonValue defaults = JsonValue::Parse(R"({"a":1,"list":[1,2],"deep":{"x":1,"y":2},"b":5})");
    // Lists are united: 2.0 equals the 2 already there and only 3 is added. Objects are merged key
    // by key, the null leaves b at 5, and the list [0] replaces the number 2 because the kinds
    // differ.
    defaults.Merge(JsonValue::Parse(R"({"list":[2.0,3],"b":null,"deep":{"y":[0]},"new":true})"));
    EXPECT_EQ(defaults.ToText(), R"({"a":1,"list":[1,2,3],"deep":{"x":1,"y":[0]},"b":5,"new":true})");
}

TEST(Json, EditsDocuments) {
    JsonValue document;
    // Writing through a missing key creates the objects on the way; reading through a const
    // document further down creates nothing.
    document["b"]["c"] = 1;
    document["list"].Add("x");
    // A null still occupies its key, which is why Remove finds something.
    document["gone"] = nullptr;
    EXPECT_TRUE(document.Remove("gone"));
    EXPECT_EQ(document.ToText(true), "{\n  \"b\": {\n    \"c\": 1\n  },\n  \"list\": [\n    \"x\"\n  ]\n}");
    EXPECT_TRUE(std::as_const(document)["missing"]["deeper"].IsNone());
    // Equality ignores the order of keys and the difference between 1 and 1.0.
    EXPECT_EQ(document, JsonValue::Parse(R"({"list":["x"],"b":{"c":1.0}})"));
}

}  // namespace
}  // namespace vellicor::core

/*
 * Writes small event sources into a player's data folder, packs them and checks the calendar and
 * the bundles that come out. The fixture holds one sound event, rose; a test may give events
 * banners with AddBanner and then calls Pack, which writes tulip and the slots and returns the
 * packed calendar. Served is the shared store: the packer finds the ready bundles there and puts
 * the calendar into it, so banners have to be added before Pack.
 */
#include <gmock/gmock.h>

#include "core/data/CrcCalculator.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/ComponentRegistry.h"
#include "engine/assets/Packed.h"
#include "levels/catalogue/OrvilRecords.h"
#include "presentation/localization/LocalizationData.h"
#include "presentation/localization/LocalizationTextFiles.h"
#include "services/EventsCalendar.h"
#include "storage/serializer/JexoSerializer.h"
#include "tests/support/Player.h"
#include "tools/packages/Events.h"

namespace vellicor::tools {
namespace {

namespace fs = std::filesystem;
using testing::HasSubstr;

struct EventsPackerTest : testing::Test {
    tests::Player Device{{.Scale = 0.1f}};
    const fs::path Root = Device.DataFolder();
    // Context is made from Root and Root from Device, so these fields must stay in this order.
    const BundleContext Context{Root / "sources", Root / "parts", Root / "Languages.xml"};
    // Rose's award names the picture cup, whose thumbnail is entered here without any bytes.
    ServedFiles Served = {{"events/rose/levels", {1, 2, 3}}, {"awards/events/rose/cup/thumbnail.bundle", {}}};

    EventsPackerTest() {
        Write("Languages.xml", R"(<Any><files><item languageCode="en"/><item languageCode="de"/></files></Any>)");
        Write("sources/events/rose/event.json", R"({"Type": 111, "Awards": [{"Id": 1001000, "Picture": "cup"}]})");
    }

    void Write(const std::string& path, std::string_view text) {
        fs::create_directories((Root / path).parent_path());
        WriteWholeFile(Root / path, BytesOf(text));
    }

    // Gives an event a banner bundle with these sprites on one page, and these texts.
    void AddBanner(const std::string& event, const std::vector<std::string>& sprites, const std::string& texts) {
        const std::string folder = "events/" + event + "/banner.bundle";
        BundleWriter pictures;
        // The page's bytes are the event's name, so a test can tell from a sprite's page which
        // event it came from.
        pictures.Add("Texture", "page", "page", event);
        for (const std::string& name : sprites)
            pictures.Add("Sprite", name, name, PackedSprite{.Texture = "page", .Size = {1, 1}}.Write());
        Write("parts/" + folder + "/pictures", pictures.Finish());
        Write("parts/" + folder + "/data", BundleWriter().Finish());
        Write("sources/" + folder + "/art/any.svg", "");
        Write("sources/" + folder + "/texts/Texts/all.json", texts);
        Served[folder] = MergeBundle({folder}, Context);
    }

    services::EventsCalendar Pack(const std::string& tulip, const std::string& slots = "") {
        Write("sources/events/tulip/event.json", tulip);
        Write("sources/events/calendar.json", "{\"Slots\": [\n" + slots + "]}");
        PackEvents(Context, {}, Served);
        return *storage::JexoSerializer::Deserialize<services::EventsCalendar>(Served.at("events/calendar"));
    }
};

TEST_F(EventsPackerTest, AnEventTakesWhatItLacksFromItsBase) {
    // Both events have a flower and a title, so tulip's must win; only rose has the pot and the
    // text for "go", which tulip must take over.
    AddBanner("rose", {"flower", "pot"},
              R"({"title": {"en": "Rose", "de": "Rose"}, "go": {"en": "Go", "de": "\"Los\"\n<&"}})");
    AddBanner("tulip", {"flower"}, R"({"title": {"en": "Tulip", "de": "Tulpe"}})");
    const services::CalendarEvent tulip =
        *Pack(R"({"Type": 111, "Base": "rose", "Conditions": {"Levels": 8, "77": 1}, "Specific": {"text": "x"}})")
             .Find("tulip");
    // The name Levels becomes condition 3, while a number in quotes is taken as it stands.
    EXPECT_EQ(tulip.Conditions, (events::EventConditions{{3, 8}, {77, 1}}));
    EXPECT_EQ(TextOf(tulip.Specific), "x");
    ASSERT_EQ(tulip.Packages.size(), 2u);
    // Tulip has no levels of its own, so its second package is rose's, under rose's path.
    EXPECT_EQ(tulip.Packages[1].Url, "events/rose/levels");
    const storage::Bytes& banner = Served.at(tulip.Packages[0].Url);
    // The checksum must be that of the banner as it is served after rose's pictures and texts were
    // merged in.
    EXPECT_EQ(tulip.Packages[0].Crc, CrcCalculator::GetCrc(banner));

    const auto file = BundleFile::Read(std::string(TextOf(banner)), "banner");
    const auto bytesOf = [&](const std::string& name) { return file->Bytes(file->Named(name).at(0)); };
    // Both events call their page "page", so the merge has to keep the two apart: each sprite must
    // name the one that came with it.
    EXPECT_EQ(bytesOf(PackedSprite::Read(bytesOf("flower")).Texture), "tulip");
    EXPECT_EQ(bytesOf(PackedSprite::Read(bytesOf("pot")).Texture), "rose");

    App().GetAssets().Registry().Add<presentation::LocalizationTextFiles>();
    const auto texts = App()
                           .GetAssets()
                           .OpenBytes(std::string(TextOf(banner)), "banner")
                           ->Get<presentation::LocalizationTextFiles>("Texts");
    // German is at 1, as the second language in Languages.xml.
    auto german = texts->Files().at(1)->CreateData()->LocalizationDictionary;
    EXPECT_EQ(german["title"], "Tulpe");
    // The quotes, the line break and the signs that XML reserves must come through unchanged.
    EXPECT_EQ(german["go"], "\"Los\"\n<&");
}

TEST_F(EventsPackerTest, AnEventsOwnPicturesBecomeACatalogueWithTheirChecksums) {
    Write("pictures.json", R"({"servers": ["http://content.localhost/levels/"], "levels": [{"id": 501}]})");
    // The listing is named without a folder and is found beside this path. The test writes nothing
    // at the path itself, as the recipe is passed as text.
    const RecipeContext context{Root / "levels.pack.json", tests::Player::BuiltAssets()};
    const auto catalogue = storage::JexoSerializer::Deserialize<levels::OrvilRegularCatalogServerData>(
        PackRecipe(Json::Parse(R"({"catalogue": "pictures.json"})", context.Place), context));
    // The listing names no checksum, so this one must have been taken from the built level.
    EXPECT_EQ(catalogue->OrvilContentLevels->Levels.at(0).CrcCollection.at(0),
              CrcCalculator::GetCrc(tests::Player::BuiltAssets() / "levels/0/501/level.bundle"));
}

TEST_F(EventsPackerTest, AMistakeNamesItsFileAndLine) {
    // Rose and tulip share the type 111, so they can collide by type as well as by day. In the
    // cases below a slot that names neither week nor day meets this one.
    const std::string good = R"({"Type": 111})", monday = R"({"Week": 1, "Day": "Monday", "Events": ["rose"]},)";
    // A case is tulip's event, the calendar's slots and a part of the message. The first seven
    // spoil the event; the others leave it good and spoil the slots.
    const struct {
        std::string Event, Slots, Mistake;
    } cases[] = {
        {R"({"Days": 7})", "", "tulip/event.json:1: expected a Type"},
        {"{\"Type\": 111,\n\"Dys\": 7}", "", "tulip/event.json:2: 'Dys' has no meaning"},
        {R"({"Type": 111, "Base": "lily"})", "", "no event is called 'lily'"},
        {R"({"Type": 111, "Conditions": {"Level": 8}})", "", "'Level' is no condition"},
        {R"({"Type": 111, "Awards": [{"Id": 5, "Picture": "cup"}]})", "", "a whole thousand"},
        {R"({"Type": 111, "Awards": [{"Id": 1002000, "Picture": "mug"}]})", "", "no events/tulip/mug.award.svg"},
        {R"({"Type": 111, "Awards": [{"Id": 1001000, "Picture": "cup"}]})", "", "1001000 belongs to rose"},
        {good, R"({"Week": 5, "Events": ["rose"]})", "calendar.json:2: expected a Week"},
        {good, R"({"Events": ["lily"]})", "no event is called 'lily'"},
        {good, monday + "\n" + R"({"Events": ["tulip"]})", "calendar.json:3: that day is taken"},
        {good, monday + R"({"Day": "Thursday", "Events": ["tulip"]})", "an event of this type already"},
    };
    // Merely naming the key makes an empty entry. It gives tulip a picture called cup, so that the
    // cases with that picture fail for their ids and not for a missing file.
    Served["awards/events/tulip/cup/thumbnail.bundle"];
    for (const auto& each : cases) {
        EXPECT_THAT([&] { Pack(each.Event, each.Slots); }, testing::ThrowsMessage<Mistake>(HasSubstr(each.Mistake)));
    }
}

}  // namespace
}  // namespace vellicor::tools

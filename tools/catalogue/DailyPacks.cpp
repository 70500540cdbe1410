/*
 * Builds the twelve monthly packs of the daily challenge from one catalogue of pictures.
 * PackDailyChallenge gets the orders from OrdersOfTheYear, has PackOfMonth turn each into bytes,
 * writes them to a file, and collects the entries that describe it for the settings in the bundle.
 * The random generator keeps its default seed, so the same list of pictures gives the same twelve
 * orders in each build.
 */
#include "tools/catalogue/DailyPacks.h"

#include <fmt/format.h>

#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <random>
#include <span>

#include "core/data/CrcCalculator.h"
#include "engine/DateTime.h"
#include "engine/Files.h"
#include "levels/catalogue/PackCatalog.h"
#include "net/kiv/KivWriter.h"
#include "services/DailyContent.h"
#include "storage/serializer/JexoSerializer.h"
#include "tools/assets/Document.h"

namespace vellicor::tools {

namespace {

namespace content = services::daily_content;
using Days = std::vector<levels::OrvilLevel>;

constexpr size_t LongestMonth = 31, ShortestMonth = 28;
constexpr size_t RestDays = 5;     // a picture never comes again within so many days
constexpr int BuiltInYear = 2000;  // any year before the game will do, since the packs repeat

// std::shuffle differs between libraries, and a day's picture must never change under a player's saved pieces.
void ShuffleDays(Days& days, std::mt19937& chance) {
    // Swaps the last open place with a random one up to and including it, then leaves it fixed.
    // The C++ standard lays down the numbers of mt19937, so they don't depend on the library.
    for (size_t left = days.size(); left > 1; --left) std::swap(days[left - 1], days[chance() % left]);
}

// A month has 28 to 31 days, so its last five may be any of days 24 to 31. All eight are compared
// with the first five of the next month.
bool RepeatsTooSoon(const Days& month, const Days& nextMonth) {
    const auto end = std::span(month).first(LongestMonth).subspan(ShortestMonth - RestDays);
    const auto beginning = std::span(nextMonth).first(RestDays);
    constexpr auto Id = &levels::OrvilLevel::LevelId;
    return std::ranges::find_first_of(end, beginning, {}, Id, Id) != end.end();
}

std::vector<Days> OrdersOfTheYear(Days days) {
    std::mt19937 chance;
    std::vector<Days> months;
    while (months.size() < 12) {
        ShuffleDays(days, chance);
        // A refused order is shuffled further in the next round, until one fits.
        if (!months.empty() && RepeatsTooSoon(months.back(), days)) continue;
        // The twelfth month must also fit before the first, since the packs repeat.
        if (months.size() == 11 && RepeatsTooSoon(days, months.front())) continue;
        months.push_back(days);
    }
    return months;
}

// A device replaces its copy of a pack only by a later one. Two builds of the same sources agree on the date if they are
// told it, as tools/build does.
std::time_t DateOfSources() {
    const char* date = std::getenv("SOURCE_DATE_EPOCH");
    return date ? std::atoll(date) : std::time(nullptr);
}

// The catalogue is a copy, but its levels are held by a shared pointer. A new list is put in its
// place, so the caller's pictures stay as they are for the next month.
storage::Bytes PackOfMonth(levels::OrvilRegularCatalogServerData catalog, int month, Days days) {
    days.resize(LongestMonth);
    for (levels::OrvilLevel& level : days) level.LevelId = content::LevelIdOf(month, level.LevelId);
    catalog.OrvilContentLevels = std::make_shared<levels::OrvilContentLevels>(levels::OrvilContentLevels{days});
    return net::KivWriter().Add(levels::CatalogResourceName, storage::JexoSerializer::Serialize(catalog)).Finish();
}

}  // namespace

void PackDailyChallenge(const levels::OrvilRegularCatalogServerData& pictures, const std::string& place,
                        const std::string& packedFolder, engine::BundleWriter& bundle) {
    // Must come before the orders are made, as RepeatsTooSoon takes the first 31 days of each.
    if (pictures.OrvilContentLevels->Levels.size() < LongestMonth) throw Mistake(place, 0, "a month needs 31 pictures");
    const std::string folder = packedFolder + "/" + content::PacksFolder;
    std::filesystem::create_directories(folder);

    // Read once, so that all the packs bear the same date.
    const std::time_t updatedAt = DateOfSources();
    std::string months, files;
    int month = 0;
    for (const Days& days : OrdersOfTheYear(pictures.OrvilContentLevels->Levels)) {
        const storage::Bytes pack = PackOfMonth(pictures, ++month, days);
        const uint32_t id = content::BuiltInPackId(month);
        WriteWholeFile(fmt::format("{}/{}", folder, id), pack);
        months += fmt::format(R"(<item Date="{}" FileId="{}" UpdatedAt="{}"/>)",
                              DateTime(BuiltInYear, month, 1).UnixSeconds(), id, updatedAt);
        files +=
            fmt::format(R"(<item FileId="{}" Crc="{}" UpdatedAt="{}"/>)", id, CrcCalculator::GetCrc(pack), updatedAt);
    }
    constexpr const char* Class = "DailyChallengeLocalContentSettings";
    bundle.Add(
        Class, "daily/BuiltInContent", place,
        fmt::format(R"(<{0}><response IsRepeatable="true"><Content>{1}</Content><Files>{2}</Files></response></{0}>)",
                    Class, months, files));
}

}  // namespace vellicor::tools

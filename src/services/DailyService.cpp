/*
 * Answers a request for a range of months with an entry for each month and the pack files behind
 * them, and hands out those packs. The range comes from two headers. Each pack's checksum and date
 * are taken from the file on disk, so a replaced pack is announced with new ones. The address in
 * the catalogue and the route of the packs must agree, since both spell out "/daily/packs".
 */
#include "services/DailyService.h"

#include <sys/stat.h>

#include "core/data/CrcCalculator.h"
#include "core/extensions/ParseWhole.h"
#include "engine/Application.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeTime.h"
#include "liveops/daily/content/DailyChallengeMessages.h"
#include "services/AwardsCatalogue.h"
#include "services/ContentService.h"
#include "services/DailyContent.h"
#include "services/server/Server.h"

namespace vellicor::services {

namespace {

std::string DailyPacksFolder() {
    return App().Options().AssetsFolder + "/" + daily_content::PacksFolder;
}

// The service hands out the very packs that are built in, so a day's picture is the same with and without it.
daily::DailyChallengeBackendFileModel DailyPackOf(int month) {
    // The file is named by its built-in id, but announced under the served one: March is the file
    // "9003" with the id 1003.
    const std::string name = std::to_string(daily_content::BuiltInPackId(month));
    const std::string path = DailyPacksFolder() + "/" + name;
    const uint32_t crc = CrcCalculator::GetCrc(ReadWholeFile(path));
    struct stat file {};
    stat(path.c_str(), &file);
    return {daily_content::ServedPackId(month), name, crc, static_cast<uint32_t>(file.st_mtime)};
}

DateTime MonthInHeader(const Request& request, const char* header) {
    const auto month = daily::FromDateStringBackend(request.Headers.Get(header));
    if (!month) throw BadRequest(std::string(header) + " is no month");
    return *month;
}

Reply DailyCatalogue(const Request& request) {
    const DateTime from = MonthInHeader(request, daily::Constants::Backend::From);
    const DateTime to = MonthInHeader(request, daily::Constants::Backend::To);
    if (to < from) throw BadRequest("the last month is before the first");

    daily::DailyChallengeBackendResponseModel catalogue{.Cdn = {std::string(ContentAddress) + "/daily/packs"},
                                                        .IsRepeatable = true};
    // Both ends count, so equal months give one entry.
    for (DateTime month = from; month <= to; month = month.AddMonths(1)) {
        const uint32_t fileId = daily_content::ServedPackId(month.Month());
        // Packs depend on the month alone, so a range of more than a year meets some of them
        // again. March 2026 and March 2027 both refer to file 1003, which is listed once, while
        // each has its own date and cup.
        if (!catalogue.FindFile(fileId)) catalogue.Files.push_back(DailyPackOf(month.Month()));
        // The line above has made sure that the file is listed, so looking it up for its date
        // finds it.
        catalogue.Content.push_back({.Date = daily::GetMonthUnixDate(month),
                                     .FileId = fileId,
                                     .AwardId = CupAwardId(month.Year(), month.Month()),
                                     .UpdatedAt = catalogue.FindFile(fileId)->UpdatedAt});
    }
    return Reply::Record(catalogue).Tagged(request);
}

Reply DailyPack(const Request& request) {
    return Reply::File(DailyPacksFolder(), request.Rest).Tagged(request);
}

}  // namespace

void AddDailyService(Server& server) {
    server.Host("daily").Get(std::string("/") + daily::Constants::Backend::GetContentRequest, &DailyCatalogue);
    server.Host("content").Get("/daily/packs/*", &DailyPack).Get("/daily/levels/*", &LevelFile);
}

}  // namespace vellicor::services

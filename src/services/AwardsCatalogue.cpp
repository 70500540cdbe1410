#include "services/AwardsCatalogue.h"

#include "core/data/CrcCalculator.h"
#include "core/json/JsonValue.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/assets/Assets.h"
#include "liveops/awards/Constants.h"
#include "services/ContentService.h"
#include "services/EventsCalendar.h"

namespace vellicor::services {

using awards::AwardResourceType;

AwardsCatalogue AwardsCatalogue::Shipped() {
    std::vector<AuthoredAward> all;
    for (const std::string& path : App().GetAssets().Files("awards")) {
        const auto listed = FromJson<std::vector<AuthoredAward>>(App().GetAssets().File(path));
        all.insert(all.end(), listed.begin(), listed.end());
    }
    for (const CalendarEvent& event : EventsCalendar::Shipped().Events) {
        for (const CalendarAward& award : event.Awards) {
            all.push_back({.Id = award.Id,
                           .LastId = award.Id + CalendarAward::IdsOfOne - 1,
                           .Type = "liveops",
                           .Pictures = award.Picture,
                           .Title = award.Title});
        }
    }
    return AwardsCatalogue(std::move(all));
}

std::string AwardsCatalogue::PicturesFolder() {
    return ServedFolder() + "/awards";
}

const AuthoredAward* AwardsCatalogue::Find(uint32_t awardId) const {
    const bool mayBeCup = awardId >= CupAwardId(1970, 1) && awardId <= CupAwardId(9999, 12);
    auto found = std::ranges::find_if(_awards, [&](const AuthoredAward& award) {
        if (award.Month != 0) return mayBeCup && static_cast<int>(awardId % 100) == award.Month;
        return awardId >= award.Id && awardId <= std::max(award.Id, award.LastId);
    });
    return found == _awards.end() ? nullptr : &*found;
}

std::optional<awards::AwardsCatalogResponseAwardModel> AwardsCatalogue::EntryOf(uint32_t awardId,
                                                                                const std::string& language) {
    const AuthoredAward* award = Find(awardId);
    if (!award) return std::nullopt;
    awards::AwardsCatalogAwardMetaModel meta{awardId, award->SetId, award->Weight, award->Type, {}, award->UiParams};
    if (auto title = award->Title.find(award->Title.contains(language) ? language : "en"); title != award->Title.end())
        meta.Localization[awards::Constants::AwardHeaderLocalizeKey] = title->second;
    if (award->Month != 0) {
        meta.UiParams[awards::Constants::DcMonth] = std::to_string(award->Month);
        meta.UiParams[awards::Constants::DcYear] = std::to_string(awardId / 100);
    }
    return {{award->Pictures, ChecksumsOf(award->Pictures), 1, std::move(meta)}};
}

// A cup was called by its month and year: "dc_0321" or "0321".
uint32_t AwardsCatalogue::IdOfLegacyAward(std::string legacyId) const {
    if (legacyId.empty()) return 0;
    if (auto named = std::ranges::find(_awards, legacyId, &AuthoredAward::LegacyId); named != _awards.end())
        return named->Id;
    if (legacyId.starts_with("dc_")) legacyId.erase(0, 3);
    if (legacyId.size() != 4 || legacyId.find_first_not_of("0123456789") != std::string::npos) return 0;
    const uint32_t cup = CupAwardId(2000 + std::stoi(legacyId) % 100, std::stoi(legacyId) / 100);
    return Find(cup) ? cup : 0;
}

const std::vector<uint32_t>& AwardsCatalogue::ChecksumsOf(const std::string& pictures) {
    auto checksumOf = [&](AwardResourceType type) {
        return CrcCalculator::GetCrc(
            ReadWholeFile(PicturesFolder() + "/" + pictures + "/" + awards::ResourceNameOf(type) + ".bundle"));
    };
    if (!_checksums.contains(pictures))
        _checksums[pictures] = {checksumOf(AwardResourceType::Thumbnail), checksumOf(AwardResourceType::Fullscreen)};
    return _checksums[pictures];
}

}  // namespace vellicor::services

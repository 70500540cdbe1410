#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "liveops/awards/records/AwardsMessages.h"

namespace vellicor::services {

// One entry of a file in assets/awards, each of which is a JSON list of these. An entry describes a single award, a
// range of ids that look alike, or the cups of one month in all years.
struct AuthoredAward {
    uint32_t Id = 0, LastId = 0;  // without LastId it is a single award
    int Month = 0;                // in place of the ids; see CupAwardId
    std::string Type;             // "dc", "liveops" or "tournaments"
    std::string Pictures;         // the folder of assets/served/awards with thumbnail.bundle and full_screen.bundle
    std::map<std::string, std::string> Title;  // by language; English stands in for a missing one
    uint32_t SetId = 0;
    int16_t Weight = 0;
    OrderedMap<std::string, std::string> UiParams;
    std::string LegacyId;  // its name in old versions of the game

    static void Describe(auto& fields) {
        fields.template Class<AuthoredAward>();
        fields("Id", &AuthoredAward::Id, Public);
        fields("LastId", &AuthoredAward::LastId, Public);
        fields("Month", &AuthoredAward::Month, Public);
        fields("Type", &AuthoredAward::Type, Public);
        fields("Pictures", &AuthoredAward::Pictures, Public);
        fields("Title", &AuthoredAward::Title, Public);
        fields("SetId", &AuthoredAward::SetId, Public);
        fields("Weight", &AuthoredAward::Weight, Public);
        fields("UiParams", &AuthoredAward::UiParams, Public);
        fields("LegacyId", &AuthoredAward::LegacyId, Public);
    }
};

// Cups take the ids below a million: that of March 2026 is 202603.
constexpr uint32_t CupAwardId(int year, int month) {
    return static_cast<uint32_t>(year * 100 + month);
}

// All awards that exist.
class AwardsCatalogue {
public:
    explicit AwardsCatalogue(std::vector<AuthoredAward> awards) : _awards(std::move(awards)) {}
    static AwardsCatalogue Shipped();

    const std::vector<AuthoredAward>& Awards() const { return _awards; }
    const AuthoredAward* Find(uint32_t awardId) const;
    std::optional<awards::AwardsCatalogResponseAwardModel> EntryOf(uint32_t awardId, const std::string& language);
    uint32_t IdOfLegacyAward(std::string legacyId) const;  // returns 0 for an unknown name

    static std::string PicturesFolder();

private:
    const std::vector<uint32_t>& ChecksumsOf(const std::string& pictures);

    std::vector<AuthoredAward> _awards;
    std::map<std::string, std::vector<uint32_t>> _checksums;
};

}  // namespace vellicor::services

#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/Describe.h"
#include "engine/Namespaces.h"

// What the game and the leaderboard server say to each other.
namespace vellicor::postcardleaderboards {

struct Protocol {
    static constexpr const char* StateHeader = "x-jexo-state";  // the server's token for one stage of one player
    static constexpr const char* NextRequestHeader = "x-jexo-update-time";
    static constexpr const char* ServerTimestampHeader = "x-jexo-time";
    static constexpr int NotModified = 304;
    static constexpr int Unpublished = 406;  // the server doesn't run this event
};

enum class MedalSubType : uint16_t { None = 0, Gold = 100, Silver = 200, Bronze = 300, White = 400 };

constexpr bool IsMedal(MedalSubType medal) {
    using enum MedalSubType;
    return medal == Gold || medal == Silver || medal == Bronze || medal == White;
}

// The player's result in one stage.
struct PostcardsLeaderboardsRequestDataModel {
    int32_t TimeZone = 0;  // whole hours, from -12 to 12
    int32_t Segment = 0;
    bool IsCompleted = false;
    uint32_t Levels = 0;
    uint64_t Time = 0;  // the last one that the server has sent

    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsRequestDataModel;
        fields.template Class<Self>(ClassId(11), ContainerId(1));
        fields("TimeZone", &Self::TimeZone, At(1));
        fields("Segment", &Self::Segment, At(2));
        fields("IsCompleted", &Self::IsCompleted, At(3));
        fields("Levels", &Self::Levels, At(4));
        fields("Time", &Self::Time, At(5));
    }
};

struct PostcardsResponseLeaderboardScoreDataModel {
    std::string Name;
    uint32_t Score = 0;  // completed levels of the stage

    bool IsValid() const { return !Name.empty(); }

    static void Describe(auto& fields) {
        using Self = PostcardsResponseLeaderboardScoreDataModel;
        fields.template Class<Self>(ClassId(7));
        fields("Name", &Self::Name, At(1));
        fields("Score", &Self::Score, At(2));
    }
};

struct PostcardsLeaderboardsResponseMedalDataModel {
    MedalSubType Medal = MedalSubType::None;
    uint32_t MaxPlace = 0;  // the worst place that earns it

    bool IsValid() const { return MaxPlace != 0 && IsMedal(Medal); }

    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsResponseMedalDataModel;
        fields.template Class<Self>(ClassId(6));
        fields("Medal", &Self::Medal, At(1));
        fields("MaxPlace", &Self::MaxPlace, At(2));
    }
};

using TrophyInfo = PostcardsLeaderboardsResponseMedalDataModel;

// Returns the medal of the first trophy that reaches down to the place, of which 1 is the first.
inline MedalSubType GetMedalType(const std::vector<TrophyInfo>& trophies, uint32_t place) {
    const auto found = std::ranges::find_if(trophies, [place](const auto& trophy) { return trophy.MaxPlace >= place; });
    return found == trophies.end() ? MedalSubType::None : found->Medal;
}

struct PostcardsLeaderboardsResponseLeaderboardDataModel {
    using Row = PostcardsResponseLeaderboardScoreDataModel;

    uint32_t Id = 0;
    uint32_t Place = 0;                       // the player's; 1 is the first
    MedalSubType Medal = MedalSubType::None;  // any other says that the place is final
    std::vector<Row> Scores;                  // the best first

    bool HasPlayer() const { return Place >= 1 && Place <= Scores.size(); }
    bool IsValid() const { return !Scores.empty() && std::ranges::all_of(Scores, &Row::IsValid); }

    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsResponseLeaderboardDataModel;
        fields.template Class<Self>(ClassId(8));
        fields("Id", &Self::Id, At(1));
        fields("Place", &Self::Place, At(2));
        fields("Medal", &Self::Medal, At(3));
        fields("Scores", &Self::Scores, At(4), Array);
    }
};

struct PostcardsLeaderboardsResponseDataModel {
    uint32_t AwardId = 0;  // that goes with the player's medal
    std::vector<PostcardsLeaderboardsResponseMedalDataModel> Medals;
    PostcardsLeaderboardsResponseLeaderboardDataModel Leaderboard;

    bool IsValid() const {
        return AwardId != 0 && !Medals.empty() && Leaderboard.IsValid() &&
               std::ranges::all_of(Medals, &PostcardsLeaderboardsResponseMedalDataModel::IsValid);
    }

    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsResponseDataModel;
        fields.template Class<Self>(ClassId(5), ContainerId(12));
        fields("AwardId", &Self::AwardId, At(1));
        fields("Medals", &Self::Medals, At(2), Array);
        fields("Leaderboard", &Self::Leaderboard, At(3));
    }
};

using StageResult = PostcardsLeaderboardsRequestDataModel;
using StageResponse = PostcardsLeaderboardsResponseDataModel;

}  // namespace vellicor::postcardleaderboards

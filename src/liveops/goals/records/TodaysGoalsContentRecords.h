#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/extensions/OrderedMap.h"
#include "engine/Describe.h"

// What the goals' service answers, and what its packages hold. IsValid serves those who make packages: it returns false
// with the first rule that the record breaks.
namespace vellicor::goals {

// The names of the resources in the two kinds of package.
enum class BalancePackageFiles { Balance = 0, Sequence = 1, Settings = 2, Rewards = 3 };
enum class LevelPackageKivFiles { Content = 0 };

// ---- Replies ----

// Announces the balance package.
struct TodaysGoalsBackendBalanceModel {
    std::string Url{};               // a path below each content server, and below the cache
    uint32_t UpdatedAt = 0;          // the version of the package; never 0
    std::vector<std::string> Cdn{};  // tried in order

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsBackendBalanceModel>(ClassId(1), ContainerId(1));
        fields("url", &TodaysGoalsBackendBalanceModel::Url, At(1));
        fields("updated_atUint", &TodaysGoalsBackendBalanceModel::UpdatedAt, At(2));
        fields("cdn", &TodaysGoalsBackendBalanceModel::Cdn, At(3), Array);
    }
};

// Announces a package of secret levels.
struct TodaysGoalsBackendContent {
    int Sequence = 0;  // packages are played in this order
    std::string Url{};
    uint32_t UpdatedAt = 0;

    std::string ToString() const;
    bool operator==(const TodaysGoalsBackendContent&) const = default;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsBackendContent>(ClassId(3));
        fields("sequence", &TodaysGoalsBackendContent::Sequence, At(1));
        fields("url", &TodaysGoalsBackendContent::Url, At(2));
        fields("updated_atUint", &TodaysGoalsBackendContent::UpdatedAt, At(3));
    }
};

struct TodaysGoalsBackendContentModel {
    std::vector<TodaysGoalsBackendContent> Content{};
    int MaxSequence = 0;  // the highest that the service has
    std::vector<std::string> Cdn{};

    std::optional<TodaysGoalsBackendContent> Find(int sequence) const;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsBackendContentModel>(ClassId(2), ContainerId(2));
        fields("content", &TodaysGoalsBackendContentModel::Content, At(1));
        fields("max_sequence", &TodaysGoalsBackendContentModel::MaxSequence, At(2));
        fields("cdn", &TodaysGoalsBackendContentModel::Cdn, At(3), Array);
    }
};

// ---- Packages ----

// The targets for players of a similar activity.
struct TodaysGoalsSegment {
    OrderedMap<std::string, int> Tasks{};  // the target of each kind of goal
    bool IsDefault = false;                // new players begin here
    int MinActivity = 0;                   // levels a day

    bool IsValid(std::string& error) const;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsSegment>(ClassId(19));
        fields("Tasks", &TodaysGoalsSegment::Tasks, At(1));
        fields("IsDefault", &TodaysGoalsSegment::IsDefault, At(2));
        fields("MinActivity", &TodaysGoalsSegment::MinActivity, At(3));
    }
};

struct TodaysGoalsBalance {
    std::vector<TodaysGoalsSegment> Segments{};

    bool IsValid(std::string& error) const;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsBalance>(ClassId(20), ContainerId(16));
        fields("Segments", &TodaysGoalsBalance::Segments, At(1));
    }
};

struct TodaysGoalsTask {
    std::string Id{};  // the kind of goal
    bool HasAlt = false;
    std::vector<std::string> Alt{};  // the kinds that may stand in when the game can't offer this one
    bool IsAlt = false;              // it stands in for another

    bool IsValid(std::string& error) const;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsTask>(ClassId(9));
        fields("Id", &TodaysGoalsTask::Id, At(0), Public);
        fields("HasAlt", &TodaysGoalsTask::HasAlt, At(1), Public);
        fields("Alt", &TodaysGoalsTask::Alt, At(3), Public);
        fields("IsAlt", &TodaysGoalsTask::IsAlt, At(4), Public);
    }
};

struct TodaysGoalsTasks {
    std::vector<TodaysGoalsTask> Tasks{};  // three for each day of the month

    bool IsValid(std::string& error) const;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsTasks>(ClassId(12), ContainerId(5));
        fields("Tasks", &TodaysGoalsTasks::Tasks, At(1));
    }
};

struct TodaysGoalsSettingsModel {
    OrderedMap<std::string, std::string> Content{};

    bool IsValid(std::string& error) const;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsSettingsModel>(ClassId(23), ContainerId(13));
        fields("Content", &TodaysGoalsSettingsModel::Content, At(1));
    }
};

struct TodaysGoalsRewardsContentModel {
    std::vector<std::string> Content{};  // entries for TodaysGoalsRewardsParser

    bool IsValid(std::string& error) const;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsRewardsContentModel>(ClassId(22), ContainerId(12));
        fields("Content", &TodaysGoalsRewardsContentModel::Content, At(1));
    }
};

struct TodaysGoalsLevelsPackContentModel {
    std::vector<std::string> Content{};  // level ids, in the order of play

    bool IsValid(std::string& error) const;

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsLevelsPackContentModel>(ClassId(24), ContainerId(14));
        fields("Content", &TodaysGoalsLevelsPackContentModel::Content, At(1));
    }
};

}  // namespace vellicor::goals

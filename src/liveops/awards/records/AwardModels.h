#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/extensions/OrderedMap.h"
#include "storage/serializer/SerializationFacade.h"

// The player's awards, as the device and the cloud keep them.
namespace vellicor::awards {

enum class AwardType : int32_t { None, Challenge, Event };
enum class AwardState : int32_t { None, Hidden, Locked, Wait, Accepted };
enum class AwardResourceType : uint32_t { Thumbnail, Fullscreen };
enum class ActiveOptions : int32_t { None = 0, Challenges = 1, Events = 2, Custom = 4 };  // flags: the tabs shown

constexpr ActiveOptions operator|(ActiveOptions a, ActiveOptions b) {
    return static_cast<ActiveOptions>(static_cast<int32_t>(a) | static_cast<int32_t>(b));
}
constexpr bool HasOption(ActiveOptions options, ActiveOptions flag) {
    return (options | flag) == options;
}

// Extra values of an event award. The live events keep the medal under key 1 and the place under key 2.
using AwardParams = OrderedMap<uint16_t, uint32_t>;

struct AbstractAwardModel {
    uint32_t AwardId = 0;  // never 0 in a record
    AwardType Type = AwardType::None;
    AwardState State = AwardState::None;
    uint64_t ReceivedTimestamp = 0;  // see AwardTime.h
    bool IsWatched = false;
    bool IsSyncRequired = false;  // until the profile service has echoed the award

    virtual ~AbstractAwardModel() = default;
    virtual AwardParams Params() const { return {}; }
    bool IsAccepted() const { return State == AwardState::Accepted; }

protected:
    // Both kinds list these as their own, because a record would put inherited fields last.
    static void DescribeCommon(auto& fields) {
        fields("AwardIdField", &AbstractAwardModel::AwardId, At(1));
        fields("AwardTypeField", &AbstractAwardModel::Type, At(2));
        fields("AwardStateField", &AbstractAwardModel::State, At(3));
        fields("ReceivedTimestampField", &AbstractAwardModel::ReceivedTimestamp, At(4));
        fields("IsWatchedField", &AbstractAwardModel::IsWatched, At(5));
        fields("IsSyncRequiredField", &AbstractAwardModel::IsSyncRequired, At(6));
    }
};

// A month's cup. It is Locked until its two values meet.
struct AwardChallengeModel : AbstractAwardModel {
    int32_t RequiredValue = 0;
    int32_t CurrentValue = 0;

    bool IsComplete() const { return RequiredValue > 0 && RequiredValue == CurrentValue; }

    static void Describe(auto& fields) {
        fields.template Class<AwardChallengeModel>(ClassId(20));
        DescribeCommon(fields);
        fields("RequiredValue", &AwardChallengeModel::RequiredValue, At(7));
        fields("CurrentValue", &AwardChallengeModel::CurrentValue, At(8));
    }
};

// A medal of a live event or a trophy of a tournament.
struct AwardEventModel : AbstractAwardModel {
    AwardParams AdditionalParams;

    AwardParams Params() const override { return AdditionalParams; }

    static void Describe(auto& fields) {
        fields.template Class<AwardEventModel>(ClassId(21));
        DescribeCommon(fields);
        fields("AdditionalParams", &AwardEventModel::AdditionalParams, At(7));
    }
};

template <class T>
using AwardList = std::vector<std::shared_ptr<T>>;

template <class T>
std::shared_ptr<T> FindAward(const AwardList<T>& awards, uint32_t awardId) {
    auto found = std::ranges::find_if(awards, [awardId](const auto& award) { return award->AwardId == awardId; });
    return found == awards.end() ? nullptr : *found;
}

struct CachedAwardData {
    AwardResourceType ResourceType = AwardResourceType::Thumbnail;  // Fullscreen stands for both pictures
    uint32_t AddToCacheTimestamp = 0;

    static void Describe(auto& fields) {
        fields.template Class<CachedAwardData>(ClassId(23));
        fields("ResourceType", &CachedAwardData::ResourceType, At(1));
        fields("AddToCacheTimestamp", &CachedAwardData::AddToCacheTimestamp, At(2));
    }
};

struct AwardsDataModel {
    std::string VersionStr;
    ActiveOptions Options = ActiveOptions::None;
    bool IsChallengesMigrated = false;  // these two are only carried over from the legacy record
    bool IsEventsMigrated = false;
    bool IsDataMigratedFromLegacy = false;
    bool IsDataMigratedToAwardsApi = false;
    int32_t TotalUnwatched = 0;
    AwardList<AwardChallengeModel> ChallengeModels;
    AwardList<AwardEventModel> EventModels;
    bool IsMigrateTo240 = false;
    OrderedMap<uint32_t, CachedAwardData> CachedAwards;  // not owned yet, but their pictures are kept ready

    AwardList<AbstractAwardModel> AllAwards() const {
        AwardList<AbstractAwardModel> all(ChallengeModels.begin(), ChallengeModels.end());
        all.insert(all.end(), EventModels.begin(), EventModels.end());
        return all;
    }

    static void Describe(auto& fields) {
        fields.template Class<AwardsDataModel>(ClassId(1), ContainerId(10));
        fields("VersionStr", &AwardsDataModel::VersionStr, At(1));
        fields("OptionsField", &AwardsDataModel::Options, At(2));
        fields("IsChallengesMigrated", &AwardsDataModel::IsChallengesMigrated, At(3));
        fields("IsEventsMigrated", &AwardsDataModel::IsEventsMigrated, At(4));
        fields("IsDataMigratedFromLegacy", &AwardsDataModel::IsDataMigratedFromLegacy, At(5));
        fields("IsDataMigratedToAwardsApi", &AwardsDataModel::IsDataMigratedToAwardsApi, At(6));
        fields("TotalUnwatched", &AwardsDataModel::TotalUnwatched, At(7));
        fields("ChallengeModels", &AwardsDataModel::ChallengeModels, At(8));
        fields("EventModels", &AwardsDataModel::EventModels, At(9));
        fields("IsMigrateTo240", &AwardsDataModel::IsMigrateTo240, At(10));
        fields("CachedAwards", &AwardsDataModel::CachedAwards, At(11));
    }
};

// The cloud's copy: the id of each completed award, and when it was received.
struct AwardsSyncData {
    OrderedMap<uint32_t, uint64_t> ChallengeAwardsDict;
    OrderedMap<uint32_t, uint64_t> EventAwardsDict;

    static void Describe(auto& fields) {
        fields.template Class<AwardsSyncData>(ClassId(2), ContainerId(11));
        fields("ChallengeAwardsDict", &AwardsSyncData::ChallengeAwardsDict, At(1));
        fields("EventAwardsDict", &AwardsSyncData::EventAwardsDict, At(2));
    }
};

inline const storage::SerializationFacade& AwardsDataModelsSerializer() {
    static const auto facade =
        storage::SerializationFacade::Of<AwardsDataModel, AwardsSyncData>("AwardsDataModelsSerializer");
    return facade;
}

}  // namespace vellicor::awards

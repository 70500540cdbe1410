#pragma once

#include "liveops/goals/TodaysGoalsAnalytics.h"
#include "liveops/goals/TodaysGoalsHost.h"
#include "liveops/goals/TodaysGoalsSettings.h"

// The two kinds of reward for the day's goals.
namespace vellicor::goals {

class ITodaysGoalsReward : public Object {
public:
    std::string Id;
    bool IsRepeatable = false;  // it may come again when the list of rewards is used up

    virtual TodaysGoalsRewardType RewardType() const = 0;
    virtual bool IsValid(std::string& errorMessage) const = 0;
    virtual void CollectFirstPart() = 0;   // when the goals are reached
    virtual void CollectSecondPart() = 0;  // when the player takes the reward
};

// A secret level. Collecting it has the host open it.
class TodaysGoalsLevelReward : public ITodaysGoalsReward {
public:
    TodaysGoalsLevelReward(Ref<ITodaysGoalsAppStateSender> appStateSender, std::string packId, float progress)
        : _appStateSender(std::move(appStateSender)), _packId(std::move(packId)), _progress(progress) {}

    TodaysGoalsRewardType RewardType() const override { return TodaysGoalsRewardType::Levels; }
    bool IsValid(std::string& errorMessage) const override;
    void CollectFirstPart() override {}
    void CollectSecondPart() override { _appStateSender->RequestLevelStart(Id, _packId, _progress); }

private:
    Ref<ITodaysGoalsAppStateSender> _appStateSender;
    std::string _packId;
    float _progress;
};

struct InGameRewardItem {
    std::string Name;  // as the host knows it
    int Count = 0;
    bool IsMultiplied = false;  // an advert may multiply it

    bool IsValid() const { return !Name.empty() && Count > 0; }
    bool operator==(const InGameRewardItem&) const = default;
};

// What the reward popup offers. It credits nothing itself, but calls back with the items that an advert has multiplied.
struct TodaysGoalsRewardPopupData {
    std::vector<InGameRewardItem> Rewards;
    bool IsMultipliedAllByConfig = false;
    TodaysGoalsRewardPopupSettings PopupSettings;
    int Multiplier = 0;
    std::function<void(const std::vector<InGameRewardItem>&)> MultiplyRewardReceived;
};

// Items of the host's game. The first part credits them; the second offers to multiply them for an advert.
class TodaysGoalsInGameRewardItem : public ITodaysGoalsReward {
public:
    TodaysGoalsInGameRewardItem(Ref<ITodaysGoalsRewardsAdapter> adapter, TodaysGoalsRewardPopupSettings popupSettings,
                                int goalOrder, bool isMultipliedAll)
        : _adapter(std::move(adapter)),
          _popupSettings(std::move(popupSettings)),
          _goalOrder(goalOrder),
          _isMultipliedAll(isMultipliedAll) {}

    void AddReward(InGameRewardItem item);  // ignores an invalid one

    TodaysGoalsRewardType RewardType() const override { return TodaysGoalsRewardType::InGameItems; }
    bool IsValid(std::string& errorMessage) const override;
    void CollectFirstPart() override { Credit(ItemsToCollect(), 1); }
    void CollectSecondPart() override;

private:
    const char* FindFault() const;
    std::vector<InGameRewardItem> ItemsToCollect() const;
    void Credit(const std::vector<InGameRewardItem>& items, int multiplier);

    Ref<ITodaysGoalsRewardsAdapter> _adapter;
    TodaysGoalsRewardPopupSettings _popupSettings;
    int _goalOrder;
    bool _isMultipliedAll;
    std::vector<InGameRewardItem> _items;
};

}  // namespace vellicor::goals
